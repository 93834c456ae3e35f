#pragma once
#include "items/flags/UserFlagData.h"

// An entry in the list of flags: one that the player owns, or one on offer.
class FlagUI {
public:
    FlagUI(Ptr<UserFlagData> flag, bool unlocked, bool equipped);
    explicit FlagUI(Ptr<FlagData> offered);

    bool IsThisUserFlagData(const UserFlagData& flag) const { return userFlagData->IsSameFlag(flag); }
    std::string GetFullFlagName() const;
    int GetFlagTimeLeftSeconds() const; // of one on offer: until its sale ends, or else how long it would last
    int GetFlagEquipTimeLeftSeconds() const { return userFlagData->GetFlagEquipTimeLeftSeconds(isEquipped); }
    bool IsAbleToUpgradeForSort() const; // there is a next level, and the player can pay for it

    void SetViewed(bool isViewed) { viewed = isViewed; }
    void SetUserFlagDataAfterUnlock(Ptr<UserFlagData> flag);

    Ptr<UserFlagData> userFlagData;
    bool isUnlocked = false; // owned
    bool isEquipped = false;
    bool viewed = false;
};
