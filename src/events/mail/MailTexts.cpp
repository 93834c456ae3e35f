#include "events/mail/MailTexts.h"

#include "app/profile/UserSuspensionManager.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEEventData.h"
#include "events/mail/Mailbox.h"
#include "events/mail/MailData.h"
#include "net/LKNotification.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/text/Grouped.h"

static bool IsKey(std::string_view text) { return text.starts_with("!!") || text.starts_with("$$"); }

static std::string Read(const MailData& mail, const std::string& text)
{
    if (IsKey(text)) return ZQXLocalization::Get(text);
    const bool isFromPlayer = !mail.SrcId.empty() && mail.SrcId != "System";
    return isFromPlayer ? Text::Literal(text) : text;
}

static std::string NumberAbove0(int number) { return number > 0 ? Grouped(number) : ""; }

// Words about prizes name the event that has brought them, and the place reached there.
static std::string WithEvent(const MailData& mail, const std::string& words)
{
    const std::string name = mail.HasCustomData() ? mail.CustomText("event_name") : "";
    if (name.empty() || !IsKey(mail.Body)) return words;
    return Format(words, IsKey(name) ? ZQXLocalization::Get(name) : name, NumberAbove0(TFUtils::LoadInt(mail.CustomData, "rank", 0)));
}

// ---- Bans: "kind|until|reason"

static std::optional<MailTexts::Words> ReadBan(const MailData& mail)
{
    const List<std::string> parts = Split(mail.Body, '|');
    int kind = 0;
    int64_t until = 0;
    if (parts.size() != 3 || !TryParseNumber(parts[0], kind) || !TryParseNumber(parts[1], until)) return std::nullopt;
    const LKPlayerData::BanParameters ban = LKPlayerData::ParseBanStatus(kind, until, parts[2]);
    return MailTexts::Words{UserSuspensionManager::ComputeBanTitle(ban.UserBanType, ban.UserBanStatus),
        UserSuspensionManager::ComputeBanBody(ban.UserBanType, ban.UserBanStatus, ban.UserBannedUntil, ban.UserBanReason)};
}

bool MailTexts::IsBan(const MailData& mail) { return mail.Subject == UserSuspensionManager::MailTitleLocalizationString; }

// ---- In lists and letters

MailTexts::Words MailTexts::OfTile(const MailData& mail)
{
    constexpr int kLongest = 86;
    const std::string first = IsKey(mail.Body) ? mail.Body.substr(0, mail.Body.find('|')) : mail.Body;
    Words words = IsBan(mail) ? ReadBan(mail).value_or(Words()) : Words{Read(mail, mail.Subject), WithEvent(mail, Read(mail, first))};
    words.body = ReplaceAll(std::string(Trim(words.body)), "\n", " ");
    if (TextLength(words.body) > kLongest) words.body = CutText(words.body, kLongest + 1) + "...";
    return words;
}

// A key may have a text behind it, after a "|". Words about a faction name it and its level.
MailTexts::Words MailTexts::OfLetter(const MailData& mail)
{
    if (IsBan(mail)) return ReadBan(mail).value_or(Words());
    const size_t end = IsKey(mail.Body) ? mail.Body.find('|') : std::string::npos;
    std::string body = WithEvent(mail, Read(mail, mail.Body.substr(0, end)));
    if (IsKey(mail.Body) && mail.HasCustomData() && mail.CustomData.Contains("faction_name"))
        body = Format(body, Text::Literal(mail.CustomText("faction_name")), mail.CustomText("faction_level"));
    if (end != std::string::npos) body += "\n\n" + mail.Body.substr(end + 1);
    return {Read(mail, mail.Subject), body};
}

std::string MailTexts::SenderOf(const MailData& mail)
{
    return IsKey(mail.Sender) ? ZQXLocalization::Get(mail.Sender) : Text::Literal(mail.Sender);
}

const char* MailTexts::PictureOf(const MailData& mail)
{
    static constexpr std::pair<std::string_view, const char*> kPictures[] = {{Mailbox::PVP, "UI/Events/Showdown"},
        {Mailbox::VersusRewardBox, "UI/Events/Showdown"}, {Mailbox::FactionFeud, "UI/Events/Feud"},
        {Mailbox::Invasion, "UI/Events/Invasion"}, {Mailbox::FactionBoss, "UI/Events/Boss"}};
    for (const auto& [category, picture] : kPictures)
        if (mail.IsIn(category)) return picture;
    return mail.HasReward() ? "UI/Events/Parcel" : "UI/Events/Letter";
}

// ---- Ranks and leagues

static std::string NameOfEvent(const std::string& id, const std::string& otherwise)
{
    const Ptr<RBEEventData> event = RBEEventDataManager::Instance().GetDataR42(id);
    return event ? event->EventName() : IsKey(otherwise) ? ZQXLocalization::Get(otherwise) : otherwise;
}

static std::string Describe(const LKNotificationRankReward& rank)
{
    const std::string text =
        ZQXLocalization::FillTag("!!MAIL_RBE_REWARD_LEADERBOARD_BODY", "<Event>", NameOfEvent(rank.eventId, rank.eventName));
    return ReplaceAll(text, "<Rank>", NumberAbove0(rank.myRank));
}

static std::string Describe(const LKNotificationRBEMilestoneReward& milestone)
{
    const std::string text =
        ZQXLocalization::FillTag("!!MAIL_RBE_REWARD_MILESTONE_BODY", "<Event>", NameOfEvent(milestone.eventId, milestone.eventName));
    return ReplaceAll(text, "<Points>", NumberAbove0(milestone.pointsRequired));
}

// Empty when the tables lack the tournament or one of the leagues.
static std::string Describe(const LKNotificationLeagueChange& change)
{
    const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(change.tournamentId);
    if (!tourney) return "";
    const VersusLeagueDataManager_R36& leagues = VersusLeagueDataManager_R36::Instance();
    const Ptr<VersusLeagueData> now = leagues.GetLeagueDataBaseOnID(tourney->LeagueConfigurationID, change.leagueId);
    const Ptr<VersusLeagueData> before = leagues.GetLeagueDataBaseOnID(tourney->LeagueConfigurationID, change.prevLeagueId);
    if (!now || !before) return "";
    std::string text =
        ZQXLocalization::FillTag(change.isPromoted ? "!!MAIL_REWARD_BODY_LEAGUECHANGE_PROMOTE" : "!!MAIL_REWARD_BODY_LEAGUECHANGE_DEMOTE",
            "<Tournament>", ZQXLocalization::Get(tourney->DisplayName));
    text = ReplaceAll(text, "<League>", ZQXLocalization::Get(now->LeagueName));
    return ReplaceAll(text, "<League_Pre>", ZQXLocalization::Get(before->LeagueName));
}

void MailTexts::Prepare(MailData& mail)
{
    const Ptr<LKNotification> notice = mail.Notice();
    if (const auto rank = As<LKNotificationRankReward>(notice)) mail.Body = Describe(*rank);
    if (const auto milestone = As<LKNotificationRBEMilestoneReward>(notice)) mail.Body = Describe(*milestone);
    const auto change = As<LKNotificationLeagueChange>(notice);
    if (!change) return;
    mail.IsClaimed = true;
    if (const std::string text = Describe(*change); !text.empty()) mail.Body = text;
}
