#pragma once
#include "superstars/tooltips/SuperstarTooltip.h"

// What each trainer of a superstar brings. "Trainer" List<Ptr<Boost>>, "Wrestler" Ptr<WrestlerItem>. During a battle a long list
// scrolls.
class RosterSuperstarDetailsTrainerTooltip : public SuperstarTooltip {
    COMPONENT(RosterSuperstarDetailsTrainerTooltip, SuperstarTooltip)
public:
    void Populate(Ptr<ScreenInfo> info) override;
    void OnDisabled() override;

    Ref<SceneObject> list, scrollingWindow, scrollingList, TrainerTilePrefab;
};
