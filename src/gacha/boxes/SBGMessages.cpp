/*
 * Handles the server's answers about social boxes and turns them into state on SBGManager, events,
 * popups and screens. The handlers are registered at the bottom and share the static flags of
 * SBGDetailsPurpose. Except for badges, an answer with details does not say why it was asked for,
 * so a flag is set before the request and taken back when the answer is routed. A pull refused
 * with -13004 thus asks for details again, and their answer ends in OfferTheRest instead of
 * OpenBox.
 */
#include "app/home/BadgingSystemManager_R48.h"
#include "app/home/BottomMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Reset.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "gacha/boxes/SBGEvents.h"
#include "gacha/boxes/SBGHomeScrollerController.h"
#include "gacha/boxes/SBGMainController.h"
#include "gacha/boxes/SBGManager.h"
#include "gacha/boxes/SBGPullRoomController.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

using Purpose = SBGDetailsPurpose;
static constexpr int kLongestUpgrade = 5; // seconds for which the server may be changing a box
static int s_upgradeChecks = 0;           // in a row
// These are static and outlive a reload. A flag left set would send the first details afterwards
// down the wrong path.
static const OnReload s_reset([] {
    Purpose::_afterPullFailed = Purpose::_gettingBoostSummaryInPullAnimation = Purpose::_gotEmptyBoost = false;
    s_upgradeChecks = 0;
});

static void AskForDetails() { Multiplayer::ExecuteWithBlocking(Multiplayer::SBGGetBoxDetails(SBGManager::Instance()->selectedSBGEventID)); }
static void CheckTables()
{
    if (SpindleStartUpScene::HasInstance()) SpindleStartUpScene::Instance()->VerifyBlueprint();
}

// ---- What the server refuses

enum Reply { Details = 1, Pull = 2, FreePull = 4, Result = 8, AnyPull = Pull | FreePull };

static void CloseRoomAfterPull()
{
    // The room is closed only once its pull has ended, so one that is still being shown is not cut
    // off.
    const Ref<SBGPullRoomController> room = UIManager::Instance()->GetScreen<SBGPullRoomController>();
    if (room && room->IsPullEnd) room->CloseScreen();
}
static void ShowLootList() { UIManager::Instance()->QueuePopToScreen<GachaMainController_r7>(); }
static void ShowFaction()
{
    if (const Ref<BottomMenuController>& menu = BottomMenuController::Instance()) menu->OnClickAllianceMenu();
}
// The box changed under the pull: the answer tells how much there is left.
static void RefreshAfterPull()
{
    // Set before asking, since the answer is routed by this flag alone.
    Purpose::_afterPullFailed = true;
    AskForDetails();
}

// `of` is a mask of Reply bits, so one code can act differently by reply: -13001 closes the pull
// room after Details but only shows a text after a pull. Details | AnyPull is 1 | 6 = 7, which
// leaves out Result (8). `onOk` is handed to the popup, while `atOnce` runs even for rows without
// a text.
static constexpr struct {
    int code, of;             // which replies
    const char *title, *text; // none: nothing is said
    void (*onOk)() = nullptr;
    void (*atOnce)() = nullptr;
} kRefusals[] = {
    {-13000, Details | AnyPull, "!!ERROR", "!!R32_SBG_ERROR_13000"},
    {-13001, Details, "!!ERROR", "!!R32_SBG_ERROR_13001", nullptr, CloseRoomAfterPull},
    {-13001, AnyPull, "!!ERROR", "!!R32_SBG_ERROR_13001"},
    {-13002, Details | AnyPull, "!!ERROR", "!!R32_SBG_ERROR_13002"},
    {-13003, AnyPull, "!!ERROR", "!!R32_SBG_ERROR_13003"},
    {-13004, AnyPull | Result, nullptr, nullptr, nullptr, RefreshAfterPull},
    {-13005, AnyPull, "!!ERROR", "!!R32_SBG_ERROR_13005"},
    {-13006, Result, "!!ERROR", "!!R32_SBG_ERROR_13006"},
    {-13007, Details, "!!ERROR", "!!R32_SBG_ERROR_13007"},
    {-13008, FreePull, "!!ERROR", "!!R32_SBG_ERROR_13008"},
    {-13009, Details | AnyPull, "!!R37_LOCKED_SBG_POPUP_TITLE", "!!R37_LOCKED_SBG_POPUP_CONTENT", ShowLootList},
    {-13011, AnyPull, nullptr, nullptr, nullptr, CheckTables},
    {-2070, AnyPull, "!!ERROR", "!!R32_SBG_ERROR_2070"},
    {-2090, Pull, "!!ERROR", "!!R32_SBG_ERROR_2090"},
    {-47, Details, "!!R32_SBG_FACTION_ERROR_TITLE", "!!R32_SBG_ERROR_47", ShowFaction},
};

static std::string GetCurrencyName()
{
    const Ptr<SBGEventData> event = SBGManager::Instance()->GetSelectedEventData();
    // Empty when the event or its currency is unknown, so the text of -2090 can still be filled.
    return event && event->LTCCurrency() ? event->LTCCurrency()->CurrencyName() : "";
}

static void ExplainRefusal(Reply reply, int code)
{
    // The search does not stop at the first match, so each row that fits both code and reply takes
    // effect. A code without a fitting row is passed over silently.
    for (const auto& refusal : kRefusals) {
        if (refusal.code != code || !(refusal.of & reply)) continue;
        if (refusal.text && SimplePopupController::HasInstance()) {
            const std::string text =
                refusal.code == -2090 ? ZQXLocalization::Fill(refusal.text, GetCurrencyName()) : ZQXLocalization::Get(refusal.text);
            SimplePopupController::Instance()->ShowMessageWithCallback(ZQXLocalization::Get(refusal.title), text, refusal.onOk);
        }
        if (refusal.atOnce) refusal.atOnce();
    }
}

// ---- The list

static List<std::string> GetActiveIDs(const SBGManager& boxes)
{
    List<std::string> ids;
    for (const Ptr<SBGDataResponse>& box : boxes.RunningBoxes()) ids.Add(box->ID);
    return ids;
}

// The list of loot may be open before the boxes are known.
static void ShowInLootList()
{
    const Ref<GachaMainController_r7> loot =
        UIManager::HasInstance() ? As<GachaMainController_r7>(UIManager::Instance()->TopScreen()) : nullptr;
    if (loot && loot->IsPopulated()) loot->MenuShowFunc();
}

// The same box comes again in another week, and is new then, also for a game that was off while it was gone.
static void MarkNewRuns(const SBGManager& boxes, BadgingSystemManager_R48& badges)
{
    for (const Ptr<SBGDataResponse>& box : boxes.ActiveSBGEvents) {
        const std::string known = "SBG_RUN_" + box->ID;
        // The start of the last run seen is stored per box. With 1000 stored, a box starting at
        // 1000 is skipped, while one starting at 2000 is stored and gets its badges once. Both
        // sides are cast to int because the preference holds an int.
        if (!box->sbgEventData || !box->IsActive() || Preferences::GetInt(known) == int(box->StartTimestamp)) continue;
        Preferences::SetInt(known, int(box->StartTimestamp));
        badges.SetBadgeState(BadgeGroup::Gacha, BadgingSystemManager_R48::GetGachaKey(box->ID, GachaBadgeType::SBGNew), true);
        badges.SetBadgeState(BadgeGroup::Gacha, "Loot", true);
    }
}

static void ProcessHandleGetActiveSBGResponse(ICMPMessageType type, MessageCursor data)
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    // A refusal or an answer that is no list leaves the known boxes as they are.
    if (ICMultiplayer::IsRefused(type) || !boxes || !data.Current().IsList()) return;
    // Taken before the list is replaced, to tell at the end whether the running boxes differ. The
    // loot list is shown anew only then.
    const List<std::string> before = GetActiveIDs(*boxes);
    boxes->ActiveSBGEvents = {};
    for (const Value& record : data.Current().List()) {
        const auto event = New<SBGDataResponse>();
        Guarded("a social box of the list", [&] { event->LoadFromDict(record); });
        boxes->ActiveSBGEvents.Add(event);
    }
    boxes->ProcessGetEventDetail();
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        MarkNewRuns(*boxes, *badges);
        badges->DispatchGachaBadgeChanged(0);
        badges->CleanupInactiveBadgeData(BadgeGroup::Gacha);
    }
    boxes->SaveSBGLevelToLocal();
    if (GetActiveIDs(*boxes) != before) ShowInLootList();
}

// ---- One box

static Routine AskAgain()
{
    {
        // The inner block ends the hold on the ring before the next request goes out.
        const ICWaitIndicator::Hold ring;
        co_await Seconds(1);
    }
    AskForDetails();
}

// The tables of the box, of its progress and of this game differ while the server brings in new ones.
static void WaitForUpgrade()
{
    // Answers 1 to 5 in a row each lead to another request after a second; the sixth gives up. The
    // purpose flags stay set meanwhile, so the answer that finally fits is still routed as first
    // intended.
    if (s_upgradeChecks++ < kLongestUpgrade) return void(ICMultiplayer::Instance()->StartRoutine(AskAgain()));
    s_upgradeChecks = 0;
    Purpose::_afterPullFailed = false;
    // A pull animation that wanted the boosts is told there are none, without a popup. Otherwise
    // the text of -13003 is shown; AnyPull is passed because that code has no row for Details.
    if (std::exchange(Purpose::_gettingBoostSummaryInPullAnimation, false)) Purpose::_gotEmptyBoost = true;
    else ExplainRefusal(AnyPull, -13003);
}

// Whoever wanted more prizes than the box still has can draw the rest.
static void OfferTheRest(const Value& details)
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    boxes->selectedSBGEvent->LoadFromDict(details);
    // The boosts and locks are worked out from the details just loaded, so this comes before the
    // screen is refreshed and the remaining prizes are counted.
    boxes->UpdateSBGData();
    boxes->SBGBoxUpdate();
    const Ref<SBGMainController> screen = UIManager::Instance()->GetScreen<SBGMainController>();
    if (!screen) return;
    const int left = screen->homeScrollerController->TotalRemainingUnlockedRewardCount();
    constexpr int kLargestPull = 2;
    // The offer is made only if the largest pull would cover what is left. With a pull of 10, 12
    // left shows nothing, while 7 left opens the popup.
    if (screen->GetPullCount(kLargestPull) < left) return;
    UIManager::Instance()->QueuePush("frontEnd_sbg_notenoughitem_popup",
        New<ScreenInfo>(ScreenInfo{{"rewardLeft", left}, {"rewardTotal", screen->homeScrollerController->TotalOriginalRewardCount()},
            {"newCost", screen->GetPullCost(kLargestPull)}, {"currencyIcon", screen->GetPullOptionIcon(kLargestPull)},
            {"isShared", boxes->GetSelectedEventData()->SBGType != SBGType::Personal_SBG}}));
}

static void ShowBoosts(const Value& details)
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    boxes->selectedSBGEvent->LoadFromDict(details);
    boxes->UpdateSBGData();
    // Written in both cases, so a value from an earlier summary does not linger. The popup is
    // pushed only if there is a boost to show.
    Purpose::_gotEmptyBoost = boxes->selectedSBGEvent->PersonalBoosts.empty() && boxes->selectedSBGEvent->SharedBoosts.empty();
    if (!Purpose::_gotEmptyBoost) UIManager::Instance()->QueuePush("frontEnd_sbg_boost_summary");
}

// The first time at a box of its kind, it is explained.
static void OpenBox(const Value& details)
{
    const Ptr<SBGEventData> event = SBGManager::Instance()->GetSelectedEventData();
    if (!event) return ExplainRefusal(Details, -13001);
    const std::string key = "IsFirstTimeOpenSBGType" + std::to_string(int(event->SBGType));
    // A missing preference reads as "true" and so counts as the first time. The comparison ignores
    // case, as "False" is what gets stored. On the first visit the details go to the explaining
    // screen, and the success event is not raised here.
    if (EqualIgnoringCase(Preferences::GetText(key, "true"), "false")) return ICMultiplayerEvent::onSBGGetBoxDetailsSuccess(details);
    Preferences::SetText(key, "False");
    UIManager::Instance()->QueuePush("frontEnd_sbg_onboarding", New<ScreenInfo>(ScreenInfo{{"getBoxDetailsResponse", details}}));
}

static void ProcessHandleSBGGetBoxDetailsResponse(ICMPMessageType type, MessageCursor data)
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!boxes) return;
    if (ICMultiplayer::IsRefused(type)) {
        if (std::exchange(Purpose::_gettingBoostSummaryInPullAnimation, false)) Purpose::_gotEmptyBoost = true;
        Purpose::_afterPullFailed = false;
        return ExplainRefusal(Details, ICMultiplayer::CodeOf(type));
    }
    const Value& details = data.Current();
    // Answers for badges leave before any purpose flag is touched, so they cannot use up the flag
    // of a request that is still under way.
    if (TFUtils::LoadBool(details, "for_badge_only", false)) {
        if (const std::string id = TFUtils::LoadString(details, "event_id", ""); !id.empty()) boxes->UpdateEventDetail(id, details);
        return;
    }
    // Read into a local box first: the selected one must not change while the tables differ or if
    // the details cannot be read. The branches below load them again where they are wanted.
    SBGEventDetailsDataResponse box;
    bool isRead = false;
    Guarded("the details of a social box", [&] {
        box.Read(details);
        isRead = true;
    });
    if (!isRead) return ExplainRefusal(Details, -13001);
    if (box.isNeedCheckBlueprint()) {
        Purpose::_afterPullFailed = false;
        if (std::exchange(Purpose::_gettingBoostSummaryInPullAnimation, false)) Purpose::_gotEmptyBoost = true;
        return CheckTables();
    }
    if (box.isSBGUpgrading()) return WaitForUpgrade();
    // Only details that fit end the row of checks, so the next upgrade gets its full number of
    // tries.
    s_upgradeChecks = 0;
    if (std::exchange(Purpose::_afterPullFailed, false)) OfferTheRest(details);
    else if (std::exchange(Purpose::_gettingBoostSummaryInPullAnimation, false)) ShowBoosts(details);
    else OpenBox(details);
}

static void ProcessHandleGetBoxUpdateResponse(ICMPMessageType type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) ICMultiplayerEvent::onSBGGetBoxUpdateSuccess(data.Current());
}

// ---- Pulls. Their results come as messages of their own.

static void OnPullRefused(ICMPMessageType type, Reply reply)
{
    if (!ICMultiplayer::IsRefused(type)) return;
    // The pull is cancelled first, because explaining the refusal may open a popup or send a new
    // request. An accepted reply does nothing here, as the prizes come with SBG_PULL_BOX_SUCCESS.
    if (const Ref<SBGManager>& boxes = SBGManager::Instance()) boxes->CancelPull();
    ExplainRefusal(reply, ICMultiplayer::CodeOf(type));
}
static void ProcessHandleSBGPullBoxResponse(ICMPMessageType type, MessageCursor) { OnPullRefused(type, Pull); }
static void ProcessHandleSBGPullBoxFreeResponse(ICMPMessageType type, MessageCursor) { OnPullRefused(type, FreePull); }

static void ProcessHandleSBGPullBoxSuccessResponse(ICMPMessageType type, MessageCursor data)
{
    // Despite its name this message can carry a failure, shown by a negative code. Only -13004 and
    // -13006 have rows for Result; other codes just cancel the pull.
    if (ICMultiplayer::CodeOf(type) < 0) return OnPullRefused(type, Result);
    // Cleared before the costs are filled in again.
    PlayerInfoScript::Player().HaveFirstFreeLTCPull = false;
    if (const Ref<SBGMainController> screen = UIManager::Instance()->GetScreen<SBGMainController>()) screen->PopulateCostUI();
    if (!data.MoveNext()) return;
    Value result = data.Current();
    // The result is either a map already or compressed text that unpacks to one. The event is
    // raised for a map only.
    if (result.IsText()) Guarded("what a pull has brought", [&] { result = TFUtils::ZlibUncompress(result.Text()); });
    if (result.IsMap()) ICMultiplayerEvent::onSBGPullBoxSuccess(result);
}

static void ProcessHandleSBGClaimLevelUpBonuses(ICMPMessageType type, MessageCursor data)
{
    // One number carries both outcomes: a refusal gives its code, "3" gives level 3, and anything
    // that cannot be read as a number gives -1. The event is raised in each case, so listeners
    // must check the value.
    int level = -1;
    if (ICMultiplayer::IsRefused(type)) level = ICMultiplayer::CodeOf(type);
    else if (const Value& claimed = data.Current(); claimed.IsText() || claimed.IsNumber())
        if (!TryParseNumber(claimed.To<std::string>(), level)) level = -1;
    ICMultiplayerEvent::onSBGLevelUpBonusesClaimed(level);
}

// Runs during static initialisation, so no other code has to call it. A message type without a
// line here does not reach these handlers.
static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(ICMPMessageType::SBG_GET_ACTIVE_EVENTS, ProcessHandleGetActiveSBGResponse);
    hub.On(ICMPMessageType::SBG_GET_BOX_DETAILS, ProcessHandleSBGGetBoxDetailsResponse);
    hub.On(ICMPMessageType::SBG_GET_BOX_UPDATE, ProcessHandleGetBoxUpdateResponse);
    hub.On(ICMPMessageType::SBG_PULL_BOX, ProcessHandleSBGPullBoxResponse);
    hub.On(ICMPMessageType::SBG_PULL_BOX_FREE, ProcessHandleSBGPullBoxFreeResponse);
    hub.On(ICMPMessageType::SBG_PULL_BOX_SUCCESS, ProcessHandleSBGPullBoxSuccessResponse);
    hub.On(ICMPMessageType::SBG_CLAIM_LEVELUP_BONUSES, ProcessHandleSBGClaimLevelUpBonuses);
});
