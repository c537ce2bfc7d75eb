/*
 * Prepares a text for speech with Qt's own regular expressions. speakable applies the rules in
 * order, rewriting one string in place, so later rules see what earlier ones left. A rule either
 * replaces its matches or, at the start of a sentence, removes them and capitalises what follows.
 */
#include "OrvaneModel/SpokenForm.h"

#include <QRegularExpression>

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

// The phrases must come before the bare year. "The deal. 1988 to 1996." becomes "The deal.", since
// the third rule takes the whole span and leaves the last full stop. A bare year at the start, as
// in "2001 saw a change", leaves a blank that only the last rule removes.
const Rule rules[] = {
    {"\\s*\\(?\\bUS ?" + groups + "(?:\\s?[AB][0-9])?\\)?"}, // a patent number
    {"\\s*\\b" + groups + "\\b"},
    {"\\.\\s+" + year + " (?:to " + year + "|onward)(?=\\.)"},
    {",?\\s*" + year + " and " + year},
    {month + ",? " + year + "\\b", "\\1"},
    {sentenceStart + "(?:It is|Since) " + year + "\\.\\s*"},
    {sentenceStart + year + "\\.\\s*"},
    {",?\\s+from " + year + "(?=[.,])"},
    {"\\b[Ss]ince " + year + "\\b", "for years"},
    {sentenceStart + "In " + year + "[,:]?[ \\t]+", {}, true},
    {sentenceStart + year + "[,:][ \\t]+", {}, true},
    {",?\\s+in " + year + "\\b"},
    {"\\b(WWDC) " + year + "\\b", "\\1"},
    {",?[ \\t]*\\b" + year + "\\b"},

    // What the rules leave behind: doubled blanks and commas, blanks before marks.
    {"[ \\t]{2,}", " "},
    {"[ \\t]+([.,;:!?])", "\\1"},
    {"[,;:]+([.!?])", "\\1"},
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
    // The word is empty when the cut reached the end of the text, and start is then no valid
    // index; the test for an empty word keeps it from being used.
    if (word == word.toLower() && !word.isEmpty())
        text[start] = text[start].toUpper();
}

void apply(const Rule& rule, QString& text)
{
    const QRegularExpression pattern(rule.pattern, QRegularExpression::UseUnicodePropertiesOption);
    if (!rule.capitalisesNext) {
        text.replace(pattern, rule.replacement);
        return;
    }
    std::vector<QRegularExpressionMatch> matches;
    for (auto all = pattern.globalMatch(text); all.hasNext();)
        matches.push_back(all.next());
    for (auto match = matches.rbegin(); match != matches.rend(); ++match) { // from the end, so that places stay right
        text.remove(match->capturedStart(), match->capturedLength());
        capitaliseWord(text, match->capturedStart());
    }
}

}

QString speakable(QString text)
{
    for (const Rule& rule : rules)
        apply(rule, text);
    return text;
}

}
