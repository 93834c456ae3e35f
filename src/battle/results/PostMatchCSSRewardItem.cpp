#include "battle/results/PostMatchCSSRewardItem.h"

#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "core/commands/Steps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEProgressBar_UIBattle_R44.h"
#include "events/contests/UICSSBoostedIcon_R44.h"
#include "items/RewardEntry.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

using namespace Commands::Steps;

constexpr size_t kPerRow = 3, kPerPage = 2 * kPerRow;
constexpr float kBetweenItems = 0.14f, kFlight = 0.2f, kFilling = 0.8f; // s

DESCRIBE(PostMatchCSSRewardItem)
{
    FIELDS(mSingleItemShowTween, mSingleItemHideTween, mRewardBannerLbl, rewardGrids, animItemListTransform)
    OPTIONAL_FIELDS(mRewardNameLbl, mUICSSIconHolder, mRBEProgressController, mSFX_ItemShow, itemOnScreenDuration)
}

Ptr<PostMatchRevealCommand> PostMatchCSSRewardItem::Create(PostMatchController_r16& panel)
{
    const auto reveal = New<PostMatchRevealCommand>();
    const Rewards& rewards = panel.GetAllCSSRewards();
    if (rewards.empty()) return reveal;
    m_items.clear();
    for (const Ptr<RewardEntry>& reward : rewards) m_items.Add({reward, panel.BringsEventPoints(*reward, panel.rbeIDForCSS)});
    const auto points = panel.GetRBEProgressBarDataForReward(rewards, panel.rbeIDForCSS);
    m_hasBar =
        points && mRBEProgressController && TutorialController::IsFTUEComplete() && mRBEProgressController->SetupProgressBar(*points);
    m_isFilled = false;

    const Ptr<ICSSIdentifierData_R44> superstar = panel.GetCSSIdentifierData(mIndex++);
    List<Step> steps = {Act(Bind(this, [superstar](PostMatchCSSRewardItem& self) { self.Begin(superstar); })),
        Together({Play(panel.flashUpTween()), Play(mSingleItemShowTween)})};
    for (size_t start = 0; start < m_items.size(); start += kPerPage) {
        const size_t end = std::min(start + kPerPage, m_items.size());
        steps.Add(Act(Bind(this, [start, end](PostMatchCSSRewardItem& self) { self.ShowPage(start, end); })));
        steps.Add(Wait(float(end - start) * kBetweenItems + itemOnScreenDuration));
        steps.Add(Act(Bind(this, [start, end](PostMatchCSSRewardItem& self) { self.LeavePage(start, end); })));
        steps.Add(Wait(m_hasBar ? kFlight + kFilling : kFlight));
    }
    steps.Add(Together({Play(mSingleItemHideTween), Play(panel.flashDownTween())}));
    reveal->Add(InOrder(std::move(steps)));
    return reveal;
}

// Who skips gets here twice: the tiles are made anew.
void PostMatchCSSRewardItem::Begin(const Ptr<ICSSIdentifierData_R44>& superstar)
{
    for (const Ref<SceneObject>& row : rewardGrids) Empty(row);
    Empty(animItemListTransform);
    Write(mRewardBannerLbl, ZQXLocalization::Get("!!R48_POSTMATCH_BOOSTEDBONUS_TITLE"));
    Write(mRewardNameLbl, m_items.size() == 1 ? m_items[0].reward->GetItemName() : "");
    Switch(mRBEProgressController, m_hasBar);
    Switch(mUICSSIconHolder, bool(superstar));
    if (!superstar || !mUICSSIconHolder) return;
    constexpr float kSize = 110;
    if (!mCSSBoostedIcon) mCSSBoostedIcon = UICSSBoostedIcon_R44::CreateInstance(mUICSSIconHolder);
    mCSSBoostedIcon->SetData(superstar, /*showIconC=*/true).Build(UICSSIconLocation::None, kSize);
}

void PostMatchCSSRewardItem::ShowPage(size_t start, size_t end)
{
    for (const Ref<SceneObject>& row : rewardGrids) Empty(row);
    const float size = m_items.size() == 1 ? 2 : m_items.size() == 2 ? 1.5f : 1;
    for (size_t i = start; i < end; ++i) {
        const size_t place = i - start, row = place / kPerRow;
        if (row >= rewardGrids.size()) return;
        const Ref<PrizeButtonTileScript> tile =
            UITemplates::CreateInstance<PrizeButtonTileScript>(rewardGrids[row], "frontEnd_prize_button_tile", /*createNewInstance=*/true);
        tile->Populate(m_items[i].reward, {.isSpacey = true, .checksFuseUp = true});
        tile->GetTransform().SetLocalScale({0, 0, 1});
        Tween::Scale(tile, {size, size, 1}, kFlight).After(float(place) * kBetweenItems);
        m_items[i].tile = tile;
    }
    PlaySound(mSFX_ItemShow);
}

// Into the bar, or away.
void PostMatchCSSRewardItem::LeavePage(size_t start, size_t end)
{
    bool fills = false;
    for (size_t i = start; i < end; ++i) {
        const Item& item = m_items[i];
        if (!item.tile) continue;
        Tween::Scale(item.tile, {0, 0, 1}, kFlight);
        if (!m_hasBar || !item.givesPoints) continue;
        fills = true;
        item.tile->GetObject().SetParent(animItemListTransform);
        Tween::Position(item.tile, mRBEProgressController->progressSliderTransform->GetTransform().GetPosition(), kFlight);
    }
    if (fills && !std::exchange(m_isFilled, true)) mRBEProgressController->UpdateProgressBar(kFilling);
}
