#pragma once
#include <string>

// When which upsell may show.
class ScheduleRuleManager_r25 {
public:
    static void Init();
    static bool CanShowSubscriptionPopup(const std::string& rule); // not yet today, and not too often
    static void AddNumberOfTimesPopupIsShown(const std::string& rule);
};
