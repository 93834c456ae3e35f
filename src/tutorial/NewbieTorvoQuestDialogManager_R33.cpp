#include "tutorial/NewbieTorvoQuestDialogManager_R33.h"

#include "app/profile/PlayerInfoScript.h"
#include "tutorial/TutorialController.h"

void NewbieTorvoQuestDialogManager_R33::CheckAndShowActiveTorvoQuestDialog(const std::string& block)
{
    const Ref<TutorialController>& tutorials = TutorialController::Instance();
    if (tutorials && PlayerInfoScript::Instance()->HasTorvoQuest() && !tutorials->IsBlockComplete(block))
        tutorials->StartTutorialBlock(block);
}
