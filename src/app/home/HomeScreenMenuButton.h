#pragma once
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Any;
class Animator;
class CanvasGroup;

// The two large buttons of the home, Career and Events, with their marks, and the row of buttons that only the home shows.
class HomeScreenMenuButton : public Component {
    COMPONENT(HomeScreenMenuButton, Component)
public:
    void SetupButtons();
    void UpdateFightTag();
    void OnCareerButtonClick();
    void OnEventButtonClick();

    void OnFirstFrame() override;
    void OnDestroyed() override;

private:
    void OnShowHomeScreen(const Any& shown);
    void OnLeagueDataUpdated();
    Routine CheckBadgeState();
    void DispatchBadgeChanged(int);
    void OnCareerBadgeChanged(bool show);
    void OnEventBadgeChanged(bool show);
    void OnBossFightTagChanged(bool show);
    void SetupTimerForGrandTour();
    void OnGrandTourEnded();

    Ref<CanvasGroup> BottomCanvasGroup;
    Ref<SceneObject> CareerButton, EventButton, CareerBadgeIConIcon, EventBadgeIConIcon, BossFightTag, GrandTourFightTag;
    Ref<Animator> EventButtonAnimator;
    Vector2 originalCareerButtonPosition;
    bool initializedBadgeSystem = false;
};
