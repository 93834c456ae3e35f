#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/rules/BoostItem.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/scene/SceneObject.h"
#include "items/flags/FlagManager.h"
#include "items/flags/FlagSlotUI.h"
#include "items/flags/FlagUI.h"
#include "net/ICMultiplayer.h"
#include "superstars/SuperstarFixture.h"
#include "tests/support/Game.h"
#include "tutorial/TutorialController.h"
#include "tutorial/TutorialDataManager.h"

using enum FlagEffectType;

class Flags : public Superstars {
protected:
    // In these texts "soon" stands for a moment 100 seconds from now.
    static FlagManager& Hold(std::string state)
    {
        for (size_t at; (at = state.find("soon")) != state.npos;)
            state.replace(at, 4, std::to_string(TFUtils::EpochTimeMillis() + 100'000));
        Resources().InitUserFlags(Json::Parse(state));
        return *Resources().playerFlagManager;
    }
    static Ptr<FlagData> Row(std::string_view id, int level = 1) { return FlagDataManager::Instance().GetFlag(id, level); }
    static Ptr<FlagSlotData> SlotRow(std::string_view id) { return FlagSlotDataManager::Instance().GetSlot(id); }
    template <class T>
    static std::string IDs(const List<Ptr<T>>& rows)
    {
        std::string ids;
        for (const Ptr<T>& row : rows) ids += (ids.empty() ? "" : " ") + row->ID;
        return ids;
    }

    TableRows boosts{"BoostDataManager", R"([{"ID": "weak", "BuffType": "Move_Dmg_Perc", "BoostResultValue1": "10"},
        {"ID": "strong", "BuffType": "Move_Dmg_Perc", "BoostResultValue1": "15"}, {"ID": "fast", "BuffType": "BattleSpeedUp"}])"};
    TableRows flags{"FlagDataManager", R"([
        {"ID": "plain", "Level": 1, "ETy": "PVE", "Boost": ["weak", "fast"], "Desc": "plain text"},
        {"ID": "plain", "Level": 3, "ETy": "PVE", "Currency": ["Unknown"], "Cost": [1]},
        {"ID": "plain", "Level": 2, "ETy": "PVE", "Currency": ["SoftCurrency"], "Cost": [50]},
        {"ID": "spare", "Level": 1, "ETy": "PVE"},
        {"ID": "offer", "Level": 1, "ETy": "PVE"},
        {"ID": "boss", "Level": 1, "ETy": "FACTION_BOSS", "Boost": ["strong"], "Desc": "boss text"},
        {"ID": "hour", "Level": 1, "ETy": "VERSUS", "DTy": "Time", "DMinute": 60, "SpecificBookId": ["B1"]},
        {"ID": "minute", "Level": 1, "ETy": "FACTION_BOSS", "DTy": "Time", "DMinute": 1, "TimeDeductType": 1},
        {"ID": "over", "Level": 1, "ETy": "PVE", "DTy": "Time", "STime": "2001-01-01T00:00:00", "ETime": "2001-01-02T00:00:00"}])"};
    TableRows slots{"FlagSlotDataManager", R"([
        {"ID": "boss", "ETy": "FACTION_BOSS", "ULvl": 9999}, {"ID": "pve", "ETy": "PVE", "Currency": ["SoftCurrency"], "Cost": [50]},
        {"ID": "pveTimed", "ETy": "PVE", "DTy": "Time"}, {"ID": "versusTimed", "ETy": "VERSUS", "DTy": "Time"}])"};
};

TEST_F(Flags, TheListOffersWhatIsNeitherEquippedNorExpired)
{
    FlagManager& manager = Hold(R"({"flags": {"plain": {"Level": 1}, "spare": {"Level": 1}, "hour": {"Level": 1, "ETime": soon}},
        "slots": [{"slot_id": "pve", "equip": "plain"}]})");
    const auto entries = manager.GetAllAvailableFlag(PVE, FlagDurationType::Permanent);
    ASSERT_EQ(entries.Count(), 2);
    EXPECT_TRUE(entries[0]->userFlagData == manager.GetUserFlag("spare") && entries[0]->isUnlocked && entries[0]->viewed);
    EXPECT_TRUE(entries[1]->userFlagData->IsThisFlag("offer") && !entries[1]->isUnlocked && !entries[1]->viewed);
    EXPECT_TRUE(manager.GetAllAvailableFlag(PVE, FlagDurationType::Time).empty()) << "its sale is over";

    EXPECT_EQ(FlagUI(Row("hour")).GetFlagTimeLeftSeconds(), 3600);
    EXPECT_LT(FlagUI(Row("over")).GetFlagTimeLeftSeconds(), 0);
    EXPECT_EQ(manager.GetAllAvailableFlag(VERSUS, FlagDurationType::Time)[0]->GetFlagTimeLeftSeconds(), 100);
    EXPECT_EQ(IDs(manager.GetAllAvailableSlot()), "versusTimed pve boss");
    Seconds(101);
    EXPECT_TRUE(manager.GetAllAvailableFlag(VERSUS, FlagDurationType::Time).empty());
    EXPECT_EQ(IDs(manager.GetAllAvailableSlot()), "pve boss");
}

TEST_F(Flags, LevelsAndSlotsHaveTheirPrice)
{
    Hold("{}");
    EXPECT_EQ(FlagManager::GetNextLevelFlag(*Row("plain")), Row("plain", 2));
    EXPECT_TRUE(FlagManager::IsFlagMaxLevel(*Row("plain", 3)));
    for (const int coins : {49, 50}) {
        Resources().SetCurrencyInventory({{"SoftCurrency", coins}});
        EXPECT_EQ(FlagUI(Row("plain")).IsAbleToUpgradeForSort(), coins == 50);
        EXPECT_EQ(FlagManager::IsEnoughCurrencySlot(*SlotRow("pve")), coins == 50);
    }
    EXPECT_FALSE(FlagManager::IsEnoughCurrencyFlag(*Row("plain", 3))) << "an unknown currency";
    EXPECT_FALSE(FlagManager::IsEnoughCurrencySlot(*SlotRow("boss"))) << "no price";
    EXPECT_TRUE(FlagManager::IsEnoughLevelSlot(*SlotRow("pve")));
    EXPECT_FALSE(FlagManager::IsEnoughLevelSlot(*SlotRow("boss")));
}

TEST_F(Flags, ABattleSeesThoseOfItsMode)
{
    FlagManager& manager = Hold(R"({"flags": {"plain": {"Level": 1}, "boss": {"Level": 1}},
        "slots": [{"slot_id": "pve", "equip": "plain"}, {"slot_id": "boss", "equip": "boss"}]})");
    EXPECT_EQ(IDs(manager.GetUserFlagIcon(PVE)), "plain");
    EXPECT_EQ(manager.GetUserFlagBoostsForSpeedUp(PVE).Count(), 1);
    EXPECT_TRUE(manager.GetUserFlagBoosts(FACTION_BOSS).empty() && manager.GetUserFlagIcon(FACTION_BOSS).empty());
    EXPECT_EQ(manager.GetUserFlagDec(FACTION_BOSS), List<std::string>{"boss text"});
    EXPECT_EQ(IDs(manager.GetUserFlagBoostsForReplay()), "strong fast");
    EXPECT_EQ(manager.GetAIFlagDec(VERSUS), (List<std::string>{"plain text", "boss text"}));

    const UserFlagData forOneBook(Row("hour"));
    EXPECT_TRUE(forOneBook.GetFlagicon("B1") && forOneBook.GetFlagicon(""));
    EXPECT_FALSE(forOneBook.GetFlagicon("B2"));
}

TEST_F(Flags, OpponentsAndReplaysReadWhatIsWritten)
{
    FlagManager& manager = Hold(R"({"flags": {"plain": {"Level": 1}, "hour": {"Level": 1, "ETime": soon}},
        "slots": [{"slot_id": "pve", "equip": "plain"}, {"slot_id": "versusTimed", "equip": "hour"}]})");
    const FlagManager opponent(Json::Parse(manager.GenerateVersusFlagData()));
    const FlagManager replay(manager.GenerateFlagDataForSaveReplay(VERSUS));
    EXPECT_EQ(IDs(opponent.GetUserFlagIcon(VERSUS)), "hour");
    EXPECT_FALSE(opponent.GetUserFlag("plain") || opponent.GetFlagSlot("pve"));

    Seconds(101);
    EXPECT_TRUE(opponent.GetUserFlagIcon(VERSUS).empty());
    EXPECT_EQ(IDs(replay.GetUserFlagIcon(VERSUS)), "hour");
    EXPECT_EQ(manager.GenerateVersusFlagData(), R"({"slots":[],"flags":{}})");
}

TEST_F(Flags, ChangesHappenOnceAndShowInTheSlot)
{
    FlagManager& manager = Hold("{}");
    int added = 0;
    const FlagManager::FlagListener count = [&](Ptr<UserFlagData>) { ++added; };
    manager.SubscribeNewFlagAddedEvent(count);
    manager.SubscribeNewFlagAddedEvent(count);
    const auto flag = New<UserFlagData>(Row("plain"));
    manager.AddFlag(flag);
    manager.AddFlag(New<UserFlagData>(Row("plain", 2)));
    manager.UnsubscribeNewFlagAddedEvent(count);
    manager.AddFlag(New<UserFlagData>(Row("spare")));
    EXPECT_EQ(added, 1);
    EXPECT_EQ(manager.userFlags.Count(), 2);

    const Ptr<FlagSlot> slot = manager.AddFlagSlot(SlotRow("pve"));
    EXPECT_FALSE(manager.AddFlagSlot(SlotRow("pve")));
    slot->EquipFlagToSlot(flag);
    EXPECT_FALSE(manager.UpdateFlagDataToNewLevel(Row("offer")));
    manager.UpdateFlagDataToNewLevel(Row("plain", 2));
    EXPECT_EQ(slot->GetSlotIcon(""), Row("plain", 2));

    manager.UpdateExpireFlag(manager.GetUserFlag("spare"), slot, false);
    EXPECT_TRUE(FlagSlotUI(slot, true).IsSlotEquipFlag(*flag)) << "another flag's end leaves it alone";
    manager.UpdateExpireFlag(flag, slot, true);
    EXPECT_FALSE(slot->IsEquipingFlag());
}

TEST_F(Flags, WhatHasFlownToItsEndIsNotOfferedAsOwned)
{
    FlagManager& manager = Hold("{}");
    const int64_t now = TFUtils::EpochTimeMillis();
    const auto flag = New<UserFlagData>("minute", 1, now - 100'000, now + 100'000, 60'000, now - 61'000);
    manager.AddFlag(flag);
    const Ptr<FlagSlot> slot = manager.AddFlagSlot(SlotRow("boss"));
    slot->EquipFlagToSlot(flag);
    manager.UpdateExpireFlag(flag, slot, true);
    EXPECT_FALSE(slot->IsEquipingFlag());
    for (const Ptr<FlagUI>& entry : manager.GetAllAvailableFlag(FACTION_BOSS, FlagDurationType::Time)) EXPECT_FALSE(entry->isUnlocked);
}

// The first flag is flown without the server, whichever tile is pressed: its steps name flag and slot.
TEST_F(Flags, ATutorialFliesTheFirstFlagByItself)
{
    const TableRows steps("TutorialDataManager", R"([
        {"State": "PerkR24_Step4_ForceTapUnlockButton", "Block": "PerkR24", "Target": "PerkR24:Slot,pve"},
        {"State": "PerkR24_Step10_ForceTapUnlockFlag", "Target": "PerkR24:Flag,plain"},
        {"State": "PerkR24_Step14_ForceTapEquipFlag", "Target": "PerkR24:Flag,plain", "EndState": true}])");
    FlagManager& manager = Hold("{}");
    Resources().AddCurrencyToInventoryLocal("SoftCurrency", 1000, nullptr);
    const int64_t coins = Resources().SoftCurrency();
    SceneObject::Make("Tutorials").AddComponent<TutorialController>();
    PlayerInfoScript::State().ActiveTutorialState = TutorialDataManager::Instance().GetData(FlagManager::tutorialStepForFlag);

    manager.UnlockFlagSlot(SlotRow("pve"));
    manager.PurchaseFlag(Row("offer"));
    manager.UpgradeFlag(Row("plain", 2));
    manager.EquipFlag(nullptr, nullptr);
    ASSERT_TRUE(manager.GetFlagSlot("pve"));
    EXPECT_EQ(manager.GetFlagSlot("pve")->GetSlotIcon(""), Row("plain", 2));
    EXPECT_EQ(Resources().SoftCurrency(), coins - 100) << "the slot and the second level cost 50 each";
}

TEST(FlagMessages, TheFlagsComeOnceThePlayerIsThere)
{
    Game game("front end");
    ASSERT_TRUE(game.Until([] { return !SpindleStartUpScene::Instance()->ShouldWaitForPerkData; }));
    EXPECT_TRUE(PlayerInfoScript::Resources().playerFlagManager);

    PlayerInfoScript::Resources().playerFlagManager = nullptr;
    SpindleSessionManager::Instance()->IsPlayerDataInitDone = false;
    ICMultiplayer::Instance()->UpdateMessagesHandler(std::string(R"([20001, 0, {"flags": {}, "slots": []}])"));
    game.Frames(30);
    EXPECT_FALSE(PlayerInfoScript::Resources().playerFlagManager) << "the profile that loads now would replace it";
    SpindleSessionManager::Instance()->IsPlayerDataInitDone = true;
    game.Frames(3);
    EXPECT_TRUE(PlayerInfoScript::Resources().playerFlagManager);
}
