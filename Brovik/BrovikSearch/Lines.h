#pragma once

#include <QStringView>

namespace BrovikKit::Search {

/// Goes through the lines of a text, which end at LF, CR or both.
class Lines {
public:
    struct Line {
        qsizetype index = 0;
        qsizetype start = 0;
        qsizetype end = 0; ///< before the break
        qsizetype length() const { return end - start; }
    };

    explicit Lines(QStringView text)
        : m_text(text)
    {
        findEnd();
    }

    /// The line that holds a position; never ask for an earlier one than before.
    const Line& lineAt(qsizetype position)
    {
        while (m_next > m_line.end && position >= m_next) {
            m_line = {m_line.index + 1, m_next};
            findEnd();
        }
        return m_line;
    }

private:
    void findEnd()
    {
        const auto unitAt = [&](qsizetype i) { return i < m_text.size() ? m_text[i] : QChar(); };
        m_line.end = m_line.start;
        while (m_line.end < m_text.size() && m_text[m_line.end] != u'\n' && m_text[m_line.end] != u'\r')
            ++m_line.end;
        const bool isPair = unitAt(m_line.end) == u'\r' && unitAt(m_line.end + 1) == u'\n';
        m_next = std::min(m_text.size(), m_line.end + (isPair ? 2 : 1));
    }

    QStringView m_text;
    Line m_line;
    qsizetype m_next = 0; // where the next line starts; the end of this one when there is none
};

}
