#include "bench/BenchGame.h"
#include "engine/net/WebRequest.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "net/SQSettings.h"
#include "sdk/AnalyticsPackage.h"
#include "sdk/rules/PredicateService.h"

#include <fstream>
#include <unistd.h>

// The SDK without the game around it.
namespace {

double ResidentMegabytes()
{
    double pages = 0, resident = 0;
    std::ifstream("/proc/self/statm") >> pages >> resident;
    return resident * double(sysconf(_SC_PAGESIZE)) / (1 << 20);
}

struct SdkAlone {
    SdkAlone()
    {
        const std::string settings = Files::TemporaryFolder() + "/settings";
        server.WriteSettings(settings);
        Files::SetSettingsFolder(settings);
        SQSettings::Forget();
        // Any game needs frames and the network.
        const Ptr<WebRequest> first = WebRequest::Get(server.Url("services/support/"));
        first->Send();
        for (int i = 0; i < 10; i++) RunSettledFrame();
    }
    // Until it has a name from the server, its settings and no more to do. Answers the time of the main thread in ms.
    static double Start()
    {
        const double start = OwnTime();
        App::Prepare();
        double time = OwnTime() - start;
        for (int i = 0; i < 60; i++) time += RunSettledFrame();
        return time;
    }
    LocalServer server;
};

}

static void TheSdkStarts(benchmark::State& state)
{
    SdkAlone sdk;
    for (auto _ : state) {
        const double before = ResidentMegabytes();
        state.SetIterationTime(SdkAlone::Start() / 1000);
        state.counters["resident, MB"] = ResidentMegabytes() - before; // with what its server needs for the answers
    }
    state.counters["limit, ms"] = 30;
    state.counters["limit, MB"] = 3;
}
BENCHMARK(TheSdkStarts)->Unit(benchmark::kMillisecond)->UseManualTime()->Iterations(1);

static void TellsAnEvent(benchmark::State& state)
{
    SdkAlone sdk;
    SdkAlone::Start();
    for (auto _ : state) AnalyticsPackage::TrackCustomEvent("round", ValueMap{{"place", "ring"}, {"number", 3}, {"won", true}});
    state.counters["limit, us"] = 20;
}
BENCHMARK(TellsAnEvent)->Unit(benchmark::kMicrosecond)->Iterations(2000);

static void AnswersARule(benchmark::State& state)
{
    const Value level = 12, system = "android";
    const PredicateService rules([&](const std::string&) { return level; }, [&](const std::string&) { return system; });
    for (auto _ : state) benchmark::DoNotOptimize(rules.Eval("User:level >= 10 AND Device:OSName = \"android\""));
    state.counters["limit, us"] = 5;
}
BENCHMARK(AnswersARule)->Unit(benchmark::kMicrosecond);
