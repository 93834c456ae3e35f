#pragma once
#include "tests/support/OneGame.h"
#include "ui/stack/ScreenInfo.h"

enum class Key : int;
enum class SystemLanguage : int;

// What a test does and asks on the home.
class HomeControls : public GameControls {
public:
    // Until screens and bars have come to rest.
    static void Settle();
    static void Tap(std::string_view path); // presses it and settles
    static void PressKey(Key key);          // for a frame; the screens are not waited for
    static void GoBack();                   // by the device's key
    static void Open(const std::string& shortName, ScreenInfo info = {});
    static void WaitForLeague(); // it comes with the home's first round of questions
    static std::string TopScreen();
    static testing::AssertionResult Reaches(std::string_view screen, double seconds = 10); // at the top; a failure names the one there
    static bool IsShown(std::string_view path);                                            // an object of the home or of its bars
    static std::string TextAt(std::string_view path);
    // Keeps pictures at all sizes when the environment names a folder in SCREENSHOTS, and prints what cannot be read or pressed there.
    static void Picture(const std::string& name);
    static void WaitForBattle();                                                        // after the press that leads into it
    static void BeginBossBattle();                                                      // from the home, with two companions
    static void MeetBoss();                                                             // the same, until that battle runs
    static ValueList MailedPrizes(const LocalServer& server, std::string_view subject); // of all mails whose subject begins so
    static void PlayMatch();                                                            // by itself, until it is over; who loses gives up
    // Presses it, and answers what came: the top screen, or "popup", which is closed again.
    static std::string WhereLeads(std::string_view path);
};

// The home, as the player finds it after the start.
class HomeFixture : public testing::Test, public Game, public HomeControls {
public:
    explicit HomeFixture(const Value& player = {});                    // as an earlier server has kept it
    explicit HomeFixture(SystemLanguage language, int hoursAhead = 0); // of the device; the server's clock
    ~HomeFixture() override;
};

// The same home for all tests of a suite, which begin with the sample player's league and without other screens.
class HomeSuite : public OneGame<>, public HomeControls {
public:
    static void SetUpTestSuite();
    void SetUp() override;

    void ExpectError(std::string_view part) { game.ExpectError(part); }
    void Announce(const std::string& message); // by the server

    LocalServer& server = game.server;
};
