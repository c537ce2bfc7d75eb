#include "Core/TextOrder.h"

#include "Core/Fatal.h"

#include <QString>
#include <cstring>
#include <unicode/ucol.h>
#include <unicode/uloc.h>
#include <unicode/ustring.h>

namespace Platform {

int compareNaturally(QStringView a, QStringView b)
{
    static const UCollator* const collator = [] {
        // The order of a session without a language is that of bytes.
        const char* locale = uloc_getDefault();
        if (std::strstr(locale, "POSIX"))
            locale = "en";
        UErrorCode status = U_ZERO_ERROR;
        UCollator* made = ucol_open(locale, &status);
        ucol_setAttribute(made, UCOL_NUMERIC_COLLATION, UCOL_ON, &status);
        require(U_SUCCESS(status), "The data files of ICU are missing.");
        return made;
    }();
    return ucol_strcoll(collator, a.utf16(), int(a.size()), b.utf16(), int(b.size()));
}

/// Calls `use` with the text in its composed form. Below the combining marks every text is composed.
static auto composed(QStringView text, auto&& use)
{
    if (std::all_of(text.begin(), text.end(), [](QChar unit) { return unit.unicode() < 0x300; }))
        return use(text);
    const QString whole = text.toString().normalized(QString::NormalizationForm_C);
    return use(QStringView(whole));
}

static int compareCanonically(QStringView a, QStringView b)
{
    return composed(a, [&](QStringView first) {
        return composed(b, [&](QStringView second) {
            constexpr bool byCharacter = true; // not by unit: those of a pair are smaller than U+FFFD
            return u_strCompare(first.utf16(), int(first.size()), second.utf16(), int(second.size()), byCharacter);
        });
    });
}

bool canonicallyEqual(QStringView a, QStringView b)
{
    return a == b || compareCanonically(a, b) == 0;
}

std::size_t canonicalHash(QStringView text)
{
    return composed(text, [](QStringView whole) { return qHash(whole); });
}

bool CanonicalLess::operator()(QStringView a, QStringView b) const
{
    return compareCanonically(a, b) < 0;
}

}
