// MainMenuController: the cash contract.
#include "app/home/MainMenuController.h"

#include "app/home/MainMenuStackRoot.h"
#include "app/home/SidebarContractButton.h"
#include "app/profile/LKCashContract.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagMode.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "store/purchase/CashContractData.h"
#include "store/purchase/StoreData.h"
#include "store/screen/StoreMain.h"
#include "store/StoreEvents.h"
#include "store/StoreRequests.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

// ---- A check by the server; whoever asked for it is told once when it is over

// At the start the home may stand there before the server's answers.
void MainMenuController::UpdateOffers()
{
    if (contractBagButton) contractBagButton->Refresh();
}

void MainMenuController::TriggerCashContractCheckFinishedCallback()
{
    UpdateOffers();
    std::exchange(CashContractCheckCallback, nullptr)();
}

UnsentRequest MainMenuController::CashContractCheck(Callback<> checked)
{
    CashContractCheckCallback = std::move(checked);
    return Multiplayer::GetPlayerCashContracts(Bind(this, &MainMenuController::CashContractCheckMessageCallback))->AlsoIfLost();
}

static bool s_isChecked = false;
static const OnReload s_reset([] { s_isChecked = false; });

void MainMenuController::FollowCashContracts(bool follows)
{
    const auto onCredited = [](MainMenuController& self, const std::string& id, const std::string&, const std::string&) {
        const Ptr<StoreData> package = StoreDataManager::Instance().GetData(id);
        if (package && CashContractDataManager::Instance().FindByCurrency(package->CurrencyConvertTo))
            self.CashContractCheck(nullptr)->Execute();
    };
    if (!follows) return void(ICMultiplayerEvent::onPurchaseCredited -= Bind(this, onCredited));
    ICMultiplayerEvent::onPurchaseCredited += Bind(this, onCredited);
    if (TutorialController::Instance() && TutorialController::IsFTUEComplete() && !std::exchange(s_isChecked, true))
        CashContractCheck(nullptr)->Execute();
}

void MainMenuController::CashContractCheckMessageCallback(bool success, const Value&)
{
    if (success) CashContractTryAutoConsumeToken();
    else TriggerCashContractCheckFinishedCallback();
}

// A token starts its contract by itself, unless one runs.
void MainMenuController::CashContractTryAutoConsumeToken()
{
    const Ptr<LKCashContract>& running = PlayerInfoScript::Player().CashContract;
    if (running && !running->IsContractFinished()) return TriggerCashContractCheckFinishedCallback();
    std::string withoutContract;
    for (const auto& [id, amount] : PlayerInfoScript::Resources().CurrencyInventory()) {
        const Ptr<CurrencyData> currency = amount > 0 ? CurrencyDataManager::Instance().GetData(id) : nullptr;
        if (!currency || currency->CurrencyCategory != CurrencyCategoryEnum::CashContractToken) continue;
        if (CashContractDataManager::Instance().FindByCurrency(id)) return ConsumeCashContractToken(id);
        if (withoutContract.empty()) withoutContract = id;
    }
    if (withoutContract.empty()) TriggerCashContractCheckFinishedCallback();
    else ConsumeCashContractToken(withoutContract); // the server may know better
}

void MainMenuController::ConsumeCashContractToken(const std::string& currency)
{
    const Ptr<TFServerOp> start =
        Multiplayer::StartCashContract(currency, Bind(this, &MainMenuController::ConsumeCashContractTokenMessageCallback));
    start->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(start);
}

// The purchase may have brought a VIP level, too. The box would lie above its celebration, and the way home would end it.
static Routine TellOfContract(std::string body)
{
    constexpr double kLongestWay = 5;
    const double end = Clock::Real() + kLongestWay;
    co_await Until([end] { return (MainMenuStackRoot::isTop() && UIManager::Instance()->IsIdle()) || Clock::Real() > end; });
    PlayerVipInfoManager::Instance()->CheckVipLevelUp();
    RewardController_r25::Afterwards(
        [body] { SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!CASH_CONTRACT_NEW_TITLE"), body); });
}

void MainMenuController::ConsumeCashContractTokenMessageCallback(bool success, const Value&)
{
    const Ptr<LKCashContract>& contract = PlayerInfoScript::Player().CashContract;
    if (success && contract && contract->data) {
        const std::string name = ZQXLocalization::Get(contract->data->ContractName);
        StartRoutine(TellOfContract(ZQXLocalization::FillTag("!!CASH_CONTRACT_NEW_BODY", "<contract_name>", name)));
    }
    TriggerCashContractCheckFinishedCallback();
}

// ---- The button: the next bag, what is still to come, or an offer

void MainMenuController::OnClickContractBag()
{
    const LKPlayerData& player = PlayerInfoScript::Player();
    const Ptr<LKCashContract>& contract = player.CashContract;
    if (contract && contract->IsBagReadyToOpen()) {
        const auto& schedule = contract->data->RewardsSchedule;
        const int next = contract->BagCountAlreadyClaimed;
        if (next < 0 || next >= schedule.Count() || !schedule[size_t(next)]) return;
        const Ptr<GrabBagInfo> bag = GrabBagInfo::OfAvailable(New<GrabBag>(schedule[size_t(next)]->BaseBagData, false));
        bag->GeneratePool(-1);
        UIManager::Instance()->QueuePush("frontEnd_grabBag",
            New<ScreenInfo>(ScreenInfo{{"grabbag", bag}, {"isTest", TestRevealContract}, {"grabbag_mode", GrabBagMode::CashContractBag}}));
    } else if (contract && !contract->IsContractFinished()) {
        UIManager::Instance()->QueuePush(
            "frontEnd_cash_contract_details", New<ScreenInfo>(ScreenInfo{{"panel_mode", ContractDetailPanelMode::ShowActiveContract}}));
    } else if (const Ptr<ContractOffer> offer = player.ValidCashContractOffers->FindAnyValidOffer()) {
        OpenContractBuyScreen(offer, &StoreMain::OfferConfirmModalCallback);
    }
}

void MainMenuController::OpenContractBuyScreen(const Ptr<ContractOffer>& offer, OfferConfirmCallback confirmed)
{
    if (const Ptr<OffersData> active = offer ? offer->findActiveOfferData() : nullptr)
        OpenContractBuyScreen(active, offer->contractData, std::move(confirmed));
}

void MainMenuController::OpenContractBuyScreen(const Ptr<OffersData>& offer, OfferConfirmCallback confirmed)
{
    if (offer) OpenContractBuyScreen(PlayerInfoScript::Player().ValidCashContractOffers->GetOffer(*offer), std::move(confirmed));
}

void MainMenuController::OpenContractBuyScreen(
    const Ptr<OffersData>& offer, const Ptr<CashContractData>& contract, OfferConfirmCallback confirmed)
{
    UIManager::Instance()->QueuePush(
        "frontEnd_cash_contract_details", New<ScreenInfo>(ScreenInfo{{"panel_mode", ContractDetailPanelMode::Buy},
                                              {"contract_data", contract}, {"offer_data", offer}, {"onclick", confirmed}}));
}
