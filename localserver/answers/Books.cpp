#include "localserver/Books.h"

#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <cmath>

// Books that the server describes itself: chapters that cost a ticket, are played for points, and end with a ranking.
namespace {

// Each round takes a week. On its last day nobody plays, and the ranks are paid.
constexpr int64_t kRound = 7 * kSecondsPerDay, kPlayed = 6 * kSecondsPerDay;
// But in a grand tour: there the best of the first stage meet in the final, for half of that day.
constexpr int64_t kFinal = kSecondsPerDay / 2, kFinalists = 2;
constexpr int kExperience = 40;

constexpr const char* kChapters[] = {"Chapters", "Chapters_1", "Chapters_2"}; // in a record of progress, by difficulty

constexpr const char* kRewards = R"([{"League": 1, "Min": 1, "Max": 1, "Reward": "CupChip:500,HardCurrency:100,ChampionBagToken:2"},
    {"League": 1, "Min": 2, "Max": 3, "Reward": "CupChip:300,HardCurrency:50,ChampionBagToken:1"},
    {"League": 1, "Min": 4, "Max": 10, "Reward": "CupChip:150,GymBagToken:2"}, {"League": 1, "Min": 11, "Max": 50, "Reward": "CupChip:50"}])";

// The other players, with what they reach of all the points that there are.
const struct {
    const char *name, *faction;
    double share;
} kRivals[] = {{"Gwendolyn", "The Night Shift", 0.93}, {"Casimir", "", 0.88}, {"Odile", "The Night Shift", 0.81},
    {"Barnaby", "Tea at Four", 0.77}, {"Wilhelmine", "", 0.7}, {"Ferdinand", "Tea at Four", 0.64},
    {"Petronella", "The Broom Cupboard", 0.55}, {"Leopold", "", 0.47}, {"Rosamund", "The Broom Cupboard", 0.4},
    {"Balthasar", "Tea at Four", 0.31}, {"Ottilie", "", 0.22}, {"Ignatius", "The Night Shift", 0.12}};

int64_t RoundStart() { return NowSeconds() / kRound * kRound; }

// A stage of a grand tour, or all of another book.
struct Times {
    Times(const Value& book, bool isFirst) : begin(RoundStart()), end(begin + kPlayed)
    {
        if (isFirst || !book.Contains("b13")) return;
        begin = end;
        end += kFinal;
    }
    bool IsOver() const { return NowSeconds() >= end; }

    int64_t begin, end;
};

// ---- The books

void Describe(Call& call)
{
    const int64_t start = RoundStart();
    ValueList books;
    for (const Value& row : call.content.Table("Books").List()) {
        ValueMap book = row.Map();
        book.Set("b5", start);
        book.Set("b6", Times(row, false).end);
        book.Set("b7", start + kRound);
        for (const std::string difficulty : {"ch0", "ch1", "ch2"}) {
            if (!book.Contains(difficulty)) continue;
            ValueList chapters;
            for (const Value& entry : book[difficulty].List()) {
                ValueMap chapter = entry.Map();
                chapter.Set("c11", start + kRound);
                if (const Times stage(row, chapters.empty()); row.Contains("b13")) {
                    chapter.Set("c22", stage.begin);
                    chapter.Set("c23", stage.end);
                    chapter.Set("c24", stage.end);
                }
                chapters.push_back(chapter);
            }
            book.Set(difficulty, chapters);
        }
        books.push_back(book);
    }
    ValueList messages;
    messages.push_back(ValueList{Message::GET_NEW_PVE_DATA_R46, 0, books});
    call.SendBinary(ValueMap{{"data", messages}, {"success", true}});
}

Value Find(const ValueList& rows, std::string_view key, const std::string& id)
{
    for (const Value& row : rows)
        if (row[key].Text() == id) return row;
    return {};
}

// A chapter as a request or a battle names it.
struct Place {
    explicit Place(const Call& call) : Place(call, call.Text("unique_id"), call.Text("chapter_id"), call.Int("difficulty")) {}
    Place(const Call& call, std::string book, std::string chapter, int64_t difficulty)
        : book(std::move(book)), chapter(std::move(chapter)), difficulty(int(std::clamp<int64_t>(difficulty, 0, 2)))
    {
        const std::string chapters = "ch" + std::to_string(this->difficulty);
        const Value found = Find(call.content.Table("Books").List(), "b1", this->book);
        if (!found || !found.Contains(chapters)) return;
        row = Find(found[chapters].List(), "c1", this->chapter);
        first = found[chapters][0]["c1"].Text();
        times = Times(found, first == this->chapter);
    }
    bool IsFinal() const { return times.begin > RoundStart(); }

    std::string book, chapter, first; // first: of the book
    int difficulty;
    Value row; // none for a chapter that there is not
    Times times{ValueMap{}, true};
};

int64_t MostPoints(const Value& chapter)
{
    int64_t sum = 0;
    for (const Value& quest : chapter["c12"].List()) sum += quest.Contains("n8") ? quest["n8"].To<int64_t>() : 0;
    return sum;
}

// ---- The player's progress, kept as the game reads it. Each round begins anew.

void Open(const Value& progress, const Value& quest)
{
    progress["Open"].List().push_back(quest["n1"]);
    progress["CurrentProgress"].Set(
        quest["n1"].Text(), ValueMap{{"Score", 0}, {"Passed", 0}, {"remainHP", ValueList{1, 1, 1}}, {"Started", false}});
}

// Back to the entrance, with only the first quest in sight.
void Leave(const Value& progress, const Value& chapter)
{
    progress.Set("Joined", false);
    progress.Set("Open", ValueList{});
    progress.Set("CurrentProgress", ValueMap{});
    Open(progress, chapter["c12"][0]);
}

Value Begin(const Value& chapter)
{
    const Value progress = ValueMap{{"ChapterId", chapter["c1"]}, {"LevelEntry", -1}, {"FreeEntry", chapter["c4"]}, {"Best", 0},
        {"IsLegitUnlock", true}, {"Enforcers", ValueList{}}, {"Quests", ValueMap{}}};
    Leave(progress, chapter);
    return progress;
}

Value ProgressIn(Call& call, const std::string& id)
{
    if (!call.player.Contains("books")) call.player.Set("books", ValueMap{});
    const Value& books = call.player["books"];
    if (books.Contains(id) && books[id]["Round"].To<int64_t>() == RoundStart()) return books[id];
    const Value fresh = ValueMap{{"ID", id}, {"Round", RoundStart()}, {"Claimed", ValueList{}}};
    const Value book = Find(call.content.Table("Books").List(), "b1", id);
    for (int difficulty = 0; difficulty < 3; ++difficulty) {
        const std::string chapters = "ch" + std::to_string(difficulty);
        const Value progress = ValueMap{};
        if (book && book.Contains(chapters))
            for (const Value& chapter : book[chapters].List()) progress.Set(chapter["c1"].Text(), Begin(chapter));
        fresh.Set(kChapters[difficulty], progress);
    }
    books.Set(id, fresh);
    return fresh;
}

Value ProgressIn(Call& call, const Place& place) { return ProgressIn(call, place.book)[kChapters[place.difficulty]][place.chapter]; }

void Progress(Call& call)
{
    ValueList records;
    for (const Value& book : call.Json("unique_ids").List()) records.push_back(ProgressIn(call, book.Text()));
    call.Send(Message::GET_NEW_PVE_PROGRESS_R46, records);
}

// The first entries are free. The others cost more each time, up to the last price.
bool PayEntry(Call& call, const Value& chapter, const Value& progress)
{
    const ValueList& costs = chapter["c6"].List();
    if (AmountIn(progress, "FreeEntry") > 0) AddTo(progress, "FreeEntry", -1);
    else if (!costs.empty()) {
        const int64_t level = std::min(AmountIn(progress, "LevelEntry") + 1, int64_t(costs.size()) - 1);
        if (!call.Pay(chapter["c5"].Text(), costs[size_t(level)].To<int64_t>())) return false;
        progress.Set("LevelEntry", level);
    }
    return true;
}

int64_t RankOf(Call& call, const Place& place);

bool MayJoin(Call& call, const Place& place)
{
    if (!place.row || place.times.IsOver() || NowSeconds() < place.times.begin) return false;
    const int64_t rank = place.IsFinal() ? RankOf(call, Place(call, place.book, place.first, place.difficulty)) : 1;
    return rank > 0 && rank <= kFinalists;
}

void Join(Call& call)
{
    const Place place(call);
    if (!MayJoin(call, place)) return call.Refuse(Message::JOIN_CHAPTER_R46, Refusal::BATTLE_RESULTS_NOT_FOUND);
    const Value progress = ProgressIn(call, place);
    if (!progress["Joined"].Bool()) {
        if (!PayEntry(call, place.row, progress)) return call.Refuse(Message::JOIN_CHAPTER_R46, Refusal::INSUFFICIENTFUNDS);
        Leave(progress, place.row);
        progress.Set("Joined", true);
    }
    call.Send(Message::UPDATE_NEW_PVE_PROGRESS, ProgressIn(call, place.book));
    call.Send(Message::JOIN_CHAPTER_R46);
}

void EquipEnforcer(Call& call)
{
    const Place place(call);
    if (place.row) ProgressIn(call, place).Set("Enforcers", call.Json("enforcers"));
    call.Send(Message::EQUIP_ENFORCER);
}

// ---- Ranks

struct Rank {
    std::string name, faction;
    int64_t score = 0;
    bool isPlayer = false;
};

List<Rank> RanksOf(Call& call, const Place& place)
{
    List<Rank> ranks;
    const int64_t most = MostPoints(place.row), own = AmountIn(ProgressIn(call, place), "Best");
    for (const auto& rival : kRivals) ranks.Add({rival.name, rival.faction, int64_t(double(most) * rival.share)});
    if (own > 0) ranks.Add({call.player["name"].Text(), "", own, true});
    std::ranges::stable_sort(ranks, std::greater(), &Rank::score);
    return ranks;
}
int64_t RankOf(Call& call, const Place& place)
{
    const List<Rank> ranks = RanksOf(call, place);
    const auto found = std::ranges::find(ranks, true, &Rank::isPlayer);
    return found == ranks.end() ? -1 : found - ranks.begin() + 1;
}

void Ranking(Call& call)
{
    const Place place(call);
    if (!place.row) return call.Refuse(Message::GET_LEADERBOARD_DATA_R46, Refusal::BATTLE_RESULTS_NOT_FOUND);
    const List<Rank> ranks = RanksOf(call, place);
    ValueList rows;
    Value own = ValueMap{{"rank", -1}};
    for (const Rank& rank : ranks) {
        const std::string id = rank.isPlayer ? call.player["id"].Text() : "rival-" + rank.name;
        rows.push_back(ValueMap{{"name", rank.name}, {"alliance_name", rank.faction}, {"rank", int64_t(rows.size()) + 1},
            {"score", rank.score}, {"player_id", id}, {"alliance_id", rank.faction}});
        if (rank.isPlayer) own = rows.back();
    }
    call.Send(
        Message::GET_LEADERBOARD_DATA_R46, ValueMap{{"unique_id", place.book}, {"chapter_id", place.chapter},
                                               {"difficulty", place.difficulty}, {"leaderboard_data", rows}, {"current_player_data", own}});
}

Value MarkOf(const Place& place) { return std::to_string(place.difficulty) + place.chapter; }

// Where the player stands in the chapters that the request lists by difficulty, and what their ranks earn.
template <bool tellsRewards>
void RanksInBook(Call& call)
{
    ValueList entries;
    for (const auto& [difficulty, chapters] : call.Json("chapter_list").Map()) {
        for (const Value& chapter : chapters.List()) {
            const Place place(call, call.Text("unique_id"), chapter.Text(), std::atoi(difficulty.c_str()));
            if (!place.row) continue;
            const int64_t rank = RankOf(call, place);
            const bool isClaimed = ProgressIn(call, place.book)["Claimed"].List().Contains(MarkOf(place));
            ValueMap entry{{"UniqueID", place.book}, {"ChapterID", place.chapter}, {"Difficulty", place.difficulty}, {"Rank", rank},
                {"CanClaimRewards", place.times.IsOver() && rank > 0 && !isClaimed}, {"Claimed", isClaimed}, {"LeagueID", 1},
                {"Segmentation", "All"}};
            if (tellsRewards) entry.Set("Rewards", Json::Parse(kRewards));
            entries.push_back(entry);
        }
    }
    call.Send(tellsRewards ? Message::GET_LEADERBOARD_REWARDS : Message::GET_LEADERBOARD_RANKS, entries);
}

void Claim(Call& call)
{
    const Place place(call);
    const int64_t rank = place.row ? RankOf(call, place) : -1;
    const Value progress = ProgressIn(call, place.book);
    ValueList& claimed = progress["Claimed"].List();
    if (rank < 0 || !place.times.IsOver() || claimed.Contains(MarkOf(place)))
        return call.Refuse(Message::CLAIM_LEADERBOARD_REWARDS, Refusal::BATTLE_RESULTS_NOT_FOUND);
    claimed.push_back(MarkOf(place));
    std::string rewards;
    for (const Value& tier : Json::Parse(kRewards).List())
        if (tier["Min"].To<int64_t>() <= rank && rank <= tier["Max"].To<int64_t>()) rewards = tier["Reward"].Text();
    for (const std::string& reward : Split(rewards, ',')) GivePrize(call, Portion(reward));
    call.Send(Message::CLAIM_LEADERBOARD_REWARDS, true,
        ValueMap{{"unique_id", place.book}, {"chapter_id", place.chapter}, {"difficulty", place.difficulty}}, rewards);
}

// ---- Matches

double BoostOf(const Value& battle)
{
    double sum = 0;
    const std::string helpers = battle["boosts"].Text();
    if (!helpers.empty())
        for (const Value& helper : Json::Parse(helpers).List()) sum += helper["boost"].To<double>();
    return sum;
}

std::string Pay(Call& call, const std::string& item, double amount)
{
    return amount < 1 ? "" : Json::Write(GivePrize(call, {item, int64_t(amount)}));
}

// A win opens the next quest; a loss, or the end of the chapter, leads back to the entrance.
void Advance(const Value& progress, const Value& chapter, const Value& quest, bool isVictory, int64_t score)
{
    if (isVictory)
        progress["CurrentProgress"].Set(
            quest["n1"].Text(), ValueMap{{"Score", score}, {"Passed", 1}, {"remainHP", ValueList{1, 1, 1}}, {"Started", false}});
    int64_t sum = isVictory ? 0 : score;
    for (const auto& [played, state] : progress["CurrentProgress"].Map()) sum += state["Score"].To<int64_t>();
    progress.Set("Best", std::max(sum, AmountIn(progress, "Best")));

    const ValueList& quests = chapter["c12"].List();
    const size_t next = size_t(std::ranges::find(quests, quest) - quests.begin()) + 1;
    if (isVictory && next < quests.size()) Open(progress, quests[next]);
    else Leave(progress, chapter);
}

// Tickets win a quest that the player has mastered, with the points of that day. Each kind costs as many as the chapter says.
void AutoClear(Call& call)
{
    const Place place(call);
    const std::string id = call.Text("quest_id"), ticket = call.Text("ticket");
    const Value quest = place.row ? Find(place.row["c12"].List(), "n1", id) : Value();
    const Value progress = quest ? ProgressIn(call, place) : Value();
    const int grade = ticket == "Autoclear_Ticket1" ? 0 : ticket == "Autoclear_Ticket2" ? 1 : 2;
    if (!quest || !progress["Joined"].Bool() || !progress["Quests"].Contains(id) || AmountIn(progress["Quests"][id], "Stars") < 3)
        return call.Refuse(Message::AUTO_CLEAR_R46, Refusal::NOTFOUND);
    const int64_t price = place.row.Contains("c17") ? place.row["c17"][size_t(grade)].To<int64_t>() : 1;
    if (!call.Pay(ticket, price)) return call.Refuse(Message::AUTO_CLEAR_R46, Refusal::INSUFFICIENTFUNDS);
    const std::string currency = Find(call.content.Table("Books").List(), "b1", place.book)["b4"].Text();
    call.Send(Message::AUTO_CLEAR_R46, ValueList{Pay(call, currency, quest["n6"].To<double>())});
    Advance(progress, place.row, quest, true, AmountIn(progress["Quests"][id], "Best"));
    call.Send(Message::UPDATE_NEW_PVE_PROGRESS, ProgressIn(call, place.book));
}

const Answer kAnswers[] = {
    {"POST lk_modular_pve/auto_clear/", AutoClear},
    {"POST lk_modular_pve/get_new_pve_data/", Describe},
    {"POST lk_modular_pve/get_new_pve_progress/", Progress},
    {"POST lk_modular_pve/join_chapter/", Join},
    {"POST lk_modular_pve/equip_enforcer/", EquipEnforcer},
    {"POST lk_modular_pve/get_leaderboard/", Ranking},
    {"POST lk_modular_pve/get_leaderboard_ranks_in_book/", RanksInBook<false>},
    {"POST lk_modular_pve/get_leaderboard_rewards_in_book/", RanksInBook<true>},
    {"POST lk_modular_pve/claim_rewards/", Claim},
};

} // namespace

extern const Answers kBookAnswers = kAnswers;

// Points pay, also those of a lost match.
void SendBookResult(Call& call, const Value& battle, const Value& result, const ValueList& superstars)
{
    const Place place(call, battle["book"].Text(), battle["chapter"].Text(), battle["difficulty"].To<int64_t>());
    const std::string id = battle["quest"].Text();
    const Value quest = place.row ? Find(place.row["c12"].List(), "n1", id) : Value();
    if (!quest) return call.Refuse(Message::END_MATCH_R46, Refusal::BATTLE_RESULTS_NOT_FOUND);
    const Value progress = ProgressIn(call, place);
    const bool isVictory = result["victory"].Bool();
    const int64_t score = AmountIn(result, "score"), most = quest.Contains("n8") ? quest["n8"].To<int64_t>() : 0;

    const double earned = quest["n6"].To<double>() * (most > 0 ? std::min(1.0, double(score) / double(most)) : isVictory);
    const std::string currency = Find(call.content.Table("Books").List(), "b1", place.book)["b4"].Text();
    ValueList rewards{
        Pay(call, currency, std::round(earned * BoostOf(battle))), Pay(call, currency, std::round(earned)), isVictory ? kExperience : 0};
    const Value& best = progress["Quests"];
    int once = 0;
    if (isVictory && !best.Contains(id) && quest.Contains("n9")) {
        for (const Value& reward : quest["n9"].List()) rewards.push_back(Json::Write(GivePrize(call, Portion(reward.Text()))));
        once = int(quest["n9"].size());
    }
    rewards.push_back(once);

    if (isVictory) {
        call.Tell("None", "RankXP", AddTo(call.player, "rank_xp", kExperience), kExperience);
        const Value before = best.Contains(id) ? best[id] : Value(ValueMap{});
        best.Set(id, ValueMap{{"Best", std::max(score, AmountIn(before, "Best"))},
                         {"Stars", std::max(AmountIn(result, "stars"), AmountIn(before, "Stars"))}});
    }
    Advance(progress, place.row, quest, isVictory, score);
    call.Send(Message::END_MATCH_R46, isVictory, superstars, rewards, 0);
    call.Send(Message::UPDATE_NEW_PVE_PROGRESS, ProgressIn(call, place.book));
}
