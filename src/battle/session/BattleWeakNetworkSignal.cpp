#include "battle/session/BattleWeakNetworkSignal.h"

#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleWeakNetworkLoader) { SCENE("BattleScene_R50"); }
DESCRIBE(BattleWeakNetworkSignal)
{
    TEMPLATE("R50/UI_WeakNetworkSignal");
    FIELDS(ShowTween, HideTween, root)
}

Ref<BattleWeakNetworkSignal> BattleWeakNetworkSignal::Instance() { return BattleWeakNetworkLoader::Find(); }

void BattleWeakNetworkSignal::Show()
{
    if (std::exchange(isShow, true)) return;
    ShowTween->StopAndReset();
    HideTween->StopAndReset();
    root->SetActive(true);
    ShowTween->Play();
}

void BattleWeakNetworkSignal::Hide()
{
    if (!std::exchange(isShow, false)) return;
    ShowTween->StopAndReset();
    HideTween->StopAndReset();
    HideTween->Play();
}
