#pragma once
#include "events/contests/CSSTourDataBase_R48.h"

// The newer form of a tour's bonus: each superstar has its own condition and number of attempts.
class CSSTourData_R48 : public CSSTourDataBase_R48 {
public:
    using CSSTourDataBase_R48::CSSTourDataBase_R48;

    void SetCSSBonus_R48(std::string_view superstars, std::string_view bonuses) { NOT_BUILT(); }
    void SetCSSCondition_R48(std::string_view conditions) { NOT_BUILT(); }
    void SetCSSAttemptNumber_R48(std::string_view attempts) { NOT_BUILT(); }
};
