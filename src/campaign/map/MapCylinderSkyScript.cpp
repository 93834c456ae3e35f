#include "campaign/map/MapCylinderSkyScript.h"

#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "campaign/map/MapTheme.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapThemeData.h"
#include "engine/core/NotBuilt.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"

DESCRIBE(MapCylinderSkyScript) { FIELDS(SkyLineObjectBounds, SkyPlane, SkyMoonPlane, SkyLineObject) }

void MapCylinderSkyScript::OnCreated()
{
    if (const Ref<MapCylinderController> map = MapCylinderController::Instance()) cylinderSpinScript = map->CylinderSpinScript;
}

void MapCylinderSkyScript::PopulateBGObjects(const Ptr<MapThemeData>& theme, bool isInvasionMap)
{
    IsInvasionMap = isInvasionMap;
    if (isInvasionMap) NOT_BUILT(); // its ground turns by itself
    DressWith(SkyPlane, LoadThemeTexture(*theme, theme->MeshTexSky));
    DressWith(SkyMoonPlane, LoadThemeTexture(*theme, theme->MeshTexSkyMoon));
    DressWith(SkyLineObject, LoadThemeTexture(*theme, theme->MeshTexSkyline));
}

void MapCylinderSkyScript::OnFrame()
{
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
    if (isInvasionMap) NOT_BUILT(); // its own map would take the scenery below
    DressWith(CylinderObj, LoadThemeTexture(*theme, theme->MeshTexCylinder));
    if (StreetObj) DressWith(StreetObj, LoadThemeTexture(*theme, theme->MeshTexStreet));
    for (const Ref<SceneObject>& object : TrafficObjects) DressWith(object, LoadThemeTexture(*theme, theme->MeshTexTraffic));

    const Ref<MapCylinderController> map = isInvasionMap ? nullptr : MapCylinderController::Instance();
    if (!map || !map->CylinderSpinScript) return;
    map->CylinderSpinScript->ObjectsToSpinIndividually.clear();
    for (const Ref<SceneObject>& object : ObjectsToUnParent) {
        if (!object) continue;
        object->SetParent(&map->GetObject());
        map->CylinderSpinScript->ObjectsToSpinIndividually.Add(object);
    }
}

void MapCylinderObjectScript::DeleteUnparentedObject()
{
    for (const Ref<SceneObject>& object : ObjectsToUnParent)
        if (object) DestroySoon(object);
    ObjectsToUnParent.clear();
}
