#include "Graphics/CGContext.h"
#include "SlideArguments.h"

/// All steps on one sheet, the first at the top left.
void sheetCommand(const QStringList& arguments)
{
    const SlideArguments read(arguments, {"after", "size"}, 2, 2);
    const CGSize size = read.size({1280, 720});
    Orvane::OffScreenSlide slide(slideNamed(read.words()[0]), read.images(), size, 1);
    std::vector<CGImage> pictures;
    do {
        slide.wait(read.number("after", 7));
        pictures.push_back(slide.picture());
    } while (slide.advance());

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
            context.draw(pictures[i], CGRect{corner, {width, height}});
            context.draw(Platform::StyledText(QStringLiteral("step %1").arg(i),
                             Platform::fontNamed("HelveticaNeue-Medium", 20), CGColor::white()),
                CGPoint{corner.x, corner.y + height + 9});
        }
    });
    savePicture(result.pixels(), read.words()[1]);
}
