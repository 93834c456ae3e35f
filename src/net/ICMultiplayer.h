#pragma once
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "engine/core/Value.h"
#include "net/ICMPMessageType.h"
#include "net/MessageCursor.h"
#include "net/TFServerOp.h"

#include <optional>

class LKAnalyticsTransaction;
class LKBattleReward;
class LKNotification;
class LKTournamentPlayerData;

// The last message of a type.
struct ICMessageResponse {
    int errorCode = 0;     // negative when the server refused
    bool moveNext = false; // it had a payload behind the code
    Value extraData;
};

// Who sent a message. What comes through a chat channel may be written by any player.
enum class MessageSource { Server, Chat };

// The message hub: replies and pushed messages go to the handlers of their types, one frame after they have come.
//
//     void RegisterPostcards(ICMultiplayer& hub)
//     {
//         hub.On(ICMPMessageType::POSTCARD_LIST, OnPostcardList); // void OnPostcardList(ICMPMessageType, MessageCursor)
//     }
//
// The player may have to wait for a message, behind a ring that locks the input. There is one such block at a time.
class ICMultiplayer : public Singleton<ICMultiplayer> {
    COMPONENT(ICMultiplayer, Singleton<ICMultiplayer>)
public:
    using Handler = Callback<ICMPMessageType, MessageCursor>;
    using OnMessageReceived = Function<bool, ICMPMessageType, MessageCursor>; // true: nobody needs to wait any more
    using OnShouldUnblockUI = Function<bool, ICMPMessageType>;

    // ---- Handlers

    // The first handler of a type keeps it. Features call this once for each new hub.
    void On(ICMPMessageType type, Handler handler, MessageSource from = MessageSource::Server);
    static bool AddFeature(void (*registerHandlers)(ICMultiplayer& hub));
    // Runs in place of the type's own handler, until it is set to nothing.
    void SetMessageHandler(ICMPMessageType messType, OnMessageReceived handler);
    ICMessageResponse* GetMessageResponse(ICMPMessageType message); // none before the first message of that type
    static void LogErrorToConsole(const ICMessageResponse& response, ICMPMessageType messageType);
    static int CodeOf(ICMPMessageType type); // of the last message of that type
    // For handlers: whether the server has refused with a negative code. Then it is reported here.
    static bool IsRefused(ICMPMessageType type);
    static void ReportRefusal(ICMPMessageType type, MessageCursor) { IsRefused(type); } // for replies that bring nothing else

    // ---- Messages

    // Queues the messages of a reply. The callback runs once: at the CALLBACK_DATA message, or else after the last one.
    static void AddMultiplayerCallback(MessageCallback callback, Value data, bool success);
    static void AddResponseCallback(Callback<> callback);
    // One message or a list of them. False when it is neither.
    bool UpdateMessagesHandler(const Value& obj, MessageSource source = MessageSource::Server);
    bool UpdateMessagesHandler(const std::string& message, MessageSource source = MessageSource::Server); // as JSON

    // ---- Waiting for a message

    static bool IsBlocked() { return HasInstance() && Instance()->m_block.type != ICMPMessageType::NONE; }
    // The caller executes the request afterwards. The block ends when `callback` agrees, asked once a frame.
    void BlockTillMessage(ICMPMessageType blockMessage, OnShouldUnblockUI callback, const Ptr<TFServerOp>& serverOp, bool showRedRing);
    void CallbackTillMessage(ICMPMessageType blockMessage, OnShouldUnblockUI callback, const Ptr<TFServerOp>& serverOp);
    // For a request that the player is not waiting for: its end leaves alone the ring and the input locks of others.
    void WatchInBackground(ICMPMessageType blockMessage, OnShouldUnblockUI callback, const Ptr<TFServerOp>& serverOp);
    void EndBlock(bool ignoreBlockedCallback, float delaySecs, bool isHideUI);
    void ForceEndBlockTillMessage(bool hideICDisconnectIndicator);

    // For a request that has failed. These leave alone a block that waits for another request.
    static bool IsBlockedBy(const TFServerOp& operation);
    static bool IsPlayerWaitingFor(const TFServerOp& operation); // behind the ring
    static void ForceEndBlockOf(const TFServerOp& operation);
    static bool IsAwaited(const TFServerOp& operation);  // the same purchase has been sent, and its answer has not come yet
    static void HideRingOfBlock();                       // while the player is asked what to do
    static void Retry(const Ptr<TFServerOp>& operation); // the player's answer; the ring is back if the block still stands

    // ---- PlayerChannel: what the server tells this player by itself

    bool IsUserChannelReady() const { return mUserChannelReady; }

    // ---- Notifications: results, rewards and league changes, which home polling asks for

    UnsentRequest RetrieveNotifications(MessageCallback callback) const;               // the request, for the caller to send
    const List<Ptr<LKNotification>>& notifications() const { return m_notifications; } // oldest first
    static Ptr<LKNotification> CreateNotification(const Value& notifyRaw); // also for what mail carries; none for an unknown kind
    // The player has seen it.
    void ExecuteAcknowledgeNotification(const std::string& notifyId);
    void ExecuteAcknowledgeNotification(int notifyItemIdx);

    uint64_t broadcastLastTimestamp = 0; // the newest that is known; the profile keeps it
    uint64_t notifyLastTimestamp = 0;

    // ---- For the handlers of features

    // Reports a change of a currency as soon as the player's data is there.
    Routine CoWaitPlayerDataInitDone(
        std::string id, int64_t delta, int64_t amount, Ptr<LKAnalyticsTransaction> transaction, std::optional<double> eventValue);
    Routine BackToHomeScreenRoutine(); // once input is free

    // Where the player stands in the tournament on screen, or else in the first one that runs; may be none.
    static Ptr<LKTournamentPlayerData> LastTournamentPlayerData();
    static inline List<Ptr<LKTournamentPlayerData>> tournamentPlayerDataList;
    static inline Ptr<LKBattleReward> lastPVPBattleReward; // none before the first battle
    bool isRenewSubscription = false;                      // from the purchase that renews one until its VIP data is applied
    static constexpr int MAX_OPPONENT_COUNT = 3;
    static constexpr const char* matchChannelPrefix = "pvpmatch_";

    // ---- The session

    static void Reset();                       // for a reload of the game: replies of the old session are dropped
    static int Session() { return s_session; } // another one after each reload
    // Applies the user data once tables and profile are loaded; then SpindleSessionManager::IsUserDataProcessDone is set.
    void CallProcessGetUserDataWaitForBlueprint(ValueList values);

    void OnCreated() override;
    void OnFrame() override;

    static inline bool allowMessageProcessing = true;
    static inline bool hasErrorTexts = false; // once the player's own channel is open
    static inline std::string sessionToken;
    static inline int64_t sessionTokenTime = 0;

private:
    struct MultiplayerCallback {
        Value mData;
        MessageCallback mCallback;
        bool mSuccess;
    };
    struct MessageHandler {
        Handler handler;
        MessageSource from;
    };
    struct Block {
        ICMPMessageType type = ICMPMessageType::NONE;
        OnShouldUnblockUI callback;
        Ptr<TFServerOp> op;
        int number = 0;
        int64_t askedInFrame = -1;         // the callback is asked once in each
        std::optional<double> endsAt = {}; // game time; none until something has happened that would end it
        bool ignoresCallback = false;
        bool hasRing = false;
        bool isInBackground = false;
        bool isAnswered = false; // the message has come; its handler may buy the same again
    };

    void Dispatch(MultiplayerCallback reply);
    bool Dispatch(const Value& message, MessageSource source); // false when the server refused, or it cannot be read
    void Handle(ICMPMessageType type, MessageCursor data);
    Routine SetupPlayerChannel();
    void ProcessGetNotifications(ICMPMessageType type, MessageCursor data);
    void AddNotifications(const Value& entries, List<Ptr<LKNotification>>& added, List<std::string>& toAcknowledge);
    void AcknowledgeSoon(const List<std::string>& ids);
    Routine SendAcknowledgements();
    void ClearBlock(bool isHideUI);
    void TryToEndBlock();
    void WatchBlockedRequest();
    Routine AutoRetryCoroutine(Ptr<TFServerOp> retryOp, float delaySecs);

    Map<ICMPMessageType, MessageHandler> m_commMessageHandlers;
    Map<ICMPMessageType, OnMessageReceived> m_messageHandlers;
    Map<ICMPMessageType, ICMessageResponse> m_messageResponses;
    Block m_block;
    bool subscribedPlayerChannel = false, mUserChannelReady = false;
    List<Ptr<LKNotification>> m_notifications;
    List<std::string> pendingAckNotifyIds;
    RoutineHandle m_acknowledging;

    static inline List<MultiplayerCallback> s_handlers;
    static inline List<Callback<>> s_responseCallbacks;
    static inline int s_session = 0;
};
