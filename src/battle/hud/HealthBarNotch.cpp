#include "battle/hud/HealthBarNotch.h"

#include "app/assets/ZQXResourceManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "core/EngineExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(HealthBarNotch) { FIELDS(notchImage) }

DESCRIBE(HealthBarNotchIcon)
{
    FIELDS(iconImage, connectorImage, maxText, showTween, showMaxedTween, LootIconSound, IconAnimator, fx_PMLoot_InTemplate,
        fx_PMLootVip_InTemplate, fx_PMLoot_OutTemplate)
}

void HealthBarNotch::Init(bool notchInvisible, float)
{
    if (notchImage) notchImage->SetColor(notchInvisible ? Color(0, 0, 0, 0) : Color(1, 1, 1, 1));
}

void HealthBarNotchIcon::Init(
    bool iconVisible, bool greyIcon, bool maxVisible, bool launchFX, const Ptr<PlayerState>& whose, bool hideConnector)
{
    owner = whose;
    const State state = !iconVisible ? State::Hidden : greyIcon || maxVisible ? State::Maxed : State::Visible;
    if (state == shown) return;
    const State before = std::exchange(shown, state);
    Show(before, launchFX, hideConnector);
}

void HealthBarNotchIcon::Show(State before, bool launchFX, bool hideConnector)
{
    if (shown == State::Hidden) {
        if (iconImage && before == State::Visible) {
            SpawnBelow(fx_PMLoot_OutTemplate);
            if (IconAnimator) IconAnimator->SetTrigger("Hide");
        } else if (iconImage) {
            iconImage->SetComponentEnabled(false);
        }
        if (maxText) maxText->SetComponentEnabled(false);
        Switch(connectorImage, !hideConnector);
        return;
    }
    if (launchFX) {
        if (shown == State::Visible) Launch();
        return;
    }
    if (iconImage) iconImage->SetComponentEnabled(true);
    if (maxText) maxText->SetComponentEnabled(shown == State::Maxed);
    PlayCounted(shown == State::Maxed ? showMaxedTween : showTween);
    if (shown == State::Visible) PlaySound(LootIconSound);
}

void HealthBarNotchIcon::Launch()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!hud || std::exchange(launchedFX, true)) return;
    const int place = hud->GetNextHealthCountdownLootIconIndex();
    if (place < 0) return;
    hud->IncrementHealthCountdownLootIconCount();
    const Ref<SceneObject> above = GetObject().GetParent();
    hud->LaunchFXForLootIcon(above ? &above->GetTransform() : &GetTransform(), place, owner);
}

void HealthBarNotchIcon::PlayCounted(const Ref<UITweenController>& tween)
{
    if (!tween) return;
    ++busyCounter; // the end of the loot waits for it
    tween->PlayWithCallback(Completion<>(Bind(this, &HealthBarNotchIcon::TweenDoneCallback)));
}

bool HealthBarNotchIcon::IsVisible() const
{
    return iconImage && iconImage->IsComponentEnabled() && (!maxText || !maxText->IsComponentEnabled());
}

Transform& HealthBarNotchIcon::GetLootGemTransform() const { return iconImage ? iconImage->GetTransform() : GetTransform(); }

void HealthBarNotchIcon::SpawnBelow(const Ref<SceneObject>& effect)
{
    if (!effect) return;
    const Ref<SceneObject> copy = EngineExtensions::InstantiateAsChild(&GetObject(), effect);
    ZQXResourceManager::FixLoadedResource(*copy);
    copy->GetTransform().SetLocalPosition({});
}

void HealthBarNotchIcon::LaunchAddFX()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (const Ref<SceneObject> spark = hud ? hud->FlyAddTemplate() : nullptr) EngineExtensions::InstantiateAsChild(&GetObject(), spark);
    SpawnBelow(fx_PMLoot_InTemplate);
}

void HealthBarNotchIcon::LaunchVipAddFX()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud && hud->FlyAddVipTemplate) EngineExtensions::InstantiateAsChild(&GetObject(), hud->FlyAddVipTemplate);
    SpawnBelow(fx_PMLootVip_InTemplate);
}
