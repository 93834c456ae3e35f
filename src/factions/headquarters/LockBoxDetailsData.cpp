#include "factions/headquarters/LockBoxDetailsData.h"

#include "core/TFUtils.h"

void LockBoxDetailsData::LoadFromDict(const Value& record)
{
    List<LockBoxMemberData> members;
    const Value list = TFUtils::LoadList(record, "details");
    for (const Value& member : list.List()) {
        const auto rank = Parse<LockBoxMemberRank>(TFUtils::LoadString(member, "rank", "None"));
        members.Add({.id = TFUtils::LoadString(member, "id", ""),
            .name = TFUtils::LoadString(member, "name", ""),
            .rank = rank.value_or(LockBoxMemberRank::None),
            .point = TFUtils::LoadInt(member, "point", -1),
            .level = TFUtils::LoadInt(member, "level", -1),
            .lastOnline = TFUtils::LoadLong(member, "last_online", -1)});
    }
    std::ranges::stable_sort(members, std::greater(), &LockBoxMemberData::point);
    id = std::to_string(TFUtils::LoadInt(record, "id", -1));
    user_point = TFUtils::LoadInt(record, "user_point", -1);
    lockbox_point = TFUtils::LoadInt(record, "lockbox_point", 0);
    details = std::move(members);
}
