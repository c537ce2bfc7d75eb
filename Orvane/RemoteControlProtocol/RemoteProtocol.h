#pragma once

#include <QByteArray>
#include <QString>
#include <optional>

/// The Bluetooth service through which a phone or a watch drives the deck, and the message with which it pairs.
namespace Orvane::RemoteProtocol {

inline constexpr char serviceUUID[] = "7E2F1D10-5A3B-4C8E-9F01-6B3E95D07A00";
inline constexpr char commandUUID[] = "7E2F1D11-5A3B-4C8E-9F01-6B3E95D07A00"; // the remote writes it
inline constexpr char stateUUID[] = "7E2F1D12-5A3B-4C8E-9F01-6B3E95D07A00"; // the remote reads it and subscribes to it

inline constexpr quint8 pairingKind = 0; // first byte of a pairing message
inline constexpr quint8 stateVersion = 1; // first byte of a state message

QByteArray pairingMessage(const QString& code);
std::optional<QString> pairingCode(const QByteArray& message);

}
