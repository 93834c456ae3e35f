#include "gacha/modal/GachaModalScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/inventory/CurrencyTileScript.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaManager.h"
#include "gacha/loot/GachaRewardTileScript.h"
#include "gacha/MakeHidden.h"
#include "gacha/results/GachaResultController.h"
#include "items/CurrencyData.h"
#include "items/RewardEntry.h"
#include "store/purchase/CashContractData.h"
#include "superstars/posters/PosterManagementController.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/TokenData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/PlaySound.h"
#include "ui/popups/ToastController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(GachaModalScript)
{
    TEMPLATE("Prefabs/frontEnd_gacha");
    FIELDS(OfferName, Tagline, DescriptionText, TileRoot, TilePrefab, ScrollArea, Scroller, BagRevealCount, BagRevealItemName)
    FIELDS(PrizeItemParent, DupItemParent)
    OPTIONAL_FIELDS(ClaimButtonRoot, ClaimButtonRootText, ClaimButtonEnableSprite, ClaimButtonDisableSprite, mMode)
    OPTIONAL_FIELDS(PosterPrizePrefab, PosterInventoryPrefab, CurrencyPrizePrefab)
    OPTIONAL_FIELDS(SkinPrizePrefab, BagDropTween, QuickBagDropTween, BagOpenTween, ItemRevealTween, RemovePrizeTween)
    OPTIONAL_FIELDS(RemoveDupPrizeTween, BagDropSound, BagOpenSound, ItemRevealSound, DuplicateSound)
    BUTTONS(OnClickOpen, OnClickNextPrize, OnClickQuickBack, OnItemClick)
    OPERATIONS(OnRevealSash)
}

static Routine PlayToEnd(Ref<UITweenController> tween, Ptr<AudioClip> sound)
{
    if (tween && sound) PlaySound(sound);
    return PlayToEnd(tween);
}

// ---- Coming and going

void GachaModalScript::Setup()
{
    mPosterPrizeInst = MakeHidden<PosterTileScript>(PosterPrizePrefab, PrizeItemParent);
    mCurrencyPrizeInst = MakeHidden<CurrencyTileScript>(CurrencyPrizePrefab, PrizeItemParent);
    mSkinPrizeInst = MakeHidden<SkinTileScript>(SkinPrizePrefab, PrizeItemParent);
    mInvTileInst = MakeHidden<InventoryTileScript>(PosterInventoryPrefab, DupItemParent);
    mDefaultHideOnFocusLost = hideOnFocusLost;
    revealForceDuplicate = false;
}

Routine GachaModalScript::PushRoutine(Ptr<ScreenInfo> info)
{
    mGachaEventStatus = info ? info->TryGet<Ptr<GachaEventStatus>>(infoGachaEventStatus) : nullptr;
    if (mGachaEventStatus && mGachaEventStatus->Event) {
        const GachaEventData& event = *mGachaEventStatus->Event;
        if (!event.Name.empty()) Write(OfferName, ZQXLocalization::Get(event.Name));
        Write(Tagline, ZQXLocalization::Get(event.Description));
        Write(DescriptionText, event.BonusDescription.empty() ? "" : ZQXLocalization::Get(event.BonusDescription));
        ShowContents();
        if (event.ID == dailyGachaEventId) ShowClaimButton();
    }
    StartRoutine(DisableScrollIfFits());
    return UIScreen::PushRoutine(std::move(info));
}

Routine GachaModalScript::PopRoutine()
{
    BlockToasts(false);
    if (std::exchange(mIsContractRevealed, false) && PlayerInfoScript::Player().CashContract)
        UIManager::Instance()->QueuePush("frontEnd_cash_contract_details",
            New<ScreenInfo>(ScreenInfo{{"panel_mode", ContractDetailPanelMode::ShowActiveContract}, {"fromGBModal", true}}));
    return UIScreen::PopRoutine();
}

void GachaModalScript::OnFocus()
{
    UIScreen::OnFocus();
    if (hideOnFocusLost) Switch(hideFocusRoot, true);
    if (const Ref<RayCaster> touches = GetComponent<RayCaster>()) touches->SetComponentEnabled(true);
    hideOnFocusLost = mDefaultHideOnFocusLost;
}

void GachaModalScript::OnLostFocus()
{
    UIScreen::OnLostFocus();
    if (const Ref<RayCaster> touches = GetComponent<RayCaster>()) touches->SetComponentEnabled(false);
}

void GachaModalScript::BlockToasts(bool blocked)
{
    if (std::exchange(mIsToastLocked, blocked) != blocked && ToastController::HasInstance()) ToastController::Instance()->block = blocked;
}

Routine GachaModalScript::DisableScrollIfFits()
{
    co_await NextFrame();
    co_await NextFrame();
    if (Scroller->GetObject().GetRectTransform().GetSize().y < ScrollArea->GetSize().y) Scroller->SetComponentEnabled(false);
}

// ---- What the bag may hold

static std::optional<GachaRewardType> KindOf(const RewardEntry& reward)
{
    if (reward.IsSSPoster()) return GachaRewardType::Wrestler;
    const InventoryItem& item = *reward.ItemRewarded;
    switch (item.ItemType) {
    case InventoryItemType::Poster: return GachaRewardType::TP;
    case InventoryItemType::Token: return GachaRewardType::Evo;
    case InventoryItemType::Skin: return GachaRewardType::Skin;
    case InventoryItemType::Currency:
        if (item.IsCurrencyCategory(CurrencyCategoryEnum::BagToken)) return GachaRewardType::GrabBag;
        if (item.IsCurrencyCategory(CurrencyCategoryEnum::HealthPack)) return GachaRewardType::HealthPack;
        if (item.Currency->ID == "HardCurrency") return GachaRewardType::HardCurrency;
        if (item.Currency->ID == "SoftCurrency") return GachaRewardType::SoftCurrency;
        return {};
    default: return {};
    }
}

static int AmountOf(const RewardEntry& reward, GachaRewardType type)
{
    if (type == GachaRewardType::Wrestler) return GachaRewardTileData::TierAndRarityToInt(*reward.GetRecruit());
    return type == GachaRewardType::TP ? reward.ItemRewarded->Poster->TrainingPoint() : reward.Amount;
}

void GachaModalScript::ShowContents()
{
    Empty(TileRoot);
    GachaEventData& event = *mGachaEventStatus->Event;
    rewards = event.GetPossibleRewards(event.leagueLevel());
    List<Ptr<GachaRewardTileData>> kinds;
    for (const Ptr<RewardEntry>& reward : rewards) {
        const std::optional<GachaRewardType> type = KindOf(*reward);
        if (!type) continue;
        const int amount = AmountOf(*reward, *type);
        if (const Ptr<GachaRewardTileData> known = GachaRewardTileData::FindSame(kinds, *type, *reward->ItemRewarded)) {
            known->Widen(amount);
            continue;
        }
        const auto kind = New<GachaRewardTileData>();
        kind->type = *type;
        kind->itemRewarded = reward->ItemRewarded;
        kind->min = kind->max = amount;
        kind->Tier = reward->rewardPoster ? reward->rewardPoster->displayTier : GachaRewardTileData::DisplayTier::RARITY1;
        kinds.Add(kind);
    }
    for (const Ptr<GachaRewardTileData>& kind : kinds) {
        const Ref<GachaRewardTileScript> tile = Instantiate(TilePrefab, TileRoot)->GetComponent<GachaRewardTileScript>();
        tile->Populate(kind);
        tile->OnClickCallback = Bind(this, &GachaModalScript::OnRewardClicked);
    }
}

void GachaModalScript::OnRewardClicked(Ref<GachaRewardTileScript> tile)
{
    const InventoryItem& item = *tile->Item();
    const int most = tile->Data()->max;
    switch (tile->Type()) {
    case GachaRewardType::Wrestler:
    case GachaRewardType::TP: return PosterManagementController::ShowPosterDetailsPopup(item.Poster);
    case GachaRewardType::Evo: return InventoryModalsScript::ShowToken(item.Token, most, {.noButtons = true});
    case GachaRewardType::HealthPack:
    case GachaRewardType::HardCurrency:
    case GachaRewardType::SoftCurrency: return InventoryModalsScript::ShowLoot(item.Currency, most, {.noButtons = true});
    default: return;
    }
}

// Of the free daily one.
void GachaModalScript::ShowClaimButton()
{
    const int64_t seconds = PlayerInfoScript::Player().GetDailyGachaTokenAvailableTime();
    const std::string wait = ZQXLocalization::Get("!!FREE_BAG_WAITPOPUP") + ": " + PlayerInfoScript::BuildSeasonDaysString(seconds);
    Write(ClaimButtonRootText, seconds > 0 ? wait : ZQXLocalization::Get("!!BUTTON_CLAIM"));
    if (const Ref<Image> button = ClaimButtonRoot ? ClaimButtonRoot->GetComponent<Image>() : nullptr)
        button->SetSprite(seconds > 0 ? ClaimButtonDisableSprite : ClaimButtonEnableSprite);
}

// What lies under the page of an item that is tapped.
void GachaModalScript::OnItemClick()
{
    if (mMode == GachaMode::Store) hideOnFocusLost = true;
    else if (mMode != GachaMode::CashContractBag) hideOnFocusLost = false;
}

// ---- Opening it

void GachaModalScript::OnClickOpen()
{
    const Ptr<CurrencyData> currency = mGachaEventStatus ? mGachaEventStatus->Event->Currency : nullptr;
    const int64_t owned = currency ? PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID) : 0;
    const int pulls = mGachaEventStatus ? mGachaEventStatus->Event->PullsFor(owned) : 0;
    if (pulls < 1 || mIsOpening) return;
    GachaManager::Instance()->OpenGacha(
        mGachaEventStatus, /*useToken=*/true, pulls, /*amountGuaranteed=*/0, Bind(this, &GachaModalScript::OnOpenGacha));
}

void GachaModalScript::OnOpenGacha(bool, const Value&)
{
    GachaManager& manager = *GachaManager::Instance();
    if (!manager.HasRewards()) return;
    StartRoutine(Reveal(GachaManager::ArrangeRewardOrder(manager.RewardEntries)));
    PlayerInfoScript::Instance()->SaveLK();
    ToastController::ShowItemReceived();
}

Routine GachaModalScript::WaitForNext()
{
    mIsNextPriceClicked = false;
    co_await Until([this] { return mIsNextPriceClicked; });
}

Routine GachaModalScript::Reveal(Rewards won)
{
    mIsOpening = true;
    BlockToasts(true); // a toast would tell what is in the bag before the bag does
    Write(BagRevealCount, Grouped(won.size()));
    if (BagDropTween && QuickBagDropTween) co_await PlayToEnd(mQuickReveal ? QuickBagDropTween : BagDropTween, BagDropSound);
    co_await WaitForNext();
    co_await PlayToEnd(BagOpenTween, BagOpenSound);
    int left = won.Count();
    for (const Ptr<RewardEntry>& reward : won) {
        left--;
        const Ref<SceneObject> prize = ShowPrize(reward);
        if (!prize) continue;
        const bool isDuplicate = IsDuplicate(*reward);
        if (isDuplicate) ShowDuplicate(*reward);
        Write(BagRevealCount, Grouped(left));
        co_await PlayToEnd(ItemRevealTween, ItemRevealSound);
        if (mCurrencyPrizeInst && mCurrencyPrizeInst->GetObject().IsActive()) PlayTween(mCurrencyPrizeInst->RevealAltCountTween);
        co_await WaitForNext();
        if (isDuplicate) Write(BagRevealItemName, ZQXLocalization::Get("!!GRAB_BAG_DUPLICATE"));
        co_await PlayToEnd(isDuplicate ? RemoveDupPrizeTween : RemovePrizeTween, isDuplicate ? DuplicateSound : nullptr);
        Switch(prize, false);
        Switch(mInvTileInst, false);
    }
    BlockToasts(false);
    mQuickReveal = true;
    mIsContractRevealed = mMode == GachaMode::CashContractBag;
    mIsOpening = false;
    Back();
    if (won.Count() > 1)
        UIManager::Instance()->QueuePush(
            GachaResultController::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{"rewards", won}, {"IsInventory", true}}));
}

Ref<SceneObject> GachaModalScript::ShowPrize(const Ptr<RewardEntry>& reward)
{
    const auto show = [&](const auto& tile) -> Ref<SceneObject> {
        if (!tile) return nullptr;
        Switch(tile, true);
        tile->Populate(reward);
        return &tile->GetObject();
    };
    Write(BagRevealItemName, ZQXLocalization::Get(reward->GetItemName()));
    switch (reward->GetItemType()) {
    case InventoryItemType::Poster: return show(mPosterPrizeInst);
    case InventoryItemType::Token:
    case InventoryItemType::Currency:
        if (mCurrencyPrizeInst) PlayTween(mCurrencyPrizeInst->ResetAltCountTween);
        return show(mCurrencyPrizeInst);
    case InventoryItemType::Skin: {
        const Ref<SceneObject> skin = show(mSkinPrizeInst);
        if (skin && reward->ConvertedToItem) mSkinPrizeInst->ShowCurrencyBanner();
        return skin;
    }
    default: return nullptr;
    }
}

bool GachaModalScript::IsDuplicate(const RewardEntry& reward) const
{
    if (reward.GetItemType() != InventoryItemType::Poster) return false;
    return revealForceDuplicate || (reward.ItemRewarded->PosterUsage == PosterUsageType::TP && reward.IsSSPoster());
}

// Its points go to the superstar whom the player has.
void GachaModalScript::ShowDuplicate(const RewardEntry& reward)
{
    const Ptr<PosterData>& poster = reward.ItemRewarded->Poster;
    mPosterPrizeInst->SetTechPoint(poster->TrainingPoint());
    if (!mInvTileInst) return;
    const auto entry = New<InventoryPosterData>();
    entry->poster = poster;
    if (const Ptr<WrestlerData> recruit = poster->WrestlerToRecruit())
        entry->wrestler = PlayerInfoScript::Resources().GetWrestlerBySSGroupID(recruit->GroupID());
    entry->tp = reward.ItemRewarded->Balance - poster->TrainingPoint();
    Switch(mInvTileInst, true);
    mInvTileInst->Populate(entry, nullptr);
}

void GachaModalScript::OnRevealSash()
{
    if (mPosterPrizeInst && mPosterPrizeInst->GetObject().IsActive()) PlayTween(mPosterPrizeInst->SashRevealTween);
}

void GachaModalScript::OnClickQuickBack()
{
    if (mIsOpening) return;
    mQuickReveal = false;
}
