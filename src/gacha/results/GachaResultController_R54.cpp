#include "gacha/results/GachaResultController_R54.h"

#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaManager.h"
#include "gacha/GrabBagRewards.h"
#include "gacha/loot/GachaPulls.h"
#include "gacha/opening/ButtonSet.h"
#include "gacha/opening/GachaSequenceController.h"
#include "gacha/opening/GachaSequenceLoader.h"
#include "gacha/results/GachaSummaryRewardCell_R54.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/offers/OffersManager.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

using Category = GachaSummaryCategory;

DESCRIBE(GachaResultController_R54)
{
    TEMPLATE("Prefabs/frontEnd_gacha_result_r54");
    FIELDS(upsellRoot, packRoot, packCurrencyImage, upsellCurrencyIcon, availableCurrency, packCount, packCost, eventName)
    FIELDS(scrollerController)
    OPTIONAL_FIELDS(guaranteedRoot, guaranteedGround, silverZone, goldZone, discountRoot, upsellText)
    OPTIONAL_FIELDS(guaranteedValue, guaranteedRarity, discountText, packGround, affordableColor, tooDearColor)
    BUTTONS(OnClickOpenAgainButton, OnClickBuyMoreButton, OnClickRosterButton, OnClickLootButton)
}

static std::string GetOpenedName()
{
    const Ref<GachaResultController_R54> summary = FindScreen<GachaResultController_R54>();
    return summary ? summary->eventName->GetText() : "";
}
static const ScreenFacts s_facts(GachaResultController_R54::PREFAB_NAME, {.title = &GetOpenedName});

// ---- Coming

void GachaResultController_R54::Setup()
{
    if (const Ref<GachaSequenceController> room = GachaSequenceController::Instance()) gcEventStatus = room->GetCurrentGachaEvent();
}

Routine GachaResultController_R54::PushRoutine(Ptr<ScreenInfo> info)
{
    if (info && info->KeyExists("GachaPackInfo")) mCurrentButtonSet = info->Get<Ptr<ButtonSet>>("GachaPackInfo");
    if (info && info->KeyExists("rewards")) {
        const bool isOfBags = info->KeyExists("IsInventory") || info->KeyExists("IsSBG");
        PopulateList(info->Get<Rewards>("rewards"), info->TryGet<List<RewardItem>>("rewardItems"), isOfBags);
        Refresh();
    }
    return UIScreen::PushRoutine(std::move(info));
}

void GachaResultController_R54::OnFocus()
{
    if (NeedRefresh) Refresh();
    UIScreen::OnFocus();
}

void GachaResultController_R54::Refresh()
{
    PopulateUpsellButton();
    PopulatePackButton();
}

// ---- The list

// Superstars that bring a skin come before the others; the skin shows on their tile.
void GachaResultController_R54::PopulateList(const Rewards& rewards, const List<RewardItem>& items, bool isOfBags)
{
    for (Rewards* section : {&topSection, &middleSection, &bottomSection}) section->clear();
    for (const RewardItem& item : items)
        if (item.ExtraRewardEntry) AddToSection(item.MainRewardEntry);
    for (const RewardItem& item : items) {
        if (item.ExtraRewardEntry || !item.MainRewardEntry) continue;
        if (item.IsDuplicatedMainRewardEntry) item.MainRewardEntry->ItemRewarded->PosterUsage = PosterUsageType::TP;
        AddToSection(item.MainRewardEntry);
    }
    if (items.empty())
        for (const Ptr<RewardEntry>& reward : rewards) AddToSection(reward);
    for (Rewards* section : {&topSection, &middleSection, &bottomSection})
        *section = GrabBagRewards::SumUp(*section); // of hundreds of draws
    BuildRows();
    scrollerController->SetData(scrollerData);
    scrollerController->Reset();

    if (isOfBags) Write(eventName, ZQXLocalization::Get("!!R26_GRAB_BAG_SUMMARY"));
    else if (gcEventStatus) Write(eventName, ZQXLocalization::Get(gcEventStatus->Event->Name));
}

void GachaResultController_R54::AddToSection(const Ptr<RewardEntry>& reward)
{
    if (!reward) return;
    const Category category = reward->gachaSummaryCategory;
    (category == Category::TopReward ? topSection : category == Category::NormalReward ? middleSection : bottomSection).Add(reward);
}

void GachaResultController_R54::BuildRows()
{
    constexpr int kTopPerRow = 2, kPerRow = 4;
    scrollerData.clear();
    if (!topSection.empty()) AddHeader(Category::TopReward, "!!R54_TOP_REWARDS");
    AddRows(Category::TopReward, topSection, kTopPerRow);
    if (!middleSection.empty()) AddHeader(Category::NormalReward, "!!R54_ITEMS");
    AddRows(Category::NormalReward, middleSection, kPerRow);

    if (bottomSection.empty()) return;
    AddHeader(Category::TopReward, "!!R54_SHARDS");
    const auto isNew = [](const Ptr<RewardEntry>& reward) { return reward->gachaSummaryCategory == Category::NewSSShard; };
    Rewards fresh = bottomSection, owned = bottomSection;
    fresh.RemoveIf([&](const Ptr<RewardEntry>& reward) { return !isNew(reward); });
    owned.RemoveIf(isNew);
    if (!fresh.empty()) AddHeader(Category::NewSSShard, "!!R54_NEW_SUPERSTARS");
    AddRows(Category::NewSSShard, fresh, kPerRow);
    if (!owned.empty()) AddHeader(Category::OwnedSSShard, "!!R54_OWNED_SUPERSTARS");
    AddRows(Category::OwnedSSShard, owned, kPerRow);
}

void GachaResultController_R54::AddHeader(Category category, const char* title)
{
    const auto row = New<GachaTileData_R54>(category, ZQXLocalization::Get(title));
    row->DataPopulateCallback = Bind(this, &GachaResultController_R54::PopulateRow);
    scrollerData.Add(row);
}

// What was pulled last comes first.
void GachaResultController_R54::AddRows(Category category, const Rewards& rewards, int perRow)
{
    for (int end = rewards.Count(); end > 0; end -= perRow) {
        Rewards some;
        for (int i = end - 1; i >= std::max(end - perRow, 0); --i) some.Add(rewards[size_t(i)]);
        const auto row = New<GachaTileData_R54>(category, some);
        row->DataPopulateCallback = Bind(this, &GachaResultController_R54::PopulateRow);
        scrollerData.Add(row);
    }
}

void GachaResultController_R54::PopulateRow(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    const Ptr<GachaTileData_R54> data = As<GachaTileData_R54>(row);
    if (const Ref<GachaSummaryRewardCell_R54> cell = object->GetComponent<GachaSummaryRewardCell_R54>()) cell->Populate(data);
    if (const Ref<GroupGachaSummaryRewardHeader_R54> header = object->GetComponent<GroupGachaSummaryRewardHeader_R54>())
        header->Populate(data->title);
}

// ---- Its buttons

void GachaResultController_R54::PopulateUpsellButton()
{
    Switch(upsellCurrencyIcon, false);
    const bool isShown = gcEventStatus && gcEventStatus->Event && mCurrentButtonSet && mCurrentButtonSet->Currency;
    Switch(upsellRoot, isShown);
    if (!isShown) return;
    const Ptr<CurrencyData>& currency = mCurrentButtonSet->Currency;
    Write(availableCurrency, ZQXLocalization::GetFormattedNumber(PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID)));
    const OffersManager::Upsell offered = OffersManager::GetAvailableUpsellOffer(currency, true);
    Write(upsellText, offered.main || offered.alternative ? ZQXLocalization::Get("!!R54_BUY_MORE") : "");
    Switch(upsellCurrencyIcon, true);
    currency->LoadTextureToImage(upsellCurrencyIcon);
}

void GachaResultController_R54::PopulatePackButton()
{
    const bool isShown = gcEventStatus && gcEventStatus->Event && mCurrentButtonSet;
    Switch(packRoot, isShown);
    if (!isShown) return;
    const ButtonSet& pack = *mCurrentButtonSet;
    if (pack.Currency) pack.Currency->LoadTextureToImage(packCurrencyImage);
    const bool isGuaranteed = pack.isGuaranteed && GachaPulls::WriteGuarantee(pack.GuaranteedItemAmount, guaranteedValue, guaranteedRarity);
    Switch(guaranteedRoot, isGuaranteed);
    constexpr int kBestPack = 3;
    if (guaranteedGround) guaranteedGround->SetColor(pack.GachaPullOption == kBestPack ? goldZone : silverZone);
    Write(packCount, "x" + Grouped(pack.GachaPackCount));
    Switch(discountRoot, !pack.DiscountValue.empty());
    Write(discountText, pack.DiscountValue);
    Write(packCost, ZQXLocalization::GetFormattedNumber(pack.Cost));
    const bool isAffordable = !pack.Currency || PlayerInfoScript::Resources().GetCurrencyAmount(pack.Currency->ID) >= pack.Cost;
    if (packGround) packGround->SetColor(isAffordable && Clock::Real() >= m_hearsFrom ? affordableColor : tooDearColor);
}

// ---- Once more

// Whoever taps on to see his loot still taps there when this button comes. He pays only after he has stopped.
static constexpr double kStopped = 1.5; // seconds without a tap

void GachaResultController_R54::PostPush()
{
    m_hearsFrom = Clock::Real() + kStopped;
    StartRoutine(BrightenPackButton());
    UIScreen::PostPush();
}

// It is pale as long as it doesn't hear.
Routine GachaResultController_R54::BrightenPackButton()
{
    PopulatePackButton();
    co_await Until([this] { return Clock::Real() >= m_hearsFrom; });
    PopulatePackButton();
}

void GachaResultController_R54::OnClickOpenAgainButton()
{
    const double now = Clock::Real();
    if (now < m_hearsFrom) {
        m_hearsFrom = now + kStopped;
        return;
    }
    if (m_isPulling || !gcEventStatus || !gcEventStatus->Event->Currency || !mCurrentButtonSet) return;
    using GachaPulls::Start;
    m_isPulling = true;
    const Start start = GachaPulls::Pull(gcEventStatus, mCurrentButtonSet, Bind(this, &GachaResultController_R54::OnOpenGacha),
        Bind(this, &GachaResultController_R54::OnClickOpenAgainButton), Bind(this, &GachaResultController_R54::ListenForOffers));
    m_isPulling = start == Start::Asked;
    if (start == Start::Opened) Refresh();
    if (start == Start::Subscription) NeedRefresh = true;
}

void GachaResultController_R54::OnOpenGacha(bool, const Value&)
{
    m_isPulling = false;
    if (!GachaPulls::TakeRewards(mCurrentButtonSet)) {
        if (const Ref<TopMenuController>& top = TopMenuController::Instance()) top->isLockCurrency = false;
        return Refresh();
    }
    const bool hasPoints = GachaManager::Instance()->RewardEntries.Any([](const Ptr<RewardEntry>& reward) {
        return reward->GetItemType() == InventoryItemType::Poster && reward->ItemRewarded->PosterUsage == PosterUsageType::TP;
    });
    NeedRefresh = true;
    Close();
    GachaPulls::OpenRewards(std::exchange(mCurrentButtonSet, nullptr));
    if (hasPoints) ToastController::ShowItemReceived();
}

void GachaResultController_R54::OnClickBuyMoreButton()
{
    if (mCurrentButtonSet && mCurrentButtonSet->Currency)
        GachaPulls::OfferMore(mCurrentButtonSet->Currency, Bind(this, &GachaResultController_R54::ListenForOffers));
}

void GachaResultController_R54::ListenForOffers()
{
    CR_ContinueAfterUpsell.Stop();
    CR_ContinueAfterUpsell = StartRoutine(ContinueAfterUpsell());
}

Routine GachaResultController_R54::ContinueAfterUpsell()
{
    co_await GachaPulls::WaitUntilBack(this);
    Refresh();
}

// ---- Leaving

static void EndOpening()
{
    if (GachaSequenceLoader::HasInstance()) GachaSequenceLoader::Instance()->GachaMode = GachaModeEnum::None;
}

void GachaResultController_R54::OnClickRosterButton()
{
    if (BottomMenuController::Instance()->OnClickButton(MenuType::Roster)) EndOpening();
}

void GachaResultController_R54::OnClickLootButton()
{
    EndOpening();
    CloseScreen();
}
