#pragma once
#include "engine/scene/Component.h"

class UITweenController;

// Invites a player without a faction to look for one. Lies over whatever is shown; there is one at most.
class AllianceJoinPromptController : public Component {
    COMPONENT(AllianceJoinPromptController, Component)
public:
    static void Open();
    static void Close();
    void OnJoinClick();
    void OnCloseClick() { Close(); }

    void OnFirstFrame() override;

private:
    static inline Ref<AllianceJoinPromptController> mInstance;
    bool mIsClosing = false;
    Ref<UITweenController> showTween, hideTween;
};
