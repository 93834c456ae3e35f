#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/battle/Tables.h"
#include "localserver/Books.h"
#include "localserver/BossScouts.h"
#include "localserver/Campaign.h"
#include "localserver/Contests.h"
#include "localserver/Deeds.h"
#include "localserver/Feuds.h"
#include "localserver/InvasionWar.h"
#include "localserver/League.h"
#include "localserver/Mailbag.h"
#include "localserver/Newcomers.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"
#include "localserver/Showdowns.h"

#include <algorithm>
#include <array>
#include <cmath>

// How battles begin, and what they bring.

static Value DescribeHealth(const Value& superstar)
{
    return ValueMap{{"ID", superstar["ID"]}, {"CurrentHP", superstar["CurrentHP"]}, {"HPUpdatedTime", superstar["HPUpdatedTime"]},
        {"HPInjuredTime", AmountIn(superstar, "HPInjuredTime")}};
}

ValueList Survivors(Call& call, const Value& result)
{
    ValueList superstars;
    for (const Value& left : result["superstars"].List()) {
        const Value pair = call.content.Row("WrestlerMapSTL", left["ID"].Text());
        for (const Value& superstar : call.player["superstars"].List()) {
            if (!pair || superstar["ID"] != pair["Long"]) continue;
            superstar.Set("CurrentHP", left["CurrentHP"]);
            superstar.Set("HPUpdatedTime", NowSeconds());
            superstar.Set("HPInjuredTime", AmountIn(superstar, "CurrentHP") < 1 ? NowSeconds() : 0); // also after the next start
            superstars.push_back(DescribeHealth(superstar));
        }
    }
    return superstars;
}

namespace {

constexpr int kLeaguePointsOfWin = 15, kCoinsOfBoss = 2000, kCoinsOfMate = 200;
const std::string kDifficulties[] = {"normal", "hard", "hell"};
constexpr const char* kUntold = "untold"; // in the record of a match that is paid: the game has still to ask how it went
constexpr const char* kHelps = "helps";   // in that of a battle: what each rescue and each prop has cost, such as "HardCurrency:100"
constexpr const char* kAlone = "alone";   // of one that still runs: he has started the game anew, maybe on another phone

// ---- The start

std::string BossOf(const Call& call)
{
    const Value boss = call.Text("boss_info").empty() ? Value() : Json::Parse(call.Text("boss_info"));
    return boss.IsMap() && boss.Contains("ID") ? boss["ID"].Text() : "";
}

Value StartBattle(Call& call, const std::string& kind)
{
    Call last(call.request, call.player, call.content);
    LeaveLastMatch(last); // of the answer to this the game reads the place alone
    for (const Value& message : last.MessagesWithBalances()) call.Publish("user_" + call.player["id"].Text(), message);
    std::string id = NewId();
    call.player.Set("battle", ValueMap{{"id", id}, {"quest", call.Text("quest_id")}, {"difficulty", call.Int("difficulty")}, {"kind", kind},
                                  {"battle_data", call.Text("battle_data")}, {"boss", BossOf(call)}, {"began", NowSeconds()}});
    if (kind == "book")
        for (const auto& [key, field] : {std::pair("book", "unique_id"), {"chapter", "chapter_id"}, {"boosts", "reward_boost_properties"}})
            call.player["battle"].Set(key, call.Text(field));
    if (const Value run = RunOfQuest(call, call.Text("quest_id")); run && run["quests"].Contains(call.Text("quest_id")))
        call.player["battle"].Set("foes_left", run["quests"][call.Text("quest_id")]["opponent_damage"]);
    call.player.Set("battle_result", nullptr);
    return ValueList{ValueMap{
        {"battle_id", id}, {"server_address", "local"}, {"token", NewId()}, {"battle_domain", "ws://" + call.request.entrance + "/"}}};
}

// A battle server alone, as developers run it, is asked for the battle itself. Their texts come with apostrophes for quotes.
void StartAlone(Call& call, const std::string& kind)
{
    const Value place = StartBattle(call, kind)[0];
    call.player["battle"].Set("battle_data", ReplaceAll(call.Text("battle_data"), "'", "\""));
    call.SendBody(place);
}

// ---- The result

void OpenBoxes(Call& call, const Value& quest, int boxes, ValueList& rewards)
{
    for (int i = 1; i <= boxes; ++i) {
        const Value* table = quest.Find("C" + std::to_string(i));
        if (!table) return;
        if (const Portion prize = DrawPrize(call, table->Text()); !prize.item.empty())
            rewards.push_back(Json::Write(GivePrize(call, prize)));
    }
}

Value QuestRow(const Call& call, const std::string& quest, int64_t difficulty)
{
    return call.content.Row(difficulty > 0 ? "Quest_" + std::to_string(difficulty) : "Quest", quest);
}

// Answers the rewards as the game reads them: what was in the boxes, the experience, and the bonus for a first victory or "".
ValueList WinQuest(Call& call, const Value& battle, const Value& result)
{
    const std::string quest = battle["quest"].Text();
    const int64_t difficulty = battle["difficulty"].To<int64_t>();
    const Value row = QuestRow(call, quest, difficulty);
    const int64_t xp = row ? row["B5"].To<int64_t>() : 0;
    const Value run = RunOfQuest(call, quest), done = DoneQuests(call, difficulty);
    const std::string firstBonus = run ? PrizeInRun(call, run, quest) : row && row.Contains("C0") ? row["C0"].Text() : "";

    ValueList rewards;
    if (row) OpenBoxes(call, row, BattleServer::Tables(call.content, 0).LootBoxesFor(result["loot_gems"].To<int>()), rewards);
    if (!call.player["beginner"].Bool()) // whose results have shown the bonus alone
        rewards.push_back(Json::Write(GivePrize(call, {"SoftCurrency", 100 + 2 * xp})));
    rewards.push_back(xp);
    const bool isFirst = run || !done.Contains(quest); // of a card's run the run alone knows
    rewards.push_back(isFirst && !firstBonus.empty() ? Json::Write(GivePrize(call, Portion(firstBonus))) : "");
    const Value chapter = row ? call.content.Row("Chapters", row["A0"].Text()) : Value();
    if (!chapter || !chapter.Contains("IsFightCard"))
        done.Set(quest, std::max({result["stars"].To<int64_t>(), AmountIn(done, quest), int64_t(1)})); // without a star it is not won
    GiveRankXP(call, xp);
    return rewards;
}

// Those who have fought, by their short ids.
ValueList TeamOf(const Value& result)
{
    ValueList team;
    for (const Value& left : result["superstars"].List()) team.push_back(left["ID"]);
    return team;
}

// So the game's map shows it as earned.
void NoteContestBonus(const Call& call, const Value& row, int64_t difficulty, const Value& news)
{
    const Value chapter = call.content.Row("Chapters", row["A0"].Text());
    const std::string book = chapter && chapter.Contains("BookID") ? chapter["BookID"].Text() : "Default";
    const Value quests = ValueMap{{row["QuestID"].Text(), ValueMap{{"ClaimedCSS", ContestBonusTime(call, row, difficulty)}}}};
    news.Set("books",
        ValueMap{
            {book, ValueMap{{"difficulties", ValueMap{{kDifficulties[size_t(difficulty)],
                                                 ValueMap{{"leagues", ValueMap{{row["A0"].Text(), ValueMap{{"quests", quests}}}}}}}}}}}});
}

// Until now the game has given and taken on its own. What it says it owns does not count.
void EndFirstSteps(Call& call)
{
    const bool isFirst = call.player["beginner"].Bool();
    if (const Value* reply = call.player.Find("first_steps"); reply && !isFirst) return call.Repeat(*reply); // it was lost
    if (isFirst) {
        const Value result = call.player["battle_result"];
        if (!result.IsNull() && result["victory"].Bool()) {
            WinQuest(call, call.player["battle"], result);
            EarnLeaguePoints(call, kLeaguePointsOfWin);
        }
        for (const Value& prize : call.player["first_prizes"].List()) GivePrize(call, Portion(prize.Text()));
        (void)call.Pay("GachaToken", 1);
        call.player.Set("beginner", false);
        call.player.Set("battle_result", nullptr);                                                  // it is paid
        call.player.Set("calendar", ValueMap{{"last", NowSeconds()}, {"claims", 0}, {"bonus", 0}}); // it begins tomorrow
        BeginNewcomersQuests(call);
    }
    TellNewcomersQuests(call);
    call.Send(Message::RESET_USER_FROM_MODULAR_TUTORIAL);
    call.player.Set("first_steps", call.MessagesWithBalances());
}

// A ticket wins a quest that the player has mastered: the better the ticket, the more boxes.
void Ambush(Call& call)
{
    const std::string ticket = call.Text("ticket"), quest = call.Text("quest_id");
    const int64_t difficulty = call.Int("difficulty");
    const int boxes = ticket == "Autoclear_Ticket1" ? 1 : ticket == "Autoclear_Ticket2" ? 2 : ticket == "Autoclear_Ticket3" ? 3 : 0;
    const Value row = QuestRow(call, quest, difficulty);
    if (!row || !boxes || AmountIn(DoneQuests(call, difficulty), quest) < 3) return call.Refuse(Message::USE_AMBUSH, Refusal::NOTFOUND);
    if (!call.Pay(ticket, 1)) return call.Refuse(Message::USE_AMBUSH, Refusal::INSUFFICIENTFUNDS);
    ValueList rewards;
    OpenBoxes(call, row, boxes, rewards);
    rewards.push_back(Json::Write(GivePrize(call, {"SoftCurrency", 100 + 2 * row["B5"].To<int64_t>()})));
    rewards.push_back(""); // the bonus for the first victory has been paid
    call.Send(Message::USE_AMBUSH, rewards, ValueMap{});
}

// What missions and quests may ask of a match.
List<std::string> TargetsOf(const Call& call, const Value& battle, const Value& result)
{
    List<std::string> targets;
    if (AmountIn(result, "has_advantage")) targets.Add("class:better");
    if (battle["kind"].Text() == "versus") targets.AddAll(List<std::string>{"place:showdown", "versus"});
    if (battle["kind"].Text() == "book") targets.Add("place:ticketed");
    const std::string quest = battle["quest"].Text();
    if (quest.empty()) return targets;
    targets.Add("quest:" + quest);
    targets.Add("difficulty:" + kDifficulties[size_t(std::clamp<int64_t>(AmountIn(battle, "difficulty"), 0, 2))]);
    const Value row = call.content.Row("Quest", quest), chapter = row ? call.content.Row("Chapters", row["A0"].Text()) : Value();
    if (chapter) targets.Add(chapter["QuestLine"].Text() == "Main" ? "place:road" : "place:tour");
    return targets;
}

// Whoever was knocked out stays so.
void Refresh(const Value& result, int64_t percent)
{
    for (const Value& left : result["superstars"].List())
        if (const int64_t health = AmountIn(left, "CurrentHP"), full = AmountIn(left, "FullHP"); health > 0 && health < full)
            left.Set("CurrentHP", std::min(health + full * percent / 100, full));
}

// The boxes of a feud's match hold no things but health.
int64_t HealthInFeudBoxes(const Call& call, const Value& result)
{
    static constexpr struct {
        const char* percent;
        int usual;
    } kBoxes[] = {{"FW_LootBoxHealBonus_1", 2}, {"FW_LootBoxHealBonus_2", 3}, {"FW_LootBoxHealBonus_3", 5}};
    const BattleServer::Tables tables(call.content, 0);
    int64_t sum = 0;
    for (int i = 0; i < tables.LootBoxesFor(int(AmountIn(result, "loot_gems"))); ++i)
        sum += int64_t(tables.Tunable(kBoxes[i].percent, kBoxes[i].usual));
    return sum;
}

void Results(Call& call)
{
    const Value battle = call.player["battle"], result = call.player["battle_result"];
    const bool isVictory = result["victory"].Bool();
    if (battle["kind"].Text() == "versus") Refresh(result, HealthBonusOf(call, result));
    if (battle["kind"].Text() == "ff" && isVictory) Refresh(result, HealthInFeudBoxes(call, result));
    const ValueList superstars = Survivors(call, result);
    int64_t leaguePoints = 0;
    if (battle["kind"].Text() == "versus") {
        EndShowdown(call, battle, isVictory, superstars, TeamOf(result));
    } else if (battle["kind"].Text() == "ff") {
        EndFeudMatch(call, battle, result, superstars);
    } else if (battle["kind"].Text() == "book") {
        SendBookResult(call, battle, result, superstars, TeamOf(result));
    } else {
        const ValueList rewards = isVictory ? WinQuest(call, battle, result) : ValueList{0, ""};
        if (const Value run = RunOfQuest(call, battle["quest"].Text())) NoteInRun(run, battle["quest"].Text(), result);
        const Value news =
            isVictory ? ValueMap{{"archive", ArchiveOf(call, battle["quest"].Text(), battle["difficulty"].To<int64_t>())}} : ValueMap{};
        const int64_t difficulty = AmountIn(battle, "difficulty");
        const Value row = QuestRow(call, battle["quest"].Text(), difficulty);
        const ContestBonus bonus =
            isVictory && row ? PayContestBonusOfQuest(call, row, std::to_string(difficulty), TeamOf(result)) : ContestBonus();
        if (!bonus.rewards.empty()) NoteContestBonus(call, row, difficulty, news);
        call.Send(
            Message::GET_MATCH_RESULTS, "pve", isVictory, superstars, rewards, news, 0, bonus.rewards, bonus.progress, nullptr, ValueMap{});
        if (isVictory) leaguePoints = kLeaguePointsOfWin;
    }
    DidMatch(call, result, TargetsOf(call, battle, result));
    if (leaguePoints > 0) EarnLeaguePoints(call, leaguePoints);
}

// What a boss gives once for each of its levels, by the style of the superstar who has beaten it. Who has begun with a higher level
// gets those below with it, since they count as beaten.
List<std::string> FirstPrizes(Call& call, const Value& battle)
{
    static constexpr const char* kStyles[] = {"Focused", "Chaotic", "Aggressive", "Defensive"};
    const Value boss = call.content.Row("Boss", battle["boss"].Text()), infos = Json::Parse(battle["battle_data"].Text());
    const Value own = MapIn(infos, call.player["id"].Text());
    const Value* team = own ? own.Find("playerWrestlersList") : nullptr;
    if (!boss || !team || team->Count() == 0) return {};
    const Value row = call.content.Row("Wrestler", (*team)[0]["ID"].Text()),
                group = row ? call.content.Row("SSGroup", row["E8"].Text()) : Value();
    const auto style = group ? int(std::ranges::find(kStyles, group["C6"].Text()) - std::begin(kStyles)) : int(std::size(kStyles));
    if (style >= int(std::size(kStyles)) || boss["A9"].Count() <= style) return {};
    const int64_t level = AmountIn(boss, "A1");
    const std::string paid = PaidLevelsOf(boss);
    const auto highest = [&](const std::string& record) -> Value& {
        if (!call.player.Contains(record)) call.player.Set(record, ValueList{0, 0, 0, 0});
        return call.player[record].List()[size_t(style)];
    };
    List<std::string> prizes;
    for (const Value& other : call.content.Table("Boss").List())
        if (other["A0"] == boss["A0"] && AmountIn(other, "A1") <= level && AmountIn(other, "A1") > highest(paid).To<int64_t>())
            prizes.push_back(other["A9"][style].Text());
    for (const std::string& record : {std::string("boss_levels"), paid}) highest(record) = std::max(highest(record).To<int64_t>(), level);
    return prizes;
}

// Against a boss, all who took part are paid by how it went, and better the more they were and the stronger he was.
void BossResults(Call& call)
{
    const Value battle = call.player["battle"], result = call.player["battle_result"];
    const bool isVictory = result["victory"].Bool();
    const Value boss = call.content.Row("Boss", battle["boss"].Text());
    const int64_t level = boss ? AmountIn(boss, "A1") : 1,
                  full = (kCoinsOfBoss + kCoinsOfMate * AmountIn(battle, "mates")) * (9 + level) / 10;
    const int64_t coins = isVictory ? full : full / 4, score = (isVictory ? 100 : 25) * (level + 1) / 2;
    const List<std::string> first = isVictory ? FirstPrizes(call, battle) : List<std::string>();
    call.Give("SoftCurrency", coins);
    for (const std::string& prize : first) GivePrize(call, Portion(prize));
    call.Send(Message::GET_BOSS_MATCH_RESULT, battle["id"],
        ValueMap{{"Bonus", "SoftCurrency:" + std::to_string(coins)}, {"OTR", JoinTexts(first, ",")}, {"LBScore", score}}, isVictory, false);
    CountBossBattle(call, score);
    DidMatch(call, result, {"place:boss"});
}

void PayBattle(Call& call)
{
    if (call.player["battle"]["kind"].Text() == "boss") PayResults(call, "battle", "lk_battle/get_boss_battle_match_result", BossResults);
    else PayResults(call, "battle", "lk_battle/get_match_results", Results);
}

template <Message kReply>
void AnswerResults(Call& call)
{
    const Value battle = call.player["battle"];
    if (battle.IsNull() || call.player["battle_result"].IsNull() || battle["id"].Text() != call.Text("battle_id"))
        return call.Refuse(kReply, Refusal::BATTLE_RESULTS_NOT_FOUND);
    if (!battle.Contains("reply")) PayBattle(call); // those of an older server wait for this question
    TellResults(call, "battle");
}

// ---- What can be bought during a battle

bool BuyHelp(Call& call, Message answer, const Portion& price)
{
    const Value battle = call.player["battle"];
    const bool isOver = !battle || call.player["battle_result"];
    if (isOver || !call.Pay({price})) {
        call.Refuse(answer, isOver ? Refusal::ALREADYFINISHED : Refusal::INSUFFICIENTFUNDS);
        return false;
    }
    if (!battle.Contains(kHelps)) battle.Set(kHelps, ValueList{});
    battle[kHelps].List().push_back(price.item + ":" + std::to_string(price.amount));
    call.Send(answer);
    return true;
}

// By the stars of whoever is down, and dearer each time.
void Revive(Call& call)
{
    const Value row = call.content.Row("Wrestler", call.Text("wrestler_id"));
    const std::string stars = row ? row["A0"].To<std::string>() + "Star" : "1Star";
    const int64_t cost =
        call.Setting("ResurrectCost_" + stars) + call.Int("resurrect_count") * call.Setting("ResurrectCostIncrease_" + stars);
    BuyHelp(call, Message::RESURRECT, {"HardCurrency", cost});
}

// Against a boss the price depends only on how often the player has got up in this battle.
void ReviveAgainstBoss(Call& call)
{
    constexpr std::array kPrices{100, 200, 300, 500};
    const Value battle = call.player["battle"];
    const auto before = size_t(AmountIn(battle, "rescues"));
    if (BuyHelp(call, Message::RESURRECT, {"HardCurrency", kPrices[std::min(before, kPrices.size() - 1)]})) AddTo(battle, "rescues", 1);
}

void UseConsumable(Call& call)
{
    const Value row = call.content.Row("Consumables", call.Text("consumable_id"));
    if (!row) return call.Refuse(Message::USE_CONSUMABLE, Refusal::INSUFFICIENTFUNDS);
    BuyHelp(call, Message::USE_CONSUMABLE, {row["CurrencyID"].Text(), 1});
}

const Answer kAnswers[] = {
    {"POST lk_battle/start_match/", [](Call& call) { call.Send(Message::START_MATCH, StartBattle(call, call.Text("match_type"))); }},
    {"POST lk_battle/start_stipulation_match/",
        [](Call& call) {
            call.Send(Message::START_MATCH, StartBattle(call, "book"));
            call.Send(Message::START_MATCH_R46, ValueList{});
        }},
    {"POST lk_battle/start_versus_match/",
        [](Call& call) {
            const Value showdown = BeginShowdown(call);
            if (!showdown) return;
            const Value place = StartBattle(call, "versus");
            call.player["battle"].Set("showdown", showdown);
            call.Send(Message::VERSUS_START_BATTLE, place);
        }},
    {"POST battle", [](Call& call) { StartAlone(call, "pve"); }},
    {"POST battle/boss", [](Call& call) { StartAlone(call, "boss"); }},
    {"POST lk_battle/start_boss_battle/", [](Call& call) { call.Send(Message::START_BOSS_BATTLE, StartBattle(call, "boss")); }},
    {"POST lk_battle/get_match_results/", AnswerResults<Message::GET_MATCH_RESULTS>},
    {"POST lk_battle/get_boss_battle_match_result", AnswerResults<Message::GET_BOSS_MATCH_RESULT>},
    {"POST pve/ambush/", Ambush},
    {"POST lk_newbie/tutorial/reset_user_from_tutorial/", EndFirstSteps},
    {"POST lk_match/r21/match/resurrect/", Revive},
    {"POST lk_battle/boss_battle_resurrect/", ReviveAgainstBoss},
    {"POST lk_consumables/use_consumable/", UseConsumable},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);

void GiveBackUnusedHelps(Call& call)
{
    const Value battle = MapIn(call.player, "battle");
    if (!battle || !battle.Contains(kHelps)) return;
    const Value used = battle.Contains("used_helps") ? battle["used_helps"] : Value(ValueList());
    if (!used.IsList()) return; // an older server has only counted them
    ValueList left = used.List(), kept;
    for (const Value& help : battle[kHelps].List()) {
        const Portion price(help.Text());
        if (left.Remove(Value(price.item))) kept.push_back(help);
        else call.Give(price.item, price.amount);
    }
    battle.Set(kHelps, kept); // the match may still go on elsewhere
}

void LeaveLastMatch(Call& call)
{
    for (const char* record : {"battle", "invasion"}) MailUnseenResults(call, record);
    GiveBackUnusedHelps(call);
}

// For whoever hears of no results, or only by a letter.
static void TellBalances(Call& call, const ValueList& reply)
{
    for (const Value& message : reply)
        if (Message(message[0].To<int>()) == Message::INVENTORY_UPDATE_PARTIAL) call.messages.push_back(message);
}

static void TellHealth(Call& call)
{
    ValueList hurt;
    for (const Value& superstar : call.player["superstars"].List())
        if (AmountIn(superstar, "HPUpdatedTime") > 0) hurt.push_back(DescribeHealth(superstar));
    call.Send(Message::UPDATE_WRESTLER, hurt);
}

void PayResults(Call& call, const std::string& record, const std::string& question, void (*results)(Call&))
{
    Request asked; // by which the game's reports name the reason
    asked.path = question;
    Call paid(asked, call.player, call.content);
    results(paid);
    GiveBackUnusedHelps(paid);
    DidEarn(paid);
    std::ranges::move(paid.published, std::back_inserter(call.published));
    std::ranges::move(paid.calls, std::back_inserter(call.calls));
    const ValueList reply = paid.MessagesWithBalances();
    const Value match = call.player[record], result = call.player["battle_result"];
    match.Set("reply", reply);
    const bool hasLeft = !result.IsNull() && result.Contains("has_left"), isAlone = match.Contains(kAlone);
    if (!hasLeft) match.Set(kUntold, true);
    if (hasLeft || isAlone) TellBalances(call, reply);
    if (!isAlone) return;
    TellHealth(call);
    TellCampaign(call);
    MailUnseenResults(call, record);
}

void TellResults(Call& call, const std::string& record)
{
    call.player[record].Map().Remove(kUntold);
    call.Repeat(call.player[record]["reply"]);
}

void MailUnseenResults(const Call& call, const std::string& record)
{
    const Value match = MapIn(call.player, record);
    if (!match || !match.Contains(kUntold)) return;
    match.Map().Remove(kUntold);
    const Value result = call.player["battle_result"];
    Call unheard(call.request, call.player, call.content); // the game asks for its mail later
    TellUnseenResult(unheard, !result.IsNull() && result["victory"].Bool());
}

bool IsInvasionBattle(const Call& call)
{
    const Value battle = MapIn(call.player, "battle");
    if (!battle || battle["kind"].Text() != "pve") return false;
    const Value row = QuestRow(call, battle["quest"].Text(), 0);
    return row && row["A0"] == Value("PVP");
}

// Null for a match that is paid, and for an attack of the invasion, which pays it itself.
static Value UnpaidBattle(const Call& call)
{
    const Value battle = MapIn(call.player, "battle");
    const bool isPaid = battle.IsNull() || battle.Contains("reply") || call.player["beginner"].Bool();
    return isPaid || IsInvasionBattle(call) ? Value() : battle;
}

int64_t TimeOfPlay(const Call& call)
{
    constexpr int64_t kLongest = 3 * 3600; // one that is not over by then was never fought
    const Value battle = UnpaidBattle(call);
    const int64_t now = NowSeconds(), began = battle && battle.Contains("began") ? AmountIn(battle, "began") : now;
    // The clock never goes back: a machine may have slept in the middle of a match, and the weeks have ended meanwhile.
    if (battle && call.player["battle_result"].IsNull() && now - began > kLongest) battle.Set("is_late", true);
    return battle && battle.Contains("is_late") ? now : std::min(began, now);
}

void PayFinishedBattle(Call& call)
{
    if (UnpaidBattle(call)) PayBattle(call);
    else PayInvasionFight(call);
}

// An older server has left it to the game to ask. It counts for the week, the feud and the contest in which it was fought.
void EndLastBattle(Call& call)
{
    constexpr int64_t kUsualLength = 180;
    if (!call.player.Contains("battle_result") || call.player["battle_result"].IsNull()) return;
    const Value battle = UnpaidBattle(call);
    const ClockAt then(
        battle && battle.Contains("began") ? std::min(NowSeconds(), AmountIn(battle, "began") + kUsualLength) : NowSeconds());
    PayFinishedBattle(call);
}

void TellOfLastBattle(const Call& call)
{
    Call unheard(call.request, call.player, call.content);
    EndLastBattle(unheard);
    if (const Value battle = UnpaidBattle(call)) {
        for (const char* mark : {"is_late", kAlone}) battle.Set(mark, true); // nobody goes on with it
        GiveBackUnusedHelps(unheard);
    }
    MailUnseenResults(call, "battle");
}
