// BadgingSystemManager_R48: the badges of factions and of other features.
#include "app/home/BadgingSystemManager_R48.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/system/Preferences.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/home/FactionBadgeType.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "net/ICMultiplayerEvent.h"
#include "store/offers/OffersDataManager.h"

// ---- Factions: the tab's dot shows when anything in there is new

static bool ShowsOnTab(FactionBadgeType type)
{
    // A refreshed shop may have its own mark but does not light the tab.
    return type != FactionBadgeType::FactionShopRefreshed && type != FactionBadgeType::Unknown;
}

bool BadgingSystemManager_R48::GetFactionState(FactionTarget target)
{
    switch (target) {
    // Reads the result that FactionBottomBadgeChildChanged stored last, so a change to one of the
    // faction marks shows here after that method has run.
    case FactionTarget::FactionHomeBottom: return IsMarked(BadgeGroup::Faction, "FactionHomeBottom");
    case FactionTarget::MissionTab: return IsMarked(BadgeGroup::Faction, "GroupQuestForFactionBoss");
    case FactionTarget::FactionFeudComing: return CheckFactionFeudComingBadge();
    }
    return false;
}

void BadgingSystemManager_R48::FactionBottomBadgeChildChanged()
{
    bool any = false;
    // Marks are looked up by the name of the enum value, so whoever sets a faction mark must use
    // exactly that name as the key.
    for (FactionBadgeType type : All<FactionBadgeType>()) any |= ShowsOnTab(type) && IsMarked(BadgeGroup::Faction, NameOf(type));
    // The new state is stored before the event goes out, so that a listener calling
    // GetFactionState reads the new value and not the old one.
    SetBadgeState(BadgeGroup::Faction, "FactionHomeBottom", any);
    DispatchFactionBadgeChangedEvent(int(FactionTarget::FactionHomeBottom));
}

void BadgingSystemManager_R48::SaveFactionStackCountData(const std::string& data)
{
    Preferences::SetText("FACTION_BADGING_STACK", data);
    TFUtils::SavePlayerPrefs();
}

void BadgingSystemManager_R48::SaveLastFF(const std::string& feudId)
{
    // This ID is what CheckFactionFeudComingBadge compares with. Saving the current feud's ID
    // turns that badge off until a feud with another ID comes.
    Preferences::SetText("LAST_FEUD_COMING_ID", feudId);
    TFUtils::SavePlayerPrefs();
}

bool BadgingSystemManager_R48::CheckFactionFeudComingBadge() const
{
    const Ptr<FactionFeudData> feud = FactionFeudManager::Instance() ? FactionFeudManager::Instance()->curFactionFeud : nullptr;
    // With "F1" saved, a current feud "F2" lights the badge and "F1" does not. Without a manager
    // or a current feud there is no badge.
    return feud && feud->ID != Preferences::GetText("LAST_FEUD_COMING_ID");
}

List<std::string> BadgingSystemManager_R48::GetUnclaimedGroupQuest() const
{
    List<std::string> ids;
    // Without a manager the list stays empty, which callers can't tell from having nothing to
    // claim.
    if (const Ptr<GroupFactionQuestManager> manager = GroupFactionQuestManager::Instance())
        for (const Ptr<GroupFactionQuest>& quest : manager->availableQuests)
            if (quest->IsClaimable()) ids.Add(quest->form->ID);
    return ids;
}

void BadgingSystemManager_R48::DispatchFactionFeudComingBadgeEvent()
{
    const Event<bool> followers = FollowersOf(BadgeGroup::Faction, int(FactionTarget::FactionFeudComing));
    // The followers are told true whatever CheckFactionFeudComingBadge would say, so call this
    // when a feud is known to be coming.
    followers(true);
}

// ---- Leagues, daily missions, the manager's rewards

bool BadgingSystemManager_R48::CheckDailyMissionBadge(int target)
{
    const Ptr<PlayerDailyMissionManager> missions = PlayerInfoScript::League().GetDailyMissionManager();
    // Both are false while there is no mission manager. They are asked live, not read from the
    // stored marks, so a claim counts at once.
    const bool mission = missions && missions->IsAnyDailyMissionClaimable(), milestone = missions && missions->IsAnyMilestoneClaimable();
    switch (DailyMissionTarget(target)) {
    case DailyMissionTarget::DailyMissionReward: return mission;
    case DailyMissionTarget::DailyMissionMilestoneReward: return milestone;
    case DailyMissionTarget::DailyMissionReset: return missions && IsMarked(BadgeGroup::DailyMission, "DailyMissionDailyReset");
    case DailyMissionTarget::All: return mission || milestone || IsMarked(BadgeGroup::DailyMission, "DailyMissionDailyReset");
    }
    // The target arrives as a plain int; a number that matches no case ends here and shows no
    // badge.
    return false;
}

bool BadgingSystemManager_R48::UpdateDailyMissionBadges()
{
    using Target = DailyMissionTarget;
    // Copies the live answers into the stored marks. The daily reset mark is only read here: if it
    // is set and nothing can be claimed, the two reward marks become false but "DailyMissionAll"
    // becomes true.
    SetBadgeState(BadgeGroup::DailyMission, "DailyMissionReward", CheckDailyMissionBadge(int(Target::DailyMissionReward)));
    SetBadgeState(
        BadgeGroup::DailyMission, "DailyMissionMilestoneReward", CheckDailyMissionBadge(int(Target::DailyMissionMilestoneReward)));
    const bool any = CheckDailyMissionBadge(int(Target::All));
    SetBadgeState(BadgeGroup::DailyMission, "DailyMissionAll", any);
    return any;
}

bool BadgingSystemManager_R48::CheckLeagueBadge(int target)
{
    const Ptr<PlayerLeague>& league = PlayerInfoScript::League().currentPlayerLeague;
    // A completed objective lights the badge for whatever target was asked. The "LeagueUp" mark
    // below counts for All alone, so a single target never shows it.
    if (league &&
        league->ObjectiveList().Any([](const Ptr<LeagueObjective>& one) { return one->state == LeagueObjectiveState::Completed; }))
        return true;
    return target == int(LeagueTarget::All) && IsMarked(BadgeGroup::League, "LeagueUp");
}

bool BadgingSystemManager_R48::CheckManagerRewardBadge(int target)
{
    const Ptr<PlayerLaurelRewardEventManager> rewards = PlayerInfoScript::League().LaurelRewardManager();
    // Without a rewards manager nothing is claimable, but the monthly reset mark can still light
    // All.
    const bool claimable = rewards && rewards->isAnyRewardClaimable();
    switch (ManagerRewardTarget(target)) {
    case ManagerRewardTarget::ManagerRewardMilestone: return claimable;
    case ManagerRewardTarget::ManagerReward_Loot: return CheckGachaForLootButton();
    case ManagerRewardTarget::ManagerRewardReset: return IsMarked(BadgeGroup::ManagerReward, "ManagerRewardMonthlyReset");
    case ManagerRewardTarget::All:
        return claimable || CheckGachaForLootButton() || IsMarked(BadgeGroup::ManagerReward, "ManagerRewardMonthlyReset");
    }
    return false;
}

void BadgingSystemManager_R48::UpdateManagerRewardBadges()
{
    using Target = ManagerRewardTarget;
    // Stores the live answers for the loot button, the milestones and the sum. The monthly reset
    // mark is an input to the sum and is not written here.
    SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardLootButton", CheckGachaForLootButton());
    SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardMilestone", CheckManagerRewardBadge(int(Target::ManagerRewardMilestone)));
    SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardAll", CheckManagerRewardBadge(int(Target::All)));
}

bool BadgingSystemManager_R48::CheckGachaForLootButton() const
{
    const Ptr<PlayerLaurelRewardEventManager> rewards = PlayerInfoScript::League().LaurelRewardManager();
    return rewards && rewards->CanPayLeagueGacha();
}

void BadgingSystemManager_R48::ClaimingRewards(int)
{
    // The int passed in is not used. The stored marks are not refreshed either; that is the work
    // of UpdateManagerRewardBadges. The second event carries the freshly computed state for All.
    DispatchManagerRewardBadgeChanged(int(ManagerRewardTarget::All));
    ICMultiplayerEvent::onManagerRewardBadgeChanged(CheckManagerRewardBadge(int(ManagerRewardTarget::All)));
}

// ---- The store

void BadgingSystemManager_R48::SetStoreNewSubscriptionState(bool value, bool forceDispatch, bool)
{
    // The old value has to be read before the write below; read afterwards, it would equal the new
    // one and listeners would hear of a change only when forced.
    const bool changes = GetBadgeState(BadgeGroup::Store, "sb_new_subscription_state") != value;
    SetBadgeState(BadgeGroup::Store, "sb_new_subscription_state", value);
    if (changes || forceDispatch) DispatchStoreBadgeChangedEvent(0);
}

bool BadgingSystemManager_R48::GetStoreTabBadgeState(StoreBadgeTab tab)
{
    // Offers has no stored mark: its badge follows from the offers not yet seen. Subscription
    // reads a stored mark, and other tabs have no badge.
    if (tab == StoreBadgeTab::Offers) return !IsAsleep() && OffersDataManager::Instance().HasUnseenOffers();
    return tab == StoreBadgeTab::Subscription && GetBadgeState(BadgeGroup::Store, "Subscription");
}

void BadgingSystemManager_R48::SetStoreTabBadgeState(StoreBadgeTab tab, bool value, bool)
{
    // A value for another tab is dropped without notice; the Offers badge can't be set, since it
    // is worked out on each read.
    if (tab == StoreBadgeTab::Subscription) SetBadgeState(BadgeGroup::Store, "Subscription", value);
}

void BadgingSystemManager_R48::RegisterSubscriptionGroup(std::string_view group)
{
    // Tests whether the key exists, not whether it is true. A group that was set to false is still
    // known, so it does not light the tab a second time.
    if (HasBadgeKey(BadgeGroup::Subscription, group)) return;
    SetBadgeState(BadgeGroup::Subscription, group, true);
    SetStoreTabBadgeState(StoreBadgeTab::Subscription, true, /*save=*/true);
    SetStoreNewSubscriptionState(true, /*forceDispatch=*/false, /*save=*/true);
}

bool BadgingSystemManager_R48::GetStoreSubscriptionBadgeState(std::string_view subscriptionGroup)
{
    // Asking has a side effect: a group not met before is registered as new, which also lights the
    // Subscription tab and the new subscription state.
    RegisterSubscriptionGroup(subscriptionGroup);
    return IsMarked(BadgeGroup::Subscription, subscriptionGroup);
}

void BadgingSystemManager_R48::SetStoreSubscriptionBadgeState(std::string_view subscriptionGroup, bool state)
{
    // Registering first makes the group known even if the state is false. The line below then
    // changes the group's own mark and leaves the tab's mark alone.
    RegisterSubscriptionGroup(subscriptionGroup);
    SetBadgeState(BadgeGroup::Subscription, subscriptionGroup, state);
}

// ---- The profile: each new mail or bag is marked until it is gone or has been seen

void BadgingSystemManager_R48::SaveMailItemToLocal(BadgeGroup group, std::string_view mailId, bool remove)
{
    // The mail's key is erased, not set to false, so no entries pile up for mails that are gone.
    if (remove) RemoveBadgeState(group, mailId);
    else AddNewBadgeState(group, mailId);
}

void BadgingSystemManager_R48::ClearMailItemLocal()
{
    // Drops both groups whole, but not the inventory marks. The data counts as changed only if a
    // group was there to remove.
    for (BadgeGroup group : {BadgeGroup::ProfileMess, BadgeGroup::ProfileRewards})
        if (Data().Remove(group)) m_isDirty = true;
}

void BadgingSystemManager_R48::OpenMailItem(BadgeGroup group, std::string_view mailId) { RemoveBadgeState(group, mailId); }

void BadgingSystemManager_R48::SaveInventoryItemToLocal(std::string_view currency, int64_t amount)
{
    // A currency that runs out loses its entry, so when it comes back there is no seen mark left
    // over from before.
    if (amount > 0) AddNewBadgeState(BadgeGroup::ProfileInventory, currency);
    else RemoveBadgeState(BadgeGroup::ProfileInventory, currency);
}

void BadgingSystemManager_R48::OpenInventoryItem(std::string_view currency, int64_t)
{
    // Unlike an opened mail, an opened bag keeps its key with the value false, which remembers
    // that it was seen while the player still owns it.
    SetBadgeState(BadgeGroup::ProfileInventory, currency, false, /*requireHaveKeyData=*/true);
}

void BadgingSystemManager_R48::SaveProfileBadgeToLocal()
{
    // Marks everything in the profile as seen but keeps the keys. The exchange returns the old
    // value, so the data is flagged as changed only if some mark was really on.
    for (BadgeGroup group : {BadgeGroup::ProfileInventory, BadgeGroup::ProfileMess, BadgeGroup::ProfileRewards})
        if (Marks* marks = Data().Find(group))
            for (auto& [key, state] : *marks)
                if (std::exchange(state, false)) m_isDirty = true;
}

void BadgingSystemManager_R48::DispatchProfileHomeBadgeChangedEvent(int, bool) { Dispatch(BadgeGroup::ProfileHome, kProfileButton); }

// ---- VIP

bool BadgingSystemManager_R48::CanClaimVipTickets()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    // The wait includes its last second: with a last claim at 1000 and a duration of 600, tickets
    // can be claimed from 1600 on. An inactive VIP can't claim at all.
    return player.isVIPActive() && TFUtils::EpochTimeUint() >= player.lastTimeClaimTicket + MiscParams::Instance().AutoClearRegenDuration;
}

void BadgingSystemManager_R48::SaveClaimTicketTime()
{
    // Switches the mark off and tells the listeners. The time that CanClaimVipTickets reads is a
    // field of the player data and is not written here.
    SetBadgeState(BadgeGroup::Vip, "lastTimeClaimTicket", false);
    DispatchVipBadgeChanged();
}
