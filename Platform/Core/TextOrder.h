#pragma once

#include <QStringView>

/// Which texts are equal, and which comes first. Usable from any thread.
namespace Platform {

/// The order in which people look for names: whatever the case, and "page 2" before "page 10". Negative, 0 or positive.
int compareNaturally(QStringView a, QStringView b);

/// Whether two texts look the same, however their accents are stored: "é" may be one character or a letter and a mark.
bool canonicallyEqual(QStringView a, QStringView b);
std::size_t canonicalHash(QStringView text);

/// The order of keys: that of Unicode's numbers, with canonically equal texts as one.
struct CanonicalLess {
    using is_transparent = void;
    bool operator()(QStringView a, QStringView b) const;
};

}
