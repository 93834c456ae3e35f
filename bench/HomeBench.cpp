#include "core/InputLock.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Frame.h"
#include "localserver/LocalServer.h"
#include "net/SQSettings.h"
#include "ui/stack/UIManager.h"

#include <benchmark/benchmark.h>

// A frame of the home that nobody touches, without the drawing.
static void StandingHome(benchmark::State& state)
{
    LocalServer server;
    const std::string settings = Files::TemporaryFolder() + "/settings";
    server.WriteSettings(settings);
    Files::SetSettingsFolder(settings);
    SQSettings::Forget();
    App::Prepare();
    SceneManager::Load("SpindleStartUpScene");
    const auto stands = [] {
        return SceneManager::GetActive().GetName() == "FrontEndScene" && UIManager::Instance()->TopScreen() && !InputLock::IsLocked();
    };
    for (const double end = Clock::Real() + 60; !stands();) {
        if (Clock::Real() > end) return state.SkipWithError("The home does not come.");
        RunFrame();
    }
    for (int i = 0; i < 600; ++i) RunFrame();
    for (auto _ : state) RunFrame();
    SceneManager::EndAll();
}
BENCHMARK(StandingHome)->Unit(benchmark::kMicrosecond);
