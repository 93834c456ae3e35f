#pragma once
#include "engine/core/List.h"
#include "ui/stack/UIScreen.h"

class LayoutElement;
class ZQXText;

// Shows all that the last claims of mail have brought, and how many mails still wait for room.
class MailRewardEarnedController : public UIScreen {
    COMPONENT(MailRewardEarnedController, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void CloseScreen() override;
    void OnClickOK() { CloseScreen(); }

    Ref<ZQXText> title, SubTitle, unclaimedTxt;
    Ref<SceneObject> RewardGrid, PrefabRewardItem;
    Ref<LayoutElement> view; // of the grid, which scrolls when it is longer

private:
    static List<std::string> Earned();
};
