#include "events/hubs/CareerGenericTabButton.h"

#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "ui/stack/GenericTabButtonScript.h"
#include "ui/TemplateParts.h"

DESCRIBE(CareerGenericTabButton) { FIELDS(TxtName, TxtProgress, TxtLock, LockPanel) }

void CareerGenericTabButton::SetTabButton(const std::string& progress, bool islock, int leagueUnlock)
{
    if (!tab) tab = GetComponent<GenericTabButtonScript>();
    if (TxtName) TxtName->SetText(ToUpper(TxtName->GetText()));
    Write(TxtProgress, progress);
    Write(TxtLock, ZQXLocalization::Fill("!!R42_UNLOCK_AT_LEAGUE", leagueUnlock));
    Switch(TxtProgress, !islock);
    Switch(LockPanel, islock);
}
