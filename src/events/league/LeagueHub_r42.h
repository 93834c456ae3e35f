#pragma once
#include "ui/stack/UIScreenR42.h"

class DailyMissionTabController_r42;
class LaurelTabController_r42;
class LeagueTabController_r42;
class PlayerLeagueManager;
class UITabManager;

// Three pages behind tabs: the missions of the day, the way through the leagues, and the month's track of rewards.
// Parameter: "tabOpenIndex", the page to open.
class LeagueHub_r42 : public UIScreenUpToDown {
    COMPONENT(LeagueHub_r42, UIScreenUpToDown)
public:
    enum Tab { kMissions = 0, kLeague, kTrack };
    // States of the pages' animators. Each leads to "Idle".
    static constexpr const char *STATE_IN_L = "IN_L_to_R", *STATE_IN_R = "IN_R_to_L", *STATE_OUT_L = "OUT_L_to_R",
                                *STATE_OUT_R = "OUT_R_to_L", *STATE_IDLE = "Idle";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override;
    void OnCreated() override;
    void OnEnabled() override;

    void Populate();
    void OpenTab(int tab); // as if the player had tapped it
    void OnClickDailyTab();
    void OnClickLeagueTab();
    void OnClickLaurelTab();

    Ref<UITabManager> tabManager;
    int currentTabOpenIndex = 0;
    bool isLeagueUp = false; // its celebration plays, and nobody leaves meanwhile
    List<Ref<Animator>> animTab;
    Ref<DailyMissionTabController_r42> dailyMissionTabController;
    Ref<LeagueTabController_r42> leagueTabController;
    Ref<LaurelTabController_r42> laurelTabController;

private:
    using Filler = void (LeagueHub_r42::*)();

    bool AreMissionsOpen() const;
    void LockTabs();
    void OnActiveTab(int tab, Filler fill);
    Routine ChangePage(int from, int to);
    void PopulateDailyTab();
    void PopulateLeagueTab();
    void PopulateLaurelTab();
    void PopulateBadgeDailyMissionTab(bool shows);
    void PopulateBadgeLeagueTab(bool shows);
    void PopulateBadgeManagerRewardTab(bool shows);
    void TabsGenerated();
    void ShowTitle();
    void TriggerLeagueUpMoment(int level);

    Ptr<PlayerLeagueManager> plm;
    bool isInitedFirstTime = false;
    RoutineHandle m_transition;
};
