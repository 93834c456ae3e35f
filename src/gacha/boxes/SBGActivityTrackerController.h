#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

#include <deque>
#include <optional>

class SBGBoostActive;

// One line of news about the open social box, every few seconds: gifts, boosts and prizes of other players, else a tip.
// Whoever shows them listens to onFireTriggerActivityTracker.
class SBGActivityTrackerController : public Singleton<SBGActivityTrackerController> {
    COMPONENT(SBGActivityTrackerController, Singleton<SBGActivityTrackerController>)
public:
    // A gift, a boost for all, a prize of one player, a tip, the end is near, the time that is left, a prize of many players.
    ENUM_IN_CLASS(TrackerState, NONE = -1, SHOWING_TIER_1, SHOWING_TIER_2, SHOWING_TIER_3, SHOWING_TIER_4, SHOWING_TIER_5, SHOWING_TIER_6,
        SHOWING_TIER_7)
    struct ActivityTrackerData {
        TrackerState state = TrackerState::NONE;
        std::string strActivityLog;
        std::string itemID;       // of a gift
        int itemIndex = -1;       // of a prize
        bool isForPlayer = false; // a gift
    };

    void AddEarnLTC(const Value& gift);
    void AddSharedBoosts(const List<Ptr<SBGBoostActive>>& boosts);

    void OnFirstFrame() override;
    void OnFrame() override;

    Event<const ActivityTrackerData&> onFireTriggerActivityTracker;
    TrackerState currentTrackerState = TrackerState::NONE; // of the last line that was no gift and no boost

private:
    // So many messages of one kind within so many seconds.
    struct Rate {
        int shown = 0, limit = 10, seconds = 10;
        double passed = 0;

        void Advance(double step);
        bool Allows() const { return shown < limit; }
    };

    Routine Feed();
    bool IsEndingSoon() const;
    bool ShowNext(std::deque<ActivityTrackerData>& waiting, Rate& rate);
    std::optional<ActivityTrackerData> TakePrize();
    void Show(const ActivityTrackerData& message) { onFireTriggerActivityTracker(message); }

    std::deque<ActivityTrackerData> queueTier1Msg, queueTier2Msg; // gifts, boosts
    Rate m_gifts, m_boosts, m_prizes;
    int endingTimeValue = 300, updateTime = 5; // seconds
};
