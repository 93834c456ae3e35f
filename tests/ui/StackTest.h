#pragma once
#include "core/InputLock.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "tests/support/TestRun.h"
#include "ui/BackButtonManager.h"
#include "ui/SimplePopupController.h"
#include "ui/SimplePopupLoader.h"
#include "ui/UIManager.h"
#include "ui/UITemplates.h"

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
