#pragma once
#include "ui/stack/UIScreen.h"

// The choice of a tour.
class TourSelectController : public UIScreen {
    COMPONENT(TourSelectController, UIScreen)
public:
    void Setup() override;
    void UpdateShopBadging();

    std::string FocusTour; // id of its chapter
};
