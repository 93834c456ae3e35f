#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "store/vip/room/VipRoomBubbleController.h"

#include <optional>

class Text;

// The bubble over the tickets of the VIP room: they can be claimed, or how long that takes.
class VipRoomAmbushBubbleController : public VipRoomBubbleController {
    COMPONENT(VipRoomAmbushBubbleController, VipRoomBubbleController)
public:
    void UpdateData() override;
    void ClaimAutoClearTicket();
    static bool CheckCanClaim();

    void OnEnabled() override;
    void OnFrame() override;

    bool isCanClaim = false;

private:
    bool IsWaiting() const { return isActive && IsOpened(functionType); } // the player knows the place
    std::string GetCountdownTime();
    void UpdateTextInfo();
    void UpdateSpriteColor();
    void OnClaimAutoClearTicketShowAnimation(int ticket1, int ticket2, int ticket3);
    Routine EndClaim(float seconds);

    std::optional<bool> currentStateCanClaim; // whose tweens play

    // ---- Template
    Ref<Text> Label, textTapToClaim1, textTapToClaim2, textTapToClaim3;
    Ref<UITweenController> ReadyToClaim, NotReadyToClaim, TapToClaim, TapToClaim1, TapToClaim2, TapToClaim3;
    Ptr<AudioClip> sfx_ClaimTicket;
};
