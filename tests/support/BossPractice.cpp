#include "tests/support/BossPractice.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "engine/core/Json.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/BossItem.h"
#include "factions/boss/lobby/FBLobbyConnectionController_R53.h"
#include "factions/boss/lobby/FBLobbyManager_R53.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

using Slot = FBLobbyManager_R53::Slot;

static constexpr struct {
    const char *name, *superstar;
} kCompanions[] = {{"Gerda", "SS_1021B"}, {"Horst", "SS_1171B"}};

static Slot MakeSlot(const std::string& id, WrestlerItem& superstar)
{
    for (const Ptr<BossBreakerItem>& breaker : superstar.BossBreakerSet)
        if (!superstar.equipedBossBreaker && breaker->IsUnlocked) superstar.equipedBossBreaker = breaker;
    const Ptr<BossBreakerItem>& breaker = superstar.equipedBossBreaker;
    return New<FBRoomSlotData_R53>(FBRoomSlotData_R53{.ID = id,
        .playerName = id,
        .isReady = true,
        .ssID = std::string(superstar.Form->ID),
        .talent = superstar.Talent(),
        .bossbreakerID = breaker ? std::string(breaker->GetID()) : "",
        .bossbreakerLevel = breaker ? breaker->Level : 0});
}

void BeginBossPractice()
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<WrestlerItem> fighter = PlayerInfoScript::Resources().GetCurrentWrestler();
    state.SetFactionBossBattleMode(true);
    state.SetActiveQuest(nullptr, nullptr);
    state.PlayerWrestlers = List<Ptr<WrestlerItem>>(state.PlayerWrestlers.size());
    state.PlayerWrestlers[0] = fighter;

    const auto room = New<FBRoomData_R53>();
    room->Id = "practice";
    room->bossItem = New<BossItem>(BossDataManager::Instance().GetDatabase()[0]);
    room->bossDifficulty = room->bossItem->Form->Diff;
    const std::string& self = PlayerInfoScript::Player().ID;
    room->slotsData.Set(self, MakeSlot(self, *fighter));
    room->slotsData[self]->isLeader = true;
    FBLobbyManager_R53::Instance()->EnterStartedRoom(room);
    const std::string own = BattleConnectionManager_R50::Instance()->GetBossModePlayerInfo();
    for (const auto& companion : kCompanions) {
        WrestlerItem superstar(companion.superstar, 1);
        const Slot slot = MakeSlot(companion.name, superstar);
        const Value info = Json::Parse(own);
        info.Set("playerID", companion.name);
        info["playerWrestlersList"][0].Set("ID", slot->ssID);
        info["playerWrestlersList"][0].Set("BBID", slot->bossbreakerID);
        slot->battleInfo = Json::Write(info);
        room->slotsData.Set(companion.name, slot);
    }
    FBLobbyConnectionController_R53::Instance()->OnClickStartBattleR53();
}
