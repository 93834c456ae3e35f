#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"
#include "net/legacy/ServerVersionInfo.h"

#include <string>

class Player;
class SQWebFileServer;

namespace Legacy {

// Whose game this is, and how its last save on the older file server went. The device keeps nothing of it.
class Game : public Shared {
public:
    void SetPlayer(const Ptr<Player>& owner);
    void SaveToServer(SQWebFileServer& server, const std::string& gameData); // nothing for an empty one
    static void DestroyCache(const Player& owner);
    bool IsDoneServerAccess() const { return AccessDone; }

    Ptr<Player> player;
    std::string gameFile;
    bool AccessDone = false;
    std::string MyUserInfo;
    VersionNumber MyServerVersion;
    List<std::string> MyMessages;
    List<std::string> MyMessagesList; // ids of those that are still to be fetched
    bool needsSaveSuccessfulDialog = false, needsSaveFailedDialog = false;
    bool needsReloadErrorDialog = false; // the server has a newer game
    bool needsNetworkDownErrorDialog = false;

private:
    void OnSaved(int status);
};

}
