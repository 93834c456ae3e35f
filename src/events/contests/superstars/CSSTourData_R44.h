#pragma once
#include "events/contests/superstars/CSSTourDataBase_R48.h"

// The older form of a tour's bonus: one condition and one number of attempts for all its superstars.
class CSSTourData_R44 : public CSSTourDataBase_R48 {
public:
    CSSTourData_R44(std::string_view eventID, const Ptr<QuestData>& quest, int difficulty);

    void SetCSSBonusBaseOnSchedule_R44(std::string_view bonuses);               // one for each window: "Point:5;Point:8"
    void SetCSSBonusBaseOnScheduleAndSelectedCSS_R44(std::string_view bonuses); // for each superstar such a list, with commas
    void SetCSSCondition_R44(std::string_view condition) { m_terms[0].SetCondition(condition); }
    void SetCSSAttemptNumber_R44(int attempts) { m_terms[0].attempts = attempts; }

    List<std::string> GetCSSListActive(const Ptr<CSSTourDataSchedule_R44>&) const override { return CSSList; }
    bool IsCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>&) const override { return IsCompleted(); }
    bool IsActiveForCSS(std::string_view cssID, const Ptr<CSSTourDataSchedule_R44>& schedule) const override;
    BoostedType GetBoostedType(const Ptr<CSSTourDataSchedule_R44>&) const override;

protected:
    int PlaceOfTerms(std::string_view) const override { return 0; }

private:
    bool m_hasBonusForEach = false;
};
