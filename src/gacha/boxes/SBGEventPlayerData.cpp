/*
 * Keeps, in the player's profile, a small record for each social box channel that was saved. Find
 * gives back a copy, so changes to it last only after Save.
 */
#include "gacha/boxes/SBGEventPlayerData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"

std::optional<SBGEventPlayerData> SBGEventPlayerData::Find(std::string_view channel)
{
    const Value& known = PlayerInfoScript::Player().sbgEventData;
    const Value record = known.IsMap() ? TFUtils::TryLoadDict(known, channel) : Value();
    // No map in the profile, or no record under this channel, both count as never visited.
    if (!record.IsMap()) return std::nullopt;
    return SBGEventPlayerData{TFUtils::LoadString(record, "eventID", ""), TFUtils::LoadString(record, "progress", ""),
        TFUtils::LoadString(record, "pubnubChannel", ""), TFUtils::LoadInt(record, "level", 0), TFUtils::LoadInt(record, "point", 0)};
}

void SBGEventPlayerData::Save() const
{
    Value& known = PlayerInfoScript::Player().sbgEventData;
    // A profile without such records may hold another kind of value here, so it is made a map
    // before the entry is set. An older entry of the same channel is replaced whole.
    if (!known.IsMap()) known = ValueMap();
    known.Set(pubnubChannel,
        ValueMap{{"eventID", eventID}, {"progress", progress}, {"pubnubChannel", pubnubChannel}, {"level", level}, {"point", point}});
    PlayerInfoScript::Instance()->SaveLK();
}
