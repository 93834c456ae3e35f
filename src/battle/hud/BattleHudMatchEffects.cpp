/*
 * Shows what happens when gems are matched: the burst at the cell, the damage number, and the
 * lights that carry energy to abilities, portraits, pin displays or loot icons. A battle step
 * enters at ShowGemMatchFx, which asks FindFlyTargets for the goals and calls SpawnMatchFX_R50 for
 * each. From there, as from GenericFlyFX, MoveFlyFX starts the movement and
 * DestroyAfterDelayAndFillAbility finishes it. Effect templates are loaded on demand and kept, and
 * PrepareEffects can load many of them ahead. InitGemColors fills the colours used to tint the
 * lights, and combo and gem counters for both sides stand at the end.
 */
#include "battle/hud/BattleHudControllerUI_R50.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/assets/ZQXTemplateManager.h"
#include "battle/board/LootGemCounter_R50.h"
#include "battle/board/LootGemIcon_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/hud/AbilityFillTileScript.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/hud/BattleVFXContainerScript.h"
#include "battle/hud/GemDamageIndicator.h"
#include "battle/hud/HeroPortraitScript.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemMatchLogic_R50.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleSteps.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "core/EngineExtensions.h"
#include "core/ZQXUtils.h"
#include "engine/core/Format.h"
#include "engine/render/Camera.h"
#include "engine/render/Particles.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/MeshEffect.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/AbilityData.h"
#include "ui/effects/ParticleCanvasController.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

// Pairs the battle step with its method; as a static object it is built without a call from the
// HUD.
static const StepPresenters s_steps({{Steps::TriggerGemMatchEffect, &BattleHudControllerUI_R50::ShowGemMatchFx}});

// ---- Templates, loaded when they are first needed

static const Ref<SceneObject>& LoadOnce(Ref<SceneObject>& known, const std::string& path)
{
    // known is the caller's own field, so the result is kept there. If loading gives null, the
    // next call tries again; an empty path leaves the field as it is.
    if (!known && !path.empty()) known = ZQXTemplateManager::FixPrefab(ZQXResourceManager::LoadTemplate(path));
    return known;
}

Ref<SceneObject> BattleHudControllerUI_R50::GemMatchFXTemplate()
{
    // Only the low version is loaded here. In high quality each gem type has a template of its own
    // in GemMatchFXTemplateList, and this one serves as the fallback.
    return mUseLowVFX && vfx_script ? LoadOnce(mGemMatchFXTemplate, vfx_script->pathGemMatchLowRezTemplate) : mGemMatchFXTemplate;
}
Ref<SceneObject> BattleHudControllerUI_R50::BlastMatchFXTemplate()
{
    if (!vfx_script) return mBlastMatchFXTemplate;
    // The first version loaded stays: a later change of mUseLowVFX does not replace a template
    // that is already known.
    return LoadOnce(mBlastMatchFXTemplate, mUseLowVFX ? vfx_script->pathBlastLowRezTemplate : vfx_script->pathBlastHiRezTemplate);
}
Ref<SceneObject> BattleHudControllerUI_R50::RainbowShowupVFXTemplate()
{
    // There is no low version of this effect, so in low quality nothing is loaded for it.
    return !mUseLowVFX && vfx_script ? LoadOnce(mRainbowShowupVFXTemplate, vfx_script->pathVFXRainbowShowUpTemplate)
                                     : mRainbowShowupVFXTemplate;
}
Ref<SceneObject> BattleHudControllerUI_R50::FlyFxTemplate()
{
    if (!vfx_script) return mFlyFxTemplate;
    return LoadOnce(mFlyFxTemplate, mUseLowVFX ? vfx_script->pathGemFlyLowRezTemplate : vfx_script->pathGemFlyHiRezTemplate);
}
Ref<SceneObject> BattleHudControllerUI_R50::FlyAddTemplate()
{
    if (!vfx_script) return mFlyAddTemplate;
    return LoadOnce(mFlyAddTemplate, mUseLowVFX ? vfx_script->pathGemAddLowRezTemplate : vfx_script->pathGemAddHiRezTemplate);
}

// One in each frame while the fighters enter: else the first match of gems would cost several times as much as the others.
Routine BattleHudControllerUI_R50::PrepareEffects()
{
    // The list's size sets how many types are prepared. Unless it is empty, vfx_script must be set
    // and its list of paths must be at least as long.
    for (size_t type = 0; type < GemMatchFXTemplateList.size(); ++type) {
        LoadOnce(GemMatchFXTemplateList[type], vfx_script->pathsGemMatchHirezTemplate[type]);
        co_await NextFrame();
    }
    using Self = BattleHudControllerUI_R50;
    // These methods are called for their side effect, which is to fill the template fields; the
    // results are dropped.
    for (const auto load : {&Self::GemMatchFXTemplate, &Self::BlastMatchFXTemplate, &Self::FlyFxTemplate, &Self::FlyAddTemplate}) {
        (this->*load)();
        co_await NextFrame();
    }
    BattleMessagesController::Instance(); // it is made on first use
}

// A copy over the screens, at a point of the world.
static Ref<SceneObject> SpawnAt(const Ref<SceneObject>& effect, Vector3 position, const Ref<SceneObject>& parent = nullptr)
{
    const Ref<ParticleCanvasController> canvas = ParticleCanvasController::Instance();
    // Null is an ordinary result here: without an effect, or without both parent and canvas,
    // nothing is made. Tint accepts null, so callers can pass the result straight on.
    if (!effect || (!parent && !canvas)) return nullptr;
    const Ref<SceneObject> copy = EngineExtensions::InstantiateAsChild(parent ? parent : Ref<SceneObject>(&canvas->GetObject()), effect);
    // The position is set after the copy has its parent, so it holds in the world wherever the
    // parent stands.
    if (copy) copy->GetTransform().SetPosition(position);
    return copy;
}

// ---- A gem goes

void BattleHudControllerUI_R50::TriggerMatchEffect_R50(const Cell& cell, bool, DestroyType destroyType)
{
    StartRoutine(GemMatchFXRoutine_R50(cell, destroyType));
}

// The cell is taken by value because a coroutine keeps its own copies of such parameters, while a
// reference could be dead after the first wait.
Routine BattleHudControllerUI_R50::GemMatchFXRoutine_R50(Cell cell, DestroyType destroyType)
{
    if (cell && cell->block) InstantiateGemMatchFX(cell, destroyType, false);
    co_await NextFrame();
}

Routine BattleHudControllerUI_R50::GemMatchFXRoutine(List<Cell> cells, DestroyType destroyType)
{
    // Cells that are null or have lost their gem are passed over, so a list with gaps may be
    // given.
    for (const Cell& cell : cells)
        if (cell && cell->block) InstantiateGemMatchFX(cell, destroyType, false);
    co_await NextFrame();
}

// Lines lie across the board; a diagonal effect lies midway between the ends of its line.
static Vector3 PlaceOf(BattleHudControllerUI_R50::PlacementType placement, const PZGameGridCellUI_R50& cell, const PZGameBoardUI_R50& board)
{
    using Placement = BattleHudControllerUI_R50::PlacementType;
    Vector3 place = cell.GetTransform().GetPosition();
    const Vector3 middle = board.GetTransform().GetPosition();
    // An effect along a row keeps the height of the cell and takes the middle of the board across;
    // one along a column does the opposite.
    if (placement == Placement::OnRow) place.x = middle.x;
    if (placement == Placement::OnColumn) place.y = middle.y;
    if (placement != Placement::Diagonal1 && placement != Placement::Diagonal2) return place;
    const int down = placement == Placement::Diagonal1 ? -1 : 1; // rows, for each column to the right
    // Walks from the cell until the next position has no cell. On a board of 8 by 8 counted from
    // 0, Diagonal2 from column 2, row 4 ends at (0, 2) one way and at (5, 7) the other, so the
    // effect lies at (2.5, 4.5). The starting cell must itself be on the board, as it is the
    // answer when no step is possible.
    const auto end = [&](int step) {
        int column = cell.gridColumn, row = cell.gridRow;
        while (board.GetGridCell(column + step, row + step * down)) {
            column += step;
            row += step * down;
        }
        return board.GetGridCell(column, row)->GetTransform().GetPosition();
    };
    return (end(-1) + end(1)) * 0.5f;
}

// False when the modifier has no effect of its own.
static bool SpawnModifierEffects(const BattleHudControllerUI_R50& hud, const PZGameGridCellUI_R50& cell, GemModifier modifier)
{
    const size_t place = size_t(modifier);
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    if (!board || place >= hud.GemModifierTriggerFXList.size()) return false;
    bool hasSpawned = false;
    for (const auto& info : hud.GemModifierTriggerFXList[place].templates) {
        // A single template serves all gem types; otherwise there is one for each type, and a type
        // without one is skipped. The gem is read without a test, since InstantiateGemMatchFX has
        // made sure of it.
        const size_t type = info.templates.size() == 1 ? 0 : PerGem<int>::PlaceOf(cell.block->gemType);
        if (type >= info.templates.size() || !info.templates[type]) continue;
        const Ref<SceneObject> effect = info.templates[type];
        // An effect in the board's layer becomes a child of the board; any other goes to the
        // canvas over the screens.
        const bool isOnBoard = effect->GetLayer() == board->GetObject().GetLayer();
        const Ref<SceneObject> copy =
            SpawnAt(effect, PlaceOf(info.placement, cell, *board), isOnBoard ? Ref<SceneObject>(&board->GetObject()) : nullptr);
        if (!copy) continue;
        copy->GetTransform().SetLocalEulerAngles(info.eulerAngles);
        // One copy is enough for true, and the caller then leaves out the ordinary burst. If
        // nothing could be made, the ordinary burst still appears.
        hasSpawned = true;
    }
    return hasSpawned;
}

void BattleHudControllerUI_R50::InstantiateGemMatchFX(const Cell& cell, DestroyType destroyType, bool isFreezeGem)
{
    if (!cell || !cell->block || (lkGame && lkGame->disableFX)) return;
    const PZGameBlockUI_R50& gem = *cell->block;
    // A colour match shows nothing for this modifier at a break count of 2; other ways of
    // destroying the gem still have their effect.
    if (destroyType == DestroyType::ColorMatch && gem.gemModifier == GemModifier::SuperCountdown && gem.scgBreakCount == 2) return;
    // Freezing goes before the gem's own modifier and is looked up as GemModifier::Freeze, even
    // for a gem that has no modifier.
    if ((gem.gemModifier != GemModifier::None || isFreezeGem) &&
        SpawnModifierEffects(*this, *cell, isFreezeGem ? GemModifier::Freeze : gem.gemModifier))
        return;

    const Vector3 position = cell->GetTransform().GetPosition();
    const size_t type = PerGem<int>::PlaceOf(gem.gemType);
    // In high quality everything but a blast uses a template made for the gem type, so it is not
    // tinted. Blasts and low quality share one template among all types and get their colour at
    // the end.
    if (destroyType != DestroyType::Blast && !mUseLowVFX) {
        Ref<SceneObject> effect = GemMatchFXTemplate();
        if (vfx_script && type < vfx_script->pathsGemMatchHirezTemplate.size()) {
            // The list must grow before LoadOnce is called, because that takes a reference to the
            // entry. For type 6 and a list of 4 entries it is resized to 7, and the new places
            // stay null until they are needed.
            if (GemMatchFXTemplateList.size() <= type) GemMatchFXTemplateList.resize(type + 1);
            effect = LoadOnce(GemMatchFXTemplateList[type], vfx_script->pathsGemMatchHirezTemplate[type]);
        }
        SpawnAt(effect, position);
        return;
    }
    Ref<SceneObject> effect = destroyType == DestroyType::Blast ? BlastMatchFXTemplate() : nullptr;
    // A blast without a template of its own falls back to the ordinary burst.
    if (!effect) effect = GemMatchFXTemplate();
    SetVFXColor(SpawnAt(effect, position), int(type));
}

void BattleHudControllerUI_R50::ShowRainbowVFX(const Cell& cell)
{
    const Ref<SceneObject> effect = RainbowShowupVFXTemplate();
    // The effect hangs on the gem and therefore moves with it; the gem keeps a reference to it.
    if (effect && cell && cell->block)
        cell->block->rainbowShowUpFX = EngineExtensions::InstantiateAsChild(Ref<SceneObject>(&cell->block->GetObject()), effect);
}

// ---- Its energy flies to where it counts

void BattleHudControllerUI_R50::ShowGemMatchFx(const std::string& data, Completion<> done)
{
    const StepFields fields(data);
    const auto number = [&](int place) { return ParseNumber<int>(fields.Text(place)); }; // a damaged step is reported
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    // With fewer than eight fields or without a board the cell is null, and the step ends without
    // any effect. Fields 0 and 1 give the cell, 2 the damage, 3 the index of the gem, 5 its type
    // and 6 the multiplier.
    const Cell cell = fields.Count() >= 8 && board ? board->GetGridCell(number(0), number(1)) : nullptr;
    const GemType type = GemType(fields.Int(5));
    const Ptr<PlayerState> player = lkGame ? lkGame->currentPlayer : nullptr;
    // In a submission only gems that overlap the pinned type count; outside one, every type does.
    const bool isFree = player && !(player->inSubmission && !Overlap(type, player->pinnedGemType));
    if (cell && isFree && type != GemType::Rainbow) {
        List<Ref<SceneObject>> flying;
        bool isFirst = true;
        // Only the first target shows the damage. ShowGemDamage adds to the number already there,
        // so 40 damage with three targets would otherwise read 120.
        for (const Ref<Component>& target : FindFlyTargets(type))
            SpawnMatchFX_R50(cell, number(2), number(4), number(3), type, number(6), flying, target, nullptr, std::exchange(isFirst, false),
                fields.Text(7) != "0");
    }
    done(); // the flights go on by themselves
}

List<Ref<Component>> BattleHudControllerUI_R50::FindFlyTargets(GemType gemType)
{
    List<Ref<Component>> targets;
    const Ptr<PlayerState> player = lkGame ? lkGame->currentPlayer : nullptr;
    if (!player) return targets;
    // A held player has one target at most. The submission image comes first, then the pin image,
    // then the pin damage display, the last two only while active.
    if (player->inSubmission || player->pinned) {
        // In a submission a gem of the wrong type goes nowhere, unless the player is pinned as
        // well.
        if (player->inSubmission && !player->pinned && !Overlap(gemType, player->pinnedGemType)) return targets;
        if (player->inSubmission && submissionImage) targets.Add(submissionImage);
        else if (pinnedImage && pinnedImage->GetObject().IsActive()) targets.Add(pinnedImage);
        else if (pinnedDamageLeft && pinnedDamageLeft->GetObject().IsActive()) targets.Add(pinnedDamageLeft);
        return targets;
    }
    const auto hasColor = [gemType](const Ptr<AbilityState>& move) {
        return move && move->Item && move->Item->Form && move->Item->Form->CType() == gemType;
    };
    const size_t side = size_t(player->Type);
    if (side < AbilityTrays.size() && AbilityTrays[side])
        for (const Ref<AbilityFillTileScript>& tile : AbilityTrays[side]->TileScripts)
            if (tile && hasColor(tile->Ability)) targets.Add(tile);
    // The HUD itself then stands in as the target. With an empty list ShowGemMatchFx would not
    // call SpawnMatchFX_R50 at all, and the damage number would be missing.
    if (targets.empty()) targets.Add(&GetTransform()); // no move of his takes this colour
    for (const Ptr<PlayerState>& partner : lkGame->AllPlayers) {
        // Portraits are looked up for the player's partners alone; for himself and for the other
        // side the result is null and the loop goes on.
        const Ref<HeroPortraitScript> portrait =
            partner != player && partner->Type == player->Type ? GetHeroPortrait(partner->allPlayersIndex) : nullptr;
        if (!portrait) continue;
        // Abilities and icons belong together by index, so the shorter of the two lists sets the
        // limit. An icon without the component adds a null target, which SpawnMatchFX_R50 drops.
        for (size_t i = 0; i < partner->AbilitySet.size() && i < portrait->abilityIcons.size(); ++i)
            if (hasColor(partner->AbilitySet[i]) && portrait->abilityIcons[i])
                targets.Add(portrait->abilityIcons[i]->GetComponent<PartnerAbilityIcon>());
    }
    const Ref<LootGemCounter_R50> loot = LootGemCounter_R50::Instance();
    // The icon is chosen by the number of loot gems destroyed so far. SpawnMatchFX_R50 raises that
    // number as the flight starts, so the next loot gem asks with a higher one.
    if (gemType == GemType::Loot && player->Type == PlayerType::User && !BattleConnectionManager_R50::IsBossBattleMode() && loot)
        if (const Ref<LootGemIcon_R50> icon = loot->GetNextLootGemTarget(lkGame->Teams[0].destroyedLootGemCount)) targets.Add(icon);
    return targets;
}

// Several matches through one cell add up on one number.
static void ShowGemDamage(
    BattleHudControllerUI_R50& hud, const BattleHudControllerUI_R50::Cell& cell, int damage, GemType type, Vector3 place)
{
    if (!hud.gemDamageIndicator || damage < 0) return;
    // Column and row in the name make it the key by which a later match finds this cell's number
    // again.
    const std::string name = Format("{0} {1} {2}", hud.gemDamageIndicator->GetObject().GetName(), cell->gridColumn, cell->gridRow);
    Ref<GemDamageIndicator> indicator = cell->FindGemDamageIndicator(name);
    int before = 0;
    // The running total is kept in the label itself: with 30 there and 45 new damage it becomes
    // 75. Whatever is written below must therefore stay readable for TryParseNumber.
    if (indicator && indicator->label) TryParseNumber(indicator->label->GetText(), before);
    if (!indicator) {
        indicator = Instantiate(hud.gemDamageIndicator, cell->GetObject().GetParent());
        indicator->GetObject().SetName(name);
        cell->AddGemDamageIndicator(indicator);
    }
    // An indicator found again may have been switched off since its last use.
    Switch(indicator, true);
    indicator->GetTransform().SetPosition(place);
    if (!indicator->label) return;
    indicator->label->SetText(NumberText(before + damage));
    // A type without an entry leaves the label's colour alone, unlike GetGemColor, which would
    // answer white.
    if (const Color* color = hud.gemColors.Find(type)) {
        indicator->label->SetColor(*color);
        // An outline in the colour of the number would hide its edge, so it gets the opposite
        // colour: red (1, 0, 0) turns into (0, 1, 1).
        if (indicator->outline && indicator->outline->GetEffectColor() == *color)
            indicator->outline->SetEffectColor({1 - color->r, 1 - color->g, 1 - color->b, color->a});
    }
}

void BattleHudControllerUI_R50::SpawnMatchFX_R50(const Cell& cell, int gemDamage, int, int gemIndex, GemType matchGemType,
    int blockMultiplier, List<Ref<SceneObject>>& flyObjects, const Ref<Component>& target, const Ref<Transform>& originOverride,
    bool showGemDamage, bool showGemDamageOnly)
{
    const Ptr<PlayerState> player = lkGame ? lkGame->currentPlayer : nullptr;
    if (!player || !target || !cell) return;
    // A loot icon takes loot gems only, and from a held player only during the loot cascade of the
    // countdown. The gems are counted here, at the start of the flight, while
    // displayedLootGemCount follows at its end; in between the two differ by what is in the air.
    if (As<LootGemIcon_R50>(target)) {
        const bool isHeld = player->pinned || player->inSubmission;
        if (matchGemType != GemType::Loot || (isHeld && lkGame->mGameState != GameState::HealthCountdown_LootCascade)) return;
        lkGame->Teams[0].destroyedLootGemCount += blockMultiplier;
    }
    // The start is the given origin, else the gem, else the cell if its gem is already gone.
    const Vector3 start = (originOverride ? *originOverride
                           : cell->block  ? cell->block->GetTransform()
                                          : cell->GetTransform())
                              .GetPosition();
    if (showGemDamage) ShowGemDamage(*this, cell, gemDamage, matchGemType, originOverride ? start : cell->GetTransform().GetPosition());
    // When only the damage is wanted, loot still flies, since its landing raises the displayed
    // count.
    if (matchGemType != GemType::Loot && showGemDamageOnly) return;

    // Without effects, or for a pinned player, there is no light, but the routine below still
    // runs, because the loot count depends on its end.
    const Ref<SceneObject> light = lkGame->disableFX || player->pinned ? nullptr : SpawnAt(FlyFxTemplate(), start);
    flyObjects.Add(light);
    SetGemColor(light, matchGemType);
    // Only the gem with index 0 makes a spark at the target, so one match does not set off several
    // there.
    StartRoutine(MoveFlyFX(light, matchGemType, target, blockMultiplier, gemIndex == 0, start, nullptr, {}));
}

Routine BattleHudControllerUI_R50::MoveFlyFX(Ref<SceneObject> flyObj, GemType matchGemType, Ref<Component> target, int multiplier,
    bool showSpark, Vector3 startPos, FlightCallback done, Any param)
{
    // This method has no wait of its own: it starts the tween as soon as it is called and returns
    // the routine that handles the landing.
    const Vector3 end = CalcTargetPosition(target, flyObj);
    if (flyObj) {
        Vector3 middle = (startPos + end) * 0.5f;
        // Bends the path. From x 0 to x 100 the midpoint lies at 50, and the lerp pulls it back to
        // 15 while y stays halfway, so the light first moves mostly up or down and then across.
        middle.x = std::lerp(startPos.x, middle.x, 0.3f);
        Tween::Path(flyObj, {startPos, middle, end}, FlyTime).With(Ease::Linear);
    }
    // The wait is the tween's own duration, so the light is removed just as it arrives.
    return DestroyAfterDelayAndFillAbility(
        FlyTime, flyObj, end, matchGemType, target, multiplier, showSpark, std::move(done), std::move(param));
}

Routine BattleHudControllerUI_R50::DestroyAfterDelayAndFillAbility(float delay, Ref<SceneObject> flyObj, Vector3 endPos,
    GemType matchGemType, Ref<Component> target, int multiplier, bool showSpark, FlightCallback done, Any param)
{
    // The player is fetched before the wait, because the turn may pass to another during the
    // flight and the result belongs to the one who made the match.
    const Ptr<PlayerState> player = lkGame ? lkGame->currentPlayer : nullptr;
    co_await Seconds(delay);
    DestroySoon(flyObj);
    // The target is tested after the wait, as it may have gone meanwhile. The spark becomes its
    // child and so stays with it if it moves.
    if (showSpark && player && !player->pinned && !lkGame->disableFX && target)
        SetVFXColor(SpawnAt(FlyAddTemplate(), endPos, &target->GetObject()), int(PerGem<int>::PlaceOf(matchGemType)));
    if (player && As<LootGemIcon_R50>(target)) lkGame->Teams[size_t(player->Type)].displayedLootGemCount += multiplier;
    // The callback is called even without a light or a target, in which case it gets a null
    // transform. Launch and FlyToBoard lower their counters in it and would otherwise never get
    // back to zero.
    done(player, param, target ? Ref<Transform>(&target->GetTransform()) : nullptr);
}

// Targets may be drawn by another camera than the flying light.
Vector3 BattleHudControllerUI_R50::CalcTargetPosition(const Ref<Component>& target, const Ref<SceneObject>& flyObj)
{
    if (!target) return {};
    Ref<Component> aim = target;
    // Aims at the part the player sees, the fill bar of a tile or the graphic of a button, instead
    // of the whole object.
    if (const Ref<AbilityFillTileScript> tile = As<AbilityFillTileScript>(target); tile && tile->FillBar) aim = tile->FillBar;
    else if (const Ref<Button> button = As<Button>(target); button && button->targetGraphic) aim = button->targetGraphic;
    const Transform& place = aim->GetTransform();
    const auto* rect = dynamic_cast<const RectTransform*>(&place);
    const Vector3 point = rect ? place.ToWorld(Vector3(rect->GetRect().Center())) : place.GetPosition();
    // Without a light there is no second layer to convert to, so the point is returned as it lies
    // in the target's world.
    if (!flyObj) return point;
    // The cameras are searched once and then reused as long as the list is not empty.
    if (activeCameras.empty()) activeCameras = FindEvery<Camera>();
    const Ref<Camera> from = ZQXUtils::FindCameraForLayer(aim->GetObject().GetLayer(), activeCameras);
    const Ref<Camera> to = ZQXUtils::FindCameraForLayer(flyObj->GetLayer(), activeCameras);
    // The point goes through the screen: the target's camera turns it into a screen position, and
    // the light's camera turns that back into a world position in its own view. With one common
    // camera, or if either is missing, the point stays as it is.
    return from && to && from != to ? to->ScreenToWorld(from->WorldToScreen(point)) : point;
}

bool BattleHudControllerUI_R50::GenericFlyFX(const Ptr<PlayerState>& player, Vector3 startPos, const Ref<Transform>& target,
    GemType matchGemType, FlightCallback done, Any param, const Ref<SceneObject>& flyFxTemplate)
{
    const Ref<SceneObject> effect = flyFxTemplate ? flyFxTemplate : FlyFxTemplate();
    // False means that nothing was started and done will not be called, so a caller counts a
    // flight only on true.
    if (!player || !effect || !target) return false;
    const Ref<SceneObject> light = SpawnAt(effect, startPos);
    SetGemColor(light, matchGemType);
    // The multiplier 0 and the missing spark make this a flight for show; what its landing means
    // is left to done. If SpawnAt made no light, the routine still runs and calls done on time.
    StartRoutine(MoveFlyFX(light, matchGemType, target, 0, false, startPos, std::move(done), std::move(param)));
    return true;
}

void BattleHudControllerUI_R50::ShowAttackFinish(const Ref<Transform>& target)
{
    if (!target || (lkGame && lkGame->disableFX)) return;
    // The burst has to exist before its final place can be worked out, because CalcTargetPosition
    // needs its layer to find the camera.
    if (const Ref<SceneObject> burst = SpawnAt(AttackFinishFXTemplate, target->GetPosition()))
        burst->GetTransform().SetPosition(CalcTargetPosition(target, burst));
}

Ref<HeroPortraitScript> BattleHudControllerUI_R50::GetHeroPortrait(int allPlayersIndex) const
{
    return HeroPortraits.Find([=](const Ref<HeroPortraitScript>& one) { return one && one->allPlayersIndex == allPlayersIndex; });
}

BattleHudControllerUI_R50::Cell BattleHudControllerUI_R50::GetMainGemInMatch(const GemMatchLogic_R50& match, GemType matchGemType) const
{
    return match.matches.Find([=](const Cell& cell) {
        // Takes the first gem of the match's type with a counter above 0. A rainbow match has no
        // main gem, whatever its cells hold.
        return cell && cell->block && cell->block->gemType == matchGemType && matchGemType != GemType::Rainbow && cell->block->counter > 0;
    });
}

// ---- Colours

Routine BattleHudControllerUI_R50::InitGemColors()
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    // Types without a blank texture get no entry. Without the sprite holder the others are white.
    for (const Ptr<GemData>& gem : GemDataManager::Instance().GetDatabase())
        if (!gem->TexturePath_Blank.empty())
            gemColors.Set(gem->BlockColor, sprites ? sprites->GetGemColor(gem->BlockColor) : Color(1, 1, 1, 1));
    // Set after the loop, so rainbow is white whatever the database gave it.
    gemColors.Set(GemType::Rainbow, Color(1, 1, 1, 1));
    co_await NextFrame();
    // Raised one frame after the colours are filled in, so whoever sees the flag finds them
    // complete.
    initialized = true;
}

static void Tint(const Ref<SceneObject>& effect, const Color& color)
{
    if (!effect) return;
    // Inactive particle systems are included, so that those switched on later start in the right
    // colour.
    for (const Ref<Particles>& particles : effect->GetComponentsBelow<Particles>(Inactive::Include)) particles->SetStartColor(color);
}

void BattleHudControllerUI_R50::SetGemColor(const Ref<SceneObject>& effect, GemType gemType) { Tint(effect, GetGemColor(gemType)); }

void BattleHudControllerUI_R50::SetVFXColor(const Ref<SceneObject>& effect, int index)
{
    // The index is a gem type's place in FX_Color_List; a type beyond the list is left white.
    Tint(effect, index >= 0 && index < FX_Color_List.Count() ? FX_Color_List[size_t(index)] : Color(1, 1, 1, 1));
}

Color BattleHudControllerUI_R50::GetGemColor(GemType gemType) const
{
    const Color* color = gemColors.Find(gemType);
    return color ? *color : Color(1, 1, 1, 1);
}

// ---- Counters of combos and gems, one for each side

static void ShowCount(const BattleHudControllerUI_R50::ComboCounterInfo& counter, int tween)
{
    // Higher counts share the last tween: with three tweens a request for 4 plays number 2. An
    // empty list gives -1 and plays nothing.
    const int last = counter.tweenControllers.Count() - 1;
    if (last >= 0) PlayTween(counter.tweenControllers[size_t(std::min(last, tween))]);
}

static void HideCount(const List<BattleHudControllerUI_R50::ComboCounterInfo>& counters, bool (&shown)[2], int side)
{
    // The order of the tests matters: side is checked before it indexes shown, and the flag is
    // cleared there and then. A second call finds it false and does not play the hiding tween
    // again.
    if (side < 0 || side > 1 || !std::exchange(shown[side], false) || side >= counters.Count()) return;
    PlayTween(counters[size_t(side)].hideTweenController);
}

void BattleHudControllerUI_R50::ShowComboCounter(int playerIndex, int comboCount)
{
    // The limit of 2 is the length of the array of flags, however many counters are set up.
    if (comboCount < 1 || playerIndex < 0 || playerIndex >= std::min(ComboCounters.Count(), 2)) return;
    const ComboCounterInfo& counter = ComboCounters[size_t(playerIndex)];
    // The tween plays at every new combo, and the first combo uses tween 0. Its label stays
    // hidden, so the text begins with x2.
    ShowCount(counter, comboCount - 1);
    Switch(counter.label, comboCount > 1);
    Write(counter.label, Format("x{0}", comboCount));
    comboCounterShown[playerIndex] = true;
}

void BattleHudControllerUI_R50::ShowGemCounter(int playerIndex, int gemCount)
{
    if (gemCount < 1 || playerIndex < 0 || playerIndex >= std::min(GemCounters.Count(), 2)) return;
    const ComboCounterInfo& counter = GemCounters[size_t(playerIndex)];
    // Only the first count after hiding plays a tween; later ones just change the number. The
    // index is the count itself, so one gem plays tween 1 if there is one.
    if (!std::exchange(gemCounterShown[playerIndex], true)) ShowCount(counter, gemCount);
    Switch(counter.label, true);
    Write(counter.label, NumberText(gemCount));
}

void BattleHudControllerUI_R50::HideComboCounter(int playerIndex) { HideCount(ComboCounters, comboCounterShown, playerIndex); }
void BattleHudControllerUI_R50::HideGemCounter(int playerIndex) { HideCount(GemCounters, gemCounterShown, playerIndex); }

void BattleHudControllerUI_R50::HideComboCounters()
{
    for (int side : {0, 1}) HideComboCounter(side);
}

void BattleHudControllerUI_R50::HideGemCounters()
{
    for (int side : {0, 1}) HideGemCounter(side);
}
