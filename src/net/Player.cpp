#include "net/Player.h"

#include "core/TFUtils.h"
#include "engine/core/Errors.h"
#include "engine/system/Files.h"

Ptr<Player> Player::LoadFromDataDict(const Value& reply)
{
    const Value* data = reply.Find("data");
    const Value& fields = data ? *data : reply;
    return New<Player>(fields["user_id"].Text(), fields["is_new"].Bool());
}

// The id comes from the server: it names a folder and nothing above it.
std::string Player::CacheFile(const std::string& name) const { return Files::Join(Files::PersistentFolder(), PlayerFolder()) + "/" + name; }
void Player::SaveLocally() const { Files::Write(Files::PersistentFolder() + "/lastplayer", PlayerFolder()); }
