#pragma once
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "ui/stack/UIScreen.h"

class BossEventData;
class Image;

// Whether the player knows, in each of two places, that an event has set back the levels of the boss which he had beaten.
class FBLobbyManager_R53::ResetBossDiffDefeteadWarning {
public:
    ENUM_IN_CLASS(Location, FindRoom = 0, CreateRoom)

    static std::string lastEventId(); // the event that did so
    static void SetLastEventId(std::string_view id);
    static bool ShouldShow(Location location);
    static bool IsShown(Location location);
    static void OnShown(Location location, bool value);
    static void ShowOnce(Location location);                  // if there is anything to tell
    static void OnParseBossEventData(const BossEventData&) {} // no event has set them back yet; one that does notes its id here
};

// Tells it, in a picture and in words.
class ResetBossDiffDefeated_R55 : public UIScreen {
    COMPONENT(ResetBossDiffDefeated_R55, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    Ref<Image> warningImg;
};
