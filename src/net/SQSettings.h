#pragma once
#include <string>

// Where the servers are, from the settings files that the game ships. Read once per process.
class SQSettings {
public:
    static void Init();
    static const std::string& SERVER_URL(); // all base addresses end with "/"
    static const std::string& VERSION_URL();
    static const std::string& ODL_VERSION_URL();
    static const std::string& ODB_VERSION_URL();
    static const std::string& ODL_BRANCH_NAME();
    static const std::string& CLIENT_KEY(); // signs requests; Base64
    static const std::string& FF_SERVER_URL();
    static const std::string& LOBBY_URL();
    static const std::string& FEUD_LOBBY_URL();
};
