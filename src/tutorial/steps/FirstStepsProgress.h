#pragma once
#include <string>

// What a new player has reached and won before the server knows him. The device keeps it until then, beside his id: somebody else
// who begins on the same device begins at the start.
namespace FirstStepsProgress {

int Step(); // the one to go on from; 0 is the first battle
void SaveStep(int step);

void AddSuperstar(const std::string& id); // to the roster on this device, unless it is there
void NoteSuperstar(const std::string& id);
bool HasPaid(const std::string& questId);
void NotePrize(const std::string& questId, const std::string& itemId, int amount);
void GiveAgain(); // after a new start: all that was noted

void NoteLevelUp();
bool HasLeveledUp();
void NoteEnd(); // of the first steps, with the day

} // namespace FirstStepsProgress
