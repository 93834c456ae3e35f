/*
 * Shows the current league's retroactive rewards, one tile for each, under a title with the
 * player's league level. The screen writes the title and lets its container component fill the
 * list, both before the base class starts the push.
 */
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/ZQXLocalization.h"
#include "engine/scene/Instantiate.h"
#include "events/league/PlayerLeagueData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIScreen.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

class LeagueUpRewardsTutorialContainerUI_r42 : public Component {
    COMPONENT(LeagueUpRewardsTutorialContainerUI_r42, Component)
public:
    void Populate()
    {
        // Emptied before the league is checked, so that a repeated call does not pile up tiles and
        // a missing league leaves the list blank rather than outdated.
        Empty(rewardContainer);
        const Ptr<PlayerLeagueData>& league = PlayerInfoScript::League().currentPlayerLeague->Form;
        if (!league) return;
        for (const Ptr<RewardEntry>& reward : league->GetLeagueRetroactiveRewardEntries())
            Instantiate(rewardTile, rewardContainer)->GetComponentBelow<RewardTileScript>()->Populate(reward);
    }

private:
    Ref<SceneObject> rewardTile, rewardContainer; // the tile has a RewardTileScript below
};

// What a player gets for the leagues that he had reached before there were rewards for them. A lesson opens it, and goes on from its
// button.
class LeagueUpRewardsTutorial_r42 : public UIScreen {
    COMPONENT(LeagueUpRewardsTutorial_r42, UIScreen)
public:
    void Setup() override {}
    // Needs nothing from info and just moves it on to the base class. The level is read anew at
    // each push.
    Routine PushRoutine(Ptr<ScreenInfo> info) override
    {
        Write(txtTitle, ZQXLocalization::Fill("!!R42_LEAGUE_INFO", PlayerInfoScript::League().CurrentLeagueLevel()));
        leagueRewards->Populate();
        return UIScreen::PushRoutine(std::move(info));
    }
    // Does nothing itself, but BUTTONS names it below, so it has to exist for the template's
    // button.
    void OnClickOkButton() {}

private:
    Ref<LeagueUpRewardsTutorialContainerUI_r42> leagueRewards;
    Ref<Text> txtTitle;
};

static const ScreenFacts s_facts(
    "frontEnd_league_up_rewards_info_popup", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(LeagueUpRewardsTutorialContainerUI_r42) { FIELDS(rewardTile, rewardContainer) }
DESCRIBE(LeagueUpRewardsTutorial_r42)
{
    TEMPLATE("Prefabs/frontEnd_league_up_rewards_info_popup");
    FIELDS(leagueRewards, txtTitle)
    BUTTONS(OnClickOkButton)
}
