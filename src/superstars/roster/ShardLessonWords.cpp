// What the lesson about shards does in the roster.
#include "app/home/ScreenQueries.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/roster/RosterRows.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"

static Ref<RosterInventoryController> OpenRoster() { return FindOnStack<RosterInventoryController>(); }

// The next lesson of the roster waits for the end of this one.
static Routine GoOnTeaching(Ref<RosterInventoryController> roster)
{
    co_await Until([] { return !TutorialController::IsTeaching(); });
    if (roster) roster->CheckR24Tutorial();
}

static const LessonActions s_shardActions{
    {"JumToRosterSection",
        [](TutorialController&, const std::string& name) {
            const std::optional<RosterSectionType> section = Parse<RosterSectionType>(name);
            if (const Ref<RosterInventoryController> roster = OpenRoster(); roster && section) roster->JumToSection(*section);
        }},
    {"OnEndShardTutorial",
        [](TutorialController&, const std::string&) {
            const Ref<RosterInventoryController> roster = OpenRoster();
            if (!roster) return;
            roster->ScrollToPos(0);
            roster->StartRoutine(GoOnTeaching(roster));
        }},
};
