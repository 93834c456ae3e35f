#include "ui/ScreenReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/TrackUIData_R49.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/QuestData.h"
#include "engine/core/Log.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenInfo.h"

void LKAnalyticsManager::TrackDebugEvent(const std::string& key, const std::string& value)
{
    Report("debug_ingame", {{"debug_key", key}, {"debug_value", value}});
    LogInfo(key + ": " + value);
}

// Runs of a flow are counted from one start to the next, its steps within a run.
static void CountStep(const std::string& flow, const Value& fields)
{
    using Session = SpindleSessionManager;
    const bool isNotification = flow == "notifications";
    int* index = flow == "account_recovery" || flow == "offer_pop_up" ? &Session::currentTrackUIIndex
                 : isNotification                                     ? &Session::currentTrackNotificationIndex
                 : flow == "overshard_sink"                           ? &Session::curTrackShardUiIndex
                                                                      : nullptr;
    if (!index) return;
    fields.Set("flow_order", isNotification ? SpindleStartUpScene::Track_Notification_Flow_Order : SpindleStartUpScene::Track_Flow_Order);
    fields.Set("index", (*index)++);
    if (isNotification) SpindleStartUpScene::UpdateNotificationFlowOrder();
}

void TrackUIData_R49::ComesFrom(const Ptr<ScreenInfo>& info)
{
    if (!info) return;
    previousScreenId = info->TryGet<std::string>("previous_screen_id");
    previousScreenName = info->TryGet<std::string>("previous_screen_name");
    previousScreenCategory = info->TryGet<std::string>("previous_screen_category");
}

void LKAnalyticsManager::TrackUI(const TrackUIData_R49& data, bool countsStep)
{
    const std::pair<const char*, const std::string*> texts[] = {{"screen_id", &data.screenId}, {"screen_name", &data.screenName},
        {"screen_type", &data.screenType}, {"screen_category", &data.category}, {"screen_subcategory", &data.subCategory},
        {"previous_screen_id", &data.previousScreenId}, {"previous_screen_name", &data.previousScreenName},
        {"previous_screen_category", &data.previousScreenCategory}, {"interaction_type", &data.interactionType},
        {"interaction_object", &data.interactionObject}, {"interaction_object_category", &data.interactionObjectCategory},
        {"screen_content", &data.screenContent}, {"flow_name", &data.flowName}};
    const Value fields = ValueMap();
    for (const auto& [key, text] : texts) fields.Set(key, text->empty() ? Value() : Value(*text));
    if (countsStep) CountStep(data.flowName, fields);
    ReportMap("sys.ui", fields);
}

void LKAnalyticsManager::TrackUserInterface(const std::string& name) { Report("user_interface", {{"screen_name", name}}); }
void LKAnalyticsManager::TrackTermOfUseToast(bool shown) { TrackUserInterface(shown ? "gdpr_consent_shown" : "gdpr_consent_given"); }

// The makers' campaigns may show something at these places.
void LKAnalyticsManager::TriggerInterstitialForLeanPlum(const std::string& trigger, const std::string& name, const std::string& value)
{
    if (!TutorialController::HasInstance() || !TutorialController::IsFTUEComplete()) return;
    Report(trigger, {{name, value, !name.empty() && !value.empty()}});
}
void LKAnalyticsManager::TrackQuestFailForLeanPlum()
{
    if (const Ptr<QuestData>& quest = PlayerInfoScript::State().CurrentActiveQuest) Report("track.quest_fail", {{"quest_fail", quest->ID}});
}
