#pragma once
#include "engine/core/Any.h"
#include "ui/stack/UIScreen.h"

class ScrollView;
class SidebarLinkData;
class VipInfoPopupTileController;

// All VIP levels, opened at one of them. Parameters: "vip_level"; "current_offer" and "data_to_reopen_offer_detail_popup", the offer
// from which the player came and to which he goes back.
class VipInfoPopupController : public UIScreen {
    COMPONENT(VipInfoPopupController, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_vip_info_popup";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void RefreshUI();
    Routine MoveScrollviewToLevel(int level);

    Ptr<SidebarLinkData> currentOffer;
    Any mDataToReopenOfferDetailPopup;

    // ---- Template
    Ref<SceneObject> VipLevelRoot, BottomBanner;
    Ref<VipInfoPopupTileController> VipLevelPrefab;
    Ref<ScrollView> scrollView;
};
