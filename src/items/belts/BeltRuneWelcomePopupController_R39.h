#pragma once
#include "engine/core/Routine.h"
#include "items/belts/plates/RuneEnums.h"
#include "ui/stack/UIScreen.h"

class Image;
class InvasionRulePageItemController_R28;
struct PointerEvent;
class R29ScrollRect;
class Text;

// One page: a picture with its text.
class BeltRuneTutorialTileScript : public Component {
    COMPONENT(BeltRuneTutorialTileScript, Component)
public:
    void Populate(const std::string& text, const std::string& picture);
    Ref<Image> screen;
    Ref<Text> desc;
};

// Explains belts and runes on pages, to swipe or to tap through. Pushed as "frontEnd_beltrune_welcome_popup"; "TutorialTypeR39" says what
// it is about. Without it the popup repeats what the player has been told first.
class BeltRuneWelcomePopupController_R39 : public UIScreen {
    COMPONENT(BeltRuneWelcomePopupController_R39, UIScreen)
public:
    static constexpr const char* FTUE_BASE_URL = "UI/R39/FTUE/"; // of the pictures
    static constexpr float SCROLLING_DURATION = 0.5f;
    struct TutorialDatascript {
        std::string title, desc, odl; // text keys, and a picture
    };
    static void Show(BeltTutorial tutorial);
    static List<TutorialDatascript> GetTutorialData_R48(BeltTutorial tutorial);

    void Setup() override;
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickNext(); // for those who do not think of swiping
    void HandleOnEndDragContent();
    void SetHighlightDot(int index);
    Routine MoveScroll(float start, float end, float duration);

    // Parts of the template
    Ref<R29ScrollRect> scrollView;
    Ref<SceneObject> tutTile, tutTileRoot, pageTile, pageTileRoot, letsGoButton, nextButton;
    Ref<Text> titleScreen;

private:
    void SetupScreen();
    void DisplayButton(bool isLast);
    void GoToPage(int index);

    List<Ref<InvasionRulePageItemController_R28>> listPageItems;
    List<TutorialDatascript> currentData;
    int mCurrentIndex = 0;
    RoutineHandle m_move;
};

// Tells those who know belts already that the roster has a page for them. Pushed as "fe_new_beltrune_welcome_popup_r48".
class BeltRuneWelcomePopupController_R48 : public UIScreen {
    COMPONENT(BeltRuneWelcomePopupController_R48, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Ref<Image> m_DescriptionImg;
};
