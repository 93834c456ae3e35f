#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SpindleSettingManager.h"
#include "app/startup/SceneFlowManager.h"
#include "bench/BenchGame.h"
#include "bench/Loudness.h"
#include "engine/audio/AudioOutput.h"
#include "engine/scene/Find.h"
#include "engine/system/Frame.h"
#include "ui/stack/UIManager.h"

#include <algorithm>
#include <malloc.h>

// What a player does between two looks at the home: presses, one after the other, and looks at what they bring.
// A question mark stands before what is not always there.
static const struct Visit {
    const char* name;
    std::vector<const char*> presses;
} kEvening[] = {
    {"Home", {}},
    {"Match", {"Tabs/Fight", "List/Next", "Panel/Buttons/Go", "Foot/Buttons/Fight", "Bar/Big"}},
    {"Roster", {"Tabs/Roster", "Superstar(Clone)", "?Sides/Belt"}},
    {"Loot", {"Tabs/Loot", "frontEnd_gacha_tile_large", "Packs/2", "OpenMultipleGachaController/Auto", "Tray/Foot/Skip", "Buttons/Done"}},
    {"Store", {"Tabs/Store"}},
    {"Locker", {"Locker/Ball"}},
};
static constexpr int kLook = 120; // frames

// What may come between: help after a match, a word on mentors before one, the entrance of a new superstar, a new rank.
static bool SendsAwayWhatComesBetween(BenchGame& game)
{
    if (!UIManager::Instance()->IsIdle() || InputLock::IsLocked()) return false;
    for (const char* name : {"frontEnd_vip_loot_box_boost(Clone)/Panel/Close", "frontEnd_Entourage_Welcome_Mentor(Clone)/Panel/Close",
             "RecruitSequence(Clone)/Canvas/Blocker", "UI_All_Recruit_WrestlerDisplay(Clone)/Root/Tap",
             "UI_PlayerRankup(Clone)/Panel/Close"})
        if (FindObject(name)) return game.Press(name);
    return false;
}

static void Look()
{
    for (int i = 0; i < kLook; ++i) RunSettledFrame();
}

static bool ComesHome(BenchGame& game)
{
    const auto mayLeave = [&] {
        return !SendsAwayWhatComesBetween(game) && SceneFlowManager::InFrontEnd() && UIManager::Instance()->TopScreen() &&
               UIManager::Instance()->IsIdle();
    };
    if (!game.RunUntil(mayLeave, "Nothing comes to rest.")) return false;
    if (!BenchGame::IsHomeAtRest()) BottomMenuController::Instance()->BackToHomeMenu();
    return game.RunUntil(BenchGame::IsHomeAtRest, "There is no way home.");
}

// Answers the press that could not be made, since something else has come up.
static const char* PressAll(BenchGame& game, const Visit& visit)
{
    constexpr double kPatience = 600;
    const char* last = nullptr;
    for (const char* name : visit.presses) {
        if (*name == '?' && !FindObject(++name)) continue;
        for (const double end = Clock::Real() + kPatience; !FindObject(name) || InputLock::IsLocked(); RunSettledFrame()) {
            if (Clock::Real() > end) return name;
            if (SendsAwayWhatComesBetween(game) && last && FindObject(last)) game.Press(last);
        }
        if (!game.Press(name)) return name;
        last = name;
        Look();
    }
    return nullptr;
}

static bool Go(BenchGame& game, const Visit& visit)
{
    Look();
    const char* missing = nullptr;
    for (int attempt = 0; attempt < 2; ++attempt) {
        if (!ComesHome(game)) return false;
        missing = PressAll(game, visit);
        if (!missing) return ComesHome(game);
    }
    game.Fail(std::string(visit.name) + " wants " + missing + ".");
    return false;
}

// In the home, with matches that play by themselves.
static bool Begin(BenchGame& game)
{
    Clock::StepBy(1 / 60.0);
    game.server.Change([&](Value& player) { player["currencies"].Set("HardCurrency", 1'000'000); }); // for the loot of an hour
    if (!game.ReachesHome() || !game.RunUntil(BenchGame::IsHomeAtRest, "The home does not come to rest.")) return false;
    SpindleSettingManager::SetSetting("auto_play", true);
    std::ranges::fill(PlayerInfoScript::Player().DisableWarnings, true); // the opponents grow stronger from match to match
    return true;
}

// ---- What is heard

static std::vector<float>* s_heard;
static const bool s_listens = OnStep(FrameStep::EndOfFrame, [] {
    if (!s_heard) return;
    constexpr size_t kFrame = AudioOutput::kRate / 60 * 2;
    s_heard->resize(s_heard->size() + kFrame);
    AudioOutput::Mix(std::span(*s_heard).last(kFrame));
});

// Music is at -28 LUFS, great moments reach -17. Nothing may be cut off, which happens at a peak of 1.
static void Hear(benchmark::State& state, const Visit& visit)
{
    BenchGame game(state);
    if (!Begin(game)) return;
    game.server.NextBattle(R"({"seed": 7, "health": [100, 50]})");
    std::vector<float> heard;
    for (auto _ : state) {
        s_heard = &heard;
        if (!Go(game, visit)) break;
    }
    s_heard = nullptr;
    const Loudness loudness(heard);
    state.counters["s"] = double(heard.size()) / 2 / AudioOutput::kRate;
    state.counters["mean, LUFS"] = loudness.Mean();
    state.counters["loudest, LUFS"] = loudness.Loudest();
    state.counters["peak"] = PeakOf(heard);
}

// ---- An hour

static double UsedMegabytes()
{
    const struct mallinfo2 used = mallinfo2();
    return double(used.uordblks + used.hblkhd) / 1e6;
}

// An hour of play, round after round. Memory must not grow after the first.
static void HourOfPlay(benchmark::State& state)
{
    BenchGame game(state);
    if (!Begin(game)) return;
    double first = 0;
    int rounds = 0;
    const double start = Clock::Real();
    for (auto _ : state) {
        for (; Clock::Real() < start + 3600; ++rounds) {
            game.server.NextBattle(R"({"health": [100, 5]})");
            for (const Visit& visit : kEvening)
                if (!Go(game, visit)) return;
            if (rounds == 0) first = UsedMegabytes();
        }
    }
    state.counters["rounds"] = rounds;
    state.counters["first, MB"] = first;
    state.counters["last, MB"] = UsedMegabytes();
}
BENCHMARK(HourOfPlay)->Unit(benchmark::kSecond)->Iterations(1);

static const bool s_added = [] {
    for (const Visit& visit : kEvening)
        benchmark::RegisterBenchmark(
            (std::string("Heard/") + visit.name).c_str(), [&visit](benchmark::State& state) { Hear(state, visit); })
            ->Unit(benchmark::kSecond)
            ->Iterations(1);
    return true;
}();
