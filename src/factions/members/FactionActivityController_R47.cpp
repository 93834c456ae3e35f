#include "factions/members/FactionActivityController_R47.h"

#include "core/EngineExtensions.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/ui/Text.h"
#include "factions/members/AllianceMessages.h"
#include "factions/members/FactionActivitiesBaseTile.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

using Activities = List<Ptr<FactionActivitiesTracked>>;

DESCRIBE(FactionActivityController_R47)
{
    TEMPLATE("Prefabs/frontEnd_faction_activity_r47");
    FIELDS(title, activityContent, activityTile, moreStats)
    BUTTONS(OnBackClicked, OnTapMoreStats)
}

// [activities by type, {player_name}]
static void ProcessGetPlayerTrackedActivities(MessageCursor data)
{
    const AllianceMessages::Payload values(data);
    Activities activities;
    for (const ActivitiesTrackType kind : All<ActivitiesTrackType>())
        if (const Value activity = TFUtils::TryLoadDict(values[0], NameOf(kind)); activity && kind != ActivitiesTrackType::total)
            activities.Add(New<FactionActivitiesTracked>(activity, kind));
    UIManager::Instance()->QueuePush("frontEnd_faction_activity_r47",
        New<ScreenInfo>(ScreenInfo{{FactionActivityController_R47::SCREEN_KEY, activities},
            {FactionActivityController_R47::SCREEN_KEY2, TFUtils::LoadString(values[1], "player_name", "")}}));
}

static const bool s_added = ICMultiplayer::AddFeature(
    [](ICMultiplayer& hub) { hub.On(ICMPMessageType::GET_PLAYER_TRACKED_ACTIVITIES, Granted(ProcessGetPlayerTrackedActivities)); });

Routine FactionActivityController_R47::PushRoutine(Ptr<ScreenInfo> info)
{
    userName = info->TryGet<std::string>(SCREEN_KEY2);
    Write(title, Text::Literal(userName));
    Switch(moreStats, !userName.empty() && MiscParams::Instance().EnableWebPortalPlayerProfiles);
    Empty(activityContent);
    for (const Ptr<FactionActivitiesTracked>& activity : info->TryGet<Activities>(SCREEN_KEY)) {
        const Ref<SceneObject> row = EngineExtensions::InstantiateAsChild(activityContent, activityTile->GetObject());
        row->GetComponent<FactionActivitiesBaseTile>()->Init(activity);
    }
    co_await UIScreen::PushRoutine(info);
}

void FactionActivityController_R47::OnTapMoreStats() { ShowWebPage(GameConstants::PlayerProfileUrl(userName)); }
