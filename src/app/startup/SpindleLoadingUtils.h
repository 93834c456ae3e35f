#pragma once
#include "engine/core/Map.h"
#include "engine/core/Value.h"

#include <array>
#include <optional>

// Addresses, files and versions that start-up, session and tables share.
class SpindleLoadingUtils {
public:
    // ---- Downloaded tables and texts

    // Any thread may read the file of a table: "Blueprints/db_Currency.csv". A path in another folder reads as nothing.
    // A file that is missing or empty throws TableError, or reads as nothing too.
    static std::string GetByteArrayFromZip(const std::string& path, bool throwException = true);
    // The records of a table in JSON; JSON that is no list throws FormatError.
    static ValueList GetJsonAssetFromZip(const std::string& path, bool throwException = true);
    static ValueList GetJsonAssetFromZipNewJson(const std::string& path);
    static constexpr int kUnreadableZip = -1, kUnreadableEntry = -2; // as the reports number failures
    static std::string ZipFailureLabel(const std::string& path, int failure);
    static std::string GetZipPathOf(const std::string& path); // the zip of the texts, of a variant, or of all other tables
    // Open zips are kept; to be called when one was replaced or deleted.
    static void CloseZips();

    static std::string GetPersistentAssetPath();                 // the content folder
    static std::string GetLocalGamePath();                       // the same, ending in "/"; makes the folder if it is missing
    static std::string GetEtagFilePath(const std::string& name); // of a file in it; makes the folder if it is missing
    static std::string BlueprintAssetName(const std::string& variantId = {});
    static std::string BlueprintsCachePath(const std::string& variantId = {});
    static std::string LocalizationCachePath();
    static bool IsLocalBluePrintExist(const std::string& variantId = {});
    static bool IsLocalLocalizationExist();
    static std::string GetBlueprintChangelist(); // of the downloaded tables, or empty

    // Zip entry to the blueprint variant whose zip has it; all other entries stand in the base zip.
    // Written on the main thread before a load, only read during one.
    static inline Map<std::string, std::string> BlueprintsVariantLookup;
    static constexpr const char* BLUEPRINT_LAST_VARIANTS = "BLUEPRINT_LAST_VARIANTS"; // keys of preferences
    static constexpr const char* BLUEPRINT_VARIANTS_LOOKUP = "BLUEPRINT_VARIANTS_LOOKUP";
    static void RestoreVariantLookup();                        // as it was saved
    static void ChangeVariant(const std::string& variantId);   // empties the lookup; without an id the player has no variant
    static void RegisterVariant(const std::string& variantId); // all entries of its zip

    // The text of a zip's entry, or empty.
    static std::string GetStringFromZip(const std::string& zipPath, const std::string& entry, const std::string& password = {});
    static std::string GetStringFromZipBuffer(std::string bytes, const std::string& entry, const std::string& password = {});

    // ---- Addresses

    // Paths on the game server.
    static constexpr const char* PRE_AUTH_URL = "account/preAuth/";
    static constexpr const char* GC_LOGIN_URL = "account/gcAuth/";
    static constexpr const char* GC_AUTH_WITH_TRUST_DEVICE_URL = "account/auth_with_trusted_device/";
    static constexpr const char* CLONE_AUTH_URL = "account/cloneAuth/";
    static constexpr const char* CHECK_AUTH_URL = "account/checkAuth/";
    static constexpr const char* SET_DEVICE_TOKEN_URL = "account/set_device_token/";
    static constexpr const char* REQUEST_DELETE_APPLE_ACCOUNT = "account/request_delete_apple_account/";
    static constexpr const char* GET_ALL_USER_DATA_URL = "lk_userdata/get_user_data_r43/";

    static std::string GetPreAuthURL();
    static std::string GetLoginURL();
    static std::string GetSetTrustDeviceURL();
    static std::string GetCloneAuthURL();
    static std::string GetUserDataURL();
    static std::string GetGameDataURL(const std::string& playerId);
    static std::string GetSetDeviceTokenURL();
    static std::string GetRequestDeleteAppleAccountURL();
    static std::string GetBluePrintsURL();
    static std::string GetLocalizationURL() { return GetBluePrintsURL(); } // a header says which zip is meant
    static std::string GetServerSettingsURL();
    static std::string GetCheckGameVersionURL();
    static std::string GetODLS3URL();

    // ---- This client

    static const std::string& clientNativeVersion();
    static const std::string& clientBuildVersion(); // GetClientBuildNumber, read once
    static std::string GetClientBuildNumber();      // the last folder of the address of the asset bundles
    static std::string GetClientVersionString();
    using Version = std::array<int, 4>;
    static Version ParseVersion(const std::string& text); // two to four numbers, "1.2.3"; throws FormatError
    static Version GetClientVersion() { return ParseVersion(GetClientVersionString()); }
    static bool HasNewVersion(const Version& inStore) { return inStore > GetClientVersion(); }
    static std::optional<std::string> GetAdId();

    static void CheckSettingsFiles();                          // throws SettingsError, which names the file and what it lacks
    static std::string GetGlobalSetting(std::string_view key); // empty without one

    // ---- ETags

    static constexpr const char* kUnknownETag = "Reload"; // matches no ETag of the server, which then sends the file again
    // None without the file; a damaged file reads as kUnknownETag.
    static std::optional<std::string> ReadTagFile(const std::string& path);
    // The ETag that the network manager keeps over a restart. Any thread may call these.
    static constexpr const char* eTagFile = "eTagFile";
    static std::optional<std::string> ReadETag();
    static void SaveETag(const std::string& tag);

    // ---- Replies

    static Value DataOf(const Value& reply); // the map under "data"; null when there is none
    // Both throw when the bytes are damaged or hold something else. Values of types that the game does not use are left out.
    static ValueMap FlexToDict(std::string_view flexBuffers);
    static ValueList FlexToList(std::string_view flexBuffers);
    // The values of the first message of {"data": [[type, error, values...]]}.
    static ValueList GetResponseData(const std::string& flexBuffers);  // throws when there is none
    static ValueList GetResponseDataFromJson(const std::string& json); // empty when there is none
};
