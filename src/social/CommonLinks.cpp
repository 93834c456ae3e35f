// Links to places that need nothing but their button, or that belong to no feature. All others stand with theirs.
#include "analytics/LKAdsManager.h"
#include "app/home/FightModeSelectController.h"
#include "app/home/MainMenuController.h"
#include "app/home/MenuType.h"
#include "app/home/MoreMainMenuLoader.h"
#include "app/home/MoreMenuController.h"
#include "app/home/R34TopMenuManager.h"
#include "campaign/ChapterData.h"
#include "campaign/QuestData.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "events/hubs/CareerMenuController.h"
#include "events/hubs/CareerTheDailyController.h"
#include "events/hubs/EventsMenuController.h"
#include "factions/home/FactionManager_r47.h"
#include "gacha/loot/GachaMainController_r7.h"
#include "gacha/loot/SBGGachaTileScript_r29.h"
#include "social/DeepLinkManager.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "social/LinkedSuperstar.h"
#include "superstars/hub/RosterSuperstarDetailsController.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/model/WrestlerItem.h"
#include "ui/popups/WebPage.h"
#include "ui/stack/UIManager.h"
#include "ui/stack/UITabManager.h"

using Location = DeepLinkTarget::Location;
using Target = DeepLinkTarget;

static Ptr<ScreenInfo> Info(ScreenInfo info) { return New<ScreenInfo>(std::move(info)); }

// ---- The bottom bar and the bar above

static const Target s_menus[] = {
    {"alliance", MenuType::Alliance, Location::Alliance},
    {"alliancehelp", MenuType::Alliance, Location::AllianceHelp},
    {"events", MenuType::Events, Location::EventPage},
    {"battlehub", MenuType::FightModal, Location::BattleHub},
    {"battlehub_r34", MenuType::Events, Location::BattleHub_R34},
    {"battlehub_ltt_r34", MenuType::Events, Location::BattleHub_LTT_R34},
    {"battlehub_gb_r34", MenuType::Events, Location::BattleHub_GB_R34},
    {"", MenuType::Main, Location::MainMenu},
    {"", MenuType::Career, Location::CareerQuest},
    {"", MenuType::Events, Location::EventQuest},
};

// A screen above the home.
static Routine OpenFromHome(std::string screen, Ptr<ScreenInfo> info = nullptr)
{
    co_await Jump::ToHome();
    co_await Jump::UntilCalm();
    UIManager::Instance()->QueuePush(screen, info);
}

static Routine OpenProfile(DeepLink link) { return OpenFromHome("frontEnd_player_profile_r34", Info({{"tab", link.Part(0)}})); }
static Routine OpenInbox(DeepLink) { return OpenFromHome("frontEnd_player_profile_r34", Info({{"tab", std::string("message")}})); }
static const Target s_profile("playerprofile", &OpenProfile, Location::PlayerProfile), s_inbox("inbox", &OpenInbox, Location::Inbox);

static Routine OpenMissions(DeepLink)
{
    co_await Jump::ToHome();
    MainMenuController::Instance()->OnClickDailyMissions();
}
static const Target s_missions("missions", &OpenMissions, Location::Missions);

static Routine OpenSettings(DeepLink)
{
    co_await Jump::ToHome();
    co_await Jump::UntilCalm();
    R34TopMenuManager::Instance()->OnSettingsClick();
}
static const Target s_settings("settings", &OpenSettings, Location::Setting);

static Routine LinkAccount(DeepLink)
{
    co_await Jump::UntilCalm();
    if (const Ref<MoreMenuController> settings = MoreMainMenuLoader::Instance()->MoreMenuController())
        settings->OnFacebookLoginButtonClicked();
}
static const Target s_connect("connect", &LinkAccount, Location::Connect);

static Routine OpenAppStore(DeepLink)
{
    if (const std::string address = ZQXLocalization::Get("!!STORE_URL_GOOGLE"); !address.empty()) ShowWebPage(address);
    co_return;
}
static const Target s_appStore("appstore", &OpenAppStore, Location::AppStore), s_googlePlay("googleplay", &OpenAppStore);

static Routine ShowAdvert(DeepLink)
{
    LKAdsManager::Instance()->ShowRewardedVideo(LKAdsPlacementType::Carousel, "carousel");
    co_return;
}
static const Target s_advert("advert", &ShowAdvert);

// ---- Loot

template <const char* Event>
static Routine OpenLootOf(DeepLink)
{
    return DeepLinkTarget::Of("gacha")->Go({.keyword = "gacha", .parts = {Event}});
}
static constexpr char kDaily[] = "DailyGacha", kPremium[] = "PremiumGacha", kVictory[] = "VictoryGacha";
static const Target s_daily("ltgacha", &OpenLootOf<kDaily>), s_premium("premgacha", &OpenLootOf<kPremium>),
    s_victory("questgacha", &OpenLootOf<kVictory>);

static Routine OpenBox(DeepLink link)
{
    if (!FindOnStack<GachaMainController_r7>()) co_await Jump::ToMenu(MenuType::Gacha);
    const auto list = [] { return FindOnStack<GachaMainController_r7>(); };
    co_await Until([&] { return UIManager::Instance()->IsIdle() && list() && list()->IsPopulated(); });
    while (const Ref<GachaMainController_r7> loot = list()) {
        if (const Ref<SBGGachaTileScript_r29> box = loot->GetSBGGachaTileScript(ToLower(link.Part(0)), /*lowerCase=*/true))
            co_return box->OnClick();
        if (!loot->CenteringCell(link.Part(0))) co_return; // it is over
        co_await NextFrame();
    }
}
static const Target s_box("sbg", &OpenBox, Location::SBG);

// ---- The store

static Routine OpenOfferWall(DeepLink) { return Jump::ToMenu(MenuType::Store, Info({{"offerwall", true}})); }
static Routine OpenPackage(DeepLink link) { return DeepLinkTarget::Of("store")->Go(std::move(link)); }
static const Target s_offerWall("offerwall", &OpenOfferWall, Location::OfferWall),
    s_purchase("purchase", &OpenPackage, Location::StoreProduct), s_bag("grabbag", &OpenPackage);

static Routine OpenFactionStore(DeepLink)
{
    DeepLinkManager::Instance()->JumpToFactionShop("", "");
    return DeepLinkManager::Instance()->TakeNext();
}
static const Target s_factionStore("factionstore", &OpenFactionStore, Location::FactionStore);

// ---- Superstars

// Behind the superstar the link may name "level", "moves" or "awaken".
static Routine OpenSuperstar(DeepLink link)
{
    co_await Jump::ToMenu(MenuType::Roster);
    const Ptr<WrestlerItem> superstar = LinkedSuperstar::Any(link.Part(0));
    if (!superstar) co_return;
    co_await Jump::ToScreen("frontEnd_roster_ss", Info({{"wrestler", superstar}}));
    const std::string page = link.Part(1);
    if (page != "level" && page != "moves" && page != "awaken") co_return;
    co_await Jump::UntilCalm();
    const Ref<RosterSuperstarHubController> hub = FindOnStack<RosterSuperstarHubController>();
    if (!hub) co_return;
    if (page == "moves") co_return hub->tabManager->OpenTab(hub->MOVE_TAB_TEMPLATE_NAME);
    hub->OnClickEvo();
    if (page == "awaken" && hub->rosterDetailTab()) hub->rosterDetailTab()->OnClickEnhanceTab();
}
static const Target s_superstar("rosterid", &OpenSuperstar, Location::RosterID);

// ---- The campaign

// From the Fight tab, by one of its buttons.
template <void (FightModeSelectController::*Press)()>
static Routine OpenCircuits(DeepLink)
{
    if (!FindOnStack<FightModeSelectController>()) co_await Jump::ToMenu(MenuType::FightModal);
    co_await Jump::Shows<FightModeSelectController>();
    co_await Jump::UntilCalm();
    if (const Ref<FightModeSelectController> modes = FindOnStack<FightModeSelectController>()) (modes.get()->*Press)();
}
static const Target s_road("road", &OpenCircuits<&FightModeSelectController::ClickCircuitSelect>, Location::PVEChapter),
    s_worldMap("worldmap", &OpenCircuits<&FightModeSelectController::ClickCircuitSelect>, Location::PVEQuest),
    s_mission("mission", &OpenCircuits<&FightModeSelectController::ClickCircuitSelectMissions>, Location::PVEMissions);

static Routine OpenChapter(Ptr<ChapterData> chapter, std::string quest, int difficulty)
{
    if (!chapter) co_return;
    DeepLinkManager::Instance()->JumpToPvEChapter(chapter, quest, difficulty, /*openPreparation=*/false);
    co_await DeepLinkManager::Instance()->TakeNext();
}

// The furthest quest that the player has reached, in all or in the chapter of the one that the link names.
static Routine OpenLatestMatch(DeepLink link)
{
    const Ptr<QuestData> named = link.Part(0).empty() ? nullptr : QuestDataManager::GetDataWithDifficulty(link.Part(0), 0);
    const Ptr<QuestData> quest = FightModeSelectController::FindFurthestQuest(named ? named->Chapter() : nullptr);
    return quest && quest->Chapter() ? OpenChapter(quest->Chapter(), std::string(quest->ID), named ? 0 : -1) : Jump::ToHome();
}
static Routine OpenChallenge(DeepLink link) { return link.Part(0).empty() ? Routine() : OpenLatestMatch(std::move(link)); }
static const Target s_latest("latestmatch", &OpenLatestMatch, Location::LatestMatch),
    s_challenge("challenge_match", &OpenChallenge, Location::ChallengeMatch);

static Routine OpenDailyBook(DeepLink)
{
    co_await Jump::ToMenu(MenuType::Career);
    co_await Jump::Shows<CareerMenuController>();
    if (const Ptr<ChapterData> daily =
            ChapterDataManager::Instance().Find([](const ChapterData& one) { return one.DailyChapter() && one.Active(); }))
        CareerTheDailyController::OpenDaily(daily);
}
static const Target s_dailyBook("pvedaily", &OpenDailyBook, Location::PVEDaily);

static Routine OpenTicketedBook(DeepLink link)
{
    co_await Jump::ToMenu(MenuType::Events);
    const auto hub = [] { return FindOnStack<EventsMenuController>(); };
    co_await Until([&] { return UIManager::Instance()->IsIdle() && hub() && hub()->IsDonePopulateTicketedBookR46(); });
    hub()->OnFindAndEnterTicketedBook(link.Part(0));
}
static const Target s_ticketed("ticketedevent", &OpenTicketedBook);
