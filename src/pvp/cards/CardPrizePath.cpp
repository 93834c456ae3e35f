#include "pvp/cards/CardPrizePath.h"

#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "engine/core/Math.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "items/RewardEntry.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardLook.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "pvp/club/FightClubRewardsTileScript.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/TemplateParts.h"

using State = FightClubRewardsTileScript::State;

DESCRIBE(CardPrizePath) { FIELDS(prizesScroller, rewardTileRoot, rewardTilePrefab) }

static Ptr<WrestlerItem> FirstOf(const Map<std::string, FightCard::Team>& teams, std::string_view questId)
{
    const FightCard::Team* team = teams.Find(questId);
    return team && !team->empty() ? (*team)[0] : nullptr;
}

void CardPrizePath::Show(const FightCard& card, const Ptr<FightCardRewardsData>& tier, bool isPlayers)
{
    m_motion.Stop();
    Empty(rewardTileRoot);
    mTiles.clear();
    const List<Ptr<QuestData>> quests = card.Matches();
    const int next = isPlayers && card.Joined ? card.GetNextUnlockedQuestIndex() : -1;
    for (int match = quests.Count() - 1; match >= 0; --match) {
        const Ptr<QuestData>& quest = quests[size_t(match)];
        FightClubRewardsTileScript::Node node;
        node.match = match;
        node.quest = quest;
        node.isLast = match == quests.Count() - 1;
        node.state = match < next ? State::Collected : match == next && !card.HasEnded() ? State::NextMatch : State::Locked;
        if (tier && match < tier->Items.Count()) node.prize = tier->Items[size_t(match)].reward();
        node.opponent = FirstOf(card.Opponents, quest->ID);
        if (node.opponent) node.talent = node.opponent->Talent();
        if (!node.opponent && quest->SetLoadout()) node.opponent = New<WrestlerItem>(quest->SetLoadout()->WrestlerID(), 0);
        node.winner = isPlayers ? FirstOf(card.VictoriousSuperStars, quest->ID) : nullptr;
        const auto tile = Instantiate(rewardTilePrefab, rewardTileRoot)->GetComponent<FightClubRewardsTileScript>();
        tile->Populate(node);
        if (const Ref<FightCardLook> look = tile->GetComponent<FightCardLook>()) look->Show(card);
        mTiles.Insert(0, tile);
    }
    m_reached = next < 0 ? 0 : std::min(next + 1, mTiles.Count());
    Layout::Rebuild(*rewardTileRoot);
    prizesScroller->SetVerticalPosition(0);
}

float CardPrizePath::PositionOf(int match) const
{
    return mTiles.Count() > 1 ? std::clamp(float(match) / float(mTiles.Count() - 1), 0.0f, 1.0f) : 0;
}

void CardPrizePath::LightUp(bool oneByOne)
{
    if (oneByOne) {
        m_motion = StartRoutine(LightOneByOne());
        return;
    }
    for (int match = 0; match < m_reached; ++match) mTiles[size_t(match)]->LightUp();
}

Routine CardPrizePath::LightOneByOne()
{
    constexpr float kBefore = 0.4f;
    co_await Seconds(kBefore);
    for (int match = 0; match < m_reached; ++match) {
        mTiles[size_t(match)]->LightUp();
        co_await Glide(prizesScroller->GetVerticalPosition(), PositionOf(match), mTiles[size_t(match)]->tweenDuration);
    }
}

void CardPrizePath::ScrollTo(int match)
{
    constexpr float kPerMatch = 0.1f;
    m_motion.Stop();
    m_motion = StartRoutine(Glide(0, PositionOf(match), kPerMatch * float(match + 1)));
}

Routine CardPrizePath::Glide(float from, float to, float seconds)
{
    for (double passed = 0; passed < seconds;) {
        co_await NextFrame();
        passed += Clock::GameDelta();
        const float way = float(std::min(passed / seconds, 1.0));
        prizesScroller->SetVerticalPosition(Lerp(from, to, way * way * (3 - 2 * way)));
    }
}
