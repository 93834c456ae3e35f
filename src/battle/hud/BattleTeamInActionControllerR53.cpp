#include "battle/hud/BattleTeamInActionControllerR53.h"

#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(BattleTeamInActionLoaderR53)
{
    SCENE("BattleScene_R50");
    FIELDS(UICameraFromScene)
}
DESCRIBE(BattleTeamInActionControllerR53) { FIELDS(ShowTween, HideTween, title) }

Ref<BattleTeamInActionControllerR53> BattleTeamInActionControllerR53::Instance() { return BattleTeamInActionLoaderR53::Find(); }

void BattleTeamInActionControllerR53::ShowTeamInActionPopup(bool isTeamConnected)
{
    Write(title, ZQXLocalization::Get(isTeamConnected ? "!!R53_YOUR_TEAMMATE_IS_IN_ACTION" : "!!R54_PREPARING_NEXT_BOSS_TURN"));
    PlayTween(ShowTween);
}

void BattleTeamInActionControllerR53::HideTeamInActionPopup() { DestroySoon(&GetObject()); }
