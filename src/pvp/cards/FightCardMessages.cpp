// What the server says about joining and leaving a fight card.
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Guard.h"
#include "net/ICMultiplayer.h"
#include "pvp/cards/FightCardManager.h"

using Type = ICMPMessageType;

// Who was locked for it, or freed.
static void UpdateSuperstars(const Value& records)
{
    if (!records.IsList()) return;
    for (const Value& record : records.List())
        Guarded("a superstar of a fight card", [&] { PlayerInfoScript::Resources().ProcessUpdateWrestler(record); });
}

// [transaction, superstars]
static void ProcessJoinFightCard(Type type, MessageCursor data)
{
    const Value& reply = data.Current();
    if (ICMultiplayer::IsRefused(type) || !reply.IsList() || reply.size() < 2) return;
    if (const Ref<FightCardManager>& cards = FightCardManager::Instance()) cards->FlagPendingFightCardJoined(reply[0].To<std::string>());
    UpdateSuperstars(reply[1]);
}

static void ProcessExitFightCard(Type type, MessageCursor data)
{
    if (!ICMultiplayer::IsRefused(type)) UpdateSuperstars(data.Current());
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::JOIN_FIGHT_CARD, ProcessJoinFightCard);
    hub.On(Type::EXIT_FIGHT_CARD, ProcessExitFightCard);
});
