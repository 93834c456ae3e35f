#include "battle/hud/FirstMatchTips.h"

#include "battle/board/PZGameUI_R50.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/LKGame_R50.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "ui/TemplateParts.h"

DESCRIBE(FirstMatchTips) { FIELDS(bubble, words) }

static constexpr int kTurnsWithTips = 2;      // after these, everybody knows how to swap
static constexpr double kBannerSeconds = 1.5; // "Fight!" and "Your Turn" cross the same place first

std::string FirstMatchTips::Choose()
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!battle || !puzzle || puzzle->GetPuzzleState() != PuzzleState::Play) return "";
    const Ptr<PlayerState> playing = battle->currentPlayer;
    if (!playing || playing->Type != PlayerType::User || playing->pinned || playing->inSubmission) return "";
    if (playing->AbilitySet.Any([&](const Ptr<AbilityState>& move) { return move && playing->CanUseAbility(*move); }))
        return "!!BATTLE_TIP_MOVE";
    return playing->TurnCount <= kTurnsWithTips ? "!!BATTLE_TIP_SWAP" : "";
}

void FirstMatchTips::OnFrame()
{
    const std::string tip = LKGame_R50::IsInTutorialQuest() ? Choose() : "";
    if (tip.empty()) m_silentUntil = Clock::Game() + kBannerSeconds;
    Switch(bubble, Clock::Game() > m_silentUntil);
    if (!tip.empty()) Write(words, ZQXLocalization::Get(tip));
}
