#include "data/SpindleDataLoadingManager.h"

#include "app/assets/ZQXLODManager.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXUtils.h"
#include "data/DataManager.h"
#include "data/GameConstants.h"
#include "data/LocalizationData.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"

#include <mutex>

DESCRIBE(SpindleDataLoadingManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

using Batch = List<DataTable*>;

// What the main thread and the workers of one load share.
class SpindleDataLoadingManager::Load : public Shared {
public:
    Promise<> Run(Batch batch)
    {
        return RunOnPool([self = Self(this), batch = std::move(batch)] {
            const std::lock_guard hold(self->m_working);
            if (self->m_isEnded) return;
            for (DataTable* table : batch) table->Load();
        });
    }
    // When this returns, no worker touches a table any more.
    void End()
    {
        const std::lock_guard hold(m_working);
        m_isEnded = true;
    }
    bool IsEnded() const { return m_isEnded; }

private:
    std::mutex m_working;
    bool m_isEnded = false;
};

// They close their batch, so that the next tables don't wait behind them on one thread.
static bool IsLargeDataFile(std::string_view table)
{
    static constexpr std::string_view kLarge[] = {"CurrencyDataManager", "GrabBagDataManager", "QuestDataManager", "QuestDataManager_1",
        "QuestDataManager_2", "GachaPoolDataManager", "QuestLoadoutDataManager", "QuestLoadoutDataManager_1", "QuestLoadoutDataManager_2",
        "WrestlerDataManager"};
    return std::ranges::count(kLarge, table) > 0;
}

static List<Batch> CutIntoBatches(const Batch& tables, int batchSize)
{
    List<Batch> batches;
    Batch batch;
    for (DataTable* table : tables) {
        batch.Add(table);
        if (batch.Count() == batchSize || table == tables.back() || IsLargeDataFile(table->GetName()))
            batches.Add(std::exchange(batch, {}));
    }
    return batches;
}

// Whether the game starts anew or newer tables have come. Start-up learns that the load has noticed.
static bool TakeWishToReload()
{
    const Ref<SpindleStartUpScene>& startUp = SpindleStartUpScene::Instance();
    if (!startUp) return GameConstants::isReloadingGame;
    startUp->ReLoadAfterResetGame = GameConstants::isReloadingGame;
    return std::exchange(startUp->ShouldReloadBlueprints, false) || GameConstants::isReloadingGame;
}

static LoadingResult ReportFailure(const std::exception& error)
{
    LogWarning(error.what());
    const bool isMissing = std::string_view(error.what()).find("JSON Zipfile could not extract") != std::string_view::npos;
    return isMissing ? LoadingResult::LoadFailDueToCouldNotExtractBP : LoadingResult::LoadFail;
}

// ---- Tables

Promise<LoadingResult> SpindleDataLoadingManager::LoadDataBluePrints()
{
    UnloadBlueprints();
    if (NewLoadingUI_R43::HasInstance()) {
        NewLoadingUI_R43::Instance()->getProgressCallback = Bind(this, &SpindleDataLoadingManager::GetProgressCallback);
        NewLoadingUI_R43::Instance()->ShowUI();
    }
    m_tablesLoad = New<Load>();
    DataTable::HideBatch(true);
    return LoadTables(m_tablesLoad);
}

Task<LoadingResult> SpindleDataLoadingManager::LoadTables(Ptr<Load> load)
{
    Batch tables;
    for (const TableEntry& entry : TableEntry::All())
        if (entry.place) tables.Add(&entry.instance());
    const int batchSize = ZQXLODManager::IsLowEndDevice() ? 2 : 4;
    const List<Batch> batches = CutIntoBatches(tables, batchSize);

    LoadingResult result = LoadingResult::LoadSuccess;
    for (int done = 0; done < batches.Count() && result == LoadingResult::LoadSuccess; ++done) {
        try {
            co_await load->Run(batches[size_t(done)]);
            if (TakeWishToReload()) result = LoadingResult::LoadCancelled;
        } catch (const std::exception& error) {
            result = ReportFailure(error);
        }
        if (load->IsEnded()) co_return LoadingResult::LoadCancelled; // tables and loading bar may belong to a newer load by now
        if (result == LoadingResult::LoadSuccess) LoadingDataProgress = float(done + 1) / float(tables.Count() / batchSize);
        if (result == LoadingResult::LoadCancelled) LoadingDataProgress = 0;
    }
    EndTablesLoad();
    // After a failure the bar stays: start-up downloads the tables again.
    const bool hasFailed = result != LoadingResult::LoadSuccess && result != LoadingResult::LoadCancelled;
    if (!hasFailed && NewLoadingUI_R43::HasInstance()) NewLoadingUI_R43::Instance()->HideUI();
    co_return result;
}

void SpindleDataLoadingManager::EndTablesLoad()
{
    if (!m_tablesLoad) return;
    std::exchange(m_tablesLoad, nullptr)->End();
    DataTable::HideBatch(false);
}

void SpindleDataLoadingManager::UnloadBlueprints()
{
    EndTablesLoad();
    LoadingDataProgress = 0;
    for (const TableEntry& entry : TableEntry::All())
        if (DataTable& table = entry.instance(); &table != &LocalizationDataManager::Table()) table.Unload();
    SpindleLoadingUtils::CloseZips();
    ZQXUtils::ClearMem();
}

bool SpindleDataLoadingManager::GetProgressCallback(std::string& message, float& progress) const
{
    message = ZQXLocalization::Get("!!R36_LOADING");
    progress = std::clamp(LoadingDataProgress, 0.0f, 1.0f);
    return true;
}

// ---- Texts

Promise<LoadingResult> SpindleDataLoadingManager::LoadDataLOC()
{
    UnLoadLOC();
    m_textsLoad = New<Load>();
    return LoadTexts(m_textsLoad);
}

Task<LoadingResult> SpindleDataLoadingManager::LoadTexts(Ptr<Load> load)
{
    co_await NextFrame();
    DataTable& texts = LocalizationDataManager::Table();
    try {
        co_await load->Run({&texts});
        if (load->IsEnded()) co_return LoadingResult::LoadCancelled;
        texts.PostLoadData();
        co_return LoadingResult::LoadSuccess;
    } catch (const std::exception& error) {
        co_return ReportFailure(error);
    }
}

void SpindleDataLoadingManager::UnLoadLOC()
{
    if (m_textsLoad) std::exchange(m_textsLoad, nullptr)->End();
    LocalizationDataManager::Table().Unload();
    SpindleLoadingUtils::CloseZips();
}

void SpindleDataLoadingManager::OnDestroyed()
{
    EndTablesLoad();
    if (m_textsLoad) m_textsLoad->End();
    Singleton::OnDestroyed();
}
