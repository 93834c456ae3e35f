#pragma once
#include "engine/core/Enum.h"
#include "engine/core/List.h"
#include "factions/invasion/InvasionEnums.h"
#include "ui/stack/UIScreen.h"

class Image;
class InvasionSeasonRewardData;
class ScrollView;
class Text;
class UITweenController;

// What the season's ranks lead to: the prizes of all leagues, and the points that each league takes.

// A league above its prizes.
class HeaderSeasonPrize_R28 : public Component {
    COMPONENT(HeaderSeasonPrize_R28, Component)
public:
    void Populate(SeasonRank league);

private:
    Ref<Image> icon;
    Ref<Text> nameText, pointText;
};

// What a span of ranks, or of points, brings.
class LeagueRankTileScript_R28 : public Component {
    COMPONENT(LeagueRankTileScript_R28, Component)
public:
    void Populate(const InvasionSeasonRewardData& row, bool isOwn);

private:
    Ref<SceneObject> youObject, pointIcon, prizeTile, prizeGrid;
    Ref<ScrollView> prizeScroll;
    Ref<Text> rangeText;
};

// The highest league has a tab of its own, and each tab is filled when it is first looked at.
class InvasionLeaugePrizePopupController_R28 : public UIScreen {
    COMPONENT(InvasionLeaugePrizePopupController_R28, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_league_prizepopup_r28";
    ENUM_IN_CLASS(TabState, LEGEND_LEAGUE = 0, OTHER_LEAGUE)
    static void Show(int rank, int points, SeasonRank league); // of the player's faction

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    void OnClickTabLegendLeague() { SwitchTab(TabState::LEGEND_LEAGUE); }
    void OnClickTabOtherLeague() { SwitchTab(TabState::OTHER_LEAGUE); }

private:
    void SwitchTab(TabState tab);
    void Populate(TabState tab);
    void AddLeague(SeasonRank league, const Ref<SceneObject>& list);

    List<Ref<SceneObject>> lists; // by tab, as the next
    List<Ref<UITweenController>> showTweens, hideTweens;
    Ref<SceneObject> headerTemplate, rowTemplate;
    TabState m_tab = TabState::LEGEND_LEAGUE;
    int m_rank = 0, m_points = 0;
    SeasonRank m_league = SeasonRank::Bronze;
};

class InvasionLeagueRankPopupController_R28 : public UIScreen {
    COMPONENT(InvasionLeagueRankPopupController_R28, UIScreen)
public:
    static constexpr const char* PREFAB_NAME = "frontEnd_invasion_league_rank_r28";

    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    List<Ref<Text>> pointTexts; // by league, as the next
    List<Ref<SceneObject>> youObjects, rankEffects;
};
