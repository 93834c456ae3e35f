#include "app/profile/PlayerProfileLeagueRank.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/PlayerRankupController.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/RewardTileScript.h"
#include "social/DeepLinkManager.h"
#include "ui/text/Grouped.h"

DESCRIBE(PlayerProfileLeagueRank)
{
    FIELDS(LeagueRank, LeagueIcon)
    FIELD(LeagueIconSprite).Size(2);
    BUTTONS(OnLeagueIconClick)
}

void PlayerProfileLeagueRank::OnFirstFrame() { LoadLeague(otherPlayer ? league : PlayerInfoScript::League().CurrentLeagueLevel()); }

void PlayerProfileLeagueRank::LoadLeague(int currentLeagueLevel)
{
    LeagueRank->SetText(Grouped(currentLeagueLevel));
    const size_t icon = currentLeagueLevel < MiscParams::Instance().LeagueTransitionLevel ? 0 : 1;
    if (LeagueIcon && icon < LeagueIconSprite.size()) LeagueIcon->SetSprite(LeagueIconSprite[icon]);
}
void PlayerProfileLeagueRank::LoadOtherPlayerLeague(int currentLeague)
{
    league = currentLeague;
    otherPlayer = true;
    LoadLeague(league);
}
void PlayerProfileLeagueRank::OnLeagueIconClick()
{
    if (!otherPlayer) DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.Action.leaguehub/1");
}
