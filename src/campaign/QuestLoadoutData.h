#pragma once
#include "data/DataManager.h"
#include "engine/core/NotBuilt.h"
#include "superstars/Forward.h"

class BeltTemplateData;
struct QuestLoadoutsFlatBufferDataRaw;

// One move of a foe.
class QuestLoadoutEntry {
public:
    Ptr<AbilityData> Ability; // none for an unknown id
    int AbilityLevel = 1;
    int AbilityPriority = -1;
};

// A foe of the campaign: the superstar, its level, moves, trainers and belt. It takes several rows of the file.
class QuestLoadoutData : public FlatRow<QuestLoadoutsFlatBufferDataRaw> {
public:
    std::string WrestlerID() const;
    int WrestlerLevel() const;
    int AILevel() const;
    std::string SkinVisualID() const;
    int SkinBoostCount() const;
    std::string StatScalingId() const;
    Ptr<BeltTemplateData> BeltTemplate() const;
    List<QuestLoadoutEntry> Entries() const;
    List<Ptr<Trainer>> Trainers() const;
    List<float> AIStatsFactors() const; // by WrestlerStat
};
