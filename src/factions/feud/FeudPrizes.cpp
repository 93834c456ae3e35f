#include "factions/feud/FeudPrizes.h"

#include "battle/rules/BoostController.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudLeaderboardData.h"
#include "factions/feud/FactionFeudLeaderboardEntryData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudTrophyData.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"

#include <climits>

Ptr<FactionFeudData> FeudPrizes::ShownFeud()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    return feuds.curFactionFeud ? feuds.curFactionFeud : feuds.prevFactionFeud;
}

Ptr<FactionFeudLeaderboardData> FeudPrizes::Leaderboard()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    for (const Ptr<FactionFeudData>& feud : {feuds.curFactionFeud, feuds.prevFactionFeud})
        if (const Ptr<FactionFeudLeaderboardData> board = feud ? feud->leaderboard() : nullptr) return board;
    const auto& all = FactionFeudLeaderboardDataManager::Instance().GetDatabase();
    return all.empty() ? nullptr : all.front();
}

// After a new start the server names the last feud's ranks, but not which of them is the player's own.
Ptr<FactionFeudLeaderboardEntryData> FeudPrizes::OwnRow()
{
    const FactionFeudManager& feuds = *FactionFeudManager::Instance();
    if (feuds.GetMyFactionRank() > 0) return feuds.curFactionFeudLeaderboardUserEntry;
    if (!AllianceManager::IsInFaction()) return nullptr;
    return feuds.curFactionFeudLeaderBoard.Find(
        [](const auto& row) { return row->name == AllianceManager::Instance()->PlayerAlliance->Name; });
}
int FeudPrizes::OwnRank()
{
    const Ptr<FactionFeudLeaderboardEntryData> own = OwnRow();
    return own ? own->rank : 0;
}

static std::string DescribePlace(int tier, int first, int last)
{
    static constexpr const char* kMedals[] = {"!!FF_FIRST_PLACE", "!!FF_SECOND_PLACE", "!!FF_THIRD_PLACE"};
    if (tier < 3 && first == last) return ZQXLocalization::Get(kMedals[tier]);
    const std::string from = ZQXLocalization::GetOrdinalNumber(first);
    const std::string range = last == INT_MAX ? from + "+" : first == last ? from : from + " - " + ZQXLocalization::GetOrdinalNumber(last);
    return range + " " + ZQXLocalization::Get("!!FF_NTH_PLACE");
}

// "The trophy brings:", and below it "Power, Health & Luck!".
static std::string DescribeBoosts(const FactionFeudTrophyData& trophy)
{
    List<std::string> names;
    for (const std::string& part : Split(trophy.trophyBoost, ';'))
        for (const std::string& id : Split(part, ','))
            if (const std::string name = BoostController::GetBoostNameByID(Trim(id)); !name.empty()) names.Add(ZQXLocalization::Get(name));
    if (names.empty()) return {};
    std::string text = ZQXLocalization::Get("!!FF_TROPHY_GIVES_BOOST") + "\n";
    for (int i = 0; i < names.Count(); ++i) text += (i == 0 ? "" : i + 1 == names.Count() ? " & " : ", ") + names[size_t(i)];
    return text + "!";
}

List<FeudPrizes::Tier> FeudPrizes::Tiers()
{
    List<Tier> tiers;
    const Ptr<FactionFeudLeaderboardData> board = Leaderboard();
    if (!board) return tiers;
    const auto& rows = board->Tiers;
    for (int i = 0; i < rows.Count(); ++i) {
        Tier tier;
        tier.firstRank = rows[size_t(i)].MinimumRank;
        tier.lastRank = i + 1 < rows.Count() ? rows[size_t(i) + 1].MinimumRank - 1 : INT_MAX;
        tier.caption = DescribePlace(i, tier.firstRank, tier.lastRank);
        tier.rewards = rows[size_t(i)].SeasonEndRewards();
        if (const auto trophy = FactionFeudTrophyDataManager::Instance().GetData(std::string_view(rows[size_t(i)].TrophyID))) {
            tier.trophyArt = trophy->trophyArt;
            tier.boosts = DescribeBoosts(*trophy);
        }
        tiers.Add(tier);
    }
    return tiers;
}

int FeudPrizes::TierOf(int rank)
{
    return rank < 1 ? -1 : Tiers().FindIndex([rank](const Tier& tier) { return tier.Holds(rank); });
}
