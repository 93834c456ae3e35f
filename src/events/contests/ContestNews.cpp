#include "events/contests/ContestNews.h"

#include "app/home/HomeVisit.h"
#include "app/home/MainMenuStackRoot.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Sort.h"
#include "events/contests/RBEBroadcastingController_R44.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "social/DeepLinkManager.h"
#include "tutorial/TutorialController.h"
#include "ui/stack/UIManager.h"

static constexpr std::string_view kStart = "_START", kEnd = "_END"; // behind the contest's id, once that was told

static bool IsPlayerLed() { return TutorialController::IsTeaching() || DeepLinkManager::IsJumping(); }

void ContestNews::Check()
{
    if (IsPlayerLed()) return;
    m_check.Stop();
    m_check = RBEManager::Instance()->StartRoutine(WaitAndTell());
}

static bool IsOnPlace()
{
    static const List<std::string> kPlaces{"frontEnd_rbe_event_list", "frontEnd_roster_default"};
    const Ref<UIScreen> top = UIManager::Instance()->TopScreen();
    const bool isFromHome = UIManager::Instance()->ScreenCount() <= 2; // the roster also helps to choose somebody for a match
    return top && (As<MainMenuStackRoot>(top) || (isFromHome && kPlaces.Contains(top->m_PrefabShortName)));
}

Routine ContestNews::WaitAndTell()
{
    while (UIManager::HasInstance() && !UIManager::Instance()->IsIdle()) co_await NextFrame();
    if (!UIManager::HasInstance() || !IsOnPlace() || TutorialController::IsTeaching()) co_return;
    const bool hasTold = RBETriggerBroadCasting();
    const Callback<bool> checked = RBEManager::Instance()->news.onBroadCastingChecked;
    checked(hasTold);
}

// Wrappers first, then what feeds one.
static int WeightOf(const RBEEventData& event) { return event.HasFeeder() ? 2 : event.IsFeederRBE() ? 1 : 0; }

static bool IsTold(const RBEEventData& event, std::string_view what)
{
    return PlayerInfoScript::Player().ListRBETriggered.Contains(event.ID + std::string(what));
}

static Ptr<RBEEventData> FindStarted()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    Ptr<RBEEventData> first;
    for (const Ptr<RBEEventData>& event : RBEManager::Instance()->lastRBEEvents) {
        const bool isNew = event->ShowStartBC && !IsTold(*event, kStart) && event->StartTime <= now && now <= event->EndTime;
        if (!isNew || event->EventStatus() != RBE_STATUS::RUNING) continue;
        if (!first || WeightOf(*event) > WeightOf(*first)) first = event;
    }
    return first;
}

static List<Ptr<RBEUser>> FindEnded()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    List<Ptr<RBEUser>> ended;
    for (const Ptr<RBEUser>& progress : RBEManager::Instance()->lastRBEUserData) {
        const Ptr<RBEEventData> event = progress->Event();
        if (!event || !event->ShowEndBC || IsTold(*event, kEnd) || now > event->ExpiredTime) continue;
        if (event->EndTime <= now || event->EventStatus() == RBE_STATUS::ENDED) ended.Add(progress);
    }
    StableSort(ended, [](const Ptr<RBEUser>& a, const Ptr<RBEUser>& b) { return WeightOf(*a->Event()) < WeightOf(*b->Event()); });
    return ended;
}

// A newcomer is led through his first contest before any news come.
static bool HasLearned() { return TutorialController::HasInstance() && TutorialController::Instance()->IsBlockComplete("NewContestR44"); }

bool ContestNews::RBETriggerBroadCasting()
{
    if (!HasLearned() || !RBEManager::IsRBEUnlocked() || IsPlayerLed()) return false;
    if (UIManager::Instance()->GetScreen<RBEBroadcastingController_R44>()) return false;
    ClearExpiredRBEBroadcastingCache();
    const auto mayTell = [] { return !MainMenuStackRoot::isTop() || HomeVisit::MayTell("frontEnd_rbe_broadcasting_r44"); };
    if (const Ptr<RBEEventData> started = FindStarted()) {
        if (!mayTell()) return false;
        RBEBroadcastingController_R44::ShowRBEBroadcasting(nullptr, started);
        PlayerInfoScript::Player().ListRBETriggered.Add(started->ID + std::string(kStart));
        PlayerInfoScript::Instance()->SaveWP();
        return true;
    }
    // Who leaves his prizes there is told again after the next start or battle, not as soon as he has closed it.
    static int s_toldAt = 0;
    const List<Ptr<RBEUser>> ended = FindEnded();
    if (ended.empty() || s_toldAt == HomeVisit::Arrivals() || !mayTell()) return false;
    s_toldAt = HomeVisit::Arrivals();
    RBEBroadcastingController_R44::ShowAllEndedRBEBroadcasting(ended);
    return true;
}

void ContestNews::ClearExpiredRBEBroadcastingCache()
{
    const DateTime now = TFUtils::ServerTimeUtc();
    PlayerInfoScript::Player().ListRBETriggered.RemoveIf([&](const std::string& key) {
        const std::string_view what = key.ends_with(kStart) ? kStart : key.ends_with(kEnd) ? kEnd : "";
        if (what.empty()) return false;
        const Ptr<RBEEventData> event = RBEEventDataManager::Instance().GetData(std::string_view(key).substr(0, key.size() - what.size()));
        return event && event->ExpiredTime < now;
    });
}
