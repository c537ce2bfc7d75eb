#pragma once

#include <QButtonGroup>
#include <QWidget>
#include <functional>
#include <optional>

namespace BrovikKit::Native {

/// A row of a few titles, of which one is chosen, or none.
class SegmentedControl : public QWidget {
public:
    explicit SegmentedControl(const QStringList& labels = {}, QWidget* parent = nullptr);

    /// Called with the index of what a person chooses, and not when the program does.
    std::function<void(int)> onChoose;

    /// Segments that stay keep their state.
    void setLabels(const QStringList& labels);
    int segmentCount() const { return int(m_labels.size()); }
    std::optional<QString> segmentLabel(int index) const;
    /// Null for an index at which there is none.
    QWidget* segment(int index) const;

    bool isSegmentEnabled(int index) const;
    void setSegmentEnabled(bool enabled, int index);

    /// -1 when none is selected. An index at which there is no segment selects none.
    int selectedSegment() const { return m_segments.checkedId(); }
    void setSelectedSegment(int index);

    /// The control grows with its font.
    void setFontSize(double size);

protected:
    void paintEvent(QPaintEvent* event) override;

private:
    QStringList m_labels;
    QButtonGroup m_segments;
};

}
