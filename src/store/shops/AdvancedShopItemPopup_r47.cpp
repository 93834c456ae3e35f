#include "store/shops/AdvancedShopItemPopup_r47.h"

#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryPosterData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/home/FactionLifeRequests.h"
#include "items/CurrencyData.h"
#include "items/ItemEvents.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/RequestBuilder.h"
#include "store/shops/AdvancedShopData_r47.h"
#include "store/shops/AdvancedShopEvents.h"
#include "store/shops/AdvancedShopPoolItemsData_r47.h"
#include "superstars/Enums.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/ShardData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/CloseWhenOnTop.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(AdvancedShopItemPopup_r47)
{
    TEMPLATE("Prefabs/frontEnd_advanced_shop_item_popup_r47");
    FIELDS(buyButton, notEnough, titleText, popupDescription, itemDescription, priceText, balanceText, notEnoughText, currencyIcons,
        rewardTile)
    OPTIONAL_FIELDS(badgeObject, badgeText, premiumBG, tooltipParent, coinDrop, itemDescriptionHeader, shardProgress)
    BUTTONS(OnTapBuyItem, OnTapViewItem, OnClickCurrency)
}

static constexpr float kSecondsUntilBadge = 0.5f, kSecondsUntilClosed = 1.5f, kTileScale = 1.65f;

bool AdvancedShopItemPopup_r47::IsPoster(const InventoryItem& item) { return bool(item.GetRecruit()); }
bool AdvancedShopItemPopup_r47::IsShard(const InventoryItem& item) { return item.Shard && item.Shard->ssGroup; }

std::string AdvancedShopItemPopup_r47::BadgeText(bool isDiscount, float discount)
{
    return isDiscount ? "-" + Fraction(discount) + PercentSign() : ZQXLocalization::Get("!!R47_BADGE_BEST_VALUE");
}

std::string AdvancedShopItemPopup_r47::NameOf(const RewardEntry& reward)
{
    const InventoryItem& item = *reward.ItemRewarded;
    return IsShard(item) ? item.Shard->ssGroup->Name() : reward.DisplayName();
}

// ---- Opening

Routine AdvancedShopItemPopup_r47::PushRoutine(Ptr<ScreenInfo> info)
{
    m_item = info->Get<Ptr<AdvancedShopPoolItem_r47>>(ITEM_DATA);
    m_shop = AdvancedShopDataManager_r47::Instance().GetData(m_item->ShopID);
    m_eventCurrency = info->TryGet<std::string>(EVENT_CURRENCY_ID);
    m_wrestler = info->TryGet<Ptr<WrestlerItem>>(WRESTLER_ITEM);
    m_price = info->TryGet<float>(ITEM_PRICE);
    m_discount = info->TryGet<float>(ITEM_DISCOUNT);
    m_isBuying = false;
    RefreshResources();
    Switch(premiumBG, m_item->IsPremium);
    Switch(coinDrop, false);
    Write(priceText, Grouped(m_price));
    Write(popupDescription, ZQXLocalization::Get("!!R47_FACTION_SHOP_ITEM_POPUP_DESC"));
    Write(notEnoughText, ZQXLocalization::Get("!!R47_FACTION_CURRENCY_NOT_ENOUGH"));
    if (const Ptr<AdvancedShopPoolItemsData_r47> row = m_item->ItemData(); row && row->Reward) ShowReward(*row->Reward);
    StartRoutine(ShowBadge(info->TryGet<bool>(HAS_DISCOUNT)));
    ShowCurrency();
    co_await UIScreen::PushRoutine(info);
}

void AdvancedShopItemPopup_r47::ShowReward(const RewardEntry& reward)
{
    rewardTile->Populate(m_item->ItemData()->Reward, {.rootScale = kTileScale});
    rewardTile->SetButtonInteractive(false);
    Write(titleText, NameOf(reward));
    const std::string description = DescriptionOf(reward);
    Write(itemDescription, description);
    Switch(itemDescription, !description.empty());
    ShowSuperstar(reward, m_wrestler, itemDescriptionHeader, shardProgress);
}

void AdvancedShopItemPopup_r47::ShowSuperstar(
    const RewardEntry& reward, const Ptr<WrestlerItem>& superstar, const Ref<Text>& about, const Ref<Text>& shards)
{
    const InventoryItem& item = *reward.ItemRewarded;
    const bool isForSuperstar = IsPoster(item) || IsShard(item);
    Switch(about, isForSuperstar);
    Switch(shards, isForSuperstar && superstar);
    if (isForSuperstar) Write(about, ZQXLocalization::Get(item.GetItemDescription()));
    if (!isForSuperstar || !superstar) return;
    const Ptr<WrestlerItem> owned = PlayerInfoScript::Resources().GetWrestlerFromGroupId(superstar->Form->GroupID());
    const WrestlerItem& counted = owned ? *owned : *superstar;
    Write(shards, Grouped(counted.GetAmountOfShard()) + "/" + Grouped(counted.GetAmountOfShardToFuseOrRecruit()));
}

// What a superstar gives those whose mentor he is. Empty for who is none.
static std::string MentorText(const Ptr<SSGroupData>& group, bool hasIntroduction)
{
    TrainerDataManager& trainers = TrainerDataManager::Instance();
    if (!group || trainers.GetTrainerBuffs(group->ID).empty()) return "";
    const List<TrainerBuffs> steps = trainers.GetEntourageBuffList(group->ID, TrainerData::TrainerType::User, EntourageKind::Mentor);
    if (steps.empty() || steps.back().Buffs.empty()) return "";
    std::string text = hasIntroduction ? ZQXLocalization::Get("!!R49_MENTOR_BUFF_DESC_INTRO") + " " : "";
    for (const Ptr<BuffData>& buff : steps.back().Buffs) text += std::string(Trim(buff->Desc)) + "\n";
    return text;
}

std::string AdvancedShopItemPopup_r47::DescriptionOf(const RewardEntry& reward)
{
    const InventoryItem& item = *reward.ItemRewarded;
    if (IsPoster(item)) return MentorText(item.GetRecruit()->SSGroup(), /*hasIntroduction=*/true);
    if (IsShard(item)) return MentorText(item.Shard->ssGroup, /*hasIntroduction=*/false);
    if (item.Skin) return ZQXLocalization::Get("!!SKINS_INFO");
    if (item.IsCurrencyCategory(CurrencyCategoryEnum::HealthPack))
        return InventoryModalsScript::PopulateHealthPackDescription(item.Currency->Description);
    return ZQXLocalization::Get(item.GetItemDescription());
}

Routine AdvancedShopItemPopup_r47::ShowBadge(bool isDiscount)
{
    const Ptr<AdvancedShopPoolItemsData_r47> row = m_item->ItemData();
    const AdvancedShopItemBadgeType badge = row ? row->BadgeType : AdvancedShopItemBadgeType::None;
    isDiscount = isDiscount || badge == AdvancedShopItemBadgeType::Discount;
    Write(badgeText, BadgeText(isDiscount, m_discount));
    Switch(badgeObject, false);
    co_await Seconds(kSecondsUntilBadge);
    Switch(badgeObject, isDiscount || badge != AdvancedShopItemBadgeType::None);
}

// ---- The player's purse

int AdvancedShopItemPopup_r47::GetCurrencyAmount() const
{
    if (!m_shop) return 0;
    return int(std::max<int64_t>(PlayerInfoScript::Resources().GetCurrencyAmount(m_shop->CurrencyID), 0));
}

void AdvancedShopItemPopup_r47::ShowCurrency()
{
    const Ptr<CurrencyData> currency = m_shop ? CurrencyDataManager::Instance().GetData(m_shop->CurrencyID) : nullptr;
    for (const Ref<Image>& icon : currencyIcons)
        if (currency && icon) currency->LoadTextureToImage(icon);
}

void AdvancedShopItemPopup_r47::RefreshResources()
{
    if (!m_item) return;
    const int amount = GetCurrencyAmount();
    Switch(buyButton, amount >= m_item->Price);
    Switch(notEnough, amount < m_item->Price);
    Write(balanceText, EngineUtils::FormatTruncateLargeNum(amount));
    const Ptr<CurrencyData> currency = m_shop ? CurrencyDataManager::Instance().GetData(m_shop->CurrencyID) : nullptr;
    const bool isOfFaction = m_shop && m_shop->Type == AdvancedShopType::FactionShop;
    m_currencyTooltip = isOfFaction ? ZQXLocalization::Fill("!!R47_FACTION_CURRENCY_DESC", amount)
                        : currency  ? Format(ZQXLocalization::Get(currency->Description), amount)
                                    : "";
}

void AdvancedShopItemPopup_r47::OnClickCurrency()
{
    if (!m_currencyTooltip.empty())
        UIToolTipController::Instance()->Show(tooltipParent, {.tailDirection = UIToolTipController::TailDirection::Up}, m_currencyTooltip);
}

// ---- Buying

void AdvancedShopItemPopup_r47::OnTapBuyItem()
{
    if (m_item->IsPurchased || m_isBuying || !m_shop) return;
    m_isBuying = true;
    const std::string &shop = m_item->ShopID, &pool = m_item->PoolID, &item = m_item->ID;
    const MessageCallback done =
        Bind(this, [](AdvancedShopItemPopup_r47& self, bool, const Value&) { self.StartRoutine(self.CloseLater()); });
    UnsentRequest request;
    switch (FamilyOf(m_shop->Type)) {
    case AdvancedShopFamily::Faction: request = Multiplayer::BuyItemFactionShop(shop, pool, item, done); break;
    case AdvancedShopFamily::FactionBoss: request = Multiplayer::BuyItemFactionBossShop(shop, pool, item, done); break;
    case AdvancedShopFamily::Battle: request = Multiplayer::BuyItemBattleShop(shop, pool, item, m_eventCurrency, done); break;
    }
    request->IfLost(Bind(this, [](AdvancedShopItemPopup_r47& self, bool) { self.m_isBuying = false; }));
    Multiplayer::ExecuteWithBlocking(request);
}

void AdvancedShopItemPopup_r47::OnBuyItemSuccess(AdvancedShopFamily, const std::string& itemID, const std::string& poolID)
{
    if (!m_item || !m_item->Is(itemID, poolID)) return;
    m_item->IsPurchased = true;
    Switch(buyButton, false);
    Switch(coinDrop, true);
}

void AdvancedShopItemPopup_r47::OnBuyItemFailure()
{
    Switch(buyButton, false);
    Switch(notEnough, true);
}

void AdvancedShopItemPopup_r47::OnShelfChanged()
{
    if (!m_isBuying) StartRoutine(CloseWhenOnTop(this)); // else it closes by itself
}

// A warning may lie above it by then, which must not be closed in its place.
Routine AdvancedShopItemPopup_r47::CloseLater()
{
    co_await Seconds(kSecondsUntilClosed);
    co_await Until([this] { return UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this; });
    CloseScreen();
}

void AdvancedShopItemPopup_r47::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &AdvancedShopItemPopup_r47::OnInventoryUpdate);
    Follow(this, ICMultiplayerEvent::onBuyItemAdvancedShopSuccess, &AdvancedShopItemPopup_r47::OnBuyItemSuccess);
}

// ---- A closer look

void AdvancedShopItemPopup_r47::OnTapViewItem()
{
    const Ptr<AdvancedShopPoolItemsData_r47> row = m_item->ItemData();
    if (!row || !row->Reward || !row->Reward->ItemRewarded) return;
    const RewardEntry& reward = *row->Reward;
    const InventoryItem& item = *reward.ItemRewarded;
    if (IsPoster(item) || IsShard(item)) {
        const Ptr<PosterData> poster = item.Poster  ? item.Poster
                                       : m_wrestler ? PosterDataManager::Instance().GetPoster(m_wrestler->Form->ID)
                                                    : nullptr;
        if (poster)
            UIManager::Instance()->QueuePush(
                "frontEnd_poster_detail", New<ScreenInfo>(ScreenInfo{{"poster", poster}, {"showCurrent", true}}));
    } else if (item.Poster) {
        const auto entry = New<InventoryPosterData>();
        entry->poster = item.Poster;
        entry->tp = reward.Amount * item.Poster->TrainingPoint();
        InventoryModalsScript::ShowPoster(entry);
    } else if (!item.Skin || item.Skin->SkinVisual()) {
        InventoryModalsScript::ShowReward(row->Reward);
    }
}
