#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Map.h"
#include "engine/core/Ptr.h"
#include "gacha/ToolTipItem.h"

class CSSData_R44;
class CurrencyData;
class GachaFeaturedItem;
class GachaWeightTable;
class RBEEventData;
class Record;
class RewardEntry;

// Something that the player can pull from: when, at which price, and how its screens look. The server draws the pulls.
class GachaEventData {
public:
    static constexpr std::string_view kPremiumTutorialID = "GACHAEVENT_PREMIUM_TUTORIAL";

    void Populate(const Record& record);

    // ---- When

    bool IsPermanent() const { return !StartTime.IsSet() && !EndTime.IsSet(); }
    // Never below 0.
    double GetSecondsUntilGachaStart() const;
    double GetSecondsUntilGachaEnd() const;

    // ---- Prices

    bool isMultiPull() const { return m_multiPull == 1; }
    int GetCost(int pullOption, float discount) const; // of so many pulls in the alternate currency; -1 for an option that is not offered
    bool IsEnoughCurrencyToPull() const;
    int PullsFor(int64_t owned) const; // of its own currency, at once; the server draws no more than 500

    // ---- What it gives

    // The league that the player was in when it began. It is set once; later calls change nothing.
    int leagueLevel() const { return ID == kPremiumTutorialID ? 1 : m_leagueLevel; }
    void SetLeagueLevel(int level);
    void FollowLeague(int level); // for those of the present league, also when it rises
    // None until the weight tables are parsed.
    Ptr<GachaWeightTable> WeightTable();
    Ptr<GachaWeightTable> GuaranteedDropWeightTable() const;
    void ResetWeightTable() { m_weightTable = nullptr; }
    List<Ptr<RewardEntry>> GetPossibleRewards(int league);
    bool ContainsSkin(std::string_view skinID);
    const List<ToolTipItem>& GetDropRateByLeague(int league) const;
    std::string GetGuaranteedRewards_R54(int index) const; // of a pull option, from 0: "amount:rarity:colour", or empty
    bool isGuaranteedGachaEvent() const;

    bool IsFeaturedItemExist() const { return !m_featuredItems.empty(); }
    int GetFeaturedItemCount() const { return m_featuredItems.Count(); }
    Ptr<GachaFeaturedItem> GetFeaturedItem(int index); // may be none
    bool IsFeaturedBeltItemExist() const { return !StrapNames.empty(); }
    int GetFeaturedBeltItemCount() const { return StrapNames.Count(); }

    // ---- Contests

    bool IsCssAvaiableInGacha(const CSSData_R44& contestSuperstar);
    List<Ptr<RBEEventData>> GetLinkedRBEDataList() const;
    List<Ptr<RBEEventData>> GetCSSRbeList(); // those, and the ones in which a superstar from this gacha earns more

    std::string ID;
    DateTime StartTime, EndTime;
    Ptr<CurrencyData> Currency;                                           // may be none
    int Cost = 0;                                                         // of one pull
    int GachaPullOption1 = 0, GachaPullOption2 = 0, GachaPullOption3 = 0; // pulls in a pack; 0 when it is not offered
    float GachaPullOption1_Discount = 0, GachaPullOption2_Discount = 0, GachaPullOption3_Discount = 0; // 0.1 is a tenth off
    std::string Name, Description, DescriptionLarge, BonusDescription;                                 // text keys
    std::string DetailHeadliner, DeailDescription, LootTableDescription;                               // text keys
    std::string GachaArt, DetailArt, DetailTopBannerArt, EventBackgroundTexture, GachaBoxIconTexture, SecondarySticker;
    std::string GachaBoxPrefab, GachaAdvertisementPrefab, PanelPrefab;
    std::string EventCarouselID, VipPromotionID;
    bool HideTimer = false, HideTitle = false;
    int Priority = 0;
    List<std::string> BonusItemIDs, LinkedRBEIDs;
    List<std::string> StrapNames, StrapDescriptions, StrapImages; // of the featured belts
    List<std::string> topRewards;                                 // ids that the summary of a pull shows first

private:
    struct DropRateSegment {
        int minLeague = 0, maxLeague = 0;
        List<ToolTipItem> lines;
    };
    void ReadDropRates(const Record& record);

    std::string m_weightTableID, m_guaranteedTableID;
    Ptr<GachaWeightTable> m_weightTable;
    int m_leagueLevel = 1;
    int m_multiPull = 0;
    List<std::string> m_featuredItems, m_guaranteedRewards;
    List<DropRateSegment> m_dropRateSegments;
    List<ToolTipItem> m_defaultDropRate;
};

// An event as the lists of the gacha screens hold it.
class GachaEventStatus {
public:
    static constexpr std::string_view GACHA_EVENT_LAST_VISIT = "Gacha_Event_Last_Visit_"; // a preference, with the event's id behind it

    bool IsShowBadge() const;

    Ptr<GachaEventData> Event;
    bool Active = false; // else it is yet to begin
    bool LimitedTimeGacha = false;
};
