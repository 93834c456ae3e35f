/*
 * Remembers that the server has refused the session until a scene can tell the player.
 * UpdateStatus and NoteOtherDevice move the state from Monitoring to Disconnected, and Update
 * shows the message and moves it to Disabled. Reset starts over.
 */
#include "net/ZQXHttpHealthMonitor.h"

#include "app/startup/ICDisconnectIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "engine/net/HttpStatus.h"
#include "net/ICMPMessageType.h"

namespace {
enum class Health { Monitoring, Disconnected, Disabled };
}

static Health s_health = Health::Monitoring;
static bool s_isElsewhere;

// {"error": [[90, 0, token, time]]}. Others refuse with a 401, too, such as the proxy of a hotel.
static bool NamesNewerSession(const Value& reply)
{
    const Value* const errors = reply.IsMap() ? reply.Find("error") : nullptr;
    // Only the first entry counts. A reply of any other shape leaves a null value, which is no
    // list, and the answer is false.
    const Value first = errors && errors->IsList() && errors->size() > 0 ? (*errors)[0] : Value();
    return first.IsList() && first.size() > 0 && first[0] == Value(int(ICMPMessageType::CHECK_SESSION_TOKEN));
}

void ZQXHttpHealthMonitor::UpdateStatus(int status, const Value& reply)
{
    if (status != int(HttpStatus::Unauthorized)) return;
    // Once set, this survives later 401s that name no session, and it is updated even when the
    // state is Disabled.
    s_isElsewhere |= NamesNewerSession(reply);
    if (s_health == Health::Monitoring) s_health = Health::Disconnected;
}

void ZQXHttpHealthMonitor::NoteOtherDevice()
{
    s_isElsewhere = true;
    // The empty reply names no newer session, so the flag has to be set by hand above.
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
// Also drops a message that is still waiting to be shown.
void ZQXHttpHealthMonitor::Disable() { s_health = Health::Disabled; }
void ZQXHttpHealthMonitor::Reset()
{
    s_health = Health::Monitoring;
    s_isElsewhere = false;
}
