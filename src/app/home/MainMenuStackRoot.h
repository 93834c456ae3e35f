#pragma once
#include "ui/stack/UIScreen.h"

// Stands for the home at the foot of the screen stack: when it is on top, the home shows.
class MainMenuStackRoot : public UIScreen {
    COMPONENT(MainMenuStackRoot, UIScreen)
public:
    static constexpr std::string_view kShortName = "frontEnd_main_menu_root";
    static bool isTop();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void CloseScreen() override {} // the home cannot be closed
    void Back() override;          // asks whether to leave the game
    using UIScreen::OnFocus;
    void OnFocus() override;
    void OnLostFocus() override;
    Ref<Canvas> GetRootCanvas() override; // the home's
    void OnCovered(bool isCovered) override;

private:
    void OnScreenPopped(Ref<UIScreen> screen);
};
