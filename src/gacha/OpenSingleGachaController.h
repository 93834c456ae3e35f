#pragma once
#include "core/Singleton.h"

// The opening of a single pull.
class OpenSingleGachaController : public Singleton<OpenSingleGachaController> {
    COMPONENT(OpenSingleGachaController, Singleton<OpenSingleGachaController>)
public:
    bool IsGachaTapping = false; // the player is meant to tap the package
};
