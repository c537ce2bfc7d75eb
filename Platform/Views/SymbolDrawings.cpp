#include "Views/SymbolDrawings.h"

namespace Platform {

namespace {

Symbol::Shape line(std::initializer_list<CGPoint> points)
{
    return {CGPath::lines(std::vector(points)), 0.08};
}

Symbol::Shape filled(const CGPath& path)
{
    return {path};
}

Symbol::Shape filled(std::initializer_list<CGPoint> points)
{
    return {CGPath::lines(std::vector(points), true)};
}

}

std::map<QString, Symbol> drawSymbols()
{
    return {
        {"arrow.left", {{line({{0.86, 0.5}, {0.14, 0.5}}), line({{0.42, 0.78}, {0.14, 0.5}, {0.42, 0.22}})}}},
        {"arrow.right", {{line({{0.14, 0.5}, {0.86, 0.5}}), line({{0.58, 0.78}, {0.86, 0.5}, {0.58, 0.22}})}}},
        {"chevron.down", {{line({{0.18, 0.66}, {0.5, 0.34}, {0.82, 0.66}})}}},
        {"chevron.left", {{line({{0.66, 0.82}, {0.34, 0.5}, {0.66, 0.18}})}}},
        {"chevron.right", {{line({{0.34, 0.82}, {0.66, 0.5}, {0.34, 0.18}})}}},
        {"chevron.up", {{line({{0.18, 0.34}, {0.5, 0.66}, {0.82, 0.34}})}}},
        {"pause.fill",
            {{filled(CGPath::roundedRect({0.24, 0.16, 0.18, 0.68}, 0.05)),
                filled(CGPath::roundedRect({0.58, 0.16, 0.18, 0.68}, 0.05))}}},
        {"play.fill", {{filled({{0.26, 0.85}, {0.86, 0.5}, {0.26, 0.15}})}}},
    };
}

}
