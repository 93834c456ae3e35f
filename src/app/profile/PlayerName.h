#pragma once
#include "app/profile/LKPlayerData.h"

// What others call the player. Who has never chosen a name is known by that of his profile.
inline const std::string& NameAmongOthers(const LKPlayerData& player)
{
    return player.MultiplayerPlayerName.empty() ? player.Name : player.MultiplayerPlayerName;
}
