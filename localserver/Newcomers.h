#pragma once

class Call;
struct Deed;

// The quests of those who have just learned the game.
void BeginNewcomersQuests(Call& call);
void TellNewcomersQuests(Call& call); // if the player has any
void ClaimNewcomersPrize(Call& call);
void CountForNewcomers(Call& call, const Deed& deed);
bool HasOpenQuests(const Call& call);
bool IsNewcomer(const Call& call); // the first week
