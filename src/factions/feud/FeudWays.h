#pragma once
#include "engine/core/Ptr.h"

#include <string>

class FactionFeudMatchup;
class FactionFeudMember;

// From one screen of the feud to the next. Hasty second presses lead nowhere.
namespace FeudWays {

bool IsOn();                                                                                // a feud, and the player may take part
void ShowLineUp(const Ptr<FactionFeudMember>& member, const Ptr<FactionFeudMatchup>& team); // the team may be none
void ShowRules();
void ShowPrizes();
void TellOfMaintenance();
void TellElsewhere(std::string_view text);   // by a banner that leads to the feud, unless the player looks at it
void Enter(const std::string& routing = {}); // "leaderboard", "teamsetup", "selectopponent", or its first page

} // namespace FeudWays
