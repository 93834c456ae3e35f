#pragma once
#include "data/DataManager.h"
#include "items/belts/plates/RuneEnums.h"
#include "items/belts/plates/SecondEffectData.h"
#include "superstars/Forward.h"

class BeltSlotData;
class RuneRarityData;
class RuneSetData;
class RuneTemplateData;

// The keys of the server's record of a rune.
struct RuneDataKey {
    static constexpr std::string_view ID = "ID", GenID = "GeneratorID", PrimaryEffectID = "PriEffID", SecondaryEffectIDs = "SecEffIDs",
                                      Level = "Level", Type = "Type", Star = "Star", BeltID = "BeltID", SetID = "SetID", SlotID = "SlotID",
                                      Rarity = "Rarity", Status = "Status", CreatedTime = "CreatedTime";
};

// A kind of rune. The table has the skill runes; each also stands for a new one of its kind as a reward.
// Buff runes are rolled one by one, so each has a BuffRuneData_R41 of its own.
class RuneData {
public:
    virtual ~RuneData() = default;
    static Ptr<RuneData> CreateBuffRune(const Value& record, std::string_view generatorID);
    static Ptr<RuneData> CreateBuffRune(const RuneTemplateData& row);

    std::string ID, SlotID, Textures;
    List<std::string> EffectsID;
    void Populate(const Record& record);

    virtual std::string Name() const;
    virtual std::string NameForAnalytic() const { return Name(); }
    std::string SkillRuneDescription() const;
    std::string SkillRuneRarity() const;
    Ptr<BeltSlotData> SlotData() const; // may be none
    virtual int RemovalCost() const { return mRemovalCost; }
    virtual std::string GeneratorID() const { return ID; }
    // Without the id of an owned rune, conditions are named after the kind.
    BuffList GetBuffDatas(int level, RuneType type, std::string_view runeItemID) const;

    // What only buff runes have.
    virtual int SellingPrice() const { return 0; }
    virtual RuneRarity Rarity() const { return RuneRarity::Common; }
    virtual Ptr<RuneRarityData> RarityData() const { return nullptr; }
    virtual int StarLvl() const { return 0; }
    virtual std::string RuneSetID() const { return {}; }
    virtual Ptr<RuneSetData> SetData() const { return nullptr; }
    virtual Ptr<BuffRuneEffectData> PrimaryEffect() const { return nullptr; }
    virtual List<SecondEffectData> SecondEffects() const { return {}; }
    virtual void SetSecondaryEffects(List<SecondEffectData> effects) {}

    // Secondary effects to and from the server's texts; a text with too few parts is left out.
    List<std::string> ParseSecondEffectsToList() const;
    static List<SecondEffectData> PopulateSecondaryEffects(const List<std::string>& texts);

private:
    std::string mName, mSkillRuneDescription, mSkillRuneRarity;
    int mRemovalCost = 0;
};

class RuneDataManager_R39 : public DataManager<RuneData> {
    TABLE_MANAGER(RuneDataManager_R39)
};
