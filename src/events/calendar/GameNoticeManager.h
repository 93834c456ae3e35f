#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class GameNoticeNode;

// Rewards and news that wait for a good moment to show.
class GameNoticeManager : public ZQXSingleton<GameNoticeManager> {
    COMPONENT(GameNoticeManager, ZQXSingleton<GameNoticeManager>)
public:
    static void SaveNoticeNode(Ptr<GameNoticeNode> notice); // into the profile, which is not saved by it
    // The first of that kind leaves the profile and is shown. None when there is none, or the player is still learning to play.
    static Ptr<GameNoticeNode> ShowNoticeIfSameType(std::string_view type);

    bool ProcessMonthlyCalendarNotices();           // opens the calendar when today's reward waits there
    static void InviteToSurvey(int survey);         // once: whoever has got so far may say how he likes the game
    static bool JumpToSurvey(std::string_view key); // opens the browser at the address that a text holds, unless that is empty
    static bool HasUnseenRank();
    void ShowPlayerRankUpPopup(); // the first rank whose rewards the player has not seen

private:
    Routine ShowNotification(Ptr<GameNoticeNode> notice);

    RoutineHandle mShowingNotification;
};
