#include "battle/fight/AbilityAnimTriggerData.h"

#include "data/FlatTable.h"
#include "data/tables/AbilityAnimTrigger_generated.h"
#include "engine/core/Text.h"

FLAT_TABLE(0, AbilityAnimTriggerDataManager, "db_AbilityAnimTrigger.bin", AbilityAnimTriggerFlatBuffer, ID)

const List<std::string>& AbilityAnimTriggerData::AnimTriggers() const
{
    if (!std::exchange(m_isRead, true)) m_triggers = ListOf(raw->AnimTriggers());
    return m_triggers;
}

List<std::string> AbilityAnimTriggerDataManager::GetAbilityAnimTriggerList(std::string_view typeName) const
{
    const Ptr<AbilityAnimTriggerData> row = Find([&](const AbilityAnimTriggerData& one) { return one.ID == typeName; });
    List<std::string> names;
    if (row)
        for (const std::string& name : row->AnimTriggers()) names.Add(ToLower(name));
    return names;
}

bool AbilityAnimTriggerDataManager::EnumIsDefined(std::string_view typeName, std::string_view move) const
{
    return GetAbilityAnimTriggerList(typeName).Contains(ToLower(move));
}
