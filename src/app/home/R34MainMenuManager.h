#pragma once
#include "core/Singleton.h"

class PlayerSaveData;

// Prepares the home when the front end starts, and has its offers looked at again every now and then.
class R34MainMenuManager : public Singleton<R34MainMenuManager> {
    COMPONENT(R34MainMenuManager, Singleton<R34MainMenuManager>)
public:
    static constexpr const char* FREE_GRABBAG_TOKEN_ID = "FreeBagR21Token";

    static void CheckOffers();
    void ParseGachaWeightData(); // beside the game
    void UpdateBackground() {}
    void OnFindInLootClick() {}
    void ShowCarousels() {}
    void ShowCalendar() {}
    void ShowMission() {}

    void OnFirstFrame() override;
    void OnFrame() override;

private:
    Ref<SceneObject> lights;
    Ptr<PlayerSaveData> saveData;
    float offersTotalElapsedSeconds = 0, offersUpdateSeconds = 15;
};
