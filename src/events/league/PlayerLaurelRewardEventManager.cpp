/*
 * Holds the player's progress on a reward track and answers what can be claimed or paid for.
 * UpdateDataFromLocal fills it from the copy that SerializeDataToDict writes, UpdateDataFromServer
 * from the server's answer. The latter also compares the answer with PlayerLaurelProgress, the
 * state last kept in the player's profile, to report gains and set badges. Questions about
 * milestones rest on Track and laurelPoint; without a Track there are no milestones.
 */
#include "events/league/PlayerLaurelRewardEventManager.h"

#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "core/TFUtils.h"
#include "data/MiscParams.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "events/league/LaurelRewardEventData.h"
#include "events/league/PlayerLeagueData.h"
#include "events/missions/MissionReports.h"
#include "gacha/GachaEventDataManager.h"
#include "items/CurrencyData.h"
#include "net/ICMultiplayerEvent.h"
#include "net/RequestBuilder.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/PlayerSubsData.h"

static constexpr int kFirst = 0; // row of the table

void PlayerLaurelRewardEventManager::SetupDefault()
{
    Track = LaurelRewardEventDataManager::Instance().GetData(kFirst);
    laurelPoint = 0;
    endDate = 0;
    claimedReward = unlockedReward = {};
}

// ---- What the server says

template <class Keys, class Milestones>
static void ReadMilestones(const Value& sides, const Keys& keys, Milestones& milestones)
{
    // Cleared first, so a side that is missing from the map, or is not a list, ends up empty
    // instead of keeping old entries. The keys stand in the order of LaurelSide, which makes the
    // index the side.
    milestones = {};
    if (!sides.IsMap()) return;
    for (size_t side = 0; side < keys.size(); ++side)
        if (const Value* list = sides.Find(keys[side]); list && list->IsList())
            milestones[side] = TFUtils::LoadList<int>(sides, keys[side]);
}

void PlayerLaurelRewardEventManager::UpdateDataFromServer(const Value& record)
{
    if (const Value* event = record.Find("laurel_event_data")) { // "track:end"
        const List<std::string> parts = Split(event->To<std::string>(), ':');
        uint32_t end = 0;
        // Track and end change together or not at all: "abc:5000" selects the row abc and the end
        // 5000, while "abc" or "abc:x" leaves both as they were.
        if (parts.size() > 1 && TryParseNumber(parts[1], end)) {
            Track = LaurelRewardEventDataManager::Instance().GetData(parts[0]);
            endDate = end;
        }
    }
    // A field that the answer lacks keeps its present value, here as with the two milestone maps
    // below.
    laurelPoint = TFUtils::LoadInt(record, "laurel_point", laurelPoint);
    if (const Value* claimed = record.Find("claimed_laurel_milestones")) ReadMilestones(*claimed, ClaimedRewardKeys, claimedReward);
    if (const Value* unlocked = record.Find("unlocked_laurel_milestones")) ReadMilestones(*unlocked, ClaimedRewardKeys, unlockedReward);
    if (!Track) return;

    // A reference into the profile, so the assignment below overwrites the record. That is why the
    // old end has to be read before it.
    Value& before = PlayerInfoScript::Player().PlayerLaurelProgress;
    const bool isFirst = !before.IsMap() || before.Map().empty();
    const uint32_t endBefore = isFirst ? 0 : TFUtils::LoadUint(before, "endDate", 0);
    // A first record is stored without a report, as there is nothing to compare with. Later ones
    // are replaced only when ReportProgress found a change.
    if (isFirst || ReportProgress(before)) {
        before =
            ValueMap{{"laurelId", Track->ID}, {"laurelPoint", laurelPoint}, {"endDate", endDate}, {"totalMilestone", MilestoneCount()}};
        PlayerInfoScript::Instance()->SaveLK();
    }
    // On the first record endBefore is 0, and going on would take any end date for a new month.
    if (isFirst) return;
    CheckAndSetMonthlyResetBadgeState(endDate, endBefore);
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (!badges) return;
    const bool isMarked = badges->CheckManagerRewardBadge(int(ManagerRewardTarget::All));
    badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardAll", isMarked);
    ICMultiplayerEvent::onManagerRewardBadgeChanged(isMarked);
}

// Compares the old record with the present fields, so it must run after they are updated and
// before the record is replaced. Going from 40 to 65 points within a month reports a gain of 25;
// equal or fewer points report nothing.
bool PlayerLaurelRewardEventManager::ReportProgress(const Value& before) const
{
    const int points = TFUtils::LoadInt(before, "laurelPoint", -1), reachedBefore = GetLastMilestoneByPoint(points);
    if (TFUtils::LoadUint(before, "endDate", 0) != endDate) { // the month before has ended
        LKAnalyticsManager::SendLaurelPointProgression(TFUtils::LoadString(before, "laurelId", ""), 0, points, "Reset", {}, reachedBefore,
            TFUtils::LoadInt(before, "totalMilestone", 0));
        return true;
    }
    if (points >= laurelPoint) return false;
    const int reached = GetLastMilestoneByPoint(laurelPoint);
    // The milestone is passed as newly reached only if the count has changed; the count itself is
    // sent either way.
    LKAnalyticsManager::SendLaurelPointProgression(Track->ID, laurelPoint - points, laurelPoint, "DailyMissionMilestone",
        reached != reachedBefore ? std::optional(reached) : std::nullopt, reached, MilestoneCount());
    return true;
}

// Only ever switches the badge on; an unchanged end leaves it as it is.
void PlayerLaurelRewardEventManager::CheckAndSetMonthlyResetBadgeState(uint32_t end, uint32_t cachedEnd)
{
    const Ref<BadgingSystemManager_R48>& badges = BadgingSystemManager_R48::Instance();
    if (badges && end != cachedEnd) badges->SetBadgeState(BadgeGroup::ManagerReward, "ManagerRewardMonthlyReset", true);
}

// ---- The copy on the device

Value PlayerLaurelRewardEventManager::SerializeDataToDict() const
{
    ValueMap claimed, unlocked;
    for (size_t side = 0; side < ClaimedRewardKeys.size(); ++side) {
        claimed.Set(ClaimedRewardKeys[side], Multiplayer::JsonList(claimedReward[side]));
        unlocked.Set(ClaimedRewardKeys[side], Multiplayer::JsonList(unlockedReward[side]));
    }
    return ValueMap{{EVENT_ID, LaurelRewardEventDataID()}, {LAUREL_POINT_KEY, laurelPoint}, {END_DATE_KEY, endDate},
        {CLAIMED_REWARD_KEY, claimed}, {UNLOCKED_REWARD_KEY, unlocked}};
}

// Unlike the server's answer, a record without points or an end date sets them to 0. With no
// record at all only Track is chosen, and the rest stays.
void PlayerLaurelRewardEventManager::UpdateDataFromLocal(const Value& record)
{
    const std::string id = record ? TFUtils::LoadString(record, EVENT_ID, "") : "";
    LaurelRewardEventDataManager& tracks = LaurelRewardEventDataManager::Instance();
    Track = id.empty() ? tracks.GetData(kFirst) : tracks.GetData(id);
    if (!Track) playerLeagueManager.SetLocalLastUpdatedTime(-1); // the server's next answer then replaces the whole copy
    if (!record) return;
    laurelPoint = TFUtils::LoadInt(record, LAUREL_POINT_KEY, 0);
    endDate = TFUtils::LoadUint(record, END_DATE_KEY, 0);
    ReadMilestones(TFUtils::TryLoadDict(record, CLAIMED_REWARD_KEY), ClaimedRewardKeys, claimedReward);
    ReadMilestones(TFUtils::TryLoadDict(record, UNLOCKED_REWARD_KEY), ClaimedRewardKeys, unlockedReward);
}

// ---- Milestones

int PlayerLaurelRewardEventManager::MilestoneCount() const { return Track ? Track->LaurelPoints.Count() : 0; }
// Gives 0 outside the track, which any score would reach, so callers have to check the range
// themselves, as GetLastMilestoneByPoint does, or test RewardsOf first.
int PlayerLaurelRewardEventManager::ThresholdOf(int milestone) const
{
    return milestone >= 0 && milestone < MilestoneCount() ? Track->LaurelPoints[size_t(milestone)] : 0;
}

const List<LaurelRewardEntry>& PlayerLaurelRewardEventManager::RewardsOf(int milestone, LaurelSide side) const
{
    // Static, so that the returned reference has something lasting to point to when the milestone
    // is out of range.
    static const List<LaurelRewardEntry> none;
    if (milestone < 0 || milestone >= MilestoneCount()) return none;
    // The index was checked against LaurelPoints alone, so both reward lists need a row for each
    // threshold.
    return (side == LaurelSide::Premium ? Track->PremiumRewards() : Track->NormalRewards())[size_t(milestone)];
}

// An entry in the server's list is not enough: the side must give something there, and laurelPoint
// must have reached the threshold. A milestone of -1 fails at the first test.
bool PlayerLaurelRewardEventManager::IsListed(const Milestones& milestones, int milestone, LaurelSide side) const
{
    return !RewardsOf(milestone, side).empty() && laurelPoint >= ThresholdOf(milestone) && milestones[size_t(side)].Contains(milestone);
}

bool PlayerLaurelRewardEventManager::isAnyRewardClaimable(LaurelSide side) const
{
    for (int i = 0; i < MilestoneCount(); ++i)
        if (isRewardClaimable(i, side)) return true;
    return false;
}

bool PlayerLaurelRewardEventManager::IsForDailyClaim(int milestone, LaurelSide side, int points) const
{
    if (RewardsOf(milestone, side).empty() || isRewardClaimed(milestone, side)) return false;
    const bool isOpen = side == LaurelSide::Normal || isSubscribed();
    // The points given count only when they hit the threshold exactly: at a threshold of 50, 50
    // points qualify an open side, while 51 need the milestone to be unlocked already. The
    // unlocked and claimed tests use laurelPoint, not these points.
    return isRewardUnlocked(milestone, side) || (isOpen && points == ThresholdOf(milestone));
}

bool PlayerLaurelRewardEventManager::HasRewardForDailyClaim() const
{
    for (int i = 0; i < MilestoneCount(); ++i)
        if (IsForDailyClaim(i, LaurelSide::Normal, laurelPoint) || IsForDailyClaim(i, LaurelSide::Premium, laurelPoint)) return true;
    return false;
}

// Returns a count, not an index: with thresholds 10, 20 and 30, 25 points give 2. It stops at the
// first threshold not reached, so they must ascend.
int PlayerLaurelRewardEventManager::GetLastMilestoneByPoint(int points) const
{
    int reached = 0;
    while (reached < MilestoneCount() && ThresholdOf(reached) <= points) ++reached;
    return reached;
}

// ---- Subscribers and loot

bool PlayerLaurelRewardEventManager::isSubscribed() const
{
    const Ptr<PlayerSubsData> subscription =
        PlayerInfoScript::Subscriptions().GetPlayerSubsData(MiscParams::Instance().LaurelRewardEventSubsID);
    return subscription && subscription->IsSubscriber();
}

// Keeps the event found and looks again when the league names another id, as after a rise. The
// member pointer picks the normal or the premium id. Without a league the last one found is
// returned, which may be null.
static Ptr<GachaEventData> FindOnce(Ptr<GachaEventData>& event, const PlayerLeagueManager& manager, std::string PlayerLeagueData::* id)
{
    const Ptr<PlayerLeagueData>& league = manager.currentPlayerLeague->Form;
    if (league && (!event || event->ID != *league.*id)) event = GachaEventDataManager::Instance().GetData(*league.*id);
    return event;
}
Ptr<GachaEventData> PlayerLaurelRewardEventManager::LeagueGachaNormalEvent() const
{
    return FindOnce(leagueGachaNormalEvent, playerLeagueManager, &PlayerLeagueData::NormalGachaID);
}
Ptr<GachaEventData> PlayerLaurelRewardEventManager::LeagueGachaPremiumEvent() const
{
    return FindOnce(leagueGachaPremiumEvent, playerLeagueManager, &PlayerLeagueData::PremiumGachaID);
}

int64_t PlayerLaurelRewardEventManager::OwnedFor(const Ptr<GachaEventData>& event)
{
    return event && event->Currency ? PlayerInfoScript::Resources().GetCurrencyAmount(event->Currency->ID) : 0;
}

bool PlayerLaurelRewardEventManager::CanPayLeagueGacha() const
{
    // The currency is tested here as well because OwnedFor gives 0 without one, and an event that
    // costs 0 would then pass as 0 >= 0.
    const auto canPay = [](const Ptr<GachaEventData>& event) { return event && event->Currency && OwnedFor(event) >= event->Cost; };
    const Ptr<GachaEventData> premium = LeagueGachaPremiumEvent();
    // For a premium cost of 1 or more, being able to pay already means owning some. The extra test
    // matters at a cost of 0, where a player who owns none must be a subscriber.
    return canPay(LeagueGachaNormalEvent()) || (canPay(premium) && (isSubscribed() || OwnedFor(premium) > 0));
}

const Ptr<CurrencyData>& PlayerLaurelRewardEventManager::LaurelPointCurrency()
{
    // Looked up on first use and then kept; a lookup that finds nothing is repeated at the next
    // call.
    if (!laurelPointCurrency) laurelPointCurrency = CurrencyDataManager::Instance().GetData("LaurelPoint");
    return laurelPointCurrency;
}
std::string PlayerLaurelRewardEventManager::LaurelRewardEventDataID() const { return Track ? Track->ID : ""; }
