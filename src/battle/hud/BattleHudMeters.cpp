#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

int BattleHudControllerUI_R50::FillAbilityMeter(const Ptr<AbilityState>& ability, float fillAmount, bool effectsOnly, GemType gemType, bool calculationOnly, bool enableTextEffect)
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::FillAbilityMeter_R50(const std::string& data, Completion<> done, bool isRestore)
{
    NOT_BUILT();
    done();
}
void BattleHudControllerUI_R50::SetAbilityMeter(const std::string& data) { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetAbilityMP(int index, const List<List<std::string>>& meters) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowFillAbilityTextEffect(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
Ref<AbilityFillTileScript> BattleHudControllerUI_R50::GetAbilityTile(const Ptr<AbilityState>& ability) const
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::PopulateMoveTiles(PlayerType side) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateAbilityFillTileImage(PlayerType side) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateHiddenAbilities(PlayerType side) { NOT_BUILT(); }
Ref<AbilityTrayScript> BattleHudControllerUI_R50::FindAbilityTrayScript(const std::string& abilityId) const
{
    NOT_BUILT();
    return {};
}
Ref<AbilityFillTileScript> BattleHudControllerUI_R50::FindAbilityFillTileScript(const std::string& abilityId) const
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::PlayAbilityAnim(const std::string& abilityId) { NOT_BUILT(); }
void BattleHudControllerUI_R50::StopAbilityAnim(const std::string& abilityId) { NOT_BUILT(); }
void BattleHudControllerUI_R50::UpdateAbilityUIOrder(const std::string& abilityId) { NOT_BUILT(); }
Ref<AbilityTrayScript> BattleHudControllerUI_R50::GetPlayerAbilityTrayScript() const
{
    NOT_BUILT();
    return {};
}
