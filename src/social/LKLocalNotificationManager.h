#pragma once
#include "core/Singleton.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"

enum class NotificationCategory;
class PushMessageData;

// Notes that the device shows while the game is away: each time it goes away they are reckoned anew, and all are taken back when it
// returns. Notes of the table bring a link; the others are plain words, of which the first 64 are shown.
class LKLocalNotificationManager : public ZQXSingleton<LKLocalNotificationManager> {
    COMPONENT(LKLocalNotificationManager, ZQXSingleton<LKLocalNotificationManager>)
public:
    static constexpr size_t LOCAL_NOTIFICATION_COUNT_LIMIT = 64;

    void ScheduleLocalNotifications();
    void CancelLocalNotifications();
    void ScheduleLocalNotification(int64_t seconds, const std::string& text, const std::string& extra = {});
    static bool IsEnabledNotification(const std::string& category); // by the player's switch
    static bool IsEnabledNotification(const PushMessageData& row);

    void OnEnabled() override;
    void OnFirstFrame() override;

private:
    struct QueueItem {
        int64_t secondsFromNow;
        std::string message;
    };
    struct Candidate { // for one of the day's fixed hours
        std::string text;
        int weight;
        int64_t seconds;
    };
    Routine AskWhenReady();
    void ScheduleQueuedLocalNotifications();

    void TakeBossEvent();
    void ScheduleLockbox();
    void ScheduleInvasion();
    void ScheduleGrandTour();
    void ScheduleGeneralNotification();
    void ScheduleFactionNotification();
    void ScheduleBoss();
    enum class Segments { First, Every };
    void Schedule(const char* row, int64_t seconds, Segments which = Segments::First, Callback<std::string&> fill = {});
    void GroupByHours();

    bool queueLocalNotifications = false;
    List<QueueItem> queue;
    List<Candidate> m_candidates;
};
