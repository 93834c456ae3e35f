#include "superstars/mentors/MentorTutorialUnlock_R49.h"

#include "app/assets/ZQXResourceManager.h"
#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "superstars/mentors/RosterSuperstarMentorTileController.h"

DESCRIBE(MentorTutorialUnlock_R49)
{
    TEMPLATE("Prefabs/frontEnd_Entourage_Welcome_Mentor");
    OPTIONAL_FIELDS(imgTutorial)
    BUTTONS(OnclickGo)
}

Routine MentorTutorialUnlock_R49::PushRoutine(Ptr<ScreenInfo> info)
{
    mentorController = info ? info->TryGet<Ref<RosterSuperstarMentorTileController>>(MentorController) : nullptr;
    if (imgTutorial) ZQXResourceManager::LoadOnDemandLooseTextureToImage("UI/R49/Mentor/R49_MENTOR_FTUE_img", imgTutorial);
    co_await UIScreen::PushRoutine(info);
}

// The place opens whatever way the player leaves: nobody tells him again.
Routine MentorTutorialUnlock_R49::PopRoutine()
{
    co_await UIScreen::PopRoutine();
    if (mentorController) mentorController->TriggerAmin();
}
