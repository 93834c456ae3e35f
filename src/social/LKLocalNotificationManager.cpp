#include "social/LKLocalNotificationManager.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/Book_R46.h"
#include "campaign/Chapter_R46.h"
#include "core/Follow.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Guard.h"
#include "engine/core/Sort.h"
#include "engine/core/Text.h"
#include "events/hubs/PVEUtils_R505.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "factions/boss/BossEventManager.h"
#include "factions/FactionEvents.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/headquarters/FactionData.h"
#include "factions/headquarters/FactionManager.h"
#include "factions/headquarters/LockboxJobManagerR23.h"
#include "factions/invasion/InvasionDetailData.h"
#include "factions/members/AllianceManager.h"
#include "sdk/NotificationPackage.h"
#include "social/PushMessageData.h"
#include "superstars/model/WrestlerItem.h"
#include "tutorial/NewbieModularFTUEController.h"
#include "tutorial/TutorialController.h"

DESCRIBE(LKLocalNotificationManager) {}

static bool IsReady() { return SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->IsReady(); }
static int64_t Now() { return TFUtils::ServerTimeUtc().ToUnix(); }
static int League() { return PlayerInfoScript::League().CurrentLeagueLevel(); }

void LKLocalNotificationManager::OnFirstFrame() { StartRoutine(AskWhenReady()); }

// The device may ask the player whether he allows notes at all.
Routine LKLocalNotificationManager::AskWhenReady()
{
    co_await Until(&IsReady);
    const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi();
    if (notes && TutorialController::HasInstance() && TutorialController::IsFTUEComplete()) notes->TryToApproveNotifications(false);
    CancelLocalNotifications();
}

void LKLocalNotificationManager::CancelLocalNotifications()
{
    if (const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi(); notes && IsReady()) notes->ClearLocalNotifications();
}

void LKLocalNotificationManager::ScheduleLocalNotifications()
{
    if (!IsReady()) return;
    CancelLocalNotifications();
    const bool knowsTheGame = TutorialController::HasInstance() && TutorialController::IsFTUEComplete();
    if (!knowsTheGame || !PlayerInfoScript::HasInstance() || !PlayerInfoScript::Player().LocalNotificationsEnabled) return;
    queueLocalNotifications = true;
    const auto tell = [this](std::initializer_list<void (LKLocalNotificationManager::*)()> families) {
        for (const auto family : families) Guarded("notes for the time away", [&] { (this->*family)(); });
    };
    tell({&LKLocalNotificationManager::ScheduleGrandTour, &LKLocalNotificationManager::ScheduleGeneralNotification});
    if (AllianceManager::IsInFaction()) // feuds, invasions and bosses are nothing to anybody else
        tell({&LKLocalNotificationManager::ScheduleLockbox, &LKLocalNotificationManager::ScheduleInvasion,
            &LKLocalNotificationManager::ScheduleFactionNotification, &LKLocalNotificationManager::ScheduleBoss});
    queueLocalNotifications = false;
    ScheduleQueuedLocalNotifications();
}

// ---- Two roads

static void Show(int64_t seconds, const std::string& text, const Map<std::string, std::string>& extras = {})
{
    if (const Ptr<INotificationApi> notes = NotificationPackage::NotificationApi()) notes->ScheduleLocalNotification(text, seconds, extras);
}

void LKLocalNotificationManager::ScheduleLocalNotification(int64_t seconds, const std::string& text, const std::string&)
{
    if (queueLocalNotifications) queue.Add({seconds, text});
    else Show(seconds, text);
}

void LKLocalNotificationManager::ScheduleQueuedLocalNotifications()
{
    StableSort(queue, [](const QueueItem& a, const QueueItem& b) { return a.secondsFromNow < b.secondsFromNow; });
    for (size_t i = 0; i < std::min(queue.size(), LOCAL_NOTIFICATION_COUNT_LIMIT); ++i) Show(queue[i].secondsFromNow, queue[i].message);
    queue.clear();
}

bool LKLocalNotificationManager::IsEnabledNotification(const std::string& category)
{
    const GameStateData& state = PlayerInfoScript::State();
    return category == "General"   ? state.isActiveGeneral
           : category == "Faction" ? state.isActiveFaction
                                   : category == "FF" && state.isActiveFactionFeud;
}

bool LKLocalNotificationManager::IsEnabledNotification(const PushMessageData& row)
{
    return row.Enabled && row.Category && IsEnabledNotification(NameOf(*row.Category));
}

// A row of the table, for the player's league.
void LKLocalNotificationManager::Schedule(const char* id, int64_t seconds, Segments which, Callback<std::string&> fill)
{
    const Ptr<PushMessageData> row = PushMessageDataManager::Instance().GetData(id);
    if (!row || !IsEnabledNotification(*row)) return;
    List<PushMessageData::Segment> segments = row->SegmentsFor(League());
    if (which == Segments::First && segments.size() > 1) segments.resize(1);
    const bool comesTogether = row->Category == NotificationCategory::General && PlayerInfoScript::State().isSchedule;
    for (const PushMessageData::Segment& segment : segments) {
        std::string text = ZQXLocalization::Get(segment.Loc);
        if (fill) fill(text);
        if (comesTogether) m_candidates.Add({text, segment.Weight, seconds});
        else if (NewbieModularFTUEController::IsModularFTUECompleted())
            Show(seconds, text, {{"uriDeepLink", segment.Deeplink}, {"pid", std::string(row->ID)}});
    }
}

// ---- What there is to tell

// Of a faction's lockbox only who has put something in hears.
void LKLocalNotificationManager::ScheduleLockbox()
{
    const Ref<FactionManager>& faction = FactionManager::Instance();
    if (!IsEnabledNotification("Faction")) return;
    const FactionHeadOfficeLockboxData points = faction ? faction->PlayerFaction->lockboxData : FactionHeadOfficeLockboxData();
    if (points.UserPoint < 1) return;
    const auto box = LockboxJobManagerR23::GetCurrentLockBoxData(points.LockBoxPoint, points.UserPoint, /*isOtherFaction=*/false);
    if (!box || box->lockboxState != LockBoxState::ACTIVE) return;
    ScheduleLocalNotification(box->currentLockboxSchedule.CollectionTime.ToUnix() - Now(),
        ZQXLocalization::Fill("!!FACTION_SYS_MES_LOCKBOX_REWARD", box->currentLockboxData->Type));
}

void LKLocalNotificationManager::ScheduleInvasion()
{
    const Ptr<InvasionDetailData> next = InvasionDetailDataManager_r28::Instance().GetNearestInvasion();
    if (!next || !IsEnabledNotification("Faction")) return;
    for (const auto& [text, moment] : {std::pair("!!INVASION_TOAST_INVASION_IS_IN_PREPARATION_PHASE", next->timePreparationStart),
             std::pair("!!INVASION_TOAST_INVASION_HAS_BEGUN", next->timeBattleStart)})
        if (moment.ToUnix() > Now()) ScheduleLocalNotification(moment.ToUnix() - Now(), ZQXLocalization::Get(text));
}

void LKLocalNotificationManager::ScheduleGrandTour()
{
    const MiscParams& rules = MiscParams::Instance();
    if (!IsEnabledNotification("General") || League() < rules.LeagueRequirementLocalNotificationGrandTour) return;
    const int64_t now = Now(), before = rules.NotiTimeBeforeGrandTourqualificationRoundEnd;
    const auto tell = [&](const char* text, int64_t moment) {
        if (moment > now) ScheduleLocalNotification(moment - now, ZQXLocalization::Get(text));
    };
    for (const Ptr<Book_R46>& book : PVEUtils_R505::GetAllGrandTourBookYetToExpired()) {
        tell("!!R505_MESSAGE_ANNOUNCEMENT_PHASE", book->RawStartTime);
        if (const Ptr<Chapter_R46>& first = book->GrandTourQualificationRound) {
            tell("!!R505_MESSAGE_QUALIFICATION_ROUND_START", first->RawWebGrandTourStartTime);
            tell("!!R505_MESSAGE_QUALIFICATION_ROUND_SIX_HOURS_LEFT", first->RawWebGrandTourEndTime - before);
        }
        for (const Ptr<Chapter_R46>& round : book->GrandTourTournamentRounds)
            tell("!!R505_MESSAGE_TOURNAMENT_ROUND_START", round->RawWebGrandTourStartTime);
        if (const Ptr<Chapter_R46>& last = book->GrandTourFinalRound) {
            tell("!!R505_MESSAGE_TOURNAMENT_ROUND_START", last->RawWebGrandTourStartTime);
            tell("!!R505_MESSAGE_FINAL_ROUND_ENDED", last->RawWebGrandTourEndTime);
        }
    }
}

void LKLocalNotificationManager::ScheduleGeneralNotification()
{
    const MiscParams& rules = MiscParams::Instance();
    const GameStateData& state = PlayerInfoScript::State();
    m_candidates.clear();
    const auto soon = [&](const char* row, int64_t seconds, Segments which) {
        if (seconds > 0) Schedule(row, seconds, which);
    };
    if (const auto missions = PlayerDailyMissionManager::GetDailyMissionManager())
        soon("daily_activities", int64_t(missions->resetTime) - Now(), Segments::First);
    int healed = 0;
    for (const Ptr<WrestlerItem>& superstar : PlayerInfoScript::Resources().Wrestlers)
        if (!superstar->InFightCard && !superstar->InFactionFeud && superstar->GetCurrentHP() < superstar->HP())
            healed = std::max(healed, superstar->GetTimeUntilFullHealth());
    soon("all_ss_full_health", healed, Segments::First);

    const int64_t reset = PlayerInfoScript::Player().GetNextDailyRewardResetTime().ToUnix() - Now();
    soon("auto_claim", reset, Segments::Every);
    int64_t newReward = reset + 2 * 3600;
    if (state.HasClaimableRewards()) newReward = std::min<int64_t>(newReward, rules.TimeToShowNewRewardNoti);
    Schedule("auto_claim_new_reward", newReward, Segments::Every);
    if (rules.DailyStreakMaxDay > 0 && state.streak_days >= rules.DailyStreakMaxDay)
        soon("auto_claim_streak", reset - rules.TimeToShowDailyStreakNoti, Segments::Every);
    GroupByHours();
}

// A few times a day all that has come up is told in one note: at the next such hour of the same day, by the device's clock.
void LKLocalNotificationManager::GroupByHours()
{
    constexpr size_t kLinesPerNote = 3;
    StableSort(m_candidates, [](const Candidate& a, const Candidate& b) { return a.weight > b.weight; });
    const DateTime now = DateTime::Now();
    Map<int64_t, List<std::string>> notes; // by the seconds until then
    for (const Candidate& candidate : m_candidates) {
        const DateTime due = now + Duration::FromSeconds(double(candidate.seconds));
        for (const int minutes : MiscParams::Instance().NotiSchedule) {
            const Duration hour = Duration::FromMinutes(minutes);
            if (hour <= due.TimeOfDay()) continue;
            notes.Make(int64_t((due.Date() + hour - now).TotalSeconds())).Add(candidate.text);
            break;
        }
    }
    m_candidates.clear();
    for (auto& [seconds, lines] : notes) {
        List<std::string> told = lines;
        if (told.size() > kLinesPerNote) told.resize(kLinesPerNote);
        ScheduleLocalNotification(seconds, JoinTexts(told, "\n"));
    }
}

void LKLocalNotificationManager::ScheduleFactionNotification()
{
    constexpr int64_t kHour = 3600;
    const auto soon = [&](const char* row, int64_t moment, Callback<std::string&> fill = {}) {
        if (moment > Now()) Schedule(row, moment - Now(), Segments::First, std::move(fill));
    };
    for (const Ptr<FactionFeudData>& feud : FactionFeudDataManager::Instance().GetDatabase()) {
        soon("faction_feud_started", feud->startTime);
        soon("faction_feud_ending_soon", feud->endTime - kHour);
        soon("faction_feud_preparation_started", feud->priorTime, [hours = (feud->startTime - feud->priorTime) / kHour](std::string& text) {
            const int64_t days = hours / 24;
            text = days > 0 ? Format(text, days, "D") : Format(text, std::max<int64_t>(hours, 1), "H");
        });
    }
}

void LKLocalNotificationManager::ScheduleBoss()
{
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (const std::optional<int64_t> seconds = boss ? boss->GetTimeUntilBattlePhaseStart() : std::nullopt)
        Schedule("faction_boss_battle_started", *seconds, Segments::First);
}

// The news of an event may come while the game is away.
void LKLocalNotificationManager::OnEnabled()
{
    Follow(this, ICMultiplayerEvent::OnGetBossEventData, &LKLocalNotificationManager::TakeBossEvent);
}
void LKLocalNotificationManager::TakeBossEvent()
{
    const Ptr<PushMessageData> row = PushMessageDataManager::Instance().GetData("faction_boss_battle_started", /*allowNull=*/true);
    const Ref<BossEventManager>& boss = BossEventManager::Instance();
    if (row && IsEnabledNotification(*row) && boss && boss->GetTimeUntilBattlePhaseStart()) ScheduleLocalNotifications();
}
