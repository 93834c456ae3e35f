#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"
#include <optional>
#include <string>

class FactionFeudMember;
class FlagManager;

// Who may fight in the battle that is being prepared, and who does. The line-ups themselves stand in GameStateData: a place of
// the player's holds the superstar of the roster, never a copy. Slots count from 0.
namespace LineUp {

using Team = List<Ptr<WrestlerItem>>;

// The road, a tour or a fight card. Any other battle has nothing to do with what was looked at there, and leaves no mark on it.
bool IsOfMap();

int PlayerSlots();
Team Opponents(); // without the empty places
Team Player();
Ptr<FlagManager> OpponentFlags(); // may be none

// The only ones who may be chosen, in battles that have a line-up of their own: fight cards and feuds. None elsewhere.
std::optional<Team> Chosen();
Ptr<FactionFeudMember> FeudOpponent(); // whom the player has claimed; may be none

GenderType GenderOf(int slot);
std::string RequirementOf(int slot); // empty for anybody
// "Acrobats (Women)", as far as not everybody may.
std::string WhoMayStand(std::string_view requirement, GenderType gender);
bool MayStandIn(int slot, const Ptr<WrestlerItem>& wrestler, const Team& others);
bool IsHeldByFeud(const WrestlerItem& wrestler); // while it goes on he can neither fight elsewhere nor be healed

// Battles that are prepared elsewhere set all places of both sides. Who has stood there before comes back for the next match.
void Lend(const Team& player, const Team& foes);
void TakeBack();

void SetOpponents();    // from the active quest
void RelieveStandIns(); // on the way to a match
void FillPlayerSlots(); // whoever may still stand in his place stays there

}
