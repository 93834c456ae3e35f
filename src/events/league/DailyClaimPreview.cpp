#include "events/league/DailyClaimPreview.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "campaign/ChapterData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Json.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/system/Preferences.h"
#include "events/league/LaurelRewardEntry.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/PlayerDailyMissionManager.h"
#include "items/RewardEntry.h"
#include "net/ICMultiplayer.h"
#include "pvp/LKTournamentPlayerData.h"
#include "store/vip/PlayerSubscriptions.h"

using Entries = List<Ptr<RewardEntry>>;

// ---- What the models know

static void AddMilestones(Entries& rewards, const PlayerLeagueManager& league)
{
    if (!league.IsFeatureUnlocked(FeatureGating::DailyMission) ||
        league.CurrentLeagueLevel() < PlayerLeagueConfigDataManager::Instance().DailyMissionMilestoneBags)
        return;
    const Ptr<PlayerDailyMissionManager>& missions = league.GetDailyMissionManager();
    if (!missions || !missions->LeagueRow) return;
    const auto& milestones = missions->LeagueRow->DailyMissionMilestoneReward();
    for (int i = 0; i < milestones.Count(); ++i)
        if (!missions->IsDailyMilestoneClaimed(i))
            for (const auto& [item, amount] : milestones[size_t(i)]) rewards.Add(New<RewardEntry>(item, amount));
}

// The milestones bring points, which may reach further steps of the track.
static void AddTrack(Entries& rewards, PlayerLeagueManager& league)
{
    const PlayerLaurelRewardEventManager& track = *league.LaurelRewardManager();
    int points = track.laurelPoint;
    for (const Ptr<RewardEntry>& reward : rewards)
        if (reward->itemID == "LaurelPoint") points += reward->Amount;
    for (int i = 0; i < track.MilestoneCount(); ++i)
        for (const LaurelSide side : {LaurelSide::Normal, LaurelSide::Premium})
            if (track.IsForDailyClaim(i, side, points))
                for (const auto& [item, amount] : track.RewardsOf(i, side)) rewards.Add(New<RewardEntry>(item, amount));
}

static void AddFreeBag(Entries& rewards, const PlayerLeagueData& league)
{
    rewards.AddAll(league.GetFreeBagRewardsEntries());
    const List<std::string>& posters = MiscParams::Instance().FreeBagTPs; // by weekday; none on Sundays
    const int day = int(TFUtils::ServerTimeUtc().DayOfWeek());
    if (day > 0 && day < posters.Count() && league.FreeBagTPAmount > 0)
        rewards.Add(New<RewardEntry>(posters[size_t(day)], league.FreeBagTPAmount));
}

Entries DailyClaim::Preview()
{
    PlayerLeagueManager& league = PlayerInfoScript::League();
    const PlayerLeagueConfig& from = PlayerLeagueConfigDataManager::Instance();
    const int level = league.CurrentLeagueLevel();
    const bool hasMissions = league.IsFeatureUnlocked(FeatureGating::DailyMission);
    Entries rewards;
    AddMilestones(rewards, league);
    if (hasMissions && level >= from.DailyMissionLeagueLootCoin) AddTrack(rewards, league);
    const Ptr<PlayerLeagueData>& row = league.currentPlayerLeague->Form;
    if (row && level >= from.DailyFreeBag && league.IsFeatureUnlocked(FeatureGating::FreeBag) &&
        PlayerInfoScript::Player().CheckDailyBagTokenAvailability())
        AddFreeBag(rewards, *row);
    int cachedCoins = PlayerInfoScript::State().CacheEarnedVersusCurrency;
    if (level >= from.DailyShowdownCoin && league.IsFeatureUnlocked(FeatureGating::DailyShowdown))
        if (const int coins = PlayerInfoScript::State().CountShowdownCoins(cachedCoins)) rewards.Add(New<RewardEntry>("VSC", coins));
    return rewards;
}

bool DailyClaim::BringsMissions()
{
    Entries rewards;
    AddMilestones(rewards, PlayerInfoScript::League());
    return !rewards.empty();
}

// ---- What the server lists

// "Poster_TP_5_Red:2" is ten of "Poster_TP_1_Red".
static Ptr<RewardEntry> ReadReward(const std::string& text)
{
    const List<std::string> parts = Split(text, ':');
    int amount = 0;
    if (parts.size() != 2 || !TryParseNumber(parts[1], amount)) return nullptr;
    const List<std::string> pieces = Split(parts[0], '_');
    if (!parts[0].starts_with("Poster_TP_") || pieces.size() != 4) return New<RewardEntry>(parts[0], amount);
    int pack = 0;
    if (!TryParseNumber(pieces[2], pack)) pack = 0;
    return New<RewardEntry>("Poster_TP_1_" + pieces[3], amount * pack);
}

Entries DailyClaim::Read(const Value& texts)
{
    Entries rewards;
    if (texts.IsList())
        for (const Value& text : texts.List())
            if (const Ptr<RewardEntry> reward = text.IsText() ? ReadReward(text.Text()) : nullptr) rewards.Add(reward);
    return rewards;
}

DailyClaim::Rewards DailyClaim::Merged(const Entries& rewards)
{
    Rewards merged;
    for (const Ptr<RewardEntry>& reward : rewards) {
        if (const Ptr<RewardEntry>* known = merged.Find(reward->itemID)) (*known)->Amount += reward->Amount;
        else merged.Set(reward->itemID, New<RewardEntry>(reward->itemID, reward->Amount));
    }
    return merged;
}

// ---- What was claimed today

static bool IsToday(int64_t time) { return DateTime::FromUnix(time).Date() == TFUtils::ServerTimeUtc().Date(); }

bool DailyClaim::IsClaimedToday() { return IsToday(PlayerInfoScript::State().last_claim_daily_ts); }

int DailyClaim::StreakWithToday(bool claims)
{
    const GameStateData& state = PlayerInfoScript::State();
    if (!claims || IsClaimedToday()) return state.streak_days;
    const bool goesOn = DateTime::FromUnix(state.last_claim_daily_ts).Date().AddDays(1) == TFUtils::ServerTimeUtc().Date();
    return goesOn ? state.streak_days + 1 : 1;
}
void DailyClaim::CountToday()
{
    GameStateData& state = PlayerInfoScript::State();
    state.streak_days = StreakWithToday(/*claims=*/true);
    if (!IsClaimedToday()) state.chance_multiplier = 0; // that of today is told when the player looks at the day
    state.last_claim_daily_ts = TFUtils::EpochTimeUint();
}

int64_t DailyClaim::SecondsToNext()
{
    return std::max<int64_t>(PlayerInfoScript::Player().GetNextDailyRewardResetTime().ToUnix() - TFUtils::EpochTimeUint(), 1);
}

Value DailyClaim::CachedToday()
{
    int64_t time = 0;
    if (!TryParseNumber(Preferences::GetText(kCachedAt), time) || !IsToday(time)) return {};
    try {
        const Value texts = Json::Parse(Preferences::GetText(kCached));
        return texts.IsList() ? texts : Value();
    } catch (const std::exception&) {
        return {};
    }
}
void DailyClaim::Cache(const Value& texts, int64_t time)
{
    Preferences::SetText(kCached, Json::Write(texts));
    Preferences::SetText(kCachedAt, std::to_string(time));
    TFUtils::SavePlayerPrefs();
}

// ---- Where it comes from

std::string DailyClaim::Sources()
{
    PlayerLeagueManager& league = PlayerInfoScript::League();
    const PlayerLeagueConfig& from = PlayerLeagueConfigDataManager::Instance();
    const int level = league.CurrentLeagueLevel();
    List<std::string> lines;
    const auto add = [&](const std::string& text, int fromLevel, bool isOpen) {
        const bool isNext = league.IsFeatureUnlockedR52(fromLevel);
        if (!isNext && (!isOpen || level < fromLevel)) return;
        const std::string line = isNext ? "<color=@dim>" + text + " - " + ZQXLocalization::Get("!!R42_FEATURE_LEAGUE") + " " +
                                              std::to_string(level + 1) + "</color>"
                                        : text;
        if (!lines.Contains(line)) lines.Add(line);
    };
    const bool hasMissions = league.IsFeatureUnlocked(FeatureGating::DailyMission);
    add(ZQXLocalization::Get("!!R52_DAILY_MISSION_TOOLTIP"), from.DailyMissionMilestoneBags, hasMissions);
    add(ZQXLocalization::Get("!!R52_DAILY_MISSION_LEAGUE_TOOLTIP"), from.DailyMissionLeagueLootCoin, hasMissions);
    add(ZQXLocalization::Get("!!R52_FREE_BAG_TOOLTIP"), from.DailyFreeBag, league.IsFeatureUnlocked(FeatureGating::FreeBag));
    add(ZQXLocalization::Get("!!R52_MAX_DAILY_SHOWDOWN_TOOLTIP"), from.DailyShowdownCoin,
        league.IsFeatureUnlocked(FeatureGating::DailyShowdown));
    if (PlayerInfoScript::Subscriptions().HaveAnyGroupIsSubscriber() && level >= from.DailyVipRewards)
        lines.Add(ZQXLocalization::Get("!!R52_SUBSCRIPTION_REWARDS_TOOLTIP"));

    static constexpr const char* kDifficulties[] = {"!!R52_NORMAL_NAME", "!!R52_HARD_NAME", "!!R52_HELL_NAME"};
    for (const Ptr<ChapterData>& tour : ChapterDataManager::Instance().GetActiveLTEEvents(true, HomeHubType::Career)) {
        const List<int> levels = tour->DailyClaimSegment();
        if (tour->VipReq() > 0 || levels.size() < std::size(kDifficulties)) continue;
        for (size_t i = 0; i < std::size(kDifficulties); ++i)
            add(ZQXLocalization::Get(std::string(tour->BookName())) + " " + ZQXLocalization::Get(kDifficulties[i]), levels[i], true);
    }
    std::string text;
    for (const std::string& line : lines) text += (text.empty() ? "" : "\n") + line;
    return text;
}
