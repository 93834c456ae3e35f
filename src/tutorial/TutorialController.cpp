#include "tutorial/TutorialController.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialState.h"

DESCRIBE(TutorialController)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

TutorialController::FunctionCall TutorialController::ParseFunctionCall(std::string_view entry)
{
    const size_t open = entry.find('(');
    if (open == entry.npos) return {.name = std::string(entry)};
    FunctionCall call{.name = std::string(Trim(entry.substr(0, open)))};
    const size_t close = entry.rfind(')');
    if (close != entry.npos && close > open) call.argument = Trim(entry.substr(open + 1, close - open - 1));
    return call;
}

bool TutorialController::IsFTUEComplete()
{
    return !NewbieModularFTUEController::HasInstance() || NewbieModularFTUEController::IsModularFTUECompleted();
}
bool TutorialController::IsAnyTutorialActive() { return bool(ActiveState); }
bool TutorialController::IsBlockActive(const std::string& block) { return ActiveState && ActiveState->Block == block; }
bool TutorialController::IsStateActive(const std::string& state) { return ActiveState && ActiveState->ID == state; }
bool TutorialController::IsBlockComplete(const std::string& block)
{
    NOT_BUILT();
    return true;
}
bool TutorialController::IsTutorialComplete(const std::string& state)
{
    NOT_BUILT();
    return true;
}
bool TutorialController::StartTutorial(const std::string& state)
{
    NOT_BUILT();
    return false;
}
void TutorialController::StartTutorialIfPrevStateComplete(const std::string& state) { NOT_BUILT(); }
void TutorialController::StartTutorialBlock(const std::string& block) { NOT_BUILT(); }
void TutorialController::StartVipR25Tutorial() { NOT_BUILT(); }
void TutorialController::CheckReactivationTutorial() { NOT_BUILT(); }
bool TutorialController::IsFullScreenColliderActive()
{
    NOT_BUILT();
    return false;
}
void TutorialController::OnEventEntered(const Ref<SceneObject>&) { NOT_BUILT(); }
void TutorialController::AdvanceTutorialState(bool force) { NOT_BUILT(); }
void TutorialController::ShowHand(const List<Ref<PZGameGridCellUI_R50>>& cells, bool onlyFirst) { NOT_BUILT(); }
void TutorialController::PauseBattle() { NOT_BUILT(); }
void TutorialController::UnpauseBattle() { NOT_BUILT(); }
std::string TutorialController::GetDisplayedBlock()
{
    NOT_BUILT();
    return {};
}
