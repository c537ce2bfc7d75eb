/*
 * Finds filters by name, collects their inputs and runs them late. `named` picks a recipe from a
 * fixed table, `set` stores values under the names that the recipe knows, and `output` packs both
 * into a function that makes the picture. When that function runs, `FilterInputs` reads the values
 * for the filter, supplies defaults and turns points and rectangles upside down, since callers
 * count from the bottom and rows of pixels from the top.
 */
#include "Filters/ImageFilter.h"

#include "Filters/FilterRecipe.h"

#include <QPainter>

namespace Platform {

static const std::vector<FilterRecipe>& recipes()
{
    // Filters and late pictures keep pointers to these entries, so the list must not change after
    // it is built.
    static const std::vector<FilterRecipe> all{
        {"CISepiaTone", {"inputIntensity"}, sepiaTone},
        {"CIGaussianBlur", {"inputRadius"}, gaussianBlur},
        {"CIPixellate", {"inputCenter", "inputScale"}, pixellate},
        {"CIHueAdjust", {"inputAngle"}, hueAdjust},
        {"CIColorInvert", {}, colorInvert},
        {"CIPhotoEffectNoir", {}, photoEffectNoir},
        {"CIComicEffect", {}, comicEffect},
        {"CICrystallize", {"inputRadius", "inputCenter"}, crystallize},
        {"CIBloom", {"inputRadius", "inputIntensity"}, bloom},
        {"CIColorPosterize", {"inputLevels"}, colorPosterize},
        {"CIVignette", {"inputRadius", "inputIntensity"}, vignette},
        {"CIThermal", {}, thermal},
        {"CIDissolveTransition", {"inputTargetImage", "inputTime"}, dissolveTransition},
        {"CICopyMachineTransition", {"inputTargetImage", "inputExtent", "inputTime"}, copyMachineTransition},
        {"CIFlashTransition", {"inputTargetImage", "inputCenter", "inputExtent", "inputTime"}, flashTransition},
        {"CIModTransition", {"inputTargetImage", "inputCenter", "inputTime"}, modTransition},
        {"CISwipeTransition", {"inputTargetImage", "inputExtent", "inputTime"}, swipeTransition},
        {"CIBarsSwipeTransition", {"inputTargetImage", "inputTime"}, barsSwipeTransition},
    };
    return all;
}

std::optional<ImageFilter> ImageFilter::named(const QString& name)
{
    // The name must match exactly, capitals included; an unknown one gives an empty optional.
    for (const FilterRecipe& recipe : recipes()) {
        if (name == QLatin1String(recipe.name))
            return ImageFilter(recipe);
    }
    return {};
}

QStringList ImageFilter::names()
{
    QStringList all;
    for (const FilterRecipe& recipe : recipes())
        all.append(QString::fromLatin1(recipe.name));
    return all;
}

QStringList ImageFilter::inputs() const
{
    return QStringList{"inputImage"} + m_recipe->inputs;
}

void ImageFilter::set(const QString& input, Value value)
{
    // Only the name is checked. A value of the wrong type is stored, but `find` passes over it
    // later, so the filter uses its default.
    if (inputs().contains(input))
        m_values.insert_or_assign(input, std::move(value));
}

CGImage ImageFilter::output() const
{
    const auto image = m_values.find("inputImage");
    const auto* picture = image == m_values.end() ? nullptr : std::get_if<CGImage>(&image->second);
    if (!picture || !*picture)
        return {};
    // The function owns a copy of the values, so later calls of `set` do not affect this picture.
    // `FilterInputs` only refers to that copy, which outlives the call.
    return CGImage::late(picture->width(), picture->height(),
        [recipe = m_recipe, values = m_values] { return recipe->make(FilterInputs(values)); });
}

/// The picture in the lower left corner of `size`, where the other one has its own.
static QImage fitted(const QImage& picture, QSize size)
{
    QImage whole(size, QImage::Format_ARGB32_Premultiplied);
    whole.fill(Qt::transparent);
    // QPainter counts from the top: a picture 200 high in a `size` 300 high starts at y = 100. A
    // higher one starts above 0 and loses its top.
    QPainter(&whole).drawImage(0, size.height() - picture.height(), picture);
    return whole;
}

FilterInputs::FilterInputs(const Values& values)
    : m_values(values)
{
    // Needs an input picture under this name; `output` has checked for it before.
    image = find<CGImage>("inputImage")->pixels();
    const auto* other = find<CGImage>("inputTargetImage");
    // Without a target a transition leads back to the input picture itself.
    target = other ? other->pixels() : image;
    if (target.size() != image.size())
        target = fitted(target, image.size());
}

template <typename T> const T* FilterInputs::find(const char* input) const
{
    // Null both for an input that was not set and for one that holds another type.
    const auto found = m_values.find(QLatin1String(input));
    return found == m_values.end() ? nullptr : std::get_if<T>(&found->second);
}

double FilterInputs::number(const char* input, double otherwise) const
{
    const double* number = find<double>(input);
    // NaN would pass through the clamps of the filters, so what is not finite counts as not set.
    return number && std::isfinite(*number) ? *number : otherwise;
}

CGPoint FilterInputs::center() const
{
    const CGPoint* point = find<CGPoint>("inputCenter");
    // At a height of 300, y = 100 becomes 200. The default follows "inputExtent" if that was set.
    return point ? CGPoint{point->x, image.height() - point->y} : extent().center();
}

CGRect FilterInputs::extent() const
{
    const CGRect* rect = find<CGRect>("inputExtent");
    if (!rect)
        return {0, 0, double(image.width()), double(image.height())};
    // The upper edge, `maxY`, becomes the start: at a height of 300, a rectangle from 50 to 150
    // begins at row 150.
    return {rect->minX(), image.height() - rect->maxY(), rect->width(), rect->height()};
}

}
