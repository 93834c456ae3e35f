// MainMenuController: what comes by itself on the home, and in which order.
#include "app/home/MainMenuController.h"

#include "app/home/BottomMenuController.h"
#include "app/home/HomeNormalOffers.h"
#include "app/home/HomeVisit.h"
#include "app/home/OldPlayerLeagueTutorialTrigger.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/RankupRewardNoticeNode.h"
#include "battle/results/UnseenResult.h"
#include "core/InputLock.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXRandom.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Sort.h"
#include "engine/system/Preferences.h"
#include "events/calendar/GameNoticeManager.h"
#include "factions/invasion/FactionInvasionManager_R28.h"
#include "factions/members/AllianceManager.h"
#include "social/DeepLinkManager.h"
#include "social/LKLocalNotificationManager.h"
#include "social/NotificationSettingOnDevice.h"
#include "social/PushMessageData.h"
#include "store/offers/OffersTriggerPointData.h"
#include "store/offers/SidebarLinkData.h"
#include "store/vip/PlayerVipInfoManager.h"
#include "store/vip/SubscriptionWarningPopupController.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/popups/Tell.h"
#include "ui/stack/UIManager.h"

static constexpr const char* kNotificationPrompt = "frontEnd_notification_prompt_r52";

// At league level 2 the daily missions are explained first.
static bool WaitsForDailyMissionTutorial()
{
    return PlayerInfoScript::League().CurrentLeagueLevel() == 2 && TutorialController::HasInstance() &&
           !OldPlayerLeagueTutorialTrigger::AreDailyMissionsExplained();
}

// ---- The list. What comes later in it waits until the player is back here, and mostly for another visit: see HomeVisit.

struct MainMenuController::Speaker {
    const char* what;
    bool (MainMenuController::*speak)(); // false when it has nothing to say
    bool (*isFree)();                    // besides the calm that all need
};

static bool Always() { return true; }
static bool IsNothingTaught() { return !PlayerInfoScript::State().ActiveTutorialState; }
static bool IsFreeForQuestions() { return !TutorialController::IsTeaching() && !WaitsForDailyMissionTutorial(); }
static bool AreOffersKnown() { return PlayerInfoScript::Player().isFinishedGetOffersSBL && IsFreeForQuestions(); }

std::span<const MainMenuController::Speaker> MainMenuController::Speakers()
{
    using Home = MainMenuController;
    static constexpr Speaker kSpeakers[] = {
        {"an invasion that can be prepared", &Home::TellOfInvasion, Always},
        {"how the last match has ended", &Home::TellOfLastMatch, IsNothingTaught},
        {"a season ticket that has ended", &Home::WarnOfEndedTicket, Always},
        {"a new VIP level", &Home::CelebrateVipLevel, Always},
        {"the day in the calendar", &Home::OpenCalendar, IsNothingTaught},
        {"a new rank", &Home::CelebrateRank, IsNothingTaught},
        {"an offer", &Home::MakeOffer, AreOffersKnown},
        {"whether the phone may ring", &Home::AskAboutNotifications, IsFreeForQuestions},
    };
    return kSpeakers;
}

// Nothing moves or loads, and nothing else asks for the player's attention.
bool MainMenuController::IsCalm() const
{
    const Ref<SimplePopupController> popup = SimplePopupController::Instance();
    return IsOnTop() && IsHomeReady() && UIManager::Instance()->IsIdle() && !InputLock::IsLocked() && !DeepLinkManager::IsJumping() &&
           !HomeVisit::IsPassingBy() && !BottomMenuController::Instance()->IsMenuChanging() && !(popup && popup->IsActive());
}

void MainMenuController::LetSpeak() { Restart(m_speaking, SpeakInTurn()); }

// What one of them opens covers the home. The list begins anew when the player is back.
Routine MainMenuController::SpeakInTurn()
{
    std::vector<Speaker> waiting(Speakers().begin(), Speakers().end());
    while (!waiting.empty()) {
        co_await Until([this] { return IsCalm(); });
        const auto next = std::ranges::find_if(waiting, [](const Speaker& speaker) { return speaker.isFree(); });
        if (next == waiting.end()) {
            co_await Seconds(0.5);
            continue;
        }
        const Speaker speaker = *next;
        waiting.erase(next);
        if ((this->*speaker.speak)()) co_return;
    }
}

bool MainMenuController::TellOfInvasion()
{
    const bool isDue =
        FactionInvasionManager_R28::HasInstance() && std::exchange(FactionInvasionManager_R28::NeedDisplayToastPreparationBegun, false);
    if (isDue && AllianceManager::IsInFaction()) Toast("!!INVASION_TOAST_INVASION_IS_IN_PREPARATION_PHASE");
    return false; // it covers nothing
}

bool MainMenuController::TellOfLastMatch()
{
    UnseenResult::TellOfLastVisit();
    return false; // the others wait for its button
}

bool MainMenuController::WarnOfEndedTicket()
{
    SubscriptionWarningPopupController::CheckWarningPopup();
    return isDisplayingWarningJQVSPopup;
}

bool MainMenuController::CelebrateVipLevel()
{
    isShowVipLevelUpDone = !PlayerVipInfoManager::Instance()->CheckVipLevelUp();
    return !isShowVipLevelUpDone;
}

bool MainMenuController::OpenCalendar() { return GameNoticeManager::Instance()->ProcessMonthlyCalendarNotices(); }

// Of a match whose results he has left at once, or one of several.
bool MainMenuController::CelebrateRank()
{
    RankupRewardNoticeNode::CatchUp();
    if (!GameNoticeManager::HasUnseenRank() || !HomeVisit::MayTell("rank")) return false;
    GameNoticeManager::Instance()->ShowPlayerRankUpPopup();
    return true;
}

void MainMenuController::StartMonthlyCalendarSequence() { LetSpeak(); }

void MainMenuController::CheckVIPTimeEnd(bool)
{
    if (IsOnTop()) SubscriptionWarningPopupController::CheckWarningPopup();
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
    if (!TutorialController::IsTeaching()) LetSpeak();
}

bool MainMenuController::MakeOffer()
{
    GameStateData& state = PlayerInfoScript::State();
    if (state.listNormalOffers.empty()) return false;
    List<Ptr<SidebarLinkData>> links;
    for (const auto& [id, link] : state.listNormalOffers) links.Add(link);
    StableSort(links, &HomeNormalOffers::IsMoreImportant);
    const uint32_t now = TFUtils::EpochTimeUint();
    const Map<std::string, uint32_t>& coolDowns = PlayerInfoScript::Player().CoolDownOffers;
    const Ptr<SidebarLinkData> best = links.Find([&](const Ptr<SidebarLinkData>& link) { return coolDowns.Get(link->ID) < now; });
    if (best && !HomeVisit::MayTell("frontEnd_offers_home_screen_r53")) return false; // it comes when he is back here
    if (best) {
        Ptr<ScreenInfo> info = New<ScreenInfo>(ScreenInfo{{"currentOffer", best}, {"previous_screen_id", std::string("Pop_Offers")},
            {"previous_screen_name", std::string("PopupOffers_Home")}, {"previous_screen_category", std::string("offers")}});
        if (const std::string* name = state.listNameTriggerPoint.Find(best->ID)) info->Add("trigger_point", *name);
        UIManager::Instance()->QueuePush("frontEnd_offers_home_screen_r53", info);
        if (std::exchange(isUponLogin, false)) state.UponLoginTriggerPoint = 0;
    }
    state.listNormalOffers.clear();
    state.listNameTriggerPoint.clear();
    return bool(best);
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

static void PushQuestion(NotificationCategory category)
{
    const bool isFaction = category == NotificationCategory::Faction || category == NotificationCategory::FF;
    auto text = [&](const char* faction, const char* home) { return std::string(isFaction ? faction : home); };
    Preferences::SetInt(GameConstants::IS_FIRST_SHOW_POPUP_PROMPT_KEY, 1);
    UIManager::Instance()->QueuePush(kNotificationPrompt,
        New<ScreenInfo>(ScreenInfo{{"NotiCategory", category}, {"previous_screen_id", text("Pop_Faction", "Scr_Home")},
            {"previous_screen_name", text("PopupFaction", "HomeScreen")}, {"previous_screen_category", text("faction", "homepage")}}));
}

static bool IsTimeToAsk()
{
    const char* key = GameConstants::NOTI_PROMPT_RESURFACE_TIME;
    const bool isFirst = Preferences::GetInt(GameConstants::IS_FIRST_SHOW_POPUP_PROMPT_KEY) != 1;
    return isFirst || (Preferences::Has(key) && Preferences::GetInt(key) < TFUtils::EpochTime());
}

// Those that a lesson has explained and that he has not switched on.
static List<NotificationCategory> CategoriesToAskFor()
{
    List<NotificationCategory> categories;
    for (const auto& [block, category] : PushMessageDataManager::Instance().TriggerPointToShowPromptDictionary)
        if (TutorialController::HasInstance() && TutorialController::Instance()->IsBlockComplete(block) &&
            !LKLocalNotificationManager::Instance()->IsEnabledNotification(NameOf(category)) &&
            (block == "NewPlayerDailyMissionR42" || AllianceManager::IsInFaction()))
            categories.Add(category);
    return categories;
}

bool MainMenuController::AskAboutNotifications()
{
    if (m_asksFor && (*m_asksFor == NotificationCategory::General || AllianceManager::IsInFaction())) { // right after the lesson
        PushQuestion(*std::exchange(m_asksFor, {}));
        return true;
    }
    if (!IsTimeToAsk()) return false;
    if (const List<NotificationCategory> categories = CategoriesToAskFor(); !categories.empty()) {
        const NotificationCategory category = categories[size_t(ZQXRandom::GetValue(0, categories.Count() - 1))];
        const bool isFitting = category == NotificationCategory::General || AllianceManager::IsInFaction();
        if (!isFitting || !HomeVisit::MayTell(kNotificationPrompt)) return false;
        PushQuestion(category);
        return true;
    }
    if (NotificationSettingOnDevice::IsPushNotificationEnabled() || !NewbieModularFTUEController::IsModularFTUECompleted()) return false;
    if (!HomeVisit::MayTell(kNotificationPrompt)) return false;
    Preferences::Delete(GameConstants::NOTI_PROMPT_RESURFACE_TIME);
    Preferences::SetInt(GameConstants::IS_FIRST_SHOW_POPUP_PROMPT_KEY, 1);
    const Callback<> later = Bind(this, &MainMenuController::SetUpResurfaceTime);
    SimplePopupController::Instance()->ShowPrompt(ZQXLocalization::Get("!!R52_NOTIFICATION_DEVICE_SETTING_TITLE"),
        ZQXLocalization::Get("!!R52_NOTIFICATION_DEVICE_SETTING_BODY"), Bind(this, &MainMenuController::OpenNotificationSettingOfThePhone),
        later, ZQXLocalization::Get("!!YES"), ZQXLocalization::Get("!!R52_NOTI_PROMPT_NO_BUTTON_TEXT"),
        SimplePopupController::PopupPriority::Normal, true, later);
    return true;
}

void MainMenuController::ShowNotificationPromptAtTriggerPoint(NotificationCategory category)
{
    SetUpResurfaceTime();
    m_asksFor = category;
    LetSpeak();
}
