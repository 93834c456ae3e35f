#pragma once
#include "core/Singleton.h"
#include "factions/feud/FactionFeudManager.h"
#include "factions/feud/FeudHub.h"

class FeudBanner;
class FeudFront;
class Text;

// The feud as a panel within another screen. It shows the team that gathers, and no brawl; the tiles do what they do on the feud's own
// screen. Whoever holds it switches it on and off.
class FactionFeudController_R28 : public Singleton<FactionFeudController_R28>, public FeudHub {
    COMPONENT(FactionFeudController_R28, Singleton<FactionFeudController_R28>)
public:
    void OnGetFeudStateCallBack(); // shows how it stands now
    void RedrawFactionFeudData() override { OnGetFeudStateCallBack(); }
    void OnClickHelpMain();
    void OnClickLeaderboard();
    void OnClickBack(); // it goes, and what holds it stays

    void OnCreated() override;
    void OnEnabled() override;
    void OnDestroyed() override;

private:
    void ShowTime();
    void PopulatePlayerVipInfo(bool);
    void HealFirst(Callback<> next) override;

    DisplayMode currentDisplayMode = DisplayMode::Init;
    FactionFeudManager::State lastKnownState = FactionFeudManager::Inactive;

    // Parts of the template
    Ref<FeudBanner> banner;
    Ref<FeudFront> front;
    Ref<SceneObject> waitingPanel, ruleBtn;
};
