#pragma once
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"
#include "net/legacy/ServerVersionInfo.h"
#include "net/legacy/TFWebFileServer.h"
#include "net/TFServer.h"

class Player;
class SQAuth;
class SQServer;
class SQWebFileServer;

namespace Legacy {

class Game;

// The session as older clients had it: it logs in when it is started, and keeps replies by key until somebody looks for them.
// The game itself starts through SpindleSessionManager.
class Session : public Shared {
public:
    static constexpr const char *LOAD_GAME = "loadGame", *DELETE_GAME = "deleteGame", *GET_USERINFO = "getUserInfo",
                                *GET_SERVERVERSION = "getServerVersion", *GET_MESSAGES_LIST = "getMessagesList",
                                *GET_MESSAGE = "getMessage", *TEST_CONNECTIVITY = "testConnectivity", *USER_LOGIN = "userLogin";

    Session(std::string deviceId, std::string aliasId);

    // ---- Login

    Task<> Authorize();
    void LoadPlayerFromNetwork(const std::string& key); // the oldest login; its reply is kept under that key
    bool IsLoggedIn() const { return bool(player); }
    void ReloadGame();

    // ---- The profile. Each request from RequestGetXP on is followed by the next.

    void RequestGetAllUserData();
    void GetPlayerProfile();
    void RequestGetXP();
    void RequestGetPosters();
    void RequestGetTokens();
    void RequestPVEProgress();
    void RequestGetWrestlers();
    void RequestGetColorTP();
    void RequestMigrateSyndicates();

    // ---- The server

    void GetServerTime();
    void GetServerSettingsAsync();
    void OnFeatureGatesUpdated(const std::string& gates); // one post at a time
    void OnDownloadMiscParamsCompleted();                 // posts the gates of the tables
    VersionNumber ProcessVersionData(const std::string& json);

    // ---- Files; each reply is kept under the key of its name

    void LoadGameFromNetwork();
    void DeleteGameFromNetwork();
    void GetUserInfo();
    void GetServerVersion();
    void TestConnectivity();
    void AssignFacebookIDToUser(const std::string& key, const std::string& facebookId);
    void GetMessagesList();
    void GetMessage(const std::string& id);
    void ProcessMessageData(); // the first of the list has been read
    void GetNextMessage();

    // ---- Replies that wait. Looking at one takes it; a newer one replaces it.

    TFServer::JsonResponseHandler AsyncResponder(const std::string& key);
    std::optional<Value> CheckAsyncRequest(const std::string& key);
    TFWebFileServer::FileCallbackHandler AsyncFileResponder(const std::string& key);
    std::optional<TFWebFileResponse> CheckAsyncFileRequest(const std::string& key);
    // Replies that come from outside the game: {"requestId": id, "data": {...}}.
    void registerExternalCallback(const std::string& requestId, TFServer::JsonResponseHandler handler);
    void onExternalMessage(const std::string& json);

    Event<const Value&> OnServerSettingsLoaded;
    Event<> OnSessionUserLoginFail;

    Ptr<Player> player; // none until the login
    Ptr<SQServer> server;
    Ptr<SQWebFileServer> webFileServer;
    Ptr<Game> game;
    Value serverSettings;
    std::string authMethod, UpdateUrl;
    List<std::string> queuedResponses; // keys of files, as they came
    bool IsGetResourceDone = false, serverSettingsLoaded = false, messageListLoaded = false;

private:
    void ProcessLogin(const Value& reply);
    void ApplyLogin(const Value& data);
    TFWebFileServer::FileCallbackHandler BeginAccess(const std::string& key);
    Callback<bool, const Value&> Then(void (Session::*next)());

    std::string m_deviceId, m_aliasId;
    Ptr<SQAuth> auth;
    bool isPostingFeatureGate = false;
    std::optional<std::string> featureGateStrPending;
    Map<std::string, Value> asyncRequests;
    Map<std::string, TFWebFileResponse> asyncFileRequests;
    Map<std::string, TFServer::JsonResponseHandler> externalRequests;
};

}
