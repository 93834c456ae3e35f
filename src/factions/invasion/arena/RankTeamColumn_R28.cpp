#include "factions/invasion/arena/RankTeamColumn_R28.h"

#include "core/OptionalFields.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/LayoutElement.h"
#include "engine/ui/Text.h"
#include "factions/invasion/arena/InvasionPrizes.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionR28Util.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(RankTeamColumn_R28)
{
    TEMPLATE("Prefabs/Invasion/TeamScore");
    FIELDS(column, glow, hasBattleObject, noBattleObject, ownTeamBackground, rankText, teamNameText, pointText, rankLogo)
    OPTIONAL_FIELDS(decreaseRatio)
}
DESCRIBE(RewardItemPreview_R28)
{
    TEMPLATE("Prefabs/Invasion/PlacePrizes");
    FIELDS(showTween, hideTween, rewardPlaceIcon, rewardPlaceText, prizes, prizeTile)
}

void RankTeamColumn_R28::Populate(int teamIndex, int rank, int points, bool hadBattle, bool isMyTeam)
{
    constexpr int kOwnTeams = 4;
    const InvasionRank place = InvasionRank(rank - 1);
    const std::string name = InvasionR28Util::NameOfTeam(teamIndex, teamIndex < kOwnTeams);
    Write(teamNameText, isMyTeam ? "<color=@mint>" + name + "</color>" : name);
    Switch(ownTeamBackground, isMyTeam);
    Switch(glow, rank == 1);
    Switch(hasBattleObject, hadBattle);
    Switch(noBattleObject, !hadBattle);
    Switch(rankLogo, hadBattle);
    Write(rankText, hadBattle ? FactionInvasionManager_R28::GetNameOfInvasionRank(place) : "");
    if (hadBattle) {
        Write(pointText, "+" + Grouped(points));
        rankLogo->SetSprite(SharedSpritesHolder::Instance()->GetIconInvasionRank(place));
    }
    column->SetMinHeight(column->GetMinHeight() - decreaseRatio * float(rank - 1));
}

void RewardItemPreview_R28::Populate(int position, const List<Ptr<RewardEntry>>& rewards)
{
    const InvasionRank rank = InvasionRank(position - 1);
    rewardPlaceIcon->SetSprite(SharedSpritesHolder::Instance()->GetIconInvasionRank(rank));
    Write(rewardPlaceText, FactionInvasionManager_R28::GetNameOfInvasionRank(rank));
    ShowPrizes(rewards, prizes, prizeTile);
}
