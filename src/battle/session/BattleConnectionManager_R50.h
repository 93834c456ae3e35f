#pragma once
#include "app/startup/SceneFlowManager.h"
#include "core/Singleton.h"
#include "engine/core/Completion.h"
#include "engine/core/Enum.h"
#include "engine/core/Event.h"
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"

class BattleActionData;
class BossItem;
class SetupBossModeScreenController_R53;
class SpindleResponseData;
class WebSocket;
struct BattleServerInfo;
enum class UserActions : int;

// What the session knows of one battle. Each new one begins with a fresh record. Times are seconds of real time.
struct BattleSession {
    struct ReplayData {
        int type = 0;
        std::string data;
    };

    bool isBattleStarted = false, isBattleEnded = false;
    Ptr<BattleActionData> firstData;    // the frame that opened the battle
    int lastProcessedMessageIndex = -1; // of the server's frames; an intent goes out with the next one
    int totalTurnCount = 0;

    // ---- Intents
    List<Ptr<BattleActionData>> queueActions; // wait to be sent
    Ptr<BattleActionData> lastMessageSentToServer;
    bool isSendingMessage = false; // one is under way: the next waits until it is answered
    double lastSendMessage = 0, timeToShowWeakSignal = 0;
    List<ReplayData> replayData; // all that were sent

    // ---- Frames
    List<Ptr<BattleActionData>> queueReceiveActions; // wait for the next frame step
    Ptr<BattleActionData> receivedBattleActionData;  // the last one
    double serverResponseTime = 0;
    List<double> listAverageLatencyResponse;
    bool handleEarlyAction = false;

    // ---- The connection
    std::string wsConnectInfo, wsToken;
    int numTriedReconnect = 0, numReconnected = 0;
    double lastHeard = 0;                   // when the connection was made, or the last frame came
    int numSilent = 0;                      // connections in turn that have brought nothing
    bool isConnectedToBattleSocket = false; // it has been open once
    bool isReconnecting = false, isJustReconnected = false;
    bool isSimulatingNetworkDisconnect = false;
    bool playerRequestClose = false; // the next close is our own wish
    bool isQuitting = false, isEndingPostMatch = false;
    std::string lastErrorMsg, lastCloseMsg;
    double timeToConnectSocket = 0;
    bool isTrackedBattleStartTime = false;
    bool hasExceptionLastPrcessActions = false; // a presenter has failed: the server's state is to be asked for

    // ---- What the player sees of it
    bool isShowingNetworkError = false, isShowingSpining = false, isShowingWeakNetworkSignal = false;
    bool isShowingIdleWarningPopup = false, isShowingPausePopup = false, isShowingEndBossBattlePopup = false;
    double timeToShowIdleWarningPopup = 0, timeToForceQuit = 0;
    double timeToCheckIdle = 0;
    bool skipIntroAnim = false;

    // ---- Boss battles. Turns end at a second of the server's clock.
    int loadingState = 0; // bits of LoadingState
    bool isBossTurn = false, isStartedBossBattleFirstTurn = false;
    int timePlayerTurnEnded = 0, timeBossTurnEnded = 0, currTimeAppPaused = 0, endTurnTimeCached = 0;
    bool shouldShowSyncPopup = false, isDisconnectedBossBattle = false;
    double timeToForceStartBossBattle = 0;
    double timeToForceQuitBossBattle = 0; // s that a player may be gone
    double timeShowDisconnectPopup = -1, lastSendCheckStartMessage = -1;
    static constexpr int offsetTimeToJoinBattle = 5; // s: what begins sooner is not worth joining; wishes are repeated as often
};

// The session with the battle server. It asks for a battle, holds the socket, sends what the player wants one by one and passes
// on what comes back; it finds a way on when the connection is lost, and leads back to the front end when the battle is over.
//
// Screens talk to it on the message bus: ServerActions.Connect with a BattleType asks for a battle, ServerActions.Connected
// tells that it can be entered, ServerActions.Error why not. In a battle each of UserActions is sent with a text.
class BattleConnectionManager_R50 : public Singleton<BattleConnectionManager_R50>, public BattleSession {
    COMPONENT(BattleConnectionManager_R50, Singleton<BattleConnectionManager_R50>)
public:
    ENUM_IN_CLASS(BattleType, Pvp = 0, Pve, Factionfued, Versus, Stipulation, BossMode)
    ENUM_IN_CLASS(BattleState, Invalid = 0, Ready, AppPaused, AppUnpaused, AppFocus, AppLostFocus, Reconnecting, OnConnectionError,
        PreparingBossBattle, WaitingForStartBossMatch)
    ENUM_IN_CLASS(LoadingState, None = 0, Init = 2, ShownSetupScreen = 4, FinishedPlayerIntroAnim = 8, ReceivePrepareBossBattleStep = 16,
        ReceiveStartBossBattle = 32, ReceiveFirstData = 64, InitBattleData = 128, PlayIntroAnim = 256)

    ENUM_IN_CLASS(ServerType, Invalid = -1, Dev = 0, Staging)

    // ---- The state of the battle

    static bool IsBossBattleMode();
    static bool IsInBattleScene();
    bool IsBattleRunning() const { return isBattleStarted && !isBattleEnded; }
    bool IsBattleEnded() const { return isBattleEnded; }
    bool IsConnectedToServer() const { return bool(mWebSocket); }
    bool IsShowingPopup() const { return isShowingPausePopup || isShowingNetworkError; }
    bool IsShowingPausePopup() const { return isShowingPausePopup; }
    void SetIsShowingPausePopup(bool isShowing);
    void SetBattleState(BattleState state, bool hidePopup = false); // some states are entered over several frames
    void SetLoadingState(LoadingState bits, bool value);
    bool IsLoadingStateFinished(LoadingState bits) const { return loadingState & int(bits); } // any of them
    void ResetVariables();                                                                    // for a new battle

    // ---- For the battle's scene, in the order in which they come

    void SetInitialBattleHealth(); // of all combatants, from the first frame
    void OnInitBattleDataDone();
    void OnPlayIntroAnimDone(); // the first turn may begin

    // ---- Input, the ring, animations

    void LockInput();
    void UnlockInput(bool force);
    void ShowSpinning(const std::string& textKey = {}); // the ring, while the connection is lost
    void HideSpinning();
    void SkipStepAnimation(bool isSkip); // to catch up with the server

    // ---- A battle begins

    void SetVersusBattleData(const std::string& tourneyId, const std::string& opponentId, const List<std::string>& superstarIds,
        bool isRevenge, const std::string& revengeMatchId);
    void SetStipulationBattleData(const List<std::string>& superstarIds, int difficulty, const std::string& leagueId,
        const std::string& questId, const List<std::string>& consumableIds, const Value& rewardBoosts = {}); // a list of maps, or none
    Value GetBattleHeaderData(BattleType type); // the fields of the start request
    std::string GetBattleInfoData(bool isBossMode);
    std::string GetBossModeInfo();                          // those of all who fight the boss together
    std::string GetBossModePlayerInfo();                    // the local player's line-up for a boss battle, as JSON
    std::string GetConsumablesForFactionBoss();             // of all in the room, as JSON
    std::string GetBossInfoData(const Ptr<BossItem>& boss); // without one, that of the started room
    // `query`: battle, player, server and token, as the start reply or another member of the room has given them.
    void JoinBossBattle(const Value& place); // which the lobby has begun
    void ConnectSocket(const std::string& query, const std::string& token, bool isBossMode, const std::string& battleServerAddress);
    const std::string& GetBattleServerAddress() const { return battleStagingServerAddress; }

    // ---- For developers: other servers than those of the players

    void SetServerType(ServerType type) { serverType = type; }
    void SetIsUsingLocalServer(bool isLocal) { isUsingLocalServer = isLocal; } // a battle server alone, on this machine
    bool GetIsUsingLocalServer() const { return isUsingLocalServer; }
    void SetLocalDomainAddress(const std::string& address) { localServerAddress = address; }
    void SimulateNetworkDisconnected(); // the connection is gone for a second

    // ---- A battle ends

    void EndPostMatchAfterTPUpdate(); // leaves the battle for the front end, once
    void TerminateBattleSocket();
    void HandleBattleErrorOrTimeout(const std::string& errorType); // "stuck" or "NRE"
    void LeaveBattle();                                            // drops the connection, when the scene goes
    static void CloseBattleScreens();                              // moves, consumables, team mates in action
    bool IsChapterExpired();
    bool HasVictoryStep() const;         // the sequencer has it
    bool HasReceivedVictoryStep() const; // it has just arrived

    // ---- Intents and frames

    void SendDataToBattleServer(UserActions type, const std::string& data = {});
    void GetLastBattleStateData(); // has the server send the whole state
    void CheckLastActionMessage(); // has it repeat its last answer
    bool MayPlayForUser() const;   // auto-play is on, and it is its turn
    // Both also take the time at which that turn ends.
    bool IsBossTurnBattleData(const BattleActionData& frame);
    bool IsPlayerTurnBattleData(const BattleActionData& frame);
    int GetQueueReceiveActions() const { return queueReceiveActions.Count(); }
    double GetServerResponseTime() const { return serverResponseTime; }
    void SendAnalyticsOnEndBattle(); // how quickly the battle server has answered

    // ---- Boss battles

    void SetBossBattleSetupScreenLoaded();
    void OnFinishedIntroAnimation();
    void OnRestoreBattleSetupState(const std::string& state, Completion<> done); // how far the others have come
    void HandleBossBattleFirstTurnUnlock();
    void SetDisconnectedBossBattle();
    void ShowEndBossBattlePopup(bool isForced);
    int GetTotalBossTurn() const;                             // how often the boss has acted, at least 1
    static void UpdateRcProgressHandle(const Value& message); // [type, code, task, ..., progress]

    void OnCreated() override;
    void OnFrame() override;
    void OnAppPause(bool paused) override;
    void OnAppFocus(bool focused) override;
    void OnAppQuit() override;

    // What outlives a battle
    BattleType battleType = BattleType::Pve;
    BattleState battleState = BattleState::Invalid, previousBattleState = BattleState::Invalid;
    bool shouldSkipAnim = false;           // the animations of steps are skipped
    Event<> PlayerTurnEndedCallback;       // they begin to be skipped
    bool isConnectingToServer = false;     // from the request for a battle until its socket is open
    bool isFinishedPlayerIntroAnim = true; // false while the player's entrance plays
    bool isFinishedProcessAllAction = false;
    bool isPaused = false;
    std::string battleStagingServerAddress; // ends in "/"
    ServerType serverType = ServerType::Staging;
    bool isUsingLocalServer = false;
    std::string localServerAddress = "ws://127.0.0.1:5000/";
    Value versusBattleInfo = ValueMap(), stipulationBattleInfo = ValueMap();
    Ref<SetupBossModeScreenController_R53> setupBossScreen;

private:
    // BattleStart: the request, and the socket that its answer leads to
    static std::string PlayerId();
    void OnRequestConnectToServer(const BusMessage& message);
    Routine RequestBattle();
    Routine RequestLocalBattle();
    void JoinBattle(const BattleServerInfo& place);
    void NotePlace(const BattleServerInfo& place);
    void OnStartReply(const std::string& url, double seconds, const SpindleResponseData& response);
    void OnStartFailed(const std::string& error);
    bool SetBattleServerAddress(const std::string& address); // false: it is none
    void OnConnected();

    // BattleFrames: what goes out and comes in
    void ProcessQueueActionsSendToServer();
    void SetSendingMessage(bool value);
    void RepeatLostIntent(int serverIndex);
    void OnBinaryReceived(const std::string& bytes);
    bool Reach(LoadingState bit);
    void Sort(const Ptr<BattleActionData>& frame);
    void ProcessQueueReceivedActions();
    Routine ProcessReceiveAction(Ptr<BattleActionData> frame, bool isVictoryHere);
    void PassOn(const Ptr<BattleActionData>& frame);
    bool ShouldProcessThisActionData(const BattleActionData& frame) const;
    void Play(const Ptr<BattleActionData>& frame);
    void PassOnBeforeStart(const Ptr<BattleActionData>& frame);
    Routine PassOnLater(Ptr<BattleActionData> frame);
    void OnReceiveFirstData(const Ptr<BattleActionData>& frame);
    void TrackBattlePhase(const char* phase, const BattleActionData& frame, double seconds);
    std::string ReplayText() const;

    // BattleIntents: what the player wants, and what follows a frame
    void ListenToIntents();
    static bool IsValidBossAction(UserActions action);
    void OnExtendIdleTime(const BusMessage& message);
    void OnSetBossActionEnded(const BusMessage& message);
    void OnFinishedProcessActions(const BusMessage& message);
    void RequestAutoPlay();
    void KeepAutoPlaying();
    Routine AutoPlayRequestRoutine();
    void OnNetworkReachabilityChanged(const BusMessage& message);

    // BattleConnectionLoss: errors, closes, idle players, the end
    bool IsIdleTooLong() const;
    void EndAsIdle();
    bool IsMatchDecided() const;
    void OnRequestCloseConnection(const BusMessage& message);
    void CloseConnection();
    void MarkEnded();
    void OnClosed(int code, const std::string& reason);
    void OnError(const std::string& error);
    void GiveUpStart(const std::string& error);
    void Reconnect();
    void CheckSilence();
    Routine ReconnectWebsocket();
    Routine LoseConnection();
    void CheckNetworkConnection();
    void MarkNetworkError();
    void ShowReconnectPeriodPopup();
    void HideReconnectPeriodPopup();
    void ShowDisconnectedPopup();
    void CheckWeakNetwork();
    void ShowWeakNetworkSignal();
    void HideWeakNetworkSignal();
    void SetBattleIdleTime(const BattleActionData& frame);
    std::string IdleWarning() const;
    void CheckIdleTiming();
    static bool CanShowIdleWarningPopup();
    void ShowIdleWarningPopup();
    void ExtendIdleTime();
    void ShowServerError(Callback<> onPressed);
    std::optional<SceneFlowManager::ReturnLocation> PlaceAfterBattle() const;

    // States, from the scene to the first turn
    void OnGameStart(const BusMessage& message);
    Routine ProcessOnGameStart();
    Routine EnterBattle(BattleState state, bool hidePopup);
    void OnBattlePaused();
    void OnBattleUnpaused();
    void TellBoss(UserActions action, bool value, bool isLeaving);
    static void TrackBattleEvent(const std::string& name, const std::string& data = {});

    // BossHandshake: all players of a boss battle begin together
    void ShareBossBattle(const Value& place);
    void SendHandshake(UserActions type);
    void SendSetupScreenInfoShown();
    void SendFinishedIntroAnimation();
    void OnUpdateSetupScreenInfo(const BusMessage& message);
    void RepeatHandshake();
    void CloseSetupScreen();
    bool CanJoinBossBattle(const BattleActionData& frame);
    void ReachStage(const std::string& state);
    void HandleOnReconnectWhenBattleHasNotStartedYet(const BattleActionData& frame);
    void BeginBossFrame(const BattleActionData& frame);
    void PassOnEarly(const Ptr<BattleActionData>& frame);
    Routine HandleEarlyBattleActions(Ptr<BattleActionData> frame);
    void UpdateBattleBossTiming(const BattleActionData& frame);
    void CheckBattleBossTurn();
    void CheckBossBattle();
    void CheckSyncData(const BattleActionData& frame);
    void OnFinishedBossFrame(const BattleActionData& frame);
    void ShowBossTimeout();
    Routine OnClosedBossBattleEndedPopup(bool isForced);

    Ptr<WebSocket> mWebSocket;
    std::string bossUrlParams; // the query of a boss battle's socket
    RoutineHandle m_reconnect; // the attempt that is pending
    double m_lastBusy = 0;     // game time; auto-play had something to wait for
};
