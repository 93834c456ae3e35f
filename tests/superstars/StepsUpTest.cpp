// Whatever a player pays for makes his superstar stronger, or at least not weaker, and it knows all that it knew.
#include "engine/core/Json.h"
#include "localserver/Answers.h"
#include "localserver/battle/Fighter.h"
#include "localserver/people/Lineup.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/SuperstarFixture.h"

#include <functional>

namespace {

// What must not shrink when a step is taken; it is read once before the step and once after it.
struct Figures {
    int talent = 0, health = 0;
    List<std::string> moves; // that its pages list as known
};

// Sets up a player with more than enough of everything, so that a step is not refused for want of
// means. Each trial then calls Recruit, FiguresOf, a step by way of Ask, and FiguresOf again.
struct StepsUp : Superstars {
    StepsUp()
    {
        player.Set("battle", Value());
        // The shift needs a 64-bit one, since an int has no bit 50.
        for (const char* item : {"SoftCurrency", "StarFill_Striker", "StarFill_Powerhouse", "StarFill_Acrobat", "StarFill_Technician",
                 "StarFill_Showboat", "StarFill_Trickster"})
            player["currencies"].Set(item, int64_t(1) << 50);
        for (const char* token : {"Black", "Red", "Blue", "Green", "Yellow", "Purple", "Bronze", "Silver", "Gold"})
            player["tokens"].Set(std::string("Token_") + token, 1'000'000);
        for (const auto& [color, points] : player["colors"].Map()) player["colors"].Set(color, 1'000'000);
        levels = content.Table("XPTables").List();
        player["superstars"].List().resize(1);
    }

    // False when the server refuses.
    bool Ask(const std::string& path, const ValueMap& fields)
    {
        Request request;
        request.path = path;
        request.body = Json::Write(fields);
        Call call(request, player, content);
        // Runs the server's own handler directly, without a network. The path has to be one that
        // FindAnswer knows.
        FindAnswer("POST", path)->Run(call);
        // The result code is the second element of the last message, and 0 means that the step was
        // accepted.
        return call.messages[call.messages.size() - 1][1].To<int>() == 0;
    }

    // One that has begun with so many stars; its moves wait for their first upgrade.
    Value Recruit(const std::string& row, int started, int level)
    {
        // Removes the recruit and the posters of the trial before, so that nothing carries over
        // into this one.
        player["superstars"].List().resize(1);
        player.Set("posters", ValueMap{});
        const Request request;
        Call call(request, player, content);
        const Value superstar = NewSuperstar(call, row);
        // Overwrites what NewSuperstar has chosen, so that one row can be tried with different
        // beginnings.
        superstar.Set("StartedRarity", started);
        superstar.Set("StartedTier", "Bronze");
        superstar.Set("SS_TP_Pool", 100'000);
        // Levels count from 1 and the rows from 0, so level 1 reads the first row. Level 0 would
        // reach before the start of the list.
        superstar.Set("Xp", levels[level - 1]["Superstar"].To<int64_t>());
        return superstar;
    }

    Value RowOf(const Value& superstar) const
    {
        // A record holds the long id while the Wrestler table goes by the short one, so the
        // mapping table comes in between.
        return content.Row("Wrestler", content.Row("WrestlerMapLTS", superstar["ID"].Text())["Short"].Text());
    }
    // As the game counts it. The server has to agree, since it fights with its own numbers.
    Figures FiguresOf(const Value& record)
    {
        const auto superstar = New<WrestlerItem>(record, true);
        const Request request;
        const Call call(request, player, content);
        const BattleServer::Fighter fighter = FighterOf(call, record);
        // Compares the game's own count with the server's for the same record, and does so before
        // and after each step. A mismatch prints the record.
        EXPECT_EQ(std::pair(superstar->Talent(), superstar->HP()), std::pair(fighter.talent, fighter.ownMaximum)) << Json::Write(record);
        Figures strength{.talent = superstar->Talent(), .health = superstar->HP()};
        // The list also holds moves that are still locked; they are not known yet and are left
        // out.
        for (const WrestlerItem::AbilityResult& move : superstar->GetAllAbilities(1))
            if (move.unlocked) strength.moves.Add(std::string(move.ability->GetID()));
        return strength;
    }

    // The player is made from the content, and members are built in the order they are declared,
    // so content has to stay first.
    SampleContent content;
    Value player = content.NewBeginner();
    ValueList levels;
};

} // namespace

TEST_F(StepsUp, NeverMakeASuperstarWeaker)
{
    // Makes a step out of a path and its extra fields. The path and the fields are captured by
    // value, because the step is run long after this call has returned.
    const auto asked = [&](const char* path, ValueMap more = {}) {
        return [this, path, more](const Value& superstar) {
            ValueMap fields = more;
            fields.Set("wrestler_id", RowOf(superstar)["ID"]);
            return Ask(path, fields);
        };
    };
    // Each step takes the superstar and returns whether the server accepted it.
    const struct {
        const char* name;
        std::function<bool(const Value& superstar)> take; // false: there is none from here
        bool isForTheTop = false;                         // the game offers it on the last level alone
    } steps[] = {
        {"a level", asked("lk_superstars/superstar/level_up")},
        {"all levels", asked("lk_superstars/superstar/level_up", {{"max_level", "True"}})},
        {"a filled star", asked("lk_superstars/superstar/hollow/fill", {{"num_hollow_to_fill", 1}})},
        {"awakening or evolving", asked("lk_superstars/superstar/evo"), /*isForTheTop=*/true},
        {"a move's level",
            [&](const Value& superstar) {
                // The recruit's moves have not been upgraded yet, so the first one is raised from
                // level 1.
                return Ask("lk_superstars/superstar/upgrade_move",
                    {{"wrestler_id", RowOf(superstar)["ID"]}, {"move_id", superstar["InnateCards"][0]["ID"]}, {"color_tp_amount", 15},
                        {"ss_tp_amount", 0}, {"curr_level", 1}});
            }},
        {"a poster of more stars",
            [&](const Value& superstar) {
                const Value row = RowOf(superstar);
                // One star more than it began with, but at most 6: begun with 1 it asks for a
                // poster ending in 2B, begun with 6 for 6B again.
                const int stars = std::min(6, superstar["StartedRarity"].To<int>() + 1);
                const std::string poster = "Poster_" + row["E8"].Text().substr(3) + std::to_string(stars) + "B";
                // The player has to own the poster before it can be fused, and Recruit has emptied
                // the collection.
                player["posters"].Set(poster, 1);
                return Ask("lk_superstars/superstar/fuse", {{"poster_id", poster}});
            }},
        {"shards",
            [&](const Value& superstar) { return Ask("lk_superstars/superstar/shard/fuse", {{"ss_group_id", RowOf(superstar)["E8"]}}); }},
    };
    std::map<std::string, int> taken;
    for (const Value& row : content.Table("Wrestler").List()) {
        // Each superstar is tried as begun with one star and with the stars of its row, on the
        // first, the middle and the top level. With a top of 50 these are levels 1, 25 and 50.
        const int stars = row["A0"].To<int>(), top = row["A7"].To<int>();
        for (const int started : {1, stars})
            for (const int level : {1, top / 2, top})
                for (const auto& step : steps) {
                    if (step.isForTheTop && level < top) continue;
                    // A new recruit for each step, so that a loss is not hidden by the gain of an
                    // earlier step.
                    const Value superstar = Recruit(row["ID"].Text(), started, level);
                    const Figures before = FiguresOf(superstar);
                    // A refusal is no failure here, since many steps are not open to every
                    // superstar. The count at the end makes sure that enough were accepted.
                    if (!step.take(superstar)) continue;
                    ++taken[step.name];
                    // Reads the same value as before the step, so it relies on that value sharing
                    // the record which the server changes.
                    const Figures after = FiguresOf(superstar);
                    ASSERT_TRUE(after.talent >= before.talent && after.health >= before.health)
                        << step.name << " for " << row["ID"].Text() << ", begun with " << started << " stars, on level " << level
                        << ": talent " << before.talent << " > " << after.talent << ", health " << before.health << " > " << after.health;
                    // New moves are welcome, but none of the old ones may be missing.
                    for (const std::string& move : before.moves) ASSERT_TRUE(after.moves.Contains(move)) << step.name << " takes " << move;
                }
    }
    // Without this the test would also pass if the server refused everything, because refused
    // steps are skipped above.
    for (const auto& step : steps) EXPECT_GT(taken[step.name], 100) << step.name;
}
