#pragma once

// The popup in which a new player chooses his name is shown by TutorialController.
namespace NameEntry {
void ShowWhatWasHidden(); // behind it, on slow devices
}
