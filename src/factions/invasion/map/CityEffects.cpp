// What can be done with a city, and what happens to it, as effects around it.
#include "core/TFUtils.h"
#include "engine/scene/Instantiate.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/map/InvasionCityCountdowns.h"
#include "factions/invasion/map/InvasionMapCityController_R28.h"
#include "factions/invasion/shared/SharedSpritesHolder_R28.h"
#include "ui/TemplateParts.h"

static void ShowOnce(const Ref<SceneObject>& effect, const Ref<SceneObject>& place)
{
    if (effect && place->Children().empty()) Instantiate(effect, place);
}

void InvasionMapCityController_R28::UpdateCityEffect()
{
    if (IsHQ()) return;
    isShowingBubble = false;
    if (FactionInvasionManager_R28::CurrentPhase() != InvasionPhase::Battling) return;
    const InvasionElementData_R28& city = *invasionElementData_R28;
    ShowCanAttackEffect();
    if (city.isPing() && !IsOwn()) {
        ShowTargetEffect();
        onTargetCity(this);
    } else {
        HideTargetEffect();
    }
    if (!city.IsUnderAttack()) Empty(UnderAttackEffect);
    else if (IsStrongDevice()) ShowOnce(SharedSpritesHolder_R28::Instance()->UnderAttackEffect, UnderAttackEffect);
    ShowWhoseItWillBe();
}

// It is being rebuilt, has just been won, or nothing of that kind.
void InvasionMapCityController_R28::ShowWhoseItWillBe()
{
    if (invasionElementData_R28->IsUnderContructor()) return ShowUnderContructor();
    HideUnderContructor();
    if (!invasionElementData_R28->IsTakenOver()) return HideTakenOver();
    m_takenOver.Stop();
    m_takenOver = StartRoutine(ShowTakenOver());
}

// ---- Chosen, and open to attack

void InvasionMapCityController_R28::ShowTapEffect()
{
    const Ref<SharedSpritesHolder_R28> art = SharedSpritesHolder_R28::Instance();
    for (const Ref<SceneObject>& place : {CanAttackEffect, CanAttackEffect_1}) Switch(place, false);
    if (!IsStrongDevice()) ShowOnce(art->GetTapCityEffectLow(IsCenter() ? 4 : team_color), TapEffect);
    else if (IsCenter()) ShowInCenter(art->GetTapSNeutralEffect(), TapEffect, TapEffect_1);
    else ShowOnce(art->GetTapCityEffect(team_color), TapEffect);
}
void InvasionMapCityController_R28::HideTapEffect()
{
    for (const Ref<SceneObject>& place : {CanAttackEffect, CanAttackEffect_1}) Switch(place, true);
    Empty(TapEffect);
    Empty(TapEffect_1);
}

void InvasionMapCityController_R28::ShowCanAttackEffect()
{
    const Ref<SharedSpritesHolder_R28> art = SharedSpritesHolder_R28::Instance();
    Empty(CanAttackEffect);
    Empty(CanAttackEffect_1);
    if (!invasionElementData_R28->isCanAttack || FactionInvasionManager_R28::CurrentPhase() == InvasionPhase::Preparation) return;
    if (!IsStrongDevice()) ShowOnce(art->GetCanBattleCityEffectLow(IsCenter() ? 4 : team_color), CanAttackEffect);
    else if (IsCenter()) ShowInCenter(art->GetCanBattleSNeutralEffect(), CanAttackEffect, CanAttackEffect_1);
    else ShowOnce(art->GetCanBattleCityEffect(team_color), CanAttackEffect);
}

void InvasionMapCityController_R28::ShowInCenter(
    const List<Ref<SceneObject>>& effects, const Ref<SceneObject>& first, const Ref<SceneObject>& second)
{
    if (!effects.empty()) ShowOnce(effects[0], first);
    if (effects.size() > 1) ShowOnce(effects[1], second);
}

// ---- The team's target

void InvasionMapCityController_R28::ShowTargetEffect()
{
    const Ref<SharedSpritesHolder_R28> art = SharedSpritesHolder_R28::Instance();
    ShowOnce(IsStrongDevice() ? art->TargetEffect : art->TargetEffectLow, TargetEffect);
    m_target.Stop();
    m_target = StartRoutine(HideTargetEffectRoutine());
}
void InvasionMapCityController_R28::HideTargetEffect()
{
    m_target.Stop();
    Empty(TargetEffect);
}
Routine InvasionMapCityController_R28::HideTargetEffectRoutine()
{
    while (invasionElementData_R28->isPing()) co_await RealSeconds(1);
    Empty(TargetEffect);
}

void InvasionMapCityController_R28::UpdateTargetStatus(int)
{
    if (IsHQ() || IsOwn()) return;
    if (!invasionElementData_R28->isPing()) return HideTargetEffect(); // one city at most is the target
    HideTakenOver();
    ShowTargetEffect();
    onTargetCity(this);
}
void InvasionMapCityController_R28::UpdateRemoveTarget()
{
    if (IsHQ()) return;
    HideTargetEffect();
    ShowWhoseItWillBe();
}

// ---- Won and rebuilt

void InvasionMapCityController_R28::ShowUnderContructor()
{
    HideTargetEffect();
    HideTakenOver();
    if (IsStrongDevice()) ShowOnce(SharedSpritesHolder_R28::Instance()->UnderContructionEffect, UnderContructionEffect);
    Empty(rootUnderContructor);
    Instantiate(prb_UnderContructor, rootUnderContructor)
        ->GetComponent<InvasionMapCityUndercontructController_R28>()
        ->Populate(invasionElementData_R28);
}
void InvasionMapCityController_R28::HideUnderContructor()
{
    Empty(UnderContructionEffect);
    Empty(rootUnderContructor);
}

Routine InvasionMapCityController_R28::ShowTakenOver()
{
    co_await Seconds(0.5);
    Empty(rootTakeOver);
    co_await Until([this] { return root_BubbleLeft->Children().empty(); }); // it would lie in the same place
    Instantiate(prb_TakeOver, rootTakeOver)->GetComponent<InvasionMapCityTakeOverController_R28>()->Populate(invasionElementData_R28);
}
void InvasionMapCityController_R28::HideTakenOver()
{
    m_takenOver.Stop();
    Empty(rootTakeOver);
}
