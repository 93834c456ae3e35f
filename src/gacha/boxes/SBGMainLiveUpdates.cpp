/*
 * Keeps the box in step with the server and shows what has changed. AskForUpdate sends the
 * questions; UpdateDynamicCost takes in a new box, with a notice first if prices differ, and
 * AddSBGPoint then selects it or leaves that to Replenish. AdvanceTimers queues the three kinds of
 * change, and each one shown runs as a routine that ends in EndChange, which starts its timer
 * again. The routines share avoidUpdateWhenPulling with the tick, which stands still while it is
 * set.
 */
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Tween.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Slider.h"
#include "gacha/boxes/SBGEventPlayerData.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGMainTopAreaController.h"
#include "gacha/boxes/SBGMainUnlockedItemAnimController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGProgressLevelItemEntry.h"
#include "gacha/boxes/SBGRewardTileScript.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static SBGManager& Boxes() { return *SBGManager::Instance(); }

// ---- Asking for changes

void SBGMainController::AskForUpdate()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    // After an answer nextTimeUpdate counts, and while a question is open nextTimeRetry does. With
    // an interval of 5 seconds an unanswered question is sent again after 10.
    if ((isUpdated ? nextTimeUpdate : nextTimeRetry) >= now) return;
    nextTimeRetry = now.AddSeconds(2 * MiscParams::Instance().SBGContentUpdateInterval);
    // Both fields are set before the request goes out, so that an answer which comes at once is
    // not overwritten.
    isUpdated = false;
    Multiplayer::SBGGetBoxUpdate(
        Boxes().selectedSBGEventID, std::to_string(Boxes().lastUpdateTime), Bind(this, &SBGMainController::BoxUpdatedCallback))
        ->Execute();
}

void SBGMainController::BoxUpdatedCallback(bool success, const Value&)
{
    // After a failure isUpdated stays false, so AskForUpdate tries again when nextTimeRetry has
    // passed.
    if (!success) return;
    const int interval = MiscParams::Instance().SBGContentUpdateInterval;
    isUpdated = true;
    nextTimeUpdate = TFUtils::ServerTimeUtc().AddSeconds(interval);
    nextTimeRetry = nextTimeUpdate.AddSeconds(2 * interval);
}

// ---- A changed box

void SBGMainController::UpdateDynamicCost(const Ptr<SBGEventDetailsDataResponse>& box)
{
    // Compares the objects, not their contents. PushRoutine passes the selected box itself, which
    // needs no notice.
    if (box == Boxes().selectedSBGEvent) AddSBGPoint(box);
    else StartRoutine(ApplyLater(box));
}

// The player sees first that the prices are others.
Routine SBGMainController::ApplyLater(Ptr<SBGEventDetailsDataResponse> box)
{
    // Remembered to find out after the waits whether another box was selected meanwhile. Without a
    // change of price there is no wait, and the box goes on at once.
    const Ptr<SBGEventDetailsDataResponse> before = Boxes().selectedSBGEvent;
    if (box->HCCost != before->HCCost || box->LTCCost != before->LTCCost) {
        ActiveDynamicCostAnim();
        co_await Seconds(0.5);
        // The new box is passed in because the old one is still selected and would give the old
        // prices.
        PopulateCostUI(*box);
        co_await Seconds(3);
        co_await Until([] { return !Boxes().isInPullSequence; });
        if (Boxes().selectedSBGEvent != before) co_return; // what a pull has brought meanwhile is newer
    }
    AddSBGPoint(box);
}

void SBGMainController::ActiveDynamicCostAnim()
{
    // Only the free button is offered then, so there is no price to speak of.
    if (PlayerInfoScript::Player().HaveFirstFreeLTCPull) return;
    Write(dynamicCostLabel, ZQXLocalization::Get("!!R32_SBG_NOTICE_COST_ADJUSTMENT"));
    // The rightmost active button picks the animation: the third gives 0, the second 1, otherwise
    // 2.
    const size_t buttons = purchaseButtons[2]->IsActiveItself() ? 0 : purchaseButtons[1]->IsActiveItself() ? 1 : 2;
    // The buttons are laid out again when the animation ends, since the counts may have changed
    // which of them are needed.
    if (buttons < tweenActiveDynamicCostAnim.size())
        tweenActiveDynamicCostAnim[buttons]->PlayWithCallback(Bind(this, &SBGMainController::PullButtonsUpdateDisplay));
}

void SBGMainController::OnNews(const SBGActivityTrackerController::ActivityTrackerData& message)
{
    // The label is shared with the notice about prices, so a gift that arrives while the first
    // tween plays gets no notice; it is not queued.
    if (!message.isForPlayer || tweenActiveDynamicCostAnim.empty() || tweenActiveDynamicCostAnim[0]->AnyTweenPlaying()) return;
    Write(dynamicCostLabel, ZQXLocalization::Get("!!R32_SBG_NOTICE_LTC_GRANT"));
    PlayTween(tweenActiveDynamicCostAnim[0]);
}

void SBGMainController::AddSBGPoint(const Ptr<SBGEventDetailsDataResponse>& box)
{
    topAreaControllers->Populate();
    SBGManager& boxes = Boxes();
    // The saved progress has to be read before Save() below replaces it. A box that was never
    // saved brings no popup; with level 2 saved and the box at 3, the popup gets the old and the
    // new points.
    if (const auto seen = SBGEventPlayerData::Find(box->pubnubChannel); seen && seen->level < box->CurrentLevel) {
        boxes.isLevelUpAnim = true;
        UIManager::Instance()->QueuePush(
            "frontEnd_sbg_levelup_popup", New<ScreenInfo>(ScreenInfo{{"NewPoint", box->CurrentPoint}, {"LastPoint", seen->point}}));
    }
    SBGEventPlayerData{boxes.selectedSBGEventID, box->progressID, box->pubnubChannel, box->CurrentLevel, box->CurrentPoint}.Save();
    // A higher refreshCount means that the box was filled up again. With 1 selected, a box with 1
    // is selected at once, while one with 2 waits in tempSBGEventForReplenishing until Replenish
    // has shown the refill.
    if (boxes.selectedSBGEvent->refreshCount >= box->refreshCount) return boxes.Select(box);
    boxes.isReplenishing = true;
    boxes.tempSBGEventForReplenishing = box;
    StartRoutine(Replenish());
}

// The box was filled up again.
Routine SBGMainController::Replenish()
{
    SBGManager& boxes = Boxes();
    // Waits until the level-up popup is done and this screen is on top. If isReplenishing is
    // cleared elsewhere meanwhile, the routine ends without selecting anything.
    co_await Until([this, &boxes] { return !boxes.isReplenishing || (IsOnTop() && !boxes.isLevelUpAnim); });
    if (!boxes.isReplenishing) co_return;
    constexpr float kSeconds = 1, kFaded = 0.3f;
    // The tiles are looked up at both calls, because scrolling may change which ones there are.
    const auto refill = [this](bool shown) {
        for (const Ref<SBGRewardTileScript>& tile : homeScrollerController->GetObject().GetComponentsBelow<SBGRewardTileScript>())
            Switch(tile->replenishingEffect, shown);
    };
    refill(true);
    Switch(objReplenishing, true);
    PlayTween(tweenReplenishingShow);
    Switch(objReplenishingProgress, true);
    canvasReplenishingProgress->SetAlpha(1);
    sliderReplenishingProgress->SetNormalizedValue(0);
    Tween::Slide(sliderReplenishingProgress, 1, kSeconds).With(Ease::Linear);
    Tween::Alpha(canvasReplenishingProgress, kFaded, kSeconds).With(Ease::Linear);
    // The two waits last 1.7 seconds together, longer than the tweens of one second, so the slider
    // is full before the effects go.
    co_await Seconds(1.2);
    co_await Seconds(0.5);
    refill(false);
    Switch(objReplenishing, false);
    // A pull that is still running keeps the updates held. Both flags are settled before Select,
    // so whatever it sets off finds the refill finished.
    boxes.avoidUpdateWhenPulling = boxes.isInPullSequence;
    boxes.isReplenishing = false;
    boxes.Select(boxes.tempSBGEventForReplenishing);
    Switch(objReplenishingProgress, false);
}

// ---- What others have drawn, and what was unlocked

// Holds back what the server says for as long as a change is shown.
class HoldUpdates {
public:
    HoldUpdates() { Boxes().avoidUpdateWhenPulling = true; }
    HoldUpdates(const HoldUpdates&) = delete;
    // Falls back to the state of the pull instead of false, since a pull may have begun meanwhile.
    // It also runs when the routine is destroyed halfway, and by then the manager may be gone.
    ~HoldUpdates()
    {
        if (SBGManager::HasInstance()) Boxes().avoidUpdateWhenPulling = Boxes().isInPullSequence;
    }
};

void SBGMainController::AdvanceTimers(float frame)
{
    constexpr float kStopped = -99999; // until its change was shown
    const MiscParams& params = MiscParams::Instance();
    // Indexed by Change, so the rows must keep the order of that enum.
    const struct {
        int isEnabled, interval;
    } rules[kChanges] = {{params.SBGClaimedAnimEnable, params.SBGClaimedAnimIntervalSeconds},
        {params.SBGUnlockedAnimEnable, params.SBGUnlockedAnimIntervalSeconds},
        {params.SBGItemOutAnimEnable, params.SBGItemOutAnimInterval}};
    for (int change = 0; change < kChanges; change++) {
        if (rules[change].isEnabled == 0 || m_isShowing[change]) continue;
        if (m_timers[change] <= float(rules[change].interval)) m_timers[change] += frame;
        else {
            // Keeps a change from being queued again while it waits for its turn; EndChange sets
            // the timer back to 0.
            m_timers[change] = kStopped;
            queueActiveAnim.push_back(Change(change));
        }
    }
    if (queueActiveAnim.empty()) return;
    // One change for each call. If all three fall due together, Claimed starts now, and Unlocked
    // and ItemOut stay queued for later ticks.
    const Change next = queueActiveAnim.front();
    queueActiveAnim.pop_front();
    if (next == Unlocked) ActiveItemUnlocked();
    else ShowDrawn(next == Claimed);
}

// Every way out of a change has to come through here, also when there was nothing to show.
// Otherwise its timer stays stopped, and a raised m_isShowing blocks the tick.
void SBGMainController::EndChange(Change change)
{
    m_timers[change] = 0;
    m_isShowing[change] = false;
}

void SBGMainController::ShowDrawn(bool isClaimed)
{
    constexpr float kTilts[] = {0, 10, -10}; // degrees
    const Change change = isClaimed ? Claimed : ItemOut;
    const List<int> items = Boxes().GetSBGItemDiff(isClaimed, /*isUnlocked*/ false);
    if (items.empty()) return EndChange(change);
    m_isShowing[change] = true;
    Empty(liveUpdateEntryParent);
    List<Ref<SBGProgressLevelItemEntry>> entries;
    for (int i = 0; i < std::min(items.Count(), MiscParams::Instance().SBGItemOutAnimNum); i++) {
        const Ref<SceneObject> entry = Instantiate(liveUpdateEntryPrefab, liveUpdateEntryParent);
        // Each new entry becomes the first child, so the children stand in reverse order of the
        // items.
        entry->SetSiblingIndex(0);
        entry->GetTransform().SetLocalEulerAngles({0, 0, kTilts[size_t(i) % std::size(kTilts)]});
        entries.Add(entry->GetComponent<SBGProgressLevelItemEntry>());
        // The items are places in the weight table, not IDs, so the ID is looked up and the place
        // is passed along too.
        entries.back()->Populate(Boxes().selectedWeightTable->ItemsID[size_t(items[size_t(i)])], isClaimed, items[size_t(i)]);
    }
    StartRoutine(ShowEntries(entries, change));
}

Routine SBGMainController::ShowEntries(List<Ref<SBGProgressLevelItemEntry>> entries, Change change)
{
    constexpr int kWays = 3; // in which a tile can fly
    // m_isShowing is already set, so no other change starts during this wait.
    co_await Until([this] { return IsOnTop(); });
    {
        // Lives as long as this block, so the hold is released before EndChange lets the tick go
        // on.
        const HoldUpdates hold;
        PlayTween(tweenLiveUpdateShow);
        co_await Seconds(0.2);
        for (int i = 0; i < entries.Count(); i++) {
            co_await Seconds(0.3);
            // An entry may be gone after the waits, so it is tested first. The fourth one flies
            // the same way as the first.
            if (entries[size_t(i)]) entries[size_t(i)]->PlayTween(i % kWays);
        }
        co_await Seconds(0.8);
        PlayTween(tweenLiveUpdateHide);
    }
    EndChange(change);
}

void SBGMainController::ActiveItemUnlocked()
{
    const List<int> items = Boxes().GetSBGItemDiff(/*isClaimed*/ false, /*isUnlocked*/ true);
    if (items.empty()) return EndChange(Unlocked);
    m_isShowing[Unlocked] = true;
    // Joined with |= so that a hint still waiting is not lost. Tick plays it after ShowUnlocked
    // has ended.
    IsShouldShowUnlockBottomEffect |= items.Any([this](int item) { return homeScrollerController->IsBelowView(item); });
    StartRoutine(ShowUnlocked(items));
}

Routine SBGMainController::ShowUnlocked(List<int> items)
{
    co_await Until([this] { return IsOnTop(); });
    {
        const HoldUpdates hold;
        // Each item takes three seconds, so five items with a limit of 3 take nine.
        for (int i = 0; i < std::min(items.Count(), MiscParams::Instance().SBGItemOutAnimNum); i++) {
            Switch(unlockedItemAnimController, true);
            unlockedItemAnimController->Populate(items[size_t(i)]);
            co_await Seconds(2.2);
            Switch(unlockedItemAnimController, false);
            co_await Seconds(0.8);
        }
    }
    EndChange(Unlocked);
}

Routine SBGMainController::EndUnlockHint()
{
    co_await Seconds(5);
    StopUnlockBottomEffect();
}

void SBGMainController::StopUnlockBottomEffect()
{
    // Reset before the object goes off, so that the next hint starts from the beginning.
    tweenUnlockedBottomEffect->StopAndReset();
    Switch(tweenUnlockedBottomEffect, false);
}
