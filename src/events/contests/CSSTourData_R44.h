#pragma once
#include "events/contests/CSSTourDataBase_R48.h"

// The older form of a tour's bonus: one condition and one number of attempts for all its superstars.
class CSSTourData_R44 : public CSSTourDataBase_R48 {
public:
    using CSSTourDataBase_R48::CSSTourDataBase_R48;

    void SetCSSBonusBaseOnSchedule_R44(std::string_view bonuses) { NOT_BUILT(); }
    void SetCSSBonusBaseOnScheduleAndSelectedCSS_R44(std::string_view bonuses) { NOT_BUILT(); }
    void SetCSSCondition_R44(std::string_view condition) { NOT_BUILT(); }
    void SetCSSAttemptNumber_R44(int attempts) { NOT_BUILT(); }
};
