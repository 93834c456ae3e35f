#pragma once
#include "ui/stack/UIScreen.h"

class AudioClip;
class Image;
class Text;

// Unveils new looks one after the other, then goes. Pushed as "frontEnd_skin_unlock_presentation" with their ids as "skinIDs"
// and, as "isAuto", whether they had been waiting when the player came.
class SkinUnlockPresentationController : public UIScreen {
    COMPONENT(SkinUnlockPresentationController, UIScreen)
public:
    static constexpr char KEY_SKIN_IDS[] = "skinIDs", KEY_IS_AUTO[] = "isAuto";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void Back() override { OnClickContinue(); }
    void OnClickContinue(); // the rest at once

    // Parts of the template
    Ref<Image> skinIcon;
    Ref<Text> skinName;
    Ref<SceneObject> FireworkBurst;
    Ref<UITweenController> startUnlockTween;
    Ptr<AudioClip> UnlockSFX;

private:
    Routine Unveil(float startDelay);
    Routine LoadSkinIcon(std::string skinID);
    static void UnlockSkin(const std::string& skinID);
    Routine FireworkBurstAfterDelay();

    List<std::string> m_waiting; // the first is being unveiled
    RoutineHandle m_unveiling;
};
