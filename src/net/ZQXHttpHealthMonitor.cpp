#include "net/ZQXHttpHealthMonitor.h"

#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "engine/net/HttpStatus.h"

namespace {
enum class Health { Monitoring, Disconnected, Disabled };
}

static Health s_health = Health::Monitoring;
static bool s_isElsewhere;

void ZQXHttpHealthMonitor::UpdateStatus(int status, const Value& reply)
{
    if (status != int(HttpStatus::Unauthorized)) return;
    s_isElsewhere |= reply.IsMap() && reply.Contains("error"); // that names the newer session
    if (s_health == Health::Monitoring) s_health = Health::Disconnected;
}

void ZQXHttpHealthMonitor::NoteOtherDevice()
{
    s_isElsewhere = true;
    UpdateStatus(int(HttpStatus::Unauthorized));
}

// While the game starts nobody can answer; the question waits for the next scene.
void ZQXHttpHealthMonitor::Update()
{
    if (s_health != Health::Disconnected || !ICDisconnectIndicator::CanBeShown() || !SceneFlowManager::IsCurrentSceneLoaded()) return;
    if (!SceneFlowManager::InFrontEnd() && !SceneFlowManager::InBattleScene()) return;
    ICDisconnectIndicator::Instance()->ShowUnauthorized(s_isElsewhere);
    s_health = Health::Disabled;
}

bool ZQXHttpHealthMonitor::IsElsewhere() { return s_isElsewhere; }
void ZQXHttpHealthMonitor::Disable() { s_health = Health::Disabled; }
void ZQXHttpHealthMonitor::Reset()
{
    s_health = Health::Monitoring;
    s_isElsewhere = false;
}
