#pragma once
#include "engine/core/List.h"
#include "store/vip/SubsScheduleRewardNotification.h"
#include "store/vip/VIPFunctionData.h"

class AudioClip;
class Image;
class ScheduleRewardBubbleController;
class ScrollView;
class Text;
class VipRoomAmbushBubbleController;
class VipRoomBubbleController;
class VipRoomNewBubbleController;

// The inside of the VIP room, which scrolls sideways: a corner for each thing that members and subscribers may do. There is one
// template for each tier of the room; which corner stands where is theirs.
class VipRoomPopupTileController : public Component {
    COMPONENT(VipRoomPopupTileController, Component)
public:
    void UpdateButtonFunctionState();
    void UpdateSubsSRWBubble(SubsScheduleRewardNotification::State state, int nextTime);
    void OnLostFocus();
    static bool IsFirstTimeOpenScheduleRewardPopup();
    static void SetFirstTimeOpenScheduleRewardPopup(bool isFirst);
    static bool IsShowNewForBubbleSubsSRW();
    void SetActiveButtonLeftRightOnTutorial(bool isActive);
    void SetEnableScrollRect(bool enabled);
    void SetTextPremiumPVEColor(const Ref<Text>& text);

    // ---- The corners
    void OnClickPremiumPVE();
    void OnClickPremiumRBE();
    void OnClickPremiumGB();
    void OnClickBonusChapter();
    void OnClickVipBonusPoint();
    void OnClickAmbushTickets();
    void OnClickLootBox();
    void OnClickHealthPackBoost();
    void OnClickOffer();
    void OnClickSubscription();
    void OnClickJQVS();
    void OnClickJQVSBackup();
    void OnClickScheduleRewardZone();
    void OnClickVipInfo();

    void OnEnabled() override;

private:
    static void Open(VIPFunctionType type, const Ref<VipRoomBubbleController>& bubble);
    static void OpenIfAllowed(VIPFunctionType type, const Ref<VipRoomBubbleController>& bubble);

    bool isActiveRBE = false, isActiveGB = false; // something runs there

    // ---- Template
    Ref<VipRoomBubbleController> bubblePremiumZone_PVE, bubblePremiumZone_RBE, bubblePremiumZone_GB, bubbleOffer, bubbleLootBox,
        bubbleHealthPackBoost, bubbleJQVS, bubbleSubscription, bubbleBonusChapter, bubbleVipBonusPoint;
    Ref<VipRoomAmbushBubbleController> bubbleAmbushTicket;
    Ref<VipRoomNewBubbleController> bubbleNewLeft, bubbleNewRight;
    Ref<ScheduleRewardBubbleController> bubbleSubsScheduleReward;
    Ref<Text> textButtonPremiumRBE, textButtonPremiumGB, textButtonPremiumPVE;
    Ref<Image> imageButtonPremiumRBE, imageButtonPremiumGB, imageActivePerk;
    Ref<SceneObject> activePremiumZone_1, activePremiumZone_2, activePremiumZone_3, activeAmbushTicket, activeOffer, activeLootBox,
        activeHealthPackBoost, activeBonusChapter, activeVipBonusPoint, activeJQVS, activePerk, activePromotionFunction, JQVSLockIcon;
    Ref<ScrollView> scrollRect;
    Ptr<AudioClip> moveRoomFx;
};
