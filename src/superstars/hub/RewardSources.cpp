#include "superstars/hub/RewardSources.h"

#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBELeaderboardData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEMilestoneData.h"
#include "events/contests/RBEUser.h"
#include "events/league/LaurelRewardEntry.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/text/Grouped.h"

#include <algorithm>

RewardSources::RewardSources(std::string itemID, Ptr<SSGroupData> group) : m_itemID(std::move(itemID)), m_group(std::move(group)) {}

// ---- Rewards

bool RewardSources::IsWanted(const InventoryItem& item) const
{
    if (!m_group) return item.GetItemID() == m_itemID;
    if (const Ptr<WrestlerData> recruit = item.GetRecruit()) return recruit->SSGroup() && recruit->SSGroup()->ID == m_group->ID;
    return item.ItemType == InventoryItemType::Shard && item.GetItemID() == m_group->ShardID();
}

bool RewardSources::IsRewardMatch(const RewardEntry& reward)
{
    const Ptr<InventoryItem>& item = reward.ItemRewarded;
    if (!item) return false;
    return IsWanted(*item) || (item->IsCurrencyCategory(CurrencyCategoryEnum::BagToken) && MayHold(item->GetItemID()));
}

bool RewardSources::MayHold(const std::string& bagToken)
{
    if (const bool* known = m_bags.Find(bagToken)) return *known;
    bool& answer = m_bags.Make(bagToken);
    const Ptr<GrabBagData> row = GrabBagManager::GetFirstGrabBagInfoByTokenID(bagToken);
    if (!row) return answer;
    const auto bag = New<GrabBag>(row, /*paidWithToken=*/true);
    bag->SetStock(1);
    answer = GrabBagInfo::OfAvailable(bag)->GeneratePool().Any([&](const GrabBagInfo::PoolGroup& group) {
        return group.items.Any([&](const GrabBagInfo::PoolItemData& entry) { return entry.inventory && IsWanted(*entry.inventory); });
    });
    return answer;
}

// ---- Matches

static void SortByDifficulty(List<RewardSources::Match>& matches)
{
    std::stable_sort(matches.begin(), matches.end(),
        [](const auto& a, const auto& b) { return a.quest->GetRecommendedTalentScore(false) < b.quest->GetRecommendedTalentScore(false); });
}

void RewardSources::AddMatches(List<Match>& matches, const List<Ptr<ChapterData>>& chapters)
{
    const MiscParams& tunables = MiscParams::Instance();
    for (const Ptr<ChapterData>& chapter : chapters)
        for (int difficulty = 0; difficulty < tunables.DifficultyTypeCount; ++difficulty) {
            if (!tunables.IsDifficultyOpen(difficulty, *chapter)) continue;
            for (const Ptr<QuestData>& quest : chapter->QuestsWithDifficulty(difficulty)) {
                int stars = -1;
                PlayerInfoScript::Progress().GetQuestStarCount(difficulty, quest, stars);
                if (stars > 0 || quest->GuaranteedDrop().empty()) continue;
                if (IsRewardMatch(RewardEntry(quest->GuaranteedDrop()))) matches.Add({.quest = quest, .difficulty = difficulty});
            }
        }
}

List<RewardSources::Match> RewardSources::OnTheRoad()
{
    List<Ptr<ChapterData>> chapters;
    for (const auto& [id, book] : ChapterDataManager::Instance().BookDict())
        if (!book.empty() && book[0]->QuestLine() == QuestLineEnum::Main && !ChapterDataManager::IsFTUEChapter(*book[0]))
            chapters.AddAll(book);
    List<Match> matches;
    AddMatches(matches, chapters);
    SortByDifficulty(matches);
    List<Match> first;
    for (int difficulty = 0; difficulty < MiscParams::Instance().DifficultyTypeCount; ++difficulty) {
        const int place = matches.FindIndex([&](const Match& match) { return match.difficulty == difficulty; });
        if (place >= 0) first.Add(matches[size_t(place)]);
    }
    return first;
}

List<RewardSources::Match> RewardSources::InTours()
{
    List<Match> matches;
    AddMatches(matches, ChapterDataManager::Instance().GetActiveLTEEvents(/*oneForEachBook=*/false, HomeHubType::None));
    SortByDifficulty(matches);
    return matches;
}

// A locked line-up can only win what its own tier pays.
static List<int> OpenTiers(const FightCard& card)
{
    List<int> tiers;
    if (!PlayerInfoScript::Progress().GetFightCardWrestlerList(card.Difficulty, card.Chapter).empty()) {
        tiers.Add(std::max(0, card.Rewards.IndexOf(card.GetRewardTier())));
    } else
        for (int tier = 0; tier < card.Rewards.Count(); ++tier) tiers.Add(tier);
    return tiers;
}

List<RewardSources::Match> RewardSources::InFightCards()
{
    List<Match> matches;
    const Ref<FightCardManager> cards = FightCardManager::Instance();
    if (!cards) return matches;
    const auto findIn = [&](const FightCard& card) -> std::optional<Match> {
        const List<Ptr<QuestData>> quests = card.Chapter->Quests();
        for (const int tier : OpenTiers(card)) {
            const List<FightCardRewardsData::RewardItem>& rewards = card.Rewards[size_t(tier)]->Items;
            for (int place = 0; place < std::min(rewards.Count(), quests.Count()); ++place)
                if (IsRewardMatch(*rewards[size_t(place)].reward())) return Match{quests[size_t(place)], 0, tier, place};
        }
        return {};
    };
    for (const Ptr<FightCard>& card : cards->GetCurrentFightCards()) {
        if (!card->Chapter || card->Rewards.empty()) continue;
        if (const std::optional<Match> match = findIn(*card)) matches.Add(*match);
    }
    SortByDifficulty(matches);
    return matches;
}

// ---- Contests

// Those that the player has joined and that are not over.
static List<Ptr<RBEUser>> OpenContests()
{
    List<Ptr<RBEUser>> open;
    const Ref<RBEManager> contests = RBEManager::Instance();
    if (!contests) return open;
    for (const Ptr<RBEEventData>& event : contests->lastRBEEvents) {
        if (!event->Joined) continue;
        const Ptr<RBEUser> user = contests->GetRBEUser(event->ID);
        if (!user || !user->Event() || !user->Event()->LeaderboardReward) continue;
        const RBE_STATUS status = user->Event()->EventStatus();
        if (status == RBE_STATUS::RUNING || status == RBE_STATUS::UPCOMING) open.Add(user);
    }
    return open;
}

std::optional<RewardSources::Contest> RewardSources::LowestMilestone()
{
    std::optional<Contest> lowest;
    for (const Ptr<RBEUser>& user : OpenContests())
        for (const Ptr<RBEMilestoneEntry>& step : user->GetMileStoneEntries()) {
            if (lowest && lowest->points <= step->MilestonePoint) continue;
            if (step->RewardEntries().Any([this](const Ptr<RewardEntry>& reward) { return IsRewardMatch(*reward); }))
                lowest = Contest{user->Event(), step->MilestonePoint, {}};
        }
    return lowest;
}

std::optional<RewardSources::Contest> RewardSources::LowestRanks()
{
    std::optional<Contest> lowest;
    int lastRank = 0;
    for (const Ptr<RBEUser>& user : OpenContests())
        for (const Ptr<RBELeaderboardEntry>& ranks : user->Event()->LeaderboardReward->LeaderboardEntries) {
            if (lowest && lastRank >= ranks->LeaderboardMax) continue;
            if (!ranks->RewardEntries().Any([this](const Ptr<RewardEntry>& reward) { return IsRewardMatch(*reward); })) continue;
            std::string text = Grouped(ranks->LeaderboardMin);
            if (ranks->LeaderboardMin != ranks->LeaderboardMax) text += " ~ " + Grouped(ranks->LeaderboardMax);
            lowest = Contest{user->Event(), 0, std::move(text)};
            lastRank = ranks->LeaderboardMax;
        }
    return lowest;
}

std::optional<RewardSources::Step> RewardSources::OnTheTrack()
{
    const Ptr<PlayerLaurelRewardEventManager>& track = PlayerInfoScript::League().LaurelRewardManager();
    for (int i = 0; track && i < track->MilestoneCount(); ++i)
        for (const LaurelSide side : {LaurelSide::Normal, LaurelSide::Premium}) {
            if (track->isRewardClaimed(i, side)) continue;
            const bool isThere =
                track->RewardsOf(i, side).Any([this](const LaurelRewardEntry& reward) { return IsWanted(InventoryItem(reward.itemID)); });
            if (isThere) return Step{track->ThresholdOf(i), side == LaurelSide::Premium && !track->isSubscribed()};
        }
    return {};
}
