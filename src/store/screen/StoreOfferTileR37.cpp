#include "store/screen/StoreOfferTileR37.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Text.h"
#include "engine/render/Material.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "events/contests/superstars/UICSSBonusIconStore_R44.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "items/AsReceived.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/offers/OfferContests.h"
#include "store/offers/OffersDataManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/screen/layout/StoreOfferLayoutR37.h"
#include "store/screen/NestedOfferController.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreMain.h"
#include "store/screen/SubscriptionMarks.h"
#include "store/vip/SubscriptionGroupData.h"
#include "store/vip/VipPointVipUpTimePanelController_r25.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(StoreOfferTileR37)
{
    FIELDS(mainGroup, mainButton, offerTitleText, purchasedText)
    OPTIONAL_FIELDS(limitCountText, timerText, priceText, priceDiscoutText, offerBadgeText, requirementText, mainBGImage, currencyIcon,
        purchasedMask, priceGroup, timerGroup, bestValueBadge, m_BadgeGroup, subVipGroup, emptyGroup, rewardsParent, rewardTemplate,
        rewardCount, rewardScale, listLayoutOfBanner, claimedTween)
    OPTIONAL_FIELDS(badgeText, glowFx, vipLevelImage, subsGroup, bonusIconStore, vipBonus, claimedSound)
    BUTTONS(OnClickOffer)
}

void StoreOfferTileR37::Populate(const Ptr<StoreRowData>& row, StoreOfferCallback process, StoreRowOptions options)
{
    Populate(row->offerInfo, std::move(process), options.isFromStore);
}

void StoreOfferTileR37::Populate(const Ptr<ActiveOfferInfo>& offer, StoreOfferCallback process, bool fromStore)
{
    if (isNestedViewing) return; // it stands in a popup, and the list may be filled again below
    offerInfo = offer;
    m_process = std::move(process);
    OfferStatus = OffersManager::GetOfferTileStatus(offer);
    ShowStatus();
    const Ptr<OffersData> data = offer ? offer->offerData : nullptr;
    const bool paysAtOnce = data && data->IsCashOffer && offer->storeData; // others open a page or ask first
    mainButton->GetObject().SetTag(paysAtOnce ? "Costs" : "");
    const bool isInStore = fromStore || As<NestedOfferController>(UIManager::Instance()->TopScreen());
    Switch(m_BadgeGroup, isInStore && data && !offer->PlayerSeen_Cache && (IsBuyable() || OfferStatus == OfferTileStatus::Nested));
    if (offer) Write(badgeText, ZQXLocalization::Get(offer->IsFreeOffer() ? "!!R37_FREE" : "!!PERK_STATUS_NEW"));
    if (isInStore && data && !data->PlayerSeen() && StoreMain::HasInstance()) StoreMain::Instance()->OnPlayerSeenOffer(data, true);
}

// ---- What it shows

void StoreOfferTileR37::ShowStatus()
{
    m_hasTimer = false;
    mainButton->SetInteractable(OfferStatus != OfferTileStatus::Empty);
    for (const Ref<SceneObject>& part : {priceGroup, timerGroup, bestValueBadge, subVipGroup, glowFx}) Switch(part, false);
    Switch(bonusIconStore, false);
    Switch(vipBonus, false);
    for (const Ref<Text>& text : {purchasedText, priceDiscoutText}) Switch(text, false);
    Switch(emptyGroup, OfferStatus == OfferTileStatus::Empty);
    DisableItem(false);
    if (OfferStatus == OfferTileStatus::Empty) {
        offerInfo = nullptr;
        Empty(rewardsParent);
        for (const Ref<Text>& text : {offerTitleText, limitCountText}) Write(text, "");
        return Switch(mainGroup, false);
    }
    Switch(mainGroup, true);
    ShowTexts();
    ShowArt();
    ShowRequirement();
    ShowCountdown();
    switch (OfferStatus) {
    case OfferTileStatus::Purchased: return Grey("!!R37_PURCHASED");
    case OfferTileStatus::Claimed: return Grey("!!R37_CLAMED");
    case OfferTileStatus::Expired: return;
    case OfferTileStatus::Nested:
        Switch(purchasedText, true);
        Write(purchasedText, ZQXLocalization::Get("!!R37_TAP_TO_VIEW"));
        break;
    default: ShowPrice();
    }
    ShowContests();
}

void StoreOfferTileR37::ShowContests()
{
    if (!bonusIconStore) return;
    List<Ptr<OffersData>> offers;
    if (offerInfo->offerData) offers.Add(offerInfo->offerData);
    if (offerInfo->IsNested() && StoreMain::HasInstance()) {
        offers.clear();
        for (const Ptr<ActiveOfferInfo>& child : StoreMain::Instance()->GetOfferListOffComboOrNested(offerInfo, true))
            if (child->offerData) offers.Add(child->offerData);
    }
    const List<Ptr<RBEEventData>> contests =
        offerInfo->bagInfo ? CSSManager_R44::GetRBEEventsForCSS(offerInfo->bagInfo->data()) : ContestsOf(offers);
    Switch(bonusIconStore, !contests.empty());
    if (!contests.empty()) bonusIconStore->Populate(contests, false, UICSSIconLocation::LootStore);
}

void StoreOfferTileR37::ShowTexts()
{
    const Ptr<OffersData>& offer = offerInfo->offerData;
    const Ptr<GrabBagInfo>& bag = offerInfo->bagInfo;
    Write(offerTitleText, ToUpper(offer ? offer->StoreItemName() : ZQXLocalization::Get(bag->data()->DisplayName)));
    const int left = offerInfo->Stock(), all = offer ? offer->StockMax : bag->maxCount();
    const bool isCounted = offer ? offer->ShowStock && !offer->HoldsOthers() : all > 0;
    Write(limitCountText, !isCounted  ? ""
                          : left == 1 ? ZQXLocalization::Get("!!STORE_ONE_TIME")
                                      : ZQXLocalization::Fill("!!R37_STOCK_LIMIT", left, std::max(left, all)));
}

void StoreOfferTileR37::ShowArt()
{
    const Ptr<OfferDisplayData> display = offerInfo->Display();
    const bool hasBadge = display && !display->OfferBadgeText.empty();
    Switch(bestValueBadge, hasBadge);
    Switch(glowFx, display && display->EnableGlowEffect);
    if (hasBadge) Write(offerBadgeText, ZQXLocalization::Get(display->OfferBadgeText));
    const Ptr<GrabBagInfo>& bag = offerInfo->bagInfo;
    const std::string picture = display ? display->OfferBackgroundImage : bag ? bag->data()->BagTextureStore : "";
    const bool isAlone = display && display->DisplayType == OfferDisplayType::JustBG;
    Ref<StoreOfferLayoutR37> layout;
    for (const Ref<StoreOfferLayoutR37>& each : listLayoutOfBanner) {
        const bool fits = !layout && display && each->Fits(*display);
        Switch(each, fits);
        if (fits) layout = each;
    }
    // Words beside the items need the picture's place. A small tile without items shows its reward there.
    const bool hasPlace = layout ? !layout->textBonus : isAlone || rewardCount > 1;
    Switch(mainBGImage, !picture.empty() && hasPlace);
    if (mainBGImage && !picture.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(picture, mainBGImage);

    List<Ptr<RewardEntry>> rewards;
    if (offerInfo->offerData) {
        rewards.AddAll(offerInfo->offerData->bonuses);
        rewards.AddAll(offerInfo->offerData->gifts);
        const bool isContract = offerInfo->offerData->OfferType == OfferTypeEnum::CashContract; // pays with a token that nobody sees
        if (const Ptr<StoreData>& package = offerInfo->storeData; package && package->CurrencyCountTo > 0 && !isContract)
            rewards.Add(New<RewardEntry>(package->CurrencyConvertTo, package->CurrencyCountTo));
    }
    constexpr int kGlimpse = 4; // of what an offer holds that opens others
    if (offerInfo->IsNested() && StoreMain::HasInstance())
        for (const Ptr<ActiveOfferInfo>& child : StoreMain::Instance()->GetOfferListOffComboOrNested(offerInfo, true))
            if (child->offerData && !child->offerData->bonuses.empty() && rewards.Count() < kGlimpse)
                rewards.Add(child->offerData->bonuses.front());
    Empty(rewardsParent);
    if (layout) return layout->Populate(*display, rewards.Count());
    if (isAlone || !rewardsParent || !rewardTemplate) return;
    if (offerInfo->bagInfo) { // a bag is shown as its token would be
        if (const Ref<SceneObject> tile = Instantiate(rewardTemplate, rewardsParent))
            if (const Ref<RewardTileScript> face = tile->GetComponentBelow<RewardTileScript>(Inactive::Include))
                ZQXResourceManager::LoadOnDemandLooseTextureToImage(offerInfo->bagInfo->data()->BagTextureStore, face->Icon);
        return;
    }
    for (int i = 0; i < std::min(rewardCount, rewards.Count()); ++i) {
        const Ref<RewardTileScript> face =
            Instantiate(rewardTemplate, rewardsParent)->GetComponentBelow<RewardTileScript>(Inactive::Include);
        face->Populate(rewards[size_t(i)], {.rootScale = rewardScale});
        if (face->Reward->IsTPPoster()) {
            face->SetAmountText("x" + Grouped(AmountReceived(*face->Reward)));
            Write(face->TPAmount, "");
        }
        face->SetButtonInteractive(false);
    }
    rewardsParent->GetOrAddComponent<CanvasGroup>().SetCatchesTouches(false); // a tap anywhere opens the offer
}

void StoreOfferTileR37::ShowPrice()
{
    const bool isFree = OfferStatus == OfferTileStatus::Free;
    const OffersData::Price price = offerInfo->GetPrice();
    Switch(priceGroup, true);
    Write(priceText, isFree ? ZQXLocalization::Get("!!R37_FREE") : price.now);
    Switch(priceDiscoutText, !isFree && !price.before.empty());
    Write(priceDiscoutText, price.before);
    const Ptr<OffersData>& offer = offerInfo->offerData;
    const Ptr<CurrencyData> paysBag = offer ? nullptr : offerInfo->bagInfo->data()->Curency();
    const std::string cost = offer ? offer->AlternativeCostID : paysBag ? paysBag->ID : "";
    CurrencyOrToken(isFree ? "" : cost).ShowIcon(currencyIcon);
    const Ptr<StoreData>& package = offerInfo->storeData;
    if (package) OpenPayments::Follow(this, &StoreOfferTileR37::ShowPrice);
    Switch(vipBonus, bool(package));
    if (vipBonus && package) vipBonus->Populate(package->VipPoint, PlayerInfoScript::Player().vipPointBoost(), package->VipUptime);
}

// Whom it is for; what the player lacks goes first.
void StoreOfferTileR37::ShowRequirement()
{
    const Ptr<OffersData>& offer = offerInfo->offerData;
    const std::string lackedGroup = offer ? offer->GetSubsNotPass() : "";
    const bool lacksVip = offer && lackedGroup.empty() && !offer->IsPassVipRequirement();
    const bool isForSubscribers = offer && !lacksVip && !offer->ListSubsReq.empty(),
               isForVip = offer && !isForSubscribers && offer->VipReq > 0;
    Switch(subVipGroup, isForVip || isForSubscribers);
    Switch(subsGroup, isForSubscribers);
    Switch(vipLevelImage, isForVip);
    if (isForVip) {
        VipUltil_R25::SetVipLevelNumber(vipLevelImage, offer->VipReq, /*isVIPActive=*/true);
        const char* words = lacksVip ? "!!R37_OFFER_POPUP_NOT_MEET_VIP_REQUIRE" : "!!VIP_LEVELS_GENERIC_NAME";
        return Write(requirementText, ZQXLocalization::Fill(words, offer->VipReq));
    }
    if (!isForSubscribers) return;
    if (subsGroup) subsGroup->Populate(offer->ListSubsReq);
    const std::string group = lackedGroup.empty() ? offer->ListSubsReq[0] : lackedGroup;
    const Ptr<SubscriptionGroupData> row = SubscriptionGroupDataManager::Instance().GetData(group);
    Write(requirementText, row ? ZQXLocalization::Get(row->Name) : group);
}

void StoreOfferTileR37::Grey(const char* key)
{
    m_hasTimer = false;
    for (const Ref<SceneObject>& part : {priceGroup, timerGroup, bestValueBadge, subVipGroup, m_BadgeGroup, glowFx}) Switch(part, false);
    Write(limitCountText, "");
    DisableItem(true);
    Switch(purchasedText, true);
    Write(purchasedText, ZQXLocalization::Get(key));
}

// Pale, and under a veil.
void StoreOfferTileR37::DisableItem(bool disabled)
{
    Switch(purchasedMask, disabled);
    Ptr<Material> look;
    if (disabled) {
        look = New<Material>("Disabled offer");
        look->SetFloat("_Saturation", 0.26f);
        look->SetColor({0.84f, 0.84f, 0.84f, 1});
    }
    if (mainBGImage) mainBGImage->SetMaterial(look);
    for (const Ref<StoreOfferLayoutR37>& layout : listLayoutOfBanner) layout->SetMaterial(look);
}

// ---- Its end

void StoreOfferTileR37::ShowCountdown()
{
    const OffersData::OptionalTime end = offerInfo->EndDate();
    m_hasTimer = end && !offerInfo->IsNested() && OfferStatus != OfferTileStatus::Purchased && OfferStatus != OfferTileStatus::Claimed;
    if (!m_hasTimer) return;
    m_countdown = Countdown::Until(end->ToUnix(), Countdown::Source::ServerClock);
    OnFrame();
}

void StoreOfferTileR37::OnFrame()
{
    if (!m_hasTimer || !m_countdown.TakeNewSecond()) return;
    const int64_t left = m_countdown.SecondsLeft();
    if (left <= 0) {
        OfferStatus = OfferTileStatus::Expired;
        return Grey("!!R37_EXPIRED");
    }
    Switch(timerGroup, OffersData::ShowsTimer(left));
    Write(timerText, PlayerInfoScript::BuildSeasonDaysString(left));
}

void StoreOfferTileR37::HideTimer()
{
    m_hasTimer = false;
    Switch(timerGroup, false);
}
void StoreOfferTileR37::HideLimitCount() { Write(limitCountText, ""); }

// ---- Taps

void StoreOfferTileR37::SetNestedViewing(Callback<> close, const Ref<SceneObject>& parent, bool view)
{
    if (view == isNestedViewing || (view && (!offerInfo || !offerInfo->IsNested()))) return;
    isNestedViewing = view;
    onClickCloseNested = std::move(close);
    Write(purchasedText, ZQXLocalization::Get(view ? "!!R37_TAP_TO_CLOSE" : "!!R37_TAP_TO_VIEW"));
    mainGroup->SetParent(view ? parent : Ref<SceneObject>(&GetObject()), Keep::Local);
}

void StoreOfferTileR37::OnClickOffer()
{
    if (isNestedViewing) return onClickCloseNested();
    if (OfferStatus == OfferTileStatus::Empty) return Toast("!!R37_COMING_SOON_OFFER");
    if (!offerInfo || !(IsBuyable() || OfferStatus == OfferTileStatus::Nested)) return;
    if (const Ptr<OffersData>& offer = offerInfo->offerData) {
        OffersDataManager::Instance().OfferInteracted(*offer);
        const bool isForMoney = !offer->HoldsOthers() && offer->OfferType != OfferTypeEnum::AlternativeCurrency;
        if (isForMoney && !offerInfo->storeData) return OfferRequirement::TellThereAreNoProducts();
    }
    m_process(offerInfo);
}

void StoreOfferTileR37::PlayClaimedEffect()
{
    if (!claimedTween) return;
    PlaySound(claimedSound);
    claimedTween->Play();
}
