/*
 * Works out which reward tier a line-up reaches by its talent, and what that tier gives for one
 * quest.
 */
#include "pvp/FightCard.h"
#include "campaign/QuestData.h"
#include "pvp/FightCardRewardsData.h"
#include "superstars/model/WrestlerItem.h"

static int SumTalents(const List<Ptr<WrestlerItem>>& lineup)
{
    int sum = 0;
    for (const Ptr<WrestlerItem>& wrestler : lineup)
        if (wrestler) sum += wrestler->Talent();
    return sum;
}

Ptr<FightCardRewardsData> FightCard::GetRewardTier() const
{
    // 0 means no locked total, so the talent is summed afresh; a locked total keeps the tier from
    // moving when the line-up changes.
    const int talent = LockedTotalTalent != 0 ? LockedTotalTalent : SumTalents(Wrestlers);
    return Rewards.Find([&](const Ptr<FightCardRewardsData>& tier) { return tier->MinTalent <= talent && talent <= tier->MaxTalent; });
}

std::string FightCard::GetRewardOfQuest(std::string_view questID) const
{
    const Ptr<FightCardRewardsData> tier = GetRewardTier();
    const int place = Chapter->Quests().FindIndex([&](const Ptr<QuestData>& quest) { return quest->ID == questID; });
    // The quest's place in the chapter is also its index in the tier's items: the third quest
    // takes Items[2], and a tier with two items has none for it.
    if (!tier || place < 0 || place >= tier->Items.Count()) return {};
    return tier->Items[size_t(place)].stringID;
}
