#include "factions/invasion/InvasionBattleCountdownManager_r28.h"

#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "engine/ui/Text.h"
#include "factions/invasion/InvasionEvents.h"

DESCRIBE(InvasionBattleCountdownManager_r28)
{
    FIELDS(timeText)
    OPERATIONS(Populate, Stop)
}

int64_t InvasionBattleCountdownManager_r28::ExpectedDuration()
{
    return PlayerInfoScript::State().invasionExpectedEndTime - TFUtils::ServerTimeUtc().ToUnix();
}

void InvasionBattleCountdownManager_r28::OnEnabled()
{
    timeText->GetObject().SetActive(false);
    if (PlayerInfoScript::HasInstance() && PlayerInfoScript::State().IsInvasion) Populate();
}

void InvasionBattleCountdownManager_r28::Populate()
{
    Stop();
    m_counting = StartRoutine(IE_StartCountDown());
}

Routine InvasionBattleCountdownManager_r28::IE_StartCountDown()
{
    timeText->GetObject().SetActive(ExpectedDuration() >= 1);
    while (ExpectedDuration() >= 1) {
        timeText->SetText(FactionR23Util::BuildSeasonDaysString(uint32_t(ExpectedDuration())));
        co_await RealSeconds(1);
    }
    timeText->GetObject().SetActive(false);
    ICMultiplayerEvent::onInvasionEndBattleCountdown();
}
