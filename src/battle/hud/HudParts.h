#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

#include <string>

class PlayerState;
enum class GemType : int;

// The widgets of a battle are lists of parts that a template may leave short. The part at that place, or none.
template <class T>
T At(const List<T>& parts, int place)
{
    return place >= 0 && place < parts.Count() ? parts[size_t(place)] : T();
}

Ptr<PlayerState> FindWhoKnows(int side, const std::string& moveId); // none on that side, or no such side
std::string GetColorHexString(GemType gem);                         // "#1A2B3C", as the gems are drawn
bool IsLocalPlayer(std::string_view playerId);
bool IsBattleBusy(); // it plays what the server has sent, or the player's last wish is on its way
