/*
 * Runs the missions a faction can be sent on: offering, joining, rushing, claiming, and the
 * faction's rise in experience and tier. A place keeps only its mission, when it was offered and
 * what the player did; Replay works out from that record how things stand at a given moment.
 * PlacesOf replays the places in use and renews them where needed, and the handlers and the
 * functions for other features go through it, so even a plain question can change the player's
 * data. A claim pays the bonus, feeds the faction or raises its tier, and puts a new mission in
 * the same place.
 */
#include "localserver/Outings.h"

#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/BossScouts.h"
#include "localserver/Deeds.h"
#include "localserver/Mailbag.h"
#include "localserver/Merchandise.h"
#include "localserver/people/Acts.h"
#include "localserver/people/Club.h"
#include "localserver/Prizes.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"

#include <algorithm>

// The outings of the player's faction. Only what the player does is kept; who of his mates comes along, and when, follows from the
// moment at which a mission was offered.
namespace {

// Describe and Rush send these to the game as plain numbers, so their order must stay.
enum State { Locked, Idle, Preparation, Interrupted, Journey, Returned };
// Keep the draws for different purposes apart. Mates and bonuses are drawn again at each replay,
// so other values here would change those of outings already under way.
enum About : uint64_t { OfMates = 1401, OfMission, OfBonus };

constexpr int64_t kMinute = 60, kPatience = 6 * 60 * kMinute; // mates leave without the player when he lets them wait so long
constexpr const char *kClass = "A1", *kEra = "A2", *kStars = "A0", *kTier = "E9", *kGroup = "E8"; // in the table "Wrestler"

int64_t Number(const Value& row, const char* column) { return AmountIn(row, column); }
// A row without the column gives an empty text, so callers needn't check for it first.
std::string TextIn(const Value& row, const char* column) { return row.Contains(column) ? row[column].To<std::string>() : ""; }

// ---- The faction's tier, and what it has gathered for the next

Value NextTierOf(const Call& call) { return call.content.Row("FactionTiers", std::to_string(Number(FactionTierOf(call), "ID") + 1)); }

// Creates the store on first use, so it writes to the player's data although the call is const.
// The player must have a faction.
Value StoreOf(const Call& call)
{
    const Value& faction = call.player["faction"];
    if (!faction.Contains("store")) faction.Set("store", ValueMap());
    return faction["store"];
}

bool HasEnoughFor(const Call& call, const Value& tier)
{
    const List<std::string> items = Split(TextIn(tier, "UpgradeItemType"), ','), amounts = Split(TextIn(tier, "UpgradeItemValue"), ',');
    // Items and amounts are two lists matched by position; a surplus at the end of either is
    // ignored. The leading "0" lets an empty amount parse as 0 instead of throwing.
    for (size_t i = 0; i < items.size() && i < amounts.size(); ++i)
        if (AmountIn(StoreOf(call), items[i]) < std::stoll("0" + amounts[i])) return false;
    return true;
}

// Returns 0 for a level that has no row, which callers take as the end of the ladder.
int64_t ExperienceTo(const Call& call, int64_t level)
{
    const Value row = call.content.Row("FactionPerks", std::to_string(level));
    return row ? Number(row, "Exp") : 0;
}

// The next level begins a tier, and only the outing there is missing.
bool IsTierDue(const Call& call)
{
    const Value next = NextTierOf(call);
    const int64_t level = FactionLevelOf(call) + 1;
    return next && Number(next, "LevelUnlock") == level && AmountIn(call.player["faction"], "syndicate_xp") >= ExperienceTo(call, level);
}

// ---- One place: a record {mission, opened, moves: [[time, superstars]], ss_ids, rushed, journey}

struct Outing {
    // "kept" is the record in the player's data, "row" the mission's row in the content.
    Value kept, row;
    State state = Idle;
    int64_t ends = 0, left = 0; // of the countdown that runs; seconds of one that was interrupted
    // When the outing last changed, by the player, a mate or a countdown that ran out.
    int64_t changed = 0;
    std::vector<Act> mates;
    bool isPlayerThere = false, cameLate = false; // after the others had left

    bool IsTierUp() const { return TextIn(row, "Type").starts_with("TierUp"); }
    // An interrupted countdown stands still, so its rest doesn't depend on the time. Idle and
    // returned outings have none.
    int64_t TimeLeft(int64_t now) const { return state == Interrupted ? left : state == Preparation || state == Journey ? ends - now : 0; }
};

// Stores the length at the first reckoning, so that a later change of the boss's benefit doesn't
// shift an outing already under way. With 3600 seconds and a benefit of 0.25 it takes 2700; the
// benefit is capped at 0.9, so at least a tenth remains.
int64_t JourneyOf(const Call& call, const Value& kept, const Value& row)
{
    if (!kept.Contains("journey"))
        kept.Set("journey", int64_t(double(Number(row, "JourneyTime")) * (1 - std::min(BossBenefit(call, "ExpeditionFaster"), 0.9))));
    return AmountIn(kept, "journey");
}

struct Move {
    int64_t time;
    // 1 for coming, -1 for leaving, 0 for the moment the faction had gathered enough, which moves
    // nobody.
    int change;
    bool isPlayer;
};

// Those who come along, each once. The last place is the player's, for a while. Who was there when a member came or went is noted:
// from other members, other people would have come.
std::vector<Act> MatesOf(const Call& call, const Value& kept, int64_t needed, int64_t firstJoin, int64_t now)
{
    constexpr size_t kMoreThanNeeded = 4;
    const Club club(call.player);
    const int64_t opened = AmountIn(kept, "opened");
    // The seed comes from the club, the time of the offer and the mission, so each replay finds
    // the same mates as the one before.
    const Habit habit{.seed = Fate(club.Id(), OfMates, uint64_t(opened) * 7 + uint64_t(AmountIn(kept, "mission"))),
        .crowd = club.People(),
        .every = 2 * kMinute};
    std::vector<Act> mates;
    if (const Value* noted = kept.Find("mates"))
        for (const Value& mate : noted->List())
            mates.push_back({mate[0].To<int64_t>(), mate[1].To<int>(), mate.List().size() > 2 ? mate[2].To<uint64_t>() : 0});
    const size_t most = size_t(needed) + kMoreThanNeeded;
    if (mates.size() >= most) return mates;
    // Looks only at what came after the last note, since earlier mates are in the list already,
    // and no later than twice kPatience, twelve hours, after the offer.
    for (const Act& act : ActsBetween(habit, std::max(opened, AmountIn(kept, "noted_at")), std::min(now, opened + 2 * kPatience))) {
        // The last needed place stays free until the player has first joined or six hours have
        // passed. With 3 needed, two mates come early, and the third must wait for one of the two.
        // Should the player leave again, his first joining still counts.
        const bool mayComplete = (firstJoin > 0 && act.time > firstJoin) || act.time > opened + kPatience;
        const bool isKnown = !club.Has(act.who) || std::ranges::any_of(mates, [&](const Act& mate) { return mate.who == act.who; });
        if (isKnown || (int64_t(mates.size()) + 1 >= needed && !mayComplete)) continue;
        mates.push_back(act);
        if (mates.size() >= most) break;
    }
    return mates;
}

// Puts the moves of the player and the mates in order of time and runs the state through them.
// Apart from noting "ready" and "journey" in the record it keeps nothing, so it can be repeated at
// any time.
Outing Replay(const Call& call, const Value& kept, int64_t now)
{
    Outing outing{.kept = kept, .row = call.content.Row("FactionMissions", std::to_string(AmountIn(kept, "mission")))};
    const int64_t needed = std::max<int64_t>(Number(outing.row, "LaunchRequirement"), 1);
    outing.left = Number(outing.row, "PreparationTime");
    outing.changed = std::max(AmountIn(kept, "opened"), AmountIn(kept, "touched"));

    std::vector<Move> moves;
    int64_t firstJoin = 0;
    for (const Value& move : kept["moves"].List()) {
        // A move holds the number of superstars, and 0 of them means that the player left.
        moves.push_back({move[0].To<int64_t>(), move[1].To<int>() > 0 ? 1 : -1, true});
        if (firstJoin == 0) firstJoin = moves.back().time;
    }
    outing.mates = MatesOf(call, kept, needed, firstJoin, now);
    for (const Act& mate : outing.mates) moves.push_back({mate.time, 1, false});
    int64_t ready = 0; // when the faction had gathered enough
    if (outing.IsTierUp()) {
        // The first moment at which enough was seen is kept for good, so spending from the store
        // later doesn't hold the outing back. Until then INT64_MAX keeps the preparation from
        // starting.
        if (!kept.Contains("ready") && HasEnoughFor(call, NextTierOf(call))) kept.Set("ready", now);
        ready = kept.Contains("ready") ? AmountIn(kept, "ready") : INT64_MAX;
        if (kept.Contains("ready")) moves.push_back({ready, 0, false});
    }
    // Must be stable: at equal times the player's moves come before those of the mates, and so
    // each replay gives the same result.
    std::ranges::stable_sort(moves, {}, &Move::time);

    int64_t there = 0;
    // Sends the outing off if its preparation ran out by the given time. It must run before a move
    // is applied, or someone leaving after the departure would still interrupt the preparation.
    // The journey starts at the end of the preparation, not when somebody looks, and is shorter by
    // what was rushed.
    const auto pass = [&](int64_t time) {
        if (outing.state != Preparation || outing.ends > time) return;
        outing.state = Journey;
        outing.changed = outing.ends;
        outing.ends += JourneyOf(call, kept, outing.row) - AmountIn(kept, "rushed");
    };
    for (const Move& move : moves) {
        pass(move.time);
        there += move.change;
        outing.changed = std::max(outing.changed, move.time);
        if (move.isPlayer) outing.isPlayerThere = move.change > 0;
        if (move.isPlayer && outing.state == Journey) outing.cameLate = true;
        // For a tier-up, enough people alone won't do: the store must have been full by then as
        // well.
        const bool isEnough = there >= needed && move.time >= ready;
        if (isEnough && (outing.state == Idle || outing.state == Interrupted)) {
            outing.state = Preparation;
            // Goes on with what was left. With 600 seconds of preparation and enough people at
            // 1000 it would end at 1600; if somebody leaves at 1200, 400 remain, and enough people
            // again at 1500 make it end at 1900.
            outing.ends = move.time + outing.left;
        } else if (!isEnough && outing.state == Preparation) {
            outing.state = Interrupted;
            outing.left = outing.ends - move.time;
        }
    }
    // The countdown may have run out after the last move.
    pass(now);
    if (outing.state == Journey && outing.ends <= now) {
        outing.state = Returned;
        outing.changed = std::max(outing.changed, outing.ends);
    }
    return outing;
}

// ---- All places

bool IsOffered(const Value& row, const ValueList& places)
{
    return std::ranges::any_of(places, [&](const Value& place) { return AmountIn(place, "mission") == Number(row, "ID"); });
}

// The outing into the next tier, while it is due and nowhere to be found.
Value MissingTierUp(const Call& call, const ValueList& places)
{
    if (!IsTierDue(call)) return Value();
    const std::string type = "TierUp" + std::to_string(Number(NextTierOf(call), "ID"));
    for (const Value& row : call.content.Table("FactionMissions").List())
        if (TextIn(row, "Type") == type && !IsOffered(row, places)) return row;
    return Value();
}

// Picks a mission in this order: a tier-up that is due, the short first one for a faction that has
// no outings yet, otherwise a draw from the ordinary ones. Since "others" still holds the mission
// being replaced, the same one doesn't come twice running.
Value OfferMission(Call& call, size_t place, int64_t opened, const ValueList& others)
{
    constexpr int64_t kFirst = 15; // a short one, so that a newcomer sees somebody come back
    const std::string faction = call.player["faction"]["syndicate_id"].Text();
    const auto offer = [&](int64_t mission) {
        return ValueMap{{"mission", mission}, {"opened", opened}, {"moves", ValueList()}, {"ss_ids", ValueList()}};
    };
    if (const Value tierUp = MissingTierUp(call, others)) return offer(Number(tierUp, "ID"));
    if (place == 0 && others.empty() && AmountIn(call.player["faction"], "outings_done") == 0) return offer(kFirst);
    std::vector<Value> offered;
    for (const Value& row : call.content.Table("FactionMissions").List()) {
        const std::string type = TextIn(row, "Type");
        if (!type.starts_with("TierUp") && type != "Tutorial" && Number(row, "ID") != kFirst && !IsOffered(row, others))
            offered.push_back(row);
    }
    // There are at most 4 places, so time * 4 + place gives each place a number of its own, even
    // when several are filled in the same second.
    return offer(Number(offered[Fate(faction, OfMission, uint64_t(opened) * 4 + place) % offered.size()], "ID"));
}

// As many as the faction's tier offers, as they stand now. Those that came back without the player have made room for others.
std::vector<Outing> PlacesOf(Call& call)
{
    std::vector<Outing> places;
    const Value& faction = call.player["faction"];
    if (faction.IsNull()) return places;
    const int64_t now = NowSeconds();
    if (!faction.Contains("outings")) faction.Set("outings", ValueList());
    ValueList& kept = faction["outings"].List();
    // Records beyond this count stay in the list but are neither replayed nor shown.
    const size_t count = size_t(std::clamp<int64_t>(Number(FactionTierOf(call), "MissionSlots"), 1, 4));
    while (kept.size() < count) kept.push_back(OfferMission(call, kept.size(), now, kept));
    for (size_t i = 0; i < count; ++i) {
        Outing outing = Replay(call, kept[i], now);
        // Catches up on the time nobody looked. Each new mission opens when the last one came
        // back, so several may have come and gone, each with experience for the faction, but never
        // from more than a day ago.
        while (outing.state == Returned && !outing.isPlayerThere) {
            GainFactionExperience(call, Number(outing.row, "FactionXP"));
            kept[i] = OfferMission(call, i, std::max(outing.ends, now - kSecondsPerDay), kept);
            outing = Replay(call, kept[i], now);
        }
        // A tier-up takes the first place where the player isn't. Once it's there, MissingTierUp
        // finds nothing more, so no second place is given up for it.
        if (!outing.isPlayerThere && MissingTierUp(call, kept)) { // the game tells the player at once that it's there
            kept[i] = OfferMission(call, i, now, kept);
            outing = Replay(call, kept[i], now);
        }
        places.push_back(std::move(outing));
    }
    return places;
}

// ---- Bonus objectives. Those of the sample ask for nothing that the server would only guess.

// One for the pay and one for the merchandise, by the mission's rarity.
ValueList BonusOf(const Call& call, const Outing& outing)
{
    ValueList ids;
    for (const bool isGoods : {false, true}) {
        std::vector<Value> fitting;
        for (const Value& row : call.content.Table("BonusObjectivePools").List())
            if (TextIn(row, "MissionType") != "Tutorial" && TextIn(row, "MissionRarity") == TextIn(outing.row, "Rarity") &&
                (Number(row, "RewardType") > 0) == isGoods)
                fitting.push_back(row);
        if (fitting.empty()) continue;
        // Drawn from the time of the offer and the mission, so that the game is told of the same
        // objectives that are paid at the end.
        const uint64_t roll = Fate(uint64_t(AmountIn(outing.kept, "opened")), OfBonus, uint64_t(AmountIn(outing.kept, "mission")));
        ids.push_back(Number(fitting[roll % fitting.size()], "ID"));
    }
    return ids;
}

// Tells whether a superstar meets one requirement. "who" names a group, an era or a class by its
// beginning up to the underscore, and another beginning rules nobody out. "how" asks for a level
// with L, as in L20, or for stars and rank with R.
bool Fits(const Call& call, const Value& superstar, const std::string& who, const std::string& how)
{
    const Value row = RowOf(call, superstar);
    const std::string kind = who.substr(0, who.find('_'));
    if (kind == "SS" && TextIn(row, kGroup) != who) return false;
    if (kind == "Era" && TextIn(row, kEra) != who) return false;
    if (kind == "Color" && TextIn(row, kClass) != who) return false;
    if (how.starts_with('L')) return LevelOf(call, superstar) >= std::stoi("0" + how.substr(1));
    if (!how.starts_with('R')) return true;
    const std::string tier = TextIn(row, kTier);
    const auto rung = [](int64_t stars, int step) { return 3 * stars + step; };
    const int step = how.ends_with("SG") ? 2 : how.ends_with("SS") ? 1 : 0;
    // Stars and rank become one number as for posters: R3SS asks for 3 * 3 + 1 = 10, which 3 stars
    // with Gold reach with 11, while 3 stars with neither Gold nor Silver have only 9.
    return rung(Number(row, kStars), tier == "Gold" ? 2 : tier == "Silver" ? 1 : 0) >= rung(std::stoi("0" + how.substr(1, 1)), step);
}

// What the superstars have earned of one objective. Whoever is there has the first step.
int64_t EarnedBy(const Call& call, const Outing& outing, const Value& id)
{
    const Value row = call.content.Row("BonusObjectivePools", id.To<std::string>());
    const List<std::string> steps = Split(TextIn(row, "Requirements"), ','), prizes = Split(TextIn(row, "RewardValue"), ',');
    // Who joined after the departure gets the first prize and no more; for others the faction's
    // tier sets how many steps can count.
    const size_t limit = outing.cameLate ? 1 : size_t(Number(FactionTierOf(call), "BOTierLimit")) + 1;
    size_t reached = 1;
    // The first prize asks for nothing, so steps[0] belongs to prizes[1]. With prizes 10, 20, 30,
    // steps that want 1 and 3 superstars, and two that fit, the first step is met, the second
    // isn't, and 20 is earned.
    for (; reached <= steps.size() && reached < std::min(limit, prizes.size()); ++reached) {
        const List<std::string> parts = Split(Trim(steps[reached - 1]), ':');
        if (parts.size() < 3) break;
        const auto fits = [&](const Value& superstar) {
            // A superstar that the player no longer owns doesn't count.
            const Value own = OwnSuperstar(call, superstar.Text());
            return own && Fits(call, own, parts[0], parts[1]);
        };
        if (std::ranges::count_if(outing.kept["ss_ids"].List(), fits) < std::stoll("0" + parts[2])) break;
    }
    return std::stoll("0" + std::string(Trim(prizes[reached - 1])));
}

// ---- What the game hears of it

Value Describe(const Call& call, const Outing& outing)
{
    return ValueMap{{"id", AmountIn(outing.kept, "mission")}, {"state", int(outing.state)}, {"time_left", outing.TimeLeft(NowSeconds())},
        {"member_count", int64_t(outing.mates.size()) + (outing.isPlayerThere ? 1 : 0)}, {"enable_bo", outing.cameLate ? 0 : 1},
        {"ss_ids", outing.kept["ss_ids"]}, {"bo_ids", BonusOf(call, outing)}};
}

// The asked place; none when the faction has no such one.
std::optional<Outing> FindPlace(Call& call)
{
    // PlacesOf brings the places up to date first, so a handler judges the mission that is there
    // now, which needn't be the one the game last showed.
    const std::vector<Outing> places = PlacesOf(call);
    const int64_t place = call.Int("slot_index");
    return place >= 0 && place < int64_t(places.size()) ? std::optional(places[size_t(place)]) : std::nullopt;
}

// These go to the game as refusal codes, so the numbers must stay as they are.
enum JoinRefusal { SomebodyIsAway = -7019, TooMany = -7020, NotHis = -7021, IsOver = -7024, HaveLeft = -7030 };
enum RushRefusal { NotOnItsWay = -7022, TooPoor = -7025, NobodyThere = -7026 };

// Also serves to leave, with an empty list, and to change superstars while there. All checks come
// before the first change, so a refusal leaves the record as it was.
void Join(Call& call)
{
    const auto refuse = [&](JoinRefusal reason) { call.Refuse(Message::JOIN_FACTION_MISSION, Refusal(reason)); };
    const std::optional<Outing> outing = FindPlace(call);
    const ValueList ids = call.Json("ss_ids").List();
    if (!outing || outing->state == Returned) return refuse(IsOver);
    if (outing->state == Journey && outing->isPlayerThere) return refuse(HaveLeft);
    if (TextIn(outing->row, "Type") != "LTEvent" && int64_t(ids.size()) > Number(FactionTierOf(call), "SSPerMission"))
        return refuse(TooMany); // there is always room on a tour
    for (const Value& id : ids) {
        if (!OwnSuperstar(call, id.Text())) return refuse(NotHis);
        for (const Value& other : call.player["faction"]["outings"].List())
            if (AmountIn(other, "mission") != AmountIn(outing->kept, "mission") && other["ss_ids"].List().Contains(id))
                return refuse(SomebodyIsAway);
    }
    const int64_t now = NowSeconds();
    // Only coming and going are moves: the player is there and sends nobody, or isn't and sends
    // somebody. A mere change of superstars must not add one, or Replay would count him twice.
    if (outing->isPlayerThere == ids.empty()) outing->kept["moves"].List().push_back(ValueList{now, ids.size()});
    outing->kept.Set("ss_ids", ids);
    outing->kept.Set("touched", now);
    call.Send(Message::JOIN_FACTION_MISSION);
}

void Rush(Call& call)
{
    const auto refuse = [&](RushRefusal reason) { call.Refuse(Message::RUSH_FACTION_MISSION, Refusal(reason)); };
    constexpr int64_t kHalfHour = 1800;
    const std::optional<Outing> outing = FindPlace(call);
    const int64_t type = call.Int("rush_type"), left = outing ? outing->TimeLeft(NowSeconds()) : 0;
    if (!outing || outing->state != Journey || left <= 0 || type < 1 || type > 4) return refuse(NotOnItsWay);
    if (!outing->isPlayerThere) return refuse(NobodyThere);
    // 1 and 3 pay with tokens, 2 and 4 with hard currency; 1 and 2 skip half an hour, 3 and 4 all
    // that is left.
    const bool isToken = type % 2 == 1, isAll = type > 2;
    const int64_t each = call.Setting(isToken ? "RushTokenTimeSkipSecs" : "HardCurrencyTimeSkipSecs"), paid = isAll ? left : kHalfHour;
    // Rounded up to whole units: if one unit skips 600 seconds, 1500 seconds cost 3. Half an hour
    // has its full price even when less is left.
    const Portion price{isToken ? "FactionMissionRushToken" : "HardCurrency", (paid + each - 1) / each};
    if (!call.Pay(price.item, price.amount)) return refuse(TooPoor);
    if (!outing->kept.Contains("paid")) outing->kept.Set("paid", ValueMap());
    // Notes what was spent, which MailOutings needs to send it back.
    AddTo(outing->kept["paid"], price.item, price.amount);
    outing->kept.Set("rushed", AmountIn(outing->kept, "rushed") + std::min(paid, left));
    outing->kept.Set("touched", NowSeconds());
    // The time skipped only takes effect in a replay, and after a full rush the outing has
    // returned at once.
    const Outing after = Replay(call, outing->kept, NowSeconds());
    call.Send(Message::RUSH_FACTION_MISSION, ValueMap{{"state", int(after.state)}, {"time_left", after.TimeLeft(NowSeconds())}});
}

void ListMembers(Call& call)
{
    // Without such a place the reply is an empty list, not a refusal.
    const std::optional<Outing> outing = FindPlace(call);
    ValueList members;
    const Club club(call.player);
    if (outing && outing->isPlayerThere)
        members.push_back(ValueMap{{"user_id", call.player["id"]}, {"name", call.player["name"]}, {"level", PlayerRankOf(call)},
            {"last_online", 0}, {"ss_count", outing->kept["ss_ids"].Count()}, {"role", club.OwnRole()}});
    // Mates aren't stored as people; their details are worked out from the number in "who". The
    // count of superstars is 1 to 3.
    for (const Act& mate : outing ? outing->mates : std::vector<Act>()) {
        const Person person(mate.who);
        members.push_back(ValueMap{{"user_id", person.Id()}, {"name", person.Name()}, {"level", 4 + int(40 * person.Ability())},
            {"last_online", person.LastSeen(NowSeconds()) * 1000}, {"ss_count", int64_t(1 + mate.luck % 3)},
            {"role", club.RoleOf(mate.who)}});
    }
    call.Send(Message::FACTION_MISSION_JOINED_MEMBER, ValueMap{{"joined_members", members}});
}

// ---- The claim

constexpr const char* kCredit = "R47_FactionCurrency";

// Credit, which is still to be given, and the things that are on the player's shelf now.
ValueList EarningsOf(Call& call, const Outing& outing)
{
    ValueList rewards{0};
    for (const Value& id : BonusOf(call, outing)) {
        const Value row = call.content.Row("BonusObjectivePools", id.To<std::string>());
        const int64_t amount = EarnedBy(call, outing, id);
        if (Number(row, "RewardType") == 0) {
            rewards[0] = amount;
            continue;
        }
        for (int64_t item : Restock(call, TextIn(row, "RewardType"), amount)) rewards.push_back(item);
        call.Send(Message::UPDATE_USER_STORE, ValueMap{{"items", MerchandiseOf(call)["user_store"]}});
    }
    return rewards;
}

// What the faction has of an outing of the player's.
void GatherFrom(Call& call, const Outing& outing)
{
    constexpr const char* kGathered[] = {
        "FactionUpgradeToken_Common", "FactionUpgradeToken_Common", "FactionUpgradeToken_Rare", "FactionUpgradeToken_Epic"};
    const std::string rarity = TextIn(outing.row, "Rarity");
    // The multiplier applies only to outings with the player; those that PlacesOf finds back
    // without him bring the plain experience and no tokens.
    GainFactionExperience(call, Number(outing.row, "FactionXP") * std::max<int64_t>(Number(FactionTierOf(call), "XpMultiplier"), 1));
    AddToFactionStore(call, kGathered[rarity == "Legendary" ? 3 : rarity == "Epic" ? 2 : rarity == "Rare" ? 1 : 0], 2);
}

// Into the next tier, with what was gathered for it.
void RaiseTier(Call& call)
{
    // Must be read before the level is set, since afterwards NextTierOf would give the tier
    // beyond.
    const Value next = NextTierOf(call), store = StoreOf(call), &faction = call.player["faction"];
    const List<std::string> items = Split(TextIn(next, "UpgradeItemType"), ','), amounts = Split(TextIn(next, "UpgradeItemValue"), ',');
    for (size_t i = 0; i < items.size() && i < amounts.size(); ++i) AddTo(store, items[i], -std::stoll("0" + amounts[i]));
    faction.Set("syndicate_level", Number(next, "LevelUnlock"));
    // Experience starts again from 0, and with the higher level the tier-up is no longer due.
    faction.Set("syndicate_xp", 0);
    call.Send(Message::UPDATE_FACTION_INVENTORY, ValueMap{{"items", FactionStoreOf(call)}});
    StockForLevel(call, Number(next, "LevelUnlock"));
    TellFaction(call);
}

void Claim(Call& call)
{
    const std::optional<Outing> outing = FindPlace(call);
    if (!outing || outing->state != Returned || !outing->isPlayerThere)
        return call.Refuse(Message::CLAIM_FACTION_MISSION_REWARD, Refusal(IsOver));
    // FindPlace has found this index to be in range, so the cast is sound.
    const size_t place = size_t(call.Int("slot_index"));
    const ValueList rewards = EarningsOf(call, *outing);
    const int64_t credit = rewards[0].To<int64_t>();
    call.Give(kCredit, credit);
    call.Send(Message::UPDATE_R47_FACTION_CREDIT,
        ValueMap{{"total", call.BalanceOf(kCredit)}, {"amount", credit}}); // the page of the claim tells the reports
    AddTo(call.player["faction"], "outings_done", 1);
    // Must come before the new offer: a raised tier mustn't be offered again, and the experience
    // gained here may make the next tier-up due at once.
    if (outing->IsTierUp()) RaiseTier(call);
    else GatherFrom(call, *outing);
    ValueList& kept = call.player["faction"]["outings"].List();
    // Replaces the claimed record, so a repeated claim finds an outing that hasn't returned and is
    // refused.
    kept[place] = OfferMission(call, place, NowSeconds(), kept);
    const Value next = Describe(call, PlacesOf(call)[place]);
    next.Set("rewards", rewards);
    call.Send(Message::CLAIM_FACTION_MISSION_REWARD, next);
    Did(call, {"expedition"});
}

// The first one, which the game plays by itself.
void ClaimLesson(Call& call)
{
    constexpr int64_t kPay = 50;
    // The lesson pays once. Later requests get the same kind of reply with a reward of 0.
    const bool isFirst = AmountIn(call.player, "outing_lesson") == 0;
    call.player.Set("outing_lesson", 1);
    if (isFirst) call.Give("R47_FactionCurrency", kPay);
    call.Send(Message::TUTORIAL_CLAIM_FACTION_MISSION_REWARD,
        ValueMap{{"pr_office", OutingsOf(call)}, {"rewards", ValueList{isFirst ? kPay : 0}}});
}

const Answer kAnswers[] = {
    {"POST lk_enterprise/join_mission/", Join},
    {"POST lk_enterprise/rush_mission/", Rush},
    {"POST lk_enterprise/get_mission_member_list/", ListMembers},
    {"POST lk_enterprise/claim_mission_reward/", Claim},
    {"POST lk_enterprise/claim_mission_tutorial_reward/", ClaimLesson},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);

// ---- For other features

Value OutingsOf(Call& call)
{
    ValueList missions;
    for (const Outing& outing : PlacesOf(call)) missions.push_back(Describe(call, outing));
    return ValueMap{{"mission_slots", missions}};
}

// The latest change in any place, or 0 without a faction, so that a caller can tell whether there
// is news.
int64_t OutingsChangedAt(Call& call)
{
    int64_t changed = 0;
    for (const Outing& outing : PlacesOf(call)) changed = std::max(changed, outing.changed);
    return changed;
}

void AddOutingNews(Call& call, Value& badges)
{
    ValueList offered;
    bool isBack = false;
    for (const Outing& outing : PlacesOf(call)) {
        offered.push_back(ValueMap{{"created_timestamp", AmountIn(outing.kept, "opened")}});
        // Outings that came back without the player were replaced in PlacesOf, so this is true
        // only for those he can claim.
        isBack |= outing.state == Returned;
    }
    badges.Set("list_expeditions", offered);
    badges.Set("has_unclaimed_expedition", isBack);
}

// Must run before the club's members change, since the mates are drawn from whoever is in the club
// at that moment. Later replays take the noted ones and draw only from "noted_at" on.
void KeepOutingMates(Call& call)
{
    for (const Outing& outing : PlacesOf(call)) {
        ValueList mates;
        // The rest by 3 is all that ListMembers needs of the luck, so the count of superstars
        // shown stays the same.
        for (const Act& mate : outing.mates) mates.push_back(ValueList{mate.time, mate.who, int64_t(mate.luck % 3)});
        outing.kept.Set("mates", mates);
        outing.kept.Set("noted_at", NowSeconds());
    }
}

// Settles the player's outings by mail: those that are back pay their credit, goods and faction
// gains, the others return what was spent on rushing. The records stay in their places, so a
// second call would mail it all again.
void MailOutings(Call& call)
{
    int64_t credit = 0;
    ValueList paid; // to rush those that will never be back for him
    for (const Outing& outing : PlacesOf(call)) {
        if (!outing.isPlayerThere) continue;
        if (outing.state != Returned) {
            if (const Value* rushes = outing.kept.Find("paid"))
                for (const auto& [item, amount] : rushes->Map()) paid.push_back(std::string(item) + ":" + amount.To<std::string>());
            continue;
        }
        credit += EarningsOf(call, outing)[0].To<int64_t>();
        if (!outing.IsTierUp()) GatherFrom(call, outing);
    }
    if (credit > 0) MailLeftBehind(call, "OUTINGS", {std::string(kCredit) + ":" + std::to_string(credit)});
    MailLeftBehind(call, "RUSHES", paid);
}

int64_t FactionLevelOf(const Call& call)
{
    const Club club(call.player);
    return club ? club.Level() : 1;
}

// Takes the row with the highest LevelUnlock that the faction's level has reached, whatever the
// order of the table.
Value FactionTierOf(const Call& call)
{
    Value tier;
    for (const Value& row : call.content.Table("FactionTiers").List())
        if (Number(row, "LevelUnlock") <= FactionLevelOf(call) && (!tier || Number(row, "LevelUnlock") > Number(tier, "LevelUnlock")))
            tier = row;
    return tier;
}

void GainFactionExperience(Call& call, int64_t amount)
{
    const Club club(call.player);
    if (!club) return;
    const Value& faction = call.player["faction"];
    // A faction without a count of its own yet starts from the club's usual experience.
    int64_t level = FactionLevelOf(call),
            experience = amount + (faction.Contains("syndicate_xp") ? AmountIn(faction, "syndicate_xp") : club.UsualExperience());
    const int64_t before = level;
    const Value next = NextTierOf(call);
    // With steps of 100 and 150, an experience of 270 passes the first and leaves 170. If the
    // second begins a tier, it stops there with exactly 150: what lies above is dropped, and
    // IsTierDue becomes true. A step of 0 means there is no further level.
    for (int64_t needed; (needed = ExperienceTo(call, level + 1)) > 0 && experience >= needed; ++level) {
        if (next && Number(next, "LevelUnlock") == level + 1) {
            experience = needed; // the outing into the next tier is missing
            break;
        }
        experience -= needed;
    }
    faction.Set("syndicate_xp", experience);
    faction.Set("syndicate_level", level);
    // Goods are stocked for each level passed, not just for the last one reached.
    for (int64_t reached = before + 1; reached <= level; ++reached) StockForLevel(call, reached);
    if (level != before) return TellFaction(call);
    call.Send(Message::UPDATE_FACTION_PARAMETER, club.Id(), 0, 0, 0, 0, experience, level, 0);
}

void AddToFactionStore(Call& call, const std::string& item, int64_t amount)
{
    if (call.player["faction"].IsNull()) return;
    AddTo(StoreOf(call), item, amount);
    call.Send(Message::UPDATE_FACTION_INVENTORY, ValueMap{{"items", FactionStoreOf(call)}});
}
// Adds what the table gives for this source and rank. Both ends of the range count, and each row
// that matches gives its items.
void GatherForNextTier(Call& call, const std::string& source, int64_t rank)
{
    for (const Value& row : call.content.Table("FactionInventorySource").List()) {
        if (TextIn(row, "SourceType") != source || rank < Number(row, "ValueMin") || rank > Number(row, "ValueMax")) continue;
        const List<std::string> items = Split(TextIn(row, "RewardType"), ','), amounts = Split(TextIn(row, "RewardValue"), ',');
        for (size_t i = 0; i < items.size() && i < amounts.size(); ++i) AddToFactionStore(call, items[i], std::stoll("0" + amounts[i]));
    }
}
ValueList FactionStoreOf(const Call& call)
{
    ValueList items;
    // Must come before StoreOf, which would try to create a store in a faction that isn't there.
    if (call.player["faction"].IsNull()) return items;
    for (const auto& [id, amount] : StoreOf(call).Map()) items.push_back(ValueMap{{"id", id}, {"quantity", amount}});
    return items;
}
