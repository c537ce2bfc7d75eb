#pragma once

#include "Filters/ImageFilter.h"

#include <QRectF>

namespace Platform {

/// What a filter works with.
class FilterInputs {
public:
    using Values = std::map<QString, ImageFilter::Value>;

    explicit FilterInputs(const Values& values);

    /// The input picture and, at the same size, the one that a transition leads to. Both are premultiplied ARGB32, or
    /// RGB32 with an alpha of 255.
    QImage image;
    QImage target;

    double number(const char* input, double otherwise) const;
    /// From 0 to 1.
    double part(const char* input, double otherwise) const { return std::clamp(number(input, otherwise), 0.0, 1.0); }
    double time() const { return part("inputTime", 0); }
    /// The point "inputCenter", which is usually the middle, and the rectangle "inputExtent", usually the whole
    /// picture. Both count from the upper left corner, as rows of pixels do.
    CGPoint center() const;
    CGRect extent() const;

private:
    template <typename T> const T* find(const char* input) const;
    const Values& m_values;
};

struct FilterRecipe {
    const char* name;
    QStringList inputs; ///< but for "inputImage"
    QImage (*make)(const FilterInputs&); ///< a picture of the same size
};

QImage sepiaTone(const FilterInputs&);
QImage hueAdjust(const FilterInputs&);
QImage colorInvert(const FilterInputs&);
QImage photoEffectNoir(const FilterInputs&);
QImage colorPosterize(const FilterInputs&);
QImage thermal(const FilterInputs&);
QImage vignette(const FilterInputs&);
QImage gaussianBlur(const FilterInputs&);
QImage bloom(const FilterInputs&);
QImage pixellate(const FilterInputs&);
QImage crystallize(const FilterInputs&);
QImage comicEffect(const FilterInputs&);

QImage dissolveTransition(const FilterInputs&);
QImage copyMachineTransition(const FilterInputs&);
QImage flashTransition(const FilterInputs&);
QImage modTransition(const FilterInputs&);
QImage swipeTransition(const FilterInputs&);
QImage barsSwipeTransition(const FilterInputs&);

}
