#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class Image;
class Text;
class UITweenController;
class VipRoomZone;

// The VIP room: the player's level, the tickets of the day, the bags of his subscriptions, and what VIPs may do. Its door is shut
// while VIP is not active. Parameter: "show_schedule_reward_popup".
class VipRoomPopupController : public UIScreen {
    COMPONENT(VipRoomPopupController, UIScreen)
public:
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void OnEnabled() override;
    void OnDisabled() override;

    void OnClickVipInfo();
    void OnClickScheduleRewardZone();
    void OnClickSubscription();
    void OnClickOffer();
    void ClaimAutoClearTicket();
    void OnClickZone(VipRoomZone& zone);

private:
    void UpdateVipState();
    void OnVipChecked(bool) { UpdateVipState(); }
    void UpdateVipDoorState(bool isOpen);
    void UpdateTimes();
    void ShowClaimed(int ticket1, int ticket2, int ticket3);
    Routine RunTimers();

    int m_door = -1; // whether it is open; -1: not known yet

    // ---- Template
    Ref<Image> IconVipLevel, VipProgressBar;
    Ref<Text> LabelVipPoint, labelVipStatus, labelVipActiveTime, ticketLabel, bagLabel;
    Ref<SceneObject> ticketButton, bagMark, subscriptionButton, closedDoor;
    List<Ref<VipRoomZone>> zones;
    Ref<UITweenController> OpenDoorTween, CloseDoorTween;
    Ptr<AudioClip> sfxDoorOpen, sfx_ClaimTicket;
};
