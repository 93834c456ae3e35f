#pragma once
#include "data/ForgivingDataManager.h"
#include "engine/core/DateTime.h"

class OffersData;
class WrestlerItem;

ENUM(SidebarLinkType, None = -1, Offer, CashContract, RewardedVideo, NonOffer, All)          // the last two are for asking
ENUM(SidebarLinkLocation, Home = 1, Home2 = 2, Map = 4, Superstar = 8, Home3 = 16, All = 31) // bits

// A button beside a screen that opens a deep link, most often to an offer. It is there during its schedules.
class SidebarLinkData {
public:
    // A stretch of time, once or every week. Offers and the sections of the store have them too.
    struct Schedule {
        static List<Schedule> ReadValid(const Value& schedules);       // from a list of them; anything else is an empty list
        static const Schedule* FindRunning(List<Schedule>& schedules); // now, by the server's clock; may be none
        void Populate(const Value& elements);                          // start, end, and maybe whether it repeats
        bool isValid() const { return start.IsSet() && end > start; }
        bool isActive(const DateTime& time);             // moves one that repeats
        void adjustRecurringDates(const DateTime& time); // to its last start that is not after the time

        DateTime start, end;
        bool repeat = false;
    };
    using OptionalTime = std::optional<DateTime>;

    void Populate(const Record& record);

    std::string Text() const;
    std::string Desc() const;
    std::string GetUri() const { return "larkspur://" + LinkUri; }

    bool HasOfferId() const { return !OfferId.empty(); }
    Ptr<OffersData> GetOffer() const; // may be none; looked up each time, since the server replaces the offers
    bool IsMagnetOffer() const;       // such an offer runs on a timer of the player's own
    bool IsMagnetOfferActive() const;

    // Without a time these ask the server's clock.
    bool IsActive(OptionalTime time = {});
    OptionalTime GetActiveStart(OptionalTime time = {});
    OptionalTime GetActiveEnd(OptionalTime time = {});
    int64_t GetSecondsLeft();   // until that end
    void StartCooldown() const; // whoever has seen its offer is left alone for a while

    bool SupportsLocation(SidebarLinkLocation location) const;
    bool FulfillsOfferRequirements(const WrestlerItem& superstar, SidebarLinkLocation location) const;

    std::string ID, LinkUri, OfferId;
    SidebarLinkType Type = SidebarLinkType::None;
    std::string IconTexture, R42IconTexture;
    bool ShowTimer = false; // in place of the text
    int Duration = 0;       // seconds of the button's advert timer
    int Priority = 0;       // on the home screen, the highest first
    int Cooldown = 0;       // minutes
    List<Schedule> Schedules;
    int OfferLocationConditions = int(SidebarLinkLocation::All);

    // For the popup of offers on the home screen.
    int TypeOfLayout = 0;
    int ExtraValue = 0; // percent
    std::string LoadItem, VFX;
    List<int> PriorityItem; // one for each bonus of the offer
    std::string iapProduct; // the table has none

private:
    // Whom the link concerns at one location. What is empty asks for nothing.
    struct Requirements {
        List<std::string> superstarGroups;
        Map<std::string, List<std::string>> eraAndStableGroups; // under "Era", "Class", "Rarity" and "Tier"
        std::optional<std::pair<int, int>> talent;              // from and to
    };
    void ReadLocations(const List<std::string>& names);
    void ReadRequirements(const Value& byLocation);
    void ReadClause(std::string_view clause, Requirements& requirements) const;
    void ReportBadCondition(std::string_view value, std::string_view expected) const;
    Ptr<OffersData> GetOfferOfOfferLink() const { return Type == SidebarLinkType::Offer ? GetOffer() : nullptr; }

    std::string m_text, m_desc;
    Map<std::string, Requirements> m_requirements; // by the name of the location
};

class SidebarLinkDataManager : public ForgivingDataManager<SidebarLinkData> {
    TABLE_MANAGER(SidebarLinkDataManager)
public:
    // What a screen shows now, in the order in which it shows them.
    List<Ptr<SidebarLinkData>> GetActiveLinks(SidebarLinkLocation location, SidebarLinkType type);
    List<Ptr<SidebarLinkData>> GetSidebarLinkDatas(std::string_view offerId); // the running links to that offer
};
