#include "localserver/Answers.h"
#include "localserver/Campaign.h"
#include "localserver/Contests.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <optional>

namespace {

Value CardOf(const Call& call, const std::string& chapter)
{
    for (const Value& card : call.content.Table("FightCards").List())
        if (card["LeagueID"].Text() == chapter) return card;
    return {};
}

// By chapter.
Value Runs(const Call& call)
{
    if (!call.player.Contains("fight_cards")) call.player.Set("fight_cards", ValueMap{});
    return call.player["fight_cards"];
}

// When it has opened for the last time; none while it is closed. It runs between two dates, or every week on one day.
std::optional<int64_t> OpenSince(const Call& call, const Value& card)
{
    static constexpr const char* kDays[] = {"Thursday", "Friday", "Saturday", "Sunday", "Monday", "Tuesday", "Wednesday"};
    const int64_t now = TimeOfPlay(call), today = now / kSecondsPerDay;
    const std::string begin = card.Contains("StartTime") ? card["StartTime"].Text() : ""; // without dates it is always open
    for (size_t day = 0; day < std::size(kDays); ++day)
        if (begin.starts_with(kDays[day])) // 1970 began on a Thursday
            return size_t(today % 7) == day ? std::optional(today * kSecondsPerDay) : std::nullopt;
    const int64_t opened = begin.empty() ? 0 : RunningWeeks::SecondsOf(card["StartTime"]);
    const bool isOver = card.Contains("EndTime") && RunningWeeks::SecondsOf(card["EndTime"]) <= now;
    return opened <= now && !isOver ? std::optional(opened) : std::nullopt;
}

ValueList QuestsOf(const Call& call, const std::string& chapter)
{
    ValueList quests;
    for (const Value& quest : call.content.Table("Quest").List())
        if (quest["A0"].Text() == chapter) quests.push_back(quest["QuestID"]);
    return quests;
}

// Locks superstars, or frees them. The game wants to know of each.
ValueList Mark(const Call& call, const Value& ids, bool isLocked)
{
    ValueList changed;
    for (const Value& superstar : call.player["superstars"].List()) {
        if (!ids.List().Contains(superstar["ID"])) continue;
        superstar.Set("InFightCard", isLocked);
        superstar.Set("SkinLocked", isLocked);
        Value change = ValueMap{{"ID", superstar["ID"]}, {"InFightCard", isLocked}, {"SkinLocked", isLocked}};
        if (!isLocked && superstar.Contains("HPUpdatedTime")) { // nobody has recovered meanwhile; from now on they do
            superstar.Set("HPUpdatedTime", NowSeconds());
            change.Set("HPUpdatedTime", superstar["HPUpdatedTime"]);
            if (AmountIn(superstar, "HPInjuredTime") > 0) superstar.Set("HPInjuredTime", NowSeconds());
            change.Set("HPInjuredTime", AmountIn(superstar, "HPInjuredTime"));
        }
        changed.push_back(change);
    }
    return changed;
}

} // namespace

// A run ends with its evening, also when nobody has asked until the next one.
ValueList EndRunsOfClosedCards(const Call& call)
{
    ValueList freed;
    const Value runs = Runs(call);
    for (const Value& card : call.content.Table("FightCards").List()) {
        const std::string chapter = card["LeagueID"].Text();
        const std::optional<int64_t> opened = OpenSince(call, card);
        if (!runs.Contains(chapter)) continue;
        const Value run = runs[chapter];
        if (opened && (!run.Contains("begun") || AmountIn(run, "begun") >= *opened)) continue;
        for (const Value& superstar : Mark(call, runs[chapter]["wrestler_ids"], false)) freed.push_back(superstar);
        runs.Map().Remove(chapter);
    }
    return freed;
}

// Those of ordinary cards come back on Sundays, up to the number that everybody has at least.
static void GiveWeeklyTickets(Call& call)
{
    constexpr const char* kTicket = "FightCardGenericTicket";
    const int64_t week = (NowSeconds() / kSecondsPerDay + 4) / 7; // 1970 began on a Thursday
    if (AmountIn(call.player, "ticket_week") == week) return;
    call.player.Set("ticket_week", week);
    const Value least = call.content.Row("MiscParams", "FightCardTicketMin");
    const int64_t missing = (least ? least["Value"].To<int64_t>() : 0) - call.BalanceOf(kTicket);
    if (missing > 0) call.Give(kTicket, missing);
}

void EndFightCards(Call& call)
{
    GiveWeeklyTickets(call);
    if (const ValueList freed = EndRunsOfClosedCards(call); !freed.empty()) call.Send(Message::EXIT_FIGHT_CARD, freed);
}

void JoinCard(Call& call)
{
    const Value card = call.content.Row("FightCards", call.Text("fight_card_id"));
    const std::string chapter = card ? card["LeagueID"].Text() : "";
    if (!card || !OpenSince(call, card) || Runs(call).Contains(chapter)) return call.Refuse(Message::JOIN_FIGHT_CARD, Refusal::NOTFOUND);
    ValueList lineUp;
    for (const Value& id : call.Json("wrestler_ids").List()) {
        const Value pair = call.content.Row("WrestlerMapSTL", id.Text()); // a free place has no id
        lineUp.push_back(pair ? pair["Long"] : Value(""));
    }
    if (!call.Pay(card["TicketID"].Text(), card["TicketCost"].To<int64_t>()))
        return call.Refuse(Message::JOIN_FIGHT_CARD, Refusal::INSUFFICIENTFUNDS);
    const std::string id = NewId();
    Runs(call).Set(chapter, ValueMap{{"unique_id", id}, {"begun", NowSeconds()}, {"wrestler_ids", lineUp},
                                {"total_talent", call.Int("total_talent")}, {"quests", ValueMap{}}});
    call.Send(Message::JOIN_FIGHT_CARD, ValueList{id, Mark(call, lineUp, true)});
}

void LeaveCard(Call& call)
{
    const Value card = call.content.Row("FightCards", call.Text("fight_card_id"));
    const std::string chapter = card ? card["LeagueID"].Text() : "";
    Value runs = Runs(call);
    if (!runs.Contains(chapter)) return call.Send(Message::EXIT_FIGHT_CARD, ValueList{});
    const Value run = runs[chapter];
    runs.Map().Remove(chapter);
    call.Send(Message::EXIT_FIGHT_CARD, Mark(call, run["wrestler_ids"], false));
}

Value RunOfQuest(const Call& call, const std::string& quest)
{
    const Value row = call.content.Row("Quest", quest);
    const Value runs = Runs(call);
    return row && runs.Contains(row["A0"].Text()) ? runs[row["A0"].Text()] : Value();
}

std::string PrizeInRun(const Call& call, const Value& run, const std::string& quest)
{
    const std::string chapter = call.content.Row("Quest", quest)["A0"].Text();
    const ValueList quests = QuestsOf(call, chapter);
    Value tier;
    for (const Value& row : call.content.Table("FightCardRewards").List())
        if (row["RewardTierID"] == CardOf(call, chapter)["RewardID"] && row["MinTalent"].To<int64_t>() <= AmountIn(run, "total_talent"))
            tier = row;
    const auto place = std::ranges::find(quests, Value(quest)) - quests.begin();
    const Value* prize = tier ? tier.Find("RewardTable_" + std::to_string(place + 1)) : nullptr;
    const bool isWon = run["quests"].Contains(quest) && run["quests"][quest].Contains("stars");
    return prize && !isWon ? prize->Text() : "";
}

void NoteInRun(const Value& run, const std::string& quest, const Value& result)
{
    const bool isVictory = result["victory"].Bool();
    const Value state = ValueMap{{"opponent_damage", result["foes"]}};
    if (isVictory) state.Set("stars", std::max<int64_t>(1, AmountIn(result, "stars")));
    ValueList fought;
    for (const Value& superstar : result["superstars"].List()) fought.push_back(superstar["ID"]);
    if (isVictory) state.Set("winner_ids", fought);
    run["quests"].Set(quest, state);
}

Value ProgressInCards(Call& call)
{
    EndFightCards(call);
    const Value chapters = ValueMap{}, runs = Runs(call);
    for (const Value& card : call.content.Table("FightCards").List()) {
        const std::string chapter = card["LeagueID"].Text();
        const Value* run = runs.Find(chapter);
        Value quests = ValueMap{}, fresh = ValueList{};
        for (const Value& quest : QuestsOf(call, chapter)) {
            const Value* known = run ? (*run)["quests"].Find(quest.Text()) : nullptr;
            ValueMap state = known ? known->Map() : ValueMap{};
            if (const Value row = call.content.Row("Quest", quest.Text())) state.Set("ClaimedCSS", ContestBonusTime(call, row, 0));
            quests.Set(quest.Text(), state);
            if (known && known->Contains("stars")) continue;
            fresh.List().push_back(quest); // the next one to fight
            break;
        }
        ValueMap progress = run ? run->Map() : ValueMap{};
        progress.Set("quests", quests);
        progress.Set("new", fresh);
        chapters.Set(chapter, progress);
    }
    return chapters;
}
