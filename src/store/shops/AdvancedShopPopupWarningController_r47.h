#pragma once
#include "ui/stack/UIScreen.h"

class Text;

// A warning whose texts and buttons its caller brings.
class AdvancedShopPopupWarningController_r47 : public UIScreen {
    COMPONENT(AdvancedShopPopupWarningController_r47, UIScreen)
public:
    static constexpr char PREFAB_ID[] = "frontEnd_advanced_shop_popup_warning_r47";
    static constexpr char POPUP_TITLE[] = "popup_title";
    static constexpr char CONTENT_TEXT[] = "content_text";
    static constexpr char BUTTON_OK_LABEL[] = "button_ok_label";
    static constexpr char BUTTON_CLOSE_LABEL[] = "button_close_label";
    static constexpr char SHOW_BUTTON_NO[] = "show_button_no";
    static constexpr char CALLBACK_BUTTON_OK[] = "callback_button_ok";
    static constexpr char CALLBACK_BUTTON_CLOSE[] = "callback_button_close";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnButtonOK() { Leave(m_ok); }
    void CloseScreenAndCallback() { Leave(m_close); }

    Ref<Text> title, content, okLabel, closeLabel;
    Ref<SceneObject> closeButton;

private:
    void Leave(Callback<> answer);

    Callback<> m_ok, m_close;
};
