#pragma once
#include "engine/core/List.h"
#include "events/contests/CSSTourDataBase_R48.h"
#include "superstars/Forward.h"

class ICSSTour_R44;
enum class UICSSIconLocation : int;

// What the bubble of the game says about the contest superstars of a tour, or about a contest, where an icon was tapped.
namespace UICSSTooltip_R44 {
std::string Describe(ICSSTour_R44& tour, UICSSIconLocation location, const List<Ptr<WrestlerItem>>& lineUp);
std::string Describe(const RBEEventData& event, UICSSIconLocation location);
}
