#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "battle/preparation/SuperstarInfoCard.h"
#include "battle/results/RewardManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeam_r28.h"
#include "factions/invasion/attack/InvasionMapSetDefensiveTeamPopupDetail_r28.h"
#include "factions/invasion/city/InvasionMapCylinderController_r28.h"
#include "factions/invasion/city/InvasionMapCylinderStackController_r28.h"
#include "factions/invasion/city/InvasionMapNodeInfoTileScript_r28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/FactionInvasionTeamManager_R28.h"
#include "factions/invasion/InvasionMapData_R28.h"
#include "factions/invasion/InvasionRequests.h"
#include "factions/invasion/InvasionTeam_r28.h"
#include "factions/invasion/map/InvasionMapCityController_R28.h"
#include "factions/invasion/map/InvasionMapController_R28.h"
#include "factions/invasion/map/InvasionMapUIController_R28.h"
#include "factions/invasion/shared/InvasionMembersCellController_r28.h"
#include "localserver/Call.h"
#include "localserver/people/Person.h"
#include "localserver/RunningWeeks.h"
#include "net/RequestBuilder.h"
#include "store/StoreRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tests/factions/FactionMember.h"
#include "tests/support/SharedClock.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

// The player is in a faction, and an invasion has come as far as the name of the phase says.
class InvasionCityTest : public FactionMember {
public:
    void Begin(const char* phase)
    {
        ASSERT_TRUE(Begins(RunningWeeks::HoursUntil(std::string("InvasionDetail.") + phase)));
        WaitForLeague();
        FactionInvasionManager_R28::Instance()->StartCalculateInvasion();
        FactionInvasionManager_R28::Instance()->GetInvasionData();
        Settle();
        if (FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation)
            Multiplayer::ExecuteWithBlocking(Multiplayer::JoinInvasionTeam(Faction(7).Id(), 0));
        ASSERT_TRUE(Until([] { return FactionInvasionManager_R28::IsInTeam(); }, 5));
        Multiplayer::ExecuteWithBlocking(Multiplayer::GetMapData());
        ASSERT_TRUE(Until([] { return bool(Map()); }, 5));
        Settle();
    }
    static Ptr<InvasionMapData_R28> Map() { return PlayerInfoScript::Instance()->invasionMapData_R28; }
    static void OpenCity(const Ptr<InvasionElementData_R28>& city)
    {
        Open("frontEnd_invasion_cylinder_r28", {{"MenuType", MenuType::Invasion_BattleMapCityCylinder}, {"InvasionElementData", city}});
        ASSERT_TRUE(Reaches("frontEnd_invasion_slot_info_r28"));
        Settle();
        Seconds(3);
    }
    static void OpenPlaces(const char* button)
    {
        Press(button);
        ASSERT_TRUE(Reaches("frontEnd_invasion_set_defensive_r28", 5));
        Settle();
    }
    static InvasionMapSetDefensiveTeam_r28& Places() { return *UIManager::Instance()->GetScreen<InvasionMapSetDefensiveTeam_r28>(); }
    // Out of the roster, as the player does.
    static void ChooseTeam()
    {
        for (int place = 1, places = Places().TeamSize(); place <= places; ++place) {
            Places().OnBookButtonPressed(place);
            ASSERT_TRUE(Reaches("frontEnd_roster_default", 5));
            Settle();
            for (const auto& tile : UIManager::Instance()->TopScreen()->GetComponentsBelow<WrestlerTileScript>())
                if (tile->Wrestler && !tile->Wrestler->IsInjured() && tile->TileMode == WrestlerTileMode::RosterInventory) {
                    tile->OnClickPortrait();
                    break;
                }
            ASSERT_TRUE(Reaches("frontEnd_invasion_set_defensive_r28", 5));
            Settle();
        }
    }
    static void PressFight()
    {
        Press("Foot/Fight");
        ASSERT_TRUE(Reaches("frontEnd_invasion_popup_r28", 5)); // the winner will have to stay there
        Settle();
        Press("Buttons/Ok");
    }
    void Fight(bool wins)
    {
        server.NextBattle(wins ? R"({"seed": 7, "health": [100, 1]})" : R"({"seed": 7, "health": [1, 100]})");
        PressFight();
        WaitForBattle();
        PlayMatch();
    }
    // The first button leads back to the city, or to its places when there is somebody left.
    static void LeaveResults()
    {
        for (int i = 0; i < 12 && SceneFlowManager::InBattleScene(); ++i) {
            Seconds(2);
            for (const char* button : {"Buttons/Ok", "Bar/Big"}) // first what the server had no answer for
                if (IsShown(button)) {
                    Press(button);
                    break;
                }
        }
        ASSERT_TRUE(Until([] { return bool(FindOnStack<InvasionMapCylinderStackController_r28>()); }, 90)) << TopScreen();
        Settle();
        Seconds(2);
    }
    static InvasionSlotStatus LastPlace() { return PlayerInfoScript::State().InvasionSlot->SlotStatus(); }
    // One of others, next to the player's land.
    static Ptr<InvasionElementData_R28> CityInReach()
    {
        for (const int position : {2, 3})
            for (int index = 1; index < 5; ++index)
                if (const auto city = Map()->FindOnMap(position, index); city && city->isCanAttack && !city->IsDefenseTeam()) return city;
        return nullptr;
    }

private:
    // A minute past the hour, when nobody else has taken the place that a test attacks.
    struct EarlyClock : SharedClock {
        EarlyClock() { Set(Clock::DeviceMicroseconds() / 3'600'000'000 * 3'600'000'000 + 60'000'000); }
    };
    const EarlyClock m_clock;
};

TEST_F(InvasionCityTest, AnAttackLeadsIntoTheRingAndBack)
{
    Begin("BattleStart");
    const std::string city = CityInReach()->ElementID();
    InvasionMapUIController_R28::Open();
    ASSERT_TRUE(Reaches(InvasionMapUIController_R28::prefabName));
    Settle();
    InvasionMapController_R28::Instance()->FindCity(city)->OnClickCity();
    Settle();
    Press("Buttons/Go");
    ASSERT_TRUE(Reaches("frontEnd_invasion_slot_info_r28"));
    Settle();
    OpenPlaces("Panel/Buttons/Go");
    GoBack();
    OpenPlaces("Panel/Buttons/Go");
    Press("Foot/Fight"); // nobody is there yet
    ASSERT_TRUE(Reaches("frontEnd_roster_default", 5));
    GoBack();
    ChooseTeam();
    Picture("invasion-attack");
    Fight(/*wins=*/false);
    LeaveResults();
    ASSERT_TRUE(Reaches("frontEnd_invasion_set_defensive_r28")); // to try again
    Settle();
    ChooseTeam(); // who has lost is hurt
    Fight(/*wins=*/true);
    const int boxes = RewardManager::GetLootCount();
    LeaveResults();
    EXPECT_EQ(PlayerInfoScript::State().InvasionLootBoxRewardEntries.Count(), boxes + 1) << "no box is empty, and each win pays";
    const Ref<InvasionMapCylinderController_r28> ground = InvasionMapCylinderController_r28::Instance();
    ground->StartRoutine(ground->IESelectTheNode(TFUtils::GetIntValue(PlayerInfoScript::State().InvasionSlot->NodeStateData.NodeID)));
    Seconds(6);
    EXPECT_TRUE(IsShown("Column/Fallen")) << "what is beaten says so";
    Picture("invasion-fallen");
    EXPECT_EQ(LastPlace(), InvasionSlotStatus::Defeated);
    EXPECT_EQ(PlayerInfoScript::Instance()->InvasionEnergyAmount(), 8);
}

TEST_F(InvasionCityTest, AllPostsAndSuperstarsShowAtOnce)
{
    Begin("BattleStart");
    OpenCity(CityInReach());
    OpenPlaces("Panel/Buttons/Go");
    ChooseTeam();
    Tap("Versus/Compare");
    const auto cards = [] { return Places().GetComponentsBelow<SuperstarInfoCard>(); }; // those in view
    ASSERT_EQ(cards().Count(), Places().TeamSize() * 2);
    Seconds(1);
    Picture("invasion-compare");
    Tap("Both/1");
    EXPECT_TRUE(Places().GetComponentBelow<BattleSuperstarInfoPopupController>());
    Seconds(0.5);
    GoBack();
    EXPECT_TRUE(IsShown("Infos/Close")) << "only what lay above the cards goes";
    Press("Infos/Close");
    EXPECT_FALSE(IsShown("Infos/Close"));
    EXPECT_TRUE(ReadingPause::IsOn()) << "a double tap would fight";

    Tap("More/Places");
    ASSERT_TRUE(Reaches("frontEnd_invasion_set_defense_detail_popup_r28", 5));
    Settle();
    Picture("invasion-places");
    const auto rows = UIManager::Instance()->TopScreen()->GetComponentsBelow<InvasionMapSetDefensiveTeamPopupDetail_Tile_r28>();
    ASSERT_EQ(rows.Count(), Places().MapNodeState->MapNodeLayout->SlotCount);
    rows.back()->OnClick();
    ASSERT_TRUE(Reaches("frontEnd_invasion_set_defensive_r28", 5));
    EXPECT_EQ(Places().CurrentSlot()->SlotID, std::to_string(rows.Count() - 1));
}

TEST_F(InvasionCityTest, LostAnswersOfAnAttackCostAndPayNothingTwice)
{
    Begin("BattleStart");
    OpenCity(CityInReach());
    OpenPlaces("Panel/Buttons/Go");
    ChooseTeam();
    server.Fail("lk_invasion/match/start_match/", Fault::Cut, 1);
    PressFight();
    ASSERT_TRUE(Until([&] { return server.CountRequests("lk_invasion/match/disrupt_match/") == 1; }, 60)) << "the place is free again";
    Tap("Buttons/Ok");
    server.Fail("lk_invasion/match/end_match/", Fault::Cut, 1);
    server.OnBattleEnd([this](const std::string&) { server.Change([&](Value& player) { player["battle_result"].Set("loot_gems", 99); }); });
    Fight(/*wins=*/true);
    LeaveResults();
    server.Settle();
    const LKResourceData& owned = PlayerInfoScript::Resources();
    for (const auto& [id, amount] : server.Player()["currencies"].Map()) EXPECT_EQ(owned.GetCurrencyAmount(id), amount.To<int64_t>()) << id;
    for (const auto& [token, amount] : owned.Tokens) EXPECT_EQ(amount, AmountIn(server.Player()["tokens"], token->ID)) << token->ID;
    EXPECT_EQ(LastPlace(), InvasionSlotStatus::Defeated);
    EXPECT_EQ(PlayerInfoScript::Instance()->InvasionEnergyAmount(), 9);
    EXPECT_EQ(server.Player()["invasion"]["attacks"].size(), 1);
    EXPECT_EQ(server.Player()["invasion_season"]["faction"].To<int>(), 7) << "whoever leaves it keeps his share";

    // It comes back by itself.
    const auto energy = [&] { return server.Player()["currencies"]["InvasionEnergy"].To<int>(); };
    ASSERT_EQ(energy(), 9);
    EXPECT_TRUE(Until([&] { return server.CountRequests("lk_inventory/get_all_currency_regen_timers/") > 0; }, 30));
    EXPECT_EQ(energy(), 9);
    EXPECT_GT(PlayerInfoScript::Instance()->InvasionEnergyTimeElapse, 3000);
    server.Change(
        [&](Value& player) { player["growing"].Set("InvasionEnergy", player["growing"]["InvasionEnergy"].To<int64_t>() - 3600); });
    Multiplayer::GetAllCurrencyRegenerationTimers()->Execute();
    EXPECT_TRUE(Until([&] { return energy() == 10; }, 5));
}

TEST_F(InvasionCityTest, AnAttackCountsThoughItsResultNeverArrives)
{
    Begin("BattleStart");
    OpenCity(CityInReach());
    OpenPlaces("Panel/Buttons/Go");
    ChooseTeam();
    server.Fail("lk_invasion/match/end_match/", Fault::WithStatus(500), 9);
    Fight(/*wins=*/true);
    const SimplePopupController& popup = *SimplePopupController::Instance();
    ASSERT_TRUE(Until([&] { return popup.GetPopupPriority() != SimplePopupController::PopupPriority::None; }, 60));
    EXPECT_EQ(popup.currentPopupData()->Title, ZQXLocalization::Get("!!R48_MATCHENDERROR_TIMEOUT_SUCCESS_TITLE"));
    Press("Buttons/Ok");
    EXPECT_TRUE(Until([] { return MainMenuController::HasInstance() && MainMenuController::IsOnTop(); }, 60)) << TopScreen();
    EXPECT_EQ(server.Player()["invasion"]["attacks"].size(), 1);
}

TEST_F(InvasionCityTest, ADefenceIsSetAndCalledBack)
{
    Begin("PreparationStart");
    OpenCity(Map()->FindOnMap(1, 0));
    Picture("invasion-nodes");
    OpenPlaces("Panel/Buttons/SetDefense");
    const Ptr<InvasionMapNodeSlotStateData> place = Places().CurrentSlot();
    server.Fail("lk_invasion/map/set_defensive_slot/", Fault::Cut, 1);
    ChooseTeam();
    Tap("Buttons/Ok"); // no connection: asks again
    ASSERT_TRUE(Until([&] { return bool(place->DefenseSlot()); }, 5));
    const Ptr<WrestlerItem> guard = place->DefenseSlot()->Wrestlers()[0];
    EXPECT_EQ(guard->Talent(), PlayerInfoScript::Resources().GetWrestler(std::string(guard->Form->ID))->Talent());
    Press("Buttons/Ok"); // what it means
    ASSERT_TRUE(Reaches("frontEnd_invasion_slot_info_r28")) << "nothing is left to do there";
    Settle();
    OpenPlaces("Panel/Buttons/SetDefense");
    Picture("invasion-defence");
    Press("Foot/Remove");
    EXPECT_TRUE(Until([&] { return !place->DefenseSlot(); }, 5));
}

TEST_F(InvasionCityTest, ALeaderDecidesWhoStaysInHisTeam)
{
    Begin("PreparationStart");
    server.Change([&](Value& player) { player["invasion"].Set("roles", ValueMap{{player["id"].Text(), true}}); });
    Open("frontEnd_invasion_teaminfo_popup_r28", {{"tab", 0}});
    Settle();
    const auto team = [] { return FactionInvasionTeamManager_R28::Instance()->InvasionTeamList[0]; };
    const int before = team()->Members.Count();
    const auto isSingle = [](const Ptr<InvasionTeamMember_r28>& member) { return member->OutsideFaction && member->FactionId.empty(); };
    EXPECT_TRUE(team()->Members.Any(isSingle)) << "a guest who is in no faction";
    const auto kick = [] {
        const auto cells = UIManager::Instance()->TopScreen()->GetComponentsBelow<InvasionMembersCellController_r28>();
        cells[1]->OnTappedCell();
        Settle();
        Tap("Bubble/Manage");
        Tap("Buttons/Kick");
    };
    server.Fail("lk_invasion/team/leader_kick_player/", Fault::Cut, 1);
    kick();
    Tap("Buttons/Ok"); // no connection; but the server has heard it
    EXPECT_EQ(team()->Members.Count(), before - 1);
    kick();
    EXPECT_TRUE(Until([&] { return team()->Members.Count() == before - 2; }, 5));

    Settle();
    for (const auto& cell : UIManager::Instance()->TopScreen()->GetComponentsBelow<InvasionMembersCellController_r28>())
        EXPECT_EQ(cell->GetComponent<CanvasGroup>()->GetAlpha(), 1) << "the next one has moved up";
    const bool wasOpened = team()->IsOpened;
    Tap("Facts/Guests");
    Tap("Buttons/Continue");
    EXPECT_TRUE(Until([&] { return team()->IsOpened != wasOpened; }, 5));
    Picture("invasion-guests");
}
