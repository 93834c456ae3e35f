#pragma once
#include "app/startup/SpindleLoadingUtils.h"
#include "core/Singleton.h"
#include "engine/core/Map.h"
#include "engine/core/Task.h"
#include "engine/core/Value.h"
#include "net/SQServer.h"

#include <optional>

class Player;
class SCSUserAttributes;
class SpindleResponseData;
class ZipDownload;
namespace Legacy {
class Game;
}

ENUM(ConnectionTypes, DeviceId = 0, Facebook, Apple, GameCenter, NorvaneId)
ENUM(GameDataType, Localization = 0, Blueprints)

// The player's session with the game server: the identity of this device, the login, the saved profile, the downloads of tables
// and texts, linked accounts, and the refreshes after a pause.
class SpindleSessionManager : public Singleton<SpindleSessionManager> {
    COMPONENT(SpindleSessionManager, Singleton<SpindleSessionManager>)
public:
    using LoginType = SQServer::LoginType;
    using Reply = Task<Ptr<SpindleResponseData>>;
    using StatusCallback = Callback<const std::string&, int>; // the body and its status
    using LinkCallback = SQServer::JsonResponseHandler;

    void Init();

    // ---- The requests of the start, in this order. PreAuth brings the nonce with which the others are signed.
    // An unusable reply rejects the task. It stays pending where a popup or screen takes over and ends in a reload.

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

    // ---- Tables and texts

    // Status 304 means that the zip on the device is up to date; with 200 the server offers a new one.
    Reply CheckGameData(GameDataType type, StatusCallback callback = nullptr);
    Reply CheckBlueprintVariants(std::string variantId, StatusCallback callback = nullptr);
    // These download the zip that the last check was offered, and throw when they fail.
    Routine DownloadGameData(GameDataType type);
    Routine DownloadBlueprintVariants();
    Routine IEDownloadGameData(GameDataType type, Callback<bool> done); // reports a failure to `done` instead
    // Stores a zip that is in memory. Throws, and keeps the old one, when the bytes are no zip.
    static void ExtractDataFile(GameDataType type, const std::string& zipBytes, const std::string& variantId = {});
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
    void OnFrame() override;

    Ptr<Player> ThePlayer;                      // none until the login
    Ptr<::SCSUserAttributes> SCSUserAttributes; // the segment in which the server has put the player
    Ptr<Legacy::Game> TheGame;
    Ptr<SQServer> oldServer;
    Value ServerSettings;
    bool IsPlayerDataInitDone = false;  // the profile is loaded
    bool IsUserDataProcessDone = false; // currencies and the like are applied to it
    bool serverSettingsLoaded = false;
    bool isUpdatedBluePrint = true;                             // no newer tables have been announced
    ConnectionTypes connectionType = ConnectionTypes::DeviceId; // how the last login identified the player
    bool IsLapsedUser = false, IsInReactivationProgress = false;
    std::string R55ReactivationReward, authMethod;
    std::string deviceId, facebookId, gameCenterId, adId; // empty: none

    // From the version file.
    std::string iOSStoreURL, androidStoreURL, amazonStoreURL;
    SpindleLoadingUtils::Version serverEditorVersion{}, serverIOSVersion{}, serverAndroidVersion{};

    static inline bool useResumeAnalytics = true; // whether coming back from a pause counts as opening the game
    // The index of the next UI event in three flows of the analytics.
    static inline int currentTrackUIIndex = 1, currentTrackNotificationIndex = 1, curTrackShardUiIndex = 1;

private:
    struct Identity {
        std::string token;
        ConnectionTypes connection;
        LoginType type;
    };

    void LoadDeviceId();
    void GenerateNewDeviceId();
    void SaveDeviceId();
    Identity ChooseIdentity() const;
    void ProcessUserLoginAuthorizingData(const Value& reply);
    static void LoadSessionTokenFromDataDict(const Value& data);
    void ReadVersionFile(const Value& file);
    void ShowUpdatePopup();
    void LoginCheckAuthCallback(const Value& reply, int status);
    void LoadLinksData(const Value& links);

    // SessionDownloads.cpp
    static std::string getAssetTagFileName(const std::string& zipPath);
    Reply CheckZip(GameDataType type, std::string variantId, StatusCallback callback);
    void NoteOfferedZip(GameDataType type, const SpindleResponseData& reply, const StatusCallback& callback);
    Ptr<ZipDownload>& OfferedZip(GameDataType type) { return type == GameDataType::Blueprints ? m_offeredTables : m_offeredTexts; }
    Routine DownloadZip(GameDataType type, std::string variantId);

    // SessionPauses.cpp
    void OnPause();
    void OnResume();
    Routine RefreshInvasionWhenFree();
    Routine RefreshCurrencyWhenFree();

    Ptr<ZipDownload> m_offeredTables, m_offeredTexts; // by the last checks
    Map<LoginType, std::string> m_links;
    bool m_wasPaused = false;
    std::optional<double> m_clockAhead; // the device's, of the one that nobody can set, in s
    bool m_isPostingFeatureGate = false;
    bool m_hasNewerFeatureGates = false; // they changed while a post was under way
};
