#include "app/profile/LKCashContract.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "store/purchase/CashContractData.h"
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
    return std::max<int64_t>(0, int64_t(LastTimeClaimed) + int64_t(data->DropIntervalInHours * 60 * 60) - TFUtils::EpochTimeUint());
}
bool LKCashContract::IsBagReadyToOpen() const { return !IsContractFinished() && !GetNextBagAvailableTime(); }
void LKCashContract::OpenBag()
{
    if (!CheckBaseBagAvailability()) return;
    LastTimeClaimed = TFUtils::EpochTimeUint();
    ++BagCountAlreadyClaimed;
}
double LKCashContract::GetTimeSinceLastTimeClaimed() const { return double(int64_t(TFUtils::EpochTimeUint()) - LastTimeClaimed); }

bool LKCashContract::IsReadyToStartCashContract()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const bool isOneRunning = player.CashContract && !player.CashContract->IsContractFinished();
    return !isOneRunning && player.ValidCashContractOffers->RemoveOffersForOwnedTokens();
}
