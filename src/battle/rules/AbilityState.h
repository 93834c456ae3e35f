#pragma once
#include "battle/rules/BossDebuffMPScript.h"
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include <optional>

class AbilityItem;
class PlayerState;

// One move in battle: how far its meter is charged, and what keeps it from being used.
class AbilityState : public Shared {
public:
    // The move gets its combatant's level bonus for its colour. Moves of a boss have neither.
    AbilityState(Ptr<AbilityItem> item, const Ptr<PlayerState>& combatant, bool isUsedForEffectChanceCreateGemMod);
    void Reset();

    Ptr<AbilityItem> Item; // none for an empty slot
    PlayerType Owner = PlayerType::User;
    const bool isUsedForEffectChanceCreateGemMod; // gems that it creates may get a modifier from a rune
    int CostFilled = 0;
    int CooldownLeft = 0;
    int freezeDuration = 0; // turns
    bool isSuppression = false;
    List<BossDebuffMPScript> bossDebuffs;

    bool IsFinisher() const;
    bool isFreezeMove() const { return freezeDuration > 0; }

    int GetLinkBasedCost() const;
    int GetMaxFillAmount() const; // that cost, kept until suppression or a boss changes it
    int ClampCostFilled(int filled) const;
    void FillAbilityMeter(int points);
    bool CanBeUsed() const;
    void Use();

    int totalSuppressionEffected() const { return m_suppressions; }
    void SetTotalSuppressionEffected(int count);
    void DeductLimitSuppression();
    // Two pieces make the id; then follow amount, whether it can be taken away, turns and the boss's move. 0 turns end it.
    void SetupBossDebuffMP(const List<std::string>& step);

private:
    Weak<PlayerState> m_combatant;
    int m_suppressions = 0;
    mutable std::optional<int> m_maxFill;
};
