#pragma once
#include "engine/core/Event.h"

#include <string>

// What tutorials tell the screens.
struct TutorialEvent {
    static inline Event<const std::string&> onCompletedBlock; // with its id; at login for each block that was finished before

    // Lists must stand still while a tutorial points into them.
    static inline Event<> onDisableLeagueRewardScroller, onEnableLeagueRewardScroller;
    static inline Event<> onDisableLeagueObjectiveScroller, onEnableLeagueObjectiveScroller;
    static inline Event<> onDisableDailyMissionScroller, onEnableDailyMissionScroller;
    static inline Event<> onDisableLaurelRewardScroller, onEnableLaurelRewardScroller;
    static inline Event<bool> onShowVipPromotionBar; // at the door of the VIP room
    static inline Event<> onFinishVipR25Tutorial;
    static inline Event<const std::string&> onDisableScrollerTutorial, onEnableScrollerTutorial; // with the id of the state
};
