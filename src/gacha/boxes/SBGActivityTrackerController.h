#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Value.h"

class SBGBoostActive;

// One line of news about the open social box, every few seconds.
class SBGActivityTrackerController : public Singleton<SBGActivityTrackerController> {
    COMPONENT(SBGActivityTrackerController, Singleton<SBGActivityTrackerController>)
public:
    ENUM_IN_CLASS(TrackerState, NONE = -1, SHOWING_TIER_1, SHOWING_TIER_2, SHOWING_TIER_3, SHOWING_TIER_4, SHOWING_TIER_5, SHOWING_TIER_6,
        SHOWING_TIER_7)
    struct ActivityTrackerData {
        TrackerState state = TrackerState::NONE;
        std::string strActivityLog;
        std::string itemID; // of a gift
        int itemIndex = -1; // of a prize
    };

    void AddEarnLTC(const Value& gift);
    void AddSharedBoosts(const List<Ptr<SBGBoostActive>>& boosts);

    Event<const ActivityTrackerData&> onFireTriggerActivityTracker;
};
