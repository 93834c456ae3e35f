#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class EventsTimer;
class FBLineupBossInfoController_R53;
class FBScoutMissionDailyTabScript_R53;
class FBScoutMissionProgressbarScript_R53;
class ScoutMissionInfo;

// The boss's page while the faction scouts him: who he is, the days, and what the chosen one brings.
class FBScoutMissionController_R53 : public Component {
    COMPONENT(FBScoutMissionController_R53, Component)
public:
    static Ref<FBScoutMissionController_R53> Shown(); // none while the player looks at anything else

    void Popuplate();
    void Focus(); // the player is back from another screen
    void UpdateBadge(int day, bool updateScoutBadge);

    void OnClickViewParticipantButton();
    void OnClickLineupCardButton();
    void OnClickOpenWebButton();
    void OnClickGuideButton();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnAppFocus(bool focused) override;

    Ref<FBScoutMissionProgressbarScript_R53> scoutMissionProgressbarScript;

private:
    void PopulateMission();
    void ShowMission(const Ptr<ScoutMissionInfo>& mission);
    void OnClickDayTab(int day);
    void UpdateBossTimer();
    void Enter(const std::string& screen);

    Ref<FBLineupBossInfoController_R53> bossInfo;
    Ref<EventsTimer> bossTimer; // until the battle
    Ref<SceneObject> days, participantsButton, chooseButton, lineUpButton;
    Ref<FBScoutMissionDailyTabScript_R53> dayTabPrefab;
    List<Ref<FBScoutMissionDailyTabScript_R53>> dailyTabScriptArray;
};
