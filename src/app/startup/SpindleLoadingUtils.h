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
    static std::string GetZipPathOf(const std::string& path); // the zip of the texts, of a variant, or of all other tables
    // Open zips are kept; to be called when one was replaced or deleted.
    static void CloseZips();

    static std::string GetPersistentAssetPath();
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

    // ---- Addresses of the account server

    static std::string GetPreAuthURL();
    static std::string GetLoginURL();
    static std::string GetSetTrustDeviceURL();
    static std::string GetCloneAuthURL();
    static std::string GetUserDataURL();
    static std::string GetGameDataURL(const std::string& playerId);
    static std::string GetSetDeviceTokenURL();
    static std::string GetRequestDeleteAppleAccountURL();
    static std::string GetBluePrintsURL(); // and of the texts
    static std::string GetServerSettingsURL();
    static std::string GetCheckGameVersionURL();
    static std::string GetODLS3URL();

    // ---- This client

    static const std::string& clientNativeVersion();
    static const std::string& clientBuildVersion();
    static std::string GetClientVersionString();
    using Version = std::array<int, 4>;
    static Version ParseVersion(const std::string& text); // two to four numbers, "1.2.3"; throws FormatError
    static Version GetClientVersion() { return ParseVersion(GetClientVersionString()); }
    static bool HasNewVersion(const Version& inStore) { return inStore > GetClientVersion(); }
    static std::optional<std::string> GetAdId();

    static void CheckSettingsFiles();                          // throws SettingsError, which names the file and what it lacks
    static std::string GetGlobalSetting(std::string_view key); // empty without one

    // ---- Tags of what has been fetched

    // None without the file. A damaged one reads as "Reload", which no server has given out.
    static std::optional<std::string> ReadTagFile(const std::string& path);
    // The tag that the network manager keeps over a restart. Any thread.
    static std::optional<std::string> ReadETag();
    static void SaveETag(const std::string& tag);

    // ---- Replies

    static Value DataOf(const Value& reply); // the map under "data"; null when there is none
    // The values of the first message of {"data": [[type, error, values...]]}.
    static ValueList GetResponseData(const std::string& flexBuffers);  // throws when there is none
    static ValueList GetResponseDataFromJson(const std::string& json); // empty when there is none
};
