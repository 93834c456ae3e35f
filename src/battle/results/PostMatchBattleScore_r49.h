#pragma once
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class AudioClip;
class Image;
class Slider;
class Text;
class UITweenController;

// The score of a match that was fought for points. Its bar fills past the stars: first with what was fought for, then with what
// the mentors add. After that it shows the currency won.
class PostMatchBattleScore_r49 : public Component {
    COMPONENT(PostMatchBattleScore_r49, Component)
public:
    void Populate(bool isWin);
    void UpdateBestScore(); // also when the server's progress comes later

    void OnEnabled() override;

    Ref<Text> battleScoreVal, currencyBoostTxt, bestChapterScoreTxt, bestMatchScoreTxt, battleCurrencyNumberTxt, enforcerBonusText;
    Ref<Slider> battleScoreSlider;
    Ref<SceneObject> StarLayoutGO, StarPrefab, starGlowGO, highScoreTag, boostGlowVFX;
    Ref<Image> battleCurrencyIcon, bgImage;
    Ref<UITweenController> rewardBubbleShow;
    Ptr<AudioClip> fillProgressAudio, mentorBonusAudio, showChipRewardAudio;
    Color starGoldColor, winBGColor, loseBGColor;
    float doProgressTime = 0.5f; // seconds for each of the two fills

private:
    void PlaceStars();
    void ShowCurrency();
    Routine Play();
    Routine FillTo(float value);
    void OnUpdateProgress(bool) { UpdateBestScore(); }

    struct Star {
        float threshold = 0; // a fraction of the highest score
        Ref<Image> mark;
        bool isReached = false;
    };
    List<Star> m_stars;
    float m_ratio = 0, m_boostedRatio = 0; // without and with the mentors
};
