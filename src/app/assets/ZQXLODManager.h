#pragma once

// How much detail this device can take.
class ZQXLODManager {
public:
    static bool IsLowEndDevice();
    static bool IsHDDevice();
};
