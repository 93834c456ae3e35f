/*
 * A loop wakes once a second, writes the seconds left until the next energy unit to the player's
 * data, and starts a separate refresh routine when that time has run out. Every tenth pass of the
 * same loop may also ask the server to fill the store for an invasion. OnEnabled merely
 * subscribes, so the loop first starts when something calls RefreshRegen, normally through the
 * event.
 */
#include "factions/invasion/InvasionEnergyRegenManager_R34.h"

#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleSessionManager.h"
#include "core/Follow.h"
#include "engine/system/Preferences.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionRequests.h"
#include "items/CurrencyData.h"
#include "items/CurrencyManager.h"
#include "net/ICMultiplayer.h"
#include "tutorial/TutorialController.h"

DESCRIBE(InvasionEnergyRegenManager_R34) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

static constexpr const char* kEnergy = "InvasionEnergy";

void InvasionEnergyRegenManager_R34::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onRefreshInvasionEnergyGenerator, &InvasionEnergyRegenManager_R34::RefreshRegen);
}
void InvasionEnergyRegenManager_R34::OnAppPause(bool paused)
{
    // Returning to the app restarts only a loop that is already running, which recomputes the time
    // left at once.
    if (!paused && m_ticking) RefreshRegen();
}

void InvasionEnergyRegenManager_R34::RefreshRegen()
{
    // The old loop is stopped first so that two never tick together. A running m_refreshing is
    // left to finish.
    m_ticking.Stop();
    m_ticking = StartRoutine(Tick());
}

Routine InvasionEnergyRegenManager_R34::Tick()
{
    constexpr int kSecondsBetweenResets = 10;
    while (!TutorialController::HasInstance() || !CurrencyDataManager::Instance().GetData(kEnergy)) co_await Seconds(1);
    const Ptr<CurrencyData> energy = CurrencyDataManager::Instance().GetData(kEnergy);
    for (int second = 0;; ++second) {
        const LKResourceData& resources = PlayerInfoScript::Resources();
        if (resources.GetCurrencyAmount(kEnergy) < energy->RegenerationMax) {
            const int64_t left = resources.GetTimeToRefillRegenerationCurrency(kEnergy, energy->RegenerationTimeInMin);
            PlayerInfoScript::Instance()->InvasionEnergyTimeElapse = int(left);
            // RefreshTimers stays alive for its final ten-second wait, so this handle also limits
            // how often the timers are refreshed.
            if (left < 1 && !m_refreshing) m_refreshing = StartRoutine(RefreshTimers());
        }
        // Counting starts at 0, so each restart checks at once, then after 10, 20 and more passes.
        if (second % kSecondsBetweenResets == 0) ResetInvasionEnergyIfNeeded();
        co_await Seconds(1);
    }
}

// The server's clock may be a moment behind.
Routine InvasionEnergyRegenManager_R34::RefreshTimers()
{
    constexpr double kAtMostEvery = 10; // s
    co_await Seconds(1.1);
    while (ICMultiplayer::IsBlocked()) co_await NextFrame();
    const auto tell = [] {
        ICMultiplayerEvent::onUpdateInvasionEnergyData();
        if (SpindleSessionManager::HasInstance()) SpindleSessionManager::Instance()->RequestCurrencyUpdate();
    };
    CurrencyManager::RefreshAllCurrencyRegenerationTimer([tell](bool, const Value&) { tell(); }, [tell](bool) { tell(); });
    co_await Seconds(kAtMostEvery);
}

// Once for each invasion, before or during its preparation; again and again until the server agrees.
void InvasionEnergyRegenManager_R34::ResetInvasionEnergyIfNeeded()
{
    const InvasionDetailDataManager_r28& schedule = InvasionDetailDataManager_r28::Instance();
    const Ptr<InvasionDetailData> active = schedule.GetCurrentActiveInvasion();
    const Ptr<InvasionDetailData> invasion = active ? active : schedule.GetUpcomingInvasion();
    // An upcoming invasion counts only when none is active; an active one must still be in
    // Preparation.
    if (!invasion || (active && active->currentPhase() != InvasionPhase::Preparation)) return;
    if (invasion->invasionID != Preferences::GetText(kWasReset)) Multiplayer::ResetInvasionEnergy(invasion->invasionID)->Execute();
}
