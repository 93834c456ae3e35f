#include "superstars/stage/RosterSpinWithMouse.h"

#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/scene/Transform.h"
#include "superstars/stage/FrontEndWrestlerController.h"

static constexpr float kReach = 1000;

DESCRIBE(RosterSpinWithMouse) { FIELDS(RotationSpeed, TouchDragSensitivity) }

void RosterSpinWithMouse::OnCreated() { frontEndWrestlerController = FrontEndWrestlerController::Instance(); }

void RosterSpinWithMouse::OnFirstFrame()
{
    BoxCollider& body = GetObject().AddComponent<BoxCollider>();
    body.size = {1, 2, 1};
    body.center = {0, 1, 0};
    CharCollider = &body;
    if (frontEndWrestlerController && !frontEndWrestlerController->wrestlerCams.empty())
        TargetCam = frontEndWrestlerController->wrestlerCams[size_t(WrestlerCamMode::FaceSide)]; // the one that is seen meanwhile
}

bool RosterSpinWithMouse::UseRosterSpin() const { return frontEndWrestlerController && frontEndWrestlerController->rosterCamEnabled; }

void RosterSpinWithMouse::ResetRotation()
{
    if (mResetDone) return;
    if (frontEndWrestlerController) frontEndWrestlerController->EnableCloth(false, nullptr);
    GetTransform().SetRotation({});
    if (frontEndWrestlerController) frontEndWrestlerController->EnableCloth(true, nullptr);
    mResetDone = true;
}

void RosterSpinWithMouse::OnFrame()
{
    if (!UseRosterSpin()) {
        m_touches = 0;
        dragging = false;
        return ResetRotation();
    }
    mResetDone = false;
    const List<Touch>& touches = Input::Touches();
    const int before = std::exchange(m_touches, touches.Count());
    if (touches.Count() != 1 || before > 1) { // a second finger, or the one that is left of two, turns nobody
        dragging = false;
        return;
    }
    const Touch& touch = touches[0];
    const Vector2 from = std::exchange(mInputPos, touch.position);
    if (touch.phase == TouchPhase::Began) dragging = IsBodyUnder(touch.position) && !EventSystem::Current().IsOverUI(touch.position);
    else if (dragging && touch.phase == TouchPhase::Moved && before == 1)
        GetTransform().SetRotation(Quaternion::FromEuler({0, (from.x - touch.position.x) / TouchDragSensitivity * RotationSpeed, 0}) *
                                   GetTransform().GetRotation());
    if (touch.phase == TouchPhase::Ended || touch.phase == TouchPhase::Canceled) dragging = false;
}

bool RosterSpinWithMouse::IsBodyUnder(Vector2 point) const
{
    ColliderHit hit;
    return TargetCam && CharCollider && CharCollider->IsComponentEnabled() &&
           CharCollider->RayCast(TargetCam->ScreenToRay(point), hit, kReach);
}
