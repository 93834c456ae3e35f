#include "app/profile/LKCashContract.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Numbers.h"
#include "store/purchase/CashContractData.h"
#include "store/purchase/StoreData.h"
#include "store/StoreReports.h"
#include "tutorial/TutorialController.h"

LKCashContract::LKCashContract(std::string_view contractId)
    : CashContractID(contractId), data(CashContractDataManager::Instance().GetData(contractId))
{
}
LKCashContract::LKCashContract(Ptr<CashContractData> row) : CashContractID(row->ID), data(std::move(row)) {}

bool LKCashContract::IsContractFinished() const
{
    return !isActive || BagCountAlreadyClaimed >= (data ? data->RewardsSchedule.Count() : 0);
}
bool LKCashContract::CheckBaseBagAvailability() const { return TutorialController::IsFTUEComplete() && data && !IsContractFinished(); }
int64_t LKCashContract::GetNextBagAvailableTime() const
{
    if (!data || IsContractFinished() || !LastTimeClaimed) return 0;
    return std::max<int64_t>(0, int64_t(NextBagSince()) - TFUtils::EpochTimeUint());
}
bool LKCashContract::IsBagReadyToOpen() const { return !IsContractFinished() && !GetNextBagAvailableTime(); }
void LKCashContract::OpenBag()
{
    if (!CheckBaseBagAvailability()) return;
    LastTimeClaimed = TFUtils::EpochTimeUint();
    ++BagCountAlreadyClaimed;
}
double LKCashContract::GetTimeSinceLastTimeClaimed() const { return double(int64_t(TFUtils::EpochTimeUint()) - LastTimeClaimed); }

uint32_t LKCashContract::NextBagSince() const
{
    return data && LastTimeClaimed ? LastTimeClaimed + Saturate<uint32_t>(data->DropIntervalInHours * 60 * 60) : 0;
}

void LKCashContract::ReportClaim(uint32_t bagSince)
{
    const Ptr<LKCashContract>& contract = PlayerInfoScript::Player().CashContract;
    const Ptr<CashContractData> row = contract ? contract->data : nullptr;
    if (!row) return LKAnalyticsManager::TrackCashContractClaim("", 0, 0, 0, 0);
    const Ptr<StoreData> package = StoreDataManager::Instance().Find(
        [&](const StoreData& sold) { return !row->Currency.empty() && sold.CurrencyConvertTo == row->Currency; });
    LKAnalyticsManager::TrackCashContractClaim(package ? package->ID : "", bagSince ? int64_t(TFUtils::EpochTimeUint()) - bagSince : 0,
        contract->GetNextBagAvailableTime(), contract->BagCountAlreadyClaimed, row->NumDrops());
}

bool LKCashContract::IsReadyToStartCashContract()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const bool isOneRunning = player.CashContract && !player.CashContract->IsContractFinished();
    return !isOneRunning && player.ValidCashContractOffers->RemoveOffersForOwnedTokens();
}
