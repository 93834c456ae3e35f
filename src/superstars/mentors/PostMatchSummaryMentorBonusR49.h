#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class PostMatchController_r16;
class PostMatchRewardScrollerTile;
class Sprite;
class Text;
class UITweenController;

// What the mentors have added to the rewards of a match. As an overlay it comes, stays for a moment and destroys itself;
// until then taps do not lead on.
class PostMatchSummaryMentorBonusR49 : public Component {
    COMPONENT(PostMatchSummaryMentorBonusR49, Component)
public:
    static constexpr float kSeconds = 3; // of the overlay

    void SetData(PostMatchController_r16& controller, const Ptr<Sprite>& scoreIcon, bool overlay);
    void StartAnimation();
    void FinishAnimation();

    void OnDestroyed() override;

    // Parts of the template; the lists have a part for each of two mentors.
    List<Ref<SceneObject>> bonusObjects;
    List<Ref<Image>> mentorBigPortraits;
    List<Ref<PostMatchRewardScrollerTile>> rewardTiles;
    List<Ref<Text>> lblBonus;
    List<Ref<SceneObject>> txtScoreTexts; // in place of an icon
    Ref<Image> topTitleImage, backgroundLeftImage, backgroundRightImage;
    List<Ptr<Sprite>> topTitleSprites, bgLeftSprites, bgRightSprites; // for a defeat, for a victory
    Ptr<AudioClip> mentorBonusAnimationSound;

private:
    Routine Leave();

    Ref<PostMatchController_r16> postMatchController;
    bool m_isOverlay = false;
};
