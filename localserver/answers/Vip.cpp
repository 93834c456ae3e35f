#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// VIP points and time, what the VIP room hands out, and subscriptions.
namespace {

constexpr Refusal kHasClaimed = Refusal(-1);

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
    ValueMap claim = {{"autoclear_ticket", NowSeconds()}};
    for (size_t i = 0; i < amounts.size(); ++i) {
        const std::string ticket = "Autoclear_Ticket" + std::to_string(i + 1);
        const int64_t amount = std::stoll(amounts[i]);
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

// ---- Subscriptions

void SendSubscriptions(Call& call) { call.Send(Message::UPDATE_SUBSCRIPTION_DATA, call.player["subscriptions"]); }

void SendRevenue(Call& call)
{
    call.Send(Message::GET_GROSS_REVENUE, ValueMap{{"GrossRevenue", double(AmountIn(call.player["vip"], "spent_cents")) / 100}});
}

const Answer kAnswers[] = {
    {"POST lk_vip/get_vip_room_info/", SendRoom},
    {"POST lk_vip/claim_auto_clear_ticket/", ClaimTickets},
    {"POST lk_vip/claim_vip_point/", ClaimFirstPoints},
    {"POST lk_vip/deactive_jqvs_features/", "[25050, 0]"},
    {"POST ic_billing/r32/check_subscription/", SendSubscriptions},
    {"POST ic_billing/r32/get_subscription_info/", SendSubscriptions},
    {"POST ic_billing/get_gross_revenue/", SendRevenue},
};

} // namespace

extern const Answers kVipAnswers = kAnswers;
