#pragma once
#include "engine/core/List.h"

#include <string>

// Where the servers are, and a few switches, from the two settings files that the game ships. Read once per process;
// before that all texts are empty.
class SQSettings {
public:
    static void Init();   // throws when a file lacks what must be in it, and may then be tried again
    static void Forget(); // for tests, which have other servers each time
    // The text of a shipped file whose path is an address, as it is inside a phone's package. Blocks until it is read.
    static std::string getJsonPath(const std::string& url);

    static constexpr const char* GET_SERVER_SETTINGS = "ic_multiplayer/settings/";
    static constexpr const char* BundleVersion = "1.0.0.0";
    static constexpr const char* BundleShortVersion = "1.0";
    static const std::string& BundleIdentifier();

    // Base addresses end with "/": paths are appended directly.
    static const std::string& SERVER_URL();
    static const std::string& DEV_SERVER_URL();   // where developers may ask for battles; mostly empty
    static const std::string& LOCAL_BATTLE_URL(); // of a battle server alone, on a developer's machine: "ws://..."; mostly empty
    static const std::string& SERVER_DOMAIN_NAME();
    static const std::string& FF_SERVER_URL(); // of the faction feud and the moment posters
    static const std::string& LOBBY_URL();     // hub of the faction boss
    static const std::string& FEUD_LOBBY_URL();
    static const std::string& CDN_URL();
    static const std::string& VERSION_URL();
    static const std::string& ODL_VERSION_URL();
    static const std::string& ODL_BRANCH_NAME();
    static const std::string& ODB_VERSION_URL();
    static const std::string& CLIENT_KEY(); // signs requests; Base64
    static const std::string& PUBLISH_SUBSCRIBE_URL();
    static const std::string& PUSH_KEY_MASK(); // hides the keys of that service in a reply
    static const std::string& PURCHASE_PATH(); // where payments are credited
    static const std::string& PERSISTENT_ASSETS_PATH();
    static int SAVE_INTERVAL();
    static int PATCHING_FILE_LIMIT();
    static bool DebugDisplayControllers();

    // What a server certificate must show while pinning is on: the host's name, its key and that of its authority.
    static const std::string& PINNED_DOMAIN();
    static const std::string& PINNED_KEY();
    static const std::string& PINNED_AUTHORITY_KEY();

    // What the older file formats are masked with.
    static const std::string& FILE_DECRYPT_KEY();
    static const List<std::string>& SAVE_MASKS();
    static const List<int>& SWIZZLE_BYTEMAP();

    // For developers, who turn to other servers while the game runs.
    static void SetServerUrl(const std::string& url); // throws when it is no address
    static void SetLobbyURL(std::string url);
    static void SetFFServerURL(std::string url);
    static void DebugOverrideServerUrl(const std::string& url); // content and version file move along if that server had them
};
