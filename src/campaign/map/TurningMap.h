#pragma once
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class AudioSource;
class Camera;
class MapCylinderSpinWithMouse;
class MapThemeData;
class TweenPosition;
class UITweenController;

// Whether the tiles above a node are to be seen.
ENUM(PortraitShowStatus, Show = 0, Hide, Stay, Selected)

// A ground that the player turns with a finger, and what stands on it. The campaign's map and the map of an invasion's city
// derive from it and say what they put on its cells.
class TurningMap : public Component {
    COMPONENT(TurningMap, Component)
public:
    static std::string GetGridKeyString(int column, int row);
    Ref<SceneObject> GetGridObject(int column, int row) const;
    void SetActiveFor2DCanvas(bool active);
    void PlayMapSound(const Ptr<AudioClip>& clip);

    bool IsTurning() const { return bool(mCylinderRotation); } // by itself, to a place
    virtual void StopTurning() { mCylinderRotation.Stop(); }   // a finger takes over
    void CallbackAfterAnimation() { mAnimationInProgress = false; }

    // Parts and settings of the template
    Ref<Camera> MapCam;
    Ref<MapCylinderSpinWithMouse> CylinderSpinScript;
    Ref<SceneObject> CylinderRootNode, CanvasRootNode, GridParent;
    Ref<UITweenController> TweenCylinderAnimationController;
    Ref<TweenPosition> TweenCylinderAnimation;
    Ref<SceneObject> RotationSampleAnimation; // its x goes from 0 to 100 during a turn
    float AnimationTimeAngle360 = 5, AnimationTimeAngle30 = 1;
    float VisibleAngleFar = 38, VisibleAngleNear = -20, HideAngleFar = 42, HideAngleNear = -24;
    float CylinderBossOffsetAngleX = -10, CylinderOffsetAngleX = -20;

protected:
    void MakeGrid(); // first of all

    // What stands on the ground turns with it. The last place ends the way of the finger.
    Ref<SceneObject> PutOnGround(const Ref<SceneObject>& look, const Ref<SceneObject>& cell, bool isLast);
    void MakeScenery(const Ptr<MapThemeData>& theme, bool isInvasionMap);
    void ClearGround();

    // By an angle that `AngleOf` tells; 0 seconds: as long as the way asks.
    RoutineHandle TurnToNode(const Ref<Component>& node, float angle, bool isBoss, float seconds);
    float AngleOf(Vector3 place) const;
    virtual void OnTurned(Component&) {} // the node has come to the front
    PortraitShowStatus VisibilityOf(Vector3 place) const;

private:
    Routine Turn(Ref<Component> node, float seconds, float fromAngle, float toAngle);

    Map<std::string, Ref<SceneObject>> GridDict; // cells of the ground, by "column_row"
    List<Ref<SceneObject>> mNodes;               // all that stands on the ground
    Ref<AudioSource> MapAudioSource;
    RoutineHandle mCylinderRotation;
    bool mAnimationInProgress = false;
    float mFocusPositionY = 0.5898686f; // of the node to which it turned last
};
