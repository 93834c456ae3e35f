#include "events/league/DailyClaimRewardPopupManager_R52.h"

#include "app/home/MainMenuStackRoot.h"
#include "app/home/MiniTimer.h"
#include "app/home/TopMenuController.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/BattleReports.h"
#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "events/calendar/CalendarRequests.h"
#include "events/league/BonusBoostBarActive_R52.h"
#include "events/league/DailyStreakController_R52.h"
#include "events/league/PlayerLaurelRewardEventManager.h"
#include "events/league/PlayerLeagueData.h"
#include "items/RewardEntry.h"
#include "items/tiles/RewardTileScript.h"
#include "net/TFServerOp.h"
#include "superstars/rows/PosterData.h"
#include "ui/popups/Tell.h"
#include "ui/popups/UIToolTipController.h"
#include "ui/stack/ScreenFacts.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/text/ZQXText.h"

static const ScreenFacts s_facts(DailyClaimRewardPopupManager_R52::kShortName, {.barWhenLeft = TitleBarStays::WhenScreenComes});

DESCRIBE(DailyClaimRewardPopupManager_R52)
{
    TEMPLATE("Prefabs/frontEnd_daily_claim_rewards_r52");
    FIELDS(streak, boost, streakAhead, days, dayPrefab, rewards, rewardPrefab, loading, close, next, nextTimer, claim, infoButton)
    FIELDS(streakActive, streakInactive, streakButton, bonusButton, boostBar, hurry)
    OPTIONAL_FIELDS(streakEffect, league)
    BUTTONS(OnclickClaimReward, ClosePopup, OnclickShowtoolTip, OnclickToolTipBonus, OnclickToolTipChangeBonus, Hurry)
}

// ---- Opening

Routine DailyClaimRewardPopupManager_R52::PushRoutine(Ptr<ScreenInfo> info)
{
    hasClaimableRewards = info && info->TryGet<bool>("hasClaimableRewards");
    isClaimable = m_isLeaving = isFxDailyStreakBoostReady = m_hurries = false;
    Populate();
    return UIScreen::PushRoutine(std::move(info));
}

void DailyClaimRewardPopupManager_R52::Populate()
{
    ShowButtons(/*mayClose=*/!hasClaimableRewards);
    Write(league, Grouped(PlayerInfoScript::League().CurrentLeagueLevel()));
    ShowStreak();
    const auto answered = Bind(this, &DailyClaimRewardPopupManager_R52::OnReply);
    const Value cached = hasClaimableRewards ? Value() : DailyClaim::CachedToday();
    UpdateReward(hasClaimableRewards ? DailyClaim::Preview() : DailyClaim::Read(cached));
    if (hasClaimableRewards && DailyClaim::BringsMissions()) Toast("!!R52_TOAST_MISSION_COMPLETE");
    if (cached && !cached.List().empty()) return;
    Switch(loading, true);
    const bool isPremium = PlayerInfoScript::League().LaurelRewardManager()->isSubscribed();
    const Ptr<TFServerOp> request =
        hasClaimableRewards ? Multiplayer::ClaimAutoClaimReward(isPremium, answered) : Multiplayer::GetCachedDailyRewards(answered);
    request->AlsoIfLost()->Execute();
}

void DailyClaimRewardPopupManager_R52::OnReply(bool ok, const Value&)
{
    if (!ok) OnRefused();
}
void DailyClaimRewardPopupManager_R52::OnRefused()
{
    if (!IsComponentRunning() || isClaimable) return;
    Switch(loading, false);
    Switch(hurry, false);
    Switch(close, true);
}

void DailyClaimRewardPopupManager_R52::ShowButtons(bool mayClose)
{
    Switch(claim, hasClaimableRewards);
    claim->SetInteractable(isClaimable);
    Switch(close, mayClose);
    Switch(next, !hasClaimableRewards);
    if (!hasClaimableRewards) nextTimer->StartCountDown(DailyClaim::SecondsToNext());
}

// ---- The streak

static std::string TextOfStreak(int days)
{
    const int most = std::max(MiscParams::Instance().DailyStreakMaxDay, 1);
    return ZQXLocalization::Fill("!!DAILY_STREAK", std::clamp(days, 1, most), most);
}

void DailyClaimRewardPopupManager_R52::ShowStreak()
{
    const int most = std::max(MiscParams::Instance().DailyStreakMaxDay, 1);
    const int now = DailyClaim::StreakWithToday(hasClaimableRewards);
    isStreak = now >= most;
    LKAnalyticsManager::TrackBattleActionEvent("LARK-26907", Format("streak_days : {0} , DailyStreakMaxDay : {1}", now, most));
    const Ptr<PlayerLeagueData>& league = PlayerInfoScript::League().currentPlayerLeague->Form;
    streakMultiplier = isStreak && league ? league->DailyStreakMultiplier : 0;
    streakBonus = isStreak && league ? league->DailyStreakBonus : List<std::string>();
    Write(streak, TextOfStreak(now));
    const int luck = isStreak && !hasClaimableRewards ? PlayerInfoScript::State().chance_multiplier : 0;
    m_multiplier = streakMultiplier + luck;
    Write(boost, isStreak && (hasClaimableRewards || luck > 0) ? "x" + Grouped(m_multiplier) : "");
    Write(streakAhead, ZQXLocalization::Fill("!!DAILY_STREAK_AHEAD", most));
    Switch(streakActive, isStreak);
    Switch(streakInactive, !isStreak);
    Switch(streakEffect, false);
    Switch(hurry, isStreak && hasClaimableRewards);
    if (isStreak && !hasClaimableRewards) boostBar->EnableBoostObject();
    else boostBar->DiactiveObject();
    StartRoutine(ShowDays(std::min(now, most), most));
}

Routine DailyClaimRewardPopupManager_R52::ShowDays(int streakDays, int count)
{
    Empty(days);
    const bool isNew = hasClaimableRewards && !DailyClaim::IsClaimedToday();
    for (int day = 1; day <= count; ++day)
        Instantiate(dayPrefab, days)->Populate(day, day < streakDays || (day == streakDays && !isNew), isNew && day == streakDays);
    if (!isStreak || !hasClaimableRewards) co_return;
    constexpr float kStep = 1, kRunning = 1.5f;
    co_await Rest(kStep);
    Switch(streakEffect, true);
    co_await Rest(kStep);
    boostBar->EnableActiveObject();
    const List<std::string> numbers = MiscParams::Instance().DailyStreakAnimNumber;
    for (const std::string& number : numbers) {
        Write(boost, "x" + number);
        co_await Rest(kRunning / float(numbers.size()));
    }
    isFxDailyStreakBoostReady = true;
}

Routine DailyClaimRewardPopupManager_R52::Rest(float seconds) const
{
    const double end = Clock::Game() + seconds;
    co_await Until([this, end] { return m_hurries || Clock::Game() >= end; });
}

bool DailyClaimRewardPopupManager_R52::isStreakBonus(const std::string& item) const
{
    const List<std::string> pieces = Split(item, '_');
    return streakBonus.Contains(item.starts_with("Poster_TP_") && pieces.size() == 4 ? "Poster_TP_" + pieces[3] : item);
}

// ---- The rewards

// Coins first, then training posters, then the rest.
static int PlaceOf(const RewardEntry& reward) { return reward.itemID == "SoftCurrency" ? 0 : reward.IsTPPoster() ? 1 : 2; }

void DailyClaimRewardPopupManager_R52::UpdateReward(const List<Ptr<RewardEntry>>& entries)
{
    finalRewards = DailyClaim::Merged(entries);
    Empty(rewards);
    for (int place = 0; place <= 2; ++place)
        for (const auto& [id, reward] : finalRewards) {
            if (PlaceOf(*reward) != place) continue;
            const bool isBonus = isStreak && isStreakBonus(id);
            const Ref<RewardTileScript> tile = Instantiate(rewardPrefab, rewards)->GetComponentBelow<RewardTileScript>();
            tile->Populate(reward, {.hidesAmount = reward->IsTPPoster(), .isStreakBoost = isBonus});
            tile->SetAmountText("x" + ZQXLocalization::GetFormattedNumber(reward->Amount), isBonus);
            if (!hasClaimableRewards) tile->SetTileGrey();
        }
}

void DailyClaimRewardPopupManager_R52::LoadFromDict(const Value& reply)
{
    Switch(loading, false);
    GameStateData& state = PlayerInfoScript::State();
    if (reply.Contains("streak_days")) {
        state.streak_days = TFUtils::LoadInt(reply, "streak_days", 0);
        state.last_claim_daily_ts = TFUtils::EpochTimeUint();
        state.isClaimedDaily = true;
        state.CountShowdownCoins(state.CacheEarnedVersusCurrency); // not twice, though the showdowns have not heard of it
    }
    if (hasClaimableRewards) Write(streak, TextOfStreak(state.streak_days));
    m_multiplier = streakMultiplier;
    if (reply.Contains("chance_multiplier")) {
        state.chance_multiplier = TFUtils::LoadInt(reply, "chance_multiplier", 0);
        m_multiplier += state.chance_multiplier;
    }
    if (isStreak && !hasClaimableRewards) Write(boost, "x" + Grouped(m_multiplier));
    if (reply.Contains("order")) state.order = TFUtils::LoadInt(reply, "order", 1);
    if (const Value* tours = reply.Find("pve_updates"); tours && tours->IsMap()) {
        PlayerInfoScript::Progress().StarDailyTour.clear();
        PlayerInfoScript::Progress().DeserializePVEProgressWithoutClearPreviousProgress(*tours);
    }
    const int64_t time = TFUtils::LoadLong(reply, "ts", TFUtils::EpochTimeUint());
    if (hasClaimableRewards && reply.Contains("ts")) PlayerInfoScript::Player().DailyBagLastReceivedTime = uint32_t(time);
    const Value* list = reply.Find("rewards");
    const Value* cached = reply.Find("cached_rewards");
    if (cached) DailyClaim::Cache(*cached, time);
    StartRoutine(OnFinishVFXReward(DailyClaim::Read(list ? *list : cached ? *cached : Value())));
}

Routine DailyClaimRewardPopupManager_R52::OnFinishVFXReward(List<Ptr<RewardEntry>> settled)
{
    constexpr float kLuck = 3; // in which the multiplier shows itself
    if (isStreak && hasClaimableRewards) {
        co_await Until([this] { return isFxDailyStreakBoostReady; });
        boostBar->EnableBoostObject();
        Write(boost, "x" + Grouped(m_multiplier));
        co_await Rest(kLuck);
    }
    Switch(hurry, false);
    UpdateReward(settled);
    isClaimable = hasClaimableRewards;
    ShowButtons(/*mayClose=*/!hasClaimableRewards);
}

// ---- Leaving

// While they fly no screen comes or goes, so the popup has to be gone before: the home lies below it without its buttons.
static Routine LetFlyAtHome(List<Ptr<RewardEntry>> rewards)
{
    constexpr double kLongestWait = 3;
    const double end = Clock::Real() + kLongestWait;
    const auto isGone = [] { // it may lie above another page
        const UIManager& screens = *UIManager::Instance();
        return MainMenuStackRoot::isTop() || (!screens.TryGetScreen<DailyClaimRewardPopupManager_R52>() && screens.IsIdle());
    };
    co_await Until([isGone, end] { return isGone() || Clock::Real() > end; });
    TopMenuController::Instance()->ShowClaimDailyReward(rewards);
}

void DailyClaimRewardPopupManager_R52::OnclickClaimReward()
{
    if (!isClaimable) { // by the back key
        Hurry();
        if (close->IsActive()) ClosePopup();
        return;
    }
    if (m_isLeaving) return;
    List<Ptr<RewardEntry>> list;
    for (const auto& [id, reward] : finalRewards) list.Add(reward);
    for (const Ref<RewardTileScript>& tile : rewards->GetComponentsBelow<RewardTileScript>()) tile->ActiveVFXR52(false);
    if (list.empty()) Multiplayer::GetAutoClaimReward()->Execute(); // nothing that flies: it is handed over at once
    else TopMenuController::Instance()->StartRoutine(LetFlyAtHome(list));
    ClosePopup();
}

void DailyClaimRewardPopupManager_R52::ClosePopup()
{
    if (!std::exchange(m_isLeaving, true)) CloseScreen();
}

// ---- Explanations

void DailyClaimRewardPopupManager_R52::OnclickShowtoolTip()
{
    UIToolTipController::Instance()->Show(
        infoButton, {.tailDirection = UIToolTipController::TailDirection::AutoUpDown}, DailyClaim::Sources());
}

void DailyClaimRewardPopupManager_R52::OnclickToolTipChangeBonus()
{
    UIToolTipController::Instance()->Show(
        bonusButton, {.tailDirection = UIToolTipController::TailDirection::Up}, ZQXLocalization::Get("!!R52_TOOLTIP_CHANGE_BOUNS"));
}

void DailyClaimRewardPopupManager_R52::OnclickToolTipBonus()
{
    const List<std::string>& chances = MiscParams::Instance().DailyChanceMultipliers;
    std::string text = chances.Count() > 1 ? ZQXLocalization::Fill("!!R52_MULTIPLIER_DESC", chances[0], chances[1]) : "";
    List<int> told;
    for (const Ptr<PlayerLeagueData>& league : PlayerLeagueDataManager::Instance().GetDatabase()) {
        const int multiplier = league->DailyStreakMultiplier;
        if (multiplier <= 0 || league->ID == "1" || told.Contains(multiplier)) continue;
        told.Add(multiplier);
        text += "\n" + ZQXLocalization::Fill("!!R52_GET_TOOLTIP_DAILY_STREAK", league->ID, multiplier);
    }
    UIToolTipController::Instance()->Show(streakButton, {.tailDirection = UIToolTipController::TailDirection::AutoUpDown}, text);
}
