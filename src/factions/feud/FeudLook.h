#pragma once
#include "pvp/cards/FightCardLook.h"

// Dresses its page in the colours of the feud that runs, or of the last one, each time that it is shown.
class FeudLook : public FightCardLook {
    COMPONENT(FeudLook, FightCardLook)
public:
    void OnEnabled() override;
};
