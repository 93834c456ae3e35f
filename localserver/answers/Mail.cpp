#include "engine/core/Json.h"
#include "engine/core/Text.h"
#include "localserver/Answers.h"
#include "localserver/Equipment.h"
#include "localserver/Mailbag.h"
#include "localserver/people/Club.h"
#include "localserver/people/Life.h"
#include "localserver/Prizes.h"
#include "localserver/SampleContent.h"
#include "localserver/Showdowns.h"

// Mail and notices.
namespace {

constexpr const char *kMessages = "Inbox", *kWithoutRoom = "BELT_RUNE_FULL", *kShowdowns = "VERSUS_REWARD";

ValueList& Mails(const Call& call) { return call.player["mail"].List(); }
std::string BoxOf(const Value& mail) { return mail.Contains("box") ? mail["box"].Text() : kMessages; }

// Belts and runes travel as JSON texts, as all rewards do.
const Value* RewardsOf(const Value& mail)
{
    const Value* custom = mail.Find("custom_data");
    return custom && custom->IsMap() ? custom->Find("rewards") : nullptr;
}

Value ForGame(const Value& mail)
{
    const Value* rewards = RewardsOf(mail);
    if (!rewards) return mail;
    ValueList texts;
    for (const Value& reward : rewards->List()) texts.push_back(reward.IsMap() ? Json::Write(reward) : reward);
    const Value custom = ValueMap{}, copy = ValueMap{};
    for (const auto& [key, value] : mail["custom_data"].Map()) custom.Set(key, value);
    for (const auto& [key, value] : mail.Map()) copy.Set(key, value);
    custom.Set("rewards", texts);
    if (custom["notify_id"] == Value("BossReward")) custom.Set("notify_id", "FactionBossReward"); // letters of older versions
    copy.Set("custom_data", custom);
    return copy;
}

// Every box that is asked for needs a list, if only an empty one.
void List(Call& call)
{
    const std::string boxes = call.Text("list_mailbox");
    const Value found = ValueMap{};
    for (const std::string& box : Split(boxes, ',')) found.Set(box, ValueList{});
    for (const Value& mail : Mails(call))
        if (found.Contains(BoxOf(mail))) found[BoxOf(mail)].List().push_back(Json::Write(ForGame(mail)));
    if (found.Contains(kShowdowns)) SendWeeklyRewards(call); // first, since the answer ends the fetch
    call.Send(Message::GET_MAIL, boxes, found);
}

void ListUnread(Call& call)
{
    const ::List<std::string> boxes = Split(call.Text("list_mailbox"), ',');
    ValueList ids;
    for (const Value& mail : Mails(call))
        if (boxes.Contains(BoxOf(mail)) && !mail["read"].Bool() && !mail["claimed"].Bool()) ids.push_back(mail["mail_id"]);
    if (boxes.Contains(kShowdowns))
        for (const Value& id : UnreadWeeklyRewards(call)) ids.push_back(id);
    call.Send(Message::GET_MAIL_UNREADS, ids);
}

void Read(Call& call)
{
    for (const Value& mail : Mails(call))
        if (mail["mail_id"].Text() == call.Text("mail_id")) mail.Set("read", true);
}

// ---- Claims

bool FitsIn(const Call& call, const Value& rewards)
{
    return !rewards.List().Any([&](const Value& reward) { return reward.IsMap() && !HasRoomFor(call, reward); });
}

// "rewards" is item, amount, item, amount...; what belts and runes have come stands apart.
void Hand(Call& call, const Value& reward, ValueList& items, const Value& equipment)
{
    Value given = reward;
    if (reward.IsMap()) {
        KeepBeltOrRune(call, reward);
    } else {
        const Portion portion(reward.Text());
        given = GiveBeltOrRune(call, portion.item);
        if (!given) {
            GivePrize(call, portion);
            items.push_back(portion.item);
            return items.push_back(portion.amount);
        }
    }
    const int64_t type = AmountIn(given, "Type");
    equipment[type == 2 ? "runes" : type == 3 ? "skill_rune" : "belts"].List().push_back(given);
}

void Claim(Call& call)
{
    const Value wanted = call.Json("mail_ids");
    const bool deletes = call.Int("allow_delete") != 0;
    ValueList items, withoutRoom;
    const Value equipment = ValueMap{{"belts", ValueList{}}, {"runes", ValueList{}}, {"skill_rune", ValueList{}}};
    int claimed = 0;
    for (const Value& mail : Mails(call)) {
        const Value* rewards = RewardsOf(mail);
        if (!wanted.List().Contains(mail["mail_id"]) || mail["claimed"].Bool() || !rewards) continue;
        if (!FitsIn(call, *rewards)) {
            withoutRoom.push_back(mail["mail_id"]);
            if (deletes) mail.Set("box", kWithoutRoom);
            continue;
        }
        for (const Value& reward : rewards->List()) Hand(call, reward, items, equipment);
        mail.Set("claimed", true);
        mail.Set("read", true);
        ++claimed;
    }
    if (claimed == 0 && withoutRoom.empty()) return call.Refuse(Message::CLAIM_MAIL_REWARDS, Refusal::MAILNOTFOUND);
    if (deletes) Mails(call).RemoveIf([&](const Value& mail) { return mail["claimed"].Bool() && wanted.List().Contains(mail["mail_id"]); });
    call.Send(Message::CLAIM_MAIL_REWARDS, ValueMap{{"rewards", items}, {"belt_rune_data", equipment}, {"mail_ids", withoutRoom}});
}

void Sell(Call& call)
{
    const Value wanted = call.Json("mail_ids");
    const auto isSold = [&](const Value& mail) {
        return wanted.List().Contains(mail["mail_id"]) && !mail["claimed"].Bool() && RewardsOf(mail);
    };
    for (const Value& mail : Mails(call))
        if (isSold(mail))
            for (const Value& reward : RewardsOf(mail)->List())
                if (reward.IsMap()) SellBeltOrRune(call, reward);
    Mails(call).RemoveIf(isSold);
    call.Send(Message::SELL_MAIL_BELT_RUNE_REWARDS);
}

void Delete(Call& call)
{
    const Value several = call.Json("json_mail_ids");
    const ValueList ids = several.IsList() ? several.List() : ValueList{call.Text("mail_id")};
    Mails(call).RemoveIf([&](const Value& mail) { return ids.Contains(mail["mail_id"]); });
    call.Send(Message::DELETE_MAIL_URL);
}

// ---- Gifts of faction mates, one a day at most

Habit Giving(const Call& call)
{
    const Club club(call.player);
    if (!club) return {.crowd = {.count = 0}};
    constexpr int64_t kEvery = 20 * 3600;
    return {Fate(club.Id(), 32), club.People(), kEvery};
}

void Give(Call& call, const Act& act)
{
    const int64_t day = act.time / kSecondsPerDay;
    if (!Club(call.player).Has(act.who) || AmountIn(call.player, "gift_day") >= day) return;
    call.player.Set("gift_day", day);
    static constexpr const char* kGifts[] = {"HealthPack:1", "SoftCurrency:400", "GymBagToken:1"};
    const Person mate(act.who);
    SendMail(call, kMessages,
        ValueMap{{"src_id", mate.Id()}, {"src_name", mate.Name()}, {"subject", "!!MAIL_GIFT"}, {"body", "!!MAIL_GIFT_WORDS"},
            {"custom_data", ValueMap{{"notify_id", "FactionGift"}, {"rewards", ValueList{kGifts[act.luck % std::size(kGifts)]}}}}});
}

const Answer kAnswers[] = {
    {"POST ic_mail/r37/get_mail_range/", List},
    {"POST ic_mail/get_mail_unreads/", ListUnread},
    {"POST ic_mail/read_mail/", Read},
    {"POST ic_mail/claim_mail_rewards/", Claim},
    {"POST ic_mail/sell_belt_rune_mails/", Sell},
    {"POST ic_mail/delete_mail/", Delete},
    {"POST ic_mail/delete_mail_list/", Delete},
    {"POST lk_tournament/r6/notify/get/",
        [](Call& call) {
            call.Send(
                Message::GET_NOTIFICATIONS, ValueMap{{"ts", NowSeconds()}, {"user_notifies", ValueList{}}, {"broadcasts", ValueList{}}});
        }},
    {"POST lk_tournament/r6/notify/ack/", "[2070, 0]"},
};
const Doing kDoings[] = {{Giving, Give, Doing::Pace::OnTheWay}};

} // namespace

static const bool s_added = AddAnswers(kAnswers);
extern const Doings kMailDoings = kDoings;

void SendMail(Call& call, const std::string& box, const Value& mail)
{
    mail.Set("box", box);
    mail.Set("mail_id", "mail-" + NewId());
    mail.Set("date", NowMilliseconds());
    mail.Set("read", false);
    mail.Set("claimed", false);
    Mails(call).push_back(mail);
    const Value custom = ForGame(mail)["custom_data"];
    if (mail.Contains("toast")) call.Send(Message::NEW_MAIL, box, mail["mail_id"], /*doToast=*/true, mail["toast"], mail["date"], custom);
    else call.Send(Message::NEW_MAIL, box, mail["mail_id"], /*doToast=*/false, mail["date"], custom);
}

// Among the rewards, where "Claim All" finds them.
static std::string BoxFor(const std::string& kind)
{
    return kind == "InvasionReward" ? "INVASION" : kind == "FactionBossReward" ? "FACTIONBOSS" : "PORTAL_IAP";
}

// Of each currency one sum, where it stood first.
static ValueList Summed(const Call& call, const ValueList& rewards)
{
    ValueList sums;
    for (const Value& reward : rewards) {
        const auto isSame = [&](const Value& sum) { return sum.IsText() && Portion(sum.Text()).item == Portion(reward.Text()).item; };
        const bool isCurrency = reward.IsText() && call.content.Row("Currency", Portion(reward.Text()).item);
        const auto sum = isCurrency ? std::ranges::find_if(sums, isSame) : sums.end();
        if (sum == sums.end()) sums.push_back(reward);
        else *sum = Portion(reward.Text()).item + ":" + std::to_string(Portion(sum->Text()).amount + Portion(reward.Text()).amount);
    }
    return sums;
}

static void MailPrizes(
    Call& call, const std::string& subject, const std::string& body, const std::string& kind, const ValueList& rewards, const Occasion& of)
{
    if (rewards.empty()) return;
    const Value about = ValueMap{{"notify_id", kind}, {"rewards", Summed(call, rewards)}};
    if (!of.name.empty())
        for (const auto& [key, value] : ValueMap{{"event_id", ""}, {"event_name", of.name}, {"rank", of.place}}) about.Set(key, value);
    SendMail(
        call, BoxFor(kind), ValueMap{{"src_name", "System"}, {"subject", "!!" + subject}, {"body", "!!" + body}, {"custom_data", about}});
}

void MailPrizes(Call& call, const std::string& subject, const std::string& kind, const ValueList& rewards, const Occasion& of)
{
    const bool hasOwnWords = of.name.empty() || kind == "PvELeaderboardReward"; // for such a place the game has some
    MailPrizes(call, subject, subject + (hasOwnWords ? "_WORDS" : "_OF"), kind, rewards, of);
}

void MailLeftBehind(Call& call, const std::string& what, const ValueList& rewards, const Occasion& of)
{
    MailPrizes(call, "LEFT_MAIL_" + what, "LEFT_" + what + (of.name.empty() ? "" : "_OF"), "GeneralReward", rewards, of);
}

void TellUnseenResult(Call& call, bool isVictory)
{
    SendMail(call, kMessages,
        ValueMap{{"src_name", "System"}, {"subject", "!!UNSEEN_MATCH"}, {"body", isVictory ? "!!UNSEEN_MATCH_WON" : "!!UNSEEN_MATCH_LOST"},
            {"custom_data", ValueMap{}}});
}
