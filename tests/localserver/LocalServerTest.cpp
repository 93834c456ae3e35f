#include "localserver/LocalServer.h"

#include "battle/session/BattleMessage.pb.h"
#include "engine/core/Json.h"
#include "engine/core/readers/FlexBuffers.h"
#include "engine/core/Text.h"
#include "engine/net/WebSocket.h"
#include "engine/system/Files.h"
#include "localserver/Answers.h"
#include "localserver/people/Person.h"
#include "localserver/PlayerFile.h"
#include "localserver/RunningWeeks.h"
#include "localserver/SampleContent.h"
#include "localserver/Signature.h"
#include "net/ICMPMessageType.h"
#include "tests/support/SecondsOfWork.h"
#include "tests/support/TestRun.h"

#include <arpa/inet.h>
#include <curl/curl.h>
#include <filesystem>
#include <map>
#include <sys/socket.h>
#include <unistd.h>

namespace {

struct Got {
    CURLcode result;
    long status = 0;
    std::string body;
};

// A client of its own: the game's is tested against this server.
Got Fetch(const std::string& url, const std::string& form = "", const std::string& header = "", double seconds = 300)
{
    Got got;
    CURL* curl = curl_easy_init();
    curl_slist* headers = header.empty() ? nullptr : curl_slist_append(nullptr, header.c_str());
    curl_easy_setopt(curl, CURLOPT_URL, url.c_str());
    if (!form.empty()) curl_easy_setopt(curl, CURLOPT_POSTFIELDS, form.c_str());
    curl_easy_setopt(curl, CURLOPT_HTTPHEADER, headers);
    curl_easy_setopt(curl, CURLOPT_TIMEOUT_MS, long(seconds * 1000));
    curl_easy_setopt(curl, CURLOPT_WRITEDATA, &got.body);
    curl_easy_setopt(
        curl, CURLOPT_WRITEFUNCTION, +[](char* data, size_t size, size_t count, void* body) {
            static_cast<std::string*>(body)->append(data, size * count);
            return size * count;
        });
    got.result = curl_easy_perform(curl);
    curl_easy_getinfo(curl, CURLINFO_RESPONSE_CODE, &got.status);
    curl_slist_free_all(headers);
    curl_easy_cleanup(curl);
    return got;
}

std::string Form(const LocalServer& server, Fields fields)
{
    fields.emplace_back("unique_nonce", "n");
    fields.emplace_back("ts", "1");
    fields.emplace_back("signature", Sign(fields, "", Json::Parse(server.Settings("server_settings.json"))["client_key"].Text()));
    std::string form;
    for (const auto& [name, value] : fields) {
        char* escaped = curl_easy_escape(nullptr, value.c_str(), int(value.size()));
        form += (form.empty() ? "" : "&") + name + "=" + escaped;
        curl_free(escaped);
    }
    return form;
}

int Knock(const LocalServer& server)
{
    const sockaddr_in door{.sin_family = AF_INET, .sin_port = htons(uint16_t(server.Port())), .sin_addr = {htonl(INADDR_LOOPBACK)}};
    const int one = socket(AF_INET, SOCK_STREAM, 0);
    EXPECT_EQ(connect(one, reinterpret_cast<const sockaddr*>(&door), sizeof door), 0);
    return one;
}

} // namespace

TEST(LocalServer, StartsAtOnce)
{
    LocalServer first;
    double fastest = 1e9;
    for (int i = 0; i < 10; i++) {
        const double before = SecondsOfWork();
        LocalServer another;
        fastest = std::min(fastest, SecondsOfWork() - before);
    }
    EXPECT_LT(fastest, 0.05);
    LocalServer second;
    EXPECT_EQ(Fetch(second.Url("time/")).status, 200);
    EXPECT_EQ(second.CountRequests("time/"), 1);
    EXPECT_EQ(first.CountRequests("time/"), 0);
}

TEST(LocalServer, FailsAsItIsTold)
{
    struct Case {
        const char* name;
        Fault fault;
        CURLcode result;
        long status;
    };
    for (const Case& each : {
             Case{"no reply", Fault::NoReply, CURLE_OPERATION_TIMEDOUT, 0},
             Case{"closed", Fault::Closed, CURLE_GOT_NOTHING, 0},
             Case{"cut", Fault::Cut, CURLE_PARTIAL_FILE, 200},
             Case{"status", Fault::WithStatus(503), CURLE_OK, 503},
             Case{"late", Fault::After(50), CURLE_OK, 200},
             Case{"rubbish", Fault::Raw("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\n\r\nzz\r\n"), CURLE_RECV_ERROR, 200},
         }) {
        SCOPED_TRACE(each.name);
        LocalServer server;
        server.Fail("/time/", each.fault, 1);
        Got got = Fetch(server.Url("time/"), "", "", each.result == CURLE_OPERATION_TIMEDOUT ? 0.2 : 300);
        EXPECT_EQ(got.result, each.result);
        EXPECT_EQ(got.status, each.status);
        EXPECT_TRUE(server.Settle());
        EXPECT_EQ(Fetch(server.Url("time/")).status, 200);
    }
}

TEST(LocalServer, TakesOnlySignedRequests)
{
    LocalServer server;
    // The last one is signed by hand with the key of the sample settings, over "n_z1ts1unique_noncenuser_IDa?".
    std::string form = "user_ID=a%C3%BC&ts=1&unique_nonce=n&n_z=1&signature=";
    EXPECT_EQ(Fetch(server.Url("lk_scs/set_scs_attributes/"), form + "wrong").status, 403);
    EXPECT_EQ(server.Complaints().size(), 1);
    EXPECT_EQ(Fetch(server.Url("lk_scs/set_scs_attributes/"), form + "Aco8WJkLRAGIbOqmerKI9fSldR5Lsbsr1PWmswE6_1E%3D&later=1").status, 200);
}

TEST(LocalServer, PlaysWithNobodyElse)
{
    LocalServer server(0, "secret");
    const Value settings = Json::Parse(server.Settings("server_settings.json"));
    const std::string game = settings["server_url"].Text();
    const std::string file = settings["cdn_url"].Text() + "version.json";
    const struct {
        std::string address;
        long status;
        const char *form = "", *header = "";
    } cases[] = {{game + "time/0", 200}, {server.Url("time/0"), 403}, {server.Url("secre/time/0"), 403},
        {server.Url("publish/a/b/0/x/0/1"), 403}, {file, 200}, {file, 403, "a=b"},
        {file, 200, "", "Cookie: session=stale"}, // from the player it would mean that his match in an invasion was broken off
        {settings["services_url"].Text() + "config/v1", 200}, {server.Url("services/config/v1"), 403},
        {settings["support_url"].Text() + "hc", 200}};
    for (const auto& c : cases) EXPECT_EQ(Fetch(c.address, c.form, c.header).status, c.status) << c.address << c.form << c.header;

    // Headers may also follow a body: these would open a socket to the boss's lobby.
    constexpr std::string_view kLate = "GET /content/a HTTP/1.1\r\nHost: localhost\r\nTransfer-Encoding: chunked\r\n\r\n0\r\n"
                                       "Connection: upgrade\r\nUpgrade: websocket\r\nSec-WebSocket-Version: 13\r\n"
                                       "Sec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n";
    std::string answer(12, ' ');
    const int late = Knock(server);
    EXPECT_EQ(send(late, kLate.data(), kLate.size(), 0), ssize_t(kLate.size()));
    EXPECT_EQ(recv(late, answer.data(), answer.size(), MSG_WAITALL), ssize_t(answer.size()));
    EXPECT_EQ(answer, "HTTP/1.1 403");
    close(late);

    // A crowd at the door does not keep him out.
    std::vector<int> crowd(400);
    std::ranges::generate(crowd, [&] { return Knock(server); });
    EXPECT_EQ(Fetch(game + "time/0").status, 200);
    for (const int one : crowd) close(one);
}

TEST(LocalServer, OutlivesWhoTalksOnWhileItSaysGoodbye)
{
    const LocalServer server;
    constexpr std::string_view kOpening = "GET /feud HTTP/1.1\r\nHost: localhost\r\nConnection: upgrade\r\nUpgrade: websocket\r\n"
                                          "Sec-WebSocket-Version: 13\r\nSec-WebSocket-Key: dGhlIHNhbXBsZSBub25jZQ==\r\n\r\n";
    const auto frame = [](char kind, const std::string& text) { return std::string{kind, char(0x80 | text.size()), 0, 0, 0, 0} + text; };
    std::string frames = frame('\x82', "{}\x1e") + frame('\x02', "x"); // a greeting that no hub knows, and a message in pieces
    for (int piece = 0; piece < 20; piece++) frames += frame('\0', "x");
    frames += frame('\x80', "x");
    std::vector<int> talkers(30);
    for (int& one : talkers) {
        one = Knock(server);
        std::string answer(12, ' ');
        EXPECT_EQ(send(one, kOpening.data(), kOpening.size(), 0), ssize_t(kOpening.size()));
        EXPECT_EQ(recv(one, answer.data(), answer.size(), MSG_WAITALL), ssize_t(answer.size()));
        EXPECT_EQ(send(one, frames.data(), frames.size(), 0), ssize_t(frames.size()));
    }
    EXPECT_EQ(Fetch(server.Url("time/0")).status, 200);
    for (const int one : talkers) close(one);
}

TEST(LocalServer, AnswersWhatStartAndHomeAskFor)
{
    LocalServer server;
    const std::pair<const char*, int> cases[] = {{"lk_scs/get_segment/", 38000}, {"lk_scs/set_scs_attributes/", 38001},
        {"ic_multiplayer/set_client_data/", 21}, {"ic_multiplayer/get_player_profile/", 48}, {"ic_multiplayer/superstars/get/", 7004},
        {"pve/progress/", 3150}, {"lk_userdata/get_player_state_r43", 20001}, {"ic_billing/get_gross_revenue/", 28502},
        {"lk_league/get_player_league_data/", 42000}, {"lk_tournament/r6/notify/get/", 2060}, {"lk_tournament/r6/notify/ack/", 2070},
        {"lk_userdata/get_client_setting/", 58011}, {"lk_userdata/get_monthly_calendar/", 3170}, {"lk_rules_events/get_progress/", 3401},
        {"lk_rules_events/update_events/", 3414}, {"lk_mp/get_moment_posters/", 57001},
        {"lk_reactivation/get_reactivation_progression/", 55008}, {"ic_mail/get_mail_unreads/", 306}, {"ic_mail/r37/get_mail_range/", 301},
        {"lk_invasion/overall/get_invasion_data/", 28001}, {"lk_sbg/get_active_events/", 13000},
        {"lk_belt_rune/get_belt_rune_by_user_id/", 39000}, {"offers/get_offer_sbl/", 7058}};
    for (const auto& [path, type] : cases) {
        const Value messages = Json::Parse(Fetch(server.Url(path), Form(server, {})).body)["data"];
        EXPECT_TRUE(std::ranges::any_of(messages.List(), [&](const Value& message) { return message[0].To<int>() == type; })) << path;
    }
    for (const char* path : {"lk_userdata/get_user_data_r43/", "lk_modular_pve/get_new_pve_data/"})
        EXPECT_TRUE(ReadFlexBuffers(Fetch(server.Url(path), Form(server, {})).body)["data"].IsList()) << path;
    EXPECT_TRUE(server.Complaints().empty());
}

TEST(LocalServer, ARefusalChangesNothing)
{
    LocalServer server;
    const auto succeeds = [&](const char* path, const Fields& fields) {
        return Json::Parse(Fetch(server.Url(path), Form(server, fields)).body)["success"].Bool();
    };
    const char *claim = "lk_rules_events/claim_milestone_reward/", *fill = "lk_superstars/superstar/hollow/fill/";
    EXPECT_TRUE(succeeds(claim, {{{"milestone_id", "1"}}}));
    server.Change([&](Value& player) { player["tokens"].Set("Token_Silver", 0); });

    struct Case {
        const char *name, *path;
        Fields fields;
    };
    const Case cases[] = {
        {"a milestone for the second time", claim, {{{"milestone_id", "1"}}}},
        {"a milestone that is not reached", claim, {{{"milestone_id", "3"}}}},
        {"an evolution with coins but without tokens", "lk_superstars/superstar/evo/", {{{"wrestler_id", "SS_1521S"}}}},
        {"more stars than are hollow", fill, {{{"wrestler_id", "SS_1042G"}, {"num_hollow_to_fill", "99"}}}},
        {"fewer stars than none", fill, {{{"wrestler_id", "SS_1042G"}, {"num_hollow_to_fill", "-1"}}}},
    };
    const std::string before = Json::Write(server.Player());
    for (const Case& each : cases) {
        EXPECT_FALSE(succeeds(each.path, each.fields)) << each.name;
        EXPECT_TRUE(Json::Write(server.Player()) == before) << each.name;
    }
}

TEST(LocalServer, AnInvasionPaysOnceAndMailsWhatNobodyHasClaimed)
{
    LocalServer server;
    server.Change({{"faction", ValueMap{{"syndicate_id", Faction(7).Id()}, {"role", "Recruit"}}}});
    const auto succeeds = [&](const char* path, const Fields& fields = {}) {
        return Json::Parse(Fetch(server.Url(path), Form(server, fields)).body)["success"].Bool();
    };
    const int hours = RunningWeeks::HoursUntil("InvasionDetail.BattleStart");
    server.GoAhead(hours);
    EXPECT_TRUE(succeeds("lk_invasion/overall/get_invasion_data/"));
    EXPECT_TRUE(succeeds("lk_invasion/overall/reset_energy/"));

    const std::string man = SampleContent().Row("WrestlerMapLTS", server.Player()["superstars"][0]["ID"].Text())["Short"].Text();
    int place = 0;
    const auto attack = [&] {
        const std::string city = std::to_string(place / 20 + 1) + ":" + std::to_string(place / 4 % 5);
        return Fields{
            {{"element_id", city}, {"node_id", std::to_string(place % 4)}, {"slot_id", "0"}, {"wrestlers", Json::Write(ValueList{man})}}};
    };
    const auto end = [&] { return succeeds("lk_invasion/match/end_match/", attack()); };
    const auto coins = [&] { return server.Player()["currencies"]["SoftCurrency"].To<int64_t>(); };
    const auto salts = [&] { return server.Player()["currencies"]["Smelling_Salts"].To<int64_t>(); };
    const int64_t before = coins(), saltsBefore = salts();
    EXPECT_FALSE(end()) << "a match that has not begun";
    while (place < 80 && !succeeds("lk_invasion/match/start_match/", attack())) ++place; // few are in reach
    const auto startGame = [&] { EXPECT_EQ(Fetch(server.Url("lk_userdata/get_user_data_r43/"), Form(server, {})).status, 200); };
    const auto startBattle = [&] {
        return succeeds("lk_battle/start_match/", {{{"quest_id", "PVP_Single"}, {"match_type", "pve"}, {"difficulty", "0"}}});
    };
    EXPECT_TRUE(startBattle());
    startGame();
    startGame();
    EXPECT_EQ(server.Player()["invasion"]["attacks"].size(), 1) << "closed in the middle of a fight, it is lost";
    EXPECT_FALSE(server.Player()["invasion"]["attacks"][0]["won"].Bool());
    const auto tells = [](const Value& mail) { return mail["body"] == Value("!!UNSEEN_MATCH_LOST"); };
    EXPECT_EQ(std::ranges::count_if(server.Player()["mail"].List(), tells), 1);
    EXPECT_EQ(coins(), before);
    EXPECT_TRUE(succeeds("lk_invasion/match/start_match/", attack()));
    EXPECT_TRUE(startBattle());
    EXPECT_TRUE(succeeds("lk_consumables/use_consumable/", {{{"consumable_id", "Smelling_Salts"}}}));
    EXPECT_EQ(salts(), saltsBefore - 1);
    server.Change({{"battle_result", ValueMap{{"victory", true}, {"stars", 3}, {"loot_gems", 0}, {"superstars", ValueList()}}}});
    EXPECT_TRUE(end());
    EXPECT_TRUE(end()) << "the reply may have got lost";
    startGame();
    EXPECT_EQ(coins() - before, 300);
    EXPECT_EQ(salts(), saltsBefore) << "the match was over before they were used";

    server.GoAhead(hours + 72); // the next one has begun
    EXPECT_TRUE(succeeds("lk_invasion/overall/get_invasion_data/"));
    const auto isPrize = [](const Value& mail) { return mail["subject"] == Value("!!INVASION_MAIL"); };
    EXPECT_EQ(std::ranges::count_if(server.Player()["mail"].List(), isPrize), 1);
}

TEST(LocalServer, ARepeatedPullIsPaidOnceAndTellsTheBalancesAgain)
{
    LocalServer server;
    const std::string before = Json::Write(server.Player()["currencies"]);
    const std::string form =
        Form(server, {{{"event_type_id", "Gacha_Village"}, {"amount", "1"}, {"use_token", "1"}, {"request_id", "one"}}});
    const Value first = Json::Parse(Fetch(server.Url("lk_gacha/r7/open_gacha/"), form).body)["data"];
    const std::string paid = Json::Write(server.Player()["currencies"]);
    EXPECT_NE(paid, before);
    EXPECT_EQ(Json::Parse(Fetch(server.Url("lk_gacha/r7/open_gacha/"), form).body)["data"], first);
    EXPECT_EQ(Json::Write(server.Player()["currencies"]), paid);
}

TEST(LocalServer, DrawsLootByTheOddsThatTheGameShows)
{
    constexpr int kCalls = 20, kPulls = 500;
    LocalServer server;
    server.Change([&](Value& player) { player["currencies"].Set("HardCurrency", 100'000'000); });
    for (const std::string id : {"Gacha_Harbour", "Gacha_Fame"}) {
        std::map<std::string, double> shares; // what was drawn, less what the odds say
        for (int call = 0; call < kCalls; ++call) {
            const std::string form = Form(server, {{{"event_type_id", id}, {"amount", std::to_string(kPulls)}, {"use_token", "1"}}});
            const ValueList messages = Json::Parse(Fetch(server.Url("lk_gacha/r7/open_gacha/"), form).body)["data"].List();
            const Value pull = messages.Find([](const Value& message) { return message[0] == Value(ICMPMessageType::OPEN_GACHA); });
            for (const Value& reward : pull[2].List())
                if (const Value record = Json::Parse(reward.Text()); !record.Contains("is_bonus_item"))
                    shares["!!GACHA_" + record["gacha_id"]["DisplayTier"].Text() + "_STRING"] += 100.0 / kCalls / kPulls;
        }
        for (const std::string& odds : Split(SampleContent().Row("GachaEvents", id)["DropRate"].Text(), ';'))
            shares[odds.substr(odds.find(':') + 1)] -= std::stod(odds);
        for (const auto& [rank, difference] : shares) EXPECT_NEAR(difference, 0, 2) << id << " " << rank;
    }
}

// A record that an older server or a hand has left half done stops those who need it, and nobody else.
TEST(LocalServer, AnswersThePlayerWhateverTheOthersStumbleOver)
{
    LocalServer server;
    server.Change({{"feud", ValueMap{{"id", "Feud"}}}});
    for (int i = 0; i < 3; ++i) EXPECT_EQ(Fetch(server.Url("lk_league/get_player_league_data/"), Form(server, {})).status, 200);
    EXPECT_EQ(server.Complaints().size(), 1) << "told once";
}

TEST(LocalServer, GivesOutPartsOfFiles)
{
    LocalServer server;
    server.Serve("content/digits", "0123456789");
    const std::pair<const char*, const char*> cases[] = {
        {"2-4", "234"}, {"8-", "89"}, {"-3", "789"}, {"7-99", "789"}, {"10-", ""}, {"5-2", ""}, {"-0", ""}, {"5", ""}};
    for (const auto& [range, part] : cases) {
        const Got got = Fetch(server.Url("content/digits"), "", std::string("Range: bytes=") + range);
        EXPECT_EQ(got.body, part) << range;
        EXPECT_EQ(got.status, *part ? 206 : 416) << range;
    }
}

// Each name under which a file is given out costs the server's memory, and strangers may ask for files, too.
TEST(LocalServer, KnowsEachFileByOneName)
{
    const SampleContent content;
    EXPECT_TRUE(content.Find("messages/ring.png"));
    for (const char* path : {"./messages/ring.png", "messages/./ring.png", "messages//ring.png", "messages/../messages/ring.png"})
        EXPECT_FALSE(content.Find(path)) << path;
}

TEST(LocalServer, KeepsChannelsBetweenPolls)
{
    LocalServer server;
    auto poll = [&](const std::string& since) { return Json::Parse(Fetch(server.Url("v2/subscribe/key/a,b/0?uuid=u&tt=" + since)).body); };
    auto time = [](const Value& answer) { return answer["t"]["t"].Text(); };
    std::string start = time(poll("0"));
    server.Publish("a", R"([90, 0, "news"])");
    server.Publish("c", R"("for others")");
    Fetch(server.Url("publish/key/key/0/b/0/%22one%2Ftwo%22"));
    Value news = poll(start);
    ASSERT_EQ(news["m"].size(), 2);
    EXPECT_EQ(news["m"][0]["d"], Json::Parse(R"([90, 0, "news"])"));
    EXPECT_EQ(news["m"][1]["d"], Value("one/two"));

    Value history = Json::Parse(Fetch(server.Url("v2/history/sub-key/key/channel/b?count=5&include_token=true")).body);
    EXPECT_EQ(history[0][0]["message"], Value("one/two"));
    EXPECT_EQ(history[1].To<std::string>(), time(news));

    Fetch(server.Url("publish/key/key/0/box:log/0/%22drawn%22")); // logs outlive the server
    Fetch(server.Url("publish/key/key/0/box:log/0/" + std::string(254, '[') + std::string(254, ']')));
    for (int runs = 0; runs < 2; runs++) {
        server.Restart();
        history = Json::Parse(Fetch(server.Url("v2/history/sub-key/key/channel/box:log?count=5")).body);
        EXPECT_EQ(history[0], Json::Parse(R"(["drawn"])"));
    }
}

TEST(PlayerFile, BelongsToOneServerAndSurvivesDamage)
{
    TestRun run;
    const std::string path = Files::PersistentFolder() + "/player.json";
    {
        PlayerFile file(path);
        EXPECT_FALSE(file.Read());
        file.Save(R"({"id": "player-1"})");
        EXPECT_THROW(PlayerFile second(path), std::runtime_error);
    }
    Files::MakeFolder(path + ".before"); // takes no copy, as a full disk
    EXPECT_EQ(PlayerFile(path).Read()["id"], "player-1");
    Files::DeleteFolder(path + ".before");
    EXPECT_EQ(PlayerFile(path).Read()["id"], "player-1");
    for (const char* damaged : {"{\"id\": ", "", "[1]", "{}"}) {
        Files::Write(path, damaged);
        EXPECT_EQ(PlayerFile(path).Read()["id"], "player-1") << "as it was at the last start";
    }
    EXPECT_EQ(Files::Read(path + ".damaged"), "{\"id\": ");
    EXPECT_EQ(Files::Read(path + ".damaged4"), "{}");
    EXPECT_EQ(PlayerFile(path).Read()["id"], "player-1") << "though the last server has died before it saved him";
    Files::Write(path, "{");
    Files::Write(path + ".before", "noise");
    EXPECT_FALSE(PlayerFile(path).Read());
    std::filesystem::create_symlink("another disk", path);
    EXPECT_THROW(PlayerFile(path).Read(), FileError) << "which is not there";
    Files::Write(Files::PersistentFolder() + "/another disk", "{}");
    PlayerFile(path).Save(R"({"id": "player-2"})");
    EXPECT_EQ(Files::Read(Files::PersistentFolder() + "/another disk"), R"({"id": "player-2"})");
    Files::Delete(path);
    Files::MakeFolder(path); // cannot be read, as another user's file
    EXPECT_THROW(PlayerFile(path).Read(), FileError);
    EXPECT_TRUE(Files::Exists(path + ".before"));
}

// A device's clock was ahead when the player was here, and is right now.
TEST(PlayerFile, TakesBackWhatHappenedInTheFuture)
{
    TestRun run;
    const int64_t now = NowSeconds(), day = 86400, then = now + 400 * day;
    const std::string path = Files::PersistentFolder() + "/player.json";
    const Value hurt = ValueMap{{"HPInjuredTime", then + 60}, {"CurrentHP", 0}, {"Xp", 1092}};
    const Value chat = ValueMap{{"time", (then - 5) * 10'000'000}};
    Files::Write(path, Json::Write(ValueMap{{"id", "player-1"}, {"last_visit", then}, {"superstars", ValueList{hurt}},
                           {"logs", ValueList{chat}}, {"seat_ends", now + 30 * day}, {"bought_at", now - 30 * day},
                           {"vip", ValueMap{{"vip_end", then - day}}}, {"client_data", Json::Write(ValueMap{{"read_until", then}})}}));
    const Value player = PlayerFile(path).Read();
    for (const int64_t moment : {player["last_visit"].To<int64_t>(), player["superstars"][0]["HPInjuredTime"].To<int64_t>(),
             player["logs"][0]["time"].To<int64_t>() / 10'000'000, Json::Parse(player["client_data"].Text())["read_until"].To<int64_t>()}) {
        EXPECT_LE(moment, now);
        EXPECT_GT(moment, now - 2 * day);
    }
    EXPECT_EQ(player["superstars"][0]["Xp"], 1092);
    EXPECT_EQ(player["seat_ends"], now + 30 * day);
    EXPECT_EQ(player["bought_at"], now - 30 * day);
    EXPECT_EQ(player["vip"]["vip_end"], then - day);
    Files::Write(path, R"({"id": "player-1", "last_visit": 1e308})"); // by hand
    EXPECT_EQ(PlayerFile(path).Read()["last_visit"], 0);
}

// Auto-play against the server's own opponent, and what the campaign gives for it.
TEST(LocalServer, PlaysABattleToItsEnd)
{
    TestRun run;
    LocalServer server;
    Value knuckles = ValueMap{{"ID", "SS_1016G"}, {"CurrentHP", 99999}, {"Level", 50}, {"Loadout", ValueList{"JawJab", "Finisher101"}}};
    Value bell = ValueMap{{"ID", "SS_1021B"}, {"CurrentHP", 900}, {"Level", 1}, {"Loadout", ValueList{"JawJab"}}};
    Value battle = ValueMap{
        {"randomSeed", 7}, {"playerWrestlersList", ValueList{knuckles, nullptr}}, {"opponentWrestlersList", ValueList{bell, bell}}};
    Value start = Json::Parse(
        Fetch(server.Url("lk_battle/start_match/"), Form(server, {{{"quest_id", "Q_QXN_001"}, {"battle_data", Json::Write(battle)}}}))
            .body)["data"][0][2][0];
    std::string id = start["battle_id"].Text();
    auto results = [&] { return Json::Parse(Fetch(server.Url("lk_battle/get_match_results/"), Form(server, {{{"battle_id", id}}})).body); };
    EXPECT_EQ(results()["error"], Json::Parse("[[18001, -50002]]"));

    const auto coins = [&] { return server.Player()["currencies"]["SoftCurrency"].To<int64_t>(); };
    const int64_t before = coins();
    int frames = 0;
    bool over = false;
    auto socket = New<WebSocket>(start["battle_domain"].Text() + "battle/play?battleid=" + id + "&userid=player-1");
    struct Player : Shared {
        std::function<void(const std::string&)> take;
        void Take(const std::string& bytes) { take(bytes); }
    };
    auto player = New<Player>();
    player->take = [&](const std::string& bytes) {
        BattleActionData frame, next;
        ASSERT_TRUE(frame.ParseFromString(bytes));
        over = over || frame.data() == "Victory";
        if (over || ++frames > 100) return;
        for (const BattleAction& action : frame.battleaction()) EXPECT_GT(action.exit_size(), 0);
        next.set_type(58001);
        next.set_index(frame.index() + 1);
        socket->SendBytes(next.SerializeAsString());
    };
    socket->onBytes += Bind(player.get(), &Player::Take);
    socket->Open();
    EXPECT_TRUE(run.Until([&] { return over; }, 60));
    socket->onBytes -= Bind(player.get(), &Player::Take);

    const int64_t now = coins();
    EXPECT_GT(now, before) << "paid before the game asks";
    Value reply = results()["data"];
    EXPECT_EQ(reply[1][2], Value("pve"));
    EXPECT_EQ(reply[1][3], Value(true));
    EXPECT_EQ(coins(), now);
    for (const Value& reward : reply[1][5].List()) // without these keys the game shows none
        if (reward.IsText() && !reward.Text().empty()) EXPECT_TRUE(Json::Parse(reward.Text()).Contains("converted_to_amount"));
    EXPECT_TRUE(server.Player()["quests"].Contains("Q_QXN_001"));

    // A game that has lost that reply asks again.
    const std::string paid = Json::Write(server.Player());
    EXPECT_EQ(results()["data"], reply);
    EXPECT_EQ(Json::Write(server.Player()), paid);
}
