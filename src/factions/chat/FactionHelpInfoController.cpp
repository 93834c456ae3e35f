#include "factions/chat/FactionHelpInfoController.h"

#include "factions/chat/HealHelp.h"
#include "net/ICMultiplayerEvent.h"

DESCRIBE(FactionHelpInfoController) { BUTTONS(OnClickHelpRequestOpen) }

void FactionHelpInfoController::Setup()
{
    ICMultiplayerEvent::OnInvationTeamReformated += Bind(this, &FactionHelpInfoController::CloseScreen);
}
void FactionHelpInfoController::OnDestroyed()
{
    ICMultiplayerEvent::OnInvationTeamReformated -= Bind(this, &FactionHelpInfoController::CloseScreen);
}
void FactionHelpInfoController::OnClickHelpRequestOpen() { HealHelp::OpenRequest(); }
