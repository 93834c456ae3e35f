/*
 * Unpacks the reply to a battle request into one static record, which StartOfMatch hands out by
 * reference, so callers can change it in place. Each read begins with an empty record, which the
 * maps in the messages then fill in turn.
 */
#include "battle/results/StartedMatch.h"

#include "engine/core/Numbers.h"
#include "engine/core/Reset.h"

static StartedMatch s_start;
static const OnReload s_reset([] { s_start = {}; });

StartedMatch& StartOfMatch() { return s_start; }

// {superstar: {item: amount}}, of which only the first item counts
List<MentorBonus> ReadMentorBonuses(const Value& record)
{
    List<MentorBonus> bonuses;
    if (!record.IsMap()) return bonuses;
    for (const auto& [superstar, items] : record.Map()) {
        if (!items.IsMap() || items.Map().empty()) continue;
        const auto& [item, value] = *items.Map().begin();
        int amount = 0;
        // Text that isn't a number adds no bonus, nor does an amount below 1.
        if (TryParseNumber(value.To<std::string>(), amount) && amount >= 1) bonuses.Add({superstar, item, amount});
    }
    return bonuses;
}

static void ReadRecord(const Value& record)
{
    auto take = [&](std::string_view key, Value& place) {
        // A missing key leaves what an earlier record has set.
        if (const Value* value = record.Find(key)) place = *value;
    };
    // This key decides for all three: a record with rbe_points but no css_rewards changes none of
    // them.
    if (record.Contains("css_rewards")) {
        take("css_rewards", s_start.cssRewardDataStartMatch_R44);
        take("css_rewards_r48", s_start.cssRewardDataStartMatch_R48);
        take("rbe_points", s_start.rbeProgressDataStartMatch_R48);
    }
    if (const Value* bonuses = record.Find("mentor_bonus")) s_start.cssMentorRewardLst = ReadMentorBonuses(*bonuses);
}

void ReadStartOfMatch(const Value& messages)
{
    s_start = {};
    if (!messages.IsList()) return;
    for (const Value& message : messages.List()) { // [type, code, [record, ...]]
        if (!message.IsList() || message.size() < 3 || !message[2].IsList()) continue;
        for (const Value& record : message[2].List())
            if (record.IsMap()) ReadRecord(record);
    }
}
