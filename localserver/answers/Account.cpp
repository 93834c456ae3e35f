#include "engine/core/DateTime.h"
#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/Campaign.h"
#include "localserver/Factions.h"
#include "localserver/InvasionWar.h"
#include "localserver/League.h"
#include "localserver/Newcomers.h"
#include "localserver/Prizes.h"
#include "localserver/Returning.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"
#include "localserver/Showdowns.h"
#include "localserver/Signature.h"

// From a cold start to a loaded profile. Tests set what a real server would decide, in the player's state:
//     "store_version"    of the newest client
//     "tables"           the variant of the player's segment
//     "tables_are_due"   true: running games have to take newer tables at once
//     "adverts"          where he may see films for rewards, and how many a day: "Store:5,Map:5"
//     "distrusts_device" true: the login is refused until the player signs in to a linked account
namespace {

// What a test has set, if anything.
Value Decided(const Call& call, const char* key, Value otherwise)
{
    const Value* value = call.player.Find(key);
    return value ? *value : otherwise;
}

void PreAuth(Call& call)
{
    std::string cookie = "session=" + NewId();
    call.reply.headers.emplace_back("Set-Cookie", cookie + "; Path=/; HttpOnly");
    call.SendBody(ValueMap{{"data", ValueMap{{"nonce", NonceOf(cookie)}}}});
}

const char* AuthMethodOf(const std::string& alias)
{
    if (alias.starts_with("fb_")) return "fb";
    if (alias.starts_with("app_")) return "app";
    return "generic";
}

// The game looks for such a key, whatever its value.
Value WithCompany(Call& call, const Value& segment)
{
    if (MissesCompany(call)) segment.Set("RBE_HFNP_Club", 1);
    return segment;
}

// Every player sees every offer, but for the one that waits for those who come back.
Value WholeSegment(Call& call)
{
    std::string offers;
    for (const Value& offer : call.content.Table("Offers").List())
        if (const std::string id = offer["OffersID"].Text(); id != kOfferForReturning || OfferForReturning(call) == id)
            offers += (offers.empty() ? "" : ",") + id;
    const Value segment = ValueMap{{"BlueprintID", "Default"}, {"HomeBackground", "None"}, {"VIP_Init_Point", kFirstVipPoints},
        {"AdvertPlacements", Decided(call, "adverts", "None")}, {"ModularFTUEBlueprintID", "Default"}, {"OfferAll", offers},
        {"OfferVarsFieldList", "None"}, {"Reactivation_Offer", OfferForReturning(call)},
        {"ReactivationReward", int(IsPresentWaiting(call))}};
    return WithCompany(call, segment);
}

// The rest follows when the game asks for it. Who has been away for long is shown an offer before that.
Value SegmentAtLogin(Call& call)
{
    const Value segment = ValueMap{{"BlueprintID", Decided(call, "tables", "Default")}, {"VIP_Init_Point", kFirstVipPoints},
        {"ReactivationReward", int(IsPresentWaiting(call))}};
    return OfferForReturning(call) == "Default" ? WithCompany(call, segment) : WholeSegment(call);
}

// Notes of the game come together at a few hours of the day, not at once: a newcomer's phone is quiet at night.
constexpr int kAtFewHours = 2;

void Login(Call& call)
{
    const Value& player = call.player;
    if (Decided(call, "distrusts_device", false).Bool()) {
        call.reply.status = 400;
        return call.SendBody(ValueMap{{"error", ValueList{Value(ValueList{0, -1, player["id"]})}}});
    }
    const bool beginner = player["beginner"].Bool();
    NoteVisit(call);
    const Value newbie = ValueMap{{"is_newbie", int(beginner || IsNewcomer(call))}, {"is_done_newbie_tutorial", int(!beginner)},
        {"is_done_newbie_quest", int(!beginner && !HasOpenQuests(call))}};
    player.Set("session_token", NewId());
    player.Set("session_token_time", std::max(NowSeconds(), AmountIn(player, "session_token_time") + 1)); // the newer one wins
    call.phone = NewId();
    Value data = ValueMap{
        {"user_id", player["id"]},
        {"is_new", beginner},
        {"auth_method", AuthMethodOf(call.Text("alias"))},
        {"user_from", 58}, // the release with which he has begun
        {"newbie_status", newbie},
        {"scs", SegmentAtLogin(call)},
        {"pn_config", Decided(call, "pn_config", ValueMap{{"General", kAtFewHours}, {"Faction", 1}, {"FF", 1}})},
        {"session_token", player["session_token"]},
        {"session_token_time", player["session_token_time"]},
        {"lobby_access_token", call.phone},
    };
    TellLoginOfReturning(call, data);
    call.SendBody(ValueMap{{"success", true}, {"data", data}});
}

// ---- Accounts elsewhere. "links": identity to login type, of those that are linked to this game; "other_games": identity to what
// is told of the game that another account has.

void CheckLink(Call& call)
{
    const Value& links = call.player["links"];
    std::string identity = call.Text("connect_id");
    if (identity.empty()) identity = "norvane-" + call.Text("norvane_user_token");
    ValueList list;
    for (const auto& [id, type] : links.Map()) list.push_back(ValueMap{{"LoginType", type}, {"Id", id}});
    Value data = ValueMap{{"links", list}, {"connect_id", identity}, {"is_new", false}, {"user_id", call.player["id"]}};
    if (const Value* other = call.player["other_games"].Find(identity)) {
        for (const auto& [key, value] : other->Map()) data.Set(key, value);
    } else if (call.Int("type") != 0 && !links.Contains(identity)) {
        data.Set("is_new", true);
    }
    call.SendBody(ValueMap{{"data", data}});
}

constexpr int kApple = 4, kGamesServices[] = {5, 6}, kNorvane = 7;

Portion LinkReward(const Call& call)
{
    const auto rule = [&](const std::string& name) { return call.content.Row("MiscParams", name)["Value"].Text(); };
    if (call.Int("login_type") == kApple) return Portion(rule("AppleConnectRewards"));
    const std::string provider = call.Int("login_type") == kNorvane ? "Nv" : "Fb";
    return {rule(provider + "ConnectRewardCurrencyId"), std::stoll(rule(provider + "ConnectRewardCurrencyAmount"))};
}

void AddLink(Call& call)
{
    call.player["links"].Set(call.Text("connect_id"), call.Int("login_type"));
    call.player["other_games"].Map().Remove(call.Text("connect_id"));
    // The first link of a game is rewarded, whichever it is. That to the device's own games service comes by itself.
    const bool counts = std::ranges::find(kGamesServices, call.Int("login_type")) == std::end(kGamesServices);
    const bool isFirst = counts && !Decided(call, "link_rewarded", false).Bool();
    if (isFirst) {
        const Portion reward = LinkReward(call);
        call.Give(reward.item, reward.amount);
        call.player.Set("link_rewarded", true);
    }
    ValueMap data;
    for (const char* flag : {"is_just_fbconnect_rewarded", "is_just_nvconnect_rewarded", "is_just_third_party_connect_rewarded"})
        data.Set(flag, isFirst);
    call.SendBody(ValueMap{{"data", data}});
}

void RemoveLink(Call& call)
{
    call.player["links"].Map().Remove(call.Text("connect_id"));
    call.SendBody(ValueMap());
}

// This device plays that game from now on. The sample player stands in for it, with its id and its links.
void TakeOver(Call& call, const std::string& userId)
{
    const Value others = call.player["other_games"];
    for (const auto& [identity, game] : ValueMap(others.Map())) {
        if (game["user_id"].Text() != userId) continue;
        call.player.Set("id", userId);
        call.player["links"].Set(identity, game.Contains("type") ? game["type"] : Value(1));
        others.Map().Remove(identity);
    }
    call.player.Set("distrusts_device", false);
    call.SendBody(ValueMap());
}

void TrustDevice(Call& call) { TakeOver(call, call.Text("user_id")); }

void CloneLink(Call& call)
{
    static constexpr int kGameServices = 6;
    const Value* other = call.player["other_games"].Find(call.Text("origin_connect_id"));
    if (!other) {
        call.reply.status = 404;
        return;
    }
    call.player["links"].Set(call.Text("clone_connect_id"), kGameServices);
    TakeOver(call, std::string((*other)["user_id"].Text()));
}

void GameData(Call& call)
{
    const Value& player = call.player;
    Value data = ValueMap{{"client_data", player["client_data"]}, {"RankXP", player["rank_xp"]}, {"PlayerId", player["id"]},
        {"Name", player["name"]}, {"BanHammer", false}, {"BanHammerType", -1}, {"BanHammerLength", 0}, {"BanHammerReason", ""}};
    call.SendBody(ValueMap{{"version", 1}, {"portal_login", 0}, {"player_data", data}});
}

void SaveGameData(Call& call)
{
    call.player.Set("client_data", call.Text("client_data"));
    call.Send(Message::SERVER_MESSAGE);
}

void UserData(Call& call)
{
    TellOfLastBattle(call);
    EndLeftInvasionFight(call);
    const Value& player = call.player;
    Call unheard(call.request, call.player, call.content); // the balances below tell of it
    if (!player["beginner"].Bool()) GiveMorningTicket(unheard);
    for (const Value& superstar : player["superstars"].List()) TurnSparePosters(unheard, superstar); // of earlier days
    Value message = ValueList{Message::GET_USER_DATA, 0, Json::Write(player["currencies"]), player["rank_xp"],
        Json::Write(player["posters"]), Json::Write(player["tokens"]), player["colors"], player["vip"], player["daily_bag_time"],
        player["shards"], SubscriptionsNow(call), ValueMap{{"free_sbg_ltc_pull", AmountIn(player, "free_pull_used") == 0 ? "1" : "0"}},
        player["skins"], ValueMap{{"tutorials_done", player["tutorials_done"]}},
        ValueMap{{"versus", StandingsInShowdowns(call)}, {"streak_days", player["streak_days"]},
            {"last_claim_daily_ts", player["last_daily_claim"]}, {"daily_claim_waits", int(IsDayWaiting(call))},
            {"chance_multiplier", player.Contains("daily_luck") ? player["daily_luck"] : Value(0)}}};
    call.SendBinary(ValueMap{{"success", true}, {"data", ValueList{message}}});
}

// Who wants to see some moves in the next battle finds that all superstars have learned them.
ValueList Teach(const ValueList& superstars, const ValueList& moves)
{
    ValueList taught;
    for (const Value& one : superstars) {
        ValueMap superstar = one.Map();
        ValueList learned, loadout = moves;
        for (const Value& move : moves) learned.push_back(ValueMap{{"ID", move}, {"Xp", 0}});
        loadout.resize(superstar["Loadout"].List().size(), "");
        superstar.Set("LearnedCards", learned);
        superstar.Set("Loadout", loadout);
        taught.push_back(superstar);
    }
    return taught;
}

void Superstars(Call& call)
{
    EndRunsOfClosedCards(call);
    EndLapsedTraining(call);
    HandOutOutfits(call);
    const Value &superstars = call.player["superstars"], *moves = call.player.Find("next_moves");
    const bool areTaught = moves && moves->IsList() && moves->size() > 0;
    call.Send(Message::GET_ALL_WRESTLERS,
        ValueMap{{"wrestler_data", Json::Write(areTaught ? Value(Teach(superstars.List(), moves->List())) : superstars)}});
    TellNewcomersQuests(call);
}

// The keys of the publish/subscribe service travel masked.
void ServerSettings(Call& call)
{
    std::string mask = Json::Parse(call.content.Settings("server_settings.json"))["push_key_mask"].Text();
    auto masked = [&](std::string key) {
        for (size_t i = 0; i < key.size(); ++i) key[i] ^= mask[i % mask.size()];
        return ToBase64(key);
    };
    call.SendBody(ValueMap{{"data", ValueMap{{"pnpub", masked("pub-local")}, {"pnsub", masked("sub-local")}}}});
}

void ServerTime(Call& call)
{
    const std::string now = DateTime::FromUnixMilliseconds(NowMilliseconds()).ToText("yyyy-MM-dd'T'HH:mm:ss'Z'");
    call.SendBody(ValueMap{{"data", ValueMap{{"server_time", now}}}});
}

// Tables and texts: "304" when the game has them already, otherwise where to fetch them.
void FindTables(Call& call)
{
    std::string wanted = call.request.headers["if-match"], language = "localization_";
    std::string file = "blueprints/" + wanted + ".zip";
    if (wanted.starts_with(language)) {
        const Value spoken = wanted.substr(language.size(), 2);
        if (!call.player.Contains("language") || call.player["language"] != spoken)
            call.player.Set("language", spoken); // others talk it, too
        file = "blueprints/" + language + spoken.Text() + ".zip";
        if (!call.content.Find(file)) file = "blueprints/localization_EN.zip";
    }
    const SampleContent::File* found = call.content.Find(file);
    if (!found) {
        call.reply.status = 404;
    } else if (call.request.headers["if-none-match"] == found->tag) {
        call.reply.status = 304;
    } else {
        call.reply.body = ContentUrl(call, file);
        const char* isDue = Decided(call, "tables_are_due", false).Bool() ? "True" : "False";
        call.reply.headers = {{{"Content-Type", "text/plain"}, {"etag", found->tag}, {"is_force_refresh", isDue}}};
    }
}

void ClientVersion(Call& call)
{
    const Value store = ContentUrl(call, "store"), version = Decided(call, "store_version", "1.0");
    call.SendBody(ValueMap{{"ios_url", store}, {"android_url", store}, {"amazon_url", store}, {"version", version},
        {"ios_version", version}, {"android_version", version}});
}

void ContentVersion(Call& call)
{
    std::string base = ContentUrl(call, "");
    call.SendBody(ValueMap{{"odl_change_list", "1"}, {"odb_change_list", "1"}, {"odl_url_base", base + "loose/"},
        {"odb_url_base", base + "bundles/"}, {"odl_url_base_dev", base + "loose/"}, {"odb_url_base_dev", base + "bundles/"}});
}

// Files as a plain web server gives them out: whole, in ranges, or not at all when they are known.
void ContentFile(Call& call)
{
    const SampleContent::File* file = call.content.Find(call.request.path.substr(std::string("content/").size()));
    if (!file) {
        call.reply.status = 404;
        return;
    }
    std::string tag = "\"" + file->tag + "\"", range = call.request.headers["Range"];
    call.reply.headers = {{{"ETag", tag}, {"Accept-Ranges", "bytes"}, {"Content-Type", "application/octet-stream"}}};
    const std::string size = std::to_string(file->bytes.size());
    if (call.request.headers["If-None-Match"] == tag) {
        call.reply.status = 304;
    } else if (!range.starts_with("bytes=")) {
        call.reply.body = file->bytes;
    } else if (const std::optional<ByteRange> part = ByteRange::Read(range, file->bytes.size())) {
        call.reply.status = 206;
        call.reply.headers.emplace_back(
            "Content-Range", "bytes " + std::to_string(part->first) + "-" + std::to_string(part->last) + "/" + size);
        call.reply.body = file->bytes.substr(part->first, part->last - part->first + 1);
    } else {
        call.reply.status = 416;
        call.reply.headers.emplace_back("Content-Range", "bytes */" + size);
    }
}

// For the player's browser, which names its languages, the liked one first.
void SendPage(Call& call, const char* english, const char* german)
{
    call.reply.headers = {{{"Content-Type", "text/plain; charset=utf-8"}}};
    call.reply.body = call.request.headers["Accept-Language"].starts_with("de") ? german : english;
}
void Terms(Call& call)
{
    SendPage(call, "Terms of service: play fair, and put the chairs back afterwards.",
        "Nutzungsbedingungen: Spiel fair und stell danach die Stühle zurück.");
}
void Privacy(Call& call)
{
    SendPage(call, "Privacy notice: this server runs on your own machine, keeps your game there, and tells nobody.",
        "Datenschutz: Dieser Server läuft auf deinem eigenen Gerät, bewahrt dein Spiel dort auf und verrät niemandem etwas.");
}

void Contact(Call& call)
{
    SendPage(call,
        "Your account lies on your own machine, and nowhere else. To delete it, end the game and delete the folder "
        "~/.local/share/larkspur. Nobody can bring it back then.",
        "Dein Konto liegt auf deinem eigenen Gerät und sonst nirgends. Um es zu löschen, beende das Spiel und lösche den Ordner "
        "~/.local/share/larkspur. Danach kann es niemand zurückholen.");
}

void Segment(Call& call) { call.Send(Message::GET_SCS_DATA, WholeSegment(call)); }

const Answer kAnswers[] = {
    {"GET content/version.json", ClientVersion},
    {"GET content/content_version.json", ContentVersion},
    {"GET content/terms", Terms},
    {"GET content/privacy", Privacy},
    {"GET content/contact", Contact},
    {"GET content/*", ContentFile},
    {"GET account/preAuth/", PreAuth},
    {"POST account/gcAuth/", Login},
    {"GET account/checkAuth/", CheckLink},
    {"POST account/connectAuth/", AddLink},
    {"POST account/remapAuth/", AddLink},
    {"POST account/disconnectAuth/", RemoveLink},
    {"POST account/auth_with_trusted_device/", TrustDevice},
    {"POST account/cloneAuth/", CloneLink},
    {"POST account/request_delete_apple_account/", ""},
    {"POST account/set_device_token/", ""},
    {"POST ic_multiplayer/gates/", ""},
    {"POST ic_blueprint/get_blueprints_zip_url/", FindTables},
    {"GET ic_multiplayer/multiplayer_game/*", GameData},
    {"POST ic_multiplayer/set_client_data/", SaveGameData},
    {"GET ic_multiplayer/settings/", ServerSettings},
    {"GET time/", ServerTime},
    {"POST lk_userdata/get_user_data_r43/", UserData},
    {"POST lk_newbie/quest/get_quest_history/", TellNewcomersQuests},
    {"POST lk_newbie/quest/claim_quest_reward/", ClaimNewcomersPrize},
    {"POST ic_multiplayer/superstars/get/", Superstars},
    {"POST lk_scs/get_segment/", Segment},
    {"POST lk_scs/set_scs_attributes/", "[38001, 0]"},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
