#pragma once
#include "engine/scene/Component.h"

class MapCylinderSpinWithMouse;
class MapThemeData;

// The sky of a map. Its skyline moves a little while the ground turns.
class MapCylinderSkyScript : public Component {
    COMPONENT(MapCylinderSkyScript, Component)
public:
    void PopulateBGObjects(const Ptr<MapThemeData>& theme, bool isInvasionMap);

    void OnCreated() override;
    void OnFrame() override;

    List<Ref<SceneObject>> SkyLineObjectBounds; // where the skyline stands at the two ends of the map
    Ref<SceneObject> SkyPlane, SkyMoonPlane, SkyLineObject;
    Ref<MapCylinderSpinWithMouse> cylinderSpinScript;
    bool IsInvasionMap = false;
    float ratio = -1; // of the way through the map; below 0 until the skyline has its place
};

// The ground of a map, and scenery that turns with it without being a part of it.
class MapCylinderObjectScript : public Component {
    COMPONENT(MapCylinderObjectScript, Component)
public:
    void PopulateBGObjects(const Ptr<MapThemeData>& theme, bool isInvasionMap);
    void DeleteUnparentedObject();

    Ref<SceneObject> CylinderObj, StreetObj;
    List<Ref<SceneObject>> TrafficObjects, ObjectsToUnParent;
};
