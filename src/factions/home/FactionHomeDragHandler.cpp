#include "factions/home/FactionHomeDragHandler.h"

#include "factions/home/FactionHomeController_r47.h"

DESCRIBE(FactionHomeDragHandler) {}

void FactionHomeDragHandler::OnDrag(PointerEvent&)
{
    const Ref<FactionHomeController_r47> home = GetComponentAbove<FactionHomeController_r47>();
    if (!home) return;
    if (home->CanStartExpeditionTutorial()) home->StartExpeditionTutorial();
    home->UpdateExpeditionNavigator();
}

void FactionHomeDragHandler::OnEndDrag(PointerEvent&)
{
    if (const Ref<FactionHomeController_r47> home = GetComponentAbove<FactionHomeController_r47>()) home->UpdateExpeditionNavigatorSoon();
}
