#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Guard.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "superstars/mentors/ChangeMentorScreen_R49.h"
#include "superstars/model/SuperstarEvents.h"
#include "ui/stack/UIManager.h"

// Who has come into an entourage, and who has left it. Each message carries all superstars that this changes.

using Type = ICMPMessageType;

template <class Then>
static void Update(const Value& records, Then then)
{
    if (!records.IsList()) return;
    for (const Value& record : records.List())
        Guarded("a superstar's entourage", [&] {
            PlayerInfoScript::Resources().ProcessUpdateWrestler(record);
            then(TFUtils::LoadString(record, "ID", ""));
        });
}

static void UpdatePopupChangeMentor(const std::string& superstar)
{
    if (!UIManager::HasInstance() || superstar.empty()) return;
    if (const Ref<ChangeMentorScreen_R49> screen = UIManager::Instance()->TryGetScreen<ChangeMentorScreen_R49>())
        screen->OnUpdateEntourageOrRemoveTrainee(superstar);
}

static void ProcessUpdateTrainers(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) Update(data.Current(), [](const std::string&) {});
}
static void ProcessUpdateEntourage(MessageCursor data)
{
    Update(data.Current(), [](const std::string& superstar) {
        UpdatePopupChangeMentor(superstar);
        if (const Ref<FBLobbyManager_R53>& lobby = FBLobbyManager_R53::Instance()) lobby->WrestlerUpdateTrainer(superstar);
    });
    ICMultiplayerEvent::onEntourageUpdate();
}
static void ProcessRemoveTrainee(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) Update(data.Current(), UpdatePopupChangeMentor);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::UPDATE_TRAINERS, ProcessUpdateTrainers);
    hub.On(Type::UPDATE_ENTOURAGE, Granted(ProcessUpdateEntourage));
    hub.On(Type::REMOVE_TRAINEE, ProcessRemoveTrainee);
});
