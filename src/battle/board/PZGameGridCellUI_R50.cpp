#include "battle/board/PZGameGridCellUI_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "battle/board/PZGameUI_R50.h"
#include "battle/hud/BattleHudControllerUI_R50.h"
#include "battle/hud/GemDamageIndicator.h"
#include "battle/rules/PlayerState.h"
#include "battle/session/AutoPlayAndSpeedUpUI_R58.h"
#include "battle/session/BattleConnectionManager_R50.h"
#include "battle/session/LKGame_R50.h"
#include "engine/system/Clock.h"
#include "ui/popups/UIToolTipController.h"

DESCRIBE(PZGameGridCellUI_R50) {}

bool PZGameGridCellUI_R50::CanBeSwapped(int playerIndex) const
{
    const Ref<LKGame_R50> battle = LKGame_R50::Instance();
    if (!battle || !block) return false;
    const int side = playerIndex >= 0 ? playerIndex : battle->currentPlayer ? battle->currentPlayer->GetPlayerIndex() : 0;
    if (block->GetGemModifier(side) == GemModifier::Immobile) return false;

    const Ptr<PlayerState> user = LKGame_R50::InRing(PlayerType::User);
    if (BattleConnectionManager_R50::IsBossBattleMode()) {
        const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
        const bool mayAct = !hud || (hud->HasActionTime() && !hud->isPlayingThrowAnim);
        return mayAct && user && user->HP() >= 1;
    }
    if (user && (user->pinned || user->inSubmission) && user->HPAndShield() < 1) return false;
    return battle->CurrentPlayerTurnIndex == int(PlayerType::User);
}

// ---- The gem

void PZGameGridCellUI_R50::Select(int matchCount)
{
    if (block) block->Select(matchCount);
}
void PZGameGridCellUI_R50::Unselect(int matchCount)
{
    if (block) block->Unselect(matchCount);
}
void PZGameGridCellUI_R50::SetHeld(bool held)
{
    if (block) block->SetHeld(held);
}
void PZGameGridCellUI_R50::ShowHint()
{
    if (block) block->ShowHint();
}
void PZGameGridCellUI_R50::Shake()
{
    if (block) block->Shake();
}
void PZGameGridCellUI_R50::FlipGem(int playerIndex)
{
    if (block) block->FlipGem(playerIndex);
}
void PZGameGridCellUI_R50::CancelFlipGem()
{
    if (block) block->CancelFlipGem();
}
bool PZGameGridCellUI_R50::IsFlippingGem() const { return block && block->IsFlippingGem(); }

void PZGameGridCellUI_R50::SetHighlighted(bool highlighted)
{
    m_highlighted = highlighted;
    if (block) block->UpdateSpriteColor();
}
void PZGameGridCellUI_R50::SetFaded(bool faded)
{
    m_faded = faded;
    if (block) block->UpdateSpriteColor();
}

// ---- Numbers over it

void PZGameGridCellUI_R50::AddGemDamageIndicator(const Ref<GemDamageIndicator>& indicator)
{
    constexpr double kTidyEvery = 5; // seconds
    if (Clock::Game() - m_indicatorsTidied > kTidyEvery) {
        m_damageIndicators.RemoveIf([](const std::string&, const Ref<GemDamageIndicator>& old) { return !old; });
        m_indicatorsTidied = Clock::Game();
    }
    if (indicator) m_damageIndicators.Set(indicator->GetObject().GetName(), indicator);
}

Ref<GemDamageIndicator> PZGameGridCellUI_R50::FindGemDamageIndicator(std::string_view name) const { return m_damageIndicators.Get(name); }

// ---- Touches

// While the game plays for the player, the button for that shakes in answer.
static bool IsAutoPlay(bool isNewTouch)
{
    if (!LKGame_R50::HasInstance() || !LKGame_R50::Instance()->isAutoPlay) return false;
    const Ref<BattleHudControllerUI_R50> hud = BattleHudControllerUI_R50::Instance();
    const bool hasButton = hud && hud->autoplayUI;
    if (isNewTouch && hasButton) hud->autoplayUI->Shake();
    return !isNewTouch || hasButton;
}

void PZGameGridCellUI_R50::OnPointerDown(PointerEvent& event)
{
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance(); puzzle && !IsAutoPlay(true))
        puzzle->OnGridCellPress(this, true, event.pointerId);
}

void PZGameGridCellUI_R50::OnPointerUp(PointerEvent& event)
{
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance(); puzzle && !IsAutoPlay(false))
        puzzle->OnGridCellPress(this, false, event.pointerId);
}

void PZGameGridCellUI_R50::OnPointerClick(PointerEvent&)
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!puzzle) return;
    if (LKGame_R50::HasInstance() && LKGame_R50::Instance()->TooltipInited) {
        const Ref<UIToolTipController> tooltip = UIToolTipController::Instance();
        if (tooltip && tooltip->IsActive()) tooltip->OnClickClose();
    }
    puzzle->OnGridCellClick(this);
}

void PZGameGridCellUI_R50::OnBeginDrag(PointerEvent& event)
{
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance(); puzzle && !IsAutoPlay(true))
        puzzle->OnGridCellDrag(this, event.pointerId);
}

void PZGameGridCellUI_R50::OnDrag(PointerEvent& event)
{
    const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance();
    if (!puzzle || IsAutoPlay(false)) return;
    const Ref<PZGameBlockUI_R50> under = PZGameUI_R50::FindInParents<PZGameBlockUI_R50>(event.hit.object);
    if (under && under->gridCell) puzzle->OnGridCellDragOver(this, under->gridCell, event.pointerId);
    else puzzle->OnGridCellDrag(this, event.pointerId);
}

void PZGameGridCellUI_R50::OnEndDrag(PointerEvent&)
{
    if (const Ref<PZGameUI_R50> puzzle = PZGameUI_R50::Instance(); puzzle && !IsAutoPlay(false)) puzzle->OnGridCellDragEnd(this);
}
