#include "events/league/LaurelTabScrollerRewardTileCellView.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "events/league/LaurelRewardEntry.h"
#include "events/league/LaurelTabContentController_r42.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(LaurelTabScrollerCellView) {}
DESCRIBE(LaurelTabScrollerRewardHeaderCellView) { TEMPLATE("Prefabs/Season/TrackHead"); }
DESCRIBE(LaurelRewardSide)
{
    FIELDS(root, prizes, several, claimable, glow, claimed, lock, button)
    OPTIONAL_FIELDS(flyOut)
}
DESCRIBE(LaurelTabScrollerRewardTileCellView)
{
    FIELDS(normal, premium, reachPoint, stone, reached, ahead, upperLine, lowerLine, upperFill, lowerFill, tilePrefab)
    BUTTONS(OnCurrencyClicked, OnNormalRewardClicked, OnPremiumRewardClicked)
}
DESCRIBE(LaurelTabScrollerRewardClaimableTileCellView) {}

static PlayerLaurelRewardEventManager& Track() { return *PlayerInfoScript::League().LaurelRewardManager(); }

// ---- A side

void LaurelRewardSide::Show(int milestone, LaurelSide side, const Ref<SceneObject>& tilePrefab)
{
    constexpr int kRoom = 2; // tiles beside each other
    constexpr float kScale = 0.75f;
    const PlayerLaurelRewardEventManager& track = Track();
    const List<LaurelRewardEntry>& rewards = track.RewardsOf(milestone, side);
    Switch(root, !rewards.empty());
    Empty(prizes);
    Switch(several, rewards.Count() > kRoom);
    if (rewards.Count() <= kRoom)
        for (const auto& [item, amount] : rewards)
            Instantiate(tilePrefab, prizes)
                ->GetComponentBelow<RewardTileScript>()
                ->Populate(New<RewardEntry>(item, amount), {.rootScale = kScale});
    Switch(claimed, track.isRewardClaimed(milestone, side));
    Switch(lock, side == LaurelSide::Premium && !track.isSubscribed() && !track.isRewardUnlocked(milestone, side));
    Switch(claimable, false);
    Switch(glow, false);
    Switch(flyOut, false);
    button->SetInteractable(true);
}

// ---- A milestone

float LaurelTabScrollerRewardTileCellView::FillOf(int points, int from, int to)
{
    if (points <= from) return 0;
    return points >= to ? 1 : float(points - from) / float(to - from);
}

void LaurelTabScrollerRewardTileCellView::SetData(const Ptr<LaurelTabScrollerData>& row)
{
    data = As<LaurelTabScrollerRewardTileData>(row);
    Write(reachPoint, Grouped(data->reachPoint));
    stone->SetColor(Track().laurelPoint >= data->reachPoint ? reached : ahead);
    ShowWay();
    for (const LaurelSide side : {LaurelSide::Normal, LaurelSide::Premium}) Side(side).Show(data->rewardIndex, side, tilePrefab);
}

// Each milestone draws the way from half the distance to the one before up to half the distance to the next.
void LaurelTabScrollerRewardTileCellView::ShowWay()
{
    using State = LaurelTabScrollerRewardTileData::LaurelRewardIndexState;
    const int i = data->rewardIndex, reach = data->reachPoint, points = Track().laurelPoint;
    const int before = i > 0 ? Track().ThresholdOf(i - 1) : 0, next = std::max(Track().ThresholdOf(i + 1), reach);
    Switch(upperLine, data->rewardIndexState != State::First);
    Switch(lowerLine, data->rewardIndexState != State::Last);
    upperFill->SetFillAmount(FillOf(points, reach - (reach - before) / 2, reach));
    lowerFill->SetFillAmount(FillOf(points, reach, reach + (next - reach) / 2));
}

void LaurelTabScrollerRewardTileCellView::OnCurrencyClicked()
{
    if (data) content->ExplainPoints(data->reachPoint);
}

void LaurelTabScrollerRewardTileCellView::OnLaurelRewardClicked(LaurelSide side)
{
    const List<LaurelRewardEntry>& rewards = Track().RewardsOf(data->rewardIndex, side);
    if (rewards.empty()) return;
    if (rewards.Count() > 1) {
        UIToolTipController::Instance()->Show(Side(side).root, {.tailDirection = UIToolTipController::TailDirection::AutoUpDown}, rewards);
        return;
    }
    const Ref<RewardTileScript> tile = Side(side).prizes->GetComponentBelow<RewardTileScript>();
    if (tile) tile->OnClickDefault(tile->Reward);
}

// ---- One with something to claim

void LaurelTabScrollerRewardClaimableTileCellView::SetData(const Ptr<LaurelTabScrollerData>& row)
{
    LaurelTabScrollerRewardTileCellView::SetData(row);
    for (const LaurelSide side : {LaurelSide::Normal, LaurelSide::Premium}) {
        const bool isClaimable = Track().isRewardClaimable(data->rewardIndex, side);
        Switch(Side(side).claimable, isClaimable);
        Switch(Side(side).glow, isClaimable);
        Side(side).root->SetName(isClaimable ? "NormalClaimableRewards" : side == LaurelSide::Normal ? "Free" : "Ticket"); // for tutorials
    }
}

void LaurelTabScrollerRewardClaimableTileCellView::OnLaurelRewardClicked(LaurelSide side)
{
    const int milestone = data->rewardIndex;
    if (!Track().isRewardClaimable(milestone, side)) return LaurelTabScrollerRewardTileCellView::OnLaurelRewardClicked(side);
    const bool isSent = content->Claim(milestone, side == LaurelSide::Premium,
        Bind(
            this, [milestone, side](LaurelTabScrollerRewardClaimableTileCellView& self, bool ok) { self.OnClaimed(ok, milestone, side); }));
    if (isSent) Side(side).button->SetInteractable(false);
}

void LaurelTabScrollerRewardClaimableTileCellView::OnClaimed(bool ok, int milestone, LaurelSide side)
{
    if (data->rewardIndex != milestone) return; // it shows another one by now
    Side(side).button->SetInteractable(true);
    if (!ok) return;
    Switch(Side(side).claimable, false);
    Switch(Side(side).glow, false);
    Switch(Side(side).claimed, true);
    PlayTween(Side(side).flyOut);
    for (const Ref<RewardTileScript>& tile : Side(side).prizes->GetComponentsBelow<RewardTileScript>())
        content->Collect(tile->Reward->itemID, tile->Icon);
    if (Side(side).several->IsActive()) content->Collect("", Side(side).several->GetComponent<Image>());
}
