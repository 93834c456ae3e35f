#include "social/NotificationSettingPopupManager_R52.h"

#include "analytics/TrackUIData_R49.h"
#include "app/profile/ClientEvents.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRequests.h"
#include "app/profile/SpindleSettingManager.h"
#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceManager.h"
#include "social/NotificationSettingOnDevice.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(NotificationSettingPopupManager_R52)
{
    FIELDS(objScheduleAndLive, objNotificationSetting, autoplayRoot, bgLockFaction, imgActiveGeneral, imgScheduleGeneral, imgLiveGeneral,
        imgActiveFaction, imgActiveFactionFeud, bgActiveGeneral, bgInactiveGeneral, ImgLiveFaction, ImgLiveFactionFeud, autoplayToggleImg,
        txtFactionDec, txtFactionFeudDec, spOnActiveNotification, spOffActiveNotification, spOnScheduleGeneral, spOffScheduleGeneral,
        spOnLiveFaction, spOffLiveFaction)
    OPERATIONS(OnClickActiveGeneral, OnClickScheduleGeneral, OnClickLiveGeneral, OnClickActiveFaction, OnClickActiveFactionFeud,
        OnClickAutoplaySetting, OnClickSettingOfThePhone)
}

static const ScreenFacts s_facts(
    "frontEnd_notification_setting_r52", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

using namespace ICMultiplayerEvent;
using Settings = NotificationSettingPopupManager_R52;

void Settings::OnEnabled()
{
    Follow(this, UpdateStateActiveGeneral, &Settings::OnUpdateStateActiveGeneral);
    Follow(this, UpdateStateActiveFaction, &Settings::OnUpdateStateActiveFaction);
    Follow(this, UpdateStateActiveFactionFeud, &Settings::OnUpdateStateActiveFactioFeud);
}

Routine Settings::PushRoutine(Ptr<ScreenInfo> info)
{
    const GameStateData& state = PlayerInfoScript::State();
    isActiveGeneral = state.isActiveGeneral;
    isSchedule = state.isSchedule;
    isActiveFaction = state.isActiveFaction;
    isActiveFactionFeud = state.isActiveFactionFeud;
    isActiveVibrate = SpindleSettingManager::Saved().isActiveVibrate;
    isFactionUnlock = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Faction);
    const bool isMember = isFactionUnlock && AllianceManager::IsInFaction();
    for (const Ref<SceneObject>& lock : bgLockFaction) lock->SetActive(!isMember);
    txtFactionDec->SetText(ZQXLocalization::Get(isMember ? "!!R52_UNLOCK_FACTION_DEC" : "!!R52_LOCK_FACTION_DEC"));
    txtFactionFeudDec->SetText(ZQXLocalization::Get(isMember ? "!!R52_UNLOCK_FACTION_FEUD_DEC" : "!!R52_LOCK_FACTION_FEUD_DEC"));
    autoplayRoot->SetActive(PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::AutoPlay));
    Show();
    TrackUIData_R49 shown = Describe("load");
    shown.ComesFrom(info);
    LKAnalyticsManager::TrackUI(shown, /*countsStep=*/true);
    return UIScreen::PushRoutine(std::move(info));
}

void Settings::Show()
{
    const auto turn = [&](const Ref<Image>& image, bool isOn) {
        image->SetSprite(isOn ? spOnActiveNotification : spOffActiveNotification);
    };
    const auto choose = [&](const Ref<Image>& image, bool isOn) { image->SetSprite(isOn ? spOnScheduleGeneral : spOffScheduleGeneral); };
    objNotificationSetting->SetActive(!NotificationSettingOnDevice::IsPushNotificationEnabled());
    objScheduleAndLive->SetActive(isActiveGeneral);
    bgActiveGeneral->GetObject().SetActive(isActiveGeneral);
    bgInactiveGeneral->GetObject().SetActive(!isActiveGeneral);
    turn(imgActiveGeneral, isActiveGeneral);
    choose(imgScheduleGeneral, isSchedule);
    choose(imgLiveGeneral, !isSchedule);
    turn(imgActiveFaction, isActiveFaction);
    turn(imgActiveFactionFeud, isActiveFactionFeud);
    ImgLiveFaction->SetSprite(isActiveFaction ? spOnLiveFaction : spOffLiveFaction);
    ImgLiveFactionFeud->SetSprite(isActiveFactionFeud ? spOnLiveFaction : spOffLiveFaction);
    turn(autoplayToggleImg, SpindleSettingManager::Saved().isActiveVibrate);
}

// What the server has not taken is as it was: the switches would lie otherwise.
void Settings::Send()
{
    const int general = !isActiveGeneral ? 0 : isSchedule ? 2 : 1;
    const Value config = ValueMap{{"General", general}, {"Faction", int(isActiveFaction)}, {"FF", int(isActiveFactionFeud)}};
    Multiplayer::SetNotificationConfig(config, /*isOptIn=*/false)
        ->IfLost(Bind(this,
            [](Settings& self, bool) {
                const GameStateData& state = PlayerInfoScript::State();
                self.isActiveGeneral = state.isActiveGeneral;
                self.isSchedule = state.isSchedule;
                self.isActiveFaction = state.isActiveFaction;
                self.isActiveFactionFeud = state.isActiveFactionFeud;
                self.isClickActiveButton = false;
                self.Show();
            }))
        ->Execute();
}

// ---- The switches

void Settings::OnClickActiveGeneral()
{
    isActiveGeneral = !isActiveGeneral;
    Send();
    Report("general_button", isActiveGeneral ? "on" : "off");
}

void Settings::ChooseSchedule(bool isScheduled)
{
    if (!isActiveGeneral || isSchedule == isScheduled) return;
    isSchedule = isScheduled;
    isClickActiveButton = true;
    Send();
    Report(isScheduled ? "schedule_button" : "live_button", isScheduled ? "on" : "live");
}

void Settings::OnClickActiveFaction()
{
    if (isFactionUnlock) {
        isActiveFaction = !isActiveFaction;
        isClickActiveButton = true;
        Send();
    }
    Report("faction_button", isActiveFaction ? "on" : "off");
}

void Settings::OnClickActiveFactionFeud()
{
    if (isFactionUnlock) {
        isActiveFactionFeud = !isActiveFactionFeud;
        isClickActiveButton = true;
        Send();
    }
    Report("faction_feud_button", isActiveFactionFeud ? "on" : "off");
}

void Settings::OnClickAutoplaySetting()
{
    SpindleSettingManager::SetSetting("auto_vibrate", !SpindleSettingManager::Saved().isActiveVibrate);
    Show();
}

// ---- The server's answer

void Settings::OnUpdateStateActiveGeneral()
{
    if (isActiveGeneral && !isClickActiveButton) OpenSystemNotification();
    isClickActiveButton = false;
    Show();
}
void Settings::OnUpdateStateActiveFaction()
{
    Show();
    if (isActiveFaction) OpenSystemNotification();
}
void Settings::OnUpdateStateActiveFactioFeud()
{
    Show();
    if (isActiveFactionFeud) OpenSystemNotification();
}

void Settings::OpenSystemNotification()
{
    const bool wantsAny = isActiveGeneral || isActiveFaction || isActiveFactionFeud;
    if (NotificationSettingOnDevice::IsPushNotificationEnabled() || !wantsAny) return;
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!R52_NOTIFICATION_DEVICE_SETTING_TITLE"),
        ZQXLocalization::Get("!!R52_NOTIFICATION_DEVICE_SETTING_BODY"), Bind(this, &Settings::OnClickSettingOfThePhone), nullptr,
        ZQXLocalization::Get("!!YES"), ZQXLocalization::Get("!!R52_NOTI_PROMPT_NO_BUTTON_TEXT"),
        SimplePopupController::PopupPriority::Normal, /*showClose=*/true);
}

void Settings::OnClickSettingOfThePhone()
{
    NotificationSettingOnDevice::OpenNotificationSetting();
    Show();
}
void Settings::OnAppPause(bool) { Show(); } // he may have been there

void Settings::Leave(const char* button)
{
    UIScreen::CloseScreen();
    if (isActiveVibrate != SpindleSettingManager::Saved().isActiveVibrate) PlayerInfoScript::Instance()->SaveLK();
    Report(button);
}
void Settings::CloseScreen() { Leave("close_button"); }
void Settings::OnClickSettings() { Leave("back_to_setting_button"); }
void Settings::Back()
{
    if (UIManager::Instance()->IsIdle()) OnClickSettings();
}

TrackUIData_R49 Settings::Describe(const char* interaction) const
{
    return {.screenId = "Pop_Noti_Setting",
        .screenName = "PopupNotificationSettings",
        .screenType = "pop-up",
        .category = "settings",
        .interactionType = interaction,
        .flowName = "notifications"};
}
void Settings::Report(const char* object, const char* state) const
{
    TrackUIData_R49 tapped = Describe("tap");
    tapped.interactionObject = object;
    tapped.interactionObjectCategory = state;
    LKAnalyticsManager::TrackUI(tapped, /*countsStep=*/true);
}
