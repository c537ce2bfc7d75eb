#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGImage.h"

#include <QStringList>
#include <map>
#include <optional>
#include <variant>

namespace Platform {

struct FilterRecipe;

/// A filter for pictures, by its name ("CISepiaTone", "CIDissolveTransition", …).
///
///     auto blur = ImageFilter::named("CIGaussianBlur");
///     blur->set("inputImage", picture);
///     blur->set("inputRadius", 8);
///     CGImage blurred = blur->output();
///
/// The result has the size of the input picture: what a filter draws beyond its edge is cut off, and a blurred edge
/// fades as if nothing lay around it. Inputs that were not set keep the filter's default. Lengths are in pixels, points
/// count from the lower left corner. Usable from any thread; works on all cores.
class ImageFilter {
public:
    using Value = std::variant<double, CGPoint, CGRect, CGColor, CGImage>;

    static std::optional<ImageFilter> named(const QString& name);
    static QStringList names();

    /// "inputImage" first, then the others in the order in which the filter speaks of them.
    QStringList inputs() const;
    /// An input that the filter does not have is ignored.
    void set(const QString& input, Value value);
    void set(const QString& input, double value) { set(input, Value(value)); }
    /// None without an input picture. The filter works when somebody first looks at the pixels, so that a scene may ask
    /// for dozens of pictures at once.
    CGImage output() const;

private:
    explicit ImageFilter(const FilterRecipe& recipe)
        : m_recipe(&recipe)
    {
    }
    const FilterRecipe* m_recipe;
    std::map<QString, Value> m_values;
};

}
