#include "store/vip/reveal/MainRewardsReveal_r25.h"

#include "core/commands/Steps.h"
#include "core/InputLock.h"
#include "engine/scene/Instantiate.h"
#include "store/vip/reveal/RewardButtonTile_r25.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "ui/TemplateParts.h"

using namespace Commands::Steps;
using enum RewardFlow_r25;

DESCRIBE(MainRewardsReveal_r25)
{
    FIELDS(mainRewardsRevealObject, tilesRoot, skipToLastItem, rewardButtonTile, showTitleTween, hideTitleTween)
    BUTTONS(OnClickSkipAItemAnimation, OnClickToLastItem)
}

Ptr<RewardRevealCommand_r25> MainRewardsReveal_r25::Create(RewardController_r25& controller)
{
    rewardController = &controller;
    const RewardFlow_r25 flow = controller.rewardFlowType;
    m_staysAtEnd = flow == LevelUpAndPromotionPizePopupFlow_r25 || flow == ClaimVipPointTutorial_r25;
    PopulateRewards();

    reveal = New<RewardRevealCommand_r25>();
    reveal->Add(Act(Bind(this, &MainRewardsReveal_r25::Open)));
    reveal->Add(Play(showTitleTween));
    for (const Ref<RewardButtonTile_r25>& tile : mainRewardsItem) {
        const bool isLast = tile == mainRewardsItem.back();
        reveal->Add(isLast && flow == LevelUpAndPromotionPizePopupFlow_r25 ? tile->ShowLastItemAnimation() : tile->ShowAnimationItem(),
            /*isNextSkipPoint=*/flow != ClaimVipPointTutorial_r25);
    }
    reveal->Add(Act(Bind(this, &MainRewardsReveal_r25::Close)));
    if (flow == ClaimVipPointTutorial_r25) reveal->Add(Play(hideTitleTween));
    return reveal;
}

void MainRewardsReveal_r25::PopulateRewards()
{
    DestroyMainRewardItems();
    const List<Ptr<RewardEntry>>& rewards = rewardController->mainsReward;
    mainRewardsItem = {rewardButtonTile};
    // Copies of the tile as the template has it: before the first reward fills it.
    while (mainRewardsItem.Count() < rewards.Count()) mainRewardsItem.Add(Instantiate(rewardButtonTile, tilesRoot));
    for (int i = 0; i < rewards.Count(); ++i) {
        RewardButtonTile_r25& tile = *mainRewardsItem[size_t(i)];
        tile.Populate(rewards[size_t(i)], rewardController->rewardFlowType == LevelUpAndPromotionPizePopupFlow_r25);
        tile.ShowSignUpRewardLabel(rewardController->rewardFlowType == PurchaseSubscriptionFlow_r25);
        Switch(tile.youGotEffect, i == 0);
        tile.GetObject().SetActive(false);
    }
}

void MainRewardsReveal_r25::DestroyMainRewardItems()
{
    for (const Ref<RewardButtonTile_r25>& tile : mainRewardsItem)
        if (tile && tile != rewardButtonTile) DestroySoon(&tile->GetObject());
    mainRewardsItem.clear();
    Switch(rewardButtonTile, false);
    Switch(mainRewardsRevealObject, false);
}

void MainRewardsReveal_r25::Open()
{
    InputLock::ForceUnlock();
    rewardController->RemoveLoadedReveal();
    Switch(mainRewardsRevealObject, true);
    Switch(skipToLastItem, m_staysAtEnd);
    rewardController->SetBackgroundActive(true);
    rewardController->ShowButtons(/*skip=*/!m_staysAtEnd, /*goOn=*/false);
}

void MainRewardsReveal_r25::Close()
{
    rewardController->SetBackgroundActive(false);
    if (m_staysAtEnd) rewardController->ShowButtons(false, true);
    else Switch(mainRewardsRevealObject, false);
    Switch(skipToLastItem, false);
    InputLock::ForceUnlock();
}

void MainRewardsReveal_r25::OnClickSkipAItemAnimation()
{
    if (const Ptr<RewardRevealCommand_r25> running = reveal) running->SkipToNext();
}

void MainRewardsReveal_r25::OnClickToLastItem()
{
    if (const Ptr<RewardRevealCommand_r25> running = reveal) running->SkipToLastCommand();
    InputLock::ForceUnlock();
}
