#pragma once
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FeudView.h"
#include "ui/stack/UIScreen.h"

class RankingList;

// The members of a team of the feud.
//
//     "data": Ptr<FactionFeudMatchup>; "isOpponent": bool
class FactionFeudPlayerListController : public UIScreen, public FeudView {
    COMPONENT(FactionFeudPlayerListController, UIScreen)
public:
    static constexpr const char* templateName = "frontEnd_factionFeud_playerList";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void RedrawFactionFeudData() override; // closes once the feud has moved on

private:
    void Populate();

    Ptr<FactionFeudMatchup> mCurMatchup;
    bool isOpponent = false;
    FactionFeudManager::State lastKnownState = FactionFeudManager::Inactive;
    Ref<RankingList> members;
};
