#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <stdexcept>

// What players do with their superstars. Requests name them by their short ids, replies by their long ones.
namespace {

constexpr int kShardsToRecruit = 20;

// The columns of the table "Wrestler" that are used here.
constexpr const char *kStars = "A0", *kClass = "A1", *kHighestLevel = "A7", *kHighestHealth = "B1", *kTalent = "E2",
                     *kEvolutionPrice = "E6", *kGroup = "E8", *kTier = "E9";

std::string LongId(const Call& call, const std::string& id)
{
    Value pair = call.content.Row("WrestlerMapSTL", id);
    return pair ? pair["Long"].Text() : id;
}

// A superstar has a row for each number of stars in each tier. This is the one that it has reached.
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
    int highest = RowOf(call, superstar)[kHighestLevel].To<int>();
    int level = int(std::upper_bound(levels.begin(), levels.end(), xp) - levels.begin());
    int steps = int(std::clamp<int64_t>(call.Int("multi_levels"), 1, highest));
    int64_t coins = call.BalanceOf("SoftCurrency");
    if (call.Text("max_level") == "True") { // as far as the coins go
        steps = 1;
        while (level + steps < highest && levels[size_t(level + steps)] - xp <= coins) ++steps;
    }
    int target = std::min(level + steps, highest);
    if (target <= level || !call.Pay("SoftCurrency", levels[size_t(target - 1)] - xp))
        return call.Refuse(Message::LEVEL_UP_WRESTLER, Refusal::INSUFFICIENTFUNDS);
    superstar.Set("Xp", levels[size_t(target - 1)]);
    call.Send(
        Message::LEVEL_UP_WRESTLER, ValueMap{{"ID", superstar["ID"]}, {"Xp", superstar["Xp"]}, {"CurrentHP", superstar["CurrentHP"]}});
}

// Moves the superstar to another row of its group.
void Climb(const Call& call, const Value& superstar, int stars, const std::string& tier)
{
    std::string group = RowOf(call, superstar)[kGroup].Text();
    std::string row = group + std::to_string(stars) + tier[0];
    if (!call.content.Row("Wrestler", row)) throw std::runtime_error("There is no superstar " + row);
    superstar.Set("ID", LongId(call, row));
    superstar.Set("CurrentHP", call.content.Row("Wrestler", row)[kHighestHealth]);
}

std::string TierAfter(const std::string& tier)
{
    if (tier == "Bronze") return "Silver";
    return tier == "Silver" ? "Gold" : "Bronze";
}

// After gold comes bronze with one more star.
void Evolve(Call& call)
{
    const Value superstar = Owned(call, call.Text("wrestler_id")), row = RowOf(call, superstar);
    const std::string tier = row[kTier].Text(), nextTier = TierAfter(tier);
    const int stars = row[kStars].To<int>(), nextStars = tier == "Gold" ? stars + 1 : stars;

    const std::string coins = "EvoCost_r" + std::to_string(stars) + "_" + ToLower(tier) + "_to_r" + std::to_string(nextStars) + "_" +
                              ToLower(nextTier) + "_in_SoftCurrency";
    const Value tokens = call.content.Row("EvoTable", row[kEvolutionPrice].Text());
    List<Portion> price = {Portion("SoftCurrency", call.content.Row("EvoParams", coins)["Value"].To<int64_t>())};
    for (const std::string slot : {"Main_1", "Secondary_1"})
        price.Add({tokens[slot + "_TokenType"].Text(), tokens[slot + "_Amount"].To<int64_t>()});
    if (!call.Pay(price)) return call.Refuse(Message::EVO_WRESTLER, Refusal::INSUFFICIENTFUNDS);
    Climb(call, superstar, nextStars, nextTier);
    call.Send(Message::EVO_WRESTLER, superstar);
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
    for (const auto& [key, value] : ValueMap{{"ID", LongId(call, row)}, {"UniqueID", unique + 1}, {"CurrentHP", table[kHighestHealth]},
             {"Xp", 0}, {"SS_TP_Pool", 0}, {"StartedRarity", table[kStars]}, {"StartedTier", table[kTier]}, {"Favorite", false},
             {"InnateCards", moves}, {"Loadout", loadout}, {"TrainerIDs", ValueList{"", "", "", "", ""}}, {"Trainers", ValueMap{}},
             {"TrainingID", ""}, {"SkinsOwned", ValueList{}}, {"SkinID", ""}})
        record.Set(key, value);
    superstars.List().push_back(record);
    return record;
}

void Recruit(Call& call)
{
    std::string poster = call.Text("poster_id"), row;
    if (!poster.empty()) {
        row = call.content.Row("Poster", poster)["WrestlerToUnlock"].Text();
        if (!call.Pay(poster, 1)) return call.Refuse(Message::RECRUIT_WRESTLER, Refusal::INSUFFICIENTFUNDS);
    } else { // with the shards of a group
        std::string group = call.Text("ss_group_id"), shard = "Shard_" + group.substr(3);
        if (AmountIn(call.player["shards"], shard) < kShardsToRecruit)
            return call.Refuse(Message::RECRUIT_WRESTLER, Refusal::INSUFFICIENTFUNDS);
        AddTo(call.player["shards"], shard, -kShardsToRecruit);
        row = group + "1B";
    }
    call.Send(Message::RECRUIT_WRESTLER, NewSuperstar(call, row));
}

void Fuse(Call& call)
{
    std::string poster = call.Text("poster_id");
    Value row = call.content.Row("Wrestler", call.content.Row("Poster", poster)["WrestlerToUnlock"].Text());
    for (const Value& superstar : call.player["superstars"].List()) {
        if (!row || RowOf(call, superstar)[kGroup] != row[kGroup]) continue;
        if (!call.Pay(poster, 1)) return call.Refuse(Message::FUSE_WRESTLER, Refusal::INSUFFICIENTFUNDS);
        Climb(call, superstar, row[kStars].To<int>(), row[kTier].Text());
        return call.Send(Message::FUSE_WRESTLER, ValueMap{{"new_wrestler", superstar}});
    }
    call.Refuse(Message::FUSE_WRESTLER, Refusal::INSUFFICIENTFUNDS);
}

void FillStars(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    int64_t stars = call.Int("num_hollow_to_fill"), from = superstar["StartedRarity"].To<int64_t>(), price = 0;
    if (stars < 1 || stars > RowOf(call, superstar)[kStars].To<int64_t>() - from)
        return call.Refuse(Message::HOLLOW_STAR_FILL, Refusal::INVALIDINPUT);
    for (int64_t star = from; star < from + stars; ++star) price += 10 << (star - 1);
    static const Value currencies =
        ValueMap{{"Color_Black", "StarFill_Striker"}, {"Color_Red", "StarFill_Powerhouse"}, {"Color_Blue", "StarFill_Acrobat"},
            {"Color_Green", "StarFill_Technician"}, {"Color_Yellow", "StarFill_Showboat"}, {"Color_Purple", "StarFill_Trickster"}};
    if (!call.Pay(currencies[RowOf(call, superstar)[kClass].Text()].Text(), price))
        return call.Refuse(Message::HOLLOW_STAR_FILL, Refusal::INSUFFICIENTFUNDS);
    superstar.Set("StartedRarity", from + stars);
    call.Send(Message::HOLLOW_STAR_FILL, ValueMap{{"wrestler", superstar}});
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
            return call.Refuse(Message::UPGRADE_MOVE, Refusal::WRONGAMOUNTOFFUNDS,
                ValueList{ValueMap{{"wrestler_id", superstar["ID"]}, {"ability_id", move}, {"xp", card["Xp"]}}});
        pools.Set("TP_Color_" + color, left);
        superstar.Set("SS_TP_Pool", pool);
        AddTo(card, "Xp", fromColor + fromPool);
        return call.Send(Message::UPGRADE_MOVE,
            ValueMap{{"wrestler_id", superstar["ID"]}, {"ability_id", move}, {"SS_TP_Pool", pool}, {"xp", card["Xp"]}, {color, left}});
    }
    call.Refuse(Message::UPGRADE_MOVE, Refusal::WRONGAMOUNTOFFUNDS);
}

void EquipMoves(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    superstar.Set("Loadout", call.Json("move_ids"));
    call.Send(Message::ASSIGN_MOVES, ValueMap{{"ID", superstar["ID"]}, {"Loadout", superstar["Loadout"]}});
}

Value HealOne(const Call& call, const Value& superstar)
{
    superstar.Set("CurrentHP", RowOf(call, superstar)[kHighestHealth]);
    superstar.Set("HPUpdatedTime", NowSeconds());
    superstar.Set("HPInjuredTime", 0);
    return ValueMap{{"ID", superstar["ID"]}, {"CurrentHP", superstar["CurrentHP"]}, {"HPUpdatedTime", superstar["HPUpdatedTime"]},
        {"HPInjuredTime", 0}};
}

void Heal(Call& call)
{
    Value superstar = Owned(call, call.Text("wrestler_id"));
    if (!call.Pay("HealthPack", 1)) return call.Refuse(Message::HEAL_WRESTLER, Refusal::INSUFFICIENTFUNDS);
    call.Send(Message::HEAL_WRESTLER, HealOne(call, superstar));
}

void HealMany(Call& call)
{
    ValueList ids = call.Json("wrestler_ids").List(), healed;
    if (!call.Pay("HealthPack", int64_t(ids.size()))) return call.Refuse(Message::HEAL_WRESTLER_BATCH, Refusal::INSUFFICIENTFUNDS);
    for (const Value& id : ids) healed.push_back(HealOne(call, Owned(call, id.Text())));
    call.Send(Message::HEAL_WRESTLER_BATCH, healed);
}

enum class Training { Begins, Ends };

// A trainer lists those whom it trains, with commas between them. Answers the news for the game.
Value ChangeTraining(const Value& trainer, const std::string& trainee, Training change)
{
    List<std::string> trainees = Split(trainer["TrainingID"].Text(), ',');
    trainees.RemoveIf([&](const std::string& id) { return id.empty() || id == trainee; });
    if (change == Training::Begins) trainees.Add(trainee);
    trainer.Set("TrainingID", JoinTexts(trainees, ","));
    return ValueMap{{"ID", trainer["ID"]}, {"TrainingID", trainer["TrainingID"]}};
}

// The reply also carries every trainer who came or went. An empty id is an empty slot.
void SetEntourage(Call& call)
{
    const Value superstar = Owned(call, call.Text("ss_id"));
    const std::string trainee = superstar["ID"].Text();
    const ValueList before = superstar["TrainerIDs"].List();
    ValueList after, changed;
    for (const Value& id : call.Json("trainer_ids").List()) after.push_back(LongId(call, id.Text()));
    for (const Value& id : before)
        if (!id.Text().empty() && !after.Contains(id)) changed.push_back(ChangeTraining(Owned(call, id.Text()), trainee, Training::Ends));
    for (const Value& id : after)
        if (!id.Text().empty() && !before.Contains(id))
            changed.push_back(ChangeTraining(Owned(call, id.Text()), trainee, Training::Begins));
    Value talents = ValueMap{};
    for (const Value& id : after)
        if (!id.Text().empty()) talents.Set(id.Text(), ValueMap{{"Talent", AmountIn(RowOf(call, Owned(call, id.Text())), kTalent)}});
    superstar.Set("TrainerIDs", after);
    superstar.Set("Trainers", talents);
    changed.insert(changed.begin(),
        ValueMap{{"ID", superstar["ID"]}, {"TrainerIDs", after}, {"Trainers", talents}, {"TrainingID", superstar["TrainingID"]}});
    call.Send(Message::UPDATE_ENTOURAGE, changed);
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
    call.Send(Message::REMOVE_TRAINEE, changed);
}

void SetSkin(Call& call)
{
    Owned(call, call.Text("superstar_id")).Set("SkinID", call.Text("skin_id"));
    call.Send(Message::SET_SKIN);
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
    {"POST lk_superstars/superstar/get_mentor_stats/", "[49010, 0, {}]"},
    {"POST lk_skins/set_skin/", SetSkin},
};

} // namespace

extern const Answers kSuperstarAnswers = kAnswers;
