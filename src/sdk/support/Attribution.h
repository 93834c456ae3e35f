#pragma once
#include "engine/core/Callback.h"
#include "sdk/core/NativeInfo.h"

// Tells the service that finds out which advert has brought a player who he and his device are.
struct AttributionPackage {
    // After the game's own question. On this system nobody else asks; the answer is that of the service.
    static void RequestTrackingAuthorization(Callback<NativeInfo::IDFAPermissionStatus> done);
    static void ConversionValueChanged(int value); // a report, once for each new value
};
