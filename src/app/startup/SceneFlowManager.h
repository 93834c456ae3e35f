#pragma once
#include "engine/core/Enum.h"

#include <string>
#include <string_view>

struct OnReload;

// Which scene the game is in, or on the way into, and where the front end takes the player after a battle.
class SceneFlowManager {
public:
    ENUM_IN_CLASS(Scene, AppReloadScene = 0, SpindleStartUpScene, Loading, FrontEnd, Battle, SceneCount, None)
    ENUM_IN_CLASS(ReturnLocation, NotSet = 0, MainMenu, Map, SpecialQuests, Pvp, Map_FTUE_Backstage2, Map_FTUE_Backstage3,
        Map_FTUE_Backstage4, Store, GachaMain, Inbox, PvPGacha, PremiumGacha, QuestGacha, EventGacha, AllianceHelp, BattleLog, StoreProduct,
        Alliance, PVPMain, PVPTournament, PVPLeaderboard, PvpPreMatch, PVEQuest, Connect, PVEMap, PVEChapter, Roster, AppStore, Setting,
        Offer, PVEDaily, PVEMissions, PVEBook, Inventory, Missions, FightMenu, BackFromMap, FightCard, FightCardHub, FactionFeud, RBE,
        PVEPrep, FactionFeudPrep, PromoRedeem, LatestMatch, BattleHub, BattleHub_R34, BattleHub_LTT_R34, BattleHub_GB_R34,
        AllianceFocusExpedition, Invasion, InvasionCity, InvasionMapNode, FactionFeudQuickAccess, InvasionFactionArena, SBG, Subscription,
        PlayerProfile, FreeBag, AllianceFocusArena, RosterID, LeagueHub, CareerQuest, EventQuest, CareerPage, EventPage, PvEChapterR46,
        NudgeInbox, PVPStore, FactionStore, StipulationStore, VipReward, AutoClaim, FactionBoss, OfferWall, ChallengeMatch, MomentPoster)

    // Both change with the request, before the scene is there.
    static Scene GetCurrentScene();
    static Scene GetPreviousScene() { return s_previous; }
    static bool InFrontEnd() { return GetCurrentScene() == Scene::FrontEnd; }
    static bool InBattleScene() { return GetCurrentScene() == Scene::Battle; }
    static bool IsCurrentSceneLoaded();

    static void LoadFrontEndScene();
    static void LoadBattleScene(bool bypass = false);
    // Goes through the loading screen, unless bypassed.
    static void LoadScene(Scene scene, bool bypass = false, bool async = false);
    static void SetFirstCurrentScene(Scene scene); // start-up loads it itself

    static std::string GetNameFromScene(Scene scene); // empty without one
    static Scene GetSceneFromName(std::string_view name);

    static ReturnLocation GetReturnLocation() { return mReturnLocation; }
    static void SetReturnLocation(ReturnLocation location) { mReturnLocation = location; }
    static void ClearReturnLocation() { mReturnLocation = ReturnLocation::NotSet; }
    static void ReturnToMapAfterReload(); // if the battle was entered from there
    static ReturnLocation GetDeepLinkJumpLocation() { return mDeepLinkJumpLocation; }
    static void SetDeepLinkJumpLocation(ReturnLocation location) { mDeepLinkJumpLocation = location; }
    static void ClearDeepLinkLocation() { mDeepLinkJumpLocation = ReturnLocation::NotSet; }

    static inline ReturnLocation mReturnLocation = ReturnLocation::NotSet;       // taken up when the front end is entered next
    static inline ReturnLocation mDeepLinkJumpLocation = ReturnLocation::NotSet; // opened by the next jump of the router

private:
    static void OnSceneManagerLevelLoaded();

    static inline Scene s_current = Scene::None, s_previous = Scene::None;
    static inline bool s_isLoaded = true;
    static inline ReturnLocation s_afterReload = ReturnLocation::NotSet;
    static const OnReload s_reset;
};
