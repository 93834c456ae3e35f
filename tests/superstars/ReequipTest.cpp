/*
 * Changes one superstar through the game's screens and requests, against a test server: his moves,
 * trainers, mentor, skin, health and rarity. The small actions of the fixture are handed with
 * their server paths to ExpectSameWhateverGetsLost, while Kept and Known put the server's side and
 * the game's side into text that can be compared. The other tests make a change, wait with Settle
 * or Until, and read the outcome from PlayerInfoScript. What a test prepares on the server through
 * server.Change reaches the game by a Restart, unless the test sets the game's side as well, as
 * Hurt does.
 */
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "core/InputLock.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/EquipmentRequests.h"
#include "net/ICMultiplayer.h"
#include "store/purchase/StoreData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/HealingManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/moves/MoveTileCell.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/TPTableData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/RosterSkinSelectController.h"
#include "superstars/skins/RosterSkinSelectTileScript.h"
#include "superstars/trainers/EntourageChange.h"
#include "tests/app/ChangesFixture.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

// Everything that can be changed about a superstar, in one evening.
class ReequipTest : public ChangesFixture {
public:
    // Looked up at every call and not stored, because a pointer kept over a Restart could belong
    // to the state before it.
    static Ptr<WrestlerItem> Soup() { return PlayerInfoScript::Resources().GetWrestlerFromGroupId("SS_104"); }
    static Ptr<WrestlerItem> Of(const char* group) { return PlayerInfoScript::Resources().GetWrestlerFromGroupId(group); }
    // The screen expects the tile that was tapped, so a cell is filled by hand with the superstar
    // and his first innate move.
    void Upgrade()
    {
        const auto cell = New<MoveTileCell>();
        cell->wrestler = Soup();
        cell->ability = Soup()->InnateCards[0];
        Open("frontEnd_roster_move_upgrade", {{"moveTile", cell}});
        Press("Pools/Color");
        Seconds(2);
        Press("Buttons/Upgrade");
    }
    void ChangeMove()
    {
        Open("frontEnd_roster_move_equip", {{"wrestler", Soup()}, {"ability", Soup()->InnateCards[2]}});
        Press("Places/frontEnd_tile_move(Clone)");
    }
    // Places count from 0, so this is the second one. Trainer and mentor go through the same call
    // and differ in the place alone.
    void SetTrainer() { EntourageChange::Send(Soup(), 1, Of("SS_109"), nullptr); }
    void SetMentor() { EntourageChange::Send(Soup(), EntourageChange::kMentorPlace, Of("SS_110"), nullptr); }
    // Calls the handler for the confirmed purchase directly, so there is no question to answer on
    // the way.
    void BuySkin() { SkinTile(2)->OnClickUnlockConfirmed(); }
    void Heal() { HealingManager::Instance()->HealWrestlerWithHealthPacks(Soup(), nullptr); }

    Ref<RosterSkinSelectTileScript> SkinTile(int place)
    {
        Open("frontEnd_roster_skin_select", {{"wrestler", Soup()}});
        return UIManager::Instance()->GetScreen<RosterSkinSelectController>()->SkinTiles()[place];
    }

    // What the server keeps of it, with all that was paid.
    std::string Kept() override
    {
        // Lets the server finish what is under way, or the text could miss a change that is about
        // to be stored.
        server.Settle();
        // The balances are part of the text so that a second payment shows even when the superstar
        // himself looks right.
        std::string kept = Json::Write(server.Player()["currencies"]) + Json::Write(server.Player()["colors"]);
        // Compares named fields instead of the whole superstar. HPUpdatedTime stays out, as a
        // moment in time would differ from run to run.
        for (const Value& superstar : server.Player()["superstars"].List())
            if (superstar["UniqueID"].To<int>() == Soup()->UniqueId)
                for (const char* part : {"InnateCards", "Loadout", "TrainerIDs", "SkinID", "SkinsOwned", "SS_TP_Pool", "CurrentHP"})
                    kept += std::string("\n") + part + " " + Json::Write(superstar[part]);
        return kept;
    }
    // And what the game knows.
    std::string Known() override
    {
        const Ptr<WrestlerItem> soup = Soup();
        // Health goes in as 1 for full and 0 for anything less, so the text doesn't depend on the
        // exact number.
        std::string known = std::string(soup->EquipedSkinVisual->ID) + " " + std::to_string(soup->GetCurrentHP() == soup->HP());
        // Empty places in the set are null and are skipped; the rest keep their order, so two
        // moves that changed places give a different text.
        for (const Ptr<AbilityItem>& move : soup->AbilitySet)
            if (move) known += " " + std::string(move->GetID()) + ":" + std::to_string(move->AbilityLevel());
        for (const std::string& trainer : soup->GetTrainerIDs()) known += " " + trainer;
        return known + " " + std::to_string(PlayerInfoScript::Resources().SoftCurrency());
    }
    // Sets both sides to the same health and the same HPUpdatedTime. If the server still held the
    // old health, its view and the game's would differ before any healing began.
    void Hurt()
    {
        Soup()->SetCurrentHP(1);
        server.Change([](Value& player) {
            for (const Value& superstar : player["superstars"].List())
                if (superstar["UniqueID"].To<int>() == Soup()->UniqueId) {
                    superstar.Set("CurrentHP", 1);
                    superstar.Set("HPUpdatedTime", Soup()->HPUpdatedTime);
                }
        });
    }
};

TEST_F(ReequipTest, ARestartFindsAllOfItAndNothingIsPaidTwice)
{
    // The entourage path stands here twice, once with a trainer and once with a mentor. Hurt has
    // to come before Heal in the same action, since a superstar at full health gives the packs
    // nothing to do.
    ExpectSameWhateverGetsLost(
        {
            {"lk_superstars/superstar/upgrade_move/", [this] { Upgrade(); }},
            {"lk_superstars/superstar/assign_active_moves/", [this] { ChangeMove(); }},
            {"lk_superstars/superstar/r45/update_entourage/", [this] { SetTrainer(); }},
            {"lk_superstars/superstar/r45/update_entourage/", [this] { SetMentor(); }},
            {"lk_inventory/purchase_item/", [this] { BuySkin(); }},
            {"lk_superstars/r9/superstar/heal_max/", [this] { Hurt(), Heal(); }},
        },
        {Fault::Closed, Fault::Cut});
    EXPECT_EQ(Soup()->EquipedSkinVisual->ID, "Suit_104");
    EXPECT_EQ(Soup()->GetTrainerIDs()[1], Of("SS_109")->Form->ID);
}

// Each of these costs something, so each has to be worth it.
TEST_F(ReequipTest, NothingThatIsPutOnMakesASuperstarWeaker)
{
    // Gives talent, greatest health and then the damage of each colour, in a fixed order, so that
    // the lists before and after a step can be compared number by number. The preview boosts are
    // renewed first, or the buffs would be those of the step before.
    const auto strength = [] {
        BoostController& boosts = *BoostController::Instance();
        boosts.UpdatePreviewBoosts({Soup()}, {}, /*isFightCard=*/false, nullptr);
        // A superstar without buffs may have no list at all; an empty one lets the damage be
        // reckoned from his own stats.
        const BuffList buffs = boosts.GetPreviewBuffs(PlayerType::User, Soup()->Form->GroupID()).value_or(BuffList());
        List<int> numbers{Soup()->Talent(), boosts.GetWrestlerHealthBoost(*Soup(), /*max=*/true, /*isOpponent=*/false, false)};
        for (const GemType color : kColors)
            numbers.Add(ToInt(BoostController::GetBoostPreviewEffectR15(
                buffs, {.effect = BuffEffectType::GemDamage, .input = float(Soup()->GetStatForGemType(color)), .gem = color})
                    .value));
        return numbers;
    };
    BeltRuneManager_R39& belts = *PlayerInfoScript::Resources().GetBeltRuneManager();
    // Puts on one piece, the first that is not worn and matches an empty slot of his belt; medals
    // are the runes of type Skill. Finding none is a failure, because the step would otherwise
    // pass without having changed a thing.
    const auto putOn = [&](bool isMedal) {
        for (const Ptr<BeltSlot_R39>& slot : belts.GetSsBelt(*Soup())->Slots)
            for (const auto& [id, rune] : belts.runeDict)
                if (slot->SlotStatus == BeltSlotStatus::Empty && !rune->IsEquiped() && rune->data->SlotID == slot->SlotID &&
                    (rune->Type == RuneType::Skill) == isMedal)
                    return belts.EquipRune(rune, nullptr, belts.GetSsBelt(*Soup()), nullptr);
        ADD_FAILURE() << "nothing fits";
    };
    // Fetches the runes before the steps begin, since putOn searches runeDict.
    Multiplayer::GetBeltRuneData()->Execute();
    Settle();
    // The order matters: plates and medals go into the slots of the belt that the first step puts
    // on. Nothing is taken off in between, so each step is measured on top of those before it.
    const struct {
        const char* name;
        std::function<void()> make;
    } steps[] = {
        {"a belt", [&] { Multiplayer::EquipBelt("belt-2", std::string(Soup()->Form->ID), true, nullptr)->Execute(); }},
        {"a plate", [&] { putOn(/*isMedal=*/false); }},
        {"a medal", [&] { putOn(/*isMedal=*/true); }},
        {"a trainer", [] { EntourageChange::Send(Soup(), 2, Of("SS_109"), nullptr); }},
        {"a mentor", [] { EntourageChange::Send(Soup(), EntourageChange::kMentorPlace, Of("SS_110"), nullptr); }},
        {"a flag", [] { Multiplayer::UpgradeFlag("Flag_Towel", 2)->Execute(); }},
        {"a moment poster",
            [] { Multiplayer::LevelUpMomentPoster("Moment_Breakfast", ValueMap{{std::string(Soup()->Form->ID), 20}})->Execute(); }},
    };
    for (const auto& step : steps) {
        const List<int> before = strength();
        step.make();
        Settle();
        const List<int> after = strength();
        // Equal numbers are allowed, as a step may raise one of them and leave the others alone.
        for (size_t i = 0; i < before.size(); ++i) EXPECT_GE(after[i], before[i]) << step.name << ", number " << i;
    }
}

TEST_F(ReequipTest, AMoveIsUpgradedAlsoWhenItsScreenWasLeft)
{
    const int before = Soup()->InnateCards[0]->AbilityLevel();
    server.Fail("lk_superstars/superstar/upgrade_move/", Fault::Cut, 1);
    Upgrade();
    Seconds(2);
    // Leaves while the upgrade is still unanswered. The level stays as it was until the answer
    // gets through, and must then rise although the screen that asked is gone.
    UIManager::Instance()->TopScreen()->Back();
    Seconds(2);
    EXPECT_EQ(Soup()->InnateCards[0]->AbilityLevel(), before);
    AnswerUntilHeard();
    Settle();
    EXPECT_GT(Soup()->InnateCards[0]->AbilityLevel(), before);
}

TEST_F(ReequipTest, ATrainerWhoMovesLeavesHisPlace)
{
    SetTrainer();
    Settle();
    // The same trainer is sent to place 0 while he still stands at place 1. He can't fill both, so
    // the old place must end up empty.
    EntourageChange::Send(Soup(), 0, Of("SS_109"), nullptr);
    Settle();
    EXPECT_EQ(Soup()->GetTrainerIDs()[0], Of("SS_109")->Form->ID);
    EXPECT_EQ(Soup()->GetTrainerIDs()[1], "");
}

// The popup only chooses; the hub below it evolves the superstar once the popup has gone.
TEST_F(ReequipTest, ShardsOfOthersCarryASuperstarUp)
{
    int points = 0; // that bring a move to its cap
    const Ptr<TPTableData> prices = TPTableDataManager::Instance().GetData(std::to_string(Soup()->Form->Rarity()));
    // GetCost counts levels from 0 and the loop from 1, hence the minus one. With a cap of 4 the
    // sum is GetCost(0) + GetCost(1) + GetCost(2).
    for (int level = 1; level < AbilityItem::GetAbilityLevelCap(*Soup()); ++level) points += int(prices->GetCost(level - 1));
    server.Change([&](Value& player) {
        for (const Value& superstar : player["superstars"].List()) {
            if (superstar["UniqueID"].To<int>() != Soup()->UniqueId) continue;
            // Experience, moves, currency and tokens are all provided in plenty, which leaves
            // shards as the thing to be found.
            superstar.Set("Xp", 100000);
            for (const Value& move : superstar["InnateCards"].List()) move.Set("Xp", points);
        }
        player["currencies"].Set("SoftCurrency", 1000000);
        for (const auto& [token, amount] : player["tokens"].Map()) player["tokens"].Set(token, 99);
    });
    // The game has its own copy of the player, so it must start again to see what was changed on
    // the server.
    Restart();
    WaitForLeague();
    Open("frontEnd_roster_ss", {{"wrestler", Soup()}});
    Tap("Tabs/Details");
    const int before = Soup()->GetIntRarity(), given = Of("SS_108")->GetAmountOfShard();
    Open("shards_conversion_popup_r56", {{"SS_Key", Soup()}});
    Press("Count/Max");
    Tap("Foot/Go");
    SimplePopupController::Instance()->OnClickYes();
    EXPECT_TRUE(Until([&] { return Soup()->GetIntRarity() == before + 1; }, 30));
    // The conversion fills up exactly what was lacking: evolving uses up all his shards, and none
    // that came from SS_108 are left over.
    EXPECT_EQ(Soup()->GetAmountOfShard(), 0);
    EXPECT_EQ(Of("SS_108")->GetAmountOfShard(), given - 20); // two for one
    // After another start the state comes from the server, so equal texts show that the evolution
    // was stored there too.
    const std::string known = Known();
    Restart();
    EXPECT_EQ(Known(), known);
}

TEST_F(ReequipTest, WhoHasNoHealthPackIsAskedOnceForCash)
{
    server.Change([&](Value& player) { player["currencies"].Set("HealthPack", 0); });
    Restart();
    // Comes after the Restart, so that the wound is set on the state the test goes on with.
    Hurt();
    Open("frontEnd_roster_ss", {{"wrestler", Soup()}});
    const int64_t cash = PlayerInfoScript::Resources().HardCurrency();
    const Ptr<StoreData> offer = StoreDataManager::Instance().GetData(HealingManager::kPackOffer);
    Tap("Panel/Heal");
    // The offer appears in the panel itself. A popup here, or after buying, would be a second
    // question about the same cash.
    EXPECT_FALSE(SimplePopupController::Instance()->IsActive());
    Picture("cash");
    Press("Panel/Buy");
    EXPECT_TRUE(Until([&] { return Soup()->GetCurrentHP() == Soup()->HP(); }));
    Settle();
    EXPECT_FALSE(SimplePopupController::Instance()->IsActive());
    EXPECT_EQ(PlayerInfoScript::Resources().HardCurrency(), cash - offer->CurrencyCountFrom);
    // The bought pack is used for the healing at once, so the count is back at 0 while the cash
    // has gone down by one offer's price.
    EXPECT_EQ(PlayerInfoScript::Resources().HealthPack(), 0);
}
