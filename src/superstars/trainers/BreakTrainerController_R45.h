#pragma once
#include "engine/core/Enum.h"
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// Ends contracts of a superstar who trains as many as it can.
class BreakTrainerController_R45 : public UIScreen {
    COMPONENT(BreakTrainerController_R45, UIScreen)
public:
    // The player picks the one trainee who leaves to make room for `trainee`, or the only one who stays. Of the two callbacks one runs,
    // whatever way the popup closes.
    static void ShowBreakTrainerPopup(const Ptr<WrestlerItem>& trainer, const Ptr<WrestlerItem>& trainee, bool selectToRemove,
        Callback<> broken = nullptr, Callback<> cancelled = nullptr);

    void Setup() override {}
};
