#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/QuestData.h"
#include "core/TFUtils.h"
#include "engine/core/Format.h"
#include "engine/scene/Find.h"
#include "engine/system/Device.h"
#include "engine/system/MachineClock.h"
#include "localserver/Answers.h"
#include "net/ICMultiplayer.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/club/FightClubController.h"
#include "pvp/club/FightClubModalsScript.h"
#include "pvp/club/FightClubWrestlerSlot_1_2_Script.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/ChangesFixture.h"
#include "tests/support/Legibility.h"

static constexpr const char *kHub = "frontEnd_fight_card_hub", *kQuestion = "frontEnd_fight_card_modals", *kMatch = "frontEnd_event_info",
                            *kResults = "frontEnd_fight_card_results";

namespace {

void Fill() { HomeControls::Tap(HomeControls::IsShown("Empty/Fill") ? "Empty/Fill" : "Free/Fill"); }
void Enter(const Ptr<FightCard>& card)
{
    FightCardManager::Instance()->OpenFightCard(card);
    EXPECT_TRUE(HomeControls::Reaches(kHub));
    HomeControls::Settle();
}
void FillAndJoin() // up to the question what it costs
{
    Fill();
    HomeControls::Tap("Free/Join");
    EXPECT_EQ(HomeControls::TopScreen(), kQuestion);
}

// The Sunday Matinee: three places for anybody, three matches.
class CardVisit : public Game, public HomeControls {
public:
    explicit CardVisit(const Value& player = {}) : Game("front end", player)
    {
        EXPECT_TRUE(Reaches("frontEnd_main_menu_root"));
        WaitForLeague();
        Settle();
        for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    }

    static Ptr<FightCard> Card() { return FightCardManager::Instance()->GetFightCardOfChapterID("FC_Matinee"); }
    static Ref<FightClubController> Club() { return FindOnStack<FightClubController>(); }
    static int64_t Coins() { return PlayerInfoScript::Resources().SoftCurrency(); }
    static int CountLocked()
    {
        return int(std::ranges::count_if(PlayerInfoScript::Resources().Wrestlers, [](const auto& one) { return one->InFightCard; }));
    }

    void OpenCard() { Enter(Card()); }
    void Join()
    {
        FillAndJoin();
        Press("Panel/Buttons/Go");
        EXPECT_TRUE(Reaches(kMatch, 20));
        Settle();
    }
    void Fight(bool wins)
    {
        server.NextBattle(wins ? R"({"seed": 7, "health": [50, 1]})" : R"({"seed": 5, "health": [1, 100]})");
        Press("Panel/Buttons/Go");
        ASSERT_TRUE(Reaches("frontEnd_event", 20));
        Settle();
        Press("Foot/Buttons/Fight");
        WaitForBattle();
        PlayMatch();
        ASSERT_TRUE(Until([] { return IsShown("Bar/Big"); }, 200));
        Seconds(2);
    }
};

} // namespace

TEST(FightCardVisits, SLOW_ACardIsFoughtAndPaidAfterARestart)
{
    Value kept;
    List<std::string> team;
    {
        CardVisit visit;
        visit.OpenCard();
        visit.Join();
        EXPECT_EQ(visit.CountLocked(), 3);
        for (const Ptr<WrestlerItem>& one : visit.Card()->Wrestlers) team.Add(std::string(one->Form->ID));
        visit.server.Settle();
        kept = visit.server.Player();
    }
    {
        CardVisit visit(kept);
        EXPECT_EQ(visit.CountLocked(), 3);
        visit.OpenCard();
        ASSERT_TRUE(visit.Card()->Joined);
        for (size_t i = 0; i < team.size(); ++i) EXPECT_EQ(visit.Card()->Wrestlers[i]->Form->ID, team[i]);
        visit.Press("Joined/Continue");
        ASSERT_TRUE(visit.Reaches(kMatch, 20));
        visit.Settle();
        const int64_t coins = visit.Coins();
        visit.Fight(/*wins=*/true);
        EXPECT_GE(visit.Coins(), coins + 500) << "the prize of the first match";
        visit.Press("Bar/Big");
        ASSERT_TRUE(visit.Reaches("frontEnd_fight_card_rewards"));
        visit.Settle();
        visit.Seconds(2);
        visit.Picture("card-won");
        visit.Press("Foot/Continue");
        ASSERT_TRUE(visit.Reaches(kMatch, 60));
        EXPECT_EQ(visit.Card()->GetNextUnlockedQuestIndex(), 1);
        visit.server.Settle();
        kept = visit.server.Player();
    }
    // Who is hurt stays hurt, and a lost match tells who is out.
    CardVisit visit(kept);
    visit.OpenCard();
    EXPECT_EQ(visit.Card()->GetNextUnlockedQuestIndex(), 1);
    const Ptr<WrestlerItem> first = visit.Card()->Wrestlers[0];
    EXPECT_LT(first->GetCurrentHP(), first->HP());
    visit.Press("Joined/Continue");
    ASSERT_TRUE(visit.Reaches(kMatch, 20));
    visit.Settle();
    visit.Fight(/*wins=*/false);
    visit.Press("Bar/Small");
    ASSERT_TRUE(visit.Reaches("frontEnd_fight_card_lose_match"));
    visit.Settle();
    visit.Picture("card-lost");
    visit.Press("Panel/Buttons/Go");
    ASSERT_TRUE(visit.Reaches(kMatch, 60));
    EXPECT_EQ(visit.Card()->GetNextUnlockedQuestIndex(), 1);
    EXPECT_EQ(std::ranges::count_if(visit.Card()->Wrestlers, [](const Ptr<WrestlerItem>& one) { return one->IsInjured(); }), 1);
    EXPECT_FALSE(visit.Card()->CheckAllWrestlersInjured());
    visit.Settle();
    visit.Press("Panel/Buttons/Go"); // whoever is left may go on, against men and women
    ASSERT_TRUE(visit.Reaches("frontEnd_event", 20));
    EXPECT_FALSE(PlayerInfoScript::State().PlayerWrestlers[0]->IsInjured());
}

TEST(FightCardVisits, SLOW_TheLastMatchLeadsToTheResultsAndHome)
{
    Value kept;
    {
        CardVisit visit;
        visit.OpenCard();
        visit.Join();
        visit.server.Settle();
        kept = visit.server.Player();
    }
    const Value won = ValueMap{{"stars", 1}, {"opponent_damage", ValueList{0}}};
    for (const char* quest : {"Q_FCM_001", "Q_FCM_002"}) kept["fight_cards"]["FC_Matinee"]["quests"].Set(quest, won);
    CardVisit visit(kept);
    visit.OpenCard();
    visit.Press("Joined/Continue");
    ASSERT_TRUE(visit.Reaches(kMatch, 20));
    visit.Settle();
    visit.Fight(/*wins=*/true);
    visit.Press("Bar/Big");
    ASSERT_TRUE(visit.Reaches("frontEnd_fight_card_rewards"));
    visit.Settle();
    visit.Press("Foot/Continue");
    ASSERT_TRUE(visit.Reaches(kResults, 60));
    visit.Settle();
    visit.Seconds(2);
    visit.Picture("card-results");
    visit.Press("Foot/Continue");
    ASSERT_TRUE(visit.Reaches("frontEnd_main_menu_root", 20));
    EXPECT_EQ(visit.CountLocked(), 0);
    EXPECT_FALSE(visit.Card()->Joined);
    visit.OpenCard();
    EXPECT_TRUE(visit.IsShown("Empty/Join")) << "it can be fought again";
}

// ---- The line-up, from the home

class FightCardChanges : public ChangesFixture {
protected:
    FightCardChanges()
    {
        for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    }
    std::string Kept() override
    {
        const Value player = server.Player(), currencies = player["currencies"];
        const Value* runs = player.Find("fight_cards");
        const bool isJoined = runs && runs->Contains("FC_Matinee");
        return Format("{0} {1} {2}", isJoined, AmountIn(currencies, "FightCardGenericTicket"), AmountIn(currencies, "HardCurrency"));
    }
    std::string Known() override
    {
        const LKResourceData& owned = PlayerInfoScript::Resources();
        return Format("{0} {1} {2}", CardVisit::CountLocked(), owned.GetCurrencyAmount("FightCardGenericTicket"), owned.HardCurrency());
    }
    void OpenCard() { Enter(CardVisit::Card()); }
    void Join()
    {
        OpenCard();
        FillAndJoin();
        Press("Panel/Buttons/Go");
    }
    void GiveUp()
    {
        OpenCard();
        Tap("Joined/Quit");
        Press("Panel/Buttons/Go");
        ASSERT_TRUE(Reaches(kResults));
    }
};

TEST_F(FightCardChanges, SLOW_JoiningAndLeavingCountOnceWhateverGetsLost)
{
    ExpectSameWhateverGetsLost(
        {{"pve/join_fight_card/", [this] { Join(); }}, {"pve/exit_fight_card/", [this] { GiveUp(); }}}, {Fault::NoReply, Fault::Cut});
    EXPECT_EQ(CardVisit::CountLocked(), 0);
}

TEST_F(FightCardChanges, AHastySecondPressBuysNoSecondTicket)
{
    server.Change([](Value& player) { player["currencies"].Set("FightCardGenericTicket", 0); });
    PlayerInfoScript::Resources().SetCurrency("FightCardGenericTicket", 0);
    OpenCard();
    FillAndJoin();
    const Ref<FightClubModalsScript> question = FindFirst<FightClubModalsScript>();
    question->OnClickAction();
    question->OnClickAction();
    ASSERT_TRUE(Reaches(kMatch, 20));
    EXPECT_EQ(server.CountRequests("lk_userdata/convert_user_currency/"), 1);
    EXPECT_EQ(server.CountRequests("pve/join_fight_card/"), 1);
}

TEST_F(FightCardChanges, ARefusedJoinIsTold)
{
    OpenCard();
    FillAndJoin();
    server.Answer("pve/join_fight_card/", "[3155, -2901]");
    Press("Panel/Buttons/Go");
    EXPECT_TRUE(Until([] { return IsShown("Modal/Panel/Buttons/Ok"); }));
    EXPECT_FALSE(CardVisit::Card()->Joined);
}

// The last run's victories are nobody's any more, also when the server's new progress never comes.
TEST_F(FightCardChanges, ThePaidNextRunBeginsWithItsFirstMatch)
{
    Join();
    const auto joins = [] { return CardVisit::Card()->Joined; };
    ASSERT_TRUE(Until(joins, 20));
    Settle();
    LKPVEProgressionData& progress = PlayerInfoScript::Progress();
    for (const Ptr<QuestData>& quest : CardVisit::Card()->Matches())
        progress.GetQuestDictInStatusList(0, quest, true).Set(LKPVEProgressionData::STAR_COUNT_KEY, 3);
    ASSERT_TRUE(CardVisit::Card()->IsOver());
    server.Fail("pve/progress/", Fault::NoReply);
    CardVisit::Card()->ApplyQuitState(/*isQuit=*/false);
    EXPECT_FALSE(CardVisit::Card()->IsOver());
    EXPECT_EQ(CardVisit::Card()->GetNextUnlockedQuestIndex(), 0);
}

// On a slow network the home's own questions are still under way.
TEST_F(FightCardChanges, ACardIsJoinedWhileOthersWaitForAnAnswer)
{
    OpenCard();
    FillAndJoin();
    ICMultiplayer::Instance()->WatchInBackground(ICMPMessageType::GET_PLAYER_LEAGUE_DATA, nullptr, nullptr);
    Press("Panel/Buttons/Go");
    EXPECT_TRUE(Reaches(kMatch, 20));
}

TEST_F(FightCardChanges, AChangedLineUpIsNotLostWithoutAQuestion)
{
    OpenCard();
    Tap("Bar/Back");
    EXPECT_EQ(TopScreen(), "frontEnd_main_menu_root") << "nothing has changed";
    OpenCard();
    Fill();
    for (const char* way : {"Bar/Back", "Bar/Home"}) {
        Tap(way);
        ASSERT_EQ(TopScreen(), kQuestion) << way;
        Tap("Panel/Close");
        EXPECT_EQ(TopScreen(), kHub) << way;
    }
    EXPECT_EQ(CardVisit::Club()->lineup.GetFilledCount(), 3);
    UIManager::Instance()->QueuePush("frontEnd_daily_mission_main");
    Settle();
    Tap("Side/Go");
    ASSERT_EQ(TopScreen(), kQuestion) << "a mission leads elsewhere";
    Press("Panel/Buttons/Go");
    EXPECT_TRUE(Until([] { return !CardVisit::Club(); }, 20)) << TopScreen();
    Settle();
    OpenCard();
    Fill();
    Tap("Bar/Home");
    Press("Panel/Buttons/Go");
    EXPECT_TRUE(Reaches("frontEnd_main_menu_root"));
}

// Who is picked for one place leaves the other; who is hurt is healed first.
TEST_F(FightCardChanges, ASuperstarStandsInOnePlace)
{
    OpenCard();
    Fill();
    const Ref<FightClubController> club = CardVisit::Club();
    const CardLineUp::Team team = club->lineup.superstars;
    const auto slots = FindEvery<FightClubWrestlerSlot_1_2_Script>();
    club->OnWrestlerSelected(slots[0], team[1]);
    EXPECT_EQ(club->lineup.superstars, (CardLineUp::Team{team[1], team[0], team[2]}));
    club->OnWrestlerSelected(slots[2], nullptr);
    EXPECT_EQ(club->lineup.GetFilledCount(), 2);
    team[2]->CurrentHP = 1;
    team[2]->HPUpdatedTime = TFUtils::EpochTimeUint();
    club->OnWrestlerSelected(slots[2], team[2]);
    ASSERT_TRUE(Reaches(kQuestion));
    Settle();
    EXPECT_EQ(club->lineup.GetFilledCount(), 2);

    const auto risen = New<WrestlerItem>(team[0]->Form, 0); // a new star makes a new superstar of him
    PlayerInfoScript::Resources().SwapWrestler(risen);
    GoBack();
    EXPECT_EQ(club->lineup.superstars[1], risen);
}

// The ladies meet on Wednesdays; whoever has not finished by midnight sees how far it went.
static int HoursUntilWednesdayNight()
{
    constexpr int64_t kHour = 3600, kWeek = 7 * 24;
    return int(kWeek + 6 * 24 + 22 - MachineClock::Microseconds() / 1'000'000 / kHour % kWeek); // 1970 began on a Thursday
}

struct LadiesNight : HomeFixture {
    LadiesNight() : HomeFixture(SystemLanguage::German, HoursUntilWednesdayNight()) {}
    static Ptr<FightCard> Card() { return FightCardManager::Instance()->GetFightCardOfChapterID("FC_Ladies"); }
    void LetItEnd()
    {
        server.GoAhead(HoursAhead() + 3);
        TFUtils::UpdateServerTime(TFUtils::ServerTimeUtc().AddDays(0.125));
    }
};

TEST_F(LadiesNight, EndsAtMidnightWithItsResults)
{
    for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
    ASSERT_TRUE(Card());
    EXPECT_TRUE(FightCardManager::GetCurrentFightCardLeagues().Contains(Card()->Chapter));
    Enter(Card());
    Picture("card-empty");
    EXPECT_TRUE(IsShown("Needs/Stars/2")) << "the first place is for those with two stars";
    EXPECT_FALSE(IsShown("Needs/Stars/3"));
    Fill();
    ExpectLegible(*this, "card-line-up");
    Tap("Card/Rules");
    ExpectLegible(*this, "card-rules");
    Tap("Panel/Buttons/Go");
    CardVisit::Club()->OnClickViewRewards(); // its tile lies further down
    Settle();
    ExpectLegible(*this, "card-prizes");
    Tap("Head/Close");
    Tap("Free/Join");
    ExpectLegible(*this, "card-tickets");
    Press("Panel/Buttons/Go");
    ASSERT_TRUE(Reaches(kMatch, 20));
    Settle();
    GoBack();
    GoBack();
    ASSERT_EQ(TopScreen(), kHub);
    GoBack();
    Tap("Tabs/Fight");

    LetItEnd();
    Seconds(3);
    ASSERT_TRUE(Reaches(kResults, 30));
    Settle();
    ExpectLegible(*this, "card-over");
    Press("Foot/Continue");
    ASSERT_TRUE(Reaches("frontEnd_main_menu_root", 20));
    EXPECT_EQ(CardVisit::CountLocked(), 0);
    EXPECT_FALSE(Card()) << "it is Thursday";
}

TEST_F(LadiesNight, SellsNoTicketOnceItIsOver)
{
    Enter(Card());
    FillAndJoin();
    LetItEnd();
    Press("Panel/Buttons/Go");
    EXPECT_TRUE(Until([] { return IsShown("Modal/Panel/Buttons/Ok"); })) << "he hears why";
    EXPECT_EQ(server.CountRequests("lk_userdata/convert_user_currency/"), 0);
    EXPECT_EQ(server.CountRequests("pve/join_fight_card/"), 0);
}

TEST_F(LadiesNight, TellsItsResultsAlsoToWhoWasElsewhereAtItsEnd)
{
    Enter(Card());
    FillAndJoin();
    Press("Panel/Buttons/Go");
    ASSERT_TRUE(Reaches(kMatch, 20));
    Settle();
    while (TopScreen() != "frontEnd_main_menu_root") GoBack();

    LetItEnd();
    Seconds(2);
    Press("Tabs/Fight");
    EXPECT_TRUE(Reaches(kResults, 30));
}
