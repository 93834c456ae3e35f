#pragma once
#include "net/RequestBuilder.h"

class WrestlerItem;

// What concerns several requests. The requests themselves, one function each, stand by family in net/requests/.
namespace Multiplayer {

// Asks the faction to heal a superstar. False when as many are asked for already, or this one is.
bool SendHealRequest(const WrestlerItem& wrestler, MessageCallback callback = nullptr);

// Tournaments are asked for again at most every five minutes, and only while none is known.
bool ShouldCallGetVersusTourneyDataAllForRBECSS(bool isKnown);
}
