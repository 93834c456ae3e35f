// What the lesson about shards does in the roster.
#include "app/home/ScreenQueries.h"
#include "engine/core/Numbers.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/roster/RosterRows.h"
#include "tutorial/lessons/LessonCourse.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"

static Ref<RosterInventoryController> OpenRoster() { return FindOnStack<RosterInventoryController>(); }

// The next lesson of the roster waits for the end of this one.
static Routine GoOnTeaching(Ref<RosterInventoryController> roster)
{
    co_await Until([] { return !TutorialController::IsTeaching(); });
    if (roster) roster->CheckR24Tutorial();
}

// The first row of the first section, and nothing else.
static void ShowSection(TutorialController& lessons)
{
    if (OpenRoster()) ScreenOf(lessons).SpeakOf(GuidedTarget("Container/RosterRow"));
}
static Routine ShowSectionAfter(Ref<TutorialController> lessons, float delay)
{
    const Ptr<TutorialState> state = TutorialController::GetActiveState();
    co_await Seconds(delay);
    if (lessons && TutorialController::GetActiveState() == state) ShowSection(*lessons);
}

static const LessonActions s_shardActions{
    {"ShardIntroduceStateShade", [](TutorialController& lessons, const std::string&) { ShowSection(lessons); }},
    {"ShowShadeForRosterSection",
        [](TutorialController& lessons, const std::string& seconds) {
            float delay = 0;
            TryParseNumber(seconds, delay);
            lessons.StartRoutine(ShowSectionAfter(&lessons, delay));
        }},
    {"OnStartShardTutorial",
        [](TutorialController&, const std::string&) {
            if (const Ref<RosterInventoryController> roster = OpenRoster()) roster->SetActiveScroll(false);
        }},
    {"JumToRosterSection",
        [](TutorialController&, const std::string& name) {
            const std::optional<RosterSectionType> section = Parse<RosterSectionType>(name);
            if (const Ref<RosterInventoryController> roster = OpenRoster(); roster && section) roster->JumToSection(*section);
        }},
    {"OnEndShardTutorial",
        [](TutorialController&, const std::string&) {
            const Ref<RosterInventoryController> roster = OpenRoster();
            if (!roster) return;
            roster->SetActiveScroll(true);
            if (roster->mSortType == RosterSortType::Shard) roster->OnClickSortType(0); // as the lesson had them
            roster->ScrollToPos(0);
            roster->StartRoutine(GoOnTeaching(roster));
        }},
};
