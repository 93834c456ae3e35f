#pragma once
#include "core/Singleton.h"

class MapCylinderSpinWithMouse;

// The turning map of a city in an invasion.
class InvasionMapCylinderController_r28 : public Singleton<InvasionMapCylinderController_r28> {
    COMPONENT(InvasionMapCylinderController_r28, Singleton<InvasionMapCylinderController_r28>)
public:
    Ref<MapCylinderSpinWithMouse> CylinderSpinScript;
};

// One place of that map.
class InvasionMapCylinderNodeScript_r28 : public Component {
    COMPONENT(InvasionMapCylinderNodeScript_r28, Component)
public:
    void OnClickQuestNode(bool isAutoSelecting, bool shouldRotateCylinder);
};
