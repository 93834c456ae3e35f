#pragma once
#include "app/assets/HeldBundle.h"
#include "battle/rules/ParamValue.h"
#include "data/DataManager.h"
#include "engine/core/Math.h"

class TriggerScriptData;
struct AbilityFlatBufferDataRaw;

// A move as the table describes it. What it does in battle stands in its trigger script.
class AbilityData : public FlatRow<AbilityFlatBufferDataRaw> {
public:
    virtual ~AbilityData() = default;

    std::string Name() const; // translated
    std::string_view AnimTrigger() const;
    std::string MoveCardIconTexture() const;
    std::string MoveCardIconShadowTexture() const;
    int MaxLevel() const;
    GemType CType() const; // the gems that charge it
    MinMaxVal Cost1() const;
    MinMaxVal Cooldown() const;
    std::string_view TriggerScriptID() const;
    bool Defensive() const;
    bool EndTurn() const;
    bool ExtraTurn() const;
    bool FreezePinMeter() const;
    bool AutomaticPin() const; // a finisher
    bool PlayAnimAfterScript() const;
    bool GenerateMP() const;
    int CostToLearn() const;
    int GemMatchPriority() const;
    int MinTalentScoreAbility() const;
    int MaxTalentScoreAbility() const;

    // The script's row, or none.
    const Ptr<TriggerScriptData>& triggerScriptData();
    void SetTriggerScriptData(Ptr<TriggerScriptData> row) { m_triggerScript = std::move(row); }
    std::string_view TriggerScript(); // the type of its script, empty without one

    Color GetGemColorForText() const;
    Color GetNameColor() const;                        // the same, light enough to be read on a dark panel
    std::string_view GetStringGemColorForText() const; // six hexadecimal digits
    Color GetGemColor() const;
    std::string GetColorName() const;
    std::string_view GetMoveType() const; // "FINISHER" or nothing

    // "Damage:120" sets the flag; other texts with a colon stay whole.
    static ParamValue ParseValData(std::string_view text, bool& damage);
    static ParamValue ParseValData(std::string_view text) { return ParseParam(text); }

    // The bundle with the move's animations.
    std::string GetAbilityAssetBundleName() const;
    static Routine LoadAbilityAssetBundleRoutine(const Ptr<AbilityData>& move, HeldBundle::Done done, Any parameter);
    void UnloadAbilityAssetBundle() { m_animBundle.Unload(); }
    const Ptr<Bundle>& abilityAnimBundle() const { return m_animBundle.Get(); }

    // Moves that superstars have set this; boss moves that several actors play may.
    bool IsMultiActorAbility = false;

protected:
    // Moves of consumables have scripts of their own.
    virtual Ptr<TriggerScriptData> FindTriggerScript(std::string_view id) const;

private:
    Ptr<TriggerScriptData> m_triggerScript;
    HeldBundle m_animBundle;
};

class AbilityDataManager : public DataManager<AbilityData> {
    BINARY_TABLE_MANAGER(AbilityDataManager)
public:
    void UnloadAllAbilities();
};
