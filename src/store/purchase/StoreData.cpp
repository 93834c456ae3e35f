#include "store/purchase/StoreData.h"

#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "items/CurrencyData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionGroupData.h"
#include "ui/text/Fraction.h"

BATCH_TABLE(4, StoreDataManager, "db_StoreData.json", TableFormat::NewJson)

static BILLING_PERIOD PeriodOf(std::string_view text)
{
    if (text == "3months") return BILLING_PERIOD::Every3Months;
    if (text == "6months") return BILLING_PERIOD::Every6Months;
    return text == "Weekly" || text == "Monthly" || text == "Yearly" ? *Parse<BILLING_PERIOD>(text) : BILLING_PERIOD::None;
}

COLUMNS(StoreData)
{
    COLUMN("PackageID", ID)
    COLUMN("PackageImage", PackageImage)
    COLUMN("PackageImage2", PackageImage2)
    COLUMN("ProductID_Google", ProductID_Google)
    COLUMN("PriceInUSDForAnalytics", Price_ForAnalytic, 99)
    COLUMN("CurrencyCountTo", CurrencyCountTo)
    COLUMN("CurrencyCountFrom", CurrencyCountFrom)
    if (const std::string start = record.Text("StartDate"); !start.empty()) StartDate = TFUtils::ParseDateTimeWithInvariantCulture(start);
    COLUMN("Duration", Duration, -1)
    COLUMN("ReplacePackageID", ReplacePackageID)
    COLUMN("HideReplacedPackage", HideReplacedPackage)
    COLUMN("ShowInCurrencyStore", ShowInCurrencyStore)
    COLUMN("Featured", ShowInFeaturedTab)
    COLUMN("Conversion", ConversionStoreItem)
    COLUMN("Convert_Currency_From", CurrencyConvertFrom)
    COLUMN("Convert_Currency_To", CurrencyConvertTo)
    COLUMN("Conversion_Bonus", ConversionBonusPercent)
    COLUMN("Name", m_name)
    COLUMN("Description", m_description)
    COLUMN("UpsellText", m_upsellText)
    COLUMN("Tagline", m_tagline)
    COLUMN("ConfirmButtonText", m_confirmButtonText)
    COLUMN("BillingInterval", BillingInterval)
    if (const std::string functions = record.Text("BonusList"); !functions.empty())
        for (const std::string& function : Split(functions, ',')) BonusList.Add(Parse(function, VIPFunctionType::None));
    COLUMN("Priority", Priority)
    COLUMN("StickerImage", StickerImage)
    COLUMN("AnchorPrice", AnchorPrice)
    COLUMN("RequiredVipLevel", RequiredVipLevel)
    COLUMN("OfferType", OfferType)
    COLUMN("SignupPrizePackageID", SignupPrizePackageID)
    COLUMN("VipPoint", VipPoint)
    COLUMN("VipUptime", VipUptime)
    COLUMN("SubsGroupID", SubsGroupID)
    COLUMN("HasIntroductory", HasIntroductory)
    BillingPeriod = PeriodOf(record.Text("BillingPeriod"));
    COLUMN("IntroductoryPrice", IntroductoryPrice)
    COLUMN("IntroductoryDuration", IntroductoryDuration)
}

void StoreDataManager::ReadRecord(const Record& record)
{
    Guarded("a package of the store", [&] { DataManager::ReadRecord(record); }); // a bad date costs this one alone
}

std::string StoreData::Name() const { return ZQXLocalization::Get(m_name); }
std::string StoreData::Description() const { return ZQXLocalization::Get(m_description); }
std::string StoreData::UpsellText() const { return ZQXLocalization::Get(m_upsellText); }
std::string StoreData::Tagline() const { return ZQXLocalization::Get(m_tagline); }
std::string StoreData::ConfirmButtonText() const { return ZQXLocalization::Get(m_confirmButtonText); }

std::string StoreData::PriceText(int cents) { return "$" + Fraction(float(cents) / 100, "F2"); }

std::string StoreData::GetBenefitCurrencyName() const
{
    const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(CurrencyConvertTo);
    return currency ? currency->CurrencyName() : "";
}

// ---- When it is sold

bool StoreData::IsOnSale(const DateTime& now) const
{
    if (!StartDate) return true;
    return now >= *StartDate && (Duration < 0 || now < *StartDate + ::Duration::FromDays(Duration));
}

Ptr<StoreData> StoreDataManager::GetDataByProductID(std::string_view productId, bool forCurrencyStoreOnly)
{
    return Find(
        [&](const StoreData& row) { return row.ProductID_Google == productId && (!forCurrencyStoreOnly || row.ShowInCurrencyStore); });
}

List<Ptr<StoreData>> StoreDataManager::GetActiveDataForCurrencyStore(const DateTime& now)
{
    List<Ptr<StoreData>> shown;
    List<std::string> hidden;
    for (const Ptr<StoreData>& row : GetDatabase()) {
        if (GetData(row->ID) != row || !row->ShowInCurrencyStore || !row->IsOnSale(now)) continue;
        const bool isVariant = !row->ReplacePackageID.empty() && ContainsKey(row->ReplacePackageID);
        if (!isVariant || !row->HideReplacedPackage) {
            if (isVariant || !hidden.Contains(row->ID)) shown.Add(row);
            continue;
        }
        hidden.Add(row->ReplacePackageID);
        const auto replaced = std::ranges::find(shown, row->ReplacePackageID, [](const Ptr<StoreData>& other) { return other->ID; });
        if (replaced != shown.end()) *replaced = row;
        else shown.Add(row);
    }
    return shown;
}

// ---- Subscriptions

static std::string PriceOf(const Ptr<ZQXIAPProduct>& product, int cents)
{
    return product ? product->Price() : StoreData::PriceText(cents);
}

std::string StoreData::IntroductoryPriceText(const Ptr<ZQXIAPProduct>& product) const
{
    return product ? product->introductoryPriceFormatted() : PriceText(IntroductoryPrice);
}

std::string StoreData::GetSubsShortPrice(const Ptr<ZQXIAPProduct>& product, bool introductory) const
{
    if (introductory) {
        if (IntroductoryPrice < 1) return ZQXLocalization::Get("!!BUTTON_SUBPROMO_SUBSCRIBE");
        return ZQXLocalization::Fill("!!R32_SUBS_MONTH_INTRO_PRICE", IntroductoryPriceText(product), IntroductoryDuration);
    }
    const std::string price = PriceOf(product, PriceInUSD());
    switch (BillingPeriod) {
    case BILLING_PERIOD::Weekly: return ZQXLocalization::Fill("!!R32_SUBS_WEEK", price);
    case BILLING_PERIOD::Monthly: return ZQXLocalization::Fill("!!R32_SUBS_MONTH", price);
    case BILLING_PERIOD::Every3Months: return ZQXLocalization::Fill("!!R32_SUBS_3MONTH", price);
    case BILLING_PERIOD::Every6Months: return ZQXLocalization::Fill("!!R32_SUBS_6MONTH", price);
    case BILLING_PERIOD::Yearly: return ZQXLocalization::Fill("!!R32_SUBS_YEARLY", price);
    case BILLING_PERIOD::None: break;
    }
    return "";
}

std::string StoreData::GetSubsButtonText(const Ptr<ZQXIAPProduct>& product, bool introductory) const
{
    return product && product->HasOpenPayment() ? product->priceFormatted : GetSubsShortPrice(product, introductory);
}

std::string StoreData::GetSubsDescription() const
{
    switch (BillingPeriod) {
    case BILLING_PERIOD::Monthly: return ZQXLocalization::Get("!!R32_SUBS_SUBSCRIBED_MONTHLY");
    case BILLING_PERIOD::Every3Months: return ZQXLocalization::Get("!!R32_SUBS_SUBSCRIBED_3MONTH");
    case BILLING_PERIOD::Every6Months: return ZQXLocalization::Get("!!R32_SUBS_SUBSCRIBED_6MONTH");
    case BILLING_PERIOD::Yearly: return ZQXLocalization::Get("!!R32_SUBS_SUBSCRIBED_YEARLY");
    default: return ZQXLocalization::Get("!!R32_SUBS_SUBSCRIBED_WEEKLY");
    }
}

std::string StoreData::GetSubsTitleForFirstTimeTrial(const Ptr<ZQXIAPProduct>& product, bool isFirstFreeTrial) const
{
    if (IntroductoryPrice < 1) {
        const char* key = isFirstFreeTrial ? "!!R32_SUBS_TITLE_FREE_TRIAL_" : "!!R32_SUBS_ANDROID_TITLE_NO_FREE_TRIAL_";
        return ZQXLocalization::Get(key + ToUpper(SubsGroupID));
    }
    if (SubsGroupID == "Gold") return ZQXLocalization::Fill("!!R32_SUBS_INTRO_PRICE_GOLD_DETAILS", IntroductoryPriceText(product));
    if (SubsGroupID == "Silver") return ZQXLocalization::Fill("!!R32_SUBS_INTRO_PRICE_DETAILS", IntroductoryPriceText(product));
    return "";
}

std::string StoreDataManager::GetSubsGroupId(std::string_view productId)
{
    const Ptr<StoreData> package = GetDataByProductID(productId);
    return package ? package->SubsGroupID : "";
}

List<Ptr<StoreData>> StoreDataManager::GetAllSubsStoreDatas(std::string_view groupId)
{
    List<Ptr<StoreData>> packages;
    for (const Ptr<StoreData>& row : GetDatabase())
        if (groupId.empty() ? !row->SubsGroupID.empty() : row->SubsGroupID == groupId) packages.Add(row);
    return packages;
}

List<std::string> StoreDataManager::GetAllSubsProductIDs(std::string_view groupId)
{
    List<std::string> products;
    for (const Ptr<StoreData>& package : GetAllSubsStoreDatas(groupId)) products.Add(package->ProductID_Google);
    return products;
}

bool StoreDataManager::IsProductInGroup(std::string_view productId, std::string_view groupId)
{
    return GetAllSubsProductIDs(groupId).Contains(productId);
}

bool StoreDataManager::IsSubsGroupHasFreeTrial(std::string_view groupId)
{
    return bool(
        Find([&](const StoreData& row) { return row.SubsGroupID == groupId && row.HasIntroductory && row.IntroductoryPrice <= 0; }));
}

bool StoreDataManager::AbleToPurchaseTrialOrIntroPack(std::string_view groupId)
{
    const PlayerSubscriptions& subscriptions = PlayerInfoScript::Subscriptions();
    if (!subscriptions.IsFirstTimeSubscriber(groupId)) return false;
    if (!IsSubsGroupHasFreeTrial(groupId)) return true;
    return !SubscriptionGroupDataManager::Instance().Find([&](const SubscriptionGroupData& group) {
        return IsSubsGroupHasFreeTrial(group.ID) && !subscriptions.IsFirstTimeSubscriber(group.ID);
    });
}

Ptr<StoreData> StoreDataManager::GetSubsStoreDataToPurchase(std::string_view groupId, BILLING_PERIOD period)
{
    const bool wantsIntroductory = AbleToPurchaseTrialOrIntroPack(groupId);
    Ptr<StoreData> other;
    for (const Ptr<StoreData>& row : GetAllSubsStoreDatas(groupId)) {
        if (row->BillingPeriod != period) continue;
        if (row->HasIntroductory == wantsIntroductory) return row;
        other = row;
    }
    return other;
}
