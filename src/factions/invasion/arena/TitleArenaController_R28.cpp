#include "factions/invasion/arena/TitleArenaController_R28.h"

#include "core/Follow.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/arena/SeasonLeaderboardController_R28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceLogoData.h"
#include "factions/members/AllianceManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

DESCRIBE(TitleArenaController_R28)
{
    TEMPLATE("Prefabs/Invasion/ArenaTitle");
    FIELDS(invasionPoint, leagueRank, leagueIcon, leagueName)
    BUTTONS(OnClickLeaderboard)
}

void TitleArenaController_R28::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetTopLeagueDataSuccess, &TitleArenaController_R28::OnGetTopLeagueData);
}

std::string TitleArenaController_R28::MembersText(int count)
{
    return ZQXLocalization::Get("!!ALLIANCE_MEMBERS") + ": " + std::to_string(count);
}
std::string TitleArenaController_R28::TierText(int tier)
{
    return ZQXLocalization::Fill("!!FC_TIER", Format("<color=@amber>{0}</color>", tier));
}
void TitleArenaController_R28::ShowLogo(const std::string& symbol, const Ref<Image>& image)
{
    if (!image || symbol.empty()) return;
    if (const Ptr<Sprite> sprite = AllianceLogoDataManager::GetSprite(symbol)) image->SetSprite(sprite);
    else AllianceLogoDataManager::LoadLogoIconFromODL(symbol, image);
}

void TitleArenaController_R28::PopulateInvasionInfo(int points, int rank, SeasonRank league)
{
    const Ptr<InvasionLeagueData>& current = FactionInvasionManager_R28::Instance()->curInvasionLeague;
    if (league == SeasonRank::None) league = current ? current->Type : SeasonRank::Bronze;
    Write(invasionPoint, ZQXLocalization::GetFormattedNumber(points));
    Write(leagueRank, Grouped(rank));
    Write(leagueName, FactionInvasionManager_R28::GetNameOfSeasonRank(league));
    leagueIcon->SetSprite(SharedSpritesHolder::Instance()->GetIconSeason(league));
}

// ---- The season's ranks

void TitleArenaController_R28::OnClickLeaderboard() { FactionInvasionManager_R28::Instance()->GetLeaderboardTopLeague(); }

void TitleArenaController_R28::OnGetTopLeagueData(int rank, SeasonRank league, int points)
{
    const auto entry = New<FactionInvasionInfo_R28>();
    if (AllianceManager::IsInFaction()) {
        const AllianceData& faction = *AllianceManager::Instance()->PlayerAlliance;
        entry->factionName = faction.Name;
        entry->factionMember = faction.MemberCount;
        entry->factionSymbol = faction.Symbol;
        entry->factionTier = faction.Level;
    }
    if (const Ptr<FactionInvasionInfo_R28>& own = FactionInvasionManager_R28::Instance()->factionInvasion) {
        entry->pointSeason = own->pointSeason;
        entry->rankSeason = own->rankSeason;
    }
    UIManager::Instance()->QueuePush(
        SeasonLeaderboardController_R28::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{"invasionData", entry}, {"titleArena", Ref(this)},
                                                          {"myRankData", rank}, {"myLeagueData", league}, {"myPointData", points}}));
}
