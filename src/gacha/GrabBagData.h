#pragma once
#include "data/DataManager.h"
#include "engine/core/DateTime.h"
#include "gacha/ToolTipItem.h"

#include <optional>

class CurrencyData;
class OfferDisplayData;
class RarityTierData;
class RewardEntry;
enum class CombinationType : int;

// What a bag can give in one rarity.
struct GrabBagRarity {
    Ptr<RarityTierData> RarityData; // none for an unknown tier
    List<Ptr<RewardEntry>> RewardEntries;
};

// A bag of random rewards, as the tables describe it. What it gives and how many are left is up to the server.
class GrabBagData {
public:
    static constexpr int MAX_BAG_POOL = 20, MAX_PULL_COUNT = 20;

    void Populate(const Record& record); // throws FormatError for a date that is none

    int Cost() const { return m_cost; }
    Ptr<CurrencyData> Curency() const; // in which it is paid; none for an unknown one
    bool IsPaidWith(std::string_view currencyID) const { return m_currencyID == currencyID && Curency(); }
    CombinationType CombinType() const;
    Ptr<OfferDisplayData> StoreOfferDisplayData() const;
    const List<GrabBagRarity>& Rarities() const;
    const List<ToolTipItem>& GetDropRateByLeague(int league) const; // the same in all of them

    bool IsExpire() const;  // before its start, too
    bool IsActive() const;  // the server offers it now
    bool IsCurrent() const; // by its own times, whatever the server offers

    std::string ID;
    std::string DisplayName, Description, DescriptionStore; // text keys
    std::string Priority;                                   // a number, as written
    std::string EventCarouselID, VipPromotionID;
    std::optional<DateTime> StartTime, EndTime; // the server may move them
    int Stock = 0;
    std::string BagTexture, BagTextureOpen, BagTextureStore, BackgroundTexture; // empty: none
    int PullCount_1 = 0, PullCountMin = 0, PullCountMax = 0;
    bool ShowInStore = false;
    List<std::string> BagPoolIDs;
    std::string OfferSectionId, OfferDisplayId;
    int DiscountPercentage = 0, OfferWeight = 0;
    std::string OfferParentID; // the store's offer that holds it

private:
    void ReadCost(const std::string& text);
    void ReadPullCounts(const Record& record);

    std::string m_currencyID, m_combination;
    int m_cost = 1;
    // Few bags are ever looked at, so these long texts are taken apart on first use.
    mutable std::string m_rarityText, m_dropRateText;
    mutable List<GrabBagRarity> m_rarities;
    mutable List<ToolTipItem> m_dropRates;
};

class GrabBagDataManager : public DataManager<GrabBagData> {
    TABLE_MANAGER(GrabBagDataManager)
public:
    Ptr<GrabBagData> GetGrabBagDataByCurrency(std::string_view currencyID); // the first one
    // The same for a subscription's reward, whose end the row takes over.
    Ptr<GrabBagData> CreateScheduleGrabbagDataByCurrency(std::string_view currencyID, std::optional<DateTime> endTime);

protected:
    void ReadRecord(const Record& record) override;
};
