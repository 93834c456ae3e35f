#pragma once
#include "data/DataManager.h"
#include "superstars/Forward.h"

class BattleScoreData;
struct EnforcerSlotFlatBufferDataRaw;

// A place for an enforcer: a superstar who stays out of a chapter's battles and raises their score or their reward.
class EnforcerSlotData {
public:
    // Each chapter sets these on a copy of the row. Buffs are fractions; type 0 raises the score, others the reward.
    struct Boosts {
        std::string BattleScores; // a group of rules, a rule or the id of one
        float BaseBuff = 0;
        int BaseBuffType = 0;
        float EnhancedBuff = 0;
        int EnhancedBuffType = 0;
    };

    std::string ID;
    std::string BasicReq, AdvancedReq; // eras, stables, classes, stars; with "," between
    List<int> TalentsReq;              // by difficulty
    Boosts boosts;
    void Populate(const EnforcerSlotFlatBufferDataRaw& raw);

    List<Ptr<BattleScoreData>> GetBattleScores() const;
};
class EnforcerSlotDataManager : public DataManager<EnforcerSlotData> {
    BINARY_TABLE_MANAGER(EnforcerSlotDataManager)
};

// Such a place in one chapter, and who fills it.
class EnforcerSlot {
public:
    static constexpr int kTalentOfRow = -1; // as a talent: the one that the row asks for at this difficulty

    // An unknown id leaves it without a form.
    EnforcerSlot(std::string_view id, int talent, EnforcerSlotData::Boosts boosts); // as the chapter describes it
    EnforcerSlot(std::string_view id, std::string_view groupID, int talent);        // as the player has filled it
    void SetEnforcerData(Ptr<EnforcerSlotData> form, int talent);

    Ptr<EnforcerSlotData> Form;
    Ptr<WrestlerItem> equippedWrestler; // may be none
    int Diff = 0;

    int TalentRequire() const;
    bool MeetsBasicRequirement(const WrestlerItem& wrestler) const;
    bool isBaseBoostActive() const;
    bool isEnhancedBoostActive() const; // the advanced requirement and the talent are met, too
    float FinalBoost() const;
    int FinalBoostType() const { return Form->boosts.EnhancedBuffType; }

private:
    int m_talent = kTalentOfRow;
};
