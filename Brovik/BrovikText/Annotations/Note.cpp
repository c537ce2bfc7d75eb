/*
 * Turns the annotations that show into notes for screen readers, and the notes into accessible
 * elements. `accessibilityNotes` builds the notes anew from the placement, and
 * `accessibilityElements` pairs them with elements by identity. A press on an element goes the
 * other way: it carries only the identity, and `pressNote` looks that up among notes built at that
 * moment, so an element that outlives an edit still reaches the right annotation.
 */
#include "BrovikText/Annotations/Note.h"

#include "BrovikText/Annotations/Overlay.h"

using namespace BrovikKit::Text;
using Placement = BrovikTextAnnotationPlacement;
using Kind = BrovikTextNote::Kind;

BrovikTextAnnotationElement::BrovikTextAnnotationElement(QWidget& parent, bool isPressable)
    : Element(parent)
{
    // The role is set only here. That suffices because `isPressable` belongs to the identity: an
    // annotation that gains or loses its action no longer matches its old one.
    role = isPressable ? QAccessible::Button : QAccessible::StaticText;
}

void BrovikTextAnnotationElement::configure(
    const BrovikTextNote& note, std::function<bool()> newPress, const CGRect& frameInParent)
{
    press = std::move(newPress);
    frame = frameInParent;
    label = note.label;
    value = note.value;
    if (note.identifier)
        BrovikKit::Accessibility::setIdentifier(*this, *note.identifier);
    QStringList details;
    for (const LineMark::Detail& detail : note.details)
        details.append(detail.label + ": " + detail.value);
    // Details of Rule = 7 and Source = lint read "Rule: 7, Source: lint".
    help = details.join(", ");
}

namespace {

// Takes a pointer because callers pass a QPointer, which is null once the view is gone.
BrovikTextAnnotationOverlay* overlayOf(const Platform::TextView* view)
{
    return view ? view->aid<BrovikTextAnnotationOverlay>() : nullptr;
}

const QString& nameOf(const auto& annotation)
{
    return annotation.accessibilityLabel;
}

// Chosen over the template for marks. With an identifier, a mark keeps its identity when its label
// changes.
const QString& nameOf(const LineMark& mark)
{
    return mark.accessibilityIdentifier ? *mark.accessibilityIdentifier : mark.accessibilityLabel;
}

BrovikTextNote noteOf(Kind kind, const auto& list, qsizetype index, const CGRect& rect, std::function<void()> press)
{
    const QString& name = nameOf(list[index]);
    // Counts over the whole list, not just what shows, so scrolling does not change an ordinal.
    // With the names a, b, a the last one gets 1.
    const qsizetype namesakes
        = std::count_if(list.begin(), list.begin() + index, [&](const auto& other) { return nameOf(other) == name; });
    return {{name, bool(press), kind, namesakes}, rect, list[index].accessibilityLabel, press};
}

CGRect rectOf(const Placement::Mark& mark, const CGRect& visible)
{
    if (mark.label || mark.dot)
        return mark.label ? *mark.label : *mark.dot;
    if (!mark.underlines.empty())
        return mark.underlines.front().characters;
    return {visible.minX(), mark.row->minY(), visible.width(), mark.row->height()};
}

BrovikTextNote markNote(const std::vector<LineMark>& marks, const Placement::Mark& placed, const CGRect& visible)
{
    const LineMark& mark = marks[placed.index];
    // Unlike a chip's, this press runs the host's action itself and does not pass through
    // `activate`.
    BrovikTextNote note = noteOf(Kind::mark, marks, placed.index, rectOf(placed, visible), mark.action);
    note.identifier = mark.accessibilityIdentifier;
    // A value is told only for a mark that has an identifier.
    note.value = mark.accessibilityIdentifier ? mark.accessibilityValue : QString();
    note.details = mark.accessibilityDetails;
    return note;
}

}

std::function<void()> BrovikTextAnnotationOverlay::pressOf(Target target)
{
    // Holds the view weakly and looks up the overlay when pressed, so a press kept for too long
    // does nothing. The index in `target` holds only until the list changes.
    return [owner = QPointer(&view()), target] {
        if (auto* const overlay = overlayOf(owner))
            overlay->activate(target);
    };
}

std::vector<BrovikTextNote> BrovikTextAnnotationOverlay::accessibilityNotes()
{
    constexpr double narrowestChevron = 4;
    const CGRect visible = view().visibleRect();
    const Placement placed = placement(visible);
    std::vector<BrovikTextNote> notes;
    for (const auto& [index, rect] : placed.chips) {
        const auto press = chips[index].isPressable() ? pressOf({Target::Kind::chip, index}) : nullptr;
        notes.push_back(noteOf(Kind::chip, chips, index, rect, press));
    }
    for (const Placement::Mark& mark : placed.marks)
        notes.push_back(markNote(marks, mark, visible));
    for (const Placement::Ghost& ghost : placed.ghosts) {
        // The placement covers whole paragraphs, so a ghost line of one that is partly scrolled
        // away may lie outside the visible part.
        if (ghost.row.intersects(visible))
            notes.push_back(noteOf(Kind::ghost, ghosts, ghost.index, ghost.row.intersected(visible), nullptr));
    }
    for (const Placement::Fold& fold : placed.folds) {
        // A fold that hides nothing cannot be toggled, so it gets no note.
        if (folds[fold.index].hidden.length <= 0)
            continue;
        const auto add = [&](Kind kind, const CGRect& rect, const QString& label) {
            // Chevron and chip both press the chevron's target. The label serves as the name, so
            // wording that changes when the fold opens makes a new identity.
            notes.push_back(
                {{label, true, kind, fold.index}, rect, label, pressOf({Target::Kind::chevron, fold.index})});
        };
        const Fold::Words words = foldWords(fold.index);
        const double width = std::max(narrowestChevron, view().inset().width);
        if (showsChevrons)
            add(Kind::chevron, {visible.minX(), fold.row.minY(), width, fold.row.height()},
                words.chevronAccessibilityLabel);
        if (fold.chip)
            add(Kind::foldChip, *fold.chip, words.chipAccessibilityLabel);
    }
    // From top to bottom, then from left to right. Notes with the same corner stay in the order in
    // which they were added.
    std::ranges::stable_sort(notes, {}, [](const auto& note) { return std::pair(note.rect.minY(), note.rect.minX()); });
    return notes;
}

std::vector<std::shared_ptr<BrovikTextAnnotationElement>> BrovikTextAnnotationOverlay::accessibilityElements()
{
    const std::vector<BrovikTextNote> notes = accessibilityNotes();
    std::vector<BrovikTextNote::Identity> identities;
    std::ranges::transform(notes, std::back_inserter(identities), &BrovikTextNote::identity);
    const auto make
        = [&](int i) { return std::make_shared<BrovikTextAnnotationElement>(view(), identities[i].isPressable); };
    return m_noteCache.elements(identities, make, [&](BrovikTextAnnotationElement& element, int i) {
        // Captures the identity and not the note, whose index may be out of date by the time of
        // the press.
        const std::function<bool()> press = [owner = QPointer(&view()), identity = identities[i]] {
            auto* const overlay = overlayOf(owner);
            return overlay && overlay->pressNote(identity);
        };
        element.configure(notes[i], notes[i].press ? press : nullptr, view().toWidget(notes[i].rect));
    });
}

std::vector<QAccessibleInterface*> BrovikTextAnnotationOverlay::accessibleElements()
{
    std::vector<QAccessibleInterface*> interfaces;
    // The list of shared pointers ends with the loop, so the raw pointers rely on `m_noteCache` to
    // keep the elements alive.
    for (const auto& element : accessibilityElements())
        interfaces.push_back(element->accessible());
    return interfaces;
}

bool BrovikTextAnnotationOverlay::pressNote(const BrovikTextNote::Identity& identity)
{
    const std::vector<BrovikTextNote> notes = accessibilityNotes();
    const auto note = std::ranges::find(notes, identity, &BrovikTextNote::identity);
    if (note == notes.end() || !note->press)
        return false;
    // `notes` is a local copy, so the action may change the annotations or close the view while it
    // runs.
    note->press();
    return true;
}
