#include "engine/core/DateTime.h"
#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"

#include <optional>

// The store: offers with their stock, payments, and packages that the game's own money buys.
namespace {

// The game has no names for these.
constexpr Refusal kUnknownOffer = Refusal(-27000), kSoldOut = Refusal(-27001), kWrongType = Refusal(-27002), kBadReceipt = Refusal(-1);

// ---- What the player did with an offer: {"bought", "bought_at", "seen", "player_seen", "clicked"}

Value HistoryOf(const Call& call, const std::string& offer)
{
    if (!call.content.Row("Offers", offer)) return ValueMap(); // nothing is kept of offers that don't exist
    if (!call.player.Contains("offers")) call.player.Set("offers", ValueMap());
    const Value all = call.player["offers"];
    if (!all.Contains(offer)) all.Set(offer, ValueMap());
    return all[offer];
}

// When its present run has begun, in Unix seconds; none while it is closed. Without a schedule it has always been open.
std::optional<int64_t> FindRun(const Value& offer)
{
    const auto read = [](const Value& time) { return DateTime::Parse(time.Text()).ToUnix(); };
    const int64_t now = NowSeconds();
    if (const Value* end = offer.Find("EndDate"); end && read(*end) < now) return std::nullopt;
    const Value* const schedules = offer.Find("schedules");
    if (!schedules) return 0;
    for (const Value& schedule : schedules->List()) {
        const int64_t start = read(schedule[0]), length = read(schedule[1]) - start;
        const bool isWeekly = schedule.size() > 2 && schedule[2].Bool();
        const int64_t running = isWeekly ? (now - start) % (7 * kSecondsPerDay) : now - start;
        if (now >= start && running < length) return now - running;
    }
    return std::nullopt;
}

// Each run has a stock of its own.
int64_t CountBought(const Call& call, const Value& offer)
{
    const Value history = HistoryOf(call, offer["OffersID"].Text());
    return AmountIn(history, "bought_at") < FindRun(offer).value_or(0) ? 0 : AmountIn(history, "bought");
}

int64_t StockOf(const Call& call, const Value& offer) { return offer["StockQuantity"].To<int64_t>() - CountBought(call, offer); }

// ---- Offers

void SendOffers(Call& call)
{
    ValueList offers;
    for (const Value& row : call.content.Table("Offers").List()) {
        ValueMap offer = row.Map();
        const Value history = HistoryOf(call, row["OffersID"].Text());
        offer.Set("StockQuantity", std::max<int64_t>(0, StockOf(call, row)));
        offer.Set("Gifts", row.Contains("Gifts") ? row["Gifts"] : ValueMap());
        offer.Set("SeenTime", AmountIn(history, "seen"));
        offer.Set("PlayerSeenTime", AmountIn(history, "player_seen"));
        offer.Set("LastPurchaseTime", AmountIn(history, "bought_at"));
        offer.Set("IsClicked", AmountIn(history, "clicked") != 0);
        offers.push_back(offer);
    }
    call.Send(Message::GET_OFFERS, offers);
}

void NoteShown(Call& call)
{
    const Value ids = call.Json("offer_ids"), clicked = call.Json("is_clicked");
    for (int i = 0; i < ids.Count(); ++i) {
        const Value history = HistoryOf(call, ids[i].Text());
        if (AmountIn(history, "seen") == 0) history.Set("seen", NowSeconds());
        if (i < clicked.Count() && clicked[i].Bool()) history.Set("clicked", 1);
    }
    call.Send(Message::STORE_OFFER_STATE);
}

void NoteSeen(Call& call)
{
    for (const Value& id : call.Json("offer_ids").List()) HistoryOf(call, id.Text()).Set("player_seen", NowSeconds());
    call.Send(Message::PLAYER_SEEN_OFFER);
}

void ForgetHistory(Call& call)
{
    for (const Value& id : call.Json("offer_ids").List())
        for (const char* mark : {"seen", "player_seen", "clicked"}) HistoryOf(call, id.Text()).Set(mark, 0);
    call.Send(Message::RESET_OFFER_STATE);
}

// The home offers a link's sale no more for a while.
void NoteOffered(Call& call)
{
    const std::string id = call.Text("offer_id");
    const Value link = call.content.Row("SidebarLinks", id);
    if (!link) return;
    if (!call.player.Contains("offered")) call.player.Set("offered", ValueMap());
    call.player["offered"].Set(id, NowSeconds() + AmountIn(link, "Cooldown") * 60);
}

void SendOffered(Call& call)
{
    ValueList links;
    if (const Value offered = MapIn(call.player, "offered"))
        for (const auto& [id, end] : offered.Map()) links.push_back(ValueMap{{"id", id}, {"expire", end}});
    call.Send(Message::GET_OFFERS_SBL, ValueMap{{"offer_sbl", links}});
}

// False, and the refusal is sent, when it cannot be had now.
bool IsForSale(Call& call, Message answer, const Value& offer)
{
    if (!offer) call.Refuse(answer, answer == Message::CHECK_IAP_OFFER ? Refusal::NOTFOUND : kUnknownOffer);
    else if (!FindRun(offer)) call.Refuse(answer, Refusal::NOTREADY);
    else if (StockOf(call, offer) <= 0) call.Refuse(answer, kSoldOut);
    else return true;
    return false;
}

void CheckStock(Call& call)
{
    if (IsForSale(call, Message::CHECK_IAP_OFFER, call.content.Row("Offers", call.Text("offer_id")))) call.Send(Message::CHECK_IAP_OFFER);
}

// Answers what it brought.
Value HandOver(Call& call, const Value& offer)
{
    const Value history = HistoryOf(call, offer["OffersID"].Text());
    history.Set("bought", CountBought(call, offer) + 1);
    history.Set("bought_at", NowSeconds());
    const Value granted = ValueMap();
    if (offer["OfferType"].Text() == "CashContract") return granted; // its bonuses only tell what the contract will bring
    const auto give = [&](const Portion& portion) {
        GivePrize(call, portion);
        AddTo(granted, portion.item, portion.amount);
    };
    for (int i = 1; offer.Contains("Bonus" + std::to_string(i)); ++i) give(Portion(offer["Bonus" + std::to_string(i)].Text()));
    if (const Value* gifts = offer.Find("Gifts"))
        for (const auto& [item, amount] : gifts->Map()) give({item, amount.To<int64_t>()});
    return granted;
}

void BuyOffer(Call& call)
{
    const Value offer = call.content.Row("Offers", call.Text("offer_id"));
    if (!IsForSale(call, Message::ALT_CURRENCY_OFFER_PURCHASE, offer)) return;
    if (!offer.Contains("AlternativeCostID")) return call.Refuse(Message::ALT_CURRENCY_OFFER_PURCHASE, kWrongType);
    if (!call.Pay(offer["AlternativeCostID"].Text(), offer["AlternativeCostAmount"].To<int64_t>()))
        return call.Refuse(Message::ALT_CURRENCY_OFFER_PURCHASE, Refusal::INSUFFICIENTFUNDS);
    const Value granted = HandOver(call, offer);
    call.Send(Message::ALT_CURRENCY_OFFER_PURCHASE, granted, ValueList{});
}

// ---- Packages

// Each payment counts once, as what it was made for. The receipts of the test store name their transaction.
void CreditPurchase(Call& call)
{
    const std::string transaction = call.Text("transaction_id");
    if (transaction.empty() || call.Text("receipt") != "test-" + transaction) return call.Refuse(Message::PURCHASE_CREDITED, kBadReceipt);
    if (!call.player.Contains("credited")) call.player.Set("credited", ValueMap());
    const Value credited = call.player["credited"];
    ValueMap credit = {{"package_id", call.Text("package_id")}, {"offer_id", call.Text("offer_id")}, {"transaction_id", transaction}};
    if (const Value* reply = credited.Find(transaction)) // the game has not heard of it; an earlier server has not kept its reply
        return reply->IsList() ? call.Repeat(*reply) : call.Send(Message::PURCHASE_CREDITED, credit);
    Value package = call.content.Row("StoreData", call.Text("package_id"));
    for (const Value& row : call.content.Table("StoreData").List())
        if (!package && row.Contains("ProductID_Google") && row["ProductID_Google"].Text() == call.Text("product_id")) package = row;
    if (!package) return call.Refuse(Message::PURCHASE_CREDITED, Refusal::NOTFOUND);
    const Value offer = call.content.Row("Offers", call.Text("offer_id"));
    const bool belongsToIt = offer && offer.Contains("HardCurrencyPackageID") && offer["HardCurrencyPackageID"] == package["PackageID"];
    if (offer && !belongsToIt) return call.Refuse(Message::PURCHASE_CREDITED, kWrongType); // a cheap payment for a dear offer
    const int64_t points = AmountIn(package, "VipPoint"), boost = PerkOf(call, "VipPointBoost", "vip_point_bonus_percent");
    if (AmountIn(package, "CurrencyCountTo") > 0) call.Give(package["Convert_Currency_To"].Text(), AmountIn(package, "CurrencyCountTo"));
    if (offer) HandOver(call, offer);
    GiveVip(call, points + points * boost / 100, AmountIn(package, "VipUptime"));
    AddTo(call.player["vip"], "spent_cents",
        AmountIn(package, package.Contains("IntroductoryPrice") ? "IntroductoryPrice" : "PriceInUSDForAnalytics"));
    if (package.Contains("SubsGroupID")) Subscribe(call, package, credit);
    call.Send(Message::PURCHASE_CREDITED, credit);
    credited.Set(transaction, call.MessagesWithBalances());
}

void SendPrice(Call& call)
{
    const Value package = call.content.Row("StoreData", call.Text("package_id"));
    if (!package) return call.Refuse(Message::GET_PRICE_IN_USD_PACKAGE, Refusal::NOTFOUND);
    call.Send(Message::GET_PRICE_IN_USD_PACKAGE, ValueMap{{"amount_usd", AmountIn(package, "PriceInUSDForAnalytics")}});
}

// Those that are paid with the game's own money.
void Convert(Call& call)
{
    const Value package = call.content.Row("StoreData", call.Text("package_id"));
    if (!package || package["Convert_Currency_From"].Text() == "USD" ||
        !call.Pay(package["Convert_Currency_From"].Text(), package["CurrencyCountFrom"].To<int64_t>()))
        return call.Refuse(Message::CONVERT_CURRENCY, Refusal::INSUFFICIENTFUNDS);
    call.Give(package["Convert_Currency_To"].Text(), package["CurrencyCountTo"].To<int64_t>());
    call.Send(Message::CONVERT_CURRENCY, 0, package["PackageID"], call.Reason()["id"]);
}

// ---- Contracts: {"contract", "start", "claims", "time", "active"}. One runs at a time.

constexpr const char* kContract = "Contract_Week";

bool IsContractRunning(const Call& call)
{
    const Value contract = MapIn(call.player, "contract");
    return contract && contract["active"].Bool();
}

// What can be bought now: the next one as soon as the last bag is out.
ValueMap ContractsForSale(const Call& call)
{
    return IsContractRunning(call) ? ValueMap{} : ValueMap{{kContract, ValueMap{{"renewal", false}, {"expires", 0}}}};
}

void SendContracts(Call& call)
{
    const ValueList running = IsContractRunning(call) ? ValueList{call.player["contract"]} : ValueList{};
    call.Send(Message::GET_PLAYER_CASH_CONTRACT_INFO, running, ContractsForSale(call));
}

void StartContract(Call& call)
{
    if (IsContractRunning(call)) return call.Send(Message::START_CASH_CONTRACT, call.player["contract"]); // another one would end it
    for (const Value& contract : call.content.Table("CashContract").List()) {
        if (contract["Currency"].Text() != call.Text("currency_id")) continue;
        if (!call.Pay(call.Text("currency_id"), 1)) return call.Refuse(Message::START_CASH_CONTRACT, Refusal::INSUFFICIENTFUNDS);
        call.player.Set("contract",
            ValueMap{{"contract", contract["ContractID"]}, {"start", NowSeconds()}, {"claims", 0}, {"time", 0}, {"active", true}});
        return call.Send(Message::START_CASH_CONTRACT, call.player["contract"]);
    }
    call.Refuse(Message::START_CASH_CONTRACT, Refusal::NOTFOUND);
}

// The bag of the day, with what the first and the last one bring besides.
void ClaimContract(Call& call)
{
    if (!IsContractRunning(call)) return call.Refuse(Message::CLAIM_CASH_CONTRACT_REWARDS, Refusal::NOTFOUND);
    const Value running = call.player["contract"], row = call.content.Row("CashContract", running["contract"].Text());
    const int64_t claims = AmountIn(running, "claims"), drops = row["Rewards"].Count();
    const int64_t due = AmountIn(running, "time") + int64_t(row["DropIntervalInHours"].To<double>() * 3600);
    if (claims >= drops || NowSeconds() < due) return call.Refuse(Message::CLAIM_CASH_CONTRACT_REWARDS, Refusal::NOTREADY);

    const List<std::string> parts = Split(row["Rewards"][int(claims)].Text(), ',');
    ValueList records = UnpackBagOf(call, parts[0], 1);
    if (claims == 0 || claims == drops - 1)
        for (size_t i = 1; i < parts.size(); ++i) records.push_back(Json::Write(GivePrize(call, Portion(parts[i]))));
    running.Set("claims", claims + 1);
    running.Set("time", NowSeconds());
    running.Set("active", claims + 1 < drops);
    call.Send(Message::GRABBAG_OPEN, records);
    call.Send(Message::EXPEDITE_CASH_CONTRACT_TIME, running, ContractsForSale(call));
    call.Send(Message::CLAIM_CASH_CONTRACT_REWARDS);
}

const Answer kAnswers[] = {
    {"POST offers/r37/get_offers/", SendOffers},
    {"POST offers/store_offer_state/", NoteShown},
    {"POST offers/reset_offer_state/", ForgetHistory},
    {"POST offers/update_player_seentime/", NoteSeen},
    {"POST offers/check_stock/", CheckStock},
    {"POST offers/offer_sbl_seen/", NoteOffered},
    {"POST offers/get_offer_sbl/", SendOffered},
    {"POST offers/purchase/", BuyOffer},
    {"POST ic_billing/credit_purchase/", CreditPurchase},
    {"POST ic_billing/get_price_in_usd_package/", SendPrice},
    {"POST lk_userdata/convert_user_currency/", Convert},
    {"POST lk_cashcontract/get_player_contract_info/", SendContracts},
    {"POST lk_cashcontract/start_contract/", StartContract},
    {"POST lk_cashcontract/claim_contract_rewards/", ClaimContract},
};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
