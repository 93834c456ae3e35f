#pragma once
#include "app/assets/HeldBundle.h"
#include "battle/rules/Enums.h"
#include "data/DataManager.h"

struct BossAbilityFlatBufferDataRaw;
struct BossAbilityTriggerScriptFlatBufferDataRaw;

ENUM(BossScriptType, None = 0, DealDamage, DealDamageBasedOnTurns, DealDamageBasedOnGems, DealDamageBasedOnMP, HealSelf, FreezesMoves,
    Shield, IncreaseMPCost, DebuffsStatsTargetedGem, DamageLimiter, SlowBossbreakerTimer, BuffsStatsTargetedGem, ModGemsAllGemBoards)

ENUM(BossAnimationStyle, BasicHit = 0, Damage, Buff, Debuff)

// What a move of the boss does.
class BossTriggerScriptData {
public:
    std::string ID;
    BossScriptType ScriptType = BossScriptType::None;
    std::string BMKey; // the text key of its message in battle
    void Populate(const BossAbilityTriggerScriptFlatBufferDataRaw& raw);

    std::string Description() const;                     // with its values
    static bool IsModGemSupported(GemModifier modifier); // whose values a description can tell
    // What it takes from a superstar of so much health; `useStored`: as it was before the move was used.
    double GetTotalBossDamage(int maxHP, bool useStored) const;

private:
    int64_t Boosted(int64_t damage) const; // as it hits in the running battle
    int64_t ExtraOfTurns() const;

    struct Gems; // that it puts on the boards
    Gems FindGems() const;
    std::string ValueOf(int place, const Gems& gems) const;

    static constexpr int kNoLimit = 999; // turns
    std::string m_description;           // a text key
    int m_damage = 0, m_extraDamage = 0;
    bool m_flags[2] = {};
    int m_turns = 0, m_amount = 0;
    std::string m_texts[6];     // the fifth to the tenth value
    mutable double m_total = 0; // of the last computation
};
class BossTriggerScriptDataManager : public DataManager<BossTriggerScriptData> {
    BINARY_TABLE_MANAGER(BossTriggerScriptDataManager)
};

// A move of the faction's boss, with the bundles of its animations.
class BossAbilityData {
public:
    static Routine LoadNormalAnimAssetBundleCR(const Ptr<BossAbilityData>& move, HeldBundle::Done done, Any parameter);
    static Routine LoadFinishAnimAssetBundleCR(const Ptr<BossAbilityData>& move, HeldBundle::Done done, Any parameter);
    void UnloadAbilityAssetBundle();
    const Ptr<Bundle>& normalAnimBundle() const { return m_normal.Get(); }
    const Ptr<Bundle>& finishAnimBundle() const { return m_finisher.Get(); }

    std::string ID, NormalAnimation, FinisherAnimation;
    std::string Name; // a text key
    std::string Icon; // the path of an on-demand picture
    void Populate(const BossAbilityFlatBufferDataRaw& raw);
    Ptr<BossTriggerScriptData> bossScript() const; // may be none
    BossAnimationStyle AnimStyle() const;
    std::string MoveStyleURL() const; // a picture that tells whether it hurts, helps or hinders

private:
    std::string m_scriptID;
    HeldBundle m_normal, m_finisher;
};
class BossAbilityDataManager : public DataManager<BossAbilityData> {
    BINARY_TABLE_MANAGER(BossAbilityDataManager)
public:
    void UnloadAllAbilities();
};
