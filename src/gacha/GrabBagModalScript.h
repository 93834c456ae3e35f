#pragma once
#include "gacha/GrabBagInfo.h"
#include "gacha/GrabBagMode.h"
#include "store/vip/IScreenUnderSubscriptionScreen.h"
#include "ui/stack/UIScreen.h"

class AudioClip;
class BeltItemDisplayController_R39;
class Button;
class CanvasGroup;
class CurrencyTileScript;
class GrabBagModalScript_r25;
class GrabBagOpenData;
class GrabBagToolTipController_r25;
class Image;
class InventoryTileScript;
class LKAnalyticsTransaction;
class Material;
class PlayerSubsData;
class PosterTileScript;
class ProgressBar;
class RectTransform;
class RewardEntry;
class RuneTileScript_R39;
class ScrollView;
class SkinTileScript;
class Sprite;
class SubscriptionScheduledRewardData;
class Text;
class Texture;
class VersusShopBagItem_R36;
class WrestlerItem;
class ZQXText;

// The one screen of all bags. It shows what a bag may hold, buys, opens or claims it, and reveals what was in it.
//
//     UIManager::Instance()->QueuePush("frontEnd_grabBag", New<ScreenInfo>(ScreenInfo{{"grabbag", GrabBagInfo::OfAvailable(bag)}}));
//
// A source file for each topic: the headings below are their names.
class GrabBagModalScript : public UIScreen, public IScreenUnderSubscriptionScreen {
    COMPONENT(GrabBagModalScript, UIScreen)
public:
    using Rewards = List<Ptr<RewardEntry>>;

    static constexpr const char* prefabName = "frontEnd_grabBag";
    static constexpr const char* infoGrabBag = "grabbag";                 // Ptr<GrabBagInfo>
    static constexpr const char* infoCurrentLeagueID = "CurrentLeagueID"; // lets the player browse the free bags of the leagues
    static constexpr const char* infoGrabBagSubMode = "grabbag_submode";
    static constexpr const char* infoGrabBagMode = "grabbag_mode"; // without it the rest is not read
    static constexpr const char* infoCustomDescOnBottom = "custom_desc_bottom";
    static constexpr const char* infoGrabBagAutoClaim = "grabbag_auto_claim"; // these four: of a mission's bag
    static constexpr const char* infoGrabBagRewardProgressStrings = "grabbag_progress_description";
    static constexpr const char* infoGrabBagRewardAvailable = "grabbag_reward_available";
    static constexpr const char* infoGrabBagRewardProgress = "grabbag_progress";
    static constexpr const char* infoVersusCurrencyItem = "info_versus_currency_item";
    static constexpr const char* infoPlayerSubsData = "player_sub_data";
    static constexpr const char* infoScheduleRewardData = "schedule_reward_data";

    // ---- GrabBagModalScript: coming and going
    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void Back() override; // from a bag that is being opened to all that is in it
    void OnFocus() override;
    void OnLostFocus() override;
    void HideOnPushSubscriptionScreen() override;
    void ShowOnCloseSubscriptionScreen() override;
    void OnEnabled() override;
    void OnDestroyed() override;

    // ---- GrabBagModalDisplay: the bag, its contents and its buttons
    void RefreshDisplay();
    void OnItemClick();
    void OnClickCurrentCurrenyParent();

    // ---- GrabBagModalTimers: countdowns, subscriptions and the free bag
    void OnLeagueFreeBagChange(int delta);
    void OnClickSubscription();

    // ---- GrabBagModalOpening: from a tap to the server and back
    void OnClickBuy();
    void OnClickOpen(bool opensAll);
    void OnShowInfo(bool opensAllAfterwards);
    void HandleOpenGrabFreeDailyBag();
    void OnClickClaimMissionReward();
    void R23MerchStoreOnClickBuy();
    void OnTapBuyVersusItem();
    void SetIsOpenAll(bool opensAll) { isOpenAll = opensAll; }

    // ---- GrabBagModalReveal: one reward after the other
    void DoReveal(Rewards rewards);
    bool IsRevealing() const { return mIsOpening; }
    void OnClickNextPrize() { mIsNextPriceClicked = true; }
    void OnClickSkip();
    void OnClickQuickBack();
    void SkipShardAnimation();
    // The template's tweens call these.
    void OnRevealSash(bool isShard);
    void OnPresentPrize();
    void StartCountingShardPoint();
    void OnShardExplosion();
    void OnPlayExplosionAudioClip();
    void OnShardMove();
    void OnFinishShardAnimation();

    bool ReadyForRevealAnim = false; // the tile of a belt or rune may begin its animation

private:
    enum class Payment { Open, Buy }; // with what the player has for it, or at its price
    enum class HowMany { One, All };
    enum class OpenButton { None, One, All };

    void ResetToDefaults();
    void ReadParameters(const ScreenInfo& info);
    void ReadParametersOfMode(const ScreenInfo& info);
    void Listen();
    void StopListening();
    void BlockToasts(bool blocked);
    Ref<CanvasGroup> BodyGroup() const;
    Routine ShowBodyLater();
    Ptr<GrabBagData> Row() const { return mGrabBag ? mGrabBag->data() : nullptr; }
    int64_t Balance() const; // of what the bag is paid with
    bool IsFreeDailyBag() const;

    void ShowHead(const std::string& name, const std::string& description, const std::string& texture, const std::string& textureOpen);
    void ShowBag();
    void ShowVersusItem();
    void ShowTagline(const GrabBagData& row);
    void MakeContentTiles();
    Routine DisableScrollIfFits();
    void ShowStoreLayout();
    void ShowPrice(const GrabBagData& row);
    void ShowMissionLayout();
    void R23MerchStoreUpdateDisplay();
    void ShowMerchPrice();
    void ShowVersusPrice();
    void ShowAvailable(const std::string& count);
    void ShowOpenButton(OpenButton shown);
    void HideButtons();
    void HideCounters();

    Routine DoTimerUpdate();
    void ShowSubscriptionLayout();
    Routine DoScheduleRewardTimerUpdate(double interval, bool updatesText);
    void OnSubscriptionChange(bool);
    void OnUpdatePlayerSubsScheduleRewards(PlayerSubsData& subscription, const std::string& scheduleID);
    void TakeScheduleOf(PlayerSubsData& subscription);
    void UpdateDailyFreeBagUI();
    Routine IE_UpdateDailyFreeBagUI();
    void ShowLeagueStrip();
    void DressOpenButton(const Ptr<Sprite>& look, const std::string& label);
    static int64_t FreeBagTokens();

    void OpenFreeBag();
    void ClaimScheduledReward(HowMany howMany);
    void ClaimContractReward();
    void OpenAll();
    void OpenWithoutReport(HowMany howMany);
    void GetAndOpenFunction(Payment payment, HowMany howMany);
    void OfferMoreCurrency(const std::string& currencyID, int64_t missing, Payment payment);
    void OnClaimedFreeGrabBag(bool success, const Value& reply);
    void CashContractBagOpenCallback(bool success, const Value& reply);
    void R23HandleEndPushRoutine();
    Rewards TakeRewards(const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>& transaction);
    void OnRequestBagOpenComplete(const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>& transaction);
    void OnRequestMissionRewardBagOpenComplete(const List<Ptr<GrabBagOpenData>>& items, const Ptr<LKAnalyticsTransaction>& transaction);
    void OnBuyVersusItemSuccess(const std::string& id, int purchased);
    Routine RefreshDisplayLater();

    Routine Reveal(Rewards rewards);
    Routine CountUp(int total);
    Routine WaitForTap();
    Routine Present(Ptr<RewardEntry> reward, int left);
    Routine PutAway(Ptr<RewardEntry> reward);
    Routine SendShardsToSuperstar();
    Routine EndReveal();
    Routine WatchSummary();
    void AbortReveal();
    bool CanOpenAnother() const;
    bool IsIdleOnTop() const;
    bool ShowPrize(const Ptr<RewardEntry>& reward);
    void ShowPoster(const Ptr<RewardEntry>& reward);
    void ShowShards(const Ptr<RewardEntry>& reward);
    void HidePrizes();
    void UpdateShardProgressBar(std::string_view shardID, const Ptr<WrestlerItem>& superstar, int gained);
    void ShowShardCount(int count);
    Routine CountShards();
    void LoadShardTextureCallback(const Ptr<Texture>& texture);

    // ---- Parts of the template

    Ref<ZQXText> OfferName, Tagline, DescriptionText, NumAvailable, TimerText, lblCustomDescBottom;
    Ref<Image> BGImage, BagImage, BagImageOpen;
    Ptr<Sprite> BGSpriteDefault, BGSpriteCashContracts;
    Ref<SceneObject> TimerObject, infoButton;
    Ref<SceneObject> TileRoot, TilePrefab, rewardTile; // the contents; the last one is for the versus shop
    Ref<RectTransform> ScrollArea;
    Ref<ScrollView> Scroller;
    Ref<SceneObject> TileRootR25; // the odds, where they are shown in place of the contents
    Ref<GrabBagModalScript_r25> grabBagModalScriptR25Controller;
    Ref<GrabBagToolTipController_r25> toolTipInfo;

    Ref<SceneObject> objButtonsRoot, BuyButtonRoot, OpenButtonRoot, OpenAllButton, mSubscriptionBtn;
    Ptr<Sprite> UIButtonGreenImage, UIButtonGreyImage;
    Ref<UITweenController> OpenButtonUnactiveAnimation;
    Ref<ZQXText> OfferCost, OfferCostQuick;
    Ref<SceneObject> CurrencyIconHard, CurrencyIconAlt, CurrencyIconHardQuick;
    Ref<Image> CurrencyIconAltImage, CurrencyIconAltQuick;
    Ref<SceneObject> mCurrentCurrencyParent; // what the player has of the price's currency
    Ref<Image> mCurrentCurrencyImg;
    Ref<Text> mCurrencyPlayerHasLbl;

    Ref<SceneObject> objR42FreeBagRoot;
    Ref<ZQXText> freeBagUnlockLeague;
    Ref<Button> prevButtonR42, nextButtonR42;

    Ref<SceneObject> MissionReward_RootNode, MissionReward_ClaimButtonRoot;
    Ref<ZQXText> MissionReward_ProgressDescription;
    List<Ref<SceneObject>> MissionReward_ProgressCheckmarks;

    Ref<Button> purchaseButton; // of the faction's store
    Ref<ZQXText> priceValue;
    Ref<SceneObject> factionCurrencyIcon, factionCurrencyIconOld, factionCurrencyIconNew;
    Ref<Image> hardCurrencyIcon;
    Ref<SceneObject> buyBtn; // of the versus shop
    Ref<ZQXText> priceItem;
    List<Ref<SceneObject>> objNeedToHide;

    Ref<SceneObject> PrizeItemParent, DupItemParent;
    Ref<SceneObject> PosterPrizePrefab, PosterInventoryPrefab, CurrencyPrizePrefab, SkinPrizePrefab, BeltPrizePrefab, RunePrizePrefab;
    Ref<Text> BagRevealCount, BagRevealItemName, smallBagValue;
    Ref<Image> smallBagImage;
    Ref<SceneObject> mContinuePrizeBtn, ButtonSkip, mSkipShardAnimationBtn;
    Ref<SceneObject> ButtonBuyQuick, ButtonOpenQuick; // "quick": once more, without leaving the reveal
    Ref<UITweenController> BagDropTween, QuickBagDropTween, SmallBagDropTween, valueIncreasementTween, lastValueIncreasementTween;
    Ref<UITweenController> BagOpenTween, ItemRevealTween, ItemNameRevealTween, RemovePrizeTween;
    Ref<UITweenController> QuickResetTween, QuickBackTween, BagResetAndExitTween;
    Ref<UITweenController> shard_ExplosionTween, shard_MidToDownTween, shard_MidToDown_Two_Tween, shard_RemoveDupPrizeTween,
        shard_SkipAnimationTween;
    Ref<SceneObject> shardProgressBarGO;
    Ref<ProgressBar> shardProgressBar;
    Ref<Text> shardAmount;
    Ptr<Material> shardMaterial;
    Ptr<AudioClip> BagDropSound, BagOpenSound, ItemRevealSound, DuplicateSound, BagResetSound, ExplosionSound, ExplosionSound_Two,
        MoveSound, AddToBoxSound, CountingShardSound;

    // ---- Made once

    Ref<PosterTileScript> mPosterPrizeInst;
    Ref<CurrencyTileScript> mCurrencyPrizeInst;
    Ref<SkinTileScript> mSkinPrizeInst;
    Ref<BeltItemDisplayController_R39> mBeltPrizeInst;
    Ref<RuneTileScript_R39> mRunePrizeInst;
    Ref<InventoryTileScript> mInvTileInst; // the superstar to whom shards go
    bool mDefaultHideOnFocusLost = false;

    // ---- What the push has brought

    Ptr<GrabBagInfo> mGrabBag; // none for an item of the versus shop
    List<GrabBagInfo::PoolGroup> mGrabBagPools;
    GrabBagMode mMode = GrabBagMode::Store;
    GrabBagR23SubMode mSubMode = GrabBagR23SubMode::None;
    std::string mCustomDescriptionBottom;
    int currentLeagueId = 0; // whose free bag is shown; 0: no browsing
    bool MissionReward_CanClaim = false, MissionReward_AutoClaim = false;
    int MissionReward_Progress = 0;
    Ptr<PlayerSubsData> mPlayerSubsData;
    Ptr<SubscriptionScheduledRewardData> mScheduleRWData;
    Ptr<VersusShopBagItem_R36> mShopItemData;

    // ---- What goes on

    RoutineHandle mTimerUpdateRout, mScheduleRwCoroutine, m_freeBagTimer, m_reveal, m_summaryWatch, m_shardCounter;
    bool needRefresh = false, mIsToastLocked = false, mIsContractRevealed = false;
    bool fire_analytics = false; // the next opening was bought, so it is reported
    bool isOpenAll = false;
    int64_t totalOpenBag = 0;
    Rewards listRewards;
    bool mIsOpening = false, mQuickReveal = false, mIsNextPriceClicked = false, isSkip = false;
    bool isDuplicate = false, isShardTweenPlaying = false;
    bool isSkipShardAnimStepOne = true;                          // the shards have not begun to move
    int shardOrigin = 0, shardBalance = 0, shardRecuitValue = 0; // before, after, and needed
};
