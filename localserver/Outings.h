#pragma once
#include "localserver/Call.h"

// The faction's outings and its level, as other features see them.

Value OutingsOf(Call& call);                   // "pr_office" of the headquarters' record
int64_t OutingsChangedAt(Call& call);          // seconds since 1970
void AddOutingNews(Call& call, Value& badges); // what is new there
void KeepOutingMates(Call& call);              // before somebody comes or goes: who is there already stays
void MailOutings(Call& call);                  // to who leaves: what has come back, and the price of rushing what has not

// The player's faction has done something. A level that begins a new tier waits for the outing into it.
void GainFactionExperience(Call& call, int64_t amount);
int64_t FactionLevelOf(const Call& call);
Value FactionTierOf(const Call& call); // its row in the table "FactionTiers"
void TellFaction(Call& call);          // its whole record, once the level has changed

// What the faction has gathered for its next tier: an amount for each item, as the headquarters' record lists them.
void AddToFactionStore(Call& call, const std::string& item, int64_t amount);
void GatherForNextTier(Call& call, const std::string& source, int64_t rank); // what the table "FactionInventorySource" promises for it
ValueList FactionStoreOf(const Call& call);
