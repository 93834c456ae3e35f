#include "campaign/map/MapCylinderSkyScript.h"

#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "campaign/map/MapTheme.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapThemeData.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "factions/invasion/InvasionMapCylinderController_r28.h"

DESCRIBE(MapCylinderSkyScript) { FIELDS(SkyLineObjectBounds, SkyPlane, SkyMoonPlane, SkyLineObject) }

// The map to which scenery belongs: its object, and what turns the ground.
struct MapOfScenery {
    Ref<SceneObject> object;
    Ref<MapCylinderSpinWithMouse> spin;
};
static MapOfScenery FindMap(bool isInvasionMap)
{
    auto of = [](const auto& map) { return map ? MapOfScenery{&map->GetObject(), map->CylinderSpinScript} : MapOfScenery(); };
    return isInvasionMap ? of(InvasionMapCylinderController_r28::Instance()) : of(MapCylinderController::Instance());
}

void MapCylinderSkyScript::OnCreated() { cylinderSpinScript = FindMap(false).spin; }

void MapCylinderSkyScript::PopulateBGObjects(const Ptr<MapThemeData>& theme, bool isInvasionMap)
{
    IsInvasionMap = isInvasionMap;
    DressWith(SkyPlane, LoadThemeTexture(*theme, theme->MeshTexSky));
    DressWith(SkyMoonPlane, LoadThemeTexture(*theme, theme->MeshTexSkyMoon));
    DressWith(SkyLineObject, LoadThemeTexture(*theme, theme->MeshTexSkyline));
}

void MapCylinderSkyScript::OnFrame()
{
    if (IsInvasionMap) cylinderSpinScript = FindMap(true).spin;
    if (!cylinderSpinScript || !SkyLineObject || SkyLineObjectBounds.size() < 2) return;
    const float range = cylinderSpinScript->MaxClamp - cylinderSpinScript->MinClamp;
    const float now = range > 0 ? cylinderSpinScript->CurrentAngleEuler / range : 0;
    if (now == ratio) return;
    ratio = now;
    SkyLineObject->GetTransform().SetPosition(
        Lerp(SkyLineObjectBounds[0]->GetTransform().GetPosition(), SkyLineObjectBounds[1]->GetTransform().GetPosition(), ratio));
}

DESCRIBE(MapCylinderObjectScript) { FIELDS(CylinderObj, StreetObj, TrafficObjects, ObjectsToUnParent) }

void MapCylinderObjectScript::PopulateBGObjects(const Ptr<MapThemeData>& theme, bool isInvasionMap)
{
    DressWith(CylinderObj, LoadThemeTexture(*theme, theme->MeshTexCylinder));
    if (StreetObj) DressWith(StreetObj, LoadThemeTexture(*theme, theme->MeshTexStreet));
    for (const Ref<SceneObject>& object : TrafficObjects) DressWith(object, LoadThemeTexture(*theme, theme->MeshTexTraffic));

    const MapOfScenery map = FindMap(isInvasionMap);
    if (!map.spin) return;
    map.spin->ObjectsToSpinIndividually.clear();
    for (const Ref<SceneObject>& object : ObjectsToUnParent) {
        if (!object) continue;
        object->SetParent(map.object);
        map.spin->ObjectsToSpinIndividually.Add(object);
    }
}

void MapCylinderObjectScript::DeleteUnparentedObject()
{
    for (const Ref<SceneObject>& object : ObjectsToUnParent)
        if (object) DestroySoon(object);
    ObjectsToUnParent.clear();
}
