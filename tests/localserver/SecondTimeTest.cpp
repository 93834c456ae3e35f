// Whatever runs out, begins again or is bought a second time: what the player has then.
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Call.h"
#include "localserver/people/Club.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"
#include "tests/support/TestRun.h"

#include <functional>
#include <map>
#include <set>

namespace {

constexpr int64_t kMonday = 1798416000; // 28 December 2026

struct SecondTime : testing::Test {
    ~SecondTime() override { SetClock(0); }

    void GoTo(double day) { SetClock((kMonday + int64_t(day * double(kSecondsPerDay))) * 1000); } // from that Monday
    ValueList MessagesOf(const std::string& path, const Value& fields)
    {
        Request request;
        request.path = path;
        request.body = Json::Write(fields);
        Call call(request, player, content);
        const Answer* answer = FindAnswer("POST", path);
        EXPECT_TRUE(answer) << path;
        if (answer) answer->Run(call);
        return call.MessagesWithBalances();
    }
    // The last message of the reply.
    Value Ask(const std::string& path, const Value& fields = ValueMap())
    {
        const ValueList messages = MessagesOf(path, fields);
        return messages.empty() ? Value() : messages.back();
    }
    void Buy(const char* package)
    {
        const std::string transaction = "t" + std::to_string(++m_payments);
        Ask("ic_billing/credit_purchase",
            ValueMap{{"package_id", package}, {"transaction_id", transaction}, {"receipt", "test-" + transaction}});
    }
    int64_t Owned(const char* item) const { return AmountIn(player["currencies"], item); }

    int64_t DaysPaid() const { return (player["subscriptions"][0]["subscription_end"].To<int64_t>() - NowSeconds()) / kSecondsPerDay; }
    int64_t DaysOfVip() const { return (player["vip"]["vip_end"].To<int64_t>() - NowSeconds()) / kSecondsPerDay; }
    int64_t BagsWaiting()
    {
        const Value group = Ask("ic_billing/r32/check_subscription")[2][0];
        return group["scheduled_rewards"]["Bronze_Bag"]["unclaim_count"].To<int64_t>();
    }
    void TakeBags()
    {
        Ask("ic_billing/r32/claim_scheduled_rewards", ValueMap{{"group_id", "Bronze"}, {"schedule_id", "Bronze_Bag"}, {"claim_mode", 2}});
    }
    // Trains somebody; the trainer may have come with a subscription.
    void Train(const Value& trainee, const Value& trainer)
    {
        Ask("lk_superstars/superstar/r45/update_entourage",
            ValueMap{{"ss_id", trainee["ID"]}, {"trainer_ids", Json::Write(ValueList{trainer ? trainer["ID"] : Value("")})}});
    }

    SampleContent content;
    Value player = content.NewPlayer();

private:
    int m_payments = 0;
};

} // namespace

// What the game asks again by a new request, since the answer was lost. Only what the player has spent meanwhile is told anew.
TEST_F(SecondTime, TellsAllOfItAgain)
{
    GoTo(0);
    for (const auto& [key, value] : content.NewBeginner().Map()) player.Set(key, value);
    const Value won = ValueMap{{"victory", true}, {"stars", 3}, {"loot_gems", 7}, {"superstars", ValueList{}}};
    const auto win = [&](const char* quest) {
        player.Set(
            "battle", ValueMap{{"id", "b"}, {"quest", quest}, {"difficulty", 0}, {"kind", "pve"}, {"battle_data", ""}, {"boss", ""}});
        player.Set("battle_result", won);
    };
    win("Q_QXN_001");
    const struct {
        const char* path;
        Value fields;
    } cases[] = {
        {"lk_newbie/tutorial/reset_user_from_tutorial", ValueMap{{"tutorial_id", "1"}}},
        {"ic_billing/credit_purchase", ValueMap{{"package_id", "Subs_Gold_Month"}, {"transaction_id", "t"}, {"receipt", "test-t"}}},
        {"ic_billing/credit_purchase",
            ValueMap{{"package_id", "Cash_Suitcase"}, {"offer_id", "Offer_Suitcase"}, {"transaction_id", "u"}, {"receipt", "test-u"}}},
        {"lk_battle/get_match_results", ValueMap{{"battle_id", "b"}}},
    };
    for (const auto& c : cases) {
        if (std::string_view(c.path).starts_with("lk_battle/")) win("Q_QXN_002");
        const std::string first = Json::Write(MessagesOf(c.path, c.fields));
        EXPECT_NE(first.find("Currency"), first.npos) << c.path;
        EXPECT_EQ(Json::Write(MessagesOf(c.path, c.fields)), first) << c.path;
        AddTo(player["currencies"], "SoftCurrency", 7);
        const std::string coins = "\"SoftCurrency\":[" + std::to_string(Owned("SoftCurrency")) + ",";
        if (first.find("\"SoftCurrency\":[") != first.npos)
            EXPECT_NE(Json::Write(MessagesOf(c.path, c.fields)).find(coins), first.npos) << c.path;
    }
}

// The battle may end between the payment and the help, and in more than one way: the game may be started anew while it goes on.
TEST_F(SecondTime, HelpThatComesTooLateCostsNothing)
{
    const struct {
        const char *path, *item;
    } cases[] = {{"lk_match/r21/match/resurrect", "HardCurrency"}, {"lk_battle/boss_battle_resurrect", "HardCurrency"},
        {"lk_consumables/use_consumable", "Smelling_Salts"}};
    for (const auto& c : cases)
        for (const int helps : {0, 1})
            for (const char* end : {"", "lk_userdata/get_user_data_r43", "lk_battle/start_match"}) {
                SCOPED_TRACE(c.path + std::to_string(helps) + end);
                player.Set("battle", ValueMap{{"id", "b"}, {"quest", "Q_QXN_002"}, {"difficulty", 0}, {"kind", "pve"}});
                player.Set("battle_result", nullptr);
                const int64_t before = Owned(c.item);
                Ask(c.path, ValueMap{{"consumable_id", "Smelling_Salts"}});
                const int64_t paid = Owned(c.item);
                EXPECT_LT(paid, before);
                player["battle"].Set("used_helps", helps > 0 ? ValueList{c.item} : ValueList());
                if (*end) Ask(end, ValueMap{{"quest_id", "Q_QXN_002"}, {"match_type", "pve"}});
                player.Set("battle_result", ValueMap{{"victory", false}, {"stars", 0}, {"loot_gems", 0}, {"superstars", ValueList{}}});
                Ask("lk_battle/get_match_results", ValueMap{{"battle_id", player["battle"]["id"]}});
                Ask(c.path, ValueMap{{"consumable_id", "Smelling_Salts"}});
                EXPECT_EQ(Owned(c.item), helps > 0 ? paid : before);
            }

    // The boss has struck him down while the answer to the prop was on its way: that one comes back, not the rescue after it.
    player.Set("battle", ValueMap{{"id", "b"}, {"quest", ""}, {"difficulty", 0}, {"kind", "boss"}});
    player.Set("battle_result", nullptr);
    const int64_t salts = Owned("Smelling_Salts"), cash = Owned("HardCurrency");
    Ask("lk_consumables/use_consumable", ValueMap{{"consumable_id", "Smelling_Salts"}});
    Ask("lk_battle/boss_battle_resurrect");
    player["battle"].Set("used_helps", ValueList{"HardCurrency"});
    Ask("lk_battle/start_match", ValueMap{{"quest_id", "Q_QXN_002"}, {"match_type", "pve"}});
    EXPECT_EQ(Owned("Smelling_Salts"), salts);
    EXPECT_EQ(Owned("HardCurrency"), cash - 100);
}

TEST_F(SecondTime, KeepsWhatWasPromised)
{
    const struct {
        const char* promise;
        int64_t kept;
        std::function<int64_t()> live;
    } cases[] = {
        {"a month that is prolonged: days", 50,
            [&] {
                Buy("Subs_Bronze_Month");
                GoTo(10);
                Buy("Subs_Bronze_Month");
                return DaysPaid();
            }},
        {"a month after a year: days", 385,
            [&] {
                Buy("Subs_Bronze_Year");
                GoTo(10);
                Buy("Subs_Bronze_Month");
                return DaysPaid();
            }},
        {"a year after a month: days", 385,
            [&] {
                Buy("Subs_Bronze_Month");
                GoTo(10);
                Buy("Subs_Bronze_Year");
                return DaysPaid();
            }},
        {"the same, of VIP", 385,
            [&] {
                Buy("Subs_Bronze_Month");
                GoTo(10);
                Buy("Subs_Bronze_Year");
                return DaysOfVip();
            }},
        {"a month after a break: days", 30,
            [&] {
                Buy("Subs_Bronze_Month");
                GoTo(90);
                Buy("Subs_Bronze_Month");
                return DaysPaid();
            }},
        {"a month after a break: bags at once", 1,
            [&] {
                Buy("Subs_Bronze_Month");
                GoTo(31);
                TakeBags();
                GoTo(90);
                Buy("Subs_Bronze_Month");
                return BagsWaiting();
            }},
        {"bags that nobody has taken before the break", 31,
            [&] {
                Buy("Subs_Bronze_Month");
                GoTo(90);
                Buy("Subs_Bronze_Month");
                return BagsWaiting() - 1;
            }},
        {"steps of the track that a ticket opened before it ended: to take", 4,
            [&] {
                const auto open = [&] {
                    const Value league = Ask("lk_league/get_player_league_data", ValueMap{{"last_update_time", 0}})[2];
                    return int64_t(league["unlocked_laurel_milestones"]["premium"].Count());
                };
                GoTo(4); // 1 January
                EXPECT_EQ(open(), 0);
                player["currencies"].Set("LaurelPoint", 120);
                Buy("Subs_Gold_Month");
                GoTo(34.5);
                const int64_t kept = open();
                GoTo(35);
                EXPECT_EQ(open(), 0);
                EXPECT_NE(Json::Write(player["mail"].List().back()).find("BoxTicket:2"), std::string::npos) << "they come by mail";
                return kept;
            }},
        {"a ticket that is bought in a new month: letters with steps of the old one's track", 0,
            [&] {
                Ask("lk_league/get_player_league_data");
                player["currencies"].Set("LaurelPoint", 120);
                GoTo(4); // 1 January
                Buy("Subs_Gold_Month");
                return int64_t(Json::Write(player["mail"]).find("BoxTicket:2") != std::string::npos);
            }},
        {"a second suitcase: days of VIP", 13,
            [&] {
                Buy("Cash_Suitcase");
                GoTo(1);
                Buy("Cash_Suitcase");
                return DaysOfVip();
            }},
        {"who came with a subscription leaves for nothing: coins", 0,
            [&] {
                Buy("Subs_Gold_Month");
                Ask("lk_superstars/superstar/recruit", ValueMap{{"poster_id", "Poster_1593B"}});
                const Value guest = player["superstars"].List().back(), trainee = player["superstars"][0], other = player["superstars"][1];
                Train(trainee, guest);
                EXPECT_EQ(Ask("lk_vip/deactive_jqvs_features")[1].To<int>(), -25052);
                GoTo(40);
                EXPECT_EQ(Ask("lk_vip/deactive_jqvs_features")[1].To<int>(), 0);
                EXPECT_EQ(trainee["TrainerIDs"][0].Text(), "");
                EXPECT_EQ(guest["TrainingID"].Text(), "");
                const int64_t coins = Owned("SoftCurrency");
                Train(trainee, other);
                return coins - Owned("SoftCurrency");
            }},
        {"a guest stays until the brawl is over: code", -25051,
            [&] {
                Ask("ic_syndicate/join_syndicate", ValueMap{{"syndicate_id", Faction(0).Id()}});
                int64_t code = 0;
                for (int hour = 0; hour < 14 * 24 && code == 0; ++hour) { // until a feud is on
                    SetHoursAhead(hour);
                    Ask("lk_ff/join_team");
                    SetHoursAhead(hour + 1);
                    code = Ask("lk_vip/deactive_jqvs_features")[1].To<int64_t>();
                }
                SetHoursAhead(0);
                return code;
            }},
        {"a start five days after the last bag: waiting", 5,
            [&] {
                Buy("Subs_Bronze_Month");
                TakeBags();
                GoTo(5.04);
                Ask("lk_userdata/get_user_data_r43");
                return AmountIn(player["subscriptions"][0]["scheduled_rewards"]["Bronze_Bag"], "unclaim_count");
            }},
        {"coins, year after year: jars sold", 150,
            [&] {
                player["currencies"].Set("HardCurrency", 100000);
                int64_t sold = 0;
                for (int jar = 0; jar < 150; ++jar) sold += Ask("offers/purchase", ValueMap{{"offer_id", "Offer_Jar"}})[1].To<int>() == 0;
                return sold;
            }},
        {"bonuses of the box, unclaimed when it closes: letters", 1,
            [&] {
                const auto look = [&] { Ask("lk_sbg/view_box_r38", ValueMap{{"event_id", "Box_Market"}}); };
                look();
                player["boxes"]["Box_Market"].Set("points", 200); // level 3
                player["boxes"]["Box_Market"].Set("claimed", 2);
                const int64_t letters = player["mail"].Count();
                GoTo(3);
                look();
                EXPECT_NE(Json::Write(player["mail"].List().back()).find("GymBagToken:1"), std::string::npos);
                const int64_t more = player["mail"].Count() - letters;
                look();
                EXPECT_EQ(player["mail"].Count() - letters, more);
                return more;
            }},
        {"a bag each day, 'with something for training in each': others", 0,
            [&] {
                player["currencies"].Set("GymBagToken", 60);
                int64_t without = 0;
                for (int bag = 0; bag < 60; ++bag) {
                    const Value held = MessagesOf("lk_grabbag/open_bag", ValueMap{{"bag_id", "Bag_Gym"}, {"amount", 1}});
                    without += Json::Write(held).find("Poster_TP") == std::string::npos;
                }
                return without;
            }},
        {"a second contract: bags", 14,
            [&] {
                player["currencies"].Set("ContractToken", 2);
                int64_t bags = 0;
                for (int day = 0; day < 20; ++day) {
                    GoTo(day);
                    Ask("lk_cashcontract/start_contract", ValueMap{{"currency_id", "ContractToken"}}); // does nothing while one runs
                    bags += Ask("lk_cashcontract/claim_contract_rewards")[1].To<int>() >= 0;
                }
                return bags;
            }},
        {"new shelves for cash: hours", 8,
            [&] {
                player["currencies"].Set("HardCurrency", 100);
                const auto shelves = [&] { return Json::Write(Ask("lk_versus/shop/get_shop_data")[2]["last_refresh_time"]); };
                GoTo(7 / 24.0);
                Ask("lk_versus/shop/refresh_shop");
                const std::string bought = shelves();
                int64_t hours = 0;
                while (shelves() == bought) GoTo((7 + double(++hours)) / 24.0);
                return hours;
            }},
        {"paid shelves of the showdown's shop without anything new", 0,
            [&] {
                player["currencies"].Set("HardCurrency", 1000);
                std::set<std::string> before;
                int64_t same = -1; // the first one is looked at for nothing
                for (int hour = 0; hour < 20; ++hour) {
                    GoTo(hour / 100.0);
                    std::set<std::string> now;
                    const char* const path = hour ? "lk_versus/shop/refresh_shop" : "lk_versus/shop/get_shop_data";
                    for (const Value& item : Ask(path)[2]["items"].List()) now.insert(item["bag_id"].Text());
                    same += std::ranges::includes(std::exchange(before, now), now) || hour == 0;
                }
                return same;
            }},
        {"the box's gifts of two days, with a lost answer", 40,
            [&] {
                const Value market = ValueMap{{"event_id", "Box_Market"}};
                const int64_t before = Owned("MarketCoupon");
                Ask("lk_sbg/view_box_r38", market);
                EXPECT_EQ(Ask("lk_sbg/view_box_r38", market)[2]["user_data"]["bonus_just_claimed"].Count(), 1) << "he hasn't heard of it";
                Ask("lk_sbg/get_box_update", market);
                EXPECT_EQ(Ask("lk_sbg/view_box_r38", market)[2]["user_data"]["bonus_just_claimed"].Count(), 0);
                GoTo(1);
                Ask("lk_sbg/view_box_r38", market);
                return Owned("MarketCoupon") - before;
            }},
        {"a week of days, some with the bag alone: in a row", 7,
            [&] {
                for (int day = 0; day < 7; ++day) {
                    GoTo(day);
                    Ask(day % 2 ? "lk_userdata/open_free_bag" : "lk_userdata/claim_daily_rewards");
                }
                return player["streak_days"].To<int64_t>();
            }},
        {"the morning's ticket, unused for a day: tickets", 1,
            [&] {
                for (const int day : {0, 1, 2}) {
                    GoTo(day);
                    Ask("lk_gacha/r7/get_gacha_details");
                }
                return Owned("MorningTicket");
            }},
        {"a fight card's next run: matches won", 0,
            [&] {
                const Value card = content.Table("FightCards")[0];
                player["currencies"].Set(card["TicketID"].Text(), 100);
                const Value join = ValueMap{{"fight_card_id", card["FightCardID"]}, {"total_talent", 100}, {"wrestler_ids", "[]"}};
                const std::string chapter = card["LeagueID"].Text();
                Ask("pve/join_fight_card", join);
                player["fight_cards"][chapter]["quests"].Set("Q", ValueMap{{"stars", 3}});
                Ask("pve/exit_fight_card", join);
                Ask("pve/join_fight_card", join);
                return int64_t(player["fight_cards"][chapter]["quests"].Count());
            }},
    };
    for (const auto& c : cases) {
        SCOPED_TRACE(c.promise);
        player = content.NewPlayer();
        GoTo(0);
        EXPECT_EQ(c.live(), c.kept);
    }
}

// Each advantage that the page of a season ticket lists, in the month after it was bought and after that month.
TEST_F(SecondTime, TicketsBringWhatTheirPagesList)
{
    const auto healed = [&] {
        const Value superstar = player["superstars"][0];
        superstar.Set("ID", "SS_KnucklesMcButter_6Star_Gold"); // whose health is more than a pack heals
        for (const char* key : {"CurrentHP", "HPInjuredTime"}) superstar.Set(key, 0);
        superstar.Set("CurrentHP", 1);
        superstar.Set("HPUpdatedTime", NowSeconds());
        Ask("lk_superstars/r9/superstar/heal", ValueMap{{"wrestler_id", superstar["ID"]}});
        return superstar["CurrentHP"].To<int64_t>() - 1;
    };
    const auto points = [&] {
        const int64_t before = AmountIn(player["vip"], "vip_point");
        Buy("Cash_Safe");
        return AmountIn(player["vip"], "vip_point") - before;
    };
    const auto tickets = [&] {
        player["vip"].Set("tickets_at", 0);
        const int64_t before = Owned("Autoclear_Ticket1");
        Ask("lk_vip/claim_auto_clear_ticket");
        return Owned("Autoclear_Ticket1") - before;
    };
    const auto track = [&] {
        player["currencies"].Set("LaurelPoint", 120);
        return int64_t(
            Ask("lk_league/get_player_league_data", ValueMap{{"last_update_time", 0}})[2]["unlocked_laurel_milestones"]["premium"].Count());
    };
    const std::map<std::string, std::function<int64_t()>> ways = {{"healthpack_boost_percent", healed}, {"vip_point_bonus_percent", points},
        {"clear_ticket_bonus_number", tickets}, {"premium_manager_reward", track}};

    int seen = 0;
    for (const Value& group : content.Table("SubsGroup").List()) {
        const std::string id = group["ID"].Text();
        for (const auto& [type, measure] : ways) {
            SCOPED_TRACE(id + " " + type);
            const bool isListed = group["PrivilegeIDs"].Text().find(id + "_" + type) != std::string::npos;
            player = content.NewPlayer();
            player["currencies"].Set("HealthPack", 100);
            GoTo(5);
            const auto now = [&] { // always as a VIP of the same level
                player["vip"].Set("vip_point", 600);
                player["vip"].Set("vip_end", NowSeconds() + kSecondsPerDay);
                return measure();
            };
            const int64_t without = now();
            Buy(("Subs_" + id + "_Month").c_str());
            EXPECT_EQ(now() > without, isListed);
            GoTo(70);
            EXPECT_EQ(now(), without);
            seen += isListed;
        }
    }
    EXPECT_EQ(seen, 10);

    // One that brings loot boxes has the player's VIP level send them along: for all matches that have any.
    for (const Value& chapter : content.Table("Chapters").List())
        for (const Value& level : content.Table("VIPLevels").List())
            EXPECT_NE(level["LootBoxMatchType"].Text().find(chapter["QuestLine"].Text()), std::string::npos) << chapter["ID"].Text();
}

// Whose answer was lost, or who has pressed it on another phone.
TEST_F(SecondTime, CostsNothingToPutOnWhatIsOnAlready)
{
    const auto purse = [&] { return Json::Write(player["currencies"]); };
    for (const auto& [path, fields] : {std::pair("lk_belt_rune/equip_belt", ValueMap{{"belt_id", "belt-1"}, {"ss_id", "SS_1012S"}}),
             {"lk_belt_rune/equip_rune", ValueMap{{"rune_id", "rune-1"}, {"belt_id", "belt-1"}}}}) {
        EXPECT_EQ(Ask(path, fields)[1], Value(0)) << path;
        const std::string before = purse();
        EXPECT_EQ(Ask(path, fields)[1], Value(0)) << path;
        EXPECT_EQ(purse(), before) << path;
    }
    EXPECT_EQ(player["belts"]["belts"][0]["SuperstarID"], Value("SS_1012S"));
    EXPECT_EQ(player["belts"]["runes"][0]["BeltID"], Value("belt-1"));
}
