#include "tutorial/lessons/LessonWords.h"

#include "tutorial/TutorialController.h"

#include <unordered_map>

// Filled before the program begins, by sources in any order.
static auto& Actions()
{
    static std::unordered_map<std::string_view, LessonAction> actions;
    return actions;
}
static auto& Conditions()
{
    static std::unordered_map<std::string_view, LessonCondition> conditions;
    return conditions;
}

LessonActions::LessonActions(std::initializer_list<LessonAction> actions)
{
    for (const LessonAction& action : actions) Actions().emplace(action.name, action);
}
LessonConditions::LessonConditions(std::initializer_list<LessonCondition> conditions)
{
    for (const LessonCondition& condition : conditions) Conditions().emplace(condition.name, condition);
}

void LessonWords::Do(TutorialController& lessons, const std::string& entry)
{
    const TutorialController::FunctionCall call = TutorialController::ParseFunctionCall(entry);
    const auto known = Actions().find(call.name);
    if (known != Actions().end()) known->second.run(lessons, call.argument.value_or(""));
}

LessonWords::Answer LessonWords::Ask(const std::string& entry)
{
    const TutorialController::FunctionCall call = TutorialController::ParseFunctionCall(entry);
    const auto known = Conditions().find(call.name);
    if (known == Conditions().end()) return Answer::Unknown;
    return known->second.holds(call.argument.value_or("")) ? Answer::Yes : Answer::No;
}
