#pragma once
#include "engine/scene/Component.h"

class PostMatchController_r16;
class Sprite;

// What the mentors have added to the rewards of a match. As an overlay it comes, plays once and destroys itself.
class PostMatchSummaryMentorBonusR49 : public Component {
    COMPONENT(PostMatchSummaryMentorBonusR49, Component)
public:
    void SetData(PostMatchController_r16& controller, const Ptr<Sprite>& scoreIcon, bool overlay);
    void StartAnimation();
    void FinishAnimation();
};
