#include "app/profile/PlayerLeagueManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/ChapterData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "campaign/PVEManager_R46.h"
#include "core/TFUtils.h"
#include "core/ToLimited.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "events/contests/RBEManager.h"
#include "events/league/LeagueObjectiveData.h"
#include "events/league/LeagueRequests.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "gacha/GachaEventDataManager.h"
#include "tutorial/TutorialController.h"

Value LeagueTriggerRBE::SerializeDataToDict() const { return ValueMap{{ID_KEY, id}, {START_TIME_KEY, startTime}, {END_TIME_KEY, endTime}}; }
void LeagueTriggerRBE::UpdateDataFromCache(const Value& data)
{
    id = TFUtils::LoadString(data, ID_KEY, "");
    startTime = TFUtils::LoadString(data, START_TIME_KEY, "");
    endTime = TFUtils::LoadString(data, END_TIME_KEY, "");
}

// ---- The way through the leagues

PlayerLeagueManager::PlayerLeagueManager() : currentPlayerLeague(New<PlayerLeague>(*this)) {}

int PlayerLeagueManager::CurrentLeagueLevel() const
{
    return currentPlayerLeague->Form ? currentPlayerLeague->Form->Level : defaultLeagueLevel;
}

const Ptr<PlayerLaurelRewardEventManager>& PlayerLeagueManager::LaurelRewardManager()
{
    if (!m_laurelReward) m_laurelReward = New<PlayerLaurelRewardEventManager>(*this);
    return m_laurelReward;
}

void PlayerLeagueManager::GetLeagueData(bool isForce)
{
    if (TutorialController::Instance() && !TutorialController::IsFTUEComplete()) return;
    Multiplayer::GetPlayerLeague(isForce ? -1 : LocalLastUpdatedTime())->Execute();
}
void PlayerLeagueManager::ForceUpdateData()
{
    ResetLocalCache();
    GetLeagueData(true);
}
void PlayerLeagueManager::OnObjectiveClaimFailed()
{
    currentPlayerLeague->ResetObjectiveList();
    ForceUpdateData();
}

static constexpr std::string_view kLaurelKeys[] = {
    "unlocked_laurel_milestones", "laurel_point", "claimed_laurel_milestones", "laurel_event_data"};
static constexpr std::string_view kMissionKeys[] = {
    "mission_point", "dm_reset_time", "unlocked_daily_milestones", "dm_list", "claimed_daily_milestones"};

static Map<std::string, int64_t> ReadHistory(const Value& history)
{
    Map<std::string, int64_t> times;
    for (const auto& [level, time] : history.Map()) times.Set(level, ToLimited(time));
    return times;
}

void PlayerLeagueManager::UpdateLeagueData(const Value& data, bool isDataChange)
{
    // A change names the one before it. If that is not the last one known here, one was missed.
    if (isDataChange && data.Contains("previous_update_time") &&
        TFUtils::LoadInt(data, "previous_update_time", -1) != LocalLastUpdatedTime())
        ForceUpdateData();

    ValueMap league, missions, laurels;
    for (const auto& [key, value] : data.Map()) {
        if (std::ranges::count(kLaurelKeys, key)) {
            laurels.Set(key, value);
        } else if (std::ranges::count(kMissionKeys, key)) {
            missions.Set(key, value);
        } else if (key == "league_up_history") {
            if (!isDataChange) leagueUpHistoryDict.clear();
            for (const auto& [level, time] : ReadHistory(value)) leagueUpHistoryDict.Set(level, time);
        } else if (key == "is_retro_claimed") {
            isRetroactiveRewardClaimed = value.To<bool>();
        } else if (key == "league_trigger_rbe") {
            RBEManager::Instance()->UpdateLeagueTriggerRBE(value);
        } else if (key == "league_trigger_tour") {
            leagueTriggerLTTServer = TFUtils::LoadList<std::string>(data, key);
            UpdateTriggerLTT();
        } else if (key == "last_update_time") {
            SetLocalLastUpdatedTime(TFUtils::LoadInt(data, key, -1));
        } else {
            league.Set(key, value);
        }
    }
    if (!league.empty()) {
        // At the start the league waits until everything is there that depends on it.
        if (SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->ShouldWaitForLeagueData)
            PlayerInfoScript::Instance()->StartRoutine(UpdateLeagueWhenStarted(league, isDataChange));
        else currentPlayerLeague->UpdateDataFromServer(league, isDataChange);
    }
    if (!missions.empty()) currentPlayerLeague->playerDailyMission->UpdateDataFromServer(missions);
    if (!laurels.empty()) LaurelRewardManager()->UpdateDataFromServer(laurels);
    PopulateGachaEventLeagueLevel();
    SaveDataToLocalCache();
}

Routine PlayerLeagueManager::UpdateLeagueWhenStarted(Value data, bool isDataChange)
{
    co_await Until([] { return !SpindleStartUpScene::HasInstance() || !SpindleStartUpScene::Instance()->ShouldWaitForLeagueData; });
    currentPlayerLeague->UpdateDataFromServer(data, isDataChange);
    SaveDataToLocalCache();
}

void PlayerLeagueManager::UpdateDailyMission(const Value& data)
{
    currentPlayerLeague->playerDailyMission->UpdateDataChange(data);
    SaveDataToLocalCache();
}

void PlayerLeagueManager::UpdateTriggerLTT()
{
    listTriggerLTT.clear();
    for (const std::string& text : leagueTriggerLTTServer) {
        const List<std::string> parts = Split(text, ':');
        LeagueTriggerLTT tour{parts[0]};
        if (parts.size() > 1) TryParseNumber(parts[1], tour.startTime);
        if (parts.size() > 2) TryParseNumber(parts[2], tour.endTime);
        listTriggerLTT.Add(tour);
    }
}

// Each gacha event belongs to the league that the player had when it began; the present league's own gachas belong to that.
// An event keeps the first league that it is given, so the history is walked from its newest entry.
void PlayerLeagueManager::PopulateGachaEventLeagueLevel()
{
    GachaEventDataManager::Instance().ResetCacheEvents(); // the home may have asked before the league was known
    std::vector<Map<std::string, int64_t>::Entry> history(leagueUpHistoryDict.begin(), leagueUpHistoryDict.end());
    std::stable_sort(history.begin(), history.end(), [](const auto& a, const auto& b) { return a.value > b.value; });
    leagueUpHistoryDict.clear();
    for (const auto& [level, reached] : history) leagueUpHistoryDict.Set(level, reached);

    const Ptr<PlayerLeagueData>& league = currentPlayerLeague->Form;
    if (history.empty()) return;
    for (const Ptr<GachaEventData>& event : GachaEventDataManager::Instance().GetDatabase()) {
        if (league && (event->ID == league->NormalGachaID || event->ID == league->PremiumGachaID)) {
            event->FollowLeague(CurrentLeagueLevel());
            continue;
        }
        for (const auto& [levelText, reached] : history) {
            int level = 0;
            if (event->StartTime > DateTime::FromUnix(reached) && TryParseNumber(levelText, level)) event->SetLeagueLevel(level);
        }
    }
}

// ---- The copy on this device, one for each player

static constexpr std::string_view kLevel = "l", kObjectives = "o", kMissions = "dm", kLaurels = "cpr", kTours = "ltt", kRetroClaimed = "rc",
                                  kContests = "rbe", kHistory = "lh";

static std::string CacheKey() { return "League_Local_Cache" + PlayerInfoScript::Player().ID; }
static std::string TimeKey() { return "League_Latest_Update_Time" + PlayerInfoScript::Player().ID; }

int PlayerLeagueManager::LocalLastUpdatedTime()
{
    if (m_lastUpdate == -1 && Preferences::Has(TimeKey()) && !TryParseNumber(Preferences::GetText(TimeKey()), m_lastUpdate))
        m_lastUpdate = 0;
    return m_lastUpdate;
}

bool PlayerLeagueManager::IsOnItsWay()
{
    return SpindleStartUpScene::HasInstance() && SpindleStartUpScene::Instance()->ShouldWaitForLeagueData &&
           TutorialController::IsFTUEComplete() && LocalLastUpdatedTime() < 0;
}

void PlayerLeagueManager::ResetLocalCache()
{
    m_lastUpdate = -1;
    Preferences::Delete(CacheKey());
    Preferences::Delete(TimeKey());
}

void PlayerLeagueManager::SaveDataToLocalCache()
{
    Preferences::SetText(CacheKey(), Json::Write(GenerateDictionaryFromData()));
    Preferences::SetText(TimeKey(), std::to_string(m_lastUpdate));
    Preferences::Save();
}

Value PlayerLeagueManager::GenerateDictionaryFromData()
{
    ValueMap contests, history;
    for (const LeagueTriggerRBE& contest : listTriggerRBE) contests.Set(contest.id, contest.SerializeDataToDict());
    for (const auto& [level, reached] : leagueUpHistoryDict) history.Set(level, reached);
    ValueList tours;
    for (const std::string& tour : leagueTriggerLTTServer) tours.push_back(tour);
    return ValueMap{{kLevel, CurrentLeagueLevel()}, {kObjectives, currentPlayerLeague->SerializeObjectiveToDict()},
        {kMissions, currentPlayerLeague->playerDailyMission->SerializeDataToDict()},
        {kLaurels, LaurelRewardManager()->SerializeDataToDict()}, {kTours, tours}, {kRetroClaimed, int(isRetroactiveRewardClaimed)},
        {kContests, contests}, {kHistory, history}};
}

void PlayerLeagueManager::ReadCacheOfPlayer()
{
    const std::string& player = PlayerInfoScript::Player().ID;
    if (m_cachePlayer == player) return;
    m_cachePlayer = player;
    m_lastUpdate = -1;
    if (LoadDataFromCache()) return;
    currentPlayerLeague->UpdateLeagueLevel(defaultLeagueLevel, false);
    LaurelRewardManager()->SetupDefault();
    CheckBadgeLeagueObjective();
}

bool PlayerLeagueManager::LoadDataFromCache()
{
    if (!Preferences::Has(CacheKey())) return false;
    try {
        const Value cache = Json::Parse(Preferences::GetText(CacheKey()));
        currentPlayerLeague->UpdateLeagueLevel(TFUtils::LoadInt(cache, kLevel, defaultLeagueLevel), false);
        currentPlayerLeague->LoadObjectiveFromLocalCache(cache[kObjectives]);
        if (const Value* missions = cache.Find(kMissions)) currentPlayerLeague->playerDailyMission->UpdateDataFromLocal(*missions);
        LaurelRewardManager()->UpdateDataFromLocal(TFUtils::TryLoadDict(cache, kLaurels)); // waits for its table by itself
        leagueTriggerLTTServer = TFUtils::TryLoadList<std::string>(cache, kTours).value_or(List<std::string>());
        UpdateTriggerLTT();
        isRetroactiveRewardClaimed = TFUtils::LoadBoolAsInt(cache, kRetroClaimed, 0);
        listTriggerRBE.clear();
        for (const auto& [id, contest] : cache[kContests].Map()) listTriggerRBE.emplace_back().UpdateDataFromCache(contest);
        leagueUpHistoryDict = ReadHistory(cache[kHistory]);
        PopulateGachaEventLeagueLevel();
        return true;
    } catch (const std::exception&) {
        ResetLocalCache(); // the server has it all
        return false;
    }
}

// ---- Badges and toasts

void PlayerLeagueManager::CheckBadgeLeagueObjective()
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    const bool isReached = currentPlayerLeague->ObjectiveList().Any(
        [](const Ptr<LeagueObjective>& objective) { return objective->state == LeagueObjectiveState::Completed; });
    badges->SetBadgeState(BadgeGroup::League, "LeagueObjective", isReached);
    badges->SetBadgeState(BadgeGroup::League, "League", isReached);
}

void PlayerLeagueManager::ShowObjectiveToast()
{
    const Ref<ToastController> toasts = ToastController::Instance();
    for (const Ptr<ToastController::QueueItem>& toast : std::exchange(queueObjectiveToast, {}))
        if (toasts) toasts->Show(toast);
}

// ---- What opens when

// In the order of FeatureGating.
static constexpr std::string_view kFeatureNames[] = {"", "!!R42_FEATURE_FREE_BAG", "!!R42_FEATURE_DAILY_MISSION", "!!R42_FEATURE_CHAT",
    "!!R42_FEATURE_DAILY_SHOWDOWN", "!!R42_FEATURE_ENTOURAGE", "!!R42_FEATURE_FACTION", "!!R42_FEATURE_FACTION_CHAT",
    "!!R42_FEATURE_FACTION_HEAL", "!!R42_FEATURE_FACTION_LOCKBOX", "!!R42_FEATURE_FACTION_EXPEDITION", "!!R42_FEATURE_FF",
    "!!R42_FEATURE_PROPS", "!!R42_FEATURE_PERKS", "!!R42_FEATURE_LO_RBE", "!!R42_FEATURE_TITLES", "!!R42_FEATURE_SPINDLE",
    "!!R42_FEATURE_LOSHOWDOWN", "!!R42_FEATURE_LO_BLITZ", "!!R42_LEAGUE_TRIGGER_RBE", "!!R42_LEAGUE_TRIGGER_LTT", "",
    "!!R57_MOMENT_POSTER_UNLOCK", "!!R49_STIPULATION_TOUR_UNLOCK", "!!58_AUTO_PLAY_UNLOCK", "!!R58_SPEED_UP_UNLOCK"};

bool PlayerLeagueManager::IsFeatureUnlocked(FeatureGating feature) const { return CurrentLeagueLevel() >= GetFeatureUnlockLevel(feature); }
int PlayerLeagueManager::GetFeatureUnlockLevel(FeatureGating feature)
{
    return PlayerLeagueConfigDataManager::Instance().GetUnlockLevel(feature);
}
std::string PlayerLeagueManager::WhenOpens(FeatureGating feature)
{
    return ZQXLocalization::Fill("!!R42_UNLOCK_AT_LEAGUE", GetFeatureUnlockLevel(feature));
}
List<FeatureGating> PlayerLeagueManager::GetUnlockedFeaturesByLeague(int level)
{
    return PlayerLeagueConfigDataManager::Instance().GetFeaturesOfLevel(level);
}
std::string PlayerLeagueManager::GetLOCStringByFeature(FeatureGating feature)
{
    return size_t(feature) < std::size(kFeatureNames) ? std::string(kFeatureNames[size_t(feature)]) : "";
}

static List<Ptr<ChapterData>> ChaptersOf(Map<int, List<Ptr<ChapterData>>>& byLeague, int level, List<Ptr<ChapterData>> (*getAll)())
{
    if (byLeague.empty())
        for (const Ptr<ChapterData>& chapter : getAll())
            for (int league : chapter->MinLeague()) byLeague.Make(league).Add(chapter);
    return byLeague.Get(level);
}
List<Ptr<ChapterData>> PlayerLeagueManager::GetUnlockedTheRoadsByLeague(int level)
{
    return ChaptersOf(m_theRoad, level, [] { return ChapterDataManager::Instance().GetPVEBooks(); });
}
List<Ptr<ChapterData>> PlayerLeagueManager::GetUnlockedLTTsByLeague(int level)
{
    return ChaptersOf(m_tours, level, [] { return ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::Career); });
}

bool PlayerLeagueManager::CanAccessEventMenu() const
{
    return IsFeatureUnlocked(FeatureGating::LeagueTriggerLTT) || IsFeatureUnlocked(FeatureGating::LeagueTriggerRBE) ||
           IsFeatureUnlocked(FeatureGating::LOBlitz) || IsFeatureUnlocked(FeatureGating::LORBE);
}
