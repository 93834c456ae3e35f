#include "battle/session/BattleConnectionManager_R50.h"

#include "battle/session/BattleMessages.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleConnectionManager_R50) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

void BattleConnectionManager_R50::OnCreated()
{
    Singleton::OnCreated();
    AddListener<ServerActions>({{ServerActions::Connect, Bind(this, [](BattleConnectionManager_R50& self, const BusMessage&) {
                                     NOT_BUILT();
                                     self.SendEventMessage(ServerActions::Connected);
                                 })}});
}
bool BattleConnectionManager_R50::IsBossBattleMode() { return HasInstance() && Instance()->battleType == BattleType::BossMode; }
bool BattleConnectionManager_R50::IsInBattleScene()
{
    NOT_BUILT();
    return false;
}
void BattleConnectionManager_R50::SetDisconnectedBossBattle() { NOT_BUILT(); }
void BattleConnectionManager_R50::UnlockInput(bool force) { NOT_BUILT(); }
