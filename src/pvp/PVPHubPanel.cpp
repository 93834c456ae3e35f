/*
 * Runs the hub of a showdown: it settles which tourney is shown, asks the server where the player
 * stands and draws league, defence, season clock and shop badge from the reply. PushRoutine puts
 * the tourney into PVPHubController before Ask sends the request. The reply arrives as an event in
 * OnStanding or OnNoStanding, which set the shared standing and then call PopulateHubPanel. That
 * also restarts the timers and follows a waiting deep link. The buttons check the same shared
 * state before they push other screens, and OnFocus asks again.
 */
#include "pvp/PVPHubPanel.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/UserSuspensionManager.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SlideShowController.h"
#include "battle/preparation/PVEPrepScreenWrestlerSlot.h"
#include "core/EngineUtils.h"
#include "core/Follow.h"
#include "core/InputLock.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconBattleHub_R44.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "net/ICMultiplayer.h"
#include "net/LarkspurErrorCode.h"
#include "net/Multiplayer.h"
#include "pvp/LKBattleLog.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/PVPLeaguesInfoTileScript_R36.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusRequests.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/recruit/RecruitOffers.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"
#include "ui/tweens/UITweenController.h"

static std::string GetTitle()
{
    // Without a hub controller or a tourney the name is empty, and the title says that no tourney
    // is active.
    const std::string name = PVPHubController::Instance() ? PVPHubController::Instance()->TournamentName() : "";
    return ZQXLocalization::Get(name.empty() ? "!!NO_ACTIVE_TOURN_TITLE" : name);
}

static const ScreenFacts s_facts(
    "frontEnd_versus_hub_r36", {.menus = {MenuType::PVPHub}, .menusOnTop = {{MenuType::RBEEvent}}, .title = &GetTitle});

DESCRIBE(PVPHubPanel)
{
    TEMPLATE("Prefabs/frontEnd_versus_hub_r36");
    FIELDS(leagueTile, eloText)
    OPTIONAL_FIELDS(BGArt, title, LeagueChangeText, newLeagueTween, seasonObject, SeasonTimeLeft, vscAmount, defenceNote, defenceLabel,
        noDefence, shopBadge, vscTooltipParent, defenceTiles, wrestlerTilePrefab, contestIcon, newLeaguePresentationWait,
        newLeagueTween1Length)
    BUTTONS(OnClickDefensiveSS, OnClickOffensiveSS, OnClickBattleLog, OnClickLeaderboards, OnClickTournamentRules, OnTapShowTooltip,
        OnTapOpenVersusShop)
}

// Needs the singleton to exist, as nothing is checked here.
static PVPHubController& Hub() { return *PVPHubController::Instance(); }

// Takes text keys, not finished texts; all three are looked up here.
static void Tell(const char* title, const char* body, Callback<> done = nullptr, const char* button = "!!BUTTON_OK")
{
    SimplePopupController::Instance()->ShowMessage(
        ZQXLocalization::Get(title), ZQXLocalization::Get(body), std::move(done), ZQXLocalization::Get(button));
}

// ---- The stack

Routine PVPHubPanel::PushRoutine(Ptr<ScreenInfo> info)
{
    // Only noted here. PopulateHubPanel follows the link once the reply has come.
    deepLinkJump = info ? info->TryGet<MenuType>("DeepLinkJump") : MenuType::None;
    // A tourney handed in comes first, then the current one while it is active, then the first
    // active one. If none is active, an ended tourney stays, and OpenTeam turns the player away
    // from it.
    if (const auto tourney = info ? info->TryGet<Ptr<VersusTourneyItemData>>("VersusTourney") : nullptr) Hub().CurrentTournament = tourney;
    else if (!Hub().CurrentTournament || !Hub().CurrentTournament->IsActive()) {
        const List<Ptr<VersusTourneyItemData>> active = VersusTourneyDataManager_R36::Instance().GetActiveTournaments();
        if (!active.empty()) Hub().CurrentTournament = active[0];
    }
    const Ptr<VersusTourneyItemData>& tourney = Hub().CurrentTournament;
    // If the answer is lost, the team and the opponents of another showdown must not stand in for this one's.
    Ptr<LKTournamentPlayerData>& standing = Hub().CurrentTournamentPlayerData;
    // The standing is a reference into the hub controller, so this replaces the shared one.
    // Without a known record it becomes null, and then OpenTeam and OnClickDefensiveSS ask the
    // server again.
    if (tourney && standing && standing->tourneyID != tourney->ID)
        standing = ICMultiplayer::tournamentPlayerDataList.Find(
            [&](const Ptr<LKTournamentPlayerData>& known) { return known->tourneyID == tourney->ID; });
    hideOnFocusLost = false;
    if (tourney) {
        Write(title, ZQXLocalization::Get(tourney->DisplayName));
        if (BGArt) ZQXResourceManager::LoadOnDemandLooseTextureToImage(tourney->BackgroundArt, BGArt);
        ShowContest();
        RegisterOffers("EnterShowdownTournament", [&](std::string_view condition) { return condition == tourney->ID; }, "PVP");
    }
    co_await UIScreen::PushRoutine(info);
    // The request waits until the base class has finished its push. Without a tourney there is
    // nothing to show, so the message closes the screen when it is done.
    if (tourney) Ask();
    else Tell("!!NO_ACTIVE_TOURN_TITLE", "!!NO_ACTIVE_TOURN_DESC", Bind(this, &PVPHubPanel::CloseScreen));
}

// With a tick once its bonus is won.
void PVPHubPanel::ShowContest()
{
    // Callers must have made sure that there is a tourney.
    VersusTourneyItemData& tourney = *Hub().CurrentTournament;
    const bool isShown = contestIcon && UICSSBonusIconBattleHub_R44::ValidateTourToDisplayInBattleHub(tourney);
    // Created once and then kept, since this runs again each time the screen gains focus.
    if (isShown && !m_contest) m_contest = UICSSBoostedIcon_R44::CreateInstance(Ref(&contestIcon->GetObject()));
    Switch(m_contest, isShown);
    if (!isShown) return;
    const Ptr<CSSTourDataSchedule_R44> schedule = tourney.GetCSSTourData(/*insideCSSTab*/ false)->GetCurrentSchedule();
    m_contest->SetData(tourney, /*showRBEIcon*/ true).SetFlagShowIconC(true);
    m_contest->SetFlagCompleted(tourney.IsCSSCompletedForCurrentSchedule(schedule))
        .Build(UICSSIconLocation::Pre_Match, contestIcon->iconSize);
}

Routine PVPHubPanel::PopRoutine()
{
    // The exchange returns the old flag while setting it, so ended tourneys are removed at the
    // first closing only, for as long as the hub controller lives.
    if (!std::exchange(Hub().isTourneyRemoved, true)) VersusLeagueDataManager_R36::Instance().RemoveTourneyEnded();
    return UIScreen::PopRoutine();
}

void PVPHubPanel::OnFocus()
{
    UIScreen::OnFocus();
    if (!Hub().CurrentTournament) return;
    ShowContest();
    // A screen that lay above may have changed the team or the standing, so both are fetched anew.
    Ask();
}

// A change of league that was cut short is shown again on the next visit.
void PVPHubPanel::OnLostFocus()
{
    CR_LeagueChange.Stop();
    UIScreen::OnLostFocus();
}

// The answers come as events that other screens can hear and cause too. That is why OnStanding
// compares the tourney's id, and OnLog and OnNoLog look at which screen is on top.
void PVPHubPanel::OnEnabled()
{
    using namespace ICMultiplayerEvent;
    Follow(this, onGetTourneyDataSingleSuccess, &PVPHubPanel::OnStanding);
    Follow(this, onGetTourneyDataSingleFailure, &PVPHubPanel::OnNoStanding);
    Follow(this, onVersusGetBattleLogsSuccess, &PVPHubPanel::OnLog);
    Follow(this, onVersusGetBattleLogsFailure, &PVPHubPanel::OnNoLog);
}

// ---- Where the player stands

static void AskForThisOne()
{
    if (Hub().CurrentTournament) Multiplayer::ExecuteWithBlocking(Multiplayer::GetVersusTourneyDataSingle(Hub().CurrentTournament->ID));
}

// A single tourney counts only once the list of all has named it.
static void AskForAll()
{
    Multiplayer::ExecuteBlockingGetPVPData([](bool success, const Value&) {
        // If the list fails, the single request is not sent and the standing stays as it was.
        if (success) AskForThisOne();
    });
}

void PVPHubPanel::Ask()
{
    if (PVPHubController::HasVersusData()) AskForThisOne();
    else AskForAll();
}

void PVPHubPanel::OnStanding(const Value& record)
{
    const std::string id = TFUtils::LoadString(record, "tourney_id", "");
    const Ptr<LKTournamentPlayerData> own =
        ICMultiplayer::tournamentPlayerDataList.Find([&](const Ptr<LKTournamentPlayerData>& known) { return known->tourneyID == id; });
    // A reply is dropped if its tourney has no record in the list or is no longer the one on
    // screen; otherwise it would overwrite the standing shown.
    if (!own || !Hub().CurrentTournament || Hub().CurrentTournament->ID != id) return;
    own->Populate(record);
    Hub().CurrentTournamentPlayerData = own;
    lastShopRefreshTime = TFUtils::LoadLong(record, "last_shop_refresh_time");
    // A time of 0 means that the server named no refresh, so the configured start of the shop
    // takes its place.
    if (lastShopRefreshTime == 0) lastShopRefreshTime = VersusConfigDataManager_R36::Instance().VersusShopStartDatetime.ToUnix();
    PopulateHubPanel();
}

void PVPHubPanel::OnNoStanding(int code, const Value& record)
{
    constexpr int kNotJoined = -36013;
    // Even a failure leaves a record behind, because PopulateHubPanel reads the standing without
    // checking it. For codes other than kNotJoined it stays blank.
    const auto fresh = New<LKTournamentPlayerData>();
    const Ptr<VersusTourneyItemData>& tourney = Hub().CurrentTournament;
    if (code == kNotJoined && tourney) {
        if (record.IsMap()) fresh->elo = TFUtils::LoadInt(record, "elo", 0); // with which he will begin
        fresh->SetVersusTournamentData(tourney->ID);
        fresh->defensiveSS = PlayerInfoScript::Instance()->GetTournamentSSDefault(tourney);
        // Brings the team to exactly two places; a missing superstar leaves an empty one.
        fresh->defensiveSS.resize(2);
    }
    // The record is not added to ICMultiplayer's list, so IsJoinedTournament still says no and the
    // hub asks for a defence.
    Hub().CurrentTournamentPlayerData = fresh;
    // The value held so far is the default, so a reply without this key does not lose it.
    if (record.IsMap()) lastShopRefreshTime = TFUtils::LoadLong(record, "last_shop_refresh_time", lastShopRefreshTime);
    PopulateHubPanel();
}

void PVPHubPanel::PopulateHubPanel()
{
    if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons();
    // A link to the hub itself has reached its goal. It is cleared here, so that the steps below
    // treat it as no link at all.
    if (deepLinkJump == MenuType::PVPHub) {
        if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(true);
        deepLinkJump = MenuType::None;
    }
    Write(vscAmount, EngineUtils::FormatTruncateLargeNum(PlayerInfoScript::Resources().VersusCurrency()));
    Write(eloText, ZQXLocalization::GetFormattedNumber(Hub().CurrentTournamentPlayerData->elo));
    ShowLeague();
    ShowDefence();
    ShowShopBadge();
    // Every reply comes through here; without the stop, several clocks would run side by side.
    m_season.Stop();
    m_season = StartRoutine(UpdateSeasonEndTimer());

    LKPlayerData& player = PlayerInfoScript::Player();
    // The rules open by themselves only when no link is waiting. With a link the flag stays set,
    // so they are shown on a later visit.
    if (deepLinkJump == MenuType::None && player.IsFirstTimeOpenVersusByGender()) {
        player.SetFirstTimeOpenVersusByGender(false);
        OnClickTournamentRules();
    }
    // Cleared as it is read, so the replies that follow each return to this screen do not follow
    // the link again.
    if (const MenuType target = std::exchange(deepLinkJump, MenuType::None); target != MenuType::None) StartRoutine(FollowLink(target));
}

void PVPHubPanel::ShowDefence()
{
    const bool isJoined = Hub().IsJoinedTournament(Hub().CurrentTournament->ID);
    Write(defenceNote, ZQXLocalization::Get(isJoined ? "!!VERSUS_DEFENCE_STANDS" : "!!VERSUS_DEFENCE_MISSING"));
    Write(defenceLabel, ZQXLocalization::Get(isJoined ? "!!VERSUS_CHANGE" : "!!VERSUS_CHOOSE"));
    Switch(noDefence, !isJoined);
    // Comes before the early return, so that tiles of an earlier reply are gone even if no new
    // ones follow.
    Empty(defenceTiles);
    if (!defenceTiles || !wrestlerTilePrefab || !isJoined) return;
    for (const Ptr<WrestlerItem>& superstar : Hub().CurrentTournamentPlayerData->defensiveSS) {
        // A place in the team may be empty.
        if (!superstar) continue;
        const Ref<WrestlerTileScript> tile = Instantiate(wrestlerTilePrefab, defenceTiles)->GetComponent<WrestlerTileScript>();
        tile->TileMode = WrestlerTileMode::MatchMakingDisplayOnly;
        tile->Populate(superstar);
    }
}

// Counts down to the end, or to the next beginning, when all begin anew.
Routine PVPHubPanel::UpdateSeasonEndTimer()
{
    // Fourteen days in seconds. The clock shows only below that and above 0.
    constexpr int kShownFrom = 14 * 86400;
    // Keeps its own pointer, so the countdown stays with the tourney it began with even if the hub
    // moves to another.
    const Ptr<VersusTourneyItemData> tourney = Hub().CurrentTournament;
    for (int shown = tourney ? tourney->GetScheduleTimeIndex() : -1; tourney; co_await RealSeconds(1)) {
        const int window = tourney->GetScheduleTimeIndex();
        // The index is negative between two windows; then the time to the next start is counted
        // instead.
        const int left = ToInt(window >= 0 ? tourney->GetSecondsUntilTournamentEnd() : tourney->GetSecondsUntilTournamentStart());
        Switch(seasonObject, tourney->IsShowTimer && left > 0 && left < kShownFrom);
        Write(SeasonTimeLeft, tourney->GetTimeText());
        // The exchange remembers the window in every round, but only the start of a new one asks
        // the server: from -1 to 3 does, from 3 to -1 does not. The reply then restarts this
        // routine through PopulateHubPanel.
        if (std::exchange(shown, window) != window && window >= 0) AskForThisOne();
    }
}

// ---- The league, and its change since the last visit

void PVPHubPanel::ShowLeague()
{
    leagueTile->SetData(/*inMainScreen=*/true, /*isPlayers=*/false);
    const std::string& tourney = Hub().CurrentTournament->ID;
    const Ptr<VersusLeagueData> league = Hub().CurrentTournamentPlayerData->versusLeague;
    // Without a league, or before the player has joined, the tile is filled with nothing and no
    // league is saved.
    if (!league || !Hub().IsJoinedTournament(tourney)) return leagueTile->Populate(nullptr);

    VersusLeagueDataManager_R36& leagues = VersusLeagueDataManager_R36::Instance();
    const Ptr<VersusLeagueData> cached = leagues.VersusLeagueSaved.Get(tourney);
    // The league last shown comes from memory if it is there, and is loaded otherwise.
    const Ptr<VersusLeagueData> shown = cached ? cached : leagues.LoadVersusLeague(tourney);
    if (shown && shown->LeagueID != league->LeagueID) {
        // A second reply can arrive while the change is still playing; it then begins again rather
        // than running twice.
        CR_LeagueChange.Stop();
        CR_LeagueChange = StartRoutine(DoLeagueChange(shown, league));
        return;
    }
    // On the first visit there is nothing to compare with, so the league is saved without a show.
    if (!shown) leagues.SaveVersusLeague(tourney, league->LeagueID);
    leagueTile->Populate(league);
}

Routine PVPHubPanel::DoLeagueChange(Ptr<VersusLeagueData> before, Ptr<VersusLeagueData> now)
{
    // The league with the higher NotorietyMin is the better one: from 1000 to 1500 is a rise. The
    // old tile then leaves to the left and the new one does not come from there; a fall runs the
    // other way.
    const bool isUp = before->NotorietyMin < now->NotorietyMin;
    leagueTile->Populate(before);
    co_await Until([] { return !SlideShowController::HasInstance(); });
    {
        // The braces end the lock right after this wait, so input is free again during the tweens
        // that follow.
        const InputLock::Hold lock;
        co_await RealSeconds(newLeaguePresentationWait);
    }
    co_await Until([this] { return !IntroTween || !IntroTween->AnyTweenPlaying(); });
    leagueTile->Hide(/*toLeft=*/isUp);
    // Gives the old tile time to leave before its contents are replaced below.
    co_await Seconds(newLeagueTween1Length);
    Write(LeagueChangeText, ZQXLocalization::Get(isUp ? "!!PVP_LEAGUE_UP" : "!!PVP_LEAGUE_DOWN"));
    PlayTween(newLeagueTween);
    leagueTile->Populate(now);
    leagueTile->Show(/*fromLeft=*/!isUp);
    // Saved last, because only now has the player seen the change. If OnLostFocus stops the
    // routine earlier, the old league stays saved and ShowLeague finds the difference again.
    VersusLeagueDataManager_R36::Instance().SaveVersusLeague(Hub().CurrentTournament->ID, now->LeagueID);
}

// ---- News in the shop

PVPHubPanel::ShopNews PVPHubPanel::FindShopNews(int64_t lastRefresh, int64_t opened, int interval, int64_t now)
{
    // Without a known refresh, the shop counts as new only if it has never been opened: 0 >= 0
    // holds, while any later opening time makes it false.
    if (lastRefresh < 1) return {.isNew = lastRefresh >= opened};
    // The interval is in minutes and the times are in seconds; widening it first keeps the product
    // from overflowing an int.
    const int64_t step = int64_t(interval) * 60;
    // Without an interval there is just the one refresh, and nothing to wait for.
    if (step <= 0) return {.isNew = lastRefresh > opened};
    // Whole steps since the known refresh give the latest one. With lastRefresh 1000, a step of
    // 600 and now 2500, it is 1000 + 2 * 600 = 2200. If the shop was opened at 2000 there is news;
    // if at 2300 there is none until 2800. A refresh still ahead of now is taken as it stands.
    const int64_t latest = now < lastRefresh ? lastRefresh : lastRefresh + (now - lastRefresh) / step * step;
    return latest > opened ? ShopNews{.isNew = true} : ShopNews{.next = latest + step};
}

void PVPHubPanel::ShowShopBadge()
{
    // A wait begun for an earlier reply may be aimed at an outdated time.
    CR_WaitToShowNewShopIcon.Stop();
    const int64_t now = TFUtils::EpochTime();
    const ShopNews news = FindShopNews(
        lastShopRefreshTime, Hub().LoadShopRefreshTime(), VersusConfigDataManager_R36::Instance().VersusShopRefreshInterval, now);
    Switch(shopBadge, news.isNew);
    // Waits only when the present stock has been seen; while the badge is on, there is nothing to
    // wait for.
    if (news.next > 0) CR_WaitToShowNewShopIcon = StartRoutine(ShowShopBadgeLater(double(news.next - now)));
}

Routine PVPHubPanel::ShowShopBadgeLater(double seconds)
{
    // At least a second, so that this routine and ShowShopBadge cannot call each other without a
    // pause.
    co_await RealSeconds(std::max(seconds, 1.0));
    // Must remain the last step, since ShowShopBadge first stops the handle of this very routine
    // and may then start the next wait.
    ShowShopBadge();
}

// ---- Ways on

Routine PVPHubPanel::FollowLink(MenuType target)
{
    co_await Seconds(0.2);
    // The link waits for the opening tween, if the template has one, so that no screen is pushed
    // in the middle of it.
    co_await Until([this] { return !IntroTween || !IntroTween->AnyTweenPlaying(); });
    switch (target) {
    case MenuType::PVPLeaderboard:
        // Set here as well, because this case goes straight to the hub controller and not through
        // OnClickLeaderboards.
        hideOnFocusLost = true;
        Hub().OnClickLeaderboard(/*deeplink=*/true);
        break;
    case MenuType::PVPBattleLog: OnClickBattleLog(); break;
    // The team screen receives the target too, under "DeepLinkJump".
    case MenuType::PVPVSScreen: OpenTeam(target); break;
    case MenuType::PVPStore: OnTapOpenVersusShop(); break;
    default: break;
    }
}

void PVPHubPanel::OnClickDefensiveSS()
{
    if (const Ref<UserSuspensionManager> bans = UserSuspensionManager::Instance(); bans && !bans->BlockTournamentAccessIfRequested())
        return;                                                 // whoever sets a defence joins
    if (!Hub().CurrentTournamentPlayerData) return AskForAll(); // its answer was lost
    // Defence and attack share one screen; the mode tells it which team is being set.
    UIManager::Instance()->QueuePush("frontEnd_versus_offensive_r36", New<ScreenInfo>(ScreenInfo{{"mode", WrestlerSlotMode::DefensiveSS}}));
}

void PVPHubPanel::OnClickOffensiveSS() { OpenTeam(MenuType::None); }

void PVPHubPanel::OpenTeam(MenuType deepLink)
{
    const Callback<> close = Bind(this, &PVPHubPanel::CloseScreen);
    const Ptr<VersusTourneyItemData>& tourney = Hub().CurrentTournament;
    const Ptr<LKTournamentPlayerData>& standing = Hub().CurrentTournamentPlayerData;
    // The checks build on one another: there must be a tourney, it must be running, the standing
    // must be known and a defence must be set. The first that fails ends the call.
    if (!tourney) return Tell("!!NO_ACTIVE_TOURN_TITLE", "!!NO_ACTIVE_TOURN_DESC", close);
    if (tourney->isTournamentEnded() || !tourney->IsActive()) return Tell("!!TOURNAMENT_END", "!!TOURNAMENT_END_BODY", close);
    // Only fetches what is missing; the player has to tap again once the reply is there.
    if (!standing) return AskForAll();
    // The popup's button leads to OnClickDefensiveSS, so the check for suspended players applies
    // on this way too.
    if (!Hub().IsJoinedTournament(tourney->ID))
        return Tell("!!R36_DEF_TEAM_MISS_POPUP_TITLE", "!!R36_DEF_TEAM_MISS_POPUP_BODY", Bind(this, &PVPHubPanel::OnClickDefensiveSS),
            "!!PVP_DEFENSESET");
    // Done before the push, so that the team screen starts from a line-up already mended.
    if (standing->HasInvalidWrestlerInOffensive()) standing->ReplaceInvalidWrestlerInOffensive();
    UIManager::Instance()->QueuePush(
        "frontEnd_versus_offensive_r36", New<ScreenInfo>(ScreenInfo{{"mode", WrestlerSlotMode::OffensiveSS}, {"DeepLinkJump", deepLink}}));
}

void PVPHubPanel::OnClickBattleLog()
{
    if (!Hub().CurrentTournament) return;
    hideOnFocusLost = true;
    // Nothing opens yet; OnLog pushes the screen when the defences have arrived.
    Multiplayer::ExecuteWithBlocking(Multiplayer::VersusGetBattleLogs(Hub().CurrentTournament->ID, "Defensive"));
}

// The log's own screen asks for the other half while it lies above this one.
void PVPHubPanel::OnLog(const Ptr<LKBattleLog>& log)
{
    if (UIManager::Instance()->TopScreen() != Ref<UIScreen>(this)) return;
    UIManager::Instance()->QueuePush("frontEnd_versus_battle_log_r36", New<ScreenInfo>(ScreenInfo{{"defensiveBattleLog", log}}));
}

void PVPHubPanel::OnNoLog(int)
{
    // While the log's screen is on top, a failure is left to that screen's own OnNoLog.
    if (UIManager::Instance()->TopScreen() == Ref<UIScreen>(this)) Tell("!!ERR_BATTLE_LOG_TITLE", "!!ERR_BATTLE_LOG_DESC");
}

void PVPHubPanel::OnClickLeaderboards()
{
    hideOnFocusLost = true;
    Hub().OnClickLeaderboard(/*deeplink=*/false);
}

void PVPHubPanel::OnClickTournamentRules()
{
    // An earlier tap on the log or the leaderboards may have left this true, and otherwise only
    // PushRoutine resets it.
    hideOnFocusLost = false;
    UIManager::Instance()->QueuePush("frontEnd_pvp_tournament_rules");
}

void PVPHubPanel::OnTapShowTooltip()
{
    const int coins = PlayerInfoScript::Resources().VersusCurrency();
    UIToolTipController::Instance()->Show(vscTooltipParent, {.tailDirection = UIToolTipController::TailDirection::Auto},
        ZQXLocalization::Fill("!!R36_PVP_VS_CURR_DESC", coins));
}

// FollowLink comes here too, for a link to the store.
void PVPHubPanel::OnTapOpenVersusShop() { UIManager::Instance()->QueuePush("frontEnd_vs_shop_item_fullscreen_popup_r36"); }
