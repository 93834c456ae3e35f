#pragma once
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class Text;
class UITweenController;

// A boost that a new level has brought.
class SBGLevelUpBonusEntry : public Component {
    COMPONENT(SBGLevelUpBonusEntry, Component)
public:
    void Populate(const std::string& boostID);
    void PlayShowItemSFX();

    Ref<Image> boostIcon;
    Ref<Text> boostValue, boostDesc;
    Ref<UITweenController> showTween;
    Ptr<AudioClip> showItemAudio;
};
