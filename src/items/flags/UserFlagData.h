#pragma once
#include "items/flags/FlagData.h"

// A flag that somebody owns, at one level. Times are the server's Unix milliseconds.
class UserFlagData {
public:
    static constexpr int64_t kNoTime = -1;

    explicit UserFlagData(Ptr<FlagData> row) : flagData(std::move(row)) {}
    UserFlagData(std::string_view id, int level, int64_t start, int64_t end, int64_t remainingEquipTime, int64_t equipTime);

    void UpdateFlagData(Ptr<FlagData> row) { flagData = std::move(row); }
    void UpdateFlagEquipTime(int64_t remaining, int64_t equipTime);
    void UpdateEndTime(int64_t end) { endTime = end; }

    bool IsThisFlag(std::string_view id) const { return flagData && flagData->ID == id; }
    bool IsSameFlag(const UserFlagData& other) const { return other.flagData && IsThisFlag(other.flagData->ID); } // at any level
    bool IsStillAvailable(bool isEquipped) const;
    int GetFlagTimeLeftSeconds() const; // below 0 after its end
    int GetFlagEquipTimeLeftSeconds(bool isEquipped) const;

    // Without a row these are empty.
    List<Ptr<BoostItem>> GetFlagBoosts(std::string_view bookID) const;
    List<Ptr<BoostData>> GetFlagBoosts(Boost_Bonus_Types type, std::string_view bookID) const;
    Ptr<FlagData> GetFlagicon(std::string_view bookID) const; // its row, unless it is meant for other books
    std::string GetFlagDec() const;                           // the text key of its description
    std::string GetFlagIdForTracking() const;

    Ptr<FlagData> flagData; // of its level; may be none
    int64_t startTime = kNoTime, endTime = kNoTime;
    int64_t remainingTimeLastEquip = kNoTime, startTimeEquip = kNoTime; // of one whose time runs only while it is equipped

private:
    mutable int64_t remainingTimeCache = kNoTime; // as last computed while it was equipped
};
