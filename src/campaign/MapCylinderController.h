#pragma once
#include "core/Singleton.h"

// The campaign map: nodes on a turning cylinder.
class MapCylinderController : public Singleton<MapCylinderController> {
    COMPONENT(MapCylinderController, Singleton<MapCylinderController>)
public:
    void ForceStart();

    static inline bool QuestMapDirectJumpInProcess = false; // the player comes straight from a battle

    Ref<SceneObject> CylinderRootNode;
    Ref<SceneObject> CanvasRootNode;
};
