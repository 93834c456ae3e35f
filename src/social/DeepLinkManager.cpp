#include "social/DeepLinkManager.h"
#include "app/home/BottomMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SceneFlowManager.h"
#include "campaign/ChapterData.h"
#include "campaign/CircuitTileCell.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapCylinderStackController.h"
#include "campaign/PVECircuitSelectController.h"
#include "campaign/PVEManager_R46.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/QuestData.h"
#include "campaign/TourSelectController.h"
#include "core/InputLock.h"
#include "engine/core/HoldFlag.h"
#include "engine/core/Map.h"
#include "engine/core/NotBuilt.h"
#include "engine/core/Text.h"
#include "engine/system/Clock.h"
#include "factions/members/AllianceManager.h"
#include "factions/members/FactionManager_r47.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/loot/GachaTileScript_r7.h"
#include "store/shops/AdvancedShopController_r47.h"
#include "store/shops/FactionShopController_r47.h"

DESCRIBE(DeepLinkManager) { SCENE("SpindleStartUpScene", Lasting::ThroughLoads); }

// "larkspur://dat.Action.gacha/Gacha_Harbour": its keyword, and the first word of the path.
static std::pair<std::string, std::string> ReadLink(std::string_view uri)
{
    const size_t scheme = uri.find("://");
    const List<std::string> parts = Split(scheme == uri.npos ? uri : uri.substr(scheme + 3), '/');
    const List<std::string> host = Split(ToLower(parts[0]), '.');
    const bool isAction = host.size() > 2 && host[1] == "action";
    return {isAction ? host[2] : "", parts.size() > 1 ? parts[1] : ""};
}

// ---- Links that features have named

static Map<std::string, DeepLinkTarget::Open>& Targets()
{
    static Map<std::string, DeepLinkTarget::Open> targets;
    return targets;
}
DeepLinkTarget::DeepLinkTarget(const char* action, Open open) { Targets().Set(action, open); }

bool DeepLinkTarget::Follow(std::string_view uri)
{
    constexpr std::string_view kAction = "dat.Action.";
    const size_t start = uri.find(kAction);
    if (start == uri.npos) return false;
    uri.remove_prefix(start + kAction.size());
    const size_t slash = std::min(uri.find('/'), uri.size());
    const Open* open = Targets().Find(uri.substr(0, slash));
    if (open) (*open)(std::string(uri.substr(std::min(slash + 1, uri.size()))));
    return open;
}

void DeepLinkManager::HandleOnDeepLinkRequested(const std::string& uri, bool shade)
{
    if (DeepLinkTarget::Follow(uri)) return;
    const auto [keyword, parameter] = ReadLink(uri);
    if (keyword == "store" || keyword == "offer")
        return void(
            BottomMenuController::Instance()->OnClickButtonScreenInfo(MenuType::Store, New<ScreenInfo>(ScreenInfo{{"show", parameter}})));
    if (keyword == "career") return void(BottomMenuController::Instance()->OnClickButton(MenuType::Career));
    if (keyword == "gacha" || keyword == "gachamain") {
        JumpToGacha(parameter);
        return StartDeepLinkJump(shade);
    }
    NOT_BUILT();
    BottomMenuController::TellComingSoon();
}

void DeepLinkManager::ClearTransition() { NOT_BUILT(); }
bool DeepLinkManager::IsDeepLinkOpeningPVE()
{
    NOT_BUILT();
    return false;
}
void DeepLinkManager::JumpToPvPTournament(const std::string& tournamentId) { NOT_BUILT(); }
void DeepLinkManager::SetFactionBossDeeplinkData(const std::string& roomId, const std::string& type) { NOT_BUILT(); }

// ---- To a quest of the campaign

void DeepLinkManager::JumpToPvEChapter(const Ptr<ChapterData>& chapter, const std::string& questId, int difficulty, bool openPreparation)
{
    if (!chapter) return;
    LKPlayerData& player = PlayerInfoScript::Player();
    if (difficulty >= 0) {
        player.SelectedDifficulty = difficulty;
        player.SetGameDifficulty(difficulty);
    }
    // Back from a battle, the map itself shows what it has brought, and then chooses.
    const bool isBack = MapCylinderController::QuestMapDirectJumpInProcess;
    m_questJump = {chapter, isBack && !openPreparation ? "" : questId, openPreparation};
}

bool DeepLinkManager::IsDeeplinkOpeningQuest() const { return !m_questJump.quest.empty(); }

// Where the scene flow leads by a menu alone.
static std::optional<MenuType> MenuOf(SceneFlowManager::ReturnLocation location)
{
    using enum SceneFlowManager::ReturnLocation;
    switch (location) {
    case FightMenu: return MenuType::FightModal;
    case GachaMain: return MenuType::Gacha;
    case Roster: return MenuType::Roster;
    default: return {};
    }
}

void DeepLinkManager::StartDeepLinkJump(bool shade)
{
    if (JumpActive) return;
    if (m_questJump.chapter) StartRoutine(OpenPvEQuestSequence(m_questJump, shade));
    else if (m_gachaJump) StartRoutine(OpenGachaTileSequence(*std::exchange(m_gachaJump, {}), shade));
    else if (m_screenJump) StartRoutine(OpenScreenSequence(*std::exchange(m_screenJump, {}), shade));
    else if (const std::optional<MenuType> menu = MenuOf(SceneFlowManager::GetDeepLinkJumpLocation())) {
        SceneFlowManager::ClearDeepLinkLocation();
        StartMenuTransition(*menu, shade);
    } else if (SceneFlowManager::GetDeepLinkJumpLocation() != SceneFlowManager::ReturnLocation::NotSet) NOT_BUILT();
}

namespace {
// What a jump holds, however it ends.
class Shade {
public:
    explicit Shade(bool shown) : m_shown(shown && ICWaitIndicator::HasInstance())
    {
        if (m_shown) ICWaitIndicator::Instance()->ShowDarkPanelWithoutInputlock();
    }
    Shade(const Shade&) = delete;
    ~Shade()
    {
        if (m_shown && ICWaitIndicator::HasInstance()) ICWaitIndicator::Instance()->HideDarkPanelWithoutInputlock(false);
    }

private:
    bool m_shown;
};
} // namespace

static bool IsCalm() { return UIManager::Instance() && UIManager::Instance()->IsIdle(); }

// By the same screens through which the player would go, so that "back" leads through them.
Routine DeepLinkManager::OpenPvEQuestSequence(QuestJump jump, bool shade)
{
    constexpr double kLongest = 15, kBooksTake = 5; // s
    const HoldFlag active(JumpActive);
    const Shade panel(shade);
    const double end = Clock::Real() + kLongest;
    const auto isLate = [end] { return Clock::Real() > end; };
    const auto forget = [this] { m_questJump = {}; };
    UIManager& stack = *UIManager::Instance();
    // After the last match of a run through a server's book, and after a lost one, its tours tell how it went. The map would hide that.
    const bool endsAtTours =
        jump.chapter->IsTicketedEventR46() && MapCylinderController::QuestMapDirectJumpInProcess && PlayerInfoScript::Books().IsRunOver();

    co_await Until([&] { return IsCalm() || isLate(); });
    const Ref<MapCylinderController> open = FindOnStack<MapCylinderStackController>() ? MapCylinderController::Instance() : nullptr;
    if (jump.chapter->IsFightCard() && (!open || open->CurrentChapter != jump.chapter)) { // no list of tours has it
        TourSelectController::ProceedToCylinderMap(jump.chapter);
    } else if (!open || open->CurrentChapter != jump.chapter) {
        const bool isMain = jump.chapter->QuestLine() == QuestLineEnum::Main || jump.chapter->QuestLine() == QuestLineEnum::Tutorial;
        const MenuType mode = isMain ? MenuType::PVECircuitSelect : MenuType::PVECircuitSelect_Missions;
        if (!FindOnStack<PVECircuitSelectController>()) stack.QueuePush("frontEnd_circuit", New<ScreenInfo>(ScreenInfo{{"mode", mode}}));
        co_await Until([&] { return (IsCalm() && FindOnStack<PVECircuitSelectController>()) || isLate(); });
        const Ref<PVECircuitSelectController> circuits = FindOnStack<PVECircuitSelectController>();
        const std::string key(jump.chapter->IsBook() ? jump.chapter->BookID() : std::string_view(jump.chapter->ID));
        const bool isInBook = jump.chapter->IsTicketedEventR46();
        Ptr<CircuitTileCell> cell;
        const auto isListed = [&] { return !circuits || (cell = circuits->GetCircuitCell(key)); };
        // The server's books come a moment after the home, which asks for them once it knows the player's league.
        const double latest = Clock::Real() + kBooksTake;
        co_await Until([&] { return isListed() || !isInBook || PlayerInfoScript::Books().parseDataDone || Clock::Real() > latest; });
        if (!cell) co_return forget();
        if (!FindOnStack<TourSelectController>()) circuits->SelectCircuitTile(cell, /*byDeepLink=*/true);
        const auto isFurther = [] { return FindOnStack<TourSelectController>() || FindOnStack<MapCylinderStackController>(); };
        co_await Until([&] { return (IsCalm() && isFurther()) || isLate(); });
        if (endsAtTours) {
            MapCylinderController::QuestMapDirectJumpInProcess = false;
            if (BottomMenuController::HasInstance()) BottomMenuController::Instance()->HideBottomMenuButtons(); // as the map does
            co_return forget();
        }
        if (const Ref<TourSelectController> tours = FindOnStack<TourSelectController>()) {
            tours->SetTourSelected(std::string(jump.chapter->ID));
            TourSelectController::ProceedToCylinderMap(jump.chapter);
        }
    }

    const auto isOnMap = [&] {
        const std::string top = TopScreenName();
        const bool isMap = top == "frontEnd_cylinder" || top == "frontEnd_event_info" || top == "frontEnd_pve_sidebar";
        return isMap && IsCalm() && MapCylinderController::HasInstance() &&
               MapCylinderController::Instance()->CurrentChapter == jump.chapter &&
               !MapCylinderController::Instance()->MapNodeScripts.empty();
    };
    co_await Until([&] { return isOnMap() || isLate(); });
    if (jump.quest.empty() || !isOnMap()) co_return forget();
    const Ref<MapCylinderController> map = MapCylinderController::Instance();
    co_await Until([&] { return !map || map->ShowQuestInfo(jump.quest) || MapCylinderNodeScript::ClickedTile || isLate(); });
    forget(); // also when the player has left the map meanwhile
    if (!jump.openPreparation) co_return;
    co_await Until([&] { return (IsCalm() && FindOnStack<PVEQuestInfoTileScript>()) || isLate(); });
    if (const Ref<PVEQuestInfoTileScript> info = FindOnStack<PVEQuestInfoTileScript>()) info->OnClickGo();
}

// ---- To a shop

void DeepLinkManager::JumpToFactionShop(const std::string& shopId, const std::string& rewardId)
{
    using Shops = FactionShopController_r47;
    if (const Ref<FactionManager_r47> factions = FactionManager_r47::Instance()) factions->IgnoreWelcomePrompt = true;
    m_screenJump = {Shops::PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Shops::SHOP_ID, shopId}, {Shops::REWARD_ID, rewardId}})};
}
void DeepLinkManager::JumpToStipulationStore(const std::string& currencyId, const std::string& shopId, const std::string& rewardId)
{
    using Shop = AdvancedShopController_r47;
    m_screenJump = {Shop::BATTLE_SHOP_PREFAB_NAME, New<ScreenInfo>(ScreenInfo{{Shop::BATTLE_SHOP_EVENT_CURRENCY_ID, currencyId},
                                                       {Shop::SHOP_ID, shopId}, {Shop::REWARD_ID, rewardId}})};
}

Routine DeepLinkManager::OpenScreenSequence(ScreenJump jump, bool shade)
{
    constexpr double kLongest = 15; // s
    const HoldFlag active(JumpActive);
    const Shade panel(shade);
    const double end = Clock::Real() + kLongest;
    co_await Until([end] { return IsCalm() || Clock::Real() > end; });
    if (jump.screen == FactionShopController_r47::PREFAB_NAME && !AllianceManager::IsInFaction()) { // first to one that takes members
        BottomMenuController::Instance()->OnClickButton(MenuType::Alliance);
        co_return;
    }
    UIManager::Instance()->QueuePush(jump.screen, jump.info);
    co_await Until([&] { return TopScreenName() == jump.screen || Clock::Real() > end; });
}

// ---- To loot

void DeepLinkManager::JumpToGacha(const std::string& eventId) { m_gachaJump = eventId; }

// Through the list, where the event's tile is pressed as the player would.
Routine DeepLinkManager::OpenGachaTileSequence(std::string eventId, bool shade)
{
    constexpr double kLongest = 15; // s
    const HoldFlag active(JumpActive);
    const Shade panel(shade);
    const double end = Clock::Real() + kLongest;
    const auto isLate = [end] { return Clock::Real() > end; };
    const auto isOpen = [] { return FindOnStack<GachaMainController_r7>(); };

    co_await Until([&] { return IsCalm() || isLate(); });
    while (!isOpen() && !isLate()) { // the menu refuses clicks while it changes
        if (BottomMenuController::Instance()->OnClickButton(MenuType::Gacha)) co_await Until([&] { return isOpen() || isLate(); });
        co_await NextFrame();
    }
    co_await Until([&] { return isLate() || (IsCalm() && isOpen() && isOpen()->IsPopulated()); });
    if (eventId.empty()) co_return;
    for (Ref<GachaMainController_r7> loot = isOpen(); loot && !isLate(); loot = isOpen()) {
        if (const Ref<GachaTileScript_r7> tile = loot->GetGachaTileScript(eventId)) co_return tile->OnClick();
        if (!loot->CenteringCell(eventId)) co_return; // it is over
        co_await NextFrame();
    }
}

// ---- To a menu

void DeepLinkManager::StartMenuTransition(MenuType menu, bool shade)
{
    if (!JumpActive) StartRoutine(OpenMenuSequence(menu, shade));
}

Routine DeepLinkManager::OpenMenuSequence(MenuType menu, bool shade)
{
    constexpr double kLongest = 15; // s
    const HoldFlag active(JumpActive);
    const Shade panel(shade);
    const double end = Clock::Real() + kLongest;
    const Ref<BottomMenuController>& menus = BottomMenuController::Instance();
    co_await Until([&] { return (IsCalm() && menus && !menus->IsMenuChanging() && !InputLock::IsLocked()) || Clock::Real() > end; });
    if (menus) menus->OnClickButton(menu);
}
