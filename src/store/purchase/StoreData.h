#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "store/vip/VIPFunctionData.h"

class ZQXIAPProduct;
enum class BILLING_PERIOD : int;

ENUM(BillingIntervalType, Daily = 0, Weekly, Monthly, Yearly)
ENUM(VIPOfferType, Normal = 0, Subscription)

// A package of the store: currencies, subscriptions and what stands behind offers, sold for money; or one currency for another.
class StoreData {
public:
    void Populate(const Record& record); // throws FormatError for a date that is none

    std::string ID, PackageImage, PackageImage2, StickerImage;
    std::string ProductID_Google;                       // at the platform's store
    int Price_ForAnalytic = 0;                          // US cents
    std::string CurrencyConvertFrom, CurrencyConvertTo; // currencies, or "USD"
    int CurrencyCountFrom = 0, CurrencyCountTo = 0;
    float ConversionBonusPercent = 0;
    bool ConversionStoreItem = false; // paid with the former currency
    std::string AnchorPrice;          // what it cost before
    int Priority = 0, RequiredVipLevel = 0;
    int VipPoint = 0, VipUptime = 0; // what a purchase adds; the latter in seconds
    List<VIPFunctionType> BonusList;
    VIPOfferType OfferType = VIPOfferType::Normal;
    std::string SignupPrizePackageID;

    std::string Name() const;
    std::string Description() const;
    std::string UpsellText() const;
    std::string Tagline() const;
    std::string ConfirmButtonText() const;
    const std::string& ProductID() const { return ProductID_Google; }
    int PriceInUSD() const { return Price_ForAnalytic; } // cents
    static std::string PriceText(int cents);             // "$4.99"
    int GetCostCurrencyQuantity() const { return CurrencyConvertFrom == "USD" ? PriceInUSD() : CurrencyCountFrom; }
    int GetBenefitCurrencyQuantity() const { return CurrencyConvertTo == "USD" ? PriceInUSD() : CurrencyCountTo; }
    std::string GetBenefitCurrencyName() const;

    // ---- When it is sold

    std::optional<DateTime> StartDate;
    int Duration = -1;            // days from there; without an end when negative
    std::string ReplacePackageID; // it stands in for that one
    bool HideReplacedPackage = false, ShowInCurrencyStore = false, ShowInFeaturedTab = false;
    bool IsOnSale(const DateTime& now) const;

    // ---- Subscriptions. Their texts need no product.

    std::string SubsGroupID; // empty for what is none
    BillingIntervalType BillingInterval = BillingIntervalType::Daily;
    BILLING_PERIOD BillingPeriod{};
    bool HasIntroductory = false;
    int IntroductoryPrice = 0, IntroductoryDuration = 0; // US cents; 0: the first time is free
    bool IsFreeTrialPack() const { return HasIntroductory && IntroductoryPrice < 1; }
    std::string GetSubsShortPrice(const Ptr<ZQXIAPProduct>& product, bool introductory) const;
    std::string GetSubsButtonText(const Ptr<ZQXIAPProduct>& product, bool introductory) const; // that, or how far its payment is
    std::string GetSubsDescription() const;
    std::string GetSubsTitleForFirstTimeTrial(const Ptr<ZQXIAPProduct>& product, bool isFirstFreeTrial) const;

private:
    std::string IntroductoryPriceText(const Ptr<ZQXIAPProduct>& product) const;
    std::string m_name, m_description, m_upsellText, m_tagline, m_confirmButtonText; // text keys
};

class StoreDataManager : public DataManager<StoreData> {
    TABLE_MANAGER(StoreDataManager)
public:
    Ptr<StoreData> GetDataByProductID(std::string_view productId, bool forCurrencyStoreOnly = false);
    List<Ptr<StoreData>> GetActiveDataForCurrencyStore(const DateTime& now);

    std::string GetSubsGroupId(std::string_view productId);                   // empty for what is no subscription
    List<Ptr<StoreData>> GetAllSubsStoreDatas(std::string_view groupId = {}); // of all groups without one
    List<std::string> GetAllSubsProductIDs(std::string_view groupId = {});
    bool IsProductInGroup(std::string_view productId, std::string_view groupId);
    bool IsSubsGroupHasFreeTrial(std::string_view groupId);
    bool AbleToPurchaseTrialOrIntroPack(std::string_view groupId); // free trials: by those who never subscribed to any group that has one
    Ptr<StoreData> GetSubsStoreDataToPurchase(std::string_view groupId, BILLING_PERIOD period);

protected:
    void ReadRecord(const Record& record) override;
};
