#pragma once
#include "engine/core/Enum.h"
#include "ui/stack/UIScreen.h"
#include "ui/text/Countdown.h"

class AudioClip;
class ClickSound;
class Image;
class Sprite;
class Text;
class Toggle;
struct WarningPopupConfig;
struct WarningPopupButtonConfig;

// A warning as a screen of the stack, built by its caller:
//
//     Ptr<WarningPopupConfig> config = New<WarningPopupConfig>();
//     config->title = ZQXLocalization::Get("!!LEAVE");
//     const WarningPopupButtonConfig leave{.text = "OK", .callback = Bind(this, &Lobby::Leave)};
//     config->buttonRightConfig = New<WarningPopupButtonConfig>(leave);
//     UIManager::Instance()->QueuePush("warning_popup_r53", New<ScreenInfo>(ScreenInfo{{"config", config}}), false);
class WarningPopup_R53 : public UIScreen {
    COMPONENT(WarningPopup_R53, UIScreen)
public:
    ENUM_IN_CLASS(IconSpriteType, Missing = 0, FactionBoss, None)
    ENUM_IN_CLASS(ButtonSpriteType, Green = 0, Red, None)
    ENUM_IN_CLASS(AudioClipType, OK_Repopulate = 0, None)

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override;
    void OnClickButtonLeft();
    void OnClickButtonRight();

    void OnFrame() override;

    Ptr<WarningPopupConfig> config;

private:
    void SetUpButton(
        const Ptr<WarningPopupButtonConfig>& button, const Ref<Image>& image, const Ref<Text>& label, const Ref<ClickSound>& sound);
    void OnClick(const Ptr<WarningPopupButtonConfig>& button);
    void SetUpTimer();
    void SetUpToggle();
    void WriteTimer();

    Ref<SceneObject> m_CloseBtn_go;
    Ref<Text> m_Title_txt, m_Desc_txt;
    Ref<Image> m_Icon_img;
    Ref<SceneObject> m_Timer_go;
    Ref<Text> m_Timer_txt;
    Ref<Toggle> toggle;
    Ref<Image> buttonLeft, buttonRight;
    Ref<Text> m_ButtonLeft_txt, m_ButtonRight_txt;
    Ref<ClickSound> buttonLeftAudioSource, buttonRightAudioSource;
    List<Ptr<Sprite>> m_IconSpritesAlternative, m_buttonSpritesAlternative; // by the enumerations above
    List<Ptr<AudioClip>> audioClipsAlternative;
    Countdown m_countdown;
};

struct WarningPopupButtonConfig {
    std::string text;
    Ptr<Sprite> sprite;
    WarningPopup_R53::ButtonSpriteType spriteAlternative = WarningPopup_R53::ButtonSpriteType::None; // without a sprite
    Ptr<AudioClip> audioClip;
    WarningPopup_R53::AudioClipType audioClipAlternative = WarningPopup_R53::AudioClipType::None; // without a clip
    Callback<> callback;
    bool closeScreenOnClick = true; // the callback runs once it is closed
};

struct WarningPopupConfig {
    bool showCloseButton = true;
    std::string title, desc;
    Ptr<Sprite> sprite;
    WarningPopup_R53::IconSpriteType spriteAlternative = WarningPopup_R53::IconSpriteType::None; // without a sprite
    int timeRemaining = -1;                                                                      // seconds
    int64_t endTime = -1;                                                                        // Unix seconds; wins over timeRemaining
    bool useTimeEPOCH = false;                                                                   // by the server's clock
    Callback<> timeEndCallback;                                                                  // in place of closing
    bool toggleIsOn = false;
    bool ignoreBackButton = false;
    Callback<bool> onToggleChangedValue; // shows the box
    Ptr<WarningPopupButtonConfig> buttonLeftConfig, buttonRightConfig;
    Callback<> closeScreenCallback, popScreenCallback;
};
