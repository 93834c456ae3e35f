#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

// Tells all about the superstar that a poster recruits.
class PosterManagementController : public UIScreen {
    COMPONENT(PosterManagementController, UIScreen)
public:
    static void ShowPosterDetailsPopup(const Ptr<PosterData>& poster);

    void Setup() override;
};
