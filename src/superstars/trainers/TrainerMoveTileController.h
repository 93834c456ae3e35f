#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Animator;
class Graphic;
class MoveMiniTileScript;
class RosterSuperstarTrainersController;
class Text;
class UITweenController;
enum class AbilityPreviewState : int;

// A move, and what another entourage would make of it.
class TrainerMoveTileController : public Component {
    COMPONENT(TrainerMoveTileController, Component)
public:
    // Without lists it only describes the move. `tab` remembers which changes have been shown; `notshow` shows none moving.
    AbilityPreviewState Populate(const Ptr<AbilityItem>& move, const BuffList* now = nullptr, const BuffList* next = nullptr,
        const Ref<RosterSuperstarTrainersController>& tab = nullptr, bool notshow = false);
    void UpdateDescription(const BuffList* now, const BuffList* next);
    void OnEnabled() override; // the change is told once the move can be seen

    bool isPreviewUp = false, isPreviewDown = false, isMoveCharge = false;
    Ptr<AbilityItem> abilityMove;

    Ref<Text> description, ChangeText, txtMoveMP;
    Ref<SceneObject> objAnimatorMove, objAnim;
    Color IncreaseColor{0.25f, 0.75f, 0.44f, 1}, DecreaseColor{0.85f, 0.21f, 0.24f, 1}, BothColor{1, 0.77f, 0.24f, 1};
    Ref<UITweenController> IncreaseTween, DecreaseTween, BothTween, ResetTween;

private:
    struct Change {
        const char* text;
        const Color* color;
        const Ref<UITweenController>* tween;
    };
    Change ChangeOf(AbilityPreviewState state) const;
    AbilityPreviewState Describe(const BuffList* now, const BuffList* next);
    void ShowCharge(const BuffList& next);
    Routine PlayCharge();
    Routine ShowChange();

    Ref<RosterSuperstarTrainersController> trainersController;
    AbilityPreviewState stateMove{};
    bool m_notshow = false, m_isTold = false;
    RoutineHandle m_change;
};

// What a superstar gives as a trainer from one talent on.
struct TrainerBuffs;
class TrainerSkillTileController : public Component {
    COMPONENT(TrainerSkillTileController, Component)
public:
    void Populate(const TrainerBuffs& step);

    Ref<Text> textTalentScore, textDesc;
};
