#include "app/home/R42TopMenuController.h"

#include "app/home/HomeScreenEventHub.h"
#include "engine/ui/CanvasGroup.h"

DESCRIBE(R42TopMenuController) { FIELDS(TopUICanvas) }

void R42TopMenuController::OnFirstFrame()
{
    HomeScreenEventHub::FollowTopic(HomeScreenEventHub::SHOW_PROFILE_PANEL, Bind(this, &R42TopMenuController::OnHideProfilePanel));
}

void R42TopMenuController::OnDestroyed()
{
    HomeScreenEventHub::UnFollowTopic(HomeScreenEventHub::SHOW_PROFILE_PANEL, Bind(this, &R42TopMenuController::OnHideProfilePanel));
}

void R42TopMenuController::OnHideProfilePanel(const Any& shown)
{
    if (TopUICanvas) TopUICanvas->GetObject().SetActive(shown.Get<bool>());
}
