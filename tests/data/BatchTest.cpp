/*
 * Loads the blueprint tables through SpindleDataLoadingManager and checks their order, progress,
 * cancelling and errors. A worker thread reads the tables in batches, and a frame on the main
 * thread then makes the rows visible and settles the promise, so a test has to run frames to see a
 * result. Replace redirects one zip entry to a second archive to damage a table, and Finish waits
 * for a load and returns its result. The tables are shared instances, which is why the fixture
 * unloads them after each test.
 */
#include "app/assets/ZQXLODManager.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "data/SpindleDataLoadingManager.h"
#include "data/TipsData.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Worker.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "superstars/model/WrestlerMaps.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"

#include <latch>
#if __has_feature(address_sanitizer)
#include <sanitizer/allocator_interface.h>
#endif
#include <thread>

class TableBatch : public EngineTest {
protected:
    TableBatch() { ShipSampleTables(); }
    // The lookup is static, so a redirect left by Replace would otherwise reach the tests that
    // follow.
    ~TableBatch() override
    {
        SpindleLoadingUtils::BlueprintsVariantLookup.clear();
        loader.UnloadBlueprints();
    }

    // A load that does not settle before Until gives up yields Invalid, so the comparison in the
    // test fails instead of waiting forever.
    LoadingResult Finish(const Promise<LoadingResult>& load)
    {
        return Until([&] { return !load.IsPending(); }) ? load.Get() : LoadingResult::Invalid;
    }
    // One file of the sample content is another, or missing.
    static void Replace(const std::string& file, const std::optional<std::string>& bytes)
    {
        const std::string entry = "blueprints/" + file;
        // The archive holds a single entry. Without bytes that entry is called "other", so the
        // lookup still leads to a zip that lacks the wanted file.
        Files::Write(SpindleLoadingUtils::BlueprintsCachePath("B"), MakeZip({{bytes ? entry : "other", bytes.value_or("")}}));
        // This assigns the whole lookup, so a second call ends the redirect of the first and only
        // one file differs at a time.
        SpindleLoadingUtils::BlueprintsVariantLookup = {{entry, "B"}};
    }
    // Counts only tables that have a place in the batch. The place is tested first, so instance()
    // is not called for the others.
    static int CountLoaded()
    {
        return int(
            std::ranges::count_if(TableEntry::All(), [](const TableEntry& entry) { return entry.place && entry.instance().IsLoaded(); }));
    }

    // Member initializers run before the constructor body, so the loader exists before the sample
    // tables are shipped.
    SpindleDataLoadingManager& loader = SceneObject::Make("tables").AddComponent<SpindleDataLoadingManager>();
};

// Rows look into the tables before their own.
TEST_F(TableBatch, HasEveryTableInItsPlace)
{
    std::string files;
    int place = 0;
    for (const TableEntry& entry : TableEntry::All()) {
        if (!entry.place) continue;
        // Places must run 1, 2, 3 without a gap or a repeat, in the order in which All() lists the
        // entries.
        EXPECT_EQ(entry.place, ++place) << entry.name;
        // Cuts the leading "db_", so "db_Flags.json" is listed as "Flags.json".
        files += entry.instance().GetFileInZip().substr(3) + " ";
    }
    EXPECT_EQ(files,
        "WrestlerMapLTS.bin EvoParams.json AbilityTriggerScript.bin StoreData.json LiveOpsSettings.json Currency.csv "
        "BeltGenerator.json BuffRuneGenerator.json SkillRunes.json LeagueConfig.json PlayerLeague.json LeagueObjective.json "
        "LeagueDailyMissions.json Flags.json MiscParams.data XPTables.json Ability.bin Token.json EraAndStableGroup.bin SkinVisual.bin "
        "Skins.bin EntourageSlot.json EntourageSlotSet.json SSGroup.bin Wrestler.bin Poster.bin QuestLoadouts.bin QuestLoadouts_1.bin "
        "QuestLoadouts_2.bin MapNodeTemplates.bin Chapters.bin GachaPoolsV2.data GachaWeights.data GachaEvents.json Quest.bin "
        "Quest_1.bin Quest_2.bin TPTable.json Tutorials.json OfferSection.json WrestlerLinks.bin Achievements.json Boost_Parvel.json "
        "SSPreview.data RarityTiers.json GrabBags.csv ChatChannels.json FightCards.data FightCardRewards.json FightCardSlot.json "
        "FactionPermission.json RPS.json SidebarLinks.json Trainer.bin RBEPointMethods.data RBEPointMethodGroupEvent.json "
        "RBEPointMethodGroupBonus.json RBEMilestones.data RBELeaderboards.data RBESegments.json FactionTiers.json SurvivalMatch.bin "
        "SurvivalMatch_1.bin SurvivalMatch_2.bin AlternateGemWeight.bin AlternateGemWeight_1.bin AlternateGemWeight_2.bin "
        "GemModSpawn.bin GemModSpawn_1.bin GemModSpawn_2.bin VIPLevels.json MonthlyCalendarAlternative.csv MonthlyCalendar.csv "
        "MonthlyCalendarBonus.csv SubsGroup.csv GateSettings.json ModularFTUE.csv ModularFTUEBattle.csv VersusTourney.csv "
        "VersusLeagueConfiguration.csv BeltRarities.csv EnforcerSlot.bin BattleScore.bin ");
}

TEST_F(TableBatch, LoadsWithoutFramesAndAppearsInOneStep)
{
    // The pointer is taken before the load and read after it, which shows that the settings are
    // replaced inside the same object and that references to it stay good.
    const MiscParams* settings = &MiscParams::Instance();
    // A marker the loaded data must overwrite: it is still -1 once the worker is done, and
    // positive only after the next frame.
    MiscParams::Instance().WrestlerRarityMax = -1;
    const Promise<LoadingResult> load = loader.LoadDataBluePrints();
    while (Worker::IsAnyBusy()) std::this_thread::yield();
    // All 83 tables already count as loaded here, yet their rows cannot be seen. Readers on the
    // main thread therefore never meet a half-filled set.
    EXPECT_EQ(CountLoaded(), 83);
    EXPECT_EQ(WrestlerDataManager::Instance().GetDataCount(), 0);
    EXPECT_EQ(MiscParams::Instance().WrestlerRarityMax, -1);

    Frames(1);
    ASSERT_TRUE(load.IsResolved());
    EXPECT_EQ(load.Get(), LoadingResult::LoadSuccess);
    EXPECT_GT(WrestlerDataManager::Instance().GetDataCount(), 0);
    EXPECT_GT(settings->WrestlerRarityMax, 0);
    // 83 tables in fours, rounded down, give the divisor 20. Batches that close early raise the
    // number of steps to 27, so the raw progress ends at 1.35, while the callback below reports no
    // more than 1.
    EXPECT_FLOAT_EQ(loader.LoadingDataProgress, 27.0f / 20) << "large tables close their batch";
    std::string message;
    float shown;
    loader.GetProgressCallback(message, shown);
    EXPECT_EQ(shown, 1);
}

// As at every start but the first, when the batch is done before the server has answered.
TEST_F(TableBatch, ItsRowsReachOtherTablesBeforeTheServerHasConfirmedTheZip)
{
    TableEntry::Find("SSGroupMappingLTSDataManager").Load();
    const std::string longId(SSGroupMappingLTSDataManager::Instance().GetDatabase()[0]->ID);
    // The requirement joins two ids with a bar. The unknown one must be complained about, which
    // proves that the check ran; the real one must not be, which proves that its row was already
    // within reach.
    Replace("db_SidebarLinks.json", R"([{"ID": "link", "Requirements": {"Superstar": "SS_GROUP_ID:nobody|)" + longId + R"("}}])");
    EXPECT_EQ(Finish(loader.LoadDataBluePrints()), LoadingResult::LoadSuccess);
    EXPECT_TRUE(Logged("not Valid!! [nobody]"));
    EXPECT_FALSE(Logged("not Valid!! [" + longId + "]"));
}

TEST_F(TableBatch, IsCutSmallerOnASlowDevice)
{
    const HoldFlag slow(ZQXLODManager::forceLowEndDevice);
    EXPECT_EQ(Finish(loader.LoadDataBluePrints()), LoadingResult::LoadSuccess);
    // 83 tables in twos, rounded down, give 41, so smaller batches show up as a larger divisor and
    // more steps.
    EXPECT_FLOAT_EQ(loader.LoadingDataProgress, 46.0f / 41);
}

TEST_F(TableBatch, EndsWhenTheGameReloads)
{
    const HoldFlag reloading(GameConstants::isReloadingGame);
    EXPECT_EQ(Finish(loader.LoadDataBluePrints()), LoadingResult::LoadCancelled);
    // The flag is up from the start, yet the first batch of four is still completed. Cancelling
    // takes effect between batches, not inside one.
    EXPECT_EQ(CountLoaded(), 4);
    EXPECT_FALSE(loader.IsLoadingData());
}

// Holds up the worker when it tells that the fifth table is missing, which is the first of the second batch.
struct HeldWorker {
    static void Hear(const LogEntry& entry, void* self)
    {
        if (!entry.text.starts_with("Blueprints/db_LiveOpsSettings.json")) return;
        // Lets the test thread know that the worker now stands inside the second batch. The latch
        // starts at 1 and must not be counted below zero, so one HeldWorker serves one load.
        static_cast<HeldWorker*>(self)->hasArrived.count_down();
        // With an end: whoever logs meanwhile waits for this call.
        for (int i = 0; i < 2000 && !static_cast<HeldWorker*>(self)->mayGoOn.try_wait(); ++i)
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    std::latch hasArrived{1}, mayGoOn{1};
    // Declared last on purpose of order: the latches exist before the first log entry can arrive,
    // and the subscription ends before they are destroyed.
    const LogSubscription listening{Hear, this};
};

TEST_F(TableBatch, ShowsItsProgressAndFinishesTheRunningBatchBeforeAReload)
{
    Replace("db_LiveOpsSettings.json", std::nullopt);
    Seconds(1); // what the start has to say is said before the log is held up
    HeldWorker worker;
    const Promise<LoadingResult> load = loader.LoadDataBluePrints();
    // Blocks without running frames. When it returns, the first batch is finished and the worker
    // is held at the start of the second.
    worker.hasArrived.wait();
    const HoldFlag reloading(GameConstants::isReloadingGame);
    App::Step();
    // One batch of the 20 is counted. The reload flag is already set, but the load goes on because
    // a batch is still running.
    EXPECT_FLOAT_EQ(loader.LoadingDataProgress, 1.0f / 20);
    worker.mayGoOn.count_down();

    EXPECT_EQ(Finish(load), LoadingResult::LoadCancelled);
    // Four tables come from the first batch and two from the batch that was running when the
    // reload was asked for.
    EXPECT_EQ(CountLoaded(), 6);
    EXPECT_EQ(loader.LoadingDataProgress, 0);
}

TEST_F(TableBatch, LeavesNothingBehindWhenUnloadedMeanwhile)
{
    const Promise<LoadingResult> first = loader.LoadDataBluePrints();
    loader.UnloadBlueprints(); // the worker has just been given its first tables
    EXPECT_EQ(Finish(first), LoadingResult::LoadCancelled);
    EXPECT_EQ(CountLoaded(), 0);

    // The second call overtakes the first, whose promise must still settle, as cancelled, so that
    // nobody waits on it forever.
    const Promise<LoadingResult> older = loader.LoadDataBluePrints(), newer = loader.LoadDataBluePrints();
    EXPECT_EQ(Finish(older), LoadingResult::LoadCancelled);
    EXPECT_EQ(Finish(newer), LoadingResult::LoadSuccess);
    EXPECT_EQ(CountLoaded(), 83) << "the older load leaves the newer one alone";

    // A held Ptr keeps its row usable after the tables are unloaded, so the level read now must be
    // the same afterwards.
    const Ptr<WrestlerData> held = WrestlerDataManager::Instance().GetDatabase()[0];
    const int level = held->MaxLevel();
    // This table is loaded by hand, not by the loader, and UnloadBlueprints has to drop it all the
    // same.
    TableEntry::Find("WrestlerMappingSTLDataManager").Load();
    loader.UnloadBlueprints();
    EXPECT_EQ(held->MaxLevel(), level);
    EXPECT_FALSE(TableEntry::Find("WrestlerMappingSTLDataManager").IsLoaded()) << "old ids beside new tables";
}

TEST_F(TableBatch, SaysWhichTableIsBadAndWhy)
{
    const std::string settings = Files::TemporaryFolder() + "/settings";
    // The limit of 4 megabytes makes the entry of 5 << 20 bytes below too large to unpack.
    Files::Write(settings + "/global_settings.json", R"({"max_unpacked_megabytes": 4})");
    Files::SetSettingsFolder(settings);
    // The good bytes are read before the first Replace, since the cases below cut or alter them.
    const std::string flat = SpindleLoadingUtils::GetByteArrayFromZip("Blueprints/db_WrestlerMapLTS.bin");
    const std::string message = SpindleLoadingUtils::GetByteArrayFromZip("Blueprints/db_MiscParams.data");

    constexpr LoadingResult kMissing = LoadingResult::LoadFailDueToCouldNotExtractBP, kDamaged = LoadingResult::LoadFail;
    // An entry that yields no usable bytes (absent, empty or too large) gives kMissing, and bytes
    // that cannot be parsed give kDamaged. In the csv case the header names two fields and the row
    // "Coin" has one.
    const struct {
        std::string file;
        std::optional<std::string> bytes;
        LoadingResult result;
        std::string why;
    } cases[] = {
        {"db_WrestlerMapLTS.bin", std::nullopt, kMissing, "the zip lacks it"},
        {"db_WrestlerMapLTS.bin", "", kMissing, "it is empty"},
        {"db_WrestlerMapLTS.bin", std::string(5 << 20, '\0'), kMissing, "too large"},
        {"db_WrestlerMapLTS.bin", flat.substr(0, flat.size() / 2), kDamaged, "cut or forged"},
        {"db_WrestlerMapLTS.bin", "\xFF\xFF\xFF\x7F" + flat.substr(4), kDamaged, "cut or forged"},
        {"db_EvoParams.json", std::nullopt, kMissing, "the zip lacks it"},
        {"db_EvoParams.json", "[{", kDamaged, "no JSON"},
        {"db_EvoParams.json", "{}", kDamaged, "no list"},
        {"db_EvoParams.json", "[1]", kDamaged, "no object"},
        {"db_LiveOpsSettings.json", "{}", kDamaged, "no list"},
        {"db_Currency.csv", std::nullopt, kMissing, "the zip lacks it"},
        {"db_Currency.csv", "CurrencyID,Max\nCoin\n", kDamaged, "1 fields instead of 2"},
        {"db_MiscParams.data", std::nullopt, kMissing, "the zip lacks it"},
        {"db_MiscParams.data", message.substr(0, message.size() - 1), kDamaged, "cut or forged"},
        {"db_GachaWeights.data", "\x0A\x7F", kDamaged, "cut or forged"},
    };
    for (const auto& [file, bytes, result, why] : cases) {
        Replace(file, bytes);
        EXPECT_EQ(Finish(loader.LoadDataBluePrints()), result) << file << ": " << why;
        // The log still holds the lines of earlier cases, so the search runs backwards to find the
        // newest.
        const auto told =
            std::find_if(Log().rbegin(), Log().rend(), [](const std::string& line) { return line.starts_with("The table "); });
        ASSERT_NE(told, Log().rend());
        EXPECT_TRUE(told->starts_with("The table " + file) && told->find(why) != std::string::npos) << *told;
    }

    // The same file with "{}" failed the load above. Being absent is forgiven for this kind of
    // table, being malformed is not.
    Replace("db_LiveOpsSettings.json", std::nullopt);
    EXPECT_EQ(Finish(loader.LoadDataBluePrints()), LoadingResult::LoadSuccess) << "tables of the old kind may be missing";
    EXPECT_TRUE(Logged("db_LiveOpsSettings.json counts as empty: the zip lacks it"));
}

TEST_F(TableBatch, TextsThatCannotBeReadAreToldToStartUp)
{
    // Three ends in turn: no text that can be extracted, an entry that is there but unreadable,
    // and an unload while the load is still under way.
    EXPECT_EQ(Finish(loader.LoadDataLOC()), LoadingResult::LoadFailDueToCouldNotExtractBP);
    Files::Write(SpindleLoadingUtils::LocalizationCachePath(), MakeZip({{"blueprints/db_Localization.bin", "no buffer at all"}}));
    EXPECT_EQ(Finish(loader.LoadDataLOC()), LoadingResult::LoadFail);
    const Promise<LoadingResult> load = loader.LoadDataLOC();
    loader.UnLoadLOC();
    EXPECT_EQ(Finish(load), LoadingResult::LoadCancelled);
}

#if __has_feature(address_sanitizer) // whose allocator can tell
// One counter for each thread, so allocations made by a worker do not disturb the count of the
// test.
static thread_local int s_allocations = 0;

TEST_F(TableBatch, FindingARowAndReadingAColumnAllocatesNothing)
{
    // The static runs the installation once for the process, even if the test is repeated, so no
    // allocation is counted twice. The result is 0 if the hooks could not be installed.
    static const int hooked =
        __sanitizer_install_malloc_and_free_hooks([](const volatile void*, size_t) { ++s_allocations; }, [](const volatile void*) {});
    LoadSampleTables();
    const int atFirst = s_allocations;
    // Copying an id too long for the string's inner buffer has to allocate, which proves that the
    // hooks count before a difference of zero is trusted.
    const std::string longId(WrestlerMappingLTSDataManager::Instance().GetDatabase()[0]->ID);
    ASSERT_TRUE(hooked && s_allocations > atFirst) << "the copy of a long id is counted";
    const std::string id = WrestlerMappingLTSDataManager::Instance().GetShortKey(longId);

    const int before = s_allocations;
    const Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(id);
    // Everything is gathered in one bool and checked after the counter, because nothing else may
    // allocate between the two readings.
    const bool isRead = row->MaxLevel() > 0 && !row->GroupID().empty() && WrestlerDataManager::Instance().GetData(longId) == row;
    EXPECT_EQ(s_allocations, before);
    EXPECT_TRUE(isRead);
}
#endif

TEST(Tables, StartUpFetchesThemAgainWhenOneIsMissing)
{
    const std::string path = "content/blueprints/Default.zip", zip = MakeZip({{"blueprints/changelist.txt", "1"}});
    Game game;
    // The reply is a complete and valid download with a matching length, so only the reading of
    // the tables can notice that they are missing. It is sent once, and the second request gets
    // the real zip.
    game.server.Fail(path, Fault::Raw("HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(zip.size()) + "\r\n\r\n" + zip), 1);
    TableEntry::Find("TipsDataManager").Unload();
    // Asking now leaves an empty table behind, and start-up has to fill it despite this early use.
    EXPECT_EQ(TipsDataManager::Instance().GetDataCount(), 0);
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(game.ReachesFrontEnd());
    EXPECT_TRUE(game.Logged("The table db_WrestlerMapLTS.bin cannot be read"));
    EXPECT_EQ(game.server.CountRequests(path), 2);
    EXPECT_GT(TipsDataManager::Instance().GetDataCount(), 0) << "it was asked for too early";
    EXPECT_GT(WrestlerDataManager::Instance().GetDataCount(), 0);
}
