#pragma once
#include "app/home/SidebarButton.h"

// The contract that the player has bought, or may buy.
class SidebarContractButton : public SidebarButton {
    COMPONENT(SidebarContractButton, SidebarButton)
public:
    void Refresh();
    void OnClick();

    void OnEnabled() override { Refresh(); }
};
