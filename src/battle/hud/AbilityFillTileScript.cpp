#include "battle/hud/AbilityFillTileScript.h"

#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXResourceManager.h"
#include "battle/board/UITextFly_R33.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/AbilityTrayScript.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/HudParts.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/BuffData.h"
#include "battle/rules/TriggerScriptData.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Find.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Mask.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"
#include "ui/tweens/UITweener.h"

static const Color kWhite(1, 1, 1, 1), kGrey(0.5f, 0.5f, 0.5f, 1);
static constexpr float kDelayOfSlot = 0.2f;                         // s from one card to the next
static constexpr float kPause = 0.3f, kDrain = 0.3f, kRest = 0.35f; // s of a move's use

DESCRIBE(AbilityFillTileScript)
{
    FIELDS(AbilityReadyShowTween, AbilityReadyHideTween, AbilityReadyShowTween_AbilityPopup, AbilityReadyHideTween_AbilityPopup,
        AbilityUseTween, AbilityDepletedTween, AbilityChargeTween, AbilityReadyGroup, abilityChargeGroup_HighRes, abilityChargeGroup_LowRes,
        AbilityChargeImages, FillBar, AbilityIconImage, AbilityMoveImage, NotAvailableGroup, button, showHighlightTween, hideHighlightTween,
        shakeShowTween, GemImage, MoveNameText, ChargeText, MoveLevelObj, MoveLevelText, DisplacedTweensForBattle, TooltipRoot, TooltipText,
        ShowTooltipTween, HideTooltipTween, useTileJumpCurve, FlyingTarget, ReduceArrowGO, txtFXRoot, txtFXTemplate, freezeGO)
    OPTIONAL_FIELDS(NotReadyAbilityMaterial, AbilityUseSound, forceUpdateFillBar)
}

Ref<AbilityPopupController> AbilityFillTileScript::mAbilityPopop() { return AbilityPopupController::Instance(); }

static Ptr<AbilityData> RowOf(const Ptr<AbilityState>& move) { return move && move->Item ? move->Item->Form : nullptr; }
static Color Halved(const Color& color) { return {color.r * 0.5f, color.g * 0.5f, color.b * 0.5f, color.a}; }
static float Share(float value, float whole) { return whole != 0 ? value / whole : 0; }

// ---- Which move it shows

void AbilityFillTileScript::Init(const Ptr<AbilityState>& ability, int slot, int side, bool enableButton, bool isForPopup)
{
    if (!NotReadyAbilityMaterial) {
        NotReadyAbilityMaterial = New<Material>("Grey");
        NotReadyAbilityMaterial->SetFloat("_Saturation", 0.3f);
    }
    playerIndex = side;
    Ability = ability;
    m_selected = m_popupReady = std::nullopt;
    Unselect(false);
    forAbilityPopup = isForPopup;
    if (slot == -1) LogWarning("in battle, the movetile has to be populated with slot number");
    Slot = slot;
    if (forAbilityPopup && TooltipRoot && !tooltipObj && mAbilityPopop()) {
        tooltipObj = SceneObject::MakeUI(GetObject().GetName() + "_ToolTip", &mAbilityPopop()->GetObject());
        tooltipObj->GetTransform().SetLocalEulerAngles({1, 1, 1});
        TooltipRoot->GetObject().SetParent(tooltipObj);
    }
    DisplaceDisplayAnimations();
    Switch(NotAvailableGroup, !Ability);
    if (!Ability) return;

    mTargetValue = mDisplayedValue = float(Ability->CostFilled);
    FillThreshold = float(Ability->GetLinkBasedCost());
    const Ref<Transform> unused = ZQXLODManager::IsLowEndDevice() ? abilityChargeGroup_HighRes : abilityChargeGroup_LowRes;
    if (unused) DestroySoon(&unused->GetObject());
    ShowMove();
    ShowFill();
    if (button && enableButton) button->SetComponentEnabled(true);
    if (const Ref<SceneObject> highlight = forAbilityPopup ? nullptr : FindChild(GetObject(), "Root1/Root2/Highlight"))
        highlight->SetActive(false);
    PopulateReduceArrow();
    RefreshFreezeMove();
}

void AbilityFillTileScript::ShowMove()
{
    const Ptr<AbilityData> row = RowOf(Ability);
    if (!row) return; // an empty slot
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (AbilityReadyGroup && sprites)
        for (const Ref<Image>& image : AbilityReadyGroup->GetComponentsBelow<Image>(Inactive::Include))
            image->SetColor(sprites->GetGemColor(row->CType()));
    if (AbilityMoveImage) {
        if (forAbilityPopup) AbilityMoveImage->SetMaterial(CanBeUsed() ? nullptr : NotReadyAbilityMaterial);
        if (sprites) AbilityMoveImage->SetSprite(sprites->GetMoveCardFameSprite(row->CType()));
    }
    if (AbilityIconImage) {
        if (const std::string path = row->MoveCardIconTexture(); !path.empty())
            if (const Ptr<Sprite> icon = ZQXResourceManager::LoadResource<Sprite>(path)) AbilityIconImage->SetSprite(icon);
        // The opponent's tray is laid out the other way round.
        const bool mirrored = playerIndex == 1 && !forAbilityPopup;
        Transform& place = AbilityIconImage->GetTransform();
        EngineExtensions::SetLocalScaleX(place, std::abs(place.GetLocalScale().x) * (mirrored ? -1 : 1));
    }
    if (GemImage && sprites) GemImage->SetSprite(sprites->GetGemSprite(row->CType()));
    Write(MoveNameText, row->Name());
    if (FillBar) {
        FillBar->SetColor(MoveColor(!forAbilityPopup || CanBeUsed()));
        Switch(FillBar, true);
    }
}

Color AbilityFillTileScript::MoveColor(bool bright) const
{
    const Ptr<AbilityData> row = RowOf(Ability);
    const Color color = row ? row->GetGemColor() : kWhite;
    return bright ? color : Halved(color);
}

// Cards of a popup come in one after the other. The delay counts from that of the template, however often it opens.
void AbilityFillTileScript::DisplaceDisplayAnimations()
{
    size_t place = 0;
    for (const Ref<SceneObject>& object : DisplacedTweensForBattle) {
        if (!object) continue;
        for (const Ref<UITweener>& tween : object->GetComponents<UITweener>()) {
            if (place == m_tweenDelays.size()) m_tweenDelays.Add(tween->delay);
            tween->delay = m_tweenDelays[place++] + float(Slot) * kDelayOfSlot;
        }
        PlayTween(object->GetComponent<UITweenController>());
    }
}

void AbilityFillTileScript::ShowMoveLevel()
{
    if (!MoveLevelObj || !MoveLevelText || !Ability || !Ability->Item) return;
    MoveLevelObj->SetActive(true);
    MoveLevelText->SetText(Grouped(Ability->Item->AbilityLevel()));
}

void AbilityFillTileScript::RefreshFreezeMove() { Switch(freezeGO, Ability && Ability->isFreezeMove()); }

// Something of the other side makes this move weaker.
static bool IsWeakened(const AbilityState& move, const PlayerState& combatant)
{
    const Ref<BoostController> boosts = BoostController::Instance();
    const Ptr<AbilityData> row = move.Item ? move.Item->Form : nullptr;
    const Ptr<TriggerScriptData> script = row ? row->triggerScriptData() : nullptr;
    if (!boosts || !script) return false;
    const Ptr<BuffData> weaker = boosts->GetOpponentReduceModifiedGemStrengthBuff(combatant, GemModifier::None, true);
    if (weaker && weaker->durationLeftInBattle > 0 && script->IsAffectByReduceModGemStrengBuff(weaker->ModGemType)) return true;
    if (script->IsSubmissionTriggerScript() && boosts->GetOpponentReduceSubmissionMoveDurationhBuff(combatant)) return true;
    return script->IsSCGAbilityScript() && (boosts->GetSCGTurnChangeAfterOpponentBuff(combatant, BuffEffectType::ReduceMoveSCGTurn_Opp) ||
                                               boosts->GetSCGTurnChangeAfterOpponentBuff(combatant, BuffEffectType::IncMoveSCGTurn_Opp));
}

void AbilityFillTileScript::PopulateReduceArrow()
{
    if (!ReduceArrowGO) return;
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(ToPlayerType(playerIndex));
    ReduceArrowGO->SetActive(Ability && combatant && IsWeakened(*Ability, *combatant));
}

// ---- The meter

void AbilityFillTileScript::ShowFill()
{
    if (FillBar) FillBar->SetFillAmount(Share(mDisplayedValue, FillThreshold));
    if (!ChargeText) return;
    const int charge = ToInt(mDisplayedValue), whole = ToInt(FillThreshold);
    const bool isFull = whole > 0 && charge >= whole;
    const std::string text = isFull ? "<color=@amber>" + ZQXLocalization::Get("!!BATTLE_MOVE_READY") + "</color>"
                                    : std::to_string(charge) + " / " + std::to_string(whole);
    if (m_shownCharge != text) ChargeText->SetText(m_shownCharge = text);
}

void AbilityFillTileScript::UpdateFillImage()
{
    if (!Ability) return;
    mTargetValue = mDisplayedValue = float(Ability->CostFilled);
    FillThreshold = float(Ability->GetLinkBasedCost());
    ShowFill();
}

void AbilityFillTileScript::SetTargetValue(float value) { mTargetValue = std::clamp(value, 0.0f, std::max(FillThreshold, 0.0f)); }

void AbilityFillTileScript::Use(bool snapMeterToZero)
{
    mTargetValue = 0;
    if (!snapMeterToZero) return;
    mDisplayedValue = 0;
    ShowFill();
}

bool AbilityFillTileScript::CanBeUsed() const
{
    if (!Ability || FillThreshold == 0 || mDisplayedValue < FillThreshold || !Ability->CanBeUsed()) return false;
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(PlayerType(playerIndex));
    return combatant && combatant->IsAbilityEligible(*Ability);
}

void AbilityFillTileScript::OnFrame()
{
    if (!Ability) return;
    if (FillBar && (mDisplayedValue != mTargetValue || forceUpdateFillBar)) {
        const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
        const float speed = hud ? hud->FillBarTickSpeed : 0;
        mDisplayedValue = speed > 0 ? EngineExtensions::TickTowards(mDisplayedValue, mTargetValue, speed, speed * 3) : mTargetValue;
        FillThreshold = float(Ability->GetMaxFillAmount());
        ShowFill();
    }
    if (forAbilityPopup) return PlaceTooltip();
    StepReady();
    StepTrayLook();
}

void AbilityFillTileScript::StepReady()
{
    const bool isReady = CanBeUsed();
    if (std::exchange(mIsWaitingTrigger, isReady) == isReady) return;
    PlayTween(isReady ? AbilityReadyShowTween : AbilityReadyHideTween);
    if (isReady && abilityTrayReady && AbilityMoveImage) AbilityMoveImage->SetMaterial(nullptr); // grey since it was used last
}

// While its side is held, the whole tray is grey.
void AbilityFillTileScript::StepTrayLook()
{
    const Ptr<PlayerState> combatant = LKGame_R50::InRing(PlayerType(playerIndex));
    const bool isFree = combatant && !combatant->pinned && !combatant->inSubmission;
    if (std::exchange(abilityTrayReady, isFree) == isFree) return;
    for (const Ref<Image>& image : {AbilityIconImage, AbilityMoveImage}) {
        if (!image) continue;
        image->SetColor(isFree ? kWhite : kGrey);
        image->SetMaterial(isFree ? nullptr : NotReadyAbilityMaterial);
    }
    if (FillBar) FillBar->SetColor(MoveColor(isFree));
}

void AbilityFillTileScript::ShowFillTextEffect_R33(int amount)
{
    if (!txtFXRoot || !txtFXTemplate) return;
    const Ref<SceneObject> text = EngineExtensions::InstantiateAsChild(txtFXRoot, txtFXTemplate);
    const Ptr<AbilityData> row = RowOf(Ability);
    if (const Ref<UITextFly_R33> fly = row ? text->GetComponent<UITextFly_R33>() : nullptr)
        fly->Populate(playerIndex, row->CType(), amount);
}

// ---- Cards of the popup

static void PlayOrJump(const Ref<UITweenController>& tween, bool animate)
{
    if (!tween) return;
    tween->Play();
    if (!animate) tween->End();
}

void AbilityFillTileScript::SetSelected(bool select, bool animate)
{
    if (m_selected != select) {
        m_selected = select;
        const Ref<UITweenController> tween = select ? showHighlightTween : hideHighlightTween;
        if (tween && (select ? tween->GetObject() : GetObject()).IsActive()) PlayOrJump(tween, animate);
        for (const Ref<Image>& image : {AbilityIconImage, AbilityMoveImage})
            if (image) image->SetColor(select ? kWhite : kGrey);
    }
    UpdateAbilityReady(animate);
}

void AbilityFillTileScript::UpdateAbilityReady(bool animate)
{
    if (!forAbilityPopup) return;
    const bool isReady = m_selected == true && CanBeUsed();
    if (m_popupReady == isReady) return;
    m_popupReady = isReady;
    PlayOrJump(isReady ? AbilityReadyShowTween_AbilityPopup : AbilityReadyHideTween_AbilityPopup, animate);
}

// It hangs above all cards, but stands on its own, which may still be on the way to its place.
void AbilityFillTileScript::PlaceTooltip()
{
    if (!toolTipShown || !tooltipObj || !TooltipRoot) return;
    const RectTransform::Corners corners = GetObject().GetRectTransform().GetWorldCorners();
    TooltipRoot->SetPosition((corners.topLeft + corners.topRight) * 0.5f);
}

void AbilityFillTileScript::ShowToolTip(bool show)
{
    if (std::exchange(toolTipShown, show) == show) return;
    if (!show) return PlayTween(HideTooltipTween);
    const std::string text = ZQXLocalization::Get("!!CANT_USE_ABILITY_WHEN_PINNED_OR_SUBMITTED");
    if (ShowTooltipTween && TooltipText) {
        TooltipText->SetText(text);
        ShowTooltipTween->Play();
    } else if (const Ref<SimplePopupController> popup = SimplePopupController::Instance()) {
        popup->ShowMessage("", text);
    }
}

void AbilityFillTileScript::OnAbilityButtonPressed()
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (game && game->isAutoPlay) {
        if (hud && hud->autoplayUI) hud->autoplayUI->Shake();
        return;
    }
    if (IsBattleBusy()) return;
    const Ref<AbilityPopupController> popup = mAbilityPopop();
    if (!Ability) {
        PlayErrorSound();
    } else if (hud && popup) {
        hud->mSelectedSlot = Slot;
        popup->UpdateCardInfo(Slot);
        popup->RefreshOverlayForAll();
    }
    if (popup) popup->SetSelectedTile(this, true);
}

// ---- The use of a move

void AbilityFillTileScript::TakeRestPose()
{
    if (m_restPosition) return;
    const Transform& slot = GetObject().GetParent()->GetTransform();
    m_restPosition = slot.GetLocalPosition();
    m_restScale = slot.GetLocalScale();
}

namespace {
// A slot that has grown lies over both of its neighbours.
class LiftedSlot {
public:
    explicit LiftedSlot(SceneObject& slot) : m_canvas(&slot.GetOrAddComponent<Canvas>())
    {
        const Ref<Canvas> hud = m_canvas->GetRootCanvas();
        m_canvas->SetSortingLayer(hud->GetSortingLayer());
        m_canvas->SetSortingOrder(hud->GetSortingOrder() + 1);
        m_canvas->SetSortsItself(true);
    }
    LiftedSlot(const LiftedSlot&) = delete;
    ~LiftedSlot()
    {
        if (m_canvas) m_canvas->SetSortsItself(false);
    }

private:
    Ref<Canvas> m_canvas;
};
} // namespace

Routine AbilityFillTileScript::PlayUseAnimation(Completion<> done, bool isOpponent)
{
    ShowFillTextEffect_R33(-ToInt(FillThreshold));
    if (GetObject().GetParent()) TakeRestPose();
    std::optional<LiftedSlot> lifted;
    if (isOpponent && GetObject().GetParent()) lifted.emplace(*GetObject().GetParent());
    if (isOpponent) co_await FocusUsingAbilityTile(true);

    Ptr<Material> grey;
    const float saturation = NotReadyAbilityMaterial ? NotReadyAbilityMaterial->GetFloat("_Saturation") : 1;
    if (NotReadyAbilityMaterial && AbilityMoveImage) {
        grey = NotReadyAbilityMaterial->Copy();
        grey->SetFloat("_Saturation", 1);
        AbilityMoveImage->SetMaterial(grey);
    }
    if (AbilityUseTween) {
        AbilityUseTween->Play();
        PlaySound(AbilityUseSound);
        co_await Seconds(kPause);
    }
    for (float elapsed = 0; elapsed <= kDrain;) {
        elapsed += Clock::GameDelta();
        const float part = std::min(elapsed / kDrain, 1.0f);
        mTargetValue = mDisplayedValue = FillThreshold * (1 - part);
        ShowFill();
        if (grey) grey->SetFloat("_Saturation", 1 + (saturation - 1) * part);
        co_await NextFrame();
    }
    co_await Seconds(kRest);
    if (isOpponent) co_await FocusUsingAbilityTile(false);
    lifted.reset();
    done();
}

// A move that has the tray for itself is as wide as the screen, and cannot grow.
static float GrowthWithin(const Transform& slot, const Ref<AbilityTrayScript>& tray, float growth)
{
    const float width = slot.GetObject().GetRectTransform().GetSize().x;
    return tray && width > 0 ? std::clamp(tray->GetObject().GetRectTransform().GetSize().x / width, 1.0f, growth) : growth;
}
// How far a slot that grows must move to stay within its tray, and so on the screen.
static float WayInwards(const Transform& slot, const Ref<AbilityTrayScript>& tray, float growth)
{
    if (!tray) return 0;
    const Rect room = tray->GetObject().GetRectTransform().GetRect();
    const float middle = tray->GetTransform().ToLocal(slot.GetPosition()).x;
    const float half = std::min(slot.GetObject().GetRectTransform().GetSize().x * growth, room.width) / 2;
    return std::clamp(middle, room.x + half, room.Right() - half) - middle;
}

// It rises and grows, so that everybody sees what the opponent does, or auto-play.
Routine AbilityFillTileScript::FocusUsingAbilityTile(bool isFocus)
{
    if (!GetObject().GetParent()) co_return;
    TakeRestPose();
    Transform& slot = GetObject().GetParent()->GetTransform();
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const Ref<AbilityTrayScript> tray = hud ? At(hud->AbilityTrays, playerIndex) : nullptr;

    const float length = isFocus ? 0.5f : 0.3f, rise = length * 2 / 3;
    const Vector3 start = slot.GetLocalPosition(), startScale = slot.GetLocalScale();
    const float growth = GrowthWithin(slot, tray, scaleWhenUse);
    const Vector3 scale = m_restScale * (isFocus ? growth : 1);
    const Vector3 end = isFocus ? *m_restPosition + Vector3(WayInwards(slot, tray, growth), riseWhenUse, 0) : *m_restPosition;
    float elapsed = 0;
    for (; elapsed <= rise; elapsed += Clock::GameDelta()) {
        const float part = elapsed / rise, height = useTileJumpCurve.IsEmpty() ? part : useTileJumpCurve.At(part);
        slot.SetLocalPosition({start.x + (end.x - start.x) * part, start.y + (end.y - start.y) * height, start.z});
        co_await NextFrame();
    }
    for (; elapsed <= length; elapsed += Clock::GameDelta()) {
        slot.SetLocalScale(startScale + (scale - startScale) * std::clamp((elapsed - rise) / (length - rise), 0.0f, 1.0f));
        co_await NextFrame();
    }
    slot.SetLocalPosition(end);
    slot.SetLocalScale(scale);
}

// ---- Life

void AbilityFillTileScript::OnFirstFrame()
{
    if (button) button->clicked += Bind(this, &AbilityFillTileScript::OnAbilityButtonPressed);
    if (const Ref<SceneObject> frame = FindChild(GetObject(), "Root1/Root2/Image_MoveFrame/Mask"))
        if (const Ref<Mask> mask = frame->GetComponent<Mask>()) DestroySoon(mask);
}

void AbilityFillTileScript::OnDestroyed() { DestroySoon(tooltipObj); }
