#include "items/tiles/RankRewardList.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Template.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"

DESCRIBE(RankRewardList) { FIELDS(scroller, emptyNote) }
DESCRIBE(RankRewardRow)
{
    FIELDS(container, rewardTilePrefab, youObject, rankTxt)
    OPTIONAL_FIELDS(noteButton)
    BUTTONS(OnClickNote)
}

static constexpr float kTileScale = 0.75f; // in the kit's small frame

void RankRewardList::Show(const List<RankRewards>& ranges, int ownRank)
{
    List<Ptr<ScrollerDataBase>> rows;
    Ptr<ScrollerDataBase> own;
    for (const RankRewards& range : ranges) {
        const auto row = New<ScrollerDataBase>();
        row->DataPopulateCallback = [range, ownRank](Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase>, Ref<SceneObject>) {
            if (const auto tile = As<RankRewardRow>(cell)) tile->Show(range, ownRank);
        };
        rows.Add(row);
        if (ownRank >= 1 && range.Holds(ownRank)) own = row;
    }
    Switch(emptyNote, rows.empty());
    if (!scroller) return;
    scroller->SetData(rows);
    scroller->Reset();
    if (own) scroller->CenteringCell(own);
}

void RankRewardRow::Show(const RankRewards& range, int ownRank)
{
    Write(rankTxt, range.min == range.max ? ZQXLocalization::Fill("!!R34_RBE_REWARDS_RANK1", range.min)
                                          : ZQXLocalization::Fill("!!R34_RBE_REWARDS_RANK2", range.min, range.max));
    Switch(youObject, ownRank >= 1 && range.Holds(ownRank));
    m_note = range.note;
    Switch(noteButton, !m_note.empty());

    Empty(container);
    const List<Ptr<RewardEntry>>& rewards = range.rewards;
    const bool allFit = rewards.Count() <= MAXIMUM_REWARDS_IN_1_ROW + 1;
    for (int i = 0; i < (allFit ? rewards.Count() : MAXIMUM_REWARDS_IN_1_ROW); ++i) {
        const Ref<RewardTileScript> tile = Instantiate(rewardTilePrefab, container)->GetComponentBelow<RewardTileScript>();
        tile->Populate(rewards[size_t(i)], {.rootScale = kTileScale});
        tile->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(rewards[size_t(i)]->Amount));
    }
    if (allFit) return;
    const List<Ptr<RewardEntry>> others(rewards.begin() + MAXIMUM_REWARDS_IN_1_ROW, rewards.end());
    Instantiate(Template::Load("Prefabs/Tiles/MoreRewards"), container)
        ->GetComponent<RewardTileScript>()
        ->PopulateSpecialSlot(others, others.Count());
}

void RankRewardRow::OnClickNote()
{
    UIToolTipController::Instance()->Show(noteButton, {.tailDirection = UIToolTipController::TailDirection::Auto}, m_note);
}
