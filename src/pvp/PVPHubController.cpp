/*
 * Answers questions about the tourney on screen, opens the leaderboard, league and reward screens,
 * and times the ends of the coin periods. The current tourney is kept in this singleton, while the
 * player's records are searched and updated in ICMultiplayer's list. OpenPVPLeague stores its flag
 * in a field, because the screen is pushed only when the server's reply reaches
 * OnGetPVPDataForLeaderboard. StartVSCResetTimers runs a routine for each active daily tourney,
 * which sleeps until the moment that GetVSCResetTime works out and then sets a badge.
 */
#include "pvp/PVPHubController.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/inventory/InventoryModalsScript.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/Numbers.h"
#include "engine/system/Preferences.h"
#include "items/belts/BeltRuneDetailPopup_R39.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "net/Multiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "pvp/VersusConfigDataManager_R36.h"
#include "pvp/VersusTourneyItemData.h"
#include "superstars/model/ShardDataManager.h"
#include "superstars/model/SuperstarEvents.h"
#include "superstars/rows/PosterData.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

DESCRIBE(PVPHubController) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// ---- Questions

bool PVPHubController::HasVersusData() { return Instance() && Instance()->InitedPlayerVSDataOnce; }

// Joined means that ICMultiplayer's list has a record of this tourney. The blank record that
// PVPHubPanel makes after a failed request is not put in that list, so it does not count.
bool PVPHubController::IsJoinedTournament(std::string_view tourneyId) const
{
    return ICMultiplayer::tournamentPlayerDataList.Any(
        [&](const Ptr<LKTournamentPlayerData>& record) { return record->tourneyID == tourneyId; });
}

std::string PVPHubController::TournamentName() const { return CurrentTournament ? CurrentTournament->DisplayName : ""; }

int PVPHubController::LastElo() const
{
    const Ptr<LKTournamentPlayerData> record = ICMultiplayer::LastTournamentPlayerData();
    return record ? record->elo : 0;
}

// ---- Screens

void PVPHubController::OnClickLeaderboard(bool deeplink)
{
    deepLink_Leaderboard = deeplink;
    UIManager::Instance()->QueuePush("frontEnd_pvp_leaderboard", New<ScreenInfo>(ScreenInfo{{"DeepLinkJump", deeplink}}));
}

void PVPHubController::OpenPVPLeague(bool deeplink)
{
    deepLink_LeaderboardReward = deeplink;
    Multiplayer::ExecuteBlockingGetPVPData(Bind(this, &PVPHubController::OnGetPVPDataForLeaderboard));
}

void PVPHubController::OnGetPVPDataForLeaderboard(bool success, const Value&)
{
    // The leagues stay closed if the standing could not be fetched; the same text serves as title
    // and body.
    if (!success) {
        const std::string text = ZQXLocalization::Get("!!ERR_FAILED_GET_PVPDATA");
        SimplePopupController::Instance()->ShowMessage(text, text);
        return;
    }
    UIManager::Instance()->QueuePush(
        "frontEnd_pvp_leaderboard_rewards", New<ScreenInfo>(ScreenInfo{{"DeepLinkJump", deepLink_LeaderboardReward}}));
}

static void ShowPoster(const Ptr<PosterData>& poster)
{
    const InventoryModalsScript::Extras noButtons{.noButtons = true};
    const auto entry = New<InventoryPosterData>();
    entry->poster = poster;
    // If no superstar is found for the poster, the popup opens with a fixed description instead.
    entry->wrestler = PlayerInfoScript::Resources().GetWrestlerFromFormId(poster->WrestlerID());
    if (entry->wrestler) InventoryModalsScript::ShowPoster(entry, noButtons);
    else InventoryModalsScript::ShowPosterOverrideDescription(entry, "!!OFFERS_MOVEUPGRADE_100_TAGLINE", noButtons);
}

void PVPHubController::OnClickRewardTile(const Ptr<RewardEntry>& entry)
{
    if (!entry || !entry->ItemRewarded) return;
    const InventoryItem& item = *entry->ItemRewarded;
    const InventoryModalsScript::Extras noButtons{.noButtons = true};
    // The first kind that is set decides, so the order matters if an item has several. An item of
    // none of these kinds opens nothing.
    if (item.Poster) ShowPoster(item.Poster);
    else if (item.Currency) InventoryModalsScript::ShowLoot(item.Currency, 0, noButtons);
    else if (item.Token) InventoryModalsScript::ShowToken(item.Token, 0, noButtons);
    else if (item.Shard) ShardDataManager::OnClickShard(*entry);
    else if (item.Skin) InventoryModalsScript::ShowReward(entry, noButtons);
    else if (item.IsBeltRuneGenerator() || item.BeltData || item.RuneData) BeltRuneDetailPopup_R39::OpenBeltRuneDetailPopup(entry);
}

// ---- A superstar who rises takes his own place in all line-ups

void PVPHubController::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onEvoWrestler, &PVPHubController::OnSuperstarChanged);
    Follow(this, ICMultiplayerEvent::onHollowStarFillUp, &PVPHubController::OnSuperstarChanged);
    // This event brings an extra bool, which OnSuperstarFused drops before it goes on to
    // OnSuperstarChanged.
    Follow(this, ICMultiplayerEvent::onFuseWrestler, &PVPHubController::OnSuperstarFused);
}

void PVPHubController::OnSuperstarChanged(const Ptr<WrestlerItem>& superstar)
{
    // Goes through the records of all tourneys, not just the current one, since the same superstar
    // may stand in several line-ups.
    for (const Ptr<LKTournamentPlayerData>& record : ICMultiplayer::tournamentPlayerDataList) record->UpdateWrestlerData(superstar);
}

// ---- The shop

void PVPHubController::SaveShopRefreshTime() { Preferences::SetInt(GameConstants::VERSUS_SHOP_REFRESH_TIME, TFUtils::EpochTime()); }
// PVPHubPanel compares this time with the shop's latest refresh to decide on its badge.
int64_t PVPHubController::LoadShopRefreshTime() const { return Preferences::GetInt(GameConstants::VERSUS_SHOP_REFRESH_TIME); }

// ---- Periods of the coins

DateTime PVPHubController::GetVSCResetTime(const Ptr<VersusTourneyItemData>& versus) const
{
    const DateTime start = VersusConfigDataManager_R36::Instance().VSCEarnedStartTime;
    if (!versus) return start;
    // A date that is not set tells CR_VSCResetTimer to end.
    if (versus->VSCLimitResetPeriod <= 0) return {};
    const int64_t period = versus->VSCLimitResetPeriod;
    const DateTime now = TFUtils::ServerTimeUtc(), first = start.AddSeconds(double(period));
    if (now <= first) return first;
    // Rounds up to whole periods after the first end. With a start at 0 and a period of 100, the
    // first end is 100; at 250 this gives ceil(150 / 100) = 2, so the next end is 300. At exactly
    // 300 it gives 300 again.
    const double periods = std::ceil((now - first).TotalSeconds() / double(period));
    return first.AddSeconds(periods * double(period));
}

Routine PVPHubController::CR_VSCResetTimer(Ptr<VersusTourneyItemData> versus)
{
    while (versus && versus->IsActive()) {
        // Worked out anew in each round, so a changed server clock or period is taken into
        // account.
        const DateTime reset = GetVSCResetTime(versus);
        if (!reset.IsSet()) co_return;
        // At least a second: exactly on a boundary the next one would be this same moment.
        const double left = (reset - TFUtils::ServerTimeUtc()).TotalSeconds();
        co_await RealSeconds(std::max(RoundHalfEven(left), 1.0));
        if (TFUtils::ServerTimeUtc() < reset) continue; // the server has set its clock meanwhile
        if (const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance()) {
            // The id is stored before the dispatch, because the event itself carries only the kind
            // of change and not the tourney.
            badges->CurrentDispatchedResetVersus = versus->GetBadgeResetID();
            badges->SetBadgeState(BadgeGroup::Career, badges->CurrentDispatchedResetVersus, true);
            badges->DispatchCareerBadgeChanged(int(CareerTarget::VSCReset));
        }
        // Moves past the boundary, where GetVSCResetTime would still return the same moment and
        // the badge would be set twice.
        co_await RealSeconds(1);
    }
}

void PVPHubController::StartVSCResetTimers()
{
    // A tourney that is not yet active gets no timer now, but a later call can still start one.
    for (const Ptr<VersusTourneyItemData>& versus : VersusTourneyDataManager_R36::Instance().GetVisibleTournaments(VersusTagType::Daily))
        if (versus->IsActive() && !m_resetTimers.Get(versus->ID)) m_resetTimers.Set(versus->ID, StartRoutine(CR_VSCResetTimer(versus)));
}

// A tourney's own id, or with the number of its window behind it.
bool PVPHubController::IsTournamentMark(std::string_view badge)
{
    VersusTourneyDataManager_R36& tourneys = VersusTourneyDataManager_R36::Instance();
    // Only the part after the last underscore is cut, so ids may contain underscores:
    // "daily_cup_3" is tried whole and then as "daily_cup". Without an underscore the second
    // look-up repeats the first.
    return tourneys.ContainsKey(badge) || tourneys.ContainsKey(badge.substr(0, badge.rfind('_')));
}
