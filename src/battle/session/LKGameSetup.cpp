#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMusicController.h"
#include "app/assets/ZQXResourceManager.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/LoadingScreenController.h"
#include "app/startup/SceneFlowManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "battle/BattleReports.h"
#include "battle/board/LootGemCounter_R50.h"
#include "battle/board/PZGameBoardUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/fight/IntroPanelController.h"
#include "battle/fight/WrestlerFightCamera.h"
#include "battle/fight/WrestlerFightController_R50.h"
#include "battle/hud/AbilityHelp_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/BattlePauseController.h"
#include "battle/hud/BossBattleClock.h"
#include "battle/hud/HudParts.h"
#include "battle/hud/PinMeterUI_R50.h"
#include "battle/hud/StatusDisplayController.h"
#include "battle/results/PostMatchController_r16.h"
#include "battle/results/PostMatchPanelLoader.h"
#include "battle/rules/AbilityState.h"
#include "battle/rules/AlternateGemWeightData.h"
#include "battle/rules/BattleScoreManager.h"
#include "battle/rules/BoostController.h"
#include "battle/rules/ConsumableData.h"
#include "battle/rules/PlayerState.h"
#include "battle/rules/SurvivalMatchData.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleIdlePopupScreen_R50.h"
#include "battle/session/BattleInfo.h"
#include "battle/session/BattleMessages.h"
#include "battle/session/BattleModeUtil_R58.h"
#include "battle/session/BattleUIManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "campaign/QuestData.h"
#include "data/MiscParams.h"
#include "engine/assets/Resources.h"
#include "engine/audio/AudioClip.h"
#include "engine/core/Log.h"
#include "engine/render/Camera.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
#include "factions/boss/PostMatchAccolade.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "items/CurrencyData.h"
#include "pvp/PVPConfigData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/UITemplates.h"

// Portraits and moves, also of those superstars whose turn in the ring is yet to come.
static List<Ptr<Asset>> s_pictures;

// ---- The scene is there

void LKGame_R50::OnCreated()
{
    Singleton::OnCreated();
    postMatchAccolade = New<PostMatchAccolade>();
    gemSwapSound = Resources::Load<AudioClip>("Sounds/Swap");
    if (BattleScoreManager::HasInstance()) BattleScoreManager::Instance()->BeginBattle();
}

// By now all others of the scene have been created, too.
void LKGame_R50::OnFirstFrame()
{
    pzGame = PZGameUI_R50::Instance();
    pzGameBoard = PZGameBoardUI_R50::Instance();
    battleHudController = BattleHudControllerUI_R50::Instance();
    wrestlerFightController = WrestlerFightController_R50::Instance();
    pinMeter = PinMeterUI_R50::Instance();
    playerSwitchCounter = opponentSwitchCounter = MiscParams::Instance().TagCooldown;
    BattleUIManager_R50::Instance()->SendStepMessage(Steps::InitBattle, "");
    if (BattleConnectionManager_R50::IsBossBattleMode()) PrepareBossBattle();
}

void LKGame_R50::OnDestroyed()
{
    if (SceneFlowManager::InFrontEnd()) UnloadWrestlers(); // models may have come since it was left; a reload closes all bundles
    Clock::SetScale(1);                                    // the battle's speed ends with it
    s_pictures.clear();
    Singleton::OnDestroyed();
}

static float StartSpeed()
{
    const Ptr<BattleModeConfigData> mode = BattleModeUtil_R58::GetPlayerSpeedUpInfo(BattleModeSpecific::None)->configData;
    return std::clamp(AutoPlayAndSpeedUpUI_R58::CalculateSpeedUpValue(), 1.0f, mode ? std::max(mode->speedUpLimit, 1.0f) : 1.0f);
}

void LKGame_R50::InitBattle(bool skipIntroAnim, Completion<> done)
{
    m_onPuzzleStarted = std::move(done);
    StartRoutine(InitBattleUI(skipIntroAnim));
    ChangeSpeed(StartSpeed());
    isFirstAutoPlayRequest = true;

    fbRoomData = nullptr;
    if (!BattleConnectionManager_R50::IsBossBattleMode()) return;
    if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance()) fbRoomData = lobby->GetStartedRoomData();
    isVictoryBossBattle = false;
    PlayerInfoScript::State().isPopulatedEndBossMatchData = false;
}

// What would cost a match a long frame in its midst is made while the cover hides the ring, one thing a frame.
static Routine MakeReady()
{
    static void (*const kThings[])() = {
        [] { StatusDisplayController::Instance(); },
        [] { BattlePauseController::Instance(); },
        [] { BattleIdlePopupScreen_R50::Instance(); },
        [] { AbilityHelp_R50::Instance(); },
        [] { UIToolTipController::Instance(); },
        [] {
            if (!BattleConnectionManager_R50::IsBossBattleMode()) PostMatchPanelLoader::GetController(); // his rewards are not known yet
        },
        [] { UITemplates::GetPrefab("battle_resurrection_popup"); },
        [] { ZQXResourceManager::LoadTemplate("Battle/IntroPanel"); },
        [] { ZQXResourceManager::LoadTemplate("Battle/Intro"); },
    };
    for (const auto make : kThings) {
        make();
        co_await NextFrame();
    }
}

static void LoadPictures(const List<Ptr<PlayerState>>& combatants)
{
    s_pictures.clear();
    for (const Ptr<PlayerState>& combatant : combatants) {
        if (combatant->Wrestler) s_pictures.Add(ZQXResourceManager::LoadResource<Texture>(combatant->Wrestler->PortraitTextureODL()));
        for (const Ptr<AbilityState>& move : combatant->AbilitySet)
            if (const Ptr<AbilityData> row = move && move->Item ? move->Item->Form : nullptr; row && !row->MoveCardIconTexture().empty())
                s_pictures.Add(ZQXResourceManager::LoadResource<Sprite>(row->MoveCardIconTexture()));
    }
}

Routine LKGame_R50::InitBattleUI(bool skipIntroAnim)
{
    co_await Until(
        [] { return SpindleStartUpScene::IsReady() && PlayerInfoScript::HasInstance() && PlayerInfoScript::Instance()->IsInitialized; });
    if (BoostController::HasInstance()) BoostController::Instance()->UpdateLegalBoosts();
    co_await Until([] { return !LoadingScreenController::Instance() || LoadingScreenController::Instance()->IsPreloadDone(); });
    co_await NextFrame();

    isInitBattleData = true;
    SetNotchCount(22);
    BossBattleClock::SetEnd({});
    if (battleHudController) battleHudController->Init();
    co_await NextFrame(); // the blocks and meters of the board have filled this one
    SetupBattleData();
    co_await LoadWrestlerModels();
    co_await MakeReady();
    LoadPictures(AllPlayers);
    for (const Ptr<PlayerState>& combatant : AllPlayers) combatant->Reset(/*keepHealth=*/true);

    const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance();
    if (!BattleConnectionManager_R50::IsBossBattleMode()) OnWrestlerEntrance(skipIntroAnim || (session && session->skipIntroAnim));
    if (session) session->SetInitialBattleHealth();
    LKAnalyticsManager::SetLoadingTimeParametersForBattleDataTrack();
    if (!session) co_return;
    session->OnInitBattleDataDone();
}

// ---- Who fights, by which rules, with what

void LKGame_R50::SetupBattleData()
{
    SetupRules();
    SetupCombatants();
    SetupConsumables();
    if (BoostController::HasInstance()) BoostController::Instance()->UpdateFightBoosts();
    UpdateDropRate(/*initial=*/true);
    if (battleHudController) {
        battleHudController->PopulateConsumableSlotsOnHud();
        battleHudController->PopulateMoveTiles(PlayerType::User);
        battleHudController->PopulateMoveTiles(PlayerType::Opponent);
        battleHudController->PopulateHeroHUD({0, 2, 4}, {1, 3});
    }
    if (const auto& counter = LootGemCounter_R50::Instance()) counter->OnLootGemCountUpdate(Teams[0].lootGemCount);
}

// A hardcore match is fought with what the first opponent likes best.
static GemType FirstClassOf(const Ptr<WrestlerItem>& wrestler)
{
    return wrestler && wrestler->Form ? wrestler->GetMainGemType() : GemType::None;
}

void LKGame_R50::SetupRules()
{
    const GameStateData& state = PlayerInfoScript::State();
    const int difficulty = PlayerInfoScript::Player().GameDifficulty;
    const Ptr<QuestData>& quest = state.CurrentActiveQuest;
    const List<SpecialSubMatchType> rules = quest ? quest->ListSubMatchType() : List<SpecialSubMatchType>();
    fightCardMode = state.IsFightCard;
    isSurvivalMatch = rules.Contains(SpecialSubMatchType::Survival);
    hasAlterGemWeightMode = rules.Contains(SpecialSubMatchType::AlternateGemRate);
    hasGenModSpawnMode = rules.Contains(SpecialSubMatchType::GemModSpawn);
    if (isSurvivalMatch)
        if (const Ptr<SurvivalMatchData> row = SurvivalMatchDataManager::GetDataWithDifficulty(quest->ID, difficulty))
            survivalTurnsLeft = row->TurnCount();
    if (hasAlterGemWeightMode)
        CurrentMatchAlternateGemRateData = AlternateGemWeightDataManager::GetDataWithDifficulty(quest->ID, difficulty);
    if (GetSpecialMatchType() == SpecialMatchType::Hardcore) hardcoreWeaponGemType = FirstClassOf(state.OpponentWrestlers[0]);
}

void LKGame_R50::AddTeam(PlayerType side, const List<Ptr<WrestlerItem>>& lineup, int count, const Ptr<BossItem>& boss)
{
    List<Ptr<PlayerState>>& team = side == PlayerType::User ? UserPlayers : OpponentPlayers;
    team.clear();
    for (const Ptr<WrestlerItem>& wrestler : lineup) {
        if (!wrestler || !wrestler->Form || team.Count() >= count) continue;
        team.Add(PlayerState::Create(side, AllPlayers.Count(), team.empty()));
        team.back()->Init(side, wrestler, boss);
        AllPlayers.Add(team.back());
    }
    if (team.empty()) { // the server lets somebody fight all the same
        LogWarning("A side comes into the battle without a superstar: " + NameOf(side));
        team.Add(PlayerState::Create(side, AllPlayers.Count(), true));
        AllPlayers.Add(team[0]);
    }
    Teams.Add({.players = team});
    Players.Add(team[0]);
}

// A new player's first battle is asked for before the tables are there.
static void FillLineUp(List<Ptr<WrestlerItem>>& lineup, PlayerType side)
{
    if (lineup.Any([](const Ptr<WrestlerItem>& wrestler) { return wrestler && wrestler->Form; })) return;
    if (lineup.empty()) lineup.Add(nullptr);
    lineup[0] = BattleInfo::MakeStandIn(side);
}

// Among people it is the tray that tells which move the computer plays first.
static void RankMoves(const List<Ptr<PlayerState>>& combatants)
{
    const PVPConfigDataManager& places = PVPConfigDataManager::Instance();
    for (const Ptr<PlayerState>& combatant : combatants) {
        size_t place = 0;
        for (const int priority : {places.MoveTrayPos1, places.MoveTrayPos2, places.MoveTrayPos3}) {
            const Ptr<AbilityState> move = At(combatant->AbilitySet, int(place++));
            if (move && move->Item) move->Item->AbilityPriority = priority;
        }
    }
}

void LKGame_R50::SetupCombatants()
{
    GameStateData& state = PlayerInfoScript::State();
    FillLineUp(state.PlayerWrestlers, PlayerType::User);
    FillLineUp(state.OpponentWrestlers, PlayerType::Opponent);
    const Ptr<BossItem> boss = fbRoomData ? fbRoomData->bossItem : nullptr;
    AllPlayers.clear();
    Players.clear();
    Teams.clear();
    currentPlayerIndex = currentOpponentIndex = 0;
    AddTeam(PlayerType::User, state.PlayerWrestlers, boss ? 1 : GetPlayerWrestlerCount(), nullptr);
    if (boss) AddTeam(PlayerType::Opponent, {boss->BaseWrestlerItem()}, 1, boss);
    else AddTeam(PlayerType::Opponent, state.OpponentWrestlers, GetOpponentWrestlerCount(), nullptr);
    if (state.IsPVP || state.IsInvasion) RankMoves(AllPlayers);
}

void LKGame_R50::SetupConsumables()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsPVP || state.IsInvasion) return;
    int limit = MiscParams::Instance().ConsumableUsageLimitPerType;
    if (BattleConnectionManager_R50::IsBossBattleMode()) limit = MiscParams::Instance().FBPropLimit;
    else if (state.IsFactionFeud && FactionFeudManager::Instance() && FactionFeudManager::Instance()->curFactionFeud)
        limit = FactionFeudManager::Instance()->curFactionFeud->consumableLimit;

    for (const std::string& id : PlayerInfoScript::Player().SelectedConsumableIDs) {
        const Ptr<ConsumableData> row = id.empty() ? nullptr : ConsumableDataManager::Instance().GetData(id, /*allowNull=*/true);
        if (!row || !row->ConsumableAbility()) {
            Teams[0].Consumables.Add(nullptr); // everybody counts by places
            continue;
        }
        const int64_t owned = PlayerInfoScript::Resources().GetCurrencyAmount(row->ConsumableCurrency()->ID);
        Teams[0].Consumables.Add(New<ConsumableInfo>(id, int(std::min<int64_t>(limit, owned)),
            New<AbilityState>(New<AbilityItem>(row->ConsumableAbility(), /*passive=*/false, /*consumable=*/true), Players[0],
                /*isUsedForEffectChanceCreateGemMod=*/false)));
    }
}

// ---- The entrance

void LKGame_R50::OnWrestlerEntrance(bool skip)
{
    if (wrestlerFightController) {
        wrestlerFightController->UpdateMechanimPlayerIndex(/*setIdle=*/true);
        wrestlerFightController->UpdateMechanimLayersForSize(-1, -1);
        wrestlerFightController->EmptyResetNonActiveWrestlers();
    }
    if (BoostController::HasInstance()) BoostController::Instance()->UpdateFightBoosts();
    if (battleHudController) {
        battleHudController->UpdateAbilityFillTileImage(PlayerType::User);
        battleHudController->UpdateAbilityFillTileImage(PlayerType::Opponent);
    }
    if (ZQXMusicController::HasInstance()) ZQXMusicController::Instance()->StartPlayListMusic(ZQXMusicController::BattleList);
    const Callback<> begin = Bind(this, &LKGame_R50::WrestlerEntranceDoneCallback);
    skip |= disableBattleCamera || ZQXLODManager::IsLowEndDevice();
    if (const Ref<IntroPanelController> intro = skip ? nullptr : IntroPanelLoader::Find())
        return intro->PlayWrestlerEntranceSequence(begin, Callback<>([] { LoadingScreenController::HideWaitIndicator(); }));
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance(); camera && camera->FightCam)
        camera->FightCam->SetComponentEnabled(!disableBattleCamera);
    if (battleHudController) {
        battleHudController->EnableBattleHudCanvas(true);
        battleHudController->EnableTextToFitScale(true);
    }
    begin();
    LoadingScreenController::HideWaitIndicator();
}

void LKGame_R50::WrestlerEntranceDoneCallback()
{
    if (WrestlerFightCamera::Instance()) WrestlerFightCamera::Instance()->RaiseCurtain();
    if (const auto& counter = LootGemCounter_R50::Instance()) counter->ShowFixLabel();
    if (const Ref<WrestlerFightCamera>& camera = WrestlerFightCamera::Instance()) camera->UpdateWrestlerSizeParameters();
    if (wrestlerFightController) wrestlerFightController->EnsureIndexStatus(/*setIdle=*/false);
    if (battleHudController) battleHudController->OnEntranceAnimDone();
    if (pzGame) pzGame->StartGame(std::exchange(m_onPuzzleStarted, nullptr));
    else std::exchange(m_onPuzzleStarted, nullptr)();
    if (battleHudController) battleHudController->OnStartGame();
    LKAnalyticsManager::SetBattleStartTimeForBattleDataTrack();
    if (const Ref<BattleConnectionManager_R50>& session = BattleConnectionManager_R50::Instance()) session->OnPlayIntroAnimDone();
}
