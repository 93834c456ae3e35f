#pragma once
#include "core/Singleton.h"

// Rewards and news that wait for a good moment to show.
class GameNoticeManager : public ZQXSingleton<GameNoticeManager> {
    COMPONENT(GameNoticeManager, ZQXSingleton<GameNoticeManager>)
public:
    void ProcessMonthlyCalendarNotices();
    void ShowPlayerRankUpPopup();
};
