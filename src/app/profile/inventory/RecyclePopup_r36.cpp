#include "app/profile/inventory/RecyclePopup_r36.h"

#include "app/profile/inventory/InventoryController.h"
#include "app/profile/inventory/RecycleItemRate_r36.h"
#include "app/profile/PlayerProfileR34Controler.h"
#include "app/profile/PlayerRequests.h"
#include "engine/scene/Instantiate.h"
#include "items/CurrencyData.h"
#include "net/RequestBuilder.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(RecyclePopup_r36)
{
    TEMPLATE("Prefabs/frontEnd_recycle_modal_r36");
    FIELDS(scrollListContent, rowPrefab)
    BUTTONS(OnClickRecycle)
}

// The screen is used again: what it listed before must not be sent once more.
Routine RecyclePopup_r36::PushRoutine(Ptr<ScreenInfo> info)
{
    Empty(scrollListContent);
    recycleList.clear();
    recycleCurrencys = info ? info->TryGet<List<Ptr<CurrencyData>>>("recycleCurrencys") : List<Ptr<CurrencyData>>();
    for (const Ptr<CurrencyData>& currency : recycleCurrencys) {
        Instantiate(rowPrefab, scrollListContent)->GetComponent<RecycleItemRate_r36>()->Populate(currency);
        recycleList.Add(currency->ID);
    }
    co_await UIScreen::PushRoutine(info);
}

void RecyclePopup_r36::OnClickRecycle()
{
    const Ptr<TFServerOp> request = Multiplayer::RecycleInventory(recycleList, Bind(this, &RecyclePopup_r36::RecycleCalback));
    request->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void RecyclePopup_r36::RecycleCalback(bool, const Value&) { Leave(); }

void RecyclePopup_r36::Leave()
{
    if (const Ref<PlayerProfileR34Controler> profile = UIManager::Instance()->TryGetScreen<PlayerProfileR34Controler>();
        profile && profile->inventoryController) {
        profile->inventoryController->TriggerRecycleAnim();
        profile->OnClickInventory();
    } else if (const Ref<InventoryController> inventory = UIManager::Instance()->TryGetScreen<InventoryController>()) {
        inventory->TriggerRecycleAnim();
        inventory->refreshOnFocus = true;
    }
    Back();
}
