#include "events/league/LaurelTabController_r42.h"

#include "core/Follow.h"
#include "engine/ui/RecyclingList.h"
#include "engine/ui/ScrollView.h"
#include "events/league/HubPageContent.h"
#include "events/league/LaurelTabContentController_r42.h"
#include "tutorial/TutorialEvent.h"

DESCRIBE(LaurelTabController_r42) { FIELDS(laurelContentPrefab) }

void LaurelTabController_r42::Populate()
{
    const bool keepsPosition = bool(laurelContentController);
    if (!keepsPosition) laurelContentController = MakePageContent<LaurelTabContentController_r42>(laurelContentPrefab, *this);
    if (laurelContentController) laurelContentController->Populate(keepsPosition);
}

void LaurelTabController_r42::OnEnabled()
{
    Follow(this, TutorialEvent::onDisableLaurelRewardScroller, &LaurelTabController_r42::DisableLaurelScroller);
    Follow(this, TutorialEvent::onEnableLaurelRewardScroller, &LaurelTabController_r42::EnableLaurelScroller);
}
void LaurelTabController_r42::DisableLaurelScroller()
{
    if (laurelContentController) laurelContentController->scroller->GetScrollView()->SetComponentEnabled(false);
}
void LaurelTabController_r42::EnableLaurelScroller()
{
    if (laurelContentController) laurelContentController->scroller->GetScrollView()->SetComponentEnabled(true);
}
