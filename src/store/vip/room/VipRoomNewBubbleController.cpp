#include "store/vip/room/VipRoomNewBubbleController.h"

#include "core/OptionalFields.h"
#include "engine/scene/Transform.h"
#include "ui/TemplateParts.h"

DESCRIBE(VipRoomNewBubbleController) { OPTIONAL_FIELDS(isStaticBubble) }

void VipRoomNewBubbleController::OnEnabled()
{
    VipRoomBubbleController::OnEnabled();
    if (isLeftBubble || isRightBubble) UpdateData();
}

void VipRoomNewBubbleController::OnFirstFrame()
{
    constexpr float kMargin = 0.5f;
    limitLeft = limitBubbleLeft->GetPosition().x - kMargin;
    limitRight = limitBubbleRight->GetPosition().x + kMargin;
    VipRoomBubbleController::OnFirstFrame();
}

// Who has been in the room has seen what is new there.
void VipRoomNewBubbleController::OnDisabled()
{
    if (isStaticBubble && isChecked && isActive) MarkOpened(functionType);
    VipRoomBubbleController::OnDisabled();
}

void VipRoomNewBubbleController::AddNewBubble(VIPFunctionType type)
{
    if (listNewBubble.Contains(type)) return;
    listNewBubble.Add(type);
    UpdateData();
}
void VipRoomNewBubbleController::RemoveNewBubble(VIPFunctionType type)
{
    if (listNewBubble.Remove(type)) UpdateData();
}

void VipRoomNewBubbleController::UpdateData()
{
    VipRoomBubbleController::UpdateData();
    if (isLeftBubble || isRightBubble) {
        isActive = !listNewBubble.empty();
        Switch(rootSpriteNew, isActive);
    } else if (isActive && IsOpened(functionType)) {
        isActive = false;
        Switch(rootSprite, false);
    } else if (isActive) {
        if (subBubble) subBubble->AddNewBubble(functionType);
        if (isStaticBubble) currentBubbleState = BubbleDirector::Center;
    }
}

void VipRoomNewBubbleController::OnFrame()
{
    if (!isStaticBubble) return VipRoomBubbleController::OnFrame();
    if (!isActive) return;
    const float x = GetTransform().GetPosition().x;
    if (x > limitLeft && x < limitRight) isChecked = true;
    else if (isChecked) CountAsSeen();
}

void VipRoomNewBubbleController::CountAsSeen()
{
    if (!MarkOpened(functionType)) return;
    if (subBubble) subBubble->RemoveNewBubble(functionType);
    UpdateData();
}

void VipRoomNewBubbleController::UpdateBubbleDirection()
{
    if (isLeftBubble) Switch(rootSpriteNew, currentBubbleState == BubbleDirector::Left);
    if (isRightBubble) Switch(rootSpriteNew, currentBubbleState == BubbleDirector::Right);
}
