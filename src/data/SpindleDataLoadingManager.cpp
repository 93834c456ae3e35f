/*
 * Loads the start-up tables and, separately, the texts on a pool thread, while coroutines wait for
 * the result and follow the tables frame by frame. Each load has its own Load object, shared by
 * coroutine, worker and manager, so an ended load can finish its last steps without disturbing a
 * newer one. A stop takes effect between batches, while End also waits for the worker to let go of
 * its mutex. HideBatch keeps the tables from the game until EndTablesLoad reveals them, and
 * PostLoadData runs only after that.
 */
#include "data/SpindleDataLoadingManager.h"

#include "app/assets/ZQXLODManager.h"
#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXUtils.h"
#include "data/GameConstants.h"
#include "data/LocalizationData.h"
#include "data/MissingTableError.h"
#include "data/TableEntry.h"
#include "engine/core/Log.h"
#include "engine/core/Worker.h"

#include <mutex>

DESCRIBE(SpindleDataLoadingManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

using Batch = List<IDataManager*>;

// What the main thread and the worker of one load share. The worker goes from batch to batch by itself: were it handed each one
// in a frame of its own, the start would spend most of its time waiting for frames.
class SpindleDataLoadingManager::Load : public Shared {
public:
    Promise<> Run(List<Batch> batches)
    {
        // The lambda holds a reference of its own to this Load, so the object outlives a manager
        // that has already dropped it.
        return RunOnPool([self = Self(this), batches = std::move(batches)] { self->Work(batches); });
    }
    int BatchesDone() const { return m_batchesDone; }

    void StopAfterThisBatch() { m_isStopping = true; }
    bool IsStopping() const { return m_isStopping; }
    // When this returns, the worker touches no table any more.
    void End()
    {
        StopAfterThisBatch();
        const std::lock_guard hold(m_working);
        m_isEnded = true;
    }
    bool IsEnded() const { return m_isEnded; }

private:
    void Work(const List<Batch>& batches)
    {
        // Held for the whole run, so End blocks until the batch in progress is done. If a table
        // throws, unwinding frees the lock and End does not hang.
        const std::lock_guard hold(m_working);
        // An End that came before the pool got to this work leaves nothing to do.
        if (m_isEnded) return;
        for (const Batch& batch : batches) {
            for (IDataManager* table : batch) table->Load();
            ++m_batchesDone;
            // Asked only after a batch: a load that was stopped before it began still loads its
            // first one.
            if (m_isStopping) return;
        }
    }

    std::mutex m_working;
    std::atomic<int> m_batchesDone = 0;
    std::atomic<bool> m_isStopping = false;
    // End writes it and Work reads it under m_working. IsEnded reads it without the lock and so
    // belongs on the thread that calls End.
    bool m_isEnded = false;
};

bool SpindleDataLoadingManager::isLargeDataFile(std::string_view manager)
{
    static constexpr std::string_view kLarge[] = {"CurrencyDataManager", "GrabBagDataManager", "QuestDataManager", "QuestDataManager_1",
        "QuestDataManager_2", "GachaPoolDataManager", "QuestLoadoutDataManager", "QuestLoadoutDataManager_1", "QuestLoadoutDataManager_2",
        "WrestlerDataManager"};
    return std::ranges::count(kLarge, manager) > 0;
}

// The loading bar moves, and a load can be stopped, only between batches. So a large table closes its batch.
static List<Batch> CutIntoBatches(const List<IDataManager*>& tables, int batchSize)
{
    List<Batch> batches;
    Batch batch;
    for (IDataManager* table : tables) {
        batch.Add(table);
        // With a batch size of 4 and eight tables of which the third is large, this gives batches
        // of 3, 4 and 1. The last table closes whatever is left.
        if (batch.Count() == batchSize || table == tables.back() || SpindleDataLoadingManager::isLargeDataFile(table->GetName()))
            batches.Add(std::exchange(batch, {}));
    }
    return batches;
}

// Whether the game starts anew or newer tables have come.
static bool IsReloadWanted()
{
    const Ref<SpindleStartUpScene>& startUp = SpindleStartUpScene::Instance();
    return GameConstants::isReloadingGame || (startUp && startUp->ShouldReloadBlueprints);
}

// Start-up learns whether the load gave way to a reload of the whole game. Its own wish for newer tables has been heard.
static void AnswerStartUp()
{
    const Ref<SpindleStartUpScene>& startUp = SpindleStartUpScene::Instance();
    if (!startUp) return;
    startUp->ReLoadAfterResetGame = GameConstants::isReloadingGame;
    startUp->ShouldReloadBlueprints = false;
}

static LoadingResult ReportFailure(const std::exception& error)
{
    LogWarning(error.what());
    const bool isMissing = dynamic_cast<const MissingTableError*>(&error) != nullptr;
    return isMissing ? LoadingResult::LoadFailDueToCouldNotExtractBP : LoadingResult::LoadFail;
}

// ---- Tables

Promise<LoadingResult> SpindleDataLoadingManager::LoadDataBluePrints()
{
    // Must come first: it ends an earlier load and empties listDataFile, to which the next line
    // only appends.
    UnloadBlueprints();
    AddDataFileToLoadList();
    if (NewLoadingUI_R43::HasInstance()) {
        NewLoadingUI_R43::Instance()->getProgressCallback = Bind(this, &SpindleDataLoadingManager::GetProgressCallback);
        NewLoadingUI_R43::Instance()->ShowUI();
    }
    m_tablesLoad = New<Load>();
    DataTable::HideBatch();
    return LoadTables(m_tablesLoad);
}

void SpindleDataLoadingManager::AddDataFileToLoadList()
{
    for (const TableEntry& entry : TableEntry::All())
        if (entry.place) listDataFile.Add(&entry.instance());
}

Task<LoadingResult> SpindleDataLoadingManager::LoadTables(Ptr<Load> load)
{
    const int batchSize = ZQXLODManager::IsLowEndDevice() ? 2 : 4;
    const int fullBatches = listDataFile.Count() / batchSize;
    if (IsReloadWanted()) load->StopAfterThisBatch();
    const Promise<> work = load->Run(CutIntoBatches(listDataFile, batchSize));
    while (work.IsPending()) {
        co_await NextFrame();
        if (load->IsEnded()) co_return LoadingResult::LoadCancelled; // tables and loading bar may belong to a newer load by now
        if (IsReloadWanted()) load->StopAfterThisBatch();
        LoadingDataProgress = float(load->BatchesDone()) / float(fullBatches);
    }

    // Must be read before EndTablesLoad, since End sets the same flag and every load would then
    // look cancelled.
    const bool isCancelled = load->IsStopping();
    // Reveals the batch before the await can throw, so a failed load does not leave the tables
    // hidden.
    EndTablesLoad();
    try {
        co_await work;
    } catch (const std::exception& error) {
        co_return ReportFailure(error); // the bar stays: start-up downloads the tables again
    }
    AnswerStartUp();
    // PostLoadData runs once all tables are in, in the order of their loading. A cancelled load
    // skips it and keeps the tables it has read until the next UnloadBlueprints.
    if (isCancelled) ResetDataBluePrints();
    else std::ranges::for_each(listDataFile, &IDataManager::PostLoadData);
    if (NewLoadingUI_R43::HasInstance()) NewLoadingUI_R43::Instance()->HideUI();
    co_return isCancelled ? LoadingResult::LoadCancelled : LoadingResult::LoadSuccess;
}

void SpindleDataLoadingManager::EndTablesLoad()
{
    if (!m_tablesLoad) return;
    // The member is cleared first, then End waits for the worker, and only then are the tables
    // revealed, so the game does not see one that is half filled.
    std::exchange(m_tablesLoad, nullptr)->End();
    DataTable::RevealBatch();
}

void SpindleDataLoadingManager::UnloadBlueprints()
{
    // The worker must have stopped before a table that it may be filling is unloaded.
    EndTablesLoad();
    ResetDataBluePrints();
    listDataFile.clear();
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
        co_await load->Run({Batch{&texts}});
        // UnLoadLOC may have ended this load during the waits, and the table may belong to a newer
        // load by now.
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
    // Waits for the worker. Both coroutines go on with their own Load and, finding it ended,
    // return without using this manager.
    if (m_textsLoad) m_textsLoad->End();
    Singleton::OnDestroyed();
}
