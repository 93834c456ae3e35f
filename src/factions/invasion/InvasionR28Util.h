#pragma once
#include "engine/core/Callback.h"

#include <cstdint>
#include <optional>
#include <string>

class DateTime;

// What several screens of invasions tell the player in the same words, and what the device remembers of the last one.
namespace InvasionR28Util {
void Show(const std::string& titleKey, const std::string& body, Callback<> done = nullptr);
void ReturnToArena();        // of the faction's home, from anywhere
void ShowEndInvasionPopup(); // its button leads there
void ShowSlotIsBattling(const std::string& holder);
void ShowSlotIsDefeated();
void ShowFirstTimeSetDefense();
void ShowWarningSetDefenseSlotOnConstruction();

std::string NameOfTeam(int index, bool isOfOwnFaction); // "Team 3"; "Team #" in another faction

// Until a moment of the server's clock; 0 once it has passed.
int64_t SecondsLeft(const DateTime& end);
std::string TimeLeft(const DateTime& end); // "1d 02h"

// The city that the player looked at last in this invasion, by its id.
void RememberSelectedElement(const std::string& elementId);
std::optional<std::string> GetSelectedElementId();
void ClearRememberedElement();

// Flags that the device keeps.
struct Flag {
    const char* key;
    bool IsSet() const;
    void Set(bool value) const;
};
inline constexpr Flag isDisplayEnded{"DisplayedInvasionEnd"}; // the home has shown that it is over; these three are about what was shown
inline constexpr Flag isShowFFeudOver{"ShowFFover"}, isDisplayLastestScore{"DisplayedLastestScore"};
} // namespace InvasionR28Util
