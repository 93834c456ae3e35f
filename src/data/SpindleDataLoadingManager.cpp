#include "data/SpindleDataLoadingManager.h"
#include "app/assets/ZQXLODManager.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "data/DataManager.h"
#include "data/GameConstants.h"
#include "data/LocalizationData.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"

DESCRIBE(SpindleDataLoadingManager)
{
    SCENE("SpindleStartUpScene", Lasting::ThroughLoads);
}

// They close their batch, so that the next tables don't wait behind them on one thread.
static bool IsLargeDataFile(const std::string& table)
{
    static constexpr std::string_view kLarge[] = {"CurrencyDataManager",        "GrabBagDataManager",       "QuestDataManager",
                                                  "QuestDataManager_1",         "QuestDataManager_2",       "GachaPoolDataManager",
                                                  "QuestLoadoutDataManager",    "QuestLoadoutDataManager_1", "QuestLoadoutDataManager_2",
                                                  "WrestlerDataManager"};
    return std::find(std::begin(kLarge), std::end(kLarge), table) != std::end(kLarge);
}

static LoadingResult ReportFailure(const std::exception& error)
{
    LogWarning(error.what());
    bool isFile = std::string_view(error.what()).find("JSON Zipfile could not extract") != std::string_view::npos;
    return isFile ? LoadingResult::LoadFailDueToCouldNotExtractBP : LoadingResult::LoadFail;
}

Promise<LoadingResult> SpindleDataLoadingManager::LoadDataBluePrints()
{
    UnloadBlueprints();
    if (NewLoadingUI_R43::HasInstance()) {
        NewLoadingUI_R43::Instance()->getProgressCallback = Bind(this, &SpindleDataLoadingManager::GetProgressCallback);
        NewLoadingUI_R43::Instance()->ShowUI();
    }
    return LoadBatches();
}

Task<LoadingResult> SpindleDataLoadingManager::LoadBatches()
{
    const int batchSize = ZQXLODManager::IsLowEndDevice() ? 2 : 4;
    List<DataTable*> tables;
    for (const TableEntry& entry : TableEntry::All())
        if (entry.place) tables.Add(&entry.instance());

    LoadingDataProgress = 0;
    m_isLoading = true;
    LoadingResult result = LoadingResult::LoadSuccess;
    try {
        int loadedBatches = 0;
        List<DataTable*> batch;
        for (DataTable* table : tables) {
            batch.Add(table);
            if (batch.Count() < batchSize && table != tables.back() && !IsLargeDataFile(table->GetName())) continue;
            co_await RunOnPool([batch] {
                for (DataTable* one : batch) one->Load();
            });
            const Ref<SpindleStartUpScene>& startUp = SpindleStartUpScene::Instance();
            if (startUp) startUp->ReLoadAfterResetGame = GameConstants::isReloadingGame;
            if (GameConstants::isReloadingGame || (startUp && startUp->ShouldReloadBlueprints)) {
                if (startUp) startUp->ShouldReloadBlueprints = false;
                LoadingDataProgress = 0;
                result = LoadingResult::LoadCancelled;
                break;
            }
            batch.clear();
            LoadingDataProgress = float(++loadedBatches) / float(std::max(1, tables.Count() / batchSize));
        }
        if (NewLoadingUI_R43::HasInstance()) NewLoadingUI_R43::Instance()->HideUI();
    } catch (const std::exception& error) { // the loading bar stays: start-up downloads the tables again
        result = ReportFailure(error);
    }
    m_isLoading = false;
    co_return result;
}

void SpindleDataLoadingManager::UnloadBlueprints()
{
    for (const TableEntry& entry : TableEntry::All())
        if (DataTable& table = entry.instance(); &table != &LocalizationDataManager::Table()) table.Unload();
    SpindleLoadingUtils::CloseZips();
}

void SpindleDataLoadingManager::UnLoadLOC()
{
    LocalizationDataManager::Table().Unload();
    SpindleLoadingUtils::CloseZips();
}

Promise<LoadingResult> SpindleDataLoadingManager::LoadDataLOC()
{
    UnLoadLOC();
    return LoadTexts();
}

Task<LoadingResult> SpindleDataLoadingManager::LoadTexts()
{
    co_await NextFrame();
    LocalizationDataManager& texts = LocalizationDataManager::Table();
    try {
        co_await RunOnPool([&texts] { texts.Load(); });
        texts.PostLoadData();
        co_return LoadingResult::LoadSuccess;
    } catch (const std::exception& error) {
        co_return ReportFailure(error);
    }
}

bool SpindleDataLoadingManager::GetProgressCallback(std::string& message, float& progress) const
{
    message = ZQXLocalization::Get("!!R36_LOADING");
    progress = std::clamp(LoadingDataProgress, 0.0f, 1.0f);
    return true;
}
