#include "analytics/LKAdsManager.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(LKAdsManager) {}

void LKAdsManager::InitNorvaneAdsManagerDone() { NOT_BUILT(); }
void LKAdsManager::ShowInterstitial(const std::string& placement) { NOT_BUILT(); }
void LKAdsManager::GrantVideoRewardCallback() { NOT_BUILT(); }
void LKAdsManager::LoadRewardedVideo(AdSource source, const std::string& placement) { NOT_BUILT(); }
