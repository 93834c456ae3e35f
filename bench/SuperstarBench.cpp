#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/Enums.h"
#include "engine/scene/SceneObject.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/SampleTables.h"

#include <benchmark/benchmark.h>

// The roster of a player who has collected for years.
static List<Value> MakeRecords()
{
    static const bool loaded = (LoadSampleTables(), true);
    benchmark::DoNotOptimize(loaded);
    List<Value> records;
    List<Ptr<WrestlerData>>& rows = WrestlerDataManager::Instance().GetDatabase();
    for (int i = 0; i < 500; ++i) {
        const WrestlerData& row = *rows[size_t(i * 2)];
        ValueList moves, loadout;
        for (const Ptr<AbilityData>& move : row.InnateCards()) {
            if (!move) continue;
            moves.Add(ValueMap{{"ID", move->ID}, {"Xp", 90 + i}});
            if (loadout.size() < 5) loadout.Add(move->ID);
        }
        records.Add(
            ValueMap{{"ID", row.ID}, {"UniqueID", i}, {"Xp", i * 100}, {"StartedRarity", row.Rarity()}, {"StartedTier", NameOf(row.Tier())},
                {"InnateCards", moves}, {"Loadout", loadout}, {"TrainerIDs", ValueList{"", "", "", "", ""}}, {"SkinID", ""}});
    }
    return records;
}

static void BuildsARosterWithAllStats(benchmark::State& state)
{
    const List<Value> records = MakeRecords();
    for (auto _ : state) {
        int64_t sum = 0;
        for (const Value& record : records) {
            auto wrestler = New<WrestlerItem>(record, true);
            for (WrestlerStat stat : All<WrestlerStat>()) sum += wrestler->GetStat(stat);
            sum += wrestler->Talent();
        }
        benchmark::DoNotOptimize(sum);
    }
}
BENCHMARK(BuildsARosterWithAllStats)->Unit(benchmark::kMillisecond);

static void SortsARosterByTalent(benchmark::State& state)
{
    List<Ptr<WrestlerItem>> roster;
    for (const Value& record : MakeRecords()) roster.Add(New<WrestlerItem>(record, true));
    for (auto _ : state) {
        List<Ptr<WrestlerItem>> shown;
        for (const Ptr<WrestlerItem>& wrestler : roster)
            if (wrestler->GetMainGemType() != GemType::Black && wrestler->Talent() > 100) shown.Add(wrestler);
        std::stable_sort(shown.begin(), shown.end(), [](const auto& a, const auto& b) { return a->Talent() > b->Talent(); });
        benchmark::DoNotOptimize(shown);
    }
}
BENCHMARK(SortsARosterByTalent)->Unit(benchmark::kMillisecond);
