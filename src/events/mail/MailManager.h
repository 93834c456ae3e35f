#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "engine/core/Map.h"
#include "engine/core/Routine.h"
#include "events/mail/Mailbox.h"
#include "net/TFServerOp.h"

// The player's mail, in ten boxes. It asks the server for those that have news, and counts what is unread. Reading and deleting
// here change only what the game knows; MailClaim.h asks the server for rewards.
class MailManager : public Singleton<MailManager> {
    COMPONENT(MailManager, Singleton<MailManager>)
public:
    ENUM_IN_CLASS(NoticeType, Events = 0, Messages, Rewards) // the kinds of lists from which a mail is opened
    static const List<std::string>& RewardCategories();      // the names of the boxes for rewards

    // ---- Look-ups. None, 0 and empty texts for what nobody knows.
    Ptr<Mailbox> GetMailBox(std::string_view category) const { return _Mailboxes.Get(category); }
    Ptr<MailData> GetMail(std::string_view id) const { return _Mail.Get(id); }
    int GetMailCount(std::string_view category) const;

    // ---- Fetching
    // Those of the boxes that need it; none when none does.
    UnsentRequest FetchMailboxR37(const List<std::string>& categories, MessageCallback done);
    // The same behind the ring. False when nothing has to be fetched; otherwise `done` hears also of a lost answer.
    bool FetchMailboxNowR37(const List<std::string>& categories, MessageCallback done);

    // ---- For the server's messages
    void NewMail(
        const std::string& id, const std::string& category, const std::string& toastPreview, int64_t date, const Value& customData);
    void AddMail(std::string_view category, const MailData& details); // of a fetch: those that are known already stay as they are
    void AddMail(std::string_view category, const Ptr<MailData>& mail);
    void FinishFetch(const List<std::string>& categories); // all of a reply are there: tells everybody
    void SetUnreadRewards(const List<std::string>& ids);   // of all boxes for rewards, also of those that were not fetched yet
    // `place`: where the player stood, in words.
    void AddVersusWeeklyRewardMail(
        const std::string& id, bool isRead, bool isClaimed, const List<std::string>& rewards, int64_t date, const std::string& place = "");

    // ---- What the player does
    void ReadMail(const Ptr<MailData>& mail);
    void OpenMail(const Ptr<MailData>& mail); // the same, and the server hears of it
    void DeleteMail(const Ptr<MailData>& mail, bool shouldUpdateMailStackCount);
    void MoveToFullBox(const Ptr<MailData>& mail); // there is no room for what it brings

    // ---- Counts
    void RefreshUnreadCount(std::string_view category);
    int GetUnreadMailCount() const;
    int GetUnreadRewardCount() const; // but not those of the tournament that still runs
    int GetAllUnreadMessageCount() const { return GetUnreadMailCount() + GetUnreadRewardCount(); }
    int CountClaimable(std::string_view category, std::string_view tourneyID) const; // but not those of leaderboards
    void UpdateMailStackCounts();                                                    // soon, once for all changes until then
    static bool CheckReadedMail(const Ptr<Mailbox>& box, std::string_view id);
    bool CheckReadedMessage(std::string_view id) const { return CheckReadedMail(GetMailBox(Mailbox::Messages), id); }
    bool CheckReadedReward(std::string_view id) const;
    bool IsGone(std::string_view id, bool isMessage) const; // false as long as a box where it may lie was not fetched

    // ---- What the last claims have brought
    void ClearEarnedReward();
    void AddEarnedReward(); // that of the last answer
    Value RewardsDict;      // the last answer; null once it is counted
    List<Value> allRewardsDict;
    int unclaimedCount = 0; // mails whose rewards found no room

    Ptr<MailData> CurrentMailContext; // that the letter screen shows

    using MailboxEvent = Event<const Ptr<Mailbox>&>;
    MailboxEvent OnNotifyNewMail; // with none when only counts have changed
    MailboxEvent OnGetMailComplete, OnGetMailMessageComplete, OnGetMailRewardComplete;
    Event<const Ptr<MailData>&> OnDeleteMail, OnReadMail;

    void OnCreated() override;

private:
    void DropInvalid(Mailbox& box);
    bool IsOfRunningTournament(const MailData& mail) const;
    Routine CountSoon();
    void MarkForBadges() const;

    Map<std::string, Ptr<Mailbox>> _Mailboxes; // by name
    Map<std::string, Ptr<MailData>> _Mail;     // by id
    List<std::string> m_unreadRewards;         // as the server has last said
    RoutineHandle m_counting;
};
