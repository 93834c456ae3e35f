// BeltRuneManager_R39: what it asks of the server.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/EquipmentRequests.h"
#include "net/RequestBuilder.h"
#include "store/purchase/LKIAPManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

static bool CanPay(const std::string& currency, int64_t price)
{
    if (PlayerInfoScript::Resources().GetCurrencyAmount(currency) >= price) return true;
    LKIAPManager::ShowNotEnoughCurrency(currency);
    return false;
}

static int PriceToTakeOff(const Ptr<BeltItem_R39>& belt)
{
    const Ptr<BeltRarityData> rarity = belt && belt->IsBeltEquipped() ? belt->BeltRarityData() : nullptr;
    return rarity ? rarity->UnequipPrice : 0;
}

// Both the belt that he wears now and the wearer of this one have to let go.
int BeltRuneManager_R39::CostOfBelt(const BeltItem_R39& belt, const WrestlerItem& wrestler) const
{
    const Ptr<BeltItem_R39> worn = GetSsBelt(wrestler), wanted = GetBeltItemById(belt.ID);
    return PriceToTakeOff(worn) + (worn == wanted ? 0 : PriceToTakeOff(wanted));
}

bool BeltRuneManager_R39::EquipOrUnEquipBelt(const Ptr<BeltItem_R39>& belt, const Ptr<WrestlerItem>& wrestler, MessageCallback done)
{
    if (!belt || !wrestler || !isSsCanEquipBelt(*wrestler, belt.get()) || !CanPay("StrapCurrency", CostOfBelt(*belt, *wrestler)))
        return false;
    const bool wearsIt = belt->WresterID == wrestler->Form->ID;
    Multiplayer::ExecuteWithBlocking(Multiplayer::EquipBelt(belt->ID, std::string(wrestler->Form->ID), !wearsIt, std::move(done)));
    return true;
}

void BeltRuneManager_R39::DustingBelts(const Belts& belts, MessageCallback done)
{
    CostDustingBelts = {};
    List<std::string> ids;
    for (const Ptr<BeltItem_R39>& belt : belts) {
        if (belt->IsBeltEquipped() || belt->GetFilledSlotCount() > 0) {
            if (done) done(false, Value());
            return;
        }
        ids.Add(belt->ID);
        if (const Ptr<BeltRarityData> rarity = belt->BeltRarityData()) CostDustingBelts.Set(belt->ID, rarity->SellingPrice);
    }
    Multiplayer::ExecuteWithBlocking(Multiplayer::DustBeltItem(ids, std::move(done)));
}

void BeltRuneManager_R39::DustRunes(const List<Ptr<RuneItem_R39>>& runes, MessageCallback done)
{
    List<std::string> ids;
    for (const Ptr<RuneItem_R39>& rune : runes)
        if (rune->IsCanSell()) ids.Add(rune->ID);
    Multiplayer::ExecuteWithBlocking(Multiplayer::DustRunes(Multiplayer::JsonText(ids), std::move(done)));
}

void BeltRuneManager_R39::ExtendBeltInventorySlot(MessageCallback done, bool isFromMailbox)
{
    const List<std::string> parts = Split(MiscParams::Instance().BeltInventoryExtendPrice, ':');
    int price = 0;
    if (parts.size() != 2 || !TryParseNumber(parts[1], price) || !CanPay(parts[0], price)) return;
    Multiplayer::ExecuteWithBlocking(Multiplayer::ExtendBelt(std::move(done), isFromMailbox));
}

void BeltRuneManager_R39::EquipRune(
    const Ptr<RuneItem_R39>& rune, const Ptr<RuneItem_R39>& replaced, const Ptr<BeltItem_R39>& belt, MessageCallback done)
{
    if (!rune || !belt) return;
    UnequipCurrencyID = rune->CurrencyID();
    CostEquipRune = rune->UnequipCost() + (replaced ? replaced->UnequipCost() : 0);
    CurrentCurrencyValue = PlayerInfoScript::Resources().GetCurrencyAmount(UnequipCurrencyID);
    if (CanPay(UnequipCurrencyID, CostEquipRune))
        Multiplayer::ExecuteWithBlocking(Multiplayer::EquipRune(rune->ID, belt->ID, replaced ? replaced->ID : "", std::move(done)));
}

void BeltRuneManager_R39::UnequipRune(const Ptr<RuneItem_R39>& rune, MessageCallback done)
{
    if (!rune || !rune->data) return;
    if (CanPay(rune->CurrencyID(), rune->data->RemovalCost()))
        Multiplayer::ExecuteWithBlocking(Multiplayer::UnequipRune(rune->ID, std::move(done)));
    else CostUnEquipRune = rune->data->RemovalCost();
}
