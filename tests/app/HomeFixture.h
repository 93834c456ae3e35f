#pragma once
#include "tests/support/Game.h"

enum class SystemLanguage : int;

// The home, as the player finds it after the start.
class HomeFixture : public testing::Test, public Game {
public:
    explicit HomeFixture(const Value& player = {}); // as an earlier server has kept it
    explicit HomeFixture(SystemLanguage language);  // of the device
    ~HomeFixture() override;

    // Until screens and bars have come to rest.
    void Settle();
    void WaitForLeague(); // it comes with the home's first round of questions
    std::string TopScreen();
    bool IsShown(std::string_view path); // an object of the home or of its bars
    std::string TextAt(std::string_view path);
    // Keeps pictures at three sizes when the environment names a folder in SCREENSHOTS.
    void Picture(const std::string& name);
    // Presses it, and answers what came: the top screen, or "popup", which is closed again.
    std::string WhereLeads(std::string_view path);
};
