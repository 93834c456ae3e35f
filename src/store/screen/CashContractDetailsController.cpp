#include "store/screen/CashContractDetailsController.h"

#include "analytics/ProposalContext.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/profile/LKCashContract.h"
#include "app/profile/LKCashContractOffers.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "gacha/GrabBag.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagManager.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "store/offers/OffersData.h"
#include "store/offers/ProposalReports.h"
#include "store/purchase/LKIAPManager.h"
#include "store/purchase/OpenPayments.h"
#include "store/purchase/StoreData.h"
#include "store/purchase/ZQXIAPProduct.h"
#include "store/tiles/StoreOfferBonusTile.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(CashContractDetailsController::Panel) { FIELDS(title, words, items, earned) }
DESCRIBE(CashContractDetailsController)
{
    TEMPLATE("Prefabs/frontEnd_cash_contract_details");
    FIELDS(titleText, speech, bagsText, timerText, buyCostText, discountText, timerObject, buyButtonObject, discountTagObject,
        rewardTemplate, everyDrop, firstDrop, lastDrop)
    OPTIONAL_FIELDS(HostIcon, detailsBagImage, lastBagFeatItemImage, firstBagFeatItemsCollectedTween, lastBagFeatItemCollectedTween,
        claimFXTemplate, lastRewardPosterFX)
    OPERATIONS(TriggerClaimFX)
    BUTTONS(OnClickBuy, OnClickLastReward)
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
    ShowCollected(info->TryGet<bool>("fromGBModal"));
    co_await UIScreen::PushRoutine(info);
}

Routine CashContractDetailsController::PopRoutine()
{
    if (LKIAPManager::HasInstance())
        LKIAPManager::Instance()->onCurrencyRewarded -= Bind(this, &CashContractDetailsController::OnCurrencyRewarded);
    co_await UIScreen::PopRoutine();
}

// ---- The bags

static void LoadPicture(const std::string& path, const Ref<Image>& image)
{
    if (image && !path.empty()) ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image);
}

// What one can count on in each bag: the first of its first two pools.
List<CashContractDetailsController::Content> CashContractDetailsController::BagContents() const
{
    constexpr int kPools = 2;
    List<Content> contents;
    const Ptr<GrabBagData> row = m_contract->NumDrops() > 0 ? m_contract->RewardsSchedule.front()->BaseBagData : nullptr;
    if (!row) return contents;
    const Ptr<GrabBag> bag = New<GrabBag>();
    bag->Populate(row->ID, row, 1);
    for (const GrabBagInfo::PoolGroup& group : GrabBagInfo::OfAvailable(bag)->GeneratePool(kPools))
        if (!group.items.empty() && contents.Count() < kPools && group.items.front().inventory)
            contents.Add({New<RewardEntry>(group.items.front().inventory, group.items.front().val), group.items.front().val,
                group.items.back().val});
    return contents;
}

// After a bag has been opened the player sees what he has got of the special ones.
void CashContractDetailsController::ShowCollected(bool comesFromBag)
{
    const Ptr<LKCashContract>& running = PlayerInfoScript::Player().CashContract;
    if (m_mode == ContractDetailPanelMode::Buy || !running) return;
    const int claimed = running->BagCountAlreadyClaimed;
    if (claimed >= 1) Write(firstDrop.words, "");
    if (claimed == 1 && comesFromBag) StartRoutine(PlayAfterIntro(firstBagFeatItemsCollectedTween));
    else if (claimed >= 1 && firstBagFeatItemsCollectedTween) {
        firstBagFeatItemsCollectedTween->Play();
        firstBagFeatItemsCollectedTween->ForceEnd();
    }
    if (claimed < m_contract->NumDrops()) return;
    Write(lastDrop.words, "");
    StartRoutine(PlayAfterIntro(lastBagFeatItemCollectedTween));
}

Routine CashContractDetailsController::PlayAfterIntro(Ref<UITweenController> tween)
{
    if (!tween) co_return;
    co_await NextFrame();
    co_await NextFrame();
    co_await Until([this] { return !IntroTween || !IntroTween->AnyTweenPlaying(); });
    co_await Seconds(0.25f);
    if (tween) tween->Play();
}

void CashContractDetailsController::TriggerClaimFX(int index)
{
    const Ref<SceneObject> place = index == 1 || index == 2 ? firstDrop.items : index == 3 ? lastDrop.items : nullptr;
    if (claimFXTemplate && place) Instantiate(claimFXTemplate, place);
}

void CashContractDetailsController::OnClickLastReward()
{
    const Ptr<CashContractData::Reward> last = m_contract->NumDrops() > 0 ? m_contract->RewardsSchedule.back() : nullptr;
    const Ptr<RewardEntry> reward = last && !last->BonusItems.empty() ? last->BonusItems.front() : nullptr;
    if (!reward) return;
    const Ptr<CurrencyData>& currency = reward->ItemRewarded->Currency;
    const bool opensBag = currency && currency->CurrencyCategory == CurrencyCategoryEnum::BagToken;
    const Ptr<GrabBagData> bag = opensBag ? GrabBagManager::GetFirstGrabBagInfoByTokenID(currency->ID) : nullptr;
    if (bag) StoreOfferBonusTile::ShowGrabBagInfo(bag, ZQXLocalization::Get(m_contract->DescriptionLastDrop));
    else if (const Ref<RewardTileScript> face = lastDrop.items->GetComponentBelow<RewardTileScript>()) face->OnClickDefault(reward);
}

void CashContractDetailsController::ShowItems(const Panel& panel, const char* title, const List<Ptr<RewardEntry>>& items)
{
    Write(panel.title, ZQXLocalization::Get(title));
    Empty(panel.items);
    for (const Ptr<RewardEntry>& item : items)
        Instantiate(rewardTemplate, panel.items)->GetComponentBelow<RewardTileScript>(Inactive::Include)->Populate(item, {});
}

void CashContractDetailsController::ShowDrops()
{
    const int drops = m_contract->NumDrops();
    const Ptr<CashContractData::Reward> first = drops > 0 ? m_contract->RewardsSchedule.front() : nullptr;
    const Ptr<CashContractData::Reward> last = drops > 0 ? m_contract->RewardsSchedule.back() : nullptr;
    const List<Content> contents = BagContents();
    const auto countOf = [&](int i) { return drops * contents[size_t(i)].least; };
    const auto amountOf = [&](int i) { return i < contents.Count() ? Grouped(countOf(i)) : "?"; };
    const auto nameOf = [&](int i) { return i < contents.Count() ? contents[size_t(i)].item->DisplayName(countOf(i)) : "?"; };
    List<Ptr<RewardEntry>> items;
    for (const Content& content : contents) items.Add(content.item);
    ShowItems(everyDrop, m_contract->TitleEveryDrop.c_str(), items);
    for (int i = 0; i < contents.Count(); ++i) {
        const auto& [item, least, most] = contents[size_t(i)];
        const Ref<RewardTileScript> face = everyDrop.items->GetChild(i).GetComponentBelow<RewardTileScript>(Inactive::Include);
        face->SetAmountText(
            least == most ? Grouped(least) : ZQXLocalization::Fill("!!GRAB_BAG_POOL_ITEM_GENERIC", Grouped(least), Grouped(most)));
    }
    Write(everyDrop.words,
        Format(ZQXLocalization::Get(m_contract->DescriptionEveryDrop), amountOf(0), nameOf(0), amountOf(1), nameOf(1), drops));
    LoadPicture(m_contract->HostIcon, HostIcon);
    LoadPicture(m_contract->DetailsBagImage, detailsBagImage);
    LoadPicture(m_contract->LastBonusTexture, lastBagFeatItemImage);
    Switch(lastRewardPosterFX, last && !last->BonusItems.empty() && last->BonusItems.front()->GetItemType() == InventoryItemType::Poster);
    ShowItems(firstDrop, m_contract->TitleFirstDrop.c_str(), first ? first->BonusItems : List<Ptr<RewardEntry>>());
    Write(firstDrop.words, ZQXLocalization::Get(m_contract->DescriptionFirstDrop));
    ShowItems(lastDrop, m_contract->TitleLastDrop.c_str(), last ? last->BonusItems : List<Ptr<RewardEntry>>());
    if (const Ref<RewardTileScript> face = lastDrop.items->GetComponentBelow<RewardTileScript>())
        face->OnTap = Bind(this, [](CashContractDetailsController& self, const Ptr<RewardEntry>&) { self.OnClickLastReward(); });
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
    if (m_mode == ContractDetailPanelMode::Buy) {
        const List<Content> contents = BagContents();
        const auto amountOf = [&](int i) { return i < contents.Count() ? Grouped(contents[size_t(i)].least) : ""; };
        const auto nameOf = [&](int i) {
            return i < contents.Count() ? contents[size_t(i)].item->DisplayName(contents[size_t(i)].least) : "";
        };
        return Write(speech, Format(ZQXLocalization::Get(m_contract->SpeechTextDescription), m_product ? m_product->Price() : "", drops,
                                 amountOf(0), nameOf(0), amountOf(1), nameOf(1)));
    }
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
    OpenPayments::Follow(this, [](CashContractDetailsController& self) { self.OnProduct(self.m_product); });
    if (m_contract) ShowSpeech();
}

void CashContractDetailsController::OnClickBuy()
{
    if (!m_product || !m_onClick) return;
    if (m_offer) ProposalReports::Offer(*m_offer, ProposalActionType::accept, -1);
    m_onClick(true, m_offer);
}

void CashContractDetailsController::OnCurrencyRewarded(bool)
{
    PlayerInfoScript::Player().ValidCashContractOffers->RemoveOffersForOwnedTokens();
    BottomMenuController::Instance()->BackToHomeMenu(); // where the contract begins
}
