#pragma once

#include "Core/Task.h"
#include "OrvaneHost/MyNotes/MyNotesPDF.h"
#include "OrvaneHost/Observable.h"

#include <QThreadPool>
#include <map>

namespace Orvane {

/// The presenter's own notes in one deck window: follows the slides, and brings what is typed into the notes folder.
///
/// A text is written when nothing was typed for a moment, and at once when a slide is shown, before the notes are
/// shared, and when the session ends. What could not be written is kept, and tried again each time.
class MyNotesSession final : public Observable {
public:
    /// The pictures of a slide's steps as JPEG, or none. Only when `mayRender` may it take the time to make them.
    using SlidePictures = std::function<std::vector<QByteArray>(int slideIndex, bool mayRender)>;

    MyNotesSession(const MyNotesStore& store, std::vector<Slide> slides, SlidePictures slidePictures);
    ~MyNotesSession();

    /// To be called whenever the presenter has shown a slide, also when it is the same one again.
    void showSlide(int index);
    /// To be called when the panel closes.
    void saveNow();

    int slideIndex() const { return m_slideIndex; }
    QString slideTitle() const;
    QString pageKey() const;
    /// Grows with each slide shown: time for the editor to look at the page again, and to take the keyboard.
    int revision() const { return m_revision; }
    /// What became of the last save; empty at first.
    const QString& status() const { return m_status; }
    void setStatus(const QString& status) { set(m_status, status); }
    QString folderName() const;

    /// The current page as it was typed last.
    QString currentText() const;
    void saveText(const QString& text, const QString& pageKey);

    /// Writes everything, draws what pictures are missing, and answers where the finished PDF lies. Throws
    /// `Platform::FileError`.
    QString makeDocument();

private:
    void writeTexts();
    std::vector<MyNotesPDF::Sheet> prepareDocument(bool mayRender);
    void refreshDocument();
    void rescueTexts();
    void showFailure(const QString& sentence) { setStatus("Could not save: " + sentence); }

    MyNotesStore m_store;
    std::vector<Slide> m_slides;
    SlidePictures m_slidePictures;
    int m_slideIndex = 0;
    int m_revision = 0;
    QString m_status;

    std::map<QString, QString> m_unwritten; ///< texts by page
    Platform::TaskHolder m_save;
    Platform::TaskHolder m_refresh;
    QObject m_mainThread; ///< takes what the writer reports
    QThreadPool m_writer; ///< of documents, one after the other
};

}
