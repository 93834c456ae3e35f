#pragma once
#include "ui/stack/UILoader.h"

class InvasionMapCylinderController_r28;

// Makes the map of an invasion's cities when it is first needed.
class InvasionMapCylinderLoader : public UILoader<InvasionMapCylinderLoader> {
    COMPONENT(InvasionMapCylinderLoader, Singleton<InvasionMapCylinderLoader>)
public:
    InvasionMapCylinderLoader() : UILoader("Prefabs/FrontEnd_InvasionMapCylinder") {}
    Ref<InvasionMapCylinderController_r28> GetController();
    bool HasMap() const { return bool(theController); } // it has been made

private:
    Ref<InvasionMapCylinderController_r28> theController;
};
