#pragma once
#include "engine/core/List.h"
#include "engine/core/Value.h"
#include "engine/input/PointerEvent.h"
#include "ui/popups/IntroPages.h"

class Sprite;
class ZQXText;

// Three pages that explain social boxes. The first time at a box of a kind they come before it, with the server's answer as a
// parameter; then closing them opens the box.
class SBGWelcomePromptController : public IntroPages {
    COMPONENT(SBGWelcomePromptController, IntroPages)
public:
    static constexpr const char* prefab_name = "frontEnd_sbg_onboarding";
    static constexpr const char* SELECTED_EVENT_SCREEN_INFO_KEY = "getBoxDetailsResponse";
    static constexpr const char* PAGE_1_TITLE_KEY_FORMAT = "!!R32_SBG_ONBOARDING_PAGE_1_TYPE_{0}_TITLE";
    static constexpr const char* PAGE_1_CONTENT_KEY_FORMAT = "!!R32_SBG_ONBOARDING_PAGE_1_TYPE_{0}_CONTENT";

    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickClose() override;

    Ref<Image> firstPageIcon;
    Ref<ZQXText> firstPageTitle, firstPageDescription;
    List<Ptr<Sprite>> sbgEventIconSprites; // 1: for all, 2: for one player, 3: for factions

private:
    Value _selectedEventResponse = ValueMap();
};

// Sits beside the scroll view, and tells the screen when a swipe is over.
class SBGWelcomePromptContentDrag : public Component, public EndDragHandler {
    COMPONENT(SBGWelcomePromptContentDrag, Component)
public:
    void OnEndDrag(PointerEvent& event) override { sbgWelcomePromptController->HandleOnEndDragContent(); }

    Ref<SBGWelcomePromptController> sbgWelcomePromptController;
};
