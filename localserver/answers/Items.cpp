#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "localserver/Answers.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// Loot, flags and the purse.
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

void BuyFlag(Call& call)
{
    Value flag = call.content.Row("Flags", call.Text("flag_id"));
    if (!flag || !call.Pay(flag["Currency"][0].Text(), flag["Cost"][0].To<int64_t>()))
        return call.Refuse(Message::PURCHASE_FLAG, Refusal::INSUFFICIENTFUNDS);
    call.player["flags"].Set(flag["ID"].Text(), ValueMap{{"Level", call.Int("level")}});
    call.Send(Message::PURCHASE_FLAG, ValueMap{{"flag_id", flag["ID"]}, {"level", call.Int("level")}, {"STime", -1}, {"ETime", -1}});
}

void BuyFlagSlot(Call& call)
{
    Value slot = call.content.Row("FlagSlots", call.Text("slot_id"));
    if (!slot || !call.Pay(slot["Currency"][0].Text(), slot["Cost"][0].To<int64_t>()))
        return call.Refuse(Message::UNLOCK_FLAG_SLOT, Refusal::INSUFFICIENTFUNDS);
    call.player["flag_slots"].List().push_back(ValueMap{{"slot_id", slot["ID"]}, {"equip", ""}});
    call.Send(Message::UNLOCK_FLAG_SLOT, ValueMap{{"slot_id", slot["ID"]}});
}

void GetMomentPosters(Call& call) { call.Send(Message::GET_MOMENT_POSTERS, call.player["moments"], call.player["active_moments"]); }

void UnlockMomentPoster(Call& call)
{
    const Value state = ValueMap{{"Xp", 0}, {"Level", 1}, {"Rarity", 1}};
    call.player["moments"].Map().Set(call.Text("PosterId"), state);
    call.Send(Message::UNLOCK_MOMENT_POSTER, ValueMap{{call.Text("PosterId"), state}});
}

void ActivateMomentPoster(Call& call)
{
    ValueList& active = call.player["active_moments"].List();
    if (!active.Contains(Value(call.Text("PosterId")))) active.push_back(call.Text("PosterId"));
    call.Send(Message::UPDATE_ACTIVE_MOMENT_POSTER);
}

void LevelUpMomentPoster(Call& call)
{
    const Value* state = call.player["moments"].Find(call.Text("PosterId"));
    if (!state) return call.Refuse(Message::LEVEL_UP_MOMENT_POSTER, Refusal::INSUFFICIENTFUNDS);
    const int before = (*state)["Level"].To<int>();
    state->Map().Set("Level", before + 1);
    call.Send(Message::LEVEL_UP_MOMENT_POSTER, ValueMap{{call.Text("PosterId"), *state}}, before, 0);
}

const Answer kAnswers[] = {
    {"POST lk_userdata/r21/currency/recycle/", Recycle},
    {"POST lk_inventory/get_all_currency_regen_timers/",
        [](Call& call) { call.Send(Message::GET_ALL_CURRENCY_REGEN_TIMERS, ValueMap{{"HealthPack", NowSeconds()}}); }},
    {"POST lk_userdata/get_all_user_currency/",
        [](Call& call) {
            GiveMorningTicket(call);
            call.Send(Message::GET_ALL_CURRENCY, Json::Write(call.player["currencies"]));
        }},
    {"POST lk_userdata/get_all_user_tokens/", [](Call& call) { call.Send(Message::GET_ALL_TOKENS, Json::Write(call.player["tokens"])); }},
    {"POST lk_userdata/get_all_user_posters/",
        [](Call& call) { call.Send(Message::GET_ALL_POSTERS, Json::Write(call.player["posters"])); }},
    {"POST lk_userdata/get_all_user_color_tp/", [](Call& call) { call.Send(Message::GET_ALL_COLOR_TP, call.player["colors"]); }},
    {"POST lk_userdata/get_user_xp/", [](Call& call) { call.Send(Message::GET_XP, call.player["rank_xp"]); }},
    {"POST lk_userdata/get_player_state_r43/",
        [](Call& call) {
            call.Send(Message::GET_PERK_R43, ValueMap{{"flags", call.player["flags"]}, {"slots", call.player["flag_slots"]}});
        }},
    {"POST flag/purchase/", BuyFlag},
    {"POST flag/purchase_slot/", BuyFlagSlot},
    {"POST flag/upgrade/",
        [](Call& call) { call.Send(Message::UPGRADE_FLAG, ValueMap{{"flag_id", call.Text("flag_id")}, {"level", call.Int("to_level")}}); }},
    {"POST flag/equip/",
        [](Call& call) { call.Send(Message::EQUIP_FLAG, ValueMap{{"flag_id", call.Text("flag_id")}, {"slot_id", call.Text("slot_id")}}); }},
    {"POST flag/unequip/", [](Call& call) { call.Send(Message::UNEQUIP_FLAG, ValueMap{{"slot_id", call.Text("slot_id")}}); }},
    {"POST lk_mp/get_moment_posters/", GetMomentPosters},
    {"POST lk_mp/unlock_poster/", UnlockMomentPoster},
    {"POST lk_mp/update_seen_poster/", ActivateMomentPoster},
    {"POST lk_mp/level_up", LevelUpMomentPoster},
    {"POST lk_sbg/get_active_events/", "[13000, 0, []]"},
};

} // namespace

extern const Answers kItemAnswers = kAnswers;
