#pragma once
#include "data/DataManager.h"
#include "engine/core/Callback.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Routine.h"

class Bundle;
struct BossAbilityFlatBufferDataRaw;
struct BossAbilityTriggerScriptFlatBufferDataRaw;

ENUM(BossScriptType, None = 0, DealDamage, DealDamageBasedOnTurns, DealDamageBasedOnGems, DealDamageBasedOnMP, HealSelf, FreezesMoves,
    Shield, IncreaseMPCost, DebuffsStatsTargetedGem, DamageLimiter, SlowBossbreakerTimer, BuffsStatsTargetedGem, ModGemsAllGemBoards)

// What a move of the boss does.
class BossTriggerScriptData {
public:
    std::string ID;
    BossScriptType ScriptType = BossScriptType::None;
    std::string BMKey; // the text key of its message in battle
    void Populate(const BossAbilityTriggerScriptFlatBufferDataRaw& raw);

    std::string Description() const // with its values
    {
        NOT_BUILT();
        return "";
    }
    // What it takes from a superstar of so much health; `useStored`: as it was before the move was used.
    double GetTotalBossDamage(int maxHP, bool useStored) const
    {
        NOT_BUILT();
        return 0;
    }
};
class BossTriggerScriptDataManager : public DataManager<BossTriggerScriptData> {
    BINARY_TABLE_MANAGER(BossTriggerScriptDataManager)
};

// A move of the faction's boss, with the bundles of its animations.
class BossAbilityData {
public:
    using Loaded = Callback<const Ptr<Bundle>&>;
    static Routine LoadNormalAnimAssetBundleCR(Ptr<BossAbilityData> move, Loaded done)
    {
        NOT_BUILT();
        done(nullptr);
        co_return;
    }
    static Routine LoadFinishAnimAssetBundleCR(Ptr<BossAbilityData> move, Loaded done)
    {
        return LoadNormalAnimAssetBundleCR(std::move(move), std::move(done));
    }

    std::string ID, NormalAnimation, FinisherAnimation;
    std::string Name;               // a text key
    std::string Icon, MoveStyleURL; // paths of on-demand pictures
    Ptr<Bundle> normalAnimBundle, finishAnimBundle;
    void Populate(const BossAbilityFlatBufferDataRaw& raw);
    Ptr<BossTriggerScriptData> bossScript() const; // may be none

private:
    std::string m_scriptID;
};
class BossAbilityDataManager : public DataManager<BossAbilityData> {
    BINARY_TABLE_MANAGER(BossAbilityDataManager)
};
