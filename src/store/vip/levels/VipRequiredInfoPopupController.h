#pragma once
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/UIScreen.h"

class CanvasGroup;
class Text;
class VipInfoPopupTileController;

// Says which VIP level something needs, or that the player's VIP time has run out. Parameters: "vipLevel", "closeCallback".
class VipRequiredInfoPopupController : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(VipRequiredInfoPopupController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnEnabled() override;
    void OnDisabled() override;
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;
    void OnClickGet();

private:
    void SetShown(bool shown);
    void DidFinishSubVipAnimation();
    Routine WaitAndBack();

    // ---- Template
    Ref<SceneObject> VipLevelRoot;
    Ref<VipInfoPopupTileController> VipLevelPrefab;
    Ref<Text> TopDescription;
    Ref<CanvasGroup> mRootCanvasGroup;
};
