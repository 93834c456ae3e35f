#pragma once
#include "battle/session/LKGame_R50.h"

class BossAbilityData;
class BossAbilityState;
struct FBRoomSlotData_R53;

// The widgets of a battle are lists of parts that a template may leave short. The part at that place, or none.
template <class T>
T At(const List<T>& parts, int place)
{
    return place >= 0 && place < parts.Count() ? parts[size_t(place)] : T();
}

Ptr<PlayerState> FindWhoKnows(int side, const std::string& moveId); // none on that side, or no such side
std::string GetColorHexString(GemType gem);                         // "#1A2B3C", as the gems are drawn
bool IsLocalPlayer(std::string_view playerId);
bool IsBattleBusy();                                    // it plays what the server has sent, or the player's last wish is on its way
void EndTargetInput();                                  // the board takes swaps again
Ptr<LKGame_R50::ConsumableInfo> ConsumableIn(int slot); // that the player has taken along; none in a free slot

// ---- Against a faction's boss
Ptr<FBRoomSlotData_R53> RoomSlotOf(std::string_view playerId); // may be none, as the next
Ptr<BossAbilityData> RowOf(const Ptr<BossAbilityState>& move);
double SumBossDamage(const List<Ptr<BossAbilityState>>& moves, int played); // what they take from the player's superstar
