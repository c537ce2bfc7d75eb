/*
 * Gives the tests of the rows view a source and a fixture. The source repeats a short list of
 * texts over any number of rows and notes which ranges it was asked for. The fixture shows a view
 * of fixed size under a clock of its own, feeds it through show and press, and collects edits and
 * copied texts for the test to compare. place turns caret and selection into a short string.
 */
#pragma once

#include "BrovikRows/View.h"
#include "Core/MediaClock.h"

#include <QApplication>
#include <QTest>
#include <gmock/gmock.h>

namespace BrovikKit::Rows {

/// Its texts over and over.
struct SourceOnTrial final : Source {
    QStringList texts;
    // Independent of the number of texts, so 100'000'000 rows cost no memory. Above zero it needs
    // at least one text, because rows takes the remainder by their number.
    qsizetype count = 0;
    qsizetype available = std::numeric_limits<qsizetype>::max(); ///< rows from here on are never given
    std::vector<Run> runs;
    std::vector<Range> asked;

    qsizetype rowCount() const override { return count; }
    std::vector<Row> rows(Range range) override
    {
        // The view may only ask for rows that exist; a range past count fails the test.
        EXPECT_EQ(range.clamped(count), range);
        asked.push_back(range);
        std::vector<Row> rows;
        // Gives fewer rows than asked once available is reached: with 3 available, a range of 0 to
        // 58 yields three.
        for (qsizetype row = range.start; row < std::min(range.end(), available); ++row)
            rows.push_back({texts[row % texts.size()], "7", runs});
        return rows;
    }
};

/// An editable view with the keyboard, ten rows high, whose host only notes the edits.
struct RowsView : testing::Test {
    static constexpr int rowHeight = 17;

    RowsView()
    {
        view.resize(300, 10 * rowHeight);
        view.setEditable(true);
        view.onEdit = [this](const Edit& edit) { edits.push_back(edit); };
        view.pasteboardWrite = [this](const QString& text) { copied.append(text); };
        view.show();
        view.activateWindow();
        view.setFocus();
        QApplication::processEvents();
        clock->advance(1);
    }

    void show(const QStringList& texts, std::optional<qsizetype> count = {})
    {
        source->texts = texts;
        source->count = count.value_or(texts.size());
        // Sets the same source again, so runs and available keep what a test gave them.
        view.setSource(source);
    }
    /// Chords as Qt writes them, with blanks between.
    void press(const QString& chords)
    {
        for (const QString& chord : chords.split(' ')) {
            // Takes the first combination of a chord, so the chords need exactly one blank between
            // them; a second blank would make an empty chord.
            const QKeyCombination key = QKeySequence(chord)[0];
            QTest::keyClick(&view, key.key(), key.keyboardModifiers());
        }
    }
    QPoint pointAt(int row, int column) const
    {
        // One pixel inside the cell, past the inset of 6, and about halfway down a row of 17.
        return {int(view.gutterWidth() + 7 + column * view.characterWidth()), int(view.rowTop(row)) + 8};
    }
    /// "row:column" of the caret, or of both ends of the selection.
    std::string place() const
    {
        const auto name = [](Position at) { return std::to_string(at.row) + ':' + std::to_string(at.column); };
        if (const auto selection = view.selection())
            return name(selection->lower) + '-' + name(selection->upper);
        return view.caret() ? name(*view.caret()) : "";
    }

    using Edits = std::vector<Edit>;
    // Empties the list, so the next check sees only what came later.
    Edits takeEdits() { return std::exchange(edits, {}); }

    std::shared_ptr<Platform::HandClock> clock = std::make_shared<Platform::HandClock>();
    // Has to stand before the view: members are built in this order and destroyed in reverse, so
    // the clock is in place for the view's whole life.
    Platform::ClockScope scope{clock};
    std::shared_ptr<SourceOnTrial> source = std::make_shared<SourceOnTrial>();
    Edits edits;
    QStringList copied;
    View view;
};

}
