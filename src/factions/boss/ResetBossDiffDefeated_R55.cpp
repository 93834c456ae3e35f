#include "factions/boss/ResetBossDiffDefeated_R55.h"

#include "app/assets/ZQXResourceManager.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "factions/boss/BossEventData.h"
#include "factions/boss/BossEventManager.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/stack/UIManager.h"

using ResetWarning = FBLobbyManager_R53::ResetBossDiffDefeteadWarning;

static const std::string kResetEvent = "rbddw_event_id";
static std::string ResetShownKey(ResetWarning::Location location) { return Format("rbddw_is_shown_in_{0}", NameOf(location)); }

std::string ResetWarning::lastEventId() { return Preferences::GetText(kResetEvent); }
void ResetWarning::SetLastEventId(std::string_view id) { Preferences::SetText(kResetEvent, id); }

bool ResetWarning::ShouldShow(Location location)
{
    const Ref<BossEventManager>& events = BossEventManager::Instance();
    return events && events->currentBossEvent && events->currentBossEvent->ID == lastEventId() &&
           !(TutorialController::HasInstance() && TutorialController::Instance()->IsAnyPanelActive()) &&
           Preferences::Has("ViewedScoutBossTutorial") && !IsShown(location);
}
bool ResetWarning::IsShown(Location location) { return Preferences::GetInt(ResetShownKey(location)) == 1; }
void ResetWarning::OnShown(Location location, bool value) { Preferences::SetInt(ResetShownKey(location), value ? 1 : 0); }
void ResetWarning::ShowOnce(Location location)
{
    if (!ShouldShow(location)) return;
    OnShown(location, true);
    UIManager::Instance()->QueuePush("reset_boss_diff_defeated_r55", New<ScreenInfo>());
}

DESCRIBE(ResetBossDiffDefeated_R55)
{
    TEMPLATE("Prefabs/reset_boss_diff_defeated_r55");
    FIELDS(warningImg)
}

Routine ResetBossDiffDefeated_R55::PushRoutine(Ptr<ScreenInfo> info)
{
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(MiscParams::Instance().ResetBossDiffDefeatedWarningOdl, warningImg);
    return UIScreen::PushRoutine(info);
}
