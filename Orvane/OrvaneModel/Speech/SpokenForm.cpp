/*
 * Strips years and patent numbers from a text by running it through a fixed list of patterns, each
 * working on the result of the one before. Special phrases come first, then the bare year, then
 * the clean-up of blanks and marks. Rules that cut the opening of a sentence also capitalise the
 * word that takes its place.
 */
#include "OrvaneModel/Speech/SpokenForm.h"

#include "Core/Regex.h"

namespace Orvane::SpokenForm {

namespace {

struct Rule {
    QString pattern;
    QString replacement = {};
    bool capitalisesNext = false;
};

const QString year = "(?:1[89][0-9]{2}|20[0-2][0-9])"; // 1800 to 2029
const QString sentenceStart = "(?:^|(?<=[.!?]\\s)|(?<=\\n))";
const QString groups = "[0-9]{1,2}(?:,[0-9]{3}){2}"; // 12,345,678
const QString month = "((?:January|February|March|April|May|June|July|August|September|October|November|December))";

// Order matters: "In 1984, the Mac drew dots." loses "In 1984, " and becomes "The Mac drew dots.",
// whereas the bare-year rule, run first, would leave "In, the Mac".
const Rule rules[] = {
    {"\\s*\\(?\\bUS ?" + groups + "(?:\\s?[AB][0-9])?\\)?"}, // a patent number
    {"\\s*\\b" + groups + "\\b"},
    {"\\.\\s+" + year + " (?:to " + year + "|onward)(?=\\.)"},
    {",?\\s*" + year + " and " + year},
    {month + ",? " + year + "\\b", "$1"},
    {sentenceStart + "(?:It is|Since) " + year + "\\.\\s*"},
    {sentenceStart + year + "\\.\\s*"},
    {",?\\s+from " + year + "(?=[.,])"},
    {"\\b[Ss]ince " + year + "\\b", "for years"},
    {sentenceStart + "In " + year + "[,:]?[ \\t]+", {}, true},
    {sentenceStart + year + "[,:][ \\t]+", {}, true},
    {",?\\s+in " + year + "\\b"},
    {"\\b(WWDC) " + year + "\\b", "$1"},
    {",?[ \\t]*\\b" + year + "\\b"},

    // What the rules leave behind: doubled blanks and commas, blanks before marks.
    {"[ \\t]{2,}", " "},
    {"[ \\t]+([.,;:!?])", "$1"},
    {"[,;:]+([.!?])", "$1"},
    {",[ \\t]*,", ","},
    {"^[ \\t]+"},
};

/// Words with capitals inside, such as iPhone, keep their first letter.
void capitaliseWord(QString& text, qsizetype start)
{
    qsizetype end = start;
    while (end < text.size() && text[end].isLetter())
        ++end;
    const QString word = text.mid(start, end - start);
    if (word == word.toLower() && !word.isEmpty())
        text[start] = text[start].toUpper();
}

QString applyRule(const QString& text, const Rule& rule)
{
    const Platform::Regex pattern(rule.pattern);
    if (!rule.capitalisesNext)
        return pattern.replaceAll(text, rule.replacement).value_or(text);
    QString result = text;
    Platform::RegexSearch search(pattern, text);
    for (bool found = search.find(0); found; found = search.findNext()) {
        // Matches are located in the unchanged text, but result has already shrunk by the earlier
        // cuts. After a cut of 9 characters, a match at 40 lies at 31 in result.
        const qsizetype start = search.range().start - (text.size() - result.size());
        result.remove(start, search.range().length);
        capitaliseWord(result, start);
    }
    return result;
}

}

QString speakable(QString text)
{
    for (const Rule& rule : rules)
        text = applyRule(text, rule);
    return text;
}

}
