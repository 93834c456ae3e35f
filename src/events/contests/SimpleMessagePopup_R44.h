#pragma once
#include "ui/stack/UIScreen.h"

class Text;

// Says something, and offers one way on. Closed otherwise, it does nothing.
class SimpleMessagePopup_R44 : public UIScreen {
    COMPONENT(SimpleMessagePopup_R44, UIScreen)
public:
    struct Message {
        std::string title, body, button; // localised
        Callback<> confirm;              // once the popup is gone
        bool isGreen = false;            // to join or to take something
    };
    static void Show(const Message& message);

    void OnClickedConfirm();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;

    Ref<Text> titleText, messageText;
    Ref<SceneObject> orangeButton, greenButton;

private:
    Callback<> m_confirm;
    bool isConfirmClicked = false;
};
