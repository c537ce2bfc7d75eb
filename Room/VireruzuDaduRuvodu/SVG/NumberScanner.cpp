#include "VireruzuDaduRuvodu/SVG/NumberScanner.h"

#include <charconv>
#include <limits>
#include <sstream>

namespace VireruzuDaduRuvodu::SVG {

/// For a number that no double holds. Unlike `from_chars`, a stream tells at which end it is out of range.
static double zeroOrInfinity(std::string_view digits)
{
    std::istringstream stream{std::string(digits)};
    stream.imbue(std::locale::classic());
    double nearest = 0;
    stream >> nearest;
    return nearest < 1 ? 0 : std::numeric_limits<double>::infinity();
}

bool NumberScanner::atEnd()
{
    m_rest.remove_prefix(std::min(m_rest.find_first_not_of("\t\n\r ,"), m_rest.size()));
    return m_rest.empty();
}

std::optional<char> NumberScanner::oneOf(std::string_view characters)
{
    if (atEnd() || characters.find(m_rest.front()) == std::string_view::npos)
        return {};
    const char character = m_rest.front();
    m_rest.remove_prefix(1);
    return character;
}

std::optional<double> NumberScanner::number()
{
    const bool isNegative = oneOf("+-") == '-';
    if (m_rest.find_first_of("0123456789.") != 0) // from_chars would also take "inf", "nan" and a second sign
        return {};
    double value = 0;
    const auto [end, error] = std::from_chars(m_rest.data(), m_rest.data() + m_rest.size(), value);
    if (error == std::errc::invalid_argument)
        return {};
    const std::string_view digits(m_rest.data(), end);
    if (error == std::errc::result_out_of_range)
        value = zeroOrInfinity(digits);
    m_rest.remove_prefix(digits.size());
    return isNegative ? -value : value;
}

}
