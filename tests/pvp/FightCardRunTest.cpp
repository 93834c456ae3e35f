#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/CampaignRequests.h"
#include "campaign/TourSelectController.h"
#include "engine/system/Device.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/app/HomeFixture.h"

// The first three superstars are locked in the Sunday Matinee.
class FightCardRun : public HomeFixture {
protected:
    FightCardRun() : HomeFixture(SystemLanguage::English)
    {
        for (bool& isOff : PlayerInfoScript::Player().DisableWarnings) isOff = true;
        card = FightCardManager::Instance()->GetFightCardOfChapterID("FC_Matinee");
        List<std::string> team;
        for (size_t i = 0; i < 3; ++i) team.Add(std::string(PlayerInfoScript::Resources().Wrestlers[i]->Form->ID));
        server.Change([&](Value& player) { player["currencies"].Set("FightCardGenericTicket", 1); });
        FightCardManager::Instance()->FlagFightCardForJoinPending(card);
        Ask(Multiplayer::JoinFightCard(card->Data->ID, team, 0));
        PlayerInfoScript::Progress().RefreshPVEProgress(nullptr);
        Seconds(1);
        card->Join(PlayerInfoScript::Progress().GetFightCardWrestlerList(0, card->Chapter));
    }

    void Ask(const UnsentRequest& request)
    {
        Multiplayer::ExecuteWithBlocking(request);
        Seconds(1);
    }

    int CountLocked() const
    {
        return int(std::ranges::count_if(PlayerInfoScript::Resources().Wrestlers, [](const auto& one) { return one->InFightCard; }));
    }

    Ptr<FightCard> card;
};

TEST_F(FightCardRun, SLOW_IsFoughtOnItsMap)
{
    ASSERT_TRUE(card->Joined);
    EXPECT_FALSE(card->TransactionID.empty());
    TourSelectController::ProceedToCylinderMap(card->Chapter);
    ASSERT_TRUE(Until([] { return IsShown("Panel/Buttons/Go"); }, 20));
    Settle();
    Press("Panel/Buttons/Go");
    ASSERT_TRUE(Reaches("frontEnd_event", 20));
    Settle();
    server.NextBattle(R"({"seed": 7, "health": [100, 1]})");
    Press("Foot/Buttons/Fight");
    WaitForBattle();
    ASSERT_TRUE(Until(
        [] {
            const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
            if (!std::exchange(LKGame_R50::Instance()->isAutoPlay, true))
                session->SendEventMessage(UserActions::UseAutoPlay, std::string());
            return IsShown("Bar/Big");
        },
        200));
    Press("Bar/Big");
    ASSERT_TRUE(Reaches("frontEnd_fight_card_rewards", 60));
    Settle();
    Press("Foot/Continue");
    ASSERT_TRUE(Reaches("frontEnd_event_info", 60)); // back on its map, at the next match
    Settle();
    Picture("card-map");
    EXPECT_EQ(card->GetNextUnlockedQuestIndex(), 1);
}

TEST_F(FightCardRun, FreesItsSuperstarsAtTheEnd)
{
    EXPECT_EQ(CountLocked(), 3);
    Ask(Multiplayer::ExitFightCard(card->Data->ID));
    EXPECT_EQ(CountLocked(), 0);
}
