#pragma once
#include "tests/support/Game.h"

class SpindleSessionManager;
class SpindleStartUpScene;

// The game before its start, with the local server behind it: a test sets the stage and then lets it begin.
class Start : public Game {
public:
    static constexpr const char* kCheck = "ic_blueprint/get_blueprints_zip_url/";
    static constexpr const char* kTables = "content/blueprints/Default.zip";
    static constexpr const char* kTexts = "content/blueprints/localization_EN.zip";

    ~Start();

    void Begin();
    void BeginAgain(); // ends the game first; what it and the server have kept is still there
    // Each waits, and says what is unfinished when it has waited in vain.
    testing::AssertionResult ReachesHome(double seconds = 20);
    testing::AssertionResult ReloadsToHome();
    testing::AssertionResult ComesBackToHome(); // by a reload that is under way, or soon will be
    testing::AssertionResult ShowsPopup(const char* bodyKey, double seconds = 10);
    testing::AssertionResult ShowsScreen(const char* shortName);

    static bool IsAtHome();
    static bool IsAsked();
    static std::string PopupBody();
    void AnswerPopup(); // with its first button
    // Keeps a picture when the environment names a folder in SCREENSHOTS.
    void Picture(const std::string& name);

    static SpindleStartUpScene& StartUp();
    static SpindleSessionManager& Session();

private:
    testing::AssertionResult Comes(const std::function<bool()>& condition, double seconds);
};

class StartTest : public testing::Test, public Start {};

// The same, with the start behind it.
class StartedTest : public StartTest {
protected:
    void SetUp() override
    {
        Begin();
        ASSERT_TRUE(ReachesHome());
    }
};
