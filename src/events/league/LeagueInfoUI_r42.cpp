#include "core/ZQXLocalization.h"
#include "events/league/LeagueInfoContainerUI_r42.h"
#include "events/league/PlayerLeagueData.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIScreen.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

// Explains a league. Parameter: "LeagueData", its row.
class LeagueInfoUI_r42 : public UIScreen {
    COMPONENT(LeagueInfoUI_r42, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;

private:
    Ref<LeagueInfoContainerUI_r42> leagueInfo;
    Ref<Text> titleText;
};

static const ScreenFacts s_facts(
    "frontEnd_league_info_popup", {.barWhenLeft = TitleBarStays::Always, .barWhenItComes = TitleBarStays::Always});

DESCRIBE(LeagueInfoUI_r42)
{
    TEMPLATE("Prefabs/frontEnd_league_info_popup");
    FIELDS(leagueInfo, titleText)
}

Routine LeagueInfoUI_r42::PushRoutine(Ptr<ScreenInfo> info)
{
    if (const auto league = info ? info->TryGet<Ptr<PlayerLeagueData>>("LeagueData") : nullptr) {
        Write(titleText, ZQXLocalization::Fill("!!R42_LEAGUE_INFO", league->Level));
        leagueInfo->Populate(league);
    }
    return UIScreen::PushRoutine(std::move(info));
}
