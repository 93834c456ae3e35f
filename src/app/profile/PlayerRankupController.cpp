#include "app/profile/PlayerRankupController.h"

#include "app/profile/PlayerRankupControllerLoader.h"
#include "campaign/PlayerRankRewardsData.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "events/calendar/GameNoticeNode.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/PlaySound.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(PlayerRankupController)
{
    FIELDS(ShowTween, HideTween, TilePrefab, mRankText, mDescriptionText, mNewItemRoot)
    OPTIONAL_FIELDS(mTilePreferredHeight, mHardCurrencyText, UIErrorSound)
    FIELD(TileGrid).Size(8);
    BUTTONS(OnClickClose)
    TEMPLATE("Prefabs/UI_PlayerRankup");
}

void PlayerRankupController::OnFirstFrame()
{
    if (const Ref<BackButtonManager>& back = BackButtonManager::Instance())
        back->AddBackCall(Bind(this, &PlayerRankupController::OnClickClose));
}
void PlayerRankupController::OnDestroyed()
{
    if (BackButtonManager::HasInstance()) BackButtonManager::Instance()->RemoveBackCall(Bind(this, &PlayerRankupController::OnClickClose));
}

void PlayerRankupController::ShowReward(const Ptr<GameNoticeNode>& node, const Ptr<PlayerRankRewardsData>& reward)
{
    InputLockExceptThis(true);
    if (mNoticeNode) mNoticeNode->GiveReward(); // of an earlier rank, which this one covers
    mNoticeNode = node;
    mReward = reward;
    int rank = 0;
    TryParseNumber(reward->ID, rank);
    size_t used = 0;
    for (const Ptr<RewardEntry>& entry : reward->Rewards()) {
        if (used >= TileGrid.size() || !TileGrid[used] || !TilePrefab) break;
        SceneObject& slot = *TileGrid[used++];
        EngineExtensions::DestroyAllChildren(slot);
        const Ref<RewardTileScript> tile = Instantiate(*TilePrefab, &slot)->GetComponent<RewardTileScript>();
        if (tile) {
            tile->TileMode = RewardTileScript::RewardTileMode::Looted;
            tile->Populate(entry);
            tile->SetAmountText("+" + ZQXLocalization::GetFormattedNumber(entry->Amount));
        }
    }
    mRankText->SetText(Grouped(rank));
    mDescriptionText->SetText(ZQXLocalization::Get(reward->Description));
    ShowTween->Play();
    if (mNewItemRoot) mNewItemRoot->SetActive(used > 0);
}

void PlayerRankupController::OnClickClose() { HideTween->PlayWithCallback(Bind(this, &PlayerRankupController::OnAnimationFinish)); }

void PlayerRankupController::OnAnimationFinish()
{
    if (Ptr<GameNoticeNode> notice = std::exchange(mNoticeNode, nullptr)) notice->GiveReward();
    InputLockExceptThis(false);
    PlayerRankupControllerLoader::Instance()->DestroyController();
}

void PlayerRankupController::InputLockExceptThis(bool shouldLock)
{
    for (const Ref<CanvasRayCaster>& rayCaster : FindEvery<CanvasRayCaster>(Inactive::Skip)) {
        const bool isOwn = &rayCaster->GetObject() == &GetObject();
        rayCaster->SetComponentEnabled(isOwn || !shouldLock);
    }
}

void PlayerRankupController::PlayErrorSound() { ::PlayErrorSound(); }
