#include "tutorial/TutorialController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/session/LKGame_R50.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialDataManager.h"

DESCRIBE(TutorialController)
{
    SCENE("FrontEndScene");
    SCENE("BattleScene_R50");
}

void TutorialController::OnCreated() { Singleton::OnCreated(); }
void TutorialController::OnFirstFrame() {}
void TutorialController::OnFrame() {}
void TutorialController::OnDestroyed() { Singleton::OnDestroyed(); }

// ---- Asked by everybody

bool TutorialController::IsFTUEComplete()
{
    return !NewbieModularFTUEController::HasInstance() || NewbieModularFTUEController::IsModularFTUECompleted();
}

Ptr<TutorialState> TutorialController::GetActiveState()
{
    return PlayerInfoScript::HasInstance() ? PlayerInfoScript::State().ActiveTutorialState : nullptr;
}

bool TutorialController::IsBlockActive(const std::string& block) const
{
    const Ptr<TutorialState> state = GetActiveState();
    return state && state->Block == block;
}
bool TutorialController::IsStateActive(const std::string& id) const
{
    const Ptr<TutorialState> state = GetActiveState();
    return state && state->ID == id;
}
bool TutorialController::IsStateActiveAndNotPassed(const std::string& id) const { return IsStateActive(id) && !GetActiveState()->Passed; }

bool TutorialController::IsBlockComplete(const std::string& id) const
{
    const Ptr<TutorialBlock> block = TutorialDataManager::Instance().GetBlock(id);
    return !block || block->Completed();
}
bool TutorialController::IsTutorialComplete(const std::string& id) const
{
    const Ptr<TutorialState> state = TutorialDataManager::Instance().GetData(id, /*allowNull=*/true);
    return state && (state->Completed || IsBlockComplete(state->Block));
}

bool TutorialController::IsFTUETutorialActive() const
{
    static constexpr std::string_view kBlocks[] = {
        "Fight1", "Backstage1", "Fight2", "Backstage2", "Fight3", "Backstage3", "Fight4", "Backstage4"};
    const Ptr<TutorialState> state = GetActiveState();
    return state && std::ranges::find(kBlocks, state->Block) != std::end(kBlocks);
}

bool TutorialController::isFinishedFactionFTUE() const
{
    for (const char* block : {"FactionR47_Home", "FactionR23_PROffice_P1", "FactionR23_PROffice_P2", "FactionHeal", "FactionR23_Arena"})
        if (!IsBlockComplete(block)) return false;
    return true;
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

// ---- To come with the lessons

bool TutorialController::StartTutorialBlock(const std::string&)
{
    NOT_BUILT();
    return false;
}
bool TutorialController::StartTutorial(const std::string&)
{
    NOT_BUILT();
    return false;
}
void TutorialController::StartTutorialIfPrevStateComplete(const std::string&) { NOT_BUILT(); }
bool TutorialController::CheckTutorialTriggers()
{
    NOT_BUILT();
    return false;
}
void TutorialController::StopTutorial() { NOT_BUILT(); }
void TutorialController::ReleaseCurrentTutorial() { NOT_BUILT(); }
void TutorialController::CompleteActiveBlock() { NOT_BUILT(); }
void TutorialController::CompleteBlock(const std::string&) { NOT_BUILT(); }
void TutorialController::CompleteTutorial(const std::string&) { NOT_BUILT(); }
void TutorialController::CompletePrevTutorialsInBlock(const std::string&) { NOT_BUILT(); }
void TutorialController::DebugCompleteAllTutorials(bool, bool) { NOT_BUILT(); }
void TutorialController::DebugCompleteCurrentTutorialBlock() { NOT_BUILT(); }
void TutorialController::StartVipR25Tutorial() { NOT_BUILT(); }
bool TutorialController::CheckReactivationTutorial()
{
    NOT_BUILT();
    return false;
}
void TutorialController::AdvanceTutorialState(bool) { NOT_BUILT(); }
void TutorialController::PassCurrentState() { NOT_BUILT(); }
void TutorialController::PassIfOnState(const std::string&) { NOT_BUILT(); }
void TutorialController::AdvanceIfOnState(const std::string&) { NOT_BUILT(); }
void TutorialController::BackUpIfOnState(const std::string&) { NOT_BUILT(); }
void TutorialController::AdvanceIfNextStateIs(const std::string&) { NOT_BUILT(); }
void TutorialController::AdvanceToState(const std::string&) { NOT_BUILT(); }
Ptr<TutorialState> TutorialController::DisplayedState() const { return nullptr; }
std::string TutorialController::GetDisplayedBlock() const { return {}; }
bool TutorialController::IsAnyPanelActive() const { return false; }
bool TutorialController::IsFullScreenColliderActive() const { return false; }
void TutorialController::AddStateObject(TutorialObject&) { NOT_BUILT(); }
void TutorialController::OnEventEntered(const Ref<SceneObject>&) { NOT_BUILT(); }
void TutorialController::OnClickFullScreenCollider() { NOT_BUILT(); }
void TutorialController::ShowHand(const List<Ref<PZGameGridCellUI_R50>>&, bool) { NOT_BUILT(); }
void TutorialController::SetHandVisible(bool) { NOT_BUILT(); }
void TutorialController::ResetHand(bool) { NOT_BUILT(); }
void TutorialController::PauseBattle() { LKGame_R50::tutorialPause = true; }
void TutorialController::UnpauseBattle() { LKGame_R50::tutorialPause = false; }
