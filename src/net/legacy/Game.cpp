/*
 * Ties a game to its player, sends its data to the file server and turns the resulting status into
 * flags for dialogs. AccessDone is false while a save runs and true after it, whether or not it
 * succeeded.
 */
#include "net/legacy/Game.h"

#include "engine/system/Files.h"
#include "net/legacy/SQWebFileServer.h"
#include "net/Player.h"

#include <filesystem>

namespace Legacy {

void Game::SetPlayer(const Ptr<Player>& owner)
{
    gameFile = owner->CacheFile("game.json");
    player = owner;
}

void Game::SaveToServer(SQWebFileServer& server, const std::string& gameData)
{
    // Returns before AccessDone is touched, so it keeps its last value.
    if (gameData.empty()) return;
    AccessDone = false;
    server.SaveGameData(gameData, Bind(this, [](Game& self, const TFWebFileResponse& response) { self.OnSaved(response.StatusCode); }));
}

void Game::OnSaved(int status)
{
    switch (status) {
    case 200:
        needsSaveSuccessfulDialog = true;
        // No other flag is cleared here; a failure noted earlier stays set.
        needsReloadErrorDialog = false;
        break;
    case 201: needsSaveFailedDialog = true; break;
    case 412: needsReloadErrorDialog = true; break;
    default: needsNetworkDownErrorDialog = true;
    }
    AccessDone = true;
}

void Game::DestroyCache(const Player& owner)
{
    // Without the player's cache folder, the last played file and the textures stay as well.
    if (!std::filesystem::is_directory(owner.CacheDir())) return;
    Files::DeleteFolder(owner.CacheDir());
    Files::Delete(Player::LastPlayedFile());
    Files::DeleteFolder(Player::TextureCacheDir());
}

}
