#pragma once
#include "engine/scene/Component.h"
#include "factions/invasion/InvasionEnums.h"

class Image;
class Text;

// How the faction stands in the season of invasions. It leads to the season's ranks.
class TitleArenaController_R28 : public Component {
    COMPONENT(TitleArenaController_R28, Component)
public:
    void PopulateInvasionInfo(int points, int rank, SeasonRank league); // None: the league in which the faction is now
    void OnClickLeaderboard();

    // What it shares with the season's ranks.
    static std::string MembersText(int count);
    static std::string TierText(int tier);
    static void ShowLogo(const std::string& symbol, const Ref<Image>& image); // which may be missing

    void OnEnabled() override;

private:
    void OnGetTopLeagueData(int rank, SeasonRank league, int points);

    Ref<Text> invasionPoint, leagueRank, leagueName;
    Ref<Image> leagueIcon;
};
