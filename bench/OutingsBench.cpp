#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "bench/BenchGame.h"
#include "factions/expeditions/BonusObjectiveTiers.h"
#include "factions/headquarters/FactionManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"

// The two bonus objectives of an outing, after a tap in the roster of somebody who owns six hundred superstars: at most 5 ms.
static void CountBonusesOfOuting(benchmark::State& state)
{
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    constexpr int kSuperstars = 600, kComeAlong = 6;
    constexpr int kPay = 12, kGoods = 13; // those with the most steps
    FactionManager::MakeInstance();
    List<Ptr<WrestlerItem>>& owned = PlayerInfoScript::Resources().Wrestlers;
    const List<Ptr<WrestlerData>>& rows = WrestlerDataManager::Instance().GetDatabase();
    for (int i = 0; owned.Count() < kSuperstars; ++i) {
        owned.Add(New<WrestlerItem>(rows[size_t(i * 7) % rows.size()], 0));
        owned.back()->SetWrestlerLevel(1 + i % 30, 0);
    }
    FactionMissionBonusObjectiveManager& bonuses = *FactionMissionBonusObjectiveManager::Instance();
    size_t tap = 0;
    for (auto _ : state) {
        List<std::string> chosen;
        for (size_t i = 0; i < kComeAlong; ++i)
            chosen.Add(RosterInventoryController::GetWrestlerIDToJoinMission(*owned[(tap + i * 90) % owned.size()]));
        ++tap; // others each time, so that nothing is remembered
        for (int objective : {kPay, kGoods}) benchmark::DoNotOptimize(bonuses.GetBonusObjectTier(objective, chosen));
    }
}
BENCHMARK(CountBonusesOfOuting)->Unit(benchmark::kMillisecond);

// "Fill for Me" looks at everybody.
static void ChooseForOuting(benchmark::State& state)
{
    BenchGame game(state);
    if (!game.ReachesHome()) return;
    constexpr int kGoods = 13;
    FactionManager::MakeInstance();
    const Ptr<BonusObjectiveTiers> steps = FactionMissionBonusObjectiveManager::Instance()->GetBo(kGoods);
    for (auto _ : state) benchmark::DoNotOptimize(steps->GetAutorFillWrestlers(PlayerInfoScript::Resources().Wrestlers));
}
BENCHMARK(ChooseForOuting)->Unit(benchmark::kMillisecond);
