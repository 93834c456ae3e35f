// What a gem looks like: its picture, the icon and effects of its modifier, its numbers.
#include "app/assets/ZQXResourceManager.h"
#include "battle/board/GemPicture.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameGridCellUI_R50.h"
#include "battle/hud/PZGameGemModifierIcon.h"
#include "battle/hud/SCGGemController.h"
#include "battle/rules/GemData.h"
#include "battle/rules/GemModifierData.h"
#include "battle/rules/GemNames.h"
#include "core/EngineExtensions.h"
#include "engine/animation/Animator.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/TemplateParts.h"

using Effect = Ref<SceneObject>;

static Effect EffectOf(Effect SharedSpritesHolder::* effect)
{
    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    return holder ? (*holder).*effect : nullptr;
}

static void Remove(Effect& effect)
{
    DestroySoon(effect);
    effect = nullptr;
}

Ref<SceneObject> PZGameBlockUI_R50::PlaceEffect(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent)
{
    const Ref<SceneObject> place = parent           ? parent
                                   : modifierParent ? modifierParent
                                   : modifierImage  ? modifierImage->GetObject().GetParent()
                                                    : nullptr;
    if (!prefab || !place) return nullptr;
    const Ref<SceneObject> effect = EngineExtensions::InstantiateAsChild(place, prefab);
    Transform& transform = effect->GetTransform();
    transform.SetLocalPosition({});
    transform.SetLocalScale(prefab->GetTransform().GetLocalScale());
    transform.SetLocalRotation(prefab->GetTransform().GetLocalRotation());
    EngineExtensions::ChangeLayer(*effect, GetObject().GetLayer());
    return effect;
}

// ---- Pictures

void PZGameBlockUI_R50::SetupBlockSprites()
{
    const Ptr<GemData> row = GemDataManager::Instance().GetDataByGemType(gemType);
    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    if (!row || !holder) return;
    const auto replace = [](Ptr<Sprite>& sprite, Ptr<Sprite> found) {
        if (found) sprite = std::move(found);
    };
    replace(blockSprite, holder->GetGemSprite(row->BlockColor));
    replace(blockShadowSprite, holder->GetIconGemShadowSprite(row->BlockColor));
    replace(blockSprite_Blank, holder->GetBlankGemSprite(row->BlockColor));
    SetupSprite(false);
}

// At the size of its place on the screen, in whole pixels.
static void ShowPicture(const Ref<Image>& image, const Ptr<Sprite>& picture)
{
    if (!image) return;
    const Ref<Canvas> canvas = image->GetCanvas();
    const float scale = canvas ? canvas->GetScaleFactor() : 1;
    constexpr float kUnits = 80;
    const float pixels = std::round(kUnits * scale);
    image->SetSprite(DrawnFor(picture, int(pixels)));
    image->GetRectTransform().SetSize(Vector2{pixels, pixels} / scale);
}

void PZGameBlockUI_R50::SetupSprite(bool forceSet)
{
    const std::string path = gemModifierData ? gemModifierData->GetTexturePath(ownerPlayerIndex, counter) : "";
    const std::string shadowPath = gemModifierData ? gemModifierData->GetShadowTexturePath(counter) : "";
    const bool isBlank = gemModifier != GemModifier::None && !path.empty() && blockSprite_Blank;
    ShowPicture(blockImage, isBlank ? blockSprite_Blank : blockSprite);
    Switch(blockShadowImage, bool(blockShadowSprite));
    if (blockShadowImage && blockShadowSprite) blockShadowImage->SetSprite(blockShadowSprite);

    if (modifierImage) {
        const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
        const bool isHiddenTrap = gemModifier == GemModifier::Trap && ownerPlayerIndex >= 1;
        std::string iconPath = path;
        if (isHiddenTrap) iconPath = gemModifierData && board && board->debugShowOppTrap ? gemModifierData->GetTexturePath(0, counter) : "";
        const Ptr<Sprite> icon = iconPath.empty() ? nullptr : ZQXResourceManager::LoadResource<Sprite>(iconPath);
        if (forceSet || icon != modifierSprite)
            ShowIcon(icon, shadowPath.empty() ? nullptr : ZQXResourceManager::LoadResource<Sprite>(shadowPath));
    }
    if (!submissionModifier) return;
    const bool holds = gemModifier == GemModifier::Submission;
    if (holds && !std::exchange(hasSubmissionVFX, true)) PlaceEffect(submissionIndicatorVFX, submissionModifier);
    submissionModifier->SetActive(holds);
}

void PZGameBlockUI_R50::ShowIcon(const Ptr<Sprite>& icon, const Ptr<Sprite>& shadow)
{
    if (gemModifierIcon || !icon) DestroyGemModifierFX();
    RemoveIcon();
    modifierSprite = icon;
    Remove(scgIdleVFXObject);

    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    if (holder && icon && gemModifier != GemModifier::SuperCountdown) {
        if (const Effect made = PlaceEffect(holder->GetGemModifierIconPrefab(gemModifier)))
            gemModifierIcon = made->GetComponent<PZGameGemModifierIcon>();
        if (gemModifierIcon) {
            gemModifierIcon->SetSprite(icon, true);
            gemModifierIcon->SetShadow(shadow, gemType);
        }
    }
    if (isFreezeGem) SetupUIFreeze(); // also without a modifier
    else if (holder && icon) ShowModifierEffects(*holder);
}

void PZGameBlockUI_R50::RemoveIcon()
{
    if (gemModifierIcon) DestroySoon(&gemModifierIcon->GetObject());
    gemModifierIcon = nullptr;
    modifierSprite = nullptr;
}

void PZGameBlockUI_R50::ShowModifierEffects(const SharedSpritesHolder& holder)
{
    DestroyGemModifierFX();
    const Effect initiate = holder.GetGemModifierInitiateFXPrefab(gemModifier);
    gemModifierInitiateFX = PlaceEffect(initiate);
    Effect idle = holder.GetGemModifierIdleFXPrefab(gemType);
    if (IsSnowfallGem(gemModifier)) idle = holder.GetSnowfallGemFXPrefab();
    else if (IsSmokeGem(gemModifier)) idle = holder.GetSmokeGemFXPrefab();
    else if (gemModifier == GemModifier::SuperCountdown) {
        ClearSCGParams();
        SpawnInitialSCGVFX(ownerPlayerIndex);
        idle = initiate;
    }
    gemModifierIdleFX = PlaceEffect(idle);
}

void PZGameBlockUI_R50::DestroyGemModifierFX()
{
    Remove(gemModifierInitiateFX);
    Remove(gemModifierIdleFX);
}

void PZGameBlockUI_R50::SetupUIFreeze()
{
    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    if (!holder) return;
    if (gemModifier != GemModifier::SuperCountdown && !scgAnimator) {
        DestroyGemModifierFX();
        UpdateGemText();
        if (gemModifier != GemModifier::Blast) gemModifierInitiateFX = PlaceEffect(holder->GetGemModifierInitiateFXPrefab(gemModifier));
    } else {
        Remove(gemModifierIdleFX);
    }
    gemModifierIdleFX = PlaceEffect(holder->GetGemFreezeIdleFXPrefab(ownerFreezeIndex == 1));
}

// ---- Numbers

static Color LabelColor(const GemModifierData& row, int owner)
{
    if (row.affectedPlayer == AffectedPlayer::Both || (owner != 0 && owner != 1)) return {0, 0, 0, 1};
    const bool helpsOwner =
        (row.affectedPlayer == AffectedPlayer::Owner && owner == 0) || (row.affectedPlayer == AffectedPlayer::Opponent && owner == 1);
    return helpsOwner ? Color(0, 0, 1, 1) : Color(1, 0, 0, 1);
}

void PZGameBlockUI_R50::UpdateGemText()
{
    const std::string number = std::to_string(counter);
    const bool* countsDown = std::get_if<bool>(&gemModifierParam2);
    const bool isCountdown = gemModifier == GemModifier::Countdown || (gemModifier == GemModifier::Submission && countsDown && *countsDown);
    Switch(countdownLabel, isCountdown);
    if (isCountdown) Write(countdownLabel, number);
    if (gemModifier == GemModifier::SuperCountdown && scgGemController) scgGemController->SetSCGCountdownLabel(number);

    bool showsCounter = gemModifier == GemModifier::Multiplier && counter != 1 && counterLabel;
    if (showsCounter && gemModifierData) { // a picture of its own tells how many
        const std::string path = gemModifierData->GetTexturePath(ownerPlayerIndex, counter);
        showsCounter = path.empty() || !ZQXResourceManager::LoadResource<Sprite>(path);
    }
    Switch(counterLabel, showsCounter);
    if (showsCounter) Write(counterLabel, number);

    if (!gemModifierData) return;
    for (const Ref<Text>& label : {counterLabel, countdownLabel})
        if (label) label->SetColor(LabelColor(*gemModifierData, ownerPlayerIndex));
}

// ---- Light of the turn

void PZGameBlockUI_R50::UpdateSpriteColor()
{
    const bool isFaded = gridCell && gridCell->IsFaded() && !gridCell->IsHighlighted();
    const Color cell = isFaded ? Color(0.4f, 0.4f, 0.4f, 0.4f) : Color();
    const Color turn{playerTurnColorScale, playerTurnColorScale, playerTurnColorScale, 1};
    if (origColorsOfImagesToColorize.size() != imagesToColorize.size()) {
        origColorsOfImagesToColorize.clear();
        for (const Ref<Image>& image : imagesToColorize) origColorsOfImagesToColorize.Add(image ? image->GetColor() : Color());
    }
    for (size_t i = 0; i < imagesToColorize.size(); ++i)
        if (imagesToColorize[i]) imagesToColorize[i]->SetColor(origColorsOfImagesToColorize[i] * cell * turn);
}

// ---- Super-countdown gems

void PZGameBlockUI_R50::ClearSCGParams()
{
    Remove(gemModifierInitiateFX);
    Remove(scgIdleVFXObject);
    scgGemController = nullptr;
    scgAnimator = nullptr;
}

void PZGameBlockUI_R50::SpawnInitialSCGVFX(int ownerIndex)
{
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGTransitionVFX));
    scgIdleVFXObject = PlaceEffect(EffectOf(&SharedSpritesHolder::SCGIdleVFX));
    gemModifierInitiateFX = PlaceEffect(EffectOf(&SharedSpritesHolder::SCGMain));
    if (!gemModifierInitiateFX) return;
    scgGemController = gemModifierInitiateFX->GetComponent<SCGGemController>();
    if (scgGemController) {
        scgGemController->SetOwner(ownerIndex);
        scgGemController->SetSCGCountdownLabel(std::to_string(counter));
    }
    scgAnimator = gemModifierInitiateFX->GetComponent<Animator>();
}

void PZGameBlockUI_R50::SpawnSCGTurnCountVFX()
{
    if (!scgGemController) return;
    scgGemController->StartCountdownLabelAnim();
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGTurnCountVFX));
}

void PZGameBlockUI_R50::SpawnSCGTurnCountEndVFX() { StartRoutine(EndSuperCountdown()); }

Routine PZGameBlockUI_R50::EndSuperCountdown()
{
    if (!scgGemController) co_return;
    scgGemController->StartCountdownLabelAnim();
    co_await Seconds(0.269);
    if (scgGemController) scgGemController->HideCountdownLabel();
    if (scgAnimator) {
        const bool isUnbroken = scgBreakCount >= 2;
        scgAnimator->SetTrigger(isUnbroken ? "NormalEnd" : "BrokenEnd");
        co_await Seconds(isUnbroken ? 0.3 : 0.2);
    }
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGTurnCountEndVFX));
    co_await Seconds(0.169);
    ClearSCGParams();
}

Routine PZGameBlockUI_R50::SpawnSCGBreakVFX()
{
    if (scgBreakCount != 1 || !gemModifierInitiateFX) co_return;
    co_await Seconds(0.868);
    if (!gemModifierInitiateFX || !scgAnimator) co_return;
    scgAnimator->SetTrigger("BreakSCG");
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGBreakOnceVFX));
}
