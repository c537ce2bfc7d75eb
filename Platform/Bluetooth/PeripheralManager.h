#pragma once

#include <QByteArray>
#include <QSet>
#include <QStringList>
#include <memory>
#include <vector>

namespace Platform {

/// A group of values that devices nearby can use over Bluetooth Low Energy.
struct GattService {
    struct Characteristic {
        QString uuid;
        QStringList uses; ///< "read", "write", "write-without-response"; one of them may "notify"
    };
    QString uuid;
    std::vector<Characteristic> characteristics;
};

/// What a device wants to read or write.
struct GattRequest {
    QString device; ///< its address
    QString characteristic; ///< a UUID
    int offset = 0; ///< the first byte it is about
};

/// The answers to a request, with their numbers on the air.
enum class GattResult { success = 0, notSupported = 6, invalidOffset = 7, notAuthorized = 8 };

/// Makes this computer a Bluetooth Low Energy peripheral: one that phones and watches find, connect to and use. It ends
/// with the object.
class PeripheralManager {
public:
    enum class State { unknown, unsupported, unauthorized, poweredOff, poweredOn };

    /// Hears what happens, on the main thread and never from within a call to the manager.
    class Delegate {
    public:
        virtual void stateChanged() = 0; ///< also when another adapter takes over: the service is to be added again
        virtual void serviceAdded(const QString& error) = 0; ///< an empty error means success
        virtual void advertisingStarted(const QString& error) = 0;
        virtual GattResult read(const GattRequest& request, QByteArray& value) = 0;
        virtual GattResult write(const GattRequest& request, const QByteArray& value) = 0;
        virtual void deviceLeft(const QString& device) = 0; ///< it disconnected, or wants no more notifications
        virtual void readyToNotify() = 0; ///< after `notify` could not

    protected:
        ~Delegate() = default;
    };

    /// The manager of this computer's Bluetooth.
    static std::unique_ptr<PeripheralManager> make(Delegate& delegate);
    virtual ~PeripheralManager() = default;

    virtual State state() const = 0;
    /// Offers this service, and no other.
    virtual void addService(const GattService& service) = 0;
    /// Lets devices find the service, under a name for people.
    virtual void startAdvertising(const QString& name) = 0;
    virtual bool isAdvertising() const = 0;
    /// Sends a new value to those of the given devices that want notifications, and to nobody else. False when that is
    /// not possible at the moment.
    virtual bool notify(const QByteArray& value, const QSet<QString>& devices) = 0;
};

}
