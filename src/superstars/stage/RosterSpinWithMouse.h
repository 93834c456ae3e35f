#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class BoxCollider;
class Camera;
class FrontEndWrestlerController;

// Turns the superstar on the stage with one finger, for as long as the camera shows his page; then he faces forwards again.
class RosterSpinWithMouse : public Component {
    COMPONENT(RosterSpinWithMouse, Component)
public:
    bool UseRosterSpin() const;
    void ResetRotation();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;

    float RotationSpeed = 5, TouchDragSensitivity = 7;
    Ref<Camera> TargetCam;

private:
    bool IsBodyUnder(Vector2 point) const;

    Ref<FrontEndWrestlerController> frontEndWrestlerController;
    Ref<BoxCollider> CharCollider;
    Vector2 mInputPos; // of the finger in the last frame
    int m_touches = 0; // then
    bool dragging = false, mResetDone = false;
};
