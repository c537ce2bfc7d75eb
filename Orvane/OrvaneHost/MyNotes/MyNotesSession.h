#pragma once

#include "Core/Task.h"
#include "OrvaneHost/MyNotes/MyNotesPDF.h"
#include "OrvaneHost/MyNotes/MyNotesRescue.h"
#include "OrvaneHost/Observable.h"

#include <QThreadPool>
#include <map>

namespace Orvane {

/// The presenter's own notes in one deck window: follows the slides, and brings what is typed into the notes folder.
///
/// A text is written when nothing was typed for a moment, every few seconds while the typing goes on, and at once when
/// a slide is shown, before the notes are shared, and when the session ends. What could not be written is kept and
/// tried again, and rescued in the end. What somebody else wrote to the same page meanwhile is kept beside it.
class MyNotesSession final : public Observable {
public:
    /// The pictures of a slide's steps as JPEG, or none. Only when `mayRender` may it take the time to make them.
    using SlidePictures = std::function<std::vector<QByteArray>(int slideIndex, bool mayRender)>;

    MyNotesSession(const MyNotesStore& store, std::vector<Slide> slides, SlidePictures slidePictures);
    ~MyNotesSession();

    /// To be called whenever the presenter has shown a slide, also when it is the same one again.
    void showSlide(int index);
    /// To be called when the panel closes, or the person turns to another window.
    void saveNow();

    int slideIndex() const { return m_slideIndex; }
    QString slideTitle() const;
    QString pageKey() const;
    /// Grows with each slide shown: time for the editor to look at the page again, and to take the keyboard.
    int revision() const { return m_revision; }
    /// What became of the last save; empty at first.
    const QString& status() const { return m_status; }
    void setStatus(const QString& status) { set(m_status, status); }
    /// Sets a status that tells of a success, and adds what the person should know all the same.
    void showSaved(const QString& success);
    QString folderName() const;

    /// The current page as it was typed last, here or elsewhere: what the next change starts from.
    QString currentText();
    void saveText(const QString& text, const QString& pageKey);

    const MyNotesRescue::Texts& unwritten() const { return m_unwritten; }
    /// Copies those to another place, unless that has been done. Answers the folder; empty when no place takes them.
    QString rescue();

    /// Writes everything, draws what pictures are missing, and answers where the finished PDF lies. Throws
    /// `Platform::FileError`.
    QString makeDocument();

private:
    void writeTexts();
    void writePage(const QString& key, const QString& text);
    void saveSoon();
    std::vector<MyNotesPDF::Sheet> prepareDocument(bool mayRender);
    void refreshDocument();
    void showFailure(const QString& sentence) { setStatus("Could not save: " + sentence); }

    MyNotesStore m_store;
    std::vector<Slide> m_slides;
    SlidePictures m_slidePictures;
    int m_slideIndex = 0;
    int m_revision = 0;
    QString m_status;
    QString m_otherVersion; ///< the file that keeps what somebody else wrote to the page
    QStringList m_unreadable; ///< files that the PDF leaves out

    MyNotesRescue::Texts m_unwritten;
    std::map<QString, std::optional<QString>> m_seen; ///< what each page's file held when it was last read or written
    QString m_rescue; ///< the folder with a copy of all that is unwritten, if there is one
    Platform::TaskHolder m_save; ///< after a pause in the typing
    Platform::TaskHolder m_latestSave; ///< without one, and after a failure
    Platform::TaskHolder m_refresh;
    QObject m_mainThread; ///< takes what the writer reports
    QThreadPool m_writer; ///< of documents, one after the other
};

}
