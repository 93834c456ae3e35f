#include "app/startup/SpindleLoadingUtils.h"
#include "data/DataManager.h"
#include "data/FlatTable.h"
#include "data/tables/Ability_generated.h"
#include "data/tables/AbilityTriggerScript_generated.h"
#include "data/tables/Poster_generated.h"
#include "data/tables/Skins_generated.h"
#include "data/tables/SkinVisual_generated.h"
#include "data/tables/SSGroup_generated.h"
#include "data/tables/Trainer_generated.h"
#include "data/tables/Wrestler_generated.h"
#include "data/tables/WrestlerMapLTS_generated.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/Files.h"
#include "localserver/SampleContent.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/SampleTables.h"

#include <benchmark/benchmark.h>
#include <ctime>

// The tables of the start-up batch from a zip of the size that a game of some years ships.

namespace {

template <class Root>
void Verify(const std::string& bytes)
{
    benchmark::DoNotOptimize(FlatRoot<Root>(bytes).Items());
}
struct LargeTable {
    const char* name;
    void (*verify)(const std::string& bytes);
};
constexpr LargeTable kLarge[] = {
    {"Wrestler", Verify<WrestlerFlatBuffer>},
    {"WrestlerMapLTS", Verify<WrestlerMapLTSFlatBuffer>},
    {"Ability", Verify<AbilityFlatBuffer>},
    {"AbilityTriggerScript", Verify<AbilityTriggerScriptFlatBuffer>},
    {"Poster", Verify<PosterFlatBuffer>},
    {"SkinVisual", Verify<SkinVisualFlatBuffer>},
    {"Skins", Verify<SkinsFlatBuffer>},
    {"SSGroup", Verify<SSGroupFlatBuffer>},
    {"Trainer", Verify<TrainerFlatBuffer>},
};
constexpr size_t kBytes = 30 << 20;

// The sample's rows again and again under new ids.
std::string Enlarge(const Value& rows, int times)
{
    ValueList all;
    for (int i = 0; i < times; ++i) {
        for (const Value& row : rows.List()) {
            ValueMap copy = row.Map();
            for (std::string_view key : {"ID", "PosterID", "SkinID", "A0"})
                if (const Value* id = copy.Find(key); id && id->IsText()) copy.Set(key, id->Text() + "_" + std::to_string(i));
            all.push_back(std::move(copy));
        }
    }
    return Json::Write(all);
}

size_t ShipLargeTables()
{
    static const size_t size = [] {
        ShipSampleTables();
        const SampleContent content;
        Map<std::string, std::string> files;
        for (const TableEntry& entry : TableEntry::All()) {
            const std::string file = entry.instance().GetFileInZip();
            if (entry.place) files.Set(file, SpindleLoadingUtils::GetByteArrayFromZip("Blueprints/" + file, false));
        }
        size_t sample = 0, all = 0;
        for (const LargeTable& table : kLarge) sample += files["db_" + std::string(table.name) + ".bin"].size();
        for (const LargeTable& table : kLarge)
            files.Set("db_" + std::string(table.name) + ".bin",
                MakeFlatTable(Enlarge(content.Table(table.name), int(kBytes / sample)), table.name));
        List<std::pair<std::string, std::string>> entries;
        for (const auto& [file, bytes] : files) {
            all += bytes.size();
            entries.Add({"blueprints/" + file, bytes});
        }
        Files::Write(SpindleLoadingUtils::BlueprintsCachePath(), MakeZip(entries));
        return all;
    }();
    SpindleLoadingUtils::CloseZips();
    return size;
}

// What loading can't do without.
void InflateAndVerify()
{
    for (const TableEntry& entry : TableEntry::All()) {
        if (!entry.place) continue;
        const std::string file = entry.instance().GetFileInZip(),
                          bytes = SpindleLoadingUtils::GetByteArrayFromZip("Blueprints/" + file, false);
        for (const LargeTable& large : kLarge)
            if (file == "db_" + std::string(large.name) + ".bin") large.verify(bytes);
    }
}

void LoadAll()
{
    for (const TableEntry& entry : TableEntry::All())
        if (entry.place) entry.instance().Load();
}

// Seconds that the processor works for it, beginning with a closed zip and empty tables.
double Measure(void (*work)())
{
    for (const TableEntry& entry : TableEntry::All()) entry.instance().Unload();
    SpindleLoadingUtils::CloseZips();
    const std::clock_t start = std::clock();
    work();
    return double(std::clock() - start) / CLOCKS_PER_SEC;
}

} // namespace

// Loading may take half as long again as inflating and verifying. The two take turns, so a busy machine slows both alike.
static void LoadsAllTables(benchmark::State& state)
{
    state.counters["MB"] = double(ShipLargeTables() >> 20);
    double least = 0, loading = 0;
    for (auto _ : state) {
        least += Measure(InflateAndVerify);
        const double seconds = Measure(LoadAll);
        loading += seconds;
        state.SetIterationTime(seconds);
    }
    state.counters["times_inflating"] = loading / least;
    for (const TableEntry& entry : TableEntry::All()) entry.instance().Unload();
}
BENCHMARK(LoadsAllTables)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(20);

// Neither allocates.
static void FindsARowAndReadsAColumn(benchmark::State& state)
{
    LoadSampleTables();
    WrestlerDataManager& table = WrestlerDataManager::Instance();
    const std::string id(table.GetDatabase()[500]->ID);
    for (auto _ : state) benchmark::DoNotOptimize(table.GetData(id)->MaxLevel());
}
BENCHMARK(FindsARowAndReadsAColumn);
