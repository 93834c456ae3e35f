#pragma once
#include "tests/support/Game.h"

#include <memory>

struct StartedGame : Game {
    StartedGame() : Game("front end") {}
};

// The tests of a suite play one after the other in one started game. Each clears away what would disturb the next.
//
//     class GalleryTest : public OneGame<> {};
//     TEST_F(GalleryTest, Popups) { game.Run(1); }
template <class Started = StartedGame>
class OneGame : public testing::Test {
public:
    static void SetUpTestSuite() { s_game = std::make_unique<Started>(); }
    static void TearDownTestSuite() { s_game.reset(); }
    void TearDown() override { game.ReportErrors(); }

    Started& game = *s_game;

private:
    static inline std::unique_ptr<Started> s_game;
};
