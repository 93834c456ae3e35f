// What a regular does for his superstars.
#include "tests/weeks/Regular.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/battle/Fighter.h"
#include "localserver/people/Lineup.h"
#include "localserver/Roster.h"

#include <algorithm>

int Regular::TalentOf(const Value& superstar) const { return FighterOf(Plain(), superstar).talent; }
bool Regular::IsFemale(const Value& superstar) const
{
    return AmountIn(m_content.Row("SSGroup", RowOf(Plain(), superstar)["E8"].Text()), "Gt") != 0;
}

std::vector<Value> Regular::ByTalent() const
{
    std::vector<std::pair<int, Value>> order;
    for (const Value& superstar : m_player["superstars"].List()) order.emplace_back(-TalentOf(superstar), superstar);
    std::ranges::stable_sort(order, {}, &std::pair<int, Value>::first);
    std::vector<Value> all;
    for (const auto& [talent, superstar] : order) all.push_back(superstar);
    return all;
}

void Regular::Recruit()
{
    for (const auto& [poster, amount] : ValueMap(m_player["posters"].Map()))
        if (amount.To<int64_t>() > 0) Ask("lk_superstars/superstar/recruit/", {{"poster_id", std::string(poster)}});
    for (const auto& [shard, amount] : ValueMap(m_player["shards"].Map()))
        if (amount.To<int64_t>() >= 20)
            Ask("lk_superstars/superstar/shard/recruit/", {{"ss_group_id", ReplaceAll(std::string(shard), "Shard_", "SS_")}});
}

bool Regular::HasMoreToLearn(const Value& superstar) const
{
    const Value row = RowOf(Plain(), superstar);
    return LevelOf(Plain(), superstar) < row["A7"].To<int>() || row["A0"] != row["E5"] || row["E9"].Text() != "Gold";
}

// Whom the road waits for; then the best three women and men who can still grow, the weaker of both first. The others get what these
// cannot use.
void Regular::TrainTeam()
{
    m_dry.clear();
    const std::vector<Value> all = ByTalent();
    for (const Value& superstar : all)
        if (superstar["UniqueID"] == m_asked) Train(superstar);
    std::vector<Value> sides[2];
    for (const Value& superstar : all)
        if (std::vector<Value>& side = sides[IsFemale(superstar)]; side.size() < 3 && HasMoreToLearn(superstar)) side.push_back(superstar);
    m_learners = sides[0];
    m_learners.insert(m_learners.end(), sides[1].begin(), sides[1].end());
    for (size_t place = 0; place < 3; ++place) {
        std::vector<Value> pair;
        for (const std::vector<Value>& side : sides)
            if (place < side.size()) pair.push_back(side[place]);
        std::ranges::stable_sort(pair, {}, [&](const Value& superstar) { return TalentOf(superstar); });
        for (const Value& superstar : pair) Train(superstar);
    }
    constexpr int64_t kForTheBest = 40'000;
    for (const Value& superstar : all)
        if (!m_hasFavourites && Has("SoftCurrency") > kForTheBest) Train(superstar);
    Dress(all);
}

void Regular::RaiseLevel(const Value& superstar)
{
    const Value row = RowOf(Plain(), superstar);
    const int before = LevelOf(Plain(), superstar);
    while (LevelOf(Plain(), superstar) < row["A7"].To<int>() &&
           !Ask("lk_superstars/superstar/level_up/", {{"wrestler_id", row["ID"]}, {"multi_levels", 1}}).empty()) {}
    m_levels += LevelOf(Plain(), superstar) - before;
}

// Levels, then moves, then a step up, as long as there is something to pay them with.
void Regular::Train(const Value& superstar)
{
    for (;;) {
        RaiseLevel(superstar);
        const Value row = RowOf(Plain(), superstar);
        if (LevelOf(Plain(), superstar) < row["A7"].To<int>() || !TrainMoves(superstar)) return;
        if (Ask("lk_superstars/superstar/evo/", {{"wrestler_id", row["ID"]}, {"shards", ValueMap()}}).empty()) return;
        ++m_steps;
    }
}

// True when all of them stand at the top.
bool Regular::TrainMoves(const Value& superstar)
{
    const BattleServer::Tables tables(m_content, 0);
    const Value row = RowOf(Plain(), superstar);
    const std::string stars = row["A0"].To<std::string>();
    const int cap = int(tables.Tunable("AbilityLevelCapFor" + stars + "Star" + row["E9"].Text(), 1));
    bool isAtTop = true;
    for (const Value& card : superstar["InnateCards"].List()) {
        const std::string color = m_content.Row("Ability", card["ID"].Text())["B1"].Text();
        for (int level; (level = BattleServer::Move::LevelFor(tables, int(AmountIn(card, "Xp")), std::stoi(stars))) < cap;) {
            int64_t needs = -AmountIn(card, "Xp");
            for (int step = 1; step <= level; ++step) needs += AmountIn(m_content.Row("TPTable", stars), "L" + std::to_string(step));
            const int64_t ofColor = std::min(needs, AmountIn(m_player["colors"], "TP_Color_" + color));
            if (needs - ofColor > std::max<int64_t>(0, AmountIn(superstar, "SS_TP_Pool") - 30)) m_dry.insert(color); // shards are for stars
            if (m_dry.contains(color) || Ask("lk_superstars/superstar/upgrade_move/",
                                             {{"wrestler_id", row["ID"]}, {"move_id", card["ID"]}, {"color_tp_amount", ofColor},
                                                 {"ss_tp_amount", needs - ofColor}, {"curr_level", level}})
                                             .empty()) {
                isAtTop = false;
                break;
            }
        }
    }
    return isAtTop;
}

// ---- Belts and flags

static int ValueOfBelt(const Value& belt) { return belt["Rarity"].Text() == "Epic" ? 3 : belt["Rarity"].Text() == "Rare" ? 2 : 1; }

void Regular::Dress(const std::vector<Value>& best)
{
    std::vector<Value> belts(m_player["belts"]["belts"].List().begin(), m_player["belts"]["belts"].List().end());
    std::ranges::stable_sort(belts, std::greater(), ValueOfBelt);
    for (size_t place = 0; place < std::min({best.size(), belts.size(), size_t(6)}); ++place) {
        const Value belt = belts[place];
        const std::string group = RowOf(Plain(), best[place])["E8"].Text();
        if (belt["SuperstarID"].Text().empty()) Ask("lk_belt_rune/equip_belt/", {{"belt_id", belt["ID"]}, {"ss_id", group}});
        Ask("lk_belt_rune/unlock_belt_slot/", {{"belt_id", belt["ID"]}});
        for (const Value& rune : ValueList(m_player["belts"]["runes"].List())) {
            if (!rune["BeltID"].Text().empty() || !rune.Contains("SlotID")) continue;
            const Value* slot = belt["Slots"].Find(rune["SlotID"].Text());
            if (slot && slot->Text().empty()) Ask("lk_belt_rune/equip_rune/", {{"rune_id", rune["ID"]}, {"belt_id", belt["ID"]}});
        }
    }
    for (const Value& rune : ValueList(m_player["belts"]["runes"].List()))
        if (!rune["BeltID"].Text().empty()) Ask("lk_belt_rune/upgrade_rune/", {{"rune_id", rune["ID"]}});
    ValueList spare; // he sells what nobody wears, and what bears no plate
    for (size_t place = 12; place < belts.size(); ++place)
        if (const std::string slots = Json::Write(belts[place]["Slots"]);
            belts[place]["SuperstarID"].Text().empty() && slots.find("rune") == slots.npos)
            spare.push_back(belts[place]["ID"]);
    if (!spare.empty()) Ask("lk_belt_rune/dust_belt/", {{"belt_ids", spare}});
}

// With coins that training leaves.
void Regular::RaiseFlags()
{
    constexpr int64_t kForTraining = 15'000;
    for (const Value& slot : m_content.Table("FlagSlots").List())
        if (slot["ETy"].Text() == "PVE" && slot["DTy"].Text() == "Permanent" && Has("SoftCurrency") > kForTraining)
            Ask("flag/purchase_slot/", {{"slot_id", slot["ID"]}});
    for (const Value& row : m_content.Table("Flags").List()) {
        if (row["ETy"].Text() != "PVE" || row["DTy"].Text() != "Permanent") continue;
        if (Has("SoftCurrency") < kForTraining + AmountIn(Value(ValueMap{{"0", row["Cost"][0]}}), "0")) continue;
        const Value* own = m_player["flags"].Find(row["ID"].Text());
        if (!own) Ask("flag/purchase/", {{"flag_id", row["ID"]}, {"level", row["Level"]}});
        else if (AmountIn(*own, "Level") < AmountIn(row, "Level"))
            Ask("flag/upgrade/", {{"flag_id", row["ID"]}, {"to_level", row["Level"]}});
    }
    const ValueList slots = m_player["flag_slots"].List();
    size_t place = 0;
    for (const auto& [id, flag] : ValueMap(m_player["flags"].Map()))
        if (place < slots.size() && slots[place]["equip"].To<std::string>().empty())
            Ask("flag/equip/", {{"flag_id", std::string(id)}, {"slot_id", slots[place++]["slot_id"]}});
}

// A plate's strength grows evenly with its level.
ValueMap Regular::Equipment(const Value& team) const
{
    ValueList boosts;
    for (const Value& slot : m_player["flag_slots"].List())
        for (const Value& row : m_content.Table("Flags").List())
            if (row["ID"].Text() == slot["equip"].To<std::string>() && row["Level"] == m_player["flags"][row["ID"].Text()]["Level"])
                boosts.AddAll(row["Boost"].List());
    const Value worn = ValueMap();
    for (const Value& superstar : team.List()) {
        const std::string group = m_content.Row("Wrestler", superstar["ID"].Text())["E8"].Text();
        std::string plates;
        for (const Value& rune : m_player["belts"]["runes"].List()) {
            if (rune["BeltID"].Text().empty() || !rune.Contains("PriEffID")) continue;
            const auto isWorn = [&](const Value& belt) { return belt["ID"] == rune["BeltID"] && belt["SuperstarID"].Text() == group; };
            if (!m_player["belts"]["belts"].List().Any(isWorn)) continue;
            const Value effect = m_content.Row("BuffRuneEffects", rune["PriEffID"].Text());
            const auto at = [&](const char* column) { return std::stod(Split(effect[column].Text(), ',')[rune["Star"].To<size_t>() - 1]); };
            const double level = (rune["Level"].To<double>() - 1) / 14;
            plates += "0," + rune["PriEffID"].Text() + "," + std::to_string(at("PMinVal1") * (1 - level) + at("PMaxVal1") * level) + ";";
        }
        worn.Set(superstar["ID"].Text(), plates);
    }
    return {{"playerFlagBoostIDList", boosts}, {"currentBeltRuneBuffDict", worn}};
}
