/*
 * Checks the outings on which faction members send superstars, in two ways. OutingsTest presses
 * through the screens against a local server, from choosing superstars to hurrying or claiming,
 * and looks at the client's places and balances. OutingRules does without a server: it loads small
 * tables and records, lets the time of a test run pass and calls the data classes directly. In
 * both, a place is known by its index in the office's list, and its State tells how far it has
 * come.
 */
#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "engine/core/Json.h"
#include "factions/expeditions/BonusObjectiveTiers.h"
#include "factions/expeditions/FactionBonusObjectivePoolData.h"
#include "factions/expeditions/FactionPROfficeController.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/expeditions/FactionPROfficeMissionSlotController.h"
#include "factions/expeditions/PROfficeXPTableData.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/home/FactionHomeController_r47.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

using enum FactionMissionState;

// ---- A member of a faction sends his superstars

// Three places, with a short mission, a long one, and the one into the next tier.
static Value MemberWithOutings()
{
    // The order of the missions is the order of the places: Place(0) has mission 15, Place(1)
    // mission 8 and Place(2) mission 13. Nobody has been sent yet, as moves and ss_ids are empty.
    // An outing_lesson of 0 would bring the explained first outing instead.
    const int64_t now = DateTime::UtcNow().ToUnix();
    ValueList outings;
    for (int mission : {15, 8, 13})
        outings.push_back(ValueMap{{"mission", mission}, {"opened", now}, {"moves", ValueList()}, {"ss_ids", ValueList()}});
    return ValueMap{{"outing_lesson", 1},
        {"faction", ValueMap{{"syndicate_id", "faction-7"}, {"role", "Recruit"}, {"syndicate_level", 4}, {"syndicate_xp", 8000},
                        {"outings", outings}, {"store", ValueMap{{"FactionUpgradeToken_Common", 12}}}}}};
}

class OutingsTest : public HomeFixture {
public:
    OutingsTest() : HomeFixture(MemberWithOutings())
    {
        WaitForLeague();
        // The join warning and the welcome prompt are turned off before the game settles, since a
        // popup would cover the screen that the next press expects.
        PlayerInfoScript::Player().DisableWarnings[size_t(LKPlayerData::DisableWarningType::JoinMission)] = true;
        BottomMenuController::Instance()->_showWelcomePromptThisSession = true;
        Settle();
        // In the first game of a run, somebody says that the next tier can be reached. His button leads to the clubhouse, too.
        const bool hearsOfTier = SimplePopupController::Instance()->IsActive();
        Press(hearsOfTier ? "Ok" : "/BottomMenuController/Bar/Tabs/Factions");
        EXPECT_TRUE(Reaches(kHome, 20));
        Settle();
    }
    static constexpr const char* kHome = "frontEnd_allianceMain";
    // Goes through the manager on each call, so a condition that Until asks repeatedly sees the
    // current list and not a place kept from earlier.
    static FactionMissionResponseData& Place(size_t i)
    {
        return *FactionManager::Instance()->PlayerFaction->PlayerFactionPROffice->ListFactionMissionData[i];
    }
    // The clubhouse has to be open, for the slots are looked up below its screen. The index is the
    // same as in Place.
    static void PressPlace(size_t i)
    {
        const Ref<FactionHomeController_r47> home = UIManager::Instance()->GetScreen<FactionHomeController_r47>();
        home->GetComponentBelow<FactionPROfficeController>()->ListMissionSlot[i]->OnClickMissionPopup();
        Settle();
    }
    // Expects an idle place. The first Join leads to the choice of superstars, Best fills the
    // team, and the second Join sends it. It ends in the clubhouse, so another place can be
    // pressed right after.
    void Send(size_t place)
    {
        PressPlace(place);
        Tap("Panel/Buttons/Join");
        Tap("Mission/Best");
        Seconds(3);
        Tap("Mission/Join");
        EXPECT_TRUE(Reaches(kHome, 20));
        Settle();
    }
    static int64_t Balance(const char* currency) { return PlayerInfoScript::Resources().GetCurrencyAmount(currency); }
};

TEST_F(OutingsTest, SendsSuperstarsAndClaimsWhatTheyBring)
{
    Picture("outings");
    Send(0);
    EXPECT_EQ(Place(0).State, Preparation);
    Picture("outing-leaves");
    server.GoAhead(1);
    EXPECT_TRUE(Until([] { return Place(0).State == Returned; }, 90));
    Settle();
    // Read before the place is pressed, because opening a returned outing already claims it: the
    // coins must have grown before Done is pressed.
    const int64_t before = Balance("R47_FactionCurrency");
    PressPlace(0);
    EXPECT_TRUE(Until([] { return IsShown("Panel/Buttons/Done"); }, 20));
    Seconds(2);
    Picture("outing-claimed");
    EXPECT_GT(Balance("R47_FactionCurrency"), before);
    Tap("Panel/Buttons/Done");
    Seconds(2);
    EXPECT_EQ(TopScreen(), kHome);
    EXPECT_FALSE(InputLock::IsLocked());
    EXPECT_EQ(Place(0).State, Idle);
}

TEST_F(OutingsTest, TellsAllAboutOneAndHurriesIt)
{
    PressPlace(2);
    Picture("outing-tier-up");
    GoBack();
    Send(1);
    server.GoAhead(1);
    EXPECT_TRUE(Until([] { return Place(1).State == Journey; }, 10)) << "mates have come along";
    PressPlace(1);
    Picture("outing-journey");
    Tap("Rewards/Second");
    Picture("outing-bonus");
    GoBack();
    Tap("Outing/Members");
    EXPECT_EQ(TopScreen(), "frontEnd_faction_mission_requirements");
    Picture("outing-members");
    GoBack();

    Tap("Panel/Buttons/Rush");
    Picture("outing-rush");
    const int left = Place(1).SecondsLeft();
    Tap("HalfWays/Tokens");
    // Half an hour is 1800 seconds, and the 5 allow for the time that passes while the button
    // works.
    EXPECT_NEAR(Place(1).SecondsLeft(), left - 1800, 5);
    EXPECT_EQ(Balance("FactionMissionRushToken"), 2);
    Tap("AllWays/Tokens");
    EXPECT_EQ(TopScreen(), "frontEnd_faction_mission_rush_message_popup");
    Picture("outing-too-few");
    GoBack();
    server.Fail("lk_enterprise/rush_mission/", Fault::Cut, 1);
    const int64_t cash = Balance("HardCurrency");
    Press("AllWays/Cash");
    EXPECT_TRUE(Until([] { return Place(1).State == Returned; }, 60));
    EXPECT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 10));
    Tap("Ok");
    EXPECT_EQ(TopScreen(), kHome);
    EXPECT_LT(Balance("HardCurrency"), cash);
    // Once the server is at rest, both balances must agree. If the repeated request had been
    // charged twice on one side, they would differ.
    server.Settle();
    EXPECT_EQ(Balance("HardCurrency"), server.Player()["currencies"]["HardCurrency"].To<int64_t>()) << "paid once";
}

// The first one is the player's own: others come along only once he has learned how it goes.
TEST_F(OutingsTest, BeginWithOneThatIsExplained)
{
    const TableRows lessons("TutorialDataManager",
        R"([{"State": "Go", "Block": "FactionR23_PROffice_P2", "ShouldStartFunctionCall": "IsNobodyKnown", "Target": "Floating"},
            {"State": "FactionR23_PROffice_P2_State_12", "Target": "Floating"},
            {"State": "FactionR23_PROffice_P2_State_14", "Target": "Floating", "EndState": true}])");
    ShipSampleTables(); // for those that are read later
    server.Change({{"outing_lesson", 0}});
    // The change is on the server alone until the faction is asked for anew. Then place 0 is open
    // and 1 to 3 are locked, although the record still lists three outings.
    Multiplayer::GetPlayerFaction()->Execute();
    Seconds(3);
    for (size_t i = 0; i < 4; ++i) EXPECT_EQ(Place(i).State, i == 0 ? Idle : Locked);
    PressPlace(0);
    Tap("Panel/Buttons/Join");
    const Ref<RosterInventoryController> roster = UIManager::Instance()->GetScreen<RosterInventoryController>();
    roster->OnClickAutoFill();
    roster->OnClickJoinUpdate();
    EXPECT_TRUE(Reaches(kHome));
    // The first outing runs without a join request and comes back all the same.
    EXPECT_EQ(server.CountRequests("lk_enterprise/join_mission/"), 0);
    EXPECT_TRUE(Until([] { return Place(0).State == Returned; }, 30));
    EXPECT_TRUE(TutorialController::Instance()->IsStateActive("FactionR23_PROffice_P2_State_12"));
    TutorialController::Instance()->StopTutorial();
    PressPlace(0);
    EXPECT_TRUE(Until([] { return IsShown("Panel/Buttons/Done"); }, 20));
    Press("Panel/Buttons/Done");
    Seconds(3);
    // The claim ends the lesson: place 0 takes up mission 15, the first in the record, and place 1
    // opens.
    EXPECT_EQ(Place(0).missionData()->ID, "15");
    EXPECT_EQ(Place(1).State, Idle);
    EXPECT_TRUE(TutorialController::Instance()->IsStateActive("FactionR23_PROffice_P2_State_14"));
    TutorialController::Instance()->ReleaseCurrentTutorial();
}

// ---- The rules, without a server

struct OutingRules : testing::Test {
    static Value Record(FactionMissionState state, int members = 0, const ValueList& superstars = {})
    {
        return ValueMap{{"id", 1}, {"state", int(state)}, {"time_left", 100}, {"member_count", members}, {"ss_ids", superstars}};
    }

    TestRun run;
    const TableRows missions{"FactionMissionsDataManager",
        R"([{"ID": 1, "Type": "Money", "Rarity": "Common", "LaunchRequirement": 2, "PreparationTime": 60, "JourneyTime": 600},
            {"ID": 2, "Type": "TierUp2", "Rarity": "Common", "LaunchRequirement": 1}])"};
    const TableRows tiers{"FactionTiersDataManager",
        R"([{"ID": 1, "LevelUnlock": 1, "MissionSlots": 2, "SSPerMission": 5, "BOTierLimit": 2}, {"ID": 2, "LevelUnlock": 5, "MissionSlots": 3,
             "UpgradeItemType": "Brick", "UpgradeItemValue": "3"}, {"ID": 3, "LevelUnlock": 10, "MissionSlots": 4}])"};
    // Members are built in the order they are declared and destroyed in reverse, so the tables
    // exist before the place does and outlast it.
    FactionMissionResponseData place;
};

TEST_F(OutingRules, APlaceGoesFromStateToState)
{
    int completed = 0;
    place.OnMissionComplete += [&] { ++completed; };
    place.LoadFromDict(Record(Idle, 1));
    place.ChangeListSS({"SS_1"});
    // One member was there and the player makes two, the LaunchRequirement of mission 1. The place
    // starts preparing with the table's 60 seconds, not the record's 100.
    EXPECT_EQ(std::tuple(place.State, place.SecondsLeft(), place.TotalPaticipants), std::tuple(Preparation, 60, 2));
    place.ChangeListSS({"SS_2", "SS_3"});
    EXPECT_EQ(place.TotalPaticipants, 2) << "the same member, with others";
    run.Seconds(20);
    place.ChangeListSS({});
    // Without his superstars one member of two is left, and the place stops with 60 - 20 = 40
    // seconds. The next 30 don't count, and joining again goes on from 40.
    EXPECT_EQ(place.State, Interrupted);
    run.Seconds(30);
    EXPECT_EQ(place.SecondsLeft(), 40) << "it waits";
    place.ChangeListSS({"SS_1"});
    place.OnTimeCountEnd();
    EXPECT_EQ(std::tuple(place.State, place.SecondsLeft()), std::tuple(Preparation, 40)) << "another screen counts the same seconds";
    run.Seconds(41);
    place.OnTimeCountEnd();
    // The second call meets a journey of 600 seconds that has just begun and must not end it.
    // completed is still 0, as the event comes with the return.
    place.OnTimeCountEnd();
    EXPECT_EQ(std::tuple(place.State, completed), std::tuple(Journey, 0));
    run.Seconds(601);
    place.OnTimeCountEnd();
    EXPECT_EQ(std::tuple(place.State, completed), std::tuple(Returned, 1));
    // ss_ids is empty here, so the player has nothing to claim: the end is reported, but the place
    // goes to Idle and not to Returned.
    place.LoadFromDict(Record(Journey, 3));
    place.SkipTime();
    EXPECT_EQ(std::tuple(place.State, completed), std::tuple(Idle, 2)) << "none of the player's was there";
    place.LoadFromDict(Json::Parse(R"({"id": 999, "state": 77})"));
    place.SkipTime();
    EXPECT_EQ(place.State, Locked) << "a state and a mission that nobody knows";
}

TEST_F(OutingRules, ItemsForTheNextTierAndPlacesComeWithTheFactionsLevel)
{
    FactionManager::MakeInstance();
    FactionData& faction = *FactionManager::Instance()->PlayerFaction;
    faction.PlayerFactionPROffice->LoadFromDict(
        Json::Parse(R"({"mission_slots": [{"id": 2, "state": 1}, {"id": 1, "state": 1}]})"), /*mayTeach=*/false);
    const auto& places = faction.PlayerFactionPROffice->ListFactionMissionData;
    // Two slots are given and four places exist. The third opens at level 5, where MissionSlots
    // becomes 3, and the fourth at level 10.
    for (const auto& [place, state, level] : {std::tuple(1, Idle, 0), {2, Locked, 5}, {3, Locked, 10}})
        EXPECT_EQ(std::tuple(places[size_t(place)]->State, places[size_t(place)]->UnlockAtLevel), std::tuple(state, level));
    // Place 0 has mission 2, the way into tier 2, whose row asks for 3 bricks. One superstar is
    // enough to launch it, yet with 2 bricks it stays idle. Emptying it first makes the next call
    // a new join.
    for (const auto& [bricks, state] : {std::pair(2, Idle), {3, Preparation}}) {
        faction.playerFactionInventorydata.LoadFromDict(ValueMap{{"items", ValueList{ValueMap{{"id", "Brick"}, {"quantity", bricks}}}}});
        places[0]->ChangeListSS({});
        places[0]->ChangeListSS({"SS_1"});
        EXPECT_EQ(places[0]->State, state) << bricks;
    }
}

// What a table asks for, and how far superstars of these talents get.
TEST_F(OutingRules, SuperstarsClimbTheStepsOfABonusInOrder)
{
    LoadSampleTables();
    FactionManager::MakeInstance();
    const TableRows pool("FactionBonusObjectivePoolDataManager",
        R"([{"ID": 1, "MissionRarity": "Common", "Requirements": "NOREQ:T500:2,NOREQ:T800:3", "RewardValue": "1,2,3"},
            {"ID": 2, "MissionRarity": "Common", "Requirements": "TT:1500,NOREQ:T1:1", "RewardValue": "1,2,3"},
            {"ID": 3, "MissionRarity": "Common", "Requirements": "NOREQ:R4SS:1", "RewardValue": "1,2"},
            {"ID": 4, "MissionRarity": "Common", "Requirements": "Color_Red:T1:1,SS_101:T1:1", "RewardValue": "1,2,3"}])");
    const auto with = [](int talent, const char* row = "SS_1011B") {
        const auto superstar = New<WrestlerItem>(row, 0);
        superstar->mInvasionTalent = talent;
        return superstar;
    };
    // Tier 0 means that nobody was sent, tier 1 that somebody was, and each step met in order adds
    // one. In row 1, talents of 900, 850 and 600 give two of at least 500, so tier 2, but just two
    // of the three at 800.
    const struct {
        int row;
        List<Ptr<WrestlerItem>> superstars;
        int tier;
        const char* last; // how far they are on the last step
    } cases[] = {{1, {}, 0, "<color=red>0</color>/3"}, {1, {with(900), with(850), with(600)}, 2, "<color=red>2</color>/3"},
        {1, {with(900), with(400)}, 1, "<color=red>1</color>/3"}, {1, {with(900), with(850), with(800)}, 3, "<color=green>3</color>/3"},
        {2, {with(900), with(500)}, 1, "<color=green>2</color>/1"}, {2, {with(900), with(600)}, 3, "<color=green>2</color>/1"},
        {3, {with(1, "SS_1014B")}, 1, "<color=red>0</color>/1"}, {3, {with(1, "SS_1014S")}, 2, "<color=green>1</color>/1"},
        {4, {with(1)}, 1, "<color=green>1</color>/1"}};
    FactionMissionBonusObjectiveManager& bonuses = *FactionMissionBonusObjectiveManager::Instance();
    // Row 2 adds the talents up: 900 + 500 = 1400 misses 1500, and the tier stays 1 although the
    // last step is met by itself. 900 + 600 reaches the sum, both steps count, and the tier is 3.
    // In row 4 the first step holds the tier at 1 in the same way.
    for (const auto& c : cases) {
        const Ptr<BonusObjectiveTierReturnInfo> reached = bonuses.GetBo(c.row)->GetTier(c.superstars);
        EXPECT_EQ(std::tuple(reached->tier, reached->tiersRequirement.back()->requireTextString()), std::tuple(c.tier, c.last))
            << c.row << " " << c.superstars.size();
    }
    EXPECT_FALSE(bonuses.GetBo(99));

    FactionMissionResponseData journey;
    journey.State = Journey;
    const auto reached = bonuses.GetBo(1)->GetTier({with(900), with(850), with(800), with(801)});
    EXPECT_EQ(reached->GetTierWithContext(place), 3) << "the faction's tier allows no more";
    EXPECT_EQ(reached->GetTierWithContext(journey), 1) << "they have left without the player";

    const auto a = with(900), b = with(700), c = with(400);
    // The highest talent comes first, whatever the order given. Row 1 takes 900 and 700 for its
    // two of at least 500, and 400 would help no step. Row 2 takes one, for its step T1:1.
    EXPECT_EQ(bonuses.GetBo(1)->GetAutorFillWrestlers({c, b, a}), (List<Ptr<WrestlerItem>>{a, b}));
    EXPECT_EQ(bonuses.GetBo(2)->GetAutorFillWrestlers({c, b, a}), (List<Ptr<WrestlerItem>>{a})) << "a sum is no number of superstars";
}

TEST_F(OutingRules, TheOldOfficeHasLevels)
{
    const TableRows rows("PROfficeXPTableDataManager", R"([{"XP": 10}, {"XP": 30}])");
    // The rows carry no level: the first is level 1, the second level 2. Level 0 and a level
    // behind the last row give -1.
    for (const auto& [level, xp] : {std::pair(0, -1), {1, 10}, {2, 30}, {3, -1}})
        EXPECT_EQ(PROfficeXPTableDataManager::Instance().GetXpToReachLevel(level), xp) << level;
}
