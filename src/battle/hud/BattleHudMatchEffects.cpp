#include "battle/hud/BattleHudControllerUI_R50.h"

#include "engine/core/NotBuilt.h"

void BattleHudControllerUI_R50::TriggerMatchEffect_R50(const Cell& cell, bool effectsOnly, DestroyType destroyType) { NOT_BUILT(); }
Routine BattleHudControllerUI_R50::GemMatchFXRoutine_R50(Cell cell, DestroyType destroyType)
{
    NOT_BUILT();
    return nullptr;
}
Routine BattleHudControllerUI_R50::GemMatchFXRoutine(List<Cell> cells, DestroyType destroyType)
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::InstantiateGemMatchFX(const Cell& cell, DestroyType destroyType, bool isFreezeGem) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowRainbowVFX(const Cell& cell) { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowGemMatchFx(const std::string& data, Completion<> done)
{
    NOT_BUILT();
    done();
}
List<Ref<Component>> BattleHudControllerUI_R50::FindFlyTargets(GemType gemType)
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::SpawnMatchFX_R50(const Cell& cell, int gemDamage, int fillAmount, int gemIndex, GemType matchGemType, int blockMultiplier, List<Ref<SceneObject>>& flyObjects, const Ref<Component>& target, const Ref<Transform>& originOverride, bool showGemDamage, bool showGemDamageOnly) { NOT_BUILT(); }
Routine BattleHudControllerUI_R50::MoveFlyFX(Ref<SceneObject> flyObj, GemType matchGemType, Ref<Component> target, int multiplier, bool showSpark, Vector3 startPos, FlightCallback done, Any param)
{
    NOT_BUILT();
    return nullptr;
}
Vector3 BattleHudControllerUI_R50::CalcTargetPosition(const Ref<Component>& target, const Ref<SceneObject>& flyObj)
{
    NOT_BUILT();
    return {};
}
Routine BattleHudControllerUI_R50::DestroyAfterDelayAndFillAbility(float delay, Ref<SceneObject> flyObj, Vector3 endPos, GemType matchGemType, Ref<Component> target, int multiplier, bool showSpark, FlightCallback done, Any param)
{
    NOT_BUILT();
    return nullptr;
}
bool BattleHudControllerUI_R50::GenericFlyFX(const Ptr<PlayerState>& player, Vector3 startPos, const Ref<Transform>& target, GemType matchGemType, FlightCallback done, Any param, const Ref<SceneObject>& flyFxTemplate)
{
    NOT_BUILT();
    return {};
}
Ref<HeroPortraitScript> BattleHudControllerUI_R50::GetHeroPortrait(int allPlayersIndex) const
{
    NOT_BUILT();
    return {};
}
BattleHudControllerUI_R50::Cell BattleHudControllerUI_R50::GetMainGemInMatch(const GemMatchLogic_R50& match, GemType matchGemType) const
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> BattleHudControllerUI_R50::GemMatchFXTemplate()
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> BattleHudControllerUI_R50::BlastMatchFXTemplate()
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> BattleHudControllerUI_R50::RainbowShowupVFXTemplate()
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> BattleHudControllerUI_R50::FlyFxTemplate()
{
    NOT_BUILT();
    return {};
}
Ref<SceneObject> BattleHudControllerUI_R50::FlyAddTemplate()
{
    NOT_BUILT();
    return {};
}
Routine BattleHudControllerUI_R50::InitGemColors()
{
    NOT_BUILT();
    return nullptr;
}
void BattleHudControllerUI_R50::SetGemColor(const Ref<SceneObject>& effect, GemType gemType) { NOT_BUILT(); }
void BattleHudControllerUI_R50::SetVFXColor(const Ref<SceneObject>& effect, int index) { NOT_BUILT(); }
Color BattleHudControllerUI_R50::GetGemColor(GemType gemType) const
{
    NOT_BUILT();
    return {};
}
void BattleHudControllerUI_R50::ShowComboCounter(int playerIndex, int comboCount) { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideComboCounter(int playerIndex) { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideComboCounters() { NOT_BUILT(); }
void BattleHudControllerUI_R50::ShowGemCounter(int playerIndex, int gemCount) { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideGemCounter(int playerIndex) { NOT_BUILT(); }
void BattleHudControllerUI_R50::HideGemCounters() { NOT_BUILT(); }
