#pragma once
#include "battle/results/PostMatchReveal.h"

class PostMatchSummaryMentorBonusR49;
class Sprite;

// Shows what mentors have added, over the panel after a match.
class PostMatchMentorRevealItem : public PostMatchReveal {
    COMPONENT(PostMatchMentorRevealItem, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;

    Ref<SceneObject> overlayPrefab;
    Ptr<Sprite> notorietyIcon, warScoreIcon;

private:
    void ShowOverlay(PostMatchController_r16& controller);
};
