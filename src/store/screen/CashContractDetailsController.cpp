#include "store/screen/CashContractDetailsController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/profile/LKCashContract.h"
#include "app/profile/LKCashContractOffers.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBagData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "store/offers/OffersData.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "ui/TemplateParts.h"

DESCRIBE(CashContractDetailsController::Panel) { FIELDS(title, words, items, earned) }
DESCRIBE(CashContractDetailsController)
{
    TEMPLATE("Prefabs/frontEnd_cash_contract_details");
    FIELDS(titleText, speech, bagsText, timerText, buyCostText, discountText, timerObject, buyButtonObject, discountTagObject,
        rewardTemplate, everyDrop, firstDrop, lastDrop)
    BUTTONS(OnClickBuy)
}

Routine CashContractDetailsController::PushRoutine(Ptr<ScreenInfo> info)
{
    m_mode = info->Get<ContractDetailPanelMode>("panel_mode");
    const Ptr<LKCashContract>& running = PlayerInfoScript::Player().CashContract;
    m_contract = info->TryGet<Ptr<CashContractData>>("contract_data");
    if (!m_contract && running) m_contract = running->data;
    m_onClick = info->TryGet<OfferConfirmCallback>("onclick");
    m_offer = info->TryGet<Ptr<OffersData>>("offer_data");
    m_product = nullptr;
    if (!m_contract) co_return;
    const bool isForSale = m_mode == ContractDetailPanelMode::Buy;
    Switch(buyButtonObject, isForSale);
    Switch(discountTagObject, isForSale && m_contract->IsReduced());
    Write(discountText, m_contract->DiscountText);
    Write(titleText, ZQXLocalization::Get(m_contract->ContractName));
    if (isForSale) {
        LKIAPManager::Instance()->onCurrencyRewarded += Bind(this, &CashContractDetailsController::OnCurrencyRewarded);
        const Ptr<StoreData> package = m_offer ? StoreDataManager::Instance().GetData(m_offer->hardCurrencyPackageID) : nullptr;
        if (package)
            LKIAPManager::Instance()->GetProductInfoWithCallback(
                package->ProductID(), Bind(this, &CashContractDetailsController::OnProduct));
    }
    const int64_t seconds = !isForSale                ? (running ? running->GetNextBagAvailableTime() : 0)
                            : m_contract->IsReduced() ? PlayerInfoScript::Player().ValidCashContractOffers->GetRenewalTimeLeft()
                                                      : 0;
    m_countdown = Countdown::Until(TFUtils::EpochTime() + seconds, Countdown::Source::ServerClock);
    Switch(timerObject, seconds > 0);
    ShowDrops();
    ShowSpeech();
    co_await UIScreen::PushRoutine(info);
}

Routine CashContractDetailsController::PopRoutine()
{
    if (LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onCurrencyRewarded -= Bind(this, &CashContractDetailsController::OnCurrencyRewarded);
    co_await UIScreen::PopRoutine();
}

// ---- The bags

void CashContractDetailsController::ShowItems(const Panel& panel, const char* title, const List<Ptr<RewardEntry>>& items)
{
    Write(panel.title, ZQXLocalization::Get(title));
    Empty(panel.items);
    for (const Ptr<RewardEntry>& item : items)
        Instantiate(rewardTemplate, panel.items)
            ->GetComponentBelow<RewardTileScript>(Inactive::Include)
            ->Populate(item, {.rootScale = 0.75f});
}

void CashContractDetailsController::ShowDrops()
{
    const int drops = m_contract->NumDrops();
    const Ptr<CashContractData::Reward> first = drops > 0 ? m_contract->RewardsSchedule.front() : nullptr;
    const Ptr<CashContractData::Reward> last = drops > 0 ? m_contract->RewardsSchedule.back() : nullptr;
    const std::string bag = first && first->BaseBagData ? ZQXLocalization::Get(first->BaseBagData->DisplayName) : "?";
    ShowItems(everyDrop, m_contract->TitleEveryDrop.c_str(), {});
    Write(everyDrop.words, Format(ZQXLocalization::Get(m_contract->DescriptionEveryDrop), drops, bag));
    ShowItems(firstDrop, m_contract->TitleFirstDrop.c_str(), first ? first->BonusItems : List<Ptr<RewardEntry>>());
    Write(firstDrop.words, ZQXLocalization::Get(m_contract->DescriptionFirstDrop));
    ShowItems(lastDrop, m_contract->TitleLastDrop.c_str(), last ? last->BonusItems : List<Ptr<RewardEntry>>());
    Write(lastDrop.words, ZQXLocalization::Get(m_contract->DescriptionLastDrop));

    const Ptr<LKCashContract>& running = PlayerInfoScript::Player().CashContract;
    const int claimed = m_mode == ContractDetailPanelMode::ShowActiveContract && running ? running->BagCountAlreadyClaimed : 0;
    Switch(firstDrop.earned, claimed > 0);
    Switch(lastDrop.earned, drops > 0 && claimed >= drops);
    Write(bagsText, m_mode == ContractDetailPanelMode::Buy ? Format(ZQXLocalization::Get(m_contract->TotalBagCountText), drops)
                                                           : Format(ZQXLocalization::Get(m_contract->DropReceivedText), claimed, drops));
}

void CashContractDetailsController::ShowSpeech()
{
    const int drops = m_contract->NumDrops();
    if (m_mode == ContractDetailPanelMode::Buy)
        return Write(
            speech, Format(ZQXLocalization::Get(m_contract->SpeechTextDescription), m_product ? m_product->priceFormatted : "", drops));
    const Ptr<LKCashContract>& running = PlayerInfoScript::Player().CashContract;
    const int claimed = running ? running->BagCountAlreadyClaimed : 0;
    Write(speech, claimed >= drops ? ZQXLocalization::Get(m_contract->SpeechTextFinal)
                                   : Format(ZQXLocalization::Get(m_contract->SpeechTextDropComing), claimed + 1));
}

void CashContractDetailsController::OnFrame()
{
    if (m_countdown.IsSet() && m_countdown.TakeNewSecond())
        Write(timerText, PlayerInfoScript::BuildSeasonDaysString(m_countdown.SecondsLeft()));
}

// ---- Buying

void CashContractDetailsController::OnProduct(const Ptr<ZQXIAPProduct>& product)
{
    m_product = product;
    Write(buyCostText, product ? product->priceFormatted : "");
    if (m_contract) ShowSpeech();
}

void CashContractDetailsController::OnClickBuy()
{
    if (m_product && m_onClick) m_onClick(true, m_offer);
}

// The contract begins at home.
void CashContractDetailsController::OnCurrencyRewarded(bool)
{
    PlayerInfoScript::Player().ValidCashContractOffers->RemoveOffersForOwnedTokens();
    BottomMenuController::Instance()->OnClickButton(MenuType::Main);
}
