#pragma once
#include "battle/results/PostMatchReveal.h"
#include "engine/core/Routine.h"

class AudioClip;
class Image;
class Slider;
class Text;
class UITweenController;

// After a match in a server book: the points fill a bar, while the currency that they bring is counted; then the helpers' share.
class PostMatchBattleCurrency_R46 : public PostMatchReveal {
    COMPONENT(PostMatchBattleCurrency_R46, PostMatchReveal)
public:
    Ptr<PostMatchRevealCommand> Create(PostMatchController_r16& controller) override;
    static bool HasCurrencyReward();
    static bool HasBoostCurrency(); // helpers who raise it

    Ref<UITweenController> currencyShow, currencyHide, boostShow;
    Ref<Image> currencyImage;
    Ref<Text> currencyVal, titleVal, progressVal, rewardBoostText;
    Ref<Slider> progressSlider;
    Ref<SceneObject> loseGO, rewardBoostGO;
    Ptr<AudioClip> FillProgressBarSound;
    float sliderFillTimeSeconds = 1.2f, boostCurrencyTimeSeconds = 1.3f, pauseBeforeOutro = 0.8f;

    void OnDestroyed() override { StopSound(); }

private:
    void Populate();
    void PopulateTitle();
    Routine RunScoreProgress();
    void FinishRunScoreProgress();
    Routine RunBoostCurrency();
    void FinishBoostCurrency();
    void ShowScore(double part);
    void ShowCurrency(double amount);
    void StopSound();

    bool win = false;
    int scoreNumber = 0, maxScore = 0;
    int currencyNumber = 0, currencyNumberNoBoost = 0; // with the helpers' share, and without
};
