#pragma once
#include "engine/input/PointerEvent.h"
#include "items/belts/RuneEnums.h"
#include "ui/stack/UIScreen.h"

class Image;
class Text;

// Explains belts and runes on pages, to swipe or to tap through. Pushed as "frontEnd_beltrune_welcome_popup"; "TutorialTypeR39" says what
// it is about. Without it the popup repeats what the player has been told first.
class BeltRuneWelcomePopupController_R39 : public UIScreen, public DragHandler, public EndDragHandler {
    COMPONENT(BeltRuneWelcomePopupController_R39, UIScreen)
public:
    struct TutorialDatascript {
        const char *title, *desc, *odl; // text keys, and a picture
    };
    static void Show(BeltTutorial tutorial);
    static List<TutorialDatascript> GetTutorialData_R48(BeltTutorial tutorial);

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickNext();
    void OnDrag(PointerEvent&) override {}
    void OnEndDrag(PointerEvent& event) override;

    Ref<Text> titleScreen, desc, pageNumber, nextLabel;
    Ref<Image> screen;

private:
    void ShowPage(int index);

    List<TutorialDatascript> currentData;
    int mCurrentIndex = 0;
};
