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
    if (effect) DestroySoon(effect);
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
    replace(m_sprite, holder->GetGemSprite(row->BlockColor));
    replace(m_shadow, holder->GetIconGemShadowSprite(row->BlockColor));
    replace(m_blank, holder->GetBlankGemSprite(row->BlockColor));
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
    const bool isBlank = gemModifier != GemModifier::None && !path.empty() && m_blank;
    ShowPicture(blockImage, isBlank ? m_blank : m_sprite);
    Switch(blockShadowImage, bool(m_shadow));
    if (blockShadowImage && m_shadow) blockShadowImage->SetSprite(m_shadow);

    if (modifierImage) {
        const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
        const bool isHiddenTrap = gemModifier == GemModifier::Trap && ownerPlayerIndex >= 1;
        std::string iconPath = path;
        if (isHiddenTrap) iconPath = gemModifierData && board && board->debugShowOppTrap ? gemModifierData->GetTexturePath(0, counter) : "";
        const Ptr<Sprite> icon = iconPath.empty() ? nullptr : ZQXResourceManager::LoadResource<Sprite>(iconPath);
        if (forceSet || icon != m_modifierSprite)
            ShowIcon(icon, shadowPath.empty() ? nullptr : ZQXResourceManager::LoadResource<Sprite>(shadowPath));
    }
    if (!submissionModifier) return;
    const bool holds = gemModifier == GemModifier::Submission;
    if (holds && !std::exchange(m_hasSubmissionEffect, true)) PlaceEffect(submissionIndicatorVFX, submissionModifier);
    submissionModifier->SetActive(holds);
}

void PZGameBlockUI_R50::ShowIcon(const Ptr<Sprite>& icon, const Ptr<Sprite>& shadow)
{
    if (m_icon) DestroyGemModifierFX();
    RemoveIcon();
    m_modifierSprite = icon;
    Remove(m_scgIdle);
    if (!icon) return;

    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    if (holder && gemModifier != GemModifier::SuperCountdown) {
        if (const Effect made = PlaceEffect(holder->GetGemModifierIconPrefab(gemModifier)))
            m_icon = made->GetComponent<PZGameGemModifierIcon>();
        if (m_icon) {
            m_icon->SetSprite(icon, true);
            m_icon->SetShadow(shadow, gemType);
        }
    }
    if (isFreezeGem) SetupUIFreeze();
    else if (holder) ShowModifierEffects(*holder);
}

void PZGameBlockUI_R50::RemoveIcon()
{
    if (m_icon) DestroySoon(&m_icon->GetObject());
    m_icon = nullptr;
    m_modifierSprite = nullptr;
}

void PZGameBlockUI_R50::ShowModifierEffects(const SharedSpritesHolder& holder)
{
    DestroyGemModifierFX();
    const Effect initiate = holder.GetGemModifierInitiateFXPrefab(gemModifier);
    m_initiateEffect = PlaceEffect(initiate);
    Effect idle = holder.GetGemModifierIdleFXPrefab(gemType);
    if (IsSnowfallGem(gemModifier)) idle = holder.GetSnowfallGemFXPrefab();
    else if (IsSmokeGem(gemModifier)) idle = holder.GetSmokeGemFXPrefab();
    else if (gemModifier == GemModifier::SuperCountdown) {
        ClearSCGParams();
        SpawnInitialSCGVFX(ownerPlayerIndex);
        idle = initiate;
    }
    m_idleEffect = PlaceEffect(idle);
}

void PZGameBlockUI_R50::DestroyGemModifierFX()
{
    Remove(m_initiateEffect);
    Remove(m_idleEffect);
}

void PZGameBlockUI_R50::SetupUIFreeze()
{
    const Ref<SharedSpritesHolder> holder = SharedSpritesHolder::Instance();
    if (!holder) return;
    if (gemModifier != GemModifier::SuperCountdown && !m_scgAnimator) {
        DestroyGemModifierFX();
        UpdateGemText();
        if (gemModifier != GemModifier::Blast) m_initiateEffect = PlaceEffect(holder->GetGemModifierInitiateFXPrefab(gemModifier));
    } else {
        Remove(m_idleEffect);
    }
    m_idleEffect = PlaceEffect(holder->GetGemFreezeIdleFXPrefab(ownerFreezeIndex == 1));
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
    if (gemModifier == GemModifier::SuperCountdown && m_scg) m_scg->SetSCGCountdownLabel(number);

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
    const Color turn{m_turnColorScale, m_turnColorScale, m_turnColorScale, 1};
    if (m_ownColors.size() != imagesToColorize.size()) {
        m_ownColors.clear();
        for (const Ref<Image>& image : imagesToColorize) m_ownColors.Add(image ? image->GetColor() : Color());
    }
    for (size_t i = 0; i < imagesToColorize.size(); ++i)
        if (imagesToColorize[i]) imagesToColorize[i]->SetColor(m_ownColors[i] * cell * turn);
}

// ---- Super-countdown gems

void PZGameBlockUI_R50::ClearSCGParams()
{
    Remove(m_initiateEffect);
    Remove(m_scgIdle);
    m_scg = nullptr;
    m_scgAnimator = nullptr;
}

void PZGameBlockUI_R50::SpawnInitialSCGVFX(int ownerIndex)
{
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGTransitionVFX));
    m_scgIdle = PlaceEffect(EffectOf(&SharedSpritesHolder::SCGIdleVFX));
    m_initiateEffect = PlaceEffect(EffectOf(&SharedSpritesHolder::SCGMain));
    if (!m_initiateEffect) return;
    m_scg = m_initiateEffect->GetComponent<SCGGemController>();
    if (m_scg) {
        m_scg->SetOwner(ownerIndex);
        m_scg->SetSCGCountdownLabel(std::to_string(counter));
    }
    m_scgAnimator = m_initiateEffect->GetComponent<Animator>();
}

void PZGameBlockUI_R50::SpawnSCGTurnCountVFX()
{
    if (!m_scg) return;
    m_scg->StartCountdownLabelAnim();
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGTurnCountVFX));
}

void PZGameBlockUI_R50::SpawnSCGTurnCountEndVFX() { StartRoutine(EndSuperCountdown()); }

Routine PZGameBlockUI_R50::EndSuperCountdown()
{
    if (!m_scg) co_return;
    m_scg->StartCountdownLabelAnim();
    co_await Seconds(0.269);
    if (m_scg) m_scg->HideCountdownLabel();
    if (m_scgAnimator) {
        const bool isUnbroken = scgBreakCount >= 2;
        m_scgAnimator->SetTrigger(isUnbroken ? "NormalEnd" : "BrokenEnd");
        co_await Seconds(isUnbroken ? 0.3 : 0.2);
    }
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGTurnCountEndVFX));
    co_await Seconds(0.169);
    ClearSCGParams();
}

Routine PZGameBlockUI_R50::BreakSuperCountdown()
{
    if (scgBreakCount != 1 || !m_initiateEffect) co_return;
    co_await Seconds(0.868);
    if (!m_initiateEffect || !m_scgAnimator) co_return;
    m_scgAnimator->SetTrigger("BreakSCG");
    PlaceEffect(EffectOf(&SharedSpritesHolder::SCGBreakOnceVFX));
}
