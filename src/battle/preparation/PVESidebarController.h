#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class SidebarLinkButton;

// The links beside the campaign's map: offers, videos, news. The map brings it up.
class PVESidebarController : public UIScreen {
    COMPONENT(PVESidebarController, UIScreen)
public:
    static void ShowSidebar(bool show, bool createIfNeeded);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnFocus() override;
    void Back() override; // leaves the map, too

    void ResetLinkData(); // after the server has sent other offers
    void OnPopupClose() { ResetLinkData(); }

    List<Ref<SidebarLinkButton>> links;
    Ref<UITweenController> ShowTween, HideTween;
};
