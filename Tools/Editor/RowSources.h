#pragma once

#include "BrovikEditorModel/LineNumbers.h"
#include "BrovikRows/Row.h"
#include "BrovikSyntax/Document.h"

/// The lines of a text as numbered and coloured rows.
class TextRows final : public BrovikKit::Rows::Source {
public:
    using Position = BrovikKit::Rows::Position;
    using Range = BrovikKit::Rows::Range;

    TextRows(const QString& text, BrovikKit::Syntax::LanguagePtr language);

    qsizetype rowCount() const override { return m_lines.count(); }
    std::vector<BrovikKit::Rows::Row> rows(Range range) override;

    const QString& text() const { return m_text; }
    void replace(Range range, const QString& text);
    /// That of the first line, or a line feed.
    QString lineBreak() const;
    /// The one that holds `offset`, where CR LF is one too. Empty outside the text.
    Range character(qsizetype offset) const;

    qsizetype offsetOf(Position position) const { return m_lines.starts()[position.row] + position.column; }
    Position positionOf(qsizetype offset) const;

private:
    QString lineText(qsizetype row) const;
    QStringList lineTexts(Range rows) const;

    QString m_text;
    BrovikKit::Text::LineNumbers m_lines;
    BrovikKit::Syntax::Document m_document;
};

/// Any number of rows of sample code, which is nowhere in memory.
class MadeUpRows final : public BrovikKit::Rows::Source {
public:
    MadeUpRows(qsizetype count, BrovikKit::Syntax::LanguagePtr language);

    qsizetype rowCount() const override { return m_count; }
    std::vector<BrovikKit::Rows::Row> rows(BrovikKit::Rows::Range range) override;

private:
    qsizetype m_count;
    std::vector<BrovikKit::Rows::Row> m_block;
};
