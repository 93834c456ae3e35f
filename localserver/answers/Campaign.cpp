#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Content.h"

// Chapters, the battles in them and what they bring.
namespace {

constexpr int kNotOver = -50002;

// The quests of a chapter in their order.
ValueList QuestsOf(const Call& call, const std::string& chapter)
{
    ValueList quests;
    Value map = call.content.Row("MapNodeTemplates", chapter);
    for (int node = 0; map && node < 30; ++node)
        if (const Value* quest = map.Find("Q" + std::to_string(node))) quests.push_back(*quest);
    return quests;
}

// A chapter opens when the one before it is done; in it, the first quest without stars is new. The one before was played last.
void Progress(Call& call)
{
    const Value& done = call.player["quests"];
    Value books = ValueMap{}, last = "";
    bool open = true;
    for (const Value& chapter : call.content.Table("Chapters").List()) {
        if (!open) break;
        Value quests = ValueMap{}, fresh = ValueList{};
        int64_t stars = 0;
        for (const Value& quest : QuestsOf(call, chapter["ID"].Text())) {
            const Value* earned = done.Find(quest.Text());
            quests.Set(quest.Text(), earned ? ValueMap{{"stars", *earned}} : ValueMap{});
            if (earned) {
                stars += earned->To<int64_t>();
                last = quest;
                continue;
            }
            fresh = ValueList{quest};
            open = false;
            break;
        }
        std::string book = chapter["BookID"].Text();
        if (!books.Contains(book)) books.Set(book, ValueMap{{"difficulties", ValueMap{{"normal", ValueMap{{"leagues", ValueMap{}}}}}}});
        books[book]["difficulties"]["normal"]["leagues"].Set(
            chapter["ID"].Text(), ValueMap{{"new", fresh}, {"stars", stars}, {"quests", quests}});
    }
    call.Send(3150, ValueMap{{"books", books}, {"last_active_quest", ValueList{last}}, {"last_active_quest_main", ValueList{last}}});
}

Value StartBattle(Call& call)
{
    std::string id = NewId();
    call.player.Set("battle", ValueMap{{"id", id}, {"quest", call.Text("quest_id")}, {"kind", call.Text("match_type")},
                                  {"battle_data", call.Text("battle_data")}});
    call.player.Set("battle_result", nullptr);
    return ValueList{ValueMap{{"battle_id", id}, {"server_address", "local"}, {"token", NewId()},
        {"battle_domain", "ws://" + call.request.headers["Host"] + "/"}}};
}

std::string Reward(Call& call, const std::string& item, int64_t amount)
{
    call.Give(item, amount);
    return Json::Write(ValueMap{
        {"item_id", item}, {"amount", amount}, {"drop_level", -1}, {"balance", 0}, {"converted_to", ""}, {"converted_to_amount", 0}});
}

// The health that the battle left them with.
ValueList Survivors(Call& call, const Value& result)
{
    ValueList superstars;
    for (const Value& left : result["superstars"].List()) {
        Value pair = call.content.Row("WrestlerMapSTL", left["ID"].Text());
        for (const Value& superstar : call.player["superstars"].List())
            if (pair && superstar["ID"] == pair["Long"]) {
                superstar.Set("CurrentHP", left["CurrentHP"]);
                superstars.push_back(ValueMap{{"ID", superstar["ID"]}, {"CurrentHP", superstar["CurrentHP"]}});
            }
    }
    return superstars;
}

void Results(Call& call)
{
    Value battle = call.player["battle"], result = call.player["battle_result"];
    if (battle.IsNull() || result.IsNull() || battle["id"].Text() != call.Text("battle_id")) return call.Refuse(18001, kNotOver);
    bool victory = result["victory"].Bool();
    ValueList superstars = Survivors(call, result);
    if (battle["kind"].Text() == "versus") {
        call.Give("VSC", victory ? 20 : 5);
        int64_t elo = call.player["elo"].To<int64_t>() + (victory ? 10 : -8);
        call.player.Set("elo", elo);
        call.Send(36103, victory, superstars,
            ValueMap{{"elo_delta", victory ? 10 : -8}, {"elo", elo}, {"opponent_elo", 990}, {"xp", 5}, {"vsc_delta", victory ? 20 : 5},
                {"extra_health", 0}});
        return call.Send(18001, "versus", victory, superstars);
    }
    std::string quest = battle["quest"].Text();
    Value row = call.content.Row("Quest", quest);
    int64_t xp = victory && row ? row["B5"].To<int64_t>() : 0, total = call.player["rank_xp"].To<int64_t>() + xp;
    const Value& done = call.player["quests"];
    const Value* before = done.Find(quest);
    ValueList rewards;
    std::string first;
    if (victory) {
        rewards.push_back(Reward(call, "SoftCurrency", 100 + 2 * xp));
        std::string bonus = row ? row["C0"].Text() : "";
        if (size_t colon = bonus.find(':'); !before && colon != bonus.npos)
            first = Reward(call, bonus.substr(0, colon), std::strtoll(bonus.c_str() + colon + 1, nullptr, 10));
        int64_t stars = result["stars"].To<int64_t>();
        done.Set(quest, before ? std::max(stars, before->To<int64_t>()) : stars);
        call.player.Set("rank_xp", total);
        call.Tell("None", "RankXP", total, xp);
    }
    rewards.push_back(xp);
    rewards.push_back(first);
    call.Send(18001, "pve", victory, superstars, rewards, ValueMap{}, 0, ValueList{}, ValueMap{}, nullptr, ValueMap{});
}

void StartVersus(Call& call)
{
    Value battle = StartBattle(call);
    call.player["battle"].Set("kind", "versus");
    call.Send(36102, battle);
}

const Answer kAnswers[] = {
    {"POST pve/progress/", Progress},
    {"POST lk_battle/start_match/", [](Call& call) { call.Send(8000, StartBattle(call)); }},
    {"POST lk_battle/start_versus_match/", StartVersus},
    {"POST lk_battle/get_match_results/", Results},
    {"POST lk_match/r21/match/resurrect/", "[8002, 0]"},
    {"POST lk_consumables/use_consumable/", "[3200, 0]"},
    {"POST pve/join_fight_card/", [](Call& call) { call.Send(3155, ValueList{NewId(), ValueList{}}); }},
    {"POST pve/exit_fight_card/", "[3156, 0, []]"},
    {"POST lk_modular_pve/equip_enforcer/", "[46200, 0]"},
    // The books of the newer campaign come as the same map in another format.
    {"POST lk_modular_pve/get_new_pve_data/", [](Call& call) { call.SendBinary(ValueMap{{"data", ValueList{}}, {"success", true}}); }},
};

} // namespace

extern const Answers kCampaignAnswers = kAnswers;
