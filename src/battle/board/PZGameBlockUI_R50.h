#pragma once
#include "battle/rules/ParamValue.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AbilityState;
class Animator;
class GemMatchLogic_R50;
class GemModifierData;
class Image;
class PlayerState;
class PZGameGemModifierIcon;
class PZGameGridCellUI_R50;
class SCGGemController;
class SharedSpritesHolder;
class Sprite;
class Text;
class UITweenController;
class ZQXSpring;

// Why a gem leaves the board; steps of the battle server carry the number.
ENUM(DestroyType, None = 0, ColorMatch, Ability, Match4, Directional, Blast)
// Which colours of a gem count as another: any that both have, all of the other, or no more than those. A rainbow gem has all.
ENUM(BlockColorMatchType, MatchAny = 0, MatchAll, ExactMatch)

// One gem on the board: its colour, modifier and owner as the battle server has decided them, its looks, and how it moves.
class PZGameBlockUI_R50 : public Component {
    COMPONENT(PZGameBlockUI_R50, Component)
public:
    using DestroyType = ::DestroyType;
    using Gem = Ref<PZGameBlockUI_R50>;
    using BlockColorMatchType = ::BlockColorMatchType;

    // ---- Colour, modifier, owner
    GemType gemType = GemType::None;
    GemModifier gemModifier = GemModifier::None; // never Freeze, which is a mark of its own
    Ptr<GemModifierData> gemModifierData;        // its row, if that allows the gem's colour
    int ownerPlayerIndex = -1;                   // the side that placed the modifier: 0 the player, 1 the opponent
    int counter = 0;                             // what the modifier counts: turns, strength, how often the gem counts
    int originalModGemStrength = -1;             // before a buff changed it
    ParamValue gemModifierParam1, gemModifierParam2;
    Ptr<AbilityState> gemModifierAbilityState; // the move that gave it its modifier
    bool isFreezeGem = false;
    int ownerFreezeIndex = -1;
    bool createdBySnowfall = false, createdBySmoke = false;
    int scgBreakCount = 2; // hits that a super-countdown gem still takes
    bool IsOnTurnTriggered = false;
    bool isBeingDestroyed = false;
    int realtimeGemDamage = 0; // as the battle server has computed it; 0: it has not

    // What a gem is told to take on.
    struct NewModifier {
        GemModifier modifier = GemModifier::None;
        ParamValue param1 = {}, param2 = {};
        Ptr<AbilityState> ability = nullptr; // the move that brings it
        int owner = -1;                      // below 0: the owner stays
        bool createdBySnowfall = false, createdBySmoke = false;
        bool redraw = true;
    };
    // False when the gem refuses it, and for Freeze, which leaves the modifier as it is.
    bool SetGemModifier(const NewModifier& given);
    // As the effects of runes give it: at its plain value.
    bool SetGemModifier_ForEffect_ChanceCreateGemMod(const NewModifier& given);
    bool CanReceiveGemModifier(GemModifier modifier, bool bySnowfall, bool bySmoke) const;
    void SetCounter(int value);
    void SetOwnerPlayerIndex(int owner);
    bool SetGemOwner(int owner); // with an effect; false when it is the owner already
    void SetColorOverride(std::optional<GemType> color);
    void ChangeGemType(GemType type, bool isFreezeException); // a frozen gem keeps its colour without the exception
    bool ChangeToRandomGemType();
    void FreezeGem();
    void RemoveSubmissionMod(PlayerState& held);

    GemModifier GetGemModifier() const; // None when it does not affect the side that plays
    GemModifier GetGemModifier(int targetPlayerIndex) const;
    GemModifier GetGemModifierForOwner(int ownerIndex) const; // None when the other side owns it
    int GetMultiplier() const;
    float GetInterpolatedParamsValue() const; // between the parameters, by the level of the move
    bool HasOwnership() const;
    static bool CanMatchMultipleColors(GemType type) { return type == GemType::Rainbow; }
    static bool DoBlockColorsMatch(GemType blockColor, GemType tileColor, BlockColorMatchType rule);

    // ---- What it hurts
    std::string GetDamageString(const Ptr<PlayerState>& player) const;
    float CalculateDamage(const Ptr<PlayerState>& player) const;
    static float CalculateDamage(const Ptr<PlayerState>& player, GemType type, int multiplier, int additionalDamageBoostPercent = 0,
        GemModifier modifier = GemModifier::None, bool ignoreGemDamageReduction = false, bool createdBySnowfall = false,
        bool createdBySmoke = false);

    // ---- Its place
    Ref<PZGameGridCellUI_R50> gridCell;
    Callback<const Gem&> destinationReachedCallback; // at the end of a fall
    float delayTime = 0;                             // seconds before it falls
    void SaveScale();                                // the present one is that at rest
    void SavePosition();                             // forgets where it was to go
    void MoveToGridCell(const Ref<PZGameGridCellUI_R50>& cell, bool shouldSkipAnim);
    void SitIn(SceneObject& parent);                    // without a change to any cell
    void FallTo(float x, float y, bool shouldSkipAnim); // points of the world, as for the next
    void MoveTo(float x, float y, float speed);         // a share of the rest in each step of physics; below 0: at once
    void StopMove();
    void FinishFalling();
    bool IsDropping() const { return !fallWaypoints.empty(); }
    bool IsMoving() const;
    Vector3 GetBlockFXPosition() const;

    void Bounce();
    void ShowHint() { Bounce(); }
    void Shake();
    void SetHeld(bool held);
    void CancelDrag(bool resetSprings);
    void ResetSprings();
    void Select(int matchCount) { SetupSprite(false); }
    void Unselect(int matchCount) { SetupSprite(false); }
    void FlipGem(int playerIndex);
    void CancelFlipGem();
    bool IsFlippingGem() const { return bool(m_flip); }

    // ---- Its looks
    void SetupBlockSprites(); // those of its colour
    void SetupSprite(bool forceSet);
    void UpdateGemText();
    void UpdateSpriteColor(); // darker in the opponent's turn, faded by tutorials
    void DestroyGemModifierFX();
    void SpawnSCGTurnCountVFX();
    void SpawnSCGTurnCountEndVFX();

    // ---- Its end. Reinforced and super-countdown gems may survive the hit.
    void DestroyBlock(const GemMatchLogic_R50* match, int matchIndex, Callback<const Gem&> callback, DestroyType type, bool silent);

    // Parts of its template; the pool hands them on.
    Ref<Image> blockImage, blockShadowImage, modifierImage;
    Ref<ZQXSpring> xSpring, ySpring;
    Ref<Text> counterLabel, countdownLabel;
    Ref<UITweenController> submissionHighlightTween, showGemModifierTween, hideGemModifierTween;
    Ref<SceneObject> submissionModifier; // shown while it holds somebody in a submission
    List<Ref<Image>> imagesToColorize;
    Ref<SceneObject> heldLight;       // lights its cell up while it is picked
    Ref<SceneObject> translationRoot; // moves within the gem, for shakes
    Ref<SceneObject> modifierParent;  // of icons and effects
    Ref<SceneObject> submissionIndicatorVFX;

    Ref<SceneObject> rainbowShowUpFX; // goes with the gem

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnPhysics() override;
    void OnDestroyed() override;

private:
    // One leg of a fall, in the space of the gem's parent.
    struct WaypointInfo {
        Vector2 start, dest;
    };
    bool TakeModifier(GemModifier modifier, bool bySnowfall, bool bySmoke); // false when frost holds the one it has
    void Freeze(bool redraw, bool bySnowfall, bool bySmoke);
    void Remember(const NewModifier& given);
    void SetCounterOf(const NewModifier& given);
    void ShowModifier();
    void FireTrap();

    Ref<SceneObject> PlaceEffect(const Ref<SceneObject>& prefab, const Ref<SceneObject>& parent = nullptr);
    void ShowIcon(const Ptr<Sprite>& icon, const Ptr<Sprite>& shadow);
    void RemoveIcon();
    void ShowModifierEffects(const SharedSpritesHolder& holder);
    void SetupUIFreeze();
    void ClearSCGParams();
    void SpawnInitialSCGVFX(int ownerIndex);
    Routine EndSuperCountdown();
    Routine SpawnSCGBreakVFX();

    Vector2 ToParent(float x, float y) const; // a point of the world
    void Place(Vector2 place);
    void Jump(Vector2 place);
    void FallOn();
    void EaseOn();
    void Land();
    void Push(float force); // on both springs
    void ShiftRoot();
    void FaceTurnOf(int playerIndex);
    Routine Flip(int playerIndex);
    void DoDestroyBlock(bool silent);

    List<WaypointInfo> fallWaypoints;
    List<Vector2> destinations;
    float velocity = 0; // upwards
    float m_ease = 0.16f;
    Vector2 m_lastPlace; // before the last step of physics
    Vector2 m_shift;     // of translationRoot
    Vector3 origScale, currScale;
    float m_heldForce = 0;
    double shakeStartTime = -1; // game time
    RoutineHandle m_flip;
    Vector3 origPosBeforeFlipGem;
    float playerTurnColorScale = 1;
    List<Color> origColorsOfImagesToColorize; // of imagesToColorize

    Ptr<Sprite> blockSprite, blockShadowSprite, blockSprite_Blank, modifierSprite;
    Ref<PZGameGemModifierIcon> gemModifierIcon;
    Ref<SceneObject> gemModifierInitiateFX, gemModifierIdleFX, scgIdleVFXObject;
    Ref<SCGGemController> scgGemController;
    Ref<Animator> scgAnimator;
    bool hasSubmissionVFX = false;
};
