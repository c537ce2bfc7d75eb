#pragma once

#include <QHash>
#include <QSet>

namespace Orvane {

/// Decides which remotes may drive the talk: those that have sent the code which the presenter's screen shows. A remote
/// is known by an id that its owner chooses.
///
/// Three wrong codes lock a remote out for good. Ids can be changed at will, so there is a limit for all together as
/// well: behind it, only a remote that was accepted before can pair again.
class RemoteAuthorizer {
public:
    static constexpr int maxTries = 3; // for one remote
    static constexpr int maxWrongCodes = 20; // from all remotes

    struct Outcome {
        enum Kind { rejected, accepted, lockedOut };
        Kind kind;
        int triesLeft = 0; // of a rejected remote
        bool operator==(const Outcome&) const = default;
    };

    explicit RemoteAuthorizer(QString code)
        : m_code(std::move(code))
    {
    }
    static QString newCode(); // four digits

    Outcome attempt(const QString& code, const QString& peer);
    const QSet<QString>& authorized() const { return m_authorized; }
    bool isAuthorized(const QString& peer) const { return m_authorized.contains(peer); }
    /// The remote has to pair again. Its wrong codes are not forgotten.
    void revoke(const QString& peer) { m_authorized.remove(peer); }

private:
    QString m_code;
    QHash<QString, int> m_failures;
    QSet<QString> m_authorized;
    QSet<QString> m_acceptedBefore;
    int m_wrongCodes = 0;
};

}
