#include "factions/invasion/shared/InvasionStateBarController_r28.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionR28Util.h"
#include "ui/TemplateParts.h"

DESCRIBE(InvasionStateBarController_r28)
{
    TEMPLATE("Prefabs/Invasion/StateBar");
    FIELDS(RootContent, StateBackground, Timer, ValTimer, ValInvasionState)
    OPTIONAL_FIELDS(ShowTween, HideTween)
}

Ptr<InvasionDetailData> InvasionStateBarController_r28::currentFactionInvasion()
{
    const Ref<FactionInvasionManager_R28>& invasions = FactionInvasionManager_R28::Instance();
    return invasions ? invasions->curFactionInvasion : nullptr;
}

void InvasionStateBarController_r28::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onInvasionPhaseChange, &InvasionStateBarController_r28::OnInvasionPhaseChange);
    LoadInvasionStateUI(currentFactionInvasion());
    EverySecond(this, &InvasionStateBarController_r28::OnSecond);
}
void InvasionStateBarController_r28::OnAppPause(bool paused)
{
    if (!paused) OnInvasionPhaseChange();
}
void InvasionStateBarController_r28::OnInvasionPhaseChange()
{
    if (const Ptr<InvasionDetailData> invasion = currentFactionInvasion()) LoadInvasionStateUI(invasion);
}

void InvasionStateBarController_r28::LoadInvasionStateUI(const Ptr<InvasionDetailData>& invasion)
{
    static constexpr struct {
        InvasionPhase phase;
        Color color;
        const char* text;
        DateTime InvasionDetailData::* end; // none: it has no end
    } kPhases[] = {
        {InvasionPhase::Preparation, Color::FromBytes(37, 99, 201), "!!INVASION_PREPARATION", &InvasionDetailData::timePreparationEnd},
        {InvasionPhase::Battling, Color::FromBytes(47, 133, 90), "!!INVASION_BATTLE", &InvasionDetailData::timeBattleEnd},
        {InvasionPhase::MatchMaking, Color::FromBytes(74, 93, 136), "!!INVASION_MATCHING_MSG", &InvasionDetailData::timeBattleStart},
        {InvasionPhase::End, Color::FromBytes(74, 93, 136), "!!INVASION_ENDED", nullptr},
    };
    m_end = {};
    Switch(RootContent, bool(invasion));
    Switch(Timer, false);
    if (!invasion) return;
    const auto& phase = *std::ranges::find(kPhases, invasion->currentPhase(), [](const auto& row) { return row.phase; });
    StateBackground->SetColor(phase.color);
    Write(ValInvasionState, ZQXLocalization::Get(phase.text));
    if (phase.end) LoadEndInTimer((*invasion).*phase.end);
}

void InvasionStateBarController_r28::LoadEndInTimer(DateTime end)
{
    m_end = end;
    Switch(Timer, true);
    ShowTime();
}
void InvasionStateBarController_r28::ShowTime()
{
    if (InvasionR28Util::SecondsLeft(m_end) > 0) Write(ValTimer, InvasionR28Util::TimeLeft(m_end));
}
void InvasionStateBarController_r28::OnSecond()
{
    if (m_end != DateTime() && InvasionR28Util::SecondsLeft(m_end) == 0) OnInvasionPhaseChange(); // while the player looks on
    else ShowTime();
}
