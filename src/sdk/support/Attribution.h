#pragma once
#include "engine/scene/Component.h"
#include "sdk/core/NativeInfo.h"

// Tells the service that finds out which advert has brought a player who he and his device are.
struct AttributionPackage {
    // After the game's own question. On this system nobody else asks; the answer is that of the service.
    static void RequestTrackingAuthorization(Callback<NativeInfo::IDFAPermissionStatus> done);
    static void ConversionValueChanged(int value); // a report, once for each new value
};

// On the object "Adjust", to which the service's own class sends its news.
class AdjustCallbacks : public Component {
    COMPONENT(AdjustCallbacks, Component)
public:
    void OnConversionValueUpdated(std::string value);
    void OnCreated() override;
};
