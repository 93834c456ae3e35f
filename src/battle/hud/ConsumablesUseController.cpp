#include "battle/hud/ConsumablesUseController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/board/BattleHudAbilityEffectsController_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "battle/preparation/ConsumableTileScript.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/ConsumableData.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "superstars/model/AbilityItem.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(ConsumablesUseController)
{
    FIELDS(consumTileParents, consumTileTemplate, useButton, cantUseButton, Description, Name, Quantity, GemIcon, WarningIcon,
        totalRotation, totalTime, useTileCurve)
    BUTTONS(OnClickUse, OnClickCantUse, CloseScreen)
}

static constexpr float kShattering = 0.5f; // seconds

static Ptr<ConsumableData> Selected()
{
    const Ref<ConsumableTileScript> tile = ConsumableTileScript::SelectedTile;
    return tile ? tile->Consumable : nullptr;
}

// ---- Coming and going

Routine ConsumablesUseController::PushRoutine(Ptr<ScreenInfo> info)
{
    destroyOnPop = false;
    Populate();
    co_await UIScreen::PushRoutine(info);
}

void ConsumablesUseController::CloseScreen()
{
    BackButtonManager::StopListening(Bind(this, &ConsumablesUseController::CloseScreen));
    if (const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance()) hud->FadeInWrestlerFight();
    UIScreen::CloseScreen();
}

void ConsumablesUseController::Populate()
{
    BackButtonManager::Listen(Bind(this, &ConsumablesUseController::CloseScreen));
    List<std::string>& chosen = PlayerInfoScript::Player().SelectedConsumableIDs;
    while (chosen.Count() < int(std::size(mConsumableTiles))) chosen.Add("");
    for (int slot = 0; slot < int(std::size(mConsumableTiles)); ++slot) {
        Ref<ConsumableTileScript>& tile = mConsumableTiles[slot];
        const Ref<SceneObject> parent = At(consumTileParents, slot);
        if (!tile && parent && consumTileTemplate)
            tile = EngineExtensions::InstantiateAsChild(parent, consumTileTemplate)->GetComponent<ConsumableTileScript>();
        if (!tile) continue;
        tile->GetObject().SetActive(true);
        const std::string& id = chosen[size_t(slot)];
        const Ptr<ConsumableData> row = id.empty() ? nullptr : ConsumableDataManager::Instance().GetData(id);
        tile->Populate(row, ConsumableTileMode::Battle, slot);
        if (row && !ConsumableTileScript::SelectedTile) {
            ConsumableTileScript::SelectedTile = tile;
            ConsumableTileScript::SelectedSlot = slot;
        }
    }
    UpdateSelectedDescription();
    RefreshAllIconStatus();
}

// ---- The chosen one

void ConsumablesUseController::UpdateSelectedDescription()
{
    const Ptr<ConsumableData> row = Selected();
    if (!row) return ResetDescription();
    const Ptr<CurrencyData> currency = row->ConsumableCurrency();
    Write(Description, row->Description());
    Write(Name, currency ? currency->CurrencyName() : "");
    Write(Quantity, ZQXLocalization::Get("!!QTY") + ": " + Grouped(ConsumableTileScript::SelectedTile->EquipAmount));
    if (GemIcon) LoadGemSprites();
    ConsumableData::UsefulReason reason;
    Switch(WarningIcon, !row->IsUsefulUniversal(PlayerInfoScript::State(), reason));
}

void ConsumablesUseController::ResetDescription()
{
    const bool isOpen = PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::Props);
    Write(Description,
        isOpen ? ZQXLocalization::Get("!!CONSUMABLE_USE_EMPTY_SLOT_DESC") : PlayerLeagueManager::WhenOpens(FeatureGating::Props));
    Write(Name, ZQXLocalization::Get("!!CONSUMABLE_USE_EMPTY_SLOT_TITLE"));
    Write(Quantity, "");
    Switch(GemIcon, false);
    Switch(WarningIcon, false);
}

void ConsumablesUseController::LoadGemSprites()
{
    const Ptr<LKGame_R50::ConsumableInfo> info = ConsumableIn(ConsumableTileScript::SelectedSlot);
    const Ptr<AbilityItem> move = info && info->abilityState ? info->abilityState->Item : nullptr;
    const std::string path = move && move->Form ? move->Form->MoveCardIconTexture() : "";
    GemIcon->GetObject().SetActive(true);
    GemIcon->SetSprite(path.empty() ? nullptr : ZQXResourceManager::LoadResource<Sprite>(path));
}

void ConsumablesUseController::RefreshAllIconStatus()
{
    for (const Ref<ConsumableTileScript>& tile : mConsumableTiles)
        if (tile) tile->RefreshIconState();
    const Ptr<ConsumableData> row = Selected();
    const Ptr<LKGame_R50::ConsumableInfo> info = ConsumableIn(ConsumableTileScript::SelectedSlot);
    const bool canUse = row && info && info->count > 0 && row->IsUseful();
    const bool explains = cantUseButton && row && !canUse;
    Switch(useButton, !explains);
    if (useButton) useButton->SetInteractable(cantUseButton ? canUse : bool(row));
    Switch(cantUseButton, explains);
    if (explains) cantUseButton->SetInteractable(true);
}

void ConsumablesUseController::OnClickUse()
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud && ConsumableIn(ConsumableTileScript::SelectedSlot)) hud->UseConsumablePopup(ConsumableTileScript::SelectedSlot);
}

// ---- The use: its tile flies to where its effect begins

Routine ConsumablesUseController::PlayUseAnimation(int slot, Completion<> done)
{
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ref<ConsumableTileScript> tile = ConsumableTileScript::SelectedTile;
    const Ptr<LKGame_R50::ConsumableInfo> info = ConsumableIn(slot);
    if (hud && info && info->abilityState) hud->PlayAbilityBanner(info->abilityState->Item);
    if (tile) tile->PlayUseAnimation();
    const Ref<BattleConnectionManager_R50> connection = BattleConnectionManager_R50::Instance();
    const Ref<ParticleCanvasController> effects = ParticleCanvasController::Instance();
    if (!tile || !effects || !effects->VFXSpawnPointAbility || (connection && connection->shouldSkipAnim)) {
        CloseScreen();
        if (hud) hud->PopulateConsumableSlotsOnHud();
        done();
        co_return;
    }
    co_await Seconds(0.5);

    const Ref<ConsumableTileScript> flying = EngineExtensions::InstantiateAsChild(&effects->VFXSpawnPointAbility->GetObject(), tile);
    if (const Ref<BattleHudAbilityEffectsController_R50> stamps = BattleHudAbilityEffectsController_R50::Instance())
        stamps->ConsumableDupTile = &flying->GetObject(); // which destroys it when the effect begins
    Transform& place = flying->GetTransform();
    place.SetPosition(tile->GetTransform().GetPosition());
    tile->GetObject().SetActive(false);
    const Vector3 end = effects->VFXSpawnPointAbility->GetPosition(), scale = place.GetLocalScale();
    Vector3 offset = place.GetPosition() - end;
    CloseScreen();
    for (float elapsed = 0; elapsed < totalTime && flying; elapsed += Clock::GameDelta()) {
        const float way = useTileCurve.IsEmpty() ? elapsed / totalTime : useTileCurve.At(elapsed / totalTime);
        const float t = std::clamp(way, 0.0f, 1.0f);
        offset = Quaternion::FromEuler({0, 0, totalRotation * way}) * offset; // a little more in each frame
        place.SetPosition(end + offset * (1 - t));
        place.SetLocalScale(scale * (1 + (0.667f - 1) * t));
        co_await NextFrame();
    }
    if (flying) {
        Switch(flying->ShatterFX, true);
        PlayTween(flying->QuickPulseTween);
        DestroySoon(&flying->GetObject(), kShattering); // no stamp may follow that would take its place
    }
    co_await NextFrame();
    if (hud) hud->PopulateConsumableSlotsOnHud();
    done();
}
