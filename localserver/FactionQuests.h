#pragma once
#include "localserver/Call.h"

// The quests of the player's faction, and the nudges that he sends, as other features see them.

void AddQuestNews(Call& call, Value& badges);          // what is new there
void AddNudges(const Call& call, const Value& member); // until when he gets no others
void CountFactionCredit(Call& call);                   // that the answer has paid or taken
void MailFactionQuests(Call& call);                    // to who leaves: those that the faction has earned with him
