#include "superstars/trainers/GlobalMentorDeeplinkData.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/LoadingAnimPanelController.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "data/FlatTable.h"
#include "data/MiscParams.h"
#include "data/tables/GlobalMentorDeeplink_generated.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "factions/members/AllianceManager.h"
#include "gacha/LootLink.h"
#include "social/DeepLinkManager.h"
#include "store/shops/AdvancedShopData_r47.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/MentorCollectionController_R49.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/stage/FrontEndWrestlerController.h"
#include "ui/stack/UIManager.h"

FLAT_TABLE(0, GlobalMentorDeeplinkDataManager, "db_GlobalMentorDeeplink.bin", GlobalMentorDeeplinkFlatBuffer, SSID)

List<std::string> GlobalMentorDeeplinkData::Deeplinks() const { return ListOf(raw->Deeplink()); }

// ---- Where to find a superstar

// The words of a link, without its first one.
using Words = List<std::string>;
static std::string WordAt(const Words& words, int place) { return place < words.Count() ? words[place] : ""; }

static bool HasLeague(int PlayerLeagueConfig::* gate)
{
    return PlayerInfoScript::League().CurrentLeagueLevel() >= PlayerLeagueConfigDataManager::Instance().*gate;
}

static bool OpenVersusShop(const std::string& link, const Words&, const WrestlerItem&)
{
    if (!HasLeague(&PlayerLeagueConfig::DailyShowdownGateLvl)) return false;
    DeepLinkManager::Instance()->HandleOnDeepLinkRequested("larkspur://dat.action." + link);
    return true;
}
static bool OpenStore(const std::string&, const Words&, const WrestlerItem&)
{
    UIManager::Instance()->QueuePush("frontEnd_store", New<ScreenInfo>(ScreenInfo{{"DontKeepUnderlyingScreen", true}}));
    return true;
}
// Without an id, the loot that holds the superstar.
static bool OpenGacha(const std::string&, const Words& words, const WrestlerItem& wrestler)
{
    std::string id = WordAt(words, 1);
    if (id.empty()) id = RosterInventoryController::GetAvailableWrestlerListInLoot().Get(wrestler.Form->GroupID());
    const bool isNoPlace = id == MiscParams::Instance().GachaEventPremiumTutorialID || id == "VictoryGacha" || id == "DailyGacha";
    return !isNoPlace && OpenLoot(id);
}

static bool IsShop(const std::string& id) { return bool(AdvancedShopDataManager_r47::Instance().GetData(id)); }

static bool OpenFactionShop(const std::string&, const Words& words, const WrestlerItem& wrestler)
{
    const std::string shop = WordAt(words, 1);
    if (!IsShop(shop) || !HasLeague(&PlayerLeagueConfig::FactionGateLvl) || !AllianceManager::IsInFaction()) return false;
    DeepLinkManager::Instance()->JumpToFactionShop(shop, std::string(wrestler.Form->GroupID()));
    DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
    return true;
}
static bool OpenBattleShop(const std::string&, const Words& words, const WrestlerItem& wrestler)
{
    const std::string currency = WordAt(words, 1), shop = WordAt(words, 2);
    if (!IsShop(shop) || !HasLeague(&PlayerLeagueConfig::LeagueLevelToUnlockStipulation)) return false;
    DeepLinkManager::Instance()->JumpToStipulationStore(currency, shop, std::string(wrestler.Form->GroupID()));
    DeepLinkManager::Instance()->StartDeepLinkJump(/*shade=*/true);
    return true;
}

static constexpr struct {
    std::string_view keyword;
    bool (*open)(const std::string& link, const Words& words, const WrestlerItem& wrestler); // whether the player can go there
} kPlaces[] = {{"pvpstore", OpenVersusShop}, {"store", OpenStore}, {"gacha", OpenGacha}, {"factionstore", OpenFactionShop},
    {"stipulationstore", OpenBattleShop}};

void GlobalMentorDeeplinkDataManager::RedirectToSSSource(const Ptr<WrestlerItem>& wrestler)
{
    if (!wrestler) return;
    const Ptr<GlobalMentorDeeplinkData> row = GetData(wrestler->Form->GroupID());
    for (const std::string& link : row ? row->Deeplinks() : List<std::string>()) {
        const Words words = Split(link, '/');
        for (const auto& place : kPlaces)
            if (words[0] == place.keyword && place.open(link, words, *wrestler)) return;
    }
    const Ref<UIManager>& stack = UIManager::Instance();
    stack->StartRoutine(CoMoveToSSManageUI(wrestler, bool(stack->TryGetScreen<MentorCollectionController_R49>())));
}

// ---- His own page

// Covers the change for as long as it lives.
struct Cover {
    Cover()
    {
        if (panel) panel->ShowAnimPanel();
    }
    ~Cover()
    {
        if (panel) panel->DestroyAnimPanel();
    }
    const Ref<LoadingAnimPanelController> panel = LoadingAnimPanelController::Instance();
};

Routine GlobalMentorDeeplinkDataManager::CoMoveToSSManageUI(Ptr<WrestlerItem> wrestler, bool fromCollection, bool isAlone)
{
    const Cover cover;
    co_await Seconds(0.1);
    const Ref<UIManager>& stack = UIManager::Instance();
    if (const Ref<RosterSuperstarHubController> hub = stack->TryGetScreen<RosterSuperstarHubController>())
        hub->R49MentorUpdateWrestler(wrestler, fromCollection);
    const auto info = New<ScreenInfo>(ScreenInfo{{"wrestler", wrestler}});
    if (isAlone) info->Add("HideNextSS", true);
    stack->QueuePush("frontEnd_roster_ss", info);
    co_await Seconds(0.6);
    constexpr double kLongestWait = 10;
    const double end = Clock::Real() + kLongestWait;
    co_await Until([end] {
        const Ref<FrontEndWrestlerController> stage = FrontEndWrestlerController::Instance();
        return !stage || stage->IsModelLoadingDone || Clock::Real() > end;
    });
}
