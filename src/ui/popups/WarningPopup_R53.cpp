#include "ui/popups/WarningPopup_R53.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/ClickSound.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"

DESCRIBE(WarningPopup_R53)
{
    FIELDS(m_CloseBtn_go, m_Title_txt, m_Desc_txt, m_Icon_img, m_Timer_go, m_Timer_txt, toggle, buttonLeft, m_ButtonLeft_txt,
        buttonLeftAudioSource, buttonRight, m_ButtonRight_txt, buttonRightAudioSource, m_IconSpritesAlternative, m_buttonSpritesAlternative,
        audioClipsAlternative)
    BUTTONS(OnClickButtonLeft, OnClickButtonRight, CloseScreen)
}

// The asset that was given, or the built-in one; none outside the list.
template <class T, class E>
static Ptr<T> Choose(const Ptr<T>& given, const List<Ptr<T>>& builtIn, E alternative)
{
    if (given) return given;
    const size_t index = size_t(alternative);
    return alternative != E::None && index < builtIn.size() ? builtIn[index] : nullptr;
}

// A second warning that is pushed over the first one uses the same screen, so timer, box and buttons are also switched off here.
Routine WarningPopup_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    config = info->Get<Ptr<WarningPopupConfig>>("config");
    m_CloseBtn_go->SetActive(config->showCloseButton);
    closeScreenCallback = config->closeScreenCallback;
    m_Title_txt->SetText(config->title);
    m_Desc_txt->SetText(config->desc);
    m_Desc_txt->SetFontSize(26);
    const Ptr<Sprite> icon = Choose(config->sprite, m_IconSpritesAlternative, config->spriteAlternative);
    if (icon) m_Icon_img->SetSprite(icon);
    m_Icon_img->GetObject().SetActive(bool(icon));

    SetUpTimer();
    SetUpToggle();
    SetUpButton(config->buttonLeftConfig, buttonLeft, m_ButtonLeft_txt, buttonLeftAudioSource);
    SetUpButton(config->buttonRightConfig, buttonRight, m_ButtonRight_txt, buttonRightAudioSource);
    Layout::Rebuild(*m_Icon_img->GetObject().GetParent());
    return UIScreen::PushRoutine(std::move(info));
}

void WarningPopup_R53::SetUpToggle()
{
    toggle->changed.Clear();
    toggle->GetObject().SetActive(bool(config->onToggleChangedValue));
    if (!config->onToggleChangedValue) return;
    toggle->SetOnSilently(config->toggleIsOn);
    toggle->changed += config->onToggleChangedValue;
}

void WarningPopup_R53::SetUpButton(
    const Ptr<WarningPopupButtonConfig>& button, const Ref<Image>& image, const Ref<Text>& label, const Ref<ClickSound>& sound)
{
    image->GetObject().SetActive(bool(button));
    if (!button) return;
    if (const Ptr<Sprite> sprite = Choose(button->sprite, m_buttonSpritesAlternative, button->spriteAlternative)) {
        image->SetSprite(sprite);
        image->SetColor(Color()); // the sprite brings its own colour
    }
    label->SetText(button->text);
    const Ptr<AudioClip> own = Choose(button->audioClip, audioClipsAlternative, button->audioClipAlternative);
    sound->clip = own ? own : ClickSound::Usual();
}

Routine WarningPopup_R53::PopRoutine()
{
    if (config) config->popScreenCallback();
    return UIScreen::PopRoutine();
}

// ---- The countdown

void WarningPopup_R53::SetUpTimer()
{
    const Countdown::Source source = config->useTimeEPOCH ? Countdown::Source::ServerClock : Countdown::Source::DeviceClock;
    m_countdown = config->endTime > 0 ? Countdown::Until(config->endTime, source) : Countdown::For(float(config->timeRemaining));
    m_Timer_go->SetActive(m_countdown.IsSet());
    if (m_countdown.IsSet()) WriteTimer();
}

void WarningPopup_R53::WriteTimer()
{
    if (m_countdown.TakeNewSecond()) m_Timer_txt->SetText(PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
}

void WarningPopup_R53::OnFrame()
{
    if (!m_countdown.IsSet()) return;
    m_countdown.Advance();
    WriteTimer();
    if (!m_countdown.IsOver()) return;
    if (UIManager::Instance()->TopScreen().get() != this) return; // closing would hit the screen above
    m_countdown = {};
    if (config->timeEndCallback) config->timeEndCallback();
    else CloseScreen();
}

// ---- Answers

void WarningPopup_R53::OnClickButtonLeft() { OnClick(config->buttonLeftConfig); }
void WarningPopup_R53::OnClickButtonRight() { OnClick(config->buttonRightConfig); }

void WarningPopup_R53::OnClick(const Ptr<WarningPopupButtonConfig>& button)
{
    if (!button->closeScreenOnClick) return button->callback();
    if (button->callback) closeScreenCallback = button->callback;
    CloseScreen();
}

void WarningPopup_R53::Back()
{
    if (!config || !config->ignoreBackButton) return UIScreen::Back();
    // Moving to the end of the list keeps the key from reaching anything below this popup.
    BackButtonManager::StopListening(Bind(this, &WarningPopup_R53::Back));
    BackButtonManager::Listen(Bind(this, &WarningPopup_R53::Back));
}
