#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "events/contests/superstars/ICSSIdentifierData_R44.h"

enum class GemType : int;
struct EraAndStableGroupFlatBufferDataRaw;

// A class, era, stable, tier or rarity to which superstars belong. The id's beginning tells which: "Era_Neon".
class EraAndStableData : public FlatRow<EraAndStableGroupFlatBufferDataRaw>, public ICSSIdentifierData_R44 {
public:
    std::string_view Name() const; // text keys
    std::string_view Description() const;
    std::string_view LogoTexture() const;
    std::string_view BeltTexture() const;

    // What superstars get who are linked by it, and when.
    std::string_view LinkCategory() const;
    std::string_view LinkResultType() const;
    std::string_view LinkResultValue1() const;
    std::string_view LinkResultValue2() const;
    std::string_view Buff() const;
    DateTime StartTime() const; // UTC; the smallest date when there is none
    DateTime EndTime() const;

    std::string GetTooltipSingleDescriptionForCSS(
        std::string_view conditionParam1, std::string_view conditionParam2, TourMode mode) const override;
    void GetCSSTexture(const Ref<Image>& image, const Ref<Image>& frame) const override;
    std::string GetCSSName() const override;
    std::string GetCSSTitle() const override;
};

class EraAndStableDataManager : public DataManager<EraAndStableData> {
    BINARY_TABLE_MANAGER(EraAndStableDataManager)
public:
    static GemType GetGemTypeForClass(std::string_view classID); // None for all but "Color_Red" and its kin
};
