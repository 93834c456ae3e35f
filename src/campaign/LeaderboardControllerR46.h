#pragma once
#include "engine/core/Value.h"
#include "ui/stack/UIScreen.h"

class Chapter_R46;
class EventsTimer;
class Image;
class LeaderboardTabController;
class RewardsTabController;
class Text;
class UITabManager;

// The ranking of a chapter in a server book, and what its ranks earn. Whoever opens it has asked for the newest rows.
class LeaderboardControllerR46 : public UIScreen {
    COMPONENT(LeaderboardControllerR46, UIScreen)
public:
    void Populate();
    void PopulateActiveTab(bool showsRewards);
    void OnClickLeaderboardTab() { PopulateActiveTab(false); }
    void OnClickRewardsTab() { PopulateActiveTab(true); }
    void HideTimer();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;

    // Parts of the template
    Ref<LeaderboardTabController> leaderboardTabController;
    Ref<RewardsTabController> rewardsTabController;
    Ref<SceneObject> leaderboardTab, rewardsTab, headerSection, mutualSection, BossFightImage;
    Ref<UITabManager> tabManager;
    Ref<EventsTimer> eventsTimer;
    Ref<Image> wrestlerImage;
    Ref<Text> titleLbl;

private:
    std::string currentChapterID, portraitTextureBig;
    int currentDiff = 0, rawEndTime = 0, currentRank = -1;
    bool isRewardTab = false;
    Ptr<Chapter_R46> chapterData;
    Value leaderboardData = ValueMap();
};
