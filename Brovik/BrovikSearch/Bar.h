#pragma once

#include "BrovikSearch/Finder.h"

#include <array>

namespace BrovikKit::Search {

/// What stands behind a bar to find and replace in one text. It holds neither the text nor a view: each operation is
/// given the text and the selection, and answers with what to do.
struct Bar {
    /// The mode and the word flags in one menu.
    enum class Choice { contains, wholeWord, startingWith, endingWith, regularExpression };
    static constexpr std::array choices{
        Choice::contains, Choice::wholeWord, Choice::startingWith, Choice::endingWith, Choice::regularExpression};
    /// How the pattern is read.
    enum class Kind { standard, wildcard, regex };
    static constexpr std::array kinds{Kind::standard, Kind::wildcard, Kind::regex};
    /// Where a match may begin and end.
    enum class MatchForm { contains, wholeWord, startingWith, endingWith };
    static constexpr std::array matchForms{
        MatchForm::contains, MatchForm::wholeWord, MatchForm::startingWith, MatchForm::endingWith};
    enum class Shown { closed, find, findAndReplace };
    static constexpr std::array shownForms{Shown::closed, Shown::find, Shown::findAndReplace};

    struct Status {
        qint64 count = 0;
        std::optional<qint64> current; ///< the match that is selected, from 0
        std::optional<Problem> problem;
        bool operator==(const Status&) const = default;

        /// "3 of 7", "No matches" …
        QString text(const QString& pattern) const;
    };
    /// What to do with the text: first the edit, then the selection.
    struct Step {
        std::optional<Edit> edit;
        TextRange selection;
        bool operator==(const Step&) const = default;
    };

    Query query;
    QString replacement;
    bool operator==(const Bar&) const = default;

    Choice choice() const;
    void setChoice(Choice choice);
    Kind kind() const;
    void setKind(Kind kind);
    /// Chooses a kind, or the standard when it is chosen already.
    void toggleKind(Kind kind);
    MatchForm matchForm() const;
    void setMatchForm(MatchForm form);

    /// Why the replacement cannot be used.
    std::optional<Problem> templateProblem() const;
    Status status(const QString& text, TextRange selection) const;
    std::optional<TextRange> nextRange(const QString& text, TextRange selection) const;
    std::optional<TextRange> previousRange(const QString& text, TextRange selection) const;
    /// Replaces the selected match and selects the next one. Without a selected match it selects the next. Throws
    /// `Problem`, like `replaceAll`.
    std::optional<Step> replaceOne(const QString& text, TextRange selection) const;
    Replaced replaceAll(const QString& text) const;
};

QString title(Bar::Choice choice);
QString title(Bar::MatchForm form);
QString title(Bar::Kind kind);
QString shortTitle(Bar::Kind kind);
QString help(Bar::Kind kind);
QString accessibilityLabel(Bar::Kind kind);

/// Names for settings.
QString rawValue(Bar::Choice choice);
QString rawValue(Bar::Shown shown);

}
