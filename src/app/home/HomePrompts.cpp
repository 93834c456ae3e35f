// MainMenuController: the offers and questions that come by themselves once the home is calm.
#include "app/home/MainMenuController.h"

#include "app/home/HomeNormalOffers.h"
#include "app/home/HomeVisit.h"
#include "app/home/OldPlayerLeagueTutorialTrigger.h"
#include "app/home/ScreenQueries.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXRandom.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "engine/system/Preferences.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkManager.h"
#include "social/LKLocalNotificationManager.h"
#include "social/NotificationSettingOnDevice.h"
#include "social/PushMessageData.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/SidebarLinkData.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"

static constexpr const char *kLeagueHub = "frontEnd_league_hub_screen", *kNotificationPrompt = "frontEnd_notification_prompt_r52";

// At league level 2 the daily missions are explained first.
static bool WaitsForDailyMissionTutorial()
{
    return PlayerInfoScript::League().CurrentLeagueLevel() == 2 && TutorialController::HasInstance() &&
           !OldPlayerLeagueTutorialTrigger::AreDailyMissionsExplained();
}

// ---- Offers that appear after a number of arrivals on the home

void MainMenuController::UpdateTriggerPointOffers()
{
    GameStateData& state = PlayerInfoScript::State();
    const Ptr<OffersTriggerPointData> arrival = OffersTriggerPointDataManager::Instance().GetData("UponLogin");
    const List<Ptr<SidebarLinkData>> links =
        SidebarLinkDataManager::Instance().GetActiveLinks(SidebarLinkLocation::Home2, SidebarLinkType::Offer);
    if (!arrival) return;
    ++state.UponLoginTriggerPoint;
    for (const Ptr<SidebarLinkData>& link : links)
        for (const OffersTriggerPointItem& item : arrival->Items()) {
            int arrivals = 0;
            if (item.SideBarLinkID != link->ID || !TryParseNumber(item.Condition, arrivals)) continue;
            if (arrivals > state.UponLoginTriggerPoint || state.listNormalOffers.Contains(link->ID)) continue;
            state.listNormalOffers.Set(link->ID, link);
            state.listNameTriggerPoint.Set(link->ID, "UponLogin");
            state.TrackScreenTriggerPoint.Set(link->OfferId, "Home");
            isUponLogin = true;
        }
}

void MainMenuController::CheckToShowResurfaceTriggerPoint()
{
    checkToShowOffersTriggerPoint.Stop();
    if (!TutorialController::IsTeaching()) checkToShowOffersTriggerPoint = StartRoutine(ProcessResurfaceOffersTriggerPoint());
}

// Nothing else asks for the player's attention.
Routine MainMenuController::WaitUntilCalm()
{
    co_await Until([] { return !InputLock::IsLocked(); });
    co_await Until([this] { return IsHomeReady(); });
    co_await Until([] { return UIManager::Instance()->ScreenCount() <= 1; });
    co_await Until([] { return !WaitsForDailyMissionTutorial(); });
    co_await Until([] { return !TutorialController::IsTeaching(); });
}

Routine MainMenuController::ProcessResurfaceOffersTriggerPoint()
{
    co_await Until([this] { return !isDisplayingWarningJQVSPopup; });
    co_await Until([this] { return isShowVipLevelUpDone; });
    co_await Until([] { return PlayerInfoScript::Player().isFinishedGetOffersSBL; });
    co_await WaitUntilCalm();

    GameStateData& state = PlayerInfoScript::State();
    if (state.listNormalOffers.empty()) co_return;
    List<Ptr<SidebarLinkData>> links;
    for (const auto& [id, link] : state.listNormalOffers) links.Add(link);
    StableSort(links, &HomeNormalOffers::IsMoreImportant);
    const uint32_t now = TFUtils::EpochTimeUint();
    const Map<std::string, uint32_t>& coolDowns = PlayerInfoScript::Player().CoolDownOffers;
    const Ptr<SidebarLinkData> best = links.Find([&](const Ptr<SidebarLinkData>& link) { return coolDowns.Get(link->ID) < now; });
    if (best && !HomeVisit::MayTell("frontEnd_offers_home_screen_r53")) co_return; // it comes when he is back here
    if (best) {
        Ptr<ScreenInfo> info = New<ScreenInfo>(ScreenInfo{{"currentOffer", best}, {"previous_screen_id", std::string("Pop_Offers")},
            {"previous_screen_name", std::string("PopupOffers_Home")}, {"previous_screen_category", std::string("offers")}});
        if (const std::string* name = state.listNameTriggerPoint.Find(best->ID)) info->Add("trigger_point", *name);
        UIManager::Instance()->QueuePush("frontEnd_offers_home_screen_r53", info);
        if (std::exchange(isUponLogin, false)) state.UponLoginTriggerPoint = 0;
    }
    state.listNormalOffers.clear();
    state.listNameTriggerPoint.clear();
}

// ---- The question about notifications

static int ResurfaceTime()
{
    constexpr int kDefaultMinutes = 24 * 60;
    const int minutes = MiscParams::Instance().NotiResurfaceTime;
    return TFUtils::EpochTime() + (minutes > 0 ? minutes : kDefaultMinutes) * 60;
}

void MainMenuController::SetUpResurfaceTime() { Preferences::SetInt(GameConstants::NOTI_PROMPT_RESURFACE_TIME, ResurfaceTime()); }
void MainMenuController::OpenNotificationSettingOfThePhone() { NotificationSettingOnDevice::OpenNotificationSetting(); }

void MainMenuController::CheckToShowResurfaceNotificationPrompt(NotificationCategory)
{
    checkToShowNotiPromptCoroutine.Stop();
    if (TutorialController::IsTeaching()) return;
    const bool isFirst = Preferences::GetInt(GameConstants::IS_FIRST_SHOW_POPUP_PROMPT_KEY) != 1;
    const char* key = GameConstants::NOTI_PROMPT_RESURFACE_TIME;
    if (isFirst || (Preferences::Has(key) && Preferences::GetInt(key) < TFUtils::EpochTime()))
        checkToShowNotiPromptCoroutine = StartRoutine(ProcessResurfaceNotificationPromptQueue());
}

static void AskAboutNotifications(NotificationCategory category)
{
    const bool isFaction = category == NotificationCategory::Faction || category == NotificationCategory::FF;
    auto text = [&](const char* faction, const char* home) { return std::string(isFaction ? faction : home); };
    Preferences::SetInt(GameConstants::IS_FIRST_SHOW_POPUP_PROMPT_KEY, 1);
    UIManager::Instance()->QueuePush(kNotificationPrompt,
        New<ScreenInfo>(ScreenInfo{{"NotiCategory", category}, {"previous_screen_id", text("Pop_Faction", "Scr_Home")},
            {"previous_screen_name", text("PopupFaction", "HomeScreen")}, {"previous_screen_category", text("faction", "homepage")}}));
}

Routine MainMenuController::ProcessResurfaceNotificationPromptQueue()
{
    co_await Until([this] { return !isDisplayingWarningJQVSPopup; });
    co_await Until([this] { return isShowVipLevelUpDone; });
    co_await WaitUntilCalm();
    if (!IsOnTop() || PlayerInfoScript::State().ActiveTutorialState || DeepLinkManager::IsJumping()) co_return;

    List<NotificationCategory> candidates;
    for (const auto& [block, category] : PushMessageDataManager::Instance().TriggerPointToShowPromptDictionary)
        if (TutorialController::HasInstance() && TutorialController::Instance()->IsBlockComplete(block) &&
            !LKLocalNotificationManager::Instance()->IsEnabledNotification(NameOf(category)) &&
            (block == "NewPlayerDailyMissionR42" || AllianceManager::IsInFaction()))
            candidates.Add(category);
    if (!candidates.empty()) {
        const NotificationCategory category = candidates[size_t(ZQXRandom::GetValue(0, candidates.Count() - 1))];
        if ((category == NotificationCategory::General || AllianceManager::IsInFaction()) && !IsOnStack(kLeagueHub) &&
            HomeVisit::MayTell(kNotificationPrompt))
            AskAboutNotifications(category);
        co_return;
    }
    if (NotificationSettingOnDevice::IsPushNotificationEnabled() || !NewbieModularFTUEController::IsModularFTUECompleted()) co_return;
    if (!HomeVisit::MayTell(kNotificationPrompt)) co_return;
    Preferences::Delete(GameConstants::NOTI_PROMPT_RESURFACE_TIME);
    Preferences::SetInt(GameConstants::IS_FIRST_SHOW_POPUP_PROMPT_KEY, 1);
    const Callback<> later = Bind(this, &MainMenuController::SetUpResurfaceTime);
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!R52_NOTIFICATION_DEVICE_SETTING_TITLE"),
        ZQXLocalization::Get("!!R52_NOTIFICATION_DEVICE_SETTING_BODY"), Bind(this, &MainMenuController::OpenNotificationSettingOfThePhone),
        later, ZQXLocalization::Get("!!YES"), ZQXLocalization::Get("!!R52_NOTI_PROMPT_NO_BUTTON_TEXT"),
        SimplePopupController::PopupPriority::Normal, true, later);
}

void MainMenuController::ShowNotificationPromptAtTriggerPoint(NotificationCategory category)
{
    StartRoutine(ProcessNotificationPromptQueue(category));
}

Routine MainMenuController::ProcessNotificationPromptQueue(NotificationCategory category)
{
    SetUpResurfaceTime();
    const bool isGeneral = category == NotificationCategory::General;
    co_await Until([this] { return !isDisplayingWarningJQVSPopup; });
    co_await Until([] { return !InputLock::IsLocked(); });
    co_await Until([] { return !WaitsForDailyMissionTutorial(); });
    co_await Until([&] { return isGeneral || AllianceManager::IsInFaction(); });
    co_await Until([this] { return IsHomeReady(); });
    const auto isElsewhere = [&] { return isGeneral && UIManager::Instance()->ScreenCount() > 1; };
    do {
        co_await Until([&] { return !isElsewhere(); });
        co_await Seconds(1); // a mission's button passes the home on its way
    } while (isElsewhere());
    co_await Until([] { return !TutorialController::IsTeaching(); });
    co_await Until([] { return !IsOnStack(kLeagueHub); });
    AskAboutNotifications(category);
}
