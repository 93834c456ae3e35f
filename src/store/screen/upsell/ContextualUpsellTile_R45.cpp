#include "store/screen/upsell/ContextualUpsellTile_R45.h"

#include "app/assets/ZQXLODManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Routine.h"
#include "engine/render/Material.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconStore_R44.h"
#include "items/CurrencyData.h"
#include "items/posters/FoundInController_R57.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/offers/OfferContests.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/screen/ContextualUpsellPopupController_R45.h"
#include "store/screen/SubscriptionMarks.h"
#include "store/vip/VipUltil_R25.h"
#include "superstars/rows/PosterData.h"
#include "superstars/shards/ShardConversionPopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(ContextualUpsellTile_R45)
{
    FIELDS(nameText, priceText, buyImage, mainReward, otherRewards, rewardTemplate, buyColor, greyColor)
    OPTIONAL_FIELDS(descriptionText, shortDescriptionText, tagText, timerText, vipPointsText, stockText, formerPriceText,
        requirementButtonText, requirementText, frameBackground, headerImage, costIcon, vipLevelImage)
    OPTIONAL_FIELDS(timerGroup, vipPointsGroup, oneTimeBadge, stockGroup, requirementArea, vipLevelGroup, requirementButton, expandButton,
        collapseRow, expandedGroup, contestIconsPoint, subsMarks, contestIcons, particles, moreRewards, availableEffect)
    OPTIONAL_FIELDS(shakeTween, frameColors, headerColors, smallHeader)
    BUTTONS(OnTappedPurchaseOffer, OnTappedExpandView)
}

void ContextualUpsellTile_R45::Populate(const Ptr<ContextualUpsellData>& data, StoreOfferCallback callback)
{
    UpsellData = data;
    _offerInfo = data->offerInfo;
    _offer = data->OfferData();
    targetItem = data->TargetItem;
    _purchaseCallback = std::move(callback);
    tileIndex = data->CellIndex;
    isExpand = data->InExpandViewMode;
    OfferStatus = OffersManager::GetOfferTileStatus(_offerInfo);
    m_package = StoreDataManager::Instance().GetData(_offer->hardCurrencyPackageID);
    _listRewards = _offer->bonuses;
    _listRewards.AddAll(_offer->gifts);
    shouldAddCurrencyCountTo = false;
    const Ptr<CurrencyData>& currency = targetItem->currencyData;
    const Ptr<CurrencyData> other = currency ? currency->AlternateCurrency() : nullptr;
    if (currency && m_package && (m_package->CurrencyConvertTo == currency->ID || (other && m_package->CurrencyConvertTo == other->ID))) {
        const auto isSame = [&](const Ptr<RewardEntry>& reward) { return reward->itemID == m_package->CurrencyConvertTo; };
        shouldAddCurrencyCountTo = _listRewards.Any(isSame);
        if (!shouldAddCurrencyCountTo) _listRewards.Add(New<RewardEntry>(m_package->CurrencyConvertTo, m_package->CurrencyCountTo));
    }
    Fill();
}

void ContextualUpsellTile_R45::Fill()
{
    ShowFrame();
    Write(nameText, _offer->StoreItemName());
    for (const Ref<Text>& text : {descriptionText, shortDescriptionText}) Write(text, _offer->Description());
    const int points = _offerInfo->storeData ? _offerInfo->storeData->VipPoint : 0;
    Switch(vipPointsGroup, points > 0);
    Write(vipPointsText, Grouped(points));
    ShowRequirement();
    ShowItems();
    ShowStock();
    ShowPrice();
    ShowContests();
    ShowLayout();
    UpdateCountdownText();
    FixBugOverflowOnLowHD(GetObject());
    CheckVisibleParticleEffect();
}

// ---- Its frame: the first offers shine

template <class T>
static T AtOrLast(const List<T>& values, int index)
{
    return values.empty() ? T() : values[size_t(std::min(index, values.Count() - 1))];
}

void ContextualUpsellTile_R45::ShowFrame()
{
    const Ptr<OfferDisplayData> display = _offer->StoreOfferDisplayData();
    const std::string tag = display && !display->OfferBadgeText.empty() ? ZQXLocalization::Get(display->OfferBadgeText) : "";
    Switch(headerImage, !tag.empty());
    Switch(smallHeader, tag.empty() && tileIndex == 0);
    Write(tagText, tag);
    if (headerImage && !headerColors.empty()) headerImage->SetColor(AtOrLast(headerColors, tileIndex));
    if (frameColors.empty()) return;
    if (frameBackground) frameBackground->SetColor(AtOrLast(frameColors, tileIndex));
}

void ContextualUpsellTile_R45::FixBugOverflowOnLowHD(SceneObject& root)
{
    if (!ZQXLODManager::IsLowEndDevice()) return;
    Ptr<Material> plain;
    for (const Ref<Graphic>& graphic : root.GetComponentsBelow<Graphic>(Inactive::Include)) {
        if (!graphic->GetMaterial() || graphic->GetMaterial()->GetName() != "FastUI") continue;
        if (!plain) plain = New<Material>("UI/Default", Shader::Find("UI/Default"));
        graphic->SetMaterial(plain);
    }
}

void ContextualUpsellTile_R45::CheckVisibleParticleEffect()
{
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    const bool isSeen =
        As<ContextualUpsellPopupController_R45>(top) || As<ShardConversionPopupController>(top) || As<FoundInController_R57>(top);
    for (const Ref<SceneObject>& effect : particles) Switch(effect, isSeen);
}

// ---- What the player needs for it

void ContextualUpsellTile_R45::ShowRequirement()
{
    constexpr float kBuyWidth = 200, kNarrowBuyWidth = 150;
    const bool wantsSubscription = _offer->HaveSubsReq(), wantsVip = !wantsSubscription && _offer->VipReq > 0;
    Switch(requirementArea, wantsSubscription || wantsVip);
    Switch(subsMarks, wantsSubscription);
    Switch(vipLevelGroup, wantsVip);
    if (wantsSubscription && subsMarks) subsMarks->Populate(_offer->ListSubsReq);
    if (wantsVip) VipUltil_R25::SetVipLevelNumber(vipLevelImage, _offer->VipReq);
    isMeetRequired = _offer->IsPassSubsAndVipRequirement();
    std::string text;
    if (wantsSubscription) text = ZQXLocalization::Get("!!R45_JOIN_SUBSCRIPTION_PACKAGE_REQ");
    else if (wantsVip && isMeetRequired) text = ZQXLocalization::Get("!!R37_OFFER_POPUP_VIP");
    else if (wantsVip && PlayerInfoScript::Player().isVIPActive())
        text = ZQXLocalization::Fill("!!R37_OFFER_POPUP_NOT_MEET_VIP_REQUIRE", _offer->VipReq);
    else if (wantsVip) text = ZQXLocalization::Get("!!R37_OFFER_POPUP_NOT_ACTIVE_VIP");
    Write(requirementText, text);
    Write(requirementButtonText, ZQXLocalization::Get("!!R45_GET_VIP"));
    Switch(requirementButton, !isMeetRequired);
    Switch(availableEffect, isMeetRequired);
    buyImage->SetColor(isMeetRequired ? buyColor : greyColor);
    if (const Ref<LayoutElement> button = buyImage->GetComponent<LayoutElement>())
        button->SetPreferredWidth(isMeetRequired ? kBuyWidth : kNarrowBuyWidth);
}

// ---- What it brings

Ptr<RewardEntry> ContextualUpsellTile_R45::TakeSoughtReward()
{
    const Ptr<CurrencyData> other = targetItem->currencyData ? targetItem->currencyData->AlternateCurrency() : nullptr;
    Ptr<RewardEntry> found = _listRewards.Find([&](const Ptr<RewardEntry>& reward) { return targetItem->IsGivenBy(*reward); });
    if (!found && other) found = _listRewards.Find([&](const Ptr<RewardEntry>& reward) { return reward->itemID == other->ID; });
    if (found) _listRewards.Remove(found);
    return found;
}

int ContextualUpsellTile_R45::AmountOf(const RewardEntry& reward) const
{
    const int each = reward.IsTPPoster() ? reward.ItemRewarded->Poster->TrainingPoint() : 1;
    const bool isOfPackage = shouldAddCurrencyCountTo && reward.itemID == m_package->CurrencyConvertTo;
    return reward.Amount * each + (isOfPackage ? m_package->CurrencyCountTo : 0);
}

void ContextualUpsellTile_R45::Show(const Ref<RewardTileScript>& tile, const Ptr<RewardEntry>& reward, float scale) const
{
    tile->NotUsePosterDetail = true;
    tile->Populate(reward, {.rootScale = scale});
    tile->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(AmountOf(*reward)));
    Write(tile->TPAmount, "");
}

void ContextualUpsellTile_R45::ShowItems()
{
    constexpr int kInFirstRow = 4;
    constexpr float kOtherScale = 0.8f;
    const Ptr<RewardEntry> sought = TakeSoughtReward();
    Switch(mainReward, bool(sought));
    if (sought) Show(mainReward, sought, 1);
    Empty(otherRewards);
    Empty(moreRewards);
    _listRewardTileScripts.clear();
    _listRewards.RemoveIf([](const Ptr<RewardEntry>& reward) { return reward->Amount <= 0 || !reward->ItemRewarded; });
    for (int i = 0; i < _listRewards.Count(); ++i) {
        const Ref<SceneObject>& place = i < kInFirstRow || !moreRewards ? otherRewards : moreRewards;
        _listRewardTileScripts.Add(Instantiate(rewardTemplate, place)->GetComponentBelow<RewardTileScript>(Inactive::Include));
        Show(_listRewardTileScripts.back(), _listRewards[size_t(i)], kOtherScale);
    }
}

void ContextualUpsellTile_R45::ShowStock()
{
    const int stock = _offer->Stock(), all = _offer->StockMax;
    Switch(oneTimeBadge, _offer->ShowStock && (all == 1 || (all >= 1 && stock == 1)));
    Switch(stockGroup, _offer->ShowStock && all > 1 && stock > 1);
    Write(stockText, Format("{0}/{1}", std::min(stock, all), all));
}

// ---- What it costs

void ContextualUpsellTile_R45::ShowPrice()
{
    const bool isForMoney = _offer->OfferType != OfferTypeEnum::AlternativeCurrency && _offer->OfferType != OfferTypeEnum::None;
    const bool isFree = !isForMoney && _offer->AlternativeCostAmount < 1;
    const OffersData::Price price =
        isForMoney && !UpsellData->IAPProduct ? OffersData::Price() : _offer->GetOfferPrice(UpsellData->IAPProduct);
    Switch(formerPriceText, !price.before.empty());
    Write(formerPriceText, price.before);
    Write(priceText, isFree ? ZQXLocalization::Get("!!FREE") : price.now);
    CurrencyOrToken(isFree ? "" : _offer->AlternativeCostID).ShowIcon(costIcon);
    if (isForMoney) OpenPayments::Follow(this, &ContextualUpsellTile_R45::ShowPrice);
}

void ContextualUpsellTile_R45::ShowContests()
{
    const List<Ptr<RBEEventData>> contests = ContestsOf({_offer});
    Switch(contestIconsPoint, !contests.empty());
    if (contestIcons && !contests.empty()) contestIcons->Populate(contests, false, UICSSIconLocation::ContextualUpsell);
}

// ---- Small or large

void ContextualUpsellTile_R45::ShowLayout()
{
    const int others = _listRewards.Count();
    Switch(shortDescriptionText, others < 2 && !isExpand);
    Switch(descriptionText, isExpand);
    Switch(expandedGroup, isExpand);
    Switch(collapseRow, isExpand);
    Switch(expandButton, others > 3 && !isExpand);
    if (_listRewardTileScripts.Count() > 3) Switch(_listRewardTileScripts[3], isExpand);
}

// ---- How long it stays

void ContextualUpsellTile_R45::UpdateCountdownText()
{
    const int64_t left = _offer->GetTimeLeftInSec();
    hasTimeLimit = !_offer->IsNested && _offerInfo->EndDate() && left >= 0;
    Switch(timerGroup, hasTimeLimit && OffersData::ShowsTimer(left));
    Write(timerText, PlayerInfoScript::BuildSeasonDaysString(left));
}

void ContextualUpsellTile_R45::OnFrame()
{
    constexpr double kInterval = 1;
    if (!hasTimeLimit || Clock::Real() < m_nextTick) return;
    m_nextTick = Clock::Real() + kInterval;
    UpdateCountdownText();
    if (hasTimeLimit || _offer->IsCashOffer || _offer->IsCoinOffer) return;               // those stay on offer
    if (UpsellData->ParentUpsellPopup) UpsellData->ParentUpsellPopup->PopulateData(true); // it is over, once
}
