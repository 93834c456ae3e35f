#pragma once
#include "core/Singleton.h"

// The guided way of a new player, from the first battle to the home.
class NewbieModularFTUEController : public Singleton<NewbieModularFTUEController> {
    COMPONENT(NewbieModularFTUEController, Singleton<NewbieModularFTUEController>)
public:
    static bool IsModularFTUECompleted();
    static int LoadProgress(); // the step saved last
    void CallModularFTUEAction(int condition, const std::string& parameter);
    void Populate(bool reportUI);

    int currentNewbieModularFTUEStep = 0;
    bool downloadFullAssetBundle = false;
};
