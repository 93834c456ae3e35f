#pragma once
#include "core/Singleton.h"
#include "engine/core/Enum.h"

// What may lead the guided way on.
ENUM(ModularFTUEAction, None = 0, skip, onPlayerTurnStart, onOppTurnStart, onScreenLoad, onButtonTap, onDestroyBlockDone, onTap, onSwipeGem,
     onAbilityAnimDone, onWrestlerRecruitFinish)

// The guided way of a new player, from the first battle to the home.
class NewbieModularFTUEController : public Singleton<NewbieModularFTUEController> {
    COMPONENT(NewbieModularFTUEController, Singleton<NewbieModularFTUEController>)
public:
    static bool IsModularFTUECompleted();
    static int LoadProgress(); // the step saved last
    void CallModularFTUEAction(ModularFTUEAction action, const std::string& parameter);
    void Populate(bool reportUI);

    int currentNewbieModularFTUEStep = 0;
    bool downloadFullAssetBundle = false;
};
