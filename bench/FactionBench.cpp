/*
 * Measures what the screens of a faction's member cost: opening the faction's home, the feud and
 * the boss's rooms, and taking in a burst of messages about a brawl. IsMemberAtHome makes the
 * player a member on the local server, starts the game and finds the cost of a usual frame, which
 * later sums subtract. TimeOpening runs frames until a screen stands and reports the surplus as
 * the result. Teams and rooms are written straight into their managers, while the brawl's progress
 * is pushed through the server, so that the game receives it as messages.
 */
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "bench/BenchGame.h"
#include "core/TFUtils.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/home/FactionHomeController_r47.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "net/ICMPMessageType.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

// A member's home, at rest; what a frame of it costs is left out of all that follows.
static bool IsMemberAtHome(BenchGame& game, const char* phase, double& usual)
{
    // Phase and membership are set on the server before the game starts, so that the player is a
    // member from the first frame.
    game.server.GoAhead(RunningWeeks::HoursUntil(phase));
    game.server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}});
    Clock::StepBy(1 / 60.0);
    if (!game.ReachesHome()) return false;
    for (int i = 0; i < 300; ++i) RunSettledFrame();
    // A mean: each of the 60 frames adds a sixtieth. When the home does not come, usual stays
    // unset, so callers must not read it after false.
    usual = 0;
    for (int i = 0; i < 60; ++i) usual += RunSettledFrame() / 60;
    return true;
}

// Own work until `stands` holds and nothing moves any more, then that of a frame at rest.
template <class Condition>
static void TimeOpening(benchmark::State& state, BenchGame& game, double usual, Condition stands)
{
    double own = 0, longest = 0, rest = 0;
    const auto frame = [&] {
        const double time = RunSettledFrame();
        longest = std::max(longest, time);
        // A cheap frame counts as zero, not as a credit: with usual at 0.5, frames of 4 and 0.3 ms
        // make 3.5 of own work, while longest keeps the full 4.
        own += std::max(0.0, time - usual);
    };
    // Gives up after 1200 frames, which are 20 seconds at a step of 1/60. A screen that stands by
    // then but is not idle is still measured.
    for (int i = 0; i < 1200 && !(stands() && UIManager::Instance()->IsIdle()); ++i) frame();
    if (!stands()) return game.Fail("It does not open.");
    // These five still belong to the opening. The next 300 frames are dropped, and the mean of 300
    // more is the cost at rest.
    for (int i = 0; i < 5; ++i) frame();
    for (int i = 0; i < 300; ++i) RunSettledFrame();
    for (int i = 0; i < 300; ++i) rest += RunSettledFrame() / 300;
    state.counters["longest, ms"] = longest;
    state.counters["at rest, ms"] = rest;
    state.SetIterationTime(own / 1000);
}

// Screen needs a templateName to push and must be a type that FindOnStack can look for. The frames
// after the push are counted, not the push itself.
template <class Screen>
static void OpenAtHome(benchmark::State& state)
{
    BenchGame game(state);
    double usual;
    if (!IsMemberAtHome(game, "BossEvents.Quests", usual)) return;
    for (auto _ : state) {
        UIManager::Instance()->QueuePush(Screen::templateName);
        TimeOpening(state, game, usual, [] { return bool(FindOnStack<Screen>()); });
    }
}
// At most 300 ms, and 1 ms a frame at rest.
static void OpenFaction(benchmark::State& state) { OpenAtHome<FactionHomeController_r47>(state); }
BENCHMARK(OpenFaction)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();

// At most 30 ms.
static void OpenFeud(benchmark::State& state) { OpenAtHome<FactionFeudController>(state); }
BENCHMARK(OpenFeud)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();

static Ptr<FactionFeudMatchup> MakeFeudTeam(const std::string& name)
{
    const auto team = New<FactionFeudMatchup>();
    team->teamID = team->factionName = team->name = name;
    team->feudID = team->brawlID = "bench";
    team->isActive = true;
    team->startTime = TFUtils::EpochTime();
    for (int place = 0; place < 5; ++place) {
        const auto member = New<FactionFeudMember>();
        // Names such as "rival0" and "mate4" are also the keys by which the progress messages
        // refer to the members, so both must be formed alike.
        member->ID = member->name = name + std::to_string(place);
        for (const Ptr<WrestlerItem>& owned : PlayerInfoScript::Resources().Wrestlers) {
            // Every member gets the same superstars, the first five that the player owns, or fewer
            // if there are fewer. They are new items, so the health set below is not set on the
            // player's own.
            if (member->wrestlers.Count() == 5) break;
            member->wrestlers.Add(New<WrestlerItem>(std::string(owned->Form->ID), 1));
            member->wrestlers.back()->SetCurrentHP(member->wrestlers.back()->HP());
            member->wrestlerIds.Add(std::string(owned->Form->ID));
        }
        team->members.Add(member);
    }
    return team;
}

// A hundred messages about claims and fights come at once, and the board of the brawl shows them: undisturbed at most 5 ms.
static void HundredNewsOfABrawl(benchmark::State& state)
{
    BenchGame game(state);
    double usual;
    if (!IsMemberAtHome(game, "BossEvents.Quests", usual)) return;
    FactionFeudManager& feuds = *FactionFeudManager::Instance();
    const auto feud = New<FactionFeudData>();
    feud->ID = "bench";
    // Now lies well inside the feud, which began 600 ago and ends 36000 ahead.
    feud->startTime = feud->priorTime = TFUtils::EpochTime() - 600;
    feud->endTime = TFUtils::EpochTime() + 36000;
    feud->warTimer = 60;
    // Feud and teams must be in place before the screen is pushed, so that it finds them as it
    // opens.
    feuds.curFactionFeud = feud;
    feuds.curAllianceMatchup = MakeFeudTeam("mate");
    feuds.curOpponentMatchup = MakeFeudTeam("rival");
    UIManager::Instance()->QueuePush(FactionFeudController::templateName);
    if (!game.RunUntil([] { return bool(FindOnStack<FactionFeudController>()); }, "The feud does not open.")) return;
    game.Settle();
    // Closes whatever lies above the feud, one screen at a time with 60 frames for each to go.
    // There is no limit, so the feud must be able to come out on top.
    while (UIManager::Instance()->TopScreen() != Ref<UIScreen>(FindOnStack<FactionFeudController>())) {
        UIManager::Instance()->TopScreen()->CloseScreen(); // its rules
        for (int i = 0; i < 60; ++i) RunSettledFrame();
    }
    for (int i = 0; i < 120; ++i) RunSettledFrame();
    // Measured anew, because a frame with the feud open costs something else than one of the home.
    usual = 0;
    for (int i = 0; i < 60; ++i) usual += RunSettledFrame() / 60;

    std::vector<double> times;
    for (auto _ : state) {
        for (int news = 1; news <= 100; ++news) {
            ValueMap progress{{"start_ts", TFUtils::EpochTime()}};
            for (int place = 0; place < 5; ++place) {
                const std::string number = std::to_string(place);
                ValueList fights;
                // Integer division lets the fights grow with the news: none up to 33, one from 34,
                // two from 67, three at 100. Rival 0 wins, loses, wins; rival 1 loses, wins,
                // loses.
                for (int fight = 0; fight < news * 3 / 100; ++fight) fights.Add((fight + place) % 2 == 0);
                progress.Set("rival" + number,
                    ValueMap{{"claimed", true}, {"claimed_by", "mate" + number}, {"num_fights", fights.Count()}, {"fights_won", fights}});
                progress.Set("mate" + number, ValueMap{{"claimed", false}, {"claimed_by", ""}});
            }
            // No frame runs between the pushes, so the hundred messages are all sent before the
            // first measured frame.
            game.server.Push(ValueList{int(ICMPMessageType::GET_BRAWL_PROGRESS), 0, progress});
        }
        double own = 0;
        // Summed over ten frames, since the messages and what the board makes of them may spread
        // over several.
        for (int i = 0; i < 10; ++i) own += std::max(0.0, RunSettledFrame() - usual);
        // The last message carries three fights for each rival, so any other number means that it
        // has not taken effect.
        if (!feuds.curOpponentMatchup || feuds.curOpponentMatchup->members[0]->fightsWon.size() != 3)
            return game.Fail("The news are lost.");
        times.push_back(own);
        state.SetIterationTime(own / 1000);
    }
    std::ranges::sort(times);
    // A twentieth of the way up the sorted times: of 100 it is the sixth shortest. Disturbance
    // makes a time longer, so the low end shows the work itself.
    if (!times.empty()) state.counters["undisturbed, ms"] = times[times.size() / 20]; // by others on the same machine
}
BENCHMARK(HundredNewsOfABrawl)->Unit(benchmark::kMillisecond)->Iterations(100)->UseManualTime();

// The boss's page with eight rooms of four: at most 30 ms, and 1 ms a frame at rest.
static void OpenBossRooms(benchmark::State& state)
{
    BenchGame game(state);
    double usual;
    if (!IsMemberAtHome(game, "BossEvents.Battle", usual)) return;
    UIManager::Instance()->QueuePush(FactionHomeController_r47::templateName);
    if (!game.RunUntil([] { return bool(FindOnStack<FactionHomeController_r47>()); }, "The faction does not open.")) return;
    game.Settle();
    FBLobbyManager_R53& lobby = *FBLobbyManager_R53::Instance();
    for (int place = 0; place < 32; ++place) {
        const std::string id = "room" + std::to_string(place / 4);
        // The first of four makes the room and leads it, so the room exists before a slot is put
        // in: place 4 creates room1, and places 5 to 7 join it.
        if (place % 4 == 0) {
            const auto room = New<FBRoomData_R53>();
            room->Id = id;
            room->bossDifficulty = 1;
            room->bossItem = FBLobbyManager_R53::GetBossItem(1);
            lobby.rooms.Set(id, room);
        }
        const auto slot = New<FBRoomSlotData_R53>();
        slot->ID = slot->playerName = "Mate " + std::to_string(place);
        slot->factionId = FBLobbyManager_R53::factionID();
        slot->isLeader = slot->isReady = place % 4 == 0;
        slot->joinTime = TFUtils::EpochTime();
        // Needs at least 32 superstars in the database, one for each place.
        slot->ssID = WrestlerDataManager::Instance().GetDatabase()[size_t(place)]->ID;
        slot->bossbreakerID = "BB_1";
        slot->bossbreakerLevel = 3;
        lobby.rooms[id]->slotsData.Set(slot->ID, slot);
    }
    for (int i = 0; i < 60; ++i) RunSettledFrame();
    for (auto _ : state) {
        // The faction's page is already open, so its opening does not count. usual is still that
        // of the home, so what this page costs beyond it does.
        FindOnStack<FactionHomeController_r47>()->ShowBossTab();
        TimeOpening(state, game, usual, [] { return bool(FindOnStack<FactionHomeController_r47>()->m_FBLobby); });
    }
}
BENCHMARK(OpenBossRooms)->Unit(benchmark::kMillisecond)->Iterations(1)->UseManualTime();
