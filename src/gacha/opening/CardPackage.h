#pragma once
#include "engine/scene/Component.h"

class CardPackController;
class Particles;

ENUM(OpenGachaMode, X1 = 0, X2_TO_X9, X10_AND_MORE) // a single pull; several, which always say the last

// Follows a package that the player opens. All are told within the call that brings the news.
class ICardPackageObserver {
public:
    virtual ~ICardPackageObserver() = default;
    virtual void OnCardPackageIdle(CardPackController&) {}
    virtual void DidLoadCardPackageData(CardPackController&) {} // it knows its reward and its stars
    virtual void DidChangeTheAmountOfActivedStars(CardPackController&) {}
    virtual void DidChangeTheAmountOfTaps(CardPackController&) {}
    virtual void WillRevealCardPackage(CardPackController&) {} // the last star is lit
    virtual void RevealCardPackage(CardPackController&) {}     // it bursts
    virtual void DidRevealCardPackage(CardPackController&) {}
    // True: the entrance of a new superstar takes over. False: all has been shown.
    virtual void DidRevealExtraInformation(CardPackController&, bool /*beginShowRecruitDisplay*/) {}
    virtual void DidRevealCardPackageImmediately(CardPackController&) {}
};

// Hears of taps on the area in front of the package.
class GachaClickAreaObserver {
public:
    virtual ~GachaClickAreaObserver() = default;
    virtual void OnClickGacha() = 0;
};

// Tells the player to tap, once he has been idle.
class ITimeOutDelegate {
public:
    virtual ~ITimeOutDelegate() = default;
    virtual void InitGuideText() = 0;
    virtual void OnShowGuideText(bool firstTime, bool didRevealSuperStar) = 0;
    virtual void OnHideGuideText() = 0;
};

// A star that has flown onto the package.
class CardPackage_StarItem : public Component {
    COMPONENT(CardPackage_StarItem, Component)
public:
    void PlayStarRevealEffect();

    Ref<SceneObject> StarRevealEffect, StarEffectContainer;
};
