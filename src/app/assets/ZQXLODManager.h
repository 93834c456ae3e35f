#pragma once
#include <optional>

// How much detail this device can take: low, middle or high. Low wins. Both questions are decided once in a run.
class ZQXLODManager {
public:
    static constexpr const char *LOW_PREFIX = "low_", *mHirez_PREFIX = "mhirez_"; // of files and scenes
    static constexpr const char *hiResFolderName = "_hirez", *mhiResFolderName = "_mhirez", *lowResFolderName = "_lowrez";
    static constexpr int TARGET_FRAME_RATE = 60;

    static bool IsLowEndDevice();
    static bool IsHDDevice();
    static bool isHD(); // every device is, until bundles are in use: what the game ships is the best there is
    static bool IsLowFPS() { return IsLowEndDevice(); }
    static const char* GetHiLowResFolderName() { return IsLowEndDevice() ? lowResFolderName : hiResFolderName; }

    static bool IsAndroidDevice() { return true; }
    static const char* GetDeviceNameiOS() { return "N/A"; }
    static bool IsHDDeviceiOS() { return false; }
    static int GetMaxTextureSize();

    static void Forget(); // for tests, which change the device

    static inline bool forceLowEndDevice = false;

private:
    static inline std::optional<bool> isLowEndDevice, _isHD;
};
