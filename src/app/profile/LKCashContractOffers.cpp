#include "app/profile/LKCashContractOffers.h"

#include "app/home/MainMenuController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/SCSUserAttributes.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "items/CurrencyData.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/CashContractData.h"
#include "store/purchase/StoreData.h"

#include <limits>

void ContractOffer::populateRelatedData()
{
    storeData.clear();
    contractData = CashContractDataManager::Instance().GetData(contractId);
    if (!contractData || contractData->Currency.empty()) return;
    for (const Ptr<StoreData>& row : StoreDataManager::Instance().GetDatabase())
        if (row->CurrencyConvertTo == contractData->Currency) storeData.Add(row);
}

List<Ptr<OffersData>> ContractOffer::findRelatedOffers() const
{
    List<Ptr<OffersData>> offers;
    for (const Ptr<StoreData>& row : storeData)
        for (const Ptr<OffersData>& offer : OffersDataManager::Instance().GetDatabase())
            if (offer->OfferType == OfferTypeEnum::CashContract && offer->hardCurrencyPackageID == row->ID && !offers.Contains(offer))
                offers.Add(offer);
    return offers;
}

Ptr<OffersData> ContractOffer::findActiveOfferData() const
{
    const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance();
    if (GetTimeLeft() < 1 || !session || !session->SCSUserAttributes) return nullptr;
    return findRelatedOffers().Find(
        [&](const Ptr<OffersData>& offer) { return offer->IsActive() && session->SCSUserAttributes->OfferIDs.Contains(offer->ID); });
}

int ContractOffer::GetTimeLeft() const
{
    return expireTime ? int(std::max<int64_t>(0, int64_t(expireTime) - TFUtils::EpochTimeUint())) : std::numeric_limits<int>::max();
}

void LKCashContractOffers::SyncData(const Value& offers)
{
    const List<Ptr<ContractOffer>> before = std::exchange(validOffers, {});
    for (const auto& [id, record] : offers.Map()) {
        auto offer = New<ContractOffer>();
        offer->contractId = id;
        offer->isRenewal = TFUtils::LoadBool(record, "renewal", false);
        offer->expireTime = TFUtils::LoadUint(record, "expires", 0);
        offer->populateRelatedData();
        validOffers.Add(offer);
    }
    RemoveOffersForOwnedTokens();
    std::stable_partition(validOffers.begin(), validOffers.end(), [](const Ptr<ContractOffer>& offer) { return offer->isRenewal; });

    const bool isNew = before.size() != validOffers.size() || validOffers.Any([&](const Ptr<ContractOffer>& offer) {
        return !before.Any([&](const Ptr<ContractOffer>& known) { return known->contractId == offer->contractId; });
    });
    if (isNew && MainMenuController::HasInstance()) MainMenuController::Instance()->UpdateOffers();
}

bool LKCashContractOffers::RemoveOffersForOwnedTokens()
{
    for (const auto& [id, amount] : PlayerInfoScript::Resources().CurrencyInventory()) {
        if (amount < 1) continue;
        Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id);
        if (!currency || currency->CurrencyCategory != CurrencyCategoryEnum::CashContractToken) continue;
        ClearOffers();
        return true;
    }
    return false;
}

bool LKCashContractOffers::RemoveExpiredOffers()
{
    return validOffers.RemoveIf(
        [](const Ptr<ContractOffer>& offer) { return offer->expireTime && offer->expireTime < TFUtils::EpochTimeUint(); });
}

bool LKCashContractOffers::IsOfferValid(const OffersData& offer) const
{
    if (offer.OfferType != OfferTypeEnum::CashContract) return true;
    Ptr<ContractOffer> contract = GetOffer(offer);
    return contract && contract->GetTimeLeft() > 0;
}
Ptr<ContractOffer> LKCashContractOffers::GetOffer(const OffersData& offer) const
{
    return validOffers.Find([&](const Ptr<ContractOffer>& contract) {
        return contract->storeData.Any([&](const Ptr<StoreData>& row) { return row->ID == offer.hardCurrencyPackageID; });
    });
}
Ptr<ContractOffer> LKCashContractOffers::GetOffer(std::string_view contractId) const
{
    return validOffers.Find([&](const Ptr<ContractOffer>& contract) { return contract->contractId == contractId; });
}
Ptr<ContractOffer> LKCashContractOffers::FindRenewalOffer() const
{
    return validOffers.Find([](const Ptr<ContractOffer>& contract) { return contract->isRenewal && contract->GetTimeLeft() > 0; });
}
Ptr<ContractOffer> LKCashContractOffers::FindAnyValidOffer() const
{
    return validOffers.Find([](const Ptr<ContractOffer>& contract) { return bool(contract->findActiveOfferData()); });
}
int LKCashContractOffers::GetRenewalTimeLeft() const
{
    Ptr<ContractOffer> renewal = FindRenewalOffer();
    return renewal ? renewal->GetTimeLeft() : 0;
}
