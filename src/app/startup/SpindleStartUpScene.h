#pragma once
#include "core/Singleton.h"

// The start-up machine: login, downloads, tables, and then the first scene.
class SpindleStartUpScene : public Singleton<SpindleStartUpScene> {
    COMPONENT(SpindleStartUpScene, Singleton<SpindleStartUpScene>)
public:
    static bool IsReady();                // tables, texts and the player's data are in
    static bool IsBlueprintsLoaded();     // the tables are
    static bool IsBlueprintsDownloaded(); // the tables' files are there; any thread may ask

    bool ShouldReloadBlueprints = false; // newer tables were announced while old ones load
    bool ReLoadAfterResetGame = false;

    // Set until the server has sent them. Screens that show them wait.
    bool ShouldWaitForSSData = false;
    bool ShouldWaitForPVEData = false;
    bool ShouldWaitForPerkData = false;
    bool ShouldWaitForOffersData = false;
    bool PVEDataError = false; // the campaign's progress did not come
};
