#pragma once
#include "core/Singleton.h"
#include "engine/core/Task.h"

class DataTable;

ENUM(LoadingResult, Invalid, LoadSuccess, LoadFail, LoadCancelled, LoadFailDueToCouldNotExtractBP)

// Loads the tables of the start-up batch on worker threads, a few at a time, while the loading bar moves.
class SpindleDataLoadingManager : public Singleton<SpindleDataLoadingManager> {
    COMPONENT(SpindleDataLoadingManager, Singleton<SpindleDataLoadingManager>)
public:
    Promise<LoadingResult> LoadDataBluePrints();
    Promise<LoadingResult> LoadDataLOC(); // the texts

    // Both wait until a worker has finished the tables that it is loading.
    void UnloadBlueprints(); // every table but the texts, also those that were loaded when first asked for
    void UnLoadLOC();

    bool GetProgressCallback(std::string& message, float& progress) const; // for the loading bar
    bool IsLoadingData() const { return m_isLoading; }

    float LoadingDataProgress = 0; // passes 1 towards the end, since large tables close their batch early

private:
    Task<LoadingResult> LoadBatches();
    Task<LoadingResult> LoadTexts();
    bool m_isLoading = false;
};
