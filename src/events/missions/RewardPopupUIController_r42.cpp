#include "events/missions/RewardPopupUIController_r42.h"

#include "core/ZQXLocalization.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts(
    "frontEnd_reward_popup_r42", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(RewardPopupUIController_r42)
{
    TEMPLATE("Prefabs/frontEnd_reward_popup_r42");
    FIELDS(title, buttonLabel, scroller, pfbRewardTileCellView)
}
DESCRIBE(RewardPopupRewardTileCellView) { FIELDS(rewardTileScript) }

static std::string TextOf(const ScreenInfo& info, std::string_view key, const char* otherwise)
{
    return ZQXLocalization::Get(info.KeyExists(key) ? info.Get<std::string>(key) : otherwise);
}

Routine RewardPopupUIController_r42::PushRoutine(Ptr<ScreenInfo> info)
{
    const ScreenInfo& all = info ? *info : ScreenInfo();
    Write(title, TextOf(all, "key_PopupTitle", "!!R42_POPUP_REWARD_TITLE"));
    Write(buttonLabel, TextOf(all, "key_ButtonLabel", "!!BUTTON_OK"));
    callbackClose = all.TryGet<Callback<>>("call_back_close_popup");
    data = all.TryGet<List<Ptr<RewardEntry>>>("key_ListRewardEntry");
    data.RemoveIf([](const Ptr<RewardEntry>& reward) { return !reward; });
    ShowRewards();
    co_await UIScreen::PushRoutine(info);
    if (!all.KeyExists("key_ListRewardEntry")) CloseScreen(); // there is nothing to tell
}

// A few stand in the middle; of more the player sees that they go on, and pulls them along.
void RewardPopupUIController_r42::ShowRewards()
{
    constexpr int kFew = 3;
    constexpr float kEdge = 32;
    Layout::Rebuild(GetObject());
    const bool isFew = data.Count() <= kFew;
    const float edge = isFew ? (scroller->GetViewSize() - kCellLength * float(data.Count())) / 2 : kEdge;
    scroller->GetScrollView()->movement = isFew ? ScrollMovement::Clamped : ScrollMovement::Elastic;
    scroller->source = this;
    scroller->SetPadding({.left = edge, .right = edge});
    scroller->Reload();
}

Ref<RecyclingCell> RewardPopupUIController_r42::GetCellView(RecyclingList& list, int dataIndex, int)
{
    const Ref<RewardPopupRewardTileCellView> cell = As<RewardPopupRewardTileCellView>(list.GetCell(pfbRewardTileCellView));
    cell->SetData(data[size_t(dataIndex)]);
    return cell;
}

void RewardPopupRewardTileCellView::SetData(const Ptr<RewardEntry>& reward)
{
    GetObject().SetName(reward->GetItemName());
    rewardTileScript->Populate(reward);
    rewardTileScript->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(reward->Amount));
}

// Somebody may wait to claim what he has seen: also after the back key.
Routine RewardPopupUIController_r42::PopRoutine()
{
    std::exchange(callbackClose, nullptr)();
    co_await UIScreen::PopRoutine();
}
