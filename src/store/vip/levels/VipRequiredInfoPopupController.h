#pragma once
#include "store/vip/MemberOfferPopup.h"

class Text;
class VipInfoPopupTileController;

// Says which VIP level something needs, or that the player's VIP time has run out. Parameters: "vipLevel", "closeCallback".
class VipRequiredInfoPopupController : public MemberOfferPopup {
    COMPONENT(VipRequiredInfoPopupController, MemberOfferPopup)
public:
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickGet();

private:
    // ---- Template
    Ref<SceneObject> VipLevelRoot;
    Ref<VipInfoPopupTileController> VipLevelPrefab;
    Ref<Text> TopDescription;
};
