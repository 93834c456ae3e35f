#pragma once
#include "engine/core/Map.h"
#include "engine/input/PointerEvent.h"

class GemDamageIndicator;
class PZGameBlockUI_R50;
class PZGameBoardUI_R50;

// One cell of the board. It has no picture: touches reach it from the gem in it.
class PZGameGridCellUI_R50 : public Component,
                             public PointerDownHandler,
                             public PointerUpHandler,
                             public PointerClickHandler,
                             public BeginDragHandler,
                             public DragHandler,
                             public EndDragHandler {
    COMPONENT(PZGameGridCellUI_R50, Component)
public:
    int gridColumn = 0, gridRow = 0; // from the left, from the top
    Ref<PZGameBlockUI_R50> block;    // its gem, or none
    Ref<PZGameBoardUI_R50> board;

    // Whether its gem may be swapped now; below 0 means by the side that plays.
    bool CanBeSwapped(int playerIndex) const;

    // Handed on to the gem, if there is one.
    void Select(int matchCount);
    void Unselect(int matchCount);
    void SetHeld(bool held);
    void ShowHint();
    void OnBeginTurn() {} // no gem does anything then
    void Shake();
    void FlipGem(int playerIndex);
    void CancelFlipGem();
    bool IsFlippingGem() const;

    // How tutorials show where to look.
    bool IsHighlighted() const { return m_highlighted; }
    bool IsFaded() const { return m_faded; }
    void SetHighlighted(bool highlighted);
    void SetFaded(bool faded);

    // The numbers that show over the cell, by the names of their objects.
    void AddGemDamageIndicator(const Ref<GemDamageIndicator>& indicator);
    Ref<GemDamageIndicator> FindGemDamageIndicator(std::string_view name) const;

    void OnPointerDown(PointerEvent& event) override;
    void OnPointerUp(PointerEvent& event) override;
    void OnPointerClick(PointerEvent& event) override;
    void OnBeginDrag(PointerEvent& event) override;
    void OnDrag(PointerEvent& event) override;
    void OnEndDrag(PointerEvent& event) override;

private:
    bool m_highlighted = false, m_faded = false;
    Map<std::string, Ref<GemDamageIndicator>> m_damageIndicators;
    double m_indicatorsTidied = 0; // game time
};
