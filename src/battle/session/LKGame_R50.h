#pragma once
#include "battle/session/GameState.h"
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"

#include <deque>

class AbilityState;
class AlternateGemWeightData;
class Animator;
class AnimatorController;
class AudioClip;
class BattleHudControllerUI_R50;
class BossItem;
class FactionBossRBE;
class GemMatchLogic_R50;
class PZGameBlockUI_R50;
class PZGameBoardUI_R50;
class PZGameGridCellUI_R50;
class PZGameUI_R50;
class PinMeterUI_R50;
class PlayerState;
class StepFields;
class WrestlerFightController_R50;
class WrestlerItem;
class WrestlerModel;
struct FBRoomData_R53;
struct ForceQuitBattleInfo;
struct PostMatchAccolade;
enum class GemType : int;
enum class MatchDirection : int;
enum class PlayerType : int;
enum class SpecialMatchType : int;

// The client's state of a running battle: combatants, turns, flags; and what the battle server's steps do to them. There
// only while a battle runs. A source file for each heading below.
//
// Steps name a side by its place in `Players`. Each acknowledges by `done`, once.
class LKGame_R50 : public Singleton<LKGame_R50> {
    COMPONENT(LKGame_R50, Singleton<LKGame_R50>)
public:
    // A consumable that was taken along.
    struct ConsumableInfo {
        std::string consumableId;
        int count = 0; // uses left
        Ptr<AbilityState> abilityState;
    };
    struct TeamInfo {
        List<Ptr<PlayerState>> players;
        int gemCount = 0;              // matched
        int lootGemCount = 0;          // collected
        int resurrectCount = 0;        // used
        int pinnedKickoutCount = 0;    // pins broken
        int fourMatchCount = 0;        // matches of four gems
        int fiveMatchCount = 0;        // and of five
        int destroyedLootGemCount = 0; // on the board
        int displayedLootGemCount = 0; // shown so far
        List<Ptr<ConsumableInfo>> Consumables;

        bool ReduceConsumableCount(int slot, int amount); // false, and unchanged, without so many
        Ptr<ConsumableInfo> GetConsumableInfo(int slot) const;
    };
    // A blow whose number shows when the health bar follows.
    struct DamageRecord {
        int ActualDamage = 0; // below 0 it heals
        int DamageRemaining = 0;
        int PlayerIndex = 0; // in Players
        bool IsCritical = false;
    };

    // What a move of the boss leaves behind for some turns.
    struct BossEffect {
        int value = 0;
        int turns = 0;
        std::string bossMove, buff; // ids
        bool helpsBoss = false;     // else it harms the player
    };

    void OnCreated() override;
    void OnFirstFrame() override;
    void OnDestroyed() override;

    // ---- Combatants
    List<Ptr<PlayerState>> AllPlayers; // the user's line-up, then the opponent's; against a faction's boss the user and the boss
    List<Ptr<PlayerState>> UserPlayers, OpponentPlayers;  // in the order of their line-ups
    List<Ptr<PlayerState>> Players;                       // in the ring: the user's side, then the opponent's
    Ptr<PlayerState> currentPlayer;                       // whose turn it is; none before the first
    Ptr<PlayerState> OpponentPlayer() const;              // the other one in the ring
    int currentPlayerIndex = 0, currentOpponentIndex = 0; // in the ring, of UserPlayers and OpponentPlayers
    int nextPlayerIndex() const;                          // who comes when that side tags
    int nextOpponentIndex() const;
    List<TeamInfo> Teams;                    // the user's first
    List<Ref<WrestlerModel>> listTeammateFB; // faction mates at ringside
    List<std::string> listTeammateFBId, listTeammateFBSkinVisualId;

    static Ptr<PlayerState> InRing(PlayerType side); // none without a battle
    static Ptr<PlayerState> Playing();               // currentPlayer, or none without a battle
    Ptr<PlayerState> GetPlayer(PlayerType side) const { return GetPlayerInRing(int(side)); }
    Ptr<PlayerState> GetPlayer(int allPlayersIndex) const;
    Ptr<PlayerState> GetPlayerInRing(int index) const; // none for what is no side
    int GetCurrentPlayerIndex() const;                 // in AllPlayers; -1 without one
    Ptr<AbilityState> GetAbilityState(int slot) const; // of the side that plays; none without one
    static int GetAbilitySlotIndex(const Ptr<AbilityState>& move, const Ptr<PlayerState>& combatant); // -1: not one of its moves
    bool IsPlayerAlive() const;
    static bool IsHuman(PlayerType side);
    static bool IsColoredGem(GemType type);

    // ---- The kind of match
    static SpecialMatchType GetSpecialMatchType(); // of the active quest
    static bool IsTagMode();
    static int GetPlayerWrestlerCount();
    static int GetPlayerWrestlerCount(SpecialMatchType match);
    static int GetOpponentWrestlerCount();
    static bool IsInTutorialQuest();
    bool isSurvivalMatch = false;
    bool hasAlterGemWeightMode = false;
    bool hasGenModSpawnMode = false;
    bool fightCardMode = false;
    int survivalTurnsLeft = 0;
    GemType hardcoreWeaponGemType = GemType(0);
    Ptr<AlternateGemWeightData> CurrentMatchAlternateGemRateData;

    // ---- Turns
    GameState mGameState = GameState::WaitForIntro;
    void SetGameState(GameState state);
    int CurrentPlayerTurnIndex = 0; // in Players
    int extraTurnCount = 0;         // below 1 the side changes
    int playerTurnCount = 0, opponentTurnCount = 0;
    int playerSwitchCounter = 0, opponentSwitchCounter = 0; // turns until a tag is possible
    bool isInitBattleData = false;                          // until the first turn
    Event<int> SwitchTurnDoneCallback;                      // hears of each turn
    void SwitchPlayerTurn_Rmk(int playerIndex, Completion<> done);
    void ForceEndTurn(int playerIndex, Completion<> done);
    void OnSkipTurn(int playerIndex, Completion<> done);
    void FlipGemBoard(const std::string& data, Completion<> done);
    void UpdateSurvivalTurnCounter(const std::string& data, Completion<> done);
    void Show5MatchExtraTurnEffect();
    void ShowActiveEffectExtraTurnR39Event(const std::string& data, Completion<> done);
    void OnUndoSwap(const std::string& data, Completion<> done);
    void OnResetTurn(const Ptr<PlayerState>& combatant);
    void OnPlayerTurn(PlayerType side);
    void SetPlayerTurn(PlayerType side); // without a step of the server, as soon as the gems lie still
    void OnIdleState();                  // begins a tag that was waiting
    void IncrementTurnCount(int playerIndex);
    void DecrementExtraTurnCount();
    void ScheduleClearPinGemCount(); // at the next turn
    void TriggerPlayerPlayingMove(PlayerType side);

    // ---- Input and auto-play
    // Whether the battle waits for the player's move.
    bool CanAcceptUserInput(bool ignoreAbility, bool checkGems, bool ignoreDisableUserInput);
    bool disableUserInput = false;
    static inline bool tutorialPause = false; // no input, and the callbacks of the fight wait
    bool isAutoPlay = false;
    bool cachedPauseAutoPlay = false; // it waits for a choice or for the pause menu
    bool isFirstAutoPlayRequest = false;
    RoutineHandle autoPlayRequestRoutine;
    void StopAutoPlayRequestRoutine();
    float battleSpeed = 1;
    void ChangeSpeed(float speed); // below 1 counts as 1
    bool ReadyToPause() const { return true; }
    void SendPlayerActionDone() {}

    // ---- Moves and hits
    Ptr<AbilityState> currentAbilityState; // being resolved; the display sets it
    Ptr<PlayerState> currentAbilityOwner;
    bool wasUseAbility = false, wasUseProps = false, was5match = false; // in this turn
    bool isUsingProp = false;                                           // a request for a consumable is open
    bool wasCritGem = false, wasCritMove = false, showCritMove = false;
    bool wasDodgeGem = false, wasDodgeMove = false, refilledMPOnDodgeMove = true;
    int totalDamage_R50 = 0, damageRemaining_R50 = 0; // of the blow that the fight shows
    Ptr<PlayerState> CalculateDamage_player;
    bool playAttackAnimationDone = false, playMoveAnimationDone = false;
    int trapTriggeredType = 0; // 1: in the own turn, 2: in the opponent's
    bool wasProcessTrapGem = false;
    bool forceP2UsePinAbility = false;
    void OnStartAbilitySequence(const Ptr<AbilityState>& move);
    int OnAttackAnimationEvent(const Ptr<PlayerState>& receiver, float percent); // the damage that now flies to the receiver
    void SetupFreezeMove(const std::string& data, Completion<> done);
    void TriggerProcbaseEffect(const std::string& data);

    // ---- Health
    void UpdateHealthUI(const std::string& data, Completion<> done);
    void SetHealthBarUI(const std::string& data, Completion<> done); // without animation
    void UpdateHp(const std::string& data, Completion<> done);
    void OnShowDamageTextEvent(const std::string& data, Completion<> done);
    void SetShield_R50(const std::string& data);
    void OnUpdateWrestlerRealtimeInfo(const std::string& data, Completion<> done);
    static int GetHealthCountdownNotchesPerHealthBar();
    static int GetHealthCountdownMaxLootGemCount();
    static int GetHealthCountdownMaxLootGemCountVip();
    bool ShouldUpdateStatusDisplay() const;
    Routine UpdateStatusDisplayRoutine(Callback<> done); // shows all that is in force
    bool updatingStatusDisplay = false;

    // ---- Tags
    bool isSwitchPlayer = false, isSwitchOpponent = false; // a tag waits
    bool isSwitchingFemalePlayer = false, isSwitchingFemaleOpponent = false;
    bool isForceSwitchingFemalePlayer = false, isForceSwitchingFemaleOpponent = false;
    Completion<> tagSwitchCallback; // of the tag that plays
    void DoTagSwitch(const std::string& data, Completion<> done);
    void DoForceTag(const std::string& data, Completion<> done);
    void DoPinSave(const std::string& data, Completion<> done);
    void CheckMiscGenderTagAnimation(const std::string& data, Completion<> done);
    void UpdateTagCounter(const std::string& data, Completion<> done);
    void OnPlayerTagSwitch(PlayerType side);
    void OnPlayerForceTag(); // the user's side has the opponent's partner come in
    void SwitchPlayers();    // the next partner is in the ring
    void SwitchOpponents();
    void ForceTagOpponents() { SwitchOpponents(); }
    void TriggerPinSaveAnimationSequence(bool isUser);
    float GetTagOvercharge(int playerIndex) const; // a fraction

    // ---- Pins and submissions
    void StartPinEvent_R50(int playerIndex, int gemCount);
    void BreakPin(const Ptr<PlayerState>& combatant);
    int GetNotchCount() const;
    void SetNotchCount(int count); // 0: as many as the kind of meter has
    PinMeterNotchCountType notchCountType = PinMeterNotchCountType::Notches_41;
    void OnUpdatePinCounter(const std::string& data, Completion<> done);
    void StartSubmission_R50(const std::string& data, Completion<> done);
    void TriggerScoringMatchWin_R50(const std::string& data, Completion<> done);
    void ScoringMatchWinCoundown_R50(const std::string& data, Completion<> done);
    void SetP1PinWinCountdown() { StartPinWinCountdown(0, nullptr); } // the same for a winner whom no step names
    void SetP2PinWinCountdown() { StartPinWinCountdown(1, nullptr); }
    RoutineHandle setPinWinCountdown;

    // ---- Gems
    bool UpdateDropRate(bool initial); // false when nobody's boosts change what falls
    void OnDestroyBlock(const PZGameBlockUI_R50& gem, const GemMatchLogic_R50* match, int matchIndex);
    void AddUserLootGemCount(const PZGameBlockUI_R50& gem);
    void ShowNoMatchPopup(bool isInvalid);
    void SpawnMatchDirectionFX(MatchDirection direction, int column, int row, GemType gemType);
    Ptr<AudioClip> gemSwapSound;
    bool disableFX = false;

    // ---- From the scene to the first turn
    bool TooltipInited = false;       // set by the tooltip loader once its layer exists
    bool disableBattleCamera = false; // no 3D picture
    void InitBattle(bool skipIntroAnim, Completion<> done);
    void OnWrestlerEntrance(bool skip);
    void WrestlerEntranceDoneCallback();
    void UnloadWrestlers();
    Ref<WrestlerModel> LoadWrestler(const Ptr<WrestlerItem>& wrestler, int team, int playerIndex);
    Ref<WrestlerModel> LoadWrestlerFB(const Ptr<WrestlerItem>& wrestler);
    static void EnableWrestlerRenderers(const Ref<WrestlerModel>& model, bool enable);
    bool IsOneOfWrestlersLaying(); // also finds the two animators
    Ref<Animator> playerAnim, opponentAnim;
    Ptr<AnimatorController> wrestler_animator; // of all models together

    // ---- The end
    OutcomeTrigger outcomeTrigger = OutcomeTrigger::none;
    bool isMatchOver = false;
    bool matchOverPauseLock = false;
    bool onMatchEnd = false; // the results wait for it
    std::string endMatchParams;
    int totalHealingInMatch = 0;
    Ptr<ForceQuitBattleInfo> forceQuitBattleInfo;
    bool isReceivedFFData = false; // what follows from a feud's battle has come
    void OnMatchEnd(const std::string& data, Completion<> done);
    void OnPlayerEndedMatch(PlayerType winner, const std::string& data);
    void OnEndMatchBanner(PlayerType winner);
    void PlayPostMatchSequence(const std::string& data, bool setMatchEnd);
    void DontResurrect(OutcomeTrigger trigger, bool resetHP);
    void Resurrect();
    void ShowResurrectionPopup();
    void OnResurrect(const std::string& data, Completion<> done);

    // ---- The loot box after a win
    int destroyedNormalLootGem = 0, destroyedNormalLootGem2 = 0, destroyedVIPLootGem = 0;
    int vipLootGemsCollected = 0;
    std::string strLootGemAnimData;
    List<Ref<PZGameGridCellUI_R50>> listNormalLootFlyPos, listVIPLootFlyPos;
    bool isShowLootAnim = false; // stays set
    bool healthCountdownPulsedLoot = false;
    void ShowLootBoxAnim(const std::string& data, Completion<> done);

    // ---- Against a faction's boss
    Ptr<FBRoomData_R53> fbRoomData; // none in other battles
    Ptr<PostMatchAccolade> postMatchAccolade;
    Ptr<FactionBossRBE> factionBossRewardRBE;
    bool isWinBossBattle = false;     // as the last step said
    bool isVictoryBossBattle = false; // as the results say
    bool onThrowAnimEnd = false;
    int GetRealtimeBossDamage(const std::string& scriptId) const; // 0 when none is recorded
    void SetBattleStateWinLose(const std::string& data);
    void UpdateAccoladePostMatch(const std::string& data, Completion<> done);
    void SetBattleStateEnded();
    void UpdateHealthUIAfterTeammateTurnR53(const std::string& data, Completion<> done);
    void BossBattleTimeout(const std::string& data, Completion<> done);
    void OnBossResurrect(const std::string& data, Completion<> done);
    void OnShowBossDamageText(const std::string& data, Completion<> done);
    void SetBossDebuffMP(const std::string& data, Completion<> done);
    void SetBossDebuffStats_MaxHp(const std::string& data, Completion<> done);
    void SetBossDebuffStats_MoveAndGemDmg(const std::string& data, Completion<> done);
    void SetBossBuffStats(const std::string& data, Completion<> done);
    void SetRealtimeBossDamage(const std::string& data, Completion<> done);
    void SetPlayerDamageLimiter(const std::string& data, Completion<> done);
    void SetBossConsumable(const std::string& data, Completion<> done);

    // ---- Taken from the scene
    Ref<PZGameUI_R50> pzGame;
    Ref<PZGameBoardUI_R50> pzGameBoard;
    Ref<BattleHudControllerUI_R50> battleHudController;
    Ref<WrestlerFightController_R50> wrestlerFightController;
    Ref<PinMeterUI_R50> pinMeter;

private:
    // ---- LKGameSetup, LKGameModels
    Routine InitBattleUI(bool skipIntroAnim);
    void SetupBattleData();
    void SetupRules();
    void SetupCombatants();
    void AddTeam(PlayerType side, const List<Ptr<WrestlerItem>>& lineup, int count, const Ptr<BossItem>& boss);
    void SetupConsumables();
    Routine LoadWrestlerModels();
    Routine LoadCombatants();
    Routine LoadTeammates();
    Ref<WrestlerModel> MakeModel(const Ptr<WrestlerItem>& wrestler, PlayerType side);

    // ---- LKGameTurns
    Routine SwitchTurn(int playerIndex, Completion<> done);
    Routine FinishSetPlayerTurn(PlayerType side);
    void CloseForBossTurn();
    void CountTurn(PlayerType side);
    void CountPinnedTurn();
    void ReleaseInput();
    void ShowExtraTurnTile(PlayerType side, bool show);
    Routine Fidget();

    // ---- LKGameTags
    void BringIn(PlayerType side, int indexInTeam);
    void StartSwitch(PlayerType side, Callback<> hidden);
    void FinishSwitch(PlayerType side, int indexInTeam = -1); // who comes in; -1: the next one
    void PlayTagAnimation(Callback<> done);
    void PlayTag(PlayerType side, int beatenSide, Completion<> done, int comesIn = -1);
    Routine AfterTagAnimation(PlayerType side, bool isForced);
    Routine SwitchOtherSide(PlayerType side, bool stopsPuzzle, int indexInTeam);

    // ---- LKGameHealth, LKGamePins
    Ptr<PlayerState> ReadHealth(const StepFields& fields);
    void TellBossHealth();
    void ShowQueuedDamage(int side);
    void AnnounceBerserkers(PlayerType pinned);
    Routine ShowPinCount(Completion<> done);
    void StartPinWinCountdown(int winner, Completion<> done);
    Routine SetPinWinCountdownRoutine(int winner, Completion<> done);

    // ---- LKGameEnd, LKGameLoot, LKGameBoss
    Routine EndMatch(std::string data, Completion<> done);
    void NoteVictory(int stars);
    void ShowBench(PlayerType side);
    Routine OnPlayerEndedMatchWaitFor3Count(PlayerType loser, std::string data);
    void ShowBanner(PlayerType winner, const std::string& data, bool setMatchEnd);
    Routine LoseBossBattle(std::string data, bool setMatchEnd);
    void StandUp();
    Routine ShowLootAnim(Completion<> done);
    void PrepareBossBattle();
    void ShowTeammateBlow(const std::string& playerId, int damage);
    void ShowBossEffect(const BossEffect& effect);

    Completion<> m_onPuzzleStarted; // acknowledges that the battle is set up
    std::deque<DamageRecord> m_damageQueue;
    int m_matchedGems = 0;              // in this turn
    int m_notchCount = 0;               // of the pin meter; 0: as many as its kind has
    bool m_announcedExtraTurn = false;  // the fighters have been told
    bool m_clearsPinGemCount = false;   // at the next turn
    Map<std::string, int> m_bossDamage; // by the boss's scripts
    Ref<SceneObject> m_noMatchPopup;
    RoutineHandle m_fidget;
};
