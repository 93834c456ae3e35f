// What past weeks of showdowns have earned: the server tells of it with its other answers, and the player gets it as mail.
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Guard.h"
#include "engine/core/Text.h"
#include "events/mail/MailData.h"
#include "events/mail/MailEvents.h"
#include "events/mail/MailManager.h"
#include "net/ICMultiplayer.h"
#include "pvp/VersusLeagueData.h"
#include "pvp/VersusTourneyItemData.h"
#include "ui/text/Grouped.h"

using Type = ICMPMessageType;
using Mails = List<Ptr<MailData>>;

static MailManager& All() { return *MailManager::Instance(); }

// "Parking Lot Showdown: rank 3, league ..."; empty when the server doesn't tell.
static std::string DescribePlace(const Value& record)
{
    const int rank = TFUtils::LoadInt(record, "rank", 0);
    const Ptr<VersusTourneyItemData> tourney = VersusTourneyDataManager_R36::Instance().GetData(TFUtils::LoadString(record, "tourney", ""));
    if (rank < 1 || !tourney) return "";
    const Ptr<VersusLeagueData> league =
        VersusLeagueDataManager_R36::Instance().GetLeagueDataBaseOnElo(tourney->LeagueConfigurationID, TFUtils::LoadInt(record, "elo", 0));
    return ZQXLocalization::Fill("!!VERSUS_WEEK_PLACE", ZQXLocalization::Get(tourney->DisplayName), Grouped(rank),
        league ? ZQXLocalization::Get(league->LeagueName) : "");
}

// Each {"id", "s": "Seen", "Claimed" or new, "t": when, "r": {item: amount}, "tourney", "rank", "elo"}.
static void ProcessGetWeeklyRewards(Type type, MessageCursor data)
{
    if (ICMultiplayer::IsRefused(type) || !data.Current().IsList()) return;
    for (const Value& record : data.Current().List())
        Guarded("a weekly reward", [&] {
            const std::string state = TFUtils::LoadString(record, "s", "");
            List<std::string> rewards;
            if (const Value* items = record.Find("r"); items && items->IsMap())
                for (const auto& [item, amount] : items->Map())
                    rewards.Add(item + ":" + std::to_string(TFUtils::GetIntValue(amount.To<std::string>())));
            All().AddVersusWeeklyRewardMail(TFUtils::LoadString(record, "id", ""), state == "Seen" || state == "Claimed",
                state == "Claimed", rewards, TFUtils::LoadLong(record, "t", 0), DescribePlace(record));
        });
    All().RefreshUnreadCount(Mailbox::VersusRewardBox);
}

// None when the answer names none.
static Value NamedIds(Type type, const MessageCursor& data)
{
    const Value* ids = ICMultiplayer::IsRefused(type) || !data.Current().IsMap() ? nullptr : data.Current().Find("ids");
    return ids && ids->IsList() ? *ids : Value();
}

static Mails MailsOf(const Value& ids)
{
    List<std::string> names;
    for (const Value& id : ids.List()) names.Add(id.To<std::string>());
    return All().GetMailBox(Mailbox::VersusRewardBox)->GetMails(names);
}

static void ProcessReadWeeklyRewards(Type type, MessageCursor data)
{
    if (const Value ids = NamedIds(type, data))
        for (const Ptr<MailData>& mail : MailsOf(ids)) All().ReadMail(mail);
}

static void ProcessDeleteWeeklyRewards(Type type, MessageCursor data)
{
    if (const Value ids = NamedIds(type, data)) ICMultiplayerEvent::onDeleteWeeklyReward(MailsOf(ids));
}

static void ProcessClaimWeeklyRewards(Type type, MessageCursor data)
{
    const Value ids = NamedIds(type, data);
    if (!ids) return;
    const Mails mails = MailsOf(ids);
    ValueList rewards, types;
    const Value amounts = ValueMap{};
    for (const Ptr<MailData>& mail : mails) {
        if (!mail->HasReward()) continue;
        for (const Value& reward : mail->CustomData["rewards"].List()) {
            types.push_back("GeneralReward");
            const List<std::string> parts = Split(reward.Text(), ':');
            if (parts.size() != 2) continue;
            const int amount = TFUtils::GetIntValue(parts[1]);
            rewards.push_back(parts[0]);
            rewards.push_back(amount);
            amounts.Set(parts[0], amount);
        }
    }
    All().RewardsDict = ValueMap{{"rewards", rewards}, {"resource_data", amounts}, {"reward_types", types}};
    ICMultiplayerEvent::onClaimWeeklyReward(mails);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    hub.On(Type::VERSUS_GET_WEEKLY_REWARD, ProcessGetWeeklyRewards);
    hub.On(Type::VERSUS_READ_WEEKLY_REWARD, ProcessReadWeeklyRewards);
    hub.On(Type::VERSUS_DELETE_WEEKLY_REWARD, ProcessDeleteWeeklyRewards);
    hub.On(Type::VERSUS_CLAIM_WEEKLY_REWARD, ProcessClaimWeeklyRewards);
});
