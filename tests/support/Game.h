#pragma once
#include "localserver/LocalServer.h"
#include "tests/support/TestRun.h"

// The server outlives the run, so that saying goodbye still finds it.
struct GameServer {
    LocalServer server;
};

// The game with the local server and its sample player behind it.
//
//     Game game("front end");
//     game.server.Fail("postcards/claim/", Fault::NoReply);
//     game.Push("frontEnd_postcards");
//     game.Press("Claim");
//     game.Run(61);
namespace tests {
class Game : public GameServer, public TestRun {
public:
    // "front end" starts the game as a player does and waits until it stands there. Another name is that of a scene, which is
    // loaded alone. Without one there is only what the test makes.
    // `player`: as an earlier server has kept it, in place of the fresh sample player.
    explicit Game(std::string_view place = "", const Value& player = {});
    // At the end the purse on the screen must be the server's, whatever got lost on the way.
    ~Game();
    bool comparesPurse = true; // not where the test has changed one of the two by hand

    void Run(double seconds) { Seconds(seconds); }
    // After a start that the test has begun itself; false when the scene never came.
    [[nodiscard]] bool ReachesFrontEnd(double seconds = 60);
    // Puts a screen on the stack and waits until it stands.
    void Push(std::string_view shortName);
};
} // namespace tests
using tests::Game; // the game has a class of this name, too, which few tests need
