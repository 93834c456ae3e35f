#pragma once
#include "net/TFServerOp.h"

// The requests of the game server's features, one function each. Families stand in headers of their own.
namespace Multiplayer {
Ptr<TFServerOp> GetGrossRevenue(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPlayerProfile(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetWrestlers(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPVEProgress(MessageCallback callback = nullptr);
Ptr<TFServerOp> GetPerkR43(MessageCallback callback = nullptr);
}
