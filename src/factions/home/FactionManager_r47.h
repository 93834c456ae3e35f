#pragma once
#include "core/Singleton.h"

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
    void ShowQueueToast(); // of group quests

    bool SHOULD_SHOW_FACTION_UNLOCKED = false;
    bool SENDING_APPLY_TO_JOIN_ALLIANCE = false;
    bool IgnoreWelcomePrompt = false;
    bool CalledGetBadgeAPI = false;
};
