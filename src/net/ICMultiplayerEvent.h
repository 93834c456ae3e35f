#pragma once
#include "engine/core/Event.h"

// What the message hub tells everybody once the records are up to date.
struct ICMultiplayerEvent {
    static inline Event<> onLeagueDataUpdated, onLeagueDataIsNotUpdated; // answers of the league, with and without a change
    static inline Event<int> onLeagueUp;                                 // the new level
    static inline Event<> onObjectiveClaimFailed, onDailyMissionClaimFailed;
    static inline Event<bool> onLeagueBadgeChanged, onManagerRewardBadgeChanged, onDailyMissionBadgeChanged;
    static inline Event<int> onVIPDataChanged; // the end, in Unix seconds
    static inline Event<bool> onUpdateSubscriptionData; // VIP or a subscription has changed
    static inline Event<> onGetNewbieTorvoQuestHistorySuccess, onUpdateNewbieTorvoQuestHelp;
    static inline Event<> OnGetActiveBossEvent, onUpdateInvasionEnergyData;

    static void Reset();
};
