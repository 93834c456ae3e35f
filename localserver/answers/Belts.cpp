#include "localserver/Answers.h"

#include <stdexcept>

// Belts and the runes on them. Every change carries a new stamp, by which the game sees that it missed nothing.
namespace {

Value Find(const Value& items, const std::string& id)
{
    for (const Value& item : items.List())
        if (item["ID"].Text() == id) return item;
    throw std::runtime_error("The player has no belt or rune " + id);
}

void Stamp(Call& call, bool fetched = false)
{
    const Value& belts = call.player["belts"];
    int64_t before = belts["changed"].To<int64_t>();
    if (!fetched) belts.Set("changed", NowMilliseconds());
    Value news = ValueMap{{"BeltRuneLastUpdated", belts["changed"]}, {"ForceUpdate", false}};
    if (!fetched) news.Set("PreviousLastUpdated", before);
    call.Send(39010, news);
}

void All(Call& call)
{
    Stamp(call, true);
    const Value& belts = call.player["belts"];
    call.Send(39000, ValueMap{{"belts", belts["belts"]}, {"runes", belts["runes"]}, {"skill_runes", ValueList{}},
                         {"inv_ext", ValueMap{{"belt_ext", 0}, {"rune_ext", 0}}}});
}

void EquipBelt(Call& call)
{
    std::string superstar = call.Text("ss_id"), worn;
    Stamp(call);
    for (const Value& belt : call.player["belts"]["belts"].List())
        if (belt["SuperstarID"].Text() == superstar) {
            worn = belt["ID"].Text();
            belt.Set("SuperstarID", "");
        }
    Find(call.player["belts"]["belts"], call.Text("belt_id")).Set("SuperstarID", superstar);
    call.Send(39002, ValueMap{{"BeltEquipped", worn}, {"BeltWillEquip", call.Text("belt_id")}, {"WrestlerWillEquip", superstar}});
}

void UnequipBelt(Call& call)
{
    Stamp(call);
    Find(call.player["belts"]["belts"], call.Text("belt_id")).Set("SuperstarID", "");
    call.Send(39002, ValueMap{{"BeltEquipped", call.Text("belt_id")}});
}

void EquipRune(Call& call)
{
    Stamp(call);
    Value rune = Find(call.player["belts"]["runes"], call.Text("rune_id")),
          belt = Find(call.player["belts"]["belts"], call.Text("belt_id"));
    std::string slot = rune["SlotID"].Text(), replaced = belt["Slots"][slot].Text(), from = rune["BeltID"].Text();
    if (!from.empty()) Find(call.player["belts"]["belts"], from)["Slots"].Set(slot, "");
    if (!replaced.empty()) Find(call.player["belts"]["runes"], replaced).Set("BeltID", "");
    belt["Slots"].Set(slot, rune["ID"]);
    rune.Set("BeltID", belt["ID"]);
    call.Send(39011,
        ValueMap{{"RuneWillEquip", rune["ID"]}, {"BeltWillEquip", belt["ID"]}, {"RuneEquipped", replaced}, {"BeltEquipped", from},
            {"TalentBoostWillEquip", 0}, {"TalentBoostEquipped", 0}, {"RuneSetsWillEquip", ValueMap{}}, {"RuneSetsEquipped", ValueMap{}}});
}

void UnequipRune(Call& call)
{
    Stamp(call);
    Value rune = Find(call.player["belts"]["runes"], call.Text("rune_id"));
    std::string belt = rune["BeltID"].Text();
    if (!belt.empty()) Find(call.player["belts"]["belts"], belt)["Slots"].Set(rune["SlotID"].Text(), "");
    rune.Set("BeltID", "");
    call.Send(39012,
        ValueMap{{"RuneEquipped", rune["ID"]}, {"BeltEquipped", belt}, {"BuffRuneCurrency", call.player["currencies"]["BuffRuneCurrency"]},
            {"TalentBoostEquipped", 0}, {"RuneSetsEquipped", ValueMap{}}});
}

void UpgradeRune(Call& call)
{
    Value rune = Find(call.player["belts"]["runes"], call.Text("rune_id"));
    Stamp(call);
    if (!call.Pay("BuffRuneCurrency", 10)) return call.Refuse(39004, -2090);
    rune.Set("Level", rune["Level"].To<int64_t>() + 1);
    call.Send(39004, ValueMap{{"rune_data", ValueMap{{"ID", rune["ID"]}, {"Level", rune["Level"]}, {"SecEffIDs", rune["SecEffIDs"]}}},
                         {"talent_boost", 0}});
}

template <int kType> void Dust(Call& call)
{
    bool belts = kType == 39001;
    Value ids = call.Json(belts ? "belt_ids" : "rune_ids");
    Stamp(call);
    call.player["belts"][belts ? "belts" : "runes"].List().RemoveIf([&](const Value& item) { return ids.List().Contains(item["ID"]); });
    call.Give(belts ? "StrapCurrency" : "BuffRuneCurrency", int64_t(20 * ids.size()));
    call.Send(kType, ValueMap{{belts ? "belt_ids" : "rune_ids", ids}});
}

template <int kType> void Extend(Call& call)
{
    Stamp(call);
    call.Send(kType);
}

const Answer kAnswers[] = {
    {"POST lk_belt_rune/get_belt_rune_by_user_id/", All},
    {"POST lk_belt_rune/equip_belt/", EquipBelt},
    {"POST lk_belt_rune/unequip_belt/", UnequipBelt},
    {"POST lk_belt_rune/equip_rune/", EquipRune},
    {"POST lk_belt_rune/unequip_rune/", UnequipRune},
    {"POST lk_belt_rune/upgrade_rune/", UpgradeRune},
    {"POST lk_belt_rune/dust_belt/", Dust<39001>},
    {"POST lk_belt_rune/dust_rune/", Dust<39005>},
    {"POST lk_belt_rune/extend_belt_inventory/", Extend<39006>},
    {"POST lk_belt_rune/extend_rune_inventory/", Extend<39007>},
    {"POST lk_inventory/get_src_regen_timer/",
        [](Call& call) {
            call.Send(
                41011, ValueMap{{"SkillRuneCurrency_LastUpdated", NowMilliseconds()}, {"next_month", NowMilliseconds() + 2592000000}});
        }},
};

} // namespace

extern const Answers kBeltAnswers = kAnswers;
