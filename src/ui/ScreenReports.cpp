#include "ui/ScreenReports.h"

#include "engine/core/Log.h"
#include "engine/core/NotBuilt.h"

void LKAnalyticsManager::TrackDebugEvent(const std::string& key, const std::string& value)
{
    NOT_BUILT();
    LogInfo(key + ": " + value);
}
void LKAnalyticsManager::TrackUI(const TrackUIData_R49& data, bool sendNow) { NOT_BUILT(); }
void LKAnalyticsManager::TrackUserInterface(const std::string& name) { NOT_BUILT(); }
void LKAnalyticsManager::TrackTermOfUseToast(bool shown) { NOT_BUILT(); }
void LKAnalyticsManager::TriggerInterstitialForLeanPlum(const std::string& trigger, const std::string& name, const std::string& value)
{
    NOT_BUILT();
}
