#include "net/ICMultiplayerEvent.h"

#include "engine/core/Reset.h"

static const OnReload s_reset(&ICMultiplayerEvent::Reset);

void ICMultiplayerEvent::Reset()
{
    for (Event<>* event : {&onLeagueDataUpdated, &onLeagueDataIsNotUpdated, &onObjectiveClaimFailed, &onDailyMissionClaimFailed,
                           &onGetNewbieTorvoQuestHistorySuccess, &onUpdateNewbieTorvoQuestHelp, &OnGetActiveBossEvent, &onUpdateInvasionEnergyData})
        event->Clear();
    for (Event<bool>* event : {&onLeagueBadgeChanged, &onManagerRewardBadgeChanged, &onDailyMissionBadgeChanged, &onUpdateSubscriptionData}) event->Clear();
    for (Event<int>* event : {&onLeagueUp, &onVIPDataChanged}) event->Clear();
}
