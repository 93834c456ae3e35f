#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Math.h"
#include "engine/input/PointerEvent.h"

class CanvasGroup;

// A tile of a strip: dragged to the side it scrolls the strip, pulled upwards it leaves it and follows the finger.
class TileDragHandler : public Component, public BeginDragHandler, public DragHandler, public EndDragHandler {
    COMPONENT(TileDragHandler, Component)
public:
    static Ref<TileDragHandler> ItemBeingDragged;
    static bool IsDragging;

    bool IsDraggable = true;
    bool IsScrolling = false;
    bool IsEquiped = false; // sits in a slot; its owner says so when it is dropped there
    Callback<Ref<SceneObject>> OnBeginDragCallback, OnBackToListCallback, OnBackToSlotCallback;

    Vector3 StartPosition() const { return mStartPosition; } // in the world
    void BackTileToList();
    void BackTileToSlot();

    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    void CatchTouches(bool catches); // while it is dragged, drops must reach what lies beneath

    Vector3 mStartPosition;
    Ref<SceneObject> mStartParent;
};
