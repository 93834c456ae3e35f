#include "battle/hud/BossBreakerStateManager.h"
#include "engine/core/NotBuilt.h"

BossBreakerStateUI::BossBreakerStateUI(const std::string&, int) { NOT_BUILT(); }
void BossBreakerStateUI::UpdateChargeState(const Charge&) { NOT_BUILT(); }
void BossBreakerStateUI::InternalUpdateProgress() { NOT_BUILT(); }
Ptr<BossBreakerTriggerScriptData> BossBreakerStateUI::GetPrimaryTriggerScriptData(const Ptr<BossBreakerData>&, int) { return nullptr; }

void BossBreakerStateManager::InitBossBreakerStateUI(const std::string&) { NOT_BUILT(); }
void BossBreakerStateManager::InitDone() { NOT_BUILT(); }
void BossBreakerStateManager::UpdateBossBreakerCharge(const std::string&) { NOT_BUILT(); }
void BossBreakerStateManager::Update() {}
