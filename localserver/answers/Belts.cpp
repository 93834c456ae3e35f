#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

#include <map>
#include <stdexcept>

// Belts and the runes on them. Every change carries a new stamp, by which the game sees that it missed nothing.
namespace {

constexpr int kUpgradePrice = 10, kDustValue = 20;

List<std::string> Numbers(const Value& row, const char* column)
{
    return row ? Split(row[column].To<std::string>(), ',') : List<std::string>();
}
int NumberAt(const List<std::string>& numbers, size_t index) { return index < numbers.size() ? ParseNumber<int>(numbers[index]) : 0; }

Value Find(const Value& items, const std::string& id)
{
    for (const Value& item : items.List())
        if (item["ID"].Text() == id) return item;
    throw std::runtime_error("The player has no belt or rune " + id);
}

Value FindBelt(const Call& call, const std::string& id) { return Find(call.player["belts"]["belts"], id); }
Value FindRune(const Call& call, const std::string& id) { return Find(call.player["belts"]["runes"], id); }

// What the runes on a belt add up to. Only the server says so.
void UpdateSums(Call& call, const Value& belt)
{
    int64_t talent = 0;
    std::map<std::string, int> inSet;
    for (const Value& rune : call.player["belts"]["runes"].List()) {
        if (rune["BeltID"] != belt["ID"]) continue;
        const Value row = call.content.Row("RuneTalentBoost", rune["SlotID"].Text() + "_" + rune["Star"].To<std::string>());
        const int level = rune["Level"].To<int>();
        if (row && row["TalentBoost"].Count() >= level) talent += row["TalentBoost"][level - 1].To<int64_t>();
        if (const std::string set = rune["SetID"].Text(); !set.empty()) ++inSet[set];
    }
    const Value sets = ValueMap{};
    for (const auto& [id, runes] : inSet) {
        const Value row = call.content.Row("RuneSets", id);
        const int needed = row ? row["RunesRequired"].To<int>() : 0;
        if (needed > 0 && runes >= needed) sets.Set(id, runes / needed);
    }
    belt.Set("TalentBoost", talent);
    belt.Set("RuneSets", sets);
}

Value StampOf(const Value& belts) { return ValueMap{{"BeltRuneLastUpdated", belts["changed"]}, {"ForceUpdate", false}}; }

void StampChange(Call& call)
{
    const Value& belts = call.player["belts"];
    const int64_t before = belts["changed"].To<int64_t>();
    belts.Set("changed", NowMilliseconds());
    const Value news = StampOf(belts);
    news.Set("PreviousLastUpdated", before);
    call.Send(Message::BELT_RUNE_LAST_UPDATE_TIME, news);
}

int64_t Bought(const Call& call, const char* kind)
{
    return call.player["belts"].Contains(kind) ? call.player["belts"][kind].To<int64_t>() : 0;
}

void ListBeltsAndRunes(Call& call)
{
    const Value& belts = call.player["belts"];
    call.Send(Message::BELT_RUNE_LAST_UPDATE_TIME, StampOf(belts));
    call.Send(Message::GET_BELT_RUNE_DATA,
        ValueMap{{"belts", belts["belts"]}, {"runes", belts["runes"]}, {"skill_runes", ValueList{}},
            {"inv_ext", ValueMap{{"belt_ext", Bought(call, "belt_ext")}, {"rune_ext", Bought(call, "rune_ext")}}}});
}

void EquipBelt(Call& call)
{
    std::string superstar = call.Text("ss_id"), worn;
    StampChange(call);
    for (const Value& belt : call.player["belts"]["belts"].List())
        if (belt["SuperstarID"].Text() == superstar) {
            worn = belt["ID"].Text();
            belt.Set("SuperstarID", "");
        }
    FindBelt(call, call.Text("belt_id")).Set("SuperstarID", superstar);
    call.Send(
        Message::EQUIP_BELT, ValueMap{{"BeltEquipped", worn}, {"BeltWillEquip", call.Text("belt_id")}, {"WrestlerWillEquip", superstar}});
}

void UnequipBelt(Call& call)
{
    StampChange(call);
    FindBelt(call, call.Text("belt_id")).Set("SuperstarID", "");
    call.Send(Message::EQUIP_BELT, ValueMap{{"BeltEquipped", call.Text("belt_id")}});
}

void EquipRune(Call& call)
{
    StampChange(call);
    Value rune = FindRune(call, call.Text("rune_id"));
    Value belt = FindBelt(call, call.Text("belt_id"));
    std::string slot = rune["SlotID"].Text(), replaced = belt["Slots"][slot].Text(), from = rune["BeltID"].Text();
    if (!from.empty()) FindBelt(call, from)["Slots"].Set(slot, "");
    if (!replaced.empty()) FindRune(call, replaced).Set("BeltID", "");
    belt["Slots"].Set(slot, rune["ID"]);
    rune.Set("BeltID", belt["ID"]);
    UpdateSums(call, belt);
    const Value before = from.empty() ? ValueMap{{"TalentBoost", 0}, {"RuneSets", ValueMap{}}} : FindBelt(call, from);
    if (!from.empty()) UpdateSums(call, before);
    call.Send(Message::EQUIP_RUNE,
        ValueMap{{"RuneWillEquip", rune["ID"]}, {"BeltWillEquip", belt["ID"]}, {"RuneEquipped", replaced}, {"BeltEquipped", from},
            {"TalentBoostWillEquip", belt["TalentBoost"]}, {"TalentBoostEquipped", before["TalentBoost"]},
            {"RuneSetsWillEquip", belt["RuneSets"]}, {"RuneSetsEquipped", before["RuneSets"]}});
}

void UnequipRune(Call& call)
{
    StampChange(call);
    Value rune = FindRune(call, call.Text("rune_id"));
    const Value belt = FindBelt(call, rune["BeltID"].Text());
    belt["Slots"].Set(rune["SlotID"].Text(), "");
    rune.Set("BeltID", "");
    UpdateSums(call, belt);
    call.Send(Message::UNEQUIP_RUNE, ValueMap{{"RuneEquipped", rune["ID"]}, {"BeltEquipped", belt["ID"]}, {"BuffRuneCurrency", 0},
                                         {"TalentBoostEquipped", belt["TalentBoost"]}, {"RuneSetsEquipped", belt["RuneSets"]}});
}

void UpgradeRune(Call& call)
{
    Value rune = FindRune(call, call.Text("rune_id"));
    StampChange(call);
    if (!call.Pay("BuffRuneCurrency", kUpgradePrice)) return call.Refuse(Message::UPGRADE_RUNE, Refusal::INSUFFICIENTFUNDS);
    AddTo(rune, "Level", 1);
    int64_t talent = 0;
    if (const std::string id = rune["BeltID"].Text(); !id.empty()) {
        const Value belt = FindBelt(call, id);
        UpdateSums(call, belt);
        talent = belt["TalentBoost"].To<int64_t>();
    }
    call.Send(Message::UPGRADE_RUNE,
        ValueMap{{"rune_data", ValueMap{{"ID", rune["ID"]}, {"Level", rune["Level"]}, {"SecEffIDs", rune["SecEffIDs"]}}},
            {"talent_boost", talent}});
}

// The first locked place opens, for the price of so many open ones. The last one also gives the belt its bonus.
void UnlockSlot(Call& call)
{
    const Value belt = FindBelt(call, call.Text("belt_id"));
    std::string opens;
    size_t open = 0, locked = 0;
    for (const auto& [slot, rune] : belt["Slots"].Map()) {
        const bool isLocked = rune.IsText() && rune.Text() == "Locked";
        if (isLocked && opens.empty()) opens = slot;
        ++(isLocked ? locked : open);
    }
    const int price = NumberAt(Numbers(call.content.Row("BeltRarities", belt["Rarity"].Text()), "UnlockCost"), open - 1);
    StampChange(call);
    if (opens.empty() || !call.Pay("StrapCurrency", price)) return call.Refuse(Message::UNLOCK_BELT_SLOT, Refusal::INSUFFICIENTFUNDS);
    belt["Slots"].Set(opens, "");
    if (locked == 1 && belt["Bonus"].Text() == "NONE") belt.Set("Bonus", "Bonus_WideLeather");
    call.Send(Message::UNLOCK_BELT_SLOT, ValueMap{{"BeltID", belt["ID"]}, {"UnlockedSlot", opens}, {"Bonus", belt["Bonus"]},
                                             {"StrapCurrency", -price}, {"TalentBoost", belt["TalentBoost"]}});
}

// Removes the items that the request names, and answers their ids.
Value Dust(Call& call, const Value& items, const char* field, const char* currency)
{
    const Value ids = call.Json(field);
    StampChange(call);
    const size_t removed = items.List().RemoveIf([&](const Value& item) { return ids.List().Contains(item["ID"]); });
    call.Give(currency, kDustValue * int64_t(removed));
    return ValueMap{{field, ids}};
}

void DustBelts(Call& call) { call.Send(Message::DUSTING_BELT, Dust(call, call.player["belts"]["belts"], "belt_ids", "StrapCurrency")); }
void DustRunes(Call& call) { call.Send(Message::DUST_RUNE, Dust(call, call.player["belts"]["runes"], "rune_ids", "BuffRuneCurrency")); }

template <Message kType>
void Extend(Call& call)
{
    StampChange(call);
    if (!call.Pay("HardCurrency", 250)) return call.Refuse(kType, Refusal::INSUFFICIENTFUNDS);
    const char* kind = kType == Message::EXTEND_BELT_SLOT ? "belt_ext" : "rune_ext";
    call.player["belts"].Set(kind, Bought(call, kind) + 1);
    call.Send(kType);
}

void SkillRuneTimer(Call& call)
{
    const int64_t now = NowMilliseconds();
    call.Send(Message::REGEN_SKILL_RUNE_CURRENCY,
        ValueMap{{"SkillRuneCurrency_LastUpdated", now}, {"next_month", now + 30 * kSecondsPerDay * 1000}});
}

const Answer kAnswers[] = {
    {"POST lk_belt_rune/get_belt_rune_by_user_id/", ListBeltsAndRunes},
    {"POST lk_belt_rune/equip_belt/", EquipBelt},
    {"POST lk_belt_rune/unequip_belt/", UnequipBelt},
    {"POST lk_belt_rune/equip_rune/", EquipRune},
    {"POST lk_belt_rune/unequip_rune/", UnequipRune},
    {"POST lk_belt_rune/upgrade_rune/", UpgradeRune},
    {"POST lk_belt_rune/unlock_belt_slot/", UnlockSlot},
    {"POST lk_belt_rune/dust_belt/", DustBelts},
    {"POST lk_belt_rune/dust_rune/", DustRunes},
    {"POST lk_belt_rune/extend_belt_inventory/", Extend<Message::EXTEND_BELT_SLOT>},
    {"POST lk_belt_rune/extend_rune_inventory/", Extend<Message::EXTEND_RUNE_SLOT>},
    {"POST lk_inventory/get_src_regen_timer/", SkillRuneTimer},
};

} // namespace

extern const Answers kBeltAnswers = kAnswers;
