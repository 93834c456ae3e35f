#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class AudioClip;
class ZQXText;

// A line of text that crosses the screen once and then destroys itself.
class WinningConditionFXController_R46 : public Component {
    COMPONENT(WinningConditionFXController_R46, Component)
public:
    void ShowFxWinningCondition(const std::string& text);
    static void MakeRoom(); // for the next message
    void HideFxWinningCondition();
    void OnEnabled() override;

    Ref<Animator> fxWinningConditionAnim, fxWinningConditionTextAnim;
    Ref<ZQXText> fxWinningConditionText;
    Ptr<AudioClip> SoundShow, SoundHide;
    bool isShowingWinningCondition = false;

private:
    Routine Show();
};
