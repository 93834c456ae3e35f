#include "store/purchase/PurchaseNews.h"

#include "app/home/MainMenuStackRoot.h"
#include "app/profile/SCSManager.h"
#include "app/startup/SceneFlowManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/StoreData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/reveal/RewardController_r25.h"
#include "ui/popups/Tell.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"

namespace {

using Rewards = List<Ptr<RewardEntry>>;

// A gift for the whole faction is worth a word.
bool IsGiftForFaction(const OffersData& offer)
{
    const Ref<AllianceManager> factions = AllianceManager::Instance();
    return factions && factions->PlayerAlliance && offer.gifts.Any([](const Ptr<RewardEntry>& gift) {
        return gift->GetItemType() == InventoryItemType::Currency && gift->itemID.find("FactionGift") != std::string::npos;
    });
}

// A contract says by itself what it brings, day by day.
bool IsContract(const Ptr<OffersData>& offer) { return offer && offer->OfferType == OfferTypeEnum::CashContract; }

Rewards WhatCame(const Ptr<StoreData>& package, const Ptr<OffersData>& offer)
{
    Rewards rewards;
    if (offer) {
        rewards = offer->bonuses;
        rewards.AddAll(offer->gifts);
    }
    if (package && package->CurrencyCountTo > 0) rewards.Add(New<RewardEntry>(package->CurrencyConvertTo, package->CurrencyCountTo));
    rewards.RemoveIf([](const Ptr<RewardEntry>& reward) { return !reward || !reward->ItemRewarded; });
    return rewards;
}

void TellInOneLine(const Rewards& rewards)
{
    List<std::string> lines;
    for (const Ptr<RewardEntry>& reward : rewards)
        lines.Add(ZQXLocalization::Fill("!!PURCHASE_AMOUNT", reward->Amount, reward->DisplayName()));
    Toast("!!PURCHASE_CAME", JoinTexts(lines, ", "));
}

// After a start the payment of the last run may be credited before there is a home to celebrate at.
Routine CelebrateAtHome(Rewards rewards, std::string offerId)
{
    co_await Until([] { return MainMenuStackRoot::isTop(); });
    RewardController_r25::Show("PurchaseOffer", rewards, offerId);
}

} // namespace

void PurchaseNews::TellCredited(const std::string& packageId, const std::string& offerId)
{
    const Ptr<OffersData> offer = OffersDataManager::Instance().GetData(offerId);
    if (IsContract(offer)) return;
    if (offer && offer->OfferType == OfferTypeEnum::StepUp) SCSManager::UpdateSegmenDataImmediately(nullptr, true);
    if (offer && IsGiftForFaction(*offer)) Toast("!!TOAST_FACTION_GIFT_SENT");
    const Rewards rewards = WhatCame(StoreDataManager::Instance().GetData(packageId), offer);
    if (rewards.empty()) return;
    const bool isMoreThanAPurse = offer && offer->bonuses.Count() + offer->gifts.Count() > 0;
    if (!isMoreThanAPurse || SceneFlowManager::InBattleScene()) TellInOneLine(rewards);
    else if (UIManager::HasInstance() && UIManager::Instance()->TopScreen()) RewardController_r25::Show("PurchaseOffer", rewards, offerId);
    else PlayerVipInfoManager::Instance()->StartRoutine(CelebrateAtHome(rewards, offerId));
}

void PurchaseNews::TellFailed(bool isPaid)
{
    ToastController::ShowInformationalToast(ZQXLocalization::Get(isPaid ? "!!PURCHASE_LATE" : "!!PURCHASE_FAILED"));
}
