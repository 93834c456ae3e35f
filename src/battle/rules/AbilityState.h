#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include <optional>
#include <string>

class AbilityItem;
class BossDebuffMPScript;
class PlayerState;

// One move in battle: how far its meter is charged, and what keeps it from being used.
class AbilityState : public Shared {
public:
    // Moves of a combatant get the battle's level bonus for their colour; boss moves don't.
    AbilityState(Ptr<AbilityItem> item, const Ptr<PlayerState>& owner, bool isUsedForEffectChanceCreateGemMod = false);

    Ptr<AbilityItem> Item;
    Ptr<PlayerState> GetOwner() const { return m_owner.Lock(); }
    int CostFilled = 0;
    int CooldownLeft = 0;
    bool isFreezeMove = false;
    int freezeDuration = 0;
    bool isSuppression = false;
    int totalSuppressionEffected() const { return m_suppressions; }
    void SetTotalSuppressionEffected(int count);
    List<Ptr<BossDebuffMPScript>> bossDebuffs;

    int GetLinkBasedCost();
    int GetMaxFillAmount(); // that cost, kept until the suppression changes
    int ClampCostFilled(int filled);
    void FillAbilityMeter(int points);
    bool CanBeUsed();
    void Use();
    void DeductLimitSuppression();
    bool IsFinisher() const;
    void SetupBossDebuffMP(const List<std::string>& step);

private:
    Weak<PlayerState> m_owner;
    int m_suppressions = 0;
    std::optional<int> m_maxFill;
};
