#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreenR42.h"

class Image;
class Sprite;
class Text;
class UITweenController;
class VipRoomDoorController_r25;
class VipRoomPopupTileController;

// The VIP room. Above stands the player's VIP level with its points and time. While VIP is active the door is open, and behind it is
// the room of the player's tier; otherwise the members' bags lie in front of the door.
// Parameter: "show_schedule_reward_popup", which leads on to those bags.
class VipRoomPopupController : public UIScreenUpToDown {
    COMPONENT(VipRoomPopupController, UIScreenUpToDown)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void PostPush() override;
    void Back() override;
    using UIScreenUpToDown::OnFocus;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnFrame() override;

    void InitVipRoom(); // also when the player has reached another tier
    void UpdateVipState();
    void CheckSubsSRWTimerUpdate(); // of the members' bags
    const Ref<VipRoomPopupTileController>& GetCurrentRoomTile() const { return currentRoomController; }

    void OnClickScheduleRewardZone();
    void OnClickVipInfo();
    void OnClickAvatar();

private:
    Routine InitVipRoomRoutine();
    void InitVipRoomDone();
    void UpdateVipInfoBar();
    void UpdateVipActiveTime();
    Routine UpdateVipDoorState(bool isOpen, float timer);
    Routine DoSubsSRWTimerUpdate(int seconds);
    void OnRewardAvaiable();
    void OnRewardUnAvaiable();
    void GetPVPDataCallback(bool success, const Value& data);
    void HandleShowVipPromotionBar(bool shows);
    void HandleFinishSubVipAnimation();
    void HandleFinishVipR25Tutorial();

    static constexpr float COUNTER_INTERVAL = 1;

    int currentVipRoomTier = 0; // of the room that is shown; 0: none yet
    bool isInitVipRoom = false; // it is being changed
    Ref<VipRoomPopupTileController> currentRoomController;
    int currentVipLevel = 0; // as last shown
    bool isShowVipUpTime = false;
    float timeCounter = 0;
    bool isVipRoomDoorOpen = false;
    bool mIsShowSubsSRWBag = false;
    bool mShowSubsSRWPopup = false; // once the door is open
    RoutineHandle mSubsSRWCoroutine;

    // ---- Template
    Ref<SceneObject> RoomRoot, PrbRoom_1, PrbRoom_2, PrbRoom_3, PrbRoom_4, rootVipRoomUpgrade, PrbVipRoomUpgrade;
    Ref<Image> VipProgressBar, IconVipLevel, backgroupdVipStatus;
    Ref<Text> LabelVipPoint, labelVipStatus, labelVipActiveTime, playerLevel;
    Ref<SceneObject> VipActiveTweenHide, VipActivePointBar, VipActiveBackgroundStar, objectVipActiveTime;
    Ref<UITweenController> VipActiveTweenPoint;
    Ref<VipRoomDoorController_r25> vipDoorController;
    Ref<SceneObject> mSubsSRWParent, mSubsRWNotNewParent, mSubsSRWNewParent;
    Ref<Image> mSubsSRW_BG_Img;
    Ptr<Sprite> mClaimBGSprite, mViewBGSprite;
    Ref<UITweenController> mReadyToClaimTween, mNotReadyToClaimTween;
    Ref<Text> mSubsSRWStatusLbl;
};
