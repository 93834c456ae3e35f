#pragma once

// How much detail this device can take: low, middle or high. Low wins.
class ZQXLODManager {
public:
    static bool IsLowEndDevice(); // decided once
    static bool IsHDDevice();
    static bool IsLowFPS() { return IsLowEndDevice(); }
    static inline bool forceLowEndDevice = false;
};
