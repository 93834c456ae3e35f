#pragma once
#include "engine/core/List.h"
#include "engine/scene/Component.h"

class Image;
class UITweenController;

// One of the tiles of the pin bar: blue on the user's side of the handle, red on the other.
class PinMeterTile_R33 : public Component {
    COMPONENT(PinMeterTile_R33, Component)
public:
    void SetBlue() { ShowOnly(imgBlue); }
    void SetRed() { ShowOnly(imgRed); }
    void HideAllImage() { ShowOnly(nullptr); }
    void PlayGlowBlue(); // as the handle passes
    void PlayGlowRed();
    void KickoutOnBlue(); // comes back after a pin
    void KickoutOnRed();
    void StopTweenAndReset();
    void DisableObjects();

    Ref<UITweenController> GoBlueTween, GoRedTween, GoGlowBlueTween, GoGlowRedTween, KickoutOnBlueTween, KickoutOnRedTween;
    List<Ref<Image>> imgAll; // of which one shows
    Ref<Image> imgBlue, imgRed;
    List<Ref<SceneObject>> objToDisable; // at a kick-out

private:
    void ShowOnly(const Ref<Image>& shown);
};
