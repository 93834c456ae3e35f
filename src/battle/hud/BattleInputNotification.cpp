#include "battle/hud/BattleInputNotification.h"

#include "core/OptionalFields.h"
#include "engine/core/Log.h"
#include "engine/render/Screen.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "ui/tweens/UITweenController.h"

static constexpr float kHeight = 0.6f; // of the screen, at which it stands

DESCRIBE(BattleInputNotification)
{
    SCENE("BattleScene_R50");
    OPTIONAL_FIELDS(NotificationObject, NotificationTween)
}

void BattleInputNotification::OnFirstFrame()
{
    if (NotificationObject) {
        NotificationRect = NotificationObject->GetComponent<RectTransform>();
        NotificationCanvas = GetComponent<Canvas>();
        mScaler = GetComponent<CanvasScaler>();
        const float scale = NotificationCanvas ? NotificationCanvas->GetScaleFactor() : 1;
        if (NotificationRect) windowDimensions = NotificationRect->GetSize() * scale;
    } else {
        LogInfo("BattleInputNotification - Cannot find banner");
    }
    if (!NotificationTween) LogInfo("BattleInputNotification - Cannot find tween");
    screenDimensions = Screen::Size();
    centerPoint = {float(Screen::Width()) / 2, kHeight * screenDimensions.y};
}
