#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"

class FigurePicture;
class Image;
class Text;
class UITweenController;

// Victory with its stars, or defeat. The other reveals use its flash, too.
class PostMatchOutcome : public PostMatchReveal {
    COMPONENT(PostMatchOutcome, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    static bool HasTooFewPoints(const PostMatchController_r16& controller); // the reason for a defeat

    Ref<UITweenController> transitionTween, crowdTween, defeatCrowdTween, flashUpTween, flashDownTween, victoryShowTween, victoryHideTween,
        defeatShowTween, defeatHideTween, scoringMatchLoseShowTween, scoringMatchLoseHideTween;
    List<Ref<Image>> victoryStars;
    List<Ref<FigurePicture>> fighters; // of the player's side
    Ref<SceneObject> moreStars;        // how to win all of them
    Ref<Text> moreStarsText;
    Color victoryStarOffColor, victoryStarOnColor;
    float pauseDuration = 1, defeatPauseDuration = 0;

private:
    Ptr<PostMatchRevealCommand> CreateVictory(bool areStarsForHealth);
    Ptr<PostMatchRevealCommand> CreateDefeat(bool hasTooFewPoints);
    void ShowStars(int won);
    void ShowFighters(const std::string& move);
};
