#include "app/home/LaurelTutorialTrigger.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "tutorial/TutorialController.h"

DESCRIBE(LaurelTutorialTrigger) {}

void LaurelTutorialTrigger::TriggerTutorials()
{
    const Ptr<PlayerLaurelRewardEventManager> rewards = PlayerInfoScript::League().LaurelRewardManager();
    if (TutorialController::Instance() && rewards && rewards->isAnyRewardClaimable() && !IsDone("LaurelTutorialR42") &&
        IsHomeFree(FirstStateOf("LaurelTutorialR42")))
        Start("LaurelTutorialR42");
}
