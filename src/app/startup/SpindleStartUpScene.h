#pragma once
#include "core/Singleton.h"

// The start-up machine: login, downloads, tables, and then the first scene.
class SpindleStartUpScene : public Singleton<SpindleStartUpScene> {
    COMPONENT(SpindleStartUpScene, Singleton<SpindleStartUpScene>)
public:
    static bool IsBlueprintsDownloaded(); // the tables' files are there; any thread may ask

    bool ShouldReloadBlueprints = false; // newer tables were announced while old ones load
    bool ReLoadAfterResetGame = false;
};
