#pragma once
#include "engine/core/Callback.h"
#include "engine/core/Enum.h"
#include "engine/core/List.h"

#include <string_view>

ENUM(SkinStackType, Locked = 0, New, None) // not owned; owned and new; owned and seen

// Skins that the player owns but has not looked at, and which of them have been unveiled. The device remembers them.
class NewSkinsStackManager {
public:
    static SkinStackType GetStackType(std::string_view skinID);
    static bool IsNew(std::string_view skinID);
    static int GetNewSkinCount();
    static void Add(std::string_view skinID);
    static void Remove(std::string_view skinID);
    static void Remove(const List<std::string>& skinIDs);

    // Those that wait to be unveiled, of one group or of all.
    static List<std::string> GetSkinIDsForUnlockPresentation(std::string_view ssGroupID = {});
    static void SetUnlockPresentationPlayed(std::string_view skinID);

    static void SubscribeToNewSkinCountChanged(const Callback<int>& listener);
    static void UnsubscribeFromNewSkinCountChanged(const Callback<int>& listener);
    static void SubscribeToChanged(std::string_view skinID, const Callback<SkinStackType>& listener);
    static void UnsubscribeFromChanged(std::string_view skinID, const Callback<SkinStackType>& listener);
};
