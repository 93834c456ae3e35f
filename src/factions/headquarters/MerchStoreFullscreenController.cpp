#include "factions/headquarters/MerchStoreFullscreenController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "factions/FactionEvents.h"
#include "factions/headquarters/FactionCurrencyDetailsUI.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/MerchStoreGrid.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(MerchStoreFullscreenController)
{
    TEMPLATE("Prefabs/frontEnd_faction_merch_store_full");
    FIELDS(grid)
    OPTIONAL_FIELDS(factionCurrencyNew, hardCurrency)
    BUTTONS(OnclickFactionCurrency, OnclickHardCurrency)
}

// The shops set up all their pages at once, and this one may stay closed.
void MerchStoreFullscreenController::Setup()
{
    m_isSetUp = true;
    if (GetObject().IsActive()) Open();
}

// What was new stays so until the player comes again.
void MerchStoreFullscreenController::Open()
{
    FactionManager::MakeInstance();
    Populate();
    Multiplayer::UpdateLastViewStoreTime()->Execute();
}

void MerchStoreFullscreenController::OnEnabled()
{
    FactionManager::MakeInstance();
    Follow(this, FactionManager::Instance()->OnDoneUpdateMerchItemExpired, &MerchStoreFullscreenController::Populate);
    Follow(this, ICMultiplayerEvent::onPersonalStoreChangedFull, &MerchStoreFullscreenController::Populate);
    Follow(this, ICMultiplayerEvent::onLiveOpsStoreChangedFull, &MerchStoreFullscreenController::Populate);
    EverySecond(this, &MerchStoreFullscreenController::ShowPurse);
    if (m_isSetUp) Open();
}

void MerchStoreFullscreenController::Populate()
{
    const FactionMerchStoreData& store = FactionManager::Instance()->PlayerFaction->PlayerFactionMerchStoreData;
    grid->Populate(store, store.GetPersonalItemListForPopulate());
}

void MerchStoreFullscreenController::ShowPurse()
{
    const LKResourceData& purse = PlayerInfoScript::Resources();
    Write(factionCurrencyNew, EngineUtils::FormatTruncateLargeNum(purse.GetAdvancedCurrencyR47(currentCurrencyID)));
    Write(hardCurrency, EngineUtils::FormatTruncateLargeNum(double(purse.HardCurrency())));
}

void MerchStoreFullscreenController::OnclickFactionCurrency()
{
    if (UIManager::Instance()->IsIdle()) UIManager::Instance()->QueuePush(FactionCurrencyDetailsUI::templateName);
}
void MerchStoreFullscreenController::OnclickHardCurrency()
{
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Store, New<ScreenInfo>(ScreenInfo{{"tab", std::string("Offers")}}));
}
