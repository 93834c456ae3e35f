#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class Image;
class ZQXText;

// Explains the showdown that the player is looking at: what it is about, and who may take part.
class PVPTournamentRulesScript : public UIScreen {
    COMPONENT(PVPTournamentRulesScript, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    // Parts of the template
    List<Ref<Image>> beltImages;     // of the leagues that one climbs
    Ref<Image> tournamentInfoBanner; // who fights
    Ref<ZQXText> tournamentInfoText1, tournamentInfoText2;
};
