#pragma once
#include "battle/rules/BoostQuery.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Animator;
class Image;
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

    bool isPreviewUp = false, isPreviewDown = false, isMoveCharge = false;
    Ref<MoveMiniTileScript> tileScript;
    Ref<Text> description;
    Ptr<AbilityItem> abilityMove;
};
