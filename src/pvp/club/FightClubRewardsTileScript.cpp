#include "pvp/club/FightClubRewardsTileScript.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/UICSSBonusIconFCPrizeWall_R44.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FightClubRewardsTileScript)
{
    FIELDS(matchTitleText, prize)
    OPTIONAL_FIELDS(opponentTile, playerTile, opponentWords, opponentName, opponentTalent, upperChannelImage, lowerChannelImage, wonMark,
        nextMark, wonTween, currentTween, tweenDuration, contestBonus)
}

void FightClubRewardsTileScript::ShowWrestler(const Ref<WrestlerTileScript>& tile, const Ptr<WrestlerItem>& superstar, Face face)
{
    Switch(tile, bool(superstar));
    if (!tile || !superstar) return;
    constexpr Color kBeaten = {1, 0.4f, 0.4f, 1};
    tile->TileMode = WrestlerTileMode::MapPortrait;
    tile->Populate(superstar);
    if (tile->WrestlerPortrait) tile->WrestlerPortrait->SetColor(face == Face::Beaten ? kBeaten : Color());
    if (face != Face::Hidden) return;
    tile->SetWrestlerPortraitDefault();
    tile->SetRarityGroup(false);
}

void FightClubRewardsTileScript::ShowOpponent(Face face)
{
    ShowWrestler(opponentTile, m_node.opponent, face);
    if (m_node.opponent) Write(opponentName, face == Face::Hidden ? "???" : m_node.opponent->Form->Name());
    Switch(opponentTalent, face != Face::Hidden && m_node.talent > 0);
}

void FightClubRewardsTileScript::Populate(const Node& node)
{
    m_node = node;
    Write(matchTitleText, Grouped(node.match + 1));
    Switch(lowerChannelImage, node.match > 0);
    Switch(upperChannelImage, !node.isLast);
    const bool hasPrize = node.prize && node.prize->ItemRewarded;
    Switch(prize, hasPrize);
    if (hasPrize) prize->Populate(node.prize);
    if (contestBonus) contestBonus->Populate(node.quest);
    Switch(wonMark, false);
    Switch(nextMark, false);
    ShowOpponent(Face::Hidden);
    ShowWrestler(playerTile, nullptr, Face::Known);
    Switch(opponentWords, bool(node.opponent));
    Write(opponentTalent, Format("{0} {1}", ZQXLocalization::Get("!!CARD_TALENT"), ZQXLocalization::GetFormattedNumber(node.talent)));
}

void FightClubRewardsTileScript::LightUp()
{
    const bool isWon = m_node.state == State::Collected, isNext = m_node.state == State::NextMatch;
    Switch(wonMark, isWon);
    Switch(nextMark, isNext);
    ShowOpponent(isWon ? Face::Beaten : Face::Known);
    if (isWon) {
        ShowWrestler(playerTile, m_node.winner, Face::Known);
        Switch(opponentWords, !m_node.winner); // who stands there now
    }
    PlayTween(isWon ? wonTween : isNext ? currentTween : nullptr);
}
