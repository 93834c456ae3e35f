#pragma once
#include "engine/core/Value.h"

// The SDK's analytics: the device's token and events sent in batches.
class AnalyticsPackage {
public:
    static std::string GetDeviceToken();
    static void TrackCustomEvent(const std::string& name, const Value& parameters, bool highPriority);
    static void TrackDeviceProperty(const std::string& name, const std::string& value);
    static void TrackAppOpen(const std::string& deepLinkId, const Value& parameters);
    static void TrackAchievement(const std::string& id, const std::string& name, const std::string& system);
};
