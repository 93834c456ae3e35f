// What the steps of the table do, by name.
#include "analytics/TrackUIData_R49.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MainMenuController.h"
#include "app/home/ScreenQueries.h"
#include "app/home/TopMenuController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/GotoFrontEnd.h"
#include "app/startup/SceneFlowManager.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/GameState.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/CampaignRequests.h"
#include "core/InputLock.h"
#include "core/ZQXLocalization.h"
#include "data/Cells.h"
#include "data/GameConstants.h"
#include "engine/core/Enum.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "engine/system/Preferences.h"
#include "gacha/opening/GachaSequenceController.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "sdk/NotificationPackage.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/NewbieModularFTUEData.h"
#include "tutorial/NewbieModularTutorialUI_r33.h"
#include "tutorial/NewbieRequests.h"
#include "tutorial/steps/FirstStepsProgress.h"
#include "tutorial/steps/GuidedBattle.h"
#include "tutorial/steps/NameEntry.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/ScreenReports.h"
#include "ui/stack/UIManager.h"

using Guide = NewbieModularFTUEController;
using Arguments = const List<std::string>&;
using HandFrom = GuideScreen::HandFrom;

static NewbieModularTutorialUI_r33& Screen(Guide& guide) { return *guide.GetComponent<NewbieModularTutorialUI_r33>(); }
static GuidedBattle& Battle(Guide& guide) { return *guide.GetComponent<GuidedBattle>(); }

// ---- Where to

ENUM(ModularFTUERedirectScreen, None = 0, HomeScreen, BattleMenu, PreBattle, ManageSSScreen, LootScreen, BackstageScreen, CylinderMap)

static Routine ToTheMap(std::string quest, bool opensPreparation)
{
    co_await Until([] { return MainMenuController::HasInstance(); });
    co_await MainMenuController::Instance()->GoToMapDirectlyAfterBattle(quest, opensPreparation);
}

static Routine ToBackstage()
{
    if (!SceneFlowManager::InFrontEnd()) {
        SceneFlowManager::ClearReturnLocation();
        SceneFlowManager::LoadFrontEndScene();
    }
    co_await Until([] { return GachaSequenceController::HasInstance(); });
    UIManager::Instance()->DisplayCurrentScreen(false);
    GachaSequenceController::Instance()->OpenBackstage();
}

static void ToFrontEnd(SceneFlowManager::ReturnLocation place)
{
    SceneFlowManager::ClearReturnLocation();
    GotoFrontEnd::To(place);
}

static void RedirectTo(Guide& guide, const std::string& where)
{
    using enum ModularFTUERedirectScreen;
    const List<std::string> parts = SplitAndTrim(where, ':');
    const std::string argument = parts.size() > 1 ? parts[1] : "";
    switch (parts.empty() ? None : Parse<ModularFTUERedirectScreen>(parts[0], EnumText::AnyCase).value_or(None)) {
    case None: return;
    case HomeScreen: return ToFrontEnd(SceneFlowManager::ReturnLocation::MainMenu);
    case LootScreen: return ToFrontEnd(SceneFlowManager::ReturnLocation::GachaMain);
    case BattleMenu: guide.StartRoutine(ToTheMap(argument, true)); return;
    case PreBattle: guide.StartRoutine(ToTheMap("", false)); return;
    case CylinderMap: guide.StartRoutine(ToTheMap(argument, false)); return;
    case BackstageScreen: guide.StartRoutine(ToBackstage()); return;
    case ManageSSScreen:
        if (const Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestler(argument))
            RosterSuperstarHubController::Open(superstar);
        return;
    }
}

// ---- The end. The server pays for what the steps have promised, once.

static void EndWithServer(Guide& guide, const std::string& tutorialId);

static void ShowHomeAnew()
{
    if (TopScreenName() != "frontEnd_main_menu_root") return;
    SceneFlowManager::ClearReturnLocation();
    SceneFlowManager::LoadFrontEndScene(); // with all that a new player does not see
}

static void OnEnded(Guide& guide, const std::string& tutorialId)
{
    if (!Guide::IsModularFTUECompleted()) { // refused, or lost on the way
        const auto again = Bind(&guide, [tutorialId](Guide& self) { EndWithServer(self, tutorialId); });
        return SimplePopupController::Instance()->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"),
            ZQXLocalization::Get("!!FIRST_STEPS_NOT_SAVED"), again, ZQXLocalization::Get("!!Btn_Retry"));
    }
    guide.CompleteFTUE();
    if (const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi()) notes->TryToApproveNotifications(false);
    LKAnalyticsManager::TriggerInterstitialForLeanPlum("trigger.interstitial_ftue", "", "");
    // The first match is won on the road, too.
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetPVEProgress([](bool, const Value&) { ShowHomeAnew(); })->AlsoIfLost());
}

static void EndWithServer(Guide& guide, const std::string& tutorialId)
{
    if (Guide::IsModularFTUECompleted()) return;
    Preferences::SetInt(GameConstants::IS_NOT_NEW_INSTALL_KEY, 1);
    LKAnalyticsManager::TrackUI({.screenId = "Scr_Home",
                                    .screenName = "HomeScreen",
                                    .screenType = "screen",
                                    .category = "homepage",
                                    .subCategory = "welcome_back_laurel",
                                    .previousScreenId = "Pop_SetName",
                                    .previousScreenName = "PopupTheNewestManager",
                                    .previousScreenCategory = "ftue",
                                    .interactionType = "load",
                                    .flowName = "account_recovery"},
        /*countsStep=*/true);
    const auto ended = Bind(&guide, [tutorialId](Guide& self, bool, const Value&) { OnEnded(self, tutorialId); });
    Multiplayer::ExecuteWithBlocking(Multiplayer::ResetUserFromModularTutorial(tutorialId, ended)->AlsoIfLost());
}

static void TakeEnd(ICMPMessageType type, MessageCursor)
{
    if (ICMultiplayer::CodeOf(type) >= 0) {
        PlayerInfoScript& profile = *PlayerInfoScript::Instance();
        profile.isDoneNewbieTutorial = true;
        PlayerInfoScript::Player().isWrestlerLevelUpdated = FirstStepsProgress::HasLeveledUp();
        profile.SaveLK();
        FirstStepsProgress::NoteEnd();
    }
    InputLock::ForceUnlock();
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::RESET_USER_FROM_MODULAR_TUTORIAL, TakeEnd); });

// ---- In a battle

static Ptr<PlayerState> SideOf(const std::string& name)
{
    if (name != "Player" && name != "Opponent") return nullptr;
    return LKGame_R50::InRing(name == "Player" ? PlayerType::User : PlayerType::Opponent);
}

static bool IsTrue(const std::string& text) { return ToLower(text) == "true"; }

// Below 0 the whole meter.
static bool FillOpponentsMove(const std::string& id, int amount)
{
    const Ptr<PlayerState> opponent = SideOf("Opponent");
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    if (!opponent || !hud) return false;
    for (const Ptr<AbilityState>& move : opponent->AbilitySet) {
        if (!move->Item || !move->Item->Form || move->Item->Form->ID != id) continue;
        hud->FillAbilityMeter(move, amount < 0 ? move->GetMaxFillAmount() : amount, false, move->Item->Form->CType(), false, true);
        return true;
    }
    return false;
}

static void EndBattle(GameState state)
{
    if (SceneFlowManager::InBattleScene() && LKGame_R50::Instance()) LKGame_R50::Instance()->SetGameState(state);
}

static void PauseTime(Guide& guide, bool pauses)
{
    Clock::SetScale(pauses ? 0.0f : 1.0f);
    Battle(guide).Pause(pauses);
}

// ---- The names

static HandFrom FromText(const std::string& text) { return text == "Top" ? HandFrom::Above : HandFrom::Below; }

static float AngleOf(const std::string& arrow)
{
    return arrow == "Top" ? 180.0f : arrow == "Left" ? -90.0f : arrow == "Right" ? 90.0f : 0.0f;
}

static int NumberOf(const std::string& text)
{
    int number = 0;
    TryParseNumber(text, number);
    return number;
}

static constexpr int kAnyNumber = -1;
static constexpr struct {
    std::string_view name;
    int arguments;
    void (*run)(Guide& guide, Arguments texts);
} kActions[] = {
    // Screens
    {"RedirectTo", 1, [](Guide& guide, Arguments texts) { RedirectTo(guide, texts[0]); }},
    {"ShowNameInputPopup", 0, [](Guide&, Arguments) { TutorialController::Instance()->ShowNameEntry(); }},
    {"HideNameInputPopup", 0, [](Guide&, Arguments) { NameEntry::ShowWhatWasHidden(); }},
    {"HideUI", 0, [](Guide& guide, Arguments) { guide.HideUI(); }},
    // Who speaks, and where he points
    {"HideDialog", 0, [](Guide& guide, Arguments) { Screen(guide).Hush(); }},
    {"ShowHand", 2, [](Guide& guide, Arguments texts) { Screen(guide).PointAt(texts[0], FromText(texts[1])); }},
    {"ShowHandWithoutText", 2, [](Guide& guide, Arguments texts) { Screen(guide).PointAt(texts[0], FromText(texts[1]), false); }},
    {"HideHand", 0, [](Guide& guide, Arguments) { Screen(guide).StopPointing(); }},
    {"ShowArrow", 2, [](Guide& guide, Arguments texts) { Screen(guide).ShowArrow(texts[0], AngleOf(texts[1])); }},
    {"HideArrow", 0, [](Guide& guide, Arguments) { Screen(guide).HideArrows(); }},
    {"ShowOverlay", 1,
        [](Guide& guide, Arguments texts) {
            if (texts[0] == "Gemboard") Battle(guide).Dim(true);
            else Screen(guide).ShowOverlay(texts[0]);
        }},
    {"HideOverlay", 1,
        [](Guide& guide, Arguments texts) {
            if (texts[0] == "Gemboard") return Battle(guide).Dim(false);
            Screen(guide).DarkenAll(false);
            Screen(guide).Darken({});
        }},
    // Progress and prizes
    {"SaveProgress", 0, [](Guide& guide, Arguments) { guide.SaveProgress(); }},
    {"SaveDateTimeUserCompletedFTUE", 0, [](Guide&, Arguments) { FirstStepsProgress::NoteEnd(); }},
    {"AddSSToRoster", 1,
        [](Guide&, Arguments texts) {
            for (const std::string& id : SplitAndTrim(texts[0], ':')) FirstStepsProgress::AddSuperstar(id);
        }},
    {"AddSSToResource", 1, [](Guide&, Arguments texts) { FirstStepsProgress::AddSuperstar(texts[0]); }},
    {"SaveWrestler", 1, [](Guide&, Arguments texts) { FirstStepsProgress::NoteSuperstar(texts[0]); }},
    {"AddCurrecyToInventory", 2,
        [](Guide&, Arguments texts) { PlayerInfoScript::Resources().SetCurrencyToInventoryLocal(texts[0], NumberOf(texts[1]), nullptr); }},
    {"ShowGachaRewards", 1, [](Guide& guide, Arguments texts) { guide.gachaRewards = SplitAndTrim(texts[0], ':'); }},
    {"SetPVETutorialBookID", 1, [](Guide& guide, Arguments texts) { guide.pveTutorialBookId = texts[0]; }},
    {"ResetUserFromModularTutorial", 1, [](Guide& guide, Arguments texts) { EndWithServer(guide, texts[0]); }},
    {"CompleteFTUE", 0, [](Guide& guide, Arguments) { guide.CompleteFTUE(); }},
    {"DownloadFullAssetBundle", 0, [](Guide& guide, Arguments) { guide.downloadFullAssetBundle = true; }},
    {"PredownloadODB", 0, [](Guide&, Arguments) {}}, // whoever speaks is drawn, there is nothing to load
    {"UpdateCamera", 1, [](Guide&, Arguments) {}},   // the guide lies over all that cameras show
    // The battle
    {"PrepareBattle", 1, [](Guide& guide, Arguments texts) { Battle(guide).Prepare(texts[0]); }},
    {"StartBattle", 0, [](Guide& guide, Arguments) { Battle(guide).StartBattle(); }},
    {"GemSwapAnim", 1, [](Guide& guide, Arguments texts) { Battle(guide).ShowSwap(texts[0]); }},
    {"FinishGemSwapAnim", 0, [](Guide& guide, Arguments) { Battle(guide).FinishSwap(); }},
    {"HighlightGems", 1, [](Guide& guide, Arguments texts) { Battle(guide).Highlight(texts[0]); }},
    {"UnhighlightGems", 0, [](Guide& guide, Arguments) { Battle(guide).Highlight(""); }},
    {"ForcePickGem", 1, [](Guide&, Arguments texts) { GuidedBattle::ForcePicks(texts[0]); }},
    {"SetAIMoveMP", 2, [](Guide&, Arguments texts) { FillOpponentsMove(texts[0], NumberOf(texts[1])); }},
    {"ForceAIUseMove", 1,
        [](Guide&, Arguments texts) {
            if (FillOpponentsMove(texts[0], -1)) LKGame_R50::Instance()->forceP2UsePinAbility = true;
        }},
    {"PlayBtnAnim", 2,
        [](Guide&, Arguments texts) {
            const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
            if (hud && texts[0] == "Shake") hud->PlayAbilityAnim(texts[1]);
        }},
    {"StopBtnAnim", 2,
        [](Guide&, Arguments texts) {
            const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
            if (hud && texts[0] == "Shake") hud->StopAbilityAnim(texts[1]);
        }},
    {"SetCannotBePinnedState", 2,
        [](Guide&, Arguments texts) {
            if (const Ptr<PlayerState> side = SideOf(texts[0])) side->cantBePinned = IsTrue(texts[1]);
        }},
    {"SetBreakOutPinState", 2,
        [](Guide&, Arguments texts) {
            if (const Ptr<PlayerState> side = SideOf(texts[0])) side->canBreakPin = IsTrue(texts[1]);
        }},
    {"PauseBattle", 0, [](Guide& guide, Arguments) { Battle(guide).Pause(true); }},
    {"UnpauseBattle", 0, [](Guide& guide, Arguments) { Battle(guide).Pause(false); }},
    {"PauseTime", 0, [](Guide& guide, Arguments) { PauseTime(guide, true); }},
    {"UnpauseTime", 0, [](Guide& guide, Arguments) { PauseTime(guide, false); }},
    {"WinBattle", 0, [](Guide&, Arguments) { EndBattle(GameState::P2Defeated); }},
    {"LoseBattle", 0, [](Guide&, Arguments) { EndBattle(GameState::P1Defeated); }},
    // Some tables still name these.
    {"SetPlayerMoveMP", kAnyNumber, [](Guide&, Arguments) {}},
    {"ForceAIGemMatch", kAnyNumber, [](Guide&, Arguments) {}},
    {"DropGems", kAnyNumber, [](Guide&, Arguments) {}},
    {"TriggerPlayerWin", kAnyNumber, [](Guide&, Arguments) {}},
    {"TriggerPlayerDefeat", kAnyNumber, [](Guide&, Arguments) {}},
};

void NewbieModularFTUEController::Do(const std::string& action)
{
    List<std::string> texts = SplitAndTrim(action, ',');
    if (texts.empty()) return;
    const std::string name = texts[0];
    texts.RemoveAt(0);
    for (const auto& known : kActions)
        if (known.name == name && (known.arguments == texts.Count() || known.arguments == kAnyNumber)) return known.run(*this, texts);
    LogWarning("The first steps know no action '" + action + "'");
}
