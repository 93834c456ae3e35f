#include "battle/hud/BattleHudControllerUI_R50.h"

#include "analytics/LKAnalyticsTransaction.h"
#include "app/assets/ZQXMemoryManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/board/BattleHudAbilityEffectsController_R50.h"
#include "battle/board/BattleMessageController_R33.h"
#include "battle/board/LootGemCounter_R50.h"
#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/AbilityPopupController.h"
#include "battle/hud/BattleBoostMessageController_R50.h"
#include "battle/hud/BattleMessagesController.h"
#include "battle/hud/HeroPortraitScript.h"
#include "battle/hud/ScoutBoss_Teammate_UIManager.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/preparation/LineUp.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/results/RewardManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleRequests.h"
#include "battle/session/LKGame_R50.h"
#include "battle/session/StepFields.h"
#include "campaign/CampaignRequests.h"
#include "campaign/Chapter_R46.h"
#include "campaign/ChapterData.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/Quest_R46.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Random.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "factions/invasion/InvasionMapNodeStateData.h"
#include "factions/invasion/InvasionRequests.h"
#include "items/RewardEntry.h"
#include "net/ICMPMessageType.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "pvp/VersusRequests.h"
#include "store/vip/ScheduleRuleManager_r25.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using BattleType = BattleConnectionManager_R50::BattleType;

static constexpr double kBeforeVictoryEnds = 0.3, kLongestQuietWait = 15; // seconds
static constexpr const char* kLootBoxRule = "LootBox";

// ---- The result

static bool IsLastQuest(const Chapter_R46* chapter, std::string_view questId)
{
    return chapter && !chapter->Quests.empty() && chapter->Quests.back()->QuestID == questId;
}

static void UpdateFightCard(const LKGame_R50& battle, const std::string& leagueId, const std::string& questId, bool win)
{
    const Ref<FightCardManager> cards = FightCardManager::Instance();
    if (!battle.fightCardMode || !cards) return;
    List<float> health;
    for (const Ptr<PlayerState>& foe : battle.OpponentPlayers)
        health.Add(foe->Wrestler && foe->MaxHP > 0 ? float(foe->HP()) / float(foe->MaxHP) : 0);
    cards->UpdateOpponentHealth(health, leagueId, questId);
    if (!win) return;
    List<Ptr<WrestlerItem>> winners;
    for (const Ptr<PlayerState>& one : battle.UserPlayers)
        if (one->Wrestler) winners.Add(one->Wrestler);
    cards->RecordPlayerVictory(leagueId, questId, winners);
}

// After the last battle of a won card the server's next messages bring the progress anyway.
static void AskForCardProgress(const std::string& leagueId, const std::string& questId, bool win)
{
    const Ptr<FightCard> card = FightCardManager::Instance() ? FightCardManager::Instance()->GetFightCardOfChapterID(leagueId) : nullptr;
    const List<Ptr<QuestData>> quests = card && card->Chapter ? card->Chapter->Quests() : List<Ptr<QuestData>>();
    if (quests.empty() || (win && quests.back()->ID == questId)) return;
    Multiplayer::ExecuteWithBlocking(Multiplayer::GetPVEProgress());
}

// Asks the server what the match has brought, as far as it knows the match.
static void FetchResult(BattleHudControllerUI_R50& hud, const LKGame_R50& battle, const Ptr<QuestData>& quest, bool win)
{
    GameStateData& state = PlayerInfoScript::State();
    const std::string questId(quest ? std::string_view(quest->ID) : "Unknown");
    const Ptr<ChapterData> chapter = state.CurrentActiveQuestChapter ? state.CurrentActiveQuestChapter : quest ? quest->Chapter() : nullptr;
    const std::string leagueId(chapter ? std::string_view(chapter->ID) : "Default");
    hud.shouldSkipServer = false;
    hud.mPreBattleStarCount = -1;
    if (quest && !state.IsPVP)
        PlayerInfoScript::Progress().GetQuestStarCount(PlayerInfoScript::Player().GameDifficulty, quest, hud.mPreBattleStarCount);
    if (ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->ClearColorBG = true;
    UpdateFightCard(battle, leagueId, questId, win);

    if (state.IsPVP || state.IsInvasion) return hud.CheckGetMatchResult(int(BattleType::Pvp));
    if (BattleConnectionManager_R50::IsBossBattleMode()) return hud.CheckGetMatchResult(int(BattleType::BossMode));
    if (hud.isNewPVER46) {
        PVEManager_R46& books = PlayerInfoScript::Books();
        books.pveStatus = !win                                               ? PVE_STATUS_R46::PartialReset
                          : IsLastQuest(books.currentChapter.get(), questId) ? PVE_STATUS_R46::FullReset
                                                                             : PVE_STATUS_R46::WinBattle;
    }
    hud.CheckGetMatchResult(int(hud.isNewPVER46 ? BattleType::Stipulation : BattleType::Pve));
    if (!win) hud.isVictoryBannerDone = true;
    if (battle.fightCardMode) AskForCardProgress(leagueId, questId, win);
}

// Time may be up while the player still chooses.
static void CallOffQuestions(BattleHudControllerUI_R50& hud)
{
    hud.CallOffChoice();
    hud.HideNextBossAttackTooltip();
    const Ref<UIScreen> top = UIManager::HasInstance() ? UIManager::Instance()->TopScreen() : nullptr;
    for (const char* const question : {"battle_consumable_use", "battle_resurrection_popup"})
        if (top && top->m_PrefabShortName == question) top->CloseScreen();
}

// The panel after the battle waits for the server's result only when one was asked for.
void BattleHudControllerUI_R50::OnMatchOver(bool win, const std::string&, bool setMatchEnd)
{
    shouldSkipServer = true;
    if (!battleEnded && (!win || healthCountdownLootIcons.empty())) PlaySound("Sounds/Bell"); // else before the loot
    CallOffQuestions(*this);
    if (const Ref<BattleBoostMessageController_R50> messages = BattleBoostMessageController_R50::Instance()) messages->HideUI();
    if (const Ref<BattleHudAbilityEffectsController_R50> stamps = BattleHudAbilityEffectsController_R50::Instance())
        stamps->DestroyNonPuzzleStamps(true);
    if (BattleConnectionManager_R50::IsBossBattleMode()) {
        for (const Ref<SceneObject>& section :
            {barActionTimerSection, playerBossbreakerSection, nextBossAttackSection, bossShieldProgressBarSection})
            Switch(section, false);
        Switch(teammateListUIManager, false);
    }
    if (!PlayerInfoScript::IsReady() || !PlayerInfoScript::Instance()->StateData || !lkGame || lkGame->Teams.empty()) return;
    battleEnded = true;

    const GameStateData& state = PlayerInfoScript::State();
    const Ptr<QuestData> quest = state.CurrentActiveQuest;
    const bool isCampaign = LineUp::IsOfMap();
    if (isCampaign && TutorialController::IsInFirstSteps()) {
        if (quest) TutorialPVERewards(std::string(quest->ID));
    } else {
        if (isCampaign && !quest) return;
        FetchResult(*this, *lkGame, quest, win);
    }
    if (setMatchEnd) lkGame->onMatchEnd = true;
}

// Of an attack in an invasion. What counts for the server is what the battle session knows.
static UnsentRequest InvasionResult()
{
    const LKGame_R50& battle = *LKGame_R50::Instance();
    const StepFields end(battle.endMatchParams); // winner, stars, loot gems
    const Ptr<InvasionMapNodeSlotStateData>& slot = PlayerInfoScript::State().InvasionSlot;
    const InvasionSlotCoordinates place = slot ? slot->Coordinates() : InvasionSlotCoordinates();
    List<std::string> own, foes;
    List<int> ownDamage, foeDamage;
    auto add = [](const List<Ptr<PlayerState>>& side, List<std::string>& ids, List<int>& damage) {
        for (const Ptr<PlayerState>& one : side) {
            if (!one->Wrestler) continue;
            ids.Add(std::string(one->Wrestler->Form->ID));
            damage.Add(one->MaxHP - one->HP());
        }
    };
    add(battle.UserPlayers, own, ownDamage);
    add(battle.OpponentPlayers, foes, foeDamage);
    return Multiplayer::InvasionEndMatch(std::to_string(place.TeamPosition) + ":" + std::to_string(place.ElementIndex),
        std::to_string(place.NodeIndex), std::to_string(place.SlotIndex), own, foes, ownDamage, foeDamage, end.Int(2), end.Text(0) == "0");
}

static UnsentRequest ResultRequest(BattleType type)
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsInvasion) return state.isPopulatedEndMatchData ? nullptr : InvasionResult();
    if (type == BattleType::BossMode) return state.isPopulatedEndBossMatchData ? nullptr : Multiplayer::GetBossMatchResult(state.battle_id);
    const bool isThere = type == BattleType::Pvp           ? state.isPopulatedEndPVPMatchData
                         : type == BattleType::Stipulation ? state.isPopulatedEndMatchDataR46
                                                           : state.isPopulatedEndMatchData;
    return isThere ? nullptr : Multiplayer::GetMatchResults(state.battle_id);
}

static double s_resultAskedAt = 0; // real seconds

static Routine GetResult(Ref<BattleHudControllerUI_R50> hud, int battleType)
{
    co_await Until([hud] { return !hud->isGettingMatchResult; });
    if (hud->numGetMatchResultRetry > 0) co_await Seconds(hud->numGetMatchResultRetry);
    const UnsentRequest request = ResultRequest(BattleType(battleType));
    ++hud->numGetMatchResultRetry;
    if (!request) co_return; // the result has come meanwhile
    hud->isGettingMatchResult = true;
    s_resultAskedAt = Clock::Real();
    request->IfLost(Bind(hud.get(), [battleType](BattleHudControllerUI_R50& self, bool) {
        self.SetMatchResultReceived();
        self.CheckGetMatchResult(battleType);
    }));
    const bool isBoss = BattleType(battleType) == BattleType::BossMode;
    const bool isInvasion = PlayerInfoScript::State().IsInvasion;
    Multiplayer::ExecuteWithBlocking(isInvasion ? ICMPMessageType::INVASION_END_MATCH
                                     : isBoss   ? ICMPMessageType::GET_BOSS_MATCH_RESULT
                                                : ICMPMessageType::GET_MATCH_RESULTS,
        request);
}

// The server may need a moment to store the result: the handler of its reply asks again, each time a second later.
void BattleHudControllerUI_R50::CheckGetMatchResult(int battleType)
{
    if (numGetMatchResultRetry < maxGetMatchResultRetry) {
        StartRoutine(GetResult(this, battleType));
        return;
    }
    if (const Ref<SimplePopupController> popup = SimplePopupController::Instance())
        popup->ShowMessage(ZQXLocalization::Get("!!WARNING_CONNECTIONERROR"), ZQXLocalization::Get("!!WARNING_CONNECTIONERROR_DESC"), [] {
            if (SpindleStartUpScene::Instance()) SpindleStartUpScene::Instance()->ReloadGame();
        });
}

void BattleHudControllerUI_R50::AskForResultAgain(const Ptr<TFServerOp>& request, bool wasSent)
{
    const Ref<BattleHudControllerUI_R50>& hud = Instance();
    if (!hud || hud->numGetMatchResultRetry >= hud->maxGetMatchResultRetry || Clock::Real() > s_resultAskedAt + kLongestQuietWait)
        return Multiplayer::OnTimeoutErrorOverride_PvE(request, wasSent);
    ++hud->numGetMatchResultRetry;
    ICMultiplayer::Retry(request);
}

// The first battles are paid by the game itself, once.
void BattleHudControllerUI_R50::TutorialPVERewards(const std::string& questId)
{
    const Ptr<QuestData> quest = PlayerInfoScript::State().CurrentActiveQuest;
    RewardManager::mQuestRewards = {};
    if (!quest || quest->GuaranteedDrop().empty()) return;
    const Ptr<RewardEntry> reward = New<RewardEntry>(quest->GuaranteedDrop());
    RewardManager::mQuestRewards.GuaranteedRewardEntry = reward;
    RewardManager::mQuestRewards.ItemLooted = {reward};

    const Ref<NewbieModularFTUEController> firstSteps = NewbieModularFTUEController::Instance();
    if (!reward->ItemRewarded || !firstSteps || !firstSteps->ShouldSavePVERewards(questId)) return;
    const std::string item = reward->ItemRewarded->GetItemID();
    firstSteps->SavePVERewards(questId, item, reward->Amount);
    const auto why = LKAnalyticsTransaction::Make("rewards", "tutorial");
    if (const Ptr<PosterData> poster = reward->ItemRewarded->Poster)
        PlayerInfoScript::Resources().AddPosterLocal(poster, reward->Amount, why);
    else if (reward->ItemRewarded->ItemType == InventoryItemType::Currency)
        PlayerInfoScript::Resources().AddCurrencyToInventoryLocal(item, reward->Amount, why);
}

// ---- The banners

// The fight fills the screen while the winner poses.
static void HidePuzzle(BattleHudControllerUI_R50& hud)
{
    Switch(PZGameBoardUI_R50::Instance(), false);
    const Ref<BattleMessagesController> messages = BattleMessagesController::Instance();
    if (messages) Switch(messages->battleMessageController_R33, false);
    for (const char* name : {"Background_Ring", "HealthCountdownLootIconParent", "Consum_Loot_Layout_Group", "Side_P2", "Side_P1",
             "PinMeter", "PinnedIcon", "AbilityTray_Player", "AbilityTray_Opponent", "Pause", "AutoPlay", "SpeedUp", "LootBox"})
        Switch(FindBelow(hud.GetObject(), name), false);
    for (const char* const path :
        {"Rules", "ScoreBar", "Weapon", "Gauntlet", "Clock", "Feud", "Attack", "NoPins"}) // of some kinds of match
        Switch(FindChild(hud.GetObject(), std::string("Column/") + path), false);
}

// What the player may have opened.
static void ClosePanels(BattleHudControllerUI_R50& hud)
{
    CallOffQuestions(hud);
    for (const Ref<HeroPortraitScript>& portrait : hud.HeroPortraits) {
        if (!portrait) continue;
        portrait->isSSInfoPopupDisabled = true;
        portrait->OnCloseSuperstarInfo();
    }
    hud.DestroyPauseMenu();
    if (const Ref<AbilityPopupController> popup = AbilityPopupController::Instance(); popup && popup->IsShow()) popup->Hide();
}

void BattleHudControllerUI_R50::ShowYouWinBanner(Completion<> done)
{
    const Ref<LootGemCounter_R50> loot = LootGemCounter_R50::Instance();
    if (TutorialController::IsInFirstSteps() || PlayerInfoScript::Player().isVIPActive() || !loot || !loot->IsAlmostEnoughLootGem() ||
        !ScheduleRuleManager_r25::CanShowSubscriptionPopup(kLootBoxRule))
        return StartShowWinBanner(std::move(done));
    ScheduleRuleManager_r25::AddNumberOfTimesPopupIsShown(kLootBoxRule);
    StartShowWinBanner(Callback<>([done = std::move(done)] { // the victory comes first
        const Ptr<ScreenInfo> info = New<ScreenInfo>();
        info->Add("closeCallback", Callback<>([done] { done(); }));
        UIManager::Instance()->QueuePush("frontEnd_vip_loot_box_boost", info);
    }));
}

void BattleHudControllerUI_R50::StartShowWinBanner(Completion<> done)
{
    if (YouWinBannerTween) YouWinBannerTween->PlayWithCallback(Bind(this, &BattleHudControllerUI_R50::DestroyPuzzleAfterBanner));
    if (TutorialController::IsInFirstSteps()) HideUIWhenWinning();
    const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance();
    if (camera) camera->ExpandBattleCamera();
    HidePuzzle(*this);
    StartRoutine(PlayVictoryAnimation(PlayerType::User, std::move(done)));
    if (camera) camera->StopLootBonus();
    DestroyPanelsOnPostMatch();
}

void BattleHudControllerUI_R50::ShowYouLoseBanner(Completion<> done)
{
    if (const Ref<BattleMessagesController> messages = BattleMessagesController::Instance()) messages->ShowOpponentTurnBanner(false);
    ClosePanels(*this);
    HideAbilityHelp(false);
    if (std::exchange(pinnedIconActive, false)) HidePinnedIconOver();
    if (YouLoseBannerTween) YouLoseBannerTween->PlayWithCallback(Bind(this, &BattleHudControllerUI_R50::DestroyPuzzleAfterBanner));
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) fight->FlipCamera(true);
    if (const Ref<WrestlerFightCamera> camera = WrestlerFightCamera::Instance()) camera->ExpandBattleCamera();
    HidePuzzle(*this);
    StartRoutine(PlayVictoryAnimation(PlayerType::Opponent, std::move(done)));
    DestroyPanelsOnPostMatch();
}

void BattleHudControllerUI_R50::HideUIWhenWinning()
{
    ClosePanels(*this);
    Switch(wgtTimer, false);
    const bool isLearning = TutorialController::IsInFirstSteps();
    if (std::exchange(pinnedIconActive, false)) {
        HidePinnedIconOver();
        Switch(pinnedIconInfo, false);
        if (const Ref<BattleBoostMessageController_R50> messages = BattleBoostMessageController_R50::Instance(); messages && !isLearning)
            messages->ShowKickoutDmgStatus({});
    }
    if (!lkGame || lkGame->Players.Count() < 2) return;
    const Ref<BattleMessagesController> messages = BattleMessagesController::Instance();
    if (lkGame->Players[1]->inSubmission && messages) messages->HideOpponentTakingTurn();
    const Ref<PZGameBoardUI_R50> board = PZGameBoardUI_R50::Instance();
    if (board && lkGame->currentPlayer)
        for (const Ref<PZGameBlockUI_R50>& gem : board->GetModifiedGems(GemModifier::Submission, -1))
            gem->RemoveSubmissionMod(*lkGame->currentPlayer);
}

// ---- The winner's pose

Routine BattleHudControllerUI_R50::PlayVictoryAnimation(PlayerType side, Completion<> done)
{
    double seconds = 0;
    if (const Ref<WrestlerFightController_R50> fight = WrestlerFightController_R50::Instance()) {
        fight->StartVictoryAnimation(side, float(Random::Between(1, std::max(fight->VictoryVariationCount, 1))));
        seconds = fight->GetVictoryAnimLength() - kBeforeVictoryEnds;
    }
    StopAllAbilityRoutines();
    if (seconds > 0) co_await Seconds(seconds);
    done();
}

void BattleHudControllerUI_R50::PlayVictoryAnimation() { StartRoutine(PlayVictoryAnimation(PlayerType::User, nullptr)); }

void BattleHudControllerUI_R50::StopAllAbilityRoutines()
{
    for (const RoutineHandle& routine : abilityRoutines) routine.Stop();
    abilityRoutines.clear();
}

// ---- Clearing the stage

static void FreeMemory(const char* occasion)
{
    const Ref<ZQXMemoryManager> memory = ZQXMemoryManager::Instance();
    memory->StartRoutine(memory->UnloadUnusedAssetsCoroutine(occasion));
}

template <class C>
static void DestroyWidget(const Ref<C>& widget)
{
    if (widget) DestroySoon(&widget->GetObject());
}

void BattleHudControllerUI_R50::DestroyPanelsOnPostMatch()
{
    shouldStopUpdate = true;
    DestroyWidget(AbilityHelp_R50::Instance());
    if (!TutorialController::IsInFirstSteps()) {
        DestroyWidget(StatusDisplayController::Instance());
        DestroyWidget(BattleBoostMessageController_R50::Instance());
    }
    if (pinnedIcon && pinnedIcon->GetParent()) DestroySoon(pinnedIcon->GetParent());
    if (SimplePopupController::HasInstance()) DestroyWidget(SimplePopupController::Instance());
    if (UIToolTipController::HasInstance()) DestroyWidget(UIToolTipController::Instance());
    FreeMemory("end of the match");
}

void BattleHudControllerUI_R50::DestroyPuzzleAfterBanner()
{
    DestroyWidget(PZGameUI_R50::Instance());
    DestroyWidget(PZGameBoardUI_R50::Instance());
    FreeMemory("after the banner");
}

void BattleHudControllerUI_R50::CloseSpecialHUDs() { Switch(survivalHUD, false); }

// ---- On to the results

void BattleHudControllerUI_R50::ShowEndMatchBanner(bool win)
{
    shouldSkipServer = shouldSkipServer || !win || !battleEnded;
    if (const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController()) panel->Run(win, shouldSkipServer);
}

void BattleHudControllerUI_R50::MatchEndErrorHandler()
{
    SceneFlowManager::SetReturnLocation(SceneFlowManager::ReturnLocation::MainMenu);
    if (const Ref<PostMatchController_r16> panel = PostMatchPanelLoader::GetController()) panel->LoadFrontEndSceneAfterFade();
}

void BattleHudControllerUI_R50::OnVersusEndBattle(const std::string& tourneyId, const std::string& matchId, bool win, int lootGemsDestroyed,
    int fourMatch, int fiveMatch, const List<std::string>& superstars, const List<int>& damage, int stars,
    const List<float>& opponentDamage, const List<std::string>& opponents)
{
    const LKResourceData& resources = PlayerInfoScript::Resources();
    const int own = resources.GetTotalTalentOfWrestlersOnTeam(true), foes = resources.GetTotalTalentOfWrestlersOnTeam(false);
    Multiplayer::ExecuteWithBlocking(
        ICMPMessageType::VERSUS_END_BATTLE, Multiplayer::VersusEndBattle(tourneyId, matchId, win, lootGemsDestroyed, fourMatch, fiveMatch,
                                                superstars, damage, stars, own, foes, opponentDamage, opponents, nullptr));
}

// Somebody has subscribed from the offer of a larger loot box: it may go.
void BattleHudControllerUI_R50::DidFinishSubVipAnimation()
{
    const Ref<UIManager> screens = UIManager::Instance();
    const auto isOffer = [](const Ref<UIScreen>& screen) { return screen && screen->m_PrefabShortName == "frontEnd_vip_loot_box_boost"; };
    if (screens && screens->GetAllScreens().Any(isOffer)) StartRoutine(WaitAndBack());
}

Routine BattleHudControllerUI_R50::WaitAndBack()
{
    const auto isOfferOnTop = [] {
        const Ref<UIScreen> top = UIManager::Instance() ? UIManager::Instance()->TopScreen() : nullptr;
        return !top || top->m_PrefabShortName == "frontEnd_vip_loot_box_boost";
    };
    co_await Until(isOfferOnTop);
    if (const Ref<UIScreen> top = UIManager::Instance() ? UIManager::Instance()->TopScreen() : nullptr) top->Close();
}
