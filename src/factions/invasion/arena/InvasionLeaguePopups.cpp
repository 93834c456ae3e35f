#include "factions/invasion/arena/InvasionLeaguePopups.h"

#include "core/ZQXLocalization.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Image.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Text.h"
#include "factions/invasion/arena/InvasionPrizes.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/invasion/InvasionRewardData.h"
#include "factions/invasion/UserInvasionInfo_R28.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(HeaderSeasonPrize_R28)
{
    TEMPLATE("Prefabs/Invasion/LeagueHeader");
    FIELDS(icon, nameText, pointText)
}
DESCRIBE(LeagueRankTileScript_R28)
{
    TEMPLATE("Prefabs/Invasion/LeaguePrizes");
    FIELDS(youObject, pointIcon, prizeTile, prizeGrid, prizeScroll, rangeText)
}
static constexpr size_t kTabs = 2;
DESCRIBE(InvasionLeaugePrizePopupController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_league_prizepopup_r28");
    FIELDS(headerTemplate, rowTemplate)
    FIELD(lists).Size(kTabs);
    FIELD(showTweens).Size(kTabs);
    FIELD(hideTweens).Size(kTabs);
    OPERATIONS(OnClickTabLegendLeague, OnClickTabOtherLeague)
}
DESCRIBE(InvasionLeagueRankPopupController_R28)
{
    TEMPLATE("Prefabs/frontEnd_invasion_league_rank_r28");
    FIELDS(pointTexts, youObjects, rankEffects)
}

static const List<Ptr<InvasionLeagueData>>& Leagues() { return InvasionLeagueDataManager_R28::Instance().GetDatabase(); }

// ---- Prizes

void HeaderSeasonPrize_R28::Populate(SeasonRank league)
{
    icon->SetSprite(SharedSpritesHolder::Instance()->GetIconSeason(league));
    Write(nameText, FactionInvasionManager_R28::GetNameOfSeasonRank(league));
    for (const Ptr<InvasionLeagueData>& row : Leagues())
        if (row->Type == league) return Write(pointText, ZQXLocalization::GetFormattedNumber(row->RankPoint) + "+");
}

// Ranks in the highest league, points in the others.
void LeagueRankTileScript_R28::Populate(const InvasionSeasonRewardData& row, bool isOwn)
{
    const bool isRank = row.Type == SeasonRank::Legendary;
    const auto text = [isRank](int value) {
        return isRank ? ZQXLocalization::GetOrdinalNumber(value) : ZQXLocalization::GetFormattedNumber(value);
    };
    Switch(youObject, isOwn);
    Switch(pointIcon, !isRank);
    Write(rangeText, row.MinRank == row.MaxRank ? text(row.MinRank) : text(row.MinRank) + " - " + text(row.MaxRank));
    constexpr int kFit = 3;
    prizeScroll->SetComponentEnabled(row.ListRewards.Count() > kFit);
    ShowPrizes(row.ListRewards, prizeGrid, prizeTile);
}

void InvasionLeaugePrizePopupController_R28::Show(int rank, int points, SeasonRank league)
{
    UIManager::Instance()->QueuePush(
        PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{"LeagueRank", rank}, {"LeaguePoint", points}, {"MySeasonRank", league}}));
}

Routine InvasionLeaugePrizePopupController_R28::PushRoutine(Ptr<ScreenInfo> info)
{
    m_rank = info->Get<int>("LeagueRank");
    m_points = info->Get<int>("LeaguePoint");
    m_league = info->Get<SeasonRank>("MySeasonRank");
    for (const Ref<SceneObject>& list : lists) Empty(list);
    Populate(m_tab = TabState::LEGEND_LEAGUE);
    showTweens[size_t(m_tab)]->Play();
    co_await UIScreen::PushRoutine(info);
}

void InvasionLeaugePrizePopupController_R28::SwitchTab(TabState tab)
{
    const TabState before = std::exchange(m_tab, tab);
    if (before == tab) return;
    Populate(tab);
    hideTweens[size_t(before)]->PlayWithCallback(
        Bind(this, [](InvasionLeaugePrizePopupController_R28& self) { self.showTweens[size_t(self.m_tab)]->Play(); }));
}

void InvasionLeaugePrizePopupController_R28::Populate(TabState tab)
{
    const Ref<SceneObject>& list = lists[size_t(tab)];
    if (!list->Children().empty()) return;
    if (tab == TabState::LEGEND_LEAGUE) return AddLeague(SeasonRank::Legendary, list);
    for (const SeasonRank league : {SeasonRank::Gold, SeasonRank::Silver, SeasonRank::Bronze}) AddLeague(league, list);
}

void InvasionLeaugePrizePopupController_R28::AddLeague(SeasonRank league, const Ref<SceneObject>& list)
{
    Instantiate(headerTemplate, list)->GetComponent<HeaderSeasonPrize_R28>()->Populate(league);
    const int value = league == SeasonRank::Legendary ? m_rank : m_points;
    for (const Ptr<InvasionSeasonRewardData>& row : FactionInvasionManager_R28::Instance()->listSeasonReward)
        if (row->Type == league) {
            const bool isOwn = m_league == league && FactionInvasionManager_R28::CheckYourRank(row->MinRank, row->MaxRank, value);
            Instantiate(rowTemplate, list)->GetComponent<LeagueRankTileScript_R28>()->Populate(*row, isOwn);
        }
}

// ---- Leagues

Routine InvasionLeagueRankPopupController_R28::PushRoutine(Ptr<ScreenInfo> info)
{
    const Ptr<FactionInvasionInfo_R28>& faction = FactionInvasionManager_R28::Instance()->factionInvasion;
    const SeasonRank own = InvasionLeagueDataManager_R28::Instance().GetSeasonRank(faction ? faction->pointSeason : 0);
    for (size_t i = 0; i < pointTexts.size(); ++i) {
        const Ptr<InvasionLeagueData> league = i < Leagues().size() ? Leagues()[i] : nullptr;
        const Ptr<InvasionLeagueData> next = i + 1 < Leagues().size() ? Leagues()[i + 1] : nullptr;
        for (const Ref<SceneObject>& mark : {youObjects[i], rankEffects[i]}) Switch(mark, league && league->Type == own);
        std::string text;
        if (league && league->Type != SeasonRank::Bronze) text = ZQXLocalization::GetFormattedNumber(league->RankPoint) + "+";
        else if (league && next) text = "~" + ZQXLocalization::GetFormattedNumber(next->RankPoint - 1);
        Write(pointTexts[i], text);
    }
    co_await UIScreen::PushRoutine(info);
}
