// HomeOffersPopupController: what an offer brings and costs.
#include "app/assets/ZQXResourceManager.h"
#include "core/ZQXLocalization.h"
#include "engine/core/DelayedCalls.h"
#include "engine/core/Sort.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/HomeOffersPopupController.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/Percent.h"

// How the rewards stand out.
enum HomeOfferLayout { kThree = 1, kSuperstar, kPicture, kOne };

// ---- Rewards

HomeOffersPopupController::Arrangement HomeOffersPopupController::Arrange(
    const List<Ptr<RewardEntry>>& rewards, const List<int>& priorities, int layout)
{
    List<std::pair<int, Ptr<RewardEntry>>> sorted;
    for (int i = 0; i < rewards.Count(); ++i) // without a priority of their own they stay in their order
        sorted.Add({i < priorities.Count() ? priorities[size_t(i)] : -i, rewards[size_t(i)]});
    StableSort(sorted, [](const auto& a, const auto& b) { return a.first > b.first; });
    Arrangement arrangement;
    Ptr<RewardEntry>* const places[] = {&arrangement.big, &arrangement.left, &arrangement.right};
    const int large = layout == kPicture ? 0 : layout == kOne ? 1 : 3;
    for (int i = 0; i < sorted.Count(); ++i) {
        if (i < large) *places[i] = sorted[size_t(i)].second;
        else arrangement.others.Add(sorted[size_t(i)].second);
    }
    return arrangement;
}

void HomeOffersPopupController::ShowLarge(const Ref<RewardTileScript>& tile, const Ptr<RewardEntry>& reward, float scale) const
{
    Switch(tile->GetObject().GetParent(), bool(reward)); // with its place: the others stand in the middle
    if (!reward) return;
    tile->Populate(reward, {.rootScale = scale});
    tile->UpdateNewVFX();
}

void HomeOffersPopupController::SetupOfferRewards()
{
    constexpr int kMostTiles = 10;
    constexpr float kScale = 0.6f;
    const int layout = currentOffer && currentOffer->TypeOfLayout > 0 ? currentOffer->TypeOfLayout : kThree;
    const Arrangement rewards = Arrange(offersData->bonuses, currentOffer ? currentOffer->PriorityItem : List<int>(), layout);
    ShowLarge(emphasizedBigItems, rewards.big, layout == kSuperstar ? 1.5f : 1.2f);
    ShowLarge(emphasizedItemsLeft, rewards.left, layout == kSuperstar ? 1.1f : 1);
    ShowLarge(emphasizedItemsRight, rewards.right, layout == kSuperstar ? 1.1f : 1);
    Switch(emphasizedBigItems->GetObject().GetParent()->GetParent(), bool(rewards.big)); // no gap where their row would be
    Switch(ImgNoEmphasized, layout == kPicture);
    if (layout == kPicture && ImgNoEmphasized && currentOffer)
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(currentOffer->LoadItem, ImgNoEmphasized);
    Switch(objInfor, layout != kPicture);
    Write(txtNameLayoutSS, offersData->StoreItemName());
    Write(txtDescLayoutSS, currentOffer ? currentOffer->Desc() : offersData->StoreItemDescription());

    Empty(mItemsContainer);
    const int count = layout == kPicture ? 0 : rewards.others.Count(); // the picture shows them
    Switch(mItemsContainer, count > 0);
    for (int i = 0; i < std::min(count, kMostTiles); ++i) {
        if (count > kMostTiles && i == kMostTiles - 1 && moreTemplate) { // the last place counts the rest
            const Ref<SceneObject> more = Instantiate(moreTemplate, mItemsContainer);
            Write(more->GetComponentBelow<Text>(Inactive::Include), ZQXLocalization::Fill("!!R54_OFFER_MORE_TEXT", count - i));
            break;
        }
        const auto tile = Instantiate(itemTemplate, mItemsContainer)->GetComponentBelow<RewardTileScript>(Inactive::Include);
        tile->Populate(rewards.others[size_t(i)], {.rootScale = kScale});
    }
    constexpr float kEffectDelay = 1;
    for (const Ref<SceneObject>& effect : vfxOffers) Switch(effect, false);
    Invoke(this, "UpdateVfx", kEffectDelay);
}

void HomeOffersPopupController::UpdateVfx()
{
    static constexpr std::string_view kEffects[] = {"FireWork", "Ray", "MultiBurst", "GoldDust"};
    for (int i = 0; i < std::min(vfxOffers.Count(), int(std::size(kEffects))); ++i)
        if (confirmModalOpen && currentOffer && currentOffer->VFX == kEffects[i]) Switch(vfxOffers[size_t(i)], true);
}

void HomeOffersPopupController::ShowStock()
{
    Switch(mStockLbl, offersData->ShowStock);
    Write(mStockLbl, offersData->StockMax == 1
                         ? ZQXLocalization::Get("!!STORE_ONE_TIME")
                         : Format("{0}: {1}/{2}", ZQXLocalization::Get("!!R45_IN_STOCK_TEXT"), offersData->Stock(), offersData->StockMax));
}

// ---- Prices

void HomeOffersPopupController::SetupPrizeLabel()
{
    const bool isFree = offersData->IsFreeOffer(), isForMoney = offersData->OfferType != OfferTypeEnum::AlternativeCurrency && !isFree;
    CurrencyOrToken(isFree ? "" : offersData->AlternativeCostID).ShowIcon(mPrizeImg);
    objButtonBuy->SetTag(isFree ? "" : "Costs");
    Write(mPrizeLbl, isFree ? ZQXLocalization::Get("!!BUTTON_CLAIM") : offersData->GetOfferPrice(iapProduct).now);
    UpdateExtraValue();
    const Ptr<StoreData> package =
        isForMoney && !iapProduct ? StoreDataManager::Instance().GetData(offersData->hardCurrencyPackageID) : nullptr;
    if (package)
        LKIAPManager::Instance()->GetProductInfoWithCallback(
            package->ProductID(), Bind(this, &HomeOffersPopupController::GetProductInfoCallback));
}

void HomeOffersPopupController::GetProductInfoCallback(const Ptr<ZQXIAPProduct>& product)
{
    const Ptr<StoreData> package = offersData ? StoreDataManager::Instance().GetData(offersData->hardCurrencyPackageID) : nullptr;
    if (!product || !package || package->ProductID() != product->productId) return; // of an offer that has gone meanwhile
    iapProduct = product;
    Write(mPrizeLbl, product->priceFormatted);
    UpdateExtraValue();
}

// Either how much more it is worth, or what it cost before.
void HomeOffersPopupController::UpdateExtraValue()
{
    const int percent = currentOffer ? currentOffer->ExtraValue : 0;
    const std::string before = offersData->IsFreeOffer() ? "" : offersData->GetOfferPrice(iapProduct).before;
    Switch(objExtraValue, percent > 0);
    Write(extraValue, Grouped(percent) + PercentSign());
    Switch(objDiscount, percent <= 0 && !before.empty());
    Write(txtDiscount, before);
}
