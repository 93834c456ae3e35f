#include "gacha/boxes/SBGMainTopAreaController.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Numbers.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Slider.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGQuantity.h"
#include "gacha/boxes/SBGSegmentData.h"
#include "items/CurrencyData.h"
#include "items/InventoryItem.h"
#include "items/ItemEvents.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGMainTopAreaController)
{
    FIELDS(eventIcon, eventIconTypeSprites, timerText, boxLevelText, boxLevelProgressText, boxLevelProgressFill, vaultID, activeNumber,
        lblBoostBadge, mSortTypeText, objActivityTrackerType, lblActivityTrackerWithImage, lblActivityTrackerWithoutImage,
        imgActivityTracker, caseTweener, ResourceBar, imgCurrency, txtCurrencyAmount, txtCurrencyTimesAmount, progressBar, lerpCurve,
        isMuteSoundBar)
    OPTIONAL_FIELDS(sbgMain, boxPicture, timerActivityLogText, levelObj, levelBonusesObj, levelBonusesText, levelUpBonusEffectObj,
        particleLevelUpBonusesEffect, shardObject, mutilplierValue, mutilplierValueBottom, FullEffectObj, fullBarSound, loadingTrailSound,
        sfxBonusClaimActive, vfxFullBar)
    BUTTONS(OnActiveNumberClicked, OnClickLTCTooltip, OnClickInfo, OnClickSBGProgress, OnClickActivityTrackerBar, OnClickViewBoost,
        OnClickEventIcon, OnClaimLevelUpBonuses, OnClickSortOpen, OnClickSortReverse)
}

static SBGManager& Boxes() { return *SBGManager::Instance(); }
static const SBGEventDetailsDataResponse& Box() { return *Boxes().selectedSBGEvent; }

void SBGMainTopAreaController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onProcessInventoryUpdate, &SBGMainTopAreaController::OnInventoryUpdated);
    if (const Ref<SBGActivityTrackerController>& tracker = SBGActivityTrackerController::Instance())
        tracker->onFireTriggerActivityTracker += Bind(this, &SBGMainTopAreaController::OnNews);
    if (!isPopulateLTCDone) StartBar();
}

void SBGMainTopAreaController::OnDisabled()
{
    if (const Ref<SBGActivityTrackerController>& tracker = SBGActivityTrackerController::Instance())
        tracker->onFireTriggerActivityTracker -= Bind(this, &SBGMainTopAreaController::OnNews);
}

void SBGMainTopAreaController::OnInventoryUpdated(bool success)
{
    if (success && sbgMain) PopulateLtcUI();
}

void SBGMainTopAreaController::OnFrame()
{
    timeCounter += float(Clock::GameDelta());
    if (timeCounter <= COUNTER_INTERVAL) return;
    timeCounter = 0;
    ShowTimeLeft();
    ShowBoosts();
}

void SBGMainTopAreaController::ShowTimeLeft()
{
    _timeLeftTracker = FactionR23Util::GetTimeLeft(Box().StartTimestamp, Box().EndTimestamp);
    const std::string left = FactionR23Util::BuildSeasonDaysString(_timeLeftTracker);
    Write(timerText, left);
    Write(timerActivityLogText, left);
}
void SBGMainTopAreaController::ShowBoosts()
{
    constexpr int kMost = 9;
    Write(lblBoostBadge, Box().totalBoostActive > kMost ? "9+" : Grouped(Box().totalBoostActive));
}

// ---- The box

void SBGMainTopAreaController::Populate()
{
    PopulateTopArea();
    PopulateMiddleArea();
    PopulateLtcUI();
    UpdateDisplayAfterFilter();
}

void SBGMainTopAreaController::PopulateTopArea()
{
    const SBGEventDetailsDataResponse& box = Box();
    if (!box.segmentData) return;
    Write(boxLevelText, Grouped(box.CurrentLevel));
    const SBGSegmentData::LevelData level = box.segmentData->GetLevelData(box.CurrentPoint);
    const bool isTop = Boxes().IsLevelMax(box.CurrentPoint);
    Write(boxLevelProgressText, isTop ? ZQXLocalization::Get("!!R32_SBG_MAX_LEVEL")
                                      : Grouped(box.CurrentPoint - level.start) + "/" + Grouped(level.end - level.start));
    boxLevelProgressFill->SetFillAmount(isTop ? 1 : level.PartOf(box.CurrentPoint));

    constexpr size_t kPicture[] = {2, 1, 3, 3}; // by the type of the box
    const Ptr<SBGEventData> event = Boxes().GetSelectedEventData();
    if (event && size_t(event->SBGType) < std::size(kPicture) && kPicture[size_t(event->SBGType)] < eventIconTypeSprites.size())
        eventIcon->SetSprite(eventIconTypeSprites[kPicture[size_t(event->SBGType)]]);
    const Ptr<Sprite> picture = boxPicture ? boxPicture->GetSprite() : nullptr;
    if (boxPicture && event && (!picture || picture->GetName() != event->LootTexture)) // once: it would blink with each news
        ZQXResourceManager::LoadOnDemandLooseTextureToImage(event->LootTexture, boxPicture);
    Write(vaultID, ZQXLocalization::Fill("!!R32_SBG_VAULTID", box.SbgShortID));
    ShowTimeLeft();

    if (!levelBonusesObj) return;
    bool hasBonus = false;
    for (int claimed = box.lastLevelBonusClaimed; claimed < box.CurrentLevel && !hasBonus; claimed++)
        hasBonus = !box.segmentData->GetBonusOfLevel(claimed + 1).empty();
    Write(levelBonusesText, ZQXLocalization::Fill("!!R37_SBG_VAULT_LEVEL_REWARD", box.CurrentLevel));
    Switch(levelBonusesObj, hasBonus);
    Switch(levelObj, !hasBonus);
    List<std::string>& shown = Boxes().isShowLevelUpRewardEffect;
    const std::string own = GetObject().GetName();
    const bool isPlaying = particleLevelUpBonusesEffect && particleLevelUpBonusesEffect->AnyTweenPlaying();
    if (!hasBonus || !levelUpBonusEffectObj || isPlaying || shown.Contains(own)) return;
    shown.Add(own);
    Switch(levelUpBonusEffectObj, true);
    PlayTween(particleLevelUpBonusesEffect);
    PlaySound(sfxBonusClaimActive);
}

void SBGMainTopAreaController::PopulateMiddleArea()
{
    Write(activeNumber, ZQXLocalization::Fill("!!R32_SBG_PLAYERCOUNT", Box().activeNumber));
    ShowBoosts();
}

void SBGMainTopAreaController::UpdateDisplayAfterFilter()
{
    const int filter = sbgMain ? sbgMain->GetFilter() : 0;
    Write(mSortTypeText, filter == 0 ? ZQXLocalization::Get("!!R32_ALL") : ZQXLocalization::Fill("!!R32_SBG_TIER", filter));
}

// ---- The currency of the box

static Ptr<CurrencyData> GetCurrency()
{
    const Ptr<SBGEventData> event = Boxes().GetSelectedEventData();
    return event ? event->LTCCurrency() : nullptr;
}

int64_t SBGMainTopAreaController::GetPrice() const { return sbgMain ? sbgMain->GetPullCost(0) : Box().LTCCost; }

void SBGMainTopAreaController::PopulateLtcUI()
{
    const Ptr<SBGEventData> event = Boxes().GetSelectedEventData();
    const Ptr<CurrencyData> currency = GetCurrency();
    if (!event || !currency || event->PullOption == PullOptionType::HC_Only) return Switch(ResourceBar, false);
    const int64_t amount = PlayerInfoScript::Resources().GetCurrencyAmount(event->LTCCurrencyID);
    if (amount == lastAmount && isInitLTCUI) return;
    lastAmount = amount;
    isInitLTCUI = true;
    Switch(ResourceBar, true);
    constexpr std::string_view kNoPicture = "UI/Gacha/";
    if (currency->IconTexture != kNoPicture) ZQXResourceManager::LoadOnDemandLooseTextureToImage(currency->IconTexture, imgCurrency);
    if (amount > 0 && !isMuteSoundBar) PlaySound(loadingTrailSound);
    isPopulateLTCDone = false;
    if (GetObject().IsActive()) StartBar(); // else as soon as it is seen
}

void SBGMainTopAreaController::StartBar()
{
    CR_ResourceBarMove.Stop();
    CR_ResourceBarMove = StartRoutine(FillBar(lastAmount, GetPrice()));
}

Ref<Image> SBGMainTopAreaController::GetBar() const
{
    const Ref<SceneObject> bar = FindBelow(progressBar->GetObject(), PROGRESS_BAR_BG);
    return bar ? bar->GetComponent<Image>() : nullptr;
}

Routine SBGMainTopAreaController::FillBar(int64_t amount, int64_t cost)
{
    constexpr double kStep = 0.02;
    constexpr float kNearlyFull = 0.9f, kSteps = 70;
    const Ref<Image> bar = GetBar();
    const float to = cost > 0 ? std::clamp(float(amount) / float(cost), 0.0f, 1.0f) : 1;
    if (to >= 1) Switch(FullEffectObj, true);
    else if (sbgMain) {
        Switch(FullEffectObj, false);
        sbgMain->EffectButton1(false);
    }
    Switch(vfxFullBar, false);
    bool isFull = false;
    for (float elapsed = 0; bar && elapsed < RESOURCE_BAR_DURATION; elapsed += float(Clock::GameDelta())) {
        const float fill = to * lerpCurve.At(elapsed);
        bar->SetFillAmount(fill);
        DisplayCurrencyAmountOnProgressBar(int64_t(RoundHalfEven(double(fill) * double(cost))), cost);
        if (fill >= kNearlyFull && to >= 1 && !std::exchange(isFull, true)) PlayFullAnimation();
        co_await Seconds(kStep);
    }
    if (bar) bar->SetFillAmount(to);
    // What goes beyond one pull is counted up.
    const float step = std::max(float(amount - cost) / kSteps, 1.0f);
    for (float counted = float(cost); counted < float(amount); counted += step) {
        DisplayCurrencyAmountOnProgressBar(int64_t(RoundHalfEven(counted)), cost);
        co_await Seconds(kStep);
    }
    DisplayCurrencyAmountOnProgressBar(amount, cost);
    NeedRefresh = false;
    isPopulateLTCDone = true;
}

void SBGMainTopAreaController::PlayFullAnimation()
{
    if (!isMuteSoundBar) PlaySound(fullBarSound);
    Switch(vfxFullBar, true);
    if (sbgMain) sbgMain->EffectButton1(true);
}

void SBGMainTopAreaController::DisplayCurrencyAmountOnProgressBar(int64_t amount, int64_t cost)
{
    const int64_t times = cost > 0 ? amount / cost : 0;
    Write(txtCurrencyAmount, Grouped(amount) + "/" + Grouped(cost));
    Write(txtCurrencyTimesAmount, amount < cost ? "" : ZQXLocalization::Fill("!!SBG_DRAWS", times));
    if (std::exchange(currencyAmountTimes, times) >= times) return;
    m_pulse.Stop();
    m_pulse = StartRoutine(PulseTimes());
}

Routine SBGMainTopAreaController::PulseTimes()
{
    constexpr float kHalf = 0.5f, kLarge = 2;
    const auto scale = [this](float part) {
        const float size = std::lerp(1.0f, kLarge, lerpCurve.At(part));
        txtCurrencyTimesAmount->GetObject().GetTransform().SetLocalScale({size, size, 1});
    };
    for (float elapsed = 0; elapsed < kHalf; elapsed += float(Clock::GameDelta())) {
        scale(elapsed / kHalf);
        co_await NextFrame();
    }
    for (float elapsed = 0; elapsed < kHalf; elapsed += float(Clock::GameDelta())) {
        scale(1 - elapsed / kHalf);
        co_await NextFrame();
    }
    scale(0);
}

// ---- News

Routine SBGMainTopAreaController::ShowNewsSoon(SBGActivityTrackerController::ActivityTrackerData news)
{
    PlayTween(caseTweener);
    co_await Seconds(0.25);
    ShowActivityTracker(news);
}

void SBGMainTopAreaController::ShowActivityTracker(const SBGActivityTrackerController::ActivityTrackerData& news)
{
    using State = SBGActivityTrackerController::TrackerState;
    enum Layout { Picture, Words, Time };
    const bool hasPicture =
        news.state == State::SHOWING_TIER_1 || news.state == State::SHOWING_TIER_3 || news.state == State::SHOWING_TIER_7;
    const Layout layout = hasPicture ? Picture : news.state == State::SHOWING_TIER_6 ? Time : Words;
    for (int i = 0; i < objActivityTrackerType.Count(); i++) Switch(objActivityTrackerType[size_t(i)], i == layout);
    if (layout == Words) Write(lblActivityTrackerWithoutImage, news.strActivityLog);
    if (layout != Picture) return;
    Write(lblActivityTrackerWithImage, news.strActivityLog);
    InitImageItem(news.itemID, news.itemIndex);
}

void SBGMainTopAreaController::InitImageItem(const std::string& itemID, int itemIndex)
{
    const SBGWeightTableData& table = *Boxes().selectedWeightTable;
    const bool isOfBox = table.Has(itemIndex), isHidden = isOfBox && Boxes().IsHidden(itemIndex);
    const auto item = New<InventoryItem>(isOfBox ? table.ItemsID[size_t(itemIndex)] : itemID);
    const bool isShard = item->ItemType == InventoryItemType::Shard && !isHidden;
    for (const Ref<ZQXText>& label : {mutilplierValue, mutilplierValueBottom}) {
        Write(label, "");
        Switch(label, !isHidden);
    }
    Switch(shardObject, isShard);
    if (sbgMain) sbgMain->homeScrollerController->LoadRewardSprite(item, imgActivityTracker, nullptr, isHidden);
    if (isHidden || !isOfBox) return;

    const SBGQuantity quantity(*item, table.QuantityPerAmount[size_t(itemIndex)]);
    Switch(mutilplierValue, !quantity.isBelow);
    Write(quantity.isBelow ? mutilplierValueBottom : mutilplierValue, quantity.text);
}

// ---- Buttons

static constexpr float kUntilTapped = 2147483648.0f; // seconds

void SBGMainTopAreaController::OnActiveNumberClicked()
{
    UIToolTipController::Instance()->Show(&activeNumber->GetObject(),
        {.tailDirection = UIToolTipController::TailDirection::Left, .fixedWidth = 200, .fixedHeight = -1, .timeout = kUntilTapped},
        ZQXLocalization::Fill("!!R32_SBG_PLAYERCOUNT_TOOLTIP", Box().activeNumber, Box().totalPlayersinBox));
}

void SBGMainTopAreaController::OnClickLTCTooltip()
{
    const Ptr<CurrencyData> currency = GetCurrency();
    if (!currency) return;
    UIToolTipController::Instance()->Show(&imgCurrency->GetObject(),
        {.tailDirection = UIToolTipController::TailDirection::Up, .fixedWidth = 0, .fixedHeight = 0, .timeout = kUntilTapped},
        ZQXLocalization::Fill("!!R32_SBG_LTC_TOOLTIP", currency->CurrencyName(), Box().LTCCost));
}

void SBGMainTopAreaController::OpenProgress(const char* flag)
{
    const auto info = New<ScreenInfo>(ScreenInfo{{"key_EventData", Boxes().GetSelectedEventData()}, {"key_SegmentID", Box().SegmentID}});
    if (flag) info->Add(flag, true);
    UIManager::Instance()->QueuePush("frontEnd_sbg_progress", info);
}
void SBGMainTopAreaController::OnClickInfo() { OpenProgress(nullptr); }
void SBGMainTopAreaController::OnClickSBGProgress() { OpenProgress("key_ShouldOpenBonus"); }
void SBGMainTopAreaController::OnClickActivityTrackerBar()
{
    if (sbgMain) sbgMain->OnClickActivityTrackerBar();
}
void SBGMainTopAreaController::OnClickViewBoost() { UIManager::Instance()->QueuePush("frontEnd_sbg_boost_view"); }
void SBGMainTopAreaController::OnClickEventIcon() { UIManager::Instance()->QueuePush("frontEnd_sbg_onboarding"); }
void SBGMainTopAreaController::OnClaimLevelUpBonuses()
{
    UIManager::Instance()->QueuePush("frontEnd_sbg_claim_levelup_bonuses",
        New<ScreenInfo>(ScreenInfo{{"ClaimedLevel", Box().lastLevelBonusClaimed}, {"CurrentLevel", Box().CurrentLevel}}));
}
void SBGMainTopAreaController::OnClickSortOpen()
{
    if (sbgMain) sbgMain->OnClickSortOpen();
}
void SBGMainTopAreaController::OnClickSortReverse()
{
    if (sbgMain) sbgMain->OnClickSortReverse();
}
