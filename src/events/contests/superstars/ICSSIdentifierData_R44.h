#pragma once
#include "engine/core/Ref.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"

class Image;

// What a contest superstar of a live event shows. It is a group of superstars, or a class, an era or a stable.
class ICSSIdentifierData_R44 {
public:
    using TourMode = CSSTourDataBase_R48::TourMode;

    virtual ~ICSSIdentifierData_R44() = default;
    // What to do with it in a tour where it is the only one.
    virtual std::string GetTooltipSingleDescriptionForCSS(
        std::string_view conditionParam1, std::string_view conditionParam2, TourMode mode) const = 0;
    virtual void GetCSSTexture(const Ref<Image>& image, const Ref<Image>& frame) const = 0; // the frame may be none
    virtual std::string GetCSSName() const = 0;
    virtual std::string GetCSSTitle() const = 0;

protected:
    // `kind` is how text keys call it: SS, CLASS, ERA or GROUP.
    static std::string DescribeSingle(
        std::string_view kind, std::string_view conditionParam1, std::string_view conditionParam2, TourMode mode);
};
