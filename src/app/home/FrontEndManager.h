#pragma once
#include "app/home/FrontEndRequest.h"
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class PlayerSaveData;

// Knows whether the player looks at the home, and fills its bar once the profile is there.
class FrontEndManager : public Singleton<FrontEndManager> {
    COMPONENT(FrontEndManager, Singleton<FrontEndManager>)
public:
    static bool isOnFrontEnd();
    void OnHomeScreenFocus();
    void OnHomeScreenLostFocus();

    void OnFirstFrame() override { StartRoutine(Init()); }

    bool isOnHomeScreen = true;
    Ptr<PlayerSaveData> saveData;

private:
    Routine Init();
};
