#pragma once
#include "data/DataManager.h"

struct AbilityAnimTriggerFlatBufferDataRaw;

// The moves of one kind, by the names of their animations: those that begin in a corner, at the ropes, that hold the other.
// One more row lists the faces that clips ask for.
class AbilityAnimTriggerData : public FlatRow<AbilityAnimTriggerFlatBufferDataRaw> {
public:
    const List<std::string>& AnimTriggers() const;

private:
    mutable List<std::string> m_triggers;
    mutable bool m_isRead = false;
};
class AbilityAnimTriggerDataManager : public DataManager<AbilityAnimTriggerData> {
    BINARY_TABLE_MANAGER(AbilityAnimTriggerDataManager)
public:
    List<std::string> GetAbilityAnimTriggerList(std::string_view typeName) const; // in lower case; empty for unknown kinds
    bool EnumIsDefined(std::string_view typeName, std::string_view move) const;   // whatever its letter case
};
