#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class Image;
class UITweenController;

// One of the stars among which the player chooses how many to fill. `selected` counts the stars up to the chosen one.
class HollowStarSelectable : public Component {
    COMPONENT(HollowStarSelectable, Component)
public:
    void Populate(WrestlerTier starTier, int starIndex, int selected);
    void OnStarSelected(int selected);
    void DeActiveGlow();
    void ChangeStarImage(); // it has been filled
    void OnClick() { OnClickCallback(this); }

    Callback<Ref<HollowStarSelectable>> OnClickCallback;
    Ref<Image> mStarGlowImg, mStarIconImg;
    Ptr<AudioClip> mChangeStarAudio;
    Ref<UITweenController> mTweenSelected, filledUpTween;
    int index = 0; // its place, from 0
    WrestlerTier tier{};
};
