#pragma once
#include "engine/core/Ptr.h"
#include "engine/core/Value.h"

// Who is logged in.
class Player {
public:
    Player(std::string id, bool isNewAccount) : playerId(std::move(id)), isNew(isNewAccount) {}
    // From a login reply; throws when it names nobody.
    static Ptr<Player> LoadFromDataDict(const Value& reply);
    static Ptr<Player> LoadFromFile(const std::string& path);
    Value ToDict() const; // as a player who has logged in before

    std::string PlayerFolder() const { return "p_" + playerId; }
    std::string CacheDir() const;
    std::string CacheFile(const std::string& name) const { return CacheDir() + "/" + name; }
    static std::string LastPlayedFile();
    static std::string TextureCacheDir();
    void SaveLocally() const; // notes who has played last

    std::string playerId;
    bool isNew;                         // the account was made by this login
    bool isJustConnectRewarded = false; // a linked account has just been rewarded
};
