#include "campaign/RewardsTabController.h"

#include "campaign/PVERewards.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(RewardsTabController) { FIELDS(scroller, emptyNote) }
DESCRIBE(LeaderboardRewardRowR46) { FIELDS(container, rewardTilePrefab, youObject, rankTxt) }

static constexpr float kTileScale = 0.75f; // in the kit's small frame

namespace {
struct RangeRow : ScrollerDataBase {
    PVELeaderboardRewardItem range;
};
} // namespace

void RewardsTabController::Populate(const List<PVELeaderboardRewardItem>& rewards, int rank)
{
    List<Ptr<ScrollerDataBase>> rows;
    for (const PVELeaderboardRewardItem& range : rewards) {
        auto row = New<RangeRow>();
        row->range = range;
        row->DataPopulateCallback = [rank](Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase> data, Ref<SceneObject>) {
            if (const auto tile = As<LeaderboardRewardRowR46>(cell)) tile->Show(As<RangeRow>(data)->range, rank);
        };
        rows.Add(row);
    }
    Switch(emptyNote, rows.empty());
    if (!scroller) return;
    scroller->SetData(rows);
    scroller->Reset();
}

void LeaderboardRewardRowR46::Show(const PVELeaderboardRewardItem& range, int rank)
{
    Write(rankTxt, range.Min == range.Max ? Format(ZQXLocalization::Get("!!R34_RBE_REWARDS_RANK1"), range.Min)
                                          : Format(ZQXLocalization::Get("!!R34_RBE_REWARDS_RANK2"), range.Min, range.Max));
    Switch(youObject, rank != -1 && range.Min <= rank && rank <= range.Max);

    Empty(container);
    const List<Ptr<RewardEntry>> rewards = ParseLeaderboardRewards(range.Reward);
    const auto makeTile = [&] { return Instantiate(rewardTilePrefab, container)->GetComponentBelow<RewardTileScript>(); };
    const bool allFit = rewards.Count() <= MAXIMUM_REWARDS_IN_1_ROW + 1;
    for (int i = 0; i < (allFit ? rewards.Count() : MAXIMUM_REWARDS_IN_1_ROW); ++i) {
        const Ref<RewardTileScript> tile = makeTile();
        tile->Populate(rewards[size_t(i)], {.rootScale = kTileScale});
        tile->SetAmountText("x" + std::to_string(rewards[size_t(i)]->Amount));
    }
    if (allFit) return;
    const List<Ptr<RewardEntry>> others(rewards.begin() + MAXIMUM_REWARDS_IN_1_ROW, rewards.end());
    makeTile()->PopulateSpecialSlot(others, others.Count());
}
