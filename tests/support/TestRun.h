#pragma once
#include "engine/core/Log.h"
#include "engine/system/Frame.h"

#include <gtest/gtest.h>

#include <functional>
#include <string>
#include <vector>

// Time and fingers of the game that runs.
class GameControls {
public:
    // Before each frame the network and the worker threads settle, so a slow machine changes nothing.
    static void Frames(int count);
    static void Seconds(double seconds);
    // Until the condition holds, `seconds` at most; false when it never did.
    static bool Until(const std::function<bool()>& condition, double seconds = 10);
    // Presses an object as soon as a player could; fails after 10 s.
    static void Press(std::string_view path);
};

// The engine as a test runs it: in memory, without a window, in frames of 1/60 s that move every clock, real time too, by
// just that much. Nothing sleeps. Preferences and files start empty. An error in the log fails the test unless the test expects it.
//
//     TEST(Banner, GoesByItself)
//     {
//         TestRun run;
//         ...
//         run.Seconds(2);
//         run.ExpectError("no template 'Banner'");
//     }
class TestRun : public GameControls {
public:
    TestRun();
    TestRun(const TestRun&) = delete;
    ~TestRun();

    // Ends the game as its player does. Files and preferences stay, so that it can be started again.
    void QuitGame();

    // Some error must contain this text by the end of the test, and those that do are forgiven.
    void ExpectError(std::string_view part);
    // Everything that was logged, a line each.
    const std::vector<std::string>& Log() const { return m_log; }
    bool Logged(std::string_view part) const;
    // Fails the test for errors that it did not expect, and forgets them. Comes by itself at the end of the run.
    void ReportErrors();

    // A system whose work goes on outside the main thread says here whether something is still under way.
    static bool SettleWhile(bool (*isBusy)());

private:
    struct Expected {
        std::string part;
        bool seen = false;
    };
    void Hear(const LogEntry& entry);
    static void EndGame();

    std::string m_dataFolder;
    std::vector<std::string> m_log, m_errors;
    std::vector<Expected> m_expected;
    LogSubscription m_subscription;
};

// The same as a fixture: TEST_F(MyTest, ...) with Frames(3) and the like.
class EngineTest : public testing::Test, public TestRun {};
