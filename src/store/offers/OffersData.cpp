#include "store/offers/OffersData.h"

#include "analytics/ProposalContext.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "gacha/GrabBagData.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersDataManager.h"
#include "store/offers/OfferSectionData.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPPriceFormatter.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/StoreReports.h"
#include "store/vip/PlayerSubscriptions.h"
#include "superstars/rows/TokenData.h"

static OffersData::OptionalTime DateOf(const std::string& text)
{
    if (text.empty()) return std::nullopt;
    return TFUtils::ParseDateTimeWithInvariantCulture(text);
}
static OffersData::OptionalTime DateOf(uint32_t seconds)
{
    if (seconds == 0) return std::nullopt;
    return DateTime::FromUnix(seconds);
}

void OffersData::Populate(const Record& record)
{
    COLUMN("SubsPurchase", ListSubsReq)
    COLUMN("VipReq", VipReq)
    COLUMN("OffersID", ID)
    advertisementPath = "UI/Advertisements/" + record.Text("Prefab");
    COLUMN("HardCurrencyPackageID", hardCurrencyPackageID)
    IsCashOffer = MiscParams::Instance().CashOffers.Contains(ID);
    IsCoinOffer = !IsCashOffer && MiscParams::Instance().CoinOffers.Contains(ID);
    COLUMN("EventCarousel_ID", EventCarouselID)
    COLUMN("VipPromotionID", VipPromotionID)
    COLUMN("StockQuantity", stockQuantity)
    COLUMN("StockMax", StockMax)
    COLUMN("Version", version, "1970_01_01")
    COLUMN("ShowStock", ShowStock)
    COLUMN("Featured", Featured)
    COLUMN("ShowInStore", ShowInStore, true)
    ReadRewards(record);
    segment = record.Find("segment");
    COLUMN("StoreItemName", m_name)
    COLUMN("StoreItemTagline", m_tagline)
    COLUMN("StoreItemDescription", m_description)
    COLUMN("StoreItemImage", StoreItemImage)

    StartDate = DateOf(record.Text("StartDate"));
    EndDate = DateOf(record.Text("EndDate"));
    m_schedules = SidebarLinkData::Schedule::ReadValid(record.Find("schedules"));
    UpdateSchedule();
    COLUMN("Priority", OriginPriority, std::numeric_limits<int>::max())
    COLUMN("Duration", DurationInMin)
    COLUMN("Magnet", MagnetOffer)

    OfferType = Parse(record.Text("OfferType"), OfferTypeEnum::Standard, EnumText::AnyCase);
    COLUMN("CombinationType", CombinType, CombinationType::Banner)
    COLUMN("OfferList", OfferList)
    COLUMN("OfferDisplayID", OfferDisplayID)
    COLUMN("OfferSectionID", OfferSectionID)
    if (OfferType == OfferTypeEnum::AlternativeCurrency) {
        COLUMN("AlternativeCostID", AlternativeCostID)
        COLUMN("AlternativeCostAmount", AlternativeCostAmount)
    }
    COLUMN("DiscountPercentage", DiscountPercentage)
    COLUMN("OfferWeight", OfferWeight)
    HighlightOfferCount = std::min(2, TFUtils::LoadInt(record.Text("HighlightOfferCount", "0"), 0));
    COLUMN("IsNested", IsNested)
    COLUMN("OneTimeOfferDuration", OneTimeOfferDuration)
    ReadPlayerHistory(record);
}

void OffersData::ReadRewards(const Record& record)
{
    for (int n = 1;; ++n) {
        const std::string place = std::to_string(n), text = record.Text("Bonus" + place);
        if (text.empty()) break;
        int count = -1;
        record.Read("BonusCount" + place, count, -1);
        bonuses.Add(New<RewardEntry>(text, record.Text("BonusName" + place), record.Text("BonusIcon" + place), count));
    }
    const Value amounts = record.Find("Gifts");
    if (!amounts.IsMap()) return;
    for (const auto& [item, amount] : amounts.Map()) gifts.Add(New<RewardEntry>(item, amount.To<int>()));
}

void OffersData::ReadPlayerHistory(const Record& record)
{
    uint32_t seen = 0, purchased = 0;
    bool isClicked = true;
    record.Read("SeenTime", seen);
    record.Read("LastPurchaseTime", purchased);
    record.Read("IsClicked", isClicked, true);
    OfferInteractedDate = DateOf(seen);
    OfferLastPurchaseDate = DateOf(purchased);
    NewOffer = !isClicked;
    COLUMN("PlayerSeenTime", mPlayerSeenTimer)
    COLUMN("LastResetStockTime", lastResetStockTime)
}

// ---- What it is

std::string OffersData::Title() const { return ZQXLocalization::Get(m_name); }
std::string OffersData::StoreItemTagline() const { return ZQXLocalization::Get(m_tagline); }
std::string OffersData::StoreItemDescription() const { return ZQXLocalization::Get(m_description); }
std::string OffersData::Description() const { return ZQXLocalization::Get(StoreItemDescription()); } // a text may be a key itself

Ptr<OfferDisplayData> OffersData::StoreOfferDisplayData() const
{
    return OfferDisplayID.empty() ? nullptr : OfferDisplayDataManager::Instance().GetData(OfferDisplayID);
}

Ptr<OffersData> OffersData::OfferParent() const { return ParentID.empty() ? nullptr : OffersDataManager::Instance().GetData(ParentID); }

bool OffersData::IsComboThree() const
{
    return IsCombo() && OfferList.Any([](const std::string& id) {
        if (const Ptr<OffersData> child = OffersDataManager::Instance().GetData(id)) return child->CombinType == CombinationType::Single3;
        const Ptr<GrabBagData> bag = GrabBagDataManager::Instance().GetData(id);
        return bag && bag->CombinType() == CombinationType::Single3;
    });
}

// ---- What it brings and costs

Ptr<CurrencyData> OffersData::AltCurrency() const
{
    return AlternativeCostID.empty() ? nullptr : CurrencyDataManager::Instance().GetData(AlternativeCostID);
}
Ptr<TokenData> OffersData::AltToken() const
{
    return AlternativeCostID.empty() ? nullptr : TokenDataManager::Instance().GetData(AlternativeCostID);
}

std::string OffersData::GetFeaturedItem() const
{
    return !bonuses.empty() && bonuses[0]->ItemRewarded ? bonuses[0]->rewardAsString : hardCurrencyPackageID;
}

int OffersData::AmountOf(std::string_view itemID) const
{
    int amount = 0;
    for (const List<Ptr<RewardEntry>>* rewards : {&bonuses, &gifts})
        for (const Ptr<RewardEntry>& reward : *rewards)
            if (reward->ItemRewarded && reward->ItemRewarded->GetItemID() == itemID) amount += reward->Amount;
    return amount;
}

bool OffersData::IsEnoughCurrency() const
{
    if (OfferType != OfferTypeEnum::AlternativeCurrency || AlternativeCostAmount <= 0) return true;
    const LKResourceData& resources = PlayerInfoScript::Resources();
    return resources.GetCurrencyAmount(AlternativeCostID) >= AlternativeCostAmount ||
           resources.GetTokenCount(AltToken()) >= AlternativeCostAmount;
}

bool OffersData::IsFreeOffer(Ptr<StoreData> package) const
{
    if (OfferType == OfferTypeEnum::AlternativeCurrency) return AlternativeCostAmount == 0;
    if (!package) package = StoreDataManager::Instance().GetData(hardCurrencyPackageID);
    return package && package->PriceInUSD() == 0;
}

// In single precision, as on the server's price tags: 84 at 16 % was 99.
static float BeforeDiscount(float price, int discount) { return price / (1.0f - float(discount) / 100.0f); }
static bool IsDiscount(int percent) { return percent >= 1 && percent < 100; }

int OffersData::PriceBefore(int price, int discount) { return IsDiscount(discount) ? ToInt(BeforeDiscount(float(price), discount)) : 0; }

OffersData::Price OffersData::GetOfferPrice(const Ptr<ZQXIAPProduct>& product) const
{
    const bool isReduced = IsDiscount(DiscountPercentage);
    if (OfferType == OfferTypeEnum::AlternativeCurrency)
        return {ZQXLocalization::GetFormattedNumber(AlternativeCostAmount),
            isReduced ? ZQXLocalization::GetFormattedNumber(PriceBefore(AlternativeCostAmount, DiscountPercentage)) : ""};
    if (!product) return {};
    if (!isReduced) return {product->priceFormatted, ""};
    // Written like the price itself: "$1.99", "1,99 €".
    std::string before = product->priceFormatted;
    const size_t first = before.find_first_of("0123456789"), last = before.find_last_of("0123456789");
    if (first == before.npos) return {product->priceFormatted, ""};
    before.replace(
        first, last - first + 1, ZQXLocalization::GetFormattedNumber(BeforeDiscount(product->localizedPrice, DiscountPercentage)));
    return {product->priceFormatted, before};
}

// ---- Who may buy it

bool OffersData::IsPassVipRequirement() const { return VipReq < 1 || PlayerInfoScript::Player().HasFunction(VipReq); }

std::string OffersData::GetSubsNotPass() const
{
    const auto isMissing = [](const std::string& group) {
        return !group.empty() && !PlayerInfoScript::Subscriptions().IsSubscriber(group);
    };
    for (const std::string& group : ListSubsReq)
        if (isMissing(group)) return group;
    return "";
}

// ---- What the player has done with it

bool OffersData::PlayerSeen() const
{
    if (!IsNested) return mPlayerSeenTimer != 0;
    const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance();
    return badges && !badges->GetStoreNestedOfferBadgeState(ID);
}

void OffersData::SetPlayerSeen(bool seen)
{
    if (!IsNested) mPlayerSeenTimer = seen ? TFUtils::EpochTimeUint() : 0;
    else if (const Ref<BadgingSystemManager_R48> badges = BadgingSystemManager_R48::Instance())
        badges->SetStoreNestedOfferBadgeState(ID, seen);
}

void OffersData::SetInteractedTime()
{
    if (!OfferInteractedDate) OfferInteractedDate = TFUtils::ServerTimeUtc();
}
void OffersData::SetLastPurchasedTime() { OfferLastPurchaseDate = TFUtils::ServerTimeUtc(); }

int OffersData::Priority() const
{
    const int drop = IsOfferInteracted() ? MiscParams::Instance().OfferPriorityDropCountWhenSeen : 0;
    return int(std::min<int64_t>(int64_t(OriginPriority) + drop, std::numeric_limits<int>::max()));
}

void OffersData::SendAnalytics(const ProposalContext& context, int index, ProposalActionType action)
{
    constexpr int64_t kNoEnd = std::numeric_limits<int>::max();
    int64_t whole = kNoEnd, left = kNoEnd;
    OptionalTime start, end;
    if (LimitedTimeOffer()) {
        whole = int64_t(DurationInMin) * 60;
        left = GetTimeLeftInSec();
    } else if (GetStartEndTime(start, end) && start && end) {
        whole = int64_t((*end - *start).TotalSeconds());
        left = GetTimeLeftInSec();
    }
    LKAnalyticsManager::TrackProposal_Offer(*this, context, action, index, StoreItemTagline(), StoreItemDescription(), whole, left);
}
