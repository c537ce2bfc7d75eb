#pragma once

namespace Platform {

/// How people want all programs of their desktop to look.
struct DesktopSettings {
    bool isDark = false;
    bool increasesContrast = false;
    bool reducesMotion = false;

    bool operator==(const DesktopSettings&) const = default;

    /// Costs nothing: the desktop tells what changes. Its first answer, too, comes a moment after the first call.
    static const DesktopSettings& current();

    /// The notification after each change.
    static constexpr const char* changed = "DesktopSettingsChanged";
};

}
