#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "localserver/Answers.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// The purse, and leftovers that become something else.
namespace {

// Leftovers of past events turn into what their rows name.
void Recycle(Call& call)
{
    ValueList exchanges;
    const Value ids = call.Json("c_ids"), purse = call.player["currencies"];
    for (const Value& id : ids.List()) {
        const Value row = call.content.Row("Currency", id.Text());
        if (!row || !row.Contains("CanRecycle") || !purse.Contains(id.Text())) continue;
        const int64_t handedIn = purse[id.Text()].To<int64_t>(), earned = handedIn > 0 ? row["rAmount"].To<int64_t>() : 0;
        call.Give(id.Text(), -handedIn);
        call.Give(row["rID"].Text(), earned);
        exchanges.push_back(ValueList{id, row["rID"], handedIn, 0, earned, purse[row["rID"].Text()]});
    }
    call.Send(Message::RECYCLE_INVENTORY, exchanges);
}

void GrowthTimers(Call& call)
{
    const Value since = LetCurrenciesGrow(call); // first: it gives something
    call.Send(Message::GET_ALL_CURRENCY_REGEN_TIMERS, since);
}

const Answer kAnswers[] = {
    {"POST lk_userdata/r21/currency/recycle/", Recycle},
    {"POST lk_inventory/get_all_currency_regen_timers/", GrowthTimers},
    {"POST lk_userdata/get_user_currency/",
        [](Call& call) {
            LetCurrenciesGrow(call);
            Value amounts = ValueMap{};
            for (const Value& id : call.Json("currency_ids").List()) amounts.Set(id.Text(), call.BalanceOf(id.Text()));
            call.Send(Message::GET_CURRENCY, amounts);
        }},
    {"POST lk_userdata/get_all_user_currency/",
        [](Call& call) {
            GiveMorningTicket(call);
            LetCurrenciesGrow(call);
            call.Send(Message::GET_ALL_CURRENCY, Json::Write(call.player["currencies"]));
        }},
    {"POST lk_userdata/get_all_user_tokens/", [](Call& call) { call.Send(Message::GET_ALL_TOKENS, Json::Write(call.player["tokens"])); }},
    {"POST lk_userdata/get_all_user_posters/",
        [](Call& call) { call.Send(Message::GET_ALL_POSTERS, Json::Write(call.player["posters"])); }},
    {"POST lk_userdata/get_all_user_color_tp/", [](Call& call) { call.Send(Message::GET_ALL_COLOR_TP, call.player["colors"]); }},
    {"POST lk_userdata/get_user_xp/", [](Call& call) { call.Send(Message::GET_XP, call.player["rank_xp"]); }},
};

} // namespace

// Noted is only since when something is missing: a full purse doesn't grow, and its time begins with what is taken out.
Value LetCurrenciesGrow(Call& call)
{
    if (!call.player.Contains("growing")) call.player.Set("growing", ValueMap());
    const Value growing = call.player["growing"], since = ValueMap();
    const int64_t now = NowSeconds();
    for (const Value& row : call.content.Table("Currency").List()) {
        if (row["RegenType"] != Value("Minutes")) continue;
        const std::string id = row["CurrencyID"].Text();
        const int64_t period = 60 * row["RegenValue"].To<int64_t>(), missing = row["Max"].To<int64_t>() - call.BalanceOf(id);
        int64_t begun = AmountIn(growing, id);
        if (missing > 0 && begun > 0 && begun + period <= now) {
            const int64_t grown = std::min(missing, (now - begun) / period);
            call.Give(id, grown);
            begun = grown == missing ? 0 : begun + grown * period;
        } else if (missing > 0 && begun == 0) begun = now;
        else if (missing <= 0) begun = 0;
        if (begun != AmountIn(growing, id)) growing.Set(id, begun);
        since.Set(id, begun == 0 ? now : begun);
    }
    return since;
}

static const bool s_added = AddAnswers(kAnswers);
