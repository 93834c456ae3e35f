#pragma once
#include "engine/core/Enum.h"
#include "engine/core/Ptr.h"

#include <string>

class RBEPointMethodData;
class RBEUser;

ENUM(RBEPointMethodType, Primary = 0, Bonus)

// A task of a contest as it stands for the player.
class RBEPointMethodEntry {
public:
    RBEPointMethodEntry(std::string_view pointMethodID, RBEPointMethodType type, bool completed);

    Ptr<RBEPointMethodData> Data() const;                       // none when the table lacks it
    bool IsCompletedForCSS(const Ptr<RBEUser>& progress) const; // its attempts are used up; the progress may be none
    bool IsActiveForCSS(const Ptr<RBEUser>& progress) const;

    int OrderInTotalBonus = 0;
    std::string PointMethodID;
    RBEPointMethodType MethodType;
    bool Completed;
};
