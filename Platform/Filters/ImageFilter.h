#pragma once

#include "Graphics/CGColor.h"
#include "Graphics/CGImage.h"

#include <QStringList>
#include <optional>
#include <variant>
#include <vector>

namespace Platform {

/// A filter for pictures, by its name ("CISepiaTone", "CIDissolveTransition", …).
///
///     auto blur = ImageFilter::named("CIGaussianBlur");
///     blur->set("inputImage", picture);
///     blur->set("inputRadius", 8);
///     CGImage blurred = blur->output();
///
/// The result has the size of the input picture: what a filter draws beyond its edge is cut off, and the edge fades as
/// if nothing lay around it. Inputs that were not set keep the filter's default. Usable from any thread; works on all
/// cores.
class ImageFilter {
public:
    using Value = std::variant<double, CGPoint, CGRect, CGColor, CGImage>;

    static std::optional<ImageFilter> named(const QString& name);
    static QStringList names();

    /// "inputImage" first, then the others in the order in which the filter speaks of them.
    QStringList inputs() const;
    /// An input that the filter does not have is ignored.
    void set(const QString& input, Value value);
    /// None without an input picture.
    CGImage output() const;

private:
    struct Recipe;
    explicit ImageFilter(const Recipe& recipe);
    const Recipe* m_recipe;
    std::vector<Value> m_values;
};

}
