#pragma once
#include "engine/core/Ref.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"

class Image;
class Slider;
class Text;

// So much is done of so much.
struct CSSTourProgressData_R44 {
    int leftVal = 0, rightVal = 0;
};

// A mode of the game that pays a contest superstar's bonus: a quest, a tournament or a feud.
class ICSSTour_R44 {
public:
    using TourMode = CSSTourDataBase_R48::TourMode;

    virtual ~ICSSTour_R44() = default;

    // What it pays; none without a contest. A tour whose bonus proves invalid leaves its contest, but not while the tab of the
    // contest superstars walks through the tours.
    virtual Ptr<CSSTourDataBase_R48> GetCSSTourData(bool insideCSSTab) = 0;
    virtual TourMode GetTourModeForCss() const = 0;
    virtual bool IsActiveForCSS() const = 0; // open to the player now
    virtual bool IsCSSCompleted() const = 0;
    virtual const List<std::string>* GetAllCSSList() const = 0; // none before there is tour data
    virtual int GetTourStartTimeForCSS() const = 0;             // Unix seconds; 0 when it does not run
    virtual int GetTourTimeLeftForCSS() const = 0;
    virtual bool ShouldShowTimerForCSS() const = 0; // true when there is nothing to count down: the tab then hides the timer
    virtual bool IsUnlimitedBonusForCSS() const = 0;
    virtual bool IsCSSCompletedForCurrentSchedule(const Ptr<CSSTourDataSchedule_R44>& schedule) const = 0;
    virtual CSSTourProgressData_R44 GetTourProgressionDataForCSS(std::string_view cssID) const = 0;

    // Its line in that tab.
    virtual void SetTourProgressionForCSS(
        CSSTourProgressData_R44 progress, const Ref<Text>& label1, const Ref<Text>& label2, const Ref<Slider>& slider) const = 0;
    virtual void GetTourTitleForCSS(const Ref<Text>& label) const = 0;
    virtual void GetBannerTextureForCSS(const Ref<Image>& image) const = 0;
    virtual void DeepLinkToTourForCSS() const = 0;
    virtual std::string GetBadgeID() const = 0;
    virtual int CompareTo(const ICSSTour_R44& other) const { return int(GetTourModeForCss()) - int(other.GetTourModeForCss()); }
};
