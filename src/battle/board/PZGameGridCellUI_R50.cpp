#include "battle/board/PZGameGridCellUI_R50.h"

#include "battle/board/PZGameBlockUI_R50.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(PZGameGridCellUI_R50) {}

bool PZGameGridCellUI_R50::CanBeSwapped(int playerIndex) const
{
    NOT_BUILT();
    return {};
}
void PZGameGridCellUI_R50::Select(int matchCount) { NOT_BUILT(); }
void PZGameGridCellUI_R50::Unselect(int matchCount) { NOT_BUILT(); }
void PZGameGridCellUI_R50::SetHeld(bool held) { NOT_BUILT(); }
void PZGameGridCellUI_R50::ShowHint() { NOT_BUILT(); }
void PZGameGridCellUI_R50::Shake() { NOT_BUILT(); }
void PZGameGridCellUI_R50::FlipGem(int playerIndex) { NOT_BUILT(); }
void PZGameGridCellUI_R50::CancelFlipGem() { NOT_BUILT(); }
bool PZGameGridCellUI_R50::IsFlippingGem() const
{
    NOT_BUILT();
    return {};
}
void PZGameGridCellUI_R50::SetHighlighted(bool highlighted) { NOT_BUILT(); }
void PZGameGridCellUI_R50::SetFaded(bool faded) { NOT_BUILT(); }
void PZGameGridCellUI_R50::AddGemDamageIndicator(const Ref<GemDamageIndicator>& indicator) { NOT_BUILT(); }
Ref<GemDamageIndicator> PZGameGridCellUI_R50::FindGemDamageIndicator(std::string_view name) const
{
    NOT_BUILT();
    return {};
}
void PZGameGridCellUI_R50::OnPointerDown(PointerEvent& event) {}
void PZGameGridCellUI_R50::OnPointerUp(PointerEvent& event) {}
void PZGameGridCellUI_R50::OnPointerClick(PointerEvent& event) {}
void PZGameGridCellUI_R50::OnBeginDrag(PointerEvent& event) {}
void PZGameGridCellUI_R50::OnDrag(PointerEvent& event) {}
void PZGameGridCellUI_R50::OnEndDrag(PointerEvent& event) {}
