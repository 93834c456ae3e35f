/*
 * Subscribes to and leaves a PubNub channel named after the player's ID, and does nothing without
 * a PubNubManager.
 */
#include "pvp/MatchChannel.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "social/PubNubManager.h"

// The name is built anew for each call, so both need the same ID.
static std::string NameOfChannel() { return "pvpmatch_" + PlayerInfoScript::Player().ID; }

void MatchChannelSubscribe()
{
    const auto ignore = [](const std::string&, const DateTime&) { return false; };
    if (const Ref<PubNubManager>& channels = PubNubManager::Instance()) channels->Subscribe(NameOfChannel(), ignore);
}

void MatchChannelUnsubscribe()
{
    if (const Ref<PubNubManager>& channels = PubNubManager::Instance()) channels->Unsubscribe(NameOfChannel());
}
