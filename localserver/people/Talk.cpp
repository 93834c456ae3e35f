/*
 * Chooses what people say in chats and builds the messages that carry it. AnswerTo decides whether
 * anybody hears the player, who replies and how long that takes, and returns a Remark, which
 * becomes a message when its MakeMessage is called. Lines come from a table by place and language,
 * and a number given by the caller selects one.
 */
#include "localserver/people/Talk.h"

#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/people/Club.h"
#include "localserver/SampleContent.h"

#include <algorithm>
#include <vector>

// That of his game. Nobody speaks any other than these two.
static std::string LanguageOf(const Value& player)
{
    const Value* language = player.Find("language");
    return language && language->Text() == "DE" ? "DE" : "EN";
}

std::string Talk::Line(const SampleContent& content, const Value& player, const char* place, uint64_t luck)
{
    std::vector<Value> lines;
    for (const Value& line : content.Table("ChatLines").List())
        if (line["Place"].Text() == place) lines.push_back(line[LanguageOf(player)]);
    return lines.empty() ? "" : lines[luck % lines.size()].Text();
}

std::string Talk::LineInTurn(const Call& call, const char* place, const Habit& talking, const Act& act)
{
    // With 10 lines, successive turns give 0, 3, 6, 9, 2 and so on through all ten. This needs a
    // number of lines that is not a multiple of 13.
    constexpr uint64_t kStep = 13; // goes through any place's lines before one comes again
    return Line(call.content, call.player, place, uint64_t(act.time / talking.every) * kStep);
}

Value Talk::MakeMessage(const Person& who, const std::string& line, int64_t time, const std::string& faction, const std::string& team)
{
    return ValueMap{{"UDID", who.Id()}, {"UserName", who.Name()}, {"Message", line}, {"TargetAlliance", faction}, {"TeamID", team},
        {"portrait", nullptr}, {"TimeOfSubmission", ""}, {"TimestampSubmissionMS", time * 1000}, {"timeToken", 0}, {"Type", "Chat"},
        {"Polarity", "Neutral"}};
}

// The time is taken here and not in AnswerTo, so the message bears the moment it is made.
Value Remark::MakeMessage() const { return Talk::MakeMessage(Person(who), line, NowSeconds(), faction, team); }

std::optional<Remark> AnswerTo(const Value& player, const SampleContent& content, const std::string& channel, const Value& said)
{
    const Value* kind = said.IsMap() ? said.Find("Type") : nullptr;
    if (!kind || kind->Text() != "Chat") return std::nullopt;
    const Club own(player);
    std::vector<Person> mates = own ? own.Members() : std::vector<Person>();
    const bool isForAll = channel.starts_with("ChatGlobal");
    // Without a faction the id is empty and the prefix would fit other channels; the test for
    // mates comes first and rules that out.
    if (!isForAll && (mates.empty() || !channel.starts_with("Chat" + own.Id()))) return std::nullopt;
    constexpr int kSoon = 4000, kLate = 16000;
    constexpr int64_t kPause = 3; // s: who writes on after it hears the next answer, not the same once more
    const uint64_t luck = Fate(said["Message"].Text(), uint64_t(NowSeconds()));
    // Sleepers are dropped only if somebody is awake; otherwise all stay, so the choice below has
    // at least one to pick from.
    if (std::ranges::any_of(mates, [](const Person& mate) { return mate.IsAwake(NowSeconds()); }))
        std::erase_if(mates, [](const Person& mate) { return !mate.IsAwake(NowSeconds()); });
    const Person who = isForAll ? Person(SomebodyAwake(Crowd(), NowSeconds(), luck).who) : mates[luck % mates.size()];
    if (!isForAll) own.NoteAct(who, NowSeconds());
    // The delay runs from 4000 to 15999 ms: a luck of 30500 leaves 6500 and gives 10500.
    return Remark{.after = kSoon + int(luck % (kLate - kSoon)),
        .who = who.number,
        .line = Talk::Line(content, player, Talk::kAnswer, uint64_t(NowSeconds() / kPause)),
        .faction = said["TargetAlliance"].Text(),
        .team = said["TeamID"].Text()};
}
