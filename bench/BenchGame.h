#pragma once
#include "core/InputLock.h"
#include "engine/system/Clock.h"
#include "localserver/LocalServer.h"

#include <benchmark/benchmark.h>

class MultiViewScrollerController;

// Processor time of this thread in ms, so that others may work beside it.
double OwnTime();
double TimeOfAll(); // the same of all threads
// A frame which begins when network and workers have done their part. Answers its own time.
double RunSettledFrame();

// Moves the list by a finger's width each frame, to its end and back; also counts the longest frame.
void TimeScrolling(benchmark::State& state, MultiViewScrollerController& list);

// The game with its local server, started as a player does. Benchmarks do not share a process: tools/measure sees to that.
//
//     BenchGame game(state);
//     if (!game.ReachesHome()) return;
class BenchGame {
public:
    explicit BenchGame(benchmark::State& state) : m_state(state) {}
    ~BenchGame();

    // False when the home does not come; the benchmark has failed then. The same of the other two.
    bool ReachesHome(bool isDrawn = false);
    template <class Condition>
    bool RunUntil(Condition holds, const char* failure)
    {
        for (const double end = Clock::Real() + 600; !holds() || InputLock::IsLocked(); RunSettledFrame()) {
            if (Clock::Real() < end) continue;
            Fail(failure);
            return false;
        }
        return true;
    }
    bool Press(std::string_view path);
    static bool IsHomeAtRest();
    // Until no screen comes or goes.
    void Settle();

    void Fail(std::string_view what); // tells which screens stand, too

    LocalServer server;

private:
    benchmark::State& m_state;
};
