#include "battle/session/BattleIdlePopupScreen_R50.h"

#include "engine/ui/Text.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleIdlePopupLoader) { SCENE("BattleScene_R50"); }
DESCRIBE(BattleIdlePopupScreen_R50)
{
    TEMPLATE("R50/UI_IdlePopup_R50");
    FIELDS(ShowTween, HideTween, messageText, titleText, root)
    BUTTONS(Close)
}

Ref<BattleIdlePopupScreen_R50> BattleIdlePopupScreen_R50::Instance() { return BattleIdlePopupLoader::Find(); }

void BattleIdlePopupScreen_R50::ShowPopup(const std::string& title, const std::string& message, Callback<> callback)
{
    UpdateMessage(title, message);
    onClickCallback = std::move(callback);
    Show();
}

void BattleIdlePopupScreen_R50::UpdateMessage(const std::string& title, const std::string& message)
{
    titleText->SetText(title);
    messageText->SetText(message);
}

void BattleIdlePopupScreen_R50::Show()
{
    if (std::exchange(isShow, true)) return;
    ShowTween->StopAndReset();
    HideTween->StopAndReset();
    root->SetActive(true);
    ShowTween->Play();
}

void BattleIdlePopupScreen_R50::Close()
{
    if (!std::exchange(isShow, false)) return;
    ShowTween->StopAndReset();
    HideTween->StopAndReset();
    HideTween->PlayWithCallback(Bind(this, [](BattleIdlePopupScreen_R50& self) {
        self.onClickCallback();
        if (!self.isShow) self.root->SetActive(false); // the answer may have brought it back
    }));
}
