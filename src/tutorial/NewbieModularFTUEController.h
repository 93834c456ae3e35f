#pragma once
#include "core/ControllerLoader.h"
#include "engine/core/Ptr.h"
#include "tutorial/ModularFTUEAction.h"

class NewbieModularFTUEData;

// The guided way of a new player, from the first battle to the home. Its steps are the rows of a table: what enters a step, what it
// says and does, and what leaves it. Everybody else only tells what has happened:
//
//     guide->CallModularFTUEAction(ModularFTUEAction::onScreenLoad, "frontEnd_main_menu_root");
class NewbieModularFTUEController : public BusComponent {
    COMPONENT(NewbieModularFTUEController, BusComponent)
public:
    ENUM_IN_CLASS(ModularFTUEState, NONE = 0, ENTRY, EXIT) // no step; the step waits to be entered; it waits to be left

    static Ref<NewbieModularFTUEController> Instance(); // none without its loader
    static bool HasInstance() { return bool(Instance()); }
    static bool IsModularFTUECompleted();

    void Populate(bool trackUI); // begins, or goes on where the player was
    void CallModularFTUEAction(ModularFTUEAction action, const std::string& parameter);
    void SetCurrentFTUEStep(int step, ModularFTUEState state);
    void MoveToNextTutorialStep();
    void OnTap();                       // anywhere, where a step waits for that
    bool ShouldNextBattleStep();        // false while the next turn waits for a tap, see BattleEventManager
    void Do(const std::string& action); // "Name,argument,argument", as the table has it. Unknown ones are skipped
    void HideUI();                      // all that it shows; the step stays
    void CompleteFTUE();                // and the way is over

    // ---- What is kept for the next start, until the server knows the player. See FirstStepsProgress.cpp

    static int LoadProgress(); // the step saved last, by this player
    void SaveProgress();       // at home only, so that nobody comes back into the middle of a match
    // Each of the first battles pays its prize once.
    bool ShouldSavePVERewards(const std::string& questId) const;
    void SavePVERewards(const std::string& questId, const std::string& itemId, int amount);
    void SetWrestlerLevelUpdatedStatus(); // the player has raised a superstar as far as the coins went

    ModularFTUEState currentModularFTUEState = ModularFTUEState::NONE;
    Ptr<NewbieModularFTUEData> currentNewbieModularFTUEData; // none when the way is over
    int currentNewbieModularFTUEStep = 0;
    ModularFTUEAction curModularFTUECondition = ModularFTUEAction::None; // what has happened last
    bool canCallExitAction = false;                                      // the step has said what it has to say
    List<std::string> gachaRewards;                                      // posters: what the first pull brings
    bool downloadFullAssetBundle = false;
    std::string pveTutorialBookId;          // the book of its battles
    std::string currentBattleId;            // the scripted one that comes or runs
    bool shouldIgnoreGridCellInput = false; // the board shows a swap by itself
    bool isShowingHandAnim = false;         // a hand shows which gems to swap
};

CONTROLLER_LOADER(NewbieModularFTUEControllerLoader, NewbieModularFTUEController, "Prefabs/NewbieModularFTUEController")
