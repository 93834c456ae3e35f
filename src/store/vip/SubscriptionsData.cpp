#include "store/vip/SubscriptionsData.h"

#include "engine/core/Format.h"

TABLE(SubscriptionsDataManager, "db_Subscriptions.json", TableFormat::OldJson)
COLUMNS(SubscriptionsData)
{
    COLUMN("OfferID", ID)
    COLUMN("HealthBoost", HealthBoost)
    COLUMN("VipPointBoost", VipPointBoost)
    COLUMN("AutoClearTicketAmount", AutoClearTicketAmount)
}

std::string SubscriptionsData::GetLogData() const
{
    return Format(
        "ID: {0} HealthBoost: {1} VipPointBoost: {2} AutoClearTicketAmount: {3}", ID, HealthBoost, VipPointBoost, AutoClearTicketAmount);
}

Ptr<SubscriptionsData> SubscriptionsDataManager::GetSubscriptionData() { return GetDatabase().Count() == 1 ? GetDatabase()[0] : nullptr; }
