#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Ptr.h"

#include <string>

class RewardEntry;

ENUM(OfferTypeEnum, None = 0, CashContract)

// An offer of the store.
class OffersData {
public:
    bool IsActive() const // by its times
    {
        NOT_BUILT();
        return false;
    }
    bool IsFullyActive() const // and the player may buy it
    {
        NOT_BUILT();
        return false;
    }
    std::optional<DateTime> GetExpirationTime()
    {
        NOT_BUILT();
        return std::nullopt;
    }

    std::string ID, hardCurrencyPackageID, EventCarouselID, OfferSectionID;
    OfferTypeEnum OfferType = OfferTypeEnum::None;
    List<Ptr<RewardEntry>> bonuses; // what comes with it
    int Stock = 0;
    int OriginPriority = 0;   // the lowest first
    bool MagnetOffer = false; // it runs for so many minutes from when the player first saw it:
    int DurationInMin = 0;
    std::optional<DateTime> OfferInteractedDate;
    int OneTimeOfferDuration = 0; // minutes
};

class OffersDataManager {
public:
    static OffersDataManager& Instance()
    {
        static OffersDataManager instance;
        return instance;
    }
    Ptr<OffersData> GetData(std::string_view id)
    {
        NOT_BUILT();
        return nullptr;
    }
    const List<Ptr<OffersData>>& GetDatabase() const
    {
        NOT_BUILT();
        return m_rows;
    }
    void DecrementStock(std::string_view offerId) // one was bought
    {
        if (const Ptr<OffersData> offer = GetData(offerId); offer && offer->Stock > 0) offer->Stock--;
    }
    bool HasUnseenOffers() const
    {
        NOT_BUILT();
        return false;
    }

private:
    List<Ptr<OffersData>> m_rows;
};
