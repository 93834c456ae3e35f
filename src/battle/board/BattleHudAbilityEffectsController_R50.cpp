#include "battle/board/BattleHudAbilityEffectsController_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/board/StepParts.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/PinMeter_R33.h"
#include "battle/hud/PinMeterSlidingBar_R33.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/PZGameGemModifierIcon.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Transform.h"
#include "engine/ui/RectTransform.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleHudAbilityEffectsController_R50)
{
    SCENE("BattleScene_R50");
    FIELDS(GemIcon, ConsumableTileDestroyVFX, StampEffectFlyTemplate, StampEffectStampTemplate, glowFlyFX)
    FIELDS(StampEffectStartShow, StampEffectStartHide, DestroySound, BurstSound)
    OPTIONAL_FIELDS(DisableStampEffect, MinimumFlyTime, FlyInterval, DestroyDelayAfterStamp, TargetScale)
}

static const StepPresenters s_steps({
    {Steps::ShowStampEffect, &BattleHudAbilityEffectsController_R50::PlayStampEffectSequenceCo},
    {Steps::ShowStampEffectNonBoard, &BattleHudAbilityEffectsController_R50::ShowStampEffectNonBoard_R50},
});

void BattleHudAbilityEffectsController_R50::OnCreated()
{
    Singleton::OnCreated();
    for (Ref<SceneObject>* prefab : {&ConsumableTileDestroyVFX, &StampEffectFlyTemplate, &StampEffectStampTemplate})
        *prefab = ZQXTemplateManager::FixPrefab(*prefab);
}

// Where copies and glows begin; the particle canvas need not be there.
static Ref<SceneObject> LaunchPoint()
{
    const Ref<ParticleCanvasController> canvas = ParticleCanvasController::Instance();
    return canvas && canvas->VFXSpawnPointAbility ? Ref<SceneObject>(&canvas->VFXSpawnPointAbility->GetObject()) : nullptr;
}

// ---- The steps

// "remove all?,skip?,shuffle?,spawned?,recoloured?,modifier,counter", then the cells.
void BattleHudAbilityEffectsController_R50::PlayStampEffectSequenceCo(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    if (parts.Count() < 7 || DisableStampEffect || parts.Flag(1) || PZGameUI_R50::SkipsAnimations()) return done();
    List<Stamp> stamps;
    for (const Ref<PZGameGridCellUI_R50>& cell : parts.CellsFrom(7))
        if (cell) stamps.Add({.cell = cell, .target = &cell->GetObject()});
    if (parts.Flag(2) && !stamps.empty()) { // one for the whole board
        Vector3 middle;
        for (const Stamp& stamp : stamps) middle = middle + stamp.target->GetTransform().GetPosition() * (1 / float(stamps.size()));
        stamps = {{.place = middle}};
    }
    const Look look = LookFor(parts.Flag(3), parts.Flag(4), GemModifier(parts.Int(5)), parts.Int(6));
    Begin(std::move(stamps), parts.Flag(0), look, std::move(done));
}

// "side,target,colour of the moves,direction of the charge"
void BattleHudAbilityEffectsController_R50::ShowStampEffectNonBoard_R50(const std::string& data, Completion<> done)
{
    const StepParts parts(data);
    if (DisableStampEffect || PZGameUI_R50::SkipsAnimations()) return done();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ptr<AbilityState> move = hud ? hud->SelectedAbility : nullptr;
    PlayerType side = ToPlayerType(parts.Int(0));
    if (move && move->Item && move->Item->Form && move->Item->Form->TriggerScript() == "DepleteAbility") side = -side;
    List<Stamp> stamps;
    for (const Ref<SceneObject>& target : FindTargets(StampTargetEnum(parts.Int(1)), side, GemType(parts.Int(2)), parts.Int(3)))
        stamps.Add({.target = target});
    Begin(std::move(stamps), false, {}, std::move(done));
}

// A charge leaves out full moves, a drain empty ones.
List<Ref<SceneObject>> BattleHudAbilityEffectsController_R50::FindTargets(
    StampTargetEnum kind, PlayerType side, GemType color, int charge) const
{
    List<Ref<SceneObject>> targets;
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!hud) return targets;
    if (kind == StampTargetEnum::PinMeter) {
        const Ref<PinMeterUI_R50> meter = PinMeterUI_R50::Instance();
        const Ref<PinMeter_R33> bar = meter ? meter->mPinMeterR33Script : nullptr;
        const Ref<PinMeterSlidingBar_R33> slide = bar ? bar->mPinMeterSlidingBarScript : nullptr;
        if (slide && slide->mRectImageHandle) targets.Add(&slide->mRectImageHandle->GetObject());
    } else if (kind == StampTargetEnum::PinCount) {
        targets.Add(hud->pinnedDamageModifierParent);
    } else if (const size_t place = size_t(side); place < hud->AbilityTrays.size() && hud->AbilityTrays[place]) {
        for (const Ref<AbilityFillTileScript>& tile : hud->AbilityTrays[place]->TileScripts) {
            const Ptr<AbilityState> move = tile ? tile->Ability : nullptr;
            if (!move || !move->Item || !move->Item->Form || move->Item->Form->CType() != color) continue;
            if ((charge > 0 && move->CostFilled >= move->GetMaxFillAmount()) || (charge < 0 && move->CostFilled < 1)) continue;
            if (tile->FlyingTarget) targets.Add(&tile->FlyingTarget->GetObject());
        }
    }
    targets.RemoveIf([](const Ref<SceneObject>& target) { return !target; });
    return targets;
}

// ---- The effect

BattleHudAbilityEffectsController_R50::Look BattleHudAbilityEffectsController_R50::LookFor(
    bool spawnsModifier, bool changesColors, GemModifier modifier, int counter) const
{
    const auto load = [](const std::string& path) { return path.empty() ? nullptr : ZQXResourceManager::LoadResource<Sprite>(path); };
    if (spawnsModifier && modifier == GemModifier::RandomMod) return {.icon = load("VFX/Textures/VFX_UI_RandomModifier")};
    if (spawnsModifier) {
        const Ptr<GemModifierData> row = GemModifierDataManager::Instance().GetData(NameOf(modifier));
        const Ptr<PlayerState> playing = LKGame_R50::Playing();
        return {.icon = load(row ? row->GetTexturePath(playing ? playing->GetPlayerIndex() : 0, counter) : "")}; // whose it will be
    }
    if (changesColors) return {.icon = load("VFX/Textures/VFX_UI_ModModify")};
    return {};
}

// Also where none has been shown yet: an empty disc would tell nobody anything.
void BattleHudAbilityEffectsController_R50::ShowIcon(const Ref<PZGameGemModifierIcon>& icon, const Look& look) const
{
    if (!icon) return;
    if (look.icon) return icon->SetSprite(look.icon, /*activate=*/true);
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (hud && hud->SelectedAbility && hud->SelectedAbility->Item) icon->SetSprite(hud->SelectedAbility->Item->Form);
}

// Once the session hurries on, the rest of the effect is cut.
void BattleHudAbilityEffectsController_R50::Begin(List<Stamp> stamps, bool forceDestroy, Look look, Completion<> done)
{
    m_done = done;
    m_play = StartRoutine(Play(std::move(stamps), forceDestroy, look, done));
}

void BattleHudAbilityEffectsController_R50::OnFrame()
{
    if (m_play && PZGameUI_R50::SkipsAnimations()) CutShort();
}

void BattleHudAbilityEffectsController_R50::CutShort()
{
    m_play.Stop();
    if (GemIcon && GemIcon->GetObject().IsActive()) PlayTween(StampEffectStartHide);
    DestroyNonPuzzleStamps(true);
    std::exchange(m_done, nullptr)();
}

Routine BattleHudAbilityEffectsController_R50::StampEffectSequenceCo(bool forceDestroy)
{
    if (DisableStampEffect) co_await NextFrame();
    else co_await Play({}, forceDestroy, {}, nullptr);
}

Routine BattleHudAbilityEffectsController_R50::Play(List<Stamp> stamps, bool forceDestroy, Look look, Completion<> done)
{
    ShowIcon(GemIcon, look);
    DestroyDupTile();
    PlayTween(StampEffectStartShow);
    co_await Seconds(0.75);
    PlayTween(StampEffectStartHide);
    PlaySound(BurstSound);

    const auto flying = New<int>(0);
    const Ref<SceneObject> start = LaunchPoint();
    for (const Stamp& stamp : stamps) {
        const Ref<SceneObject> copy =
            start && StampEffectFlyTemplate ? EngineExtensions::InstantiateAsChild(start, StampEffectFlyTemplate) : nullptr;
        if (copy) {
            ++*flying;
            ShowIcon(copy->GetComponentBelow<PZGameGemModifierIcon>(Inactive::Include), look);
            EngineExtensions::ChangeLayer(*copy, start->GetLayer());
            Tween::Scale(copy, {TargetScale, TargetScale, 1}, MinimumFlyTime).With(Ease::Linear);
            FlyTo(copy, stamp.target ? stamp.target->GetTransform().GetPosition() : stamp.place, MinimumFlyTime,
                Bind(this,
                    [stamp, look, copy, flying](BattleHudAbilityEffectsController_R50& self) { self.Land(stamp, look, copy, flying); }));
        }
        co_await Seconds(FlyInterval);
    }
    co_await Until([&] { return *flying == 0; });
    RemoveStamps([](const Stamp& stamp) { return stamp.cell && !stamp.cell->block; });
    co_await Seconds(DestroyDelayAfterStamp);
    DestroyNonPuzzleStamps(forceDestroy);
    m_done = nullptr;
    done();
}

// A bent way: half of it up, it has gone only a little to the side.
void BattleHudAbilityEffectsController_R50::FlyTo(const Ref<SceneObject>& object, Vector3 end, float seconds, Callback<> landed) const
{
    const Vector3 start = object->GetTransform().GetPosition();
    const Vector3 middle{start.x + (end.x - start.x) * 0.3f, (start.y + end.y) / 2, (start.z + end.z) / 2};
    Tween::Path(object, {start, middle, end}, seconds).With(Ease::Linear).OnOver(std::move(landed));
}

void BattleHudAbilityEffectsController_R50::Land(Stamp stamp, const Look& look, const Ref<SceneObject>& copy, const Ptr<int>& flying)
{
    --*flying;
    const Ref<SceneObject> start = LaunchPoint();
    if (!copy || !start || !StampEffectStampTemplate) return;
    DestroySoon(copy);
    if (!m_play) return; // cut short meanwhile
    stamp.object = EngineExtensions::InstantiateAsChild(start, StampEffectStampTemplate);
    stamp.object->GetTransform().SetPosition(copy->GetTransform().GetPosition());
    stamp.object->GetTransform().SetLocalScale({TargetScale, TargetScale, 1});
    EngineExtensions::ChangeLayer(*stamp.object, start->GetLayer());
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    const bool recolours = board && board->isExecutingGemColorSpawnBySkillRune;
    ShowIcon(stamp.object->GetComponentBelow<PZGameGemModifierIcon>(Inactive::Include), recolours ? LookFor(false, true, {}, 0) : look);
    m_stamps.Add(stamp);
}

// ---- Stamps that stay

template <class Matches>
void BattleHudAbilityEffectsController_R50::RemoveStamps(Matches matches)
{
    m_stamps.RemoveIf([&](const Stamp& stamp) {
        if (!matches(stamp)) return false;
        DestroySoon(stamp.object);
        return true;
    });
}

void BattleHudAbilityEffectsController_R50::DestroyStampsOnBoard_R50(const Ref<PZGameBlockUI_R50>& gem)
{
    if (gem && gem->gridCell) RemoveStamps([&](const Stamp& stamp) { return stamp.cell == gem->gridCell; });
}

void BattleHudAbilityEffectsController_R50::DestroyNonPuzzleStamps(bool forceDestroyAll)
{
    RemoveStamps([=](const Stamp& stamp) { return forceDestroyAll || !stamp.cell; });
}

// ---- Consumables, glows

void BattleHudAbilityEffectsController_R50::DestroyDupTile()
{
    if (!ConsumableDupTile) return;
    DestroySoon(ConsumableDupTile);
    ConsumableDupTile = nullptr;
    SpawnDestroyConsumableFX();
}

void BattleHudAbilityEffectsController_R50::SpawnDestroyConsumableFX()
{
    const Ref<SceneObject> start = LaunchPoint();
    if (start && ConsumableTileDestroyVFX) EngineExtensions::InstantiateAsChild(start, ConsumableTileDestroyVFX);
    PlaySound(DestroySound);
}

void BattleHudAbilityEffectsController_R50::GlowEffectFly(const Ref<Transform>& destination, const Ref<Transform>& source, float flyTime)
{
    const Ref<SceneObject> start = source ? Ref<SceneObject>(&source->GetObject()) : LaunchPoint();
    if (!destination || !start || !glowFlyFX) return;
    const Ref<SceneObject> glow = EngineExtensions::InstantiateAsChild(start, glowFlyFX);
    EngineExtensions::ChangeLayer(*glow, start->GetLayer());
    FlyTo(glow, destination->GetPosition(), flyTime, [glow] { DestroySoon(glow); });
}
