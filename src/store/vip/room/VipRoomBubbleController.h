#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"
#include "store/vip/VIPFunctionData.h"

class AudioClip;
class Button;
class RectTransform;
class ScrollView;
class UITweenController;
class VipRoomNewBubbleController;

// The bubble of a corner of the VIP room. It hangs over its corner, or at the edge behind which that lies. A tap on it leads there,
// and then does what the corner does.
class VipRoomBubbleController : public Component {
    COMPONENT(VipRoomBubbleController, Component)
public:
    ENUM_IN_CLASS(BubbleDirector, Left = 0, Center, Right)
    static constexpr float leftRoomPosX = 600, rightRoomPosX = -600; // of the room that shows its ends

    // The player has been there.
    static bool IsOpened(VIPFunctionType type);
    static bool MarkOpened(VIPFunctionType type); // false when it was

    virtual void UpdateData();
    bool CheckActive() const;
    virtual void OnClickBubble();
    void MoveCameraToPosition();
    void DeactivateBubble();

    void OnEnabled() override;
    void OnDisabled() override;
    void OnFirstFrame() override { UpdateData(); }
    void OnFrame() override;

    VIPFunctionType functionType = VIPFunctionType::None;
    bool isActive = false; // shown, and placed in each frame
    Ptr<AudioClip> sfxMoveRoom;

protected:
    virtual void UpdateBubbleDirection();
    void Place();
    void PlaceAt(float x);
    void PlayArrow(bool plays);

    BubbleDirector currentBubbleDirectorState = BubbleDirector::Center;                                     // where its corner lies
    BubbleDirector currentBubbleState = BubbleDirector::Center, centerBubbleState = BubbleDirector::Center; // where it is shown

    // ---- Template
    Ref<RectTransform> ObjectRoom, BubbleParentPos;
    Ref<Transform> bubblePos, limitBubbleLeft, limitBubbleRight;
    Ref<Button> button;
    Ref<ScrollView> scrollview;
    Ref<UITweenController> arrowController;
    Ref<SceneObject> rootSprite, rootSpriteNew;       // one of them is seen
    Ref<SceneObject> arrowLeft, arrowRight;           // while its corner is out of sight
    Ref<VipRoomNewBubbleController> subBubble;        // at the edge: tells of this corner until the player has seen it
    bool isLeftBubble = false, isRightBubble = false; // it is the one at the edge
};
