#pragma once
#include "ui/stack/UIScreen.h"

class FactionActivitiesBaseTile;
class Text;

// What a member has done for the faction lately. Parameter: "FactionActivityScreen", a list of activities.
class FactionActivityController_R47 : public UIScreen {
    COMPONENT(FactionActivityController_R47, UIScreen)
public:
    static constexpr const char *SCREEN_KEY = "FactionActivityScreen", *SCREEN_KEY2 = "FactionActivityScreen2"; // the second: his name

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnBackClicked() { CloseScreen(); }
    void OnTapMoreStats(); // his page on the web

private:
    std::string userName;
    Ref<Text> title;
    Ref<SceneObject> activityContent, moreStats;
    Ref<FactionActivitiesBaseTile> activityTile;
};
