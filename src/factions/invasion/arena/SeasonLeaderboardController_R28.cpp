#include "factions/invasion/arena/SeasonLeaderboardController_R28.h"

#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "factions/invasion/arena/InvasionLeaguePopups.h"
#include "factions/invasion/arena/InvasionPrizes.h"
#include "factions/invasion/arena/TitleArenaController_R28.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/invasion/InvasionEvents.h"
#include "factions/invasion/InvasionR28Util.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/shared/InvasionRulePopupController_R28.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "factions/members/AllianceData.h"
#include "factions/members/AllianceManager.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(InvasionLeaderboardTileScript_R28)
{
    TEMPLATE("Prefabs/Invasion/SeasonRow");
    OPTIONAL_FIELDS(nameText, tierText, memberText, pointText, rankText, logo, ownFrame)
}
DESCRIBE(SeasonLeaderboardController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_leaderboard_r28");
    FIELDS(factionName, factionMember, factionTier, invasionPoint, leagueRank, leagueName, leagueIcon, factionLogo, seasonTime)
    FIELDS(centerMessage, seasonRunningPanel, seasonEndedPanel, rewardPanel, rewardTile, rewardGrid, rowTemplate, scroller, tabs)
    FIELDS(showMiddleTween, hideMiddleTween)
    OPTIONAL_FIELDS(rewardWords)
    BUTTONS(OnClickViewLeague, OnClickViewAllPrize, OnTapRule)
    OPERATIONS(OnClickTabTopLeague, OnClickTabMyLeague)
}

void InvasionLeaderboardTileScript_R28::PopulateLeaderboard(const FactionInvasionInfo_R28& faction)
{
    Write(nameText, Text::Literal(faction.factionName));
    Write(tierText, TitleArenaController_R28::TierText(faction.factionTier));
    Write(memberText, TitleArenaController_R28::MembersText(faction.factionMember));
    Write(pointText, ZQXLocalization::GetFormattedNumber(faction.pointSeason));
    Write(rankText, Grouped(faction.rankSeason));
    TitleArenaController_R28::ShowLogo(faction.factionSymbol, logo);
    Switch(ownFrame, AllianceManager::IsInFaction() && AllianceManager::Instance()->PlayerAlliance->Name == faction.factionName);
}

static FactionInvasionManager_R28& Season() { return *FactionInvasionManager_R28::Instance(); }

void SeasonLeaderboardController_R28::Setup()
{
    scroller->SetCellViewPrefab(rowTemplate);
    const auto nameTop = [](SeasonLeaderboardController_R28& self) {
        self.tabs->ChangeButtonText(int(TabState::TOP_LEAGUE), ZQXLocalization::Fill("!!INVASION_TOP_LEAGUE_TAB", ""));
    };
    tabs->onDynamicTabsGenerated += Bind(this, nameTop);
}
void SeasonLeaderboardController_R28::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::onGetMyLeagueDataSuccess, &SeasonLeaderboardController_R28::OnGetMyLeagueData);
    EverySecond(this, &SeasonLeaderboardController_R28::ShowSeasonTime);
}

Routine SeasonLeaderboardController_R28::PushRoutine(Ptr<ScreenInfo> info)
{
    m_rank = info ? info->TryGet<int>("myRankData") : 0;
    m_points = info ? info->TryGet<int>("myPointData") : 0;
    m_league = info ? info->TryGet<SeasonRank>("myLeagueData") : SeasonRank::Bronze;
    m_title = info ? info->TryGet<Ref<TitleArenaController_R28>>("titleArena") : nullptr;
    m_tab = TabState::TOP_LEAGUE;
    m_knowsMyLeague = false;
    if (const Ptr<FactionInvasionInfo_R28> faction = info ? info->TryGet<Ptr<FactionInvasionInfo_R28>>("invasionData") : nullptr) {
        Write(factionName, Text::Literal(faction->factionName));
        Write(factionMember, TitleArenaController_R28::MembersText(faction->factionMember));
        Write(factionTier, TitleArenaController_R28::TierText(faction->factionTier));
        TitleArenaController_R28::ShowLogo(faction->factionSymbol, factionLogo);
    }
    HeaderInvasion();
    PopulateMain();
    co_await UIScreen::PushRoutine(info);
}

// The next opening asks for new ones.
void SeasonLeaderboardController_R28::CloseScreen()
{
    Season().listInvasionTopLeague = {};
    Season().listInvasionMyLeague = {};
    UIScreen::CloseScreen();
}

// ---- How the faction stands

void SeasonLeaderboardController_R28::HeaderInvasion()
{
    Write(invasionPoint, ZQXLocalization::GetFormattedNumber(m_points));
    Write(leagueRank, ZQXLocalization::GetOrdinalNumber(m_rank));
    Write(leagueName, FactionInvasionManager_R28::GetNameOfSeasonRank(m_league));
    leagueIcon->SetSprite(SharedSpritesHolder::Instance()->GetIconSeason(m_league));
    if (m_title) m_title->PopulateInvasionInfo(m_points, m_rank, m_league);
    PopulateRewardPreview();
}

// What the season would bring if it ended now. The highest league counts ranks, the others points.
void SeasonLeaderboardController_R28::PopulateRewardPreview()
{
    const auto& share = Season().seasonShare;
    m_prizeRank = share ? share->rank : m_rank;
    m_prizePoints = share ? share->points : m_points;
    m_prizeLeague = InvasionLeagueDataManager_R28::Instance().GetSeasonRank(m_prizePoints);
    const int value = m_prizeLeague == SeasonRank::Legendary ? m_prizeRank : m_prizePoints;
    List<Ptr<RewardEntry>> rewards;
    for (const Ptr<InvasionSeasonRewardData>& row : Season().listSeasonReward)
        if (rewards.empty() && row->Type == m_prizeLeague && FactionInvasionManager_R28::CheckYourRank(row->MinRank, row->MaxRank, value))
            rewards = row->ListRewards;
    Switch(rewardPanel, !rewards.empty());
    if (share) // it is for those who have won some themselves
        Write(rewardWords, share->own == 0            ? ZQXLocalization::Get("!!INVASION_SEASON_PRIZE_NONE")
                           : share->points > m_points ? ZQXLocalization::Get("!!INVASION_SEASON_PRIZE_EARLIER")
                                                      : ZQXLocalization::Fill("!!INVASION_SEASON_PRIZE_OWN", share->own));
    ShowPrizes(rewards, rewardGrid, rewardTile);
}

void SeasonLeaderboardController_R28::ShowSeasonTime()
{
    const bool isRunning = Season().curInvasionSeason && Season().curInvasionSeason->currentState() == SeasonState::Running;
    Switch(seasonRunningPanel, isRunning);
    Switch(seasonEndedPanel, !isRunning);
    if (isRunning) Write(seasonTime, InvasionR28Util::TimeLeft(Season().timeSeason));
}

void SeasonLeaderboardController_R28::OnClickViewLeague()
{
    UIManager::Instance()->QueuePush(InvasionLeagueRankPopupController_R28::PREFAB_NAME);
}
void SeasonLeaderboardController_R28::OnClickViewAllPrize()
{
    InvasionLeaugePrizePopupController_R28::Show(m_prizeRank, m_prizePoints, m_prizeLeague);
}
void SeasonLeaderboardController_R28::OnTapRule() { InvasionRulePopupController_R28::Show(InvasionRuleCategory::Full); }

// ---- The ranks

void SeasonLeaderboardController_R28::SwitchTab(TabState tab)
{
    if (std::exchange(m_tab, tab) == tab) return;
    if (tab == TabState::TOP_LEAGUE || m_knowsMyLeague) return ChangeRows();
    PopulateMain(); // the answer may get lost: no ranks of the other league stay here
    Season().GetLeaderboardMyLeague();
}

void SeasonLeaderboardController_R28::ChangeRows()
{
    hideMiddleTween->PlayWithCallback(Bind(this, [](SeasonLeaderboardController_R28& self) {
        self.PopulateMain();
        PlayTween(self.showMiddleTween);
    }));
}

void SeasonLeaderboardController_R28::OnGetMyLeagueData(int rank, SeasonRank league, int points)
{
    m_knowsMyLeague = true;
    m_rank = rank;
    m_league = league;
    m_points = points;
    HeaderInvasion();
    if (m_tab == TabState::MY_LEAGUE) ChangeRows();
}

void SeasonLeaderboardController_R28::PopulateMain()
{
    constexpr size_t kMostRows = 100;
    const auto& factions = m_tab == TabState::MY_LEAGUE ? Season().listInvasionMyLeague : Season().listInvasionTopLeague;
    const bool isKnown = m_tab == TabState::TOP_LEAGUE || m_knowsMyLeague;
    const char* const nothing = isKnown ? "!!FF_LEADERBOARD_NO_FACTIONS" : "!!FF_LEADERBOARD_NO_DATA";
    Write(centerMessage, factions.empty() ? ZQXLocalization::Get(nothing) : "");
    List<Ptr<ScrollerDataBase>> rows;
    for (const Ptr<FactionInvasionInfo_R28>& faction : factions) {
        if (rows.size() == kMostRows) break;
        rows.Add(New<ScrollerDataBase>());
        rows.back()->DataPopulateCallback = [faction](Ref<ScrollerTileCellView> cell, Ptr<ScrollerDataBase>, Ref<SceneObject>) {
            cell->GetComponent<InvasionLeaderboardTileScript_R28>()->PopulateLeaderboard(*faction);
        };
    }
    scroller->SetData(rows);
    scroller->Reset();
}
