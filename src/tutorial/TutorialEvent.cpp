#include "tutorial/TutorialEvent.h"
#include "engine/core/Reset.h"

static const OnReload s_reset([] {
    using E = TutorialEvent;
    for (auto* event : {&E::onCompletedBlock, &E::onDisableScrollerTutorial, &E::onEnableScrollerTutorial}) event->Clear();
    for (auto* event : {&E::onDisableLeagueRewardScroller, &E::onEnableLeagueRewardScroller, &E::onDisableLeagueObjectiveScroller,
             &E::onEnableLeagueObjectiveScroller, &E::onDisableDailyMissionScroller, &E::onEnableDailyMissionScroller,
             &E::onDisableLaurelRewardScroller, &E::onEnableLaurelRewardScroller})
        event->Clear();
});
