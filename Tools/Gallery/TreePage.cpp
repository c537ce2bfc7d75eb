/*
 * Shows a tree over one of two sources: made-up chapters, or the results of a text search in a
 * folder. TreeHost connects the tree's callbacks to the source, and a change goes the same way in
 * both cases: the source is altered first, then the tree is told to reload. A search delivers its
 * events one after another, either as they arrive or in a loop that blocks until the last.
 * makeTree picks the source from the arguments, and scrollOn moves the tree for timed frames.
 */
#include "Page.h"

#include "BrovikCore/Views/ViewFactory.h"
#include "BrovikFolder/DiskSystem.h"
#include "BrovikTree/OutlineSource.h"
#include "BrovikTree/View.h"

#include <QFileInfo>
#include <QLabel>
#include <QVBoxLayout>

namespace Gallery {

using namespace BrovikKit;

namespace {

/// Any number of made-up rows: folders that hold the same files.
class SampleSource final : public Tree::Source {
public:
    // Rounds up to whole folders, each with one row of its own and nine for its files: 25 rows
    // asked for give (25 + 9) / 10 = 3 folders and so 30 rows. Zero, or less, gives none.
    explicit SampleSource(int rows)
        : m_isOpen((std::max(rows, 0) + files.size()) / (files.size() + 1), true)
    {
        list();
    }

    int rowCount() const override { return int(m_rows.size()); }
    std::optional<Tree::Row> row(int index) const override
    {
        // Any index may be asked for here; isFile and setOpen check nothing and need one below
        // rowCount().
        if (index < 0 || index >= rowCount())
            return {};
        const auto [folder, file] = m_rows[index];
        if (!file) {
            const QString name = QString("Chapter %1").arg(folder + 1);
            return Tree::Row{.entry = Icons::entryFor(name, true, folder == 0),
                .title = name,
                .detail = QString("%1 files").arg(files.size()),
                .isExpandable = true,
                .isExpanded = m_isOpen[folder]};
        }
        // The size is worked out from the place, so a row keeps it over every rebuild: folder 1,
        // file 2 gives (37 + 22) % 900 + 1 = 60 kB. It stays within 1 to 900 for the default
        // count.
        return Tree::Row{.depth = 1,
            .entry = Icons::entryFor(files[*file], false),
            .title = files[*file],
            .detail = QString("%1 kB").arg((folder * 37 + *file * 11) % 900 + 1),
            .position = *file + 1,
            .siblingCount = int(files.size())};
    }

    bool isFile(int index) const { return m_rows[index].file.has_value(); }
    // Goes by the folder that the row belongs to, so a file's row would open or close the folder
    // around it. Closing takes away nine rows, and every row below has a new index afterwards.
    void setOpen(int index, bool isOpen)
    {
        m_isOpen[m_rows[index].folder] = isOpen;
        list();
    }

private:
    static inline const QStringList files{"README.md", "main.cpp", "Layers.h", "Scene.swift", "build.py", "style.css",
        "notes.json", "שלום 漢字 ☕.txt",
        "A file with a name so long that it has to be cut where the room ends, in all but the widest windows.html"};

    // Flattens the folders into one entry for each visible row, which makes row() a plain lookup.
    // The price is a rebuild of the whole list at each toggle.
    void list()
    {
        m_rows.clear();
        for (int folder = 0; folder < std::ssize(m_isOpen); ++folder) {
            m_rows.push_back({folder, {}});
            for (int file = 0; m_isOpen[folder] && file < files.size(); ++file)
                m_rows.push_back({folder, file});
        }
    }

    struct Place {
        int folder;
        // Empty for the row of the folder itself.
        std::optional<int> file;
    };
    std::vector<bool> m_isOpen;
    std::vector<Place> m_rows;
};

/// A tree above a line that says what is going on.
class TreeHost final : public QWidget {
public:
    Tree::View* const tree = new Tree::View;

    TreeHost()
    {
        auto* const column = new QVBoxLayout(this);
        column->setContentsMargins({});
        column->setSpacing(0);
        column->addWidget(tree, 1);
        column->addWidget(Views::Factory::separator().release());
        auto* const footer = new QHBoxLayout;
        footer->setContentsMargins(12, 8, 12, 8);
        footer->addWidget(m_status);
        // Only now does the label get a parent, as the footer had no widget to give it before.
        column->addLayout(footer);
        Accessibility::setLabel(*tree, Tree::Words::tree);
        tree->setFocus();
    }

    void showSamples(int rows)
    {
        const auto source = std::make_shared<SampleSource>(rows);
        tree->setSource(source);
        // The callback shares ownership of the source, which it needs for as long as the tree may
        // call it.
        tree->onToggleDirection = [this, source](int row, bool opens) {
            source->setOpen(row, opens);
            reshaped();
        };
        shineOnReturn([source](int row) { return source->isFile(row); });
        // Tells the count after rounding, which can be higher than what was asked for.
        m_status->setText(QString("%1 rows. Return lets one shine, Escape ends that.").arg(source->rowCount()));
    }

    /// With `waits`, all results are there when it returns.
    void showSearch(const QString& text, const QString& folder, bool waits)
    {
        using namespace Folder::Search;
        constexpr int entriesAtOnce = 64;
        // A folder that was left out arrives as an empty path, which is no directory, and so ends
        // here too. The tree then has no source.
        if (text.isEmpty() || !QFileInfo(folder).isDir())
            return m_status->setText("Say what to look for, and in which folder.");
        m_results = std::make_shared<Tree::OutlineSource>(Outline());
        tree->setSource(m_results);
        tree->onToggleDirection = [this](int row, bool) {
            m_results->toggleOpen(row);
            reshaped();
        };
        // A check leaves the row numbers alone, so a shine may go on and a reload is enough.
        tree->onCheck = [this](int row) {
            m_results->toggleCheck(row);
            tree->reload();
        };
        tree->onSelect = [this](int row) {
            const auto place = m_results->select(row);
            m_status->setText(place ? place->path.join('/') : m_results->outline.summary());
        };
        shineOnReturn([](int) { return true; });

        m_search.emplace(Walker({std::make_shared<Folder::DiskSystem>(folder)}, {}), Finder({text}), entriesAtOnce);
        if (!waits)
            return searchOn();
        // result() blocks until the next event is there, and an empty one ends the search.
        // Pictures and timed frames need this, as they would otherwise start on a half-filled
        // tree.
        while (const std::optional<Event> event = m_search->next().result())
            receive(*event);
    }

private:
    // Asks for one event at a time, and for the next only when the last has been applied, so they
    // arrive in order. With `this` as context the continuation runs in the widget's thread, and
    // not at all once the widget is gone.
    void searchOn()
    {
        m_search->next().then(this, [this](const std::optional<Folder::Search::Event>& event) {
            if (!event)
                return;
            receive(*event);
            searchOn();
        });
    }

    void receive(const Folder::Search::Event& event)
    {
        // Has to come before the reload and the summary, which both read the outline.
        m_results->outline.apply(event);
        tree->reload();
        m_status->setText(m_results->outline.summary());
    }

    /// Rows have other numbers now.
    void reshaped()
    {
        tree->endShine(true);
        tree->reload();
    }

    void shineOnReturn(std::function<bool(int row)> isFile)
    {
        tree->onKey = [this, isFile](const Tree::Key& key) {
            using enum Tree::Key::Special;
            // The selected row is looked up again, as it may no longer exist. Return without a
            // usable row does nothing, but still counts as handled below.
            if (const auto row = tree->selectedRow(); key.special == enter && row && tree->row(*row))
                tree->startShine(*row, isFile(*row), Accessibility::reducesMotion());
            else if (key.special == escape)
                tree->endShine(false);
            return key.special == enter || key.special == escape;
        };
    }

    QLabel* const m_status = Views::Factory::label({}, {.color = Colors::secondaryLabel()}).release();
    std::shared_ptr<Tree::OutlineSource> m_results;
    std::optional<Folder::Search::Slices> m_search;
};

std::unique_ptr<QWidget> makeTree(const QCommandLineParser& arguments)
{
    auto host = std::make_unique<TreeHost>();
    if (arguments.isSet("search")) {
        host->showSearch(arguments.value("search"), arguments.positionalArguments().value(0),
            arguments.isSet("picture") || arguments.isSet("frames"));
    } else {
        // Text that is no number becomes 0, and the tree is empty.
        host->showSamples(arguments.value("rows").toInt());
    }
    return host;
}

/// Down by a notch of the wheel, and from the top again at the end.
void scrollOn(QWidget& page, int)
{
    // The cast holds because main passes `move` only the widget that `make` of the same page
    // returned.
    Tree::View& tree = *static_cast<TreeHost&>(page).tree;
    tree.setPosition(tree.position() < tree.maxPosition() ? tree.position() + 3 * tree.rowHeight() : 0);
}

}

// Its options join those of all pages in one parser, so their names must differ from the names
// there.
Page treePage()
{
    return {
        .name = "tree",
        .size = {640, 720},
        .options = {{"search", "The tree shows where this text is in the folder that follows it.", "text"},
            {"rows", "How many made-up rows the tree shows otherwise.", "count", "100000"}},
        .make = makeTree,
        .move = scrollOn,
    };
}

}
