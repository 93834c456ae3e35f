#include "tests/support/TestRun.h"

#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "engine/core/Random.h"
#include "engine/core/Reset.h"
#include "engine/core/Worker.h"
#include "engine/input/Press.h"
#include "engine/scene/Scene.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Services.h"

#include <chrono>
#include <cmath>
#include <ctime>
#include <mutex>
#include <unistd.h>

static const double kFrame = 1 / 60.0;
static const int kLongestSettling = 300; // seconds on the wall clock: a busy machine takes some, what hangs takes them all

static std::mutex logLock; // workers log too

static std::vector<bool (*)()>& Busy()
{
    static std::vector<bool (*)()> busy;
    return busy;
}

bool TestRun::SettleWhile(bool (*isBusy)())
{
    Busy().push_back(isBusy);
    return true;
}

static const bool workers = TestRun::SettleWhile(&Worker::IsAnyBusy);

static void Settle()
{
    const timespec nap{0, 100'000};
    static int patience = kLongestSettling; // what has stood still once is not waited for as long in each frame that follows
    const auto start = std::chrono::steady_clock::now();
    for (bool busy = true; busy;) {
        busy = false;
        for (auto isBusy : Busy()) busy |= isBusy();
        if (!busy) return;
        if (std::chrono::steady_clock::now() - start > std::chrono::seconds(patience)) {
            ADD_FAILURE() << "The network or a worker did not settle within " << patience << " s.";
            patience = 1;
            return;
        }
        nanosleep(&nap, nullptr);
    }
}

TestRun::TestRun() : m_subscription([](const LogEntry& entry, void* self) { static_cast<TestRun*>(self)->Hear(entry); }, this)
{
    static int number;
    m_dataFolder = "/tmp/larkspur-test-" + std::to_string(getpid()) + "/" + std::to_string(++number);
    Files::SetDataFolder(m_dataFolder);
    SetLogLevel(Severity::None); // what matters is shown with the failure
    Clock::Reset();
    Clock::StepBy(kFrame);
    Clock::SetZoneOffset(0);
    Random::Seed(1);
    App::SetSize(540, 960);
}

// What the game knows of the servers' clocks outlives a reload, but no test. Small differences are not taken over, hence two steps.
static void ForgetServerClocks()
{
    const int now = 1'000'000'000;
    Clock::SetDevice(now * 1'000'000ll);
    for (int time : {now + 3600, now}) {
        TFUtils::UpdateServerTime(TFUtils::EpochToDateTime(time));
        TFUtils::UpdateBattleServerTime(time);
    }
}

void TestRun::QuitGame()
{
    App::SetFocused(false);
    App::SetPaused(true);
    App::onQuit();
    EndGame();
}

void TestRun::EndGame()
{
    App::SetPaused(false);
    App::SetFocused(true);
    SceneManager::EndAll();
    InputLock::ForceUnlock(); // as a reload does
    ResetClassState();
}

TestRun::~TestRun()
{
    ForgetServerClocks();
    EndGame();
    Settle(); // workers may still write files
    Device::Reset();
    NativeLayer::Reset();
    Services::Reset();
    Clock::Reset();
    Files::SetSettingsFolder("");
    Files::DeleteFolder(m_dataFolder);
    rmdir(m_dataFolder.substr(0, m_dataFolder.rfind('/')).c_str());
    SetLogLevel(Severity::Info);
    ReportErrors();
}

void TestRun::ReportErrors()
{
    for (const std::string& error : m_errors) ADD_FAILURE() << "Logged: " << error;
    for (const Expected& expected : m_expected)
        if (!expected.seen) ADD_FAILURE() << "No error was logged with: " << expected.part;
    if (testing::Test::HasFailure())
        for (const std::string& line : m_log) fprintf(stderr, "    log: %s\n", line.c_str());
    m_errors.clear();
    m_expected.clear();
    m_log.clear();
}

void GameControls::Frames(int count)
{
    for (; count > 0; count--) {
        Settle();
        App::Step();
    }
}

void GameControls::Seconds(double seconds) { Frames(int(std::ceil(seconds / kFrame - 1e-6))); }

bool GameControls::Until(const std::function<bool()>& condition, double seconds)
{
    for (double end = Clock::Real() + seconds; !condition(); Frames(1))
        if (Clock::Real() >= end) return false;
    return true;
}

void GameControls::Press(std::string_view path)
{
    try {
        for (::Press press(path); !press.Step();) Frames(1);
    } catch (const PressFailed& error) {
        ADD_FAILURE() << error.what();
    }
}

void TestRun::ExpectError(std::string_view part)
{
    std::lock_guard hold(logLock);
    Expected expected{std::string(part)};
    expected.seen = std::erase_if(m_errors, [&](const std::string& error) { return error.find(part) != error.npos; }) > 0;
    m_expected.push_back(expected);
}

bool TestRun::Logged(std::string_view part) const
{
    std::lock_guard hold(logLock);
    for (const std::string& line : m_log)
        if (line.find(part) != line.npos) return true;
    return false;
}

void TestRun::Hear(const LogEntry& entry)
{
    std::lock_guard hold(logLock);
    std::string line = std::string(entry.text) + " [" + std::string(entry.origin) + "]";
    m_log.push_back(line);
    if (entry.severity != Severity::Error) return;
    for (Expected& expected : m_expected)
        if (line.find(expected.part) != line.npos) {
            expected.seen = true;
            return;
        }
    m_errors.push_back(line);
}
