#pragma once
#include "core/Singleton.h"

class Image;
class UITweenController;

// The player's VIP level beside the health that is left after a victory, while that brings loot.
class UIVictoryBattleEffectController_r25 : public Singleton<UIVictoryBattleEffectController_r25> {
    COMPONENT(UIVictoryBattleEffectController_r25, Singleton<UIVictoryBattleEffectController_r25>)
public:
    void OnFirstFrame() override;
    void Hide(); // for good

private:
    Ref<UITweenController> ShowTween, HideTween;
    Ref<Image> LevelNumberImage;
};
