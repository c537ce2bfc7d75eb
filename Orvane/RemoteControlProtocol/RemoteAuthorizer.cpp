/*
 * Makes pairing codes and judges the attempts to pair, counting wrong codes for each peer and for
 * all together.
 */
#include "RemoteControlProtocol/RemoteAuthorizer.h"

#include <QRandomGenerator>
#include <random>

namespace Orvane {

QString RemoteAuthorizer::newCode()
{
    const int number = std::uniform_int_distribution(0, 9999)(*QRandomGenerator::system());
    // Keeps leading zeros: 42 becomes "0042".
    return QString::number(number).rightJustified(4, '0');
}

RemoteAuthorizer::Outcome RemoteAuthorizer::attempt(const QString& code, const QString& peer)
{
    // A paired peer is accepted whatever code it sends, and no try is counted.
    if (isAuthorized(peer))
        return {Outcome::accepted};
    const bool isClosed = m_wrongCodes >= maxWrongCodes && !m_acceptedBefore.contains(peer);
    if (isClosed || m_failures.value(peer) >= maxTries)
        return {Outcome::lockedOut};
    if (code != m_code) {
        ++m_wrongCodes;
        // The first wrong code leaves 3 - 1 = 2 tries; the third leaves 0 and locks out.
        const int triesLeft = maxTries - ++m_failures[peer];
        return triesLeft > 0 ? Outcome{Outcome::rejected, triesLeft} : Outcome{Outcome::lockedOut};
    }
    m_failures.remove(peer);
    m_authorized.insert(peer);
    m_acceptedBefore.insert(peer);
    return {Outcome::accepted};
}

}
