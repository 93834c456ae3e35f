#include "store/shops/FactionShopController_r47.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/FeatureGating.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBBossShopBadge_R55.h"
#include "factions/headquarters/MerchStoreFullscreenController.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "store/shops/AdvancedShopController_r47.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(FactionShopController_r47)
{
    TEMPLATE("Prefabs/frontEnd_faction_shops_r47");
    FIELDS(merchStoreFullscreenController, standardFactionShopController, standardFactionBossShopController, tabContents, currencyIcon,
        txtNumCurrencyFaction, txtNumCurrencyHard, tabManager, tooltipParent)
    OPTIONAL_FIELDS(factionCurrencyOld, txtNumCurrencyFactionOld, swagStoreLockPanel, txtSwagStoreLock)
    BUTTONS(ShowCurrencyTooltip)
    OPERATIONS(OnClickFactionShopTab, OnClickSwagStoreTab, OnClickFactionBossShopTab)
}

static const ScreenFacts s_facts(FactionShopController_r47::PREFAB_NAME, {.menus = {MenuType::FactionStore}});

static Ptr<FBBossShopBadge_R55> BossShopBadge()
{
    return BossEventManager::HasInstance() ? BossEventManager::Instance()->bossShopBadge : nullptr;
}

Routine FactionShopController_r47::PushRoutine(Ptr<ScreenInfo> info)
{
    const ScreenInfo given = info ? *info : ScreenInfo();
    standardFactionShopController->RewardLookUpID = given.TryGet<std::string>(REWARD_ID);
    standardFactionShopController->ShopLookUpID = given.TryGet<std::string>(SHOP_ID);
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons(); // the shelf needs the room
    co_await UIScreen::PushRoutine(info);
}

void FactionShopController_r47::Populate()
{
    merchStoreFullscreenController->Setup();
    standardFactionShopController->Setup();
    ShowCurrency(factionCurrencyID);
    ShowPurse(false);
    SetFactionCurrencyOldActive(false);

    const PlayerLeagueManager& league = PlayerInfoScript::League();
    const bool isLocked = !league.IsFeatureUnlocked(FeatureGating::FactionExpedition);
    Switch(swagStoreLockPanel, isLocked);
    Switch(txtSwagStoreLock, isLocked);
    Write(txtSwagStoreLock, PlayerLeagueManager::WhenOpens(FeatureGating::FactionExpedition));
    const Ptr<FBBossShopBadge_R55> badge = BossShopBadge();
    tabManager->SetStackState_R51(BossShop, badge && badge->ShouldShowBadgeOnFactionBossShopTab());
}

// ---- Tabs

void FactionShopController_r47::OnClickTab(int index)
{
    for (int i = 0; i < tabContents.Count(); ++i) Switch(tabContents[size_t(i)], i == index);
}

void FactionShopController_r47::OnClickFactionShopTab()
{
    OnClickTab(FactionShop);
    SetFactionCurrencyOldActive(false);
    ShowCurrency(factionCurrencyID);
    standardFactionShopController->currentCurrencyID = factionCurrencyID;
    standardFactionShopController->ForceUpdateCurrency();
}

void FactionShopController_r47::OnClickSwagStoreTab()
{
    OnClickTab(SwagStore);
    SetFactionCurrencyOldActive(!MiscParams::Instance().TriggerFactionCurrencyConversion);
    ShowCurrency(factionCurrencyID);
    standardFactionShopController->ForceUpdateCurrency();
    merchStoreFullscreenController->currentCurrencyID = factionCurrencyID;
}

void FactionShopController_r47::OnClickFactionBossShopTab()
{
    ShowCurrency(bossShopCurrencyID);
    if (const Ptr<FBBossShopBadge_R55> badge = BossShopBadge()) badge->OnViewFactionBossShop();
    tabManager->SetStackState_R51(BossShop, false);
    OnClickTab(BossShop);
    SetFactionCurrencyOldActive(false);
    standardFactionBossShopController->currentCurrencyID = bossShopCurrencyID;
    standardFactionBossShopController->ForceUpdateCurrency();
}

// ---- The header

void FactionShopController_r47::ShowCurrency(const std::string& currency)
{
    currentCurrencyID = currency;
    Write(txtNumCurrencyFaction, EngineUtils::FormatTruncateLargeNum(GetCurrencyAmount()));
    if (const Ptr<CurrencyData> row = CurrencyDataManager::Instance().GetData(currency)) row->LoadTextureToImage(currencyIcon);
}

void FactionShopController_r47::ShowPurse(bool)
{
    Write(txtNumCurrencyFaction, EngineUtils::FormatTruncateLargeNum(GetCurrencyAmount()));
    Write(txtNumCurrencyFactionOld, EngineUtils::FormatTruncateLargeNum(PlayerInfoScript::Player().FactionCredit()));
    Write(txtNumCurrencyHard, EngineUtils::FormatTruncateLargeNum(double(PlayerInfoScript::Resources().HardCurrency())));
}

// What is bought on any of the shelves below.
void FactionShopController_r47::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &FactionShopController_r47::ShowPurse);
}

int FactionShopController_r47::GetCurrencyAmount() const
{
    return int(std::max<int64_t>(PlayerInfoScript::Resources().GetCurrencyAmount(currentCurrencyID), 0));
}

std::string FactionShopController_r47::GetCurrencyTooltipDescription() const
{
    const bool isBoss = currentCurrencyID == bossShopCurrencyID;
    return ZQXLocalization::Fill(isBoss ? "!!R55_FACTION_CURRENCY_DESC" : "!!R47_FACTION_CURRENCY_DESC", GetCurrencyAmount());
}

void FactionShopController_r47::ShowCurrencyTooltip()
{
    UIToolTipController::Instance()->Show(
        tooltipParent, {.tailDirection = UIToolTipController::TailDirection::Up}, GetCurrencyTooltipDescription());
}

void FactionShopController_r47::SetFactionCurrencyOldActive(bool active) { Switch(factionCurrencyOld, active); }
