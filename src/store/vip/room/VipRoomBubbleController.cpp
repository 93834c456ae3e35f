#include "store/vip/room/VipRoomBubbleController.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "engine/animation/Tween.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Button.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/room/VipRoomNewBubbleController.h"
#include "ui/PlaySound.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(VipRoomBubbleController)
{
    FIELDS(functionType, ObjectRoom, bubblePos, BubbleParentPos, limitBubbleLeft, limitBubbleRight, scrollview)
    OPTIONAL_FIELDS(isActive, currentBubbleState, centerBubbleState, button, arrowController, rootSprite, rootSpriteNew, arrowLeft,
        arrowRight, subBubble, isLeftBubble, isRightBubble)
    BUTTONS(OnClickBubble)
}

static std::string KeyOf(VIPFunctionType type) { return "IS_OPEN_" + std::string(NameOf(type)); }
bool VipRoomBubbleController::IsOpened(VIPFunctionType type) { return Preferences::GetInt(KeyOf(type)) == 1; }
bool VipRoomBubbleController::MarkOpened(VIPFunctionType type)
{
    if (IsOpened(type)) return false;
    Preferences::SetInt(KeyOf(type), 1);
    return true;
}

void VipRoomBubbleController::OnEnabled()
{
    if (const Ref<PlayerVipInfoManager>& vip = PlayerVipInfoManager::Instance())
        vip->onStatusChanged += Bind(this, &VipRoomBubbleController::UpdateData);
}

void VipRoomBubbleController::OnDisabled()
{
    if (PlayerVipInfoManager::HasInstance())
        PlayerVipInfoManager::Instance()->onStatusChanged -= Bind(this, &VipRoomBubbleController::UpdateData);
}

// ---- Whether it is there, and how it looks

bool VipRoomBubbleController::CheckActive() const
{
    if (isLeftBubble || isRightBubble) return true;
    const LKPlayerData& player = PlayerInfoScript::Player();
    switch (functionType) {
    case VIPFunctionType::PremiumRBEZoneAccess:
    case VIPFunctionType::PremiumGBZoneAccess:
        return PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber() && !IsOpened(functionType);
    case VIPFunctionType::PremiumPvEZoneAccess:
    case VIPFunctionType::Ambush:
    case VIPFunctionType::VIPOffers: return player.HasFunction(functionType); // something new comes there again and again
    default: return player.HasFunction(functionType) && !IsOpened(functionType);
    }
}

void VipRoomBubbleController::PlayArrow(bool plays)
{
    if (!arrowController) return;
    if (plays) arrowController->Play();
    else arrowController->StopAndReset();
}

void VipRoomBubbleController::UpdateData()
{
    Switch(rootSprite, false);
    Switch(rootSpriteNew, false);
    isActive = CheckActive();
    if (!isActive) return;
    const bool isOpened = IsOpened(functionType);
    Switch(isOpened ? rootSprite : rootSpriteNew, true);
    PlayArrow(!isOpened);
    if (!isOpened) currentBubbleDirectorState = BubbleDirector::Center;
}

void VipRoomBubbleController::DeactivateBubble()
{
    isActive = false;
    GetObject().SetActive(false);
}

// ---- Its place

void VipRoomBubbleController::OnFrame() { Place(); }

void VipRoomBubbleController::Place()
{
    // What cannot be seen takes no presses.
    if (const Ref<Graphic> area = GetComponent<Graphic>()) area->SetCatchesTouches(isActive);
    if (const Ref<Button> own = GetComponent<Button>()) own->SetComponentEnabled(isActive);
    if (!isActive) return;
    const float x = bubblePos->GetPosition().x, left = limitBubbleLeft->GetPosition().x, right = limitBubbleRight->GetPosition().x;
    currentBubbleDirectorState = x < left ? BubbleDirector::Left : x > right ? BubbleDirector::Right : BubbleDirector::Center;
    currentBubbleState = currentBubbleDirectorState == BubbleDirector::Center ? centerBubbleState : currentBubbleDirectorState;
    UpdateBubbleDirection();
    PlaceAt(std::clamp(x, left, right));
}

void VipRoomBubbleController::UpdateBubbleDirection()
{
    Switch(arrowLeft, currentBubbleState == BubbleDirector::Left);
    Switch(arrowRight, currentBubbleState == BubbleDirector::Right);
}

void VipRoomBubbleController::PlaceAt(float x)
{
    const Vector3 corner = bubblePos->GetPosition();
    GetTransform().SetPosition({x, corner.y, corner.z - 1});
}

// ---- Taps

void VipRoomBubbleController::OnClickBubble()
{
    if (!PlayerInfoScript::Player().isVIPActive()) return;
    const bool isAtEdge = isLeftBubble || isRightBubble;
    if (currentBubbleDirectorState != BubbleDirector::Center) {
        scrollview->StopMovement();
        MoveCameraToPosition();
        PlaySound(sfxMoveRoom);
    } else if (!isAtEdge && button) {
        if (subBubble) subBubble->RemoveNewBubble(functionType);
        button->Click();
    }
    if (isAtEdge) UpdateData();
}

void VipRoomBubbleController::MoveCameraToPosition()
{
    const float x = isLeftBubble    ? leftRoomPosX
                    : isRightBubble ? rightRoomPosX
                                    : std::clamp(-BubbleParentPos->GetAnchoredPosition().x, rightRoomPosX, leftRoomPosX);
    Tween::LocalPosition(ObjectRoom, {x, 0, 0}, 0.5f).Only(Axis::X).OnEnd([room = ObjectRoom, x] { room->SetLocalPosition({x, 0, 0}); });
}
