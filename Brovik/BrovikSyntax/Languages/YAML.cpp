/*
 * Lays block scalars over the runs that the rules find. A line is scanned by the rules first, and
 * then its last token before a comment is tested as a header such as "|" or ">-". If it is one,
 * the end state carries the indentation of the owner to the next line, which asks that state
 * before any rule and is either text of the scalar as a whole or its end.
 */
#include "BrovikSyntax/Languages/YAML.h"

namespace BrovikKit::Syntax {

using namespace Scan;

namespace {

/// What opens a block scalar.
struct Header {
    Range range;
    qint64 indentation; ///< of what the scalar belongs to; -1 when it stands alone
};

bool isYamlBlank(char16_t unit)
{
    // The carriage return of a line that ends in CR LF counts as blank, so that it is not taken
    // for a token.
    return isBlank(unit) || unit == u'\r';
}

bool isDocumentMarker(QStringView line)
{
    // The size is compared as well, since unitAt() gives 0 behind the end and 0 is not blank. "---
    // a" is a marker, "---a" is not.
    return (line.startsWith(u"---") || line.startsWith(u"...")) && (line.size() == 3 || isYamlBlank(unitAt(line, 3)));
}

qsizetype lastTokenStart(QStringView line, qsizetype start, qsizetype end)
{
    // With the test turned round, this goes back over all that is not blank.
    return trimmedEnd(line, start, end, [](char16_t unit) { return !isYamlBlank(unit); });
}

/// "|" or ">", and then in any order how to end the text, and how far it is indented.
bool isHeader(QStringView token)
{
    if (token.isEmpty() || token.size() > 3 || (token[0] != u'|' && token[0] != u'>'))
        return false;
    const QStringView indicators = token.sliced(1);
    const auto signs = indicators.count(u'+') + indicators.count(u'-');
    const auto digits
        = std::count_if(indicators.begin(), indicators.end(), [](QChar unit) { return unit >= u'1' && unit <= u'9'; });
    // Signs and digits together must make up the rest: "|2-" has one of each and passes, "|22" has
    // two digits and fails, and so does "|x".
    return signs <= 1 && digits <= 1 && signs + digits == indicators.size();
}

std::optional<Header> findHeader(QStringView line, const std::vector<Run>& runs)
{
    const auto comment = std::find_if(runs.begin(), runs.end(), [](auto& run) { return run.kind == Kind::comment; });
    const qsizetype limit = comment == runs.end() ? line.size() : comment->range.lowerBound;
    const qsizetype end = trimmedEnd(line, 0, limit, isYamlBlank);
    const qsizetype start = lastTokenStart(line, 0, end);
    if (!isHeader(line.sliced(start, end - start)))
        return {};
    // A last token that begins inside a string run is part of that string.
    const bool isInString = std::any_of(runs.begin(), runs.end(), [start](const Run& run) {
        return run.range.lowerBound <= start && start < run.range.upperBound && run.kind == Kind::string;
    });
    if (isInString)
        return {};

    Header header{{start, end}, -1};
    qsizetype content = skip(line, 0, isSpace);
    // Each dash of nested lists moves the owner to the right: in "- - |" the indentation is first
    // 0, then 2.
    while (content < start && line[content] == u'-' && isYamlBlank(unitAt(line, content + 1))) {
        header.indentation = content;
        content = skip(line, content + 1, isYamlBlank);
    }
    // Between the key and the header may stand tags and anchors.
    qsizetype keyEnd = trimmedEnd(line, content, start, isYamlBlank);
    // Goes back token by token: in "key: !!str &a |" it drops "&a" and "!!str", and stops behind
    // "key:".
    while (keyEnd > content) {
        const qsizetype token = lastTokenStart(line, content, keyEnd);
        if (line[token] != u'!' && line[token] != u'&')
            break;
        keyEnd = trimmedEnd(line, content, token, isYamlBlank);
    }
    // Nothing is left but dashes or nothing at all, so the indentation is that of the last dash,
    // or still -1.
    if (keyEnd == content)
        return header;
    if (line[keyEnd - 1] != u':')
        return {};
    header.indentation = content;
    return header;
}

}

/// An open block scalar is stored as the indentation of what it belongs to, plus 2.
Line YAML::scanLine(QStringView text, State start) const
{
    if (start != State::initial) {
        const qsizetype indentation = skip(text, 0, isSpace);
        // A blank line cannot end the scalar, however little it is indented.
        if (skip(text, indentation, isYamlBlank) == text.size())
            return {{}, start};
        // After "key: |" in column 0 the state is 2, and one space is enough. For a scalar that
        // stands alone the state is 1, so even lines in column 0 belong to it, and only a document
        // marker ends it.
        if (indentation > start.rawValue - 2 && !isDocumentMarker(text))
            return {{{{indentation, text.size()}, Kind::string}}, start};
    }
    // The line that ends a scalar comes here too and is scanned from the initial state, so it may
    // open the next one.
    Line line = m_rules.scanLine(text, State::initial);
    if (const auto header = findHeader(text, line.runs)) {
        // Whatever the rules made of the header gives way to a single operator run.
        std::erase_if(line.runs, [&](const Run& run) {
            return run.range.lowerBound < header->range.upperBound && run.range.upperBound > header->range.lowerBound;
        });
        line.runs.push_back({header->range, Kind::operatorSymbol});
        line.endState = {header->indentation + 2};
    }
    return line;
}

}
