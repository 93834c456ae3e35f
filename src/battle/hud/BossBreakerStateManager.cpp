#include "battle/hud/BossBreakerStateManager.h"

#include "battle/hud/HudParts.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "factions/boss/BossBreakerItem.h"
#include "factions/boss/lobby/FBRoomData_R53.h"

static constexpr float kAlmostFull = 0.9999f; // until the server says that it is full

// ---- One player's

BossBreakerStateUI::BossBreakerStateUI(const std::string& bossBreakerId, int bossBreakerLevel)
{
    const Ptr<BossBreakerData> breaker = BossBreakerDataManager::Instance().GetData(bossBreakerId);
    if (const Ptr<BossBreakerTriggerScriptData> script = GetPrimaryTriggerScriptData(breaker, bossBreakerLevel))
        chargeTime = script->ChargeTime;
}

Ptr<BossBreakerTriggerScriptData> BossBreakerStateUI::GetPrimaryTriggerScriptData(const Ptr<BossBreakerData>& breaker, int bossBreakerLevel)
{
    const List<std::string> scripts = breaker ? breaker->primaryTriggersID() : List<std::string>();
    if (bossBreakerLevel < 1 || bossBreakerLevel > scripts.Count()) return nullptr;
    return BossBreakerTriggerScriptDataManager::Instance().GetData(scripts[size_t(bossBreakerLevel - 1)]);
}

void BossBreakerStateUI::UpdateChargeState(const Charge& charge)
{
    if (chargeTime < 1) return;
    startCharge = true;
    speed = charge.speed;
    if (charge.progress == 0) progress = 0;
    if (charge.progress == 100) progress = 1;
    progress += float(charge.modifyChargeTime) / float(chargeTime);
    if (charge.startTime != 0) {
        const int64_t elapsed = TFUtils::BattleServerTimeUtc().ToUnix() - charge.startTime;
        if (elapsed >= chargeTime) progress = 1;
        else if (elapsed > 0) progress += float(elapsed) / float(chargeTime);
    }
    if (charge.syncProgress >= 0) progress = float(std::min(charge.syncProgress, 100)) / 100;
    isReady = progress >= 1;
    onStateChanged(isReady);
}

void BossBreakerStateUI::InternalUpdateProgress()
{
    if (!startCharge) return;
    progress = isReady ? 1 : std::clamp(progress + speed * Clock::UnscaledDelta() / float(chargeTime), 0.0f, kAlmostFull);
    onProgressChanged(progress);
}

// ---- All of them

void BossBreakerStateManager::InitBossBreakerStateUI(const std::string& playerId)
{
    if (IsInit || allPlayersBossBreaker.Contains(playerId)) return;
    if (const Ptr<FBRoomSlotData_R53> slot = RoomSlotOf(playerId))
        allPlayersBossBreaker.Set(playerId, New<BossBreakerStateUI>(slot->bossbreakerID, slot->bossbreakerLevel));
}

void BossBreakerStateManager::InitDone()
{
    IsInit = true;
    for (const std::string& text : std::exchange(updateBBChargeCache, {})) UpdateBossBreakerCharge(text);
}

void BossBreakerStateManager::UpdateBossBreakerCharge(const std::string& json)
{
    if (!IsInit) return void(updateBBChargeCache.Add(json));
    const Value charges = Json::Parse(json);
    if (!charges.IsMap()) return;
    for (const auto& [player, charge] : charges.Map())
        if (const Ptr<BossBreakerStateUI> state = charge.IsMap() ? GetBossBreakerStateUI(player) : nullptr)
            state->UpdateChargeState({
                .progress = TFUtils::LoadInt(charge, "progress", 0),
                .startTime = TFUtils::LoadInt(charge, "startTime", 0),
                .speed = TFUtils::LoadFloat(charge, "speed", 1),
                .modifyChargeTime = TFUtils::LoadInt(charge, "modifyChargeTime", 0),
                .syncProgress = TFUtils::LoadInt(charge, "syncProgress", -1),
            });
}

void BossBreakerStateManager::Update()
{
    for (const auto& [player, state] : allPlayersBossBreaker) state->InternalUpdateProgress();
}
