#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/input/Input.h"
#include "engine/scene/Component.h"

class Camera;
class CapsuleCollider;
class TurningMap;

ENUM(InputAllowDirection, both = 0, y_plus, y_minus)

// A finger as it was in one frame.
struct TouchInfo {
    Vector2 position, deltaPosition;
    TouchPhase phase = TouchPhase::Began;
    float deltaTime = 0;
};

// Turns the ground of a map under the finger. It glides on, and comes back from beyond its ends.
// All speeds are degrees a frame.
class MapCylinderSpinWithMouse : public Component {
    COMPONENT(MapCylinderSpinWithMouse, Component)
public:
    static constexpr bool UseEulerLimit = true; // the angle is one number

    void SetMaxAngle(float angle);
    void ResetRotation(); // while the map is away
    void TurnTo(float angle);
    static List<TouchInfo> ConvertToTouchInfo(const List<Touch>& touches);
    bool UseCylinderSpin() const;

    void OnFirstFrame() override;
    void OnFrame() override;

    float MinClamp = 3, MaxClamp = 260, CurrentAngleEuler = 3;
    float SpeedDecay = 0.7f, SpeedDecay2 = 0.3f; // inside and outside of the range
    float LerpRatio = 0.2f;
    float TouchDragSensitivity = 7; // pixels for a degree; 0: the ground stays under the finger
    bool useTouchInput = true;
    bool holdsAtRest = true; // a finger that rests holds the ground; else it turns on
    List<Ref<SceneObject>> ObjectsToSpinIndividually;
    Ref<Camera> TargetCam;
    Ref<CapsuleCollider> CylinderCol;
    InputAllowDirection InputAllowStatus = InputAllowDirection::both;

protected:
    RoutineHandle mAngleAdjustProcess;

private:
    bool FollowFinger(); // false: a touch has begun on something else
    void SlowDown();
    void Turn();
    bool IsTurnedByMap() const; // to a place: nothing brings the ground back meanwhile
    Routine AngleAdjust(float target, InputAllowDirection direction);

    Ref<TurningMap> m_map;
    List<TouchInfo> prevTouches;
    Vector2 theSpeed;
    bool dragging = false, mResetDone = false;
};
