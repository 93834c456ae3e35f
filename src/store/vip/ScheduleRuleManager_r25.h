#pragma once
#include <string>

// How often offers of subscriptions come up by themselves: each at most once a day, and a few times in about a week. Their names
// are "LootBox", "HealthPackBoost" and "SkipNormalMode"; no other is ever shown.
class ScheduleRuleManager_r25 {
public:
    static void Init(); // once the tables are loaded; a week that is over starts anew only here
    static bool CanShowSubscriptionPopup(const std::string& rule);
    static void AddNumberOfTimesPopupIsShown(const std::string& rule);
    static int GetNumberOfTimesPopupIsShown(const std::string& rule);
};
