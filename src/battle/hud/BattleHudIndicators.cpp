#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::ShowDamageText(int damageAmount, int side, bool isCritical) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowHealText(int healAmount, int side) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowDamageOrHealText(int amount, int side, int damageBeforeCapping, bool isCritical) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowDamageIndicator(int side, int damage, bool isCritical) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowDamageOrHeal(const Cell& cell, int value) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowDamageOrHealIndicator(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
const List<Ref<Text>>& BattleHudControllerUI_R50::DamageLabels() const
{
    static const List<Ref<Text>> s_none;
    return PlayerInfoScript::State().CurrentActiveQuest ? damageLabels_PinMeter : s_none;
}
