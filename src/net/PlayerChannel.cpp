#include "app/startup/SpindleSessionManager.h"
#include "data/MiscParams.h"
#include "net/ICMultiplayer.h"
#include "net/Player.h"
#include "social/PubNubManager.h"

// The server's news for the logged-in player come on a channel of their own, and are as good as replies.
Routine ICMultiplayer::SetupPlayerChannel()
{
    subscribedPlayerChannel = true;
    const std::string playerId = SpindleSessionManager::Instance()->ThePlayer->playerId;
    while (!PubNubManager::HasInstance() || !PubNubManager::Instance()->Initialized) co_await Seconds(0.3);

    PubNubManager& channels = *PubNubManager::Instance();
    channels.ChangeUUID(playerId);
    const PubNubManager::MessageHandler receive =
        Bind(this, [](ICMultiplayer& self, const std::string& message, const DateTime&) { return self.UpdateMessagesHandler(message); });
    channels.Subscribe("user_" + playerId, receive, Bind(this, [](ICMultiplayer& self, const std::string&) {
        self.mUserChannelReady = true;
        hasErrorTexts = true;
    }));
    if (MiscParams::Instance().ShouldSubsTorvoChannel) channels.Subscribe("newbie_user_" + playerId, receive);
}
