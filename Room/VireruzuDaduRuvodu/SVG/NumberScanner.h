#pragma once

#include <optional>
#include <string_view>

namespace VireruzuDaduRuvodu::SVG {

/// Takes numbers and single characters off the front of a text, passing over blanks and commas before each.
class NumberScanner {
public:
    explicit NumberScanner(std::string_view text)
        : m_rest(text)
    {
    }

    bool atEnd();
    /// The next character, if it is one of `characters`.
    std::optional<char> oneOf(std::string_view characters);
    /// Numbers need nothing between them where the next one cannot be mistaken: "10-5" and "1.5.5" are two each.
    std::optional<double> number();

private:
    std::string_view m_rest;
};

}
