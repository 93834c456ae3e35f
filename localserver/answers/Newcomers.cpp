/*
 * Keeps the quests of a player's first week: it creates them, counts deeds towards them and pays
 * their prizes. Each quest goes from InProgress through Claimable to Claimed. CountForNewcomers
 * makes the first step and ClaimNewcomersPrize the second. The deadline is only looked at in
 * IsNewcomer; counting and claiming don't check it themselves.
 */
#include "localserver/Newcomers.h"

#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Deeds.h"
#include "localserver/SampleContent.h"

// player["newcomer"]: "until" in seconds since 1970, and "quests" as the game reads them. All of them run from the beginning on.

static constexpr const char *kOpen = "InProgress", *kDone = "Claimable", *kPaid = "Claimed";

// A player without newcomer data gets an empty map, so the loops over it simply do nothing.
static Value Quests(const Call& call)
{
    const Value newcomer = MapIn(call.player, "newcomer");
    return newcomer ? newcomer["quests"] : Value(ValueMap());
}

void BeginNewcomersQuests(Call& call)
{
    constexpr int64_t kWeek = 7 * kSecondsPerDay;
    const Value quests = ValueMap();
    // "order" is the count before the quest is added, so the first row gets 0, the second 1.
    for (const Value& row : call.content.Table("NewbieTorvoQuest").List())
        quests.Set(row["ID"].Text(), ValueMap{{"state", kOpen}, {"progress", 0}, {"last_progress", 0}, {"order", quests.Count()}});
    call.player.Set("newcomer", ValueMap{{"until", NowSeconds() + kWeek}, {"quests", quests}});
}

void TellNewcomersQuests(Call& call)
{
    if (const Value quests = Quests(call); quests.Count() > 0) call.Send(Message::GET_NEWBIE_TORVO_QUEST_DATA, quests);
}

// A quest whose prize is still to be claimed counts as open too.
bool HasOpenQuests(const Call& call)
{
    for (const auto& [id, quest] : Quests(call).Map())
        if (quest["state"].Text() != kPaid) return true;
    return false;
}

bool IsNewcomer(const Call& call)
{
    const Value newcomer = MapIn(call.player, "newcomer");
    return newcomer && NowSeconds() < AmountIn(newcomer, "until");
}

void CountForNewcomers(Call& call, const Deed& deed)
{
    const Value moved = ValueMap();
    for (const auto& [id, quest] : Quests(call).Map()) {
        const Value row = call.content.Row("NewbieTorvoQuest", id);
        if (quest["state"].Text() != kOpen || !row || !deed.Fits(row)) continue;
        const int64_t before = AmountIn(quest, "progress"), wanted = AmountIn(row, "CompletionValue");
        quest.Set("last_progress", before);
        // Progress stops at the wanted value: 3 done, 4 more and 5 wanted give 5, and the quest
        // becomes claimable.
        quest.Set("progress", std::min(before + deed.times, wanted));
        if (before + deed.times >= wanted) quest.Set("state", kDone);
        moved.Set(id, quest);
    }
    if (moved.Count() > 0) call.Send(Message::NEWBIE_UPDATE_CURRENT_TORVO_QUEST, moved);
}

// Whoever asks again has missed the reply: it comes once more, with the balances, and pays nothing.
void ClaimNewcomersPrize(Call& call)
{
    const std::string id = call.Text("quest_id");
    const Value quests = Quests(call), *quest = quests.Find(id);
    if (!quest || (*quest)["state"].Text() == kOpen) return call.Refuse(Message::CLAIM_NEWBIE_TORVO_QUEST, Refusal::NOTFOUND);
    const bool isPaid = (*quest)["state"].Text() == kPaid;
    for (const std::string& reward : Split(call.content.Row("NewbieTorvoQuest", id)["Reward"].Text(), ',')) {
        const Portion prize(reward);
        // A claimed quest runs through the same gifts with an amount of 0.
        call.Give(prize.item, isPaid ? 0 : prize.amount);
    }
    quest->Set("state", kPaid);
    call.Send(Message::CLAIM_NEWBIE_TORVO_QUEST, ValueMap{{id, *quest}});
}
