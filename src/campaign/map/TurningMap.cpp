#include "campaign/map/TurningMap.h"

#include "campaign/map/MapAngles.h"
#include "campaign/map/MapCylinderSkyScript.h"
#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "campaign/map/MapSurface.h"
#include "campaign/map/MapTheme.h"
#include "campaign/MapThemeData.h"
#include "core/OptionalFields.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Numbers.h"
#include "engine/render/Camera.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/system/Clock.h"
#include "engine/ui/Canvas.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/TweenPosition.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(TurningMap)
{
    FIELDS(MapCam, CylinderSpinScript, CylinderRootNode, CanvasRootNode, GridParent)
    FIELDS(TweenCylinderAnimationController, TweenCylinderAnimation, RotationSampleAnimation)
    OPTIONAL_FIELDS(AnimationTimeAngle360, AnimationTimeAngle30, VisibleAngleFar, VisibleAngleNear, HideAngleFar, HideAngleNear,
        CylinderBossOffsetAngleX, CylinderOffsetAngleX)
}

static constexpr int kColumns = 7, kRows = 57, kMiddle = kColumns / 2;
static constexpr float kFirstRow = 11, kRowStep = 3; // degrees
static constexpr float kColumnStep = 0.2f;

// ---- The ground

std::string TurningMap::GetGridKeyString(int column, int row) { return NumberText(column, "D2") + "_" + NumberText(row, "D2"); }

Ref<SceneObject> TurningMap::GetGridObject(int column, int row) const { return GridDict.Get(GetGridKeyString(column, row)); }

// The cells lie on the ground as it is before it turns, and turn with it.
void TurningMap::MakeGrid()
{
    MapAudioSource = GetComponent<AudioSource>();
    if (!GridParent) return;
    if (GridParent->ChildCount() == 0)
        for (int number = 0; number < kRows * kColumns; ++number) {
            const int row = number / kColumns, column = number % kColumns;
            const float degrees = kFirstRow + kRowStep * float(row);
            SceneObject& cell = SceneObject::Make("Cell_" + GetGridKeyString(column, row), GridParent);
            cell.GetTransform().SetLocalPosition(MapSurface().At(degrees, float(kMiddle - column) * kColumnStep));
            cell.GetTransform().SetLocalRotation(TurnedBy(90 - degrees));
        }
    constexpr size_t kPrefix = 5;
    for (const Ref<SceneObject>& cell : GridParent->Children())
        if (cell->GetName().size() > kPrefix) GridDict.Set(std::string_view(cell->GetName()).substr(kPrefix), cell);
}

Ref<SceneObject> TurningMap::PutOnGround(const Ref<SceneObject>& look, const Ref<SceneObject>& cell, bool isLast)
{
    const Ref<SceneObject> object = Instantiate(look, cell);
    object->SetParent(&CylinderSpinScript->GetObject());
    object->GetTransform().SetLocalScale({1, 1, 1});
    if (isLast) {
        const Vector3 place = object->GetTransform().GetPosition();
        float angle = ToDegrees(std::atan2(place.y, place.z));
        if (angle < 0) angle += 360;
        CylinderSpinScript->SetMaxAngle(angle + CylinderOffsetAngleX + CylinderBossOffsetAngleX);
    }
    mNodes.Add(object);
    return object;
}

void TurningMap::MakeScenery(const Ptr<MapThemeData>& theme, bool isInvasionMap)
{
    if (const Ref<SceneObject> look = LoadThemeTemplate(*theme, theme->CylinderPrefab)) {
        const Ref<SceneObject> body = Instantiate(look, &CylinderSpinScript->GetObject());
        if (const Ref<MapCylinderObjectScript> script = body->GetComponent<MapCylinderObjectScript>()) {
            script->PopulateBGObjects(theme, isInvasionMap);
            for (const Ref<SceneObject>& apart : script->ObjectsToUnParent)
                if (apart) apart->GetTransform().SetLocalRotation(CylinderRootNode->GetTransform().GetLocalRotation());
        }
        mNodes.Add(body);
    }
    if (const Ref<SceneObject> look = LoadThemeTemplate(*theme, theme->SkyPrefab)) {
        const Ref<SceneObject> sky = Instantiate(look, &GetObject());
        if (const Ref<MapCylinderSkyScript> script = sky->GetComponent<MapCylinderSkyScript>())
            script->PopulateBGObjects(theme, isInvasionMap);
        mNodes.Add(sky);
    }
}

void TurningMap::ClearGround()
{
    if (CylinderRootNode) CylinderRootNode->GetTransform().SetLocalRotation({});
    if (CylinderSpinScript) CylinderSpinScript->TurnTo(0); // nodes are placed on the ground as it lies before it turns
    mCylinderRotation.Stop();
    for (const Ref<SceneObject>& object : std::exchange(mNodes, {})) {
        if (!object) continue;
        if (const Ref<MapCylinderObjectScript> body = object->GetComponent<MapCylinderObjectScript>()) body->DeleteUnparentedObject();
        DestroySoon(object);
    }
}

// ---- Turning to a place

float TurningMap::AngleOf(Vector3 place) const { return AngleAround(CylinderSpinScript->GetTransform().GetPosition(), place); }

RoutineHandle TurningMap::TurnToNode(const Ref<Component>& node, float angle, bool isBoss, float seconds)
{
    constexpr float kShortTurn = 30; // degrees
    mCylinderRotation.Stop();
    const float offset = CylinderOffsetAngleX + (isBoss ? CylinderBossOffsetAngleX : 0);
    const float from = CylinderSpinScript->CurrentAngleEuler, to = angle + offset + from;
    const float turn = AngleBetween(TurnedBy(from), TurnedBy(to));
    if (seconds == 0)
        seconds = turn < kShortTurn ? AnimationTimeAngle30
                                    : Lerp(AnimationTimeAngle30, AnimationTimeAngle360, (turn - kShortTurn) / (360 - kShortTurn));
    return mCylinderRotation = StartRoutine(Turn(node, seconds, from, to));
}

Routine TurningMap::Turn(Ref<Component> node, float seconds, float fromAngle, float toAngle)
{
    constexpr double kLongestDelay = 1; // a tween that cannot play must not hold the ground for ever
    constexpr float kWholeWay = 100;
    mAnimationInProgress = true;
    TweenCylinderAnimation->duration = seconds;
    TweenCylinderAnimationController->ResetToBeginning();
    TweenCylinderAnimationController->PlayWithCallback(Bind(this, &TurningMap::CallbackAfterAnimation));
    const double end = Clock::Real() + seconds + kLongestDelay;
    while (mAnimationInProgress && Clock::Real() < end) {
        const float way = RotationSampleAnimation->GetTransform().GetLocalPosition().x / kWholeWay;
        CylinderSpinScript->TurnTo(fromAngle + (toAngle - fromAngle) * way);
        co_await NextFrame();
    }
    CylinderSpinScript->TurnTo(toAngle);
    if (node) OnTurned(*node);
    if (node) mFocusPositionY = node->GetTransform().GetPosition().y;
}

PortraitShowStatus TurningMap::VisibilityOf(Vector3 place) const
{
    float away = std::abs(std::remainder(AngleOf(place) + CylinderOffsetAngleX, 360.0f));
    if (place.y < mFocusPositionY) away = -away;
    if (away > HideAngleFar || away < HideAngleNear) return PortraitShowStatus::Hide;
    return away > VisibleAngleNear && away < VisibleAngleFar ? PortraitShowStatus::Show : PortraitShowStatus::Stay;
}

// ---- Its screen

void TurningMap::SetActiveFor2DCanvas(bool active)
{
    if (const Ref<Canvas> canvas = CanvasRootNode ? CanvasRootNode->GetComponent<Canvas>() : nullptr) canvas->SetComponentEnabled(active);
}

void TurningMap::PlayMapSound(const Ptr<AudioClip>& clip)
{
    if (MapAudioSource && clip) MapAudioSource->PlayOneShot(clip);
}
