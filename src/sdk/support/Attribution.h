#pragma once
#include "engine/scene/Component.h"
#include "sdk/core/NativeInfo.h"

#include <functional>

// A service that finds out which advert has brought a player. It registers what makes it before the SDK starts.
class IAttributionInternalApi {
public:
    virtual ~IAttributionInternalApi() = default;
    virtual void StartInternalApi() = 0;
    virtual void SetHalcyonDeviceToken(const std::string& deviceToken) = 0;
    virtual void SetPushToken(const std::string& pushToken) = 0;
    virtual void SetUserId(const std::string& userId) = 0;
    virtual void RequestTrackingAuthorizationWithCompletionHandler(Callback<NativeInfo::IDFAPermissionStatus> done) = 0;
};
struct AttributionInternalApiRepository {
    using Factory = std::function<Ptr<IAttributionInternalApi>()>;
    static void RegisterInternalApi(Factory factory);
    static const List<Ptr<IAttributionInternalApi>>& Values(); // once the SDK has started
};

// Tells the services that find out which advert has brought a player who he and his device are.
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
