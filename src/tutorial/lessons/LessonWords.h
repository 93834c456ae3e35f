#pragma once
#include <initializer_list>
#include <string>
#include <string_view>

class TutorialController;

// What the table of lessons may ask for and do, by name. Each feature adds its own words in its own sources:
//
//     static const LessonActions s_actions{
//         {"MoveFactionHomeToTop", [](TutorialController&, const std::string&) { ScrollHome({0, 1}); }},
//     };
//     static const LessonConditions s_conditions{
//         {"VipR25_IsSubscriber", [](const std::string&) { return PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber(); }},
//     };
//
// The text is what stands in the brackets behind the name; empty without any. Actions that nobody has added do nothing.
struct LessonAction {
    std::string_view name;
    void (*run)(TutorialController& lessons, const std::string& text);
};
struct LessonCondition {
    std::string_view name;
    bool (*holds)(const std::string& text);
};
struct LessonActions {
    LessonActions(std::initializer_list<LessonAction> actions);
};
struct LessonConditions {
    LessonConditions(std::initializer_list<LessonCondition> conditions);
};

namespace LessonWords {
void Do(TutorialController& lessons, const std::string& entry); // "Name(text)" or "Name"
enum class Answer { No, Yes, Unknown };                         // of a condition that nobody has added
Answer Ask(const std::string& entry);
}
