#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;

// Explains something that VIPs may do. Parameters: "functionType", "closeCallback".
class VipObjectPopupController_r25 : public UIScreen {
    COMPONENT(VipObjectPopupController_r25, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_vip_object_popup";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    void ShowTickets();

    // ---- Template
    Ref<Text> labelTitle, labelDescription;
    Ref<Image> iconBonus;
    Ref<SceneObject> iconAutoClearTicket;
    List<Ref<Text>> textAutoClearTickets; // three
};
