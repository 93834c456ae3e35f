#include "analytics/PaymentFunnel.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/home/ScreenQueries.h"
#include "core/TFUtils.h"
#include "engine/core/Reset.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreStackController.h"

using Category = PaymentFunnel::Category;
using Step = PaymentFunnel::Step;

namespace {

struct Visit {
    Category category = Category::None;
    int id = 0; // when it began, Unix seconds of the server
    int stepCount = 0;
    std::string startScreen, lastOffer;
    bool hasToldLoaded = false;
};
Visit s_visit;
std::string s_storeOffers;                          // that the store listed first
const OnReload s_forgetVisit([] { s_visit = {}; }); // whatever was open is gone

constexpr const char* kCategories[] = {
    "none", "store_home_screen", "offer_id_home_screen", "top_bar_cash_coin_tap", "contextual", "other", "other", "other"};
constexpr const char* kSteps[] = {"none", "", "enter_store", "offers_loaded", "NEC_offers_loaded", "offer_tap", "nested_offer_tap",
    "buy_tap", "close_offer_tap", "close_nested_tap", "close_NEC_tap", "close_subs_tap", "close_subs_tap", "store_exit", "purchase_success",
    "purchase_cancel", "purchase_failure"};

constexpr std::string_view kScreens[][2] = {
    {"frontEnd_main_menu_root", "home_screen"},
    {"frontEnd_store", "store_screen"},
    {"frontEnd_store_v2_nested_offer", "nested_screen"},
    {"frontEnd_NotEnoughCurrency_Popup", "NEC_screen"},
    {"frontEnd_ContextualUpsell_Popup_r45", "NEC_screen"},
    {"frontEnd_Token_Upsell_Popup", "NET_screen"},
    {"frontEnd_ss_token_requirement", "require_token_screen"},
    {"frontEnd_vip_room", "VIP_room"},
    {"frontEnd_vip_info_popup", "VIP_info_screen"},
    {"frontEnd_subs_offer_details_r32", "subscription_screen"},
    {"frontEnd_subs_schedule_reward_details", "subs_schedule_reward_screen"},
    {"frontEnd_gacha_details", "loot_screen"},
    {"frontEnd_grabBag", "grabbag_screen"},
    {"frontEnd_inventory_modal", "reward_detail_screen"},
    {"frontEnd_sbg_main", "SBG_screen"},
    {"frontEnd_roster_ss", "roster_screen"},
};

std::string CurrentScreen()
{
    const std::string name = TopScreenName();
    for (const auto& [shortName, reported] : kScreens)
        if (name == shortName) return std::string(reported);
    return name.empty() ? "null" : name;
}

bool IsInStore() { return bool(FindOnStack<StoreStackController>()); }

bool IsOutcome(Step step) { return step == Step::PurchaseSuccess || step == Step::PurchaseCancel || step == Step::PurchaseFailed; }

bool IsLast(Step step)
{
    if (step == Step::CloseOfferDetailPopup) return s_visit.category == Category::OfferIDHomeScreen && !IsInStore();
    return IsOutcome(step) || step == Step::CloseNECPopup || step == Step::CloseSubsPopup || step == Step::ExitStore;
}

void Report(Step step, Ptr<OffersData> offer, const std::string& offerIDs)
{
    if (!offer && IsOutcome(step)) offer = OffersDataManager::Instance().GetData(s_visit.lastOffer);
    std::string ids = offer ? offer->ID : "null";
    if (offer) s_visit.lastOffer = ids;
    if (step == Step::NECLoaded) ids = offerIDs;
    if (step == Step::StoreLoaded && !s_storeOffers.empty()) ids = s_storeOffers;
    const Ptr<StoreData> package = offer ? StoreDataManager::Instance().GetData(offer->hardCurrencyPackageID) : nullptr;
    const bool isStart = step == Step::Start;
    LKAnalyticsManager::Report("payment_funnel",
        {{"funnel_category", kCategories[int(s_visit.category)]}, {"step_order", s_visit.stepCount},
            {"current_screen_name", isStart ? s_visit.startScreen : CurrentScreen()},
            {"step_name", isStart ? s_visit.startScreen : kSteps[int(step)]}, {"funnel_start_screen_name", s_visit.startScreen},
            {"offer_id", ids}, {"store_sku", package ? package->ProductID_Google : "null"}, {"instance_id", s_visit.id}});
}

} // namespace

void PaymentFunnel::SetCategory(Category category, const Ptr<OffersData>& offer)
{
    const bool isOn = s_visit.category != Category::None;
    if (isOn || category == Category::None || (category == Category::NECPopup && IsInStore())) return;
    s_visit = {.category = category, .id = TFUtils::EpochTime(), .startScreen = CurrentScreen()};
    SetStep(Step::Start, offer);
}

void PaymentFunnel::SetStep(Step step, const Ptr<OffersData>& offer, const std::string& offerIDs)
{
    if (step == Step::None) return;
    if (step == ignoreStep) {
        ignoreStep = Step::None;
        return;
    }
    if (s_visit.category == Category::None) {
        if ((step != Step::OfferTap && step != Step::OfferNestedTap) || !IsInStore()) return;
        SetCategory(Category::Other);
    }
    ++s_visit.stepCount;
    Guarded("payment_funnel", [&] { Report(step, offer, offerIDs); });
    if (!IsLast(step)) return;
    s_visit = {};
    ignoreStep = Step::None;
}

void PaymentFunnel::SetStepStoreLoaded(const std::string& offerIDs)
{
    if (std::exchange(s_visit.hasToldLoaded, true)) return;
    if (s_storeOffers.empty()) s_storeOffers = offerIDs;
    SetStep(Step::StoreLoaded);
}

void PaymentFunnel::SetStepNECLoaded(const std::string& offerID) { SetStep(Step::NECLoaded, nullptr, offerID.empty() ? "null" : offerID); }
