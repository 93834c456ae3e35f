/*
 * Leads the player from the end of a battle through its results and back to the front end. Begin
 * reads facts about the chapter, then Run picks a flow by them and by the mode of the battle, sets
 * the title and starts the flow. Exit begins the way out: a new player's first battle goes through
 * LeaveFirstBattle, others reach EndPostMatchAfterTPUpdate, after server requests if a poster was
 * won. There returnLocation and the mode flags in GameStateData decide where the player lands.
 * Before Run, OnFrame also watches for a link that may end the battle early.
 */
#include "battle/results/PostMatchController_r16.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/SpindleAssetBundleDownloader.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/GotoFrontEnd.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/results/RewardManager.h"
#include "battle/results/StartedMatch.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "battle/session/ForceQuitBattleInfo.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterManager.h"
#include "campaign/PVEUtils_R46.h"
#include "campaign/QuestData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Numbers.h"
#include "engine/render/Camera.h"
#include "engine/system/Device.h"
#include "engine/ui/Canvas.h"
#include "factions/boss/BossEventManager.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FactionFeudMatchup.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionElementData_R28.h"
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "factions/members/AllianceManager.h"
#include "items/RewardEntry.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/cards/FightCardRewardsData.h"
#include "pvp/LKOpponentData.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "social/DeepLinkManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/TemplateParts.h"

DESCRIBE(PostMatchController_r16)
{
    FIELDS(buttonsShow, buttonsHide, smallButton, smallButtonLabel, bigButton, bigButtonLabel, itemsRoot, summaryRoot)
    OPTIONAL_FIELDS(buttonSpacer, PVPStackObject, PVPStackText, victoryStarSection, victoryReShowTween, defeatReShowTween,
        scoringMatchDefeatReShowTween, XPSound, itemsTemplateName, summaryTemplateName)
    BUTTONS(OnClickSmallButton, OnClickBigButton, OnTapScreen, OnShowBattleRecap)
}

using enum PostMatchFlow;

static GameStateData& State() { return PlayerInfoScript::State(); }

// ---- The course of things

void PostMatchController_r16::Begin()
{
    // Only the first call counts. It has to come before Run, because GetType reads isNewPVER46.
    // Without a quest or chapter the three flags keep their values, and isScoringMatchR49 can
    // become true only in a ticketed event, since no book is looked up otherwise.
    if (std::exchange(started, true)) return;
    if (LKGame_R50::HasInstance()) CacheRBERewardFactionBoss(LKGame_R50::Instance()->factionBossRewardRBE);
    const Ptr<QuestData>& quest = State().CurrentActiveQuest;
    const Ptr<ChapterData> chapter = quest ? quest->Chapter() : nullptr;
    if (!chapter) return;
    isNewPVER46 = chapter->IsTicketedEventR46();
    isChallengeMatchR55 = chapter->isChallengeChapter();
    const Ptr<Chapter_R46> inBook = isNewPVER46 ? PVEUtils_R46::GetChapter() : nullptr;
    isScoringMatchR49 = inBook && inBook->isScoringMatch();
}

void PostMatchController_r16::Run(bool won, bool withoutServer)
{
    postMatchRunning = true;
    ListenToBack();
    if (const Ref<Canvas> canvas = GetComponent<Canvas>()) canvas->SetComponentEnabled(true);
    State().IsLoadingFFHome = false; // an earlier way home may have left it set, and Exit would wait for ever
    isVictory = won;
    skipServer = withoutServer;
    flowType = GetType(won);
    SetTitleInfo();
    currFlow = PostMatchFlowCommand::Make(flowType, *this);
    // The three handlers are attached before Start, so that a button event raised while the flow
    // starts is not lost.
    currFlow->showSummaryButtons += Bind(this, &PostMatchController_r16::ShowSummaryButtons);
    currFlow->showSkipAllButton += Bind(this, &PostMatchController_r16::ShowSkipAllButton);
    currFlow->hideAllButtons += Bind(this, &PostMatchController_r16::HideAllButton);
    currFlow->Start();
    BattleModeUtil_R58::VibrateDeviceForAutoplay();
    // With skipServer the result is taken as received at once. The next line shows the button if
    // the result is in, whether that happened just now or earlier, unless the button is on screen
    // already.
    if (skipServer) MatchResultReceived();
    if (endMatchResultReceived && !isSkipAllButtonShow) ShowSkipAllButton();
    if (BattleConnectionManager_R50::IsBossBattleMode()) Switch(victoryStarSection, false);
}

PostMatchFlow PostMatchController_r16::GetType(bool won) const
{
    const GameStateData& state = State();
    const struct {
        bool isIt;
        PostMatchFlow victory, defeat;
    } kModes[] = {
        {state.IsPVP, PostMatchVSVictoryFlow, PostMatchVSDefeatFlow},
        {state.IsInvasion, InvasionPostMatchVictoryFlow_r28, InvasionPostMatchDefeatFlow_r28},
        {state.IsFactionFeud, PostMatchFactionFeudVictoryFlow, PostMatchFactionFeudDefeatFlow},
        {state.IsFightCard, PostMatchFightCardVictoryFlow, PostMatchFightCardDefeatFlow},
        {isNewPVER46, PostMatchTicketedEventVictoryFlow, PostMatchTicketedEventDefeatFlow},
        {BattleConnectionManager_R50::IsBossBattleMode(), PostMatchFactionBossVictoryFlow_R53, PostMatchFactionBossDefeatFlow_R53},
        {true, PostMatchTheRoadVictoryFLow, PostMatchTheRoadDefeatFlow},
    };
    // The first row that holds wins, so the order is a ranking: a battle with both IsInvasion and
    // isNewPVER46 set counts as an invasion. The last row is always true, so find_if never returns
    // the end; the dereference depends on that row staying.
    const auto& mode = *std::ranges::find_if(kModes, [](const auto& row) { return row.isIt; });
    return won ? mode.victory : mode.defeat;
}

void PostMatchController_r16::OnFrame() { AskAboutPendingLink(); }
void PostMatchController_r16::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnUpdateFactionBossRBE, &PostMatchController_r16::CacheRBERewardFactionBoss);
}

// The object may go while the flow, its sounds or the wait for a download are still on, so each is
// ended here. What was noted at the start of the match lies outside this object and is emptied,
// lest the next results find data of this match.
void PostMatchController_r16::OnDestroyed()
{
    if (currFlow) currFlow->Stop();
    StopSounds();
    StopWaitingForBundles();
    StartedMatch& start = StartOfMatch();
    start.cssRewardDataStartMatch_R44 = start.cssRewardDataStartMatch_R48 = start.rbeProgressDataStartMatch_R48 = {};
}

void PostMatchController_r16::DestroySS()
{
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance(); camera && camera->FightCam)
        camera->FightCam->SetComponentEnabled(false);
    if (const Ref<WrestlerFightController_R50>& fight = WrestlerFightController_R50::Instance()) fight->DestroySS();
}

// ---- The title

static std::string OpponentNames()
{
    std::string names;
    if (!LKGame_R50::HasInstance()) return names;
    for (const Ptr<PlayerState>& opponent : LKGame_R50::Instance()->OpponentPlayers)
        if (opponent && opponent->Wrestler) names += (names.empty() ? "" : " / ") + ZQXLocalization::Get(opponent->Wrestler->Form->Name());
    return names;
}

// Each value is replaced only if the hub has it. Without a selected opponent the title remains the
// superstar names that SetTitleInfo has put there, and without a tournament logoPath stays empty.
void PostMatchController_r16::SetTitleOfTournament()
{
    const Ref<PVPHubController>& hub = PVPHubController::Instance();
    if (!hub) return;
    if (hub->SelectedOpponent) title = hub->SelectedOpponent->playerName;
    if (hub->CurrentTournament) logoPath = hub->CurrentTournament->LogoArt;
    const Ptr<VersusLeagueData> league = hub->CurrentTournamentPlayerData ? hub->CurrentTournamentPlayerData->versusLeague : nullptr;
    if (league) subtitle = ZQXLocalization::Get(league->LeagueName);
}

void PostMatchController_r16::SetTitleOfFeud()
{
    const Ref<FactionFeudManager>& feud = FactionFeudManager::Instance();
    if (!feud) return;
    // There are three outcomes: a matchup with a member claimed by this player gives that member's
    // name, a matchup without one keeps the superstar names, and no matchup clears the title.
    if (const Ptr<FactionFeudMatchup>& other = feud->curOpponentMatchup) {
        if (const Ptr<FactionFeudMember> claimed = other->GetClaimingMember(PlayerInfoScript::Player().ID)) title = claimed->name;
        subtitle = other->factionName;
    } else {
        title = "";
    }
    if (feud->curFactionFeud) logoPath = feud->curFactionFeud->battleHubOTAArt;
}

void PostMatchController_r16::SetTitleInfo()
{
    // The defaults come first because several returns follow: a versus match, for one, leaves with
    // the generic skyline. skylinePathGeneric keeps its value here even when the chapter brings a
    // skyline of its own.
    subtitle = logoPath = "";
    skylinePath = skylinePathGeneric = "UI/Skylines/Skyline_Generic";
    const GameStateData& state = State();
    if (state.IsPVP || state.IsFactionFeud) {
        title = OpponentNames();
        return state.IsPVP ? SetTitleOfTournament() : SetTitleOfFeud();
    }
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    if (state.IsFactionBoss || !quest) {
        title = OpponentNames(); // the boss
        return;
    }
    const std::string name = ZQXLocalization::Get(quest->LevelName());
    if (const Ptr<InvasionMapNodeSlotStateData>& post = state.InvasionSlot; state.IsInvasion && post && post->NodeStateData.MapNodeLayout)
        title = post->NodeStateData.ElementData.CityName() + ": " + ZQXLocalization::Get(post->NodeStateData.MapNodeLayout->Title);
    if (!state.IsInvasion) title = quest->LevelNo().empty() ? name : std::string(quest->LevelNo()) + " - " + name;

    const Ptr<ChapterData> chapter = quest->Chapter();
    if (!chapter) {
        logoPath = "UI/EventLogos/FrontEnd_EventLogo_Generic";
        return;
    }
    if (const std::string skyline = ChapterManager::GetSkyline(*chapter); !skyline.empty()) skylinePath = skyline;
    subtitle = state.IsFightCard ? ZQXLocalization::Get("!!NAV_TITLE_FIGHT_CLUB") : std::string(chapter->BookName());
    logoPath = chapter->LogoArt();
    if (!state.IsFightCard || !FightCardManager::HasInstance()) return;
    if (const Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(chapter->ID))
        logoPath = card->Data->BattleHubImageOTA;
}

// ---- Rewards

static Ptr<RewardEntry> RewardOfFightCard()
{
    const Ptr<QuestData>& quest = State().CurrentActiveQuest;
    const std::string reward = quest ? quest->FirstWinReward() : "";
    return reward.empty() ? nullptr : New<RewardEntry>(reward);
}

Ptr<RewardEntry> PostMatchController_r16::GetFirstTimeReward() const
{
    // Only three victories have such a reward. Run must have set flowType before, and callers must
    // be ready for null: defeats and the other modes end in the default.
    switch (flowType) {
    case PostMatchTheRoadVictoryFLow: return RewardManager::mQuestRewards.GuaranteedRewardEntry;
    case PostMatchFightCardVictoryFlow: return RewardOfFightCard();
    case PostMatchFactionBossVictoryFlow_R53: return FactionBoss_OTR.empty() ? nullptr : FactionBoss_OTR[0];
    default: return nullptr;
    }
}

bool PostMatchController_r16::WrestlerDataUpdateRequired() const
{
    Rewards won = RewardManager::mQuestRewards.ItemLooted;
    // The first-time reward may be null and is added all the same, so the test below checks for
    // it. One poster is enough to make Exit fetch superstar data before it leaves.
    won.Add(GetFirstTimeReward());
    return won.Any([](const Ptr<RewardEntry>& reward) { return reward && reward->GetItemType() == InventoryItemType::Poster; });
}

std::optional<InvasionSlotCoordinates> PostMatchController_r16::NextAvaiableNode()
{
    const Ptr<InvasionMapNodeSlotStateData>& slot = State().InvasionSlot;
    if (!slot) return std::nullopt;
    InvasionSlotCoordinates next = slot->Coordinates();
    // The search starts at slot 0 of the present node. If that node is taken over, its first
    // successor replaces it: with the ids "7" and "9" NodeIndex becomes 7. Without a successor the
    // result stays at the same node.
    next.SlotIndex = 0;
    const List<std::string> nodes = slot->NodeStateData.GetNextNodeIds();
    if (slot->NodeStateData.IsTakenOver() && !nodes.empty()) TryParseNumber(nodes[0], next.NodeIndex);
    return next;
}

// ---- The way home

void PostMatchController_r16::Exit(ReturnLocation location)
{
    // Two taps, or a tap and a link, must not start two ways home. The first call fixes the
    // location and later ones are dropped.
    if (std::exchange(m_isLeaving, true)) return;
    NoteNewRank();
    returnLocation = location;
    if (!NewbieModularFTUEController::IsModularFTUECompleted()) return LeaveFirstBattle();
    if (!WrestlerDataUpdateRequired()) return EndPostMatchAfterTPUpdate();
    const Ptr<TFServerOp> request = Multiplayer::GetWrestlers(Bind(this, &PostMatchController_r16::WrestlerUpdated))->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void PostMatchController_r16::ExitToSuperstar(const std::string& place)
{
    m_superstarToVisit = place;
    Exit(ReturnLocation::RosterID);
}

// The home may still be loading behind a new player's first battle. From here on the player waits for it and sees how far it is.
void PostMatchController_r16::LeaveFirstBattle()
{
    const Ref<LKAssetBundleDownloader> downloader = LKAssetBundleDownloader::Instance();
    const Ref<SpindleAssetBundleDownloader> startUp = SpindleAssetBundleDownloader::Instance();
    if (downloader) downloader->isDownloadFullAssetBundleInBackground = false;
    if (startUp) startUp->isDownloadBackground = false;
    const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance();
    // Waiting needs a guide that asks for the full bundle and a start-up scene that reports when
    // it is done. If one of them is missing, no callback would end the wait, so the player is led
    // on at once.
    if (!guide || !guide->downloadFullAssetBundle || !SpindleStartUpScene::HasInstance()) return LeadOnFromFirstBattle();
    Switch(bigButton, false);
    if (downloader) downloader->ShowDownloadAssetLoaderUI();
    if (startUp) startUp->ShowDownloadUI(/*isForceUpdate=*/false);
    // The old timeout is kept to be put back later. A value in m_sleepTimeout is also the sign
    // that the wait is on, so it must be set whenever the callback below is added.
    m_sleepTimeout = std::exchange(Device::Settings().sleepTimeout, -1);
    SpindleStartUpScene::Instance()->AssetBundleDoneCallback += Bind(this, &PostMatchController_r16::HandleOnDownloadAssetBundleDone);
}

void PostMatchController_r16::HandleOnDownloadAssetBundleDone()
{
    StopWaitingForBundles();
    LeadOnFromFirstBattle();
}

void PostMatchController_r16::StopWaitingForBundles()
{
    // This runs at the end of the download and again from OnDestroyed; the second call finds
    // m_sleepTimeout empty and does nothing, because exchange empties it as the setting is
    // restored.
    if (!m_sleepTimeout) return;
    Device::Settings().sleepTimeout = *std::exchange(m_sleepTimeout, std::nullopt);
    if (SpindleStartUpScene::HasInstance())
        SpindleStartUpScene::Instance()->AssetBundleDoneCallback -= Bind(this, &PostMatchController_r16::HandleOnDownloadAssetBundleDone);
}

void PostMatchController_r16::LeadOnFromFirstBattle()
{
    SceneFlowManager::SetReturnLocation(returnLocation);
    const Ref<NewbieModularFTUEController> guide = NewbieModularFTUEController::Instance(); // it leads home
    if (guide) guide->CallModularFTUEAction(ModularFTUEAction::onButtonTap, "BTN_VICTORY_CONTINUE");
    else LoadFrontEndSceneAfterFade();
}

void PostMatchController_r16::WrestlerUpdated(bool success, const Value&)
{
    // A failed request does not hold the player back: the way home goes on, only without asking
    // for the second part.
    if (!success) return EndPostMatchAfterTPUpdate();
    const Ptr<TFServerOp> request = Multiplayer::GetAllColorTP(Bind(this, &PostMatchController_r16::ColorTPUpdated))->AlsoIfLost();
    Multiplayer::ExecuteWithBlocking(request);
}

void PostMatchController_r16::ColorTPUpdated(bool, const Value&) { EndPostMatchAfterTPUpdate(); }

static bool IsLinkPending() { return DeepLinkManager::HasInstance() && !DeepLinkManager::Instance()->CachedTargetURI.empty(); }

// What belongs to a faction is open only as long as the player takes part in it.
static SceneFlowManager::ReturnLocation OpenOrHome(SceneFlowManager::ReturnLocation location)
{
    using enum SceneFlowManager::ReturnLocation;
    // A location that is neither boss nor feud is judged as an invasion, so only those of a
    // faction may be passed. FactionFeudPrep becomes MainMenu for a player who has left the
    // faction.
    const bool isOpen = location == FactionBoss                                  ? BossEventManager::IsEventRunning()
                        : location == FactionFeud || location == FactionFeudPrep ? AllianceManager::IsInFaction()
                                                                                 : FactionInvasionManager_R28::IsInTeam();
    return isOpen ? location : MainMenu;
}

static void GoTo(SceneFlowManager::ReturnLocation location, const std::string& info = {})
{
    // The location stored earlier and an older target are both removed first, so that the new
    // target alone decides where the front end opens.
    SceneFlowManager::ClearReturnLocation();
    GotoFrontEnd::Reset();
    GotoFrontEnd::To(location, info);
}

void PostMatchController_r16::EndPostMatchAfterTPUpdate()
{
    using enum SceneFlowManager::ReturnLocation;
    GameStateData& state = State();
    state.battle_id = "";
    const bool isLinked = IsLinkPending();
    const Ptr<ForceQuitBattleInfo> wasLeft = LKGame_R50::HasInstance() ? LKGame_R50::Instance()->forceQuitBattleInfo : nullptr;
    // An expired chapter is no place to return to, so the caller's wish is overruled. If the game
    // holds a forceQuitBattleInfo, the location is kept.
    if (!wasLeft && BattleConnectionManager_R50::HasInstance() && BattleConnectionManager_R50::Instance()->IsChapterExpired())
        returnLocation = MainMenu;
    // An explicit location wins. Only NotSet leaves the switch and lets the mode of the battle
    // decide below.
    switch (returnLocation) {
    case NotSet: break;
    case PvpPreMatch:
        // While a link is pending the location is only stored and the front end loaded in the
        // usual way, without a target from GoTo.
        if (!isLinked) return GoTo(PvpPreMatch);
        SceneFlowManager::SetReturnLocation(returnLocation);
        return LoadFrontEndSceneAfterFade();
    case FightCardHub: return GoTo(FightCardHub);
    case RosterID: return GoTo(RosterID, m_superstarToVisit);
    case FactionFeudPrep:
    case InvasionCity:
    case InvasionMapNode: return GoTo(OpenOrHome(returnLocation));
    case FactionBoss: return GoTo(FactionBoss, wasLeft ? wasLeft->info : "");
    case MainMenu:
        if (isChallengeMatchR55) return GoTo(MainMenu, "ForceMainMenuFocus");
        [[fallthrough]];
    default: SceneFlowManager::SetReturnLocation(returnLocation); return LoadFrontEndSceneAfterFade();
    }

    if (state.IsFactionFeud) {
        // Feud mode is ended even if a link is pending. In that case the tests below are passed
        // over as well, and the front end loads without a target of its own.
        state.IsLoadingFFHome = true;
        state.SetFactionFeudBattleMode(false);
        if (!isLinked) return GoTo(OpenOrHome(FactionFeud));
    }
    if (!isLinked && state.IsPVP) return GoTo(Pvp);
    if (!isLinked && state.IsInvasion) return GoTo(NotSet);
    if (!isLinked && BattleConnectionManager_R50::IsBossBattleMode()) return GoTo(OpenOrHome(FactionBoss));
    LoadFrontEndSceneAfterFade(); // a campaign battle has set where it leads: back to the map
}

void PostMatchController_r16::LoadFrontEndSceneAfterFade()
{
    // The link brings its own goal; a stored location, such as the map of a campaign battle, must
    // not compete with it.
    if (mExitTriggeredByDeepLink) SceneFlowManager::ClearReturnLocation();
    SceneFlowManager::LoadFrontEndScene();
}

// A link that was opened during the battle waits for its end. The player may follow it at once.
void PostMatchController_r16::AskAboutPendingLink()
{
    // OnFrame calls this again and again, so mExitTriggeredByDeepLink is set before the prompt
    // opens, or it would open anew on the next frame. The flag remains set for a player who stays,
    // who is therefore not asked twice.
    if (mExitTriggeredByDeepLink || postMatchRunning || !IsLinkPending()) return;
    if (!NewbieModularFTUEController::IsModularFTUECompleted() || !SimplePopupController::HasInstance()) return;
    mExitTriggeredByDeepLink = true;
    // Quitting goes through Exit with NotSet. As the link is still pending then,
    // EndPostMatchAfterTPUpdate passes over the targets by mode and, unless an expired chapter has
    // changed the location, ends in LoadFrontEndSceneAfterFade.
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!GIVE_UP_TITLE"),
        ZQXLocalization::Get(State().IsPVP ? "!!GIVE_UP_PROMPT2" : "!!GIVE_UP_PROMPT1"),
        Bind(this, [](PostMatchController_r16& self) { self.Exit(ReturnLocation::NotSet); }), nullptr,
        ZQXLocalization::Get("!!BUTTON_QUIT"), ZQXLocalization::Get("!!BUTTON_STAY"));
}
