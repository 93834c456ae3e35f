#pragma once
#include "app/assets/HeldBundle.h"
#include "data/DataManager.h"
#include "superstars/Enums.h"

struct BossBreakerFlatBufferDataRaw;
struct BossBreakerTriggerScriptFlatBufferDataRaw;

// What a boss breaker does at one level.
class BossBreakerTriggerScriptData {
public:
    std::string ID;
    int ChargeTime = 0;            // seconds
    std::string BMKey, BMValue;    // the text key of its message in battle, and its values
    std::string Desc() const;      // what it does, with its numbers
    std::string DescColor() const; // which stand out
    void Populate(const BossBreakerTriggerScriptFlatBufferDataRaw& raw);

private:
    std::string Describe(std::string (*show)(const std::string& value)) const;

    static constexpr int MAX_TARGET = 4, kValues = 5;
    std::string m_description; // a text key
    int m_damage = 1, m_duration = 0, m_targets = 0;
    bool m_isForAll = false;
    std::string m_values[kValues]; // numbers, colours or modifiers
};
class BossBreakerTriggerScriptDataManager : public DataManager<BossBreakerTriggerScriptData> {
    BINARY_TABLE_MANAGER(BossBreakerTriggerScriptDataManager)
};

ENUM(BBLevelUnlockRequirementType, None = 0, WrestlerRarity, AllBossBreakerLevel)

// What a level asks for beside its price: stars and tier of the superstar, or a level of all his other boss breakers.
struct BBLevelUnlockRequirement {
    BBLevelUnlockRequirementType requirementType = BBLevelUnlockRequirementType::None;
    int requirementValue = 0;
};

// A skill against the faction boss that superstars of one style can learn.
class BossBreakerData : public FlatRow<BossBreakerFlatBufferDataRaw> {
public:
    SuperstarStyleType subclassType() const;
    std::string icon() const;                    // the path of an on-demand picture
    std::string_view name() const;               // a text key
    List<std::string> primaryTriggersID() const; // by level, from the first on, as the next two
    List<int> levelupCost() const;
    List<BBLevelUnlockRequirement> levelUnlockRequirement() const;

    // Its animation, and the one for three superstars; that may be empty.
    std::string_view animationName() const;
    std::string_view animation3SSName() const;
    bool HasAnim3SS() const { return !animation3SSName().empty(); }
    static Routine LoadAbilityAssetBundleRoutine(const Ptr<BossBreakerData>& row, HeldBundle::Done done, Any parameter, bool is3SS);
    void UnloadAbilityAssetBundle() { m_animBundle.Unload(); }
    const Ptr<Bundle>& abilityAnimBundle() const { return m_animBundle.Get(); }

private:
    HeldBundle m_animBundle;
};
class BossBreakerDataManager : public DataManager<BossBreakerData> {
    BINARY_TABLE_MANAGER(BossBreakerDataManager)
public:
    void UnloadAllAbilities();
};

// One as a superstar has it.
class BossBreakerItem {
public:
    // Those that cost nothing unlock themselves at level 1.
    BossBreakerItem(Ptr<BossBreakerData> row, int level, bool unlocked);

    Ptr<BossBreakerData> Form;
    int Level = 0;
    bool IsUnlocked = false;
    std::string_view GetID() const { return Form ? Form->ID : std::string_view(); }
    int GetShownLevel() const { return std::max(Level, 1); } // what it does is told for that one
    std::optional<int> GetNextCost() const;                  // none at the highest level
    BBLevelUnlockRequirement GetNextRequirement() const;
    bool HasUpgradeRequirement() const { return GetNextRequirement().requirementType != BBLevelUnlockRequirementType::None; }
    Ptr<BossBreakerTriggerScriptData> GetPrimaryTriggerScriptData() const; // may be none
    int GetChargeTime() const;                                             // seconds
    void UpdateLevel(int level)
    {
        Level = level;
        if (level > 0) IsUnlocked = true;
    }
};
