#pragma once

#include "RowSources.h"
#include "Window.h"

#include "BrovikRows/View.h"

/// The rows view as a host puts it together. The host owns the text, applies the view's edits and takes them back.
class RowsWindow : public Window {
public:
    explicit RowsWindow(const Options& options);
    ~RowsWindow() override { m_view.onEdit = {}; }

    void goToLine(qsizetype line) override;
    std::optional<QString> wholeText() const override;
    QJsonObject state() const override;

private:
    struct Replacement {
        BrovikKit::Rows::Range range;
        QString text;
    };
    using History = std::vector<Replacement>;

    void allowEditing();
    void edit(const BrovikKit::Rows::Edit& edit);
    /// Returns what takes it back.
    Replacement apply(const Replacement& replacement);
    void replay(History& from, History& to);
    void reload();

    BrovikKit::Rows::View& m_view;
    std::shared_ptr<BrovikKit::Rows::Source> m_source;
    std::shared_ptr<TextRows> m_text; ///< the same, unless the rows are made up
    History m_undo, m_redo;
};
