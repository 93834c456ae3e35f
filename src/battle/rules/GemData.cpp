#include "battle/rules/GemData.h"
#include "engine/core/NotBuilt.h"

TABLE(GemDataManager, "db_Gem.json", TableFormat::OldJson)
TABLE(GemModifierDataManager, "db_GemModifier.json", TableFormat::OldJson)

COLUMNS(GemData) { NOT_BUILT(); }
std::string GemData::DisplayName() const
{
    NOT_BUILT();
    return ID;
}
std::string GemData::R26DisplayName() const
{
    NOT_BUILT();
    return ID;
}
int GemData::NormalWeight() const
{
    NOT_BUILT();
    return 0;
}
Ptr<GemData> GemDataManager::GetDataByType(GemType type)
{
    return Find([&](const GemData& row) { return row.BlockColor == type; });
}

COLUMNS(GemModifierData) { NOT_BUILT(); }
std::string GemModifierData::DisplayName() const
{
    NOT_BUILT();
    return ID;
}
std::string GemModifierData::R26DisplayName() const
{
    NOT_BUILT();
    return ID;
}
std::string GemModifierData::ConvertToString(const ParamValue& value, bool negate)
{
    NOT_BUILT();
    return TextOf(value);
}
