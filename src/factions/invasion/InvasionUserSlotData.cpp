/*
 * Describes who holds a slot of an invasion's defence and with which superstars. The data arrives
 * either through the constructor, which assembles the opponent from a loadout, or through
 * ParseData, which has the opponent read from a server record. The remaining methods derive names,
 * items, ids and talent from that on each call and store nothing. Opponent is null after an empty
 * record, so code that uses it must check first.
 */
#include "factions/invasion/InvasionUserSlotData.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Guard.h"
#include "items/flags/FlagManager.h"
#include "pvp/LKOpponentData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/WrestlerData.h"

InvasionUserSlotData::InvasionUserSlotData(
    std::string userId, std::string userName, InvasionSlotStatus status, const Value& loadout, int64_t time)
    : Time(time), UserID(std::move(userId)), Username(std::move(userName)), Status(status), Opponent(New<LKOpponentData>())
{
    // Uses the members, since the parameters were moved from above.
    Opponent->ID = UserID;
    Opponent->playerName = Username;
    Opponent->wrestlerData = ParseLoadoutData(loadout);
    Opponent->flagManager = New<FlagManager>(Value(ValueMap()));
}

void InvasionUserSlotData::ParseData(const Value& record)
{
    UserID = TFUtils::LoadString(record, "user_id", "");
    Username = TFUtils::LoadString(record, "user_name", "");
    Status = Parse(TFUtils::LoadString(record, "status", ""), InvasionSlotStatus::NA);
    // Hit points are appended below, so a second parse would otherwise add to those of the first.
    mRemainWrestlerHP.clear();
    if (const Value* left = record.Find("remain_hp"); left && left->IsList())
        for (const Value& hp : left->List()) mRemainWrestlerHP.Add(hp.To<int>());

    // The defaults go in first and the record's own values over them, so a record with just a
    // user_id ends up with that id and an empty loadout. The other way round the defaults would
    // erase real data.
    const Value whole = ValueMap{{"user_id", ""}, {"loadout", ValueList()}}; // what it may leave out
    for (const auto& [key, value] : record.Map()) whole.Set(key, value);
    Opponent = record.size() == 0 ? nullptr : LKOpponentData::Read(whole, OpponentSource::Invasion);
}

List<Ptr<LKOpponentWrestlerData>> InvasionUserSlotData::ParseLoadoutData(const Value& loadout)
{
    List<Ptr<LKOpponentWrestlerData>> superstars;
    // Anything but a list counts as an empty loadout.
    if (loadout.IsList())
        for (const Value& record : loadout.List())
            Guarded("a superstar of an invasion", [&] { superstars.Add(LKOpponentWrestlerData::Read(record, OpponentSource::Invasion)); });
    return superstars;
}

bool InvasionUserSlotData::IsOwner() const { return UserID == PlayerInfoScript::Player().ID; }

std::string InvasionUserSlotData::DisplayUsername() const
{
    return IsOwner() ? Format("<color=@mint>{0}</color>", ZQXLocalization::Get("!!YOU")) : Username;
}

std::string InvasionUserSlotData::GetDisplaySlotStatus(InvasionSlotStatus status)
{
    // Everything besides NA and Battle is shown as defeated, so a new status needs its own case
    // here.
    if (status == InvasionSlotStatus::NA) return "";
    return ZQXLocalization::Get(status == InvasionSlotStatus::Battle ? "!!INVASION_CITY_BATTLE" : "!!INVASION_CITY_DEFEATED");
}

List<Ptr<WrestlerItem>> InvasionUserSlotData::Wrestlers() const
{
    List<Ptr<WrestlerItem>> superstars;
    if (!Opponent) return superstars;
    for (const Ptr<LKOpponentWrestlerData>& data : Opponent->wrestlerData) {
        // Superstars missing from the game's table are left out, so the result can be shorter than
        // wrestlerData and its indices needn't match.
        if (!data || !WrestlerDataManager::Instance().GetData(data->ID)) continue;
        superstars.Add(New<WrestlerItem>(*data, /*aiLevel=*/0, IsOwner(), /*invasion=*/true));
        // An unknown skin is skipped and the superstar still appears. back() is the item added
        // just before.
        if (SkinVisualDataManager::Instance().ContainsKey(data->skinVisualID)) superstars.back()->EquipOpponentSkin(data->skinVisualID);
    }
    return superstars;
}

int InvasionUserSlotData::TotalSlotTalent() const
{
    int talent = 0;
    // Wrestlers() creates new items on each call, so keep the sum if it is needed repeatedly.
    for (const Ptr<WrestlerItem>& superstar : Wrestlers()) talent += superstar->Talent();
    return talent;
}

List<std::string> InvasionUserSlotData::WrestlerIds() const
{
    List<std::string> ids;
    // Applies the same test as Wrestlers(), so both lists agree index by index; change them
    // together. A null Opponent is replaced by an empty list, which lives as long as the loop.
    for (const Ptr<LKOpponentWrestlerData>& data : Opponent ? Opponent->wrestlerData : List<Ptr<LKOpponentWrestlerData>>())
        if (data && WrestlerDataManager::Instance().GetData(data->ID)) ids.Add(data->ID);
    return ids;
}

InvasionWrestler_R28 InvasionWrestler_R28::Read(const Value& record)
{
    // Designated initialisers must follow the order in which the fields are declared. A missing
    // index reads as 0, the same as a real 0.
    return {.ssID = TFUtils::LoadString(record, "ss_id", ""),
        .elementID = TFUtils::LoadString(record, "element_id", ""),
        .slotIndex = TFUtils::LoadInt(record, "slot_index", 0),
        .nodeIndex = TFUtils::LoadInt(record, "node_index", 0),
        .elementIndex = TFUtils::LoadInt(record, "element_index", 0)};
}
