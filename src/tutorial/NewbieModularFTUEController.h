#pragma once
#include "core/ControllerLoader.h"
#include "tutorial/ModularFTUEAction.h"

// The guided way of a new player, from the first battle to the home.
class NewbieModularFTUEController : public BusComponent {
    COMPONENT(NewbieModularFTUEController, BusComponent)
public:
    static Ref<NewbieModularFTUEController> Instance(); // none without its loader
    static bool HasInstance() { return bool(Instance()); }

    static bool IsModularFTUECompleted();
    static int LoadProgress();   // the step saved last
    bool ShouldNextBattleStep(); // false while the next turn waits for a tap, see BattleEventManager
    void CallModularFTUEAction(ModularFTUEAction action, const std::string& parameter);
    void Populate(bool reportUI);
    void SetWrestlerLevelUpdatedStatus(); // the player has raised a superstar as far as the coins went
    // Each of the first battles pays its prize once.
    bool ShouldSavePVERewards(const std::string& questId) const;
    void SavePVERewards(const std::string& questId, const std::string& itemId, int amount);

    int currentNewbieModularFTUEStep = 0;
    List<std::string> gachaRewards; // posters: what the first pull brings
    bool downloadFullAssetBundle = false;
    std::string pveTutorialBookId;          // the book of its battles
    bool shouldIgnoreGridCellInput = false; // the board shows a swap by itself
    bool isShowingHandAnim = false;         // a hand shows which gems to swap
};

CONTROLLER_LOADER(NewbieModularFTUEControllerLoader, NewbieModularFTUEController, "Prefabs/NewbieModularFTUEController")
