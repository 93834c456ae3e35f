#pragma once
#include "ui/stack/UIScreen.h"

class Text;

// What the player has just claimed:
//
//     UIManager::Instance()->QueuePush("frontEnd_reward_popup_r42", New<ScreenInfo>(ScreenInfo{{"key_ListRewardEntry", rewards}}));
//
// Also "key_PopupTitle" and "key_ButtonLabel" (text keys), and "call_back_close_popup" (Callback<>) for when its button is pressed.
class RewardPopupUIController_r42 : public UIScreen {
    COMPONENT(RewardPopupUIController_r42, UIScreen)
public:
    void CloseScreenAndCallback();

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

    // Parts of the template
    Ref<Text> title, buttonLabel;
    Ref<SceneObject> rewards, rewardPrefab; // a RewardTileScript below each copy

private:
    Callback<> callbackClose;
};
