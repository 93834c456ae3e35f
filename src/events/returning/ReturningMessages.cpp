// What the server says of the challenge for returning players.
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/TFUtils.h"
#include "events/returning/RCManager_R55.h"
#include "events/SeasonEvents.h"
#include "items/belts/GrantedEquipment.h"
#include "net/ICMultiplayer.h"
#include "ui/popups/Tell.h"

using Challenge = RCManager_R55;

static void OnProgress(MessageCursor data)
{
    if (const Ref<SpindleSessionManager>& session = SpindleSessionManager::Instance()) session->IsInReactivationProgress = true;
    Challenge& challenge = Challenge::OfPlayer();
    if (challenge.Populate(data.Current())) ICMultiplayerEvent::OnGetRcProgress(&challenge);
    else Challenge::End();
}

static Challenge* Running() { return PlayerInfoScript::Instance()->rcManager; }

// The task, a value that nobody reads, and how often it is done now.
static void OnUpdate(MessageCursor data)
{
    const std::string id = data.Current().To<std::string>();
    data.MoveNext();
    if (data.MoveNext() && Running()) Running()->UpdateRcProgress(id, data.Current().To<int>(), /*isFromServer=*/true);
}

// The task, and perhaps belts and runes.
static void OnClaimed(MessageCursor data)
{
    if (Running()) Running()->OnClaimedReward(data.Current().To<std::string>());
    if (data.MoveNext()) GrantBeltsAndRunes(TFUtils::TryLoadDict(data.Current(), "belt_rune_data"));
}

static void OnUnlockedForTest(MessageCursor data)
{
    const Value& task = data.Current();
    if (Running()) Running()->DebugUnlockNextRcTask(TFUtils::LoadString(task, "challenge_id", ""), TFUtils::LoadLong(task, "unlock_time"));
}
static void OnCompletedForTest(MessageCursor data)
{
    if (Running()) Running()->DebugCompleteTask(data.Current().To<std::string>());
}

// Any code but 0 is told by its number.
static bool IsDenied(ICMPMessageType type)
{
    const int code = ICMultiplayer::CodeOf(type);
    if (code == 0) return false;
    ICMultiplayer::IsRefused(type);
    Tell("!!ERROR", std::to_string(std::abs(code)));
    return true;
}

template <void (*Handle)(MessageCursor)>
static void IfGranted(ICMPMessageType type, MessageCursor data)
{
    if (!IsDenied(type)) Handle(data);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    using Type = ICMPMessageType;
    hub.On(Type::GET_RC_PROGRESS, IfGranted<OnProgress>);
    hub.On(Type::UPDATE_RC_PROGRESS, IfGranted<OnUpdate>);
    hub.On(Type::CLAIM_RC_REWARD, IfGranted<OnClaimed>);
    hub.On(Type::DEBUG_UNLOCK_NEXT_RC_TASK, IfGranted<OnUnlockedForTest>);
    hub.On(Type::DEBUG_COMPLETE_RC_TASK, IfGranted<OnCompletedForTest>);
});
