/*
 * Keeps at most one join prompt, in mInstance, and moves it in and out with tweens. Open creates
 * it or brings back the present one; Close hides it and destroys it when the tween ends, unless it
 * was reopened.
 */
#include "factions/members/AllianceJoinPromptController.h"

#include "core/OptionalFields.h"
#include "engine/scene/Instantiate.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(AllianceJoinPromptController)
{
    TEMPLATE("Prefabs/frontEnd_allianceJoinPrompt");
    OPTIONAL_FIELDS(showTween, hideTween)
    BUTTONS(OnJoinClick, OnCloseClick)
}

void AllianceJoinPromptController::Open()
{
    if (!mInstance) {
        // No tween is started here: a new prompt plays its own in OnFirstFrame.
        mInstance = Instantiate(UITemplates::GetPrefabComponent<AllianceJoinPromptController>("frontEnd_allianceJoinPrompt"));
        return;
    }
    mInstance->mIsClosing = false; // it comes back
    PlayTween(mInstance->showTween);
}

void AllianceJoinPromptController::Close()
{
    // The exchange sets the flag and returns its old value, so a second Close during the tween
    // does nothing and the destruction is scheduled once.
    if (!mInstance || std::exchange(mInstance->mIsClosing, true)) return;
    PlayTween(mInstance->hideTween, Bind(mInstance.get(), [](AllianceJoinPromptController& self) {
        if (self.mIsClosing) DestroySoon(self.GetObject()); // unless it was opened again meanwhile
    }));
}

void AllianceJoinPromptController::OnFirstFrame() { PlayTween(showTween); }

void AllianceJoinPromptController::OnJoinClick()
{
    UIManager::Instance()->QueuePush("frontEnd_allianceNoAlliance");
    Close();
}
