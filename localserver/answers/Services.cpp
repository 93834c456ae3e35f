#include "engine/core/Json.h"
#include "engine/core/MessagePack.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Films.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

// Beginners, chat, settings, ads and subscriptions; and the maker's own services, which need no signature.
namespace {

void SetName(Call& call)
{
    constexpr std::string_view kTakenName = "Gwendolyn"; // one of the sample rivals
    const std::string name = call.Text("name");
    if (name == kTakenName) return call.Refuse(Message::UNIQUE_PLAYERNAME_CHECK, Refusal::SUGGESTALTERNATEPLAYERNAME, name + "2");
    call.player.Set("name", name);
    call.Send(Message::UNIQUE_PLAYERNAME_CHECK, "");
}

void TutorialsDone(Call& call)
{
    Value done = call.Json("tutorials_done");
    if (done.IsList()) call.player.Set("tutorials_done", done);
    call.Send(Message::SET_TUTORIAL_DONE);
}

void PushSettings(Call& call)
{
    const Value config = call.Json("config");
    if (config.IsMap()) call.player.Set("pn_config", config);
    call.Send(Message::SET_NOTIFICATION_CONFIG, config);
    // The first "yes" to the question whether the game may call him.
    if (call.Int("is_optin") != 1 || call.player.Contains("has_opted_in")) return;
    call.player.Set("has_opted_in", true);
    GivePrize(call, Portion(call.content.Row("MiscParams", "NotiOptInFirstTimeReward")["Value"].Text()));
    call.Send(Message::ADD_FIRST_TIME_OPT_IN_NOTI_REWARD);
}

void GetClientSettings(Call& call)
{
    const Value* kept = call.player.Find("client_settings");
    call.Send(Message::GET_CLIENT_SETTING, kept ? *kept : Value(ValueMap()));
}

void SetClientSettings(Call& call)
{
    const Value changed = call.Json("data"), kept = call.player.Contains("client_settings") ? call.player["client_settings"] : ValueMap();
    if (changed.IsMap())
        for (const auto& [key, value] : changed.Map()) kept.Set(key, value); // the game sends what the player has just chosen
    call.player.Set("client_settings", kept);
    call.Send(Message::SET_CLIENT_SETTING);
}

void ClearClientSettings(Call& call)
{
    call.player.Map().Remove("client_settings");
    call.Send(Message::CLEAR_CLIENT_SETTING);
}

void Pack(Call& call, const Value& value)
{
    call.reply.body = MessagePack::Write(value);
    call.reply.headers.emplace_back("Content-Type", "application/x-msgpack");
}

// The same device gets the same token each time.
void Register(Call& call)
{
    std::string_view bytes = call.request.body;
    const Value* id = nullptr;
    const Value properties = MessagePack::Read(bytes);
    if (properties.IsMap()) id = properties.Find("sys.client_generated_id");
    Pack(call, ValueList{true, nullptr, "device-" + (id && id->IsText() ? id->Text() : NewId()), "client"});
}

size_t SizeOf(const Value& fields)
{
    constexpr size_t kEach = 64; // bytes, beside the texts
    size_t size = kEach;
    for (const auto& [key, value] : fields.Map()) size += kEach + key.size() + (value.IsText() ? value.Text() : Json::Write(value)).size();
    return size;
}

// A batch of events, each [time, priority, type, name, number, fields]. One without a name has that of the event with its number in
// the batch, and only the fields that differ from it. So a few bytes can stand for a large event, and many of them for more than the
// machine holds.
void TakeReports(Call& call)
{
    constexpr size_t kMost = 16 << 20; // bytes; the game's own batches need less than a tenth of it
    std::string_view bytes = call.request.body;
    const Value batch = MessagePack::Read(bytes);
    const Value& events = batch[4];
    size_t size = 0;
    for (const Value& event : events.List()) {
        size += SizeOf(event[5]) + (event[3].IsNull() ? SizeOf(events[event[4].To<int>()][5]) : 0);
        if (size <= kMost) continue;
        call.reply.status = 413;
        return;
    }
    for (const Value& event : events.List()) {
        const bool isShort = event[3].IsNull();
        const Value& first = isShort ? events[event[4].To<int>()] : event;
        const Value fields = ValueMap();
        for (const Value* part : {&first, &event})
            for (const auto& [key, value] : (*part)[5].Map()) fields.Set(key, value);
        call.reported.push_back(ValueMap{{"name", first[3]}, {"time", event[0]}, {"fields", fields}});
    }
    Pack(call, ValueList{true, nullptr});
}

// "{{a word|ein Wort}}" becomes one of both.
std::string InLanguage(std::string text, bool isGerman)
{
    for (size_t begin = text.find("{{"); begin != text.npos; begin = text.find("{{", begin)) {
        const size_t middle = text.find('|', begin), end = text.find("}}", middle);
        const std::string english = text.substr(begin + 2, middle - begin - 2), german = text.substr(middle + 1, end - middle - 1);
        text.replace(begin, end + 2 - begin, isGerman ? german : english);
    }
    return text;
}

// What the makers have to say, from a player's second day on. To players of tests they say nothing.
void MakersMessages(Call& call)
{
    const Value* from = call.player.Find("hears_makers_from");
    const SampleContent::File* file = !from || NowSeconds() < from->To<int64_t>() ? nullptr : call.content.Find("messages/messages.json");
    if (!file) return void(call.reply.body = R"({"messages": []})");
    const int64_t weekend = NowSeconds() + 2 * kSecondsPerDay + 3600;
    const std::string texts = InLanguage(file->bytes, call.request.path.find("/de_") != std::string::npos);
    call.reply.body = ReplaceAll(ReplaceAll(texts, "{server}/", ContentUrl(call, "")), "{weekend}", std::to_string(weekend));
}

const Answer kAnswers[] = {
    {"POST ic_multiplayer/check_and_set_player_name/", SetName},
    {"POST ic_multiplayer/report_chat/", "[1000, 0, {}]"},
    {"POST lk_userdata/set_tutorial_done/", TutorialsDone},
    {"POST lk_userdata/set_user_push_config/", PushSettings},
    {"POST lk_userdata/get_client_setting/", GetClientSettings},
    {"POST lk_userdata/set_client_setting/", SetClientSettings},
    {"POST lk_userdata/clear_client_setting/", ClearClientSettings},
    {"POST ads_norvnae/get_ads_limit_data/", [](Call& call) { call.Send(Message::UPDATE_ADS_LIMIT, SeenFilms(call)); }},

    {"GET services/config/*",
        R"(!{"general": {"config_freshness": 60}, "heartbeat": {"enabled": true, "interval": 15, "samplingPercentage": 100},
        "analytics_config": {"flush_time": 2}})"},
    {"POST services/resolver/*", "![]"},
    {"POST services/messaging/*", MakersMessages},
    {"GET services/support/*",
        [](Call& call) {
            call.reply.body = InLanguage("{{Help: ask the person behind you. This server runs on your own machine.|"
                                         "Hilfe: Frag, wer hinter dir steht. Diesen Server gibt es nur auf deinem Rechner.}}",
                call.request.query["lang"] == "de");
        }},
    {"POST services/register/*", Register},
    {"POST services/event/*", TakeReports},
    {"GET services/identity/*", R"(!{"access_token": "local", "id_token": "local", "token_type": "Bearer", "expires_in": 3600})"},
};

} // namespace

bool IsSeenFilm(const Value& report)
{
    const Value* kind = report["fields"].Find("ad_type");
    return report["name"] == "sys.ad_rewarded" && kind && *kind == "rewarded";
}

Value SeenFilms(const Call& call)
{
    const Value* films = call.player.Find("films");
    return films ? *films : ValueMap{{"last_time", 0}, {"hour_view", 0}, {"day_view", 0}};
}

// The game offers no more than five a day.
void PayForFilm(Call& call)
{
    constexpr int64_t kMostADay = 10, kHour = 3600'000, kDay = 24 * kHour;
    if (const Value* places = call.player.Find("adverts"); !places || *places == "None") return;
    const Value seen = SeenFilms(call);
    const int64_t last = AmountIn(seen, "last_time"), now = NowMilliseconds();
    const int64_t today = last / kDay == now / kDay ? AmountIn(seen, "day_view") : 0;
    if (today >= kMostADay) return;
    const int64_t thisHour = last / kHour == now / kHour ? AmountIn(seen, "hour_view") : 0;
    call.player.Set("films", ValueMap{{"last_time", now}, {"hour_view", thisHour + 1}, {"day_view", today + 1}});
    GivePrize(call, Portion("HardCurrency:5")); // the texts promise as much
    call.Send(Message::GRANT_VIDEO_REWARD);
}

static const bool s_added = AddAnswers(kAnswers);
