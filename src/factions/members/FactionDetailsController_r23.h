#pragma once
#include "factions/members/FactionScreen.h"

class FactionDetailsLevelTabController;
class FactionLockboxDetailController;
class UITabManager;

// Any faction, as the search, links and rankings open it. Parameters: those of the base, and "openTab".
class FactionDetailsController_r23 : public FactionScreen {
    COMPONENT(FactionDetailsController_r23, FactionScreen)
public:
    static constexpr const char* infoKey_OpenTab = "openTab";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnTabClicked(int tab); // 0: members, 1: lockbox, 2: levels
    void OnClickMassMessage() override;
    void OnEnabled() override;

private:
    void ShowTab(int tab, const Ptr<AllianceData>& faction);
    void SendMassMessage();

    int currentTab = 0;
    Ref<UITabManager> dynamicTabButtons;
    List<Ref<SceneObject>> rootTabObjects; // by tab
    Ref<FactionDetailsLevelTabController> factionDetailsLevelTabController;
    Ref<FactionLockboxDetailController> detailLockboxController;
    Ref<SceneObject> InfoButtonBackground; // what belongs to the members, beside their list
};

// The same, only to look at.
class FactionDetailsViewOnlyController_r23 : public FactionDetailsController_r23 {
    COMPONENT(FactionDetailsViewOnlyController_r23, FactionDetailsController_r23)
public:
    void Populate(const Ptr<AllianceData>& faction) override;

private:
    List<Ref<SceneObject>> actions; // all that leads into the faction or changes it
};
