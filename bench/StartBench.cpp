#include "engine/system/Files.h"
#include "localserver/LocalServer.h"

#include <benchmark/benchmark.h>

#include <chrono>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <spawn.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

// The game itself, as "./play --headless --until frontend" runs it: a process of its own, from its launch to its end.
namespace {

struct Measured {
    bool hasArrived = false;
    double seconds = 0;
    double ownSeconds = 0; // that all its threads have computed outside the system's kernel, so without network and disk
    double megabytes = 0;  // resident, at most
    std::string phases;
};

// Its own figure: the one that the system tells its parent would include the memory of this program.
double ReadResidentMegabytes(const std::string& output)
{
    const size_t line = output.rfind('\n', output.find("MB resident"));
    return std::atof(output.c_str() + (line == output.npos ? 0 : line + 1));
}

Measured RunGame(const std::string& folder)
{
    const std::string program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "larkspur";
    const std::string settings = folder + "/settings", data = folder + "/data", output = folder + "/phases";
    const char* const arguments[] = {
        program.c_str(), "--headless", "--times", "--settings", settings.c_str(), "--data", data.c_str(), "--until", "frontend", nullptr};
    posix_spawn_file_actions_t files;
    posix_spawn_file_actions_init(&files);
    posix_spawn_file_actions_addopen(&files, STDOUT_FILENO, output.c_str(), O_WRONLY | O_CREAT | O_TRUNC, 0600);
    posix_spawn_file_actions_addopen(&files, STDERR_FILENO, "/dev/null", O_WRONLY, 0);

    const auto launched = std::chrono::steady_clock::now();
    pid_t game = 0;
    int status = -1;
    rusage usage{};
    if (posix_spawn(&game, program.c_str(), &files, nullptr, const_cast<char* const*>(arguments), environ) == 0)
        wait4(game, &status, 0, &usage);
    posix_spawn_file_actions_destroy(&files);
    if (status != 0) return {};

    const std::string phases = Files::Read(output);
    return {.hasArrived = true,
        .seconds = std::chrono::duration<double>(std::chrono::steady_clock::now() - launched).count(),
        .ownSeconds = double(usage.ru_utime.tv_sec) + double(usage.ru_utime.tv_usec) / 1e6,
        .megabytes = ReadResidentMegabytes(phases),
        .phases = phases};
}

enum class Device { Empty, HasPlayed };

void StartToFrontEnd(benchmark::State& state, Device device, double limit)
{
    const std::string folder = std::filesystem::temp_directory_path() / ("larkspur-start-" + std::to_string(getpid()));
    const LocalServer server;
    server.WriteSettings(folder + "/settings");
    if (device == Device::HasPlayed) RunGame(folder);

    Measured last;
    for (auto _ : state) {
        if (device == Device::Empty) Files::DeleteFolder(folder + "/data");
        last = RunGame(folder);
        if (!last.hasArrived) {
            state.SkipWithError("The game does not reach the front end.");
            break;
        }
        state.SetIterationTime(last.seconds);
        state.counters["own code, ms"].value += last.ownSeconds * 1000;
    }
    state.counters["own code, ms"].flags = benchmark::Counter::kAvgIterations;
    state.counters["resident, MB"] = last.megabytes;
    state.counters["limit, ms"] = limit * 1000;
    std::printf("\n   ended      took  phase\n%s", last.phases.c_str());
    Files::DeleteFolder(folder);
}

}

BENCHMARK_CAPTURE(StartToFrontEnd, first, Device::Empty, 1.5)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
BENCHMARK_CAPTURE(StartToFrontEnd, second, Device::HasPlayed, 0.7)->UseManualTime()->Iterations(5)->Unit(benchmark::kMillisecond);
