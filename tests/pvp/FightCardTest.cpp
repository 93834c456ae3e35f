#include "pvp/cards/FightCard.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "battle/RulesFixture.h"
#include "engine/core/Numbers.h"
#include "pvp/BotConstructionData.h"
#include "pvp/cards/FightCardManager.h"
#include "tests/campaign/CampaignRows.h"

// A line-up of one hero, who is locked in the card, against the quests of the chapter C1.
struct FightCards : BattleRules {
    FightCards()
    {
        Rows("BotConstructionDataManager", R"([{"ID": "bots", "TalentScoreMin": 0, "TalentScoreMax": 999999, "Rarity": )" +
                                               std::to_string(hero->Form->Rarity()) + R"(, "Tier": ")" +
                                               std::string(NameOf(hero->Form->Tier())) + "\"}]");
        hero->InFightCard = true;
        const auto row = New<FightCardData>();
        row->ID = "card";
        row->ChapterID = "C1";
        row->BotConstructID = "bots";
        row->LowestTalent = 1.5f;
        row->ModifierAdjustment = 0.1f;
        row->BotMoveMod = 0.33f;
        card = New<FightCard>(row, Chapter("C1"));
    }

    Ptr<FightCard> card;
};

TEST_F(FightCards, TheBotsGrowFromMatchToMatch)
{
    card->Join({std::string(hero->Form->ID)});
    ASSERT_TRUE(card->Joined);
    EXPECT_EQ(card->GetTalentOfMatch(1), ToInt(RoundHalfEven(1.5 * hero->Talent())));
    int match = 0;
    for (const Ptr<QuestData>& quest : card->Matches()) {
        const int wanted = card->GetTalentOfMatch(++match);
        EXPECT_GT(wanted, match > 1 ? card->GetTalentOfMatch(match - 1) : 0);
        for (const Ptr<WrestlerItem>& bot : card->Opponents.Get(quest->ID))
            EXPECT_TRUE(bot->IsMaxLevel() || std::abs(bot->Talent() - wanted) < wanted / 10) << bot->Talent() << " for " << wanted;
    }
}

TEST_F(FightCards, ABattleGoesOnWithWhatIsLeftOfTheBot)
{
    card->Join({std::string(hero->Form->ID)});
    const Ptr<QuestData> quest = card->Matches()[0];
    ASSERT_FALSE(card->Opponents.Get(quest->ID).empty());
    const Ptr<WrestlerItem> bot = card->Opponents.Get(quest->ID)[0];
    card->SetOpponentHealth(quest->ID, std::string(bot->Form->ID), 0.5f);
    const Ptr<GameStateData> state = card->BuildGameStateData(*quest);
    ASSERT_TRUE(state);
    EXPECT_EQ(state->OpponentWrestler->CurrentHP, ToInt(RoundHalfEven(bot->HP() * 0.5)));
    EXPECT_TRUE(state->IsFightCard);
    EXPECT_EQ(state->NextQuests[0], card->Matches()[1]);
}

TEST_F(FightCards, WhoIsNotLockedEndsTheRun)
{
    hero->InFightCard = false;
    card->Join({std::string(hero->Form->ID)});
    EXPECT_FALSE(card->Joined);
    EXPECT_FALSE(card->CheckAllWrestlersInjured());
}
