#pragma once
#include "events/contests/superstars/ICSSTour_R44.h"

class Record;

// A mode against people as a tour of a contest: its row names the superstars, their bonuses, and how often each may earn one.
class ContestTour : public ICSSTour_R44 {
public:
    void JoinContest(const Ptr<ICSSTour_R44>& self) const; // does nothing for a row without a contest

    Ptr<CSSTourDataBase_R48> GetCSSTourData(bool insideCSSTab = false) override;
    bool IsCSSCompleted() const override;
    bool IsUnlimitedBonusForCSS() const override;
    const List<std::string>* GetAllCSSList() const override;
    bool IsCSSCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const override;
    CSSTourProgressData_R44 GetTourProgressionDataForCSS(std::string_view cssID) const override;
    void SetTourProgressionForCSS(
        CSSTourProgressData_R44 progress, const Ref<Text>& label1, const Ref<Text>& label2, const Ref<Slider>& slider) const override;
    void GetBannerTextureForCSS(const Ref<Image>& image) const override;

    std::string CSSCardODL; // the path of its banner; may be empty

protected:
    void ReadContest(const Record& record);

private:
    // The bonus of contest superstars as the file has it, until the tour data is made of it.
    struct ContestColumns {
        List<std::string> eventIDs; // some weeks' contests may follow each other
        std::string superstars, schedules;
        std::string superstarsBySchedule; // only in the newer form
        std::string bonus, condition;
        int attempts = 0;                // of the older form
        std::string attemptsBySuperstar; // of the newer
    };
    static Ptr<CSSTourDataBase_R48> MakeTourData(const ContestColumns& contest, const std::string& eventID);

    ContestColumns m_contest;
    List<Ptr<CSSTourDataBase_R48>> m_tours; // one for each contest
    Ptr<CSSTourDataBase_R48> m_tourData;    // that of the contest which runs, or the last one that did
};
