#include "app/home/NotificationPromptController.h"

#include "app/home/TriggerPointTileScript.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Text.h"
#include "social/NotificationSettingOnDevice.h"
#include "social/PushMessageData.h"
#include "ui/ScreenReports.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITemplates.h"

static const ScreenFacts s_facts("frontEnd_notification_prompt_r52", {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(NotificationPromptController)
{
    TEMPLATE("Prefabs/frontEnd_notification_prompt_r52");
    FIELDS(tileRoot, title)
    BUTTONS(OnClickYes, OnClickClose)
}

Routine NotificationPromptController::PushRoutine(Ptr<ScreenInfo> info)
{
    constexpr int kMostTiles = 4;
    m_category = info->Get<NotificationCategory>("NotiCategory");
    m_report = {.screenId = "Pop_Noti_Prompt",
        .screenName = "PopupNotificationPrompt",
        .screenType = "pop-up",
        .category = info->Get<std::string>("previous_screen_category"),
        .subCategory = m_category == NotificationCategory::General ? "general_notification" : "faction_notification",
        .previousScreenId = info->Get<std::string>("previous_screen_id"),
        .previousScreenName = info->Get<std::string>("previous_screen_name"),
        .previousScreenCategory = info->Get<std::string>("previous_screen_category"),
        .flowName = "notifications"};
    Report("load", "");
    title->SetText(ZQXLocalization::Get("!!R52_NOTI_PROMPT_TITLE"));
    EngineExtensions::DestroyAllChildren(*tileRoot);
    for (const Ptr<PushMessageData>& row : PushMessageDataManager::Instance().GetEnabledRows(m_category)) {
        if (tileRoot->ChildCount() == kMostTiles) break;
        if (const Ref<TriggerPointTileScript> tile =
                UITemplates::CreateInstance<TriggerPointTileScript>(tileRoot, TriggerPointTileScript::PREFAB_NAME, true))
            tile->Populate(*row);
    }
    return UIScreen::PushRoutine(std::move(info));
}

void NotificationPromptController::OnClickYes()
{
    GameStateData& state = PlayerInfoScript::State();
    auto isOn = [&](NotificationCategory category, bool now) { return int(now || category == m_category); };
    const int general = isOn(NotificationCategory::General, state.isActiveGeneral);
    const Value config = ValueMap{{"General", general && state.isSchedule ? 2 : general}, // 1: at once, 2: at the chosen hours
        {"Faction", isOn(NotificationCategory::Faction, state.isActiveFaction)},
        {"FF", isOn(NotificationCategory::FF, state.isActiveFactionFeud)}};
    Multiplayer::SetNotificationConfig(config, true)->Execute();
    Report("tap", "yes_button");
    if (!NotificationSettingOnDevice::IsPushNotificationEnabled()) NotificationSettingOnDevice::OpenNotificationSetting();
    Back();
}

void NotificationPromptController::OnClickClose()
{
    Report("tap", "close_button");
    Back();
}

void NotificationPromptController::Report(const char* interaction, const char* button)
{
    m_report.interactionType = interaction;
    m_report.interactionObject = button;
    LKAnalyticsManager::TrackUI(m_report, true);
}
