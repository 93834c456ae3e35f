#pragma once
#include "engine/input/PointerEvent.h"
#include "engine/scene/Component.h"

// A place on which tiles are dropped.
class TileDropTargetSlot : public Component, public DropHandler {
    COMPONENT(TileDropTargetSlot, Component)
public:
    int ID = 0, Type = 0;                                                   // for the owner
    Callback<Ref<SceneObject>, Ref<SceneObject>> OnDroppedToTargetCallback; // the slot, the tile

    void OnDrop(PointerEvent& event) override;
};
