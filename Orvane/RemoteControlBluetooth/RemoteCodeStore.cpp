/*
 * Returns the stored code if it is exactly four characters from 0 to 9, and otherwise stores a new
 * one before returning it.
 */
#include "RemoteControlBluetooth/RemoteCodeStore.h"

#include "RemoteControlProtocol/RemoteAuthorizer.h"

#include <algorithm>

namespace Orvane {

QString RemoteCodeStore::load(Platform::Settings& settings)
{
    const QString stored = settings.value(key).toString();
    // QChar::isDigit() would accept digits of other scripts too.
    const auto isDigit = [](QChar character) { return character >= '0' && character <= '9'; };
    if (stored.size() == 4 && std::all_of(stored.begin(), stored.end(), isDigit))
        return stored;
    const QString code = RemoteAuthorizer::newCode();
    settings.set(key, code);
    return code;
}

}
