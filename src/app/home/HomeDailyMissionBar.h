#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class Any;
class Image;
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
    void Refresh();
    void ShowBadge(bool show);
    Routine Reveal();

    Ref<SceneObject> bar, badge;
    Ref<Image> fill; // as much of the day's missions as is done
    Ref<UITweenController> revealTween;
    RoutineHandle m_reveal;
};
