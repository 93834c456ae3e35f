#pragma once
#include "engine/core/Ref.h"

#include <string>

class Animator;
class WrestlerModel;
enum class BodyGroup : int;

// Where superstars fight: the ring of a battle, or the preview of moves. The states of their animators tell it what they have
// come to, and the camera asks it whom to film.
class FightStage {
public:
    static FightStage* Current(); // none in other scenes

    virtual void OnAnimSequenceCompleted() = 0;
    virtual void ForceTriggerAllWrestlers(const std::string& trigger) = 0;
    virtual bool MayGetUp(int playerID) const = 0; // who lies on the mat while nothing happens
    virtual BodyGroup FindPlayerSize(const SceneObject& model) const = 0;
    virtual Ref<WrestlerModel> GetFirstModel() const = 0;

    virtual void ResetWrestlerRotationsOnTurn() = 0;
    virtual void SetWrestlersRotation(int playerIndex) = 0; // both face the side that acts
    virtual void FlipCamera(bool flip) = 0;
    virtual void FlipEnvironment(bool flip) = 0;
    virtual Ref<Animator> GetEnvironmentAnim() const = 0;
    virtual float GetSkipValue() const = 0; // by so much a clip begins later when it is skipped

protected:
    ~FightStage() = default;
};
