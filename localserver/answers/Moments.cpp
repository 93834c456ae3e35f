/*
 * Answers the game's requests about posters: it lists and unlocks them, marks them active, raises
 * their levels and turns their tokens into coins. An unlocked poster's state is a map of Xp, Level
 * and Rarity in player["moments"], keyed by the poster's ID, while player["active_moments"] lists
 * the IDs of the active ones. Rarity is reckoned from the player's superstars at unlocking and
 * again in RaiseMomentPosters, and it caps the level that LevelUp can reach. Unlock and LevelUp
 * take the payment before they write the new state.
 */
#include "localserver/Moments.h"
#include "localserver/Answers.h"
#include "localserver/SampleContent.h"

#include <array>

// Moment posters. "moments" holds those that are unlocked, with their state.
namespace {

// Columns of their tables
constexpr const char *kTier = "A0", *kToken = "A1", *kTokenAmount = "A2", *kSuperstars = "A5"; // MomentPoster
// The same code stands for another column in each table, A2 for instance in three of them, so a
// constant fits only rows of the table named beside it.
constexpr const char *kLeast = "A3", *kRate = "A4";                                            // MomentPosterTier
constexpr const char *kHighest = "A1", *kStars = "A2", *kRank = "A3";                          // MomentPosterRarity
constexpr const char *kNeeds = "A2", *kCoins = "A3", *kMomentCoins = "A4";                     // MomentPosterLevel
constexpr const char *kOwnStars = "A0", *kGroup = "E8", *kOwnRank = "E9";                      // Wrestler
constexpr const char *kFame = "B6", *kExperience = "A3";                                       // SSGroup, WrestlerTier

// Takes two lookups: the superstar's ID finds a "Short" name in one table, and that name is the
// key of its row in "Wrestler".
Value RowOf(const Call& call, const Value& superstar)
{
    return call.content.Row("Wrestler", call.content.Row("WrestlerMapLTS", superstar["ID"].Text())["Short"].Text());
}

// Puts stars and rank on one scale, three ranks to a star, so that they compare as one number: 3
// stars with rank 1 give 1 + 3 * 2 = 7, 4 stars with rank 0 give 9.
int Rung(int stars, int rank) { return rank + 3 * (stars - 1); }
int RungOf(const Value& row)
{
    // Any text other than Gold and Silver counts as the lowest rank.
    const std::string rank = row[kOwnRank].Text();
    return Rung(row[kOwnStars].To<int>(), rank == "Gold" ? 2 : rank == "Silver" ? 1 : 0);
}

// So many stars as enough of its superstars have come far enough for.
int RarityFor(const Call& call, const Value& poster)
{
    int rarity = 1;
    for (const Value& band : call.content.Table("MomentPosterRarity").List()) {
        const int wanted = Rung(int(AmountIn(band, kStars)), int(AmountIn(band, kRank)));
        int64_t there = 0;
        for (const Value& superstar : call.player["superstars"].List()) {
            const Value row = RowOf(call, superstar);
            there += poster[kSuperstars].List().Contains(row[kGroup]) && RungOf(row) >= wanted;
        }
        // The band says how far a superstar must have come, the poster's tier how many of them it
        // takes. With 3 needed and a band at rung 7, superstars at rungs 9, 7 and 6 make only 2,
        // so the band doesn't count. Taking the maximum makes the order of the bands irrelevant.
        if (there >= AmountIn(call.content.Row("MomentPosterTier", poster[kTier].Text()), kLeast))
            rarity = std::max(rarity, int(AmountIn(band, "A0")));
    }
    return rarity;
}

// What costs nothing hangs from the first day on.
void ListPosters(Call& call)
{
    for (const Value& row : call.content.Table("MomentPoster").List()) {
        const Value id = row["ID"];
        // Posters already in "moments" are passed over, or each listing would reset their
        // experience and level and add them to the active list again.
        if (AmountIn(row, kTokenAmount) > 0 || call.player["moments"].Contains(id.Text())) continue;
        call.player["moments"].Set(id.Text(), ValueMap{{"Xp", 0}, {"Level", 1}, {"Rarity", RarityFor(call, row)}});
        call.player["active_moments"].List().push_back(id);
    }
    call.Send(Message::GET_MOMENT_POSTERS, call.player["moments"], call.player["active_moments"]);
}

void Unlock(Call& call)
{
    const std::string id = call.Text("PosterId");
    const Value row = call.content.Row("MomentPoster", id);
    if (!row || call.player["moments"].Contains(id)) return call.Refuse(Message::UNLOCK_MOMENT_POSTER, Refusal::INVALIDINPUT);
    const int64_t tokens = AmountIn(row, kTokenAmount);
    // Payment is the last step that can fail, so a refused request leaves no poster behind, and
    // one that is already unlocked is never paid for again.
    if (tokens > 0 && !call.Pay(row[kToken].Text(), tokens)) return call.Refuse(Message::UNLOCK_MOMENT_POSTER, Refusal::INSUFFICIENTFUNDS);
    const Value state = ValueMap{{"Xp", 0}, {"Level", 1}, {"Rarity", RarityFor(call, row)}};
    call.player["moments"].Set(id, state);
    call.Send(Message::UNLOCK_MOMENT_POSTER, ValueMap{{id, state}});
}

void Activate(Call& call)
{
    ValueList& active = call.player["active_moments"].List();
    if (!active.Contains(Value(call.Text("PosterId")))) active.push_back(call.Text("PosterId"));
    call.Send(Message::UPDATE_ACTIVE_MOMENT_POSTER);
}

// Searches by tier and level together. The empty value for a level without a row is what ends the
// loop in LevelUp.
Value LevelRow(const Call& call, const Value& poster, int64_t level)
{
    for (const Value& row : call.content.Table("MomentPosterLevel").List())
        if (row["A0"] == poster[kTier] && AmountIn(row, "A1") == level) return row;
    return {};
}

// Shards of its superstars become experience, and that becomes levels as far as the coins go.
void LevelUp(Call& call)
{
    const std::string id = call.Text("PosterId");
    const Value* state = call.player["moments"].Find(id);
    const Value poster = call.content.Row("MomentPoster", id), given = call.Json("Shards");
    if (!state || !given.IsMap()) return call.Refuse(Message::LEVEL_UP_MOMENT_POSTER, Refusal::INVALIDINPUT);

    // Shards are only noted here and taken at the end, so that a refusal further down costs the
    // player none of them.
    std::vector<std::pair<Value, int64_t>> givers;
    int64_t experience = AmountIn(*state, "Xp");
    for (const Value& superstar : call.player["superstars"].List()) {
        const Value row = RowOf(call, superstar);
        const int64_t shards = AmountIn(given, row["ID"].Text());
        if (shards <= 0) continue;
        const Value group = call.content.Row("SSGroup", row[kGroup].Text());
        if (shards > AmountIn(superstar, "SS_TP_Pool") || !poster[kSuperstars].List().Contains(row[kGroup]))
            return call.Refuse(Message::LEVEL_UP_MOMENT_POSTER, Refusal::WRONGAMOUNTOFFUNDS);
        experience += shards * AmountIn(call.content.Row("WrestlerTier", group[kFame].Text()), kExperience);
        givers.emplace_back(superstar, shards);
    }

    const int64_t before = AmountIn(*state, "Level");
    const int64_t highest = AmountIn(call.content.Row("MomentPosterRarity", (*state)["Rarity"].To<std::string>()), kHighest);
    int64_t level = before;
    // Each level is paid for by itself, and a failed payment keeps the levels gained before it. If
    // the next two levels need 100 and 200, an experience of 350 buys both and leaves 50 towards
    // the third.
    for (Value next; level < highest && (next = LevelRow(call, poster, level + 1)) && experience >= AmountIn(next, kNeeds); ++level) {
        if (!call.Pay({Portion("SoftCurrency", AmountIn(next, kCoins)), Portion("MomentCoin", AmountIn(next, kMomentCoins))})) break;
        experience -= AmountIn(next, kNeeds);
    }
    // Without a single new level the request is refused before shards or experience change.
    if (level == before) return call.Refuse(Message::LEVEL_UP_MOMENT_POSTER, Refusal::INSUFFICIENTFUNDS);
    for (const auto& [superstar, shards] : givers) {
        const std::string group = RowOf(call, superstar)[kGroup].Text();
        call.Tell("SS_TP_Pool_Stash", "SS_TP_Pool_Stash_" + group, AddTo(superstar, "SS_TP_Pool", -shards), -shards);
    }
    state->Set("Xp", experience);
    state->Set("Level", level);
    call.Send(Message::LEVEL_UP_MOMENT_POSTER, ValueMap{{id, ValueMap{{"Xp", experience}, {"Level", level}}}}, before, experience);
}

// Tokens of posters that hang already
void ConvertTokens(Call& call)
{
    const Value given = call.Json("data");
    if (!given.IsMap()) return call.Refuse(Message::INVENTORY_UPDATE_PARTIAL, Refusal::INVALIDINPUT);
    for (const Value& poster : call.content.Table("MomentPoster").List()) {
        const std::string token = poster.Contains(kToken) ? poster[kToken].Text() : "";
        const int64_t amount = AmountIn(given, token);
        if (amount <= 0 || !call.player["moments"].Contains(poster["ID"].Text()) || !call.Pay(token, amount)) continue;
        // Taken out of the request once paid, so that another poster with the same token can't
        // convert the same amount again.
        given.Map().Remove(token);
        call.Give("MomentCoin", amount * AmountIn(call.content.Row("MomentPosterTier", poster[kTier].Text()), kRate));
    }
}

const Answer kAnswers[] = {
    {"POST lk_mp/get_moment_posters/", ListPosters},
    {"POST lk_mp/unlock_poster/", Unlock},
    {"POST lk_mp/update_seen_poster/", Activate},
    {"POST lk_mp/level_up", LevelUp},
    {"POST lk_userdata/convert_mp_token/", ConvertTokens},
};

} // namespace

// Call this when superstars have come further. Rarity only goes up here: a poster whose superstars
// would now give less keeps what it has, and only those that rose are sent.
void RaiseMomentPosters(Call& call)
{
    const Value risen = ValueMap{};
    for (const auto& [id, state] : call.player["moments"].Map()) {
        const int rarity = RarityFor(call, call.content.Row("MomentPoster", id));
        if (rarity <= AmountIn(state, "Rarity")) continue;
        state.Set("Rarity", rarity);
        risen.Set(id, rarity);
    }
    if (!risen.Map().empty()) call.Send(Message::UPDATE_MOMENT_POSTER_SUPERSTAR, risen);
}

// Initializing this variable is what registers the handlers; nothing reads it afterwards.
static const bool s_added = AddAnswers(kAnswers);
