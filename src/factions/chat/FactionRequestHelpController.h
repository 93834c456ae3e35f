#pragma once
#include "superstars/Forward.h"
#include "ui/stack/UIScreen.h"

class Text;
class WrestlerTileScript;

// The player chooses an injured superstar for whom the faction is asked for help.
class FactionRequestHelpController : public UIScreen {
    COMPONENT(FactionRequestHelpController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void ManagedUpdate() override;

    Ref<SceneObject> GetInjuredSS(int index); // its tile, for tutorials; may be none

private:
    void Populate();
    void OnPortraitClicked(const Ref<WrestlerTileScript>& tile);
    void OnSendHealRequestCallback(bool success, const Value& data);

    Ref<SceneObject> grid, tileTemplate;
    Ref<Text> mPIPAvailability;
    List<Ptr<WrestlerItem>> mSSList;
};
