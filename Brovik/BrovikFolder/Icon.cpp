/*
 * Picks a symbol and a tint for a file or folder from its name, and holds two sets of colour
 * values for the tints. forName() tries the whole name, then the extension, and ends with a plain
 * mark. It lowers the name first, so the keys of both tables have to be in lower case.
 */
#include "BrovikFolder/Icon.h"

#include <QHash>

namespace BrovikKit::Folder {

using Tint = Icon::Tint;

static const QHash<QString, Icon>& wholeNames()
{
    // Names such as ".gitignore" have to be listed whole, because a period at the very start does
    // not begin an extension.
    static const QHash<QString, Icon> icons{
        {"package.swift", {"shippingbox.fill", Tint::brown}},
        {"package.resolved", {"curlybraces", Tint::red}},
        {"license", {"checkmark.seal", Tint::grey}},
        {"dockerfile", {"cube", Tint::blue}},
        {"makefile", {"hammer", Tint::grey}},
        {".gitignore", {"arrow.triangle.branch", Tint::grey}},
        {".gitattributes", {"arrow.triangle.branch", Tint::grey}},
        {".gitmodules", {"arrow.triangle.branch", Tint::grey}},
    };
    return icons;
}

static const QHash<QString, Icon>& extensions()
{
    // Keys go without the period. Folders are looked up here too, which is how "xcodeproj" and
    // "app" get their marks.
    static const QHash<QString, Icon> icons{
        {"swift", {"swift", Tint::orange}},
        {"m", {"m.square", Tint::purple}},
        {"mm", {"m.square", Tint::purple}},
        {"h", {"h.square", Tint::red}},
        {"c", {"c.square", Tint::blue}},
        {"cpp", {"c.square", Tint::blue}},
        {"cc", {"c.square", Tint::blue}},
        {"metal", {"cpu", Tint::green}},
        {"js", {"j.square", Tint::yellow}},
        {"ts", {"t.square", Tint::blue}},
        {"html", {"chevron.left.forwardslash.chevron.right", Tint::orange}},
        {"xml", {"chevron.left.forwardslash.chevron.right", Tint::green}},
        {"css", {"paintbrush", Tint::blue}},
        {"json", {"curlybraces", Tint::red}},
        {"yml", {"list.bullet.indent", Tint::purple}},
        {"yaml", {"list.bullet.indent", Tint::purple}},
        {"toml", {"list.bullet.indent", Tint::purple}},
        {"plist", {"list.bullet.rectangle", Tint::grey}},
        {"entitlements", {"checkmark.shield", Tint::yellow}},
        {"xcconfig", {"gearshape", Tint::grey}},
        {"md", {"doc.richtext", Tint::blue}},
        {"markdown", {"doc.richtext", Tint::blue}},
        {"txt", {"doc.plaintext", Tint::grey}},
        {"pdf", {"doc.fill", Tint::red}},
        {"png", {"photo", Tint::green}},
        {"jpg", {"photo", Tint::green}},
        {"jpeg", {"photo", Tint::green}},
        {"gif", {"photo", Tint::green}},
        {"heic", {"photo", Tint::green}},
        {"svg", {"photo", Tint::orange}},
        {"sh", {"terminal", Tint::green}},
        {"zsh", {"terminal", Tint::green}},
        {"py", {"p.square", Tint::blue}},
        {"zip", {"doc.zipper", Tint::grey}},
        {"gz", {"doc.zipper", Tint::grey}},
        {"app", {"app.fill", Tint::blue}},
        {"xcodeproj", {"hammer.fill", Tint::blue}},
        {"xcworkspace", {"square.stack.3d.up.fill", Tint::blue}},
        {"playground", {"swift", Tint::blue}},
        {"framework", {"shippingbox", Tint::brown}},
        {"xcassets", {"photo.on.rectangle", Tint::blue}},
        {"docc", {"book.fill", Tint::blue}},
        {"bundle", {"shippingbox", Tint::grey}},
    };
    return icons;
}

Icon Icon::forName(const QString& name, bool isFolder)
{
    const QString lower = name.toLower();
    // Skipped for folders: one called "license" gets the mark of a folder.
    if (const auto whole = wholeNames().find(lower); !isFolder && whole != wholeNames().end())
        return *whole;
    const qsizetype period = lower.lastIndexOf(u'.');
    // "archive.tar.gz" is looked up as "gz". Without a period the index is -1 and for ".swift" it
    // is 0, so neither has an extension; a period at the end leaves an empty key, which the table
    // does not hold.
    const auto known = period > 0 ? extensions().find(lower.sliced(period + 1)) : extensions().end();
    if (known != extensions().end())
        return *known;
    return isFolder ? Icon{"folder.fill", Tint::blue} : Icon{"doc", Tint::grey};
}

RGB deepRGB(Icon::Tint tint)
{
    // In the order of the enum, whose value is the index: red is 2 and gets {196, 35, 43}. A tint
    // that is added without a colour here would come out as black.
    static constexpr std::array<RGB, Icon::tints.size()> colors{{{191, 78, 0}, {0, 98, 204}, {196, 35, 43},
        {138, 106, 0}, {30, 122, 52}, {124, 63, 184}, {133, 94, 56}, {99, 99, 104}}};
    return colors[std::size_t(tint)];
}

RGB brightRGB(Icon::Tint tint)
{
    // The same order as in deepRGB(), so red, again at 2, gets {255, 112, 108}.
    static constexpr std::array<RGB, Icon::tints.size()> colors{{{255, 159, 74}, {90, 172, 255}, {255, 112, 108},
        {255, 214, 10}, {78, 214, 108}, {196, 150, 255}, {206, 164, 120}, {174, 174, 180}}};
    return colors[std::size_t(tint)];
}

}
