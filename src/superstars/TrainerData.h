#pragma once
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include "superstars/Enums.h"

struct TrainerFlatBufferDataRaw;

// What a superstar gives to the one in whose entourage it stands, for a range of talent.
class TrainerData : public FlatRow<TrainerFlatBufferDataRaw> {
public:
    using EntourageType = EntourageKind;

    int minTalentScore() const;
    int maxTalentScore() const;
    EntourageKind entourageType() const;
};
class TrainerDataManager : public DataManager<TrainerData> {
    BINARY_TABLE_MANAGER(TrainerDataManager)
public:
    // A group's rows in the table's order.
    const List<Ptr<TrainerData>>& GetTrainerBuffs(std::string_view groupID);
    // N for "Trainer:N", else -1.
    static int GetRequiredTrainerCountForMatch(std::string_view requirement);
};
