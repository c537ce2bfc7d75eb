/*
 * Keeps typed text in m_unwritten until the notes folder has it, and renews the PDF there
 * afterwards. saveText starts the timers that lead through saveNow to writeTexts, which drops the
 * pages it could write and tries the others again later. A refreshed PDF is written on a worker
 * thread, the one from makeDocument on the caller's. What still cannot be written at the end goes
 * to a rescue copy or the terminal.
 */
#include "OrvaneHost/MyNotes/MyNotesSession.h"

#include "Core/Files.h"

#include <QDir>
#include <iostream>

namespace Orvane {

using Platform::FileError;

namespace {
constexpr double pauseBeforeSave = 0.7; // seconds
constexpr double longestWait = 3;
constexpr double pauseBeforeRefresh = 1.5;
}

MyNotesSession::MyNotesSession(const MyNotesStore& store, std::vector<Slide> slides, SlidePictures slidePictures)
    : m_store(store)
    , m_slides(std::move(slides))
    , m_slidePictures(std::move(slidePictures))
{
    // With one thread the documents are written in the order they were started, so an older one
    // cannot replace a newer.
    m_writer.setMaxThreadCount(1);
}

MyNotesSession::~MyNotesSession()
{
    saveNow();
    if (!m_unwritten.empty()) {
        const QString copy = rescue();
        const QString outcome = copy.isEmpty() ? "This is the text:\n" + MyNotesRescue::joined(m_unwritten)
                                               : QStringLiteral("The text is in “%1”.").arg(copy);
        std::cerr << (m_status + u' ' + outcome).toStdString() << std::endl; // logging may be turned off
    }
    // A refresh that still waits would be lost with its timer. The thread pool waits for its jobs
    // when it is destroyed.
    if (m_refresh.isRunning())
        refreshDocument();
}

void MyNotesSession::showSlide(int index)
{
    // Cleared before the save, so that a conflict found by this save is still reported.
    if (index != m_slideIndex)
        m_otherVersion.clear();
    saveNow();
    set(m_slideIndex, index);
    set(m_revision, m_revision + 1);
}

QString MyNotesSession::slideTitle() const
{
    return m_slideIndex >= 0 && m_slideIndex < std::ssize(m_slides) ? m_slides[m_slideIndex].title : QString();
}

QString MyNotesSession::pageKey() const
{
    const bool isSlide = m_slideIndex >= 0 && m_slideIndex < std::ssize(m_slides);
    return MyNotesStore::pageKey(m_slideIndex, isSlide ? m_slides[m_slideIndex].id : "slide");
}

QString MyNotesSession::folderName() const
{
    return QDir(m_store.directory).dirName();
}

QString MyNotesSession::currentText()
{
    const QString key = pageKey();
    // Text not yet written is newer than the file. Otherwise m_seen notes what the file held, for
    // writePage to compare with.
    if (const auto unwritten = m_unwritten.find(key); unwritten != m_unwritten.end())
        return unwritten->second;
    m_seen[key] = m_store.readText(key);
    return m_seen[key].value_or(QString());
}

void MyNotesSession::saveText(const QString& text, const QString& pageKey)
{
    m_unwritten[pageKey] = text;
    // An earlier rescue copy lacks this text, so the next rescue has to make a new one.
    m_rescue.clear();
    m_save = Platform::after(pauseBeforeSave, [this] { saveNow(); });
    saveSoon();
}

void MyNotesSession::saveSoon()
{
    // Left alone while it runs, unlike the short pause: someone who types every 0.5 s keeps
    // putting off the 0.7 s, but is saved 3 s after the first change.
    if (!m_latestSave.isRunning())
        m_latestSave = Platform::after(longestWait, [this] { saveNow(); });
}

void MyNotesSession::saveNow()
{
    try {
        writeTexts();
    } catch (const FileError& error) {
        showFailure(error.sentence());
    }
}

/// Tries every page before it throws.
void MyNotesSession::writeTexts()
{
    m_save.cancel();
    m_latestSave = {};
    std::optional<FileError> failure;
    const auto written = std::erase_if(m_unwritten, [&](const auto& page) {
        try {
            writePage(page.first, page.second);
            return true;
        } catch (const FileError& error) {
            failure = error;
            return false;
        }
    });
    // With one of three pages failing, two leave the map and get their PDF refresh; then the third
    // is tried again within 3 s and its error reaches the caller.
    if (written > 0) {
        showSaved("Saved");
        m_refresh = Platform::after(pauseBeforeRefresh, [this] { refreshDocument(); });
    }
    if (failure) {
        saveSoon();
        throw *failure;
    }
}

void MyNotesSession::writePage(const QString& key, const QString& text)
{
    const std::optional<QString> stored = m_store.readText(key);
    // Differs from what was last seen and from what is to be written, so it was changed elsewhere.
    // It is set aside before the overwriting.
    if (stored && stored != m_seen[key] && stored != text) {
        m_otherVersion = m_store.writeOtherVersion(*stored, key);
        // If the write below fails, the next try finds the file as seen and sets no second copy
        // aside.
        m_seen[key] = stored;
    }
    m_store.writeText(text, key);
    m_seen[key] = text;
}

void MyNotesSession::showSaved(const QString& success)
{
    QString status = success;
    if (!m_otherVersion.isEmpty())
        status += QStringLiteral(". Changes made elsewhere are in “%1”").arg(m_otherVersion);
    if (!m_unreadable.isEmpty())
        status += QStringLiteral(". Unreadable, so not in the PDF: “%1”").arg(m_unreadable.join("”, “"));
    setStatus(status);
}

std::vector<MyNotesPDF::Sheet> MyNotesSession::prepareDocument(bool mayRender)
{
    const std::vector<MyNotesStore::Page> pages = m_store.pages(m_slides);
    m_store.writeIndex(pages);
    std::vector<MyNotesPDF::Sheet> sheets;
    QStringList unreadable;
    for (MyNotesStore::Page page : pages) {
        if (page.hasText && !m_store.readText(page.key)) {
            unreadable += QFileInfo(m_store.textPath(page.key)).fileName();
            // Left out here, as one unreadable text would make the whole PDF fail. Handwriting on
            // the page is still drawn.
            page.hasText = false;
        }
        if (page.hasText || page.hasHandwriting)
            sheets.push_back({page, m_slidePictures(page.number - 1, mayRender)});
    }
    // Speaks up when the list has changed, and leaves the status alone while pages are unwritten.
    if (std::exchange(m_unreadable, unreadable) != unreadable && m_unwritten.empty())
        showSaved("Saved");
    return sheets;
}

void MyNotesSession::refreshDocument()
{
    try {
        // The sheets are prepared on the calling thread, before the job starts; the job works on
        // its own copy of the store.
        m_writer.start([this, store = m_store, sheets = prepareDocument(false)] {
            try {
                MyNotesPDF::write(store, sheets);
            } catch (const FileError& error) {
                const auto report = [this, sentence = error.sentence()] { showFailure(sentence); };
                // Called from the worker, this queues the report for the thread of m_mainThread.
                QMetaObject::invokeMethod(&m_mainThread, report);
            }
        });
    } catch (const FileError& error) {
        showFailure(error.sentence());
    }
}

QString MyNotesSession::makeDocument()
{
    writeTexts();
    // After writeTexts, which may just have scheduled a refresh that this document makes needless.
    m_refresh.cancel();
    const std::vector<MyNotesPDF::Sheet> sheets = prepareDocument(true);
    m_writer.waitForDone(); // or an older document would take the place of this one
    MyNotesPDF::write(m_store, sheets);
    return m_store.pdfPath();
}

QString MyNotesSession::rescue()
{
    // A copy is reused until new text arrives; a failed attempt leaves this empty and is repeated.
    if (m_rescue.isEmpty())
        m_rescue = MyNotesRescue::copyElsewhere(m_unwritten);
    return m_rescue;
}

}
