#pragma once
#include "core/Singleton.h"
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

class ActiveOfferInfo;
class GrabBag;
class GrabBagData;
class GrabBagOpenData;
class GrabBagPurchasableData;
class LKAnalyticsTransaction;

// Which bags the server offers, and the way to open them. What was in a bag comes by ICMultiplayerEvent::onProcessGrabBagOpen.
class GrabBagManager : public Singleton<GrabBagManager> {
    COMPONENT(GrabBagManager, Singleton<GrabBagManager>)
public:
    ENUM_IN_CLASS(RequestBagsFilter, None = 0, Currency, Token) // how they are paid
    using Bags = Map<std::string, Ptr<GrabBag>>;                // by id
    using Done = Callback<bool>;
    using OfferCallback = Callback<const Ptr<ActiveOfferInfo>&>;

    struct Opening {
        std::string bagID;
        int64_t count = 1;
        bool isBuy = false;
        bool isCashContract = false; // counts as paid with a token, whatever its currency
    };
    struct PanelOptions {
        float scale = 1;
        bool hidesTimer = false, hidesLimitCount = false;
    };

    // Brings purchaseableGrabBags and tokenGrabBags up to date; the server is asked only when the last answer is stale.
    // A player who is still taking the first steps gets no answer.
    void RequestPurchasableBags(RequestBagsFilter filter, Done done, bool isStore = false);
    void RequestGrabBagBuyOpen(Opening opening, Done done = nullptr);

    // By the table alone.
    static List<Ptr<GrabBagData>> GetCurrentGrabBagsLocal(); // those of the store
    static Ptr<GrabBagData> GetFirstGrabBagInfoByTokenID(std::string_view currencyID);
    void InitiateTest(); // offers those of the store without a server

    const Bags* GetGrabbagFromBagsCache(RequestBagsFilter filter) const { return cachedTokenGrabBags.Find(filter); }
    void UpdateGrabBag(std::string_view bagID, int remainingStock);
    void PurchaseGrabBagLocal(std::string_view bagID, int remainingStock) { UpdateGrabBag(bagID, remainingStock); }

    // Fills `parent` with the store's tiles for those of the bags that are on offer.
    bool AddGrabBagSellPanelR37(
        OfferCallback process, const Ref<SceneObject>& parent, const List<std::string>& bagIDs, PanelOptions options);
    // One of them, in popups that say what the player lacks. A tap opens it. False when it is not on offer.
    bool OfferBag(const Ref<SceneObject>& parent, const std::string& bagID);

    void OnFirstFrame() override;
    void OnDestroyed() override;

    int64_t OpenCount = 1;                              // of the bags opened last
    Bags purchaseableGrabBags;                          // of the filter asked for last
    Map<std::string, List<Ptr<GrabBag>>> tokenGrabBags; // the same, by the token that opens them
    bool isInit = false;                                // the tables are there

private:
    Routine WaitForTables();
    Routine WaitForInit();
    Routine AskForBags(RequestBagsFilter filter, Done done, bool isStore);
    Routine BuyOpen(Opening opening, Done done);
    bool IsRefreshDue() const;
    void OfferCachedBags();
    void Offer(const Ptr<GrabBag>& bag);
    void OnRequestBagsComplete(const List<Ptr<GrabBagPurchasableData>>& offers);
    void OnRequestBagOpenComplete(const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>& transaction);

    Map<RequestBagsFilter, Bags> cachedTokenGrabBags; // all that the server named last
    DateTime lastGetTokenBags = DateTime::FromUnix(0);
    RequestBagsFilter mCurFilter = RequestBagsFilter::None;
    bool mIsStore = false;
    // The hub remembers the last message of a type for ever, so only counting tells whether a reply brought a new one.
    int m_listsReceived = 0, m_openingsReceived = 0;
};
