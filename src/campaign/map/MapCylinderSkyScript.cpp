#include "campaign/map/MapCylinderSkyScript.h"

#include "campaign/map/MapCylinderSpinWithMouse.h"
#include "campaign/map/MapTheme.h"
#include "campaign/map/TurningMap.h"
#include "campaign/MapThemeData.h"
#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"

DESCRIBE(MapCylinderSkyScript) { FIELDS(SkyLineObjectBounds, SkyPlane, SkyMoonPlane, SkyLineObject) }

void MapCylinderSkyScript::OnCreated()
{
    if (const Ref<TurningMap> map = GetComponentAbove<TurningMap>()) cylinderSpinScript = map->CylinderSpinScript;
}

void MapCylinderSkyScript::PopulateBGObjects(const Ptr<MapThemeData>& theme, bool isInvasionMap)
{
    IsInvasionMap = isInvasionMap;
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

DESCRIBE(MapCylinderObjectScript)
{
    FIELDS(CylinderObj)
    OPTIONAL_FIELDS(StreetObj, TrafficObjects, ObjectsToUnParent)
}

void MapCylinderObjectScript::PopulateBGObjects(const Ptr<MapThemeData>& theme, bool)
{
    DressWith(CylinderObj, LoadThemeTexture(*theme, theme->MeshTexCylinder));
    if (StreetObj) DressWith(StreetObj, LoadThemeTexture(*theme, theme->MeshTexStreet));
    for (const Ref<SceneObject>& object : TrafficObjects) DressWith(object, LoadThemeTexture(*theme, theme->MeshTexTraffic));

    const Ref<TurningMap> map = GetComponentAbove<TurningMap>();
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
    for (const Ref<SceneObject>& object : ObjectsToUnParent) DestroySoon(object);
    ObjectsToUnParent.clear();
}
