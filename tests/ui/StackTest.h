#pragma once
#include "core/InputLock.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "tests/support/TestRun.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/SimplePopupLoader.h"
#include "ui/stack/BackButtonManager.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITemplates.h"

// A fixture with the screen stack, the back key and the popups, as every scene of the game has them.
class StackTest : public EngineTest {
public:
    StackTest();
    ~StackTest() override;

    UIManager& Stack() { return *UIManager::Instance(); }
    SimplePopupController& Popup() { return *SimplePopupController::Instance(); }
    // A test's own screen, by the name of its class.
    void Push(const std::string& shortName, Ptr<ScreenInfo> info = nullptr, bool showOnTop = false);
    void PressBack();
    void Press(const std::string& name); // as a finger does
    // Until the stack has nothing to do and all tweens are over.
    void Settle();
    std::string Names(); // of the stacked screens, the top first
    int ObjectCount();
};
