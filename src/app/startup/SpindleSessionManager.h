#pragma once
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"
#include "net/SQServer.h"

#include <optional>

class FileDownload;
class Player;
class SCSUserAttributes;
class SpindleResponseData;
namespace Legacy {
class Game;
}

ENUM(ConnectionTypes, DeviceId = 0, Facebook, Apple, GameCenter, NorvaneId)
ENUM(GameDataType, Localization = 0, Blueprints)

// The player's account on the game server: who this device is, login, the saved profile, the downloads of tables and texts,
// linked accounts, and what a pause and a return mean for all that.
class SpindleSessionManager : public Singleton<SpindleSessionManager> {
    COMPONENT(SpindleSessionManager, Singleton<SpindleSessionManager>)
public:
    using LoginType = SQServer::LoginType;
    using Reply = Task<Ptr<SpindleResponseData>>;
    using StatusCallback = Callback<const std::string&, int>; // the body and its status
    using LinkCallback = SQServer::JsonResponseHandler;

    void Init();

    // ---- The start, in this order. Each request after the first is signed with what that one brought.
    // A reply that is no use to the game rejects the answer, unless the player has been asked something.

    Reply PreAuth();
    Reply Login();
    Reply GetGameData(); // answers once the profile is loaded
    Reply GetUserData();
    Reply GetServerSettings();
    Task<bool> CheckGameVersion(); // true: the store has a newer client, which the game needs
    void OpenAppStoreURL();
    void OnClickCheckLogin(const std::string& userId);
    // Whether the next scene is the front end; new players begin with a battle.
    static bool ShouldEnterFrontEndScene();
    static std::string GetSceneNameToBeLoaded();
    bool IsLoggedin() const { return bool(ThePlayer); }

    // ---- Tables and texts: conditional requests, and the zips beside their tags

    Reply CheckGameData(GameDataType type, StatusCallback callback = nullptr);
    Reply CheckBlueprintVariants(std::string variantId, StatusCallback callback = nullptr);
    // These fetch what the last check has named, and go on where an earlier attempt was interrupted. They throw when they fail.
    Routine DownloadGameData(GameDataType type);
    Routine DownloadBlueprintVariants();
    Routine IEDownloadGameData(GameDataType type, Callback<bool> done); // tells instead of throwing
    bool GetDownloadProgress(std::string& message, float& progress) const;
    static std::optional<std::string> ReadAssetETag(const std::string& zipPath);
    static void SaveAssetETag(const std::string& zipPath, const std::string& tag);
    void OnGetVerify(const std::string& body, int status);

    // ---- Linked accounts

    void AddLink(LoginType type, const std::string& id);
    void RemoveLink(LoginType type);
    std::string GetLinkID(LoginType type) const; // empty without a link
    // Whose is this identity? The callbacks of a request that was lost get status 0.
    void CheckAuth(const std::string& userId, LoginType type, LinkCallback callback, const std::string& providerToken = {});
    // Link an identity that belongs to nobody.
    void ConnectAuth(const std::string& userId, const std::string& token, LoginType type, LinkCallback callback);
    void AuthFacebook(const std::string& userId, const std::string& token, LinkCallback callback);
    void AuthGameCenter(const std::string& userId, LoginType type, const std::string& token, LinkCallback callback);
    // Move the link of another account to this one.
    void RemapAuth(const std::string& userId, const std::string& token, LoginType type, LinkCallback callback);
    void RemapAuthFacebook(const std::string& userId, const std::string& token, LinkCallback callback);
    void RemapAuthNorvaneID(const std::string& userId, const std::string& token, LinkCallback callback);
    void RemapAuthGameCenter(
        const std::string& userId, LoginType type, const std::string& token, LinkCallback callback, const std::string& advertisingId);
    // Take a link away.
    void DisconnectAuth(const std::string& accountId, LoginType type, LinkCallback callback);
    void DisconnectAuthFacebook(const std::string& userId, LinkCallback callback);
    void DisconnectAuthNorvaneID(const std::string& userId, LinkCallback callback);
    void DisconnectAuthGameCenter(const std::string& userId, LinkCallback callback);
    // After a refused login. Any reply starts the game anew.
    void AddTrustedDeviceId(
        LoginType type, const std::string& userId, const std::string& providerToken, const std::string& trustedDeviceId);
    void RequestDeleteAppleAccount(const std::string& accountId, const std::string& accessToken);
    Reply SetDeviceToken(std::string token);

    // ---- While the game runs

    void RequestCurrencyUpdate();
    void RefreshCurrency();
    void GetServerTime();
    void ProcessFeatureGatesUpdated();
    void OnFeatureGatesUpdated();
    static std::string BlueprintFeatureGateStr(); // the gates of this version, once the tables are loaded
    static void ResetTrackingUIIndex() { curTrackShardUiIndex = 1; }
    // The name by which the server knows this device. Whoever has it can log in as the player.
    void ResetDeviceId();

    void OnAppPause(bool paused) override;

    Ptr<Player> ThePlayer;                      // none until the login
    Ptr<::SCSUserAttributes> SCSUserAttributes; // the segment in which the server has put the player
    Ptr<Legacy::Game> TheGame;
    Ptr<SQServer> oldServer;
    Value ServerSettings;
    bool IsPlayerDataInitDone = false;  // the profile is loaded
    bool IsUserDataProcessDone = false; // currencies and the like are applied to it
    bool serverSettingsLoaded = false;
    bool isUpdatedBluePrint = true; // no newer tables have been announced
    bool IsLapsedUser = false, IsInReactivationProgress = false;
    std::string R55ReactivationReward, authMethod;
    std::string deviceId, facebookId, gameCenterId, adId; // empty: none

    static inline bool useResumeAnalytics = true; // whether a return counts as opening the game
    static inline int currentTrackUIIndex = 1, currentTrackNotificationIndex = 1, curTrackShardUiIndex = 1;

private:
    struct Identity {
        std::string token;
        ConnectionTypes connection;
        LoginType type;
    };
    // A zip that the server has announced.
    struct Announced {
        std::string url, tag;
    };
    class RunningDownload;

    void LoadDeviceId();
    void GenerateNewDeviceId();
    void SaveDeviceId();
    Identity ChooseIdentity() const;
    void ProcessUserLoginAuthorizingData(const Value& reply);
    static void LoadSessionTokenFromDataDict(const Value& data);
    void ShowUpdatePopup();
    void LoginCheckAuthCallback(const Value& reply, int status);
    void LoadLinksData(const Value& links);
    Reply CheckZip(std::string zip, std::string family, GameDataType type, StatusCallback callback);
    Routine DownloadZip(GameDataType type, std::string zip, Announced source);
    void OnPause();
    void OnResume();
    Routine RefreshInvasionWhenFree();
    Routine RefreshCurrencyWhenFree();

    Announced m_announced[2];         // by GameDataType, as the downloads
    Ptr<FileDownload> m_downloads[2]; // none while none runs
    std::string m_storeUrl, m_amazonStoreUrl;
    Map<LoginType, std::string> m_links;
    bool m_wasPaused = false;
    bool m_isPostingFeatureGate = false;
    bool m_hasNewerFeatureGates = false; // than those that are being posted
};
