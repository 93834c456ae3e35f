#include "tutorial/NewbieTorvoQuestDialogManager_R33.h"

#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Text.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/TutorialController.h"

void NewbieTorvoQuestDialogManager_R33::CheckAndShowActiveTorvoQuestDialog(const std::string& block)
{
    // "Dialog_Tq_Win_Road" belongs to the quest "TQ_WIN_ROAD".
    const Ref<TutorialController>& tutorials = TutorialController::Instance();
    const PlayerInfoScript& player = *PlayerInfoScript::Instance();
    const Ptr<NewbieTorvoQuest_R33> quest = player.HasTorvoQuest() ? player.ActiveTorvoQuest() : nullptr;
    const bool isOn = quest && quest->State == NewbieTorvoQuestState_R33::InProgress && EqualIgnoringCase("Dialog_" + quest->ID, block);
    if (tutorials && isOn && !tutorials->IsBlockComplete(block)) tutorials->StartTutorialBlock(block);
}
