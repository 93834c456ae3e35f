#include "battle/hud/HudParts.h"

#include "app/startup/SpindleSessionManager.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/BattleEventManager.h"
#include "core/EngineExtensions.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"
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

void EndTargetInput()
{
    if (const Ref<LKGame_R50> game = LKGame_R50::Instance()) {
        const bool isOpponents = game->currentPlayer && game->currentPlayer->Type == PlayerType::Opponent;
        game->SetGameState(isOpponents ? GameState::P2Turn : GameState::P1Turn);
    }
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance()) puzzle->inputMode = PZGameUI_R50::InputMode::SwapBlocks;
}

Ptr<LKGame_R50::ConsumableInfo> ConsumableIn(int slot)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    return game && !game->Teams.empty() ? game->Teams[0].GetConsumableInfo(slot) : nullptr;
}

// ---- Against a faction's boss

Ptr<FBRoomSlotData_R53> RoomSlotOf(std::string_view playerId)
{
    const Ref<LKGame_R50> game = LKGame_R50::Instance();
    return game && game->fbRoomData ? game->fbRoomData->slotsData.Get(playerId) : nullptr;
}

Ptr<BossAbilityData> RowOf(const Ptr<BossAbilityState>& move)
{
    return move && move->bossAbilityItem ? move->bossAbilityItem->Form : nullptr;
}

// Moves that were played count with what they had when they were.
double SumBossDamage(const List<Ptr<BossAbilityState>>& moves, int played)
{
    const Ptr<PlayerState> player = LKGame_R50::InRing(PlayerType::User);
    double sum = 0;
    for (int i = 0; i < moves.Count(); ++i) {
        const Ptr<BossAbilityData> row = RowOf(moves[size_t(i)]);
        if (const Ptr<BossTriggerScriptData> script = row ? row->bossScript() : nullptr)
            sum += script->GetTotalBossDamage(player ? player->MaxHP : 1, i < played);
    }
    return sum;
}
