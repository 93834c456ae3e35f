// What no screen shows yet, or any more
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "factions/headquarters/FactionLockBoxInfoData.h"
#include "factions/headquarters/FactionStoreController.h"
#include "factions/home/EnvMovementDragDetector.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/AllianceUserData.h"
#include "factions/members/FactionPlayerProfileStats.h"
#include "tests/app/HomeFixture.h"
#include "ui/stack/UIManager.h"

struct FactionPartsTest : HomeSuite {};

TEST_F(FactionPartsTest, ThreeFiguresTellHowFarAMemberHasCome)
{
    const char* const sheet = "frontEnd_faction_details_lockbox_ruleset";
    UIManager::Instance()->QueuePush(
        sheet, New<ScreenInfo>(ScreenInfo{{"LockboxInfoData", FactionLockBoxInfoDataManager::Instance().GetData("1")}}));
    Settle();
    const Ref<SceneObject> stats =
        Instantiate(Template::Load("Prefabs/Profile/Stats"), FindObject(std::string(sheet) + "(Clone)/Panel/Content"));
    const auto member = New<AllianceUserData>();
    member->RosterCount = 12;
    member->PVPHighestNotoriety = 340;
    for (const bool isSmall : {true, false}) {
        stats->GetComponent<FactionPlayerProfileStatSlotController>()->Populate("So far", member, isSmall);
        Settle();
        Picture(isSmall ? "member-stats-small" : "member-stats");
        const Ref<SceneObject> root = FindBelow(*stats, isSmall ? "Small" : "Large");
        ASSERT_EQ(root->ChildCount(), 3);
        EXPECT_EQ(TextAt("Stats(Clone)/" + std::string(isSmall ? "Small" : "Large") + "/StatTile(Clone)/Label"), "The Road");
    }
}

TEST_F(FactionPartsTest, NobodyHasMadeTheStore)
{
    const std::string top = TopScreen();
    for (const char* name :
        {FactionStoreController::templateName, FactionWarehouseController::templateName, FactionItemPopupController::templateName})
        UIManager::Instance()->QueuePush(name);
    Settle();
    EXPECT_EQ(TopScreen(), top);
    EXPECT_THROW(SceneObject::Make("Store").AddComponent<FactionStoreController>().Setup(), std::logic_error);
}

TEST_F(FactionPartsTest, ADragIsNoticed)
{
    const Ref<EnvMovementDragDetector> area(&SceneObject::Make("Area").AddComponent<EnvMovementDragDetector>());
    PointerEvent event;
    area->OnBeginDrag(event); // nobody listens
    int drags = 0;
    area->callback = [&drags] { ++drags; };
    area->OnBeginDrag(event);
    EXPECT_EQ(drags, 1);
}

TEST_F(FactionPartsTest, ColorsThatCostNothingBelongToEveryFaction)
{
    AllianceManager& factions = *AllianceManager::Instance();
    for (const auto& [hex, cost] : {std::pair("FF0000", 0), {"00FF00", 5}, {"000000", 0}}) {
        AllianceColorData color;
        color.LoadFromDict(ValueMap{{"ColorHex", hex}, {"ColorCost", cost}});
        EXPECT_EQ(color.colorName, "Black");
        factions.ColorBlueprints.Add(color);
    }
    List<std::string> colors{"000000"};
    factions.AddFreeColors(colors);
    factions.ColorBlueprints.clear();
    EXPECT_EQ(AllianceManager::SerializeStringArray(colors), "[000000,FF0000]");
}

TEST_F(FactionPartsTest, ActionsOnceTookARank)
{
    AllianceManager& factions = *AllianceManager::Instance();
    EXPECT_EQ(factions.GetPiviledgeActions().Count(), 16);
    EXPECT_EQ(factions.GetMinimumRankForAction("kick"), 1);
    EXPECT_EQ(factions.GetMinimumRankForAction("sing"), -1);
    factions.SetRankPrivileges({{"sing", "2"}});
    EXPECT_EQ(factions.GetMinimumRankForAction("sing"), 1);
    factions.SetRankPrivileges();
}
