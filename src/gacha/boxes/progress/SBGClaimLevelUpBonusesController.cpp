#include "gacha/boxes/progress/SBGClaimLevelUpBonusesController.h"

#include "app/home/ScreenQueries.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/BoxGachaRequests.h"
#include "gacha/boxes/progress/SBGLevelUpBonusItemEntry.h"
#include "gacha/boxes/SBGEvents.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGRewards.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGClaimLevelUpBonusesController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_claim_levelup_bonuses");
    FIELDS(parentItemBonus, pfbItemBonus, rewardIcon, rewardName, rewardAmount, tweenShowReward, tweenHideReward)
    OPTIONAL_FIELDS(tweenVaultLevelUpStep1, tweenVaultLevelUpStep2, tweenVaultLevelUpStep3, skipButton, doneButton)
    BUTTONS(OnSkipClicked)
}

Routine SBGClaimLevelUpBonusesController::PushRoutine(Ptr<ScreenInfo> info)
{
    itemIds.clear();
    Empty(parentItemBonus);
    claimedLevel = info ? info->TryGet<int>("ClaimedLevel") : 0;
    Listen(true);
    PlayTween(tweenVaultLevelUpStep1);
    const SBGManager& boxes = *SBGManager::Instance();
    const UnsentRequest request = Multiplayer::SBGClaimLevelUpBonuses(boxes.selectedSBGEventID, boxes.selectedWeightTable->Version);
    request->IfLost(Bind(this, [](SBGClaimLevelUpBonusesController& self, bool) { self.Back(); }));
    Multiplayer::ExecuteWithBlocking(request);
    co_await UIScreen::PushRoutine(info);
}

Routine SBGClaimLevelUpBonusesController::PopRoutine()
{
    Listen(false);
    co_await UIScreen::PopRoutine();
}
void SBGClaimLevelUpBonusesController::OnDestroyed() { Listen(false); }

void SBGClaimLevelUpBonusesController::Listen(bool listens)
{
    if (std::exchange(m_listens, listens) == listens) return;
    const auto claimed = Bind(this, &SBGClaimLevelUpBonusesController::OnClaimed);
    if (listens) ICMultiplayerEvent::onSBGLevelUpBonusesClaimed += claimed;
    else ICMultiplayerEvent::onSBGLevelUpBonusesClaimed -= claimed;
}

// Below 0 it was refused.
void SBGClaimLevelUpBonusesController::OnClaimed(int level)
{
    constexpr int kOldTables = -13011, kLocked = -13009;
    if (level >= 0) {
        currentLevel = level;
        Fill();
        isSkipped = false;
        StartRoutine(Open());
        return;
    }
    Back();
    if (level == kOldTables)
        if (const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance()) start->VerifyBlueprint();
    if (level == kLocked)
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R37_LOCKED_SBG_POPUP_TITLE"),
            ZQXLocalization::Get("!!R37_LOCKED_SBG_POPUP_CONTENT"),
            [] { UIManager::Instance()->QueuePopToScreen<GachaMainController_r7>(); });
}

void SBGClaimLevelUpBonusesController::Fill()
{
    SBGManager& boxes = *SBGManager::Instance();
    SBGEventDetailsDataResponse& box = *boxes.selectedSBGEvent;
    for (int level = claimedLevel + 1; box.segmentData && level <= currentLevel; level++)
        itemIds.AddAll(box.segmentData->GetBonusOfLevel(level));
    box.lastLevelBonusClaimed = currentLevel;
    if (const Ref<SBGMainController> screen = FindOnStack<SBGMainController>()) screen->RePopulate();
    boxes.isShowLevelUpRewardEffect.clear();
}

Routine SBGClaimLevelUpBonusesController::Wait(double seconds)
{
    const double end = Clock::Game() + seconds;
    co_await Until([this, end] { return isSkipped || Clock::Game() >= end; });
}

Routine SBGClaimLevelUpBonusesController::Open()
{
    Switch(skipButton, !itemIds.empty());
    Switch(doneButton, false);
    co_await Wait(0.5);
    PlayTween(tweenVaultLevelUpStep2);
    co_await Wait(0.3);
    for (const std::string& id : itemIds) {
        if (isSkipped) break;
        const RewardEntry reward(id);
        if (!reward.ItemRewarded || reward.GetItemType() == InventoryItemType::None) continue;
        SBGRewards::LoadPicture(reward.ItemRewarded, rewardIcon, /*isHidden=*/false);
        Write(rewardName, ZQXLocalization::Get(reward.GetItemName()));
        Write(rewardAmount, id.find(':') == std::string::npos ? "" : "x" + Grouped(reward.Amount));
        PlayTween(tweenShowReward);
        co_await Wait(1.5);
        PlayTween(tweenHideReward);
        co_await Wait(1);
    }
    Switch(skipButton, false);
    PlayTween(tweenVaultLevelUpStep3);
    Empty(parentItemBonus);
    for (const std::string& id : itemIds) {
        Instantiate(pfbItemBonus, parentItemBonus)->Populate(id);
        co_await Seconds(0.2);
    }
    Switch(doneButton, true);
}
