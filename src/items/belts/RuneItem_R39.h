#pragma once
#include "engine/core/Enum.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"
#include "items/belts/RuneData.h"

ENUM(RuneStatus, Inventory = 1, Mail)

// A rune, as somebody owns it.
class RuneItem_R39 {
public:
    explicit RuneItem_R39(const Value& record) { NOT_BUILT(); }
    explicit RuneItem_R39(const RuneTemplateData& row) { NOT_BUILT(); }
    explicit RuneItem_R39(const Ptr<RuneData>& skillRune) { NOT_BUILT(); }

    std::string ID;
    Ptr<RuneData> data;
    RuneType Type = RuneType::Buff;
    RuneRarity Rarity = RuneRarity::Common;
    RuneStatus Status = RuneStatus::Inventory;
    std::string PrimaryEffectID, SlotID, RuneSetID;
    int Level = 1, StarLevel = 0;
};
