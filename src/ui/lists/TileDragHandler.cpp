#include "ui/lists/TileDragHandler.h"

#include "app/home/FrontEndCameraController.h"
#include "engine/core/Reset.h"
#include "engine/render/Camera.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/ScrollView.h"

DESCRIBE(TileDragHandler) { FIELDS(IsDraggable) }

Ref<TileDragHandler> TileDragHandler::ItemBeingDragged;
bool TileDragHandler::IsDragging = false;
static const OnReload s_reset([] {
    TileDragHandler::ItemBeingDragged = nullptr;
    TileDragHandler::IsDragging = false;
});

void TileDragHandler::CatchTouches(bool catches)
{
    if (Ref<CanvasGroup> group = GetComponent<CanvasGroup>()) group->SetCatchesTouches(catches);
}

void TileDragHandler::OnBeginDrag(PointerEvent& event)
{
    if (IsEquiped && !IsDraggable) return;
    if (!IsEquiped) {
        bool isPulledUp = std::abs(event.delta.x) <= event.delta.y;
        if (isPulledUp && !IsDraggable) return;
        IsScrolling = !isPulledUp;
    }
    if (IsScrolling) {
        if (Ref<ScrollView> strip = GetComponentAbove<ScrollView>()) strip->OnBeginDrag(event);
    } else {
        ItemBeingDragged = this;
        mStartPosition = GetTransform().GetPosition();
        mStartParent = GetObject().GetParent();
    }
    CatchTouches(false);
    OnBeginDragCallback(&GetObject());
}

void TileDragHandler::OnDrag(PointerEvent& event)
{
    if (IsEquiped && !IsDraggable) return; // it stays in its slot
    IsEquiped = false;
    IsDragging = true;
    if (IsScrolling) {
        if (Ref<ScrollView> strip = GetComponentAbove<ScrollView>()) strip->OnDrag(event);
        return;
    }
    if (!IsDraggable || ItemBeingDragged.get() != this) return;
    const Ref<FrontEndCameraController>& cameras = FrontEndCameraController::Instance();
    Vector3 place =
        cameras && cameras->FrontEndUICam ? cameras->FrontEndUICam->ScreenToWorld(Vector3(event.position)) : Vector3(event.position);
    place.z = GetTransform().GetPosition().z;
    GetTransform().SetPosition(place);
}

void TileDragHandler::OnEndDrag(PointerEvent& event)
{
    CatchTouches(true);
    IsDragging = false;
    if (std::exchange(IsScrolling, false)) {
        if (Ref<ScrollView> strip = GetComponentAbove<ScrollView>()) strip->OnEndDrag(event);
        return;
    }
    if (!IsDraggable || ItemBeingDragged.get() != this) return;
    // The drop is delivered before this, so the slot's owner has already set IsEquiped.
    if (IsEquiped) BackTileToSlot();
    else BackTileToList();
    ItemBeingDragged = nullptr;
}

void TileDragHandler::BackTileToList()
{
    IsEquiped = false;
    OnBackToListCallback(&GetObject());
}

void TileDragHandler::BackTileToSlot()
{
    IsEquiped = true;
    CatchTouches(true);
    if (GetObject().GetParent() == mStartParent) GetTransform().SetPosition(mStartPosition);
    OnBackToSlotCallback(&GetObject());
}
