#pragma once
#include "core/Singleton.h"

// The sequence that shows a superstar evolve.
class EvoSequenceController : public Singleton<EvoSequenceController> {
    COMPONENT(EvoSequenceController, Singleton<EvoSequenceController>)
public:
    void HideLevelUpBanner(Callback<> done);

    bool mEvoSequenceActive = false;
    bool isStartFuncCalled = false;
};
