#pragma once
#include "app/profile/LKPlayerData.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;
class Toggle;

// A question about mentors with two buttons, and a toggle that silences it.
//
//     MentorDontShowAgainPopup_R49::Show(Warning::StartBattleWithoutMentorBuff,
//         {.left = {"!!R39_BUTTON_EQUIP", ButtonColor::Orange, Bind(...)}, .right = {"!!CONTINUE", ButtonColor::Green, Bind(...)}});
class MentorDontShowAgainPopup_R49 : public UIScreen {
    COMPONENT(MentorDontShowAgainPopup_R49, UIScreen)
public:
    ENUM_IN_CLASS(ButtonColor, Blue = 0, Orange, Green)
    struct Button {
        std::string label; // a text key; without one there is no button
        ButtonColor color = ButtonColor::Blue;
        Callback<> action; // once the popup has closed by it
    };
    struct ButtonScript { // in the template
        RECORD(ButtonScript)
        Ref<Image> m_Image;
        Ref<Text> m_Text;
    };
    struct Config {
        std::string title, description; // text keys; some warnings bring their own
        Button left, right;
        bool showMentorIcon = true;
        Callback<bool> actionToggle; // the toggle's state, when either button is pressed
    };

    static void Show(LKPlayerData::DisableWarningType warning, Config config);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickLeft() { Answer(m_Config.left.action); }
    void OnClickRight() { Answer(m_Config.right.action); }

    Ref<Text> m_TitleText, m_DescriptionText;
    ButtonScript m_ButtonLeft, m_ButtonRight;
    Ref<SceneObject> m_MentorIconSection;
    Ref<Toggle> m_Toggle;
    List<Color> m_ButtonColors; // by ButtonColor

private:
    void ShowButton(const Button& button, const ButtonScript& place);
    void Answer(const Callback<>& action);

    Config m_Config;
};
