#include "ui/popups/ToastController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/ToastLinks.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleSessionManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/LKGame_R50.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/Format.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "engine/input/EventSystem.h"
#include "engine/input/Input.h"
#include "engine/render/Font.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/system/Device.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "factions/quests/GroupFactionQuestManager.h"
#include "gacha/boxes/SBGManager.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "superstars/evolve/EvoSequenceController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ReadingPause.h"
#include "ui/popups/SimplePopupLoader.h"
#include "ui/popups/ToastSwipeDetector.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"
#include "ui/UIButtonScale.h"

DESCRIBE(ToastController::Config) { FIELDS(id, icon, iconScale, titleTextRef, descTextRef, descTextMultiRef, color, r26ToastType) }

DESCRIBE(ToastController)
{
    FIELDS(configs, description, showTween, hideTween, thisCanvas, Button, ToastButtonScale, background, subBackground, backgroundGradient,
        subBackgroundGradient, progressIcon, progressFillImage, progressText, progressSubRoot, tapToViewText)
    FIELDS(actionableColor, actionableGradientColor, informationalColor, informationalGradientColor, progressColor, progressGradientColor,
        fillProgressToastSFX, fillProgressToastFullSFX, dailyMissionProgressIcon, pvpProgressIcon, rbeProgressIcon)
    OPTIONAL_FIELDS(idleDelay, idleDelayForMission, defaultColor, defaultGradientColor, tapOnToastSFX, subBackgroundActionableGradient,
        subBackgroundInformationalGradient, backgroundSpriteArr, plainFace, dynamicFont, btnSkipAll)
    BUTTONS(OnClickToast, OnClickSkipAll)
}

static bool IsTermOfUse(const ToastController::QueueItem& item)
{
    return item.simpleTextMessage == ZQXLocalization::Get("!!R493_TOAST_TERM_OF_SERVICE");
}

static bool IsProgress(const ToastController::QueueItem& item) { return item.configName == "Progress"; }

static bool IsActionable(const ToastController::QueueItem& item)
{
    return item.configName == "Actionable" || item.configName == "ActionableWithCenterDesc";
}

// Only what is finished, and waits to be claimed, is worth being told in any case.
static bool CanBeSkipped(const Ptr<ToastController::QueueItem>& item) { return item->subProgress != R44_SubProgressType::Complete; }

static bool IsUnfinishedOfFaction(const ToastController::QueueItem& item)
{
    return item.isFactionToast && item.subProgress == R44_SubProgressType::Incomplete;
}

// ---- Asking for a toast

Ref<ToastController> ToastController::Instance()
{
    const Ref<SimplePopupLoader>& loader = SimplePopupLoader::Instance();
    return loader ? loader->ToastController() : nullptr;
}

bool ToastController::HasInstance() { return bool(Instance()); }

void ToastController::OnEnabled()
{
    if (description) fatItalicStaticFont = description->GetFont();
}

static void ShowNow(const ToastController::QueueItem& item)
{
    if (const Ref<ToastController> toasts = ToastController::Instance()) toasts->Show(New<ToastController::QueueItem>(item), false);
}

void ToastController::ShowInformationalToast(const std::string& text)
{
    ShowNow({.configName = "Informational", .simpleTextMessage = text});
}

void ToastController::ShowActionableToast(const std::string& text, const std::string& onClickDeepLinkUri)
{
    ShowNow({.configName = "Actionable", .simpleTextMessage = text, .onClickDeepLinkUri = onClickDeepLinkUri});
}

void ToastController::ShowAllianceHelpReceived() { ShowInformationalToast(ZQXLocalization::Get("!!ALLIANCE_HELP_WRESTLER_HEALED")); }
void ToastController::ShowRosterLockFC() { ShowInformationalToast(ZQXLocalization::Get("!!FC_ROSTER_LOCKED_DESC")); }
void ToastController::ShowInjuredWrestler() { ShowInformationalToast(ZQXLocalization::Get("!!PVP_SET_DEFENSE_SET_FAILED_INJURED")); }

void ToastController::ShowProgressToast(R26_ProgressToastType progressToastType, const Value& data)
{
    const Ptr<QueueItem> item = MakeProgressToast(progressToastType, data);
    if (item && item->progressRequirement >= 0) ShowNow(*item);
}

void ToastController::CheckShowSpecialToastTermOfUse()
{
    if (!UIManager::TermOfUseToast_Active() || PlayerInfoScript::Player().HasSeenGDPR || SceneFlowManager::InBattleScene()) return;
    ShowInformationalToast(ZQXLocalization::Get("!!R493_TOAST_TERM_OF_SERVICE"));
    PlayerInfoScript::Player().HasSeenGDPR = true;
    PlayerInfoScript::Instance()->SaveLK();
    LKAnalyticsManager::TrackTermOfUseToast(true);
}

// ---- Waiting

static bool IsIdentical(const ToastController::QueueItem& a, const ToastController::QueueItem& b)
{
    if (a.simpleTextMessage != b.simpleTextMessage || a.configName != b.configName) return false;
    if (!IsProgress(a)) return true;
    return a.playerLastProgress == b.playerLastProgress && a.playerCurrentProgress == b.playerCurrentProgress &&
           a.progressRequirement == b.progressRequirement;
}

// Later news of the same event.
static bool IsFollowUp(const ToastController::QueueItem& a, const ToastController::QueueItem& b)
{
    return IsProgress(a) && a.simpleTextMessage == b.simpleTextMessage && a.configName == b.configName && !a.rbeID.empty() &&
           a.rbeID == b.rbeID;
}

void ToastController::Show(const Ptr<QueueItem>& item, bool focreNotGTT)
{
    if (mPlayingCurrent && IsIdentical(*item, *mPlayingCurrent)) return;
    const bool isHeldBack = !focreNotGTT && IsUnfinishedOfFaction(*item);
    List<Ptr<QueueItem>>& queue = isHeldBack ? mGTTQueues : mShowQueues;
    const int known = queue.FindIndex([&](const Ptr<QueueItem>& entry) { return IsIdentical(*item, *entry) || IsFollowUp(*item, *entry); });
    if (known >= 0) {
        QueueItem& entry = *queue[size_t(known)];
        if (IsIdentical(*item, entry)) return;
        entry.playerCurrentProgress = std::max(entry.playerCurrentProgress, item->playerCurrentProgress);
        entry.subProgress =
            entry.playerCurrentProgress < entry.progressRequirement ? R44_SubProgressType::Incomplete : R44_SubProgressType::Complete;
    } else {
        queue.Add(item);
    }
    StableSort(queue, [](const Ptr<QueueItem>& a, const Ptr<QueueItem>& b) {
        return std::tie(a->configName, a->progressToastType, a->subProgress) <
               std::tie(b->configName, b->progressToastType, b->subProgress);
    });
    if (!isHeldBack && !mPlayingRout) mPlayingRout = StartRoutine(ShowAll());
}

void ToastController::Show(const Ptr<QueueItem>& item, float autoDismisTime)
{
    Show(item, false);
    StartRoutine(StopLater(autoDismisTime));
}

Routine ToastController::StopLater(float seconds)
{
    co_await Seconds(seconds);
    Stop();
    PlayTween(hideTween);
}

void ToastController::OnFrame()
{
    Switch(btnSkipAll, IsShowing() && mShowQueues.Any(CanBeSkipped));
    if (IsSnooze) return;
    if (_gtTimer > 0) {
        _gtTimer -= Clock::GameDelta();
        return;
    }
    if (mGTTQueues.empty() || block || !CanShow()) return;
    const Ptr<QueueItem> next = mGTTQueues.front();
    mGTTQueues.RemoveAt(0);
    Show(next, true);
    _gtTimer = MiscParams::Instance().GlobalToastTimer;
}

bool ToastController::CanShow()
{
    if (mPlayingCurrent && IsTermOfUse(*mPlayingCurrent) && PlayerInfoScript::HasInstance() && !PlayerInfoScript::Player().HasSeenGDPR)
        return true;
    if (TutorialController::IsInFirstSteps() || !UIManager::HasInstance()) return false;
    if (FindStacked("frontEnd_sbg_pull_room") || FindStacked("frontEnd_sbg_main"))
        return SBGManager::HasInstance() && std::exchange(SBGManager::Instance()->isShowingExceptionToast, false);
    if (PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->HasTorvoQuest()) return true;
    if (TutorialController::IsTeaching() || FindStacked("frontEnd_factionFeud_warAnims")) return false;
    if (EvoSequenceController::IsActive()) return false;
    if (ICWaitIndicator::HasInstance() && (ICWaitIndicator::Instance()->Shown() || ICWaitIndicator::Instance()->ShownDarkPanel))
        return false;
    if (PlayerVipInfoManager::HasInstance() && PlayerVipInfoManager::Instance()->isShowingAnimation) return false;
    return !InputLock::IsLocked() && (mFtueChecked || TutorialController::HasInstance());
}

// ---- Showing

Routine ToastController::ShowAll()
{
    ToastButtonScale->SetComponentEnabled(false);
    Button->SetInteractable(false);
    while (!mShowQueues.empty()) {
        mPlayingCurrent = mShowQueues.front();
        mShowQueues.RemoveAt(0);
        co_await ShowCurrent(mPlayingCurrent);
    }
    mPlayingState = ShowState::None;
    mPlayingCurrent = nullptr;
}

Routine ToastController::ShowCurrent(Ptr<QueueItem> item)
{
    if (IsTermOfUse(*item)) {
        block = false;
        mFtueChecked = true;
    } else {
        co_await NextFrame();
        co_await Until([this] { return CanShow() && !block; });
        if (!mFtueChecked && TutorialController::IsInFirstSteps()) {
            mShowQueues.clear();
            co_return;
        }
        mFtueChecked = true;
    }
    // A swipe while this one waited, or after the last one was stopped, is not meant for it: it would never be hidden.
    if (ToastSwipeDetector::HasInstance()) ToastSwipeDetector::Instance()->ClosedManually = false;
    ApplyConfig(*item);
    mPlayingState = ShowState::Showing;
    co_await PlayToEnd(showTween);
    mPlayingState = ShowState::Idle;
    co_await Seconds(GetDisplayTime(*item));
    mPlayingState = ShowState::Hiding;
    const bool isHidden = ToastSwipeDetector::HasInstance() && std::exchange(ToastSwipeDetector::Instance()->ClosedManually, false);
    if (!isHidden) co_await PlayToEnd(hideTween);
}

float ToastController::GetDisplayTime(const QueueItem& item) const
{
    const MiscParams& times = MiscParams::Instance();
    if (IsTermOfUse(item)) return idleDelay + times.TermOfUseToastDuration;
    if (item.configName == "ActionableWithCenterDesc") return std::max(idleDelay + times.ActionableToastDuration, item.duration);
    if (item.configName == "Actionable") return idleDelay + times.ActionableToastDuration;
    if (item.configName == "Informational") return idleDelay + times.InformationalToastDuration;
    return IsProgress(item) ? idleDelay + times.ProgressToastDuration : idleDelay;
}

void ToastController::ApplyConfig(const QueueItem& item)
{
    const int index = configs.FindIndex([&](const Config& config) { return config.id == item.configName; });
    if (index < 0) return;
    const Config& config = configs[size_t(index)];
    const bool hasLink = !item.onClickDeepLinkUri.empty();
    ToastButtonScale->SetComponentEnabled(hasLink);
    Button->SetInteractable(hasLink || config.r26ToastType == R26_ToastType::Informational);

    const std::string text = ZQXLocalization::Get(config.descTextRef.empty() ? item.simpleTextMessage : config.descTextRef);
    description->GetObject().SetActive(!text.empty());
    description->SetText(text);
    description->SetFont(item.useDynamicFontForDescription ? dynamicFont : fatItalicStaticFont);
    if (background && !backgroundSpriteArr.empty()) {
        const size_t picture = size_t(item.backgroundSpriteType);
        background->SetSprite(backgroundSpriteArr[picture < backgroundSpriteArr.size() ? picture : 0]);
        background->SetType(item.backgroundImageType);
        Switch(plainFace, item.backgroundSpriteType == BackgroundSpriteType::Normal);
    }
    LayOut(config.r26ToastType, item);
}

static Ptr<RBEEventData> FindJoinedContest(const std::string& id)
{
    if (id.empty() || !RBEManager::FindInstance() || !RBEManager::Instance()->GetRBEUser(id)) return nullptr;
    return RBEEventDataManager::Instance().GetDataR42(id);
}

void ToastController::LayOut(R26_ToastType type, const QueueItem& item)
{
    m_progress.Stop(); // the bar of the toast before
    if (fillProgressToastSFX) fillProgressToastSFX->Stop();
    progressSubRoot->SetAlpha(type == R26_ToastType::Progress ? 1 : 0);
    tapToViewText->SetActive(false);
    const bool isActionable = type == R26_ToastType::Actionable;
    const bool showsPicture = type == R26_ToastType::ActionableWithCenterDesc; // in the colours of its background
    if (isActionable) Colour(actionableColor, actionableGradientColor, subBackgroundActionableGradient);
    else Colour(showsPicture ? Color() : informationalColor, informationalGradientColor, subBackgroundInformationalGradient);
    PlaceText(isActionable);
    if (type != R26_ToastType::Progress) return;

    subBackground->SetColor(informationalColor);
    switch (item.progressToastType) {
    case R26_ProgressToastType::DailyMission: progressIcon->SetSprite(dailyMissionProgressIcon); break;
    case R26_ProgressToastType::LeagueDailyMission: progressIcon->SetSprite(rbeProgressIcon); break;
    case R26_ProgressToastType::PVP: progressIcon->SetSprite(pvpProgressIcon); break;
    case R26_ProgressToastType::RBE:
        progressIcon->SetSprite(rbeProgressIcon);
        if (const Ptr<RBEEventData> contest = FindJoinedContest(item.rbeID)) contest->LoadRBECurrencyID(progressIcon);
        break;
    case R26_ProgressToastType::GroupFactionQuest: GroupFactionQuestManager::LoadGroupQuestCurrencyToImage(progressIcon); break;
    default: break;
    }
    m_progress = StartRoutine(Advance(mPlayingCurrent));
}

void ToastController::Colour(const Color& color, const Color& gradient, const Ptr<Sprite>& gradientPicture)
{
    background->SetColor(color);
    backgroundGradient->SetColor(gradient);
    if (gradientPicture) subBackgroundGradient->SetSprite(gradientPicture);
}

void ToastController::PlaceText(bool leavesRoom)
{
    const bool standsAboveBar = progressSubRoot->GetAlpha() > 0;
    description->SetAlignment(leavesRoom ? TextAnchor::MiddleLeft : TextAnchor::MiddleCenter);
    constexpr float kEdges = 60; // the toast leaves the corners free, where screens are closed
    const float room = background ? background->GetRectTransform().GetSize().x - kEdges : TEXT_WIDTH_FOR_CENTER_ALIGNMENT;
    RectTransform& place = description->GetRectTransform();
    place.SetSize(
        {std::min(room, leavesRoom ? TEXT_WIDTH_FOR_LEFT_ALIGNMENT : TEXT_WIDTH_FOR_CENTER_ALIGNMENT), standsAboveBar ? 44.0f : 78.0f});
    place.SetAnchoredPosition({place.GetAnchoredPosition().x, standsAboveBar ? 16.0f : 0.0f});
}

// ---- The bar of a progress toast

// A requirement of 0 is met.
static float Share(int progress, int requirement) { return requirement > 0 ? float(progress) / float(requirement) : 1; }

Routine ToastController::Advance(Ptr<QueueItem> item)
{
    const float target = Share(item->playerCurrentProgress, item->progressRequirement);
    progressFillImage->SetFillAmount(Share(item->playerLastProgress, item->progressRequirement));
    Button->SetInteractable(item->progressToastType == R26_ProgressToastType::LeagueObjective || target >= 1);
    progressText->SetText(Grouped(item->playerLastProgress) + "/" + Grouped(item->progressRequirement));
    co_await Seconds(0.15);

    if (fillProgressToastSFX) fillProgressToastSFX->Play();
    Tween::Fill(progressFillImage, std::min(target, 1.0f), 1);
    co_await CountUp(item);
    if (target >= 1) {
        Colour(progressColor, progressGradientColor, subBackgroundActionableGradient);
        subBackground->SetColor(progressColor);
        PlaceText(true);
    }
    co_await Seconds(0.15);
    if (fillProgressToastSFX) fillProgressToastSFX->Stop();
    if (target < 1) co_return;
    if (fillProgressToastFullSFX) fillProgressToastFullSFX->Play();
    switch (item->progressToastType) {
    case R26_ProgressToastType::PVP: progressText->SetText(ZQXLocalization::Get("!!TOAST_VS_COMPLETE")); break;
    case R26_ProgressToastType::RBE:
        progressText->SetText(ZQXLocalization::Fill("!!RBE_MILESTONE_EARNED", item->progressRequirement));
        break;
    case R26_ProgressToastType::DailyMission: progressText->SetText(ZQXLocalization::Get("!!TOAST_MISSION_COMPLETE")); break;
    default: break;
    }
}

Routine ToastController::CountUp(Ptr<QueueItem> item)
{
    constexpr int kSteps = 5;
    auto scale = [this](float size, float seconds) { return Tween::Scale(progressText, {size, size, size}, seconds); };
    for (int step = 1; step <= kSteps; ++step) {
        co_await scale(1.2f, 0.08f);
        const float reached =
            float(item->playerLastProgress) + float(item->playerCurrentProgress - item->playerLastProgress) * float(step) / kSteps;
        const int amount = ToInt(RoundHalfEven(std::min(reached, float(item->progressRequirement))));
        switch (item->progressToastType) {
        case R26_ProgressToastType::PVP:
            progressText->SetText(ZQXLocalization::Fill("!!TOAST_VS_PROGRESS", amount, item->progressRequirement));
            break;
        case R26_ProgressToastType::RBE:
            progressText->SetText(ZQXLocalization::Fill("!!RBE_MILESTONE_PROGRESS", amount, item->progressRequirement));
            break;
        default: progressText->SetText(Grouped(amount) + "/" + Grouped(item->progressRequirement)); break;
        }
        co_await scale(0.9f, 0.08f);
        co_await scale(1, 0.04f);
    }
}

// ---- Taps and swipes

void ToastController::Dismiss()
{
    if (ToastSwipeDetector::HasInstance()) ToastSwipeDetector::Instance()->ClosedManually = true;
    PlayTween(hideTween);
}

static bool IsBusyWithTutorial()
{
    if (!TutorialController::HasInstance()) return false;
    TutorialController& tutorials = *TutorialController::Instance();
    if (tutorials.IsAnyTutorialActive()) return true;
    if (!SpindleSessionManager::HasInstance()) return false;
    if (SpindleSessionManager::Instance()->IsLapsedUser && !tutorials.IsBlockComplete("Reactivation")) return true;
    return SpindleSessionManager::Instance()->IsInReactivationProgress &&
           !(tutorials.IsBlockComplete("Reactivation_Challenge") && tutorials.IsBlockComplete("Reactivation_Offer"));
}

// The control of a battle that is playing itself; none at any other time.
static Ref<AutoPlayAndSpeedUpUI_R58> FindRunningAutoPlay()
{
    if (!SceneFlowManager::InBattleScene() || !LKGame_R50::HasInstance() || !LKGame_R50::Instance()->isAutoPlay) return nullptr;
    return BattleHudControllerUI_R50::HasInstance() ? BattleHudControllerUI_R50::Instance()->autoplayUI : nullptr;
}

// A toast that leads nowhere lies across bars and tabs: whoever taps there means them.
static bool PressBelow(const SceneObject& toast)
{
    const Touch* touch = Input::FindTouch(0);
    if (!touch || InputLock::IsLocked()) return false;
    for (const RayHit& hit : EventSystem::Current().RayCastAll(touch->position)) {
        if (hit.object->IsBelow(toast)) continue;
        const Ref<::Button> button = hit.object->GetComponentAbove<::Button>();
        if (!button || !button->CanBePressed()) return false;
        button->Click();
        return true;
    }
    return false;
}

void ToastController::OnClickToast()
{
    if (!mPlayingCurrent || (hideTween && hideTween->AnyTweenPlaying()) || IsBusyWithTutorial()) return;
    if (const Ref<AutoPlayAndSpeedUpUI_R58> autoPlay = FindRunningAutoPlay()) return autoPlay->Shake();
    if (tapOnToastSFX) tapOnToastSFX->Play();
    if (BottomMenuController::HasInstance() && BottomMenuController::Instance()->isExpandLocked) return;

    const QueueItem item = *mPlayingCurrent;
    if (item.configName == "Informational") {
        if (!IsTermOfUse(item)) {
            Dismiss();
            PressBelow(Button->GetObject());
            return;
        }
        LKAnalyticsManager::TrackTermOfUseToast(false);
        Device::OpenUrl(MiscParams::Instance().TermOfUseToastUrl);
        return;
    }
    const bool isFinished = item.playerCurrentProgress >= item.progressRequirement;
    if (IsProgress(item) && !isFinished && item.progressToastType != R26_ProgressToastType::LeagueObjective) {
        Dismiss();
        if (!PressBelow(Button->GetObject())) IsSnooze |= item.isFactionToast;
        return;
    }
    if (FollowToastLink(item) && (IsActionable(item) || (IsProgress(item) && isFinished))) Dismiss();
}

void ToastController::OnSwipe()
{
    const bool isOnScreen = mPlayingState == ShowState::Showing || mPlayingState == ShowState::Idle;
    const bool isWavedAway = ToastSwipeDetector::HasInstance() && ToastSwipeDetector::Instance()->ClosedManually;
    if (!mPlayingCurrent || !isOnScreen || isWavedAway) return;
    if (IsTermOfUse(*mPlayingCurrent)) LKAnalyticsManager::TrackTermOfUseToast(false);
    IsSnooze |= IsProgress(*mPlayingCurrent) && mPlayingCurrent->isFactionToast;
    Dismiss();
}

void ToastController::OnClickSkipAll()
{
    IsSnooze |= mPlayingCurrent && IsUnfinishedOfFaction(*mPlayingCurrent);
    mShowQueues.RemoveIf(CanBeSkipped);
    Dismiss();
    ReadingPause::Begin(); // the page's own buttons lie below this one
}

// ---- Ending

void ToastController::Stop(const std::string& configName)
{
    if (configName.empty() || (mPlayingCurrent && mPlayingCurrent->configName == configName)) {
        if (mPlayingRout) mPlayingRout.Stop();
        mPlayingRout = nullptr;
        mPlayingCurrent = nullptr; // or the same words would not be shown again
    }
    if (!mPlayingRout) mPlayingState = ShowState::None;
    mShowQueues.RemoveIf([&](const Ptr<QueueItem>& item) { return configName.empty() || item->configName == configName; });
}

void ToastController::R25_HideMessage(const std::string& configName)
{
    if (!IsShowing()) return;
    Stop(configName);
    PlayTween(hideTween);
}

bool ToastController::IsShowing() const { return mPlayingCurrent && mPlayingState == ShowState::Idle; }
bool ToastController::IsTermOfUseToast() const { return mPlayingCurrent && IsTermOfUse(*mPlayingCurrent); }
