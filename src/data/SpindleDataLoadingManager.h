#pragma once
#include "core/Singleton.h"
#include "engine/core/Task.h"

class IDataManager;

ENUM(LoadingResult, Invalid, LoadSuccess, LoadFail, LoadCancelled, LoadFailDueToCouldNotExtractBP)

// Loads the tables of the start-up batch on a worker thread, a few at a time, while the loading bar moves. The game sees none
// of them until the load has ended.
class SpindleDataLoadingManager : public Singleton<SpindleDataLoadingManager> {
    COMPONENT(SpindleDataLoadingManager, Singleton<SpindleDataLoadingManager>)
public:
    Promise<LoadingResult> LoadDataBluePrints();
    Promise<LoadingResult> LoadDataLOC(); // the texts

    // Both cancel a load that is under way, and wait for the tables that its worker has begun.
    void UnloadBlueprints(); // every table but the texts, also those that were loaded when first asked for
    void UnLoadLOC();

    bool GetProgressCallback(std::string& message, float& progress) const; // for the loading bar
    bool IsLoadingData() const { return bool(m_tablesLoad); }
    void ResetDataBluePrints() { LoadingDataProgress = 0; }
    static bool isLargeDataFile(std::string_view manager); // such a table closes its batch

    void OnDestroyed() override;

    float LoadingDataProgress = 0; // passes 1 towards the end, since large tables close their batch early

private:
    class Load;
    void AddDataFileToLoadList();
    Task<LoadingResult> LoadTables(Ptr<Load> load);
    Task<LoadingResult> LoadTexts(Ptr<Load> load);
    void EndTablesLoad();

    List<IDataManager*> listDataFile; // in the order of their loading: rows look into the tables before their own
    Ptr<Load> m_tablesLoad;           // while it is under way
    Ptr<Load> m_textsLoad;            // the last one
};
