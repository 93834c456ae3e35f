#include "events/missions/CurrencyTileDailyMissionScript.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/ItemManager.h"

DESCRIBE(CurrencyTileDailyMissionScript)
{
    TEMPLATE("Prefabs/frontEnd_currency_tile_daily_mission");
    FIELDS(mButton, mCanvas)
    BUTTONS(OnClick)
}

void CurrencyTileDailyMissionScript::Populate(const Ptr<RewardEntry>& reward)
{
    OnClickCallback = Bind(this, &CurrencyTileDailyMissionScript::OnClickDefault);
    if (const Ptr<InventoryItem>& item = reward->ItemRewarded; item && item->Currency) return Populate(item->Currency, reward->Amount);
    CurrencyReward = reward;
    ItemManager::LoadRewardIcon(Icon, *reward);
    ShowAmount(reward->Amount);
}

void CurrencyTileDailyMissionScript::Populate(const Ptr<CurrencyData>& currency, int count)
{
    CurrencyReward = New<RewardEntry>(New<InventoryItem>(currency), count);
    currency->LoadTextureToImage(Icon);
    ShowAmount(count);
}

void CurrencyTileDailyMissionScript::ButtonActive(bool active)
{
    mButton->SetInteractable(active);
    mCanvas->SetInteractable(active);
}

void CurrencyTileDailyMissionScript::OnClick()
{
    if (OnClickCallback) OnClickCallback(this);
}
void CurrencyTileDailyMissionScript::OnClickDefault(Ref<CurrencyTileDailyMissionScript>)
{
    if (const Ptr<InventoryItem>& item = CurrencyReward->ItemRewarded; item && item->Currency)
        InventoryModalsScript::ShowLoot(item->Currency, amount, {.noButtons = true});
}
