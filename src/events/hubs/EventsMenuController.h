#pragma once
#include "ui/stack/UIScreen.h"

// The events that run.
class EventsMenuController : public UIScreen {
    COMPONENT(EventsMenuController, UIScreen)
public:
    void Setup() override;
    void UpdateStipulationShopBadging();
    void ScrollToStipulationSection(); // to the events with special rules
};
