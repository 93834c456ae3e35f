#pragma once
#include "analytics/LKAdsPlacementInfo.h"
#include "engine/core/DateTime.h"
#include "engine/core/Event.h"
#include "engine/core/Value.h"

#include <unordered_set>

// The segment in which the server has put the player: which tables, offers and advertisements apply. The last answer is kept
// in a file, so that the next start can use it before the server answers again.
class SCSUserAttributes {
public:
    static constexpr const char* SCS_USER_ATTRIBUTES_KEY = "SCS_USER_ATTRIBUTES"; // the preference in which earlier versions kept them
    static constexpr const char* SCS_FTUE_BP_ID = "SCS_FTUE_BLUEPRINT_ID";        // the preference behind ModularFTUEBlueprintID
    static constexpr const char* HEALTHY_FACTION_POPUP_SEGMENT_PREFIX = "RBE_HFNP";
    static constexpr const char* ModularFTUEBlueprintID_Default = "Default";

    SCSUserAttributes();
    void UpdateSCSUserAttributes(const Value& attributes, bool fromServer);

    // ---- Tables

    List<std::string> GetBlueprintVariantIds() const; // empty for a player who has the ordinary tables
    std::string GetBlueprintVariantId() const;        // the first, or empty
    // A new player's first steps keep the blueprint that they began with.
    const std::string& ModularFTUEBlueprintID() const { return m_firstStepsId.empty() ? m_modularFTUEBlueprintID : m_firstStepsId; }

    // ---- Offers and advertisements

    void UpdateOffers();                                            // asks the server for them
    static void GetOffersCallback(bool success, const Value& data); // refreshes the screens that show them
    const std::unordered_set<std::string>& GetSCSOfferIDs();
    void ResetOfferIDList() { m_offerSet.clear(); } // to be called after changing OfferIDs
    int GetOfferIndex(std::string_view offerId) const { return OfferIDs.IndexOf(offerId); }
    bool IsOfferActive(std::string_view offerId) const;
    // Seconds from start to end, and from now to the end; -1 where a date is missing.
    static void GetOfferTimes(
        const std::optional<DateTime>& start, const std::optional<DateTime>& end, int64_t& initial, int64_t& remaining);
    static bool IsAdvertPlacementActive(LKAdsPlacementType placement); // open, and below its daily and its lifetime limit

    // ---- The file for the next start. Its signature shows whether somebody has edited it.

    static Value LoadDictFromLocal(); // an empty map when the file is missing or edited
    static void ClearCached();
    static std::string LocalDataSignature();
    static void SetLocalDataSignature(std::string_view signature);
    static std::string GenerateMD5Hash(std::string_view bytes); // upper-case hexadecimal

    Event<> OffersUpdated;               // after each update of the attributes
    std::string BlueprintID = "Default"; // the variants, separated by commas
    std::string HomeBackground = "None";
    bool EnableLightsOnHomeBackground = false;
    int VIPInitPoint = 0;
    std::string ReactivationOfferID = "Default";
    std::string AdvertPlacementsStr = "None"; // "Home:3:0,Store"
    List<std::string> OfferIDs;
    List<std::optional<DateTime>> OfferStartDates, OfferEndDates; // parallel to OfferIDs
    List<std::optional<int>> OfferDurations;                      // stays empty: the server gives only dates
    bool isShowReactivation = false;                              // for players who return after a long absence
    bool isShowHealthyFactionPopup = false;

private:
    static void SaveDictToLocal(const Value& attributes);
    void ReadOffers(const List<std::string>& offers);

    std::string m_modularFTUEBlueprintID = ModularFTUEBlueprintID_Default; // of the latest attributes
    std::string m_firstStepsId;                                            // as stored when the game started; may be empty
    std::unordered_set<std::string> m_offerSet;
    size_t m_offersInSet = 0; // the length of OfferIDs when the set was made
};
