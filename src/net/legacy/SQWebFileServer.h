#pragma once
#include "engine/core/DateTime.h"
#include "engine/core/Map.h"
#include "net/legacy/TFWebFileServer.h"
#include "net/SpindleNetworkManager.h"

class Player;

// The older way to a player's files on the game server: saved game, messages, friends, and the tables.
class SQWebFileServer : public TFWebFileServer {
public:
    using Done = FileCallbackHandler;
    using AssetCallback = Callback<const std::optional<std::string>&, int>; // the bytes and the status; 0: no answer

    using TFWebFileServer::TFWebFileServer;
    void SetPlayerInfo(const Player& player);

    // ---- The saved game. Its tag lets the server refuse a save that would replace a newer one.

    SpindleNetworkManager::Reply GetGameData() const;
    void SaveGameData(const std::string& gameData, Done callback);
    void DeleteGameData(Done callback);
    std::optional<std::string> ReadETag() const;
    void SaveETag(const std::string& tag) const;
    void DeleteETagFile() const;

    // ---- Messages and friends

    void GetServerVersion(Done callback) { Get("static/version.txt", callback); }
    void GetUserInfo(Done callback) { Get("persist/user_info", callback); }
    void GetMessageList(Done callback) { Get("persist/messages_received_ids", callback); }
    void GetMessage(const std::string& id, Done callback) { GetById("persist/messages_get", id, callback); }
    void GetFriends(Done callback) { Get("persist/friends_users", callback); }
    void GetFriendRequests(Done callback) { Get("persist/friends_all_requests_received_users", callback); }
    void GetExplorers(Done callback) { Get("persist/friends_get_explorers", callback); }
    void RequestFriend(const std::string& id, Done callback) { GetById("persist/friends_request", id, callback); }
    void ConfirmFriendRequest(const std::string& id, Done callback) { GetById("persist/friends_confirm_request", id, callback); }
    void DenyFriendRequest(const std::string& id, Done callback) { GetById("persist/friends_deny_request", id, callback); }
    void RemoveFriend(const std::string& id, Done callback) { GetById("persist/friends_remove", id, callback); }
    void AssignFacebookIDToUser(const std::string& id, Done callback) { GetById("persist/user_add_facebook", id, callback); }

    // ---- Tables. A 304 brings the file that is kept.

    enum class Purpose { Fetch, Verify }; // verifying: only what the server insists on counts as new
    // Asks the game server, at `path`, where the newest one is.
    void GetAssetURL(const std::string& path, const std::string& assetName, AssetCallback callback, const std::string& ifMatch = {},
        Purpose purpose = Purpose::Fetch);
    void GetAssetData(const std::string& url, const std::string& assetName, AssetCallback callback); // and keeps it
    void GetRawAssetData(const std::string& path, const std::string& assetName, Done callback, const std::string& ifMatch = {}) const;
    static std::string getAssetTagFileName(const std::string& assetPath);
    static std::optional<std::string> ReadAssetETag(const std::string& assetPath);
    static std::optional<std::string> CreateAssetMD5(const std::string& assetPath); // none without the file

    std::string Username; // for a server that asks who is there
    DateTime LastSuccessfulSave, last_blueprint_attempted_fetch;

private:
    using Transfer = Callback<const Headers&, Done>;
    void SendAuthorized(const std::string& method, const std::string& url, Headers headers, Transfer send, Done callback);
    void Get(const std::string& path, Done callback);
    void GetById(const std::string& path, const std::string& id, Done callback);
    void OnAssetURL(const SpindleResponseData& reply, const std::string& assetName, Purpose purpose, const AssetCallback& callback);
    void OnAssetData(const SpindleResponseData& reply, const std::string& assetName, const AssetCallback& callback);

    std::string eTagFile, playerGameUri;
    Map<std::string, std::string> blueprint_etags; // by asset, from its address until it is there
};
