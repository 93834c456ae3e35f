#include "bench/BenchGame.h"
#include "engine/core/Json.h"
#include "store/screen/StoreMain.h"
#include "ui/stack/UIManager.h"

// Rows of their own in one section, which every player sees.
static void OfferForty(LocalServer& server)
{
    constexpr int kRows = 40;
    ValueList offers;
    std::string ids;
    for (int i = 0; i < kRows; ++i) {
        const std::string id = "Offer_" + std::to_string(i);
        ids += (i ? "," : "") + id;
        offers.push_back(ValueMap{{"OffersID", id}, {"StoreItemName", "!!OFFER_BREAKFAST"}, {"OfferType", "AlternativeCurrency"},
            {"AlternativeCostID", "SoftCurrency"}, {"AlternativeCostAmount", 100}, {"Bonus1", "HardCurrency:10"},
            {"Bonus2", "HealthPack:2"}, {"OfferSectionID", "Section_Deals"}, {"CombinationType", "Banner"}, {"StockQuantity", 1},
            {"StockMax", 1}, {"OfferWeight", i}});
    }
    server.Answer("offers/r37/get_offers/", Json::Write(ValueList{7050, 0, offers}));
    server.Answer("lk_scs/get_segment/", Json::Write(ValueList{38000, 0, ValueMap{{"BlueprintID", "Default"}, {"OfferAll", ids}}}));
}

static bool HasRows() { return StoreMain::IsShown() && StoreMain::Instance()->GetScrollerDatas().Count() >= 40; }

// A store of forty rows. Its own work until the rows stand may take 20 ms, without drawing.
static void OpenStore(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    OfferForty(game.server);
    if (!game.ReachesHome()) return;
    game.Settle();
    double usual = 0;
    for (int i = 0; i < 60; ++i) usual += RunSettledFrame() / 60;
    for (auto _ : state) {
        double own = 0, longest = 0;
        UIManager::Instance()->QueuePush("frontEnd_store");
        for (int frame = 0; frame < 600 && !HasRows(); ++frame) {
            const double time = RunSettledFrame();
            longest = std::max(longest, time);
            own += std::max(0.0, time - usual);
        }
        if (!HasRows()) return state.SkipWithError("the store does not open");
        state.counters["longest, ms"] = longest;
        state.SetIterationTime(own / 1000);
    }
}
BENCHMARK(OpenStore)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();

// A frame in which the store moves by a finger's width, without drawing it. It may take 1 ms.
static void ScrollStore(benchmark::State& state)
{
    Clock::StepBy(1 / 60.0);
    BenchGame game(state);
    OfferForty(game.server);
    if (!game.ReachesHome()) return;
    UIManager::Instance()->QueuePush("frontEnd_store");
    if (!game.RunUntil(HasRows, "the store does not open")) return;
    for (int i = 0; i < 300; ++i) RunSettledFrame(); // pictures come one by one
    TimeScrolling(state, *StoreMain::Instance()->mOffersScrollerController);
}
BENCHMARK(ScrollStore)->Unit(benchmark::kMillisecond)->Iterations(1200)->UseManualTime();
