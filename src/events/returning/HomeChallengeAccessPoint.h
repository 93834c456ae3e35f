#pragma once
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

class Animator;
class Any;
class CanvasGroup;
class MiniTimer;
class RCEntry;
class RCManager_R55;

// The button on the home with the tasks of a returning player. It is there while the challenge runs, in the place of the league's
// offer when that has gone.
class HomeChallengeAccessPoint : public Component {
    COMPONENT(HomeChallengeAccessPoint, Component)
public:
    void OnTapChallengeIcon();

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

    Ref<CanvasGroup> canvasRoot;
    Ref<SceneObject> notifIcon; // something can be claimed
    Ref<MiniTimer> timer;
    Ref<Animator> newtaskAnimator, claimableAnimator;

private:
    void OnShowHomeScreen(const Any& shown);
    void OnProgress(RCManager_R55*) { HandleDataCallback(); }
    void OnTask(const Ptr<RCEntry>&) { HandleDataCallback(); }
    void HandleDataCallback();
    void Show();
    void Hide();

    Ref<CanvasGroup> leagueUpOffer;
    Vector3 originPos;
    bool isShown = false, isOnHome = true;
};
