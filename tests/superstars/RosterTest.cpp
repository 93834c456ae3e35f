/*
 * Tests the roster, the list of superstars a player has or can get, from its sort orders to the
 * ways other screens use it for picking. SuperstarOrder sorts loose WrestlerItems with
 * WrestlerComparer and opens no screen. RosterTest pushes frontEnd_roster_default through Show,
 * where the ScreenInfo tells what the visit is for, and then reads the fields of the open roster.
 * Pushes are queued and requests take time, so Settle stands between an action and its checks.
 * RosterWalk goes through the kinds of visit once per language.
 */
#include "app/home/BottomMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/EnforcerSlot.h"
#include "battle/rules/panels/EnforcerEquipController_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "engine/input/Input.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "engine/ui/Button.h"
#include "factions/boss/ScoutMissionInfo.h"
#include "factions/expeditions/FactionPROfficeData.h"
#include "factions/headquarters/FactionManager.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/recruit/WrestlerRecruitDisplayController.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/roster/RosterRows.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "tests/app/HomeFixture.h"
#include "tests/superstars/SuperstarFixture.h"
#include "tests/support/Legibility.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

using Roster = RosterInventoryController;
using Mode = Roster::MenuMode;
using Section = RosterSectionType;

// ---- Orders

class SuperstarOrder : public Superstars {
public:
    // Takes the superstars by value, so sorting leaves the caller's team in its first order for
    // the next case. Each id becomes one character, which works for ids from 0 to 9.
    static std::string Sorted(const List<Ptr<SortEntry>>& entries, List<Ptr<WrestlerItem>> superstars)
    {
        WrestlerComparer(entries).Sort(superstars);
        std::string ids;
        for (const Ptr<WrestlerItem>& superstar : superstars) ids += char('0' + superstar->UniqueId);
        return ids;
    }
};

TEST_F(SuperstarOrder, EachRuleDecidesWhereThoseBeforeItSeeNoDifference)
{
    using enum SortTypeEnum;
    List<Ptr<WrestlerItem>> team;
    const std::string id(WrestlerDataManager::Instance().GetDatabase()[0]->ID);
    // Four items of the same superstar tie in whatever comes from his row. They differ in level,
    // in the ids 1 to 4 and, for the first two, in being favourites.
    for (int level : {3, 9, 3, 9}) {
        team.Add(Make(id, level));
        team.back()->UniqueId = team.Count();
    }
    team[0]->Favorite = team[1]->Favorite = true;
    // Ids 1 to 4 have levels 3, 9, 3, 9. Sorting by level puts 4 and 2 before 3 and 1, with the
    // higher id first in each pair: 4231. Turned round, the pairs change places but not their
    // members: 3142. With favourites first, 2 and 1 lead and level orders each half: 2143.
    const struct {
        List<Ptr<SortEntry>> entries;
        const char* order;
    } cases[] = {
        {{}, "4321"}, // the newest first
        {{New<SortEntry>(Level)}, "4231"},
        {{New<SortEntry>(Level, true)}, "3142"}, // the newest still decides as before
        {{New<SortEntry>(Favorites), New<SortEntry>(Level)}, "2143"},
        {{New<SortEntry>(SellValue), New<SortEntry>(Level)}, "4231"}, // superstars have no such value
        {{New<SortEntry>(Rarity), New<SortEntry>(CollectionID), New<SortEntry>(Era), New<SortEntry>(Name), New<SortEntry>(Level)}, "4231"},
        {{New<SortEntry>(HP)}, "4231"},
        {{New<SortEntry>(ATK)}, "3142"}, // the smallest first
        {{New<SortEntry>(Shard), New<SortEntry>(Strap)}, "4321"},
    };
    for (const auto& c : cases) EXPECT_EQ(Sorted(c.entries, team), c.order);

    EXPECT_EQ(SortEntry(ValueMap()).SortType, Talent);
    // The direction depends on the type: for the same flag, HP and Level give opposite answers.
    EXPECT_TRUE(SortEntry::GetDirection(HP, false));
    EXPECT_FALSE(SortEntry::GetDirection(Level, false));
}

// ---- The screen

class RosterTest : public HomeFixture {
public:
    using HomeFixture::HomeFixture;
    // Asks the UIManager anew each time, as a later visit may be served by another roster. Don't
    // keep the result over a Show.
    static Ref<Roster> Screen() { return UIManager::Instance()->GetScreen<Roster>(); }
    static LKResourceData& Owned() { return PlayerInfoScript::Resources(); }

    void Show(ScreenInfo parameters = {})
    {
        UIManager::Instance()->QueuePush("frontEnd_roster_default", New<ScreenInfo>(std::move(parameters)));
        Settle();
    }
    // How many stand below the headings of a kind; -1 without one.
    static int CountOf(Section section)
    {
        // An empty heading gives 0 and a missing one -1, and some tests rely on the difference.
        // The max lifts -1 to 0 before the first addition, or a single heading of 5 would count as
        // 4. Several headings of a kind are added up.
        int count = -1;
        for (const Ptr<MultiViewScrollerData>& item : Screen()->mItemList)
            if (const Ptr<RosterInventorySection> heading = As<RosterInventorySection>(item); heading && heading->Section == section)
                count = std::max(count, 0) + heading->Count;
        return count;
    }
    // Null when the roster has no cell for him, so check the result, as Choose does, before
    // tapping it.
    static Ref<WrestlerTileScript> TileOf(const Ptr<WrestlerItem>& wrestler)
    {
        const Ref<SceneObject> cell = Screen()->GetWrestlerCell(wrestler->Form->ID);
        return cell ? cell->GetComponent<WrestlerTileScript>() : nullptr;
    }
    void Choose(const Ref<WrestlerTileScript>& tile)
    {
        // A failed ASSERT leaves this helper but not the test that called it; the test goes on
        // with nothing chosen.
        ASSERT_TRUE(tile);
        tile->OnClickPortrait();
        Settle();
    }
    // Skips tiles that hold nobody and those that are in another mode than the roster's own. The
    // result is null when no tile fits.
    static Ptr<WrestlerItem> FirstInView()
    {
        for (const Ref<WrestlerTileScript>& tile : Screen()->GetScrollerRoot()->GetComponentsBelow<WrestlerTileScript>())
            if (tile->Wrestler && tile->TileMode == WrestlerTileMode::RosterInventory) return tile->Wrestler;
        return nullptr;
    }
};

TEST_F(RosterTest, ShowsEverybodyOnceInTheChosenOrder)
{
    Tap("Roster");
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    const int owned = Owned().Wrestlers.Count();
    // Owned must have its heading, while the other three may be missing. Their -1 is raised to 0,
    // as each missing one would otherwise make the sum one too small. A sum equal to
    // mCollectionCount means that nobody is left out or listed twice.
    const int all = CountOf(Section::Owned) + std::max(CountOf(Section::Loot), 0) + std::max(CountOf(Section::Find), 0) +
                    std::max(CountOf(Section::Coming), 0);
    EXPECT_GE(CountOf(Section::Owned), owned); // with those who can join now
    EXPECT_EQ(all, Screen()->mCollectionCount);

    Press("Filter/Order");
    Screen()->OnClickSortType(int(Roster::SortType::Level));
    Settle();
    // Compares levels just between two superstars the player has. Anyone else counts as equal to
    // his neighbours, so where those stand in the list is not judged here.
    const auto isSorted = [](bool reversed) {
        return std::ranges::is_sorted(Screen()->mWrestlerList, [&](const Ptr<WrestlerItem>& a, const Ptr<WrestlerItem>& b) {
            return a->IsPlayerHas() && b->IsPlayerHas() && (reversed ? a->Level() < b->Level() : a->Level() > b->Level());
        });
    };
    EXPECT_TRUE(isSorted(false));
    // Turns the order round without choosing another one; the level stays the rule.
    Tap("Filter/Turn");
    EXPECT_TRUE(isSorted(true));

    Screen()->OnClickSelectGenderType(int(Roster::SelectGenderType::Female));
    Settle();
    for (const Ptr<WrestlerItem>& wrestler : Screen()->mWrestlerList) EXPECT_EQ(wrestler->Form->SSGroup()->Gender(), GenderType::Female);

    // The choice is read from the player's data after the roster has been left, since that is
    // where the next visit finds both the order and its direction.
    Screen()->Back();
    Settle();
    EXPECT_EQ(PlayerInfoScript::Player().rosterSortType, RosterSortType::Level); // for the next visit
    EXPECT_TRUE(PlayerInfoScript::Player().rosterReverseSort);
}

TEST_F(RosterTest, ATapOpensTheSuperstarAndTheListWaitsWhereItWas)
{
    Tap("Roster");
    // Scrolls before picking someone, so that the tapped tile is one in view at this position and
    // the way back has a place other than the top to return to.
    Screen()->ScrollToPos(900);
    Settle();
    const Ptr<WrestlerItem> wrestler = FirstInView();
    Choose(TileOf(wrestler));
    ASSERT_EQ(TopScreen(), "frontEnd_roster_ss");
    EXPECT_EQ(UIManager::Instance()->GetScreen<RosterSuperstarHubController>()->CURRENT_WRESTLER(), wrestler);
    GoBack();
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    EXPECT_NEAR(Screen()->scrollerController->GetScrollerPos(), 900, 1);
    EXPECT_TRUE(Screen()->mSelectActive);
}

TEST_F(RosterTest, ARecruitJoinsOnceAlsoWhenTheFirstAnswerIsLost)
{
    const char* const path = "lk_superstars/superstar/recruit/";
    Tap("Roster");
    // Finds someone who can join by a plain tap: not yet owned, and not one who comes through
    // shards.
    const auto newOne = [] {
        for (const Ptr<WrestlerItem>& wrestler : Screen()->mWrestlerList)
            if (!wrestler->IsPlayerHas() && !wrestler->CanFuseOrRecruitByShard()) return wrestler;
        return Ptr<WrestlerItem>();
    };
    const Ptr<WrestlerItem> recruit = newOne();
    ASSERT_TRUE(recruit);
    const int before = Owned().Wrestlers.Count();

    // The first request gets no reply, and the second tap comes while it is still open. The popup
    // then offers another try, and OnClickYes sends the request again.
    server.Fail(path, Fault::NoReply);
    TileOf(recruit)->OnClickPortrait();
    TileOf(recruit)->OnClickPortrait();                                                    // a hasty second tap
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 130)); // offers to ask again
    SimplePopupController::Instance()->OnClickYes();
    Settle();
    EXPECT_TRUE(Screen()->mSelectActive);
    // Neither the second tap nor the repeated request may recruit him again, so the inventory
    // grows by one and his group occurs once in it.
    EXPECT_EQ(Owned().Wrestlers.Count(), before + 1);
    EXPECT_EQ(std::ranges::count_if(
                  Owned().Wrestlers, [&](const Ptr<WrestlerItem>& w) { return w->Form->GroupID() == recruit->Form->GroupID(); }),
        1);
}

// The new one's page comes after his entrance, but does not follow the player elsewhere.
TEST_F(RosterTest, TheWayHomeLeadsThereAlsoDuringAnEntrance)
{
    Tap("Roster");
    // Runs over a copy of the list, because a recruit may change the original while the loop still
    // holds it. One tap is enough, hence the break.
    for (const Ptr<WrestlerItem>& wrestler : List(Screen()->mWrestlerList)) {
        if (wrestler->IsPlayerHas() || wrestler->CanFuseOrRecruitByShard()) continue;
        TileOf(wrestler)->OnClickPortrait();
        break;
    }
    // Waits until the entrance is really on, or the way home would be taken before there was
    // anything to interrupt.
    ASSERT_TRUE(Until([] { return bool(FindObject("RecruitSequence(Clone)/Canvas/Blocker")); }));
    BottomMenuController::Instance()->BackToHomeMenu();
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root", 20));
    ASSERT_TRUE(Until([] { return !WrestlerRecruitDisplayController::IsInTheWay(); }, 20));
    // A page that follows the entrance would open after it has ended, so the test waits a little
    // longer before it looks at the top screen.
    Seconds(3);
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
}

// ---- Who is locked

TEST_F(RosterTest, LocksFollowWhereASuperstarIsNeeded)
{
    Show();
    Roster& roster = *Screen();
    const Ptr<WrestlerItem> w = Owned().Wrestlers[0];
    const struct {
        Mode mode;
        bool inFightCard, isPartner, needsOther, isLocked;
    } cases[] = {
        {Mode::Inventory, false, false, false, false},
        {Mode::WrestlerSelect, true, false, false, true},
        {Mode::FightCard, true, false, false, false},
        {Mode::PVP_DefenseSelect, true, false, false, false},
        {Mode::Invasion_DefenseSelect, true, false, false, false},
        {Mode::WrestlerSelect, false, true, false, true},
        {Mode::PVP_DefenseSelect, false, true, false, true},
        {Mode::WrestlerSelect, false, false, true, true},
    };
    // The fields are written directly, without a new visit, so every case sets all four conditions
    // and nothing of the case before it remains. Being in the fight card locks him in
    // WrestlerSelect but not in FightCard or the two defence modes, whereas a blocked group locks
    // him in PVP_DefenseSelect as well. A requirement that names somebody else locks him too.
    for (const auto& c : cases) {
        roster.mMode = c.mode;
        w->InFightCard = c.inFightCard;
        roster.mSSGroupToBlock = c.isPartner ? std::string(w->Form->GroupID()) : "";
        roster.mSSStableRequirements.clear();
        if (c.needsOther) roster.mSSStableRequirements.Add(std::string(Owned().Wrestlers[1]->Form->ID));
        EXPECT_EQ(roster.GetWrestlerLockState(w), c.isLocked) << NameOf(c.mode) << c.inFightCard << c.isPartner << c.needsOther;
    }
    roster.mMode = Mode::Inventory;
    w->InFightCard = false;
    roster.mSSRequiredTrainerCount = 1;
    EXPECT_TRUE(roster.GetWrestlerLockState(w)); // trainers count in place of all else
}

// ---- Picking

TEST_F(RosterTest, APickReachesWhoeverAskedForIt)
{
    // The list is shared and the callback holds its own pointer to it, so a late call would still
    // find it.
    const auto picked = New<List<Ptr<WrestlerItem>>>();
    const Roster::OnWrestlerSelect choose = [picked](Ptr<WrestlerItem> wrestler) { picked->Add(wrestler); };
    Show({{"Mode", "WrestlerSelect"}, {"genderRequire", GenderType::Female}, {"wrestlerSelector", choose}});
    const Ptr<WrestlerItem> wrestler = FirstInView();
    ASSERT_TRUE(wrestler);
    EXPECT_EQ(wrestler->Form->SSGroup()->Gender(), GenderType::Female);
    // Two taps in a row, with no time for the roster to close in between, must deliver one pick
    // and not two.
    TileOf(wrestler)->OnClickPortrait();
    TileOf(wrestler)->OnClickPortrait();
    Settle();
    EXPECT_EQ(*picked, List<Ptr<WrestlerItem>>{wrestler});
    EXPECT_NE(TopScreen(), "frontEnd_roster_default");

    Show(); // the next visit knows nothing of the last one
    // Mode, gender and callback of the last visit must be gone, or a plain visit would still
    // filter the list and report to whoever asked before.
    EXPECT_EQ(Screen()->mMode, Mode::Inventory);
    EXPECT_FALSE(Screen()->lockGender);
    EXPECT_FALSE(Screen()->mWrestlerSelectOverride);
}

TEST_F(RosterTest, ARequirementSplitsTheList)
{
    const Ptr<WrestlerItem> wanted = Owned().Wrestlers[3];
    const Roster::OnWrestlerSelect choose = [](Ptr<WrestlerItem>) {};
    // An ID as requirement is met by exactly one superstar. The rest stay in the list under a
    // heading of their own.
    Show({{"Mode", "WrestlerSelect"}, {"RequiredSS", std::string(wanted->Form->ID)}, {"wrestlerSelector", choose}});
    EXPECT_EQ(CountOf(Section::RequirementMet), 1);
    EXPECT_GT(CountOf(Section::RequirementNotMet), 1);
    EXPECT_FALSE(TileOf(wanted)->IsLocked());

    // The same key also takes a number of trainers. Trainer:2 is read as the count 2 and must not
    // be taken for an ID, so the first required group stays empty.
    Show({{"Mode", "WrestlerSelect"}, {"RequiredSS", "Trainer:2"}, {"wrestlerSelector", choose}});
    EXPECT_EQ(Screen()->mSSRequiredTrainerCount, 2);
    EXPECT_TRUE(Screen()->mRequiredSSGroupIDs[0].empty());
}

TEST_F(RosterTest, AMissionTakesItsTeamOnceTheServerAgrees)
{
    const char* const path = "lk_enterprise/join_mission/";
    FactionManager::MakeInstance();
    const auto mission = New<FactionMissionResponseData>();
    mission->ID = 1;
    mission->slot = 2;
    mission->State = FactionMissionState::Idle;
    Show({{"Mode", "FactionMission"}, {"MissionResponeData", mission}});
    // The heading for the chosen is there from the start with nobody below it, which gives 0 and
    // not -1.
    ASSERT_EQ(CountOf(Section::Selected), 0);
    EXPECT_EQ(CountOf(Section::Available), Owned().Wrestlers.Count());

    const Ptr<WrestlerItem> wrestler = FirstInView();
    Choose(TileOf(wrestler));
    EXPECT_EQ(Screen()->mSelectedWrestlerList, List<Ptr<WrestlerItem>>{wrestler});
    // With the warning switched off, joining sends its request straight away instead of asking
    // first.
    PlayerInfoScript::Player().DisableWarnings[size_t(LKPlayerData::DisableWarningType::JoinMission)] = true;

    server.Fail(path, Fault::NoReply);
    Screen()->OnClickJoinUpdate();
    // Long enough for the unanswered request to be given up. The choice must survive that, while
    // the mission itself still has no team: it is filled in after the server has agreed.
    Seconds(130);
    Settle();
    EXPECT_EQ(Screen()->mSelectedWrestlerList.Count(), 1);
    EXPECT_TRUE(mission->ListSS.empty());

    // Has to be in place before OnClickYes, which sends the request again.
    server.Answer(path, "[271, 0, {}]");
    SimplePopupController::Instance()->OnClickYes(); // "Try Again"
    Settle();
    // The mission counts its slots from 1 and the request from 0, so slot 2 is sent as 1.
    EXPECT_EQ(server.LastRequest(path)["slot_index"].To<int>(), 1);
    EXPECT_EQ(mission->ListSS, List<std::string>{Roster::GetWrestlerIDToJoinMission(*wrestler)});
    EXPECT_NE(TopScreen(), "frontEnd_roster_default");
}

TEST_F(RosterTest, AScoutIsAtLeastAsGoodAsTheOneBefore)
{
    // Sorting first makes index 5 a fixed place in the order, instead of whoever happened to be
    // loaded sixth.
    Owned().SortWrestlerInventory();
    const auto mission = New<ScoutMissionInfo>();
    mission->assignedWrestler = Owned().Wrestlers[5];
    const int talent = mission->assignedWrestler->Talent();
    Show({{"Mode", "Scout_MissionSelect"}, {"ScoutMissionKey", mission}});
    for (const Ptr<WrestlerItem>& wrestler : Screen()->scoutMissionOwnedWrestlers) EXPECT_GE(wrestler->Talent(), talent);
    EXPECT_FALSE(Screen()->scoutMissionConfirmButton->IsInteractable()); // nothing has changed
    Screen()->OnClickAutoFillScoutMissionSS();
    Settle();
    // The button to confirm depends on a difference between the temporary choice and the assigned
    // one, so filling in has to propose somebody else before it can be pressed.
    EXPECT_NE(Screen()->temporaryAssignedWrestler, mission->assignedWrestler);
    EXPECT_TRUE(Screen()->scoutMissionConfirmButton->IsInteractable());
}

TEST_F(RosterTest, AHelperCanBeSentHome)
{
    const auto place =
        New<EnforcerSlot>(EnforcerSlotDataManager::Instance().GetDatabase()[0]->ID, EnforcerSlot::kTalentOfRow, EnforcerSlotData::Boosts());
    // Set before the visit, so that the roster opens with this helper already in use.
    place->equippedWrestler = PlayerInfoScript::Resources().Wrestlers[0];
    Show({{"Mode", "EnforcerSelect"}, {"EnforcerSlotsKey", List<Ptr<EnforcerSlot>>{place}}, {"EnforcerChapterKey", "C1"},
        {"EnforcerDidJoinChapterKey", true}});
    EXPECT_TRUE(Screen()->enforcerController->IsUsedEnforcer(place->equippedWrestler));
    Tap("Helpers/Buttons/None");
    EXPECT_FALSE(Screen()->enforcerController->IsUsedEnforcer(place->equippedWrestler));
}

// ---- Every kind of visit, read in both languages and at three sizes

class RosterWalk : public RosterTest, public testing::WithParamInterface<SystemLanguage> {
public:
    // GetParam is static in googletest, so it can be read here although WithParamInterface is
    // constructed after RosterTest.
    RosterWalk() : RosterTest(GetParam()) { WaitForLeague(); }
    // The place becomes part of the name given to the check, so it should differ from visit to
    // visit. The roster is closed again at the end, or the next one would open on top of it.
    void Visit(const std::string& place, ScreenInfo parameters = {})
    {
        Show(std::move(parameters));
        ExpectLegible(*this, "roster-" + place);
        Screen()->OnBack();
        Settle();
    }
};

TEST_P(RosterWalk, EveryKindOfVisitCanBeRead)
{
    Visit("all");
    for (Roster::SortType sort :
        {Roster::SortType::Shard, Roster::SortType::Upgrades, Roster::SortType::Era, Roster::SortType::Entourage}) {
        // The order is set in the player's data before the roster opens, as that is where a visit
        // takes it from.
        PlayerInfoScript::Player().rosterSortType = sort;
        Visit("by-" + NameOf(sort));
    }
    PlayerInfoScript::Player().rosterSortType = RosterSortType::Stardom;
    Show();
    Tap("Filter/Order");
    ExpectLegible(*this, "roster-orders");
    GoBack();
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default") << "the back key closes the menu alone";

    const Ptr<QuestData> pairs = QuestDataManager::Instance().GetData("Q_QXN_005");
    // The quest has to be active before frontEnd_event is pushed, because the roster is then
    // opened from a tile of that screen and not by Show.
    PlayerInfoScript::State().SetActiveQuest(pairs, pairs->Chapter());
    Push("frontEnd_event");
    Settle();
    Tap("Cards/You/1/Tile");
    ASSERT_EQ(TopScreen(), "frontEnd_roster_default");
    ExpectLegible(*this, "roster-pair");
    Tap("Groups/Friends");
    EXPECT_EQ(Screen()->GetTabMode(), Roster::TabMode::SS_Link) << "a roster that lay below is in front now, also for fingers";
    ExpectLegible(*this, "roster-friends");
    Tap("Groups/All");
    Screen()->OnBack();
    Settle();

    FactionManager::MakeInstance();
    const auto mission = New<FactionMissionResponseData>();
    mission->ID = 1;
    mission->State = FactionMissionState::Idle;
    Visit("mission", {{"Mode", "FactionMission"}, {"MissionResponeData", mission}});
    Visit("scouts", {{"Mode", "Scout_MissionSelect"}, {"ScoutMissionKey", New<ScoutMissionInfo>()}, {"genderRequire", GenderType::Female}});

    List<Ptr<EnforcerSlot>> slots;
    // Takes three places at most. Fewer rows will do as well, but with none the visit would have
    // nothing to show, so the assertion below stops the test.
    for (const Ptr<EnforcerSlotData>& row : EnforcerSlotDataManager::Instance().GetDatabase())
        if (slots.size() < 3) slots.Add(New<EnforcerSlot>(row->ID, EnforcerSlot::kTalentOfRow, EnforcerSlotData::Boosts()));
    ASSERT_FALSE(slots.empty());
    Visit("helpers",
        {{"Mode", "EnforcerSelect"}, {"EnforcerSlotsKey", slots}, {"EnforcerChapterKey", "C1"}, {"EnforcerDidJoinChapterKey", true}});
}
// Makes one test per language, named after it, so a failure tells at once which language it was.
INSTANTIATE_TEST_SUITE_P(Languages, RosterWalk, testing::Values(SystemLanguage::English, SystemLanguage::German),
    [](const auto& language) { return NameOf(language.param); });
