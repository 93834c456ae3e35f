#include "app/home/NotificationPromptController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "net/requests/PlayerRequests.h"
#include "social/NotificationSettingOnDevice.h"
#include "social/PushMessageData.h"
#include "ui/UITemplates.h"

DESCRIBE(NotificationPromptController)
{
    TEMPLATE("Prefabs/frontEnd_notification_prompt_r52");
    FIELDS(tileRoot, title)
    BUTTONS(OnClickYes, OnClickClose)
}
DESCRIBE(TriggerPointTileScript)
{
    TEMPLATE("Prefabs/frontEnd_trigger_point_tile");
    FIELDS(txtTriggerName, iconImage)
}

Routine NotificationPromptController::PushRoutine(Ptr<ScreenInfo> info)
{
    constexpr int kMostTiles = 4;
    m_category = info->Get<NotificationCategory>("NotiCategory");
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
    const Value config = ValueMap{{"General", isOn(NotificationCategory::General, state.isActiveGeneral)},
        {"Faction", isOn(NotificationCategory::Faction, state.isActiveFaction)},
        {"FF", isOn(NotificationCategory::FF, state.isActiveFactionFeud)}};
    Multiplayer::SetNotificationConfig(config, true)->Execute();
    if (!NotificationSettingOnDevice::IsPushNotificationEnabled()) NotificationSettingOnDevice::OpenNotificationSetting();
    Back();
}

void TriggerPointTileScript::Populate(const PushMessageData& row)
{
    txtTriggerName->SetText(ZQXLocalization::Get("!!R52_NOTI_" + ToUpper(row.ID) + "_NAME"));
    if (!row.Icon.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(row.Icon, iconImage);
}
