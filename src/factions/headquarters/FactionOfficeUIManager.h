#pragma once
#include "engine/scene/Component.h"

class Button;
class Text;
class UITweenController;
enum class FeatureGating : int;

// A room of the older headquarters. One is open at a time; each has a button that leads there, and one that explains it.
class FactionOfficeUIManager : public Component {
    COMPONENT(FactionOfficeUIManager, Component)
public:
    virtual void Init();
    virtual void DoShowRoom();
    virtual void DoHideRoom();
    virtual void ShowToolTip();
    virtual void SetLockRoom(bool isLock, const std::string& message);
    virtual void MoveToThisRoom() = 0; // the view goes there

    void OnFirstFrame() override { Init(); }

    static inline Ref<FactionOfficeUIManager> currentRoom; // none: the player stands in the hall
    Ref<Button> OfficeButton, ToolTipButton;
    Ref<SceneObject> Parent, LockPanel;
    Ref<UITweenController> showRoomTween, hideRoomTween;
    Ref<Text> txtLock;
    std::string toolTipString; // a text key

protected:
    void LockUntil(FeatureGating feature); // until the player's league opens it
};
