#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Value.h"
#include "factions/quests/GroupFactionQuestData.h"

class CurrencyData;
class Image;
class Sprite;

struct GroupFactionQuestContributionData {
    std::string userID, username;
    int contributionPoint = 0;
};

// A quest that a faction works on together, with what each member has done.
class GroupFactionQuest : public Shared {
public:
    bool IsCompleted() const { return progress >= maxProgress; }
    bool IsClaimable() const { return IsCompleted() && !isClaimed; }
    bool HasProgressChange() const { return lastProgress != progress; }
    void SendClaim(Callback<bool> done); // which hears false also when no answer comes; the bar and the order are the caller's

    Ptr<GroupFactionQuestData> form;
    int progress = 0, maxProgress = 1;
    int lastProgress = 0; // that the player has seen on this device
    bool isClaimed = false;
    int groupPointReward = 0;
    List<GroupFactionQuestContributionData> contributionData; // a row for each member
    int currentSortState = -1;                                // the order of the rows, see the popup; -1: none
    std::string deeplink;                                     // to where it is worked on
    Map<std::string, int> contributorCache;                   // by member, as the server told it last
    Event<> OnProgressChange;
};

// A place on the bar of all points that such quests have brought.
struct GroupFactionQuestMilestoneEntry {
    // In the first days of a boss event one of them brings the boss out.
    bool IsMileStoneUnlockBossEvent() const;

    int index = 0;
    std::string id;
    int milestonePoint = 0; // 0: there is none on the faction's tier
    List<GroupFactionQuestRewardEntry> rewards;
    Ptr<GroupFactionQuestMilestoneData> form;
    bool isCompleted = false, isClaimed = false;
};
struct GroupFactionQuestMilestone {
    int currentPoint = 0, maxProgressPoint = 0;
    List<Ptr<GroupFactionQuestMilestoneEntry>> milestoneData;
};

// All quests that the player's faction works on together until a moment that the server sets. FactionManager_r47 owns it.
class GroupFactionQuestManager : public Shared {
public:
    static constexpr const char* GROUP_FACTION_QUEST_POINT_CURRENCY_ID = "R47_GroupQuestPoint";
    static Ptr<GroupFactionQuestManager> Instance(); // none before the game has started

    // Seconds after which the screens shall show the change.
    static inline Event<float> OnMilestoneDataChanged, OnGroupQuestOrderChanged;
    static inline Event<> OnGroupQuestUpdated; // all quests are new objects
    static inline Event<> OnContributionDataUpdated;

    // ---- What the server tells
    void UpdateGroupQuest(const Value& reply);
    void UpdateMilestoneData(const Value& group);
    void UpdateGroupQuestProgress(const Value& push);
    void UpdateContributionData(); // members have come or gone

    // ---- What the player does
    void ClaimQuestPoint(int points, float delay);
    void UpdateQuestOrder(float delay);
    void UpdateGroupQuestLastProgess(GroupFactionQuest& quest); // he has seen how far it is

    // ---- Questions
    bool HasQuestUnclaimed() const;
    bool IsNewQuest(int64_t endTime) const; // Unix seconds; he hasn't seen those that end then
    Ptr<GroupFactionQuest> GetQuestByID(std::string_view id) const;
    Ptr<GroupFactionQuest> GetQuestByIndex(int index) const; // the nearest one; none without any
    int GetGroupQuestIndex(const Ptr<GroupFactionQuest>& quest) const;
    const Ptr<GroupFactionQuestMilestone>& Milestone();
    static Ptr<GroupFactionQuestMilestone> CreateFactionQuestMilestoneByTier(int tier);
    static int SortQuest(const GroupFactionQuest& a, const GroupFactionQuest& b);

    // ---- The points
    static Ptr<CurrencyData> GroupFactionQuestPointCurrency();
    static void LoadGroupQuestCurrencyToImage(const Ref<Image>& image);
    static void ShowGroupQuestCurrencyInfo(const Ref<Image>& icon, int amount);

    // ---- Toasts wait until a battle is over
    void TryShowToast(const Value& data);
    void ShowQueueToast();

    void UpdateBadgeState() const;
    void OnDebugSetEndTime(int64_t end);

    List<Ptr<GroupFactionQuest>> availableQuests; // what can be claimed, what goes on, what is claimed
    int factionTierIndex = 0;
    bool GroupQuestEnable = false;
    DateTime GroupQuestEndTime;

private:
    Ptr<GroupFactionQuest> ReadQuest(const Value& record, const Value& seen) const;
    void VerifyLocalQuestData();
    const Value& LocalQuestData() const; // {"endTime", "localQuestData": {quest: progress}}
    void SaveQuestData() const;

    Ptr<GroupFactionQuestMilestone> milestone;
    List<Value> queueGroupQuestToast;
    mutable Value localGroupQuestData;
};
