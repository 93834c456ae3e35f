#pragma once
#include "app/home/MenuType.h"
#include "ui/stack/UIScreen.h"

class ChapterData;

// The choice of books and circuits.
class PVECircuitSelectController : public UIScreen {
    COMPONENT(PVECircuitSelectController, UIScreen)
public:
    void Setup() override;

    MenuType currentMode = MenuType::None;
    Ptr<ChapterData> FocusChapter;
};
