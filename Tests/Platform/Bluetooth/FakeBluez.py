"""The mock of BlueZ that dbusmock has, with a Low Energy adapter added. It reads and calls what a peripheral registers in
the way of BlueZ. The test says what phones do."""

import os

import dbus
from dbusmock import mockobject
from dbusmock.templates.bluez5 import *  # pylint: disable=wildcard-import,unused-wildcard-import

CHARACTERISTIC = 'org.bluez.GattCharacteristic1'
GATT_MANAGER = 'org.bluez.GattManager1'
ADVERTISING_MANAGER = 'org.bluez.LEAdvertisingManager1'


class Peripheral:
    """What is registered, and what devices have got from it."""
    owner = None
    characteristics = {}  # paths by UUID
    advertisement = None
    hasOneChannel = False  # for all devices together, as up to BlueZ 5.66
    channels = {}  # by device
    received = {}  # values, by device that wants notifications


def call(path, interface, method, signature, *arguments):
    return mockobject.objects['/'].connection.call_blocking(
        Peripheral.owner, path, interface, method, signature, arguments, byte_arrays=True)


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='b')
def AddLowEnergyAdapter(self, hasOneChannel):
    Peripheral.hasOneChannel = hasOneChannel
    mockobject.objects['/org/bluez'].enable_advertise_api = False  # newer mocks bring one of their own
    adapter = mockobject.objects[self.AddAdapter('hci0', 'computer')]
    for interface in GATT_MANAGER, ADVERTISING_MANAGER:
        adapter.props[interface] = {}
        self.EmitSignal(OBJECT_MANAGER_IFACE, 'InterfacesAdded', 'oa{sa{sv}}', [
            dbus.ObjectPath(adapter.path), {interface: dbus.Dictionary(signature='sv')}])
    self.connection.add_signal_receiver(
        propertiesChanged, 'PropertiesChanged', dbus.PROPERTIES_IFACE, byte_arrays=True)


@dbus.service.method(GATT_MANAGER, in_signature='o')
def UnregisterApplication(_self, _path):
    if not Peripheral.characteristics:
        raise dbus.exceptions.DBusException('Does Not Exist', name='org.bluez.Error.DoesNotExist')
    Peripheral.characteristics = {}


@dbus.service.method(GATT_MANAGER, in_signature='oa{sv}', sender_keyword='sender')
def RegisterApplication(_self, path, _options, sender=None):
    if Peripheral.characteristics:
        raise dbus.exceptions.DBusException('Already Exists', name='org.bluez.Error.AlreadyExists')
    Peripheral.owner = sender
    objects = call(path, OBJECT_MANAGER_IFACE, 'GetManagedObjects', '')
    services = {place for place, interfaces in objects.items() if 'org.bluez.GattService1' in interfaces}
    for place, interfaces in objects.items():
        if CHARACTERISTIC in interfaces and interfaces[CHARACTERISTIC]['Service'] in services:
            Peripheral.characteristics[str(interfaces[CHARACTERISTIC]['UUID'])] = place


@dbus.service.method(ADVERTISING_MANAGER, in_signature='o')
def UnregisterAdvertisement(_self, _path):
    Peripheral.advertisement = None


@dbus.service.method(ADVERTISING_MANAGER, in_signature='oa{sv}')
def RegisterAdvertisement(_self, path, _options):
    Peripheral.advertisement = path


@dbus.service.method(BLUEZ_MOCK_IFACE, out_signature='a{sv}')
def Advertised(_self):
    return call(Peripheral.advertisement, dbus.PROPERTIES_IFACE, 'GetAll', 's', 'org.bluez.LEAdvertisement1')


@dbus.service.method(BLUEZ_MOCK_IFACE)
def StopAdvertising(_self):
    call(Peripheral.advertisement, 'org.bluez.LEAdvertisement1', 'Release', '')


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='o')
def MarkPaired(_self, device):
    """The mock's own PairDevice takes other arguments from version to version."""
    mockobject.objects[device].Set(DEVICE_IFACE, 'Paired', dbus.Boolean(True))


def callCharacteristic(uuid, method, signature, *arguments, **options):
    return call(Peripheral.characteristics[uuid], CHARACTERISTIC, method, signature + 'a{sv}', *arguments, options)


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='osay')
def Write(_self, device, uuid, value):
    callCharacteristic(uuid, 'WriteValue', 'ay', value, device=device, type='request')


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='osay')
def Forge(_self, device, uuid, value):
    """Writes in a device's name, as any other program on the bus can."""
    dbus.SystemBus(private=True).call_blocking(Peripheral.owner, Peripheral.characteristics[uuid], CHARACTERISTIC,
                                               'WriteValue', 'aya{sv}', (value, {'device': device, 'type': 'request'}))


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='osq', out_signature='ay')
def Read(_self, device, uuid, offset):
    return callCharacteristic(uuid, 'ReadValue', '', device=device, offset=offset)


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='os')
def Subscribe(_self, device, uuid):
    Peripheral.received[device] = []
    if not (Peripheral.hasOneChannel and Peripheral.channels):
        channel, _longest = callCharacteristic(uuid, 'AcquireNotify', '', device=device)
        Peripheral.channels[device] = channel.take()


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='o')
def Unsubscribe(_self, device):
    os.close(Peripheral.channels.pop(device))


def propertiesChanged(interface, changed, _invalidated):
    if interface == CHARACTERISTIC:
        for values in Peripheral.received.values():
            values.append(changed['Value'])


@dbus.service.method(BLUEZ_MOCK_IFACE, in_signature='o', out_signature='ay')
def Received(_self, device):
    """All values that a device has been notified of, in a row."""
    for owner, channel in Peripheral.channels.items():
        try:
            while value := os.read(channel, 512):
                for listener in Peripheral.received if Peripheral.hasOneChannel else [owner]:
                    Peripheral.received[listener].append(value)
        except BlockingIOError:
            pass
    return b''.join(Peripheral.received[device])
