#pragma once
#include "engine/core/List.h"
#include "engine/core/Ptr.h"

class AllianceHelpChat;
class Value;
class WrestlerItem;

// Members of a faction heal each other's injured superstars, each for a token.
namespace HealHelp {

// ---- The player asks
int CountFreePlaces();                   // for superstars who wait for help
int CountThoseInNeed();                  // whom he could still ask for
bool CanAskFor(WrestlerItem& superstar); // injured, free, and nobody has been asked yet
void OpenRequest();                      // chooses one, or tells why not
void ForgetHealed();                     // calls for superstars who are well again
// The server's list of his open calls. What is known of them stays, or is read anew.
enum class Known { Stays, IsReadAnew };
void TakeCalls(const Value& list, Known known);

// ---- The player helps
int CountTokens();
void Help(const Ptr<AllianceHelpChat>& call); // one token; without any it can be bought
void HelpAll(const List<Ptr<AllianceHelpChat>>& calls);

} // namespace HealHelp
