#pragma once
#include "engine/animation/Tween.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

#include <optional>

class Camera;
class InvasionMapCityController_R28;
class RawImage;
class UITweenController;

// The overview of an invasion: cities on their islands, seen by a camera that the player drags and pinches. There is one while its
// screen is open; InvasionMapUIController_R28 makes it and lies over it.
//
// Teams that are not there are hidden by fog. Places are those of the world, where a city is some 5 units wide.
class InvasionMapController_R28 : public Component {
    COMPONENT(InvasionMapController_R28, Component)
public:
    static constexpr float kBaseSize = 10, kClosest = 7, kFarthest = 45;    // half the height of the view
    static Ref<InvasionMapController_R28> Instance() { return s_instance; } // may be none

    void Populate();
    Ref<InvasionMapCityController_R28> FindCity(const std::string& elementId) const { return allCities.Get(elementId); } // may be none

    void OnSelectCity(Vector3 place); // comes close to it
    void OnDeselectCity();
    void ResetViewToBase(); // gently
    void ResetMapState();   // at once
    bool IsAtBaseSize() const;

    void OnCreated() override;
    void OnFrame() override;
    void OnDisabled() override;
    void OnDestroyed() override;

    bool isMovable = true;  // by fingers; not while another screen lies above
    bool showsNames = true; // of cities
    Ref<UITweenController> InvasionMap_Show, InvasionMap_Hide;

private:
    void ShowFog();
    void ShowClouds(bool on, bool topLeft);
    void InitCity();
    void InitZone();
    void TakeInput();
    void Pinch();
    void Drag(Vector2 finger);
    void SetZoom(float size);
    void KeepWithinBounds();
    void MoveCamera(std::optional<Vector3> place, float size);
    Vector3 BasePlace() const; // within the camera's parent

    Ref<Camera> invasionCamera;
    Ref<RawImage> MapBG;
    List<Ref<SceneObject>> Team1, Team2, Team3, TeamNeutral; // where their cities go
    Ref<SceneObject> prb_City, objMask, Prb_InvasionZone, Root_InvasionZone;
    Ref<SceneObject> CloudRoot, CloudTopLeft, CloudRootLow, CloudTopLeftLow;

    static inline Ref<InvasionMapController_R28> s_instance;
    Map<std::string, Ref<InvasionMapCityController_R28>> allCities; // by "2:5", as the server counts
    float prevOrthorZoom = kBaseSize;                               // before a city was chosen
    Tween m_moving, m_zooming;
    std::optional<Vector2> m_finger; // where it was, in pixels
};
