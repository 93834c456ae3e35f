#pragma once
#include "engine/scene/Component.h"

class DailyMissionTabContentController_r42;

// The hub's page of the daily missions.
class DailyMissionTabController_r42 : public Component {
    COMPONENT(DailyMissionTabController_r42, Component)
public:
    void Populate(); // each time that the page opens
    void OnEnabled() override;

    Ref<SceneObject> dailyMissionContentPrefab;
    Ref<DailyMissionTabContentController_r42> dailyMissionContentController;

private:
    void DisableScroller();
    void EnableScroller();
};
