#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"

class BeltItem_R39;
class BeltSlot_R39;
class ChapterData;
class CSSData_R44;
class ICSSTour_R44;
class MomentPosterItem;
class PosterData;
class RBEEventData;
class RuneItem_R39;
class WrestlerItem;

// What the marks belong to. They are stored by name.
ENUM(BadgeGroup, Career = 0, Event, RBE, League, Gacha, RBETasks, RBE_CSS, RBE_COMPETION, RBE_FREE_SS, Roster, Faction, ManagerReward,
    Subscription, DailyMission, Store, ProfileInventory, ProfileRewards, ProfileMess, ProfileHome, Vip, MomentPoster)

// What a group shows marks on.
ENUM(CareerTarget, TheRoad = 0, Daily, Showdown, VIPModes, VSCReset, All)
ENUM(EventTarget, PVE = 0, GB, FF, VS, Ticket, BossFight, AllEvents)
ENUM(RBETarget, Milestones = 0, Loot, Task, CSS, All)
ENUM(FactionTarget, FactionHomeBottom = 0, MissionTab = 1, FactionFeudComing = 3)
ENUM(ManagerRewardTarget, ManagerRewardMilestone = 0, ManagerReward_Loot, ManagerRewardReset, All)
ENUM(LeagueTarget, LeagueObjective = 0, All = 2)
ENUM(DailyMissionTarget, DailyMissionReward = 0, DailyMissionMilestoneReward, DailyMissionReset, All)
ENUM(GachaBadgeType, GachaNew = 0, GachaSufficentToken, SBGNew, SBGSufficentToken, SBGLevelUp)
ENUM(StoreBadgeTab, None = 0, Offers, Subscription)

// Remembers what is new for the player, and tells the dots on buttons and tabs.
//
//     badges.SetBadgeState(BadgeGroup::Gacha, "Loot", true);
//     badges.DispatchGachaBadgeChanged(0);
//
// A mark is a key within a group; a group shows its marks on targets, each with its followers. Until a new player has been
// guided through the beginning it is asleep: nothing is stored, told or read. A source file for each topic.
class BadgingSystemManager_R48 : public Singleton<BadgingSystemManager_R48> {
    COMPONENT(BadgingSystemManager_R48, Singleton<BadgingSystemManager_R48>)
public:
    using Follower = Callback<bool>;
    static constexpr int kProfileButton = 99, kVipButton = 1; // the targets of the groups ProfileHome and Vip

    // ---- BadgingSystemManager_R48: marks and followers
    void SetBadgeState(BadgeGroup group, std::string_view key, bool state, bool requireHaveKeyData = false);
    bool GetBadgeState(BadgeGroup group, std::string_view key);  // an unknown key gets marked
    bool IsMarked(BadgeGroup group, std::string_view key) const; // an unknown key is not
    bool GetBadgeStateForGacha(std::string_view key) const { return IsMarked(BadgeGroup::Gacha, key); }
    bool GetBadgeStateForSS(BadgeGroup group, std::string_view key) const { return IsMarked(group, key); }
    void AddNewBadgeState(BadgeGroup group, std::string_view key);
    void RemoveBadgeState(BadgeGroup group, std::string_view key);
    bool HasBadgeKey(BadgeGroup group, std::string_view key) const;
    bool CheckBadgeGroupExist(BadgeGroup group) const;
    void CleanupInactiveBadgeData(BadgeGroup group);

    // `checkAsDefault`: calls at once with the present state.
    void SubscribeBadgeChanged(BadgeGroup group, int target, Follower follower, bool checkAsDefault);
    void UnsubscribeBadgeChange(BadgeGroup group, int target, const Follower& follower);
    void DispatchCareerBadgeChanged(int target) { Dispatch(BadgeGroup::Career, target); }
    void DispatchEventBadgeChanged(int target) { Dispatch(BadgeGroup::Event, target); }
    void DispatchRBEBadgeChanged(int target);
    void DispatchGachaBadgeChanged(int target) { Dispatch(BadgeGroup::Gacha, target); }
    void DispatchRosterBadgeChanged(int target) { Dispatch(BadgeGroup::Roster, target); }
    void DispatchFactionBadgeChangedEvent(int target) { Dispatch(BadgeGroup::Faction, target); }
    void DispatchStoreBadgeChangedEvent(int target) { Dispatch(BadgeGroup::Store, target); }
    void DispatchManagerRewardBadgeChanged(int target) { Dispatch(BadgeGroup::ManagerReward, target); }
    void DispatchProfileHomeBadgeChangedEvent(int profileGroup, bool isOpen);
    void DispatchMomentPosterrBadgeChanged();
    void DispatchVipBadgeChanged() { Dispatch(BadgeGroup::Vip, kVipButton); }
    void DispatchFactionFeudComingBadgeEvent();

    // ---- BadgesOfCampaign: chapters, tours and tournaments. `book`: id of a book that takes tickets.
    static std::string GetChapterBadgeID(std::string_view chapter, int difficulty, std::string_view book = {});
    bool GetBadgetStateForChapterDifficulty(BadgeGroup group, const Ptr<ChapterData>& chapter, int difficulty, std::string_view book = {});
    void SetCrossDiffBadgeForUnlockedChapter(
        BadgeGroup group, const Ptr<ChapterData>& chapter, int difficulty, bool value, std::string_view book = {});
    void SetCrossDiffBadgeForUnlockedDailyChapter(const Ptr<ChapterData>& chapter, int difficulty, bool value);
    bool GetDailyChapterBadgeState(const Ptr<ChapterData>& chapter, int difficulty) const;
    void SetDailyChapterBadgeState(const Ptr<ChapterData>& chapter, int difficulty, bool value);
    void AddNewBadgeStateForUnlockedChapter(const Ptr<ChapterData>& chapter, BadgeGroup group, int difficulty, std::string_view book = {});
    bool GetBadgeStateForBook(std::string_view bookId, BadgeGroup group, std::string_view book = {});
    bool CheckNewTheRoadBadge(bool addToDict);
    void AddNewBadgeStateForDailyChapter(const Ptr<ChapterData>& chapter, int difficulty);
    void UpdateDailPVEBadgeAfterAutoClaim();
    bool CheckStipulationBossFightBadge();
    void StartCheckingVSCResetTimeBadge();

    // ---- BadgesOfItems: gachas, superstars, posters
    static std::string GetGachaKey(std::string_view id, GachaBadgeType type);
    bool CheckGachaBadge(std::string_view key) const { return IsMarked(BadgeGroup::Gacha, key); }
    void MarkGachasWithTickets(); // those that take one of them; the tab, too, when the first has come
    void UpdateNewSSBadge(const Ptr<PosterData>& poster);
    void UpdateNewSSBadge(std::string_view groupId); // not owned yet
    void ClearSSBadgeData(std::string_view groupId, bool save);
    static std::string GetSSKey(std::string_view key) { return std::string(key); }
    void UpdateSSTrainerBadge(const Ptr<WrestlerItem>&, bool) {}
    void UpdateRosterTitleTabBadgeState();
    static void TellRoster(); // its tabs and whatever leads there; does nothing while there are no marks
    using Runes = List<Ptr<RuneItem_R39>>;
    bool GetRosterTabBadgeState(int tabType);
    int GetRosterBeltBadgeState(const BeltItem_R39& belt, const Runes* newRunes) const; // 1 or 0; without runes: the player's new ones
    bool GetRosterBeltSlotBadgeState(const BeltSlot_R39& slot, const Runes& newRunes) const;
    Runes GetRosterSkillRuneListShouldShowBadge() const; // once for each free slot that it fits
    bool IsNewSkin(std::string_view skinId) const;
    void InitMomentPosterBadgeData();
    bool GetBadgeStateForNewMomentPoster(std::string_view posterId) const;
    bool GetBadgeStateForMomentPosterRarity(const MomentPosterItem& poster) const;
    void SetNewMomentPoster(const MomentPosterItem& poster, bool save);
    void SetRarityForMomentPoster(const MomentPosterItem& poster, bool save);
    int GetMomentPosterRarityBadge(std::string_view posterId) const;
    bool CheckBadgeForMomentPosterButton();

    // ---- BadgesOfContests. CSS: a superstar that earns extra points in a contest.
    bool CheckBadgeRBEBanner(const RBEEventData& event);
    bool CheckUnclaimedMilestoneBadge(const RBEEventData& event) const;
    bool CheckLootBadge(RBEEventData& event) const;
    bool GetCSSTabBadge(const RBEEventData& event, const List<Ptr<CSSData_R44>>& superstars);
    bool GetCSSBadge(const RBEEventData& event, const CSSData_R44& superstar);
    static std::string GetCSSGameModeBadgeID(const RBEEventData& event, const CSSData_R44& superstar, const ICSSTour_R44& tour);
    // These have been seen.
    void SaveCSSBadge(const RBEEventData& event, const CSSData_R44& superstar);
    void SaveCssTourBadge(const RBEEventData& event, const CSSData_R44& superstar, const ICSSTour_R44& tour);
    void SaveLaseRBEDataCache();

    // ---- BadgesOfFeatures: factions, leagues, the store, the profile
    void FactionBottomBadgeChildChanged();
    void SaveFactionStackCountData(const std::string& data);
    void SaveLastFF(const std::string& feudId);
    bool CheckFactionFeudComingBadge() const;
    List<std::string> GetUnclaimedGroupQuest() const;

    bool CheckDailyMissionBadge(int target);
    bool UpdateDailyMissionBadges(); // answers whether the missions' tab has a mark
    bool CheckLeagueBadge(int target);
    bool CheckManagerRewardBadge(int target);
    void UpdateManagerRewardBadges(); // once amounts of the player's have changed
    bool CheckGachaForLootButton() const;
    void ClaimingRewards(int destination);

    bool GetStoreNewOfferState() { return IsMarked(BadgeGroup::Store, "sb_new_offer_state"); }
    void SetStoreNewOfferState(bool value) { SetBadgeState(BadgeGroup::Store, "sb_new_offer_state", value); }
    bool GetStoreNewFreeOfferState() { return IsMarked(BadgeGroup::Store, "sb_new_free_offer_state"); }
    void SetStoreNewFreeOfferState(bool value) { SetBadgeState(BadgeGroup::Store, "sb_new_free_offer_state", value); }
    void SetStoreNewSubscriptionState(bool value, bool forceDispatch, bool save);
    bool GetStoreTabBadgeState(StoreBadgeTab tab);
    void SetStoreTabBadgeState(StoreBadgeTab tab, bool value, bool save);
    bool GetStoreNestedOfferBadgeState(std::string_view offer) { return GetBadgeState(BadgeGroup::Store, offer); }
    void SetStoreNestedOfferBadgeState(std::string_view offer, bool seen) { SetBadgeState(BadgeGroup::Store, offer, !seen); }
    bool GetStoreOfferOneTimeStartedState(std::string_view offer)
    {
        return GetBadgeState(BadgeGroup::Store, std::string(offer) + "_offer_started");
    }
    void SetStoreOfferOneTimeStartedState(std::string_view offer, bool value)
    {
        SetBadgeState(BadgeGroup::Store, std::string(offer) + "_offer_started", value);
    }
    bool GetStoreSubscriptionBadgeState(std::string_view subscriptionGroup);
    void SetStoreSubscriptionBadgeState(std::string_view subscriptionGroup, bool state);

    void SaveMailItemToLocal(BadgeGroup group, std::string_view mailId, bool remove);
    void ClearMailItemLocal();
    void OpenMailItem(BadgeGroup group, std::string_view mailId);
    void SaveInventoryItemToLocal(std::string_view currency, int64_t amount); // 0 removes it
    void OpenInventoryItem(std::string_view currency, int64_t amount);
    void SaveProfileBadgeToLocal(); // all that is there now has been seen
    void SaveClaimTicketTime();

    void OnAfterAnimation() override;
    void OnAppPause(bool paused) override;
    void OnDestroyed() override;

    bool IsEventsDataReady = false; // the campaign's progress is read
    bool IsRBEDataReady = false;
    std::string CurrentDispatchedResetVersus;

private:
    using Marks = Map<std::string, bool>;

    static bool IsAsleep();
    Map<BadgeGroup, Marks>& Data() const;
    void Save();
    bool AnyMarked(BadgeGroup group) const;
    bool AnyMarked(BadgeGroup group, bool (*matches)(std::string_view key)) const;
    bool IsMarkedOrUnknown(BadgeGroup group, std::string_view key) const;
    bool IsOutdated(BadgeGroup group, std::string_view key) const;
    bool GetRosterState();
    static bool CanClaimVipTickets();
    void Dispatch(BadgeGroup group, int target);
    Event<bool> FollowersOf(BadgeGroup group, int target) const;
    bool GetTargetState(BadgeGroup group, int target);
    bool GetCareerState(CareerTarget target);
    bool GetEventState(EventTarget target);
    bool GetRBEState(RBETarget target);
    bool GetFactionState(FactionTarget target);
    void RegisterSubscriptionGroup(std::string_view group);

    mutable Map<BadgeGroup, Marks> m_data;
    mutable std::string m_owner;               // whose data that is
    Map<std::string, Event<bool>> m_followers; // by group and target
    bool m_isDirty = false;                    // written at the end of the frame
};
