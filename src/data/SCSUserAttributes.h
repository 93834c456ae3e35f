#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

// The places where advertisements may stand.
ENUM(LKAdsPlacementType, Invalid = 0, Home, Map, Carousel, Store, Bulletin, Interstitial)

// The segment in which the server has put the player: which tables, offers and advertisements hold. The last ones are kept
// for the next start, until the server answers.
class SCSUserAttributes {
public:
    SCSUserAttributes();
    void UpdateSCSUserAttributes(const Value& attributes, bool fromServer);
    Event<> OffersUpdated; // after each update

    // Variants of the tables; none for those that all players have.
    List<std::string> GetBlueprintVariantIds() const;
    std::string GetBlueprintVariantId() const; // the first, or empty
    // The first steps stay with the tables they began with.
    const std::string& ModularFTUEBlueprintID() const { return m_firstStepsId.empty() ? m_modularFTUEBlueprintID : m_firstStepsId; }

    void UpdateOffers();
    bool IsOfferActive(std::string_view offerId) const;
    int GetOfferIndex(std::string_view offerId) const { return OfferIDs.IndexOf(offerId); }
    // Seconds from start to end, and from now to the end; -1 for what has none.
    static void GetOfferTimes(const std::optional<DateTime>& start, const std::optional<DateTime>& end, int64_t& initial, int64_t& remaining);

    static bool IsAdvertPlacementActive(LKAdsPlacementType placement); // open, and not yet used up today or altogether
    static void ClearCached();

    std::string HomeBackground = "None", ReactivationOfferID = "Default";
    bool EnableLightsOnHomeBackground = false;
    int VIPInitPoint = 0;
    bool isShowReactivation = false; // for players who have come back after long
    bool isShowHealthyFactionPopup = false;
    List<std::string> OfferIDs; // of the store
    List<std::optional<DateTime>> OfferStartDates, OfferEndDates;

private:
    struct Limits {
        int daily = 0, lifetime = 0; // 0: none; below 0 the place is closed
    };
    void ReadPlacements(std::string_view list);
    void ReadOffers(const List<std::string>& offers);

    static inline Map<LKAdsPlacementType, Limits> s_placements;
    std::string m_blueprintID = "Default", m_modularFTUEBlueprintID = "Default", m_firstStepsId;
};

// Asks for the segment anew once the player's amounts have changed, though not after each change.
class SCSManager : public Singleton<SCSManager> {
    COMPONENT(SCSManager, Singleton<SCSManager>)
public:
    static void UpdateRequestTime();
    static void UpdateSCSData(); // a while later
    static void UpdateSegmenDataImmediately(Callback<> done = nullptr, bool isRealtime = false);
    static void SetSCSAttributes(const Value& attributes); // by name
    static void TrackSSCount();                            // how many superstars of each class and rung the player has

    void OnCreated() override;
    void OnDestroyed() override;

    static inline bool isSetLastActiveVersion = false; // once in a run
    double RequestGetSCSTime = 0;
    bool NeedToGetNewSCSData = false; // the server has announced it

private:
    void OnGetSCSData(const Value& attributes);
    Routine RequestLater();

    int m_delay = 60; // s
    RoutineHandle m_request;
};
