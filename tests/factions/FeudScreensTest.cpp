#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/system/Preferences.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/feud/FactionFeudController.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardController.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudLiveFeedTileScript.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/feud/FactionFeudMemberLineupTileScript.h"
#include "factions/feud/FactionFeudModalsScript.h"
#include "factions/feud/FactionFeudWarAnimsScript.h"
#include "factions/feud/FeudPrizes.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/tiles/RewardTileScript.h"
#include "social/DeepLinkManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"

static FactionFeudManager& Feuds() { return *FactionFeudManager::Instance(); }

// A feud of which the test says how it stands; the server takes no part.
class FeudScreensTest : public HomeSuite {
public:
    void SetUp() override
    {
        HomeSuite::SetUp();
        FactionFeudManager& feuds = Feuds();
        const auto feud = New<FactionFeudData>();
        feud->ID = "Feud_Test";
        feud->Name = "!!FACTION FEUD TITLE";
        feud->startTime = feud->priorTime = TFUtils::EpochTime() - 600;
        feud->endTime = TFUtils::EpochTime() + 36000;
        feud->warTimer = 60;
        feud->maxMember = 3;
        feud->MinSuperstarsRequired = 1;
        feuds.curFactionFeud = feud;
        feuds.curAllianceMatchup = feuds.curOpponentMatchup = feuds.curPendingMatchup = nullptr;
        feuds.prevAllianceMatchup = feuds.prevOpponentMatchup = nullptr;
        feuds.curPlayerRoster = Member(PlayerInfoScript::Player().ID, 3);
        feuds.curPlayerRoster->totalTalent = 100;
        feuds.shownAnimForBrawl = {{"brawl-1", true}};
    }
    void TearDown() override
    {
        Feuds().OnLeaveFaction();
        HomeSuite::TearDown();
    }

    static Ptr<FactionFeudMember> Member(const std::string& id, int superstars)
    {
        const auto member = New<FactionFeudMember>();
        member->ID = member->name = id;
        for (const Ptr<WrestlerItem>& owned : PlayerInfoScript::Resources().Wrestlers) {
            if (member->wrestlers.Count() == superstars) break;
            const auto superstar = New<WrestlerItem>(std::string(owned->Form->ID), 1);
            superstar->SetCurrentHP(superstar->HP());
            member->wrestlers.Add(superstar);
            member->wrestlerIds.Add(std::string(owned->Form->ID));
        }
        member->RefreshTotalTalent();
        return member;
    }
    static Ptr<FactionFeudMatchup> Team(const std::string& name, const List<Ptr<FactionFeudMember>>& members)
    {
        const auto team = New<FactionFeudMatchup>();
        team->teamID = team->factionName = team->name = name;
        team->feudID = "Feud_Test";
        team->brawlID = "brawl-1";
        team->isActive = true;
        team->startTime = team->searchStartTime = TFUtils::EpochTime();
        team->members = members;
        return team;
    }
    // Everybody against everybody: the player, who is the strongest, and two mates.
    static void Brawl()
    {
        Feuds().curAllianceMatchup = Team("Own", {Member(PlayerInfoScript::Player().ID, 5), Member("Anna", 3), Member("Ben", 2)});
        Feuds().curOpponentMatchup = Team("Others", {Member("Carl", 4), Member("Dora", 3), Member("Emil", 1)});
    }
    static Ptr<FactionFeudMember> Opponent(std::string_view id) { return Feuds().curOpponentMatchup->GetMemberByID(id); }
    void OpenFeud()
    {
        Open(FactionFeudController::templateName);
        if (TopScreen() == FactionFeudModalsScript::templateName) Tap("Panel/Close");
        Settle();
    }
    static bool IsFighter(std::string_view id)
    {
        return FindEvery<FactionFeudMemberLineupTileScript>().Any(
            [id](const Ref<FactionFeudMemberLineupTileScript>& tile) { return tile->member && tile->member->ID == id; });
    }
    static bool IsFighting(std::string_view id)
    {
        for (const auto& tile : FindEvery<FactionFeudMemberLineupTileScript>())
            if (tile->member && tile->member->ID == id) return FindBelow(tile->GetObject(), "Fighting")->IsActive();
        return false;
    }
    // The row of a tile on the board, from the top.
    static int RowOf(std::string_view id)
    {
        for (const auto& tile : FindEvery<FactionFeudMemberLineupTileScript>())
            if (tile->member && tile->member->ID == id)
                return int(std::lround(-tile->GetComponent<RectTransform>()->GetAnchoredPosition().y / 140));
        return -1;
    }
};

TEST_F(FeudScreensTest, ShowsTheTeamThatGathers)
{
    Feuds().curPendingMatchup = Team("Own", {Member("Anna", 3)});
    for (int i = 0; i < 5; ++i) {
        const auto row = New<FactionFeudLeaderboardEntryData>();
        row->name = "Faction " + std::to_string(i + 1);
        row->rank = i + 1;
        row->score = 5000 - 900 * i;
        Feuds().curFactionFeudLeaderBoard.Add(row);
    }
    Feuds().warScoreFaction = 12345;
    OpenFeud();
    Picture("feud-team");
    EXPECT_EQ(TextAt("Banner/Score/Label"), "12,345");
    EXPECT_EQ(TextAt("TeamHead/Count"), "1/3");
    EXPECT_TRUE(IsShown("Buttons/Join"));
    EXPECT_FALSE(IsShown("Buttons/Leave"));

    Feuds().curPendingMatchup = Team("Own", {Member("Anna", 3), Member(PlayerInfoScript::Player().ID, 3)});
    Feuds().RedrawFactionFeudData();
    Feuds().JoinAttemptComplete();
    EXPECT_TRUE(ReadingPause::IsOn()) << "a second quick tap would hit the button that undoes it";
    Seconds(1);
    EXPECT_EQ(TextAt("TeamHead/Count"), "2/3");
    EXPECT_FALSE(IsShown("Buttons/Join"));
    EXPECT_TRUE(IsShown("Buttons/Leave"));
    Picture("feud-joined");
}

TEST_F(FeudScreensTest, PlaysWhatHasHappenedOnTheBoard)
{
    Brawl();
    OpenFeud();
    Picture("feud-brawl");
    EXPECT_TRUE(IsShown("Buttons/Fight"));
    EXPECT_EQ(RowOf("Dora"), 1);
    EXPECT_EQ(RowOf("Anna"), 1);
    EXPECT_TRUE(IsShown("Others/Fighter(Clone)/Content/Tap"));

    Opponent("Carl")->claimedID = "Anna"; // who therefore moves up
    Opponent("Carl")->fightsWon = {true, false};
    Feuds().RedrawFactionFeudData();
    Seconds(4);
    EXPECT_EQ(RowOf("Anna"), 0);
    EXPECT_EQ(RowOf(PlayerInfoScript::Player().ID), 1);
    Picture("feud-brawl-claimed");

    Opponent("Carl")->claimedID = "Ben"; // and back again, without her claim
    Opponent("Carl")->fightsWon.clear();
    Feuds().RedrawFactionFeudData();
    Seconds(4);
    EXPECT_EQ(RowOf("Ben"), 0);
    EXPECT_TRUE(IsFighting("Ben"));
    EXPECT_FALSE(IsFighting("Anna"));
    Opponent("Carl")->claimedID = "Anna";
    Feuds().RedrawFactionFeudData();
    Seconds(4);

    // What happens while he is away is played when he comes back.
    GoBack();
    Opponent("Carl")->claimedID = "";
    Opponent("Dora")->claimedID = PlayerInfoScript::Player().ID;
    OpenFeud();
    EXPECT_EQ(RowOf("Anna"), 0);
    Seconds(4);
    EXPECT_EQ(RowOf(PlayerInfoScript::Player().ID), 1);
    EXPECT_TRUE(IsShown("Own/Fighter(Clone)/Link"));
    EXPECT_FALSE(IsShown("Others/Fighter(Clone)/Content/Tap")) << "he has chosen";
    Picture("feud-brawl-own");
}

TEST_F(FeudScreensTest, OffersOnlyWhoIsFree)
{
    Brawl();
    OpenFeud();
    Opponent("Dora")->claimedID = "Anna";
    FindOnStack<FactionFeudController>()->OnClickSelectOpponent("Dora"); // a mate was quicker
    Settle();
    Picture("feud-pick");
    EXPECT_EQ(TextAt("Opponent/Card/Name"), "Carl");
    Tap("Middle/Next");
    EXPECT_EQ(TextAt("Opponent/Card/Name"), "Emil");
    Tap("Middle/Next");
    EXPECT_EQ(TextAt("Opponent/Card/Name"), "Carl");
    for (const char* id : {"Carl", "Emil"}) Opponent(id)->claimedID = "Ben";
    Feuds().RedrawFactionFeudData();
    Settle();
    EXPECT_EQ(TopScreen(), FactionFeudController::templateName);
}

TEST_F(FeudScreensTest, TellsOfABrawlOnceAndBeforeTheRules)
{
    Preferences::Delete("FactionFeudAutoOpenRulePopupCheck");
    Feuds().prevAllianceMatchup = Team("Own", {Member(PlayerInfoScript::Player().ID, 5), Member("Anna", 3)});
    Feuds().prevOpponentMatchup = Team("Others", {Member("Carl", 4)});
    Feuds().prevAllianceMatchup->members[1]->warBrawlScore = 700;
    Feuds().prevOpponentMatchup->factionWarScore = 98765;
    OpenFeud();
    Seconds(2);
    EXPECT_TRUE(IsFighter("Carl")); // first the others
    EXPECT_NE(TextAt("Right/Facts").find("98,765"), std::string::npos);
    Tap("Body/Touch");
    Seconds(3);
    EXPECT_TRUE(IsFighter("Anna"));
    EXPECT_EQ(TopScreen(), "frontEnd_factionFeud_warAnims");
    Picture("feud-over");
    Tap("Body/Touch");
    Settle();
    EXPECT_EQ(TopScreen(), FactionFeudModalsScript::templateName);
    Tap("Panel/Close");
    EXPECT_EQ(TopScreen(), FactionFeudController::templateName);
    GoBack();
    OpenFeud();
    Seconds(2);
    EXPECT_EQ(TopScreen(), FactionFeudController::templateName);
}

// Whether he has fought or not: the server knows what he gets. One that says nothing gives what his faction's place brings.
TEST_F(FeudScreensTest, TheEndShowsWhatTheServerNames)
{
    using Anims = FactionFeudWarAnimsScript;
    const Ptr<AllianceData> before = AllianceManager::Instance()->PlayerAlliance;
    const auto faction = New<AllianceData>();
    faction->ID = faction->Name = "Own";
    AllianceManager::Instance()->PlayerAlliance = faction;
    const auto row = New<FactionFeudLeaderboardEntryData>();
    row->name = "Own";
    row->rank = 2;
    row->score = 100;
    const struct {
        std::optional<List<std::string>> told;
        int rewards;
    } cases[] = {{{{"SoftCurrency:500"}}, 1}, {List<std::string>(), 0}, {std::nullopt, FeudPrizes::Tiers()[1].rewards.Count()}};
    for (const auto& c : cases) {
        Feuds().curFactionFeudLeaderboardUserEntry = row;
        Feuds().prevFeudRewards = c.told;
        Anims::Show(Anims::WarAnimModes::END_OF_FEUD, "Feud_Test");
        ASSERT_TRUE(Reaches(Anims::templateName, 5));
        Seconds(3);
        EXPECT_EQ(UIManager::Instance()->TopScreen()->GetComponentsBelow<RewardTileScript>().Count(), c.rewards);
        EXPECT_NE(TextAt("Prize/Words"), "");
        EXPECT_EQ(IsShown("Prize/Where"), c.rewards > 0);
        Tap("Body/Touch");
    }
    AllianceManager::Instance()->PlayerAlliance = before;
}

TEST_F(FeudScreensTest, APanelTellsOfBothSides)
{
    const Ptr<AllianceData> before = AllianceManager::Instance()->PlayerAlliance;
    const auto faction = New<AllianceData>();
    faction->ID = faction->Name = "Own";
    AllianceManager::Instance()->PlayerAlliance = faction;
    Brawl();
    Feuds().curOpponentMatchup->factionWarScore = 4321;
    Feuds().curOpponentMatchup->members[0]->warBrawlScore = 300;
    OpenFeud();
    Tap("Versus/Team");
    EXPECT_EQ(TextAt("Panel/Others/Name"), "Others");
    EXPECT_NE(TextAt("Others/War").find("4,321"), std::string::npos);
    EXPECT_NE(TextAt("Others/Brawl").find("300"), std::string::npos);
    Picture("feud-team");
    GoBack();
    EXPECT_FALSE(IsShown("Panel/Others"));
    EXPECT_EQ(TopScreen(), FactionFeudController::templateName);
    AllianceManager::Instance()->PlayerAlliance = before;
}

TEST_F(FeudScreensTest, TheRulesTellWhatTheBossHasBrought)
{
    FBQOLManager_R55& benefits = FBQOLManager_R55::Instance();
    for (const bool hasWon : {false, true}) {
        benefits.PopulateQOLBoost(hasWon ? List<std::string>{"Boss_Feud10"} : List<std::string>());
        FactionFeudModalsScript::ShowRulesNext();
        Settle();
        EXPECT_EQ(IsShown("Panel/Benefit"), hasWon);
        if (hasWon) Tap("Panel/Benefit");
        EXPECT_EQ(UIToolTipController::Instance()->IsActive(), hasWon);
        UIToolTipController::CloseIfOpen();
        GoBack();
    }
    benefits.PopulateQOLBoost({});
}

TEST_F(FeudScreensTest, AsksWhatHealingMayCost)
{
    using Mode = FactionFeudModalsScript::modalModes;
    const struct {
        Mode mode;
        int packs, cash;
        const char* title;
    } cases[] = {{Mode::healConfirm, 3, 0, "!!FF_MODAL_HEAL"}, {Mode::healAndBuyConfirm, 0, 20, "!!FF_MODAL_BUY_ONLY_HEAL"},
        {Mode::healAndBuyConfirm, 2, 20, "!!FF_MODAL_BUY_AND_HEAL"}};
    for (const auto& c : cases) {
        Open(FactionFeudModalsScript::templateName, {{"modalMode", c.mode}, {"packCost", c.packs}, {"cashCost", c.cash}});
        Picture("feud-heal-cost");
        EXPECT_EQ(TextAt("Panel/Title"), ZQXLocalization::Get(c.title));
        EXPECT_EQ(IsShown("Panel/Content/Packs"), c.packs > 0);
        EXPECT_EQ(IsShown("Panel/Content/Cash"), c.cash > 0);
        GoBack();
    }

    // Once they are well, the player joins without a second press.
    server.Answer("lk_ff/join_team/", "[56513, 0]");
    Feuds().curPendingMatchup = Team("Own", {Member("Anna", 3)});
    OpenFeud();
    Open(FactionFeudModalsScript::templateName, {{"modalMode", Mode::healConfirm}, {"packCost", 1}});
    const int before = server.CountRequests("lk_ff/join_team/");
    Tap("Buttons/Go");
    Seconds(1);
    EXPECT_EQ(server.CountRequests("lk_ff/join_team/"), before + 1);
}

TEST_F(FeudScreensTest, TellsHowAFightHasEnded)
{
    SceneObject& place = SceneObject::Make("Battle");
    LKGame_R50& battle = place.AddComponent<LKGame_R50>();
    place.SetActive(false); // it is over
    for (const bool isVictory : {true, false}) {
        const Ptr<WrestlerItem> own = Member("Anna", 1)->wrestlers[0], other = Member("Carl", 1)->wrestlers[0];
        for (const auto& [side, fighters, superstar] :
            {std::tuple(PlayerType::User, &battle.UserPlayers, own), {PlayerType::Opponent, &battle.OpponentPlayers, other}}) {
            const auto fighter = New<PlayerState>();
            PlayerState::InitForPreview(*fighter, side, superstar);
            fighter->SetHP(superstar->HP() / 2);
            *fighters = {fighter};
        }
        Open("frontEnd_factionfeud_postmatch", {{"infoMatchVictory", isVictory}, {"infoWarScore", 120}});
        Picture(isVictory ? "feud-won" : "feud-lost");
        EXPECT_NEAR(own->GetCurrentHP(), isVictory ? own->HP() / 2 : 0, 3);
        EXPECT_NEAR(other->GetCurrentHP(), isVictory ? 0 : other->HP() / 2, 3);
        EXPECT_EQ(TextAt("Panel/Title"), ZQXLocalization::Get(isVictory ? "!!FF_DOMINATING" : "!!FC_INJURED_LABEL"));
        Tap("Buttons/Go");
    }
    battle.UserPlayers.clear();
    battle.OpponentPlayers.clear();
    DestroyNow(Ref(&place));
}

TEST_F(FeudScreensTest, SaysWhoMayFight)
{
    for (const auto& [gender, title] :
        {std::pair(GenderType::Male, "!!FF_MALE_ONLY_HEADER"), {GenderType::Female, "!!FF_FEMALE_ONLY_HEADER"}}) {
        Open("frontEnd_factionFeud_info", {{"genderRequire", gender}});
        Picture("feud-gender");
        EXPECT_EQ(TextAt("Panel/Title"), ZQXLocalization::Get(title));
        Tap("Buttons/Go");
        EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root");
    }
}

TEST_F(FeudScreensTest, ListsTheMembersOfATeam)
{
    Brawl();
    Open("frontEnd_factionFeud_playerList", {{"data", Feuds().curOpponentMatchup}, {"isOpponent", true}});
    Picture("feud-list");
    const Ref<FactionFeudMemberTileScript> first = FindFirst<FactionFeudMemberTileScript>();
    ASSERT_TRUE(first);
    EXPECT_EQ(first->userNameText->GetText(), "Carl");
    first->onClickMember();
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_factionfeud_fightcard");
    GoBack();
    Feuds().curOpponentMatchup = nullptr; // the brawl is over
    Feuds().RedrawFactionFeudData();
    Settle();
    EXPECT_NE(TopScreen(), "frontEnd_factionFeud_playerList");
}

TEST_F(FeudScreensTest, TheLiveFeedGoesRound)
{
    const Ref<SceneObject> tile = Instantiate(Template::Load("Prefabs/Factions/FeudLiveFeed"), FindObject("MainMenuController"));
    tile->GetRectTransform().SetAnchoredPosition({0, -324}); // over the banner
    const Ref<FactionFeudLiveFeedTileScript> feed = tile->GetComponent<FactionFeudLiveFeedTileScript>();
    feed->AddToLiveFeed({.allyName = "Anna", .oppName = "Carl", .isAllyWinner = true, .warScorePlus = 120});
    feed->AddToLiveFeed({.allyName = "Ben", .oppName = "Dora"});
    Seconds(3);
    Picture("feud-feed");
    EXPECT_TRUE(IsShown("FeudLiveFeed(Clone)/Ticker/Won"));
    Seconds(10);
    EXPECT_EQ(TextAt("FeudLiveFeed(Clone)/AllyName"), "Ben");
    Seconds(10);
    EXPECT_EQ(TextAt("FeudLiveFeed(Clone)/AllyName"), "Anna");
    DestroyNow(tile);
}

TEST_F(FeudScreensTest, AnOlderServerIsAskedInItsWay)
{
    FactionFeudManager& feuds = Feuds();
    const std::string road = "lk_faction_feud/faction_feud/";
    const struct {
        Callback<> ask;
        std::string path;
    } cases[] = {
        {[&] { feuds.GetFactionFeudFromServer(); }, "lk_faction_feud/get_feud/"},
        {[&] { feuds.GetFactionFeudPlayerRoster(); }, road + "get_individual_faction_feud_roster/"},
        {[&] { feuds.GetFactionFeudLeaderboard(); }, road + "get_leaderboard/"},
        {[&] { feuds.GetFactionFeudUserLeaderboard(); }, road + "get_user_leaderboard/"},
        {[&] { feuds.GetPendingTeamFromServer(); }, road + "get_pending_team_data/"},
        {[&] { feuds.RetrieveTeamData("team"); }, road + "get_team_data/"},
    };
    for (const auto& c : cases) {
        c.ask();
        Seconds(0.5);
        EXPECT_EQ(server.CountRequests(c.path), 1) << c.path;
    }
}

TEST_F(FeudScreensTest, HealsWhoeverIsHurt)
{
    const Ptr<FactionFeudMember>& lineUp = Feuds().curPlayerRoster;
    Feuds().curPendingMatchup = Team("Own", {Member("Anna", 3)});
    OpenFeud();
    lineUp->wrestlers[0]->SetCurrentHP(1);
    Press("Buttons/Join");
    Settle();
    EXPECT_EQ(TopScreen(), "frontEnd_heal_modals");
    Picture("feud-heal");
    GoBack();

    Brawl();
    Feuds().RedrawFactionFeudData();
    Seconds(1);
    EXPECT_EQ(TopScreen(), "frontEnd_heal_modals") << "before the first fight of a brawl it is offered by itself";
    Picture("feud-heal-brawl");
    GoBack();
    Feuds().RedrawFactionFeudData();
    Seconds(1);
    EXPECT_EQ(TopScreen(), FactionFeudController::templateName) << "once";
    for (const Ptr<WrestlerItem>& superstar : lineUp->wrestlers) superstar->SetCurrentHP(0);
    FindOnStack<FactionFeudController>()->OnClickSelectOpponent("");
    Seconds(0.5);
    EXPECT_TRUE(SimplePopupController::Instance()->IsActive()) << "a beaten line-up hears why it can't go on";
    Tap("Ok");
    EXPECT_EQ(TopScreen(), FactionFeudController::templateName);
    Tap("Buttons/Fight"); // and here it can be healed
    EXPECT_EQ(TopScreen(), "frontEnd_heal_modals");
    GoBack();
}

TEST_F(FeudScreensTest, TakesItsOwnScreensAlongWhenItMovesOn)
{
    for (const auto& [above, stays] : {std::pair("frontEnd_factionFeud_opponentSelection", false), {"frontEnd_store", true}}) {
        Brawl();
        OpenFeud();
        if (stays) Open(above);
        else FindOnStack<FactionFeudController>()->OnClickSelectOpponent("");
        Settle();
        EXPECT_EQ(TopScreen(), above);
        Feuds().curAllianceMatchup = Feuds().curOpponentMatchup = nullptr; // the brawl is over
        Seconds(2);
        EXPECT_EQ(TopScreen(), stays ? above : FactionFeudController::templateName);
        while (TopScreen().starts_with("frontEnd_faction") || TopScreen() == above) GoBack();
    }
}

TEST_F(FeudScreensTest, NoLinkLeadsAwayFromARunningFeud)
{
    const auto follow = [] {
        DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.settings");
        Settle();
        EXPECT_TRUE(Until([] { return !DeepLinkManager::IsJumping(); }));
        return TopScreen();
    };
    OpenFeud();
    EXPECT_EQ(follow(), FactionFeudController::templateName);
    GoBack();
    EXPECT_EQ(follow(), "frontEnd_more_menu");
}
