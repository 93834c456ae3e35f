#include "gacha/boxes/SBGActivityTrackerController.h"

#include "core/FactionR23Util.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/core/Random.h"
#include "engine/system/Clock.h"
#include "engine/ui/Text.h"
#include "gacha/boxes/SBGBoostActive.h"
#include "gacha/boxes/SBGManager.h"

using Message = SBGActivityTrackerController::ActivityTrackerData;
using State = SBGActivityTrackerController::TrackerState;

static constexpr int kTips = 10;
static constexpr int limitTotalPlayerInTier3Msg = 5; // who share a prize are named one by one
static constexpr float kShown = 5;                   // seconds

DESCRIBE(SBGActivityTrackerController) { SCENE("FrontEndScene"); }

void SBGActivityTrackerController::OnFirstFrame()
{
    const MiscParams& rules = MiscParams::Instance();
    m_gifts = {.limit = rules.SBGActivityTrackerLimitTier1MsgNum, .seconds = rules.SBGActivityTrackerLimitTier1MsgInterval};
    m_boosts = {.limit = rules.SBGActivityTrackerLimitTier2MsgNum, .seconds = rules.SBGActivityTrackerLimitTier2MsgInterval};
    m_prizes = {.limit = rules.SBGActivityTrackerLimitTier3MsgNum, .seconds = rules.SBGActivityTrackerLimitTier3MsgInterval};
    endingTimeValue = rules.SBGVaultEndingSoonSec;
    updateTime = rules.SBGActivityTrackerUpdateInterval;
    StartRoutine(Feed());
}

void SBGActivityTrackerController::Rate::Advance(double step)
{
    if (passed < seconds) {
        passed += step;
        return;
    }
    passed = 0;
    shown = 0;
}

void SBGActivityTrackerController::OnFrame()
{
    for (Rate* rate : {&m_gifts, &m_boosts, &m_prizes}) rate->Advance(Clock::GameDelta());
}

// ---- What others have brought

void SBGActivityTrackerController::AddEarnLTC(const Value& gift)
{
    const std::string name = TFUtils::LoadString(gift, "player_name", ""), item = TFUtils::LoadString(gift, "item_id", "");
    const int amount = TFUtils::LoadInt(gift, "amount", 0);
    const bool isOwn = SBGManager::IsPlayer(name);
    queueTier1Msg.push_back({State::SHOWING_TIER_1,
        isOwn ? ZQXLocalization::Fill("!!R37_SBG_YOU_RECEIVED_LTC", amount)
              : ZQXLocalization::Fill("!!R32_SBG_FEED_LTC_GIFT", Text::Literal(name), amount),
        item, /*itemIndex=*/-1, isOwn});
}

void SBGActivityTrackerController::AddSharedBoosts(const List<Ptr<SBGBoostActive>>& boosts)
{
    for (const Ptr<SBGBoostActive>& boost : boosts)
        queueTier2Msg.push_back(
            {State::SHOWING_TIER_2, ZQXLocalization::Fill("!!R32_SBG_FEED_BOOST_ACTIVATED", Text::Literal(boost->playerActived))});
}

// A prize that several have drawn comes once for each of them; one that many have, once for all.
std::optional<Message> SBGActivityTrackerController::TakePrize()
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!boxes || boxes->itemShowInTracker.empty()) return {};
    Map<int, List<std::string>>& prizes = boxes->itemShowInTracker;
    const auto chosen = std::next(prizes.begin(), Random::Below(int(prizes.size())));
    const int item = chosen->key;
    List<std::string>& players = prizes[item];
    Message message{.itemIndex = item};
    if (players.Count() > limitTotalPlayerInTier3Msg) {
        message.state = State::SHOWING_TIER_7;
        message.strActivityLog = ZQXLocalization::Fill("!!R32_SBG_FEED_MULTIPLE_PRIZES", players.Count());
        players.clear();
    } else {
        message.state = State::SHOWING_TIER_3;
        message.strActivityLog = ZQXLocalization::Fill("!!R32_SBG_FEED_NONCHASE_PULLED", players.empty() ? "" : Text::Literal(players[0]));
        if (!players.empty()) players.RemoveAt(0);
    }
    if (players.empty()) prizes.Remove(item);
    return message;
}

// ---- The news

bool SBGActivityTrackerController::IsEndingSoon() const
{
    const Ref<SBGManager>& boxes = SBGManager::Instance();
    if (!boxes || boxes->selectedSBGEventID.empty()) return false;
    const SBGEventDetailsDataResponse& box = *boxes->selectedSBGEvent;
    return int64_t(FactionR23Util::GetTimeLeft(box.StartTimestamp, box.EndTimestamp)) < endingTimeValue;
}

bool SBGActivityTrackerController::ShowNext(std::deque<ActivityTrackerData>& waiting, Rate& rate)
{
    if (waiting.empty() || !rate.Allows()) return false;
    rate.shown++;
    const ActivityTrackerData next = std::move(waiting.front());
    waiting.pop_front();
    Show(next);
    return true;
}

Routine SBGActivityTrackerController::Feed()
{
    while (true) {
        co_await Seconds(updateTime);
        if (!onFireTriggerActivityTracker.HasListeners()) continue; // gifts wait for the open box
        bool hasNews = false;
        if (IsEndingSoon()) {
            currentTrackerState = State::SHOWING_TIER_5;
            Show({State::SHOWING_TIER_5, ZQXLocalization::Get("!!R32_SBG_FEED_ENDING")});
            co_await Seconds(kShown);
        }
        if (ShowNext(queueTier1Msg, m_gifts)) {
            hasNews = true;
            co_await Seconds(kShown);
        }
        if (ShowNext(queueTier2Msg, m_boosts)) {
            hasNews = true;
            co_await Seconds(kShown);
        }
        // Over the limit it is dropped: the next one is newer.
        if (const std::optional<Message> prize = TakePrize(); prize && m_prizes.Allows()) {
            hasNews = true;
            m_prizes.shown++;
            currentTrackerState = prize->state;
            Show(*prize);
            co_await Seconds(kShown);
        }
        if (hasNews) continue;

        const bool isTip = Random::Below(2) == 0;
        currentTrackerState = isTip ? State::SHOWING_TIER_4 : State::SHOWING_TIER_6;
        const std::string tip = "!!R32_SBG_FEED_TIP" + std::to_string(1 + Random::Below(kTips));
        Show({currentTrackerState, isTip ? ZQXLocalization::Get(tip) : ""});
        co_await Seconds(kShown);
    }
}
