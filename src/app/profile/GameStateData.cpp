#include "app/profile/GameStateData.h"

#include "app/home/TopMenuTitleBarController.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/TFUtils.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/system/Preferences.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "items/flags/FlagData.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "social/NotificationSettingOnDevice.h"
#include "store/vip/PlayerSubscriptions.h"
#include "superstars/Enums.h"
#include "superstars/model/WrestlerItem.h"

void GameStateData::SetActiveQuest(const Ptr<QuestData>& quest, const Ptr<ChapterData>& chapter)
{
    CurrentActiveQuest = quest;
    CurrentActiveQuestChapter = chapter;
    if (!chapter || !chapter->IsTicketedEventR46()) return;
    const Ref<TopMenuTitleBarController>& title = TopMenuTitleBarController::Instance();
    if (title && title->CanShowChapterScore()) title->UpdateNodeBestScore();
}

void GameStateData::SetMode(bool* flag, bool value, bool setOthers, bool invokeCallback)
{
    if (setOthers) ClearBattleMode();
    if (flag) *flag = value;
    if (invokeCallback) onSetBattleModeCallback();
}

BattleMode GameStateData::GetCurrentBattleMode()
{
    const GameStateData& state = PlayerInfoScript::State();
    if (state.IsPVP) return BattleMode::PvP;
    if (state.IsFactionFeud) return BattleMode::FactionFeud;
    if (state.CurrentActiveQuestChapter && state.CurrentActiveQuestChapter->IsTicketedEventR46()) return BattleMode::Stipulation;
    return state.IsFactionBoss ? BattleMode::FactionBoss : BattleMode::PvE;
}

FlagEffectType GameStateData::GetFlagMode() const
{
    if (IsFactionFeud) return FlagEffectType::FACTION_FEUD;
    if (IsFightCard) return FlagEffectType::GAUNTLET_BLITZ;
    if (IsPVP || IsInvasion) return FlagEffectType::VERSUS;
    return IsFactionBoss ? FlagEffectType::FACTION_BOSS : FlagEffectType::PVE;
}

MomentPosterGameMode GameStateData::GetPosterMode() const
{
    if (IsFightCard) return MomentPosterGameMode::GAUNTLET_BLITZ;
    if (IsFactionFeud) return MomentPosterGameMode::FACTION_FEUD;
    if (IsPVP) return MomentPosterGameMode::VERSUS;
    return IsFactionBoss ? MomentPosterGameMode::FACTION_BOSS : MomentPosterGameMode::PVE;
}

int GameStateData::MainTotalInvasionPoint()
{
    const Ref<PlayerInfoScript>& profile = PlayerInfoScript::Instance();
    int sum = 0;
    if (profile && profile->StateData)
        for (int points : profile->StateData->InvasionRewardPoints) sum += points;
    return sum;
}

Ptr<WrestlerItem> GameStateData::invasionSingleWrestler() const
{
    return PlayerInfoScript::Resources().GetWrestler(InvasionSingleTeamWrestlerData);
}
List<Ptr<WrestlerItem>> GameStateData::invasionTagTeamWrestlers() const
{
    List<Ptr<WrestlerItem>> team;
    for (const std::string& id : InvasionTagTeamWrestlerData)
        if (Ptr<WrestlerItem> superstar = PlayerInfoScript::Resources().GetWrestlerFromFormId(id)) team.Add(superstar);
    return team;
}

void GameStateData::SetNotificationConfig(const Value& config, bool checkToSetResurfaceTime)
{
    auto read = [&](std::string_view name, auto apply) {
        int value = 0;
        if (const Value* setting = config.Find(name); setting && TryParseNumber(setting->To<std::string>(), value)) apply(value);
    };
    read("General", [&](int value) {
        isActiveGeneral = value > 0;
        isSchedule = value == 2;
    });
    read("Faction", [&](int value) { isActiveFaction = value == 1; });
    read("FF", [&](int value) { isActiveFactionFeud = value == 1; });
    if (!checkToSetResurfaceTime) return;
    if (isActiveGeneral && isActiveFaction && isActiveFactionFeud && NotificationSettingOnDevice::IsPushNotificationEnabled())
        Preferences::Delete(GameConstants::NOTI_PROMPT_RESURFACE_TIME);
    else
        Preferences::SetInt(
            GameConstants::NOTI_PROMPT_RESURFACE_TIME, int(TFUtils::EpochTimeUint() + MiscParams::Instance().NotiResurfaceTime * 60));
}

// ---- Whether something can be claimed. Each kind counts from a league level on.

static bool HasDailyMissionMilestone(const PlayerLeagueManager& league)
{
    const Ptr<PlayerLeagueData>& row = league.currentPlayerLeague->Form;
    if (!row || row->DailyMissionMilestoneReward().empty()) return false;
    constexpr int kMilestones = 5;
    for (int milestone = 0; milestone < kMilestones; ++milestone)
        if (!league.GetDailyMissionManager()->IsDailyMilestoneClaimed(milestone)) return true;
    return false;
}

static bool HasTourWithoutStars(int level)
{
    const auto& tours = PlayerInfoScript::Progress().StarDailyTour;
    for (const Ptr<ChapterData>& chapter : ChapterDataManager::Instance().GetActiveLTEEvents(false, HomeHubType::Career)) {
        const List<int> segments = chapter->DailyClaimSegment();
        const auto* stars = tours.Find(chapter->BookID());
        if (chapter->VipReq() > 0 || segments.size() != 3 || !stars) continue;
        for (int difficulty = 0; difficulty < 3; ++difficulty) {
            const List<int>* quests = stars->Find(std::to_string(difficulty));
            if (level >= segments[size_t(difficulty)] && quests && quests->Contains(0)) return true;
        }
    }
    return false;
}

int GameStateData::CountShowdownCoins(int& cachedCoins) const
{
    int coins = 0;
    const auto count = [&](const Ptr<LKTournamentPlayerData>& record) {
        const int limit = record ? record->CoinLimitOfDailyClaim() : 0;
        if (!record || std::max(record->earnedVersusCoins, cachedCoins) >= limit) return;
        coins += limit - record->earnedVersusCoins;
        cachedCoins = limit;
    };
    const List<Ptr<LKTournamentPlayerData>>& records = ICMultiplayer::tournamentPlayerDataList;
    for (const Ptr<LKTournamentPlayerData>& record : records) count(record);
    if (records.empty())
        for (const auto& [id, record] : versusData) count(record);
    return coins;
}

bool GameStateData::HasClaimableRewards() const
{
    PlayerLeagueManager& league = PlayerInfoScript::League();
    const PlayerLeagueConfig& from = PlayerLeagueConfigDataManager::Instance();
    const LKPlayerData& player = PlayerInfoScript::Player();
    const int level = league.CurrentLeagueLevel();
    if (!league.GetDailyMissionManager()) return false;
    const auto isOpen = [&](int fromLevel, FeatureGating feature) { return level >= fromLevel && league.IsFeatureUnlocked(feature); };

    if (isOpen(from.DailyMissionMilestoneBags, FeatureGating::DailyMission) && HasDailyMissionMilestone(league)) return true;
    if (level >= from.DailyMissionLeagueLootCoin && league.LaurelRewardManager()->HasRewardForDailyClaim()) return true;
    if (HasTourWithoutStars(level)) return true;
    if (isOpen(from.DailyFreeBag, FeatureGating::FreeBag) && player.CheckDailyBagTokenAvailability()) return true;
    if (level >= from.DailyVipRewards && PlayerInfoScript::Subscriptions().isAnyRewardAvaiable()) return true;
    int cachedCoins = CacheEarnedVersusCurrency;
    return isOpen(from.DailyShowdownCoin, FeatureGating::DailyShowdown) && CountShowdownCoins(cachedCoins) > 0;
}
