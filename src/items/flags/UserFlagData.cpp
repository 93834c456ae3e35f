#include "items/flags/UserFlagData.h"

#include "core/TFUtils.h"
#include "engine/core/Numbers.h"

UserFlagData::UserFlagData(std::string_view id, int level, int64_t start, int64_t end, int64_t remainingEquipTime, int64_t equipTime)
    : flagData(FlagDataManager::Instance().GetFlag(id, level)),
      startTime(start),
      endTime(end),
      remainingTimeLastEquip(remainingEquipTime),
      startTimeEquip(equipTime)
{
}

void UserFlagData::UpdateFlagEquipTime(int64_t remaining, int64_t equipTime)
{
    remainingTimeLastEquip = remaining;
    startTimeEquip = equipTime;
}

bool UserFlagData::IsStillAvailable(bool isEquipped) const
{
    if (!flagData) return false;
    if (flagData->durationType == FlagDurationType::Permanent) return true;
    if (!flagData->IsFlagAvailable() || TFUtils::EpochTimeMillis() >= endTime) return false;
    return !flagData->TimeDeductType || GetFlagEquipTimeLeftSeconds(isEquipped) > 0;
}

int UserFlagData::GetFlagTimeLeftSeconds() const
{
    if (!flagData || flagData->durationType == FlagDurationType::Permanent) return 0;
    return ToInt(double(endTime / 1000 - TFUtils::ServerTimeUtc().ToUnix()));
}

int UserFlagData::GetFlagEquipTimeLeftSeconds(bool isEquipped) const
{
    const bool wasNeverEquipped = remainingTimeLastEquip == kNoTime && startTimeEquip == kNoTime;
    if (wasNeverEquipped) return flagData ? ToInt(flagData->durationMinutes * 60.0) : 0;
    if (isEquipped) {
        const double end = double(startTimeEquip) + double(remainingTimeLastEquip); // the server's numbers might overflow a whole one
        remainingTimeCache = Saturate<int64_t>(end - double(TFUtils::EpochTimeMillis()));
    } else if (remainingTimeCache == kNoTime) {
        remainingTimeCache = remainingTimeLastEquip;
    }
    return ToInt(double(remainingTimeCache / 1000));
}

List<Ptr<BoostItem>> UserFlagData::GetFlagBoosts(std::string_view bookID) const
{
    if (!flagData) return {};
    return flagData->GetFlagBoosts(bookID);
}

List<Ptr<BoostData>> UserFlagData::GetFlagBoosts(Boost_Bonus_Types type, std::string_view bookID) const
{
    if (!flagData) return {};
    return flagData->GetFlagBoosts(type, bookID);
}

Ptr<FlagData> UserFlagData::GetFlagicon(std::string_view bookID) const
{
    return flagData && flagData->WorksInBook(bookID) ? flagData : nullptr;
}

std::string UserFlagData::GetFlagDec() const { return flagData ? flagData->description : ""; }
std::string UserFlagData::GetFlagIdForTracking() const { return flagData ? flagData->GetFlagIdForTracking() : ""; }
