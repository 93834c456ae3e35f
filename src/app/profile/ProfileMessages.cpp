// What the server says about the player's name, bans and daily gifts.
#include "app/profile/PlayerInfoScript.h"

#include "analytics/LKAnalyticsManager.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/StackCountManager.h"
#include "core/ToLimited.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"
#include "tutorial/TutorialController.h"

using Type = ICMPMessageType;

static void ProcessNameCheck(Type type, MessageCursor data)
{
    if (const Ref<TutorialController>& tutorial = TutorialController::Instance())
        tutorial->ProcessUniqueName(int(type), data.Current().To<std::string>());
}
static void ProcessGetPlayerName(Type type, MessageCursor data)
{
    if (ICMultiplayer::CodeOf(type) < 0) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    player.Name = player.MultiplayerPlayerName = data.Current().To<std::string>();
    LKAnalyticsManager::SetProperty("player_name", player.Name);
}
static void ProcessGetBanStatus(Type type, MessageCursor data)
{
    const Value& ban = data.Current(); // [banned, type, end in milliseconds, reason]
    if (ICMultiplayer::CodeOf(type) >= 0 && ban.IsList() && ban.Count() == 4)
        PlayerInfoScript::Player().LoadBanStatus(ban[0].To<bool>(), ban[1].To<int>(), ToLimited(ban[2]), ban[3].To<std::string>());
}

// When the player got a daily gift, in Unix seconds.
static void TakeTime(MessageCursor data, uint32_t& lastReceived)
{
    const uint32_t time = data.Current().To<uint32_t>();
    if (!time) return;
    lastReceived = time;
    PlayerInfoScript::Instance()->SaveLK();
}
static void ProcessGetDailyGachaToken(MessageCursor data)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    TakeTime(data, player.DailyGachaLastReceivedTime);
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance())
        counts->Set(StackCountType::Stack_DailyGacha, player.CheckDailyGachaTokenAvailability());
}
static void ProcessGetDailyGachaBagToken(MessageCursor data)
{
    LKPlayerData& player = PlayerInfoScript::Player();
    TakeTime(data, player.DailyBagLastReceivedTime);
    if (const Ref<StackCountManager>& counts = StackCountManager::Instance())
        counts->Set(StackCountType::Stack_DailyBag, player.CheckDailyBagTokenAvailability());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::UNIQUE_PLAYERNAME_CHECK, ProcessNameCheck);
    hub.On(Type::GET_PLAYER_NAME, ProcessGetPlayerName);
    hub.On(Type::GET_BAN_STATUS, ProcessGetBanStatus);
    hub.On(Type::GET_DAILY_GACHA_TOKEN, Granted(ProcessGetDailyGachaToken));
    hub.On(Type::GET_DAILY_BAG_TOKEN, Granted(ProcessGetDailyGachaBagToken));
});
