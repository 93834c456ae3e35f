// Whatever the player pays, claims or is given counts once, however often its answer gets lost.

#include "app/home/MainMenuStackRoot.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerRequests.h"
#include "app/startup/ICWaitIndicator.h"
#include "app/startup/SpindleStartUpScene.h"
#include "campaign/CampaignRequests.h"
#include "core/InputLock.h"
#include "core/ServerHours.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/system/Clock.h"
#include "events/calendar/CalendarRequests.h"
#include "events/contests/EventRequests.h"
#include "events/contests/RBEEventData.h"
#include "events/contests/RBEManager.h"
#include "events/contests/RBEUser.h"
#include "events/mail/MailRequests.h"
#include "events/missions/MissionRequests.h"
#include "factions/headquarters/FactionHeadquartersRequests.h"
#include "factions/home/FactionLifeRequests.h"
#include "factions/members/FactionRequests.h"
#include "gacha/GachaManager.h"
#include "items/EquipmentRequests.h"
#include "localserver/Answers.h"
#include "net/ICMultiplayer.h"
#include "net/RequestBuilder.h"
#include "pvp/VersusRequests.h"
#include "store/StoreRequests.h"
#include "store/vip/VipRequests.h"
#include "superstars/model/SuperstarRequests.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TokenData.h"
#include "tests/app/HomeFixture.h"
#include "tests/support/RawReply.h"
#include "tutorial/NewbieRequests.h"
#include "ui/popups/SimplePopupController.h"

using namespace Multiplayer;

namespace {

struct Payment {
    const char* name;
    std::function<UnsentRequest(LocalServer& server)> ask;
    std::string before = "{}"; // what the player's record says beforehand, besides the sample player's
    bool isRepeatable = false; // two presses with time between them pay twice
};

struct PaidOnce : HomeSuite {
    void SetUp() override
    {
        HomeSuite::SetUp();
        game.comparesPurse = false; // at the end: its records are set back by hand
        Keep();
    }
    void Keep()
    {
        server.Settle();
        m_kept = server.Player();
    }
    void TearDown() override
    {
        server.Settle();
        Begin("{}");
        HomeSuite::TearDown();
    }

    // The record as it was at the beginning, with these changes; and the game hears of it.
    void Begin(const std::string& changes)
    {
        server.Settle();
        server.Change([&](Value& player) {
            player.Map().clear();
            server.Change(m_kept.Map());
        });
        Change(changes);
        GetAllCurrency()->Execute();
        GetAllTokens()->Execute();
        if (PlayerInfoScript::Resources().Wrestlers.Count() != server.Player()["superstars"].Count()) GetWrestlers()->Execute();
        Frames(3);
    }

    void Change(const std::string& changes)
    {
        server.Change([&](Value& player) {
            for (const auto& [key, value] : Json::Parse(changes).Map()) {
                const Value* old = player.Find(key);
                if (!old || !old->IsMap() || !value.IsMap()) player.Set(key, value);
                else
                    for (const auto& [field, content] : value.Map()) old->Set(field, content);
            }
        });
    }

    // By the server's record, and by what the game shows.
    std::string Owned() const
    {
        const Value player = server.Player();
        ValueMap owned;
        for (const char* key : {"currencies", "tokens", "posters", "colors", "skins", "shards"}) owned.Set(key, player[key]);
        owned.Set("points", player["vip"]["vip_point"]);
        owned.Set("superstars", player["superstars"].Count());
        return Json::Write(owned);
    }
    void ExpectAgreement() const
    {
        const LKResourceData& game = PlayerInfoScript::Resources();
        for (const auto& [id, amount] : server.Player()["currencies"].Map())
            EXPECT_EQ(game.GetCurrencyAmount(id), amount.To<int64_t>()) << id;
        for (const auto& [token, amount] : game.Tokens) EXPECT_EQ(amount, AmountIn(server.Player()["tokens"], token->ID)) << token->ID;
        EXPECT_EQ(game.Wrestlers.Count(), server.Player()["superstars"].Count());
    }

    std::string PathOf(const TFServerOp& request) const
    {
        return static_cast<const TFServerOpBase&>(request).url.substr(server.Url().size());
    }
    void Ask(const Payment& payment)
    {
        const UnsentRequest request = payment.ask(server);
        if (request->answer == ICMPMessageType{}) request->Execute();
        else ExecuteWithBlocking(request);
    }
    // Answers what the game asks, until nothing is under way.
    void Rest()
    {
        for (int i = 0; i < 6; ++i) {
            Frames(6);
            const Ref<SimplePopupController> popup = SimplePopupController::Instance();
            if (popup->IsActive()) {
                popup->OnClickYes();
                Until([&] { return !popup->IsActive(); }, 2);
            } else if (!ICMultiplayer::IsBlocked()) break;
        }
        Until([] { return !InputLock::IsLocked(); }, 2);
        EXPECT_FALSE(ICWaitIndicator::Instance()->Shown());
        EXPECT_FALSE(InputLock::IsLocked());
        EXPECT_FALSE(ICMultiplayer::IsBlocked());
        server.Settle();
    }

    void Check(const List<Payment>& payments);

private:
    Value m_kept;
};

const std::string kMember = R"("faction": {"syndicate_id": "faction-7", "role": "Officer", "syndicate_level": 6, "syndicate_xp": 0})";

std::string Older(const char* rest)
{
    return R"({"older_missions": {"day": )" + std::to_string(NowSeconds() / kSecondsPerDay) +
           R"(, "list": ["DM_WIN", "DM_LEVEL"], "progress": {"DM_WIN": 99, "DM_LEVEL": 99}, "swapped": [], "ends": {}, "bag": false, )" +
           rest + "}}";
}

std::string EndedContest()
{
    for (const Ptr<RBEUser>& progress : RBEManager::Instance()->lastRBEUserData)
        if (progress->Event() && progress->Event()->EventStatus() == RBE_STATUS::ENDED) return progress->EventID;
    return "";
}

List<Payment> Claims()
{
    const std::string now = std::to_string(NowSeconds()), day = std::to_string(NowSeconds() / kSecondsPerDay);
    return {
        {"an older mission", [](LocalServer&) { return ClaimMission("DM_WIN"); }, Older(R"("claimed": [], "waits": {}, "paid": false)")},
        {"all older missions", [](LocalServer&) { return ClaimMissionAll("DM_ALL"); },
            Older(R"("claimed": ["DM_WIN", "DM_LEVEL", "DM_X"], "waits": {}, "paid": false)")},
        {"the week of a tournament", [](LocalServer&) { return ClaimWeeklyRewards({"w1"}); },
            R"({"versus_rewards": [{"id": "w1", "s": "", "r": {"VSC": 50}}]})"},
        {"tickets", [](LocalServer&) { return ClaimAutoClearTicket(); }, R"({"vip": {"tickets_at": 0}})"},
        {"the first points", [](LocalServer&) { return ClaimInitVipPoint(); }, R"({"vip": {"claimed": 0}})"},
        {"a code", [](LocalServer&) { return RedeemPromoCode("LARKSPUR"); }},
        {"the calendar's bonus", [](LocalServer&) { return ClaimMonthlyCalendarBonus(); },
            R"({"calendar": {"last": )" + now + R"(, "claims": 8, "bonus": 0}})"},
        {"a newcomer's quest", [](LocalServer&) { return ClaimNewbieTorvoQuest("TQ_WIN_ROAD"); },
            R"({"newcomer": {"until": 0, "quests": {"TQ_WIN_ROAD": {"state": "Claimable", "progress": 2, "last_progress": 2, "order": 0}}}})"},
        {"a faction's quest", [](LocalServer&) { return ClaimSoloQuestReward("EarnFactionCurrency"); },
            "{" + kMember + R"(, "faction_quests": {"day": )" + day +
                R"(, "solo": {"EarnFactionCurrency": 100}, "solo_claimed": [], "is_grand_claimed": false, "club": "", "period": 0}})"},
        {"the faction's day", [](LocalServer&) { return ClaimSoloQuestAllReward(); },
            "{" + kMember + R"(, "faction_quests": {"day": )" + day +
                R"(, "solo_claimed": ["EarnFactionCurrency", "SpendFactionCurrency", "ClaimFinalDailyBag"], "is_grand_claimed": false,
                    "solo": {"EarnFactionCurrency": 100, "SpendFactionCurrency": 60, "ClaimFinalDailyBag": 1}, "club": "", "period": 0}})"},
        {"a contest's milestone", [](LocalServer&) { return ClaimRulesBasedEventMilestoneReward("", false); }},
        {"the end of a contest", [](LocalServer&) { return ClaimAllReward(EndedContest()); }},
        {"old coins of factions", [](LocalServer&) { return ConvertFactionCoin(); }, "{" + kMember + R"(, "old_faction_coins": 70})"},
        {"the first outing", [](LocalServer&) { return TutorialClaimFactionMissionReward(); }, "{" + kMember + "}"},
    };
}

List<Payment> Purchases()
{
    return {
        {"a mission at once", [](LocalServer&) { return RushMission("DM_WIN"); },
            Older((R"("claimed": [], "paid": false, "waits": {"DM_WIN": )" + std::to_string(NowSeconds() + 600) + "}").c_str())},
        {"the shop of the tournaments", [](LocalServer&) { return RefreshShop(); }, "{}", true},
        {"other opponents", [](LocalServer&) { return VersusRefreshMatchMaking("Showdown"); }, R"({"versus": {"Showdown": {"begin": 0}}})",
            true},
        {"coins for cash", [](LocalServer&) { return ConvertCurrency("Coins_Jar"); }, "{}", true},
        {"leftovers", [](LocalServer&) { return RecycleInventory({"FairTicket"}); }, R"({"currencies": {"FairTicket": 3}})"},
        {"stubs of a moment", [](LocalServer&) { return ConvertMomentTokenToCoin(ValueMap{{"MomentToken_1", 12}}); },
            R"({"moments": {"Moment_Ladder": {"Xp": 0, "Level": 1, "Rarity": 1}}})"},
        {"a moment", [](LocalServer&) { return UnlockMomentPoster("Moment_Ladder"); }},
        {"a faction", [](LocalServer&) { return CreateAlliance("", "Once Only", "", "", "L1", "en", "open", "", 0); }},
        {"an emblem", [](LocalServer&) { return SyndicatePurchaseLogo("L10"); }},
        {"a faction's shop", [](LocalServer&) { return RefreshFactionShop("Shop_Faction"); }, "{" + kMember + "}", true},
        {"somebody for shards", [](LocalServer&) { return ShardRecruitingSS("SS_131"); }, R"({"shards": {"Shard_131": 900}})"},
        {"somebody for a poster", [](LocalServer&) { return RecruitWrestler("Poster_1411B"); }},
        {"health for all",
            [](LocalServer& server) {
                List<std::string> hurt;
                server.Change([&](Value& player) {
                    for (int i : {0, 1}) {
                        player["superstars"][i].Set("HPInjuredTime", NowSeconds());
                        hurt.Add(player["superstars"][i]["ID"].Text());
                    }
                });
                return HealWrestlerListMax(hurt);
            },
            R"({"currencies": {"HealthPack": 90}})", true},
        {"salts", [](LocalServer&) { return UseConsumable("Smelling_Salts"); }, R"({"battle": {"kind": "ff"}})", true},
        {"room for runes", [](LocalServer&) { return ExtendRune(); }, "{}", true},
        {"a contract", [](LocalServer&) { return StartCashContract("ContractToken"); }, R"({"currencies": {"ContractToken": 2}})"},
        {"a flag", [](LocalServer&) { return PurchaseFlag("Flag_Napkin", 1); }},
        {"a flag's place", [](LocalServer&) { return UnlockFlagSlot("FlagSlot_2"); }},
    };
}

} // namespace

void PaidOnce::Check(const List<Payment>& payments)
{
    enum class Cut { Nowhere, Before, After, Refused, SecondPress };
    const std::pair<Cut, const char*> kCuts[] = {{Cut::Nowhere, "nothing lost"}, {Cut::Before, "lost on its way"},
        {Cut::After, "answer lost"}, {Cut::Refused, "refused at first"}, {Cut::SecondPress, "pressed twice"}};

    for (const Payment& payment : payments) {
        std::string once;
        for (const auto& [cut, name] : kCuts) {
            if (cut == Cut::SecondPress && payment.isRepeatable) continue;
            SCOPED_TRACE(std::string(payment.name) + ", " + name);
            Begin(payment.before);
            const std::string before = Owned();
            const UnsentRequest example = payment.ask(server);
            const std::string path = PathOf(*example);
            const int type = int(example->answer);
            const bool isPurchase = static_cast<const TFServerOpPostJson&>(*example).isPurchase;
            example->Forget();
            if (cut == Cut::Before) server.Fail(path, Fault::Closed);
            if (cut == Cut::After) server.Fail(path, Fault::Cut, 1);
            if (cut == Cut::Refused)
                server.Fail(path, RawReply(200, R"({"success": true, "data": [[)" + std::to_string(type) + ", -2903]]}"), 1);
            Ask(payment);
            Rest();
            if (cut == Cut::Refused) EXPECT_EQ(Owned(), before);
            // Who has lost his claim for good presses again; the game asks for purchases by itself.
            if (cut == Cut::SecondPress || Owned() == before || (cut == Cut::After && !isPurchase)) {
                Ask(payment);
                Rest();
            }
            server.Heal();
            if (cut == Cut::Nowhere) {
                once = Owned();
                EXPECT_NE(once, before) << "It pays nothing.";
            } else EXPECT_EQ(Owned(), once);
            ExpectAgreement();
        }
    }
}

TEST_F(PaidOnce, Claims) { Check(Claims()); }
TEST_F(PaidOnce, Purchases)
{
    if (NowSeconds() / 3600 % (7 * 24) / 2 == 47) server.GoAhead(2); // on Sundays, showdowns rest until midnight
    Check(Purchases());
    server.GoAhead(0);
}

// A mere question may bring something, too. When its answer is lost, the game asks what the player owns.
TEST_F(PaidOnce, TheBalanceIsToldAfterALostAnswer)
{
    server.Settle();
    server.Change([&](Value& player) { player["currencies"].Set("FactionToken", 77); });
    const UnsentRequest question = GetXP();
    server.Fail(PathOf(*question), Fault::Cut, 2);
    question->Execute();
    EXPECT_TRUE(Until([] { return PlayerInfoScript::Resources().GetCurrencyAmount("FactionToken") == 77; }, 20));
}

// An answer that comes a second time tells what the player owns by now.
TEST_F(PaidOnce, WhatComesBeforeAnotherTryIsKept)
{
    Begin("{}");
    const UnsentRequest purchase = ConvertCurrency("Coins_Jar");
    server.Fail(PathOf(*purchase), Fault::Cut, 2);
    ExecuteWithBlocking(purchase);
    ASSERT_TRUE(Until([] { return SimplePopupController::Instance()->IsActive(); }, 60));
    server.Change([](Value& player) { AddTo(player["currencies"], "SoftCurrency", 5000); });
    Rest();
    ExpectAgreement();
}

// The first question of a day brings a ticket. Whoever has not heard of it asks again at once, and so does a new day.
TEST_F(PaidOnce, TheMorningsTicketIsThere)
{
    constexpr const char* kDetails = "lk_gacha/r7/get_gacha_details/";
    Begin(R"({"morning_ticket": 0, "currencies": {"MorningTicket": 0}})");
    const auto ask = [&] {
        const auto answered = std::make_shared<std::optional<bool>>();
        GachaManager::GetGachaDetails([answered](bool success, const Value&) { *answered = success; });
        Rest();
        return answered->value_or(false);
    };
    server.Fail(kDetails, Fault::Cut, 1);
    EXPECT_FALSE(ask());
    const int asked = server.CountRequests(kDetails);
    EXPECT_TRUE(ask());
    EXPECT_TRUE(ask());
    EXPECT_EQ(server.CountRequests(kDetails), asked + 1);
    EXPECT_TRUE(Until([] { return PlayerInfoScript::Resources().GetCurrencyAmount("MorningTicket") == 1; }, 20));
    GachaManager::Instance()->lastDetails = TFUtils::ServerTimeUtc().AddDays(-1);
    EXPECT_TRUE(ask());
    EXPECT_EQ(server.CountRequests(kDetails), asked + 2);

    server.Change({{"morning_ticket", 0}});
    server.Change([](Value& player) { player["currencies"].Set("MorningTicket", 0); });
    PlayerInfoScript::Resources().SetCurrency("MorningTicket", 0);
    ServerHours::onNewDay(); // in front of the player
    EXPECT_TRUE(Until([] { return PlayerInfoScript::Resources().GetCurrencyAmount("MorningTicket") == 1; }, 20));
}

// Each answer is lost for good. What was granted is there after the next start, and nothing comes again.
TEST_F(PaidOnce, ANewStartFindsWhatWasLost)
{
    const List<Payment> claims = Claims();
    for (const Payment& claim : claims) {
        Change(claim.before);
        const UnsentRequest request = claim.ask(server);
        server.Fail(PathOf(*request), Fault::Cut, 1);
        request->Execute();
        Frames(4);
        server.Heal();
    }
    server.Settle();
    const std::string owned = Owned();
    SpindleStartUpScene::Instance()->ReloadGame();
    ASSERT_TRUE(Until([] { return !MainMenuStackRoot::isTop(); }, 20));
    ASSERT_TRUE(Until([] { return MainMenuStackRoot::isTop(); }, 60));
    Settle();
    EXPECT_EQ(Owned(), owned);
    ExpectAgreement();
    for (const Payment& claim : claims) {
        SCOPED_TRACE(claim.name);
        Ask(claim);
        Rest();
        EXPECT_EQ(Owned(), owned);
    }
    ExpectAgreement();
}

// A cup lasts a week. On its last day nobody plays, and the ranks are paid.
TEST_F(PaidOnce, Cups)
{
    constexpr int64_t kWeek = 7 * kSecondsPerDay;
    const int untilNext = int((kWeek - NowSeconds() % kWeek) / 3600) + 1;
    const auto begin = [&](int hours) {
        server.GoAhead(hours);
        GetNewPVEProgress({"Cup-1"})->Execute();
        GetAllCurrency()->Execute(); // which may have grown meanwhile
        Frames(6);
        server.Settle();
        server.Change([](Value& player) {
            player["books"]["Cup-1"]["Chapters"]["T3"].Set("FreeEntry", 0);
            player["books"]["Cup-1"]["Chapters"]["T3"].Set("Best", 500);
        });
        Keep();
    };
    begin(untilNext);
    Check({{"the entrance", [](LocalServer&) { return JoinChapter("Cup-1", "T3", 0); }, R"({"currencies": {"CupTicket": 3}})"}});
    begin(untilNext + 6 * 24 + 1);
    Check({{"a rank", [](LocalServer&) { return ClaimLeaderboardRewards("Cup-1", "T3", 0); }}});
    server.GoAhead(0);
}
