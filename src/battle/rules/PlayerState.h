#pragma once
#include "battle/rules/Enums.h"
#include "battle/rules/ParamValue.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "superstars/Forward.h"

class AbilityState;
class BadgeItem;
class BossAbilityItem;
class BossAbilityState;
class BossItem;
class EffectCondition_R41;
class WrestlerItem;
enum class WrestlerStat : int;

// What buffs add to a combatant's own figures. Chances and critical damage are in percent, defences as fractions.
class PlayerStatsModified {
public:
    void Add(const BuffData& buff);

    // 0 for what is none of the six colours.
    float GetDefFlat(GemType color) const { return m_gem.flat[color]; }
    float GetDefPercent(GemType color) const { return m_gem.percent[color]; }
    float GetDefMoveFlat(GemType color) const { return m_move.flat[color]; }
    float GetDefMovePercent(GemType color) const { return m_move.percent[color]; }

    struct Pair {
        int gem = 0, move = 0;
    };
    Pair critChance, critDamage, dodgeChance;

private:
    struct Defence {
        PerGem<float> flat, percent;
    };
    Defence m_gem, m_move;
};

// One combatant. It needs no scene: lists, badges and previews build one outside battles too.
class PlayerState : public Shared {
public:
    struct BleedInfo {
        float percentChance = 0;
        int damage = 0;
        int turnsLeft = 0;
        GemType gemType = GemType::None;
    };
    struct RecurringEffectInfo {
        std::string Type; // the script's name; a stun lies in the caster's list
        int turnsLeft = 0;
    };
    struct DamageBoostInfo {
        GemType color = GemType::None;
        int damageBoostPercent = 0; // below 0 it reduces
        int turnsLeft = 0;
    };
    struct SuppressionInfo {
        Ptr<BuffData> buffData; // may be none
        int turnsLeft = 0;
        int value = 0;
    };

    static Ptr<PlayerState> Create(PlayerType side, int index, bool firstInTeam);
    void Init(PlayerType side, Ptr<WrestlerItem> wrestler, const Ptr<BossItem>& boss);
    static void InitForPreview(PlayerState& state, PlayerType side, Ptr<WrestlerItem> wrestler);
    void Reset(bool keepHealth); // as at the start of a battle

    PlayerType Type = PlayerType::User;
    int allPlayersIndex = -1; // in the battle's AllPlayers
    bool isFirstInTeam = false;
    Ptr<WrestlerItem> Wrestler;
    int TurnCount = 0;
    int GetPlayerIndex() const { return int(Type); }

    // ---- Health
    int HP() const { return m_hp; }
    void SetHP(int hp); // while pinned, the pin meter hears of it
    int MaxHP = 0, MatchStartHP = 0;
    int ShieldVal = 0;
    int MaxShield = 0; // that its buffs give
    float ShieldProgress = 0;
    int HPAndShield() const;
    void SetShieldToZero();

    // ---- Pins and submissions
    bool isDefeated = false, pinned = false, inSubmission = false;
    int pinnedCounter = 0, origPinnedCounter = 0; // turns
    GemType pinnedGemType = GemType::None;
    int pinnedGemCount = 0, origPinnedGemCount = 0;
    GemModifier submissionReplaceGemModifier = GemModifier::None; // what a broken submission gem becomes
    ParamValue submissionReplaceGemModifierParam1, submissionReplaceGemModifierParam2;
    int increasedDamageWhilePinned = 0;                               // percent
    bool cantLose = false, cantBePinned = false, canBreakPin = false; // by the first-time flow

    // ---- Moves
    List<Ptr<AbilityState>> AbilitySet;
    Ptr<BossItem> Boss;                               // when this is the faction's boss
    List<List<Ptr<BossAbilityState>>> BossAbilitySet; // for each of the boss's turns
    List<Ptr<BossAbilityItem>> UniqueBossAbilitySet;
    PerGem<int> abilityLevelBonus;                           // by the colour of moves; consumables raise and lower it
    Map<std::string, List<SuppressionInfo>> suppressionList; // by move id
    Ptr<AbilityState> GetAbilityState(std::string_view moveID) const;
    int GetFinisherAbilityIndex() const; // -1 without one
    bool HasDefensiveAbility() const;
    bool IsAbilityEligible(const AbilityState& move) const;
    bool CanUseAbility(const AbilityState& move) const;
    int GetAbilityLevelBonus(GemType color) const; // 0 outside battles
    void AddSuppresion(std::string_view moveID, const Ptr<BuffData>& buff);

    // ---- What lasts some turns
    List<DamageBoostInfo> damageBoostList;
    List<DamageBoostInfo> onTurnDamageBoostInfoTemp; // not announced yet
    List<BleedInfo> bleedList;
    List<RecurringEffectInfo> recurringEffectList;
    void AddDamageBoostR50(GemType color, int percent, int turns);

    // ---- Buffs, and the conditions of belts and runes that have triggered
    void TakeBuffs(const BuffList& buffs);            // on entering the ring; what has run out or triggered before stays so
    bool TriggerEffect(std::string_view conditionID); // false when none of its buffs has that condition
    Ptr<EffectCondition_R41> FindTriggeredEffect(std::string_view conditionID) const;
    List<Ptr<EffectCondition_R41>> CountDownTriggeredEffects(); // those that have lost a turn, also their last

    // ---- Stats
    float ATK = 0, PWR = 0, AGI = 0, TEC = 0, RES = 0, CHT = 0, LOOT = 0;
    List<Ptr<BadgeItem>> BadgeSet; // empty places allowed
    PlayerStatsModified StatsBuffBonus;
    float GetStatForGemType(GemType color) const;
    static WrestlerStat GetWrestlerStatForGemType(GemType color);
    int TotalCritGemChance() const;
    int TotalCritMoveChance() const;
    int TotalCritGemDmg() const;
    int TotalCritMoveDmg() const;
    int TotalDodgeGemChance() const;
    int TotalDodgeMoveChance() const;
    // As the server sends them during the battle; 0 until it has.
    int realtimeAtkVal = 0, realtimePowVal = 0, realtimeAgiVal = 0, realtimeTecVal = 0, realtimeResVal = 0, realtimeChtVal = 0;
    int realtimeCritGemVal = 0, realtimeCritMoveVal = 0, realtimeCritDmgGemVal = 0, realtimeCritDmgMoveVal = 0;
    int realtimeDodgeGemVal = 0, realtimeDodgeMoveVal = 0;
    PerGem<float> bonusDefGem, bonusDefMove; // fractions
    PerGem<float> bonusDefGemFlat, bonusDefMoveFlat;

    // ---- Damage
    int GetDamageBonusWhilePinned() const;
    int CalculateDamageBoostPercent(GemType color) const;
    float CalculateDamagePlusBerserkerBonus(float damage) const;
    static int CalculateSubmissionMoveDurationAfterReduce(int turns, const BuffData& buff);
    static int CalculateMoveSCGTurnAfterChange(int turns, const BuffData& buff);

private:
    void UpdateStatsBuffBonus();

    int m_hp = 0;
    BuffList m_buffs;
};
