/*
 * Shows the tutorial picture and remembers in the preferences that it was seen. PushRoutine
 * registers Save as the close callback, while the button calls Save itself, may scroll the events
 * hub, and then closes.
 */
#include "battle/hud/StipulationTutorial_r49.h"

#include "app/assets/ZQXResourceManager.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "events/hubs/EventsMenuController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"

DESCRIBE(StipulationTutorial_r49)
{
    TEMPLATE("Prefabs/frontEnd_stipulation_tutorial_r49");
    FIELDS(btnLetGo, tutImage)
    BUTTONS(OnClickLetGoButton)
}

Routine StipulationTutorial_r49::PushRoutine(Ptr<ScreenInfo> info)
{
    closeScreenCallback = Bind(this, &StipulationTutorial_r49::Save);
    shouldAutoScroll = info && info->TryGet<bool>("ShouldAutoScroll");
    if (tutImage) ZQXResourceManager::LoadOnDemandLooseTextureToImage(TUT_BACKGROUND_URL, tutImage);
    Switch(tutImage, true);
    return UIScreen::PushRoutine(info);
}

void StipulationTutorial_r49::Save()
{
    if (!Preferences::Has(kViewed)) Preferences::SetInt(kViewed, 1);
    // Cleared so that CloseScreen, called after the button has saved, finds no callback to run a
    // second time.
    closeScreenCallback = nullptr;
}

void StipulationTutorial_r49::OnClickLetGoButton()
{
    Save();
    const Ref<EventsMenuController> hub = UIManager::Instance()->TryGetScreen<EventsMenuController>();
    // Needs both the flag from the opening info and a hub that is found.
    if (shouldAutoScroll && hub) hub->ScrollToStipulationSection();
    CloseScreen();
}
