#pragma once
#include "battle/rules/BoostQuery.h"
#include "battle/rules/ParamValue.h"
#include "engine/core/Map.h"

class AbilityState;
class BadgeItem;
class BossAbilityItem;
class BossAbilityState;
class BossItem;
class WrestlerItem;
enum class WrestlerStat : int;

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
    float damageBoostPercent = 0; // below 0 it reduces
    int turnsLeft = 0;
};
struct SuppressionInfo {
    Ptr<BuffData> buffData;
    int turnsLeft = 0;
    int value = 0;
};

// One combatant. It needs no scene: lists, badges and previews build one outside battles too.
class PlayerState : public Shared {
public:
    static Ptr<PlayerState> Create(PlayerType side, int index, bool firstInTeam);
    void Init(PlayerType side, Ptr<WrestlerItem> wrestler, const Ptr<BossItem>& boss);
    static void InitForPreview(PlayerState& state, PlayerType side, Ptr<WrestlerItem> wrestler);
    void Reset(bool keepHealth);

    PlayerType Type = PlayerType::User;
    int allPlayersIndex = -1; // in the battle's AllPlayers
    Ptr<WrestlerItem> Wrestler;

    int HP() const { return m_hp; }
    void SetHP(int hp); // while pinned, the pin meter hears of it
    int MaxHP = 0, MatchStartHP = 0;
    int ShieldVal = 0;
    float ShieldProgress = 0;
    int HPAndShield() const { return m_hp + ShieldVal; }
    float ATK = 0, PWR = 0, AGI = 0, TEC = 0, RES = 0, CHT = 0, LOOT = 0;
    int TurnCount = 0;

    bool isDefeated = false, pinned = false, inSubmission = false;
    int pinnedCounter = 0, origPinnedCounter = 0; // turns
    GemType pinnedGemType = GemType::None;
    int pinnedGemCount = 0, origPinnedGemCount = 0;
    GemModifier submissionReplaceGemModifier = GemModifier::None; // what a broken submission gem becomes
    ParamValue submissionReplaceGemModifierParam1, submissionReplaceGemModifierParam2;
    int increasedDamageWhilePinned = 0;
    bool cantLose = false, cantBePinned = false, canBreakPin = false; // by the first-time flow

    List<Ptr<AbilityState>> AbilitySet;
    List<List<Ptr<BossAbilityState>>> BossAbilitySet; // for each of the boss's turns
    List<Ptr<BossAbilityItem>> UniqueBossAbilitySet;
    List<Ptr<BadgeItem>> BadgeSet; // empty places allowed

    List<DamageBoostInfo> damageBoostList, onTurnDamageBoostInfoTemp;
    List<BleedInfo> bleedList;
    List<RecurringEffectInfo> recurringEffectList;
    Map<std::string, List<SuppressionInfo>> suppressionList; // by move id

    // As the server sends them during the battle.
    int realtimeAtkVal = 0, realtimePowVal = 0, realtimeAgiVal = 0, realtimeTecVal = 0, realtimeResVal = 0, realtimeChtVal = 0;
    int realtimeCritGemVal = 0, realtimeCritMoveVal = 0, realtimeCritDmgGemVal = 0, realtimeCritDmgMoveVal = 0;
    int realtimeDodgeGemVal = 0, realtimeDodgeMoveVal = 0;
    PerGem<float> bonusDefGem, bonusDefMove; // fractions
    PerGem<int> bonusDefGemFlat, bonusDefMoveFlat;
    struct PlayerStatsModified {
        PerGem<int> defFlat, defMoveFlat;
        PerGem<float> defPercent, defMovePercent;
        int critGemChance = 0, critMoveChance = 0, critGemDmg = 0, critMoveDmg = 0, dodgeGemChance = 0, dodgeMoveChance = 0;
    } StatsBuffBonus;
    int TotalCritGemChance() const;
    int TotalCritMoveChance() const;
    int TotalCritGemDmg() const;
    int TotalCritMoveDmg() const;
    int TotalDodgeGemChance() const;
    int TotalDodgeMoveChance() const;

    int GetPlayerIndex() const { return int(Type); }
    Ptr<AbilityState> GetAbilityState(std::string_view moveID) const;
    int GetFinisherAbilityIndex() const; // -1 without one
    bool HasDefensiveAbility() const;
    bool IsAbilityEligible(const AbilityState& move) const;
    bool CanUseAbility(const AbilityState& move) const;

    void AddDamageBoostR50(GemType color, float percent, int turns);
    void AddSuppresion(std::string_view moveID, const Ptr<BuffData>& buff);
    void SetShieldToZero();
    int GetAbilityLevelBonus(GemType color) const; // 0 outside battles

    float GetStatForGemType(GemType color) const;
    static WrestlerStat GetWrestlerStatForGemType(GemType color);
    int GetDamageBonusWhilePinned() const;
    float CalculateDamageBoostPercent(GemType color) const;
    float CalculateDamagePlusBerserkerBonus(float damage) const;
    static int CalculateSubmissionMoveDurationAfterReduce(int turns, const BuffData& buff);
    static int CalculateMoveSCGTurnAfterChange(int turns, const BuffData& buff);

private:
    int m_hp = 0;
};
