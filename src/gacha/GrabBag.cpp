/*
 * Fills an offered bag from a row of the table or from the server's offer, and tells how long it
 * lasts. The basic Populate resets useToken, so its callers here set it afterwards.
 */
#include "gacha/GrabBag.h"

#include "core/TFUtils.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagMessages.h"

#include <climits>

GrabBag::GrabBag(const Ptr<GrabBagData>& row, bool paidWithToken)
{
    if (!row) return;
    Populate(row->ID, row, row->Stock);
    useToken = paidWithToken;
}

void GrabBag::Populate(const std::string& id, Ptr<GrabBagData> row, int count)
{
    ID = id;
    Data = std::move(row);
    Stock = count;
    useToken = false;
}

void GrabBag::Populate(const GrabBagPurchasableData& offer)
{
    Populate(offer.bagID, GrabBagDataManager::Instance().GetData(offer.bagID), offer.remainingStock);
    useToken = offer.isToken;
    if (!Data) return;
    if (offer.StartDate) Data->StartTime = offer.StartDate;
    if (offer.EndDate) Data->EndTime = offer.EndDate;
}

int GrabBag::TimeLeft() const
{
    if (!Data || !Data->EndTime) return 0;
    // Clamped before the cast: a bag past its end gives 0, and a very distant end gives INT_MAX.
    return int(std::clamp<int64_t>(Data->EndTime->ToUnix() - TFUtils::ServerTimeUtc().ToUnix(), 0, INT_MAX));
}
