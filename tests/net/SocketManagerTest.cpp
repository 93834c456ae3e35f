/*
 * Drives socket managers against the local server's hubs and checks when they connect, give up and
 * come back. A small test mode supplies the address and notes the rooms it hears of, while the
 * test changes the device's network, drops or closes sockets and lets game time pass. The feud and
 * boss lobby managers are then run in the front end, where the state of the faction's event
 * decides whether a connection is kept. The last test covers the rewriting of addresses.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "core/TFUtils.h"
#include "engine/net/HubClient.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Device.h"
#include "factions/boss/lobby/FBLobbySocketManager.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FeudSocketManager.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "net/SpindleSocketManager.h"
#include "tests/support/Game.h"

#include <gmock/gmock.h>

using State = SpindleSocketManager::ConnectionState;

// A mode that wants its connection back whenever it is lost.
class TestSocket : public SpindleSocketManager {
    COMPONENT(TestSocket, SpindleSocketManager)
public:
    // Empty until a test sets it. Init then makes no connection and shows no spinner, and it has
    // to be called again once the address is known.
    std::string GetAddress() override { return address; }
    void RegisterSocketEvent() override { hubConnection->On("RoomCreated", Bind(this, &TestSocket::OnRoomCreated)); }
    void OnRoomCreated(std::string room) { rooms.push_back(room); }
    void OnError(const std::string& error) override
    {
        SpindleSocketManager::OnError(error);
        // Set after the base class has dealt with the error, so that this is the state that
        // remains.
        SetConnectState(State::SocketError);
    }

    std::string address;
    std::vector<std::string> rooms;
};
DESCRIBE(TestSocket) {}

TEST(SocketManager, ComesBackWhenTheNetworkDoes)
{
    Game game;
    SceneFlowManager::SetFirstCurrentScene(SceneFlowManager::Scene::FrontEnd);
    TestSocket& socket = SceneObject::Make("Socket").AddComponent<TestSocket>();
    bool spins = false;
    socket.updateSpiningEvent += [&](bool show) { spins = show; };

    socket.Init();
    game.Run(1);
    EXPECT_FALSE(socket.hubConnection); // the mode has no address yet
    EXPECT_FALSE(spins);

    socket.address = game.server.Url("lobby?userId=a&factionId=b");
    const auto connects = [&] { return game.Until([&] { return socket.currentState == State::Connected; }, 5); };
    socket.Init();
    EXPECT_TRUE(spins);
    EXPECT_TRUE(connects());
    EXPECT_FALSE(spins);
    game.server.CallHub("lobby", "RoomCreated", {"room"});
    game.Run(0.5);
    EXPECT_THAT(socket.rooms, testing::ElementsAre("room"));

    // A change of network ends a working connection as well, and the manager has to build a new
    // one by itself.
    Device::Facts().reachability = Reachability::Mobile;
    game.Run(0.5);
    EXPECT_FALSE(socket.IsConnectionAvailable());
    EXPECT_TRUE(connects());
    EXPECT_FALSE(spins);

    game.server.DropSockets("lobby");
    game.Run(0.5);
    EXPECT_FALSE(socket.IsConnectionAvailable());
    EXPECT_TRUE(connects());

    // 1000 is the WebSocket code for a normal closure. Unlike the dropped sockets above, it leaves
    // the manager idle until Init is called again.
    game.server.CloseSockets("lobby", 1000, "good night");
    game.Run(0.5);
    EXPECT_EQ(socket.currentState, State::Invalid) << "a polite end is no reason to come back at once";
    socket.Init();
    EXPECT_TRUE(connects());

    Device::Facts().reachability = Reachability::None;
    // Ten seconds are twice what a connection may take elsewhere in this test, so the state shows
    // that the manager rests without a network.
    game.Run(10);
    EXPECT_EQ(socket.currentState, State::Disconnected);
    Device::Facts().reachability = Reachability::LocalNetwork;
    game.Run(0.1);
    EXPECT_EQ(socket.currentState, State::Connect);
    EXPECT_TRUE(spins);
    // Taken while the manager is still connecting. The comparison below shows that the attempt
    // finishes with this same client and doesn't start another, and the pointer keeps the client
    // alive to be asked after its manager is destroyed.
    const Ptr<HubClient> outlasting = socket.hubConnection;
    EXPECT_TRUE(connects());
    EXPECT_EQ(socket.hubConnection, outlasting);

    DestroyNow(socket.GetObject());
    game.Run(1);
    EXPECT_FALSE(outlasting->IsConnected());
}

TEST(SocketManager, TheFactionModesConnectWhileTheyRun)
{
    Game game("front end");
    FeudSocketManager& socket = *FeudSocketManager::Instance();
    FactionFeudManager& feud = *FactionFeudManager::Instance();
    const auto connects = [&] { return game.Until([&] { return socket.IsConnectionAvailable(); }, 2); };
    const Ptr<AllianceData> faction = AllianceManager::Instance()->PlayerAlliance = New<AllianceData>();
    faction->ID = "f1";
    faction->Name = "The Faction";
    feud.privateIP = "10.0.0.1:80";
    // The start lies the given seconds ahead and the end an hour from now. With 600 the feud
    // hasn't begun and no client may exist; with 0 the same event makes the socket connect.
    const auto begins = [&](int seconds) {
        feud.curFactionFeud = New<FactionFeudData>();
        feud.curFactionFeud->startTime = TFUtils::EpochTime() + seconds;
        feud.curFactionFeud->endTime = TFUtils::EpochTime() + 3600;
    };
    begins(600);
    ICMultiplayerEvent::onGetFeudState();
    EXPECT_FALSE(socket.hubConnection);

    begins(0);
    ICMultiplayerEvent::onGetFeudState();
    EXPECT_TRUE(connects());
    const Value query = ValueMap{{"userId", PlayerInfoScript::Player().ID}, {"factionId", "f1"}, {"privateIp", "10.0.0.1:80"},
        {"access_token", PlayerInfoScript::Instance()->lobbyAccessToken}};
    EXPECT_EQ(game.server.LastRequest("feud/negotiate"), query);
    game.server.DropSockets("feud");
    game.Run(0.1);
    EXPECT_TRUE(connects()); // after a second and a half

    feud.curFactionFeud = nullptr;
    // Coming back from a pause makes the socket look at the feud again; with none left it lets go
    // of its client.
    socket.OnAppPause(false);
    EXPECT_FALSE(socket.hubConnection);

    // No boss may be fought, so its lobby is left as soon as it is reached.
    FBLobbySocketManager& lobby = *FBLobbySocketManager::Instance();
    lobby.ToggleConnectManually();
    EXPECT_TRUE(lobby.isShowingSpining);
    game.Run(1);
    // The request proves that the lobby was reached, so the missing client below means it was left
    // and not that it was never tried.
    EXPECT_EQ(game.server.LastRequest("lobby")["factionId"].Text(), "f1");
    EXPECT_FALSE(lobby.hubConnection || lobby.isShowingSpining);
    EXPECT_EQ(lobby.currentState, State::Invalid);
}

TEST(SocketManager, MovesAnAddressToAnotherHost)
{
    TestRun run;
    const TestSocket& socket = SceneObject::Make("Socket").AddComponent<TestSocket>();
    // The last argument picks http or https, and the old port 443 gives way to 81. Path and query
    // stay as written, with %20 still escaped, and an address without a path gets no extra slash.
    EXPECT_EQ(socket.ChangeHost("https://far.test:443/a%20b?id=1", "localhost", 81, false), "http://localhost:81/a%20b?id=1");
    EXPECT_EQ(socket.ChangeHost("https://far.test?id=1", "near.test", 81, true), "https://near.test:81?id=1");
    EXPECT_THROW(socket.ChangeHost("lobby", "localhost", 81, true), FormatError);
}
