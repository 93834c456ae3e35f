#include "pvp/club/FightClubRewardsTileScript.h"

#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconFCPrizeWall_R44.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FightClubRewardsTileScript)
{
    FIELDS(matchTitleText, prize)
    OPTIONAL_FIELDS(opponentTile, playerTile, upperChannelImage, lowerChannelImage, wonMark, nextMark, wonTween, currentTween,
        tweenDuration, contestBonus)
}

// Who is not known yet, stands there as a shadow.
void FightClubRewardsTileScript::ShowWrestler(const Ref<WrestlerTileScript>& tile, const Ptr<WrestlerItem>& superstar, Look look)
{
    Switch(tile, bool(superstar));
    if (!tile || !superstar) return;
    constexpr Color kShadow = {0.25f, 0.25f, 0.3f, 1}, kBeaten = {1, 0.4f, 0.4f, 1};
    tile->TileMode = WrestlerTileMode::MapPortrait;
    tile->Populate(superstar);
    if (look == Look::Shadow) tile->SetRarityGroup(false);
    if (tile->WrestlerPortrait) tile->WrestlerPortrait->SetColor(look == Look::Shadow ? kShadow : look == Look::Beaten ? kBeaten : Color());
}

void FightClubRewardsTileScript::Populate(const Node& node)
{
    m_node = node;
    Write(matchTitleText, std::to_string(node.match + 1));
    Switch(lowerChannelImage, node.match > 0);
    Switch(upperChannelImage, !node.isLast);
    const bool hasPrize = node.prize && node.prize->ItemRewarded;
    Switch(prize, hasPrize);
    if (hasPrize) prize->Populate(node.prize);
    if (contestBonus) contestBonus->Populate(node.quest);
    Switch(wonMark, false);
    Switch(nextMark, false);
    ShowWrestler(opponentTile, node.opponent, Look::Shadow);
    ShowWrestler(playerTile, node.winner, Look::Shadow);
}

void FightClubRewardsTileScript::LightUp()
{
    const bool isWon = m_node.state == State::Collected, isNext = m_node.state == State::NextMatch;
    Switch(wonMark, isWon);
    Switch(nextMark, isNext);
    if (isWon || isNext) ShowWrestler(opponentTile, m_node.opponent, isWon ? Look::Beaten : Look::Plain);
    if (isWon) ShowWrestler(playerTile, m_node.winner, Look::Plain);
    PlayTween(isWon ? wonTween : isNext ? currentTween : nullptr);
}
