#include "store/shops/AdvancedShopController_r47.h"

#include "app/home/BadgingManager_R49.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/boss/BossEventManager.h"
#include "factions/boss/FBQOLManager_R55.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/home/FactionManager_r47.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "store/shops/AdvancedShopEvents.h"
#include "store/shops/AdvancedShopItemPopup_r47.h"
#include "store/shops/AdvancedShopItemUIScript_r47.h"
#include "store/shops/AdvancedShopPoolItemsData_r47.h"
#include "store/shops/AdvancedShopPopupWarningController_r47.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/CountdownController_R44.h"
#include "ui/text/Grouped.h"

DESCRIBE(AdvancedShopController_r47)
{
    TEMPLATE("Prefabs/frontEnd_battle_shop_r47");
    FIELDS(shopType, shopTitle, currencyAmount, currencyIcon, refreshInLabel, refreshButtonLabel, refreshCostLabel, unavailableTitle,
        unavailableDesc, itemContainer, itemTemplate, refreshButton, countdownTimer)
    OPTIONAL_FIELDS(hardCurrencyAmount, currencyField, objQoLIcon, objQoLBossIcon, loading, shopTimer)
    BUTTONS(OnClickRefreshButton, OnClickClose, OnclickFactionCoin, OnclickHardCurrency, OnclickToolTipQoL)
}

static const ScreenFacts s_facts(AdvancedShopController_r47::BATTLE_SHOP_PREFAB_NAME, {.menus = {MenuType::StipulationStore}});

static constexpr float kSecondsUntilTiles = 0.1f;

// ---- Coming and going

void AdvancedShopController_r47::OnFirstFrame()
{
    if (FamilyOf(shopType) != AdvancedShopFamily::Battle) GetShopData();
    countdownTimer->timed += Bind(this, &AdvancedShopController_r47::GetShopData);
    if (shopTimer) shopTimer->timed += Bind(this, [](AdvancedShopController_r47& self) { self.ShowShopExpiredWarning(); });
}

Routine AdvancedShopController_r47::PushRoutine(Ptr<ScreenInfo> info)
{
    const ScreenInfo given = info ? *info : ScreenInfo();
    Write(refreshCostLabel, Grouped(refreshCost));
    eventCurrencyId = given.TryGet<std::string>(BATTLE_SHOP_EVENT_CURRENCY_ID);
    RewardLookUpID = given.TryGet<std::string>(REWARD_ID);
    ShopLookUpID = given.TryGet<std::string>(SHOP_ID);
    ShowUnavailable(false);
    Switch(refreshButton, false);
    Switch(countdownTimer, false);
    Switch(shopTimer, false);
    Switch(loading, true);
    if (shopType != AdvancedShopType::FactionShop) GetShopData();
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons(); // the shelf needs the room
    co_await UIScreen::PushRoutine(info);
}

void AdvancedShopController_r47::OnEnabled()
{
    Listen(true);
    if (m_isShelfDue) m_loading = StartRoutine(LoadShopUISoon()); // its tab was left just before the shelf was filled
    if (BossEventManager::HasInstance()) Follow(this, BossEventManager::Instance()->OnEventEnd, &AdvancedShopController_r47::EndDiscount);
}
void AdvancedShopController_r47::OnDisabled() { Listen(false); }

void AdvancedShopController_r47::Listen(bool listens)
{
    const auto set = [&](auto& event, auto operation) {
        event -= Bind(this, operation);
        if (listens) event += Bind(this, operation);
    };
    using Self = AdvancedShopController_r47;
    set(ICMultiplayerEvent::onGetAdvancedShopDataSuccess, &Self::OnShopData);
    set(ICMultiplayerEvent::onRefreshAdvancedShopSuccess, &Self::OnShopData);
    set(ICMultiplayerEvent::onGetAdvancedShopDataFailure, &Self::OnGetFailure);
    set(ICMultiplayerEvent::onRefreshAdvancedShopFailure, &Self::OnRefreshFailure);
    set(ICMultiplayerEvent::onBuyItemAdvancedShopFailure, &Self::OnBuyFailure);
    set(ICMultiplayerEvent::onProcessInventoryUpdate, &Self::OnInventoryUpdate);
}

// ---- Asking the server

void AdvancedShopController_r47::GetShopData()
{
    const auto ask = [&] {
        switch (FamilyOf(shopType)) {
        case AdvancedShopFamily::Faction: return Multiplayer::GetFactionShop();
        case AdvancedShopFamily::FactionBoss: return Multiplayer::GetFactionBossShop();
        case AdvancedShopFamily::Battle: break;
        }
        return Multiplayer::GetBattleShop(eventCurrencyId);
    };
    const Ptr<TFServerOp> request = ask();
    request->IfLost(Bind(this, [](AdvancedShopController_r47& self, bool) {
        Switch(self.loading, false);
        self.StartRoutine(self.OfferAnotherTry());
    }));
    Multiplayer::ExecuteWithBlocking(request);
}

// Once the player has read that there is no connection.
Routine AdvancedShopController_r47::OfferAnotherTry()
{
    co_await Until([] { return !SimplePopupController::Instance()->IsActive(); });
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
        ZQXLocalization::Get("!!SERVER_RESPONSE_REQUEST_TIMEOUT"), Bind(this, &AdvancedShopController_r47::GetShopData), nullptr,
        ZQXLocalization::Get("!!BUTTON_RETRY"), ZQXLocalization::Get("!!R47_BUTTON_CLOSE"));
}

void AdvancedShopController_r47::RefreshShop()
{
    if (!shopData) return;
    switch (FamilyOf(shopType)) {
    case AdvancedShopFamily::Faction: return Multiplayer::ExecuteWithBlocking(Multiplayer::RefreshFactionShop(shopData->ID));
    case AdvancedShopFamily::FactionBoss: return Multiplayer::ExecuteWithBlocking(Multiplayer::RefreshFactionBossShop(shopData->ID));
    case AdvancedShopFamily::Battle: return Multiplayer::ExecuteWithBlocking(Multiplayer::RefreshBattleShop(shopData->ID, eventCurrencyId));
    }
}

// ---- What it says

void AdvancedShopController_r47::OnShopData(AdvancedShopFamily family, int refreshIn, const Value& reply, int cost)
{
    if (!IsMine(family)) return;
    automaticRefreshIn = refreshIn;
    m_toldAt = TFUtils::EpochTime();
    refreshCost = cost;
    if (reply.Contains("shop_id")) {
        const Ptr<AdvancedShopData_r47> row = AdvancedShopDataManager_r47::Instance().GetData(reply["shop_id"].To<std::string>());
        if (!row) {
            Switch(loading, false);
            return ShowShopExpiredWarning(/*forceReload=*/true);
        }
        shopData = row;
        Switch(shopTimer, row->HasEnd());
        if (shopTimer && row->HasEnd()) shopTimer->SetEndTime(row->EndTime);
        if (shopType != AdvancedShopType::FactionShop) shopType = row->Type;
    }
    if (!shopData) return; // nobody knows whose things these are
    manualRefreshLeft = TFUtils::LoadInt(reply, "manual_refresh_left", manualRefreshLeft);
    RememberRefreshTimes(reply);
    ParseShopItemData(reply);
    m_loading.Stop();
    m_isShelfDue = true;
    m_loading = StartRoutine(LoadShopUISoon());
}

// For the dots that tell of new things.
void AdvancedShopController_r47::RememberRefreshTimes(const Value& reply)
{
    if (reply.Contains("next_faction_shop_refresh_timestamp")) {
        FactionManager_r47::SetNextShopRefreshTime(TFUtils::LoadInt(reply, "next_faction_shop_refresh_timestamp", 0));
        if (const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance())
            badges->SetBadgeState(BadgeGroup::Faction, "FactionShopRefreshed", false);
    }
    const Ref<BadgingManager_R49> badges = BadgingManager_R49::Instance();
    if (badges && reply.Contains("next_battle_shop_refresh_timestamp"))
        badges->SetNextBattleShopRefreshTime(
            shopData->Type == AdvancedShopType::Premium, eventCurrencyId, TFUtils::LoadLong(reply, "next_battle_shop_refresh_timestamp"));
}

void AdvancedShopController_r47::ParseShopItemData(const Value& reply)
{
    shopItems.clear();
    const auto listOf = [&](const char* key) {
        const Value list = TFUtils::TryLoadList(reply, key);
        return list.IsList() ? list : Value(ValueList());
    };
    const struct {
        const char* key;
        Value values;
    } columns[] = {{"pool_id", listOf("pools")}, {"item_quantity", listOf("item_quantity")}, {"item_price", listOf("prices")}};
    const Value ids = listOf("items");
    for (int i = 0; i < ids.Count(); ++i) {
        const Value entry = ValueMap{{"id", ids[i]}};
        for (const auto& column : columns)
            if (i < column.values.Count()) entry.Set(column.key, column.values[i]);
        const bool isPremium = shopType == AdvancedShopType::Premium;
        if (const Ptr<AdvancedShopPoolItem_r47> item = AdvancedShopPoolItem_r47::Parse(entry, isPremium, shopData->ID)) shopItems.Add(item);
    }
}

// ---- What is shown

Routine AdvancedShopController_r47::LoadShopUISoon()
{
    co_await Seconds(kSecondsUntilTiles);
    LoadShopUI();
}

void AdvancedShopController_r47::LoadShopUI()
{
    m_isShelfDue = false;
    CloseQuestions();
    Empty(itemContainer);
    Switch(loading, false);
    ShowUnavailable(false);
    UpdateIconQOL();
    for (const Ptr<AdvancedShopPoolItem_r47>& item : shopItems) {
        const Ptr<AdvancedShopPoolItemsData_r47> row = item->ItemData();
        if (!row || !row->Reward || !row->Reward->ItemRewarded) {
            LogWarning("The shop offers something that nobody knows: " + item->ID);
            continue;
        }
        Instantiate(itemTemplate, itemContainer)
            ->GetComponent<AdvancedShopItemUIScript_r47>()
            ->Populate(item, shopData->CurrencyID, shopType == AdvancedShopType::Premium, qoLBenefitData);
    }
    Write(shopTitle, shopData->Name());
    Write(refreshInLabel, ZQXLocalization::Get("!!R47_SHOP_REFRESH_IN"));
    Write(refreshButtonLabel, ZQXLocalization::Get("!!R36_PVP_VS_SHOP_REFRESH_BTN_TXT"));
    Write(refreshCostLabel, Grouped(refreshCost));
    Switch(refreshButton, manualRefreshLeft >= 1 && shopData->RefreshEnabled);
    ForceUpdateCurrency();
}

// They are about what lay there before, or about its price.
void AdvancedShopController_r47::CloseQuestions()
{
    if (m_refreshQuestion) SimplePopupController::Instance()->RemovePopup(std::exchange(m_refreshQuestion, nullptr));
    if (const Ref<AdvancedShopItemPopup_r47> popup = FindOnStack<AdvancedShopItemPopup_r47>()) popup->OnShelfChanged();
}

void AdvancedShopController_r47::ForceUpdateCurrency()
{
    if (!shopData) return;
    if (const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(shopData->CurrencyID))
        currency->LoadTextureToImage(currencyIcon);
    RefreshTimer();
    UpdateCurrencies();
}

// New things that would come after the shop has closed are no news.
void AdvancedShopController_r47::RefreshTimer()
{
    const int64_t end = m_toldAt + automaticRefreshIn;
    const bool isShown = shopData->RefreshEnabled && automaticRefreshIn > 0 && (!shopData->HasEnd() || end < shopData->EndTime.ToUnix());
    Switch(countdownTimer, isShown);
    if (isShown) countdownTimer->SetEndTime(DateTime::FromUnix(end));
}

int AdvancedShopController_r47::GetCurrencyAmount() const
{
    return int(std::max<int64_t>(PlayerInfoScript::Resources().GetCurrencyAmount(shopData->CurrencyID), 0));
}

void AdvancedShopController_r47::UpdateCurrencies()
{
    if (!shopData) return;
    Write(currencyAmount, EngineUtils::FormatTruncateLargeNum(GetCurrencyAmount()));
    Write(hardCurrencyAmount, EngineUtils::FormatTruncateLargeNum(double(PlayerInfoScript::Resources().HardCurrency())));
}

void AdvancedShopController_r47::UpdateIconQOL()
{
    if (FamilyOf(shopType) == AdvancedShopFamily::Battle || !objQoLIcon || !objQoLBossIcon) return;
    qoLBenefitData = FBQOLManager_R55::Instance().GetDataBoostQOlByType(FactionBenefitBoost::FactionShopDiscount);
    Switch(objQoLIcon, !qoLBenefitData.empty());
    Switch(objQoLBossIcon, !qoLBenefitData.empty());
}

// The boss whose discount it was has gone.
void AdvancedShopController_r47::EndDiscount()
{
    if (!qoLBenefitData.empty()) LoadShopUI();
}

void AdvancedShopController_r47::ShowUnavailable(bool shown)
{
    Write(unavailableTitle, ZQXLocalization::Get("!!R47_FACTION_SHOP_UNAVAILABLE_TITLE"));
    Write(unavailableDesc, ZQXLocalization::Get("!!R47_FACTION_SHOP_UNAVAILABLE_DESC"));
    Switch(unavailableTitle, shown);
    Switch(unavailableDesc, shown);
}

// ---- New things for cash

void AdvancedShopController_r47::OnClickRefreshButton()
{
    const auto refresh = [](AdvancedShopController_r47& self) {
        if (PlayerInfoScript::Resources().HardCurrency() < self.refreshCost) self.BuyRefresh(self.refreshCost);
        else self.RefreshShop();
    };
    m_refreshQuestion = SimplePopupController::Instance()->ShowPurchasePrompt(
        ZQXLocalization::Get("!!R49_SHOP_REFRESH_TITLE"), ZQXLocalization::Get("!!R49_SHOP_REFRESH_CONTENT"), Bind(this, refresh));
}

// Leads to the packages of cash, and refreshes once one has been bought.
void AdvancedShopController_r47::BuyRefresh(int64_t cost)
{
    SimplePopupController::Instance()->ShowHardCurrencyPurchasePrompt(
        "", "", cost, Bind(this, &AdvancedShopController_r47::RefreshShop), /*takeToStore=*/true);
}

// ---- Refusals

static constexpr int kNoShop = -47200, kNoRefreshLeft = -47201, kTooPoor = -47202, kShopUnknown = -47203, kOutOfDate = -47208,
                     kSoldOut = -47209, kItemUnknown = -47215, kPoolUnknown = -47216, kNotActive = -47217;

static bool IsTableOutOfDate(int code) { return code == kPoolUnknown || code == kItemUnknown || code == kShopUnknown; }

static std::string TextOf(int code) { return ZQXLocalization::Fill("!!SERVER_RESPONSE", code); }
static std::string OwnTextOf(int code) { return ZQXLocalization::Get("!!R47_FACTION_SHOP_ERROR_" + std::to_string(-code)); }
static void ShowError(const std::string& text) { SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR"), text); }

void AdvancedShopController_r47::OnGetFailure(AdvancedShopFamily family, int code)
{
    if (!IsMine(family)) return;
    for (const Ref<SceneObject>& part : {refreshButton, currencyField, objQoLBossIcon, loading}) Switch(part, false);
    ShowUnavailable(code == kNoShop);
    if (code != kNoShop) ShowError(TextOf(code));
}

void AdvancedShopController_r47::OnRefreshFailure(AdvancedShopFamily family, int code)
{
    if (!IsMine(family)) return;
    if (code == kNotActive) return TellClosed();
    if (IsTableOutOfDate(code)) return ShowShopExpiredWarning(/*forceReload=*/true);
    if (code == kTooPoor && PlayerInfoScript::Resources().HardCurrency() < refreshCost) return BuyRefresh(refreshCost);
    if (code == kNoRefreshLeft) Switch(refreshButton, false);
    ShowError(TextOf(code));
}

void AdvancedShopController_r47::OnBuyFailure(AdvancedShopFamily family, int code)
{
    if (!IsMine(family)) return;
    if (code == kNotActive) return TellClosed();
    if (IsTableOutOfDate(code)) return ShowShopExpiredWarning(/*forceReload=*/true);
    if (code == kSoldOut) GetShopData(); // he has bought it with another device, which the shelf should say
    if (code == kOutOfDate)              // new things have come while he looked at this one
        SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR"), OwnTextOf(code),
            Bind(this, &AdvancedShopController_r47::GetShopData), ZQXLocalization::Get("!!R36_PVP_VS_SHOP_REFRESH_BTN_TXT"),
            SimplePopupController::PopupPriority::Normal, /*ignoreBackButton=*/false, /*showClose=*/true);
    if (code != kTooPoor) return;
    if (const Ref<AdvancedShopItemPopup_r47> popup = FindOnStack<AdvancedShopItemPopup_r47>()) popup->OnBuyItemFailure();
    ShowError(OwnTextOf(code));
}

void AdvancedShopController_r47::TellClosed()
{
    const auto ask = Bind(this, &AdvancedShopController_r47::GetShopData);
    SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!ERROR"),
        ZQXLocalization::Get("!!R49_ERROR_STIPULATION_SHOP_NOT_ACTIVE"), ask, ZQXLocalization::Get("!!R36_PVP_VS_SHOP_REFRESH_BTN_TXT"),
        SimplePopupController::PopupPriority::Normal, /*ignoreBackButton=*/false, /*showClose=*/true, ask);
}

void AdvancedShopController_r47::ShowShopExpiredWarning(bool forceReload)
{
    using Warning = AdvancedShopPopupWarningController_r47;
    const auto upper = [](const char* key) { return ToUpper(ZQXLocalization::Get(key)); };
    const Callback<> ask = Bind(this, &AdvancedShopController_r47::GetShopData);
    const Callback<> reload = [] { SpindleStartUpScene::Instance()->ReloadGame(); };
    const char* const text = forceReload ? "!!R47_SHOP_EXPIRED_NEED_RESTART_DESC" : "!!R47_SHOP_EXPIRED_DESC";
    UIManager::Instance()->QueuePush(Warning::PREFAB_ID,
        New<ScreenInfo>(ScreenInfo{{Warning::POPUP_TITLE, upper("!!R47_SHOP_EXPIRED_WARNING")},
            {Warning::CONTENT_TEXT, ZQXLocalization::Get(text)}, {Warning::BUTTON_OK_LABEL, upper("!!R36_PVP_VS_SHOP_REFRESH_BTN_TXT")},
            {Warning::BUTTON_CLOSE_LABEL, upper("!!R47_BUTTON_CLOSE")}, {Warning::SHOW_BUTTON_NO, forceReload},
            {Warning::CALLBACK_BUTTON_OK, forceReload ? reload : ask},
            {Warning::CALLBACK_BUTTON_CLOSE, forceReload ? Callback<>() : ask}}));
}

// ---- Its other buttons

void AdvancedShopController_r47::OnclickFactionCoin() { UIManager::Instance()->QueuePush("frontEnd_faction_currency_details"); }
void AdvancedShopController_r47::OnclickHardCurrency()
{
    BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Store, New<ScreenInfo>(ScreenInfo{{"tab", std::string("Offers")}}));
}
void AdvancedShopController_r47::OnclickToolTipQoL()
{
    if (!qoLBenefitData.empty()) FBQOLManager_R55::ShowToolTipQoL(objQoLIcon, qoLBenefitData);
}
