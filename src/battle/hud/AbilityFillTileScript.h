#pragma once
#include "engine/animation/Curve.h"
#include "engine/core/Completion.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

#include <optional>

class AbilityPopupController;
class AbilityState;
class AudioClip;
class Button;
class Image;
class Material;
class Text;
class UITweenController;

// One move with its meter: a tile of a side's tray, or a card of the popup that tells about the moves.
class AbilityFillTileScript : public Component {
    COMPONENT(AbilityFillTileScript, Component)
public:
    void Init(const Ptr<AbilityState>& ability, int slot, int playerIndex, bool enableButton, bool forAbilityPopup);
    void UpdateFillImage(); // as the move stands, at once
    void SetTargetValue(float value);
    void DecrementTargetValue(float value) { SetTargetValue(mTargetValue - value); }
    void Use(bool snapMeterToZero);
    void UpdateSuppressionCountDown() {}
    bool CanBeUsed() const; // only once its bar has visibly filled
    void Select(bool animate) { SetSelected(true, animate); }
    void Unselect(bool animate) { SetSelected(false, animate); }
    void UpdateAbilityReady(bool animate);
    void ShowMoveLevel();
    void ShowToolTip(bool show);
    void ShowFillTextEffect_R33(int amount);
    Routine PlayUseAnimation(Completion<> done, bool isOpponent);
    Routine FocusUsingAbilityTile(bool isFocus);
    void RefreshFreezeMove();
    void PopulateReduceArrow();
    void DisplaceDisplayAnimations();
    void OnAbilityButtonPressed();
    static Ref<AbilityPopupController> mAbilityPopop();

    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

    static constexpr float scaleWhenUse = 1.5f, riseWhenUse = 65;

    Ref<UITweenController> AbilityReadyShowTween, AbilityReadyHideTween;
    Ref<UITweenController> AbilityReadyShowTween_AbilityPopup, AbilityReadyHideTween_AbilityPopup;
    Ref<UITweenController> AbilityUseTween, AbilityDepletedTween, AbilityChargeTween;
    Ref<Transform> AbilityReadyGroup;                                     // its pictures take the colour of the move
    Ref<Transform> abilityChargeGroup_HighRes, abilityChargeGroup_LowRes; // one of them stays, as the device can
    List<Ref<Image>> AbilityChargeImages;                                 // take the colour of what charges
    Ref<Image> FillBar, AbilityIconImage, AbilityMoveImage;
    Ref<SceneObject> NotAvailableGroup;    // for a slot without a move
    Ptr<Material> NotReadyAbilityMaterial; // grey by its "_Saturation"
    Ptr<AudioClip> AbilityUseSound;
    Ref<Button> button;
    Ref<UITweenController> showHighlightTween, hideHighlightTween, shakeShowTween;
    Ref<Image> GemImage; // with the two texts it stands on the bar of a tray's tile
    Ref<Text> MoveNameText, ChargeText;
    Ref<SceneObject> MoveLevelObj;
    Ref<Text> MoveLevelText;
    List<Ref<SceneObject>> DisplacedTweensForBattle; // their tweens begin one tile after the other
    Ref<Transform> TooltipRoot;
    Ref<Text> TooltipText;
    Ref<UITweenController> ShowTooltipTween, HideTooltipTween;
    Curve useTileJumpCurve; // may be empty
    Ref<Transform> FlyingTarget;
    Ref<SceneObject> ReduceArrowGO; // something of the other side weakens the move
    Ref<SceneObject> txtFXRoot, txtFXTemplate, freezeGO;
    bool forceUpdateFillBar = false;

    Ptr<AbilityState> Ability; // none for an empty slot
    int Slot = 0;
    int playerIndex = 0;
    bool forAbilityPopup = false;
    float FillThreshold = 0; // the whole meter
    float mTargetValue = 0, mDisplayedValue = 0;

private:
    Color MoveColor(bool bright) const;
    void ShowMove();
    void ShowFill();
    void SetSelected(bool select, bool animate);
    void StepReady();
    void StepTrayLook();
    void TakeRestPose();
    void PlaceTooltip();

    std::optional<bool> m_selected, m_popupReady; // none until they are first shown
    bool mIsWaitingTrigger = false;               // it has been shown as ready
    bool abilityTrayReady = false;                // the side may use its moves
    bool toolTipShown = false;
    Ref<SceneObject> tooltipObj; // keeps the tooltip over all cards
    List<float> m_tweenDelays;   // as the template has them
    std::optional<Vector3> m_restPosition;
    Vector3 m_restScale;
    std::string m_shownCharge;
};
