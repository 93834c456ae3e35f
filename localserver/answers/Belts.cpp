/*
 * Answers the game's requests about a player's belts and runes, and offers the rest of the server
 * a few functions for giving, keeping and selling them. The kAnswers table ties each request to
 * its handler. A handler that costs something finds its items, pays, calls StampChange, then
 * changes the player's data and sends the reply, so a refusal for lack of funds leaves belts and
 * runes as they were. All state lies in player["belts"]. A rune on a belt is recorded twice, in
 * the belt's Slots and in its own BeltID; both must change together, and before UpdateSums, which
 * goes by BeltID.
 */
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Equipment.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

#include <map>
#include <stdexcept>

// Belts and the runes on them. Every change carries a new stamp, by which the game sees that it missed nothing.
namespace {

// The two rune types are stored in each rune's Type, so changing these numbers would misread saved
// players. Upgrades stop at the highest level even if the RuneLevels table has further rows.
constexpr int kBuffRune = 2, kSkillRune = 3, kHighestLevel = 15;

// Milliseconds after which what skill runes cost is there again. The unit is none, a minute, an hour, a day, a week or a month;
// without one it takes as good as for ever.
int64_t RegenerationTime(const Call& call)
{
    constexpr int64_t kNever = 100 * 365 * kSecondsPerDay;
    constexpr int64_t kUnits[] = {kNever, 60, 3600, kSecondsPerDay, 7 * kSecondsPerDay, 30 * kSecondsPerDay};
    // The setting is an index into the units: 2 picks 3600 seconds, which makes 3,600,000
    // milliseconds. Values outside 0 to 5 are pulled to the nearest end, so the index stays inside
    // the array.
    return kUnits[std::clamp<int64_t>(call.Setting("SkillRuneRegenPeriodUnit"), 0, 5)] * 1000;
}

// ---- What there is

const Value& Belts(const Call& call) { return call.player["belts"]["belts"]; }
const Value& Runes(const Call& call) { return call.player["belts"]["runes"]; }

// Handlers call Set on what this returns and don't store it back, so the returned Value has to
// share its contents with the item in the list. An unknown ID throws, so callers need no check for
// an empty result.
Value Find(const Value& items, const std::string& id)
{
    for (const Value& item : items.List())
        if (item["ID"].Text() == id) return item;
    throw std::runtime_error("The player has no belt or rune " + id);
}
Value FindBelt(const Call& call, const std::string& id) { return Find(Belts(call), id); }
Value FindRune(const Call& call, const std::string& id) { return Find(Runes(call), id); }
bool IsSkill(const Value& rune) { return rune["Type"].To<int>() == kSkillRune; }

// A price list has a number for each star, level or place, from 1.
int PriceIn(const Value& row, const char* column, int place)
{
    const List<std::string> prices = row ? Split(row[column].To<std::string>(), ',') : List<std::string>();
    // For "10,20,30", place 2 reads index 1 and gives 20, while places 0 and 4 give 0. A missing
    // row also gives 0, which for a price means free of charge.
    return place >= 1 && place <= prices.Count() ? ParseNumber<int>(prices[size_t(place - 1)]) : 0;
}

int PriceOfBelt(const Call& call, const Value& belt, const char* column)
{
    return PriceIn(call.content.Row("BeltRarities", belt["Rarity"].Text()), column, 1);
}

// To take a belt off somebody.
int ToTakeOff(const Call& call, const Value& belt)
{
    return belt["SuperstarID"].Text().empty() ? 0 : PriceOfBelt(call, belt, "RemovalCost");
}

// Skill runes have no stars and so a single price, the first of the list. Buff runes take the
// price at their star: a rune with 3 stars reads the third number.
int PriceOfRune(const Call& call, const Value& rune, const char* column)
{
    if (IsSkill(rune)) return PriceIn(call.content.Row("SkillRunes", rune["GeneratorID"].Text()), column, 1);
    return PriceIn(call.content.Row("BuffRuneRarities", rune["Rarity"].Text()), column, rune["Star"].To<int>());
}
int ToRemove(const Call& call, const Value& rune) { return rune["BeltID"].Text().empty() ? 0 : PriceOfRune(call, rune, "RemovalCost"); }
const char* CurrencyOf(const Value& rune) { return IsSkill(rune) ? "SkillRuneCurrency" : "BuffRuneCurrency"; }

// A buff rune carries its slot from the day it was made, while a skill rune's slot is looked up in
// the content by its generator. Go through this function, since a skill rune has no SlotID of its
// own.
std::string SlotOf(const Call& call, const Value& rune)
{
    return IsSkill(rune) ? call.content.Row("SkillRunes", rune["GeneratorID"].Text())["SlotID"].Text() : rune["SlotID"].Text();
}

// What the runes on a belt add up to. Only the server says so.
void UpdateSums(Call& call, const Value& belt)
{
    int64_t talent = 0;
    std::map<std::string, int> inSet;
    for (const Value& rune : Runes(call).List()) {
        if (rune["BeltID"] != belt["ID"]) continue;
        const bool isSkill = IsSkill(rune); // these have neither stars nor levels
        // The row is named by slot and star: slot "3" with 2 stars reads "3_2". Skill runes read
        // the row for star 1.
        const Value row = call.content.Row("RuneTalentBoost", SlotOf(call, rune) + "_" + (isSkill ? "1" : rune["Star"].To<std::string>()));
        const int level = isSkill ? 1 : rune["Level"].To<int>();
        // TalentBoost has one number per level, so level 4 reads index 3. A missing row or a list
        // too short for the level adds nothing.
        if (row && row["TalentBoost"].Count() >= level) talent += row["TalentBoost"][level - 1].To<int64_t>();
        if (isSkill) continue;
        if (const std::string set = rune["SetID"].Text(); !set.empty()) ++inSet[set];
    }
    const Value sets = ValueMap{};
    for (const auto& [id, runes] : inSet) {
        const Value row = call.content.Row("RuneSets", id);
        const int needed = row ? row["RunesRequired"].To<int>() : 0;
        // Whole division counts complete sets: five runes of a set that needs two give 2. Sets
        // that aren't complete are left out of the map.
        if (needed > 0 && runes >= needed) sets.Set(id, runes / needed);
    }
    belt.Set("TalentBoost", talent);
    belt.Set("RuneSets", sets);
}

Value StampOf(const Value& belts) { return ValueMap{{"BeltRuneLastUpdated", belts["changed"]}, {"ForceUpdate", false}}; }

// Goes before the news of a change, once in a reply.
void StampChange(Call& call)
{
    const Value kind = Message::BELT_RUNE_LAST_UPDATE_TIME;
    // The first element of a message is its kind. If the stamp is already in this reply, later
    // calls do nothing, so helpers may call this freely even when their caller has done so.
    if (std::ranges::any_of(call.messages, [&](const Value& message) { return message[0] == kind; })) return;
    const Value& belts = call.player["belts"];
    const int64_t before = belts["changed"].To<int64_t>();
    // The stamp must grow with each change, even when two fall in the same millisecond or the
    // clock has gone back. With 5000 stored and a clock at 5000, the new stamp is 5001.
    belts.Set("changed", std::max(NowMilliseconds(), before + 1));
    const Value news = StampOf(belts);
    news.Set("PreviousLastUpdated", before);
    call.Send(Message::BELT_RUNE_LAST_UPDATE_TIME, news);
}

void ListBeltsAndRunes(Call& call)
{
    const Value& state = call.player["belts"];
    ValueList buffs, skills;
    // Both kinds lie in one stored list and are told apart by Type, but the reply has a list for
    // each.
    for (const Value& rune : Runes(call).List()) (IsSkill(rune) ? skills : buffs).push_back(rune);
    call.Send(Message::BELT_RUNE_LAST_UPDATE_TIME, StampOf(state));
    call.Send(Message::GET_BELT_RUNE_DATA,
        ValueMap{{"belts", Belts(call)}, {"runes", buffs}, {"skill_runes", skills},
            {"inv_ext", ValueMap{{"belt_ext", AmountIn(state, "belt_ext")}, {"rune_ext", AmountIn(state, "rune_ext")}}}});
}

// ---- New ones

const Value& Pick(const Value& list) { return list[size_t(Random::Below(list.Count()))]; }
// Draws one entry from a column that holds a list. A column that is missing, empty or no list
// gives an empty text, so Pick isn't asked to draw from nothing.
std::string PickText(const Value& row, const char* column)
{
    return row.Contains(column) && row[column].IsList() && row[column].Count() > 0 ? Pick(row[column]).To<std::string>() : "";
}

std::string NextId(Call& call, const char* kind)
{
    // Belts and runes share one counter, and nothing here lowers it when items are sold, so a
    // number isn't handed out twice. A count of 7 gives "belt-1007" or "rune-1007".
    return kind + std::string("-") + std::to_string(1000 + AddTo(call.player["belts"], "made", 1));
}

Value MakeBelt(Call& call, const Value& generator)
{
    const std::string rarity = PickText(generator, "Rarity");
    const Value row = call.content.Row("BeltRarities", rarity);
    const Value slots = ValueMap{};
    // AvaiSlNum has two numbers. With "3,1" this loop makes places 1 to 3, of which the first is
    // open and the others are locked.
    for (int place = 1; place <= PriceIn(row, "AvaiSlNum", 1); ++place) slots.Set(std::to_string(place), place == 1 ? "" : "Locked");
    // The second number counts places from 5 on, so "3,1" adds a locked place 5 and leaves out 4.
    // An empty text means open and free, "Locked" means closed, and other texts are rune IDs.
    for (int place = 1; place <= PriceIn(row, "AvaiSlNum", 2); ++place) slots.Set(std::to_string(place + 4), "Locked");
    ValueList groups;
    if (generator.Contains("Group"))
        for (const Value& group : generator["Group"].List()) { // "Gender:Male,Female": one of them
            const std::string text = group.Text();
            // If the text has no colon, find gives npos, and adding 1 wraps it to 0, so the whole
            // text is split into options.
            const List<std::string> options = Split(text.substr(text.find(':') + 1), ',');
            groups.push_back(options[size_t(Random::Below(options.Count()))]);
        }
    const std::string bonus = PickText(generator, "Bonus");
    return ValueMap{{"ID", NextId(call, "belt")}, {"GeneratorID", generator["ID"]}, {"Rarity", rarity}, {"SuperstarID", ""},
        {"TalentBoost", 0}, {"CreatedTime", NowMilliseconds()}, {"Slots", slots}, {"Group", groups},
        {"Bonus", bonus.empty() ? "NONE" : bonus}, {"RuneSets", ValueMap{}}, {"Status", 1}};
}

// Holds the fields that both types share, and is all a skill rune gets. Code that reads Star,
// Level, SetID or SlotID must therefore ask IsSkill first.
Value MakeRune(Call& call, const std::string& generator, int type)
{
    return ValueMap{{"ID", NextId(call, "rune")}, {"Type", type}, {"BeltID", ""}, {"CreatedTime", NowMilliseconds()}, {"Status", 1},
        {"GeneratorID", generator}};
}

// As "id:level:value".
std::string DrawEffect()
{
    // ReachMilestone splits these texts at the colons and divides by the level, so each needs
    // three parts and a level above 0.
    constexpr const char* kEffects[] = {"Effect_Gem:1:0.01", "Effect_Moves:1:0.01", "Effect_Guard:1:0.01", "Effect_Health:1:15"};
    return kEffects[Random::Below(int(std::size(kEffects)))];
}

Value MakeBuffRune(Call& call, const Value& generator)
{
    const Value rune = MakeRune(call, generator["ID"].Text(), kBuffRune);
    rune.Set("Level", 1);
    rune.Set("SlotID", generator["SlotID"].To<std::string>());
    rune.Set("Rarity", PickText(generator, "Rarity"));
    rune.Set("Star", ParseNumber<int>(PickText(generator, "Star")));
    rune.Set("SetID", PickText(generator, "SetID"));
    rune.Set("PriEffID", PickText(generator, "PriEffID"));
    ValueList effects;
    const Value rarity = call.content.Row("BuffRuneRarities", rune["Rarity"].Text());
    // The rarity says how many second effects a new rune starts with; without a row for the rarity
    // it starts with none. The same effect may be drawn twice.
    for (int i = 0; rarity && i < rarity["UnlSecEffs"].To<int>(); ++i) effects.push_back(DrawEffect());
    rune.Set("SecEffIDs", effects);
    return rune;
}

// ---- Belts

void EquipBelt(Call& call)
{
    const std::string superstar = call.Text("ss_id");
    const Value belt = FindBelt(call, call.Text("belt_id"));
    // Stays empty if the superstar wears no belt, and the later steps test it for that.
    Value worn;
    for (const Value& other : Belts(call).List())
        if (other["SuperstarID"].Text() == superstar) worn = other;
    const bool isThere = worn && worn["ID"] == belt["ID"]; // the game may not have heard of it
    // The price covers taking the wanted belt off its present wearer and taking off the belt this
    // superstar wears now. A repeated request costs nothing, since Pay isn't reached.
    if (!isThere && !call.Pay("StrapCurrency", ToTakeOff(call, belt) + (worn ? ToTakeOff(call, worn) : 0)))
        return call.Refuse(Message::EQUIP_BELT, Refusal::INSUFFICIENTFUNDS);
    StampChange(call);
    // Clear first, then set: on a repeated request both are the same belt, and the other order
    // would leave it with no wearer.
    if (worn) worn.Set("SuperstarID", "");
    belt.Set("SuperstarID", superstar);
    call.Send(Message::EQUIP_BELT,
        ValueMap{{"BeltEquipped", worn ? worn["ID"].Text() : ""}, {"BeltWillEquip", belt["ID"]}, {"WrestlerWillEquip", superstar}});
}

void UnequipBelt(Call& call)
{
    // Taking off a belt that nobody wears costs 0 and still gets the usual reply. Its runes stay
    // on it.
    const Value belt = FindBelt(call, call.Text("belt_id"));
    if (!call.Pay("StrapCurrency", ToTakeOff(call, belt))) return call.Refuse(Message::EQUIP_BELT, Refusal::INSUFFICIENTFUNDS);
    StampChange(call);
    belt.Set("SuperstarID", "");
    call.Send(Message::EQUIP_BELT, ValueMap{{"BeltEquipped", belt["ID"]}});
}

// One of those with which such belts may come.
Value BonusFor(Call& call, const Value& belt)
{
    const Value generator = call.content.Row("BeltGenerator", belt["GeneratorID"].Text());
    ValueList bonuses;
    if (generator && generator.Contains("Bonus"))
        for (const Value& bonus : generator["Bonus"].List())
            if (bonus.Text() != "NONE") bonuses.push_back(bonus);
    return bonuses.empty() ? Value("NONE") : Pick(bonuses);
}

// The first locked place opens, for the price of so many open ones, and a belt that has no bonus yet gets one.
void UnlockSlot(Call& call)
{
    const Value belt = FindBelt(call, call.Text("belt_id"));
    std::string opens;
    int open = 0;
    // Finds the first locked place in the order of the map and counts the open ones, whether empty
    // or with a rune on them.
    for (const auto& [slot, rune] : belt["Slots"].Map()) {
        const bool isLocked = rune.IsText() && rune.Text() == "Locked";
        if (isLocked && opens.empty()) opens = slot;
        if (!isLocked) ++open;
    }
    // The number of open places is the position in the price list: with one open place the first
    // number counts, with three the third.
    const int price = PriceIn(call.content.Row("BeltRarities", belt["Rarity"].Text()), "UnlockCost", open);
    // A belt with no locked place left is refused before Pay is reached, so nothing is taken for
    // it.
    if (opens.empty() || !call.Pay("StrapCurrency", price)) return call.Refuse(Message::UNLOCK_BELT_SLOT, Refusal::INSUFFICIENTFUNDS);
    StampChange(call);
    belt["Slots"].Set(opens, "");
    const bool getsBonus = belt["Bonus"].Text() == "NONE";
    if (getsBonus) belt.Set("Bonus", BonusFor(call, belt));
    // The reply names a bonus just when this unlocking brought it; a belt that had one before gets
    // "NONE" here. The currency is sent as a change, hence the minus sign.
    call.Send(
        Message::UNLOCK_BELT_SLOT, ValueMap{{"BeltID", belt["ID"]}, {"UnlockedSlot", opens}, {"Bonus", getsBonus ? belt["Bonus"] : "NONE"},
                                       {"StrapCurrency", -price}, {"TalentBoost", belt["TalentBoost"]}});
}

// ---- Runes

void EquipRune(Call& call)
{
    const Value rune = FindRune(call, call.Text("rune_id")), belt = FindBelt(call, call.Text("belt_id"));
    const std::string slot = SlotOf(call, rune), from = rune["BeltID"].Text();
    // The slot is fixed by the rune, so a belt may lack it altogether. Contains is asked first,
    // and both cases get the same refusal.
    if (!belt["Slots"].Contains(slot) || belt["Slots"][slot].Text() == "Locked")
        return call.Refuse(Message::EQUIP_RUNE, Refusal::SLOT_LOCKED);
    const std::string before = belt["Slots"][slot].Text();
    const Value replaced = before.empty() ? Value() : FindRune(call, before);
    const bool isThere = before == rune["ID"].Text();
    // Pays for taking the rune off its old belt and for removing the rune that holds the slot. If
    // the slot already holds this very rune, nothing is charged.
    if (!isThere && !call.Pay(CurrencyOf(rune), ToRemove(call, rune) + (replaced ? ToRemove(call, replaced) : 0)))
        return call.Refuse(Message::EQUIP_RUNE, Refusal::INSUFFICIENTFUNDS);
    StampChange(call);
    const Value old = from.empty() ? ValueMap{{"TalentBoost", 0}, {"RuneSets", ValueMap{}}} : FindBelt(call, from);
    // The old places are cleared before the new ones are set. On a repeated request the old belt
    // and the replaced rune are the same as the new ones, and clearing last would undo the
    // equipping.
    if (!from.empty()) old["Slots"].Set(slot, "");
    if (replaced) replaced.Set("BeltID", "");
    belt["Slots"].Set(slot, rune["ID"]);
    rune.Set("BeltID", belt["ID"]);
    UpdateSums(call, belt);
    // The belt the rune came from has lost it, so its sums change too. Both belts must be up to
    // date before the reply copies them.
    if (!from.empty()) UpdateSums(call, old);
    call.Send(Message::EQUIP_RUNE,
        ValueMap{{"RuneWillEquip", rune["ID"]}, {"BeltWillEquip", belt["ID"]}, {"RuneEquipped", before}, {"BeltEquipped", from},
            {"TalentBoostWillEquip", belt["TalentBoost"]}, {"TalentBoostEquipped", old["TalentBoost"]},
            {"RuneSetsWillEquip", belt["RuneSets"]}, {"RuneSetsEquipped", old["RuneSets"]}});
}

void UnequipRune(Call& call)
{
    // A rune on no belt has an empty BeltID, for which Find throws, so nothing below runs for it.
    const Value rune = FindRune(call, call.Text("rune_id")), belt = FindBelt(call, rune["BeltID"].Text());
    const int price = ToRemove(call, rune);
    if (!call.Pay(CurrencyOf(rune), price)) return call.Refuse(Message::UNEQUIP_RUNE, Refusal::INSUFFICIENTFUNDS);
    StampChange(call);
    belt["Slots"].Set(SlotOf(call, rune), "");
    rune.Set("BeltID", "");
    UpdateSums(call, belt);
    call.Send(Message::UNEQUIP_RUNE, ValueMap{{"RuneEquipped", rune["ID"]}, {"BeltEquipped", belt["ID"]}, {"BuffRuneCurrency", -price},
                                         {"TalentBoostEquipped", belt["TalentBoost"]}, {"RuneSetsEquipped", belt["RuneSets"]}});
}

// Milestones bring another effect, or make one stronger that is there.
void ReachMilestone(Call& call, const Value& rune)
{
    const Value row = call.content.Row("BuffRuneRarities", rune["Rarity"].Text());
    const List<std::string> levels = row ? Split(row["MilestoneLvl"].To<std::string>(), ',') : List<std::string>();
    // MilestoneLvl is a list such as "3,6,9,12": level 9 is at place 2, and a level that isn't
    // listed gives a negative place. The caller must have set the new level already.
    const int place = levels.IndexOf(rune["Level"].To<std::string>());
    if (place < 0) return;
    ValueList& effects = rune["SecEffIDs"].List();
    // The first milestones, as many as the rune had effects at the start, strengthen one. Later
    // ones add one until there are four. With UnlSecEffs at 2, places 0 and 1 strengthen and place
    // 2 adds.
    if (place >= row["UnlSecEffs"].To<int>() && effects.size() < 4) return effects.push_back(DrawEffect());
    if (effects.empty()) return;
    Value& effect = effects[size_t(Random::Below(int(effects.size())))];
    const List<std::string> parts = Split(effect.Text(), ':');
    const float level = ParseNumber<float>(parts[1]), value = ParseNumber<float>(parts[2]);
    // The value grows in step with the level: "Effect_Health:1:15" becomes level 2 with 30, then
    // level 3 with 30 / 2 * 3 = 45. Assigning through the reference changes the rune's own list.
    effect = parts[0] + ":" + NumberText(level + 1) + ":" + NumberText(value / level * (level + 1));
}

void UpgradeRune(Call& call)
{
    const Value rune = FindRune(call, call.Text("rune_id"));
    const int next = rune["Level"].To<int>() + 1;
    const Value row = call.content.Row("RuneLevels", std::to_string(next));
    // Pay comes last in the condition, so nothing is taken when the level is too high or has no
    // row. The price depends on the level to be reached and on the rune's stars.
    if (next > kHighestLevel || !row || !call.Pay("BuffRuneCurrency", PriceIn(row, "CostUpgrade", rune["Star"].To<int>())))
        return call.Refuse(Message::UPGRADE_RUNE, Refusal::INSUFFICIENTFUNDS);
    const std::string helpers = call.content.Row("MiscParams", "RuneUpgradeSubs")["Value"].Text();
    // The draw runs from 0 to 99, so a chance of 70 succeeds for 0 to 69, 100 always and 0 never.
    // It comes after Pay, and this function gives nothing back when it fails.
    if (Random::Below(100) >= row[IsSubscribed(call, helpers, NowSeconds()) ? "PctSuccessSubs" : "PctSuccess"].To<int>())
        return call.Refuse(Message::UPGRADE_RUNE, Refusal::RUNE_UPGRADE_FAILED);
    StampChange(call);
    rune.Set("Level", next);
    ReachMilestone(call, rune);
    int64_t talent = 0;
    // The level counts towards the sums of the belt the rune is on. For a rune on no belt the
    // reply says 0.
    if (const std::string id = rune["BeltID"].Text(); !id.empty()) {
        const Value belt = FindBelt(call, id);
        UpdateSums(call, belt);
        talent = belt["TalentBoost"].To<int64_t>();
    }
    call.Send(Message::UPGRADE_RUNE,
        ValueMap{{"rune_data", ValueMap{{"ID", rune["ID"]}, {"Level", rune["Level"]}, {"SecEffIDs", rune["SecEffIDs"]}}},
            {"talent_boost", talent}});
}

// ---- Selling, room, currency

// Worn by somebody, on a belt, or with plates on it. The game offers none of these for sale, but its list may be old.
bool IsInUse(const Value& item)
{
    // Belts are known by their Slots, because those from MakeBelt carry no Type. For a rune it is
    // enough to look at BeltID.
    if (!item.Contains("Slots")) return !item["BeltID"].Text().empty();
    for (const auto& [slot, rune] : item["Slots"].Map())
        if (!rune.Text().empty() && rune.Text() != "Locked") return true;
    return !item["SuperstarID"].Text().empty();
}

template <class PriceOf>
void Dust(Call& call, const Value& items, const char* field, Message reply, const char* currency, PriceOf price)
{
    const Value ids = call.Json(field);
    StampChange(call);
    int64_t gain = 0;
    ValueList sold;
    // The price is added up while the item is still at hand, just before it leaves the list. Items
    // in use are passed over without an error, and the reply names those really sold.
    items.List().RemoveIf([&](const Value& item) {
        const bool isSold = ids.List().Contains(item["ID"]) && !IsInUse(item);
        if (isSold) gain += price(item), sold.push_back(item["ID"]);
        return isSold;
    });
    call.Give(currency, gain);
    call.Send(reply, ValueMap{{field, sold}});
}

void DustBelts(Call& call)
{
    Dust(call, Belts(call), "belt_ids", Message::DUSTING_BELT, "StrapCurrency",
        [&](const Value& belt) { return PriceOfBelt(call, belt, "SellPrice"); });
}
void DustRunes(Call& call)
{
    // Skill runes can be given away like this too, but they bring nothing.
    Dust(call, Runes(call), "rune_ids", Message::DUST_RUNE, "BuffRuneCurrency",
        [&](const Value& rune) { return IsSkill(rune) ? 0 : PriceOfRune(call, rune, "SellPrice"); });
}

template <Message kType>
void Extend(Call& call)
{
    constexpr bool kIsBelt = kType == Message::EXTEND_BELT_SLOT;
    // The price text names the currency as well as the amount, so the content decides what is paid
    // with.
    const Portion price(call.content.Row("MiscParams", kIsBelt ? "BeltInvExtPrice" : "RuneInvExtPrice")["Value"].Text());
    if (!call.Pay({price})) return call.Refuse(kType, Refusal::INSUFFICIENTFUNDS);
    StampChange(call);
    AddTo(call.player["belts"], kIsBelt ? "belt_ext" : "rune_ext", call.Setting(kIsBelt ? "BeltInvExtAmount" : "RuneInvExtAmount"));
    call.Send(kType);
}

void SkillRuneTimer(Call& call)
{
    const Value rule = ::Json::Parse(call.content.Row("MiscParams", "SRC")["Value"].Text())["normal"]; // what comes, and the most
    const Value& state = call.player["belts"];
    const int64_t now = NowMilliseconds();
    if (AmountIn(state, "filled") + RegenerationTime(call) <= now) {
        // Counting starts anew from now, not from when the portion was due, so several missed
        // periods bring one portion. It also restarts when the player is already full.
        state.Set("filled", now);
        const int64_t room = rule[1].To<int64_t>() - call.BalanceOf("SkillRuneCurrency");
        // With a portion of 5 and a most of 20, a balance of 18 gets 2. A balance at or above the
        // most gets nothing and isn't cut down.
        if (room > 0) call.Give("SkillRuneCurrency", std::min(room, rule[0].To<int64_t>()));
    }
    const int64_t filled = AmountIn(state, "filled");
    call.Send(Message::REGEN_SKILL_RUNE_CURRENCY,
        ValueMap{{"SkillRuneCurrency_LastUpdated", filled}, {"next_month", filled + RegenerationTime(call)}});
}

// ---- For developers

enum class DebugKind { Belts = 1, BuffRunes, SkillRunes };
// Numbers outside the range are pulled to the nearest kind, so 0 means belts and 9 means skill
// runes.
DebugKind KindOf(const Call& call) { return DebugKind(std::clamp(int(call.Int("br_type")), 1, 3)); }

// "ids" has texts such as "Rune_Plain:3"; without it, one of the first kind.
template <Message kType>
void DebugAdd(Call& call)
{
    const bool isSkill = kType == Message::DEBUG_ADD_SKILL_RUNE;
    ValueList asked;
    if (isSkill) asked = {call.Text("id") + ":" + std::to_string(std::max<int64_t>(1, call.Int("number")))};
    else if (const Value ids = call.Json("ids"); ids.IsList()) asked = ids.List();
    else asked = {call.content.Table("BuffRuneGenerator")[size_t(0)]["ID"]};
    StampChange(call);
    ValueList made;
    for (const Value& text : asked) {
        const Portion portion(text.Text());
        // At most 1000 of each text are made. What is made depends on the generator's ID, not on
        // kType; an unknown ID gives an empty Value, which is skipped.
        for (int64_t i = 0; i < std::min<int64_t>(portion.amount, 1000); ++i)
            if (const Value item = GiveBeltOrRune(call, portion.item)) made.push_back(item);
    }
    call.Send(kType, ValueMap{{kType == Message::DEBUG_ADD_BELT ? "belts" : isSkill ? "skill_runes" : "runes", made}});
}

void DebugAddWithEffect(Call& call)
{
    StampChange(call);
    const Value rune = GiveBeltOrRune(call, call.Text("generator_id"));
    if (rune) rune.Set("SecEffIDs", ValueList{call.Text("second_eff")});
    call.Send(Message::DEBUG_ADD_BUFF_RUNE_WITH_SECOND_EFF, rune);
}

void DebugEquipBelt(Call& call)
{
    StampChange(call);
    for (const Value& worn : Belts(call).List())
        if (worn["SuperstarID"].Text() == call.Text("ss_id")) worn.Set("SuperstarID", "");
    // Stands in for a generator's row, with the wanted rarity as its one choice. Having no Group
    // or Bonus column, it gives a belt without groups and with the bonus "NONE".
    const Value belt = MakeBelt(call, ValueMap{{"ID", "Belt_Plain"}, {"Rarity", ValueList{call.Text("rarity")}}});
    belt.Set("SuperstarID", call.Text("ss_id"));
    Belts(call).List().push_back(belt);
    call.Send(Message::DEBUG_ADD_BELT_TO_SS, belt);
}

template <Message kType>
void DebugPlaces(Call& call)
{
    StampChange(call);
    const DebugKind kind = KindOf(call);
    // Buff and skill runes share rune_ext, so both kinds change the same number. It is set
    // outright, and room bought before is overwritten.
    call.player["belts"].Set(kind == DebugKind::Belts ? "belt_ext" : "rune_ext", kType == Message::DEBUG_EXTEND_INVENTORY_SLOT ? 9999 : 0);
    call.Send(kType, ValueMap{{"br_type", int(kind)}});
}

void DebugRemoveAll(Call& call)
{
    StampChange(call);
    const DebugKind kind = KindOf(call);
    if (kind == DebugKind::Belts) Belts(call).List().clear();
    else Runes(call).List().RemoveIf([&](const Value& rune) { return IsSkill(rune) == (kind == DebugKind::SkillRunes); });
    // With the belts gone, no rune may still name one, or FindBelt would throw for it later.
    for (const Value& rune : Runes(call).List())
        if (kind == DebugKind::Belts) rune.Set("BeltID", "");
    const auto isKept = [&](const Value& id) { return Runes(call).List().Any([&](const Value& rune) { return rune["ID"] == id; }); };
    // With runes gone, the places that name them are emptied, for EquipRune looks up the rune in a
    // taken place and would throw. Locked places stay locked.
    for (const Value& belt : Belts(call).List())
        for (const auto& [slot, rune] : belt["Slots"].Map())
            if (rune.Text() != "Locked" && !isKept(rune)) belt["Slots"].Set(slot, "");
    call.Send(Message::DEBUG_REMOVE_ALL_BELTS_OR_RUNES, ValueMap{{"br_type", int(kind)}});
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
    {"POST lk_belt_rune/debug_add_belt/", DebugAdd<Message::DEBUG_ADD_BELT>},
    {"POST lk_belt_rune/debug_add_rune_buff/", DebugAdd<Message::DEBUG_ADD_BUFF_RUNE>},
    {"POST lk_belt_rune/debug_add_rune_skill/", DebugAdd<Message::DEBUG_ADD_SKILL_RUNE>},
    {"POST lk_belt_rune/debug_add_rune_seceff/", DebugAddWithEffect},
    {"POST lk_belt_rune/debug_equip_belt/", DebugEquipBelt},
    {"POST lk_belt_rune/debug_extend_inventory/", DebugPlaces<Message::DEBUG_EXTEND_INVENTORY_SLOT>},
    {"POST lk_belt_rune/debug_reset_inventory_slot/", DebugPlaces<Message::DEBUG_RESET_INVENTORY_SLOT>},
    {"POST lk_belt_rune/debug_remove_belt_rune/", DebugRemoveAll},
};

} // namespace

// Registers the table while statics are being set up, without a call from elsewhere. It must stand
// below kAnswers, since statics in one file are initialised from top to bottom.
static const bool s_added = AddAnswers(kAnswers);

// Hands the belt of one superstar to another without a price. The old ID must not be empty, since
// belts that nobody wears have an empty SuperstarID and would all match. With no match there is no
// stamp.
void KeepBeltOnSuperstar(Call& call, const std::string& before, const std::string& now)
{
    for (const Value& belt : Belts(call).List()) {
        if (belt["SuperstarID"].Text() != before) continue;
        StampChange(call);
        belt.Set("SuperstarID", now);
    }
}

// Sends the same stamp as old and new, which says that nothing has changed. StampChange then finds
// this message and does nothing, so any change in the same reply must come before it.
void TellLastChangeOfBelts(Call& call)
{
    const Value& belts = call.player["belts"];
    const Value news = StampOf(belts);
    news.Set("PreviousLastUpdated", belts["changed"]);
    call.Send(Message::BELT_RUNE_LAST_UPDATE_TIME, news);
}

// Looks for the ID among belts, then buff runes, then skill runes, and takes the first match. An
// unknown ID returns an empty Value without a stamp. Room isn't checked here; callers who care ask
// HasRoomFor.
Value GiveBeltOrRune(Call& call, const std::string& generator)
{
    if (const Value row = call.content.Row("BeltGenerator", generator)) {
        StampChange(call);
        const Value belt = MakeBelt(call, row);
        Belts(call).List().push_back(belt);
        return belt;
    }
    const Value buff = call.content.Row("BuffRuneGenerator", generator);
    if (!buff && !call.content.Row("SkillRunes", generator)) return {};
    StampChange(call);
    const Value rune = buff ? MakeBuffRune(call, buff) : MakeRune(call, generator, kSkillRune);
    Runes(call).List().push_back(rune);
    return rune;
}

static bool IsBelt(const Value& equipment) { return AmountIn(equipment, "Type") == 1; }

// With a limit of 200 and 10 places bought, the 210th belt still fits and the 211th doesn't. Buff
// runes are counted without the skill runes, which take no room and so always fit.
bool HasRoomFor(const Call& call, const Value& equipment)
{
    const bool isBelt = IsBelt(equipment);
    const Value limit = call.content.Row("MiscParams", isBelt ? "BeltLimit" : "RuneLimit");
    constexpr int64_t kUsual = 200;
    const int64_t room = (limit ? limit["Value"].To<int64_t>() : kUsual) + AmountIn(call.player["belts"], isBelt ? "belt_ext" : "rune_ext");
    if (isBelt) return Belts(call).Count() < room;
    return IsSkill(equipment) || std::ranges::count_if(Runes(call).List(), [](const Value& rune) { return !IsSkill(rune); }) < room;
}

// Stores equipment that exists already, with its ID unchanged and without asking for room.
void KeepBeltOrRune(Call& call, const Value& equipment)
{
    StampChange(call);
    (IsBelt(equipment) ? Belts(call) : Runes(call)).List().push_back(equipment);
}

// Pays the selling price but takes nothing off the lists and sets no stamp, so it suits equipment
// that was not stored. Skill runes bring nothing, as in DustRunes.
void SellBeltOrRune(Call& call, const Value& equipment)
{
    if (IsBelt(equipment)) call.Give("StrapCurrency", PriceOfBelt(call, equipment, "SellPrice"));
    else if (!IsSkill(equipment)) call.Give("BuffRuneCurrency", PriceOfRune(call, equipment, "SellPrice"));
}
