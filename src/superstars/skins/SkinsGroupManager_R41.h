#pragma once
#include "engine/scene/Component.h"
#include "ui/popups/UIToolTipController.h"

class AudioClip;
class Image;
class Sprite;
class Text;

// A section with a title that can be explained. Its owner fills the two containers.
class SkinsGroupManager_R41 : public Component {
    COMPONENT(SkinsGroupManager_R41, Component)
public:
    void Popuplate(const std::string& Status, const std::string& ToolTip);
    void OnclickToolTip();

    std::string TxtToolTip;
    UIToolTipController::Config ToolTipConfig;

    // Parts of the template
    Ref<SceneObject> BoostBlockGroup, SkinBlockGroup, BtnToolTip;
    Ref<Text> TxtStatus;
    Ptr<AudioClip> clickSound;
};
