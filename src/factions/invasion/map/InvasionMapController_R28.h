#pragma once
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Camera;
class InvasionMapCityController_R28;
class InvasionMapUIController_R28;
class RawImage;
class UITweenController;

// The overview of an invasion: cities on their islands, seen by a camera that the player drags and pinches. There is one while its
// screen is open; InvasionMapUIController_R28 makes it and lies over it.
class InvasionMapController_R28 : public Component {
    COMPONENT(InvasionMapController_R28, Component)
public:
    static constexpr float kBaseSize = 10, kClosest = 7, kFarthest = 45;    // half the height of the view, in units of the world
    static Ref<InvasionMapController_R28> Instance() { return s_instance; } // may be none

    void Populate();
    Ref<InvasionMapCityController_R28> FindCity(const std::string& elementId) const { return allCities.Get(elementId); } // may be none

    void OnSelectCity(Vector3 place); // comes close to it
    void OnDeselectCity();
    void ResetViewToBase(); // gently
    void ResetMapState();   // at once
    bool IsAtBase() const;  // as far away as at first

    void OnCreated() override;
    void OnFrame() override;
    void OnDestroyed() override;

    Ref<Camera> invasionCamera;
    Map<std::string, Ref<InvasionMapCityController_R28>> allCities; // by "2:5", as the server counts

private:
    void ShowFog();
    void ShowClouds(bool on, bool topLeft);
    void InitCity();
    void InitZone();
    void Pinch();
    void Drag();
    void CalculateOrthographicBounds();
    void KeepWithinBounds();
    void MoveCamera(std::optional<Vector3> place, float size);
    Vector3 BasePlace() const;

    Ref<RawImage> MapBG;
    List<Ref<SceneObject>> Team1, Team2, Team3, TeamNeutral; // where their cities go
    Ref<SceneObject> prb_City, objMask, Prb_InvasionZone, Root_InvasionZone;
    Ref<SceneObject> CloudRoot, CloudTopLeft, CloudRootLow, CloudTopLeftLow;
    Ref<UITweenController> InvasionMap_Show, InvasionMap_Hide;

    static inline Ref<InvasionMapController_R28> s_instance;
    float prevOrthorZoom = 0; // before a city was chosen; 0: none yet
    float min_X = 0, min_Y = 0, max_X = 0, max_Y = 0;
    bool isScalingMap = false;
    std::optional<Vector2> m_finger; // where it was, while it drags
};
