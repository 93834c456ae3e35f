#pragma once
#include "net/ICMPMessageType.h"
#include "net/MessageCursor.h"

class ICMultiplayer;

// What the server says of feuds. There are two ways: the game asks by the newer one, and hears both.
class FeudMessages {
public:
    static void Register(ICMultiplayer& hub);
    // A brawl is over. Also said over the feud's live connection.
    static void OnEndBrawl(const std::string& teamId, const std::string& brawlId);
    static void LeaveFeudChat(); // of the last team; the next one starts without its lines

private:
    static void OnState(ICMPMessageType type, MessageCursor data);
    static void OnFirstState(ICMPMessageType type, MessageCursor data);
    static void OnTeamData(ICMPMessageType type, MessageCursor data);
    static void OnRankings(ICMPMessageType type, MessageCursor data);
    static void OnFeuds(ICMPMessageType type, MessageCursor data);
    static void OnLineUp(ICMPMessageType type, MessageCursor data);
    static void OnProgress(MessageCursor data);
    static void OnPendingTeam(MessageCursor data);
    static void OnFactionRanking(MessageCursor data);
    static void OnMemberRanking(MessageCursor data);
};
