#pragma once
#include "core/Singleton.h"
#include "engine/core/Callback.h"

class AllianceUserData;
class Value;

// The faction's headquarters and home.
class FactionManager_r47 : public Singleton<FactionManager_r47> {
    COMPONENT(FactionManager_r47, Singleton<FactionManager_r47>)
public:
    void ResetFactionUIVars();
    bool CanOpenFactionUI();
    bool HasErrors() const;                       // in what the server said of quests, faction or invasion
    static void SetNextShopRefreshTime(int time); // Unix seconds; the bottom menu counts down to it
    void ProcessGetFactionBadgesResponse(const Value& badges);
    // Asks first. A leader hands over to the highest of the others. `left` hears how the request went, unless the player stays.
    void LeaveFaction(Callback<bool, const Value&> left, Callback<> stays = nullptr);
    static bool CanChangeRole(const Ptr<AllianceUserData>& user, const Ptr<AllianceUserData>& mydata); // the player's is the higher one
    static bool ShouldShowNudgeButton(const Ptr<AllianceUserData>& member);                            // whether he may nudge others
    static bool ShouldShowNudgeButton(const std::string& factionId); // whether the player may, in that faction
    void ShowQueueToast();                                           // of group quests

    bool SHOULD_SHOW_FACTION_UNLOCKED = false;
    bool SENDING_APPLY_TO_JOIN_ALLIANCE = false;
    bool IgnoreWelcomePrompt = false;
    bool QuickJoinImmediately = false; // once the search has opened
    bool CalledGetBadgeAPI = false;
    bool GetInvasionDone = false, GetInvasionDoneButError = false; // the server has told of the invasion, or refused to

private:
    void QuitAlliance(const Callback<bool, const Value&>& left);
};
