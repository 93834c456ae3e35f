#pragma once

// When which upsell may show.
class ScheduleRuleManager_r25 {
public:
    static void Init();
};
