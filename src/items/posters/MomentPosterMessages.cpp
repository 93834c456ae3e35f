#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Numbers.h"
#include "items/ItemEvents.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "superstars/model/SuperstarEvents.h"

// What the server says about the player's moment posters.

using Type = ICMPMessageType;

static bool Failed(Type type) { return ICMultiplayer::CodeOf(type) != 0; }

// The server sends these numbers as texts, too.
template <class Number>
static Number NextNumber(MessageCursor& data)
{
    Number number = 0;
    if (data.MoveNext() && !data.Current().IsNull()) TryParseNumber(data.Current().To<std::string>(), number);
    return number;
}

static void GetMomentPosterHandler(Type type, MessageCursor data)
{
    if (Failed(type)) return;
    if (data.Current().IsMap()) PlayerInfoScript::Resources().ParseMomentPosters(data.Current());
    if (data.MoveNext() && data.Current().IsList()) PlayerInfoScript::Resources().UpdateMomentPosterActivated(data.Current());
    if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
        badges->InitMomentPosterBadgeData();
        badges->DispatchMomentPosterrBadgeChanged();
    }
    ICMultiplayerEvent::onMomentPostersReplaced();
}

static void UnlockMomentPosterHandler(Type type, MessageCursor data)
{
    if (Failed(type)) return TellRefusal(ICMultiplayer::CodeOf(type));
    if (data.Current().IsMap()) PlayerInfoScript::Resources().UnlockMomentPoster(data.Current());
}

static void LevelUpMomentPosterHandler(Type type, MessageCursor data)
{
    if (Failed(type)) return TellRefusal(ICMultiplayer::CodeOf(type));
    const Value states = data.Current();
    const int previousLevel = NextNumber<int>(data);
    const int64_t experience = NextNumber<int64_t>(data);
    if (states.IsMap()) PlayerInfoScript::Resources().LevelUpMomentPoster(states, previousLevel);
    ICMultiplayerEvent::onSetLevelUpSuccess(experience);
}

static void UpdateMomentPosterRarityHandler(Type type, MessageCursor data)
{
    if (!Failed(type) && data.Current().IsMap()) PlayerInfoScript::Resources().UpdateMomentPosterRarity(data.Current());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::GET_MOMENT_POSTERS, GetMomentPosterHandler);
    hub.On(Type::UNLOCK_MOMENT_POSTER, UnlockMomentPosterHandler);
    hub.On(Type::LEVEL_UP_MOMENT_POSTER, LevelUpMomentPosterHandler);
    hub.On(Type::UPDATE_MOMENT_POSTER_SUPERSTAR, UpdateMomentPosterRarityHandler);
});
