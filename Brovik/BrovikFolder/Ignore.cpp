/*
 * Decides whether a path is ignored, by rules in the style of .gitignore. Text goes down from
 * Rules::parse() through Rule::parse() to Glob::parse(), which leaves tokens to match; a question
 * goes from isIgnored() through the stacked levels and their rules to single names. On the way an
 * answer is yes, no or undecided, and an undecided level passes the question on to the one outside
 * it. Names are matched as UTF-32, so that one character is one unit and "?" takes a whole one.
 */
#include "BrovikFolder/Ignore.h"

#include <array>
#include <span>

namespace BrovikKit::Folder::Ignore {

namespace {

constexpr bool isBetween(char32_t first, char32_t character, char32_t last)
{
    return first <= character && character <= last;
}
constexpr bool isUpper(char32_t c)
{
    return isBetween('A', c, 'Z');
}
constexpr bool isLower(char32_t c)
{
    return isBetween('a', c, 'z');
}
constexpr bool isDigit(char32_t c)
{
    return isBetween('0', c, '9');
}
constexpr bool isLetter(char32_t c)
{
    return isUpper(c) || isLower(c);
}
// Changes A to Z alone, so "Ä" and "ä" stay different even where case is ignored.
constexpr char32_t lowered(char32_t c)
{
    return isUpper(c) ? c + 32 : c;
}

struct NamedClass {
    std::u32string_view name;
    bool (*holds)(char32_t);
};
// These tests hold for ASCII only: "[[:alpha:]]" does not take "é".
constexpr std::array classes{
    NamedClass{U"alpha", isLetter},
    NamedClass{U"digit", isDigit},
    NamedClass{U"alnum", [](char32_t c) { return isLetter(c) || isDigit(c); }},
    NamedClass{U"upper", isUpper},
    NamedClass{U"lower", isLower},
    NamedClass{U"space", [](char32_t c) { return c == ' ' || isBetween(9, c, 13); }},
    NamedClass{U"blank", [](char32_t c) { return c == ' ' || c == '\t'; }},
    NamedClass{U"punct", [](char32_t c) { return isBetween('!', c, '~') && !isLetter(c) && !isDigit(c); }},
    NamedClass{U"print", [](char32_t c) { return isBetween(' ', c, '~'); }},
    NamedClass{U"graph", [](char32_t c) { return isBetween('!', c, '~'); }},
    NamedClass{U"cntrl", [](char32_t c) { return c < ' ' || c == 127; }},
    NamedClass{U"xdigit", [](char32_t c) { return isDigit(c) || isBetween('a', lowered(c), 'f'); }},
};

const NamedClass* classNamed(std::u32string_view name)
{
    const auto found = std::find_if(classes.begin(), classes.end(), [&](const auto& one) { return one.name == name; });
    return found == classes.end() ? nullptr : found;
}

bool holds(const Glob::Class& item, char32_t character, bool ignoresCase)
{
    // Where case does not count, the two classes cannot be told apart, so both take either kind of
    // letter.
    if (ignoresCase && (item.name == U"upper" || item.name == U"lower"))
        return isLetter(character);
    // Dereferenced without a test, because parseSet() rejects a set with an unknown class name.
    return classNamed(item.name)->holds(character);
}

bool holds(const Glob::Range& range, char32_t character, bool ignoresCase)
{
    if (isBetween(range.first, character, range.last))
        return true;
    const char32_t lower = lowered(character);
    const bool isSingle = range.first == range.last;
    // With case ignored, "[a-f]" takes "C" through its lowered form. For a single character both
    // sides are lowered, so "[Q]" takes "q".
    return ignoresCase && (isSingle ? lower == lowered(range.first) : isBetween(range.first, lower, range.last));
}

bool matches(const Glob::Token& token, char32_t character, bool ignoresCase)
{
    if (const auto* literal = std::get_if<char32_t>(&token))
        return character == *literal || (ignoresCase && lowered(character) == lowered(*literal));
    const auto* set = std::get_if<Glob::Set>(&token);
    // What is left is a "?" or a star; Glob::matches() deals with stars before it comes here.
    if (!set)
        return true;
    const bool isFound = std::any_of(set->items.begin(), set->items.end(), [&](const auto& item) {
        return std::visit([&](const auto& one) { return holds(one, character, ignoresCase); }, item);
    });
    return isFound != set->isNegated;
}

/// Reads a bracket and moves behind it.
std::optional<Glob::Set> parseSet(std::u32string_view text, std::size_t& at)
{
    // Gives a zero behind the end, so that looking ahead needs no check of its own.
    const auto unitAt = [&](std::size_t i) { return i < text.size() ? text[i] : U'\0'; };
    Glob::Set set;
    ++at;
    if (unitAt(at) == '^' || unitAt(at) == '!') {
        set.isNegated = true;
        ++at;
    }
    // "[]a]" thus holds "]" and "a". The condition is tested after an item has been read, and a
    // text that ends without the closing bracket runs into the check below.
    do { // a bracket that closes at once is a member
        if (at >= text.size())
            return {};
        if (text[at] == '[' && unitAt(at + 1) == ':') {
            const std::size_t end = text.find(U":]", at + 2);
            if (end == text.npos)
                return {};
            const std::u32string name(text.substr(at + 2, end - at - 2));
            if (!classNamed(name))
                return {};
            set.items.push_back(Glob::Class{name});
            at = end + 2;
            // In this kind of loop it leads to the condition, so a bracket right behind the class
            // closes the set.
            continue;
        }
        if (text[at] == '\\' && ++at == text.size())
            return {};
        const char32_t first = text[at++];
        char32_t last = first;
        // A hyphen just before the closing bracket is a member: "[a-]" holds "a" and "-".
        if (unitAt(at) == '-' && at + 1 < text.size() && text[at + 1] != ']') {
            ++at;
            if (text[at] == '\\' && at + 1 < text.size())
                ++at;
            last = std::max(first, text[at++]); // one that runs backwards is its first character
        }
        set.items.push_back(Glob::Range{first, last});
    } while (unitAt(at) != ']');
    ++at;
    return set;
}

}

std::optional<Glob> Glob::parse(std::u32string_view text)
{
    Glob glob;
    std::vector<Token>& tokens = glob.m_tokens;
    for (std::size_t at = 0; at < text.size();) {
        if (text[at] == '[') {
            auto set = parseSet(text, at);
            if (!set)
                return {};
            tokens.push_back(std::move(*set));
            continue;
        }
        if (text[at] == '*') {
            // A run of stars becomes one, as "a**b" takes the same names as "a*b".
            if (tokens.empty() || !std::holds_alternative<Star>(tokens.back()))
                tokens.push_back(Star{});
        } else if (text[at] == '?') {
            tokens.push_back(Any{});
        } else {
            // A backslash makes the next character literal; with nothing behind it the whole
            // pattern is invalid.
            if (text[at] == '\\' && ++at == text.size())
                return {};
            tokens.push_back(text[at]);
        }
        ++at;
    }
    return glob;
}

bool Glob::matches(std::u32string_view name, bool ignoresCase) const
{
    // False behind the last token too, so it can be asked without a check of the range.
    const auto isStar
        = [&](std::size_t token) { return token < m_tokens.size() && std::holds_alternative<Star>(m_tokens[token]); };
    // Most names fail at their end: "*.o".
    if (!m_tokens.empty() && !name.empty() && !isStar(m_tokens.size() - 1)
        && !Ignore::matches(m_tokens.back(), name.back(), ignoresCase))
        return false;
    std::size_t token = 0, at = 0;
    std::optional<std::size_t> star; // only the last one ever has to take more
    std::size_t resumed = 0;
    while (at < name.size()) {
        if (isStar(token)) {
            // A star takes nothing at first. Its place and that of the name are kept, to come back
            // to when a later token does not fit.
            star = token++;
            resumed = at;
        } else if (token < m_tokens.size() && Ignore::matches(m_tokens[token], name[at], ignoresCase)) {
            ++token;
            ++at;
        } else if (star) {
            // Lets the star take one more character and tries the rest anew. For "*ab" on "aab",
            // "a" fits but "b" fails on the second "a"; the star then takes the first "a", and
            // "ab" fits.
            token = *star + 1;
            at = ++resumed;
        } else {
            return false;
        }
    }
    // Stars at the end may take nothing, so "a*" fits "a".
    while (isStar(token))
        ++token;
    return token == m_tokens.size();
}

std::optional<Rule> Rule::parse(const QString& line)
{
    Rule rule{.source = line};
    std::u32string text = line.toStdU32String();
    while (text.ends_with('\r') || text.ends_with('\n'))
        text.pop_back();
    if (text.starts_with('#'))
        return {};
    while (text.ends_with(' ')) {
        // Counts the backslashes before the space. One escapes it, so it stays and Glob::parse()
        // resolves the pair; two are an escaped backslash, and the space goes.
        std::size_t before = text.size() - 1;
        while (before > 0 && text[before - 1] == '\\')
            --before;
        if ((text.size() - 1 - before) % 2) // the space is escaped
            break;
        text.pop_back();
    }
    if (text.starts_with('!')) {
        rule.isNegated = true;
        text.erase(0, 1);
    }
    if (text.ends_with('/')) {
        rule.isFolderOnly = true;
        text.pop_back();
    }
    if (text.empty())
        return {};
    // Asked after the slash at the end has gone and before the one at the start goes: "build/"
    // fits at every depth, "/build" only beside the rules.
    rule.isAnchored = text.find('/') != text.npos;
    if (text.starts_with('/'))
        text.erase(0, 1);
    rule.isValid = true;
    for (std::size_t start = 0, end = 0; end != text.npos; start = end + 1) {
        end = text.find('/', start);
        const std::u32string_view segment = std::u32string_view(text).substr(start, end - start);
        if (segment == U"**" && rule.isAnchored)
            rule.parts.push_back(AnyFolders{});
        else if (const auto glob = Glob::parse(segment))
            rule.parts.push_back(*glob);
        else
            rule.isValid = false;
    }
    return rule;
}

bool Rule::matches(std::span<const std::u32string> path, bool isFolder, bool ignoresCase) const
{
    if (!isValid || path.empty() || (isFolderOnly && !isFolder))
        return false;
    // A rule that is not anchored has no slash inside, so if valid it has exactly one part, and
    // that is a Glob. It is compared with the last name, whatever the folders above.
    if (!isAnchored)
        return std::get<Glob>(parts.front()).matches(path.back(), ignoresCase);
    // As with the stars in a name, only the last "**" ever has to take more; trying all of them would take for ever on
    // some files.
    std::size_t part = 0, at = 0;
    std::optional<std::size_t> folders;
    std::size_t resumed = 0;
    while (at < path.size()) {
        const auto* glob = part < parts.size() ? std::get_if<Glob>(&parts[part]) : nullptr;
        if (part < parts.size() && !glob) {
            if (part + 1 == parts.size())
                return true; // something is left for it
            folders = part++;
            resumed = at;
        } else if (glob && glob->matches(path[at], ignoresCase)) {
            ++part;
            ++at;
        } else if (folders) {
            part = *folders + 1;
            at = ++resumed;
        } else {
            return false;
        }
    }
    return part == parts.size();
}

Rules Rules::parse(const QString& text)
{
    Rules rules;
    // Skips a byte order mark; startsWith() counts as 1 or 0 here. Left in, it would become part
    // of the first pattern.
    const QStringView body = QStringView(text).sliced(text.startsWith(QChar(0xFEFF)));
    for (QStringView line : body.split(u'\n')) {
        if (line.endsWith(u'\r'))
            line.chop(1);
        if (auto rule = Rule::parse(line.toString()))
            rules.rules.append(std::move(*rule));
    }
    return rules;
}

// Converted once for each question, so that the rules of the levels do not repeat it.
static Names namesOf(const Path& path)
{
    Names names;
    for (const QString& name : path)
        names.push_back(name.toStdU32String());
    return names;
}

std::optional<bool> Rules::decision(const Path& path, bool isFolder, bool ignoresCase) const
{
    return decision(namesOf(path), isFolder, ignoresCase);
}

std::optional<bool> Rules::decision(std::span<const std::u32string> path, bool isFolder, bool ignoresCase) const
{
    // Searched from the end, as the last rule that fits decides. With "*.log" and then
    // "!keep.log", "keep.log" gives false, "x.log" true and "x.txt" nothing.
    const auto last = std::find_if(
        rules.rbegin(), rules.rend(), [&](const Rule& rule) { return rule.matches(path, isFolder, ignoresCase); });
    if (last == rules.rend())
        return {};
    return !last->isNegated;
}

Stack Stack::pushing(const Rules& rules, const Path& folder) const
{
    // A copy, so the stack of the caller stays as it was and can be used for the folders beside
    // this one.
    Stack stack = *this;
    if (!rules.rules.isEmpty())
        stack.levels.append({folder, rules});
    return stack;
}

bool Stack::decision(const Path& path, bool isFolder) const
{
    if (levels.isEmpty())
        return false;
    const Names names = namesOf(path);
    // The level that was pushed last is asked first, so a folder has to be pushed after those that
    // contain it for its rules to prevail.
    for (auto level = levels.rbegin(); level != levels.rend(); ++level) {
        const Path& folder = level->folder;
        // Rules count for what lies below their folder, not for the folder itself. The test of the
        // sizes comes first and keeps the comparison within the path.
        if (folder.size() >= path.size() || !std::equal(folder.begin(), folder.end(), path.begin()))
            continue;
        // Rules see the path as it looks from their own folder: for "src", the path "src/a/b" is
        // matched as "a/b".
        const auto inside = std::span(names).subspan(std::size_t(folder.size()));
        if (const auto decided = level->rules.decision(inside, isFolder, ignoresCase))
            return *decided;
    }
    return false;
}

bool Stack::isIgnored(const Path& path, bool isFolder) const
{
    // Goes from the top down, so nothing in an ignored folder can be brought back: with "build/"
    // and "!build/keep", "build/keep" is still ignored. What comes before the last name counts as
    // a folder, whatever `isFolder` says.
    for (qsizetype length = 1; length <= path.size(); ++length) {
        if (decision(path.first(length), isFolder || length < path.size()))
            return true;
    }
    return false;
}

}
