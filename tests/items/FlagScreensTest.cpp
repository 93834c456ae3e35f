#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "engine/ui/Text.h"
#include "items/flags/FlagBonusController.h"
#include "items/flags/FlagManager.h"
#include "items/flags/FlagTileScript.h"
#include "items/flags/FlagUI.h"
#include "localserver/Answers.h"
#include "superstars/model/WrestlerItem.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/Legibility.h"
#include "tests/support/SharedClock.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"

namespace {

// The player's slots for flags, from the roster.
class FlagScreens : public HomeFixture {
public:
    explicit FlagScreens(const Value& player = {}) : HomeFixture(player) { OpenSlots(); }
    explicit FlagScreens(SystemLanguage language) : HomeFixture(language) { OpenSlots(); }

    void OpenSlots()
    {
        WaitForLeague();
        Tap("Roster");
        Tap("Mine/Flags");
        ASSERT_EQ(TopScreen(), "frontEnd_flag_slot_main");
    }
    static FlagManager& Owned() { return *PlayerInfoScript::Resources().playerFlagManager; }
    static int64_t Coins() { return PlayerInfoScript::Resources().SoftCurrency(); }
};

class Flags : public FlagScreens {
public:
    using FlagScreens::FlagScreens;
    void TestBody() override {}
};

class FlagWalk : public FlagScreens, public testing::WithParamInterface<SystemLanguage> {
public:
    FlagWalk() : FlagScreens(GetParam()) {}
};

} // namespace

TEST_P(FlagWalk, EveryPageCanBeRead)
{
    ExpectLegible(*this, "flag-slots");
    Press("Flag/Flag(Clone)");
    EXPECT_TRUE(ReadingPause::IsOn()) << "a double tap would pay for a better flag";
    Settle();
    ExpectLegible(*this, "flag-slot-actions");
    Tap("Actions/Info");
    ASSERT_EQ(TopScreen(), "frontEnd_flag_info");
    ExpectLegible(*this, "flag-info");
    Tap("Panel/Close");
    Tap("Flag/Flag(Clone)");
    Tap("Actions/Replace");
    ASSERT_EQ(TopScreen(), "frontEnd_flag_main");
    ExpectLegible(*this, "flags");
    Tap("Flies/Flag(Clone)");
    Tap("Flies/Flag(Clone)/Actions/Upgrade");
    Seconds(5);
    ASSERT_EQ(TopScreen(), "frontEnd_flag_upgraded");
    ExpectLegible(*this, "flag-upgraded");
    Tap("Buttons/Go");
    EXPECT_EQ(TopScreen(), "frontEnd_flag_main");
}
INSTANTIATE_TEST_SUITE_P(Languages, FlagWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& info) { return std::string(NameOf(info.param)); });

// ---- Bought, hoisted, made better

namespace {

struct Loss {
    const char* name;
    Fault fault;
    int times; // the game silently repeats a request without any answer
};
const Loss kLosses[] = {{"swallowed", Fault::NoReply, 2}, {"done, but the reply is cut off", Fault::CutAfter(0), 1}};

Ref<FlagTileScript> TileOf(std::string_view flag)
{
    for (const auto& tile : FindEvery<FlagTileScript>())
        if (tile->IsThisFlag(flag)) return tile;
    throw std::out_of_range("No tile shows " + std::string(flag));
}

} // namespace

// Each answer gets lost once. All is paid once, and there again after a restart.
TEST(FlagPages, KeepWhatIsPaidForWhateverGetsLost)
{
    for (const Loss& loss : kLosses) {
        SCOPED_TRACE(loss.name);
        Value kept;
        {
            Flags game;
            const int64_t coins = Flags::Coins();
            const auto lose = [&](const char* path, const std::function<void()>& ask) {
                game.server.Fail(path, loss.fault, loss.times);
                ask();
                ASSERT_TRUE(game.Until([] { return SimplePopupController::Instance()->IsActive(); }, 130)) << path;
                SimplePopupController::Instance()->OnClickYes();
                game.Seconds(4);
            };
            lose("flag/purchase_slot/", [&] { game.Press("Locked/Buy"); });
            EXPECT_EQ(Flags::Coins(), coins - 1500);
            game.Tap("Flag/Flag(Clone)");
            game.Tap("Actions/Replace");
            ASSERT_EQ(game.TopScreen(), "frontEnd_flag_main");
            lose("flag/purchase/", [&] { TileOf("Flag_Curtain")->OnUnlockFlag(); });
            lose("flag/equip/", [&] { TileOf("Flag_Curtain")->OnEquipFlag(); });
            lose("flag/upgrade/", [&] { TileOf("Flag_Curtain")->OnUpgradeFlag(); });
            EXPECT_EQ(game.TopScreen(), "frontEnd_flag_upgraded");
            EXPECT_EQ(Flags::Coins(), game.server.Player()["currencies"]["SoftCurrency"].To<int64_t>());
            game.server.Settle();
            kept = game.server.Player();
        }
        Flags again(kept);
        EXPECT_EQ(Flags::Owned().GetUserFlag("Flag_Curtain")->flagData->level, 2);
        EXPECT_TRUE(Flags::Owned().IsFlagEquiped(Flags::Owned().GetUserFlag("Flag_Curtain")));
    }
}

// ---- In the ring

namespace {

// What the player's first superstar takes from the opponent with three red gems.
int DamageOfThreeRedGems(const Value& player)
{
    Game game("front end", player);
    EXPECT_TRUE(game.Until([] { return !SpindleStartUpScene::Instance()->ShouldWaitForLeagueData; }));
    game.Seconds(2); // the home asks for posters then
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData> quest = QuestDataManager::Instance().GetData("Q_CAP_001");
    state.SetActiveQuest(quest, quest->Chapter());
    state.PlayerWrestlers[0] = PlayerInfoScript::Resources().Wrestlers[0];
    state.OpponentWrestlers[0] = New<WrestlerItem>(*quest->SetLoadout(), 1.0);
    game.server.NextBattle(R"({"seed": 7, "falling": "KRBGYP",
        "board": ["KRBGYPKR", "BGYPKRBG", "YPKRBGYP", "KRBGYPKR", "BGYPKRBG", "YPKRBGYP", "KRBGYPKR", "RRGRKRBG"]})");
    const Ref<BattleConnectionManager_R50> session = BattleConnectionManager_R50::Instance();
    session->AddListener<ServerActions>(
        {{ServerActions::Connected, BusHandler([](const BusMessage&) { SceneFlowManager::LoadBattleScene(); })}});
    session->SendEventMessage(ServerActions::Connect, BattleConnectionManager_R50::BattleType::Pve);
    EXPECT_TRUE(game.Until([&] { return session->IsBattleRunning() && session->isFinishedPlayerIntroAnim; }, 90));
    session->SendEventMessage(UserActions::SwapGems, std::string("2,7,3,7"));
    const Ptr<PlayerState> opponent = LKGame_R50::InRing(PlayerType::Opponent);
    EXPECT_TRUE(game.Until([&] { return opponent->HP() < opponent->MaxHP; }, 30));
    return opponent->MaxHP - opponent->HP();
}

} // namespace

TEST(FlagBuffs, SLOW_StrikeAsHardAsTheirTextPromises)
{
    const LocalServer fresh;
    const Value player = fresh.Player();
    player["active_moments"].List().clear(); // whose posters help, too
    player["flags"].Set("Flag_Towel", ValueMap{{"Level", 5}, {"STime", -1}, {"ETime", -1}});
    int promised = 0;
    {
        Flags game(player);
        const std::string text = TileOf("Flag_Towel")->bonuses->bonusTiles[0]->GetText(); // "All gems hit 12% harder", the figure in green
        std::sscanf(text.c_str(), "All gems hit <%*[^>]>%d", &promised);
        EXPECT_EQ(promised, 12) << text;
    }
    const double with = DamageOfThreeRedGems(player);
    player["flag_slots"][0].Set("equip", "");
    const double without = DamageOfThreeRedGems(player);
    EXPECT_GT(without, 100);
    EXPECT_NEAR(with, without * (1 + promised / 100.0), 3) << "each gem's part is rounded up";
}

TEST(PosterBuffs, SLOW_StrengthenThoseWhoWereThere)
{
    const LocalServer fresh;
    const Value player = fresh.Player();
    player["flag_slots"][0].Set("equip", "");
    player.Set("moments", ValueMap{{"Moment_Breakfast", ValueMap{{"Xp", 0}, {"Level", 6}, {"Rarity", 2}}}});
    const double with = DamageOfThreeRedGems(player);
    player["active_moments"].List().clear();
    EXPECT_NEAR(with, DamageOfThreeRedGems(player) * 1.08, 3) << "Gems hit 8% harder";
}

TEST(FlagPages, AFlagRunsOutAndIsOnOfferAgain)
{
    const SharedClock clock;
    const LocalServer fresh;
    const Value player = fresh.Player();
    const int64_t now = NowSeconds() * 1000;
    player["flags"].Set("Flag_Napkin", ValueMap{{"Level", 1}, {"STime", now - 1000}, {"ETime", now + 600'000}});
    player["flag_slots"].List().push_back(ValueMap{{"slot_id", "FlagSlot_Time"}, {"equip", "Flag_Napkin"}});
    Flags game(player);
    ASSERT_TRUE(Flags::Owned().IsFlagEquiped(Flags::Owned().GetUserFlag("Flag_Napkin")));
    game.server.Change([&](Value& player) { player["flags"]["Flag_Napkin"].Set("ETime", now); });
    Flags::Owned().GetUserFlag("Flag_Napkin")->UpdateEndTime(now);
    EXPECT_TRUE(game.Until([] { return !Flags::Owned().GetUserFlag("Flag_Napkin"); })) << "the server takes it away";
    game.Tap("Free"); // the slot stays
    ASSERT_EQ(game.TopScreen(), "frontEnd_flag_main");
    EXPECT_FALSE(TileOf("Flag_Napkin")->GetFlagUI()->isUnlocked);
}
