#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class GameNoticeNode;

// Rewards and news that wait for a good moment to show.
class GameNoticeManager : public ZQXSingleton<GameNoticeManager> {
    COMPONENT(GameNoticeManager, ZQXSingleton<GameNoticeManager>)
public:
    void ProcessMonthlyCalendarNotices();
    // Opens the browser at the address that a text holds; an empty one opens nothing.
    static void JumpToSurvey(std::string_view key);
    void ShowPlayerRankUpPopup(); // the first rank whose rewards the player has not seen

private:
    Routine ShowNotification(Ptr<GameNoticeNode> notice);

    RoutineHandle mShowingNotification;
};
