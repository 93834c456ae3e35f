#pragma once
#include "localserver/Call.h"

// What is won: items go to the player with all that follows, and the answer is the record that the game shows.
Value GivePrize(Call& call, const Portion& prize);
void GiveAll(Call& call, const std::string& prizes); // "SoftCurrency:500;HealthPack:1"

void GiveRankXP(Call& call, int64_t xp); // with what new ranks bring
int64_t PlayerRankOf(const Call& call);  // by what he has of it

// VIP points, which may bring prizes of new levels, and seconds of VIP time.
constexpr int64_t kFirstVipPoints = 100;
void GiveVip(Call& call, int64_t points, int64_t seconds);
int VipLevelOf(const Call& call);

// What the game promises to a member now: a column of the VIP level, and one kind of privilege of all running subscriptions.
int64_t PerkOf(const Call& call, std::string_view column, std::string_view privilege);
ValueList PrivilegesOf(const Call& call, std::string_view kind); // their values

// Begins or prolongs the subscription that a package is. Notes its dates, and the "rewards" of the first one, in what the game hears.
void Subscribe(Call& call, const Value& package, ValueMap& credit);
bool IsSubscribed(const Call& call, const std::string& group, int64_t since); // now, or at some time after that moment
ValueList LapsedGuests(const Call& call);   // groups of superstars whom only subscribers may use, and the player no more
Value SubscriptionsNow(const Call& call);   // all, with the bags that are due by now
ValueList TakeScheduledRewards(Call& call); // of all subscriptions, as "GymBagToken:2" each; they count as claimed

// One prize of a weight table: "Loot_Road" for the boxes of the first chapter. Empty when the table has none.
struct Prize : Portion {
    std::string rank = "RARITY1"; // among all that the table gives
    std::string skin;             // comes with it
    bool isGuaranteed = false;    // what the pack was sure to hold
};
Prize DrawPrize(const Call& call, const std::string& table);
// The item of a row that is drawn by the weights in one column; "" when all of them are 0.
std::string DrawItem(const Call& call, const std::string& table, const std::string& weights);

// What comes back by itself, up to its limit. Answers since when the next one is on its way, by currency.
Value LetCurrenciesGrow(Call& call);

// One a day, for the loot that costs nothing else; they do not pile up.
void GiveMorningTicket(Call& call);

// So many times as much of these.
struct Bonus {
    ValueList items;
    int64_t times = 1;
    Portion Raise(const Portion& prize) const { return {prize.item, prize.amount * (items.Contains(Value(prize.item)) ? times : 1)}; }
};

// What so many bags of a row hold, given to the player: the records as JSON texts.
ValueList UnpackBag(Call& call, const Value& bag, int64_t bags, const Bonus& bonus = {});
ValueList UnpackBagOf(Call& call, const std::string& token, int64_t bags); // the one that this token pays for
