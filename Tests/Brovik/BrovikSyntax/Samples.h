#pragma once

#include "BrovikSyntax/Highlighting.h"

#include <QStringList>
#include <random>

/// What a scanner finds on a line, to be read: "keyword[let] number[1]", and behind an arrow what the line leaves open.
inline std::string described(const BrovikKit::Syntax::Language& language, const QString& text, qint64 start = 0)
{
    const auto line = language.scanLine(text, {start});
    QStringList parts;
    for (const auto& [range, kind] : line.runs)
        parts += kind.name + u'[' + text.sliced(range.lowerBound, range.upperBound - range.lowerBound) + u']';
    if (line.endState.rawValue)
        parts += "> " + QString::number(line.endState.rawValue);
    return parts.join(u' ').toStdString();
}

/// Lines of what means something to the scanners and folders, in no sensible order.
class RandomText {
public:
    int number(int count) { return int(m_random() % unsigned(count)); }
    QString line()
    {
        static const QStringList pieces = QStringList{"/*", "*/", "//", "#", "##", "\"", "\"\"\"", "'", "`", "```",
            "~~~~", "\\", " ", "  ", "    ", "\t", "{", "}", "[", "](", ")", "<!--", "-->", "<ab:c>", "*", "**", "_",
            "---", "- ", "- [x] ", "> ", "1. ", "key: |", "- >-", ":", "!tag", "swift", "python", "let", "if", "1.5e3",
            "0x1F", "é", "😀", "\u0301"};
        QString text;
        for (int i = number(7); i > 0; --i)
            text += pieces[number(int(pieces.size()))];
        return text;
    }
    QStringList lines(int greatestCount)
    {
        QStringList lines;
        for (int i = number(greatestCount + 1); i > 0; --i)
            lines += line();
        return lines;
    }

private:
    std::mt19937 m_random{7};
};
