/*
 * Finds the foldable parts of a text on another thread and hands them to the view. An edit of
 * characters cancels a search under way and starts a short pause, after which find() takes the
 * text anew and show() sets the result. Since the view carries its folds across edits, old and new
 * ones can be matched by where their hidden text starts.
 */
#include "FoldKeeper.h"

#include "BrovikSyntax/Document.h"

#include <set>

using namespace BrovikKit;
using namespace BrovikKit::Native::TextView;
using Platform::TextRange;
using Text::Fold;

namespace {

constexpr double pauseInTyping = 0.3; // seconds
constexpr qsizetype mostLines = 200'000; // finding folds takes the syntax of all of them

std::vector<Fold> foldsIn(const QString& text, const Syntax::Catalog::Entry& language)
{
    std::vector<qsizetype> starts = Text::LineNumbers::scan(text);
    // The end of the text closes the last line, so line i runs from starts[i] to starts[i + 1].
    starts.push_back(text.size());
    QStringList lines;
    for (std::size_t i = 0; i + 1 < starts.size(); ++i)
        lines.append(text.sliced(starts[i], starts[i + 1] - starts[i]).remove(u'\r').remove(u'\n'));

    std::vector<Fold> folds;
    const Syntax::Document document(language.language, lines);
    for (const auto& [first, last] : language.foldProvider->folds(lines, document.scannedLines()))
        folds.emplace_back(starts[first], TextRange::between(starts[first + 1], starts[last + 1]), false);
    return folds;
}

}

class FoldKeeper::Words final : public Fold::Wording, public Fold::LineSource {
public:
    explicit Words(const Text::LineNumbers& lines)
        : m_lines(lines)
    {
    }

    void withLineStarts(const std::function<void(std::span<const qsizetype>)>& use) const override
    {
        use(m_lines.starts());
    }
    Fold::Words words(qsizetype first, qsizetype last, bool isFolded) const override
    {
        const QString count = last - first == 1 ? "1 line" : QString("%1 lines").arg(last - first);
        return {
            count, "Show " + count, (isFolded ? "Show " : "Hide ") + count + QString(" below line %1").arg(first + 1)};
    }

private:
    const Text::LineNumbers& m_lines;
};

FoldKeeper::FoldKeeper(Platform::TextView& view, const Text::LineNumbers& lines, const Syntax::Catalog::Entry& language)
    : m_view(view)
    , m_lines(lines)
    , m_language(language)
    , m_words(std::make_shared<Words>(lines))
{
    m_edits = view.storage().observeDidProcess([this](const Platform::TextEdit& edit) {
        if (!edit.changesCharacters)
            return;
        // The offsets that it would deliver belong to the text before this edit.
        m_finding.cancel();
        m_pause = Platform::after(pauseInTyping, [this] { find(); });
    });
    find();
}

void FoldKeeper::find()
{
    if (m_lines.count() > mostLines)
        return;
    // The worker gets its own text and language entry, so it reads nothing of the view, which may
    // change meanwhile.
    m_finding = Platform::BackgroundWork(
        [text = m_view.storage().text(), language = m_language] { return foldsIn(text, language); },
        [this](std::vector<Fold> found) { show(std::move(found)); });
}

void FoldKeeper::show(std::vector<Fold> found)
{
    std::set<qsizetype> folded;
    for (const Fold& fold : folds(m_view)) {
        if (fold.isFolded)
            folded.insert(fold.hidden.start);
    }
    for (Fold& fold : found) // but not where one has grown over the place at which people type
        fold.isFolded = folded.contains(fold.hidden.start) && !fold.hidden.contains(m_view.caret());
    setFolds(m_view, std::move(found), [this](const Text::FoldRequest& request) {
        if (const auto* const toggled = std::get_if<Text::ToggleFold>(&request))
            keepCaretOutOf(folds(m_view)[toggled->index].hidden);
    });
    setFoldWording(m_view, m_words, m_words);
}

void FoldKeeper::keepCaretOutOf(TextRange hidden)
{
    // The position before the hidden text belongs to the line break of the fold's first line,
    // which stays visible. Taking the start of the whole character keeps the caret from splitting
    // it.
    if (isInsideFold(m_view, m_view.caret()))
        m_view.setSelection({m_view.storage().characterRange(hidden.start - 1).start, 0}); // before the line break
}

bool FoldKeeper::toggle(qsizetype line)
{
    const std::vector<Fold>& all = folds(m_view);
    const auto fold = std::ranges::find(all, line, [this](const Fold& fold) { return m_lines.line(fold.lineStart); });
    // Without a match the index is one past the last fold, and the answer is left to toggleFold().
    return toggleFold(m_view, fold - all.begin());
}
