#include "events/league/DailyMissionTabController_r42.h"

#include "core/Follow.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "events/league/DailyMissionTabContentController_r42.h"
#include "events/league/HubPageContent.h"
#include "tutorial/TutorialEvent.h"

DESCRIBE(DailyMissionTabController_r42) { FIELDS(dailyMissionContentPrefab) }

void DailyMissionTabController_r42::Populate()
{
    if (!dailyMissionContentController)
        dailyMissionContentController = MakePageContent<DailyMissionTabContentController_r42>(dailyMissionContentPrefab, *this);
    if (dailyMissionContentController) dailyMissionContentController->Populate();
}

void DailyMissionTabController_r42::OnEnabled()
{
    Follow(this, TutorialEvent::onDisableDailyMissionScroller, &DailyMissionTabController_r42::DisableScroller);
    Follow(this, TutorialEvent::onEnableDailyMissionScroller, &DailyMissionTabController_r42::EnableScroller);
}
void DailyMissionTabController_r42::DisableScroller()
{
    if (dailyMissionContentController) dailyMissionContentController->scroller->GetScrollView()->SetComponentEnabled(false);
}
void DailyMissionTabController_r42::EnableScroller()
{
    if (dailyMissionContentController) dailyMissionContentController->scroller->GetScrollView()->SetComponentEnabled(true);
}
