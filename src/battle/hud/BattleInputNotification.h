#pragma once
#include "core/Singleton.h"
#include "engine/core/Math.h"

class Canvas;
class CanvasScaler;
class RectTransform;
class UITweenController;

// The note that the player may act now: where it stands, and how large it is on this screen.
class BattleInputNotification : public Singleton<BattleInputNotification> {
    COMPONENT(BattleInputNotification, Singleton<BattleInputNotification>)
public:
    void OnFirstFrame() override;

    bool IsActive = false;
    Vector2 centerPoint, inputPoint, screenDimensions, windowDimensions; // pixels
    Ref<SceneObject> NotificationObject;
    Ref<RectTransform> NotificationRect;
    Ref<Canvas> NotificationCanvas;
    Ref<CanvasScaler> mScaler;
    Ref<UITweenController> NotificationTween;
};
