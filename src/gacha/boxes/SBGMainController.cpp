/*
 * Opens the box screen, fills its parts with what SBGManager knows, and runs a tick about once a
 * second. PushRoutine fills everything before the base class brings the screen in; RePopulate is
 * the lighter way for later changes and keeps the list where it is. The tick ends in AskForUpdate
 * and AdvanceTimers, but stops earlier when the box has expired, another screen is on top, a
 * change is being shown or updates are held back.
 */
#include "gacha/boxes/SBGMainController.h"

#include "app/home/MenuType.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/audio/AudioSource.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Find.h"
#include "engine/system/Clock.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Slider.h"
#include "gacha/boxes/SBGEvents.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainTopAreaController.h"
#include "gacha/boxes/SBGMainUnlockedItemAnimController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SortTypeTileScript_r32.h"
#include "social/ChatChannelManager.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(SBGMainController)
{
    TEMPLATE("Prefabs/frontEnd_sbg_main");
    FIELDS(topAreaControllers, sBGHomeScroller, homeScrollerController, rect, purchaseButtons, pullOptionCounts, pullOptionCosts,
        pullOptionCurrencyIcons, tweenLiveUpdateShow, tweenLiveUpdateHide, tweenUnlockedBottomEffect, tweenReplenishingShow,
        liveUpdateEntryParent, liveUpdateEntryPrefab, objReplenishing, objReplenishingProgress, sliderReplenishingProgress,
        canvasReplenishingProgress, unlockedItemAnimController, tweenActiveDynamicCostAnim, dynamicCostLabel, sortEntryPrefab,
        sortScrollView, SortDropdownRoot, FilterAllContainer, OtherFilterContainer, SortDropdownShowTween, SortDropdownHideTween)
    OPTIONAL_FIELDS(glowCard1)
    BUTTONS(OnClickGachaPull, OnClickSortOpen, OnClickSortReverse)
}

// Without a manager, or with an event that has no name, the key of a general title is used.
static std::string GetTitle()
{
    const std::string name = SBGManager::Instance() ? SBGManager::Instance()->SelectedEventName() : "";
    return name.empty() ? "!!SBG_MAIN_TITLE" : name;
}
static const ScreenFacts s_facts("frontEnd_sbg_main", {.menus = {MenuType::SBG_Main}, .title = &GetTitle});

// Dereferences without a test, so code that can run without a manager has to ask for Instance()
// first, as OnFrame and OnEnabled do.
static SBGManager& Boxes() { return *SBGManager::Instance(); }

// ---- Coming and going

Routine SBGMainController::PushRoutine(Ptr<ScreenInfo> info)
{
    Populate();
    SBGManager& boxes = Boxes();
    // What was so before the player came is no news.
    boxes.cacheLastSBGEventData = boxes.cacheLastSBGEventDataClaimed = boxes.selectedSBGEvent;
    // For unlocks the level and the items opened by boost are remembered, not the box itself.
    boxes.cacheLastSBGEventDataUnlocked = {boxes.selectedSBGEvent->CurrentLevel, boxes.selectedSBGEvent->listItemUnlockedByBoost};
    // This is the selected box itself, so it goes straight to AddSBGPoint without a notice about
    // prices. If the saved level is lower than the box's, the level-up popup is queued here.
    UpdateDynamicCost(boxes.selectedSBGEvent);
    co_await UIScreen::PushRoutine(info);
    co_await EndOfFrame();
}

// The old event data is dropped first, so that the next SelectedEventData() fetches the event that
// is selected now. Prices come last, because pull counts are limited by the rewards that the list
// holds.
void SBGMainController::Populate()
{
    _selectedEventData = nullptr;
    homeScrollerController->Clear();
    listActiveSortTypeNew = {"All"};
    for (const auto& [tier, items] : Boxes().ListItemsByTier) {
        if (items.empty()) continue;
        homeScrollerController->AddTier(tier, items);
        listActiveSortTypeNew.Add("Tier" + std::to_string(tier));
    }
    homeScrollerController->ReloadData();
    PopulateCostIcons();
    topAreaControllers->Populate();
    PopulateCostUI();
}

// For changes while the screen is open: the choice of tiers, the currency icons and the cached
// event data stay as they are.
void SBGMainController::RePopulate()
{
    homeScrollerController->ReloadInPlace();
    topAreaControllers->Populate();
    PopulateCostUI();
}

void SBGMainController::OnFocus()
{
    if (const Ref<Camera>& camera = FrontEndUIParticleCamera()) camera->SetComponentEnabled(true);
    UIScreen::OnFocus();
}
void SBGMainController::OnLostFocus()
{
    // The camera stays on when the pull room takes the focus; HandleOnSBGPullBoxSuccess sets
    // isInPullRoom before it pushes that screen.
    if (const Ref<Camera>& camera = FrontEndUIParticleCamera(); camera && !Boxes().isInPullRoom) camera->SetComponentEnabled(false);
    UIScreen::OnLostFocus();
}

void SBGMainController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onSBGPullBoxSuccess, &SBGMainController::HandleOnSBGPullBoxSuccess);
    if (const Ref<SBGActivityTrackerController>& tracker = SBGActivityTrackerController::Instance())
        tracker->onFireTriggerActivityTracker += Bind(this, &SBGMainController::OnNews);
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    // The tracker is already followed at this point, so a box without a channel still gets its
    // notices.
    if (!channels || !SBGManager::Instance() || Boxes().selectedSBGEvent->pubnubChannel.empty()) return;
    // A channel "box7" gives "box7:log" for the log and "box7:update" for the tracker.
    channels->SubscribeToSBGLogChannels(Boxes().selectedSBGEvent->pubnubChannel + ":log");
    channels->SubscribeToSBGActivityTrackerChannels(Boxes().selectedSBGEvent->pubnubChannel + ":update");
}
void SBGMainController::OnDisabled()
{
    if (const Ref<SBGActivityTrackerController>& tracker = SBGActivityTrackerController::Instance())
        tracker->onFireTriggerActivityTracker -= Bind(this, &SBGMainController::OnNews);
    const Ref<ChatChannelManager>& channels = ChatChannelManager::Instance();
    // Unsubscribing names no channel, so it needs no selected box and also runs when OnEnabled had
    // nothing to subscribe to.
    if (!channels) return;
    channels->UnsubscribeToSBGLogChannels();
    channels->UnsubscribeToSBGActivityTrackerChannels();
}

// Stricter than the test in Tick: the stack must be idle as well, so a change that waits for this
// does not start while screens are still moving.
bool SBGMainController::IsOnTop() const { return UIManager::Instance()->IsIdle() && UIManager::Instance()->TopScreen().get() == this; }

// ---- Once a second

void SBGMainController::OnFrame()
{
    const float frame = float(Clock::GameDelta());
    timeCounter += frame;
    // Without a manager the counter is not reset, so the first tick comes in the first frame that
    // has one.
    if (timeCounter <= COUNTER_INTERVAL || !SBGManager::Instance()) return;
    timeCounter = 0;
    Tick(frame);
}

void SBGMainController::Tick(float frame)
{
    const bool isOnTop = UIManager::Instance()->TopScreen().get() == this;
    // An expired box gets no further updates or animations. The flag is exchanged only when this
    // screen is on top, so a tick under another screen does not use up the one popup.
    if (Boxes().selectedSBGEvent->EndTimestamp < TFUtils::EpochTimeUint()) {
        if (!isOnTop || std::exchange(_showedExpiredPopup, true)) return;
        return SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!R32_SBG_BOX_EXPIRED_TITLE"),
            ZQXLocalization::Get("!!R32_SBG_BOX_EXPIRED_BODY"), Bind(this, &SBGMainController::CloseScreen),
            ZQXLocalization::Get("!!BUTTON_OK"));
    }
    // One change at a time: while any is shown, the timers stand still and the server is not
    // asked.
    if (std::ranges::count(m_isShowing, true) > 0 || !isOnTop || Boxes().avoidUpdateWhenPulling) return;
    // The flag goes down before the tween plays, so each request gives one hint. The object is
    // switched on first because StopUnlockBottomEffect leaves it off, and EndUnlockHint takes the
    // hint away after five seconds.
    if (IsShouldShowUnlockBottomEffect && !tweenUnlockedBottomEffect->AnyTweenPlaying()) {
        IsShouldShowUnlockBottomEffect = false;
        Switch(tweenUnlockedBottomEffect, true);
        tweenUnlockedBottomEffect->Play();
        StartRoutine(EndUnlockHint());
    }
    AskForUpdate();
    AdvanceTimers(frame);
}

// ---- The rest of the screen

const Ptr<SBGEventData>& SBGMainController::SelectedEventData()
{
    // Fetched on first use and kept until Populate clears it.
    if (!_selectedEventData) _selectedEventData = Boxes().GetSelectedEventData();
    return _selectedEventData;
}

Ptr<Sprite> SBGMainController::GetEventIcon() const { return topAreaControllers->eventIcon->GetSprite(); }

const Ref<Camera>& SBGMainController::FrontEndUIParticleCamera()
{
    // The search by name is repeated on each call until the camera is found, so callers have to
    // test the result.
    if (!_frontEndUIParticleCamera)
        if (const Ref<SceneObject> found = FindObject("FrontEnd UI Particle Camera"))
            _frontEndUIParticleCamera = found->GetComponent<Camera>();
    return _frontEndUIParticleCamera;
}

void SBGMainController::OnClickActivityTrackerBar()
{
    UIManager::Instance()->QueuePush(
        "frontEnd_sbg_progress", New<ScreenInfo>(ScreenInfo{{"key_EventData", SelectedEventData()},
                                     {"key_SegmentID", Boxes().selectedSBGEvent->SegmentID}, {"key_ShouldOpenLog", true}}));
}
