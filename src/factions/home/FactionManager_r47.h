#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"
#include "factions/home/FactionBadgeType.h"

class AllianceUserData;
class GroupFactionQuestManager;
class SoloFactionQuestManager;
class Value;

// A mark that outlives the game on this device.
class StoredMark {
public:
    explicit StoredMark(const char* key) : m_key(key) {}
    operator bool() const;
    StoredMark& operator=(bool value);

private:
    const char* m_key;
};

// The faction's headquarters and home: whether the home may open, what is new in there, and how a member leaves.
class FactionManager_r47 : public Singleton<FactionManager_r47> {
    COMPONENT(FactionManager_r47, Singleton<FactionManager_r47>)
public:
    // ---- FactionManager_r47: opening the home. It waits for three answers of the server.
    void ResetFactionUIVars();
    bool CanOpenFactionUI() const;
    bool HasErrors() const; // in what the server said of quests, faction or invasion

    // ---- Quests
    void ShowQueueToast();             // of group quests
    int64_t GetSoloQuestReset() const; // Unix milliseconds, as the player has seen it on this device
    void SetSoloQuestReset(int64_t time);

    // ---- FactionNews: dots on the tab and in the home
    void ProcessGetFactionBadgesResponse(const Value& badges);
    void HandleOnLeagueUp(int level);
    void AskForNews();
    static void SetNextShopRefreshTime(int time); // Unix seconds; the bottom menu counts down to it
    // Kept in memory alone, beside the dots that the server tells of.
    void AddFactionBadge(FactionBadgeType badge);
    void RemoveFactionBadge(FactionBadgeType badge) { FactionBadges.Remove(badge); }
    bool GetFactionBadge(FactionBadgeType badge) const { return FactionBadges.Contains(badge); }
    bool GetBadgeOnHomeBottomMenu() const { return !FactionBadges.empty(); }

    // ---- LeavingFaction
    // Asks first. A leader hands over to the highest of the others. `left` hears how the request went, unless the player stays.
    void LeaveFaction(Callback<bool, const Value&> left, Callback<> stays = nullptr);
    static bool CanChangeRole(const Ptr<AllianceUserData>& user, const Ptr<AllianceUserData>& mydata); // the player's is the higher one
    static bool ShouldShowNudgeButton(const Ptr<AllianceUserData>& member);                            // whether he may nudge others
    static bool ShouldShowNudgeButton(const std::string& factionId); // whether the player may, in that faction

    FactionManager_r47();
    void OnEnabled() override;

    const Ptr<::SoloFactionQuestManager> SoloFaction;
    const Ptr<::GroupFactionQuestManager> GroupFactionQuestManager;
    StoredMark SHOULD_SHOW_FACTION_UNLOCKED{"SHOULD_SHOW_FACTION_UNLOCKED"};
    StoredMark SENDING_APPLY_TO_JOIN_ALLIANCE{"SENDING_APPLY_TO_JOIN_ALLIANCE"};
    List<FactionBadgeType> FactionBadges;
    bool IgnoreWelcomePrompt = false;
    bool QuickJoinImmediately = false; // once the search has opened
    bool GoToFFFromDeeplink = false;   // the home leaves out its lessons once
    bool CalledGetBadgeAPI = false;
    // The server has told of the invasion, the headquarters and the quests, or refused to.
    bool GetInvasionDone = false, GetInvasionDoneButError = false;
    bool GetFactionR23Done = false, GetFactionR23DoneButError = false;
    bool GetFactionQuestDone = false, GetFactionQuestDoneButError = false;
    int GetFactionQuestErrorCode = 0; // of the last answer; 0: none

private:
    void FollowQuests();
    void ForgetQuestNews();
    void QuitAlliance(const Callback<bool, const Value&>& left);
};
