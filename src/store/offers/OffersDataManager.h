#pragma once
#include "store/offers/OffersData.h"

// All offers that the server has sent last, in its order. After each list, and whenever the store asks, a check brings the player's
// history up to date: which timers start, which offers have ended, whether the store shows a dot.
class OffersDataManager : public DataManager<OffersData> {
    TABLE_MANAGER(OffersDataManager)
public:
    void SetOffers(const Value& offers); // replaces all, then checks
    void CheckOffers();                  // nothing before a new player's first steps are done
    // Whether the player can have it; `used`: ids that are taken already. Ignoring inactive ones leaves out stock and times.
    static bool IsOfferActive(const Ptr<OffersData>& offer, const List<std::string>* used, bool ignoreInactive);

    void UpdateOfferSeen(const OffersData& offer, bool seen);
    void OfferInteracted(OffersData& offer); // the player has opened it
    void DecrementStock(std::string_view offerId);
    bool HasUnseenOffers() const { return !OfferLstNotSeen.empty(); }

    // Those of the ids that are active, and all magnet offers; for the store all running ones in their order, else by priority.
    List<Ptr<OffersData>> GetOfferList(const List<std::string>& ids, bool fromStore);
    Ptr<OffersData> GetOfferDataFromStoreDataID(std::string_view package);
    static bool IsOneTimeOfferOfLeague(const OffersData& offer); // the one of the player's own league
    static bool IsSameOfferEndTime(const List<Ptr<OffersData>>& offers);

    bool isCheckedOffer = false;
    List<std::string> OfferLstNotSeen;

private:
    void LinkChildren();
    void OfferTimerStart(const List<std::string>& ids);
    void ResetOfferState(const List<std::string>& ended);

    List<std::string> m_lastReset; // an unchanged list is not sent again
};
