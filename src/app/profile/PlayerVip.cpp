// LKPlayerData: VIP levels.
#include "app/profile/LKPlayerData.h"

#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/VIPFunctionData.h"
#include "store/vip/VIPLevelsData.h"

bool LKPlayerData::isVIPActive() const { return TFUtils::EpochTimeUint() < vipEndTime; }
bool LKPlayerData::HaveSubsOrVipActive() const { return Subscriptions->HaveAnyGroupIsSubscriber() || isVIPActive(); }

int LKPlayerData::GetVipLevel(int points) { return VIPLevelsDataManager::Instance().GetCurrentVipLevel(points); }
// Three levels share a room. The best room is for level 10 and above, and for level 0.
int LKPlayerData::GetVipRoomTier(int level) { return level >= 1 && level <= 9 ? (level + 2) / 3 : 4; }

int LKPlayerData::lastVipPoint() const { return Preferences::GetInt("lastVipPoint"); }
void LKPlayerData::SetLastVipPoint(int points) { Preferences::SetInt("lastVipPoint", points); }
int LKPlayerData::lastUpTime() const { return Preferences::GetInt("lastUpTime"); }
void LKPlayerData::SetLastUpTime(int seconds) { Preferences::SetInt("lastUpTime", seconds); }
VipProgress LKPlayerData::currentVipLevelData() const { return VIPLevelsDataManager::Instance().GetVipLevelByVipPoint(vipPoint); }
Ptr<VIPLevelsData> LKPlayerData::currentVipLevel() const { return VIPLevelsDataManager::Instance().GetVipLevelByLevelID(vipLevel()); }

int64_t LKPlayerData::upTime() const
{
    if (!vipEndTime) return 0;
    return int64_t(vipEndTime) -
           (Subscriptions->HaveAnyGroupIsSubscriber() ? Subscriptions->GetMaxSubsEndTime() : TFUtils::EpochTimeUint());
}

static Ptr<VIPLevelsData> LevelThatCounts(bool vipActive, int level)
{
    return vipActive && level > 0 ? VIPLevelsDataManager::Instance().GetData(std::to_string(level)) : nullptr;
}
float LKPlayerData::GetHealthBoostRatio(bool vipActive, int level) const
{
    const Ptr<VIPLevelsData> row = LevelThatCounts(vipActive, level);
    return 1 +
           float((row ? row->HealthBoost : 0) + Subscriptions->GetSubsPrivilegesBonus(SubsPrivilegeType::healthpack_boost_percent)) / 100;
}
int LKPlayerData::GetVipPointBoost(bool vipActive, int level) const
{
    if (!vipActive) return 0;
    const Ptr<VIPLevelsData> row = LevelThatCounts(vipActive, level);
    return (row ? row->VipPointBoost : 0) + Subscriptions->GetSubsPrivilegesBonus(SubsPrivilegeType::vip_point_bonus_percent);
}

bool LKPlayerData::HasFunction(VIPFunctionType function) const
{
    if (VIPFunctionDataManager::Instance().GetVipFunctionByType(function)) return HasFunction(1);
    return function == VIPFunctionType::PremiumRBEZoneAccess || function == VIPFunctionType::PremiumGBZoneAccess;
}
bool LKPlayerData::HasFunction(int level) const { return HaveSubsOrVipActive() && vipLevel() >= level; }

bool LKPlayerData::isPlaySfxVipDoor() const { return Preferences::GetInt("SHOW_SFX_VIP_DOOR", 1) == 1; }
void LKPlayerData::SetPlaySfxVipDoor(bool play)
{
    Preferences::SetInt("SHOW_SFX_VIP_DOOR", play);
    Preferences::Save();
}

void LKPlayerData::UpdateSBGData(const Value& data)
{
    HaveFirstFreeLTCPull = TFUtils::LoadString(data, "free_sbg_ltc_pull", "", true) == "1";
}
