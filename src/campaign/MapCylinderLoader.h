#pragma once
#include "ui/stack/UILoader.h"

class MapCylinderController;

// Makes the map of the campaign when it is first needed.
class MapCylinderLoader : public UILoader<MapCylinderLoader> {
    COMPONENT(MapCylinderLoader, Singleton<MapCylinderLoader>)
public:
    MapCylinderLoader() : UILoader("Prefabs/FrontEnd_MapCylinder") {}
    Ref<::MapCylinderController> MapCylinderController();
    bool HasMap() const { return bool(_mapCylinderController); } // it has been made

private:
    Ref<::MapCylinderController> _mapCylinderController;
};
