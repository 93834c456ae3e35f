#include "localserver/Prizes.h"

#include "engine/core/Random.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Equipment.h"
#include "localserver/Roster.h"
#include "localserver/SampleContent.h"

namespace {

enum PosterUsage { kNewPoster = 0, kPosterToFuse = 1, kPosterAsPoints = 2, kNoPoster = 3 };

Value OwnedOfGroup(const Call& call, const std::string& group)
{
    for (const Value& superstar : call.player["superstars"].List())
        if (call.content.Row("WrestlerMapLTS", superstar["ID"].Text())["Short"].Text().starts_with(group)) return superstar;
    return {};
}

// The shards of an owned superstar are kept with it. Answers the new balance.
int64_t GiveShards(Call& call, const std::string& number, int64_t amount)
{
    const std::string group = "SS_" + number;
    const Value owned = OwnedOfGroup(call, group);
    const int64_t balance = owned ? AddTo(owned, "SS_TP_Pool", amount) : AddTo(call.player["shards"], "Shard_" + number, amount);
    call.Tell("SS_TP_Pool_Stash", "SS_TP_Pool_Stash_" + group, balance, amount);
    return balance;
}

// Training posters become points at once, and so do second posters of a superstar that can't lift him.
void GivePoster(Call& call, const Value& poster, int64_t amount, const Value& record)
{
    const int64_t points = poster["TPReward"].To<int64_t>() * amount;
    const std::string superstar = poster.Contains("WrestlerToUnlock") ? poster["WrestlerToUnlock"].Text() : "";
    const std::string number = superstar.empty() ? "" : superstar.substr(3, superstar.size() - 5); // "SS_" number stars tier
    record.Set("poster_usage", kPosterAsPoints);
    if (superstar.empty()) {
        const std::string pool = "TP_Color_" + poster["AbilityColor"].Text();
        record.Set("balance", AddTo(call.player["colors"], pool, points));
        call.Tell("None", pool, record["balance"].To<int64_t>(), points);
    } else if (const Value owned = OwnedOfGroup(call, "SS_" + number);
        owned && !CanLift(call, owned, call.content.Row("Wrestler", superstar))) {
        record.Set("balance", GiveShards(call, number, points));
        record.Set("converted_to", "Shard_" + number);
        record.Set("converted_to_amount", points);
    } else {
        call.Give(poster["PosterID"].Text(), amount);
        record.Set("poster_usage", owned ? kPosterToFuse : kNewPoster);
        record.Set("balance", call.BalanceOf(poster["PosterID"].Text()));
    }
}

void AddRecord(const Value& record, const ValueMap& more)
{
    for (const auto& [key, value] : more) record.Set(key, value);
}

// One that the player has already turns into what its row names.
void GiveSkin(Call& call, const Value& skin, const Value& record)
{
    ValueList& owned = call.player["skins"].List();
    const Value id = skin["SkinID"];
    record.Set("balance", 1);
    if (owned.Contains(id)) {
        const Portion instead(skin["DuplicateConversionCurrency"].Text());
        call.Give(instead.item, instead.amount);
        AddRecord(record, {{"converted_to", instead.item}, {"converted_to_amount", instead.amount}});
        return;
    }
    owned.push_back(id);
    HandOutOutfits(call);
    call.Tell("Skins", id.Text(), 1, 1);
}

} // namespace

int VipLevelOf(const Call& call)
{
    int level = 0;
    for (const Value& row : call.content.Table("VIPLevels").List())
        if (AmountIn(call.player["vip"], "vip_point") >= AmountIn(row, "Point")) ++level;
    return level;
}

void GiveVip(Call& call, int64_t points, int64_t seconds)
{
    const Value vip = call.player["vip"];
    const int before = VipLevelOf(call);
    if (points > 0) call.Tell("Vip", "VipPoint", AddTo(vip, "vip_point", points), points);
    if (seconds > 0) {
        vip.Set("vip_end", std::max(NowSeconds(), AmountIn(vip, "vip_end")) + seconds);
        call.Send(Message::UPDATE_VIP_DATA, ValueMap{{"vip_end", vip["vip_end"]}});
    }
    for (int level = before + 1; level <= VipLevelOf(call); ++level)
        for (const std::string& prize : Split(call.content.Row("VIPLevels", std::to_string(level))["PromotionItem"].Text(), ','))
            GivePrize(call, Portion(prize));
}

Value GivePrize(Call& call, const Portion& prize)
{
    const Value record = ValueMap{{"item_id", prize.item}, {"amount", prize.amount}, {"drop_level", 0}, {"poster_usage", kNoPoster},
        {"converted_to", ""}, {"converted_to_amount", 0}};
    if (const Value poster = call.content.Row("Poster", prize.item)) {
        GivePoster(call, poster, std::max<int64_t>(1, prize.amount), record);
    } else if (const Value equipment = GiveBeltOrRune(call, prize.item)) {
        for (int64_t more = 1; more < prize.amount; ++more) GiveBeltOrRune(call, prize.item);
        AddRecord(record, equipment.Map());
        AddRecord(record, {{"converted_to", equipment["ID"]}, {"converted_to_amount", 1}, {"balance", 1}});
    } else if (const Value skin = call.content.Row("Skins", prize.item)) {
        GiveSkin(call, skin, record);
    } else if (prize.item.starts_with("Shard_")) {
        record.Set("balance", GiveShards(call, prize.item.substr(6), prize.amount));
    } else if (prize.item == "VipPoint" || prize.item == "Uptime") {
        const bool isPoints = prize.item == "VipPoint";
        GiveVip(call, isPoints ? prize.amount : 0, isPoints ? 0 : prize.amount);
        record.Set("balance", AmountIn(call.player["vip"], "vip_point"));
    } else {
        call.Give(prize.item, prize.amount);
        record.Set("balance", call.BalanceOf(prize.item));
    }
    return record;
}

void GiveAll(Call& call, const std::string& prizes)
{
    for (const std::string& prize : Split(prizes, ';'))
        if (!prize.empty()) GivePrize(call, Portion(prize));
}

void GiveRankXP(Call& call, int64_t xp)
{
    const int64_t now = AddTo(call.player, "rank_xp", xp);
    call.Tell("None", "RankXP", now, xp);
    for (const Value& reward : call.content.Table("PlayerRankRewards").List()) {
        const int64_t needed = call.content.Row("XPTables", reward["Level"].Text())["PlayerRank"].To<int64_t>();
        if (needed <= now - xp || needed > now) continue;
        for (const char* column : {"Reward1", "Reward2"}) GiveAll(call, reward[column].Text());
    }
}

int64_t PlayerRankOf(const Call& call)
{
    int64_t rank = 1;
    for (const Value& row : call.content.Table("XPTables").List())
        if (row["PlayerRank"].To<int64_t>() <= AmountIn(call.player, "rank_xp")) rank = std::max(rank, row["Level"].To<int64_t>());
    return rank;
}

// What the pools of a table say about a prize: loot shows it by them.
static std::string RankOf(const Call& call, const std::string& table, const Portion& prize)
{
    for (const Value& pool : call.content.Table("GachaPoolsV2").List()) {
        if (pool["id"].Text() != "Prizes_" + table) continue;
        for (const Value& drop : pool["drops"].List())
            if (drop["Poster"].Text() == prize.item && drop["Amount"].To<int64_t>() == prize.amount) return drop["DisplayTier"].Text();
    }
    return "RARITY1";
}

// Each row takes the place of what was drawn so far with its share of the weights up to it.
std::string DrawItem(const Call& call, const std::string& table, const std::string& weights)
{
    int total = 0;
    std::string drawn;
    for (const Value& row : call.content.Table(table).List()) {
        const int weight = int(AmountIn(row, weights));
        total += weight;
        if (weight > 0 && Random::Below(total) < weight) drawn = row["ItemID"].Text();
    }
    return drawn;
}

Prize DrawPrize(const Call& call, const std::string& table)
{
    const Portion drawn(DrawItem(call, "DrawOdds", table));
    for (const Value& pool : call.content.Table("GachaPoolsV2").List()) {
        if (pool["id"].Text() != drawn.item) continue;
        const ValueList& drops = pool["drops"].List();
        const Value& drop = drops[size_t(Random::Below(drops.Count()))];
        return {{drop["Poster"].Text(), 1}, drop["DisplayTier"].Text(), drop.Contains("Skin") ? drop["Skin"].Text() : ""};
    }
    return {drawn, RankOf(call, table, drawn)};
}
