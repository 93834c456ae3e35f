#include "pvp/VersusProfileInfoTile_R36.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "net/ICMultiplayer.h"
#include "net/Multiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/VersusEvents.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusRequests.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

DESCRIBE(VersusProfileInfoTile_R36)
{
    TEMPLATE("Prefabs/Versus/ProfileTile");
    FIELDS(lockPanel, unlockPanel, leagueColors, leagueIcon, tourName, leagueName, notorietyRange, lockTitle)
}

DESCRIBE(VersusStandings) { FIELDS(tile) }

bool VersusProfileInfoScript_R36::ParseData(const VersusTourneyItemData& tourney, int rating)
{
    const Ptr<VersusLeagueData> league =
        VersusLeagueDataManager_R36::Instance().GetLeagueDataBaseOnElo(tourney.LeagueConfigurationID, rating);
    if (!league) return false;
    tourName = ZQXLocalization::Get(tourney.DisplayName);
    leagueName = league->NameWithTier();
    leagueIcon = league->IconTexture;
    leagueColor = league->IconColor;
    notorietyMin = league->NotorietyMin;
    notorietyMax = league->NotorietyMax;
    return true;
}

static std::string WhyNone(bool myself, bool tourneyEnded)
{
    const std::string mode = ZQXLocalization::Get("!!PVP_VERSUS_MODE");
    if (tourneyEnded) return ZQXLocalization::Get("!!R36_PLAYER_PROFILE_NO_ACTIVE_TOURNEY");
    if (!myself) return ZQXLocalization::Fill("!!PLAYERPROFILE_NOTJOINED_R25", mode);
    if (PlayerInfoScript::League().IsFeatureUnlocked(FeatureGating::DailyShowdown))
        return ZQXLocalization::Get("!!R36_PROFILE_NOT_JOINED_YET");
    return ZQXLocalization::Fill(
        "!!R42_UNLOCK_PROFILE_AT_LEAGUE", mode, PlayerLeagueManager::GetFeatureUnlockLevel(FeatureGating::DailyShowdown));
}

void VersusProfileInfoTile_R36::Populate(const VersusProfileInfoScript_R36* info, bool hasJoined, bool myself, bool tourneyEnded)
{
    Switch(unlockPanel, hasJoined);
    Switch(lockPanel, !hasJoined);
    if (!hasJoined) Write(lockTitle, WhyNone(myself, tourneyEnded));
    if (!info) return;
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(info->leagueIcon, leagueIcon);
    for (const Ref<Image>& part : leagueColors) part->SetColor(info->leagueColor);
    Write(tourName, info->tourName);
    Write(leagueName, info->leagueName);
    const std::string from = Grouped(info->notorietyMin);
    Write(notorietyRange, info->notorietyMax < 1 ? from + "+" : from + "-" + Grouped(info->notorietyMax));
}

void VersusProfileInfoTile_R36::PopulateAllianceUI()
{
    constexpr Vector3 kSmall = {0.35f, 0.35f, 1};
    Switch(unlockPanel, false);
    Switch(lockPanel, true);
    Write(lockTitle, "");
    const Ref<SharedSpritesHolder> shared = SharedSpritesHolder::Instance();
    if (shared && shared->LoadingIconPrefab) Instantiate(shared->LoadingIconPrefab, lockPanel)->GetTransform().SetLocalScale(kSmall);
}

// ---- All of them

void VersusStandings::ShowOwn()
{
    Map<std::string, int> ratings;
    for (const Ptr<LKTournamentPlayerData>& record : ICMultiplayer::tournamentPlayerDataList) ratings.Set(record->tourneyID, record->elo);
    Show(ratings, /*myself=*/true);
}

void VersusStandings::ShowOf(const std::string& playerId)
{
    const Ref<SceneObject> list(&GetObject());
    Empty(list);
    Instantiate(tile, list)->GetComponent<VersusProfileInfoTile_R36>()->PopulateAllianceUI();
    ICMultiplayerEvent::OnGetPlayerVersusDataSuccess -= Bind(this, &VersusStandings::OnRatings);
    ICMultiplayerEvent::OnGetPlayerVersusDataSuccess += Bind(this, &VersusStandings::OnRatings);
    const auto answered = [](VersusStandings& self, bool success, const Value&) {
        if (!success) self.Show({}, /*myself=*/false);
    };
    Multiplayer::GetPlayerVersusData(playerId, Bind(this, answered))->AlsoIfLost()->Execute();
}

void VersusStandings::OnRatings(const Map<std::string, int>& ratings) { Show(ratings, /*myself=*/false); }
void VersusStandings::OnDisabled() { ICMultiplayerEvent::OnGetPlayerVersusDataSuccess -= Bind(this, &VersusStandings::OnRatings); }

void VersusStandings::Show(const Map<std::string, int>& ratings, bool myself)
{
    const Ref<SceneObject> list(&GetObject());
    Empty(list);
    const auto add = [&] { return Instantiate(tile, list)->GetComponent<VersusProfileInfoTile_R36>(); };
    VersusTourneyDataManager_R36& tourneys = VersusTourneyDataManager_R36::Instance();
    bool hasJoined = false;
    for (const auto& [id, rating] : ratings) {
        const Ptr<VersusTourneyItemData> tourney = tourneys.GetData(std::string_view(id));
        VersusProfileInfoScript_R36 info;
        if (!tourney || tourney->isTournamentEnded() || !info.ParseData(*tourney, rating)) continue;
        add()->Populate(&info, /*hasJoined=*/true, myself, /*tourneyEnded=*/false);
        hasJoined = true;
    }
    if (!hasJoined) add()->Populate(nullptr, /*hasJoined=*/false, myself, tourneys.GetActiveTournaments().empty());
}
