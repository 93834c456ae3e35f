#include "battle/preparation/SuperstarInfoStrip.h"

#include "battle/hud/BattleSuperstarInfoPopupController.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "ui/TemplateParts.h"

DESCRIBE(SuperstarInfoStrip)
{
    FIELDS(places)
    BUTTONS(Close)
}

void SuperstarInfoStrip::Show(const List<Ref<PVEPrepScreenWrestlerSlot>>& slots, bool inInvasion)
{
    if (GetObject().IsActive()) return;
    GetObject().SetActive(true);
    for (size_t i = 0; i < std::min(slots.size(), places.size()); ++i) {
        const Ref<SceneObject> usual = std::exchange(slots[i]->PopupParent, places[i]); // where a single one shows
        slots[i]->OnClickSuperstarInfoByOpponent(slots[i]->IsOpponent, inInvasion);
        slots[i]->PopupParent = usual;
    }
    StartRoutine(LeaveWithLastCard());
}

Routine SuperstarInfoStrip::LeaveWithLastCard()
{
    const auto areAllClosed = [this] {
        bool isAnyOpen = false;
        for (const Ref<SceneObject>& place : places) {
            Switch(place, place->ChildCount() > 0);
            isAnyOpen |= place->IsActive();
        }
        return !isAnyOpen;
    };
    co_await Until(areAllClosed);
    for (const Ref<SceneObject>& place : places) Switch(place, true);
    GetObject().SetActive(false);
}

void SuperstarInfoStrip::Close()
{
    for (const Ref<SceneObject>& place : places)
        if (const Ref<BattleSuperstarInfoPopupController> info = place->GetComponentBelow<BattleSuperstarInfoPopupController>())
            info->HideAndDestroy();
}
