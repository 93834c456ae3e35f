#include "ui/WarningPopup_R53.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/BackButtonManager.h"
#include "ui/UIManager.h"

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
    const size_t index = size_t(alternative);
    return given ? given : alternative != E::None && index < builtIn.size() ? builtIn[index] : nullptr;
}

Routine WarningPopup_R53::PushRoutine(Ptr<ScreenInfo> info)
{
    config = info->Get<Ptr<WarningPopupConfig>>("config");
    m_ended = false;
    m_CloseBtn_go->SetActive(config->showCloseButton);
    if (config->closeScreenCallback) closeScreenCallback = config->closeScreenCallback;
    m_Title_txt->SetText(config->title);
    m_Desc_txt->SetText(config->desc);
    m_Desc_txt->SetFontSize(26);
    if (const Ptr<Sprite> icon = Choose(config->sprite, m_IconSpritesAlternative, config->spriteAlternative)) {
        m_Icon_img->SetSprite(icon);
        m_Icon_img->GetObject().SetActive(true);
    }

    endTime = config->endTime > 0 ? config->endTime : -1;
    timeRemaining = endTime < 0 && config->timeRemaining > 0 ? float(config->timeRemaining) : -1;
    timeRemainingInt = -1;
    if (endTime > 0 || timeRemaining > 0) {
        m_Timer_go->SetActive(true);
        WriteTimer();
    }

    if (config->onToggleChangedValue) {
        toggle->SetOnSilently(config->toggleIsOn);
        toggle->changed.Clear();
        toggle->changed += config->onToggleChangedValue;
        toggle->GetObject().SetActive(true);
    }
    SetUpButton(config->buttonLeftConfig, buttonLeft, m_ButtonLeft_txt, buttonLeftAudioSource);
    SetUpButton(config->buttonRightConfig, buttonRight, m_ButtonRight_txt, buttonRightAudioSource);
    Layout::Rebuild(*m_Icon_img->GetObject().GetParent());
    return UIScreen::PushRoutine(std::move(info));
}

void WarningPopup_R53::SetUpButton(
    const Ptr<WarningPopupButtonConfig>& button, const Ref<Image>& image, const Ref<Text>& label, const Ref<AudioSource>& sound)
{
    image->GetObject().SetActive(bool(button));
    if (!button) return;
    if (const Ptr<Sprite> sprite = Choose(button->sprite, m_buttonSpritesAlternative, button->spriteAlternative)) {
        image->SetSprite(sprite);
        image->SetColor(Color()); // it has its own
    }
    label->SetText(button->text);
    if (const Ptr<AudioClip> clip = Choose(button->audioClip, audioClipsAlternative, button->audioClipAlternative); clip && sound)
        sound->clip = clip;
}

Routine WarningPopup_R53::PopRoutine()
{
    if (config) config->popScreenCallback();
    return UIScreen::PopRoutine();
}

// ---- The countdown

int64_t WarningPopup_R53::SecondsLeft() const
{
    if (endTime < 1) return int64_t(timeRemaining);
    return endTime - (config->useTimeEPOCH ? int64_t(TFUtils::EpochTime()) : Clock::DeviceMicroseconds() / 1000000);
}

void WarningPopup_R53::WriteTimer()
{
    const int64_t left = SecondsLeft();
    if (left == timeRemainingInt) return;
    timeRemainingInt = left;
    m_Timer_txt->SetText(PlayerInfoScript::BuildSeasonDaysString(std::max<int64_t>(left, 0)));
}

void WarningPopup_R53::OnFrame()
{
    if (m_ended || (endTime < 1 && timeRemaining < 0)) return;
    if (endTime < 1) timeRemaining = std::max(timeRemaining - Clock::GameDelta(), 0.0f);
    WriteTimer();
    if (endTime < 1 ? timeRemaining > 0 : SecondsLeft() > 0) return;
    if (UIManager::Instance()->TopScreen().get() != this) return; // closing would hit the screen above
    m_ended = true;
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
    // It stays the last that the key asks, so the key keeps doing nothing.
    BackButtonManager::Instance()->RemoveBackCall(Bind(this, &WarningPopup_R53::Back));
    BackButtonManager::Instance()->AddBackCall(Bind(this, &WarningPopup_R53::Back));
}
