// What the server says about the player's flags.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "engine/core/Guard.h"
#include "net/ICMultiplayer.h"

static bool IsPlayerThere() { return !SpindleSessionManager::HasInstance() || SpindleSessionManager::Instance()->IsPlayerDataInitDone; }

// The first reply comes while the game still starts; the profile that is loaded then would replace what stands here.
static Routine ApplyFlags(Value flags)
{
    if (!IsPlayerThere()) co_await Until(&IsPlayerThere);
    if (!PlayerInfoScript::HasInstance()) co_return;
    Guarded("the player's flags", [&] { PlayerInfoScript::Resources().InitUserFlags(flags); });
    if (const Ref<SpindleStartUpScene>& start = SpindleStartUpScene::Instance()) start->ShouldWaitForPerkData = false;
}

static void ProcessHandleOnGetPerkR43(ICMPMessageType type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) ICMultiplayer::Instance()->StartRoutine(ApplyFlags(data.Current()));
}

static const bool s_added =
    ICMultiplayer::AddFeature([](ICMultiplayer& hub) { hub.On(ICMPMessageType::GET_PERK_R43, ProcessHandleOnGetPerkR43); });
