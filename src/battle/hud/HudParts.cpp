#include "battle/hud/HudParts.h"

#include "app/startup/SpindleSessionManager.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "net/Player.h"

bool IsLocalPlayer(std::string_view playerId)
{
    const Ref<SpindleSessionManager> session = SpindleSessionManager::Instance();
    return session && session->ThePlayer && session->ThePlayer->playerId == playerId;
}

bool IsBattleBusy()
{
    const Ref<BattleEventManager> events = BattleEventManager::Instance();
    const Ref<BattleConnectionManager_R50> connection = BattleConnectionManager_R50::Instance();
    return (events && events->isProcessingActions) || (connection && connection->isSendingMessage);
}
