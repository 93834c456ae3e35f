#include "superstars/mentors/MentorDontShowAgainPopup_R49.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "engine/ui/Toggle.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts(
    "fe_mentor_dont_show_again_r49", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(MentorDontShowAgainPopup_R49::ButtonScript) { FIELDS(m_Image, m_Text) }

DESCRIBE(MentorDontShowAgainPopup_R49)
{
    TEMPLATE("Prefabs/fe_mentor_dont_show_again_r49");
    FIELDS(m_TitleText, m_DescriptionText, m_ButtonLeft, m_ButtonRight, m_Toggle)
    OPTIONAL_FIELDS(m_MentorIconSection, m_ButtonColors)
    BUTTONS(OnClickLeft, OnClickRight)
}

void MentorDontShowAgainPopup_R49::Show(LKPlayerData::DisableWarningType warning, Config config)
{
    using Warning = LKPlayerData::DisableWarningType;
    if (warning == Warning::StartBattleWithoutMentorBuff) {
        config.title = "!!R49_MISSING_MENTOR_TITLE";
        config.description = "!!R49_MISSING_MENTOR_BODY";
    } else if (warning == Warning::SetMentor) {
        config.title = "!!R49_MENTOR_SET_TITLE";
        config.description = "!!R49_MENTOR_SET_CONFIRM";
    }
    UIManager::Instance()->QueuePush(
        "fe_mentor_dont_show_again_r49", New<ScreenInfo>(ScreenInfo{{"config", std::move(config)}}), /*showOnTop=*/true);
}

Routine MentorDontShowAgainPopup_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    m_Config = info->Get<Config>("config");
    Write(m_TitleText, ZQXLocalization::Get(m_Config.title));
    Write(m_DescriptionText, ZQXLocalization::Get(m_Config.description));
    Switch(m_MentorIconSection, m_Config.showMentorIcon);
    ShowButton(m_Config.left, m_ButtonLeft);
    ShowButton(m_Config.right, m_ButtonRight);
    m_Toggle->SetOn(false);
    co_await UIScreen::PushRoutine(info);
}

void MentorDontShowAgainPopup_R49::ShowButton(const Button& button, const ButtonScript& place)
{
    Switch(place.m_Image, !button.label.empty());
    Write(place.m_Text, ZQXLocalization::Get(button.label));
    if (int(button.color) < m_ButtonColors.Count()) place.m_Image->SetColor(m_ButtonColors[int(button.color)]);
}

void MentorDontShowAgainPopup_R49::Answer(const Callback<>& action)
{
    closeScreenCallback = action;
    m_Config.actionToggle(m_Toggle->IsOn());
    CloseScreen();
}
