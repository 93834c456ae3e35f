#include "battle/hud/HudParts.h"

#include "app/startup/SpindleSessionManager.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "battle/session/LKGame_R50.h"
#include "core/EngineExtensions.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "net/Player.h"

// Partners may know the same move: whoever is in the ring is meant.
Ptr<PlayerState> FindWhoKnows(int side, const std::string& moveId)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    if (!game || (side != 0 && side != 1)) return nullptr;
    List<Ptr<PlayerState>> combatants = side == 0 ? game->UserPlayers : game->OpponentPlayers;
    combatants.Insert(0, LKGame_R50::InRing(PlayerType(side)));
    return combatants.Find([&](const Ptr<PlayerState>& one) { return one && one->GetAbilityState(moveId); });
}

std::string GetColorHexString(GemType gem)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    return "#" + EngineExtensions::ToHexString(sprites ? sprites->GetGemColor(gem) : Color());
}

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
