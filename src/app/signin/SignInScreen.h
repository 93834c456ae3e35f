#pragma once
#include "ui/stack/UIScreen.h"

class Text;
struct TrackUIData_R49;

// A screen on the way to the player's account. They all report that they were shown, and what was tapped in them.
class SignInScreen : public UIScreen {
    COMPONENT(SignInScreen, UIScreen)
public:
    void Setup() override {}

protected:
    // How the reports call a screen.
    struct Names {
        const char *id, *name, *subCategory;
    };
    virtual Names GetNames() const = 0;
    virtual std::string GetShownText() const { return {}; }

    void Report(const char* interaction, TrackUIData_R49 data) const;
    // With the screen that the parameters name as the one before.
    void ReportLoad(const Ptr<ScreenInfo>& info, const char* objectCategory = "display") const;
    void ReportTap(const char* button, const char* buttonCategory = "") const;

    void OpenChooser() const; // the player has an account elsewhere
    // The guided way begins with a battle, whose server has to be found first.
    static void BeginAsNewPlayer(bool isNewAccount, bool reportsUI);
    static void ShowTerms(const Ref<Text>& label);
    static void DestroyScreen(const ClassInfo& screen); // if it is on the stack
};
