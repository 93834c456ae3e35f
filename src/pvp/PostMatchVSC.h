#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/Routine.h"

class AudioClip;
class Slider;
class Text;
class UITweenController;

// After a won showdown: the versus coins that it has paid, on the way to the limit of this period.
class PostMatchVSC : public PostMatchReveal {
    COMPONENT(PostMatchVSC, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    void OnDestroyed() override { StopSound(); }

    // Parts of the template
    Ref<Text> vscGained;
    Ref<Slider> fillBar;
    Ref<Text> vscAmountProgress;
    Ref<UITweenController> showTween, hideTween, fullVsc; // the last one for a limit that is reached
    Ptr<AudioClip> VSCSound, VSCLightSound;

private:
    void Populate();
    Routine AnimateVSCBar();
    void PopulateVSCBar(); // its end
    void Show(double coins);
    void StopSound();

    int m_gained = 0, m_earned = 0, m_limit = 0; // now, in this period, and at most
};
