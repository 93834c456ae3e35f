#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Animator;
class Any;
class SidebarLinkButton;
class UITweenController;

// The bar of the daily missions. The first time that the league has opened them, it unveils itself.
class HomeDailyMissionBar : public Component {
    COMPONENT(HomeDailyMissionBar, Component)
public:
    void OnClick();
    void OnCreated() override;
    void OnDestroyed() override;

private:
    void OnShowHomeScreen(const Any& shown);
    void OnReveal(const Any&);
    Routine Reveal();

    Ref<SceneObject> bar, badge;
    Ref<UITweenController> revealTween;
    RoutineHandle m_reveal;
};

// The box with the bag of the day, and beside it what else the home gives away.
class HomeDailyBagBox : public Component {
    COMPONENT(HomeDailyBagBox, Component)
public:
    void OnClickBag();
    void OnEnabled() override;

private:
    Ref<SidebarLinkButton> freeCurrency;
};
