#include "net/Player.h"

#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/system/Files.h"

Ptr<Player> Player::LoadFromDataDict(const Value& reply)
{
    const Value* data = reply.Find("data");
    const Value& fields = data ? *data : reply;
    return New<Player>(fields["user_id"].Text(), fields["is_new"].Bool());
}

Ptr<Player> Player::LoadFromFile(const std::string& path) { return LoadFromDataDict(Json::Parse(Files::Read(path))); }
Value Player::ToDict() const { return ValueMap{{"user_id", playerId}, {"is_new", false}}; }

// The id comes from the server: it names a folder and nothing above it.
std::string Player::CacheDir() const { return Files::Join(Files::PersistentFolder(), PlayerFolder()); }
std::string Player::LastPlayedFile() { return Files::PersistentFolder() + "/lastplayer"; }
std::string Player::TextureCacheDir() { return Files::PersistentFolder() + "/TextureCache"; }

void Player::SaveLocally() const
{
    std::string last;
    if (Files::TryRead(LastPlayedFile(), last) && last == PlayerFolder()) return;
    try {
        Files::Write(LastPlayedFile(), PlayerFolder());
    } catch (const FileError& error) { // the game can be played without it
        LogWarning(error.what());
    }
}
