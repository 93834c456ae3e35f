#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class AudioClip;

// Follows a box of cards.
class CardBoxObserver {
public:
    virtual ~CardBoxObserver() = default;
    virtual void TheBoxReachTheBase() = 0;
    virtual void StartOpenCardBox() = 0;
    virtual void FinalCardDidStampOnScreen() = 0;
    virtual void DidOpenCardBox(
        const Ref<SceneObject>& cardTray, const Ref<SceneObject>& middleCard, const Ref<SceneObject>& rightCard, bool isForced) = 0;
};

// The box that many cards come in. It falls, waits for a tap and opens; a forced one is open at once. Its clips report where it is.
class CardBoxController : public Component {
    COMPONENT(CardBoxController, Component)
public:
    // By the clips
    void TheBoxReachTheBase();
    void StartOpen();
    void FinalCardDidStampOnScreen();
    void DidOpen();
    void SpeedupTimeScale();
    void RestoreTimeScale();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnFrame() override;
    void OnDestroyed() override;

    bool forceOpen = false;

    // ---- Template
    Ref<Animator> BoxAnimator;
    Ref<SceneObject> CardTray, MiddleCard, RightCard;
    Ptr<AudioClip> DropBoxSound, BoxOpenSound, CardFlyingSound, FinalCardImpactSound;

private:
    Routine OpenAfterWait();
    Routine TellThatItIsOpen();
    void Open();

    List<Ref<CardBoxObserver>> Observers;
    RoutineHandle OpenTheBoxEnumerator;
    bool isBoxOnGround = false, m_isFast = false;
};
