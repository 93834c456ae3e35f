#include "store/vip/room/ScheduleRewardBubbleController.h"

#include "app/home/ScreenQueries.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "store/vip/PlayerSubsData.h"
#include "store/vip/room/VipRoomPopupController.h"
#include "store/vip/room/VipRoomPopupTileController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(ScheduleRewardBubbleController)
{
    FIELDS(mBG_Img, mClaimBGSprite, mViewBGSprite, mStatusLbl, mReadyToClaimTween, mNotReadyToClaimTween, mVipRoomTile)
    OPTIONAL_FIELDS(mClickSound, mArrowImgs)
}

static void LookAgain()
{
    if (const Ref<VipRoomPopupController> room = FindOnStack<VipRoomPopupController>()) room->CheckSubsSRWTimerUpdate();
}

void ScheduleRewardBubbleController::OnFirstFrame()
{
    LookAgain();
    VipRoomBubbleController::OnFirstFrame();
}

void ScheduleRewardBubbleController::OnClickBubble()
{
    VipRoomBubbleController::OnClickBubble();
    PlaySound(mClickSound);
}

void ScheduleRewardBubbleController::UpdateSubsSRWBubble(State state, int nextTime)
{
    mTimer.Stop();
    if (state == State::RewardAvaiable) return OnRewardAvaiable();
    OnRewardUnAvaiable();
    if (state == State::NoRewardAvaiable) mTimer = StartRoutine(LookAgainAfter(float(PlayerSubsData::RemainTimeDelta(nextTime))));
}

Routine ScheduleRewardBubbleController::LookAgainAfter(float seconds)
{
    co_await Seconds(seconds);
    LookAgain();
}

void ScheduleRewardBubbleController::ColorArrows(Color color)
{
    for (const Ref<Image>& arrow : mArrowImgs) arrow->SetColor(color);
}

void ScheduleRewardBubbleController::OnRewardAvaiable()
{
    ColorArrows({0.36f, 0.83f, 0.45f, 1});
    Switch(rootSprite, true);
    Switch(rootSpriteNew, false);
    mBG_Img->SetSprite(mClaimBGSprite);
    Write(mStatusLbl, ZQXLocalization::Get("!!BUTTON_CLAIM"));
    if (!mReadyToClaimTween->AnyTweenPlaying()) mReadyToClaimTween->Play();
}

void ScheduleRewardBubbleController::OnRewardUnAvaiable()
{
    ColorArrows({1, 1, 1, 1});
    const bool isNew = mVipRoomTile->IsShowNewForBubbleSubsSRW();
    Switch(rootSprite, !isNew);
    Switch(rootSpriteNew, isNew);
    if (isNew) {
        Write(mStatusLbl, ""); // it would lie on the mark
        return PlayArrow(true);
    }
    mBG_Img->SetSprite(mViewBGSprite);
    Write(mStatusLbl, ZQXLocalization::Get("!!BUTTON_VIEW"));
    mReadyToClaimTween->StopAndReset();
    mNotReadyToClaimTween->Play();
}
