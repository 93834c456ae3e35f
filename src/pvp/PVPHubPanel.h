#pragma once
#include "ui/stack/UIScreen.h"

class Image;
class PVPLeaguesInfoTileScript_R36;
class Text;
class UICSSBonusIconHolderPrematch_R44;
class UICSSBoostedIcon_R44;
class UITweenController;
class VersusLeagueData;
class ZQXText;
enum class MenuType : int;

// The home of one showdown: where the player stands, until when, who defends him, and the ways to opponents, log, ranks, leagues, rules
// and shop. It asks the server again whenever the player comes back to it.
//
//     UIManager::Instance()->QueuePush("frontEnd_versus_hub_r36", New<ScreenInfo>(ScreenInfo{{"VersusTourney", tourney}}));
class PVPHubPanel : public UIScreen {
    COMPONENT(PVPHubPanel, UIScreen)
public:
    void Setup() override {}
    Routine PushRoutine(Ptr<ScreenInfo> info) override;
    Routine PopRoutine() override;
    void OnFocus() override;
    void OnLostFocus() override;
    void OnEnabled() override;

    void OnClickDefensiveSS();
    void OnClickOffensiveSS();
    void OnClickBattleLog();
    void OnClickLeaderboards();
    void OnClickTournamentRules();
    void OnTapShowTooltip();
    void OnTapOpenVersusShop();

    // Whether the shop has new things since the player last looked; else when it will have (not set: never). All in Unix seconds,
    // the interval in minutes.
    struct ShopNews {
        bool isNew = false;
        int64_t next = 0;
    };
    static ShopNews FindShopNews(int64_t lastRefresh, int64_t opened, int interval, int64_t now);

    // Parts of the template
    Ref<Image> BGArt;
    Ref<ZQXText> title, eloText;
    Ref<PVPLeaguesInfoTileScript_R36> leagueTile;
    Ref<Text> LeagueChangeText;
    Ref<UITweenController> newLeagueTween;
    Ref<SceneObject> seasonObject;
    Ref<ZQXText> SeasonTimeLeft, vscAmount, defenceNote, defenceLabel; // the last on the button below it
    Ref<SceneObject> noDefence;
    Ref<SceneObject> shopBadge, vscTooltipParent;
    Ref<SceneObject> defenceTiles, wrestlerTilePrefab;
    Ref<UICSSBonusIconHolderPrematch_R44> contestIcon; // where the contest stands for which the showdown pays a bonus
    float newLeaguePresentationWait = 2;               // s for which the old league stays in view
    float newLeagueTween1Length = 0.8f;                // s between the old and the new one

private:
    void Ask();
    void OnStanding(const Value& record);
    void OnNoStanding(int code, const Value& record);
    void PopulateHubPanel();
    void ShowContest();
    void ShowDefence();
    void ShowLeague();
    Routine DoLeagueChange(Ptr<VersusLeagueData> before, Ptr<VersusLeagueData> now);
    void ShowShopBadge();
    Routine ShowShopBadgeLater(double seconds);
    Routine UpdateSeasonEndTimer();
    Routine FollowLink(MenuType target);
    void OpenTeam(MenuType deepLink);
    void OnLog(const Ptr<class LKBattleLog>& log);
    void OnNoLog(int code);

    MenuType deepLinkJump{};
    int64_t lastShopRefreshTime = 0;
    Ref<UICSSBoostedIcon_R44> m_contest;
    RoutineHandle CR_LeagueChange, CR_WaitToShowNewShopIcon, m_season;
};
