#pragma once
#include <string>

// The name by which the server knows this device. Whoever has it can log in as the player.
// It is a preference; a file keeps a copy of each new one, in case the preferences get lost.
class DeviceIdentity {
public:
    static std::string Load(); // empty when this device has none; falling back on the copy uses it up
    static void Save(const std::string& id);
    static void Reset();
    static void ForgetPreference(); // the copy stays: a game that is linked nowhere would be lost with it
};
