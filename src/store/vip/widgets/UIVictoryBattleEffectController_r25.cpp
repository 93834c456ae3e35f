/*
 * Shows the player's VIP level on a badge that plays one tween on its first frame and another when
 * it is hidden.
 */
#include "store/vip/widgets/UIVictoryBattleEffectController_r25.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/scene/Instantiate.h"
#include "store/vip/VipUltil_R25.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(UIVictoryBattleEffectController_r25) { FIELDS(ShowTween, HideTween, LevelNumberImage) }

void UIVictoryBattleEffectController_r25::OnFirstFrame()
{
    VipUltil_R25::SetVipLevelNumber(LevelNumberImage, PlayerInfoScript::Player().vipLevel(), /*isVIPActive=*/true);
    PlayTween(ShowTween);
}

void UIVictoryBattleEffectController_r25::Hide()
{
    // The object goes after the tween has finished, so that it can be seen.
    HideTween->PlayWithCallback([badge = Ref(this)] { DestroySoon(&badge->GetObject()); });
}
