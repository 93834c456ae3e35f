/*
 * Brings the grab bag screen up, resets it, and takes it down again. A push runs in a fixed order:
 * wipe the state of the bag before, read the parameters, attach the event handlers that depend on
 * them, draw, and only then act on an automatic claim. StopListening is shared by the reset, the
 * pop and the destruction, so handlers come off whichever way the screen ends. Losing focus marks
 * the display as stale, and regaining it redraws. The small queries at the end work on the row of
 * the current bag and tolerate having none.
 */
#include "gacha/GrabBagModalScript.h"

#include "app/profile/inventory/CurrencyTileScript.h"
#include "app/profile/inventory/InventoryTileScript.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioClip.h"
#include "engine/input/EventSystem.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Find.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/league/PlayerLeagueData.h"
#include "gacha/GrabBagData.h"
#include "gacha/GrabBagEvents.h"
#include "gacha/GrabBagModalScript_r25.h"
#include "gacha/GrabBagToolTipController_r25.h"
#include "gacha/MakeHidden.h"
#include "items/belts/BeltItemDisplayController_R39.h"
#include "items/belts/plates/RuneTileScript_R39.h"
#include "items/CurrencyData.h"
#include "pvp/VersusEvents.h"
#include "store/purchase/CashContractData.h"
#include "store/screen/StoreMain.h"
#include "store/screen/StoreStackController.h"
#include "store/StoreEvents.h"
#include "store/vip/PlayerSubsData.h"
#include "superstars/tiles/PosterTileScript.h"
#include "superstars/tiles/SkinTileScript.h"
#include "ui/popups/ToastController.h"
#include "ui/ProgressBar.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static const ScreenFacts s_facts("frontEnd_grabBag", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(GrabBagModalScript)
{
    TEMPLATE("Prefabs/frontEnd_grabBag");
    FIELDS(OfferName, Tagline, DescriptionText, NumAvailable, TimerText, lblCustomDescBottom, TimerObject, infoButton)
    FIELDS(BGImage, BagImage, BagImageOpen, BGSpriteDefault, BGSpriteCashContracts)
    FIELDS(TileRoot, TilePrefab, ScrollArea, Scroller)
    OPTIONAL_FIELDS(rewardTile, TileRootR25, grabBagModalScriptR25Controller, toolTipInfo, factionCurrencyIconOld, factionCurrencyIconNew,
        objNeedToHide, shardMaterial)
    FIELDS(objButtonsRoot, BuyButtonRoot, OpenButtonRoot, OpenAllButton, mSubscriptionBtn)
    FIELDS(UIButtonGreenImage, UIButtonGreyImage, OpenButtonUnactiveAnimation)
    FIELDS(OfferCost, OfferCostQuick, CurrencyIconHard, CurrencyIconAlt, CurrencyIconHardQuick, CurrencyIconAltImage, CurrencyIconAltQuick)
    FIELDS(mCurrentCurrencyParent, mCurrentCurrencyImg, mCurrencyPlayerHasLbl)
    FIELDS(objR42FreeBagRoot, freeBagUnlockLeague, prevButtonR42, nextButtonR42)
    FIELDS(MissionReward_RootNode, MissionReward_ClaimButtonRoot, MissionReward_ProgressDescription, MissionReward_ProgressCheckmarks)
    FIELDS(purchaseButton, priceValue, factionCurrencyIcon, hardCurrencyIcon)
    FIELDS(buyBtn, priceItem)
    FIELDS(PrizeItemParent, DupItemParent)
    OPTIONAL_FIELDS(PosterPrizePrefab, PosterInventoryPrefab, CurrencyPrizePrefab, SkinPrizePrefab, BeltPrizePrefab, RunePrizePrefab)
    FIELDS(BagRevealCount, BagRevealItemName, smallBagValue, smallBagImage)
    FIELDS(mContinuePrizeBtn, ButtonSkip, mSkipShardAnimationBtn, ButtonBuyQuick, ButtonOpenQuick)
    FIELDS(BagDropTween, QuickBagDropTween, SmallBagDropTween, valueIncreasementTween, lastValueIncreasementTween)
    FIELDS(BagOpenTween, ItemRevealTween, ItemNameRevealTween, RemovePrizeTween, QuickResetTween, QuickBackTween, BagResetAndExitTween)
    FIELDS(shard_ExplosionTween, shard_MidToDownTween, shard_MidToDown_Two_Tween, shard_RemoveDupPrizeTween, shard_SkipAnimationTween)
    FIELDS(shardProgressBarGO, shardProgressBar, shardAmount)
    FIELDS(BagDropSound, BagOpenSound, ItemRevealSound, DuplicateSound, BagResetSound)
    FIELDS(ExplosionSound, ExplosionSound_Two, MoveSound, AddToBoxSound, CountingShardSound)
    BUTTONS(OnClickBuy, OnClickClaimMissionReward, R23MerchStoreOnClickBuy, OnTapBuyVersusItem, OnClickSubscription)
    BUTTONS(OnClickCurrentCurrenyParent, OnClickNextPrize, OnClickSkip, OnClickQuickBack, SkipShardAnimation)
    OPERATIONS(OnClickOpen, OnShowInfo, SetIsOpenAll, HandleOpenGrabFreeDailyBag, OnLeagueFreeBagChange)
    OPERATIONS(OnRevealSash, OnPresentPrize, StartCountingShardPoint, OnShardExplosion, OnPlayExplosionAudioClip, OnShardMove)
    OPERATIONS(OnFinishShardAnimation)
    HOLDS(mGrabBag, mGrabBagPools, listRewards)
}

void GrabBagModalScript::Setup()
{
    Switch(infoButton, MiscParams::Instance().GrabBagOddsTurnOn);
    // One hidden tile for each kind of prize is made here and kept in a member, so a reveal has no
    // need to instantiate its own. The prefabs are optional in the template, which is why the
    // instances are tested before they are set up.
    mPosterPrizeInst = MakeHidden<PosterTileScript>(PosterPrizePrefab, PrizeItemParent);
    mCurrencyPrizeInst = MakeHidden<CurrencyTileScript>(CurrencyPrizePrefab, PrizeItemParent);
    mSkinPrizeInst = MakeHidden<SkinTileScript>(SkinPrizePrefab, PrizeItemParent);
    mBeltPrizeInst = MakeHidden<BeltItemDisplayController_R39>(BeltPrizePrefab, PrizeItemParent);
    mRunePrizeInst = MakeHidden<RuneTileScript_R39>(RunePrizePrefab, PrizeItemParent);
    mInvTileInst = MakeHidden<InventoryTileScript>(PosterInventoryPrefab, DupItemParent);
    if (mPosterPrizeInst) mPosterPrizeInst->TileMode = PosterTileMode::PosterReveal;
    if (mBeltPrizeInst) {
        mBeltPrizeInst->SpecialSetupForGrabbag();
        mBeltPrizeInst->ResetVFXState();
    }
    if (mRunePrizeInst) {
        mRunePrizeInst->GetTransform().SetLocalScale({0.65f, 0.65f, 1});
        mRunePrizeInst->SpecialSetupForGrabbag();
        mRunePrizeInst->ResetAnimState();
    }
    // Keeps the template's own value, because hideOnFocusLost may be changed for a single loss of
    // focus. OnFocus puts this one back.
    mDefaultHideOnFocusLost = hideOnFocusLost;
}

// ---- Coming

Routine GrabBagModalScript::PushRoutine(Ptr<ScreenInfo> info)
{
    // The order of these three matters. The reset still needs the old mPlayerSubsData to detach
    // from it, and Listen chooses its handlers by the mMode and mPlayerSubsData that
    // ReadParameters has just set.
    ResetToDefaults();
    if (info) ReadParameters(*info);
    Listen();
    ShowLeagueStrip();
    // The two tests are independent: an item of the versus shop comes without a row, and an
    // ordinary bag without a shop item.
    if (mShopItemData) ShowVersusItem();
    if (Row()) ShowBag();
    Switch(lblCustomDescBottom, !mCustomDescriptionBottom.empty());
    Write(lblCustomDescBottom, mCustomDescriptionBottom);
    StartRoutine(DisableScrollIfFits());
    RefreshDisplay();
    if (BGImage) BGImage->SetSprite(mMode == GrabBagMode::CashContractBag ? BGSpriteCashContracts : BGSpriteDefault);

    co_await UIScreen::PushRoutine(info);
    // Claimed only once the base push has finished, so the opening does not start while the screen
    // is still coming in.
    if (MissionReward_AutoClaim) OnClickClaimMissionReward();
    R23HandleEndPushRoutine();
}

// The screen can be pushed while it stands. Nothing may be left of the bag before: an old sub-mode would buy one without a tap.
void GrabBagModalScript::ResetToDefaults()
{
    // Must stay ahead of the line that clears mPlayerSubsData. The handler hangs on that very
    // object and could not be taken off once the pointer is gone.
    StopListening();
    AbortReveal();
    // These routines run on over several frames, so they are stopped before the data below is
    // cleared and cannot wake up in the middle of the next bag.
    for (const RoutineHandle& timer : {mTimerUpdateRout, mScheduleRwCoroutine, m_freeBagTimer}) timer.Stop();
    mGrabBag = nullptr;
    mMode = GrabBagMode::Store;
    mSubMode = GrabBagR23SubMode::None;
    mCustomDescriptionBottom.clear();
    currentLeagueId = MissionReward_Progress = 0;
    MissionReward_CanClaim = MissionReward_AutoClaim = isOpenAll = false;
    mPlayerSubsData = nullptr;
    mScheduleRWData = nullptr;
    mShopItemData = nullptr;

    Empty(TileRoot);
    HideButtons();
    HideCounters();
    Switch(mSubscriptionBtn, false);
    // From here on, parts that a mode may have hidden, shown or restyled go back to their plain
    // state. The layout functions then need to set only what differs in their own mode.
    Switch(buyBtn, false);
    Switch(Tagline, true);
    Switch(FindBelow(GetObject(), "Button_Close"), true);
    DressOpenButton(UIButtonGreenImage, ZQXLocalization::Get("!!INVENTORY_OPEN"));
    if (const Ref<CanvasGroup> body = BodyGroup()) body->SetCatchesTouches(true);
}

// The sub-mode has a key of its own and is read even when no mode was passed. The bag is optional
// too: Row() gives null without one, and the callers here test for that.
void GrabBagModalScript::ReadParameters(const ScreenInfo& info)
{
    mGrabBag = info.TryGet<Ptr<GrabBagInfo>>(infoGrabBag);
    currentLeagueId = info.TryGet<int>(infoCurrentLeagueID);
    if (info.KeyExists(infoGrabBagMode)) ReadParametersOfMode(info);
    if (info.KeyExists(infoGrabBagSubMode)) mSubMode = info.Get<GrabBagR23SubMode>(infoGrabBagSubMode);
}

// Called only when the mode key is present; otherwise mMode keeps the Store value from the reset.
// The bottom description is read for any mode passed, the other keys only for the mode they belong
// to.
void GrabBagModalScript::ReadParametersOfMode(const ScreenInfo& info)
{
    mMode = info.Get<GrabBagMode>(infoGrabBagMode);
    mCustomDescriptionBottom = info.TryGet<std::string>(infoCustomDescOnBottom);
    if (mMode == GrabBagMode::VersusBagInfo) {
        mShopItemData = info.TryGet<Ptr<VersusShopBagItem_R36>>(infoVersusCurrencyItem);
    } else if (mMode == GrabBagMode::SubsScheduleReward) {
        mPlayerSubsData = info.TryGet<Ptr<PlayerSubsData>>(infoPlayerSubsData);
        mScheduleRWData = info.TryGet<Ptr<SubscriptionScheduledRewardData>>(infoScheduleRewardData);
    } else if (mMode == GrabBagMode::MissionReward) {
        Write(MissionReward_ProgressDescription, info.TryGet<std::string>(infoGrabBagRewardProgressStrings));
        MissionReward_CanClaim = info.TryGet<bool>(infoGrabBagRewardAvailable);
        MissionReward_Progress = info.TryGet<int>(infoGrabBagRewardProgress);
        MissionReward_AutoClaim = info.TryGet<bool>(infoGrabBagAutoClaim);
    }
}

// Each handler added here has its counterpart in StopListening. A new one needs a line there as
// well, or a second push would attach it twice and one event would be handled two times.
void GrabBagModalScript::Listen()
{
    ICMultiplayerEvent::onProcessGrabBagOpen += Bind(this, &GrabBagModalScript::OnRequestBagOpenComplete);
    // A mission's bag listens to this event in addition to the general one above, not in its
    // place.
    if (mMode == GrabBagMode::MissionReward)
        ICMultiplayerEvent::onProcessMissionRewardGrabBagOpen += Bind(this, &GrabBagModalScript::OnRequestMissionRewardBagOpenComplete);
    if (mPlayerSubsData)
        mPlayerSubsData->onUpdateSubsScheduleRewardsByScheduleID += Bind(this, &GrabBagModalScript::OnUpdatePlayerSubsScheduleRewards);
}

// This handler is attached through Follow and is not among those that StopListening removes, so a
// reset for a new bag leaves it in place.
void GrabBagModalScript::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onBuyVersusItemSuccess, &GrabBagModalScript::OnBuyVersusItemSuccess);
}

// ---- Going

void GrabBagModalScript::StopListening()
{
    ICMultiplayerEvent::onProcessGrabBagOpen -= Bind(this, &GrabBagModalScript::OnRequestBagOpenComplete);
    ICMultiplayerEvent::onProcessMissionRewardGrabBagOpen -= Bind(this, &GrabBagModalScript::OnRequestMissionRewardBagOpenComplete);
    ICMultiplayerEvent::onSubscriptionVerify -= Bind(this, &GrabBagModalScript::OnSubscriptionChange);
    if (mPlayerSubsData)
        mPlayerSubsData->onUpdateSubsScheduleRewardsByScheduleID -= Bind(this, &GrabBagModalScript::OnUpdatePlayerSubsScheduleRewards);
}

Routine GrabBagModalScript::PopRoutine()
{
    StopListening();
    BlockToasts(false);
    // The exchange comes first in the condition, so the flag is cleared even if the player has no
    // contract. The details are therefore queued at most once for a revealed contract.
    if (std::exchange(mIsContractRevealed, false) && PlayerInfoScript::Player().CashContract) {
        const ScreenInfo details{{"panel_mode", ContractDetailPanelMode::ShowActiveContract}, {"fromGBModal", true}};
        UIManager::Instance()->QueuePush("frontEnd_cash_contract_details", New<ScreenInfo>(details));
    }
    // When the store's stack is the screen about to be on top, the store is told by hand that it
    // has the focus. This is decided before the base pop is awaited.
    if (StoreMain::HasInstance() && As<StoreStackController>(UIManager::Instance()->PendingTopScreen()))
        StoreMain::Instance()->OnFocusManually();
    co_await UIScreen::PopRoutine();
}

// While a bag is being opened, Back only skips ahead in the reveal. Leaving takes another Back
// after mIsOpening has been cleared.
void GrabBagModalScript::Back()
{
    if (mIsOpening) OnClickSkip();
    else UIScreen::Back();
}

void GrabBagModalScript::OnDestroyed()
{
    StopListening();
    BlockToasts(false); // a change of the menu clears the stack without any pop
    // Takes the loaded shard picture off the material, so that a material outliving the screen
    // does not hold on to the texture.
    if (shardMaterial) shardMaterial->SetTexture("_MainTex", nullptr);
}

// A toast would tell what is in the bag before the bag does.
void GrabBagModalScript::BlockToasts(bool blocked)
{
    // The controller is touched only when the state changes. PopRoutine and OnDestroyed may both
    // pass false: the second time the old value is false too, nothing differs, and a block set by
    // someone else is left alone.
    if (std::exchange(mIsToastLocked, blocked) != blocked && ToastController::HasInstance()) ToastController::Instance()->block = blocked;
}

// ---- Covered by others

void GrabBagModalScript::OnLostFocus()
{
    UIScreen::OnLostFocus();
    if (const Ref<RayCaster> touches = GetComponent<RayCaster>()) touches->SetComponentEnabled(false);
    needRefresh = true;
}

// The root is shown again according to the hideOnFocusLost that was in force while the screen was
// covered, so that test must come before the default is restored. needRefresh is set only by a
// loss of focus, which keeps the first focus from drawing on top of what the push draws.
void GrabBagModalScript::OnFocus()
{
    UIScreen::OnFocus();
    if (hideOnFocusLost) Switch(hideFocusRoot, true);
    if (const Ref<RayCaster> touches = GetComponent<RayCaster>()) touches->SetComponentEnabled(true);
    hideOnFocusLost = mDefaultHideOnFocusLost;
    if (std::exchange(needRefresh, false)) RefreshDisplay();
}

// Null when the template has no hideFocusRoot or the root carries no CanvasGroup.
Ref<CanvasGroup> GrabBagModalScript::BodyGroup() const { return hideFocusRoot ? hideFocusRoot->GetComponent<CanvasGroup>() : nullptr; }

// Only the alpha and the touches change. The object itself stays active, unlike with a Switch to
// false, so routines running on it are not cut off.
void GrabBagModalScript::HideOnPushSubscriptionScreen()
{
    const Ref<CanvasGroup> body = BodyGroup();
    if (!body) return;
    body->SetAlpha(0);
    body->SetCatchesTouches(false);
}

// Without a group nothing was hidden, so no routine is started.
void GrabBagModalScript::ShowOnCloseSubscriptionScreen()
{
    if (BodyGroup()) StartRoutine(ShowBodyLater());
}

// Alpha and touches return together after 0.15 seconds, so no tap lands on a body that cannot be
// seen yet.
Routine GrabBagModalScript::ShowBodyLater()
{
    co_await Seconds(0.15);
    BodyGroup()->SetAlpha(1);
    BodyGroup()->SetCatchesTouches(true);
}

// ---- The bag

int64_t GrabBagModalScript::Balance() const
{
    const Ptr<CurrencyData> currency = Row() ? Row()->Curency() : nullptr;
    return currency ? PlayerInfoScript::Resources().GetCurrencyAmount(currency->ID) : 0;
}

// Compares with the free bag of the league the player is in, not with currentLeagueId. While the
// player browses another league, its bag does not count as the daily one unless both share the
// same ID.
bool GrabBagModalScript::IsFreeDailyBag() const
{
    const Ptr<PlayerLeague>& league = PlayerInfoScript::League().currentPlayerLeague;
    return Row() && league && league->Form && Row()->ID == league->Form->FreeBagID;
}
