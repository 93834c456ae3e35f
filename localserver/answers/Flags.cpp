#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

#include <algorithm>

// Flags and the slots in which they fly. Times are Unix milliseconds; -1 is none.
namespace {

constexpr int64_t kNoTime = -1, kMinute = 60'000, kLongestKept = 7 * kSecondsPerDay * 1000;

// One level of a flag; none when there is no such row.
Value RowOf(const Call& call, const std::string& id, int64_t level)
{
    for (const Value& row : call.content.Table("Flags").List())
        if (row["ID"].Text() == id && AmountIn(row, "Level") == level) return row;
    return {};
}
bool IsTimed(const Value& row) { return row["DTy"].Text() == "Time"; }
bool RunsOnlyInItsSlot(const Value& row) { return AmountIn(row, "TimeDeductType") != 0; }

List<Portion> PriceOf(const Value& row)
{
    List<Portion> price;
    for (int i = 0; i < row["Currency"].Count(); ++i) price.Add({row["Currency"][i].Text(), row["Cost"][i].To<int64_t>()});
    return price;
}

Value FindSlot(const Call& call, const std::string& id)
{
    for (const Value& slot : call.player["flag_slots"].List())
        if (slot["slot_id"].Text() == id) return slot;
    return {};
}

int64_t TimeLeft(const Value& flag, bool flies)
{
    const int64_t left = AmountIn(flag, "RemainTime");
    return flies ? left - (NowMilliseconds() - AmountIn(flag, "EquipTime")) : left;
}

void TakeDown(Call& call, const Value& slot)
{
    const Value* flag = call.player["flags"].Find(slot["equip"].To<std::string>());
    if (flag && flag->Contains("EquipTime")) flag->Set("RemainTime", std::max<int64_t>(0, TimeLeft(*flag, true)));
    slot.Set("equip", "");
}

void ForgetExpired(Call& call)
{
    ValueList over;
    for (const auto& [id, flag] : call.player["flags"].Map()) {
        const Value row = RowOf(call, id, AmountIn(flag, "Level"));
        if (!row || !IsTimed(row)) continue;
        const bool flies =
            std::ranges::any_of(call.player["flag_slots"].List(), [&](const Value& slot) { return slot["equip"].To<std::string>() == id; });
        const bool isUsedUp = flag.Contains("EquipTime") && TimeLeft(flag, flies) <= 0;
        if (NowMilliseconds() >= AmountIn(flag, "ETime") || isUsedUp) over.push_back(id);
    }
    for (const Value& id : over) {
        call.player["flags"].Map().Remove(id.Text());
        for (const Value& slot : call.player["flag_slots"].List())
            if (slot["equip"].To<std::string>() == id.Text()) slot.Set("equip", "");
    }
}

void ListFlags(Call& call)
{
    ForgetExpired(call);
    call.Send(Message::GET_PERK_R43, ValueMap{{"flags", call.player["flags"]}, {"slots", call.player["flag_slots"]}});
}

void BuyFlag(Call& call)
{
    ForgetExpired(call);
    const std::string id = call.Text("flag_id");
    const Value row = RowOf(call, id, call.Int("level"));
    if (!row || RowOf(call, id, call.Int("level") - 1) || call.player["flags"].Contains(id))
        return call.Refuse(Message::PURCHASE_FLAG, Refusal::INVALIDINPUT);
    if (!call.Pay(PriceOf(row))) return call.Refuse(Message::PURCHASE_FLAG, Refusal::INSUFFICIENTFUNDS);
    const int64_t now = NowMilliseconds(), lasts = RunsOnlyInItsSlot(row) ? kLongestKept : AmountIn(row, "DMinute") * kMinute;
    const int64_t start = IsTimed(row) ? now : kNoTime, end = IsTimed(row) ? now + lasts : kNoTime;
    call.player["flags"].Set(id, ValueMap{{"Level", row["Level"]}, {"STime", start}, {"ETime", end}});
    call.Send(Message::PURCHASE_FLAG, ValueMap{{"flag_id", id}, {"level", row["Level"]}, {"STime", start}, {"ETime", end}});
}

void UpgradeFlag(Call& call)
{
    const std::string id = call.Text("flag_id");
    const Value* flag = call.player["flags"].Find(id);
    const Value row = RowOf(call, id, call.Int("to_level"));
    if (!flag || !row || AmountIn(row, "Level") != AmountIn(*flag, "Level") + 1)
        return call.Refuse(Message::UPGRADE_FLAG, Refusal::INVALIDINPUT);
    if (!call.Pay(PriceOf(row))) return call.Refuse(Message::UPGRADE_FLAG, Refusal::INSUFFICIENTFUNDS);
    flag->Set("Level", row["Level"]);
    call.Send(Message::UPGRADE_FLAG, ValueMap{{"flag_id", id}, {"level", row["Level"]}});
}

void HoistFlag(Call& call)
{
    const std::string id = call.Text("flag_id");
    const Value* flag = call.player["flags"].Find(id);
    const Value slot = FindSlot(call, call.Text("slot_id"));
    const Value row = flag ? RowOf(call, id, AmountIn(*flag, "Level")) : Value(),
                place = call.content.Row("FlagSlots", call.Text("slot_id"));
    if (!row || !slot || row["ETy"] != place["ETy"] || row["DTy"] != place["DTy"])
        return call.Refuse(Message::EQUIP_FLAG, Refusal::INVALIDINPUT);
    for (const Value& other : call.player["flag_slots"].List())
        if (other["slot_id"] == slot["slot_id"] || other["equip"].To<std::string>() == id) TakeDown(call, other);
    slot.Set("equip", id);
    const Value news = ValueMap{{"flag_id", id}, {"slot_id", slot["slot_id"]}};
    if (RunsOnlyInItsSlot(row)) {
        if (!flag->Contains("RemainTime")) flag->Set("RemainTime", AmountIn(row, "DMinute") * kMinute);
        flag->Set("EquipTime", NowMilliseconds());
        for (const char* time : {"RemainTime", "EquipTime"}) news.Set(time, (*flag)[time]);
    }
    call.Send(Message::EQUIP_FLAG, news);
}

void ClearSlot(Call& call)
{
    const Value slot = FindSlot(call, call.Text("slot_id"));
    if (!slot) return call.Refuse(Message::UNEQUIP_FLAG, Refusal::INVALIDINPUT);
    TakeDown(call, slot);
    call.Send(Message::UNEQUIP_FLAG, ValueMap{{"slot_id", slot["slot_id"]}});
}

void BuySlot(Call& call)
{
    const Value row = call.content.Row("FlagSlots", call.Text("slot_id"));
    if (!row || FindSlot(call, call.Text("slot_id"))) return call.Refuse(Message::UNLOCK_FLAG_SLOT, Refusal::INVALIDINPUT);
    if (!call.Pay(PriceOf(row))) return call.Refuse(Message::UNLOCK_FLAG_SLOT, Refusal::INSUFFICIENTFUNDS);
    call.player["flag_slots"].List().push_back(ValueMap{{"slot_id", row["ID"]}, {"equip", ""}});
    call.Send(Message::UNLOCK_FLAG_SLOT, ValueMap{{"slot_id", row["ID"]}});
}

// What the lesson has shown with borrowed things becomes the player's. The game has taken their prices by itself, and hears now that
// they were a gift.
void EndLesson(Call& call)
{
    constexpr const char *kSlot = "FlagSlot_1", *kFlag = "Flag_Towel";
    if (!FindSlot(call, kSlot) && !call.player["flags"].Contains(kFlag)) {
        call.player["flag_slots"].List().push_back(ValueMap{{"slot_id", kSlot}, {"equip", kFlag}});
        call.player["flags"].Set(kFlag, ValueMap{{"Level", 1}, {"STime", kNoTime}, {"ETime", kNoTime}});
    }
    call.Send(Message::FINISH_FLAG_TUTORIAL);
    call.Give("SoftCurrency", 0);
}

const Answer kAnswers[] = {
    {"POST lk_userdata/get_player_state_r43/", ListFlags},
    {"POST flag/purchase/", BuyFlag},
    {"POST flag/purchase_slot/", BuySlot},
    {"POST flag/upgrade/", UpgradeFlag},
    {"POST flag/equip/", HoistFlag},
    {"POST flag/unequip/", ClearSlot},
    {"POST flag/finish_tutorial/", EndLesson},
    {"POST lk_versus/battle/set_versus_flags/",
        [](Call& call) {
            call.player.Set("versus_flags", call.Json("flags"));
            call.Send(Message::VERSUS_SET_FLAGS);
        }},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
