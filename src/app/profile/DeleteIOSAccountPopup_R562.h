#pragma once
#include "ui/stack/UIScreen.h"

// Asks whether the player really wants to give up his account. The rest happens on a page of the makers.
class DeleteIOSAccountPopup_R562 : public UIScreen {
    COMPONENT(DeleteIOSAccountPopup_R562, UIScreen)
public:
    void Setup() override {}
    void OnClickDelete();
};
