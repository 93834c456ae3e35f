#pragma once
#include "ui/stack/UIScreen.h"

class FactionFeudUIController_r47;
class FBLobbyUI_R53;
class FBScoutMissionProgressbarScript_R53;

// The home of a faction, with its tabs.
class FactionHomeController_r47 : public UIScreen {
    COMPONENT(FactionHomeController_r47, UIScreen)
public:
    void Setup() override;
    void PopulateBossTab(bool fromFindRoom);

    static constexpr int kBossTab = 2;
    int currentTabIndex = 0;
    Ref<FactionFeudUIController_r47> feudUIController;
    Ref<FBLobbyUI_R53> m_FBLobby;
    Ref<FBScoutMissionProgressbarScript_R53> scoutMissionBar;
};
