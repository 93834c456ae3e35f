#include "battle/board/BattleHudAbilityEffectsController_R50.h"

#include "engine/core/NotBuilt.h"

DESCRIBE(BattleHudAbilityEffectsController_R50) { SCENE("BattleScene_R50"); }

void BattleHudAbilityEffectsController_R50::PlayStampEffectSequenceCo(const std::string& data, Completion<> done) { NOT_BUILT(); }
void BattleHudAbilityEffectsController_R50::ShowStampEffectNonBoard_R50(const std::string& data, Completion<> done) { NOT_BUILT(); }
Routine BattleHudAbilityEffectsController_R50::StampEffectSequenceCo(bool forceDestroy)
{
    NOT_BUILT();
    return {};
}
void BattleHudAbilityEffectsController_R50::DestroyStampsOnBoard_R50(const Ref<PZGameBlockUI_R50>& gem) { NOT_BUILT(); }
void BattleHudAbilityEffectsController_R50::DestroyNonPuzzleStamps(bool forceDestroyAll) { NOT_BUILT(); }
void BattleHudAbilityEffectsController_R50::DestroyDupTile() { NOT_BUILT(); }
void BattleHudAbilityEffectsController_R50::SpawnDestroyConsumableFX() { NOT_BUILT(); }
void BattleHudAbilityEffectsController_R50::GlowEffectFly(const Ref<Transform>& destination, const Ref<Transform>& source, float flyTime)
{
    NOT_BUILT();
}
void BattleHudAbilityEffectsController_R50::OnCreated() { Singleton::OnCreated(); }
void BattleHudAbilityEffectsController_R50::OnFrame() {}
