#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/Moments.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <array>
#include <stdexcept>

// What players do with their superstars. Requests name them by their short ids, replies by their long ones.
namespace {

// The columns of the table "Wrestler" that are used here.
constexpr const char *kStars = "A0", *kClass = "A1", *kHighestLevel = "A7", *kHighestHealth = "B1", *kTalent = "E2", *kContract = "A9",
                     *kRecovery = "E4", *kEvolutionPrice = "E6", *kGroup = "E8", *kTier = "E9";
// Those of the table "SSGroup".
constexpr const char *kShardTarget = "D3", *kShard = "D4";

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
        while (level + steps < highest && levels[size_t(level) + size_t(steps)] - xp <= coins) ++steps;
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

// Shards that others give for a step: by their short ids. What they are worth depends on how famous they are.
struct GivenShards {
    explicit GivenShards(const Call& call)
    {
        const Value wanted = call.Json("shards");
        if (!wanted.IsMap()) return;
        for (const auto& [id, amount] : wanted.Map()) {
            const Value giver = Owned(call, id);
            const Value fame =
                call.content.Row("WrestlerTier", call.content.Row("SSGroup", RowOf(call, giver)[kGroup].Text())["B6"].Text());
            const int64_t given = amount.To<int64_t>(), rate = fame["A2"].To<int64_t>();
            isThere = isThere && given > 0 && rate > 0 && given <= giver["SS_TP_Pool"].To<int64_t>();
            if (!isThere) return;
            givers.emplace_back(giver, given);
            worth += double(given) / double(rate);
        }
    }
    void Take() const
    {
        for (const auto& [giver, given] : givers) AddTo(giver, "SS_TP_Pool", -given);
    }

    std::vector<std::pair<Value, int64_t>> givers;
    double worth = 0; // in those of the one who gets them
    bool isThere = true;
};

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
    const GivenShards given(call);
    const int64_t left = superstar["SS_TP_Pool"].To<int64_t>() + int64_t(given.worth + 1e-6) - AmountIn(tokens, "Shard_Amount");
    if (!given.isThere || left < 0 || !call.Pay(price)) return call.Refuse(Message::EVO_WRESTLER, Refusal::INSUFFICIENTFUNDS);
    given.Take();
    superstar.Set("SS_TP_Pool", left);
    Climb(call, superstar, nextStars, nextTier);
    call.Send(Message::EVO_WRESTLER, superstar);
    RaiseMomentPosters(call);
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

int64_t FusePrice(const Call& call, const std::string& kind, int stars, const std::string& tier)
{
    return call.content.Row("EvoParams", kind + std::to_string(stars) + "_" + ToLower(tier))["Value"].To<int64_t>();
}

// Where the shards of a group lead, and how many it takes.
struct ShardTarget {
    ShardTarget(const Call& call, const std::string& group)
    {
        const Value row = call.content.Row("SSGroup", group);
        const int rung = row[kShardTarget].To<int>();
        stars = rung / 3 + 1;
        tier = std::array{"Bronze", "Silver", "Gold"}[size_t(rung % 3)];
        shard = row[kShard].Text();
        price = std::stoll(Split(call.content.Row("MiscParams", "ShardAmountToRecruitSS")["Value"].Text(), ',')[size_t(rung)]);
    }

    int stars;
    std::string tier, shard;
    int64_t price;
};

void Recruit(Call& call)
{
    const std::string poster = call.Text("poster_id");
    if (!poster.empty()) {
        if (!call.Pay(poster, 1)) return call.Refuse(Message::RECRUIT_WRESTLER, Refusal::INSUFFICIENTFUNDS);
        return call.Send(Message::RECRUIT_WRESTLER, NewSuperstar(call, call.content.Row("Poster", poster)["WrestlerToUnlock"].Text()));
    }
    const std::string group = call.Text("ss_group_id");
    const ShardTarget target(call, group);
    if (AmountIn(call.player["shards"], target.shard) < target.price)
        return call.Refuse(Message::RECRUIT_WRESTLER, Refusal::INSUFFICIENTFUNDS);
    const int64_t left = AddTo(call.player["shards"], target.shard, -target.price);
    const Value recruit = NewSuperstar(call, group + std::to_string(target.stars) + target.tier[0]);
    recruit.Set("SS_TP_Pool", left); // from now on the superstar keeps them
    call.Send(Message::RECRUIT_WRESTLER, recruit);
}

// Brings one that is owned to where a newcomer would stand.
void FuseByShards(Call& call)
{
    const std::string group = call.Text("ss_group_id");
    const ShardTarget target(call, group);
    for (const Value& superstar : call.player["superstars"].List()) {
        const Value row = RowOf(call, superstar);
        if (row[kGroup].Text() != group) continue;
        if (superstar["SS_TP_Pool"].To<int64_t>() < target.price ||
            !call.Pay("SoftCurrency", FusePrice(call, "Shard_FuseUpCost_r", target.stars, target.tier)))
            return call.Refuse(Message::FUSE_WRESTLER, Refusal::INSUFFICIENTFUNDS);
        AddTo(superstar, "SS_TP_Pool", -target.price);
        superstar.Set("StartedRarity", std::max(target.stars, superstar["StartedRarity"].To<int>()));
        Climb(call, superstar, target.stars, target.tier);
        call.Send(Message::FUSE_WRESTLER, ValueMap{{"new_wrestler", superstar}});
        return RaiseMomentPosters(call);
    }
    call.Refuse(Message::FUSE_WRESTLER, Refusal::INSUFFICIENTFUNDS);
}

void Fuse(Call& call)
{
    std::string poster = call.Text("poster_id");
    Value row = call.content.Row("Wrestler", call.content.Row("Poster", poster)["WrestlerToUnlock"].Text());
    for (const Value& superstar : call.player["superstars"].List()) {
        if (!row || RowOf(call, superstar)[kGroup] != row[kGroup]) continue;
        const int64_t coins = FusePrice(call, "FuseUpCost_r", row[kStars].To<int>(), row[kTier].Text());
        if (!call.Pay({Portion(poster, 1), Portion("SoftCurrency", coins)}))
            return call.Refuse(Message::FUSE_WRESTLER, Refusal::INSUFFICIENTFUNDS);
        Climb(call, superstar, row[kStars].To<int>(), row[kTier].Text());
        call.Send(Message::FUSE_WRESTLER, ValueMap{{"new_wrestler", superstar}});
        return RaiseMomentPosters(call);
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
        // Whoever asks for a level that the move has already would pay for it twice.
        const bool isInStep = BattleServer::Move::LevelFor(BattleServer::Tables(call.content, 0), card["Xp"].To<int>(),
                                  RowOf(call, superstar)[kStars].To<int>()) == call.Int("curr_level");
        if (left < 0 || pool < 0 || fromColor < 0 || fromPool < 0 || !isInStep)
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

int LevelOf(const Call& call, const Value& superstar)
{
    const std::vector<int64_t> levels = XpOfLevels(call);
    return int(std::upper_bound(levels.begin(), levels.end(), superstar["Xp"].To<int64_t>()) - levels.begin());
}

int64_t Rule(const Call& call, const std::string& name) { return std::stoll(call.content.Row("MiscParams", name)["Value"].Text()); }

// As the game counts it: those who were hurt recover by themselves.
class Health {
public:
    Health(const Call& call, const Value& superstar) : m_call(call), m_superstar(superstar)
    {
        const Value row = RowOf(call, superstar), fighter = Json::Parse(Json::Write(superstar));
        fighter.Set("ID", row["ID"]);
        fighter.Set("Level", LevelOf(call, superstar));
        full = BattleServer::Fighter::Read(BattleServer::Tables(call.content, 0), fighter, {}).ownMaximum;
        const double rate = row[kRecovery].To<double>() * double(full) / row[kHighestHealth].To<double>();
        const int64_t changed = superstar["HPUpdatedTime"].To<int64_t>(), hurt = superstar["HPInjuredTime"].To<int64_t>();
        now = changed == 0 ? full : superstar["CurrentHP"].To<int64_t>() + int64_t(rate * double(NowSeconds() - changed));
        if (hurt) {
            const int64_t well = hurt + 60 * Rule(call, "InjuryTimeInMin_" + row[kStars].To<std::string>() + "Star");
            now = NowSeconds() < well ? 0 : std::max<int64_t>(1, int64_t(rate * double(NowSeconds() - well)));
        }
        now = std::min(now, full);
    }

    // How many packs it takes to the top.
    int64_t Packs() const
    {
        const int64_t heals = Rule(m_call, "HealthPackHealAmount"), missing = full - now + (now == 0);
        if (now >= full) return 0;
        return (missing + heals - 1) / heals + (now == 0 ? Rule(m_call, "HealthPackRemoveInjuryCost") : 0);
    }
    Value Heal(int64_t packs) const
    {
        const int64_t health = packs >= Packs() ? full : now + packs * Rule(m_call, "HealthPackHealAmount");
        m_superstar.Set("CurrentHP", std::min(health, full));
        m_superstar.Set("HPUpdatedTime", health >= full ? 0 : NowSeconds());
        m_superstar.Set("HPInjuredTime", 0);
        return ValueMap{{"ID", m_superstar["ID"]}, {"CurrentHP", m_superstar["CurrentHP"]}, {"HPUpdatedTime", m_superstar["HPUpdatedTime"]},
            {"HPInjuredTime", 0}};
    }

    int64_t full = 0, now = 0;

private:
    const Call& m_call;
    const Value& m_superstar;
};

void Heal(Call& call, int64_t mostPacks)
{
    const Value superstar = Owned(call, call.Text("wrestler_id"));
    const Health health(call, superstar);
    const int64_t packs = std::min({health.Packs(), mostPacks, std::max<int64_t>(1, call.BalanceOf("HealthPack"))});
    if (!call.Pay("HealthPack", packs)) return call.Refuse(Message::HEAL_WRESTLER, Refusal::INSUFFICIENTFUNDS);
    call.Send(Message::HEAL_WRESTLER, health.Heal(packs));
}

void HealMany(Call& call)
{
    const ValueList ids = call.Json("wrestler_ids").List();
    ValueList healed;
    int64_t packs = 0;
    for (const Value& id : ids) packs += Health(call, Owned(call, id.Text())).Packs();
    if (!call.Pay("HealthPack", packs)) return call.Refuse(Message::HEAL_WRESTLER_BATCH, Refusal::INSUFFICIENTFUNDS);
    for (const Value& id : ids) {
        const Value superstar = Owned(call, id.Text());
        const Health health(call, superstar);
        healed.push_back(health.Heal(health.Packs()));
    }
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

// For whoever leaves an entourage.
int64_t ContractPrice(const Call& call, const std::string& trainer)
{
    return Portion(RowOf(call, Owned(call, trainer))[kContract].Text()).amount;
}

// The reply also carries every trainer who came or went. An empty id is an empty slot.
void SetEntourage(Call& call)
{
    const Value superstar = Owned(call, call.Text("ss_id"));
    const std::string trainee = superstar["ID"].Text();
    const ValueList before = superstar["TrainerIDs"].List();
    ValueList after, changed;
    for (const Value& id : call.Json("trainer_ids").List()) after.push_back(LongId(call, id.Text()));
    int64_t price = 0;
    for (const Value& id : before)
        if (!id.Text().empty() && !after.Contains(id)) price += ContractPrice(call, id.Text());
    if (!call.Pay("SoftCurrency", price)) return call.Refuse(Message::UPDATE_ENTOURAGE, Refusal::INSUFFICIENTFUNDS);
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
    const Value superstar = Owned(call, call.Text("ss_id"));
    const ValueList leaving = call.Json("trainee_ids").List();
    if (!call.Pay("SoftCurrency", ContractPrice(call, superstar["ID"].Text()) * int64_t(leaving.size())))
        return call.Refuse(Message::REMOVE_TRAINEE, Refusal::INSUFFICIENTFUNDS);
    ValueList changed;
    for (const Value& id : leaving) {
        const Value trainee = Owned(call, id.Text());
        for (Value& trainer : trainee["TrainerIDs"].List())
            if (trainer == superstar["ID"]) trainer = "";
        changed.push_back(ValueMap{{"ID", trainee["ID"]}, {"TrainerIDs", trainee["TrainerIDs"]}, {"Trainers", trainee["Trainers"]},
            {"TrainingID", trainee["TrainingID"]}});
        ChangeTraining(superstar, trainee["ID"].Text(), Training::Ends);
    }
    changed.push_back(ValueMap{{"ID", superstar["ID"]}, {"TrainingID", superstar["TrainingID"]}});
    call.Send(Message::REMOVE_TRAINEE, changed);
}

// One that the player has already costs nothing more.
void BuySkin(Call& call)
{
    const Value skin = call.content.Row("Skins", call.Text("item_id"));
    if (!skin) return call.Refuse(Message::PURCHASE_ITEM, Refusal::INVALIDINPUT);
    const Value id = skin["SkinID"];
    if (!call.player["skins"].List().Contains(id)) {
        if (!call.Pay({Portion(skin["Cost"].Text())})) return call.Refuse(Message::PURCHASE_ITEM, Refusal::INSUFFICIENTFUNDS);
        call.player["skins"].List().push_back(id);
        for (const Value& superstar : call.player["superstars"].List())
            if (RowOf(call, superstar)[kGroup] == skin["SSGroupID"]) superstar["SkinsOwned"].List().push_back(id);
        call.Tell("Skins", id.Text(), 1, 1);
    }
    call.Send(Message::PURCHASE_ITEM);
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
    {"POST lk_superstars/superstar/shard/fuse/", FuseByShards},
    {"POST lk_superstars/superstar/recruit/", Recruit},
    {"POST lk_superstars/superstar/shard/recruit/", Recruit},
    {"POST lk_superstars/superstar/hollow/fill/", FillStars},
    {"POST lk_superstars/superstar/upgrade_move/", UpgradeMove},
    {"POST lk_superstars/superstar/assign_active_moves/", EquipMoves},
    {"POST lk_superstars/r9/superstar/heal/", [](Call& call) { Heal(call, 1); }},
    {"POST lk_superstars/r9/superstar/heal_max/", [](Call& call) { Heal(call, INT64_MAX); }},
    {"POST lk_superstars/r9/superstar/heal_max_batch/", HealMany},
    {"POST lk_superstars/superstar/r45/update_entourage/", SetEntourage},
    {"POST lk_superstars/superstar/remove_trainees/", RemoveTrainees},
    {"POST lk_superstars/superstar/get_mentor_stats/", "[49010, 0, {}]"},
    {"POST lk_skins/set_skin/", SetSkin},
    {"POST lk_inventory/purchase_item/", BuySkin},
};

} // namespace

extern const Answers kSuperstarAnswers = kAnswers;
