/*
 * Builds a sheet either from each step of a slide or from several moments of one step. Both ways
 * drive the same off-screen slide forward by waiting and advancing, and hand their pictures to
 * saveSheet. A non-empty --moments chooses the second way; without it --step has no effect.
 */
#include "Sheet.h"
#include "SlideArguments.h"

namespace {

std::vector<Picture> allSteps(Orvane::OffScreenSlide& slide, double seconds)
{
    std::vector<Picture> pictures;
    // The picture comes before the advance, so the first step is included and a slide that cannot
    // advance still gives one picture.
    do {
        slide.wait(seconds);
        pictures.push_back({QStringLiteral("step %1").arg(pictures.size()), slide.picture()});
    } while (slide.advance());
    return pictures;
}

std::vector<Picture> momentsOfStep(Orvane::OffScreenSlide& slide, int step, const QString& moments)
{
    // goToStep does not wait after arriving, so the moments count from the start of the step.
    goToStep(slide, step, 7);
    return picturesOfMoments(moments, [&](double seconds) {
        slide.wait(seconds);
        return slide.picture();
    });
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
    saveSheet(pictures, size, read.words()[1]);
}
