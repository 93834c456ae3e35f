#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/scene/Component.h"

class Animator;
class CanvasGroup;

// The shield of a faction's boss, as the server last described it.
class BossShield_R53 {
public:
    ENUM_IN_CLASS(BossShieldType, DealDamage = 0, BreakGem) // what wears it down

    static constexpr int kFields = 7;
    void UpdateData(const std::string& data);
    bool isActiveBossShield() const { return turnCount >= 1 && currentHP > 0; }

    std::string ID;
    int maxHP = 0, currentHP = 0;
    GemType gemType = GemType::None;
    BossShieldType damageType = BossShieldType::DealDamage;
    int turnCount = 0; // above 500 it has no end
    bool shouldShowShieldVFX = false;
};

// The shield as it comes and breaks. It goes by itself.
class BossShieldVFXScript : public Component {
    COMPONENT(BossShieldVFXScript, Component)
public:
    void DisplayBossShieldAppliedVFX() { Display(true, "AN_BossShieldActivated"); }
    void DisplayBossShieldBrokenVFX() { Display(false, "AN_BossShieldBreak"); }

    Ref<Animator> animator;
    Ref<SceneObject> bossShieldIconVFX;
    Ref<CanvasGroup> bossShieldApplied, bossShieldBroken;

private:
    void Display(bool applied, std::string_view state);
};
