#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Content.h"

#include <algorithm>
#include <stdexcept>

// What players do with their superstars. Requests name them by their short ids, replies by their long ones.
namespace {

constexpr int kNotEnough = -2090, kOutOfStep = -2095;

std::string LongId(const Call& call, const std::string& id)
{
    Value pair = call.content.Row("WrestlerMapSTL", id);
    return pair ? pair["Long"].Text() : id;
}

// The row of a record's rung.
Value RowOf(const Call& call, const Value& record)
{
    return call.content.Row("Wrestler", call.content.Row("WrestlerMapLTS", record["ID"].Text())["Short"].Text());
}

Value Owned(const Call& call, const std::string& id)
{
    std::string wanted = LongId(call, id);
    for (const Value& superstar : call.player["superstars"].List())
        if (superstar["ID"].Text() == wanted) return superstar;
    throw std::runtime_error("The player has no superstar " + id);
}

Value Number(const Value& row, const char* column, int otherwise = 0)
{
    const Value* value = row.Find(column);
    return value ? *value : Value(otherwise);
}

std::vector<int64_t> XpOfLevels(const Call& call)
{
    std::vector<int64_t> levels;
    for (const Value& level : call.content.Table("XPTables").List()) levels.push_back(level["Superstar"].To<int64_t>());
    return levels;
}

void LevelUp(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    std::vector<int64_t> levels = XpOfLevels(call);
    int64_t xp = superstar["Xp"].To<int64_t>();
    int highest = RowOf(call, superstar)["A7"].To<int>();
    int level = int(std::upper_bound(levels.begin(), levels.end(), xp) - levels.begin());
    int steps = int(std::max<int64_t>(1, call.Int("multi_levels")));
    int64_t coins = call.player["currencies"]["SoftCurrency"].To<int64_t>();
    if (call.Text("max_level") == "True")
        for (steps = 1; level + steps < highest && levels[size_t(level + steps)] - xp <= coins;) ++steps;
    int target = std::min(level + steps, highest);
    if (target <= level || !call.Pay("SoftCurrency", levels[size_t(target - 1)] - xp)) return call.Refuse(7000, kNotEnough);
    superstar.Set("Xp", levels[size_t(target - 1)]);
    call.Send(7000, ValueMap{{"ID", superstar["ID"]}, {"Xp", superstar["Xp"]}, {"CurrentHP", superstar["CurrentHP"]}});
}

// Puts the superstar on another rung of its group.
void Climb(const Call& call, const Value& superstar, int stars, const std::string& tier)
{
    std::string group = RowOf(call, superstar)["E8"].Text();
    std::string row = group + std::to_string(stars) + tier[0];
    if (!call.content.Row("Wrestler", row)) throw std::runtime_error("There is no rung " + row);
    superstar.Set("ID", LongId(call, row));
    superstar.Set("CurrentHP", call.content.Row("Wrestler", row)["B1"]);
}

void Evolve(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id")), row = RowOf(call, superstar),
          price = call.content.Row("EvoTable", row["E6"].Text());
    int stars = row["A0"].To<int>();
    std::string tier = row["E9"].Text(), next = tier == "Bronze" ? "Silver" : tier == "Silver" ? "Gold" : "Bronze";
    int nextStars = stars + (tier == "Gold");
    auto lower = [](std::string text) { return text[0] |= 0x20, text; };
    std::string cost = "EvoCost_r" + std::to_string(stars) + "_" + lower(tier) + "_to_r" + std::to_string(nextStars) + "_" + lower(next) +
                       "_in_SoftCurrency";
    bool paid = call.Pay("SoftCurrency", call.content.Row("EvoParams", cost)["Value"].To<int64_t>());
    for (const char* slot : {"Main_1", "Secondary_1"})
        paid = paid && call.Pay(price[std::string(slot) + "_TokenType"].Text(), price[std::string(slot) + "_Amount"].To<int64_t>());
    if (!paid) return call.Refuse(7005, kNotEnough);
    Climb(call, superstar, nextStars, next);
    call.Send(7005, superstar);
}

// A new superstar looks like one that the player has, at the first level of its row.
Value NewSuperstar(Call& call, const std::string& row)
{
    const Value& superstars = call.player["superstars"];
    Value table = call.content.Row("Wrestler", row);
    if (!table) throw std::runtime_error("There is no superstar " + row);
    ValueList moves, loadout;
    for (int place = 0; place < 10; ++place)
        if (const Value* move = table.Find("C" + std::to_string(place))) {
            moves.push_back(ValueMap{{"ID", *move}, {"Xp", 0}});
            if (place < 2 || place == 3) loadout.push_back(*move);
        }
    while (loadout.size() < 5) loadout.push_back("");
    Value record = Json::Parse(Json::Write(superstars[0]));
    int64_t unique = 0;
    for (const Value& owned : superstars.List()) unique = std::max(unique, owned["UniqueID"].To<int64_t>());
    for (const auto& [key, value] : ValueMap{{"ID", LongId(call, row)}, {"UniqueID", unique + 1}, {"CurrentHP", table["B1"]}, {"Xp", 0},
             {"SS_TP_Pool", 0}, {"StartedRarity", table["A0"]}, {"StartedTier", table["E9"]}, {"Favorite", false}, {"InnateCards", moves},
             {"Loadout", loadout}, {"TrainerIDs", ValueList{"", "", "", "", ""}}, {"Trainers", ValueMap{}}, {"TrainingID", ""},
             {"SkinsOwned", ValueList{}}, {"SkinID", ""}})
        record.Set(key, value);
    superstars.List().push_back(record);
    return record;
}

void Recruit(Call& call)
{
    std::string poster = call.Text("poster_id"), row;
    if (!poster.empty()) {
        row = call.content.Row("Poster", poster)["WrestlerToUnlock"].Text();
        if (!call.Pay(poster, 1)) return call.Refuse(7007, kNotEnough);
    } else { // with the shards of a group
        std::string group = call.Text("ss_group_id"), shard = "Shard_" + group.substr(3);
        const Value* owned = call.player["shards"].Find(shard);
        if (!owned || owned->To<int64_t>() < 20) return call.Refuse(7007, kNotEnough);
        call.player["shards"].Set(shard, owned->To<int64_t>() - 20);
        row = group + "1B";
    }
    call.Send(7007, NewSuperstar(call, row));
}

void Fuse(Call& call)
{
    std::string poster = call.Text("poster_id");
    Value row = call.content.Row("Wrestler", call.content.Row("Poster", poster)["WrestlerToUnlock"].Text());
    for (const Value& superstar : call.player["superstars"].List()) {
        if (!row || RowOf(call, superstar)["E8"] != row["E8"]) continue;
        if (!call.Pay(poster, 1)) return call.Refuse(7011, kNotEnough);
        Climb(call, superstar, row["A0"].To<int>(), row["E9"].Text());
        return call.Send(7011, ValueMap{{"new_wrestler", superstar}});
    }
    call.Refuse(7011, kNotEnough);
}

void FillStars(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    int64_t stars = call.Int("num_hollow_to_fill"), from = superstar["StartedRarity"].To<int64_t>(), price = 0;
    for (int64_t star = from; star < from + stars; ++star) price += 10 << (star - 1);
    static const Value currencies =
        ValueMap{{"Color_Black", "StarFill_Striker"}, {"Color_Red", "StarFill_Powerhouse"}, {"Color_Blue", "StarFill_Acrobat"},
            {"Color_Green", "StarFill_Technician"}, {"Color_Yellow", "StarFill_Showboat"}, {"Color_Purple", "StarFill_Trickster"}};
    if (!call.Pay(currencies[RowOf(call, superstar)["A1"].Text()].Text(), price)) return call.Refuse(7016, kNotEnough);
    superstar.Set("StartedRarity", from + stars);
    call.Send(7016, ValueMap{{"wrestler", superstar}});
}

void UpgradeMove(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    std::string move = call.Text("move_id"), color = call.content.Row("Ability", move)["B1"].Text();
    for (const Value& card : superstar["InnateCards"].List()) {
        if (card["ID"].Text() != move) continue;
        int64_t fromColor = call.Int("color_tp_amount"), fromPool = call.Int("ss_tp_amount");
        const Value& pools = call.player["colors"];
        int64_t left = pools["TP_Color_" + color].To<int64_t>() - fromColor, pool = superstar["SS_TP_Pool"].To<int64_t>() - fromPool;
        if (left < 0 || pool < 0 || fromColor < 0 || fromPool < 0)
            return call.messages.push_back(ValueList{
                7008, kOutOfStep, ValueList{ValueMap{{"wrestler_id", superstar["ID"]}, {"ability_id", move}, {"xp", card["Xp"]}}}});
        pools.Set("TP_Color_" + color, left);
        superstar.Set("SS_TP_Pool", pool);
        card.Set("Xp", card["Xp"].To<int64_t>() + fromColor + fromPool);
        return call.Send(7008,
            ValueMap{{"wrestler_id", superstar["ID"]}, {"ability_id", move}, {"SS_TP_Pool", pool}, {"xp", card["Xp"]}, {color, left}});
    }
    call.Refuse(7008, kOutOfStep);
}

void EquipMoves(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    superstar.Set("Loadout", call.Json("move_ids"));
    call.Send(7009, ValueMap{{"ID", superstar["ID"]}, {"Loadout", superstar["Loadout"]}});
}

Value HealOne(const Call& call, const Value& superstar)
{
    superstar.Set("CurrentHP", RowOf(call, superstar)["B1"]);
    superstar.Set("HPUpdatedTime", NowSeconds());
    superstar.Set("HPInjuredTime", 0);
    return ValueMap{{"ID", superstar["ID"]}, {"CurrentHP", superstar["CurrentHP"]}, {"HPUpdatedTime", superstar["HPUpdatedTime"]},
        {"HPInjuredTime", 0}};
}

void Heal(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    if (!call.Pay("HealthPack", 1)) return call.Refuse(7006, kNotEnough);
    call.Send(7006, HealOne(call, superstar));
}

void HealMany(Call& call)
{
    ValueList ids = call.Json("wrestler_ids").List(), healed;
    if (!call.Pay("HealthPack", int64_t(ids.size()))) return call.Refuse(7012, kNotEnough);
    for (const Value& id : ids) healed.push_back(HealOne(call, Owned(call, id.Text())));
    call.Send(7012, healed);
}

// Trainers know whom they train, so whoever came or went is told too.
void SetEntourage(Call& call)
{
    Value superstar = Owned(call, call.Text("ss_id"));
    ValueList before = superstar["TrainerIDs"].List(), after, changed;
    for (const Value& id : call.Json("trainer_ids").List()) after.push_back(id.Text().empty() ? Value("") : Value(LongId(call, id.Text())));
    auto retrain = [&](const Value& id, bool join) {
        if (id.Text().empty()) return;
        Value trainer = Owned(call, id.Text());
        std::string trainees, own = superstar["ID"].Text();
        for (std::string rest = trainer["TrainingID"].Text() + ","; !rest.empty(); rest.erase(0, rest.find(',') + 1))
            if (std::string one = rest.substr(0, rest.find(',')); !one.empty() && one != own)
                trainees += (trainees.empty() ? "" : ",") + one;
        if (join) trainees += (trainees.empty() ? "" : ",") + own;
        trainer.Set("TrainingID", trainees);
        changed.push_back(ValueMap{{"ID", trainer["ID"]}, {"TrainingID", trainees}});
    };
    for (const Value& id : before)
        if (!after.Contains(id)) retrain(id, false);
    for (const Value& id : after)
        if (!before.Contains(id)) retrain(id, true);
    Value talents = ValueMap{};
    for (const Value& id : after)
        if (!id.Text().empty()) talents.Set(id.Text(), ValueMap{{"Talent", Number(RowOf(call, Owned(call, id.Text())), "E2")}});
    superstar.Set("TrainerIDs", after);
    superstar.Set("Trainers", talents);
    changed.insert(changed.begin(),
        ValueMap{{"ID", superstar["ID"]}, {"TrainerIDs", after}, {"Trainers", talents}, {"TrainingID", superstar["TrainingID"]}});
    call.Send(7021, changed);
}

void RemoveTrainees(Call& call)
{
    Value superstar = Owned(call, call.Text("ss_id"));
    ValueList changed;
    for (const Value& id : call.Json("trainee_ids").List()) {
        Value trainee = Owned(call, id.Text());
        for (Value& trainer : trainee["TrainerIDs"].List())
            if (trainer == superstar["ID"]) trainer = "";
        changed.push_back(ValueMap{{"ID", trainee["ID"]}, {"TrainerIDs", trainee["TrainerIDs"]}, {"Trainers", trainee["Trainers"]},
            {"TrainingID", trainee["TrainingID"]}});
    }
    superstar.Set("TrainingID", "");
    changed.push_back(ValueMap{{"ID", superstar["ID"]}, {"TrainingID", ""}});
    call.Send(7022, changed);
}

void SetSkin(Call& call)
{
    Owned(call, call.Text("superstar_id")).Set("SkinID", call.Text("skin_id"));
    call.Send(3500);
}

const Answer kAnswers[] = {
    {"POST lk_superstars/superstar/level_up/", LevelUp},
    {"POST lk_superstars/superstar/evo/", Evolve},
    {"POST lk_superstars/superstar/fuse/", Fuse},
    {"POST lk_superstars/superstar/recruit/", Recruit},
    {"POST lk_superstars/superstar/shard/recruit/", Recruit},
    {"POST lk_superstars/superstar/hollow/fill/", FillStars},
    {"POST lk_superstars/superstar/upgrade_move/", UpgradeMove},
    {"POST lk_superstars/superstar/assign_active_moves/", EquipMoves},
    {"POST lk_superstars/r9/superstar/heal/", Heal},
    {"POST lk_superstars/r9/superstar/heal_max/", Heal},
    {"POST lk_superstars/r9/superstar/heal_max_batch/", HealMany},
    {"POST lk_superstars/superstar/r45/update_entourage/", SetEntourage},
    {"POST lk_superstars/superstar/remove_trainees/", RemoveTrainees},
    {"POST lk_superstars/superstar/get_mentor_stats/", R"([49010, 0, {}])"},
    {"POST lk_skins/set_skin/", SetSkin},
};

} // namespace

extern const Answers kSuperstarAnswers = kAnswers;
