#include "store/StoreReports.h"

#include "analytics/LKAnalyticsManager.h"
#include "analytics/ProposalContext.h"
#include "engine/core/Numbers.h"
#include "items/CurrencyData.h"
#include "sdk/AnalyticsPackage.h"
#include "store/offers/OffersData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"

// ---- What the player is offered, and what he makes of it

namespace {

enum class ProposalType { offer, cash, gold, health, fight_card };

struct Proposal {
    std::string id;
    ProposalType type = ProposalType::cash;
    int64_t price = 0;
    int64_t whole = -1, left = -1; // seconds; -1 for what has no end
    std::string sku, specialId, featuredItem;
};

const char* NameOfType(ProposalType type)
{
    constexpr const char* kNames[] = {"offer", "cash", "gold", "health", "fight_card"};
    return kNames[int(type)];
}

ProposalType TypeByBenefit(const StoreData& package)
{
    const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(package.CurrencyConvertTo);
    if (currency && currency->CurrencyCategory == CurrencyCategoryEnum::FightCardToken) return ProposalType::fight_card;
    return currency && currency->CurrencyCategory == CurrencyCategoryEnum::HealthPack ? ProposalType::health : ProposalType::gold;
}

void TrackProposal(const Proposal& proposal, const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& transactionId)
{
    const int benefit = package.GetBenefitCurrencyQuantity();
    const auto isSet = [](const std::string& text) { return !text.empty(); };
    LKAnalyticsManager::Report("proposal",
        {{"proposal_id", proposal.id}, {"location", NameOf(context.location)}, {"type", NameOfType(proposal.type)},
            {"action", NameOf(action)}, {"context", context.context}, {"order", order + 1, order >= 0},
            {"time_initial", Saturate<int>(double(proposal.whole)), proposal.whole >= 0},
            {"time_remaining", Saturate<int>(double(proposal.left)), proposal.left >= 0}, {"sku", proposal.sku, isSet(proposal.sku)},
            {"special_id", proposal.specialId, isSet(proposal.specialId)},
            {"transaction_id", transactionId, action == ProposalActionType::complete && isSet(transactionId)},
            {"header", tagline, isSet(tagline)}, {"description", body, isSet(body)}, {"cost_currency", package.CurrencyConvertFrom},
            {"cost_currency_quantity", proposal.price}, {"benefit_currency", package.CurrencyConvertTo, isSet(package.CurrencyConvertTo)},
            {"benefit_currency_quantity", benefit, benefit >= 0}, {"featured_item", proposal.featuredItem, isSet(proposal.featuredItem)}});
}

} // namespace

void LKAnalyticsManager::TrackProposal_Offer(const OffersData& offer, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, int64_t whole, int64_t left, const std::string& transactionId)
{
    const Ptr<StoreData> package = StoreDataManager::Instance().GetData(offer.hardCurrencyPackageID);
    if (!package) return;
    const Proposal proposal{.id = offer.ID,
        .type = ProposalType::offer,
        .price = -package->GetCostCurrencyQuantity(),
        .whole = whole,
        .left = left,
        .sku = package->ProductID_Google,
        .specialId = offer.ID,
        .featuredItem = offer.GetFeaturedItem()};
    TrackProposal(proposal, *package, context, action, order, tagline, body, transactionId);
}
void LKAnalyticsManager::TrackProposal_Cash(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId)
{
    const Proposal proposal{
        .id = package.ID, .price = -package.GetCostCurrencyQuantity(), .sku = package.ProductID_Google, .featuredItem = featuredItem};
    TrackProposal(proposal, package, context, action, order, tagline, body, transactionId);
}
void LKAnalyticsManager::TrackProposal_Gold(const StoreData& package, const ProposalContext& context, ProposalActionType action, int order,
    const std::string& tagline, const std::string& body, const std::string& featuredItem, const std::string& transactionId)
{
    const Proposal proposal{
        .id = package.ID, .type = TypeByBenefit(package), .price = -package.GetCostCurrencyQuantity(), .featuredItem = featuredItem};
    TrackProposal(proposal, package, context, action, order, tagline, body, transactionId);
}
void LKAnalyticsManager::TrackProposalGauntletBlitzTicket(
    const StoreData& package, int missingTickets, const ProposalContext& context, ProposalActionType action)
{
    const Proposal proposal{
        .id = package.ID, .type = TypeByBenefit(package), .price = int64_t(missingTickets) * package.GetCostCurrencyQuantity()};
    TrackProposal(proposal, package, context, action, /*order=*/-1, package.UpsellText(), package.Description(), "");
}

// ---- Payments

// What the server says of a subscription fills fields of its own; the rest goes along.
static Value TakeOut(const Value& more, std::string_view key)
{
    const Value* found = more.Find(key);
    const Value taken = found ? *found : Value();
    more.Map().Remove(key);
    return taken;
}
static std::optional<std::string> TakeText(const Value& more, std::string_view key)
{
    const Value text = TakeOut(more, key);
    return text.IsText() ? std::optional(text.Text()) : std::nullopt;
}

void LKAnalyticsManager::TrackPayment(const Payment& payment)
{
    Guarded("sys.payment", [&] {
        const int cents = payment.package ? payment.package->PriceInUSD() : 0;
        PaymentEvent event{.success = payment.success && payment.error.empty() && !payment.paymentId.empty(),
            .error = payment.error,
            .amountUs = cents,
            .amountLocal = cents,
            .storeSku = payment.productId,
            .gameSku = payment.package ? payment.package->ID : "",
            .paymentId = payment.paymentId};
        const Ptr<ZQXIAPProduct> product = LKIAPManager::GetProductDetail(payment.productId);
        if (product && !payment.isFreeTrial && product->MinorUnits() >= 1 && !product->currencyCode.empty()) {
            event.amountLocal = product->MinorUnits();
            event.localCurrencyType = product->currencyCode;
        }
        const Value more = ValueMap{{"transaction_id", payment.transactionId.empty() ? "unknown" : payment.transactionId},
            {"sku_type", payment.specialId.empty() ? "standard" : "bundle"}, {"is_tester", event.localCurrencyType == "test"},
            {"is_limited_time_offer", payment.isLimitedTimeOffer}};
        if (payment.subscription.IsMap())
            for (const auto& [key, value] : payment.subscription.Map()) more.Set(key, value);
        event.paymentType = TakeText(more, "payment_type").value_or("");
        event.subscriptionId = TakeText(more, "subscription_id");
        event.subscriptionName = TakeText(more, "subscription_name");
        event.billingStartTime = TakeText(more, "billing_start_time");
        event.billingEndTime = TakeText(more, "billing_end_time");
        if (const Value days = TakeOut(more, "subscription_duration_days"); days.IsNumber())
            event.subscriptionDurationDays = days.To<int>();
        if (const Value us = TakeOut(more, "amount_us"); us.IsNumber() && us.To<float>() != 0)
            event.amountUs = ToInt(RoundHalfEven(us.To<float>()));
        AnalyticsPackage::Events().TrackPayment(event, more);
    });
}

void LKAnalyticsManager::TrackCashContractClaim(
    const std::string& package, int64_t secondsWaiting, int64_t secondsToNext, int bagsClaimed, int bagsInAll)
{
    Report("contract",
        {{"type", "collect"}, {"game_sku", package}, {"timer", ToInt(double(secondsToNext))},
            {"time_to_collect", ToInt(double(secondsWaiting))}, {"grab_bags_collected", bagsClaimed}, {"grab_bags_max", bagsInAll}});
}

void LKAnalyticsManager::TrackVipProgression(int level, int points)
{
    Report("vip_progression", {{"vip_level", level}, {"vip_points", points}});
}

void LKAnalyticsManager::SendOfferContentsDataTrack(const List<Ptr<OffersData>>& offers)
{
    for (const Ptr<OffersData>& offer : offers)
        Report("offer_contents", {{"offer_id", offer->ID}, {"item_name", offer->StoreItemName()}, {"quantity", offer->Stock()}});
}
