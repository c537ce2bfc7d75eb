#include "Graphics/CGContext.h"
#include "SlideArguments.h"

namespace {

struct Picture {
    QString caption;
    CGImage image;
};

std::vector<Picture> allSteps(Orvane::OffScreenSlide& slide, double seconds)
{
    std::vector<Picture> pictures;
    do {
        slide.wait(seconds);
        pictures.push_back({QStringLiteral("step %1").arg(pictures.size()), slide.picture()});
    } while (slide.advance());
    return pictures;
}

/// `moments` are seconds since the step began, in rising order and with commas between them.
std::vector<Picture> momentsOfStep(Orvane::OffScreenSlide& slide, int step, const QString& moments)
{
    goToStep(slide, step, 7);
    std::vector<Picture> pictures;
    double now = 0;
    for (const QString& moment : moments.split(',')) {
        bool isNumber = false;
        const double next = moment.toDouble(&isNumber);
        if (!isNumber || next < now || next > 1e6)
            throw UsageError("moments are written like 0.2,0.5,1");
        slide.wait(next - std::exchange(now, next));
        pictures.push_back({moment + " s", slide.picture()});
    }
    return pictures;
}

}

/// Several pictures of a slide on one sheet, the first at the top left.
void sheetCommand(const QStringList& arguments)
{
    const SlideArguments read(arguments, {"after", "size", "step", "moments"}, 2, 2);
    const CGSize size = read.size({1280, 720});
    Orvane::OffScreenSlide slide(slideNamed(read.words()[0]), read.images(), size, 1);
    const QString moments = read.text("moments");
    const std::vector<Picture> pictures = moments.isEmpty()
        ? allSteps(slide, read.number("after", 7))
        : momentsOfStep(slide, int(read.number("step", 0)), moments);

    constexpr double gap = 12;
    constexpr double heading = 34;
    const int columns = pictures.size() < 2 ? 1 : pictures.size() < 5 ? 2 : 3;
    const int rows = (int(pictures.size()) + columns - 1) / columns;
    const double width = std::min(size.width, 2560.0 / columns);
    const double height = width * size.height / size.width;
    const CGSize sheet{columns * (width + gap) + gap, rows * (height + heading) + gap};
    const CGImage result = CGContext::picture(sheet, 1, [&](CGContext& context) {
        context.setFill(CGColor::gray(0.3));
        context.fill(CGRect{{}, sheet});
        context.setInterpolation(Interpolation::high);
        for (int i = 0; i < int(pictures.size()); ++i) {
            const CGPoint corner{
                gap + i % columns * (width + gap), sheet.height - (i / columns + 1) * (height + heading)};
            context.draw(pictures[i].image, CGRect{corner, {width, height}});
            context.draw(Platform::StyledText(
                             pictures[i].caption, Platform::fontNamed(Platform::Face::medium, 20), CGColor::white()),
                CGPoint{corner.x, corner.y + height + 9});
        }
    });
    savePicture(result.pixels(), read.words()[1]);
}
