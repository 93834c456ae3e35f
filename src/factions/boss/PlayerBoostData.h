#pragma once
#include "data/DataManager.h"

struct PlayerBoostFlatBufferDataRaw;

// A strength or weakness of a faction's boss.
class PlayerBoostData : public FlatRow<PlayerBoostFlatBufferDataRaw> {
public:
    std::string_view BoostID() const; // of the boost that it gives in battle
    std::string Icon() const;
    const std::string& Description() const; // in the player's language

private:
    mutable std::string m_description;
};

class PlayerBoostDataManager : public DataManager<PlayerBoostData> {
    BINARY_TABLE_MANAGER(PlayerBoostDataManager)
};
