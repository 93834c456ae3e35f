#include "store/screen/shortage/NeededPurchase.h"

#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SceneFlowManager.h"
#include "engine/system/Clock.h"
#include "store/offers/ActiveOfferInfo.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "ui/stack/UIManager.h"

NeededPurchase::NeededPurchase(std::string id, int64_t amount, Callback<> then)
    : currency(std::move(id)),
      missing(amount),
      before(CurrencyOrToken(currency).Owned()),
      action(std::move(then)),
      m_vipLevel(PlayerInfoScript::Player().vipLevel())
{
}

bool NeededPurchase::IsCovered() const { return CurrencyOrToken(currency).Owned() - before >= missing; }

void NeededPurchase::Buy(const ActiveOfferInfo& offer, Callback<bool> done)
{
    LKIAPManager& store = *LKIAPManager::Instance();
    if (store.IsBusy() || !store.currentAltOfferID.empty()) return;
    m_done = std::move(done);
    if (offer.offerData->OfferType == OfferTypeEnum::AlternativeCurrency) {
        store.onCompletePurchaseAlternativeOfferCallback += Bind(this, &NeededPurchase::OnCurrencyPaid);
        return store.PurchaseAltOffer(offer.offerData);
    }
    if (!offer.storeData) return;
    store.Init();
    store.onPurchaseRequestComplete += Bind(this, &NeededPurchase::OnMoneyPaid);
    store.PurchaseProduct(offer.storeData->ProductID(), offer.storeData->ID, offer.offerData->IsCashOffer ? "" : offer.offerData->ID);
}

void NeededPurchase::OnMoneyPaid(PurchaseResult result)
{
    const Ptr<NeededPurchase> self = Self(this);
    LKIAPManager::Instance()->onPurchaseRequestComplete -= Bind(this, &NeededPurchase::OnMoneyPaid);
    OnBought(result == PurchaseResult::Succeeded);
}
void NeededPurchase::OnCurrencyPaid(bool success)
{
    const Ptr<NeededPurchase> self = Self(this);
    LKIAPManager::Instance()->onCompletePurchaseAlternativeOfferCallback -= Bind(this, &NeededPurchase::OnCurrencyPaid);
    OnBought(success);
}

void NeededPurchase::OnBought(bool success)
{
    std::exchange(m_done, nullptr)(success);
    if (success && IsCovered() && (alsoInBattle || !SceneFlowManager::InBattleScene())) RunOnceCelebrated();
}

static Routine RunAfterCelebration(Callback<> action, Callback<> next)
{
    constexpr double kLongestWait = 10; // it may never come
    const double end = Clock::Real() + kLongestWait;
    const auto isShown = [] { return bool(UIManager::Instance()->TryGetScreen<RewardController_r25>()); };
    co_await Until([&] { return isShown() || Clock::Real() > end; });
    co_await Until([&] { return !isShown(); });
    action();
    next();
}

void NeededPurchase::RunOnceCelebrated()
{
    if (PlayerInfoScript::Player().vipLevel() != m_vipLevel && BottomMenuController::HasInstance())
        return void(BottomMenuController::Instance()->StartRoutine(RunAfterCelebration(action, next)));
    RewardController_r25::Afterwards([first = action, then = next] {
        first();
        then();
    });
}
