#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class AudioClip;
class ClassTierInfoController;
class Image;
class RarityStarTileScript;
class Sprite;
class Text;
class UITweenController;

// Introduces a superstar that has just been recruited, over his entrance on the stage of WrestlerRecruitSequenceController.
class WrestlerRecruitDisplayController : public Component {
    COMPONENT(WrestlerRecruitDisplayController, Component)
public:
    static Ref<WrestlerRecruitDisplayController> Instance(); // makes it on first use; none outside the front end
    static bool HasInstance() { return bool(Instance()); }

    void Populate(const Ptr<PosterData>& poster, bool triggerFromOpenGacha);
    void OnClickAdvance() { Leave(completeCallback); }
    void OnClickSkip();
    static bool IsInTheWay(); // it lies over all pages: whoever opens one asks it to close, until it has
    void ShowButtonsBar();
    void HideButtonsBar();
    bool IsActive() const;

    void OnFirstFrame() override;
    void OnDisabled() override;

    Callback<> completeCallback, skipCallback; // of those who open a gacha: set before, cleared afterwards
    bool isShowed = false;
    bool isStartFuncCalled = false;

    Ref<UITweenController> ShowTween, HideTween, BurstAfterRecruitTween;
    List<Ref<UITweenController>> ShowTweens, HideTweens; // four steps; all at once
    List<float> DelayBetweenTweens;                      // after each of those steps
    Ref<Text> WrestlerTitle, WrestlerName, WrestlerTalent, WrestlerClassName, WrestlerStyleName, txtEntourage;
    Ref<Image> WrestlerClass, entourageIcon;
    Ptr<AudioClip> RarityStarSound;
    Ref<SceneObject> RarityStarTemplate, ChildRoot, mRarityStarRoot, ButtonsBar, entourageNote;
    Ref<ClassTierInfoController> classTierInfo;
    List<Ptr<Sprite>> entourageSprites; // trainer, coach, mentor

private:
    void ShowTexts(const WrestlerData& recruit);
    void ShowEntourage(const WrestlerData& recruit);
    Routine RevealSuperstar();
    Routine RevealStars();
    void ShowLastBurst();
    void OnShown();
    void OnHidden();
    void OnBackKey();
    void Leave(const Callback<>& then);

    Ptr<PosterData> mPoster;
    List<Ref<RarityStarTileScript>> mStarObjects;
    RoutineHandle mRecruitTweenSequence;
    bool IsTriggerFromOpenGacha = false, IsClosed = true;
};
