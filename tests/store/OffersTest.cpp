#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPPriceFormatter.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/SampleTables.h"

class OffersTest : public HomeSuite {
public:
    static inline const DateTime kNow{2024, 3, 4, 11, 0, 0, Zone::Utc}; // a Monday

    void SetUp() override
    {
        HomeSuite::SetUp();
        At(kNow);
    }
    static void At(const DateTime& time) { TFUtils::UpdateServerTime(time); }
    // All of them belong to the player's segment but those whose id begins with "x".
    static OffersDataManager& With(const char* offers)
    {
        const Value list = Json::Parse(offers);
        SCSUserAttributes& segment = *SpindleSessionManager::Instance()->SCSUserAttributes;
        segment.OfferIDs.clear();
        for (const Value& offer : list.List())
            if (const std::string id = offer["OffersID"].Text(); !id.starts_with("x")) segment.OfferIDs.Add(id);
        segment.ResetOfferIDList();
        segment.OfferStartDates = segment.OfferEndDates = List<std::optional<DateTime>>(segment.OfferIDs.size());
        OffersDataManager& table = OffersDataManager::Instance();
        table.SetOffers(list);
        return table;
    }
    static Ptr<OffersData> One(const std::string& fields)
    {
        return With(("[{\"OffersID\": \"o\", \"StockQuantity\": 1" + (fields.empty() ? "" : ", " + fields) + "}]").c_str()).GetData("o");
    }
};

TEST_F(OffersTest, RunByTheirDatesStockAndTimers)
{
    const struct {
        const char* fields;
        bool isActive, isActiveSoldOut; // by the general rule, and by the store's
    } cases[] = {
        {"", true, true},
        {R"("StockQuantity": 0)", false, true},
        {R"("EndDate": "2024-03-04 11:00:00")", true, true},
        {R"("EndDate": "2024-03-04 10:59:59")", false, false},
        {R"("StartDate": "2024-03-04 11:00:01")", false, false},
        {R"("schedules": [["2020-01-06 10:00", "2020-01-06 12:00", true]])", true, true},
        {R"("Duration": 60, "SeenTime": 1709548200)", true, true}, // seen at 10:30
        {R"("Duration": 20, "SeenTime": 1709548200)", false, false},
        {R"("Duration": 60, "SeenTime": 1709548200, "EndDate": "2024-03-04 10:45:00")", false, false},
        {R"("Duration": 60, "SeenTime": 1709548200, "EndDate": "2024-03-04 10:45:00", "Magnet": true)", true, true},
    };
    for (const auto& c : cases) {
        const Ptr<OffersData> offer = One(c.fields);
        EXPECT_EQ(offer->IsActive(), c.isActive) << c.fields;
        EXPECT_EQ(offer->IsActive_R37(), c.isActiveSoldOut) << c.fields;
    }
}

TEST_F(OffersTest, ARepeatingWindowBringsNewStock)
{
    const Ptr<OffersData> offer = One(R"("StockMax": 3, "schedules": [["2020-01-06 10:00", "2020-01-06 12:00", true]])");
    EXPECT_EQ(offer->Stock(), 1);
    At(kNow + Duration::FromHours(2));
    EXPECT_FALSE(offer->IsActive());
    At(kNow + Duration::FromDays(7));
    EXPECT_TRUE(offer->IsActive());
    EXPECT_EQ(offer->Stock(), 3);
}

TEST_F(OffersTest, HoldersAreThereWithTheirChildren)
{
    OffersDataManager& table = With(R"([
        {"OffersID": "combo", "CombinationType": "Combo", "OfferList": ["gone", "child"]},
        {"OffersID": "child", "CombinationType": "Single3", "StockQuantity": 1},
        {"OffersID": "empty", "CombinationType": "Combo", "OfferList": ["xother"]},
        {"OffersID": "xother", "StockQuantity": 1},
        {"OffersID": "loop", "IsNested": true, "OfferList": ["loop2"]},
        {"OffersID": "loop2", "IsNested": true, "OfferList": ["loop"]}])");
    std::string shown;
    for (const Ptr<OffersData>& offer : table.GetDatabase()) shown += offer->ID + (offer->IsActiveInStore() ? "+ " : "- ");
    EXPECT_EQ(shown, "combo+ child+ empty- xother- loop- loop2- ");
    EXPECT_TRUE(table.GetData("combo")->IsComboThree());
    EXPECT_EQ(table.GetData("child")->OfferParent(), table.GetData("combo"));
}

TEST_F(OffersTest, ABadOneCostsOnlyItself)
{
    OffersDataManager& table = With(R"([{"OffersID": "a", "Gifts": {"SoftCurrency": 5}}, {"OffersID": "b"}])");
    EXPECT_EQ(table.GetData("a")->gifts.Count(), 1);
    EXPECT_EQ(table.GetDataCount(), 2);
}

TEST_F(OffersTest, PricesAreShownAsTheLanguageWritesThem)
{
    using F = ZQXIAPPriceFormatter;
    const struct {
        const char *price, *expected;
    } cases[] = {{"US$ 4.99", "US$4.99"}, {"4,99 €", "€4,99"}, {"4,99\u00A0€", "€4,99"}, {"4.99", "4.99"}, {"US 4.99 $", "US 4.99 $"},
        {"R$ 1 299", "R$ 1 299"}, {"", ""}};
    for (const auto& c : cases) EXPECT_EQ(F::changePriceFormat(c.price, "<symbol><price>"), c.expected) << c.price;
    EXPECT_EQ(F::changePriceFormat("US$ 4.99", "<price>"), "US$ 4.99");

    const Ptr<OffersData> coins = One(
        R"("OfferType": "alternativecurrency", "AlternativeCostID": "SoftCurrency", "AlternativeCostAmount": 84, "DiscountPercentage": 16)");
    EXPECT_EQ(coins->GetOfferPrice(nullptr).now, "84");
    EXPECT_EQ(coins->GetOfferPrice(nullptr).before, "99");
    const Ptr<ZQXIAPProduct> product = New<ZQXIAPProduct>(PurchaseStore::Product{"p", "", ""});
    const Ptr<OffersData> cash = One(R"("DiscountPercentage": 50)");
    EXPECT_EQ(cash->GetOfferPrice(product).now, "$4.99");
    EXPECT_EQ(cash->GetOfferPrice(product).before, "$9.98");
    EXPECT_EQ(product->MinorUnits(), 499);
}

TEST_F(OffersTest, TheStoreSellsVariantsInPlaceOfTheirPackages)
{
    TableRows rows("StoreDataManager", R"([
        {"PackageID": "a", "ShowInCurrencyStore": true}, {"PackageID": "hidden"},
        {"PackageID": "sale", "ShowInCurrencyStore": true, "ReplacePackageID": "a", "HideReplacedPackage": true},
        {"PackageID": "later", "ShowInCurrencyStore": true, "StartDate": "2024-03-05", "Duration": 1},
        {"PackageID": "over", "ShowInCurrencyStore": true, "StartDate": "2024-03-01", "Duration": 2}])");
    std::string shown;
    for (const Ptr<StoreData>& package : StoreDataManager::Instance().GetActiveDataForCurrencyStore(kNow)) shown += package->ID + " ";
    EXPECT_EQ(shown, "sale ");
}
