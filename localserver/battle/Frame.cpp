/*
 * Packs steps into the message a frame carries: actions follow one another, and the steps within
 * one action are shown together. Then and With join their parts through AppendField and hand the
 * text to Add. Next merely closes the current action, so another one is opened by the following
 * step and no empty action arises.
 */
#include "localserver/battle/Frame.h"

#include <algorithm>
#include <stdexcept>

namespace BattleServer {

namespace {

// These are shown beside what follows, which does not wait for them.
constexpr Steps kNotAwaited[] = {Steps::InitHP, Steps::ShowBleedEffect, Steps::ShowRecurringEffect, Steps::ShowDamageBooseEffect,
    Steps::ShowReflectDamageStatusMessage, Steps::ShowShieldTriggeredMessage, Steps::ShowGemDamageReductionStatus,
    Steps::ShowMoveDamageReduction, Steps::HideEffectExtraTurnBattleMessage, Steps::ShowEffectExtraTurnBattleMessage,
    Steps::ShowBoostIconMessage_R41, Steps::ShowDamageCappingStatus, Steps::ShowMPDeductStatus, Steps::UpdateGemColorIcon,
    Steps::UpdateAllCreateGemColorIcon};
// The game never acknowledges them.
constexpr Steps kForbidden[] = {Steps::Invalid, Steps::SetState, Steps::TotalSubSteps, Steps::Total};

template <size_t N>
bool IsOneOf(const Steps (&steps)[N], Steps step)
{
    return std::find(std::begin(steps), std::end(steps), step) != std::end(steps);
}

// What others do in a boss battle has a lane of its own.
bool BelongsToSecondLane(Steps step) { return step >= Steps::UpdateBossBattleHP && step <= Steps::ShowBBRageVFX; }

} // namespace

void Frame::AppendField(std::string& text, std::string_view field)
{
    if (!text.empty()) text += ',';
    text += field;
}

void Frame::Add(Steps step, std::string text)
{
    const bool isSecondLane = data.type() == int(UserActions::UpdateBossBattleUI);
    // Refused both ways, before anything is written: a second-lane step in an ordinary frame, and
    // an ordinary step in a boss frame.
    if (IsOneOf(kForbidden, step) || BelongsToSecondLane(step) != isSecondLane)
        throw std::logic_error(NameOf(step) + " would stop a frame of type " + std::to_string(data.type()));
    // The action is added before its argument is evaluated, so ids begin at 1.
    if (!m_isOpen) data.add_battleaction()->set_actionid(data.battleaction_size());
    m_isOpen = true;
    BattleAction& action = *data.mutable_battleaction(data.battleaction_size() - 1);
    // Must come before the step is added: the size is then the index the new step will get, 0 for
    // the first.
    if (!IsOneOf(kNotAwaited, step)) action.add_exit(action.battlestep_size());
    BattleStep& added = *action.add_battlestep();
    added.set_step(int(step));
    added.set_data(std::move(text));
}

} // namespace BattleServer
