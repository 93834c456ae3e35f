// LKPlayerData: VIP levels and subscriptions.
#include "app/profile/LKPlayerData.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "store/purchase/StoreData.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/SubscriptionPrivilegeData.h"
#include "store/vip/VIPFunctionData.h"
#include "store/vip/VIPLevelsData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"

// ---- VIP

bool LKPlayerData::isVIPActive() const { return TFUtils::EpochTimeUint() < vipEndTime; }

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
    return int64_t(vipEndTime) - (HaveAnyGroupIsSubscriber() ? GetMaxSubsEndTime() : TFUtils::EpochTimeUint());
}
uint32_t LKPlayerData::GetMaxSubsEndTime() const
{
    uint32_t latest = 0;
    for (const Ptr<PlayerSubsData>& subscription : playersubsDataList) latest = std::max(latest, subscription->SubscriptionEndTime);
    return latest;
}

static Ptr<VIPLevelsData> LevelThatCounts(bool vipActive, int level)
{
    return vipActive && level > 0 ? VIPLevelsDataManager::Instance().GetData(std::to_string(level)) : nullptr;
}
float LKPlayerData::GetHealthBoostRatio(bool vipActive, int level) const
{
    const Ptr<VIPLevelsData> row = LevelThatCounts(vipActive, level);
    return 1 + float((row ? row->HealthBoost : 0) + GetSubsPrivilegesBonus(SubsPrivilegeType::healthpack_boost_percent)) / 100;
}
int LKPlayerData::GetVipPointBoost(bool vipActive, int level) const
{
    if (!vipActive) return 0;
    const Ptr<VIPLevelsData> row = LevelThatCounts(vipActive, level);
    return (row ? row->VipPointBoost : 0) + GetSubsPrivilegesBonus(SubsPrivilegeType::vip_point_bonus_percent);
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

// ---- Subscriptions

void LKPlayerData::InitPlayerSubsData()
{
    if (std::exchange(isInitPlayerSubsData, true)) return;
    for (const Ptr<SubscriptionGroupData>& group : SubscriptionGroupDataManager::Instance().GetDatabase())
        if (!GetPlayerSubsData(group->ID))
            playersubsDataList.Add(New<PlayerSubsData>(group->ID, 0, "", "", Value(), 0, group->HomeScreenSideBarBackground));
}

void LKPlayerData::UpdatePlayerSubsData(const Value& record)
{
    const std::string pack = TFUtils::LoadString(record, "product_id", "");
    const std::string group = pack.empty() ? "" : StoreDataManager::Instance().GetSubsGroupId(pack);
    if (group.empty()) return;
    UpdatePlayerSubsData(group, TFUtils::LoadUint(record, "subscription_end", 0), pack, TFUtils::LoadString(record, "store", ""),
        TFUtils::TryLoadDict(record, "scheduled_rewards"), TFUtils::LoadInt(record, "status", 0));
}
void LKPlayerData::UpdatePlayerSubsData(
    const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards, int status)
{
    if (Ptr<PlayerSubsData> known = GetPlayerSubsData(group)) known->UpdatePlayerSubsData(group, end, pack, store, rewards, status);
    else playersubsDataList.Add(New<PlayerSubsData>(group, end, pack, store, rewards, status, ""));
}
void LKPlayerData::UpdatePlayerUsedSubscriber()
{
    for (const Ptr<PlayerSubsData>& subscription : playersubsDataList) subscription->SetPlayerUsedSubscriber(subscription->IsSubscriber());
}
void LKPlayerData::CheatRemovePlayerSubsData(std::string_view group)
{
    if (Ptr<PlayerSubsData> known = GetPlayerSubsData(group)) known->UpdatePlayerSubsData(std::string(group), 0, "", "", Value(), 0);
}

Ptr<PlayerSubsData> LKPlayerData::GetPlayerSubsData(std::string_view group) const
{
    return playersubsDataList.Find([&](const Ptr<PlayerSubsData>& subscription) { return subscription->SubscriptionGroupId == group; });
}
static bool IsRunning(const Ptr<PlayerSubsData>& subscription) { return subscription->IsSubscriber(); }
bool LKPlayerData::HaveAnyGroupIsSubscriber() const { return playersubsDataList.Any(IsRunning); }
bool LKPlayerData::HaveAnyGroupIdNonSubscribed() const
{
    return !std::all_of(playersubsDataList.begin(), playersubsDataList.end(), IsRunning);
}
bool LKPlayerData::IsSubscriber(std::string_view group) const
{
    const Ptr<PlayerSubsData> subscription = GetPlayerSubsData(group);
    return subscription && subscription->IsSubscriber();
}
bool LKPlayerData::IsFirstTimeSubscriber(std::string_view group) const
{
    const Ptr<PlayerSubsData> subscription = GetPlayerSubsData(group);
    return subscription && subscription->IsFirstTimeSubscriber();
}
bool LKPlayerData::IsAnySubscriptionGroupNew() const
{
    return playersubsDataList.Any([](const Ptr<PlayerSubsData>& subscription) { return subscription->IsNew(); });
}
bool LKPlayerData::isAnyRewardAvaiable() const
{
    return playersubsDataList.Any([](const Ptr<PlayerSubsData>& subscription) { return subscription->IsRewardAvaiable(); });
}
int LKPlayerData::SubsScheduleRewardUnclaimCount() const
{
    int count = 0;
    for (const Ptr<PlayerSubsData>& subscription : playersubsDataList) count += subscription->GetUnclaimCount();
    return count;
}
Ptr<PlayerSubsData> LKPlayerData::GetSubsMinEndTime() const
{
    Ptr<PlayerSubsData> first;
    for (const Ptr<PlayerSubsData>& subscription : playersubsDataList)
        if (IsRunning(subscription) && (!first || subscription->SubscriptionEndTime < first->SubscriptionEndTime)) first = subscription;
    if (!first && !playersubsDataList.empty()) return playersubsDataList[0];
    return first;
}

List<std::string> LKPlayerData::GetListSubsPrivilegesBonus(SubsPrivilegeType type) const
{
    List<std::string> values;
    for (const Ptr<PlayerSubsData>& subscription : playersubsDataList) {
        const Ptr<SubscriptionGroupData> group = IsRunning(subscription) ? subscription->SubsGroup() : nullptr;
        if (!group) continue;
        for (const std::string& id : group->PrivilegeIds) {
            Ptr<SubscriptionPrivilegeData> privilege = SubscriptionPrivilegesDataManager::Instance().GetData(id);
            if (privilege && privilege->Type == type) values.Add(privilege->Value);
        }
    }
    return values;
}
int LKPlayerData::GetSubsPrivilegesBonus(SubsPrivilegeType type) const
{
    int sum = 0, value = 0;
    for (const std::string& text : GetListSubsPrivilegesBonus(type))
        if (TryParseNumber(text, value)) sum += value;
    return sum;
}
std::array<int, 3> LKPlayerData::GetSubsPrivilegesAutoClearTicket() const
{
    std::array<int, 3> tickets{};
    for (const std::string& text : GetListSubsPrivilegesBonus(SubsPrivilegeType::clear_ticket_bonus_number)) {
        const List<std::string> parts = Split(text, ',');
        if (parts.size() < tickets.size()) continue;
        for (size_t i = 0; i < tickets.size(); ++i)
            if (int value; TryParseNumber(parts[i], value)) tickets[i] += value;
    }
    return tickets;
}

bool LKPlayerData::HasSubscriptionLTPvE() const
{
    for (const Ptr<PlayerSubsData>& subscription : playersubsDataList) {
        if (!IsRunning(subscription)) continue;
        for (const std::string& book : subscription->ListAccessibleTours())
            for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetChapterListByBookID(book))
                if (ChapterDataManager::Instance().IsChapterActive(chapter)) return true;
    }
    return false;
}
bool LKPlayerData::CanAccessLTTour(std::string& subsGroup, std::string_view book) const
{
    subsGroup.clear();
    for (const Ptr<PlayerSubsData>& subscription : playersubsDataList) {
        if (!subscription->ListAccessibleTours().Contains(book)) continue;
        subsGroup = subscription->SubscriptionGroupId;
        if (IsRunning(subscription)) return true;
    }
    return subsGroup.empty();
}
bool LKPlayerData::IsAbleToUseFreeTrial() const
{
    return !playersubsDataList.Any([](const Ptr<PlayerSubsData>& subscription) {
        return subscription->SubscriptionEndTime && StoreDataManager::Instance().IsSubsGroupHasFreeTrial(subscription->SubscriptionGroupId);
    });
}

// ---- Superstars that only subscribers may use

static Ptr<WrestlerData> FindJQVSPoster()
{
    for (const auto& [poster, count] : PlayerInfoScript::Resources().Posters)
        if (Ptr<WrestlerData> superstar = poster->WrestlerToRecruit(); superstar && superstar->isJQVS()) return superstar;
    return nullptr;
}
static bool IsJQVS(const Ptr<WrestlerItem>& superstar) { return superstar->Form && superstar->Form->isJQVS(); }

bool LKPlayerData::HasJQVS() const { return FindJQVSPoster() || HasJQVSWrestler(); }
bool LKPlayerData::HasJQVSWrestler() const { return PlayerInfoScript::Resources().Wrestlers.Any(IsJQVS); }
Ptr<WrestlerItem> LKPlayerData::GetCurrentJQVSWrestler() const
{
    if (Ptr<WrestlerData> superstar = FindJQVSPoster()) return New<WrestlerItem>(superstar, 0);
    return PlayerInfoScript::Resources().Wrestlers.Find(IsJQVS);
}

void LKPlayerData::UpdateSBGData(const Value& data)
{
    HaveFirstFreeLTCPull = TFUtils::LoadString(data, "free_sbg_ltc_pull", "", true) == "1";
}
