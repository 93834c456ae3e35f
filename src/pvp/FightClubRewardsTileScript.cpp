#include "pvp/FightClubRewardsTileScript.h"

#include "core/OptionalFields.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/UICSSBonusIconFCPrizeWall_R44.h"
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
void FightClubRewardsTileScript::ShowWrestler(const Ref<WrestlerTileScript>& tile, const Ptr<WrestlerItem>& superstar, bool isKnown)
{
    Switch(tile, bool(superstar));
    if (!tile || !superstar) return;
    constexpr Color kShadow = {0.25f, 0.25f, 0.3f, 1};
    tile->TileMode = WrestlerTileMode::MapPortrait;
    tile->Populate(superstar);
    if (!isKnown) tile->SetRarityGroup(false);
    if (tile->WrestlerPortrait) tile->WrestlerPortrait->SetColor(isKnown ? Color() : kShadow);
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
    ShowWrestler(opponentTile, node.opponent, /*isKnown=*/false);
    ShowWrestler(playerTile, node.winner, /*isKnown=*/false);
}

void FightClubRewardsTileScript::LightUp()
{
    const bool isWon = m_node.state == State::Collected, isNext = m_node.state == State::NextMatch;
    Switch(wonMark, isWon);
    Switch(nextMark, isNext);
    if (isWon || isNext) ShowWrestler(opponentTile, m_node.opponent, /*isKnown=*/true);
    if (isWon) ShowWrestler(playerTile, m_node.winner, /*isKnown=*/true);
    PlayTween(isWon ? wonTween : isNext ? currentTween : nullptr);
}
