#pragma once
#include "engine/core/List.h"
#include "store/vip/MemberOfferPopup.h"

class Image;
class SubVipPromotionBarController_r25;
class Text;

// Explains something that members may do. Parameters: "functionType", "closeCallback".
class VipObjectPopupController_r25 : public UIScreen {
    COMPONENT(VipObjectPopupController_r25, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_vip_object_popup";
    static void CloseIfOpen(); // once no other screen covers it

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickGoToRoster(); // to the superstars who come with subscriptions
    void OnClickGoToFaction() {}
    void OnClickEditCatchPhase() {}

private:
    void ShowTickets();
    void ShowWayToSuperstars();

    // ---- Template
    Ref<Text> labelTitle, labelDescription;
    Ref<Image> iconBonus;
    Ref<SceneObject> iconAutoClearTicket, promotionBar, goToRosterBar;
    Ref<SubVipPromotionBarController_r25> promotionBarController;
    List<Ref<Text>> textAutoClearTickets; // three
};
