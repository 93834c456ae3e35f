#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/LKGame_R50.h"
#include "pvp/FightCard.h"
#include "pvp/FightCardManager.h"
#include "pvp/FightClubController.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"
#include "ui/popups/SimplePopupController.h"

static constexpr const char *kHub = "frontEnd_fight_card_hub", *kQuestion = "frontEnd_fight_card_modals", *kMatch = "frontEnd_event_info";

namespace {

// The Sunday Matinee: three places for anybody, three matches.
class CardVisit : public Game, public HomeControls {
public:
    explicit CardVisit(const Value& player = {}) : Game("front end", player)
    {
        EXPECT_TRUE(Until([] { return TopScreen() == "frontEnd_main_menu_root"; }));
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

    void OpenCard()
    {
        FightCardManager::Instance()->OpenFightCard(Card());
        EXPECT_TRUE(Until([] { return TopScreen() == kHub; })) << TopScreen();
        Settle();
    }
    void Join()
    {
        Tap("Free/Fill");
        Tap("Free/Join");
        EXPECT_EQ(TopScreen(), kQuestion);
        Tap("Panel/Buttons/Go"); // without a ticket he is asked to buy one
        Press("Panel/Buttons/Go");
        EXPECT_TRUE(Until([] { return TopScreen() == kMatch; }, 20)) << TopScreen();
        Settle();
    }
    void Fight(bool wins)
    {
        server.NextBattle(wins ? R"({"seed": 7, "health": [50, 1]})" : R"({"seed": 7, "health": [1, 100]})");
        Press("Panel/Buttons/Go");
        ASSERT_TRUE(Until([] { return TopScreen() == "frontEnd_event"; }, 20)) << TopScreen();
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
        kept = visit.server.player;
    }
    {
        CardVisit visit(kept);
        EXPECT_EQ(visit.CountLocked(), 3);
        visit.OpenCard();
        ASSERT_TRUE(visit.Card()->Joined);
        for (size_t i = 0; i < team.size(); ++i) EXPECT_EQ(visit.Card()->Wrestlers[i]->Form->ID, team[i]);
        visit.Press("Joined/Continue");
        ASSERT_TRUE(visit.Until([] { return CardVisit::TopScreen() == kMatch; }, 20));
        visit.Settle();
        const int64_t coins = visit.Coins();
        visit.Fight(/*wins=*/true);
        EXPECT_GE(visit.Coins(), coins + 500) << "the prize of the first match";
        visit.Press("Bar/Big");
        ASSERT_TRUE(visit.Until([] { return CardVisit::TopScreen() == kMatch; }, 60)) << visit.TopScreen();
        EXPECT_EQ(visit.Card()->GetNextUnlockedQuestIndex(), 1);
        visit.server.Settle();
        kept = visit.server.player;
    }
    // Who is hurt stays hurt, and a lost match tells who is out.
    CardVisit visit(kept);
    visit.OpenCard();
    EXPECT_EQ(visit.Card()->GetNextUnlockedQuestIndex(), 1);
    const Ptr<WrestlerItem> first = visit.Card()->Wrestlers[0];
    EXPECT_LT(first->GetCurrentHP(), first->HP());
}
