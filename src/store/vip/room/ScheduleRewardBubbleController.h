#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "store/vip/room/VipRoomBubbleController.h"
#include "store/vip/SubsScheduleRewardNotification.h"

class Graphic;
class Image;
class Sprite;
class Text;
class VipRoomPopupTileController;

// The bubble over the members' bags of the VIP room: one waits, or none, or the player has never looked.
class ScheduleRewardBubbleController : public VipRoomBubbleController {
    COMPONENT(ScheduleRewardBubbleController, VipRoomBubbleController)
public:
    using State = SubsScheduleRewardNotification::State;

    void UpdateSubsSRWBubble(State state, int nextTime); // in Unix seconds
    void OnLostFocus() { mTimer.Stop(); }
    void UpdateData() override {}
    void OnClickBubble() override;
    void OnFirstFrame() override;

private:
    void OnRewardAvaiable();
    void OnRewardUnAvaiable();
    void ColorArrows(Color color);
    Routine LookAgainAfter(float seconds);

    RoutineHandle mTimer;

    // ---- Template
    Ref<Image> mBG_Img;
    List<Ref<Image>> mArrowImgs; // green while a bag waits
    Ptr<Sprite> mClaimBGSprite, mViewBGSprite;
    Ref<Text> mStatusLbl;
    Ref<UITweenController> mReadyToClaimTween, mNotReadyToClaimTween;
    Ref<VipRoomPopupTileController> mVipRoomTile;
    Ptr<AudioClip> mClickSound;
};
