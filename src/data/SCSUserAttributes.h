#pragma once
#include "analytics/LKAdsPlacementInfo.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Value.h"

#include <unordered_set>

// The segment in which the server has put the player: which tables, offers and advertisements hold. The last ones are kept
// for the next start, until the server answers.
class SCSUserAttributes {
public:
    SCSUserAttributes();
    void UpdateSCSUserAttributes(const Value& attributes, bool fromServer);
    static void ClearCached();

    // Variants of the tables; none for those that all players have.
    List<std::string> GetBlueprintVariantIds() const;
    std::string GetBlueprintVariantId() const; // the first, or empty
    // The first steps stay with the tables they began with.
    const std::string& ModularFTUEBlueprintID() const { return m_firstStepsId.empty() ? m_modularFTUEBlueprintID : m_firstStepsId; }

    // Asks for the offers anew and shows them wherever they stand.
    void UpdateOffers();
    static void GetOffersCallback(bool success, const Value& data);
    const std::unordered_set<std::string>& GetSCSOfferIDs();
    void ResetOfferIDList() { m_offerSet.clear(); } // for whoever changes OfferIDs
    int GetOfferIndex(std::string_view offerId) const { return OfferIDs.IndexOf(offerId); }
    bool IsOfferActive(std::string_view offerId) const;
    // Seconds from start to end, and from now to the end; -1 for what has none.
    static void GetOfferTimes(
        const std::optional<DateTime>& start, const std::optional<DateTime>& end, int64_t& initial, int64_t& remaining);

    static bool IsAdvertPlacementActive(LKAdsPlacementType placement); // open, and not yet used up today or altogether

    Event<> OffersUpdated;               // after each update
    std::string BlueprintID = "Default"; // the variants, with commas
    std::string HomeBackground = "None", ReactivationOfferID = "Default";
    bool EnableLightsOnHomeBackground = false;
    int VIPInitPoint = 0;
    bool isShowReactivation = false; // for players who have come back after long
    bool isShowHealthyFactionPopup = false;
    List<std::string> OfferIDs; // of the store
    List<std::optional<DateTime>> OfferStartDates, OfferEndDates;

private:
    static void ProcessAdvertPlacements(std::string_view list);
    void ReadOffers(const List<std::string>& offers);

    std::string m_modularFTUEBlueprintID = "Default", m_firstStepsId;
    std::unordered_set<std::string> m_offerSet;
    size_t m_offersInSet = 0; // how long OfferIDs was when the set was made
};
