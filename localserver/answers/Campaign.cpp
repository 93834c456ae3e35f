#include "localserver/Campaign.h"

#include "localserver/Answers.h"
#include "localserver/Contests.h"
#include "localserver/SampleContent.h"

#include <algorithm>

Value DoneQuests(const Call& call, int64_t difficulty)
{
    const std::string key = difficulty > 0 ? "quests_" + std::to_string(difficulty) : "quests";
    if (!call.player.Contains(key)) call.player.Set(key, ValueMap{});
    return call.player[key];
}

static constexpr const char* kDifficulties[] = {"normal", "hard", "hell"};

Value ArchiveOf(const Call& call, const std::string& only, int64_t onlyAt)
{
    const Value archive = ValueMap{};
    for (int difficulty = 0; difficulty < 3; ++difficulty)
        for (const auto& [quest, stars] : DoneQuests(call, difficulty).Map()) {
            if (!only.empty() && (quest != only || difficulty != onlyAt)) continue;
            const Value row = call.content.Row("Quest", quest);
            const Value chapter = row ? call.content.Row("Chapters", row["A0"].Text()) : Value();
            if (!chapter) continue;
            const std::string line = chapter["QuestLine"].Text();
            if (!archive.Contains(line)) archive.Set(line, ValueMap{});
            if (!archive[line].Contains(kDifficulties[difficulty])) archive[line].Set(kDifficulties[difficulty], ValueMap{});
            archive[line][kDifficulties[difficulty]].Set(quest, stars);
        }
    return archive;
}

// Chapters and how far the player has come.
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

// Whoever wants to see one quest stands before it, as if all before it were won.
Value DoneBefore(const Call& call, const std::string& quest)
{
    Value done = ValueMap{};
    for (const Value& chapter : call.content.Table("Chapters").List())
        for (const Value& before : QuestsOf(call, chapter["ID"].Text())) {
            if (before.Text() == quest) return done;
            done.Set(before.Text(), 3);
        }
    return DoneQuests(call, 0);
}

// With all stars of a chapter its next difficulty opens. Members may have begun there before.
bool IsOpenAt(const Call& call, const std::string& chapter, int difficulty)
{
    constexpr int64_t kAllStars = 3;
    const Value easier = DoneQuests(call, difficulty - 1), done = DoneQuests(call, difficulty);
    const ValueList quests = QuestsOf(call, chapter);
    return std::ranges::all_of(quests, [&](const Value& quest) { return AmountIn(easier, quest.Text()) >= kAllStars; }) ||
           std::ranges::any_of(quests, [&](const Value& quest) { return done.Contains(quest.Text()); });
}

bool IsInServerBook(const Call& call, const std::string& quest)
{
    const Value row = call.content.Row("Quest", quest);
    const Value chapter = row ? call.content.Row("Chapters", row["A0"].Text()) : Value();
    return chapter && chapter.Contains("IsTicketedEvent");
}

int64_t BonusTimeOf(const Call& call, const std::string& quest, int difficulty)
{
    const Value row = call.content.Row(difficulty > 0 ? "Quest_" + std::to_string(difficulty) : "Quest", quest);
    return row ? ContestBonusTime(call, row, difficulty) : -1;
}

// At Normal the chapters of each book open in turn.
void Progress(Call& call)
{
    const Value wished = call.player.Contains("next_quest") ? call.player["next_quest"] : Value();
    Value books = ValueMap{}, last = "", lastOnRoad = "";
    for (int difficulty = 0; difficulty < 3; ++difficulty) {
        const Value done = difficulty == 0 && wished ? DoneBefore(call, wished.Text()) : DoneQuests(call, difficulty);
        List<std::string> closed; // books whose next chapters have to wait
        for (const Value& chapter : call.content.Table("Chapters").List()) {
            if (!chapter.Contains("BookID") || chapter.Contains("IsTicketedEvent") || chapter.Contains("IsFightCard")) continue;
            const std::string book = chapter["BookID"].Text(), id = chapter["ID"].Text();
            if (difficulty > 0 ? !IsOpenAt(call, id, difficulty) : closed.Contains(book)) continue;
            Value quests = ValueMap{}, fresh = ValueList{};
            int64_t stars = 0;
            for (const Value& quest : QuestsOf(call, id)) {
                const Value* earned = done.Find(quest.Text());
                ValueMap progress{{"ClaimedCSS", BonusTimeOf(call, quest.Text(), difficulty)}};
                if (earned) progress.Set("stars", *earned);
                quests.Set(quest.Text(), progress);
                if (!earned) { // the first without stars is new
                    fresh = ValueList{quest};
                    closed.Add(book);
                    break;
                }
                stars += earned->To<int64_t>();
                last = quest;
                if (chapter["QuestLine"].Text() == "Main") lastOnRoad = quest;
            }
            if (!books.Contains(book)) books.Set(book, ValueMap{{"difficulties", ValueMap{}}});
            const Value& roads = books[book]["difficulties"];
            if (!roads.Contains(kDifficulties[difficulty])) roads.Set(kDifficulties[difficulty], ValueMap{{"leagues", ValueMap{}}});
            roads[kDifficulties[difficulty]]["leagues"].Set(id, ValueMap{{"new", fresh}, {"stars", stars}, {"quests", quests}});
        }
    }
    for (const auto& [chapter, progress] : ProgressInCards(call).Map())
        books.Set(call.content.Row("Chapters", chapter)["BookID"].Text(),
            ValueMap{{"difficulties", ValueMap{{"normal", ValueMap{{"leagues", ValueMap{{chapter, progress}}}}}}}});
    const Value battle = MapIn(call.player, "battle");
    const std::string fought = battle && battle.Contains("quest") ? battle["quest"].Text() : "";
    if (RunOfQuest(call, fought) || IsInServerBook(call, fought)) last = fought; // the game goes back to its map, and there to the next one
    if (wished && IsInServerBook(call, wished.Text())) last = lastOnRoad = wished; // these books are not listed here
    call.Send(Message::GET_PVE_PROGRESS, ValueMap{{"books", books}, {"last_active_quest", ValueList{last}},
                                             {"last_active_quest_main", ValueList{lastOnRoad}}, {"archive", ArchiveOf(call)}});
}

// For developers: all quests up to the named one count as won. What is not named means all of them.
void WinQuests(Call& call)
{
    const std::string book = call.Text("book"), difficulty = call.Text("difficulty"), league = call.Text("league"),
                      last = call.Text("quest");
    const int64_t stars = std::clamp<int64_t>(call.Int("stars"), 1, 3);
    for (int i = 0; i < 3; ++i) {
        if (!difficulty.empty() && difficulty != kDifficulties[i]) continue;
        const Value done = DoneQuests(call, i);
        bool isOver = false;
        for (const Value& chapter : call.content.Table("Chapters").List()) {
            if (isOver || !chapter.Contains("BookID") || chapter.Contains("IsTicketedEvent") || chapter.Contains("IsFightCard")) continue;
            if (!book.empty() && chapter["BookID"].Text() != book) continue;
            for (const Value& quest : QuestsOf(call, chapter["ID"].Text())) {
                done.Set(quest.Text(), std::max(stars, AmountIn(done, quest.Text())));
                if (quest.Text() == last) break;
            }
            isOver = chapter["ID"].Text() == league;
        }
    }
    Progress(call);
    call.Send(Message::CHEAT_UNLOCK_PVE);
}

const Answer kAnswers[] = {
    {"POST pve/unlock_pve/", WinQuests},
    {"POST pve/progress/", Progress},
    {"POST pve/join_fight_card/", JoinCard},
    {"POST pve/exit_fight_card/", LeaveCard},
};

} // namespace

void TellCampaign(Call& call) { Progress(call); }

static const bool s_added = AddAnswers(kAnswers);
