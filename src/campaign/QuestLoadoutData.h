#pragma once
#include "data/DataManager.h"
#include "superstars/Forward.h"

class BeltTemplateData;
class QuestData;
struct QuestLoadoutsFlatBufferDataRaw;

// One move of a foe.
class QuestLoadoutEntry {
public:
    Ptr<AbilityData> Ability; // none for an unknown id, and in a row without a move
    int AbilityLevel = 1;
    int AbilityPriority = -1;

    Ptr<AbilityItem> BuildAbilityItem() const;
};

// A foe of the campaign: the superstar, its level, moves, trainers and belt. It takes several rows of the file: the first
// describes it, and each may add a move and a trainer.
class QuestLoadoutData : public FlatRow<QuestLoadoutsFlatBufferDataRaw> {
public:
    std::string WrestlerID() const;
    GenderType WrestlerGender() const; // Universal for an unknown superstar
    int WrestlerLevel() const;
    int AILevel() const;
    std::string_view SkinID() const;
    std::string SkinVisualID() const;
    int SkinBoostCount() const;
    std::string StatScalingId() const;
    Ptr<BeltTemplateData> BeltTemplate() const;
    List<QuestLoadoutEntry> Entries() const; // one for each row
    List<Ptr<Trainer>> Trainers() const;
    List<float> AIStatsFactors() const; // by WrestlerStat
    // How much stronger or weaker than its row a foe of the quest is; 1 for everybody else.
    static float FactorOf(const WrestlerItem& foe, const Ptr<QuestData>& quest, WrestlerStat stat);

    List<const QuestLoadoutsFlatBufferDataRaw*> listSubBufferData; // all its rows
};

class QuestLoadoutDataManager : public DataManager<QuestLoadoutData> {
    BINARY_TABLE_MANAGER(QuestLoadoutDataManager)
public:
    // None when that difficulty has no such foe, or when there is no such difficulty.
    static Ptr<QuestLoadoutData> GetDataWithDifficulty(std::string_view id, int difficulty);
};
class QuestLoadoutDataManager_1 : public QuestLoadoutDataManager {
    TABLE_MANAGER(QuestLoadoutDataManager_1)
};
class QuestLoadoutDataManager_2 : public QuestLoadoutDataManager {
    TABLE_MANAGER(QuestLoadoutDataManager_2)
};
