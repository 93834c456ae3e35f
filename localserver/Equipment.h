#pragma once
#include "localserver/Call.h"

// Makes the belt or rune that a generator of the tables describes, gives it to the player, and answers its record.
// Nothing for any other id.
Value GiveBeltOrRune(Call& call, const std::string& generator);

// For a game that keeps them in a file: when they last changed. Without the answer to a change its file is old.
void TellLastChangeOfBelts(Call& call);

// A superstar has another id at each stage.
void KeepBeltOnSuperstar(Call& call, const std::string& before, const std::string& now);

// One that was made before and waits in the mail.
bool HasRoomFor(const Call& call, const Value& equipment);
void KeepBeltOrRune(Call& call, const Value& equipment);
void SellBeltOrRune(Call& call, const Value& equipment);
