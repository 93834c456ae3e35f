// LKResourceData: currencies, training points and what refills with time.
#include "app/profile/LKResourceData.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerReports.h"
#include "app/profile/SCSManager.h"
#include "app/profile/StackCountManager.h"
#include "battle/rules/Enums.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "events/missions/GameAchievementData.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/EquipmentReports.h"
#include "items/RewardEntry.h"
#include "social/LKLocalNotificationManager.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ToastController.h"

static Ptr<CurrencyData> RowOf(std::string_view id) { return CurrencyDataManager::Instance().GetData(id); }

// ---- Reading

int64_t LKResourceData::Get_HSF_Currency(GemType wrestlerClass) const
{
    return GetCurrencyAmount(CurrencyDataManager::Get_HSF_CurrencyID(wrestlerClass));
}

int64_t LKResourceData::GetGachaTokenCount() const
{
    int64_t sum = 0;
    for (const auto& [id, amount] : m_currencies)
        if (Ptr<CurrencyData> row = RowOf(id); row && row->CurrencyCategory == CurrencyCategoryEnum::GachaToken) sum += amount;
    return sum;
}

int64_t LKResourceData::GetActiveGachaTokenCount() const
{
    int64_t count = 0;
    for (const Ptr<GachaEventData>& event : GachaEventDataManager::Instance().GetEventsWithBadge())
        if (event->Currency && event->Cost >= 1) count += GetCurrencyAmount(event->Currency->ID) / event->Cost;
    if (const Ref<SBGManager>& boxes = SBGManager::Instance())
        for (const Ptr<SBGDataResponse>& box : boxes->ActiveSBGEvents)
            if (box->IsActive()) count += box->isNew() ? 1 : box->claimSBGLevelUpReward;
    return count;
}

int64_t LKResourceData::GetItemAmount_r25(const RewardEntry& reward) const
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    if (reward.itemID == "VipPoint") return player.vipPoint;
    if (reward.itemID == "Uptime") return player.upTime();
    if (!reward.ItemRewarded) return 0;
    const InventoryItem& item = *reward.ItemRewarded;
    switch (item.ItemType) {
    case InventoryItemType::Currency: return GetCurrencyAmount(item.Currency->ID);
    case InventoryItemType::Poster: return GetColorTP(item.Poster->AbilityColor());
    case InventoryItemType::Token: return GetTokenCount(item.Token);
    case InventoryItemType::Skin:
    case InventoryItemType::BeltItem:
    case InventoryItemType::RuneItem: return 1;
    case InventoryItemType::Shard: return ShardDataManager::GetShardAmount(item.Shard->ID);
    default: return 0;
    }
}

std::array<int64_t, LKResourceData::TOTAL_AMBUSH_TICKET> LKResourceData::GetAutoClearTicketsAmount() const
{
    std::array<int64_t, TOTAL_AMBUSH_TICKET> amounts{};
    for (size_t i = 0; i < amounts.size(); ++i) amounts[i] = GetCurrencyAmount("Autoclear_Ticket" + std::to_string(i + 1));
    return amounts;
}

int64_t LKResourceData::GetWrestlerInventoryPurchaseCost() const
{
    return WrestlerInventorySpace() / 4 * MiscParams::Instance().WrestlerInventoryCostIncrement;
}

// ---- Ahead of the server

void LKResourceData::SetCurrencyInventory(Map<std::string, int64_t> amounts)
{
    m_currencies = std::move(amounts);
    GetPlayerInventoryBadge_R51(/*isOpen=*/false, {});
}

void LKResourceData::SetCurrencyToInventoryLocal(
    std::string_view id, int64_t amount, Transaction why, bool ignoreToast, std::optional<double> value)
{
    const int64_t change = std::max<int64_t>(amount, 0) - GetCurrencyAmount(id);
    if (change > 0) AddCurrencyToInventoryLocal(id, change, why, ignoreToast, value);
    else ConsumeCurrencyFromInventoryLocal(id, -change, why, value);
}

static bool ShowsToast(const CurrencyData& currency)
{
    switch (currency.CurrencyCategory) {
    case CurrencyCategoryEnum::GachaToken:
    case CurrencyCategoryEnum::Consumable:
    case CurrencyCategoryEnum::AutoclearTicket:
    case CurrencyCategoryEnum::StarFillCurrency: return true;
    case CurrencyCategoryEnum::BagToken: return currency.ID != PlayerLeagueConfigDataManager::Instance().FreeBagCurrencyName;
    default: return false;
    }
}

void LKResourceData::AddCurrencyToInventoryLocal(
    std::string_view id, int64_t delta, Transaction why, bool ignoreToast, std::optional<double> value)
{
    if (delta < 1) return;
    const int64_t before = GetCurrencyAmount(id), now = before + delta;
    m_currencies.Set(id, now);
    GetPlayerInventoryBadge_R51(/*isOpen=*/false, {});
    CheckCurrencyForGacha(id, delta, /*isAdd=*/true);

    const Ptr<CurrencyData> row = RowOf(id);
    if (!row) return;
    if (!ignoreToast && ShowsToast(*row)) ToastController::ShowItemReceived();
    LKAnalyticsManager::TrackCurrencyTransaction(id, delta, now, why, value);
    LKAnalyticsManager::CheckAndSendMomentPosterReadyToUnlock(row, before, now);
    GameAchievementDataDataManager::Instance().SetCurrencyAchievement(id, delta);
}

void LKResourceData::ConsumeCurrencyFromInventoryLocal(std::string_view id, int64_t delta, Transaction why, std::optional<double> value)
{
    if (delta < 1) return;
    int64_t* amount = m_currencies.Find(id);
    if (amount) *amount = std::max<int64_t>(0, *amount - delta);
    const int64_t now = amount ? *amount : 0;
    CheckCurrencyForGacha(id, delta, /*isAdd=*/false);
    GetPlayerInventoryBadge_R51(/*isOpen=*/true, id);
    if (id == "FactionToken") OnFactionTokenConsumed();
    LKAnalyticsManager::TrackCurrencyTransaction(id, -delta, now, why, value);
}

void LKResourceData::CheckCurrencyForGacha(std::string_view id, int64_t delta, bool isAdd)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    badges->MarkGachasWithTickets();
    const int64_t now = GetCurrencyAmount(id);
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!isAdd || !boxes) return;
    auto hasReached = [&](std::string_view currency, int64_t cost) { return id == currency && now - delta < cost && now >= cost; };
    for (const Ptr<SBGDataResponse>& box : boxes->ActiveSBGEvents) {
        const Ptr<SBGEventData> event = SBGEventDataManager::Instance().GetData(box->ID);
        if (!event) continue;
        const bool byToken = event->PullOption != PullOptionType::HC_Only && hasReached(event->LTCCurrencyID, box->ltcCost);
        const bool byMoney = event->PullOption != PullOptionType::LTC_Only && hasReached("HardCurrency", box->hcCost);
        if (!byToken && !byMoney) continue;
        badges->SetBadgeState(BadgeGroup::Gacha, BadgingSystemManager_R48::GetGachaKey(box->ID, GachaBadgeType::SBGSufficentToken), true);
        badges->SetBadgeState(BadgeGroup::Gacha, "Loot", true);
    }
}

// ---- Training points for moves, by colour

int LKResourceData::GetColorTP(GemType color) const { return Color_TP_Pools.Get(NameOf(color)); }

void LKResourceData::SetColorTPToInventory(std::string_view color, int amount, Transaction why, std::optional<double> value)
{
    const int change = amount - Color_TP_Pools.Get(color);
    Color_TP_Pools.Set(color, amount);
    if (change > 0) ToastController::ShowItemReceived();
    if (change) LKAnalyticsManager::TrackGameTransaction("Color_TP " + std::string(color), color, change, amount, why, {}, value);
}
void LKResourceData::AddColorTPToInventory(std::string_view color, int amount, Transaction why)
{
    SetColorTPToInventory(color, Color_TP_Pools.Get(color) + amount, why);
}

// ---- What grows by itself

int64_t LKResourceData::GetTimeToRefillRegenerationCurrency(std::string_view id, int minutes) const
{
    const int64_t last = GetRegenerationCurrencyLastUpdatedTime(id);
    if (!last) return 0;
    const int64_t left = last + int64_t(minutes) * 60 - TFUtils::EpochTimeUint();
    return left > 0 ? left : -1;
}

void LKResourceData::UpdateHealthPackUpdatedTime(uint32_t time)
{
    HealthPackLastUpdated = time;
    PlayerInfoScript::Instance()->SaveLK();
    SCSManager::UpdateSCSData();
}
int64_t LKResourceData::GetTimeToRefillHealthPack() const
{
    if (!HealthPackLastUpdated) return 0;
    return std::max<int64_t>(0, int64_t(HealthPackLastUpdated) + MiscParams::Instance().HealthPackReplenishRate - TFUtils::EpochTimeUint());
}
uint32_t LKResourceData::GetTimeToRefillFightTickets() const
{
    const uint32_t now = TFUtils::EpochTimeUint(), restore = TFUtils::EpochTimeUint(MiscParams::Instance().FightCardTicketRestoreDate());
    return std::max(restore, now) - now;
}
int LKResourceData::GetHealthPackCapacity() const
{
    const MiscParams& settings = MiscParams::Instance();
    return std::min(
        settings.HealthPackBankMax, std::max(ToInt(settings.HealthPackBankRatio * float(Wrestlers.Count())), settings.HealthPackBankMin));
}
bool LKResourceData::IsFightTicketBankMax() const { return FightCardGenericCurrency() >= MiscParams::Instance().FightCardTicketMax; }

// ---- The badge of the inventory

void LKResourceData::GetPlayerInventoryBadge_R51(bool isOpen, std::string_view openID)
{
    if (const Ref<PlayerInfoScript>& profile = PlayerInfoScript::Instance()) profile->RefreshBadges(isOpen ? openID : std::string_view());
}

void PlayerInfoScript::RefreshBadges(std::string_view openedBag)
{
    if (!openedBag.empty()) m_openedBags.Add(std::string(openedBag));
    if (!m_badges) m_badges = StartRoutine(RefreshBadgesSoon());
}

Routine PlayerInfoScript::RefreshBadgesSoon()
{
    co_await Until([] { return BadgingSystemManager_R48::Instance() && TutorialController::Instance(); });
    SCSManager::UpdateSCSData();
    BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    badges.DispatchGachaBadgeChanged(0);
    badges.DispatchMomentPosterrBadgeChanged();
    const List<std::string> opened = std::exchange(m_openedBags, {});
    if (!TutorialController::IsFTUEComplete()) co_return;
    LKResourceData& resources = *SaveData->ResourcesData;
    for (const std::string& bag : opened) resources.GetTotalInventoryStackCount_r12(/*isBadgeR51=*/true, /*isOpen=*/true, bag);
    const int count = resources.GetTotalInventoryStackCount_r12(/*isBadgeR51=*/true, /*isOpen=*/false, {});
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance()) counts->Set(StackCountType::Stack_Inventory, count);
    badges.DispatchProfileHomeBadgeChangedEvent(1, !opened.empty());
}

int LKResourceData::GetTotalInventoryStackCount_r12(bool isBadgeR51, bool isOpen, std::string_view openID)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    int64_t total = 0;
    for (const auto& [id, amount] : m_currencies) {
        const Ptr<CurrencyData> row = RowOf(id);
        if (!row || row->CurrencyCategory != CurrencyCategoryEnum::BagToken || id == "FreeBagLeagueToken") continue;
        if (!GrabBagDataManager::Instance().GetGrabBagDataByCurrency(id)) continue;
        total += amount;
        if (!isBadgeR51 || !badges || (isOpen && id != openID)) continue;
        if (isOpen) badges->OpenInventoryItem(id, amount);
        badges->SaveInventoryItemToLocal(id, amount);
    }
    return ToInt(double(total));
}

int64_t LKResourceData::GetTotalInventoryStackCount() const
{
    List<std::string> counted;
    int64_t total = 0;
    for (const Ptr<GrabBagData>& bag : GrabBagManager::GetCurrentGrabBagsLocal()) {
        const Ptr<CurrencyData> row = bag->Curency();
        if (!row || row->CurrencyCategory != CurrencyCategoryEnum::BagToken || counted.Contains(row->ID)) continue;
        counted.Add(row->ID);
        total += GetCurrencyAmount(row->ID);
    }
    return total;
}

void LKResourceData::SetLocalPushNotification()
{
    int longest = 0;
    for (const Ptr<WrestlerItem>& superstar : Wrestlers)
        if (!superstar->InFightCard && !superstar->InFactionFeud && superstar->GetCurrentHP() < superstar->HP())
            longest = std::max(longest, superstar->GetTimeUntilFullHealth());
    if (longest > 0)
        LKLocalNotificationManager::Instance()->ScheduleLocalNotification(
            longest, ZQXLocalization::Get("!!LOCAL_PUSH_WRESTLER_FULL_HEALTH_ALL"), "");
}
