#pragma once
#include "battle/rules/Enums.h"
#include "engine/core/List.h"
#include "engine/core/Math.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class HandController_r33;
class NewbieModularFTUEBattleData;
class PZGameGridCellUI_R50;

// What the first steps do to a battle: it is set up for them, shows which gems to swap, and waits while somebody speaks.
class GuidedBattle : public Component {
    COMPONENT(GuidedBattle, Component)
public:
    using Cells = List<Ref<PZGameGridCellUI_R50>>;

    // Who fights whom. Also for a battle that begins before the first step.
    static void SetUp(const NewbieModularFTUEBattleData& battle);
    void Prepare(const std::string& battleId);
    void StartBattle(); // by itself, once the board is made

    // "row:column:row:column": again and again until the player touches the board, and then only that swap counts.
    void ShowSwap(const std::string& places);
    void FinishSwap();

    void Highlight(const std::string& places);
    void Dim(bool dims); // all gems but the highlighted ones
    static void ForcePicks(const std::string& places);

    void Pause(bool pauses);
    bool MayTurnChange(); // no while it is paused; it goes on afterwards

    void OnFrame() override;
    void OnDisabled() override;

    Ref<HandController_r33> hand;

private:
    Routine SwapTwice(float delay);
    Routine ShowHand(float delay);
    void OnBoardTouched();
    void StopShowing();

    Cells m_swap, m_highlighted;
    List<GemType> m_colors;    // of the two gems before the first showing
    List<Vector3> m_positions; // and where their cells lay
    double m_swapStart = 0, m_handStart = 0;
    RoutineHandle m_swapping, m_showing;
    bool m_isShowing = false; // not touched yet
    bool m_holdsTurn = false;
};
