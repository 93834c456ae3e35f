#pragma once
#include "ui/lists/SortTypeTileScript.h"

// A tier among the choices of a social box, with what is left of it.
class SortTypeTileScript_r32 : public SortTypeTileScript {
    COMPONENT(SortTypeTileScript_r32, SortTypeTileScript)
public:
    void OnFirstFrame() override; // all of it takes taps

    Ref<ZQXText> rewardLeftText;
};
