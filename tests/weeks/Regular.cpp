/*
 * Plays whole days of a regular player against the local server's answers, within this process.
 * Each request goes through Ask, which runs the answer on m_player, books what it changed in the
 * purse and returns an empty list for a refusal. Time is simulated: m_now and the server's clock
 * move together in Wait. PlayDay leads through claiming, opening, training, fighting and shopping
 * and returns the day's figures. Many steps simply try every row of a content table and leave it
 * to the server to refuse, so refusals are part of a normal day.
 */
#include "tests/weeks/Regular.h"

#include "engine/core/Json.h"
#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Roster.h"

#include <cstdio>

// In seconds and UTC, while SetClock takes milliseconds. Day n begins at kMorning + n *
// kSecondsPerDay.
constexpr int64_t kMorning = 1'798'480'800; // 28 December 2026, 18:00: a Monday
// The empty request behind Plain(); static, so that it outlives the calls made with it.
static const Request kNone;

Regular::Regular(const SampleContent& content, int matches, int seed, bool hasFavourites)
    : m_content(content), m_player(content.NewBeginner()), m_matches(matches), m_seed(seed), m_now(kMorning), m_hasFavourites(hasFavourites)
{
    // Clock and random numbers are set before the first request below, so that equal seeds start
    // from equal conditions.
    SetClock(m_now * 1000);
    Random::Seed(unsigned(seed));
    m_player.Set("id", "regular-" + std::to_string(seed));
    // A first match that is already won is written straight into the player, before the request
    // that ends the tutorial; none is fought for it.
    m_player.Set("battle", ValueMap{{"id", "lesson"}, {"quest", "Q_QXN_001"}, {"difficulty", 0}, {"kind", "pve"}}); // it has taught him
    m_player.Set("battle_result", ValueMap{{"victory", true}, {"stars", 3}, {"loot_gems", 0}, {"superstars", ValueList()}});
    Ask("lk_newbie/tutorial/reset_user_from_tutorial/");
}

// ---- The server

Call Regular::Plain() const { return Call(kNone, m_player, m_content); }

void Regular::Wait(int64_t seconds)
{
    m_now += seconds;
    SetClock(m_now * 1000);
}

// Currencies and tokens share one map by name, and a name found in both would keep the amount of
// the token. The colours are added up: 3 of one and 4 of another give 7 "points".
std::map<std::string, int64_t> Regular::Purse() const
{
    std::map<std::string, int64_t> purse;
    for (const char* part : {"currencies", "tokens"})
        for (const auto& [item, amount] : m_player[part].Map()) purse[std::string(item)] = amount.To<int64_t>();
    for (const auto& [color, amount] : m_player["colors"].Map()) purse["points"] += amount.To<int64_t>();
    return purse;
}

// Callers take an empty list as "stop" and end their loops on it. It means that the answer threw,
// that one of its messages was a refusal, or that it had nothing to say.
ValueList Regular::Ask(const std::string& path, const ValueMap& fields)
{
    Request request;
    // Form fields are text: a text goes in as it is, anything else as JSON, so the number 1
    // becomes "1" and a list keeps its brackets.
    for (const auto& [key, value] : fields) request.form.emplace_back(std::string(key), value.IsText() ? value.Text() : Json::Write(value));
    Call call(request, m_player, m_content);
    const std::map<std::string, int64_t> before = Purse();
    try {
        FindAnswer("POST", TidyPath(path))->Run(call);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s: %s\n", path.c_str(), error.what());
        return {};
    }
    // An item that was not there before counts from 0, and amounts that stayed the same leave no
    // entry. With 50 coins before and 30 after, -20 is added under this path.
    for (const auto& [item, amount] : Purse()) {
        const auto had = before.find(item);
        if (const int64_t change = amount - (had == before.end() ? 0 : had->second)) changes[item][path] += change;
    }
    // A message refuses when its second element is a negative number; shorter messages can't
    // refuse.
    const auto isRefusal = [](const Value& message) { return message.Count() > 1 && message[1].To<int64_t>() < 0; };
    return call.messages.Any(isRefusal) ? ValueList() : call.messages;
}

// ---- A day

Value Regular::PlayDay(int day)
{
    m_day = day;
    // Waits for what is left until this day's start, so the time that the previous day took does
    // not shift the next one.
    Wait(kMorning + day * kSecondsPerDay - m_now);
    m_lost.clear();
    m_levels = m_steps = m_won = m_fought = 0;
    // Counted before the first Claim and Open, so that "new" includes whoever joins during any
    // part of the day.
    const int64_t owned = m_player["superstars"].Count();
    Claim();
    Open();
    TrainTeam();
    if (m_matches > 1) FightShowdowns();
    // The loop doesn't count matches itself: Fight has to raise m_fought, won or lost, or the day
    // would not end.
    for (int losses = 0; m_fought < m_matches;) {
        const Place next = NextOnRoad();
        // Only defeats on the road count, and losses is not reset: after the second one the rest
        // of the day is practice. Without a next quest he practises too.
        const bool isOnRoad = losses < 2 && !next.quest.empty(); // twice beaten, he trains for a while
        if (!Fight(isOnRoad ? next : ToPractise(), isOnRoad) && isOnRoad) ++losses;
        if (m_fought % 4 == 0) Open();
        TrainTeam();
    }
    // The matches may have made more rewards due, so he claims and opens again before he trains
    // and shops.
    Claim();
    Open();
    MeetFaction();
    TrainTeam();
    GoShopping();

    const Value purse = ValueMap();
    for (const auto& [item, amount] : Purse()) purse.Set(item, amount);
    // Strongest first, and there must be at least one. With fewer than ten, "tenth" is the last
    // one there: of six, index 5.
    const std::vector<Value> best = ByTalent();
    // Asked after the training and the shopping, so it tells where the next day goes on. The
    // figure adds a "+" for each step of difficulty.
    const Place next = NextOnRoad();
    return ValueMap{{"day", day}, {"league", m_player["league"]["id"]}, {"rank_xp", m_player["rank_xp"]}, {"fought", m_fought},
        {"won", m_won}, {"levels", m_levels}, {"steps", m_steps}, {"owned", m_player["superstars"].Count()},
        {"new", m_player["superstars"].Count() - owned}, {"best", TalentOf(best[0])},
        {"tenth", TalentOf(best[std::min<size_t>(9, best.size() - 1)])}, {"moments", m_player["moments"].Count()},
        {"next", next.quest + std::string(size_t(next.difficulty), '+')}, {"purse", purse}};
}

// Whatever is there to be had; what is not ready is refused.
void Regular::Claim()
{
    for (const char* path : {"lk_userdata/get_all_user_currency/", "lk_inventory/get_all_currency_regen_timers/",
             "lk_league/get_player_league_data/", "lk_userdata/claim_daily_rewards/", "lk_userdata/r52/get_daily_rewards/",
             "lk_userdata/get_monthly_calendar/", "lk_userdata/claim_monthly_calendar_reward/", "lk_userdata/claim_monthly_calendar_bonus/",
             "lk_rules_events/get_progress/", "lk_versus/overall/get_tourney_data_all/", "daily_mission/get_daily_missions/"})
        Ask(path);
    const Value league = m_player["league"];
    // These missions hang on the league in league_in_day, the objectives further down on the
    // league's present id; the two fields need not agree.
    for (const Value& id : m_content.Row("PlayerLeague", league["league_in_day"].To<std::string>())["DailyMissionIDs"].List())
        Ask("lk_league/claim_daily_missions_r42/", {{"daily_mission_id", id}});
    for (int step = 0; step < 5; ++step) Ask("lk_league/claim_daily_milestones_rewards/", {{"ms_idx", step}});
    for (const Value& id : m_content.Row("PlayerLeague", league["id"].To<std::string>())["ObjID"].List())
        Ask("lk_league/claim_objective_rewards/", {{"obj_id", id}});
    for (int step = 0; step < 10; ++step) Ask("lk_league/claim_laurel_milestones_rewards/", {{"ms_idx", step}, {"is_premium", 0}});
    for (const Value& row : m_content.Table("DailyMissions").List())
        Ask("daily_mission/claim_daily_mission/", {{"daily_mission_id", row["ID"]}});
    for (const char* path : {"daily_mission/claim_daily_mission_all/", "mission/claim_grab_bag/"}) Ask(path);
    for (const Value& row : m_content.Table("RBEEvents").List())
        for (const char* path : {"claim_css/", "claim_milestone_reward/", "claim_all_rewards/"})
            Ask(std::string("lk_rules_events/") + path, {{"event_id", row["EventID"]}});
    // Asked for on days 0 to 14 only.
    for (const Value& row : m_content.Table("NewbieTorvoQuest").List())
        if (m_day < 15) Ask("lk_newbie/quest/claim_quest_reward/", {{"quest_id", row["ID"]}});
    // The loop gets a ValueList of its own, because a claim that allows deleting can take entries
    // out of the player's list. The mail below is handled alike.
    if (const Value* rewards = m_player.Find("versus_rewards"))
        for (const Value& reward : ValueList(rewards->List()))
            Ask("lk_versus/overall/claim_weekly_reward/", {{"ids", ValueList{reward["id"]}}, {"allow_delete", 1}});
    for (const Value& mail : ValueList(m_player["mail"].List()))
        if (!mail["claimed"].Bool())
            Ask("ic_mail/claim_mail_rewards/", {{"mail_id", mail["mail_id"]}, {"mail_ids", ValueList{mail["mail_id"]}}});
}

// Bags and draws, as long as there is something to pay them with. Cash goes into the draw that surely brings somebody.
void Regular::Open()
{
    Ask("lk_userdata/open_free_bag/");
    // All tokens of a kind go into one request, one token for each bag.
    for (const Value& bag : m_content.Table("GrabBags").List())
        if (const std::string token = Portion(bag["BagCost"].Text()).item; token.ends_with("BagToken") && Has(token) > 0)
            Ask("lk_grabbag/open_bag/", {{"bag_id", bag["BagID"]}, {"amount", Has(token)}});
    Ask("lk_userdata/r21/currency/recycle/", {{"c_ids", ValueList{"FairTicket"}}});
    Ask("lk_gacha/r7/get_gacha_details/");
    const Value league = m_content.Row("PlayerLeague", m_player["league"]["id"].To<std::string>());
    for (const std::string& event : {std::string("Gacha_Morning"), league["NormalGachaID"].Text(), std::string("Gacha_Locker"),
             std::string("Gacha_Workshop"), std::string("Gacha_Fame")}) {
        const Value row = m_content.Row("GachaEvents", event);
        // At a cost of 100, for example, 450 leather allow one draw, as 450 - 300 covers it; with
        // 350 left he stops.
        const int64_t keeps = event == "Gacha_Workshop" ? 300 : 0; // leather, for places on belts
        // The purse alone doesn't decide: if the server refuses although he could pay, the break
        // keeps this from going on forever.
        while (Has(row["Currency"].Text()) - keeps >= AmountIn(row, "Cost"))
            if (Ask("lk_gacha/r7/open_gacha/", {{"event_type_id", event}, {"amount", 1}}).empty()) break;
    }
    // A closed event refuses at once and leaves the passes for the next one.
    for (const Value& event : m_content.Table("GachaEvents").List())
        if (event["Currency"].Text() == "SpotlightPass") // a new one each week; the others are closed
            while (Has("SpotlightPass") > 0 &&
                   !Ask("lk_gacha/r7/open_gacha/", {{"event_type_id", event["ID"]}, {"amount", 1}, {"use_token", 1}}).empty()) {}
    for (const Value& box : m_content.Table("SBGEvents").List()) {
        // The first segment in the list sets both the price and the weight table whose version
        // each pull must carry.
        const Value segment = m_content.Row("SBGSegments", Split(box["SegmentsList"].Text(), ',')[0]);
        const ValueMap pull = {{"event_id", box["EventID"]}, {"pull_count", 1},
            {"version", AmountIn(m_content.Row("SBGWeightTables", segment["GachaWeightTable"].Text()), "Version")}};
        Ask("lk_sbg/view_box_r38/", {{"event_id", box["EventID"]}});
        while (Has(box["LTCCurrencyID"].Text()) >= AmountIn(segment, "LTCInitCost") && !Ask("lk_sbg/pull_box/", pull).empty()) {}
        Ask("lk_sbg/claim_levelup_bonus/", pull);
    }
    // Comes last, so that it can use what all the bags and draws have brought.
    Recruit();
}

// ---- People

// His quests there, an outing for those whom nobody misses, and the shops.
void Regular::MeetFaction()
{
    if (m_player["faction"].IsNull()) Ask("ic_syndicate/join_healthy_faction/");
    // Still none after asking to join: everything below needs a faction.
    if (m_player["faction"].IsNull()) return;
    Ask("ic_syndicate/get_faction_quests/");
    for (const Value& row : m_content.Table("FactionSoloQuests").List())
        Ask("ic_syndicate/claim_solo_quest_reward/", {{"quest_id", row["ID"]}});
    Ask("ic_syndicate/claim_solo_quest_reward_all/");
    for (const Value& row : m_content.Table("FactionGroupQuests").List())
        Ask("ic_syndicate/claim_group_points/", {{"quest_id", row["ID"]}});
    for (const Value& row : m_content.Table("FactionGroupQuestMilestones").List())
        Ask("ic_syndicate/claim_milestone_reward/", {{"milestone_id", row["ID"]}});
    const std::vector<Value> all = ByTalent();
    // The four strongest stay at home. Place 0 sends numbers 4 and 5 counted from 0, place 3
    // numbers 10 and 11. With seven superstars, place 1 gets only number 6, and the last two
    // places stay empty.
    for (int place = 0; place < 4; ++place) {
        // Claimed first, so that an outing that is over makes room for the next one in the same
        // place.
        Ask("lk_enterprise/claim_mission_reward/", {{"slot_index", place}});
        ValueList travellers;
        for (size_t one = 4 + size_t(place) * 2; one < all.size() && travellers.size() < 2; ++one)
            travellers.push_back(RowOf(Plain(), all[one])["ID"]);
        if (!travellers.empty()) Ask("lk_enterprise/join_mission/", {{"slot_index", place}, {"ss_ids", travellers}});
    }
    VisitShop("faction", {});
    VisitShop("faction_boss", {});
}

// Everything that he can pay, the dearest first, but for what he has ten times over.
void Regular::VisitShop(const std::string& kind, const ValueMap& fields)
{
    // The lists "items", "pools" and "item_quantity" belong together by index. Messages without a
    // map in third place are passed over.
    for (const Value& message : Ask("ic_syndicate/get_" + kind + "_shop/", fields)) {
        const Value* things = message.Count() > 2 && message[2].IsMap() ? message[2].Find("items") : nullptr;
        for (int i = 0; things && i < things->Count(); ++i) {
            ValueMap choice = {{"shop_id", message[2]["shop_id"]}, {"item_id", (*things)[i]}, {"pool_id", message[2]["pools"][i]}};
            // The purchase repeats the fields that opened the shop, such as the currency of an
            // event.
            for (const auto& [key, value] : fields) choice.Set(key, value);
            const Value thing = m_content.Row("AdvancedShopPoolItems", (*things)[i].Text());
            // Sold in fives, a thing is left alone once he has 50 of it.
            if (Has(thing["RewardID"].Text()) >= 10 * AmountIn(thing, "Quantity")) continue;
            // One purchase for each thing; a refusal doesn't end the loop, since a later one may
            // still be within his means.
            if (message[2]["item_quantity"][i].To<int>() > 0) Ask("ic_syndicate/buy_item_" + kind + "_shop/", choice);
        }
    }
}

// Coins that training leaves, health packs for more than a day, and whistles and tokens that the next two steps of his team don't take.
int64_t Regular::SpareOf(const std::string& item) const
{
    // The result can be negative, which callers read as nothing to spare. With 30 health packs and
    // 6 matches a day, 30 - 10 - 12 = 8 are spare.
    constexpr int64_t kForTraining = 15'000;
    if (item == "SoftCurrency") return Has(item) - kForTraining;
    if (item == "HealthPack") return Has(item) - 10 - 2 * m_matches;
    if (item == "R47_FactionCurrency") return Has(item) - 500; // for the dearest thing in its shop
    if (!item.starts_with("Token_")) return 0;
    // Counts two steps for each learner: if two of them need 20 of this token for a step, 80 are
    // kept, and of 100 only 20 are spare. A learner without a row for a next step needs nothing.
    int64_t needed = 0;
    for (const Value& superstar : m_learners) {
        const Value price = m_content.Row("EvoTable", RowOf(Plain(), superstar)["E6"].Text());
        for (const std::string kind : {"Main_1", "Secondary_1"})
            if (price && price[kind + "_TokenType"].Text() == item) needed += 2 * AmountIn(price, kind + "_Amount");
    }
    return Has(item) - needed;
}

// What the store sells for things that he can spare.
void Regular::Trade()
{
    constexpr int64_t kForNextStep = 40'000; // of somebody high on the ladder
    for (const Value& offer : m_content.Table("Offers").List()) {
        // Leaves out offers bound to a status or a subscription, and those that can't be paid with
        // an item.
        if (offer.Contains("VipReq") || offer.Contains("SubsPurchase") || !offer.Contains("AlternativeCostID")) continue;
        const Portion goods(offer["Bonus1"].Text());
        const std::string price = offer["AlternativeCostID"].Text();
        if (goods.item.ends_with("Ticket")) continue; // cups are not for him
        // The colour is searched for in the whole offer written as JSON, whichever field holds it.
        // Posters are bought only for colours in m_dry.
        const auto isDry = [&](const std::string& color) { return Json::Write(offer).find("Poster_TP_2_" + color) != std::string::npos; };
        if (goods.item.starts_with("Poster_TP") && std::ranges::none_of(m_dry, isDry)) continue;
        // This comes on top of the coins that SpareOf holds back: while somebody is learning, he
        // needs 15,000 + 40,000 and the price itself.
        const int64_t saved = price == "SoftCurrency" && goods.item == "BuffRuneCurrency" && !m_learners.empty() ? kForNextStep : 0;
        // Checked again before each purchase, as each one changes both sides. Coins are bought
        // without an upper limit, other goods up to ten portions.
        while (SpareOf(price) - saved >= AmountIn(offer, "AlternativeCostAmount") &&
               (goods.item == "SoftCurrency" || Has(goods.item) < 10 * goods.amount))
            if (Ask("offers/purchase/", {{"offer_id", offer["OffersID"]}}).empty()) break;
    }
}

// Tokens of a moment poster that hangs already pay for its care, with coins and what its superstars can spare.
void Regular::CareFor(const Value& poster)
{
    if (const std::string token = poster.Contains("A1") ? poster["A1"].Text() : ""; Has(token) > 0)
        Ask("lk_userdata/convert_mp_token/", {{"data", ValueMap{{token, Has(token)}}}});
    ValueMap shards;
    // Only superstars that the poster lists in A5 give something, and each keeps 30: a pool of 45
    // gives 15.
    for (const Value& superstar : m_player["superstars"].List())
        if (const Value row = RowOf(Plain(), superstar); poster["A5"].List().Contains(row["E8"]) && AmountIn(superstar, "SS_TP_Pool") > 30)
            shards.Set(row["ID"].Text(), AmountIn(superstar, "SS_TP_Pool") - 30);
    // Not asked without spare coins or without shards.
    if (SpareOf("SoftCurrency") > 0 && !shards.empty()) Ask("lk_mp/level_up", {{"PosterId", poster["ID"]}, {"Shards", shards}});
}

void Regular::GoShopping()
{
    // Trades first, so that what it brings can already be spent in the shops below.
    Trade();
    for (const char* currency : {"CupChip"}) VisitShop("battle", {{"event_currency_id", currency}});
    for (const Value& bag : m_content.Table("VersusShopBagList").List())
        Ask("lk_versus/shop/buy_item/", {{"id", "Offer_" + bag["BagID"].Text()}});
    // He tries to unlock each poster that he lacks; one that he gets now is cared for from the
    // next visit on.
    for (const Value& poster : m_content.Table("MomentPoster").List())
        if (!m_player["moments"].Contains(poster["ID"].Text())) Ask("lk_mp/unlock_poster/", {{"PosterId", poster["ID"]}});
        else CareFor(poster);
    // The first refusal ends the buying of skins for the day, usually for want of shards.
    for (const Value& skin : m_content.Table("Skins").List())
        if (Portion(skin["Cost"].Text()).item == "SkinShardToken" && !m_player["skins"].List().Contains(skin["SkinID"]))
            if (Ask("lk_inventory/purchase_item/", {{"item_id", skin["SkinID"]}}).empty()) break;
    RaiseFlags();
}
