#include "app/home/HomeTutorialTrigger.h"
#include "tutorial/lessons/LessonWords.h"
#include "tutorial/TutorialController.h"

// Shows the odd jobs once their button stands on the home, which it does after a newcomer's own quests.
namespace {
class OddJobsTutorialTrigger : public HomeTutorialTrigger {
    COMPONENT(OddJobsTutorialTrigger, HomeTutorialTrigger)
public:
    void TriggerTutorials() override
    {
        if (TutorialController::Instance() && IsHomeFree(FirstStateOf("R33_Daily_Mission_No_Torvo_Mission")))
            LessonWords::Do(*TutorialController::Instance(), "StartDailyMissionIfNeed");
    }
};
DESCRIBE(OddJobsTutorialTrigger) {}
} // namespace
