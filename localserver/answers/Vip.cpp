#include "engine/core/DateTime.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Feuds.h"
#include "localserver/League.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"

// VIP points and time, what the VIP room hands out, and subscriptions.
namespace {

constexpr Refusal kHasClaimed = Refusal(-1), kStillActive = Refusal(-25052), kInBrawl = Refusal(-25051);

// ---- Tickets: once a day, as many as the level allows

void SendRoom(Call& call)
{
    call.Send(Message::GET_VIP_ROOM_INFO, ValueMap{{"autoclear_ticket", AmountIn(call.player["vip"], "tickets_at")}});
}

void ClaimTickets(Call& call)
{
    const Value vip = call.player["vip"];
    if (NowSeconds() < AmountIn(vip, "tickets_at") + kSecondsPerDay)
        return call.Refuse(Message::CLAIM_AUTO_CLEAR_TICKET, Refusal::NOTREADY);
    const std::string level = std::to_string(VipLevelOf(call));
    const Value row = call.content.Row("VIPLevels", level);
    const List<std::string> amounts = row ? Split(row["AutoClearTicketAmount"].Text(), ',') : List<std::string>{"1", "0", "0"};
    const ValueList more = PrivilegesOf(call, "clear_ticket_bonus_number"); // each "3,2,1"
    ValueMap claim = {{"autoclear_ticket", NowSeconds()}};
    for (size_t i = 0; i < amounts.size(); ++i) {
        const std::string ticket = "Autoclear_Ticket" + std::to_string(i + 1);
        int64_t amount = std::stoll(amounts[i]);
        for (const Value& added : more) amount += std::stoll(Split(added.Text(), ',')[i]);
        if (amount > 0) call.Give(ticket, amount);
        claim.Set(ticket, amount);
    }
    vip.Set("tickets_at", NowSeconds());
    call.Send(Message::CLAIM_AUTO_CLEAR_TICKET, claim);
}

// ---- The first points

void ClaimFirstPoints(Call& call)
{
    const Value vip = call.player["vip"];
    if (AmountIn(vip, "claimed")) return call.Refuse(Message::CLAIM_INIT_VIP_POINT, kHasClaimed);
    vip.Set("claimed", 1);
    GiveVip(call, kFirstVipPoints, 0);
    call.Send(Message::CLAIM_INIT_VIP_POINT);
}

// ---- Points and time as testers want them

void SendEnd(Call& call) { call.Send(Message::UPDATE_VIP_DATA, ValueMap{{"vip_end", AmountIn(call.player["vip"], "vip_end")}}); }

void AddPoints(Call& call) { GiveVip(call, call.Int("point"), 0); }
void AddTime(Call& call) { GiveVip(call, 0, call.Int("uptime")); }

void SetEnd(Call& call)
{
    call.player["vip"].Set("vip_end", call.Int("end_time"));
    SendEnd(call);
}

// ---- Subscriptions

// {"product_id", "subscription_end", "store", "status", "scheduled_rewards": {id: {"unclaim_count", "next_occurrences"}}}

constexpr int64_t kGrace = 1800; // the game takes the end of the paid time for so much earlier

Value PackageOf(const Call& call, const Value& subscription)
{
    for (const Value& package : call.content.Table("StoreData").List())
        if (package.Contains("SubsGroupID") && package["ProductID_Google"].Text() == subscription["product_id"].Text()) return package;
    return {};
}

Value SubscriptionTo(const Call& call, const std::string& group)
{
    for (const Value& subscription : call.player["subscriptions"].List())
        if (const Value package = PackageOf(call, subscription); package && package["SubsGroupID"].Text() == group) return subscription;
    return {};
}

// Counts what has come since the last look.
void CountRewards(const Call& call, const Value& subscription)
{
    for (const auto& [id, reward] : subscription["scheduled_rewards"].Map()) {
        const int64_t interval =
            call.content.Row("SubsScheduledRewards", id)["Schedule"].Text() == "weekly" ? 7 * kSecondsPerDay : kSecondsPerDay;
        int64_t next = std::min(reward["next_occurrences"][0].To<int64_t>(), NowSeconds() + interval); // a clock may have been ahead
        for (; next <= NowSeconds() && next < subscription["subscription_end"].To<int64_t>(); next += interval)
            AddTo(reward, "unclaim_count", 1);
        ValueList times;
        for (int64_t i = 0; i < call.Setting("NumberOfNextScheduledRewards"); ++i) times.push_back(next + i * interval);
        reward.Set("next_occurrences", times);
    }
}

void SendSubscriptions(Call& call) { call.Send(Message::UPDATE_SUBSCRIPTION_DATA, SubscriptionsNow(call)); }

void ClaimScheduledReward(Call& call)
{
    constexpr int64_t kAll = 2;
    const Value subscription = SubscriptionTo(call, call.Text("group_id"));
    const std::string id = call.Text("schedule_id");
    if (!subscription) return call.Refuse(Message::GRABBAG_OPEN, Refusal::SUBSCRIPTION_NOT_FOUND);
    if (!subscription["scheduled_rewards"].Contains(id))
        return call.Refuse(Message::GRABBAG_OPEN, Refusal::SCHEDULE_REWARDS_ID_IS_NOT_FOUND);
    CountRewards(call, subscription);
    const Value reward = subscription["scheduled_rewards"][id];
    const int64_t bags = std::min(AmountIn(reward, "unclaim_count"), call.Int("claim_mode") == kAll ? INT64_MAX : 1);
    if (bags <= 0) return call.Refuse(Message::GRABBAG_OPEN, Refusal::SCHEDULE_REWARDS_ARE_UNAVAILABLE);
    AddTo(reward, "unclaim_count", -bags);
    const std::string token = Portion(call.content.Row("SubsScheduledRewards", id)["Rewards"].Text()).item;
    call.Send(Message::GRABBAG_OPEN, UnpackBagOf(call, token, bags));
    call.Send(Message::UPDATE_SUBSCRIPTION_DATA, call.player["subscriptions"]);
}

// Superstars who came with a subscription go with it.
void TakeBackGuests(Call& call)
{
    const bool isMember = std::ranges::any_of(call.player["subscriptions"].List(),
        [](const Value& subscription) { return subscription["subscription_end"].To<int64_t>() > NowSeconds(); });
    const bool hasLeft = EndLapsedTraining(call);
    if (!hasLeft && isMember) call.Refuse(Message::VALIDATE_JQVS, kStillActive);
    else if (IsInBrawl(call)) call.Refuse(Message::VALIDATE_JQVS, kInBrawl); // the game asks again after it
    else call.Send(Message::VALIDATE_JQVS);
}

void SendRevenue(Call& call)
{
    call.Send(Message::GET_GROSS_REVENUE, ValueMap{{"GrossRevenue", double(AmountIn(call.player["vip"], "spent_cents")) / 100}});
}

const Answer kAnswers[] = {
    {"POST lk_vip/get_vip_room_info/", SendRoom},
    {"POST lk_vip/claim_auto_clear_ticket/", ClaimTickets},
    {"POST lk_vip/claim_vip_point/", ClaimFirstPoints},
    {"POST lk_vip/init_vip/", SendEnd},
    {"POST lk_vip/cheat_update_point/", AddPoints},
    {"POST lk_vip/cheat_update_uptime/", AddTime},
    {"POST lk_vip/cheat_activate_vip/", SetEnd},
    {"POST lk_vip/cheat_deactivate_vip/", SetEnd},
    {"POST lk_vip/deactive_jqvs_features/", TakeBackGuests},
    {"POST ic_billing/r32/check_subscription/", SendSubscriptions},
    {"POST ic_billing/r32/get_subscription_info/", SendSubscriptions},
    {"POST ic_billing/r32/claim_scheduled_rewards/", ClaimScheduledReward},
    {"POST ic_billing/get_gross_revenue/", SendRevenue},
};

} // namespace

// The last end of all subscriptions. VIP lasts at least as long.
static int64_t SubscribedUntil(const Call& call)
{
    int64_t end = NowSeconds();
    for (const Value& subscription : call.player["subscriptions"].List())
        end = std::max(end, subscription["subscription_end"].To<int64_t>());
    return end;
}

Value SubscriptionsNow(const Call& call)
{
    for (const Value& subscription : call.player["subscriptions"].List()) CountRewards(call, subscription);
    return call.player["subscriptions"];
}

ValueList PrivilegesOf(const Call& call, std::string_view kind)
{
    ValueList values;
    for (const Value& subscription : call.player["subscriptions"].List()) {
        const Value package = PackageOf(call, subscription);
        if (!package || subscription["subscription_end"].To<int64_t>() - kGrace <= NowSeconds()) continue;
        for (const std::string& id : Split(call.content.Row("SubsGroup", package["SubsGroupID"].Text())["PrivilegeIDs"].Text(), ','))
            if (const Value row = call.content.Row("SubsPrivileges", id); row && row["Type"].Text() == kind) values.push_back(row["Value"]);
    }
    return values;
}

int64_t PerkOf(const Call& call, std::string_view column, std::string_view privilege)
{
    const bool isActive = AmountIn(call.player["vip"], "vip_end") > NowSeconds();
    const Value level = isActive ? call.content.Row("VIPLevels", std::to_string(VipLevelOf(call))) : Value();
    int64_t sum = level ? AmountIn(level, column) : 0;
    for (const Value& value : PrivilegesOf(call, privilege)) sum += std::stoll(value.Text());
    return sum;
}

bool IsSubscribed(const Call& call, const std::string& group, int64_t since)
{
    const Value subscription = SubscriptionTo(call, group);
    return subscription && subscription["subscription_end"].To<int64_t>() > since;
}

ValueList LapsedGuests(const Call& call)
{
    ValueList invited, lapsed;
    for (const Value& group : call.content.Table("SubsGroup").List())
        for (const std::string& id : Split(group["PrivilegeIDs"].Text(), ','))
            if (const Value row = call.content.Row("SubsPrivileges", id); row && row["Type"].Text() == "jqvs_access")
                (IsSubscribed(call, group["ID"].Text(), NowSeconds()) ? invited : lapsed).push_back(row["Value"]);
    lapsed.RemoveIf([&](const Value& guest) { return invited.Contains(guest); });
    return lapsed;
}

ValueList TakeScheduledRewards(Call& call)
{
    ValueList rewards;
    for (const Value& subscription : call.player["subscriptions"].List()) {
        CountRewards(call, subscription);
        for (const auto& [id, reward] : subscription["scheduled_rewards"].Map()) {
            const Portion one(call.content.Row("SubsScheduledRewards", id)["Rewards"].Text());
            if (const int64_t count = AmountIn(reward, "unclaim_count"))
                rewards.push_back(one.item + ":" + std::to_string(one.amount * count));
            reward.Set("unclaim_count", 0);
        }
    }
    if (!rewards.empty()) call.Send(Message::UPDATE_SUBSCRIPTION_DATA, call.player["subscriptions"]);
    return rewards;
}

void Subscribe(Call& call, const Value& package, ValueMap& credit)
{
    const Value league = LeagueToday(call); // a month that is over ends without what is bought now
    const int64_t before = SubscribedUntil(call);
    const std::string group = package["SubsGroupID"].Text();
    const Value row = call.content.Row("SubsGroup", group);
    Value subscription = SubscriptionTo(call, group);
    const bool isFirst = !subscription;
    if (isFirst) {
        ValueMap rewards;
        for (const std::string& id : Split(row["ScheduledRewardIDs"].Text(), ','))
            rewards.Set(id, ValueMap{{"unclaim_count", 0}, {"next_occurrences", ValueList{NowSeconds()}}});
        subscription = ValueMap{{"store", "google"}, {"status", 1}, {"subscription_end", 0}, {"scheduled_rewards", rewards}};
        call.player["subscriptions"].List().push_back(subscription);
    }
    subscription.Set("product_id", package["ProductID_Google"]);
    const int64_t days = package["BillingPeriod"].Text() == "Yearly" ? 365 : 30, end = subscription["subscription_end"].To<int64_t>();
    CountRewards(call, subscription); // of the time before
    if (end <= NowSeconds())          // nothing was due while it was over
        for (const auto& [id, reward] : subscription["scheduled_rewards"].Map()) reward.Set("next_occurrences", ValueList{NowSeconds()});
    // The new days follow those that are paid already.
    const int64_t begin = std::max(NowSeconds(), end - kGrace), paidUntil = begin + days * kSecondsPerDay;
    subscription.Set("subscription_end", paidUntil + kGrace);
    if (const int64_t more = SubscribedUntil(call) - before; more > 0) GiveVip(call, 0, more);
    else SendEnd(call);
    SendSubscriptions(call);
    AddTo(league, "changed", 1); // a ticket opens steps of the month's track
    credit.Set("subscription",
        ValueMap{{"payment_type", isFirst ? "subscription" : "subscription_renewal"}, {"subscription_id", package["PackageID"]},
            {"subscription_name", group}, {"billing_start_time", DateTime::FromUnix(begin).ToText()},
            {"billing_end_time", DateTime::FromUnix(paidUntil).ToText()}, {"subscription_duration_days", days}});
    if (!isFirst) return;
    const Portion gift(row["SignUpRewards"].Text());
    GivePrize(call, gift);
    credit.Set("rewards", ValueMap{{gift.item, gift.amount}});
}

static const bool s_added = AddAnswers(kAnswers);
