#pragma once
#include "events/contests/RewardCarousel.h"

class Image;
class RBEUser;
class Slider;
class Text;

// On the tile of a contest: the way to the next milestone, and what it pays.
class MilestoneProgress_R44 : public RewardCarousel {
    COMPONENT(MilestoneProgress_R44, RewardCarousel)
public:
    void PopulateProgress(const Ptr<RBEUser>& progress);

    Ref<Image> currencyIcon;
    Ref<Text> scoreText, milestoneText;
    Ref<SceneObject> allClaimedTick;
    Ref<Slider> progressFill;
};
