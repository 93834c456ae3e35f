#pragma once
#include "net/RequestBuilder.h"

class WrestlerItem;

// What concerns several requests. The requests themselves, one function each, stand beside the features that they belong to: *Requests.h.
namespace Multiplayer {

// Asks the faction to heal a superstar. False when as many are asked for already, or this one is.
bool SendHealRequest(const WrestlerItem& wrestler, MessageCallback callback = nullptr);

// Tournaments are asked for again at most every five minutes, and only while none is known.
bool ShouldCallGetVersusTourneyDataAllForRBECSS();

// Requests that the player waits for, each until its own message has come.
using UnblockCallback = Function<bool, ICMPMessageType>;
void ExecuteBlockingGetPVPData(MessageCallback callback = nullptr, UnblockCallback unblockUiCallback = nullptr);
void ExecuteBlockingSetAllianceStatus(const std::string& status, MessageCallback callback = nullptr, UnblockCallback uiCallback = nullptr);
void ExecuteBlockingGetPlayerFaction(MessageCallback callback = nullptr, UnblockCallback unblockUiCallback = nullptr);

// The servers take no commands from this client: these send nothing, and succeed.
UnsentRequest DebugConsole(const std::string& commandLine, MessageCallback callback = nullptr);
UnsentRequest DebugConsoleFactionFeud(const std::string& commandLine, MessageCallback callback = nullptr);
}
