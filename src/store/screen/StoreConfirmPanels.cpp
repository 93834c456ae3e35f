// StoreConfirmModals: what it says about an offer.
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/CountedName.h"
#include "core/EngineUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/CurrencyOrToken.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/screen/OfferRequirement.h"
#include "store/screen/StoreConfirmModals.h"
#include "store/screen/SubscriptionMarks.h"
#include "store/tiles/StoreOfferBonusTile.h"
#include "store/vip/VipPointVipUpTimePanelController_r25.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/TemplateParts.h"

// Every panel is written again from m_question, so nothing of the former offer stays behind. The
// offer must be set by then, since it is dereferenced at once; mStoreData may be null, so the
// steps that use it test for it first.
void StoreConfirmModals::SetupOffer()
{
    const OffersData& offer = *m_question.offer;
    Write(mOfferNameLbl, offer.StoreItemName());
    constexpr int kSecondsInDay = 24 * 60 * 60;
    std::string words = offer.StoreItemDescription();
    // VipUptime is in seconds and whole days are shown, rounded down but at least one: 129600
    // seconds give 1, and so do 3600, where the division alone would give 0.
    if (mStoreData && mStoreData->VipUptime > 0)
        words += "\n" + ZQXLocalization::Fill("!!STORE_VIP_DAYS", std::max(1, mStoreData->VipUptime / kSecondsInDay));
    SetupDescLabel(words);
    SetupVipPointsBonus();
    // The currency that the package pays out joins the offer's own bonuses as the last reward, so
    // the highlights, counted from the front, fall on the bonuses first.
    List<Ptr<RewardEntry>> rewards = offer.bonuses;
    if (mStoreData && mStoreData->CurrencyCountTo > 0 && !mStoreData->CurrencyConvertTo.empty())
        rewards.Add(New<RewardEntry>(mStoreData->CurrencyConvertTo, mStoreData->CurrencyCountTo));
    SetupReward(offer.HighlightOfferCount, rewards, offer.gifts);
    SetupRequirement();
    SetupPrizeLabel();
    SetupOfferBestTag();
    SetupStock();
}

void StoreConfirmModals::SetupDescLabel(const std::string& text)
{
    Switch(mOfferDescriptionLbl, !text.empty());
    Write(mOfferDescriptionLbl, text);
}

// ---- Rewards

List<List<float>> StoreConfirmModals::ArrangeRewards(int rewards, int highlights, int gifts)
{
    constexpr int kInRow = 3;
    constexpr float kAlone = 1.5f, kTwo = 1.3f;
    // One or two rewards without a highlight count as highlighted altogether, so a short list gets
    // large tiles: two rewards become one row of 1.3 and 1.3.
    if (rewards < 3 && highlights < 1) highlights = rewards;
    List<List<float>> rows;
    // A tile opens a new row when there is none yet, when it is told to, or when the last row
    // already holds three.
    const auto add = [&](float scale, bool startsRow) {
        if (rows.empty() || startsRow || rows.back().Count() >= kInRow) rows.emplace_back();
        rows.back().Add(scale);
    };
    // A single highlight gets 1.5, several get 1.3 each, and the first plain reward starts a new
    // row. Five rewards with one highlight give the rows 1.5, then 1 1 1, then 1.
    for (int i = 0; i < rewards; ++i) add(i >= highlights ? 1 : highlights == 1 ? kAlone : kTwo, i == highlights);
    // Gifts fill up the last row of plain rewards. If all the rewards are highlighted, the first
    // gift starts a row instead, so that small tiles don't stand beside large ones: two rewards
    // and two gifts give 1.3 1.3, then 1 1.
    for (int i = 0; i < gifts; ++i) add(1, i == 0 && highlights >= rewards);
    return rows;
}

void StoreConfirmModals::SetupReward(int highlights, const List<Ptr<RewardEntry>>& rewards, const List<Ptr<RewardEntry>>& gifts)
{
    Empty(mItemsContainer);
    // Counts tiles across all rows, in the order ArrangeRewards laid them out: rewards first, then
    // gifts. With two rewards, tile 2 is gift 0.
    int next = 0;
    for (const List<float>& row : ArrangeRewards(rewards.Count(), highlights, gifts.Count())) {
        const Ref<SceneObject> object = Instantiate(mRowTemplate, mItemsContainer);
        for (const float scale : row) {
            const bool isGift = next >= rewards.Count();
            const auto tile = Instantiate(mItemTemplate, object)->GetComponentBelow<StoreOfferBonusTile>(Inactive::Include);
            tile->Populate(isGift ? gifts[size_t(next - rewards.Count())] : rewards[size_t(next)], scale);
            tile->SetFactionBonusLabel(isGift);
            ++next;
        }
    }
}

// ---- VIP points

std::string StoreConfirmModals::GetVipPointBonusText() const
{
    // Reads mStoreData without a test, so callers must make sure that there is a package.
    return VipPointVipUpTimePanelController_r25::PointsText(mStoreData->VipPoint, PlayerInfoScript::Player().vipPointBoost());
}

void StoreConfirmModals::SetupVipPointsBonus()
{
    const bool hasPoints = mStoreData && mStoreData->VipPoint > 0;
    Switch(mVPBonusParent, hasPoints);
    if (hasPoints) Write(mVPBonusLbl, GetVipPointBonusText());
}

void StoreConfirmModals::OnClickVipPointBonus()
{
    if (m_question.offer && mStoreData)
        UIToolTipController::Instance()->Show(
            mVPBonusParent, {}, ZQXLocalization::Fill("!!R37_VIP_POINTS_TOOLTIP", GetVipPointBonusText()));
}

// ---- What the player needs for it

void StoreConfirmModals::SetupRequirement()
{
    const OffersData& offer = *m_question.offer;
    // At most one of the two is shown: an offer that wants a VIP level shows that one, even if it
    // asks for a subscription as well. isMet still answers for both.
    const bool wantsVip = offer.VipReq > 0, wantsSubscription = !wantsVip && offer.HaveSubsReq();
    const bool isMet = offer.IsPassSubsAndVipRequirement();
    const LKPlayerData& player = PlayerInfoScript::Player();
    Switch(mRequirementParent, wantsVip || wantsSubscription);
    Switch(mVipRequireParent, wantsVip);
    Switch(subsReqGroup, wantsSubscription);
    if (wantsSubscription && subsReqGroup) subsReqGroup->Populate(offer.ListSubsReq);
    if (wantsVip) VipUltil_R25::SetVipLevelNumber(mVipLevelRequireImg, offer.VipReq);
    // Subscribing is offered only where it can help: for a missing subscription, or while VIP is
    // not active. A player with active VIP whose level is too low gets the text but no button.
    Switch(mSubscribeBtn, !isMet && (wantsSubscription || !player.isVIPActive()));
    std::string text;
    // Without any requirement a text may still be chosen here, but it is not seen, because
    // mRequirementParent is switched off.
    if (wantsSubscription)
        text = isMet ? ZQXLocalization::Get("!!OFFERS_R25_OFFER1_VIP5")
                     : ZQXLocalization::Fill("!!R37_OFFER_POPUP_NOT_MEET_SUBS_REQUIRE", OfferRequirement::NameOfMissingGroup(offer));
    else if (isMet) text = ZQXLocalization::Get("!!R37_OFFER_POPUP_VIP");
    else if (!player.isVIPActive()) text = ZQXLocalization::Get("!!R37_OFFER_POPUP_NOT_ACTIVE_VIP");
    else if (player.vipLevel() < offer.VipReq) text = ZQXLocalization::Fill("!!R37_OFFER_POPUP_NOT_MEET_VIP_REQUIRE", offer.VipReq);
    Write(mRequirementLbl, text);
    // Grey wins over the others whenever something is missing; gold marks a VIP condition that is
    // met, green all the rest.
    mBackgroundBuyBtn->SetColor(!isMet ? mGreyColor : wantsVip ? mGoldColor : mGreenColor);
}

// ---- What it costs

void StoreConfirmModals::SetupPrizeLabel()
{
    const Ptr<OffersData>& offer = m_question.offer;
    const bool isFree = offer->IsFreeOffer(mStoreData);
    // A free offer gets an empty price, which also hides the discount and the struck-out amount
    // below.
    const OffersData::Price price = isFree ? OffersData::Price() : offer->GetOfferPrice(m_question.product);
    Switch(mDiscountParent, !price.before.empty());
    Write(mSlashPrizeLbl, price.before);
    if (offer->OfferType == OfferTypeEnum::AlternativeCurrency && !isFree) {
        Switch(mInAppPrizeLbl, false);
        return ShowCost(offer->AlternativeCostID, offer->AlternativeCostAmount);
    }
    // Undoes what ShowCost may have switched on for an earlier offer. A free offer comes this way
    // too, even when its type is AlternativeCurrency.
    Switch(mPrizeImg, false);
    Switch(mCurrentCurrencyParent, false);
    Switch(mIngamePrizeLbl, false);
    Switch(mInAppPrizeLbl, true);
    Write(mInAppPrizeLbl, isFree ? ZQXLocalization::Get("!!BUTTON_CLAIM") : price.now);
    // The product is fetched only while the question has none. GetProductInfoCallback stores it
    // before it calls this method again, so the second pass shows the price and does not ask once
    // more.
    if (!isFree && !m_question.product && mStoreData && !mStoreData->ProductID().empty())
        LKIAPManager::Instance()->GetProductInfoWithCallback(
            mStoreData->ProductID(), Bind(this, [offer](StoreConfirmModals& self, const Ptr<ZQXIAPProduct>& product) {
                // The answer may come when another offer is already open; its price must not land
                // on that one.
                if (self.m_question.offer == offer) self.GetProductInfoCallback(product);
            }));
}

void StoreConfirmModals::GetProductInfoCallback(const Ptr<ZQXIAPProduct>& product)
{
    // Without a product the label stays as SetupPrizeLabel last wrote it.
    if (!product) return;
    m_question.product = product;
    SetupPrizeLabel();
}

void StoreConfirmModals::ShowCost(const std::string& id, int amount)
{
    const CurrencyOrToken cost(id);
    for (const Ref<Image>& icon : {mPrizeImg, mCurrentCurrencyImg}) cost.ShowIcon(icon);
    Switch(mIngamePrizeLbl, true);
    Write(mIngamePrizeLbl, ZQXLocalization::GetFormattedNumber(amount));
    Switch(mCurrentCurrencyParent, true);
    Write(mCurrencyPlayerHasLbl, EngineUtils::FormatTruncateLargeNum(cost.Owned()));
}

// What the paying currency is, and how much of it the player has.
void StoreConfirmModals::OnClickCurrentCurrenyParent()
{
    const Ptr<OffersData>& offer = m_question.offer;
    // An offer names its own currency; without an offer it is the one that the conversion takes.
    const CurrencyOrToken cost(offer ? offer->AlternativeCostID : mStoreData ? mStoreData->CurrencyConvertFrom : "");
    if (!cost) return;
    const std::string total = ZQXLocalization::Fill("!!TOTAL_CURRENCY", cost.Name(), ZQXLocalization::GetFormattedNumber(cost.Owned()));
    UIToolTipController::Instance()->Show(mCurrentCurrencyParent, {}, total + "\n" + cost.Description());
}

void StoreConfirmModals::SetCurrencyConversionDescriptionText(const StoreData& package)
{
    const auto nameOf = [](const std::string& id, int amount) {
        const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetData(id);
        // The amount goes along because the name depends on the count. An unknown currency leaves
        // its place in the sentence empty.
        return currency ? CountedName(currency->CurrencyNameUnlocalized(), amount) : std::string();
    };
    // Only two or more health packs take the fixed plural; a single one is named by nameOf like
    // the rest.
    const bool arePacks = package.CurrencyConvertTo == "HealthPack" && package.CurrencyCountTo > 1;
    std::string text = ZQXLocalization::Get("!!CURRENCY_CONVERT_COMMON");
    text = ReplaceAll(text, "<currency_from_amount>", ZQXLocalization::GetFormattedNumber(package.CurrencyCountFrom));
    text = ReplaceAll(text, "<currency_to_amount>", ZQXLocalization::GetFormattedNumber(package.CurrencyCountTo));
    text = ReplaceAll(text, "<currency_from>", nameOf(package.CurrencyConvertFrom, package.CurrencyCountFrom));
    SetupDescLabel(ReplaceAll(text, "<currency_to>",
        arePacks ? ZQXLocalization::Get("!!PLURAL_HEALTH_PACKS") : nameOf(package.CurrencyConvertTo, package.CurrencyCountTo)));
}

// ---- Badge and stock

void StoreConfirmModals::SetupOfferBestTag()
{
    const Ptr<OfferDisplayData> display = m_question.offer->StoreOfferDisplayData();
    const std::string text = display ? display->OfferBadgeText : "";
    Switch(mBestValueTagParent, !text.empty());
    Write(mBestValueLbl, ZQXLocalization::Get(text));
    // Compares the text's key, not its translation, so the colour is the same in each language.
    // Other badges get mTagFastColor.
    if (mBestValueImg) mBestValueImg->SetColor(text == "!!R37_BADGE_BEST_VALUE" ? mTagBestColor : mTagFastColor);
}

void StoreConfirmModals::SetupStock()
{
    const OffersData& offer = *m_question.offer;
    Switch(mStockLbl, offer.ShowStock);
    // Stock 3 of 5 is filled in as 3/5.
    Write(mStockLbl, ZQXLocalization::Fill("!!NUM_AVAILABLE", Format("{0}/{1}", offer.Stock(), offer.StockMax)));
}
