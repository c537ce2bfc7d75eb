#include "OrvaneHost/MyNotes/MyNotesSession.h"

#include "Core/Files.h"

#include <QDateTime>
#include <QDir>

namespace Orvane {

using Platform::FileError;

namespace {
constexpr double pauseBeforeSave = 0.7; // seconds
constexpr double pauseBeforeRefresh = 1.5;
}

MyNotesSession::MyNotesSession(const MyNotesStore& store, std::vector<Slide> slides, SlidePictures slidePictures)
    : m_store(store)
    , m_slides(std::move(slides))
    , m_slidePictures(std::move(slidePictures))
{
    m_writer.setMaxThreadCount(1);
}

MyNotesSession::~MyNotesSession()
{
    saveNow();
    if (!m_unwritten.empty())
        rescueTexts();
    if (m_refresh.isRunning())
        refreshDocument();
}

void MyNotesSession::showSlide(int index)
{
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

QString MyNotesSession::currentText() const
{
    const auto unwritten = m_unwritten.find(pageKey());
    return unwritten != m_unwritten.end() ? unwritten->second : m_store.readText(pageKey()).value_or(QString());
}

void MyNotesSession::saveText(const QString& text, const QString& pageKey)
{
    m_unwritten[pageKey] = text;
    m_save = Platform::after(pauseBeforeSave, [this] { saveNow(); });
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
    std::optional<FileError> failure;
    const auto written = std::erase_if(m_unwritten, [&](const auto& page) {
        try {
            m_store.writeText(page.second, page.first);
            return true;
        } catch (const FileError& error) {
            failure = error;
            return false;
        }
    });
    if (written > 0) {
        setStatus("Saved");
        m_refresh = Platform::after(pauseBeforeRefresh, [this] { refreshDocument(); });
    }
    if (failure)
        throw *failure;
}

std::vector<MyNotesPDF::Sheet> MyNotesSession::prepareDocument(bool mayRender)
{
    const std::vector<MyNotesStore::Page> pages = m_store.pages(m_slides);
    m_store.writeIndex(pages);
    std::vector<MyNotesPDF::Sheet> sheets;
    for (const MyNotesStore::Page& page : pages)
        sheets.push_back({page, m_slidePictures(page.number - 1, mayRender)});
    return sheets;
}

void MyNotesSession::refreshDocument()
{
    try {
        m_writer.start([this, store = m_store, sheets = prepareDocument(false)] {
            try {
                MyNotesPDF::write(store, sheets);
            } catch (const FileError& error) {
                const auto report = [this, sentence = error.sentence()] { showFailure(sentence); };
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
    m_refresh.cancel();
    const std::vector<MyNotesPDF::Sheet> sheets = prepareDocument(true);
    m_writer.waitForDone(); // or an older document would take the place of this one
    MyNotesPDF::write(m_store, sheets);
    return m_store.pdfPath();
}

/// Texts that cannot go into their folder get a new one among the documents.
void MyNotesSession::rescueTexts()
{
    const QString when = QDateTime::currentDateTime().toString("yyyy-MM-dd HH.mm.ss");
    const MyNotesStore refuge{Platform::documentsFolder() + "/Orvane My Notes, not saved " + when};
    for (const auto& [key, text] : m_unwritten)
        try {
            refuge.writeText(text, key);
            qWarning("%s Its text is in “%s”.", qUtf8Printable(m_status), qUtf8Printable(refuge.textPath(key)));
        } catch (const FileError& error) {
            qWarning("%s", error.what());
        }
}

}
