#pragma once
#include "ui/stack/UIScreen.h"

// Has the server find a faction for the player, who sees something turn meanwhile. The search below it welcomes him.
class FindHealthyFactionManager_R47 : public UIScreen {
    COMPONENT(FindHealthyFactionManager_R47, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickClose() { CloseScreen(); }
    void OnRefused();

private:
    void CallAPIJoinHealthyFaction();
    void OfferRetry();
};
