#include "campaign/TicketedEventTutorialPopupController.h"

#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/system/Preferences.h"
#include "ui/TemplateParts.h"

DESCRIBE(TicketedEventTutorialPopupController)
{
    TEMPLATE("Prefabs/frontEnd_ticketed_event_tutorial");
    BUTTONS(OnClickOkButton)
}

void TicketedEventTutorialPopupController::SetTitle(int) { Write(title, ZQXLocalization::Get("!!R46_TICKETED_EVENT_TITLE")); }

void TicketedEventTutorialPopupController::OnClickOkButton()
{
    Preferences::SetInt(GameConstants::HasPlayedTicketedEventTutorial, 1);
    Back();
}
