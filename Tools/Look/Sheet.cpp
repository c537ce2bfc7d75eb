/*
 * Turns a list of moments into captioned pictures, and lays captioned pictures out in a grid that
 * is saved as a PNG. The two functions share only the Picture list, so what the first returns can
 * go straight into the second.
 */
#include "Sheet.h"

#include "Command.h"
#include "Graphics/CGContext.h"

std::vector<Picture> picturesOfMoments(const QString& moments, const std::function<CGImage(double)>& pictureAfter)
{
    std::vector<Picture> pictures;
    double now = 0;
    for (const QString& moment : moments.split(',')) {
        bool isNumber = false;
        const double next = moment.toDouble(&isNumber);
        // Equal moments pass and ask for a wait of 0. A falling one is refused because the
        // callback is told only how far to go forward.
        if (!isNumber || next < now || next > 1e6)
            throw UsageError("moments are written like 0.2,0.5,1");
        // The exchange stores the new moment and hands back the old one, so 0.2,0.5,1 asks for
        // 0.2, 0.3 and 0.5 seconds.
        pictures.push_back({moment + " s", pictureAfter(next - std::exchange(now, next))});
    }
    return pictures;
}

void saveSheet(const std::vector<Picture>& pictures, CGSize size, const QString& path)
{
    constexpr double gap = 12;
    constexpr double heading = 34;
    const int columns = pictures.size() < 2 ? 1 : pictures.size() < 5 ? 2 : 3;
    // Rounds up, so that 7 pictures in 3 columns get 3 rows.
    const int rows = (int(pictures.size()) + columns - 1) / columns;
    // Pictures side by side take at most 2560 points, gaps not counted: in 3 columns each is at
    // most 853.3 wide. Smaller ones are not enlarged.
    const double width = std::min(size.width, 2560.0 / columns);
    const double height = width * size.height / size.width;
    const CGSize sheet{columns * (width + gap) + gap, rows * (height + heading) + gap};
    const CGImage result = CGContext::picture(sheet, 1, [&](CGContext& context) {
        context.setFill(CGColor::gray(0.3));
        context.fill(CGRect{{}, sheet});
        context.setInterpolation(Interpolation::high);
        for (int i = 0; i < int(pictures.size()); ++i) {
            // Heights count upwards here, so rows are taken off the top edge. The 34 points left
            // above each picture hold its caption.
            const CGPoint corner{
                gap + i % columns * (width + gap), sheet.height - (i / columns + 1) * (height + heading)};
            context.draw(pictures[i].image, CGRect{corner, {width, height}});
            context.draw(Platform::StyledText(
                             pictures[i].caption, Platform::fontNamed(Platform::Face::medium, 20), CGColor::white()),
                CGPoint{corner.x, corner.y + height + 9});
        }
    });
    savePicture(result.pixels(), path);
}
