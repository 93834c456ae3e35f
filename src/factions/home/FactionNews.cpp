// FactionManager_r47: what is new in the faction's home.
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "engine/system/Preferences.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/home/FactionManager_r47.h"
#include "factions/members/AllianceManager.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "factions/quests/SoloFactionQuestManager.h"

using enum FactionBadgeType;

static void Mark(FactionBadgeType badge, bool isNew)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges) badges->SetBadgeState(BadgeGroup::Faction, NameOf(badge), isNew);
}

static bool HasNewExpedition(const Value& expeditions)
{
    if (!expeditions.IsList() || !PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::FactionExpedition)) return false;
    const uint32_t seen = TFUtils::GetUIntValue(Preferences::GetText("LAST_SEEN_EXPEDITION"));
    return std::ranges::any_of(
        expeditions.List(), [&](const Value& each) { return TFUtils::LoadUint(each, "created_timestamp", 0) > seen; });
}

void FactionManager_r47::AddFactionBadge(FactionBadgeType badge)
{
    if (!GetFactionBadge(badge)) FactionBadges.Add(badge);
}

void FactionManager_r47::ProcessGetFactionBadgesResponse(const Value& news)
{
    const auto isTrue = [&](std::string_view key) { return TFUtils::LoadBool(news, key, false); };
    Mark(FactionUnlocked, SHOULD_SHOW_FACTION_UNLOCKED);
    Mark(FactionRequestAccepted, SENDING_APPLY_TO_JOIN_ALLIANCE && AllianceManager::IsInFaction());
    Mark(ExpeditionComplete, isTrue("has_unclaimed_expedition"));
    Mark(NewExpeditionAvailable, HasNewExpedition(TFUtils::TryLoadList(news, "list_expeditions")));
    Mark(GroupQuestRewardUnclaimed, isTrue("has_unclaimed_group_quest"));
    Mark(SoloQuestRewardUnclaimed, isTrue("has_unclaimed_solo_quest"));
    Mark(SoloQuestGrandRewardUnclaimed, isTrue("has_unclaimed_solo_quest_grand_reward"));
    const int64_t groupEnd = TFUtils::LoadLong(news, "group_quest_reset_at", 0);
    Mark(GroupQuestReset, groupEnd == 0 || GroupFactionQuestManager->IsNewQuest(groupEnd));
    const int64_t soloEnd = TFUtils::LoadLong(news, "solo_quest_reset_at", 0); // in milliseconds, unlike the other
    Mark(SoloQuestReset, news.IsMap() && news.Contains("solo_quest_reset_at") && (soloEnd == 0 || SoloFaction->IsNewSoloQuest(soloEnd)));
    // What only the running event knows begins anew.
    for (const FactionBadgeType badge :
        {PlayerJoinRoom, NewRoomChat, NewScoutMissionStart, ScoutMissionMilestoneCompleted, GroupQuestForFactionBoss})
        Mark(badge, false);

    const int refresh = TFUtils::LoadInt(news, "faction_shop_reset_at", 0);
    Mark(FactionShopRefreshed, refresh > 0 && refresh <= TFUtils::EpochTime());
    if (refresh > 0) SetNextShopRefreshTime(refresh);
}

void FactionManager_r47::ForgetQuestNews()
{
    for (const FactionBadgeType badge : {GroupQuestReset, GroupQuestRewardUnclaimed}) Mark(badge, false);
}

void FactionManager_r47::HandleOnLeagueUp(int level)
{
    if (level != PlayerLeagueManager::GetFeatureUnlockLevel(FeatureGating::Faction)) return;
    SHOULD_SHOW_FACTION_UNLOCKED = true;
    Mark(FactionUnlocked, true);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges) badges->FactionBottomBadgeChildChanged();
}

void FactionManager_r47::SetNextShopRefreshTime(int time)
{
    Preferences::SetInt("NEXT_FACTION_SHOP_REFRESH_TIME", time);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->UpdateFactionShopRefreshTimer();
}
