#include "campaign/map/MapCylinderSpinWithMouse.h"

#include "campaign/map/MapAngles.h"
#include "campaign/map/MapPortraitTileScript.h"
#include "campaign/map/TurningMap.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "engine/input/EventSystem.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/render/Screen.h"

DESCRIBE(MapCylinderSpinWithMouse)
{
    FIELDS(SpeedDecay, TouchDragSensitivity)
    OPTIONAL_FIELDS(MinClamp, MaxClamp, SpeedDecay2, LerpRatio, useTouchInput, ObjectsToSpinIndividually, CylinderCol)
}

static constexpr float kDegreesOfScreen = 82; // that the ground turns while a finger crosses the screen

List<TouchInfo> MapCylinderSpinWithMouse::ConvertToTouchInfo(const List<Touch>& touches)
{
    List<TouchInfo> all;
    for (const Touch& touch : touches) all.Add({touch.position, touch.delta, touch.phase, touch.time});
    return all;
}

bool MapCylinderSpinWithMouse::UseCylinderSpin() const { return TargetCam && TargetCam->IsComponentEnabled(); }

void MapCylinderSpinWithMouse::OnFirstFrame()
{
    m_map = GetComponentAbove<TurningMap>(Inactive::Include);
    if (m_map) TargetCam = m_map->MapCam;
}

void MapCylinderSpinWithMouse::SetMaxAngle(float angle)
{
    MaxClamp = std::max(angle, MinClamp);
    mAngleAdjustProcess = nullptr;
    InputAllowStatus = InputAllowDirection::both;
}

void MapCylinderSpinWithMouse::TurnTo(float angle)
{
    CurrentAngleEuler = angle;
    GetTransform().SetRotation(TurnedBy(angle));
}

void MapCylinderSpinWithMouse::ResetRotation()
{
    if (std::exchange(mResetDone, true)) return;
    TurnTo(0);
    theSpeed = {};
}

void MapCylinderSpinWithMouse::OnFrame()
{
    if (!CylinderCol) CylinderCol = GetComponent<CapsuleCollider>();
    if (!UseCylinderSpin()) ResetRotation();
    else if (useTouchInput && !InputLock::IsLocked()) {
        mResetDone = false;
        if (!FollowFinger()) return;
        SlowDown();
        Turn();
    }
    for (const Ref<SceneObject>& object : ObjectsToSpinIndividually)
        if (object) object->GetTransform().SetRotation(GetTransform().GetRotation());
}

bool MapCylinderSpinWithMouse::FollowFinger()
{
    const List<TouchInfo> touches = ConvertToTouchInfo(Input::Touches());
    if (touches.empty()) dragging = false;
    else if (touches.size() == 1 && prevTouches.size() <= 1) {
        const TouchInfo& touch = touches[0];
        if (touch.phase == TouchPhase::Began) {
            const List<RayHit> hits = EventSystem::Current().RayCastAll(touch.position);
            const auto isElsewhere = [&](const RayHit& hit) {
                if (!hit.object || !CylinderCol) return true;
                return !hit.object->IsBelow(CylinderCol->GetObject()) && !hit.object->GetComponentAbove<MapPortraitTileScript>();
            };
            if (hits.empty() || hits.Any(isElsewhere)) return false;
            dragging = true;
        }
        if (dragging && touch.phase == TouchPhase::Moved && m_map) m_map->StopTurning();
        if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) dragging = false;
        if (dragging && touch.phase == TouchPhase::Moved) {
            const Vector2 way = prevTouches.empty() ? Vector2() : touch.position - prevTouches[0].position;
            const float sensitivity = TouchDragSensitivity > 0 ? TouchDragSensitivity : Screen::Size().y / kDegreesOfScreen;
            theSpeed = Vector2{-way.x, way.y} / sensitivity;
        }
        if (dragging && holdsAtRest && touch.phase == TouchPhase::Stationary) theSpeed = {};
    }
    prevTouches = touches;
    return true;
}

void MapCylinderSpinWithMouse::SlowDown()
{
    constexpr float kStandstill = 0.01f;
    const bool isOutside = CurrentAngleEuler > MaxClamp || CurrentAngleEuler < MinClamp;
    if (isOutside) dragging = false; // beyond an end the ground slips from the finger
    if (dragging) return;
    theSpeed = theSpeed * (isOutside ? SpeedDecay2 : SpeedDecay);
    if (theSpeed.Length() < kStandstill) theSpeed = {};
}

bool MapCylinderSpinWithMouse::IsTurnedByMap() const { return m_map && m_map->IsTurning(); }

void MapCylinderSpinWithMouse::Turn()
{
    switch (InputAllowStatus) {
    case InputAllowDirection::both: TurnTo(CurrentAngleEuler - theSpeed.y); break;
    case InputAllowDirection::y_plus:
        if (theSpeed.y > 0) TurnTo(CurrentAngleEuler - theSpeed.y);
        break;
    case InputAllowDirection::y_minus:
        if (theSpeed.y < 0) TurnTo(CurrentAngleEuler + theSpeed.y);
        break;
    }
    if (theSpeed != Vector2() || IsTurnedByMap()) return;
    // One more of these starts in each frame; together they bring the ground back quickly.
    if (CurrentAngleEuler < MinClamp) mAngleAdjustProcess = StartRoutine(AngleAdjust(MinClamp, InputAllowDirection::y_plus));
    else if (CurrentAngleEuler > MaxClamp) mAngleAdjustProcess = StartRoutine(AngleAdjust(MaxClamp, InputAllowDirection::y_minus));
}

Routine MapCylinderSpinWithMouse::AngleAdjust(float target, InputAllowDirection direction)
{
    constexpr float kNear = 0.5f;
    InputAllowStatus = direction;
    for (bool isFirst = true; CurrentAngleEuler != target && !IsTurnedByMap(); isFirst = false) {
        if (!isFirst && std::abs(CurrentAngleEuler - target) < kNear) break;
        TurnTo(LerpAngle(CurrentAngleEuler, target, LerpRatio));
        co_await NextFrame();
    }
    if (!IsTurnedByMap()) TurnTo(target);
    InputAllowStatus = InputAllowDirection::both;
    mAngleAdjustProcess = nullptr;
}
