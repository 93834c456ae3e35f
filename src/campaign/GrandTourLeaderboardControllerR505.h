#pragma once
#include "campaign/LeaderboardTabController.h"
#include "ui/stack/UIScreen.h"

class Chapter_R46;
class EventsTimer;

// A row of that ranking: gold for those who go on, silver for the others.
class LeaderboardTileR505 : public LeaderboardTileR46 {
    COMPONENT(LeaderboardTileR505, LeaderboardTileR46)
public:
    void SetupBackgrounds(int rank, bool isQualified) override;
};

class LeaderboardTabController_R505 : public LeaderboardTabController {
    COMPONENT(LeaderboardTabController_R505, LeaderboardTabController)
public:
    void SetupLeaderBoardData(const ValueList& records) override;
    void UpdatePlayerRankSection(int rank, const Value& player) override;

    int capQualifiedPlayer = 1001;           // ranks up to it go on
    Ref<SceneObject> goldStrip, bronzeStrip; // beside the player's own place
};

// Who goes on in a grand tour: the ranking of its qualification. Whoever opens it has asked for the newest rows.
class GrandTourLeaderboardControllerR505 : public UIScreen {
    COMPONENT(GrandTourLeaderboardControllerR505, UIScreen)
public:
    void Populate();
    void HideTimer();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    // Parts of the template
    Ref<LeaderboardTabController_R505> leaderboardTabController;
    Ref<EventsTimer> eventsTimer;
    Ref<Text> leaderboardDescriptionTxt, titleLbl;

private:
    std::string currentChapterID;
    int currentDiff = 0, rawEndTime = 0;
};
