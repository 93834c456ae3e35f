#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Text;
class VipInfoPopupSubTileController;

// Reminds a player whose VIP time has run out of what his level would allow.
class VipInactiveController_r25 : public UIScreen {
    COMPONENT(VipInactiveController_r25, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void SilentQueuePopScreen();

private:
    Ref<Text> VipSectionTitle;
    List<Ref<VipInfoPopupSubTileController>> listSubFunction; // two
};
