#include "battle/board/BattleScoreProgressTooltipInfoTile_R49.h"
#include "engine/core/NotBuilt.h"

DESCRIBE(BattleScoreProgressTooltipInfoTile_R49) {}

void BattleScoreProgressTooltipInfoTile_R49::Populate(
    int row, const std::string& title, const std::string& score, const std::string& text, bool isLast)
{
    NOT_BUILT();
}
