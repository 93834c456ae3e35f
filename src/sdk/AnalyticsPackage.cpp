#include "sdk/AnalyticsPackage.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Device.h"

std::string AnalyticsPackage::GetDeviceToken()
{
    NOT_BUILT(); // the collector gives it out when the device registers
    return Device::GetId("Analytics");
}
void AnalyticsPackage::TrackCustomEvent(const std::string& name, const Value& parameters, bool highPriority) { NOT_BUILT(); }
void AnalyticsPackage::TrackDeviceProperty(const std::string& name, const std::string& value) { NOT_BUILT(); }
void AnalyticsPackage::TrackAppOpen(const std::string& deepLinkId, const Value& parameters) { NOT_BUILT(); }
void AnalyticsPackage::TrackAchievement(const std::string& id, const std::string& name, const std::string& system) { NOT_BUILT(); }
