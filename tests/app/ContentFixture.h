#pragma once
#include "app/assets/ZQXResourceManager.h"
#include "tests/support/Game.h"

// The local server's content host, and nothing of the game but what a test asks for.
class ContentTest : public testing::Test {
protected:
    using Entries = List<std::pair<std::string, std::string>>;
    static inline const std::string kMain = "content/1/Android/", kLoose = "content/loose/main/1/Android/";

    ContentTest();
    ~ContentTest() override;

    void FindContent(); // as the start-up does
    void ChangeSetting(std::string_view key, std::string_view value);
    void ServeLoose(const Entries& files);   // "UI/Coin.png" and its bytes: a bundle for each, and their list
    void ServeLargeBundles();                // in place of the main ones: 2, 4 and 2 MB, and a little
    void BlockFolder(std::string_view name); // in the temporary one: nothing can be written there
    static std::string Picture(int width);
    static std::string Sound(float seconds);

    static bool IsAsked();
    // Waits for the popup, compares it and presses its button.
    void Answer(std::string_view code, std::string_view bodyKey = "!!ERROR_LOADING_ASSETS_BODY");

    Game game;
};
