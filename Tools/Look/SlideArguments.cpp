/*
 * Reads the arguments that the slide commands share and brings a slide to the wanted step. The
 * constructor parses once, and the getters then check each value when it is asked for, so a bad
 * value throws UsageError only at that point.
 */
#include "SlideArguments.h"

#include "OrvaneLayers/AssetsLocation.h"
#include "OrvaneModel/Talk/StoryDeck.h"

#include <QRegularExpression>

const Orvane::Slide& slideNamed(const QString& id)
{
    for (const Orvane::Slide& slide : Orvane::StoryDeck::slides()) {
        if (slide.id == id)
            return slide;
    }
    throw UsageError("there is no slide \"" + id + "\"; \"orvane-look list\" names them all");
}

SlideArguments::SlideArguments(const QStringList& arguments, const QStringList& options, int least, int most)
{
    // Only options added here are accepted; others make readArguments throw. Each takes a value,
    // and --assets is open to all slide commands.
    for (const QString& option : options + QStringList("assets"))
        m_parser.addOption(QCommandLineOption(option, {}, "value"));
    readArguments(m_parser, arguments, least, most);
    m_words = m_parser.positionalArguments();
}

CGSize SlideArguments::size(CGSize otherwise) const
{
    if (!m_parser.isSet("size"))
        return otherwise;
    // Each side has one to five digits and no leading zero, which rules out 0 and signs.
    static const QRegularExpression form("^([1-9]\\d{0,4})x([1-9]\\d{0,4})$");
    const auto match = form.match(m_parser.value("size"));
    if (!match.hasMatch())
        throw UsageError("a size is written like 1280x720");
    return {match.captured(1).toDouble(), match.captured(2).toDouble()};
}

double SlideArguments::scale(CGSize size) const
{
    const double scale = number("scale", 1);
    // number() lets 0 through, so it is refused here. The limit holds for pixels on each side:
    // 1280x720 may be scaled by up to 15.625, which makes it 20000 wide.
    if (scale <= 0 || size.width * scale > 20000 || size.height * scale > 20000)
        throw UsageError("a picture of that size cannot be made");
    return scale;
}

double SlideArguments::number(const QString& option, double otherwise) const
{
    if (!m_parser.isSet(option))
        return otherwise;
    bool isNumber = false;
    const double number = m_parser.value(option).toDouble(&isNumber);
    // Written as a negation so that NaN, which fails every comparison, is refused too.
    if (!isNumber || !(number >= 0) || number > 1e6)
        throw UsageError("--" + option + " needs a number");
    return number;
}

std::shared_ptr<const Orvane::ImageLoading> SlideArguments::images() const
{
    // Puts the option back into the form of command line words, which is how it is handed to
    // resolve.
    const QStringList given
        = m_parser.isSet("assets") ? QStringList{"--assets", m_parser.value("assets")} : QStringList();
    return std::make_shared<Orvane::FolderImageLoader>(Orvane::AssetsLocation::resolve(
        given, {{"ORVANE_ASSETS", qEnvironmentVariable("ORVANE_ASSETS")}}, Orvane::AssetsLocation::defaultFolder()));
}

void goToStep(Orvane::OffScreenSlide& slide, int step, double seconds)
{
    // Steps count from 0, so a slide with 4 steps accepts 3 at most.
    if (step >= slide.scene().stepCount())
        throw UsageError(QStringLiteral("the last step is %1").arg(slide.scene().stepCount() - 1));
    // Going from step 0 to 2 waits, advances, waits and advances. The last step gets no wait,
    // which leaves its running time to the caller.
    while (slide.scene().currentStep() < step) {
        slide.wait(seconds);
        slide.advance();
    }
}
