/*
 * Shows boxes and gacha events together in one list sorted by priority and opens the details of
 * the one tapped. Populate builds scrollerData anew on a push, on focus, and when ServerHours or
 * ContestNews reports a change; Activate and Deactivate add and remove those handlers in step. A
 * tap on an event runs through OnClickGachaTile, which may ask the server, to OnGetGachaDetails,
 * which pushes the details screen; gachaSelected and gacha_data keep a second tap out meanwhile. A
 * jump to the end of the list is moved on by OnPhysics and holds the InputLock until
 * CancelAutoScroll gives it back.
 */
#include "gacha/loot/GachaMainController_r7.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/ScrollView.h"
#include "events/contests/ContestNews.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/GachaEventData.h"
#include "gacha/GachaEventDataManager.h"
#include "gacha/GachaManager.h"
#include "gacha/loot/GachaTileData.h"
#include "gacha/loot/GachaTileScript_r7.h"
#include "gacha/loot/SBGGachaTileScript_r29.h"
#include "items/CurrencyData.h"
#include "social/InAppMessageManager.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/Tell.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/TemplateParts.h"

DESCRIBE(GachaMainController_r7)
{
    TEMPLATE("Prefabs/frontEnd_gacha_main");
    FIELDS(scrollerController, gachaTileParentScrollRect, graphicRaycaster, scrollerRect)
    OPTIONAL_FIELDS(eventBackground, jumpUpButton, jumpDownButton, detailsSound)
    BUTTONS(JumpUp, JumpDown, CancelAutoScroll)
    OPERATIONS(MenuShowFunc)
}

static const ScreenFacts s_facts("frontEnd_gacha_main", {.menus = {MenuType::Gacha}, .menusOnTop = {{MenuType::RBEEvent}}, .preload = 8});

// ---- What there is to open

// New players see other events, so what was listed before counts no more.
static List<Ptr<GachaEventStatus>> GetEvents()
{
    if (TutorialController::IsInFirstSteps()) GachaEventDataManager::Instance().ResetCacheEvents();
    return GachaEventDataManager::Instance().GetCurrentEvents();
}

// A limited event that hides its timer does not count as timed here, so the filters below let it
// stay.
static bool IsVisiblyTimed(const GachaEventStatus& status) { return status.LimitedTimeGacha && !status.Event->HideTimer; }

static void SortByPriority(List<Ptr<GachaEventStatus>>& events)
{
    // Lower numbers come first, and events of equal priority keep the order in which they were
    // given.
    StableSort(
        events, [](const Ptr<GachaEventStatus>& a, const Ptr<GachaEventStatus>& b) { return a->Event->Priority < b->Event->Priority; });
}

List<Ptr<GachaEventStatus>> GachaMainController_r7::GetAvailableLootEvents(bool skipLimitedTime)
{
    List<Ptr<GachaEventStatus>> events = GetEvents();
    // With skipLimitedTime false the condition fails for every event and nothing is removed.
    events.RemoveIf([&](const Ptr<GachaEventStatus>& status) { return skipLimitedTime && IsVisiblyTimed(*status); });
    SortByPriority(events);
    return events;
}

List<Ptr<GachaEventStatus>> GachaMainController_r7::GetEventsToShow()
{
    const bool isBeginner = TutorialController::IsInFirstSteps();
    const bool hasLearnt = NewbieModularFTUEController::IsModularFTUECompleted();
    List<Ptr<GachaEventStatus>> events = GetEvents();
    // Two events are left out by their fixed IDs, and the premium tutorial one as soon as the
    // newbie tutorial is completed. Beginners also do not see events with a visible timer.
    events.RemoveIf([&](const Ptr<GachaEventStatus>& status) {
        const std::string& id = status->Event->ID;
        return id == "VictoryGacha" || id == "DailyGacha" || (id == GachaEventData::kPremiumTutorialID && hasLearnt) ||
               (isBeginner && IsVisiblyTimed(*status));
    });
    // This has an effect on the screen besides the returned list. If no event names a texture the
    // background is left as it is.
    for (const Ptr<GachaEventStatus>& status : events)
        if (!status->Event->EventBackgroundTexture.empty()) {
            Switch(eventBackground, true);
            ZQXResourceManager::LoadOnDemandLooseTextureToImage(status->Event->EventBackgroundTexture, eventBackground);
        }
    SortByPriority(events);
    return events;
}

// In place of those that have ended others may be up by now: the list is filled again when they are known.
static List<Ptr<SBGDataResponse>> GetBoxesToShow()
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!boxes) return {};
    // The end itself counts as over: a box that ends at 1000 has ended when the clock reads 1000.
    const auto hasEnded = [](const Ptr<SBGDataResponse>& box) { return box->EndTimestamp <= TFUtils::EpochTimeUint(); };
    // The request is started and not waited for, so the line below returns what is known at this
    // moment.
    if (boxes->ActiveSBGEvents.Any(hasEnded)) SBGManager::GetActiveSBG(nullptr)->Execute();
    return boxes->RunningBoxes();
}

void GachaMainController_r7::Populate()
{
    mSBGDataTileExpire = nullptr; // what has ended is not listed any more
    List<Ptr<GachaTileData>> rows;
    // Boxes are added before the events, which matters for the sort below. Their rows have
    // sbgDataRes set and no eventStatus, so code that goes through the list has to test which one
    // is there.
    for (const Ptr<SBGDataResponse>& box : GetBoxesToShow()) {
        const auto row = New<SBGGachaTileData>(box);
        row->onClick += Bind(this, &GachaMainController_r7::OnClickSBGGachaTile);
        row->DataPopulateCallback = Bind(this, &GachaMainController_r7::PopulateSBGGachaTile);
        rows.Add(row);
    }
    for (const Ptr<GachaEventStatus>& status : GetEventsToShow()) {
        const auto row = New<GachaTileData>();
        row->eventStatus = status;
        row->UpdateCSSRBEData();
        row->onClick += Bind(this, &GachaMainController_r7::OnClickGachaTile);
        row->DataPopulateCallback = Bind(this, &GachaMainController_r7::PopulateGachaTile);
        rows.Add(row);
    }
    // The stable sort keeps a box ahead of an event with the same priority.
    StableSort(rows, [](const Ptr<GachaTileData>& a, const Ptr<GachaTileData>& b) { return a->Priority() < b->Priority(); });
    // The local list is moved from here on; what follows must use scrollerData. CenteringCell
    // relies on the scroller having the same order as this member.
    scrollerData = std::move(rows);
    m_isPopulated = true;
    scrollerController->SetData(scrollerData);
    scrollerController->Reset();

    // During the first steps of the tutorial the list stands still, so its scrolling is turned
    // off.
    const bool canScroll = !TutorialController::IsInFirstSteps();
    gachaTileParentScrollRect->SetComponentEnabled(canScroll);
    if (const Ref<RectTransform> container = scrollerController->GetContainerRoot(); container && !canScroll) {
        Switch(container, false); // lays the tiles out again
        Switch(container, true);
    }
    graphicRaycaster->SetComponentEnabled(true);
}

void GachaMainController_r7::PopulateGachaTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    const Ptr<GachaTileData> data = As<GachaTileData>(row);
    const Ref<GachaTileScript_r7> tile = object->GetComponent<GachaTileScript_r7>();
    // Both the row and the component are tested, so a cell of the wrong kind is skipped.
    if (data && tile) tile->Populate(data, scrollerRect, this);
}

void GachaMainController_r7::PopulateSBGGachaTile(Ref<ScrollerTileCellView>, Ptr<ScrollerDataBase> row, Ref<SceneObject> object)
{
    const Ptr<SBGGachaTileData> data = As<SBGGachaTileData>(row);
    const Ref<SBGGachaTileScript_r29> tile = object->GetComponent<SBGGachaTileScript_r29>();
    if (data && tile) tile->Populate(data, scrollerRect, this);
}

// ---- Coming and going

Routine GachaMainController_r7::PushRoutine(Ptr<ScreenInfo> info)
{
    Switch(jumpUpButton, false);
    Switch(jumpDownButton, false);
    // Unknown equals neither Yes nor No, so the next UpdateJumpButtons sets both buttons whatever
    // they showed before.
    jumpUpShown = jumpDownShown = Shown::Unknown;
    // Both texts are copied before the first wait and are empty when there is no info, which below
    // means that no target was asked for.
    const std::string currency = info ? info->TryGet<std::string>(infoGotoByCurrency) : "";
    const std::string event = info ? info->TryGet<std::string>(infoScrolltoGachaID) : "";
    co_await Seconds(0.2);

    gachaSelected = false; // the screen is used again
    Activate();
    Populate();
    // The currency wins if both are given. It opens the first event paid with that currency as if
    // it had been tapped, while an event ID just scrolls the list to its row.
    if (!currency.empty()) {
        const Ptr<GachaTileData> row = scrollerData.Find([&](const Ptr<GachaTileData>& one) {
            return one->eventStatus && one->eventStatus->Event->Currency && one->eventStatus->Event->Currency->ID == currency;
        });
        // GoTo waits for the UIManager to become idle, so it runs beside this routine; awaiting it
        // here could hold up the very push that it waits for.
        if (row) StartRoutine(GoTo(row));
    } else if (!event.empty()) CenteringCell(event);
    if (const Ref<InAppMessageManager> messages = InAppMessageManager::Instance()) messages->TriggerMessage("GACHA", {});
    co_await UIScreen::PushRoutine(info);
}

Routine GachaMainController_r7::PopRoutine()
{
    // Handlers go before the screen does, and a running jump gives its input lock back.
    Deactivate();
    return UIScreen::PopRoutine();
}

void GachaMainController_r7::OnFocus()
{
    // Coming back from the details, the earlier tap no longer counts and tiles can be opened
    // again.
    gachaSelected = false;
    Activate();
    UIScreen::OnFocus();
    Populate();
}

void GachaMainController_r7::OnLostFocus()
{
    Deactivate();
    UIScreen::OnLostFocus();
}

// A jump that is still running holds the InputLock; without this the lock would outlast the
// screen.
void GachaMainController_r7::OnDestroyed() { CancelAutoScroll(); }

void GachaMainController_r7::Activate()
{
    // PushRoutine and OnFocus may both call this for one showing. Removing the handlers first
    // keeps them from being added twice, which would fill the list twice for one event.
    Deactivate();
    for (Event<>* event : {&ServerHours::onNewHour, &ContestNews::onOthersRun}) *event += Bind(this, &GachaMainController_r7::Populate);
    scrollerController->myScroller->scrolled += Bind(this, &GachaMainController_r7::OnListScrolled);
    if (const Ref<SBGManager>& boxes = SBGManager::Instance())
        boxes->onFactionSBGLevelUp += Bind(this, &GachaMainController_r7::OnSBGLevelUpHandle);
}

void GachaMainController_r7::Deactivate()
{
    // Must mirror Activate: a handler added there and not removed here would still be called while
    // the screen is covered or gone.
    CancelAutoScroll();
    for (Event<>* event : {&ServerHours::onNewHour, &ContestNews::onOthersRun}) *event -= Bind(this, &GachaMainController_r7::Populate);
    scrollerController->myScroller->scrolled -= Bind(this, &GachaMainController_r7::OnListScrolled);
    if (const Ref<SBGManager>& boxes = SBGManager::Instance())
        boxes->onFactionSBGLevelUp -= Bind(this, &GachaMainController_r7::OnSBGLevelUpHandle);
}

// ---- Taps

Routine GachaMainController_r7::GoTo(Ptr<GachaTileData> row)
{
    // Waits at least one frame even if the manager is idle already, then goes on until it is.
    do co_await NextFrame();
    while (!UIManager::Instance()->IsIdle());
    OnClickGachaTile(row);
}

void GachaMainController_r7::OnClickGachaTile(Ptr<GachaTileData> row)
{
    // The push of the details may have been dropped: then nothing is under way any more.
    const bool isOpening = gacha_data || !UIManager::Instance()->IsIdle();
    // A tap is refused while an earlier one still waits for its details or the UIManager is busy.
    // With the flag set but neither true, the earlier push came to nothing and this tap takes
    // over.
    if (gachaSelected && isOpening) return;
    gachaSelected = true;
    // The row is kept for OnGetGachaDetails, which may run much later, when the server has
    // answered.
    gacha_data = row;
    gacha_info = GachaManager::Exist(row->EventID());
    const bool isTaught = TutorialController::IsInFirstSteps();
    // Details that are known and of today need no request. In the first steps it is enough that
    // they are known.
    if (gacha_info && (isTaught || GachaManager::KnowsToday())) return OnGetGachaDetails(true, {});
    if (!isTaught) return GachaManager::GetGachaDetails(Bind(this, &GachaMainController_r7::OnGetGachaDetails));

    // The first one is opened without the server.
    const auto details = New<GachaDetailInfo>();
    details->ID = MiscParams::Instance().GachaEventPremiumTutorialID;
    details->isAvailable = true;
    // Filled in when the manager holds no details yet, so a list that is already there is not
    // replaced. The lookup in OnGetGachaDetails can then find this entry if the row has the same
    // ID.
    if (const Ref<GachaManager>& manager = GachaManager::Instance(); manager && !manager->GachaInfo) manager->GachaInfo = {details};
    OnGetGachaDetails(true, {});
}

void GachaMainController_r7::OnGetGachaDetails(bool success, const Value&)
{
    // Taking the row out ends the waiting state. A second answer to the same tap finds null and
    // pushes nothing.
    const Ptr<GachaTileData> row = std::exchange(gacha_data, nullptr);
    // After a failure the flag is cleared so that the tile can be tapped again. After a success it
    // stays set until the screen gets the focus back or is pushed again.
    if (!success) gachaSelected = false;
    if (!success || !row) return;
    // Looked up again because at the time of the tap the details may not have been there; the
    // answer can have brought them.
    gacha_info = GachaManager::Exist(row->EventID());
    UIManager::Instance()->QueuePush(
        "frontEnd_gacha_details", New<ScreenInfo>(ScreenInfo{{"eventStatus", row->eventStatus}, {"eventInfo", gacha_info}}));
    PlaySound(detailsSound);
}

void GachaMainController_r7::OnClickSBGGachaTile(Ptr<GachaTileData> row)
{
    const std::string& id = row->sbgDataRes->ID;
    if (const Ref<SBGManager>& boxes = SBGManager::Instance()) boxes->SBGGetBoxDetails(id);
    PlaySound(detailsSound);
    // Opening the box switches off its badge for having enough tokens; the key is made from the
    // box ID and that badge type.
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance())
        badges->SetBadgeState(BadgeGroup::Gacha, BadgingSystemManager_R48::GetGachaKey(id, GachaBadgeType::SBGSufficentToken), false);
}

// ---- For links and tutorials

// The tile below the list whose id that is, also one that is switched off.
template <class Tile>
static Ref<Tile> FindTile(
    const Ref<MultiViewScrollerController>& list, std::string_view id, bool lowerCase, std::string (Tile::*idOf)() const)
{
    // The list may have no container yet, which counts as not found.
    const Ref<RectTransform> container = list->GetContainerRoot();
    if (!container) return nullptr;
    return container->GetComponentsBelow<Tile>(Inactive::Include).Find([&](const Ref<Tile>& tile) {
        // With lowerCase just the tile's own ID is converted, so the caller must pass a lower case
        // one: "abc" finds a tile named "AbC", but "AbC" does not.
        const std::string own = (tile.get()->*idOf)();
        return (lowerCase ? ToLower(own) : own) == id;
    });
}

Ref<GachaTileScript_r7> GachaMainController_r7::GetGachaTileScript(std::string_view id, bool lowerCase) const
{
    return FindTile(scrollerController, id, lowerCase, &GachaTileScript_r7::GetGachaID);
}

Ref<SBGGachaTileScript_r29> GachaMainController_r7::GetSBGGachaTileScript(std::string_view id, bool lowerCase) const
{
    return FindTile(scrollerController, id, lowerCase, &SBGGachaTileScript_r29::GetSBGGachaID);
}

Ref<SceneObject> GachaMainController_r7::GetGachaTileObject(std::string_view id, bool lowerCase) const
{
    const Ref<GachaTileScript_r7> tile = GetGachaTileScript(id, lowerCase);
    return tile ? &tile->GetObject() : nullptr;
}

Ptr<GachaTileData> GachaMainController_r7::GetGachaTileData(std::string_view eventID) const
{
    // Searches the rows and not the tile objects as GetGachaTileScript does, so it needs no tile
    // in the scene. Boxes are passed over, and the ID must match in case.
    return scrollerData.Find([&](const Ptr<GachaTileData>& row) { return row->eventStatus && row->EventID() == eventID; });
}

bool GachaMainController_r7::CenteringCell(std::string_view eventID)
{
    // Unlike GetGachaTileData this finds boxes too, by their own ID, and ignores case.
    const Ptr<GachaTileData> row = scrollerData.Find([&](const Ptr<GachaTileData>& one) {
        return EqualIgnoringCase(one->sbgDataRes ? std::string_view(one->sbgDataRes->ID) : one->EventID(), eventID);
    });
    // The index in scrollerData serves as the position in the scroller. If nothing matches the
    // list does not move and the result is false.
    if (row) scrollerController->myScroller->JumpTo(scrollerData.IndexOf(row));
    return bool(row);
}

// ---- Jumps to the ends of the list

void GachaMainController_r7::UpdateJumpButtons()
{
    const Ref<RecyclingList>& list = scrollerController->myScroller;
    if (!list || !list->GetContainer()) return;
    // The last state is remembered so that a button is switched when its state changes and not at
    // every scroll step. Both count as hidden while a jump is running.
    const auto show = [&](const Ref<SceneObject>& button, Shown& shown, bool hasMore) {
        const Shown now = hasMore && !autoScrolling ? Shown::Yes : Shown::No;
        if (std::exchange(shown, now) != now) Switch(button, now == Shown::Yes);
    };
    // A margin of 1 at either end absorbs small offsets. With a scroll size of 100, the up button
    // is hidden at 0.5 and the down button at 99.5, and at 50 both are shown.
    show(jumpUpButton, jumpUpShown, list->GetScrollPosition() > 1);
    show(jumpDownButton, jumpDownShown, list->GetScrollPosition() < list->GetScrollSize() - 1);
}

void GachaMainController_r7::JumpDown() { ScrollToPosition(scrollerController->myScroller->GetScrollSize()); }

void GachaMainController_r7::ScrollToPosition(float position)
{
    // The lock is taken when a jump starts. A call during a jump changes the target alone, so one
    // Unlock is always enough. Movement left over from a swipe is stopped, as it would pull
    // against the jump.
    if (!std::exchange(autoScrolling, true)) {
        InputLock::Lock();
        gachaTileParentScrollRect->StopMovement();
    }
    autoScrollToPos = position;
}

void GachaMainController_r7::CancelAutoScroll()
{
    // Unlocks if a jump was running and otherwise does nothing, so it can be called at any time
    // without giving back a lock held by someone else.
    if (std::exchange(autoScrolling, false)) InputLock::Unlock();
}

void GachaMainController_r7::OnPhysics()
{
    // News of an ended box goes first; a jump pauses until it has been dealt with.
    if (mSBGDataTileExpire) return AnnounceEndedBox();
    if (!autoScrolling) return;
    // Every step covers a fifth of what is left, so the jump slows down towards its end: from 0 to
    // 100 it goes to 20, 36, 48.8. It would never quite arrive, so within 2 of the target it ends.
    constexpr float kNear = 2, kPart = 0.2f;
    const float position = scrollerController->GetScrollerPos(), rest = autoScrollToPos - position;
    // Must come before the position is set: it clears autoScrolling, and the next line then puts
    // the list exactly on the target instead of taking another part step.
    if (std::abs(rest) <= kNear) CancelAutoScroll();
    scrollerController->SetScrollerPos(autoScrolling ? position + rest * kPart : autoScrollToPos);
}

// ---- Boxes

void GachaMainController_r7::AnnounceEndedBox()
{
    // Runs at each physics step while an ended box is waiting. The message is given once this
    // screen is on top; below any other screen the box goes on waiting, except below the main
    // menu, where it is dropped without a message.
    const std::string top = TopScreenName();
    if (UIManager::Instance()->TopScreen() == Ref<UIScreen>(this)) {
        // Cleared before the message, so the next step does not give it again.
        mSBGDataTileExpire = nullptr;
        Tell("!!R32_SBG_BOX_EXPIRED_TITLE", "!!R32_SBG_BOX_EXPIRED_BODY",
            Bind(TopMenuController::Instance().get(), &TopMenuController::OnClickHome));
    } else if (top == "frontEnd_main_menu_root") mSBGDataTileExpire = nullptr;
}

void GachaMainController_r7::OnSBGLevelUpHandle(std::string boxID)
{
    // The viewed state is reset before the badges are drawn again, so that they are drawn from the
    // new state. Cells without a box tile are passed over.
    ResetGachaViewed(boxID);
    for (const Ref<SceneObject>& cell : scrollerController->GetActiveCells())
        if (const Ref<SBGGachaTileScript_r29> tile = cell->GetComponent<SBGGachaTileScript_r29>()) tile->PopulateBadge();
}
