#pragma once
#include "localserver/Call.h"

// The faction's merchandise: each player has a shelf of his own, and another one for things of events. A van fills the first each
// morning, and so do outings; things that nobody buys are taken away after a while.
Value MerchandiseOf(Call& call); // "merch_store" of the faction's record

void TellOfVan(Call& call); // when it has come while the player looks on

// So many things, drawn from a row of the table MerchRestock. Answers their ids; none when the shelf is full.
List<int64_t> Restock(Call& call, const std::string& row, int64_t things);

// What the table FactionPerks promises for a level that the faction has just reached.
void StockForLevel(Call& call, int64_t level);
