#include "localserver/Answers.h"

#include <stdexcept>

// Belts and the runes on them. Every change carries a new stamp, by which the game sees that it missed nothing.
namespace {

constexpr int kUpgradePrice = 10, kDustValue = 20;

Value Find(const Value& items, const std::string& id)
{
    for (const Value& item : items.List())
        if (item["ID"].Text() == id) return item;
    throw std::runtime_error("The player has no belt or rune " + id);
}

Value FindBelt(const Call& call, const std::string& id) { return Find(call.player["belts"]["belts"], id); }
Value FindRune(const Call& call, const std::string& id) { return Find(call.player["belts"]["runes"], id); }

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

void ListBeltsAndRunes(Call& call)
{
    const Value& belts = call.player["belts"];
    call.Send(Message::BELT_RUNE_LAST_UPDATE_TIME, StampOf(belts));
    call.Send(Message::GET_BELT_RUNE_DATA, ValueMap{{"belts", belts["belts"]}, {"runes", belts["runes"]}, {"skill_runes", ValueList{}},
                                               {"inv_ext", ValueMap{{"belt_ext", 0}, {"rune_ext", 0}}}});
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
    call.Send(Message::EQUIP_RUNE,
        ValueMap{{"RuneWillEquip", rune["ID"]}, {"BeltWillEquip", belt["ID"]}, {"RuneEquipped", replaced}, {"BeltEquipped", from},
            {"TalentBoostWillEquip", 0}, {"TalentBoostEquipped", 0}, {"RuneSetsWillEquip", ValueMap{}}, {"RuneSetsEquipped", ValueMap{}}});
}

void UnequipRune(Call& call)
{
    StampChange(call);
    Value rune = FindRune(call, call.Text("rune_id"));
    std::string belt = rune["BeltID"].Text();
    if (!belt.empty()) FindBelt(call, belt)["Slots"].Set(rune["SlotID"].Text(), "");
    rune.Set("BeltID", "");
    call.Send(Message::UNEQUIP_RUNE,
        ValueMap{{"RuneEquipped", rune["ID"]}, {"BeltEquipped", belt}, {"BuffRuneCurrency", call.player["currencies"]["BuffRuneCurrency"]},
            {"TalentBoostEquipped", 0}, {"RuneSetsEquipped", ValueMap{}}});
}

void UpgradeRune(Call& call)
{
    Value rune = FindRune(call, call.Text("rune_id"));
    StampChange(call);
    if (!call.Pay("BuffRuneCurrency", kUpgradePrice)) return call.Refuse(Message::UPGRADE_RUNE, Refusal::INSUFFICIENTFUNDS);
    AddTo(rune, "Level", 1);
    call.Send(Message::UPGRADE_RUNE,
        ValueMap{
            {"rune_data", ValueMap{{"ID", rune["ID"]}, {"Level", rune["Level"]}, {"SecEffIDs", rune["SecEffIDs"]}}}, {"talent_boost", 0}});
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
    {"POST lk_belt_rune/dust_belt/", DustBelts},
    {"POST lk_belt_rune/dust_rune/", DustRunes},
    {"POST lk_belt_rune/extend_belt_inventory/", Extend<Message::EXTEND_BELT_SLOT>},
    {"POST lk_belt_rune/extend_rune_inventory/", Extend<Message::EXTEND_RUNE_SLOT>},
    {"POST lk_inventory/get_src_regen_timer/", SkillRuneTimer},
};

} // namespace

extern const Answers kBeltAnswers = kAnswers;
