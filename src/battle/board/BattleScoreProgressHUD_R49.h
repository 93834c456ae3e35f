#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class Image;
class Slider;
class Sprite;
class Text;

// One star over the score bar.
class ProgressStarController_R49 : public Component {
    COMPONENT(ProgressStarController_R49, Component)
public:
    void ActiveStar();

    Ref<Animator> animator;
    Ref<Image> starImage;
    Ptr<Sprite> starGoldSprite; // once it is lit
    Ref<SceneObject> starGlow;
};

struct ScoreRuleData {
    int score = 0;
    bool isUniversal = false; // for a rule that every such battle has
};

// How far the points of a scoring battle have come: a bar with the stars that they bring, and the currency that they are worth.
// The battle's rules own the score; this only shows it.
class BattleScoreProgressHUD_R49 : public Component {
    COMPONENT(BattleScoreProgressHUD_R49, Component)
public:
    void Init(); // for the battle that begins
    void AddScore(int score, bool isUniversalRule);
    void OnClickInfo(); // how many points each star needs

    void OnFrame() override;

    Ref<Slider> battleScoreSlider;
    Ref<Text> battleScoreVal, battleScoreValAnimate, battleCurrencyNumberTxt;
    Ref<SceneObject> StarLayoutGO, StarTemplate;
    Ref<Animator> scoreTextAnimator;
    Ref<Image> battleCurrencyIcon, progressFillImage;
    Ptr<Sprite> maxProgressProgressSprite; // of a full bar

private:
    void UpdateProgress(int added);
    Routine ActiveScoreStar(float delay, int star);
    Routine MaxOutProgressBar();

    List<ScoreRuleData> scoreQueue; // increases, one after another
    float scoreAnimCounter = 0;
    int currentBattleScore = 0, currentStarIndex = 0;
    float lastSliderValue = 0;   // the part of the bar that is full after the last change
    List<float> scoringStarList; // of the highest score, for each star
    List<Ref<ProgressStarController_R49>> starScripts;
    std::string iconTexture;
};
