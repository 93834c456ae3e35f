#include "battle/preparation/ConsumablesSlotController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/TopMenuController.h"
#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/ConsumableSelectionManager.h"
#include "battle/preparation/ConsumableTileScript.h"
#include "battle/rules/ConsumableData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "factions/boss/lobby/FBLobbyUI_R53.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

static const ScreenFacts s_facts("frontEnd_consumables_slot", {.menusOnTop = {{MenuType::Store, &BottomMenuController::IsBossTabOpen}},
                                                                  .title = [] { return std::string("!!PROPS_TITLE"); },
                                                                  .keepsGemInfo = true});

DESCRIBE(ConsumablesSlotController)
{
    TEMPLATE("Prefabs/frontEnd_consumables_slot");
    FIELD(places).Size(ConsumableSelectionManager::kPlaces);
    FIELDS(owned, tilePrefab, title, words)
    OPTIONAL_FIELDS(nothing)
    BUTTONS(OnClickConfirm, OnClickStore)
}

Routine ConsumablesSlotController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_isFromLobby = info && info->TryGet<bool>("from_lobby_screen");
    m_fighter = info ? info->TryGet<Ptr<WrestlerItem>>("joined_wrestler") : nullptr;
    m_continue = info ? info->TryGet<Callback<>>("continue_action") : nullptr;
    ConsumableSelectionManager::AutoEquipConsumables();
    m_chosen = PlayerInfoScript::Player().SelectedConsumableIDs;
    const int free = m_chosen.IndexOf("");
    m_place = std::max(free, 0);
    Populate();
    return UIScreen::PushRoutine(info);
}

void ConsumablesSlotController::OnFocus()
{
    UIScreen::OnFocus();
    Populate(); // the shop may have brought more
}

static Ptr<ConsumableData> RowOf(const std::string& id)
{
    return id.empty() ? nullptr : ConsumableDataManager::Instance().GetData(id, /*allowNull=*/true);
}

void ConsumablesSlotController::Fill(
    const Ref<ConsumableTileScript>& tile, const Ptr<ConsumableData>& row, ConsumableTileMode mode, int place) const
{
    tile->Populate(row, mode, place);
    if (m_fighter) Switch(tile->warningIcon, row && !row->IsUsefulFor(m_fighter));
}

void ConsumablesSlotController::Populate()
{
    for (int place = 0; place < places.Count(); ++place) {
        const Ref<ConsumableTileScript>& tile = places[size_t(place)];
        if (place == m_place) ConsumableTileScript::SelectedTile = tile;
        Fill(tile, RowOf(m_chosen[size_t(place)]), ConsumableTileMode::EquipSlot, place);
    }
    for (const Ref<ConsumableTileScript>& tile : places) tile->RefreshIconState();

    Empty(owned);
    bool hasAny = false;
    for (const Ptr<ConsumableData>& row : ConsumableDataManager::Instance().GetDatabase()) {
        if (PlayerInfoScript::Resources().GetCurrencyAmount(row->CurrencyID) < 1) continue;
        Fill(Instantiate(tilePrefab, owned)->GetComponent<ConsumableTileScript>(), row, ConsumableTileMode::PrepInventory, 0);
        hasAny = true;
    }
    Switch(nothing, !hasAny);
    Describe(m_chosen[size_t(m_place)]);
}

void ConsumablesSlotController::Describe(const std::string& id)
{
    const Ptr<ConsumableData> row = RowOf(id);
    const Ptr<CurrencyData> currency = row ? row->ConsumableCurrency() : nullptr;
    Write(title, currency ? currency->CurrencyName() : ZQXLocalization::Get("!!PROPS_FREE_PLACE"));
    Write(words, row ? row->Description() : ZQXLocalization::Get("!!PROPS_FREE_PLACE_DESC"));
}

// ---- Choosing

void ConsumablesSlotController::PickPlace(int place)
{
    if (std::exchange(m_place, place) == place) m_chosen[size_t(place)].clear();
    Populate();
}

void ConsumablesSlotController::PickOwned(const std::string& id)
{
    const int before = m_chosen.IndexOf(id);
    if (before >= 0) m_chosen[size_t(before)].clear(); // each kind has one place
    m_chosen[size_t(m_place)] = id;
    Populate();
}

void ConsumablesSlotController::OnClickConfirm()
{
    PlayerInfoScript::Player().SelectedConsumableIDs = m_chosen;
    ConsumableSelectionManager::Confirm();
    const Ref<TopMenuTitleBarController> bar = TopMenuTitleBarController::Instance();
    std::exchange(m_continue, nullptr)();
    if (bar && bar->IsVisible()) bar->OnClickBack();
    else Back();
}

void ConsumablesSlotController::Home()
{
    if (!m_isFromLobby) return UIScreen::Home();
    FBLobbyUI_R53::ShowWarningMustReady();
}

// The bag with consumables if it is on sale, else the shop.
void ConsumablesSlotController::OnClickStore()
{
    using Filter = GrabBagManager::RequestBagsFilter;
    if (const Ref<TopMenuController> menu = TopMenuController::Instance()) menu->IgnoreScroll = true;
    GrabBagManager::Instance()->RequestPurchasableBags(Filter::Currency, Bind(this, &ConsumablesSlotController::OpenStore));
}

void ConsumablesSlotController::OpenStore(bool)
{
    const Ptr<GrabBag> bag = GrabBagManager::Instance()->purchaseableGrabBags.Get(MiscParams::Instance().GrabBagUpSell_Consumable);
    const Ref<TopMenuController> menu = TopMenuController::Instance();
    if (bag) UIManager::Instance()->QueuePush("frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", GrabBagInfo::OfAvailable(bag)}}));
    else if (menu) menu->ShowStore("", /*ignoreFBLobbyReadyCheck=*/true);
    if (menu) menu->IgnoreScroll = false;
}
