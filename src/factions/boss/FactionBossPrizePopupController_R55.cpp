#include "factions/boss/FactionBossPrizePopupController_R55.h"

#include "battle/rules/BuffData.h"
#include "core/ZQXLocalization.h"
#include "factions/boss/BossLeaderboardData.h"
#include "factions/boss/FBLeaderboardManager_R55.h"
#include "items/RewardEntry.h"

DESCRIBE(FactionBossPrizePopupController_R55)
{
    TEMPLATE("Prefabs/frontEnd_factionboss_prizepopup_r55");
    FIELDS(ranks)
}

static std::string DescribeBoosts(const BossLeaderboardData& row)
{
    std::string text;
    for (const Ptr<BuffData>& boost : FBLeaderboardManager_R55::GetFactionBossBoosts(row.FactionWarBoostID)) text += "\n- " + boost->Desc;
    return text.empty() ? text : ZQXLocalization::Get("!!R55_FACTION_FEUD_BOOST") + text;
}

Routine FactionBossPrizePopupController_R55::PushRoutine(Ptr<ScreenInfo> info)
{
    const FBLeaderboardManager_R55& manager = *FBLeaderboardManager_R55::Instance();
    const bool isFromPreviousEvent = info && info->TryGet<bool>("IsFromPreviousEvent");
    List<RankRewards> ranges;
    for (const Ptr<BossLeaderboardData>& row : isFromPreviousEvent ? manager.listPreviousLeaderBoardData : manager.listLeaderBoardData) {
        RankRewards range{.min = row->MinRank, .max = row->MaxRank, .note = DescribeBoosts(*row)};
        for (const std::string& reward : row->Rewards) range.rewards.Add(New<RewardEntry>(reward));
        ranges.Add(range);
    }
    ranks->Show(ranges, /*ownRank=*/0);
    co_await UIScreen::PushRoutine(info);
}
