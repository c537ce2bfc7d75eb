// Draws every icon of files and folders onto one sheet, to look at them together.

#include "BrovikIcons/Drawing.h"
#include "BrovikIconsModel/Language/Browser.h"

#include <QCommandLineParser>
#include <QGuiApplication>
#include <iostream>

using namespace BrovikKit::Icons;
using namespace Platform;

namespace {

// The cell has to hold what draw() puts into it: the small pictures reach 134 + 32 = 166 across,
// and the name starts 142 down. Larger pictures need a larger cell.
constexpr int columns = 12;
constexpr CGSize cell{184, 152};
constexpr double margin = 16;

/// Pictures under a heading, each at 128, 32 and 16 points.
struct Block {
    struct Icon {
        QString name;
        // Called once for each size, so a small picture is rendered as such and not shrunk from
        // the large one.
        std::function<CGImage(int pixels)> picture;
    };

    QString heading;
    bool isDark = false;
    std::vector<Icon> icons{};

    // Rounds up to whole rows, in integers before the height comes in: 25 icons give (25 + 11) /
    // 12 = 3 rows and 3 * 152 + 48 = 504. A block without icons keeps 48 for its heading.
    double height() const { return (icons.size() + columns - 1) / columns * cell.height + 3 * margin; }

    void draw(CGContext& context, CGPoint corner) const
    {
        const CGColor ink = isDark ? CGColor::white() : CGColor::black();
        context.setFill(CGColor::hex(isDark ? 0x1E1E20 : 0xF4F4F6));
        context.fill(CGRect(corner.x, corner.y, columns * cell.width + margin, height()));
        context.draw(StyledText(heading, fontNamed(Platform::Face::systemBold, 16), ink),
            corner + CGPoint{margin, 1.75 * margin});
        for (std::size_t i = 0; i < icons.size(); ++i) {
            // The division drops the remainder before it is multiplied: icon 14 stands in column 2
            // of row 1, at 16 + 368 = 384 across and 40 + 152 = 192 down. The rows start 40 down,
            // which leaves 8 of the 48 in height() below the last one.
            const CGPoint at
                = corner + CGPoint{margin + i % columns * cell.width, 2.5 * margin + i / columns * cell.height};
            context.draw(icons[i].picture(128), {at.x, at.y, 128, 128});
            context.draw(icons[i].picture(32), {at.x + 134, at.y + 8, 32, 32});
            context.draw(icons[i].picture(16), {at.x + 134, at.y + 48, 16, 16});
            context.draw(StyledText(icons[i].name, fontNamed(Platform::Face::system, 10), ink), {at.x, at.y + 142});
        }
    }
};

// The order here is the order on the sheet: all plain folders, the same ones as repositories,
// files, then languages.
std::vector<Entry> allEntries()
{
    std::vector<Entry> entries;
    for (const bool isRepository : {false, true}) {
        for (const Folder::Kind kind : allCases<Folder::Kind>())
            entries.push_back(FolderEntry{kind, isRepository});
    }
    for (const File::Kind kind : allCases<File::Kind>())
        entries.push_back(kind);
    for (const Language::Kind kind : allCases<Language::Kind>())
        entries.push_back(kind);
    return entries;
}

Block lookBlock(Look look, bool increasesContrast)
{
    const LookScheme scheme = LookScheme::of(look, increasesContrast);
    Block block{rawValue(look) + (increasesContrast ? ", increased contrast" : ""), look == Look::night};
    // The lambda copies entry and scheme, which it must, as it is called when the sheet is drawn
    // and this list is long gone.
    for (const Entry& entry : allEntries())
        block.icons.push_back({summary(entry), [=](int pixels) { return render(entry, scheme, pixels); }});
    return block;
}

// The branches are chosen at compile time, so each kind can return a picture type of its own.
// Whatever is neither a file nor a language lands in the last one, and must have `kind` and
// `isLocked`.
template <typename Kind> auto pictureOf(Kind kind, const Surroundings& surroundings)
{
    if constexpr (std::is_same_v<Kind, File::Kind>)
        return File::Picture::make(kind, surroundings);
    else if constexpr (std::is_same_v<Kind, Language::Kind>)
        return Language::Picture::make(kind, surroundings);
    else
        return Folder::Picture::make(kind.kind, surroundings, kind.isLocked);
}

Block pictureBlock(Ground ground, bool increasesContrast)
{
    const Surroundings surroundings{.ground = ground, .increasesContrast = increasesContrast};
    Block block{"Pictures in their own colours" + QString(increasesContrast ? ", increased contrast" : ""),
        ground == Ground::dark};
    for (const Language::Browser::Item& item : Language::Browser::items()) {
        const auto picture = [=](int pixels) {
            // The inner lambda may take references, because visit calls it at once; the outer one
            // outlives the loop and holds copies.
            return std::visit([&](const auto& kind) { return render(pictureOf(kind, surroundings), pixels); }, item);
        };
        block.icons.push_back({Language::Card::of(item).summary, picture});
    }
    return block;
}

CGImage sheet()
{
    std::vector<Block> blocks;
    for (const bool increasesContrast : {false, true}) {
        for (const Look look : allCases<Look>())
            blocks.push_back(lookBlock(look, increasesContrast));
        for (const Ground ground : allCases<Ground>())
            blocks.push_back(pictureBlock(ground, increasesContrast));
    }
    // The size must be known before the drawing starts, so the heights are added up first. The
    // drawing walks the blocks in the same order and by the same height(): with blocks of 504 and
    // 200, the sheet is 704 high and the second block starts at 504.
    double height = 0;
    for (const Block& block : blocks)
        height += block.height();
    const auto draw = [&](CGContext& context) {
        double y = 0;
        for (const Block& block : blocks) {
            block.draw(context, {0, y});
            y += block.height();
        }
    };
    return CGContext::picture({columns * cell.width + margin, height}, 1, draw, true);
}

}

int main(int argc, char** argv)
{
    // Set before the application is constructed, as Qt picks its platform there; no display is
    // needed then.
    qputenv("QT_QPA_PLATFORM", "offscreen");
    const QGuiApplication application(argc, argv);
    QCommandLineParser parser;
    parser.setApplicationDescription("Draws every icon of files and folders onto one sheet.");
    parser.addHelpOption();
    parser.addPositionalArgument("FILE.png", "where to write it");
    parser.process(application);
    if (parser.positionalArguments().size() != 1)
        parser.showHelp(2);
    const QString path = parser.positionalArguments().first();
    // The format is named, so it does not depend on how the file name ends.
    if (!sheet().pixels().save(path, "PNG")) {
        std::cerr << "brovik-icons: cannot write " << path.toStdString() << '\n';
        return 1;
    }
}
