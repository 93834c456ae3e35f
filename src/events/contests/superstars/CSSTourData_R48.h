#pragma once
#include "events/contests/superstars/CSSTourDataBase_R48.h"

// The newer form of a tour's bonus: each superstar has its own condition and number of attempts.
class CSSTourData_R48 : public CSSTourDataBase_R48 {
public:
    using CSSTourDataBase_R48::CSSTourDataBase_R48;

    // For each window the superstars and, at the same places, their bonuses: "SS_1,SS_2;SS_2" and "Point:5,Point:8;Point:9".
    void SetCSSBonus_R48(std::string_view superstars, std::string_view bonuses);
    void SetCSSCondition_R48(std::string_view conditions); // one for each superstar, as the next
    void SetCSSAttemptNumber_R48(std::string_view attempts);

    bool IsValid() const override { return CSSTourDataBase_R48::IsValid() && (m_quest.Lock() || !m_terms.empty()); }
    List<std::string> GetCSSListActive(const Ptr<CSSTourDataSchedule_R44>& schedule) const override;
    bool IsCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const override;
    bool IsActiveForCSS(std::string_view cssID, const Ptr<CSSTourDataSchedule_R44>& schedule) const override;
    BoostedType GetBoostedType(const Ptr<CSSTourDataSchedule_R44>& schedule) const override;

protected:
    int PlaceOfTerms(std::string_view cssID) const override { return cssID.empty() ? 0 : CSSList.IndexOf(std::string(cssID)); }
};
