#pragma once
#include "battle/rules/ParamValue.h"
#include "data/DataManager.h"

// A gem type as the table describes it: name, picture, how often it comes.
class GemData {
public:
    std::string ID;
    GemType BlockColor = GemType::None;

    std::string DisplayName() const;
    std::string R26DisplayName() const;
    int NormalWeight() const; // with the bonus that counts now
    void Populate(const Record& record);
};
class GemDataManager : public DataManager<GemData> {
    TABLE_MANAGER(GemDataManager)
public:
    Ptr<GemData> GetDataByType(GemType type);
};

// A gem modifier as the table describes it.
class GemModifierData {
public:
    using AffectedPlayer = ::AffectedPlayer;

    std::string ID;
    std::string TargetGemID; // what a snowfall or smoke gem turns into

    std::string DisplayName() const;
    std::string R26DisplayName() const;
    void Populate(const Record& record);

    // A value as players read it: gems by their display names. Negated, numbers change their sign.
    static std::string ConvertToString(const ParamValue& value, bool negate);
};
class GemModifierDataManager : public DataManager<GemModifierData> {
    TABLE_MANAGER(GemModifierDataManager)
};
