#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/Routine.h"
#include "superstars/Forward.h"

class AudioClip;
class FigurePicture;
class Image;
class Sprite;
class Text;
class UITweenController;

// Fills the bar of the player's rank with the experience of the match, through every level that it passes. Beside it stands who has
// fought, below it what the next rank brings.
class PostMatchXP : public PostMatchReveal {
    COMPONENT(PostMatchXP, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    static Ptr<XPLevelData> PrevLevelData(); // before the match; may be none
    static bool CheckForLevelUp();

    Ref<Image> xpBar;
    Ref<Text> xpCount, level;
    Ptr<Sprite> xpIcon;
    Ref<SceneObject> xpIconRoot; // what the match has brought, as a prize
    float pauseAfterIntro = 1, pauseBeforeLevelUp = 1, pauseBeforeOutro = 1;
    Ref<UITweenController> xpBarShow, xpBarHide, levelUp;
    Ref<UITweenController> xpBarTicking; // while it fills
    Ref<FigurePicture> hero;
    Ref<SceneObject> next, nextPrizes, prizeTemplate;
    Ref<Text> nextWords;
    Ptr<AudioClip> XPSound, XPLightSound;

    void OnDestroyed() override;

private:
    void Show(const Ptr<XPLevelData>& record);
    void Populate();
    void ShowNextRank(int rank);
    Routine AnimateXPBar();
    void PopulateXPBar();
    Routine AnimateLevelUp();
    void PopulateLevelUp();
    void StopSound();

    bool m_isWon = false;
};
