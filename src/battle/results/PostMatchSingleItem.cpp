#include "battle/results/PostMatchSingleItem.h"

#include "app/profile/inventory/PrizeButtonTileScript.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchSteps.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKBattleReward.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"

using namespace PostMatchSteps;
using enum PostMatchFlow;

DESCRIBE(PostMatchSingleItem)
{
    FIELDS(singleItemShowTween, singleItemHideTween, rewardRoot, rewardBannerTitle, singleItemTitle)
    OPTIONAL_FIELDS(notorietyIcon, itemOnScreenDuration)
}

Ptr<PostMatchRevealCommand> PostMatchSingleItem::Create(PostMatchController_r16& panel)
{
    controllerR16 = &panel;
    Function<bool> fill;
    const PostMatchFlow flow = panel.flowType;
    if (flow == PostMatchTheRoadVictoryFLow || flow == PostMatchFightCardVictoryFlow)
        fill = Bind(this, [reward = panel.GetFirstTimeReward(), flow](PostMatchSingleItem& self) {
            return self.PopulateSingleItem(reward, flow == PostMatchFightCardVictoryFlow);
        });
    else if (flow == PostMatchVSVictoryFlow || flow == PostMatchVSDefeatFlow)
        fill = Bind(this, [flow](PostMatchSingleItem& self) { return self.PopulateNotoriety(flow == PostMatchVSVictoryFlow); });

    const auto reveal = New<PostMatchRevealCommand>();
    if (!fill) return reveal;
    reveal->Add(When(fill, InOrder({Together({Play(panel.flashUpTween()), Play(singleItemShowTween)}), Wait(itemOnScreenDuration),
                               Together({Play(singleItemHideTween), Play(panel.flashDownTween())})})));
    return reveal;
}

bool PostMatchSingleItem::PopulateSingleItem(const Ptr<RewardEntry>& reward, bool isFightCard)
{
    Empty(rewardRoot); // who skips fills it twice
    if (!reward || !reward->ItemRewarded) return false;
    Write(singleItemTitle, reward->GetItemName());
    Write(rewardBannerTitle, ZQXLocalization::Get(isFightCard ? "!!FC_REWARD" : "!!PM_SINGLE_ITEM_FIRST_TIME"));
    const Ref<PrizeButtonTileScript> tile =
        UITemplates::CreateInstance<PrizeButtonTileScript>(rewardRoot, "frontEnd_prize_button_tile", /*createNewInstance=*/true);
    tile->Populate(reward, {.isSpacey = true, .checksFuseUp = true});
    return true;
}

bool PostMatchSingleItem::PopulateNotoriety(bool isVictory)
{
    Empty(rewardRoot);
    const Ptr<LKBattleReward>& result = ICMultiplayer::lastPVPBattleReward;
    if (!result || result->eloDelta == 0) return false;
    int change = result->eloDelta;
    if (change > 0 && controllerR16) change -= controllerR16->GetMentorBonusByType("score");
    Write(singleItemTitle, "");
    Write(rewardBannerTitle, ZQXLocalization::Get(isVictory ? "!!PM_SINGLE_ITEM_NOTORIETY" : "!!PM_SINGLE_ITEM_NOTORIETY_LOST"));
    const Ref<PrizeButtonTileScript> tile =
        UITemplates::CreateInstance<PrizeButtonTileScript>(rewardRoot, "frontEnd_prize_button_tile", /*createNewInstance=*/true);
    tile->Populate(notorietyIcon, (change < 0 || result->eloDelta < 1 ? "" : "+") + std::to_string(change), nullptr, {.isSpacey = true});
    return true;
}
