/*
 * Exercises the helpers around the multiplayer hub in a game that already stands at its front end.
 * Messages are handed straight to UpdateMessagesHandler or prepared as answers of the local
 * server, and the effects are read from the hub, the profile and the raised events. Other tests
 * turn raw records into opponent and mission data. Much of the state lives in singletons, so the
 * tests set the values they depend on first.
 */
#include "app/home/BottomMenuController.h"
#include "app/profile/ClientEvents.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/InputLock.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "factions/expeditions/RushMissionResponeData.h"
#include "factions/members/AllianceManager.h"
#include "net/ICMultiplayer.h"
#include "net/Multiplayer.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/support/Game.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
struct HandlerSupportTest : testing::Test {
    Game game{"front end"};
    ICMultiplayer& hub = *ICMultiplayer::Instance();
};
}

// Two kinds of routine are started while their condition does not hold: one waits for the player
// data, the other for the input lock to go.
TEST_F(HandlerSupportTest, RoutinesWaitForTheirMoment)
{
    SpindleSessionManager::Instance()->IsPlayerDataInitDone = false;
    const RoutineHandle report = hub.StartRoutine(hub.CoWaitPlayerDataInitDone("Cash", 5, 20, nullptr, 0.5));
    // The values are uneven on purpose: a full list, a bare number, an empty list, and a number
    // where a map of skins could stand. The handler has to get through them without throwing.
    hub.UpdateMessagesHandler(std::string(R"([9004, 0, {"Currency": {"Cash": [20, 5, 0.5], "Gold": 7, "Tickets": []}, "Skins": 1}])"));
    InputLock::Lock();
    const RoutineHandle goHome = hub.StartRoutine(hub.BackToHomeScreenRoutine());
    game.Run(1);
    // A handle is true as long as its routine runs, so after 1 of waiting both must still be
    // there; one frame after the conditions are met, both must have ended.
    EXPECT_TRUE(report && goHome);
    SpindleSessionManager::Instance()->IsPlayerDataInitDone = true;
    InputLock::Unlock();
    game.Frames(1);
    EXPECT_FALSE(report || goHome);
}

TEST_F(HandlerSupportTest, TournamentsAreAskedForUntilOneIsKnown)
{
    ICMultiplayer::tournamentPlayerDataList.clear();
    EXPECT_FALSE(ICMultiplayer::LastTournamentPlayerData());
    std::vector<bool> answers;
    // The steps add up: asked at 0, refused at 299, allowed again at 300. While no tournament is
    // known, the question is thus put to the server at most once in 300 seconds.
    for (const int seconds : {0, 299, 1}) {
        Clock::SetDevice(Clock::DeviceMicroseconds() + seconds * 1'000'000ll);
        answers.push_back(Multiplayer::ShouldCallGetVersusTourneyDataAllForRBECSS());
    }
    EXPECT_THAT(answers, ElementsAre(true, false, true));

    for (const char* id : {"first", "second"})
        ICMultiplayer::tournamentPlayerDataList.Add(New<LKTournamentPlayerData>(ValueMap{{"tourney_id", id}}));
    // After 600 seconds the pause is long over, so the refusal comes from the two known
    // tournaments and not from the clock.
    Clock::SetDevice(Clock::DeviceMicroseconds() + 600'000'000ll);
    EXPECT_FALSE(Multiplayer::ShouldCallGetVersusTourneyDataAllForRBECSS());
    PVPHubController& screen = *PVPHubController::Instance();
    screen.CurrentTournament = New<VersusTourneyItemData>();
    // The current tournament picks its entry by ID, so "second" is found. Once the screen also has
    // player data, that entry wins, although CurrentTournament still names "second".
    screen.CurrentTournament->ID = "second";
    EXPECT_EQ(ICMultiplayer::LastTournamentPlayerData()->tourneyID, "second");
    screen.CurrentTournamentPlayerData = ICMultiplayer::tournamentPlayerDataList[0];
    EXPECT_EQ(ICMultiplayer::LastTournamentPlayerData()->tourneyID, "first");
}

// Checks that certain requests block the player as soon as they are sent and free them when the
// matching message arrives.
TEST_F(HandlerSupportTest, ThePlayerWaitsForSomeRequests)
{
    const Ptr<WrestlerItem> injured = PlayerInfoScript::Resources().Wrestlers[0];
    MiscParams::Instance().HealRequestSlotCount = 3;
    struct Case {
        const char* path;
        ICMPMessageType answer;
        std::function<void()> send;
    };
    using Type = ICMPMessageType;
    for (const Case& c :
        {Case{"lk_versus/overall/get_tourney_data_all", Type::GET_TOURNEY_DATA_ALL, [] { Multiplayer::ExecuteBlockingGetPVPData(); }},
            {"lk_enterprise/get_player_faction", Type::GET_PLAYER_FACTION, [] { Multiplayer::ExecuteBlockingGetPlayerFaction(); }},
            {"ic_syndicate/set_syndicate_recruitment_status", Type::UPDATE_ALLIANCE_DATA,
                [] { Multiplayer::ExecuteBlockingSetAllianceStatus("open"); }},
            {"lk_healtask/request_heal", Type::HEAL_REQUEST_SENT, [&] { EXPECT_TRUE(Multiplayer::SendHealRequest(*injured)); }}}) {
        SCOPED_TRACE(c.path);
        // The answer is a message with the type the request waits for and the result 0, which is
        // what ends the block.
        game.server.Answer(c.path, "[" + std::to_string(int(c.answer)) + ", 0]");
        // Replaces the game's own handler with one that accepts the message and does nothing, so
        // the short answer needs no data and just the block is tested.
        hub.SetMessageHandler(c.answer, [](Type, MessageCursor) { return true; });
        c.send();
        // Checked before a frame has run: the lock must be set by the call itself, or the player
        // could press something in between.
        EXPECT_TRUE(ICMultiplayer::IsBlocked() && InputLock::IsLocked());
        EXPECT_TRUE(game.Until([] { return !ICMultiplayer::IsBlocked(); }, 0.2));
    }
    // Fills all three slots with empty entries, so a further request is refused. They are cleared
    // afterwards, since the profile does not belong to this test.
    PlayerInfoScript::Player().HealRequestedSS.resize(MiscParams::Instance().HealRequestSlotCount);
    EXPECT_FALSE(Multiplayer::SendHealRequest(*injured));
    PlayerInfoScript::Player().HealRequestedSS.clear();
}

TEST_F(HandlerSupportTest, MessagesAboutTheClientRaiseTheirEvents)
{
    using namespace ICMultiplayerEvent;
    // Static, because the handlers are not removed from the events again and may be called after
    // this test has returned.
    static std::string raised;
    UpdateStateActiveGeneral += [] { raised += "general "; };
    UpdateStateActiveFaction += [] { raised += "faction "; };
    UpdateStateActiveFactionFeud += [] { raised += "feud "; };
    onGetClientSetting += [](const Value&) { raised += "got "; };
    onSetClientSetting += [] { raised += "set "; };
    PlayerInfoScript::State().SetNotificationConfig(ValueMap{{"General", 1}, {"Faction", 1}, {"FF", 1}}, false);
    struct Case {
        const char *message, *events;
    };
    // The order matters, as each row starts from the settings the last one left. A negative result
    // changes nothing. Then General and FF go from 1 to 0 and raise events, while Faction "1"
    // equals the stored 1 and stays silent. Sending the same zeros again raises nothing. Message
    // 58010 raises its event even with -5, unlike 58011.
    for (const Case& c :
        {Case{R"([51000, -1, {"General": 0}])", ""}, {R"([51000, 0, {"General": 0, "Faction": "1", "FF": 0}])", "general feud "},
            {R"([51000, 0, {"General": 0, "FF": 0}])", ""}, {"[58011, -5, {}]", ""}, {"[58011, 0, {}]", "got "}, {"[58010, -5]", "set "}}) {
        raised.clear();
        hub.UpdateMessagesHandler(std::string(c.message));
        EXPECT_EQ(raised, c.events) << c.message;
    }
    // The third entry decides: 2 leaves ForceUpdate off and 1 turns it on.
    for (const int flag : {2, 1}) {
        hub.UpdateMessagesHandler(Value(ValueList{53, 0, flag, ValueMap{{"syndicate_id", "a"}}}));
        EXPECT_EQ(AllianceManager::Instance()->ForceUpdate, flag == 1);
    }
}

TEST_F(HandlerSupportTest, RecordsAreReadAsEachModeTellsThem)
{
    // Talents add up to 3 + 4 = 7 over two wrestlers. The unreadable "many" becomes -1, and the
    // unknown id falls back to Universal. In "a:3" the part after the colon is the level, while
    // "b" without one gives no card. Of the trainers, "null:1" and "t:0" stay empty and "t:2"
    // remains, each in its own place.
    const Value record = Json::Parse(R"({"user_id": "u", "user_name": "Rival", "elos_expected": {"p1_win_delta": 12}, "loadout": [
        {"ss_id": "unknown", "talent": 3, "hp": 9, "start_star": "many", "moves": ["a:3", "b"], "trainers": ["null:1", "t:0", "t:2"]},
        {"talent": 4}]})");
    const Ptr<LKOpponentData> rival = LKOpponentData::Read(record, OpponentSource::Invasion);
    EXPECT_EQ(std::tuple(rival->playerName, rival->talent, rival->eloWinDelta, rival->numWrestlers()), std::tuple("Rival", 7, 12, 2));
    const LKOpponentWrestlerData& first = *rival->wrestlerData[0];
    EXPECT_EQ(std::tuple(first.hp, first.StartedRarity, first.Gender()), std::tuple(9, -1, GenderType::Universal));
    EXPECT_EQ(first.cards[0]->level, 3);
    EXPECT_FALSE(first.cards[1]);
    EXPECT_THAT(*first.trainers, ElementsAre(testing::IsFalse(), testing::IsFalse(), testing::IsTrue()));
    // The same record lacks a key that Versus demands, which throws, whereas an empty record
    // counts as no opponent and gives null.
    EXPECT_THROW(LKOpponentData::Read(record, OpponentSource::Versus), MissingKey);
    EXPECT_FALSE(LKOpponentData::Read(ValueMap(), OpponentSource::Versus));

    RushMissionResponeData rush;
    // The state arrives as text and is still read as a number; the missing time is taken as 0.
    rush.LoadFromDict(ValueMap{{"state", "4"}});
    EXPECT_EQ(std::tuple(rush.state, rush.time_left), std::tuple(FactionMissionState::Journey, 0));
}
