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

    // For the lesson: the tile that it points at, if there is one, and whether that superstar still stands in the list.
    Ref<SceneObject> GetInjuredSS(int index);
    bool IsTUT_SS_StillInjured() const;

private:
    void EndLesson();
    void Populate();
    void OnPortraitClicked(const Ref<WrestlerTileScript>& tile);
    void OnSendHealRequestCallback(bool success, const Value& data);

    Ref<SceneObject> grid, tileTemplate;
    Ref<Text> mPIPAvailability;
    List<Ptr<WrestlerItem>> mSSList;
    std::string tut_ss_id; // whom the lesson points at
};
