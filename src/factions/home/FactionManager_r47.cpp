#include "factions/home/FactionManager_r47.h"

#include "core/Follow.h"
#include "engine/core/NotBuilt.h"
#include "engine/system/Preferences.h"
#include "events/SeasonEvents.h"

DESCRIBE(FactionManager_r47) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

StoredMark::operator bool() const { return Preferences::GetText(m_key) == "True"; }
StoredMark& StoredMark::operator=(bool value)
{
    Preferences::SetText(m_key, value ? "True" : "False");
    return *this;
}

void FactionManager_r47::OnEnabled() { Follow(this, ICMultiplayerEvent::onLeagueUp, &FactionManager_r47::HandleOnLeagueUp); }

void FactionManager_r47::ResetFactionUIVars()
{
    GetInvasionDone = GetFactionR23Done = GetFactionQuestDone = false;
    GetInvasionDoneButError = GetFactionR23DoneButError = GetFactionQuestDoneButError = false;
}
bool FactionManager_r47::CanOpenFactionUI() const { return GetInvasionDone && GetFactionR23Done && GetFactionQuestDone; }
bool FactionManager_r47::HasErrors() const { return GetInvasionDoneButError || GetFactionR23DoneButError || GetFactionQuestDoneButError; }

void FactionManager_r47::ShowQueueToast() { NOT_BUILT(); }
