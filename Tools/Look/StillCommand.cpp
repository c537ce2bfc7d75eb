/*
 * Saves one moment of a slide as a PNG: by default step 0 after 7 seconds, at 1280x720 and one
 * pixel a point.
 */
#include "SlideArguments.h"

void stillCommand(const QStringList& arguments)
{
    const SlideArguments read(arguments, {"step", "after", "size", "scale"}, 2, 2);
    const CGSize size = read.size({1280, 720});
    const double scale = read.scale(size);
    Orvane::OffScreenSlide slide(slideNamed(read.words()[0]), read.images(), size, scale);
    goToStep(slide, int(read.number("step", 0)), 7);
    slide.wait(read.number("after", 7));
    savePicture(slide.picture().pixels(), read.words()[1]);
}
