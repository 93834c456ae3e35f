#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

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
    return call.player["quests"];
}

// A chapter opens when the one before it is done. The first quest without stars is new, and the quest before it was played last.
void Progress(Call& call)
{
    const Value* wished = call.player.Find("next_quest");
    const Value done = wished && !wished->IsNull() ? DoneBefore(call, wished->Text()) : call.player["quests"];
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

const Answer kAnswers[] = {
    {"POST pve/progress/", Progress},
    {"POST pve/join_fight_card/", [](Call& call) { call.Send(Message::JOIN_FIGHT_CARD, ValueList{NewId(), ValueList{}}); }},
    {"POST pve/exit_fight_card/", "[3156, 0, []]"},
    {"POST lk_modular_pve/equip_enforcer/", "[46200, 0]"},
    // The books of the newer campaign come as the same map in another format.
    {"POST lk_modular_pve/get_new_pve_data/", [](Call& call) { call.SendBinary(ValueMap{{"data", ValueList{}}, {"success", true}}); }},
};

} // namespace

extern const Answers kCampaignAnswers = kAnswers;
