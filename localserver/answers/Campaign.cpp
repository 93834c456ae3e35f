#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

// Chapters, the battles in them and what they bring.
namespace {

constexpr int kMostQuestsInChapter = 30;

// The quests of a chapter in their order.
ValueList QuestsOf(const Call& call, const std::string& chapter)
{
    ValueList quests;
    Value map = call.content.Row("MapNodeTemplates", chapter);
    for (int node = 0; map && node < kMostQuestsInChapter; ++node)
        if (const Value* quest = map.Find("Q" + std::to_string(node))) quests.push_back(*quest);
    return quests;
}

// A chapter opens when the one before it is done. The first quest without stars is new, and the quest before it was played last.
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
    call.Send(Message::GET_PVE_PROGRESS,
        ValueMap{{"books", books}, {"last_active_quest", ValueList{last}}, {"last_active_quest_main", ValueList{last}}});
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

std::string Reward(Call& call, const Portion& reward)
{
    call.Give(reward.item, reward.amount);
    return Json::Write(ValueMap{{"item_id", reward.item}, {"amount", reward.amount}, {"drop_level", -1}, {"balance", 0},
        {"converted_to", ""}, {"converted_to_amount", 0}});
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

void EndVersusBattle(Call& call, bool isVictory, const ValueList& superstars)
{
    const int earned = isVictory ? 20 : 5, eloChange = isVictory ? 10 : -8;
    call.Give("VSC", earned);
    const int64_t elo = AddTo(call.player, "elo", eloChange);
    call.Send(Message::VERSUS_END_BATTLE, isVictory, superstars,
        ValueMap{{"elo_delta", eloChange}, {"elo", elo}, {"opponent_elo", 990}, {"xp", 5}, {"vsc_delta", earned}, {"extra_health", 0}});
    call.Send(Message::GET_MATCH_RESULTS, "versus", isVictory, superstars);
}

// Answers the rewards as the game reads them: the items, then the experience, then the bonus for a first victory or "".
ValueList WinQuest(Call& call, const std::string& quest, int64_t stars)
{
    const Value row = call.content.Row("Quest", quest);
    const int64_t xp = row ? row["B5"].To<int64_t>() : 0;
    const std::string firstBonus = row ? row["C0"].Text() : "";
    const Value& done = call.player["quests"];

    ValueList rewards{Reward(call, {"SoftCurrency", 100 + 2 * xp}), xp};
    rewards.push_back(done.Contains(quest) || firstBonus.empty() ? "" : Reward(call, Portion(firstBonus)));
    done.Set(quest, std::max(stars, AmountIn(done, quest)));
    call.Tell("None", "RankXP", AddTo(call.player, "rank_xp", xp), xp);
    return rewards;
}

void Results(Call& call)
{
    const Value battle = call.player["battle"], result = call.player["battle_result"];
    if (battle.IsNull() || result.IsNull() || battle["id"].Text() != call.Text("battle_id"))
        return call.Refuse(Message::GET_MATCH_RESULTS, Refusal::BATTLE_RESULTS_NOT_FOUND);
    if (battle.Contains("reply")) return call.Repeat(battle["reply"]); // the first one was lost: nothing is paid twice

    const bool isVictory = result["victory"].Bool();
    const ValueList superstars = Survivors(call, result);
    if (battle["kind"].Text() == "versus") {
        EndVersusBattle(call, isVictory, superstars);
    } else {
        const ValueList rewards = isVictory ? WinQuest(call, battle["quest"].Text(), result["stars"].To<int64_t>()) : ValueList{0, ""};
        call.Send(
            Message::GET_MATCH_RESULTS, "pve", isVictory, superstars, rewards, ValueMap{}, 0, ValueList{}, ValueMap{}, nullptr, ValueMap{});
    }
    battle.Set("reply", call.MessagesWithBalances());
}

void StartVersus(Call& call)
{
    Value battle = StartBattle(call);
    call.player["battle"].Set("kind", "versus");
    call.Send(Message::VERSUS_START_BATTLE, battle);
}

const Answer kAnswers[] = {
    {"POST pve/progress/", Progress},
    {"POST lk_battle/start_match/", [](Call& call) { call.Send(Message::START_MATCH, StartBattle(call)); }},
    {"POST lk_battle/start_versus_match/", StartVersus},
    {"POST lk_battle/get_match_results/", Results},
    {"POST lk_match/r21/match/resurrect/", "[8002, 0]"},
    {"POST lk_consumables/use_consumable/", "[3200, 0]"},
    {"POST pve/join_fight_card/", [](Call& call) { call.Send(Message::JOIN_FIGHT_CARD, ValueList{NewId(), ValueList{}}); }},
    {"POST pve/exit_fight_card/", "[3156, 0, []]"},
    {"POST lk_modular_pve/equip_enforcer/", "[46200, 0]"},
    // The books of the newer campaign come as the same map in another format.
    {"POST lk_modular_pve/get_new_pve_data/", [](Call& call) { call.SendBinary(ValueMap{{"data", ValueList{}}, {"success", true}}); }},
};

} // namespace

extern const Answers kCampaignAnswers = kAnswers;
