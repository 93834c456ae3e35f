#pragma once
#include "battle/results/PostMatchReveal.h"

class Image;
class Text;
class UITweenController;

// Which match it was: its title, its event, and the place where it was fought.
class PostMatchModeInfo : public PostMatchReveal {
    COMPONENT(PostMatchModeInfo, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;

    Ref<UITweenController> showTween;
    Ref<Text> matchTitle, matchSubtitle;
    Ref<Image> EventLogoODL, SkylineODL, SkylineGenericODL;
};
