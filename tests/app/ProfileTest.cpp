#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Json.h"
#include "engine/scene/Scene.h"
#include "net/ICMultiplayer.h"
#include "net/SQSettings.h"
#include "store/vip/PlayerSubscriptions.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterSortType.h"
#include "tests/support/Game.h"
#include "tutorial/TutorialController.h"

#include <gmock/gmock.h>

using testing::ElementsAre;

namespace {
// A profile with the local server behind it, and the document that the server keeps.
struct ProfileTest : testing::Test {
    static constexpr const char* kSave = "ic_multiplayer/set_client_data/";
    Game game;
    PlayerInfoScript* profile = nullptr;

    void SetUp() override
    {
        SQSettings::Init();
        SceneObject& scene = SceneObject::Make("Scene");
        scene.AddComponent<ICMultiplayer>();
        scene.AddComponent<TutorialController>();
        profile = &scene.AddComponent<PlayerInfoScript>();
    }
    static Value GameData(const std::string& document)
    {
        return ValueMap{{"player_data", ValueMap{{"client_data", document}, {"RankXP", 5}}}};
    }
    std::string Saved() const { return game.server.Player()["client_data"].To<std::string>(); }
    int SavedCount(const char* experience) const
    {
        const Value document = Json::Parse(Saved());
        for (const Value& record : document["PlayerData"]["FTETracker"].List())
            if (record["KEY"].Text() == experience) return record["VALUE"].To<int>();
        return 0;
    }
};
}

TEST_F(ProfileTest, TheDocumentComesBackAsItWasSaved)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    PlayerInfoScript::Subscriptions().InitPlayerSubsData();
    player.PlayerName = "p1";
    player.SetExperience("Belts", 3);
    player.BlockUser("u1", "Ann \"the\" \xC3\x96");
    player.DisableWarnings[4] = true;
    player.ListRBETriggered = {"a", "b"};
    player.listLastRBEActive = {{"r1", 2, 99}};
    player.SelectedConsumableIDs = {"", "potion"};
    PlayerInfoScript::Resources().PosterInventorySpace = 7;
    PlayerInfoScript::Progress().AlreadyCollectedItems = {"x"};
    const std::string document = PlayerInfoScript::Serialize();

    profile->InitSaveData();
    ASSERT_TRUE(PlayerInfoScript::Load(GameData(document)));
    EXPECT_EQ(PlayerInfoScript::Serialize(), document);
    EXPECT_EQ(PlayerInfoScript::Player().GetAccumulatedExperience("Belts"), 3);
    EXPECT_EQ(PlayerInfoScript::Player().RankXP(), 5);
    EXPECT_TRUE(PlayerInfoScript::Player().IsUserBlocked("u1"));
}

TEST_F(ProfileTest, ADamagedEntryCostsItselfAlone)
{
    struct Case {
        const char* player;
        int experiences;
    };
    for (const Case& c :
        {
            Case{R"("CreatedAt": "never", "FTETracker": [{"KEY": "a"}])", 1},
            {R"("BlockedUsers_uuid": ["u"], "BlockedUsers_name": 3, "FTETracker": [{"KEY": "a"}, {"KEY": 7}, 8, {"KEY": "b", "VALUE": 2}])",
                2},
            {R"("Notices": [{"Type": "Nobody"}, 5], "Boosts": {}, "SelectedWrestlerID": [], "FTETracker": [{"KEY": "a"}])", 1},
            {R"("RosterSortType": 99999, "InvasionTutorialState": [true, "x"], "SBGEventPlayerData": 4, "FTETracker": null)", 0},
        }) {
        SCOPED_TRACE(c.player);
        profile->InitSaveData();
        EXPECT_TRUE(
            PlayerInfoScript::Load(GameData(std::string(R"({"PlayerData": {"PlayerName": "p1", "TotalChatSent": 4, )") + c.player + "}}")));
        EXPECT_EQ(PlayerInfoScript::Player().PlayerName, "p1");
        EXPECT_EQ(PlayerInfoScript::Player().totalChatSent, 4);
        EXPECT_EQ(PlayerInfoScript::Player().FTETracker.size(), size_t(c.experiences));
    }
}

TEST_F(ProfileTest, OnlyALoadedProfileReplacesTheSavedOne)
{
    game.ExpectError("so it will not be saved");
    game.server.Change({{"client_data", "precious"}});
    int told = 0;
    for (const Value& unreadable : {GameData("{\"PlayerData\": {"), GameData("[1]"), GameData(R"({"PlayerData": 5})"), Value(),
             Value(ValueMap{{"player_data", ValueMap{}}})}) {
        PlayerInfoScript::Load(unreadable);
        EXPECT_TRUE(profile->IsInitialized);
        profile->SaveLK([&] { ++told; });
        game.Run(0.5);
    }
    EXPECT_EQ(told, 5);
    EXPECT_EQ(game.server.CountRequests(kSave), 0);
    EXPECT_EQ(Saved(), "precious");
}

TEST_F(ProfileTest, InterruptedAndRefusedSavesLoseNothing)
{
    ASSERT_TRUE(PlayerInfoScript::Load(GameData(PlayerInfoScript::Serialize())));
    int changes = 0, told = 0;
    const auto change = [&] {
        PlayerInfoScript::Player().SetExperience("changes", ++changes);
        profile->SaveLK([&] { ++told; });
    };
    change();
    EXPECT_TRUE(game.Until([&] { return told == 1; }));
    EXPECT_EQ(SavedCount("changes"), 1);

    for (Fault fault : {Fault(Fault::Cut), Fault::Raw("HTTP/1.1 500 X\r\nConnection: close\r\n\r\n{}"),
             Fault::Raw("HTTP/1.1 200 X\r\nConnection: close\r\n\r\nno JSON")}) {
        const int before = told;
        game.server.Fail(kSave, fault, 1);
        change();
        EXPECT_TRUE(game.Until([&] { return told == before + 1; }, 90)); // whoever waits goes on
        EXPECT_GE(SavedCount("changes"), 1);
        change();
        EXPECT_TRUE(game.Until([&] { return told == before + 2; }, 90));
        EXPECT_EQ(SavedCount("changes"), changes);
    }

    // Many at once: never two under way, so that none overtakes another; the last state is the one that stays.
    const int before = told, requests = game.server.CountRequests(kSave);
    for (int i = 0; i < 20; ++i) change();
    EXPECT_TRUE(game.Until([&] { return told == before + 20; }));
    EXPECT_EQ(game.server.CountRequests(kSave), requests + 2);
    EXPECT_EQ(SavedCount("changes"), changes);
}

TEST(Profile, ArrivesWithTheStart)
{
    Game game("front end");
    const Value known = game.server.Player();
    EXPECT_EQ(PlayerInfoScript::Resources().HardCurrency(), known["currencies"]["HardCurrency"].To<int64_t>());
    EXPECT_EQ(PlayerInfoScript::Player().RankXP(), known["rank_xp"].To<int64_t>());
    EXPECT_EQ(PlayerInfoScript::Resources().Wrestlers.Count(), known["superstars"].Count());
    EXPECT_FALSE(PlayerInfoScript::Resources().Tokens.empty());
}

TEST_F(ProfileTest, ASlowSaveIsNotOvertaken)
{
    ASSERT_TRUE(PlayerInfoScript::Load(GameData(PlayerInfoScript::Serialize())));
    int changes = 0, told = 0;
    for (Fault fault : {Fault::After(300), Fault(Fault::NoReply), Fault(Fault::Closed)}) {
        game.server.Fail(kSave, fault, 1);
        for (int save = 0; save < 2; ++save) {
            PlayerInfoScript::Player().SetExperience("changes", ++changes);
            profile->SaveLK([&] { ++told; });
            game.Frames(1);
        }
        EXPECT_TRUE(game.Until([&] { return told == changes; }, 90));
        game.server.Settle();
        EXPECT_EQ(SavedCount("changes"), changes) << fault.kind;
    }
}

TEST_F(ProfileTest, AFailureAfterOneSaveDoesNotHoldUpTheNext)
{
    game.ExpectError("a screen has gone");
    ASSERT_TRUE(PlayerInfoScript::Load(GameData(PlayerInfoScript::Serialize())));
    profile->SaveLK([] { throw std::runtime_error("a screen has gone"); });
    PlayerInfoScript::Player().SetExperience("changes", 1);
    profile->SaveLK();
    game.Run(1);
    EXPECT_EQ(SavedCount("changes"), 1);
}

TEST_F(ProfileTest, ADamagedElementLeavesItsNeighboursInPlace)
{
    ASSERT_TRUE(
        PlayerInfoScript::Load(GameData(R"({"PlayerData": {"SelectedConsumableIDs": [null, "potion"], "BlockedUsers_uuid": [5, "u2"],
        "BlockedUsers_name": ["Ann", "Bo"]}, "PVEProgressionData": {"AlreadyCollectedItems": ["a", {}, "b"]}})")));
    EXPECT_THAT(PlayerInfoScript::Player().SelectedConsumableIDs, ElementsAre("", "potion"));
    EXPECT_EQ(PlayerInfoScript::Player().BlockedUsers.Count(), 1);
    EXPECT_EQ(PlayerInfoScript::Player().BlockedUsers["u2"], "Bo");
    EXPECT_THAT(PlayerInfoScript::Progress().AlreadyCollectedItems, ElementsAre("a", "b"));
}

// The whole game, twice: what the server had confirmed is there after a start on which the profile came late and saves failed.
TEST(Profile, OutlivesABadConnection)
{
    static constexpr const char* kSave = "ic_multiplayer/set_client_data/";
    Value kept;
    {
        Game game("front end");
        PlayerInfoScript::Player().BlockUser("confirmed", "Ann");
        game.Run(1);
        game.server.Fail(kSave, Fault::Closed, 100);
        PlayerInfoScript::Player().BlockUser("lost", "Bo");
        game.Run(1);
        kept = Json::Parse(Json::Write(game.server.Player()));
    }
    Game game("", kept);
    game.server.Fail("/ic_multiplayer/multiplayer_game/", Fault::Closed, 1);
    SceneManager::Load("SpindleStartUpScene");
    ASSERT_TRUE(game.Until([] { return PlayerInfoScript::HasInstance(); }));
    PlayerInfoScript::Instance()->SaveLKForTutorialBlockComplete(); // too early: there is nothing but defaults yet
    ASSERT_TRUE(game.Until([] { return PlayerInfoScript::Instance()->IsInitialized; }, 60));
    EXPECT_TRUE(PlayerInfoScript::Player().IsUserBlocked("confirmed"));
    game.Run(2);
    EXPECT_THAT(game.server.Player()["client_data"].Text(), testing::HasSubstr("confirmed"));
}

TEST_F(ProfileTest, TheOldTimeOfTheDailyBagMovesWithOneWholeSave)
{
    ASSERT_TRUE(PlayerInfoScript::Load(GameData(R"({"PlayerData": {"DailyGachaLastReceivedTime": 77, "TotalChatSent": 4}})")));
    game.Run(1);
    const Value saved = Json::Parse(Saved())["PlayerData"];
    EXPECT_EQ(saved["DailyBagLastReceivedTime"].To<int>(), 77);
    EXPECT_EQ(saved["TotalChatSent"].To<int>(), 4) << "what is read after it";
    EXPECT_EQ(game.server.CountRequests(kSave), 1);
}
