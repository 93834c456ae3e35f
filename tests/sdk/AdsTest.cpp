// Adverts as the phone's mediators bring them. Nobody advertises on a desktop, so the tests play the mediators.

#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/system/App.h"
#include "engine/system/Files.h"
#include "engine/system/NativeLayer.h"
#include "engine/system/Services.h"
#include "localserver/Request.h"
#include "sdk/AdsPackage.h"
#include "sdk/core/CommonConfig.h"
#include "sdk/NorvanePlatform.h"
#include "tests/support/Game.h"

static constexpr char kMediators[] = "com.norvane.ads.utils.NetworkMediatorBridge", kListener[] = "AdsEventsListener";

// One entry of the configuration that the server hands out. Id and version are the same for all,
// so only key, value, type, tags and their order can decide between two entries.
static Value Setting(const char* key, const std::string& value, const ValueList& tags = {}, const char* type = "AdsConfig-android")
{
    return ValueMap{{"key", key}, {"id", "1"}, {"description", ""}, {"version", 1}, {"value", value}, {"configType", type}, {"tags", tags}};
}

// Test and game in one. Start lets the callbacks of the film write into told, and the tests read
// from that text what happened and in which order. Each event ends with a blank, and so do the
// expected texts.
struct Ads : testing::Test, Game {
    void Start(const ValueList& settings)
    {
        // Both this and the answer must be in place before Init; the second after it gives the
        // settings time to arrive.
        Services::Get().adverts.hasAdverts = true;
        server.Answer("services/resolver/v1/apps/" + CommonConfig::GetApiKey() + "/configuration", "!" + Json::Write(settings));
        ads = AdsPackage::AdsApi();
        ads->Init(false, "");
        Seconds(1);
        IAdsApi::Heard& film = ads->Rewarded();
        film.shown = [this] { told += "shown "; };
        film.finished = [this] { told += "finished "; };
        film.showFailed = [this](std::string reason) { told += reason + " "; };
        film.rewarded = [this](std::string item, int amount) { told += std::to_string(amount) + " " + item + " "; };
    }
    std::string Show()
    {
        // Cleared only here. What comes after the last second of this method is added to told,
        // where a test can still read it after waiting longer.
        told.clear();
        ads->LoadRewarded();
        Seconds(1);
        ads->ShowRewarded(Placement("store"));
        Seconds(1);
        return told;
    }
    // What the phone says after a film was asked for, one message after the other.
    static void PhoneSays(List<std::string> messages)
    {
        // Replaces the mediator's call until it is replaced again. The messages are moved into the
        // function, since it runs after PhoneSays has returned. A reward comes as name and value
        // pairs, here 2 coins, which tells it from the 1 coin paid without PhoneSays.
        NativeLayer::Replace(kMediators, "showRewardedMax", [messages = std::move(messages)](const ValueList&) {
            for (const std::string& message : messages)
                NativeLayer::Send(kListener, message, message == "HandleRewardedReward" ? "currencyType&:&coins&,&amount&:&2" : "{}");
            return Value();
        });
    }
    Ptr<IAdsApi> ads;
    std::string told;
};

TEST_F(Ads, EachFilmEndsOnceAndTheNextOneFollows)
{
    Start({});
    EXPECT_EQ(Show(), "shown 1 coins finished ");
    PhoneSays({"HandleRewardedShown", "HandleRewardedFinished", "HandleRewardedReward", "HandleRewardedFinished"});
    // The second end of each film must be told neither at once nor as the end of the film after
    // it, while a reward that follows the first end still counts.
    for (int film = 0; film < 2; film++) EXPECT_EQ(Show(), "shown finished 2 coins ") << "though the last one has paid late";

    PhoneSays({"HandleRewardedShown"}); // and never anything more
    EXPECT_EQ(Show(), "shown ");
    // No end has been heard of the film before, so it still counts as showing and the next one is
    // refused.
    EXPECT_EQ(Show(), "ALREADY_SHOWING ");
    Seconds(5);
    // The missing end is made up. Since the film was shown the two calls of Show have taken 3
    // seconds, and these are 5 more, so it comes between the third and the eighth.
    EXPECT_EQ(told, "ALREADY_SHOWING finished ");
    // The phone's own end arrives after the made-up one and must not be told again.
    NativeLayer::Send(kListener, "HandleRewardedFinished", "");
    Seconds(1);
    EXPECT_EQ(told, "ALREADY_SHOWING finished ");
    Seconds(2);
    EXPECT_EQ(server.Reports("sys.ad_dismissed").back()["reason"], "ARTIFICIAL_DISMISS");
}

TEST_F(Ads, ACapHoldsForItsPlayerAlsoAfterAStart)
{
    // Only the first rule holds, one film a day. The others would allow none at all, but have
    // their unit in small letters, their number as a text, or are no rule; if one of them counted,
    // even the first film would be refused.
    const ValueList settings{Setting("properties", R"({"cappingRules": [{"impressions": 1, "unit": "DAY", "period": 1},
        {"impressions": 0, "unit": "day", "period": 1}, {"impressions": "0", "unit": "DAY", "period": 1}, 5]})",
        {"type_rewarded"}, "AdsSupplyConfig")};
    NorvanePlatform::SetProfileUserId("first");
    Start(settings);
    EXPECT_EQ(Show(), "shown 1 coins finished ");
    EXPECT_EQ(Show(), "CAPPING_RULE ");
    // The game is ended and prepared anew, so a count held only in its objects would be lost here.
    QuitGame();
    App::Prepare();
    Start(settings);
    EXPECT_EQ(Show(), "CAPPING_RULE ");
    // The count goes with the player: second starts with none, and first finds his own again
    // afterwards.
    NorvanePlatform::SetProfileUserId("second");
    EXPECT_EQ(Show(), "shown 1 coins finished ");
    NorvanePlatform::SetProfileUserId("first");
    EXPECT_EQ(Show(), "CAPPING_RULE ");
}

TEST_F(Ads, TheSettingThatFitsBestCounts)
{
    // Five entries share one key and differ in value and tags. An entry is out if one of its tags
    // does not fit: a banner in unit a gets 3, since 4 wants a rewarded film as well. The more
    // tags fit, the better, and between equals such as 4 and 5 the earlier one stands. Blanks
    // around a value do not matter.
    Start({Setting("nimbus_timeout_seconds", "1"), Setting("nimbus_timeout_seconds", " 2 ", {"type_rewarded"}),
        Setting("nimbus_timeout_seconds", "3", {"unit_a"}), Setting("nimbus_timeout_seconds", "4", {"unit_a", "type_rewarded"}),
        Setting("nimbus_timeout_seconds", "5", {"unit_a", "type_rewarded"}), Setting("should_forward_placement_mediator", "yes"),
        Setting("unified_id_enabled", " TRUE "), Setting("rtb_max_competitions_lost_reload", "1e999"),
        Setting("rtb_padding_cpm_tier_bounds", ""), Setting("rtb_padding_cpm_tier_percents", R"([1, "2.5", "x", {}, null])"),
        Setting("properties", R"({"enabled": "false", "opportunities": [1e300, {}, 3.7], "opportunitiesPerAd": -1e300})", {},
            "AdsSupplyConfig")});
    const struct {
        AdsFilter what;
        double seconds;
    } cases[] = {{{}, 1}, {{.type = AdType::REWARDED}, 2}, {{.type = AdType::BANNER, .unit = "a"}, 3},
        {{.type = AdType::REWARDED, .unit = "a"}, 4}, {{.type = AdType::REWARDED, .unit = "b"}, 2}};
    for (const auto& c : cases) EXPECT_EQ(AdsConfig::Number("nimbus_timeout_seconds", c.what), c.seconds) << c.what.unit;
    EXPECT_EQ(AdsConfig::Number("nimbus_close_delay_seconds"), 5) << "nobody has set it";
    // 1e999 is more than a double can hold, and it gives 0 instead of infinity.
    EXPECT_EQ(AdsConfig::Number("rtb_max_competitions_lost_reload"), 0);
    // Only a form of true switches a flag on; yes does not.
    EXPECT_FALSE(AdsConfig::Flag("should_forward_placement_mediator"));
    EXPECT_TRUE(AdsConfig::Flag("unified_id_enabled"));
    EXPECT_EQ(AdsConfig::Numbers("rtb_padding_cpm_tier_bounds", {}), (List<double>{5, 20, 40, 999}));
    // What is no number becomes 0 instead of being dropped, so the entries after it keep their
    // places. A number written as text is read.
    EXPECT_EQ(AdsConfig::Numbers("rtb_padding_cpm_tier_percents", {}), (List<double>{1, 2.5, 0, 0, 0}));
    const SupplyConfig supply = SupplyConfig::Of(AdType::REWARDED, nullptr);
    EXPECT_TRUE(supply.isEnabled) << "a text is no answer";
    // 1e300 is held at the largest int, the object counts as 0, and 3.7 loses its fraction.
    EXPECT_EQ(supply.opportunities, (List<int>{std::numeric_limits<int>::max(), 0, 3}));
}

TEST_F(Ads, BrokenKeysAreNoneAndTheGameGoesOn)
{
    const std::string folder = Files::TemporaryFolder() + "/settings";
    // The keys are looked for below the settings folder, so it is moved to a temporary one before
    // the files are written there.
    Files::SetSettingsFolder(folder);
    const struct {
        const char *file, *unit;
    } cases[] = {
        {R"({"configurations": [)", ""},
        {R"({"configurations": [5]})", ""},
        {R"({"configurations": [{"configName": "default", "providers": [{"provider": "max", "configuration": [{"type": "rewarded"}]}]}]})",
            ""},
        {R"({"configurations": [{"configName": "first", "providers": [{"provider": "max", "configuration": [
            {"type": "rewarded", "key": "theirs", "platform": "ios", "environment": "production"},
            {"type": "rewarded", "key": "ours", "platform": "android", "environment": "production"}]}]}]})",
            "ours"},
    };
    // Each round overwrites the same file, so Read has to look at the disk each time.
    for (const auto& c : cases) {
        Files::Write(folder + "/NorvaneAds/" + CommonConfig::GetApiKey() + "/AdsKeysConfig.json", c.file);
        // A file that breaks off, an entry of the wrong kind or a unit without its key must give
        // no unit and must not throw. Of the two complete keys in the last file the one for
        // android is taken, though ios comes first.
        EXPECT_EQ(AdsKeysConfig::Read("", false).maxRewarded, c.unit) << c.file;
    }
}

// ---- The bidder against the waterfall

struct Bidding : Ads {
    // Adds to a test's own settings the two that bring the bidder into play.
    void Begin(const ValueList& settings)
    {
        ValueList all = settings;
        all.push_back(Setting("mastfold_enabled", "true"));
        all.push_back(Setting("rtb_enabled_ratio", "1"));
        Start(all);
        // Set by hand, without waiting for a mediator to report it.
        nimbus->state = MediatorAdapter::State::Ready;
    }
    // Members are made in the order in which they stand here: keys must come first, as the other
    // three take it, and nimbus before rtb.
    AdsKeysConfig keys{.maxInterstitial = "b1", .maxRewarded = "a2", .mastfoldToken = "token", .mastfoldSecret = "secret"};
    Ptr<MaxAdapter> max = New<MaxAdapter>(keys);
    Ptr<NimbusAdapter> nimbus = New<NimbusAdapter>(keys);
    Ptr<RtbManager> rtb = New<RtbManager>(nimbus, keys);
};

TEST_F(Bidding, BeginsAboveWhatTheWaterfallPays)
{
    Begin({Setting("rtb_extra_padding_percent", "5", {"net_applovin"})});
    const std::string path = "services/mastfold/v2/product/" + CommonConfig::GetApiKey() + "/ad-units";
    const auto fetch = [&](const char* forecasts) {
        server.Answer(path, std::string("!") + forecasts);
        rtb->FetchForecasts("DE");
        Seconds(1);
    };
    // good is listed twice; the first entry counts, as the prices below come from 30 and not from
    // 99.
    fetch(R"([{"adUnitId": "a2", "lineItems": [{"networkLineItemId": "good", "networkName": "admob", "estimatedCpm": 30,
        "paddingPercentage": 1}, {"networkLineItemId": "good", "networkName": "admob", "estimatedCpm": 99},
        {"networkLineItemId": "last", "networkName": "admob", "isBackfill": true},
        {"networkLineItemId": "odd", "networkName": "admob", "shouldIgnore": true}]}, {"adUnitId": "b1", "lineItems": []}])");
    const Request request = server.LastRequestAsSent(path);
    EXPECT_EQ(request.headers["authorization"], "Bearer token");
    // The units are signed as a2, b1 but asked for as b1, a2, so one order cannot serve for both.
    EXPECT_EQ(request.headers["x-mastfold-signature"], Hex(HmacSha256("secret", "a2:b1:" + CommonConfig::GetApiKey())));
    EXPECT_EQ(request.query, (std::vector<std::pair<std::string, std::string>>{{"adUnitId", "b1"}, {"adUnitId", "a2"}, {"country", "DE"}}));

    // Makes a missing price visible, which is something else than a price of 0.
    constexpr double kNone = -1;
    // A revenue of 0.01 for one film is 10 for a thousand. The percentages are added up before
    // they are applied: 10 with 10 + 5 % is 11.5, while one after the other would give 11.55. For
    // good it is 10 + 1 %, which makes 33.3 of the forecast 30 and 11.1 of the exact 10.
    const struct {
        const char *line, *network, *precision;
        double revenue, price; // of one, of a thousand
    } cases[] = {
        {"new", "applovin", "exact", 0.01, 11.5},   // a tenth for its tier, and 5 % for the network
        {"new", "vungle", "exact", 1, 1100},        // above all tiers
        {"new", "vungle", "estimated", 1, kNone},   // nobody knows its worth
        {"good", "admob", "estimated", 0.01, 33.3}, // the forecast, with its own padding
        {"good", "admob", "exact", 0.01, 11.1},
        {"last", "admob", "exact", 0.01, 0},
        {"odd", "admob", "exact", 0.01, kNone},
    };
    for (const auto& c : cases) {
        // A funnel of its own for each case, so that no film loaded earlier can set the price.
        LoadFunnel main(AdType::REWARDED, AdMediator::MAX);
        main.Begin("a2", {});
        EXPECT_EQ(rtb->FloorPrice(&main), 0) << "there is nothing to beat yet";
        main.Loaded({.NetworkLineItemId = c.line, .Revenue = c.revenue, .Precision = c.precision, .Network = c.network});
        EXPECT_NEAR(rtb->FloorPrice(&main).value_or(kNone), c.price, 1e-6) << c.line << " " << c.precision;
    }

    const int asked = server.CountRequests(path);
    rtb->FetchForecasts("DE");
    Seconds(1);
    EXPECT_EQ(server.CountRequests(path), asked) << "they are good for eight hours";
}

TEST_F(Bidding, WhoeverPaysEnoughIsShown)
{
    Begin({Setting("rtb_max_competitions_lost_reload", "1")});
    std::string shown;
    // These play the phone's stock of films: a reported load fills them below, showing or
    // dismissing empties them.
    bool hasMain = false, hasBid = false;
    // The method's name is copied into the function, because the loop's variable is gone when it
    // runs. The text and the flags are taken by reference, as the test reads and sets them too.
    for (const char* method : {"showRewardedMax", "showRewardedNimbus", "dismissRewardedNimbus"})
        NativeLayer::Replace(kMediators, method, [&, method](const ValueList&) {
            shown += std::string(method) + " ";
            (std::string_view(method) == "showRewardedMax" ? hasMain : hasBid) = false;
            return Value();
        });
    NativeLayer::Replace(kMediators, "isRewardedAvailableMax", [&](const ValueList&) { return Value(hasMain); });
    NativeLayer::Replace(kMediators, "isRewardedAvailableNimbus", [&](const ValueList&) { return Value(hasBid); });
    // Loading brings nothing by itself; each case reports its outcome through HandleLoaded or
    // HandleLoadFailed.
    for (const char* method : {"loadRewardedMax", "loadRewardedNimbus"})
        NativeLayer::Replace(kMediators, method, [](const ValueList&) { return Value(); });

    const auto eligibility = New<Eligibility>();
    const auto manager = New<FullScreenAdManager>(AdType::REWARDED, max, nimbus,
        FullScreenAdManager::Services{rtb, eligibility, New<InmobiAdapter>(max), keys}, New<FullScreenAdManager::Heard>());
    // One manager goes through all the cases, so their order counts. A bid that just reaches the
    // floor wins: 10 and a tenth are 11, which 11 meets and 10.9 does not. The losing 10.9 is
    // still held in the last case, but the setting above allows one lost competition, so it is
    // dismissed before the main film is shown.
    const struct {
        const char *main, *bid; // what each loads; none: nothing
        const char* shown;
    } cases[] = {
        {"0.01", nullptr, "showRewardedMax "}, {nullptr, "1", "showRewardedNimbus "},
        {"0.01", "11", "showRewardedNimbus "},                                                             // 10 and a tenth
        {"0.01", "10.9", "showRewardedMax "}, {"0.01", nullptr, "dismissRewardedNimbus showRewardedMax "}, // the same bid would never win
    };
    for (const auto& c : cases) {
        shown.clear();
        manager->Load();
        Seconds(70); // the longest wait between two requests
        if (c.main) {
            manager->HandleLoaded(false,
                R"({"network_name": "VUNGLE", "impression_precision": "exact", "impression_revenue": ")" + std::string(c.main) + "\"}");
            hasMain = true;
        } else {
            manager->HandleLoadFailed(false, R"({"reason": "no_fill"})");
        }
        if (c.bid) {
            manager->HandleLoaded(true, R"({"network": "aps", "auction_id": "x", "bid_raw": )" + std::string(c.bid) + "}");
            hasBid = true;
        }
        manager->Show(Placement());
        EXPECT_EQ(shown, c.shown) << (c.bid ? c.bid : "no bid");
        // The film is reported as shown and closed, so that the next round does not load while
        // this one still counts as open.
        manager->HandleShown("{}");
        manager->HandleDismissed();
    }
}
